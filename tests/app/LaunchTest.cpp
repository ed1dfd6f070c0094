/*
 * Plays whole launches of the game on a simulated phone against a development server, both inside
 * the test's own process. A test calls SwitchOn, steps frames until the launch log names a step or
 * a certain window is open, taps what is on the screen, and then looks at the managers, the log or
 * the server's files. The phone's folder, the server and the time belong to the fixture and
 * outlast a switch-off, so a second SwitchOn acts as a restart after a kill; a new installation
 * needs the phone's folder removed. Faults added to the server make chosen requests fail, wait or
 * lose their answer. One test runs the built program in child processes instead.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <thread>

#include "BootedGame.h"
#include "analytics/AnalyticsManager.h"
#include "app/launch/LaunchViews.h"
#include "app/launch/VideoIntroPlayer.h"
#include "content/LocalizationKeys.h"
#include "core/device/Defines.h"
#include "core/states/GameStateManager.h"
#include "devtools/configuration/ConfigurationSceneView.h"
#include "engine/base/Contains.h"
#include "engine/base/KeptFolder.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/net/Http.h"
#include "engine/render/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/store/Store.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/records/QuestRecords.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "server/DevServer.h"
#include "support/TestFolder.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/info/WindowCommonInfo.h"
#include "windows/info/WindowWarningBlock.h"
#include "windows/system/WindowDownloadNewVersion.h"
#include "windows/system/WindowMergeProgress.h"
#include "windows/system/WindowPrivacyPolicy.h"
#include "windows/worldmap/MainMapWindows.h"

namespace game {
namespace {

// A phone with the game on it, a finger, and a server with everything that the build has made.
class LaunchTest : public testing::Test {
protected:
    // The configuration file is written before the server starts with it. The addresses can only
    // be set afterwards, since they contain the port that the server has got.
    LaunchTest() {
        TakeShippedSettings("saves");
        TakeShippedSettings("marketing");
        TakeShippedSettings("socialLogin");
        Defines::PRODUCTION = false;
        Allow(version);
        StartServer();
        // Keeping the port makes each later StartServer come up at the address that the settings
        // already hold, so a game that is still running finds the server again.
        options.Port = server->Port();
        Settings::Set("hosts/development", server->Url() + "api/");
        Settings::Set("hosts/developmentContent", server->Url() + "content");
        Settings::Set("hosts/ping", server->Url());
    }
    // The game has to end before the members do, because the context is not one of them and would
    // outlive the engine. PRODUCTION is shared by the whole test program and is put back for the
    // tests that follow.
    ~LaunchTest() override {
        SwitchOff();
        Defines::PRODUCTION = true;
    }

    // Ends a server that is still there before it makes the new one. The options stay the same,
    // and with them the data folder, the port and the configuration file.
    void StartServer() { server.emplace(options); }
    // The configuration allows this version of the game.
    void Allow(const std::string& allowed) {
        // Each call starts from the shipped text and not from the file written last, so a second
        // call replaces the allowed version instead of adding one. The shipped text must contain
        // exactly this version entry; otherwise `replace` throws.
        std::string text = *ReadFile(BUILD_FOLDER "/design.json");
        const std::string_view shipped = R"("Version":"1.0.0")";
        text.replace(text.find(shipped), shipped.size(), R"("Version":")" + allowed + '"');
        WriteFile(options.ConfigurationFile, text);
    }

    // Starts the game, as a touch of its icon does. `hasContent`: as if it had been downloaded.
    void SwitchOn(bool hasContent = true, const char* scene = "Startup") {
        // A game that is still running is ended first, so a test restarts it by calling SwitchOn
        // alone.
        SwitchOff();
        EngineSettings settings{
            .DataFolder = folder / "phone", .ResourcesFolder = BUILD_FOLDER "/resources", .Window = false};
        // False adds nothing but also removes nothing: what an earlier start has linked or
        // downloaded is still in the phone's folder.
        if (hasContent) LinkFolder(BUILD_FOLDER "/hosted/Tidewick/assets", folder / "phone/Downloads");
        // The engine owns the clock, and the fixture keeps a plain pointer to move it. It starts
        // at `now`, where the last run stopped, so time never jumps back between two starts.
        clock = new SteppedClock(now);
        clock->SetLocalOffset(zone);
        phone.emplace(settings, std::unique_ptr<Clock>(clock));
        // The certificate and the version belong to the new engine, so they are set again at each
        // start, after the engine exists and before the first scene is loaded.
        Engine::Http().Trust(folder / "server/certificate.pem");
        Engine::Device().ApplicationVersion = version;
        Engine::Scenes().Load(scene, LoadMode::Single);
    }
    void SwitchOff() {
        // The managers go first, while the engine is still there. Clearing the log keeps Reaches
        // from finding the steps of the run that has just ended.
        Context::Dispose();
        phone.reset();
        log.Lines.clear();
    }

    // Makes one frame, however much time it covers: Step(60) is a single frame that comes a minute
    // after the last. It needs a game that is switched on, since the clock goes away with the
    // engine.
    void Step(double seconds = 0.02) {
        clock->Advance(Duration::Seconds(seconds));
        now = clock->SteadyUtc();
        phone->Step();
    }
    // Looks before each frame, so a condition that already holds costs no time. The default of 30
    // seconds gives 30 * 50 = 1500 frames of 0.02 seconds on the stepped clock. The state after
    // the last frame is not looked at any more.
    template <class Condition>
    bool StepUntil(Condition&& condition, double seconds = 30) {
        for (int i = 0; i < seconds * 50; ++i) {
            if (condition()) return true;
            Step();
        }
        return false;
    }
    // Whether the launch gets to the step.
    bool Reaches(std::string_view step) {
        // A step counts as reached if its line has come since the log was last cleared, even long
        // ago. Whoever waits for the same step again without a SwitchOn in between must clear the
        // log first. Where a test expects false, it means that the step stays away for 30
        // simulated seconds.
        const std::string line = "Start step: " + std::string(step);
        return StepUntil([&] { return Contains(log.Lines, line); });
    }
    // Whether the game restarts by itself.
    bool StartsOver() {
        // Right after SwitchOn there may be no managers yet, which would look like a restart. So
        // they have to appear first and then go.
        const bool isOver = StepUntil([] { return Context::Managers() != nullptr; }) &&
                            StepUntil([] { return Context::Managers() == nullptr; });
        // The restart doesn't pass through SwitchOff, so the old steps are removed here; a Reaches
        // that follows then speaks of the new run.
        log.Lines.clear();
        return isOver;
    }
    bool Opens(WindowType type) {
        return StepUntil([&] {
            // There are no managers at the beginning of a start and during a restart, and the wait
            // has to get past both.
            return Context::Managers() && Context::Managers()->WindowsManager->CurrentType() == type;
        });
    }

    template <class View>
    View& Find() {
        // The view must be there, since the result is used without a check. Tests wait for its
        // window or step first, and call FindComponent themselves where they expect none.
        return *Engine::Scenes().FindComponent<View>();
    }
    // Touches the middle of the component. The place is worked out only after 40 frames, or 0.8
    // seconds, when a window that slides in has had time to arrive. Press and release fall into
    // different frames. The component must live through the waiting, because its object is used
    // afterwards.
    void Tap(const Component& component) {
        for (int i = 0; i < 40; ++i)
            Step();  // it may still be appearing
        const SceneObject& object = component.Object();
        const Vec2 place = Camera::Ui().WorldToScreen(object.ToWorld(object.Rectangle()->Area().Center()));
        Engine::Input().Press(place);
        Step();
        Engine::Input().Release(place);
        Step();
    }

    ManagersContexts& Managers() { return *Context::Managers(); }
    const GameState& State() { return Managers().GameStateManager->Current(); }

    // Somebody who has played before, and seen a scene of the story.
    void PlayOnce() {
        // Leaves the game switched off with an accepted policy and one completed scene in the
        // phone's folder. A failed ASSERT in here ends only this helper, and the test that called
        // it goes on.
        SwitchOn();
        ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
        Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);
        ASSERT_TRUE(Reaches("PlayIntoVideo"));
        auto& progress = Managers().LocationManager->ScenarioProgress();
        // Scene 1 of Location_01 is the mark by which a test can tell this progress from a fresh
        // one, as ATesterChoosesToPlayOnOrToBeginAnew does.
        progress.Data().Completed.Set("Location_01", {1});
        progress.DataUpdated(true);
        SwitchOff();
    }

    // Stands before the options, whose paths are made from it: members are initialised in the
    // order of their declaration.
    TestFolder folder;
    // The time of the last frame. It is kept outside the clock, which is a new one at each start.
    DateTime now = SteppedClock().SteadyUtc();
    server::ServerOptions options{.DataFolder = folder / "server",
                                  .ConfigurationFile = folder / "design.json",
                                  .ContentFolder = BUILD_FOLDER "/hosted"};
    std::optional<server::DevServer> server;
    // What the phone reports as its version from the next SwitchOn on. The constructor also allows
    // it in the configuration; a test that changes it later decides by calling Allow whether the
    // server knows the new one.
    std::string version = "1.0.0";
    // Handed to the clock in SwitchOn, so a change shows only from the next start.
    Duration zone;
    // Owned by the engine in `phone`; it points to nothing valid between SwitchOff and the next
    // SwitchOn.
    SteppedClock* clock = nullptr;
    std::optional<Engine> phone;
    ShownLog log{Channel::Launch};
};

TEST_F(LaunchTest, ANewPlayerDownloadsAgreesWatchesAndPlays) {
    SwitchOn(false);
    ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
    // Nobody has agreed yet, so the launch must wait at the window and not go on to the login by
    // itself.
    EXPECT_FALSE(Reaches("AuthorizeUser"));
    Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);

    ASSERT_TRUE(Reaches("PlayIntoVideo"));
    Step();
    // The button is looked up while it is still inactive, which is what `true` is for.
    Button* skip = Find<VideoIntroPlayer>().Object().GetInChildren<Button>(true);
    // The button appears after about five seconds of film. With the frame before, 0.02 + 4.9 =
    // 4.92 seconds are too early, and 5.12 are enough.
    Step(4.9);
    EXPECT_FALSE(skip->IsActive());
    Step(0.2);
    EXPECT_TRUE(skip->IsActive());
    const Label& subtitle = *Find<VideoIntroPlayer>().Object().FindBelow("_subtitlesText")->Get<Label>();
    // A copy, so that a change of the label shows in the comparison below.
    const std::string text(subtitle.Text());
    Engine::Frame().NotifyPause(true);
    // A subtitle that followed the clock would be a minute further on after this frame.
    Step(60);
    Engine::Frame().NotifyPause(false);
    Step();
    EXPECT_EQ(subtitle.Text(), text) << "the subtitle waits while the film is paused";
    Tap(*skip);
    // Asked without Find, which can't be used for a view that should be gone.
    EXPECT_EQ(Engine::Scenes().FindComponent<VideoIntroPlayer>(), nullptr);

    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    EXPECT_EQ(State(), GameState::Startup);
    Tap(*Find<LaunchMenuView>().Object().GetInChildren<Button>());
    EXPECT_EQ(State(), GameState::Renovation);
    EXPECT_EQ(Engine::Scenes().FindComponent<LaunchView>(), nullptr);

    // Killed before anything has happened in the story.
    SwitchOn(false);
    const DateTime start = now;
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    EXPECT_LT((now - start).TotalSeconds(), 10) << "the film is shown once";
}

TEST_F(LaunchTest, AReturningPlayerGoesStraightToTheMenuAlsoWithoutAServer) {
    PlayOnce();
    for (const bool isOnline : {true, false}) {
        if (!isOnline) server.reset();
        SwitchOn();
        const DateTime start = now;
        ASSERT_TRUE(Reaches("ShowLaunchMenu"));
        // The limits are simulated seconds, taken from the clock that Step moves.
        EXPECT_LT((now - start).TotalSeconds(), isOnline ? 4 : 9);  // without a server it looks for one first
        EXPECT_EQ(Managers().WindowsManager->CurrentType(), WindowType::None);
        EXPECT_EQ(Engine::Scenes().FindComponent<VideoIntroPlayer>(), nullptr);
        Tap(*Find<LaunchMenuView>().Object().GetInChildren<Button>());
        EXPECT_EQ(State(), GameState::Renovation);
    }
}

// The tester chooses before the game begins.
TEST_F(LaunchTest, ATesterChoosesToPlayOnOrToBeginAnew) {
    PlayOnce();
    // Playing on comes first, because beginning anew gives up the progress that this round looks
    // for.
    for (const bool isNew : {false, true}) {
        SwitchOn(true, "Configuration");
        Step();
        const SceneObject& choice = Find<ConfigurationSceneView>().Object();
        if (isNew) Tap(*choice.FindBelow("_newPlayer")->Get<Toggle>());
        Tap(*choice.FindBelow("_buttonPlay")->Get<Button>());
        Console::SetPrinting(false);
        ASSERT_TRUE(Reaches("ShowLaunchMenu"));
        const auto& progress = Managers().LocationManager->ScenarioProgress();
        // Playing on must find scene 1 completed, and beginning anew must not: the two values
        // differ in both rounds.
        EXPECT_NE(progress.IsCompleted(LocationType::Location_01, 1), isNew);
    }
}

// The phone hears of the tablet only when it uploads the gems, and starts over with the tablet's progress.
TEST_F(LaunchTest, GemsBoughtAfterATabletHasTakenOverAreThere) {
    PlayOnce();
    SwitchOn();
    // The store belongs to the engine, so its products have to be described again after the next
    // SwitchOn.
    Engine::Store().Describe(Json::Object{{"products", Json::Object{{"tidewick.gems.20", "0.99"}}}});
    const auto gems = [&] { return Managers().GameValuesManager->All().Get(GameValue::Hard); };
    const auto play = [&] { Tap(*Find<LaunchMenuView>().Object().GetInChildren<Button>()); };
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    const int before = gems();
    play();
    Step();
    SwitchOn();
    Engine::Store().Describe(Json::Object{{"products", Json::Object{{"tidewick.gems.20", "0.99"}}}});
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));

    // Empty until an answer has come, and an empty value is not equal to 200, so the wait below
    // can't end too early.
    std::optional<int> login;
    // The same player's token under another device's name: for the server, the tablet now is the
    // one that plays. The phone isn't told.
    const Json tablet =
        Json::Object{{"DeviceId", "tablet"}, {"AuthToken", Managers().UserManager->AuthToken().ToString()}};
    Engine::Http().Send(
        {.Url = server->Url() + "api/auth/internal", .Method = "POST", .Body = tablet.Write()}, nullptr,
        [&](const HttpAnswer& answer) { login = answer.Status; });
    ASSERT_TRUE(StepUntil([&] { return login == 200; }));
    Managers().AmbercrestSdkManager->IAPHandler().OnPurchase("BankHard_3", LocationOpenType::HardIcon);
    ASSERT_TRUE(StepUntil([&] { return gems() == before + 20; }));
    // Playing leads to a restart without SwitchOn. Without this, the menu line of the present run
    // would end the next wait at once.
    log.Lines.clear();
    play();
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    EXPECT_EQ(gems(), before + 20);
    // Reads the server's own file of this player, and so sees only what has really been uploaded.
    const auto uploaded = [&] {
        const std::string id = Managers().UserManager->UserId().ToString();
        const Json progress = Json::Parse(*ReadFile(folder / "server/progress/" + id + ".json"));
        return progress["GameProgress"]["GameValues"]["Hard"].AsInt();
    };
    // The server still has the old sum, so the 20 gems seen after the restart can't have come from
    // there. They were carried over on the phone and go up with the next upload.
    EXPECT_EQ(uploaded(), before);
    play();
    EXPECT_TRUE(StepUntil([&] { return uploaded() == before + 20; }));
}

TEST_F(LaunchTest, ATimedBonusOutlivesARestartInAnyTimeZone) {
    // Set before the first start, which gives it to the clock. If an end stored in one kind of
    // time were read as the other, it would be off by 540 minutes, and a bonus of a minute would
    // be over at once or last for hours.
    zone = Duration::Hours(9);
    PlayOnce();
    SwitchOn();
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    const auto bonuses = [&]() -> LocationTreasureBonusHandler& {
        return Managers().LocationManager->TreasureBonus();
    };
    bonuses().AddBonus(
        Managers().DesignModelManager->GameObjectsSettings.GetTreasureBonusSettings("Bonus_Minute", true));
    Step();
    SwitchOn();
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    EXPECT_TRUE(bonuses().HasActiveTimerBonus());
    // The start has already used some of the bonus's time; 61 more seconds put its end behind us
    // in any case.
    Step(60);
    Step(1);
    EXPECT_FALSE(bonuses().HasActiveTimerBonus());
}

TEST_F(LaunchTest, WaitsAMinuteForTheFirstConfiguration) {
    // An hour is far more than a test ever steps through, so the answer doesn't come until the
    // faults are cleared.
    server->GetFaults().Add({.Path = "settings/design", .Delay = Duration::Hours(1)});
    SwitchOn();
    ASSERT_TRUE(Reaches("LoadDesignModel"));
    Engine::Http().SetWaiting(false);
    // The limit is a minute: after 59.9 seconds nothing is shown, after 60.1 the warning is.
    Step(59.9);
    EXPECT_EQ(Managers().WindowsManager->CurrentType(), WindowType::None);
    Step(0.2);
    EXPECT_TRUE(Opens(WindowType::UI_Window_WarningBlock));
    // Cleared before the tap, since the button asks the server again and that request has to be
    // answered.
    server->GetFaults().Clear();
    Engine::Http().SetWaiting(true);
    Tap(*Find<WindowWarningBlockView>().ActionButton);
    EXPECT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
}

TEST_F(LaunchTest, AFirstStartWithoutAServerWaitsForIt) {
    server.reset();
    SwitchOn();
    ASSERT_TRUE(Opens(WindowType::UI_Window_WarningBlock));
    Tap(*Find<WindowWarningBlockView>().ActionButton);
    // A tap while the server is still away leads no further, and the window must be there for the
    // next one.
    EXPECT_FALSE(Reaches("LoadDesignModel"));
    StartServer();
    // The new server has the old address, so the running game reaches it without a restart.
    Tap(*Find<WindowWarningBlockView>().ActionButton);
    EXPECT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
}

TEST_F(LaunchTest, HelpIsThereBeforeTheGameStarts) {
    TakeShippedSettings("links");
    server->GetFaults().Add({.Path = "settings/design", .Delay = Duration::Hours(1)});
    SwitchOn();
    ASSERT_TRUE(Reaches("LoadDesignModel"));
    Engine::Http().SetWaiting(false);
    Tap(*Find<LaunchSupportView>().Object().GetInChildren<Button>());
    // Must stop the test if it fails, because the next line takes the first address.
    ASSERT_EQ(Engine::Device().OpenedAddresses().size(), 1);
    EXPECT_TRUE(Engine::Device().OpenedAddresses()[0].ends_with("/faq.html"));
    server->GetFaults().Clear();
}

TEST_F(LaunchTest, TheFirstExceptionSendsTheLogWithoutSecrets) {
    // This setting is given without the slash at the end of the server's address.
    Settings::Set("hosts/logs", server->Url().substr(0, server->Url().size() - 1));
    // An unmistakable text, so that its beginning can be searched for in the stored log below.
    Settings::Set("hosts/logsAccessToken", "this-is-what-lets-the-game-store-logs-and-nobody-else");
    RenovationLoggerExtension::Init(RenovationLoggerExtension::GetAllChannels());
    Console::SetPrinting(false);
    SwitchOn();
    ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
    Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);
    ASSERT_TRUE(Reaches("PlayIntoVideo"));
    // Two exceptions are thrown inside frames, but only the first may send a log: one file is
    // expected on the server.
    for (const char* text : {"the mast has broken", "the rudder as well"}) {
        Engine::Frame().Post([text] { throw std::runtime_error(text); });
        Step(2);
        Step();
    }
    Step();

    const std::filesystem::directory_iterator logs(folder / "server/logs");
    // The file is read before the files are counted, because copies of a directory iterator may
    // share their position, and counting moves it to the end. This `log` hides the fixture's.
    const std::string log = ReadFile(logs->path()).value();
    EXPECT_EQ(std::distance(logs, {}), 1);
    EXPECT_NE(log.find("Exception:\nthe mast has broken"), std::string::npos) << log.substr(0, 200);
    // The tokens are taken from the server's list of players, so the search uses the real values
    // of this run.
    const auto players = Json::Parse(*ReadFile(folder / "server/players.json"));
    for (const Json& player : players["Players"].Items())
        for (const char* secret : {"AuthToken", "SessionToken"})
            EXPECT_EQ(log.find(player[secret].AsString()), std::string::npos) << secret;
    EXPECT_EQ(log.find("this-is-what"), std::string::npos);
    // The one text file that stays on the device can't be read by its other users.
    for (const auto& file : std::filesystem::directory_iterator(folder / "phone")) {
        if (file.path().extension() != ".txt") continue;
        EXPECT_EQ(file.path().filename(), "Services.txt");
        // The mask 077 leaves the rights of the group and of everybody else. A file with 0600
        // gives 0 and passes; one with 0644 gives 044 and fails.
        EXPECT_EQ(file.status().permissions() & std::filesystem::perms(077), std::filesystem::perms());
    }
}

TEST_F(LaunchTest, ASlowServerIsShown) {
    server->GetFaults().Add({.Path = "settings/design", .Delay = Duration::Hours(1)});
    SwitchOn();
    ASSERT_TRUE(Reaches("LoadDesignModel"));
    Engine::Http().SetWaiting(false);
    const auto isShown = [&] {
        return Find<LaunchView>().Object().FindBelow("_slowConnectionIcon")->IsActive();
    };
    // The icon comes after about five seconds without an answer: not at 4.9, but at 5.1.
    Step(4.9);
    EXPECT_FALSE(isShown());
    Step(0.2);
    EXPECT_TRUE(isShown());
    server->GetFaults().Clear();
    Engine::Http().SetWaiting(true);
    // Here nobody taps anything: once the server answers, the launch goes on by itself and takes
    // the icon away.
    ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
    EXPECT_FALSE(isShown());
}

TEST_F(LaunchTest, ServerErrorsCanBeOvercome) {
    using enum WindowType;
    // An answer that refuses, fails or can't be read leads to the one window, a lost connection to
    // the other.
    const std::pair<server::Fault, WindowType> cases[] = {{{.Status = 401}, UI_Window_CommonInfo},
                                                          {{.Status = 500}, UI_Window_CommonInfo},
                                                          {{.Damage = true}, UI_Window_CommonInfo},
                                                          {{.Drop = true}, UI_Window_WarningBlock}};
    // A log of its own, since the fixture's is cleared at each SwitchOff. This one gathers the
    // exceptions of all eight combinations for the check at the end.
    ShownLog exceptions{Channel::Launch, Channel::Exceptions};
    // A copy of the fault, because each round puts its own path into it.
    for (auto [fault, window] : cases) {
        for (const char* path : {"settings/design", "auth/guest"}) {
            const std::string trouble = Format("{0} {1} {2}", path, fault.Status, fault.Drop);
            const bool isLogin = path == std::string_view("auth/guest");
            // The game is ended before its folder is removed. Each combination then begins as a
            // new installation, without a stored configuration or login that could hide the fault.
            SwitchOff();
            std::filesystem::remove_all(folder / "phone");
            fault.Path = path;
            server->GetFaults().Add(fault);
            SwitchOn();
            if (isLogin) {
                // The configuration is loaded before the privacy window and the guest logs in
                // after it, so only the login needs the policy accepted first.
                ASSERT_TRUE(Opens(UI_Window_PrivacyPolicy)) << trouble;
                Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);
            }
            ASSERT_TRUE(Opens(window)) << trouble;
            // Two kinds of window can be open here, so the button is found through the provider
            // and by its name instead of through a view type.
            const auto& view = Managers().WindowsManager->Provider().TryGet(window)->View();
            Tap(*view.Object().FindBelow("_button")->Get<Button>());
            // The proof of recovery is the next thing after the failed request: the privacy window
            // after the configuration, the loading of bundles after the login. The fault is used
            // up by then and isn't cleared.
            EXPECT_TRUE(isLogin ? Reaches("BundlesLoader") : Opens(UI_Window_PrivacyPolicy)) << trouble;
        }
    }
    for (const std::string& line : exceptions.Lines)
        EXPECT_EQ(line.find("state transition"), std::string::npos) << line;
}

TEST_F(LaunchTest, AMissingDownloadIsToldAndTriedAgain) {
    for (const auto& file : std::filesystem::directory_iterator(BUILD_FOLDER "/hosted/Tidewick/assets")) {
        const std::string name = file.path().filename();
        // Each file of the first island is refused twice and then delivered, which makes the two
        // rounds of warning and tap below.
        if (name.starts_with("Location_01"))
            server->GetFaults().Add({.Path = "content/Tidewick/assets/" + name, .Times = 2, .Status = 404});
    }
    SwitchOn(false);
    ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
    Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(Opens(WindowType::UI_Window_WarningBlock)) << i;
        // The game must wait for the player's tap and not get past the missing files by itself.
        EXPECT_FALSE(Reaches("InitializeLocation"));
        Tap(*Find<WindowWarningBlockView>().ActionButton);
    }
    EXPECT_TRUE(Reaches("PlayIntoVideo"));
}

// A player who has set off for an island that is not on the device arrives if it can be downloaded, and
// otherwise stays where he was.
TEST_F(LaunchTest, AnIslandWithoutItsContentLocksNobodyOut) {
    PlayOnce();
    constexpr LocationType There = LocationType::Location_03;
    // Removed from the phone's downloads only. The starts below pass false, as the island would
    // otherwise be linked again.
    for (const auto& file : std::filesystem::directory_iterator(folder / "phone/Downloads")) {
        if (file.path().filename().string().starts_with(NameOf(There))) std::filesystem::remove(file);
    }
    const auto place = [&]() -> LocationManagementHandler& {
        return Managers().LocationManager->Management();
    };
    constexpr auto Notice = WindowType::UI_Window_WarningBlock;
    // Offline comes first, because the online round downloads the island and it would no longer be
    // missing.
    for (const bool isOnline : {false, true}) {
        // The island has become open to the player while there was no connection.
        server.reset();
        SwitchOn(false);
        ASSERT_TRUE(Reaches("ShowLaunchMenu"));
        Tap(*Find<LaunchMenuView>().Object().GetInChildren<Button>());
        place().UnlockLocation(There);
        bool isMissing = false;
        Managers().LocationManager->Loader().LoadLocation(There, [&] { isMissing = true; });
        // No frame has passed since the call, so the callback has to run within LoadLocation
        // itself.
        EXPECT_TRUE(isMissing);
        EXPECT_EQ(place().CurrentLocationType(), LocationType::Location_01);
        EXPECT_EQ(place().GetStatus(There), LocationManagementStatus::Unlocked);

        Managers().WindowsManager->CloseAll();
        Managers().WindowsManager->Open(WindowType::UI_Window_DownloadLocation,
                                        std::make_shared<WindowDownloadLocationData>(There));
        ASSERT_TRUE(Opens(WindowType::UI_Window_DownloadLocation));
        if (isOnline) StartServer();
        // The menu has been reached once in this run already; the wait after the download has to
        // see it again.
        log.Lines.clear();
        // With no room the download may not even begin: the player gets a notice and is still in
        // the game, at Renovation.
        Engine::Device().SetFreeDiskMb(0);
        Tap(*static_cast<WindowDownloadLocationView&>(
                 Managers().WindowsManager->Provider().TryGet(WindowType::UI_Window_DownloadLocation)->View())
                 .ApplyButton);
        ASSERT_TRUE(Opens(Notice)) << "there is no room";
        const auto& notice = static_cast<WindowWarningBlockView&>(
            Managers().WindowsManager->Provider().TryGet(Notice)->View());
        EXPECT_EQ(notice.Description->Text(), std::string(LocalizationKeys::UI::TXT_NOT_ENOUGH_STORAGE));
        EXPECT_EQ(State(), GameState::Renovation);
        Engine::Device().SetFreeDiskMb(1000);
        Tap(*notice.ActionButton);
        // The game starts over in both rounds. Without a server it has to give up the island and
        // come back to the first one, and not stay at a download that can't succeed.
        ASSERT_TRUE(Reaches("ShowLaunchMenu")) << isOnline;
        EXPECT_EQ(Managers().LocationManager->Loader().LoadedLocation(),
                  isOnline ? There : LocationType::Location_01);
    }

    // The next start doesn't send a player to the island again who has gone home since.
    Tap(*Find<LaunchMenuView>().Object().GetInChildren<Button>());
    Managers().LocationManager->Loader().LoadLocation(LocationType::Location_01, [] {});
    ASSERT_TRUE(StepUntil([&] { return place().CurrentLocationType() == LocationType::Location_01; }));
    Step();
    // The island's content is on the phone by now, so only the remembered place can bring the
    // player home.
    SwitchOn();
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    EXPECT_EQ(Managers().LocationManager->Loader().LoadedLocation(), LocationType::Location_01);
}

// The program itself, from its start to its end. Under the sanitizers this finds whoever uses at the end what
// is gone by then.
TEST_F(LaunchTest, TheProgramStartsAndEnds) {
    PlayOnce();
    std::string settings = *ReadFile(BUILD_FOLDER "/resources/settings.json");
    // Points the shipped settings to this test's server and certificate. The address is found in
    // them both with and without the slash at its end.
    const std::pair<std::string, std::string> changes[] = {
        {"https://localhost:8443/", server->Url()},
        {"https://localhost:8443", server->Url().substr(0, server->Url().size() - 1)},
        {"server-data/certificate.pem", folder / "server/certificate.pem"}};
    for (const auto& [from, to] : changes)
        settings = ReplaceAll(settings, from, to);
    WriteFile(folder / "settings.json", settings);

    const auto start = [&](const std::string& output) {
        const pid_t program = fork();
        // The parent returns here with the number of the child. Only the child goes on to the
        // lines below.
        if (program != 0) return program;
        freopen(output.c_str(), "w", stdout);
        // Both outputs share one open file, so errors stand between the other lines where they
        // happened.
        dup2(fileno(stdout), fileno(stderr));
        execl(BUILD_FOLDER "/tidewick", "tidewick", "--settings", (folder / "settings.json").c_str(),
              "--settings",
              SOURCE_FOLDER "/content/settings/developer.json",  // whose log tells how far the start is
              "--data", (folder / "phone").c_str(), nullptr);
        // Reached only if the program couldn't be started. `_exit` leaves without running what the
        // copied test process would do at its end.
        _exit(127);
    };
    const std::string output = folder / "output", secondOutput = folder / "second";
    const pid_t program = start(output);
    pid_t second = 0;
    const auto said = [&] { return ReadFile(output).value_or(""); };
    int status = 0;
    bool hasEnded = false;
    // The program runs on real time, so this waits up to 3000 * 100 ms = 300 seconds for the menu.
    for (int i = 0; i < 3000 && !hasEnded && said().find("Start step: ShowLaunchMenu") == std::string::npos;
         ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        // The second game is started only when the first has written something, so that it really
        // is the second.
        if (!second && !said().empty()) second = start(secondOutput);
        // With WNOHANG the call returns 0 while the program runs, and its number once it has
        // ended. An end before the menu is a failure, and the number may not be used for `kill`
        // afterwards.
        hasEnded = waitpid(program, &status, WNOHANG) == program;
    }
    EXPECT_FALSE(hasEnded);
    if (!hasEnded) {
        // A second game refuses to start, since it would undo what the first one saves.
        waitpid(second, &status, 0);
        // `status` is used for both programs, so the second one's result is checked before the
        // first one is ended.
        EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 1) << status;
        EXPECT_NE(ReadFile(secondOutput).value_or("").find("already running"), std::string::npos);
        kill(program, SIGTERM);  // as when the window is closed
        waitpid(program, &status, 0);
    }
    // SIGTERM has to lead to an ordinary end with 0. A program that dies of the signal itself
    // hasn't exited in the sense of WIFEXITED.
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << status << said();
    // The missing first letter finds both "Exception" and "exception".
    for (const char* trouble : {"Sanitizer", "runtime error", "xception"})
        EXPECT_EQ(said().find(trouble), std::string::npos) << said();
}

TEST_F(LaunchTest, AVersionThatIsTooOldIsSentToTheStore) {
    PlayOnce();
    // Changed without a call of Allow, so the configuration still names only 1.0.0.
    version = "0.9.9";
    for (const bool isKnown : {false, true}) {
        // First the configuration doesn't know the version; then it does, but a newer one has been played.
        if (isKnown) Allow(version);
        SwitchOn();
        ASSERT_TRUE(Opens(WindowType::UI_Window_DownloadNewVersion)) << isKnown;
        // The key must not close the window; the last check of the round would find another one or
        // none.
        Engine::Input().Tap(Key::Escape);
        // Decides which store is opened. It is set only around the tap, so that the launch itself
        // runs alike in both rounds.
        Defines::IOS = isKnown;
        Tap(*Find<DownloadNewVersionWindowView>().UpdateButton);
        Defines::IOS = false;
        // The device is new at each start, so there is one address in the second round too.
        ASSERT_EQ(Engine::Device().OpenedAddresses().size(), 1);
        EXPECT_TRUE(Engine::Device().OpenedAddresses()[0].ends_with(isKnown ? "?apple" : "?google"));
        EXPECT_FALSE(Reaches("BundlesLoader"));
        EXPECT_EQ(Managers().WindowsManager->CurrentType(), WindowType::UI_Window_DownloadNewVersion);
    }
}

TEST_F(LaunchTest, AVersionThatIsTooOldStaysSoWithoutAServer) {
    PlayOnce();
    Allow("1.1.0");
    SwitchOn();
    // By the time of this window the phone has the configuration that allows only 1.1.0. The start
    // without a server has to judge by what was stored.
    ASSERT_TRUE(Opens(WindowType::UI_Window_DownloadNewVersion));
    server.reset();
    SwitchOn();
    EXPECT_TRUE(Opens(WindowType::UI_Window_DownloadNewVersion));
}

// The configuration that the updated game has stored names only the version before.
TEST_F(LaunchTest, AnUpdatedGameStartsWithoutAnAnswerOfTheServer) {
    PlayOnce();
    version = "1.1.0";
    Allow(version);
    const server::Fault faults[] = {{.Status = 500}, {.Damage = true}, {.Drop = true}};
    for (server::Fault fault : faults) {
        fault.Path = "settings/design";
        // With 0 the fault isn't used up by a request. A single good answer would store the new
        // configuration, and the starts after it would no longer show anything.
        fault.Times = 0;
        server->GetFaults().Add(fault);
        SwitchOn();
        EXPECT_TRUE(Reaches("ShowLaunchMenu")) << fault.Status << fault.Damage;
        // No frame runs between this and the next SwitchOn, so the game can't fetch the
        // configuration in the gap.
        server->GetFaults().Clear();
    }
    server.reset();
    SwitchOn();
    EXPECT_TRUE(Reaches("ShowLaunchMenu"));
}

TEST_F(LaunchTest, AnIPhoneAsksAboutTrackingOnce) {
    Defines::IOS = true;
    for (const bool isFirst : {true, false}) {
        SwitchOn();
        // The device is made anew by SwitchOn, and no frame has run yet, so the launch sees this
        // platform from its beginning.
        Engine::Device().Platform = "iOS";
        if (isFirst) {
            ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
            Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);
            ASSERT_TRUE(Opens(WindowType::UI_Window_iOSAppTracking));
            Tap(*Managers()
                     .WindowsManager->Provider()
                     .TryGet(WindowType::UI_Window_iOSAppTracking)
                     ->View()
                     .CloseButton);
        }
        // In the second round nothing is tapped: a window that asked again would hold the launch
        // up, and the permission has to be there all the same.
        EXPECT_TRUE(Reaches("BundlesLoader"));
        EXPECT_EQ(Engine::Device().Tracking(), TrackingPermission::Authorized);
    }
    Defines::IOS = false;
}

TEST_F(LaunchTest, ReportsHowTheStartWent) {
    PlayOnce();
    SwitchOn();
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    const auto& record = Managers().AnalyticsManager->Sink().Record();
    // The stages are all fields of one event. A stage that didn't take place has the time 0, and
    // the others must not go back from one stage to the next.
    const auto event = std::ranges::find(record, "LoadingStage", &AnalyticsEvent::Name);
    ASSERT_NE(event, record.end());
    const auto time = [&](const char* key) { return event->Find(key)->AsDouble(); };
    EXPECT_EQ(time("PrivacyPolicyOpen"), 0) << "a returning player sees no such window";
    EXPECT_GT(time("LoadDesignModelFromServer"), 0);
    EXPECT_GT(time("InitializeLocation"), time("CheckGameForceUpdate"));
    EXPECT_GE(time("LoadComplete"), time("InitializeLocation"));
    EXPECT_EQ(*event->Find("FirstLaunch"), AnalyticsValue(0));
}

// The progress may come back after a new installation, even if the game was closed before it was there, or
// from another device.
TEST_F(LaunchTest, CountsEachStepOfTheStartOnceForAPlayer) {
    // Keeps the lines of all the starts together, since only the fixture's log is cleared in
    // SwitchOff.
    ShownLog told{Channel::Launch, Channel::Analytics};
    const auto steps = [&] {
        constexpr std::string_view Id = "\nTutorialID ";
        std::string ids;
        for (const std::string& line : told.Lines) {
            if (const size_t at = line.find(Id); at != std::string::npos)
                ids += line.substr(at + Id.size(), line.find('\n', at + 1) - at - Id.size()) + ' ';
        }
        return ids;
    };
    const auto switchOn = [&] {
        SwitchOn();
        // The device forgets its number at each start. With the same one the server recognises the
        // phone even after its folder has been removed.
        Engine::Device().SetUniqueId("phone");
    };
    switchOn();
    ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
    Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);
    ASSERT_TRUE(Reaches("PlayIntoVideo"));
    switchOn();
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    Tap(*Find<LaunchMenuView>().Object().GetInChildren<Button>());
    // The progress has to be on the server before the folder is removed below, or there would be
    // nothing to come back.
    ASSERT_TRUE(StepUntil([&] { return Managers().UserManager->LastProfileSavedTime() != DateTime(); }));
    const std::string once = "1 4 2 3 5 6 7 ";
    // The start was interrupted at the film and begun again, and still no number appears twice.
    EXPECT_EQ(steps(), once);

    SwitchOff();
    std::filesystem::remove_all(folder / "phone");
    // The login works but the progress can't be fetched, so the game doesn't know yet that this
    // player has been counted. It must not count in the meantime.
    server->GetFaults().Add({.Path = "profile/client", .Status = 500});
    switchOn();
    ASSERT_TRUE(Opens(WindowType::UI_Window_PrivacyPolicy));
    Tap(*Find<WindowPrivacyPolicyView>().AcceptButton);
    ASSERT_TRUE(Opens(WindowType::UI_Window_CommonInfo));
    EXPECT_EQ(steps(), once) << "the progress is still missing";
    switchOn();
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    EXPECT_EQ(steps(), once);

    switchOn();
    server->PretendOtherDevice();
    ASSERT_TRUE(StartsOver());
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    EXPECT_EQ(steps(), once);
}

// The account has a progress already, on another phone. Whoever leaves the game instead of choosing is asked
// again.
TEST_F(LaunchTest, APlayerWithTwoProgressesChoosesOne) {
    const auto logIn = [&] {
        // Later calls in the same run pass at once, since the menu's line is still in the log.
        ASSERT_TRUE(Reaches("ShowLaunchMenu"));
        Tap(*Find<LaunchMenuView>().Object().FindBelow("_loginButton")->Get<Button>());
    };
    PlayOnce();
    SwitchOn();
    for (const int refusal : {500, 401}) {
        server->GetFaults().Add({.Path = "auth/register/facebook", .Status = refusal});
        logIn();
        ASSERT_TRUE(Opens(WindowType::UI_Window_CommonInfo));
        // A login that the server has refused must not stay half done, or the button couldn't be
        // used for the next try.
        EXPECT_FALSE(Managers().FacebookManager->IsLoggedIn());
        Tap(*Find<WindowCommonInfoView>().ActionButton);
    }
    logIn();
    ASSERT_TRUE(StepUntil([&] { return State() == GameState::Renovation; })) << "nothing to choose";
    // The player to whom the account belongs. It changes below when a local progress is chosen.
    Guid linked = Managers().UserManager->UserId();

    for (const bool takesOther : {false, true}) {
        SwitchOff();
        std::filesystem::remove_all(folder / "phone");
        // A new installation makes a new player, who then logs in to an account that has a
        // progress already.
        PlayOnce();
        SwitchOn();
        ASSERT_TRUE(Reaches("ShowLaunchMenu"));
        // A few coins make the two progresses differ, so the labels of the window show which one
        // was taken.
        Managers().GameValuesManager->All().Add(GameValue::Soft, takesOther ? 30 : 7, true);
        logIn();
        ASSERT_TRUE(Opens(WindowType::UI_Window_MergeProgress));
        // In this round the restart has no server, so the choice has to come from what the phone
        // has stored.
        if (takesOther) server.reset();
        SwitchOn();
        ASSERT_TRUE(Opens(WindowType::UI_Window_MergeProgress));
        const Guid own = Managers().UserManager->UserId();
        EXPECT_NE(own, linked);

        auto& window = Find<MergeProgressView>();
        const ProgressItemView& chosen = takesOther ? *window.Server : *window.Local;
        // Read before the tap, because the window is gone when the values are compared.
        const std::string coins = chosen.SoftLabel->Text(), gems = chosen.HardLabel->Text();
        if (server) server->GetFaults().Add({.Path = "auth/register/facebook", .Status = 500});
        // The server's progress is tapped in both rounds, even in the one that takes the local
        // progress afterwards. The attempt fails, by the fault or for want of a server, and must
        // leave the choice open.
        Tap(*window.Server->ButtonSelect);
        ASSERT_TRUE(Opens(WindowType::UI_Window_CommonInfo));
        Tap(*Find<WindowCommonInfoView>().ActionButton);
        EXPECT_EQ(Managers().WindowsManager->CurrentType(), WindowType::UI_Window_MergeProgress);
        if (!server) StartServer();
        if (!takesOther) {
            Tap(*window.Local->ButtonSelect);
            ASSERT_TRUE(Reaches("BundlesLoader"));
            EXPECT_EQ(Managers().UserManager->UserId(), own);
            // From now on the account belongs to this progress.
            linked = own;
        } else {
            // Killed at the wrong moment, the game asks once more.
            Tap(*window.Server->ButtonSelect);
            // The window has closed but the game hasn't finished taking over the other progress;
            // this is where it is killed.
            ASSERT_TRUE(StepUntil([&] {
                return Managers().WindowsManager->CurrentType() != WindowType::UI_Window_MergeProgress;
            }));
            SwitchOn();
            ASSERT_TRUE(Opens(WindowType::UI_Window_MergeProgress));
            Tap(*Find<MergeProgressView>().Server->ButtonSelect);
            ASSERT_TRUE(StepUntil([] { return Context::Managers() == nullptr; }));
            // The game has restarted by itself, so the steps from before are still in the log.
            log.Lines.clear();
            ASSERT_TRUE(Reaches("BundlesLoader"));
            EXPECT_EQ(Managers().UserManager->UserId(), linked);
        }
        const AllGameValuesHandler& values = Managers().GameValuesManager->All();
        EXPECT_EQ(std::to_string(values.Get(GameValue::Soft)), coins) << "by which the player has chosen";
        EXPECT_EQ(std::to_string(values.Get(GameValue::Hard)), gems);
        EXPECT_FALSE(Managers().MergeProgressManager->IsActiveMerge());
        EXPECT_TRUE(Managers().FacebookManager->IsLinked());
    }
}

// The login has run out by the time that the player chooses.
TEST_F(LaunchTest, AProgressThatTheServerRefusesCanBeChosenAgain) {
    // The first round links the account to one progress. The second, on an emptied phone, brings a
    // second progress and stops at the open choice.
    for (const bool isChoice : {false, true}) {
        SwitchOff();
        std::filesystem::remove_all(folder / "phone");
        PlayOnce();
        SwitchOn();
        ASSERT_TRUE(Reaches("ShowLaunchMenu"));
        Tap(*Find<LaunchMenuView>().Object().FindBelow("_loginButton")->Get<Button>());
        ASSERT_TRUE(isChoice ? Opens(WindowType::UI_Window_MergeProgress)
                             : StepUntil([&] { return State() == GameState::Renovation; }));
    }
    // Each refusal is met twice: with the window that a start brings back, and with the one that
    // the login at the end of the first pass has opened.
    for (const int refusal : {400, 401}) {
        for (const bool isStart : {true, false}) {
            if (isStart) SwitchOn();
            ASSERT_TRUE(Opens(WindowType::UI_Window_MergeProgress));
            const Guid session = Managers().NetManager->SessionToken();
            server->GetFaults().Add({.Path = "auth/register/facebook", .Times = 0, .Status = refusal});
            Tap(*Find<MergeProgressView>().Server->ButtonSelect);
            ASSERT_TRUE(Opens(WindowType::UI_Window_CommonInfo));
            Tap(*Find<WindowCommonInfoView>().ActionButton);
            ASSERT_TRUE(Reaches("ShowLaunchMenu"));
            // The refusal sends the player to the menu, but not into the game.
            ASSERT_EQ(State(), GameState::Startup);
            // The next login brings the choice back, after either answer.
            const auto hasNewSession = [&] { return Managers().NetManager->SessionToken() != session; };
            // After 401 the session has to be renewed before the next login. After 400 it is still
            // good, so nothing is waited for.
            ASSERT_TRUE(refusal == 400 || StepUntil(hasNewSession)) << "the old session may have ended";
            server->GetFaults().Clear();
            Tap(*Find<LaunchMenuView>().Object().FindBelow("_loginButton")->Get<Button>());
            ASSERT_TRUE(Opens(WindowType::UI_Window_MergeProgress));
        }
    }
    // The choice also comes back when it can't be sent, since the server refuses the login.
    server->GetFaults().Add({.Path = "auth/internal", .Times = 0, .Status = 401});
    SwitchOn();
    ASSERT_TRUE(Opens(WindowType::UI_Window_MergeProgress));
    Tap(*Find<MergeProgressView>().Server->ButtonSelect);
    ASSERT_TRUE(Opens(WindowType::UI_Window_CommonInfo));
    Tap(*Find<WindowCommonInfoView>().ActionButton);
    ASSERT_TRUE(Reaches("ShowLaunchMenu"));
    server->GetFaults().Clear();
    Tap(*Find<LaunchMenuView>().Object().FindBelow("_loginButton")->Get<Button>());
    EXPECT_TRUE(Opens(WindowType::UI_Window_MergeProgress));
}

TEST_F(LaunchTest, TheLoginIsOfferedUntilTheServerHasLinkedIt) {
    const auto button = [&] { return Find<LaunchMenuView>().Object().FindBelow("_loginButton"); };
    const auto isOffered = [&] { return Reaches("ShowLaunchMenu") && button()->IsActive(); };
    PlayOnce();
    SwitchOn();
    ASSERT_TRUE(isOffered());
    // Killed before the server has heard of the login.
    server->GetFaults().Add({.Path = "auth/register/facebook", .Status = 500});
    Tap(*button()->Get<Button>());
    ASSERT_TRUE(StepUntil([&] { return Managers().FacebookManager->IsLoggedIn(); }));
    // The player has logged in, but the server has answered with an error. Only its consent counts
    // as a link, so the next start offers the button again.
    EXPECT_FALSE(Managers().FacebookManager->IsLinked());
    SwitchOn();
    ASSERT_TRUE(isOffered());
    server->GetFaults().Clear();
    Tap(*button()->Get<Button>());
    // The progress is stored on the server, from where the restarts below have to fetch it.
    ASSERT_TRUE(StepUntil([&] { return Managers().UserManager->LastProfileSavedTime() != DateTime(); }));
    const Guid player = Managers().UserManager->UserId();
    SwitchOn();
    EXPECT_FALSE(isOffered());

    // The link holds when the progress comes back from another device.
    SwitchOn();
    server->PretendOtherDevice();
    ASSERT_TRUE(StartsOver());
    ASSERT_TRUE(Reaches("BundlesLoader"));
    EXPECT_EQ(Managers().UserManager->UserId(), player);
    EXPECT_TRUE(Managers().FacebookManager->IsLinked());

    // The link also holds on a phone that the files have moved to, even if the first answer there is lost.
    for (const bool isAnswerLost : {false, true}) {
        // Each round needs a name that the server hasn't seen yet, or it wouldn't take the phone
        // for a new one.
        const char* phone = isAnswerLost ? "a third phone" : "another phone";
        SwitchOn();
        Engine::Device().SetUniqueId(phone);
        if (isAnswerLost) {
            server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
            ASSERT_TRUE(Reaches("ShowLaunchMenu"));
            SwitchOn();
            // The same name again, after the restart: the server may already know it from the
            // login whose answer was lost.
            Engine::Device().SetUniqueId(phone);
        }
        ASSERT_TRUE(StartsOver());
        ASSERT_TRUE(Reaches("BundlesLoader"));
        EXPECT_EQ(Managers().UserManager->UserId(), player);
        EXPECT_TRUE(Managers().FacebookManager->IsLinked());
    }
}

TEST_F(LaunchTest, AProgressThatWentOnElsewhereIsFetchedAnew) {
    PlayOnce();
    SwitchOn();
    server->PretendOtherDevice();
    ASSERT_TRUE(StartsOver());
    EXPECT_TRUE(Reaches("PlayIntoVideo"));
    // After starting over the player must have a login again, and not the empty one left by the
    // deletion.
    EXPECT_NE(Managers().UserManager->AuthToken(), Guid());

    // The server says only once that another device has played on. The game must remember that, even if it is
    // killed before it has deleted the old progress.
    SwitchOn();
    server->PretendOtherDevice();
    // Stops in the middle: the first file is gone, but the managers are still there, so the game
    // hasn't got to its restart yet.
    ASSERT_TRUE(StepUntil([&] { return !KeptFolder::At(folder / "phone/Profile").Has("General.json"); }));
    ASSERT_NE(Context::Managers(), nullptr);
    for (const bool isFirst : {true, false}) {
        SwitchOn();
        ASSERT_TRUE(StepUntil([] { return Context::Managers() != nullptr; }));
        // The first start has to finish the deletion and so begins without a token. The second
        // must find the new one, since forgetting the progress twice would throw away what was
        // just fetched.
        EXPECT_EQ(Managers().UserManager->AuthToken() == Guid(), isFirst);
        ASSERT_TRUE(Reaches("PlayIntoVideo"));
    }
}

TEST_F(LaunchTest, ARequestThatIsAlwaysRefusedRestartsTheGameOnce) {
    PlayOnce();
    SwitchOn();
    // With 0 the refusal never ends, so a game that restarted at each one would do so for ever.
    server->GetFaults().Add({.Path = "profile/client", .Times = 0, .Status = 401});
    const auto play = [&] {
        ASSERT_TRUE(Reaches("ShowLaunchMenu"));
        Tap(*Find<LaunchMenuView>().Object().GetInChildren<Button>());
    };
    play();
    ASSERT_TRUE(StepUntil([] { return Context::Managers() == nullptr; }));
    log.Lines.clear();
    play();
    // Ten seconds are enough to show that the second refusal is borne. The player stays in the
    // game.
    EXPECT_FALSE(StepUntil([] { return Context::Managers() == nullptr; }, 10));
    EXPECT_EQ(State(), GameState::Renovation);
}

}  // namespace
}  // namespace game
