/*
 * Boots the game against a local server and checks the download of its content: going on after a
 * break, messages about failures, updates that can't be finished, the choice of islands, and
 * texts. SwitchOn makes an engine and waits for the managers, and Restart replaces both while the
 * phone's folder stays, as when a player kills the game. Run starts a download, notes its
 * callbacks in `seen`, and steps the game while a condition holds. Offer and Renew change what the
 * host has, while server faults, speed and free disk space bring about the failures.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

#include "BootedGame.h"
#include "content/AddressablesCDNHandler.h"
#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/LocalesManager.h"
#include "content/Localization.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/Settings.h"
#include "core/device/Defines.h"
#include "engine/assets/Catalogue.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Crypto.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/scene/Frame.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "net/records/LocationProgress.h"
#include "server/DevServer.h"
#include "support/TestFolder.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/info/WindowWarningBlock.h"

namespace game {
namespace {

// A phone with the game on it, and the content host with all that the build has made.
class ContentDownloadTest : public testing::Test {
protected:
    ContentDownloadTest() {
        Console::SetPrinting(false);
        TakeShippedSettings("saves");
        LinkFolder(BUILD_FOLDER "/hosted/Tidewick/assets", hosted);
        server.emplace(options);
        // The port of the first start is kept in the options. A server that is made from them
        // later comes up at the same address, which the settings below are given only once.
        options.Port = server->Port();
        Defines::PRODUCTION = false;
        Settings::Set("hosts/developmentContent", server->Url() + "content");
        Settings::Set("hosts/ping", server->Url());
        // The game is booted last, because the hosts have to be set before it reads them.
        SwitchOn();
    }
    ~ContentDownloadTest() override {
        SwitchOff();
        // This is a static value shared by the whole program, so it is put back for the tests that
        // follow.
        Defines::PRODUCTION = true;
    }

    void SwitchOn() {
        // The engine gets to own the clock through the unique_ptr. The plain pointer is for
        // stepping it, and is good until the engine is reset.
        clock = new SteppedClock;
        // The data folder is the same at each start, so finished and partial downloads outlive a
        // restart.
        phone.emplace(EngineSettings{.DataFolder = folder / "phone",
                                     .ResourcesFolder = BUILD_FOLDER "/resources",
                                     .Window = false},
                      std::unique_ptr<Clock>(clock));
        Engine::Http().Trust(folder / "server/certificate.pem");
        BootedGame::AddBootObject();
        // The managers appear only after some frames, so the game is stepped until they are there.
        while (!Context::Managers())
            Step();
        managers = Context::Managers();
    }
    // The managers go before the engine they run on. Afterwards `clock` and `managers` point to
    // nothing until SwitchOn sets them again.
    void SwitchOff() {
        Context::Dispose();
        Localization::Use("", nullptr);
        phone.reset();
    }
    void Restart() {
        SwitchOff();
        SwitchOn();
    }
    // The game's clock moves only here, so a loop that waits for something has to call Step. The
    // default of 16 milliseconds is about one frame at 60 per second.
    void Step(Duration time = Duration::Milliseconds(16)) {
        clock->Advance(time);
        phone->Step();
    }

    struct Download {
        int Started = 0, Completed = 0;
        int64_t Downloaded = 0, Total = 0;
        int Reports = 0;
        // Turns false as soon as a report is lower than the one before it, and stays false for the
        // rest of the run.
        bool IsSteady = true;
    };
    // Downloads what the start needs, for as long as the condition holds.
    template <class Condition>
    void Run(Condition condition) {
        // The counts start afresh with each run. The callbacks go on writing to `seen` after Run
        // has returned, so a test can keep stepping the same download and look at them later.
        seen = {};
        managers->AddressablesManager->AddressablesCDN().Initialization(
            [this] { ++seen.Started; },
            [this](int64_t downloaded, int64_t total) {
                seen.IsSteady = seen.IsSteady && downloaded >= seen.Downloaded;
                EXPECT_LE(downloaded, total);
                seen.Downloaded = downloaded;
                seen.Total = total;
                ++seen.Reports;
            },
            [this] { ++seen.Completed; });
        while (condition())
            Step();
    }
    // A warning ends the loop, too. A download that fails therefore fails the test and doesn't
    // keep it waiting.
    void RunToEnd() {
        Run([&] { return !seen.Completed && !Window(); });
        EXPECT_EQ(Window(), nullptr);
    }

    // Null unless the warning is the window now shown. The type is compared first, which is what
    // makes the static_cast valid.
    WindowWarningBlockView* Window() const {
        constexpr WindowType Type = WindowType::UI_Window_WarningBlock;
        if (managers->WindowsManager->CurrentType() != Type) return nullptr;
        return &static_cast<WindowWarningBlockView&>(
            managers->WindowsManager->Provider().TryGet(Type)->View());
    }
    // A warning must be open when this is called. The loop then lets 10 seconds of game time pass,
    // 100 steps of 100 milliseconds.
    void PressButton() {
        Window()->ActionButton->CLICK.Invoke();
        for (int i = 0; i < 100; ++i)  // the check gives up after some seconds
            Step(Duration::Milliseconds(100));
    }

    // Serves as the sign that content has arrived: the clip isn't there on a fresh phone.
    bool HasClip() const {
        return managers->AddressablesManager->Loader().LoadAssetSync<AudioClip>(
                   "Sound/QV_Sound_UI_Click_1.ogg") != nullptr;
    }

    // The host offers another list. `change` gets each pack, and says whether it stays.
    template <class Change>
    void Offer(Change change) {
        Json list = Json::Parse(*ReadFile(hosted + "/catalogue.json"));
        // The packs are changed in place while the list is being filtered, so `change` can edit a
        // pack and keep it in one go.
        std::erase_if(list["packs"].Items(), [&](Json& pack) { return !change(pack); });
        const std::string text = list.Write();
        WriteFile(hosted + "/catalogue.json", text);
        // The checksum has to fit the list to the byte, so both files are written from the same
        // text.
        WriteFile(hosted + "/catalogue.sha256", ToHex(Sha256(text)));
    }
    // The name contains the first 16 digits of the checksum, so other bytes mean another file
    // name.
    static std::string FileOf(const Json& pack) {
        return pack["name"].AsString() + "_" + pack["sha256"].AsString().substr(0, 16) + ".pack";
    }
    // A new version of a label, in place of the old one. Gives its files.
    std::vector<std::string> Renew(std::string_view label) {
        std::vector<std::string> files;
        Offer([&](Json& pack) {
            if (pack["label"].AsString() != label) return true;
            // The old name has to be worked out before the checksum is changed, since it is made
            // from it.
            const std::string old = hosted + "/" + FileOf(pack);
            // One more byte is enough to change the size and the checksum, and with it the name of
            // the file.
            const std::string bytes = *ReadFile(old) + "!";
            pack["size"] = int64_t(bytes.size());
            pack["sha256"] = ToHex(Sha256(bytes));
            // By now the pack has its new checksum, so FileOf gives the new name, which is stored
            // for the caller and used for writing at once.
            WriteFile(hosted + "/" + files.emplace_back(FileOf(pack)), bytes);
            std::filesystem::remove(old);
            return true;
        });
        return files;
    }
    bool IsHere(const std::string& file) const {
        return std::filesystem::exists(folder / "phone/Downloads/" + file);
    }
    // This changes only the data of the running managers, so the tests call it again after each
    // restart.
    void Open(std::string_view location) {
        managers->LocationManager->Management().Data().ManagementData[location].Status =
            LocationManagementStatus::Opened;
    }

    // Declared first because the paths below are made from it, and because members are destroyed
    // in reverse order, so the folder outlasts the server and the engine.
    TestFolder folder;
    const std::string hosted = folder / "host/Tidewick/assets";
    server::ServerOptions options{.DataFolder = folder / "server", .ContentFolder = folder / "host"};
    std::optional<server::DevServer> server;
    SteppedClock* clock = nullptr;
    std::optional<Engine> phone;
    ManagersContexts* managers = nullptr;
    Download seen;
};

TEST_F(ContentDownloadTest, GoesOnAfterTheGameWasKilledAndIsThenKept) {
    EXPECT_FALSE(HasClip());
    server->SetSpeed(10'000'000);
    // Stops in the middle of the download, after 10 million bytes, so the restart below meets a
    // partial one.
    Run([&] { return seen.Downloaded < 10'000'000; });
    EXPECT_EQ(seen.Started, 1);
    EXPECT_GE(seen.Reports, 2);
    EXPECT_TRUE(seen.IsSteady);
    // A copy, because the next run clears `seen`.
    const Download broken = seen;
    const auto list = std::filesystem::file_size(BUILD_FOLDER "/hosted/Tidewick/assets/catalogue.json");
    EXPECT_LE(broken.Total + int64_t(list), 20'000'000) << "players wait for it before they first play";

    Restart();
    // 0 lifts the limit on the speed.
    server->SetSpeed(0);
    RunToEnd();
    // Only the rest may be fetched. Had 10 of 18 million bytes been reported, at most 8 million
    // would be left; it can be fewer, as more may have arrived since the last report.
    EXPECT_LE(seen.Total, broken.Total - broken.Downloaded);
    EXPECT_EQ(seen.Downloaded, seen.Total);
    EXPECT_TRUE(HasClip());
    EXPECT_TRUE(managers->ResourcesManager->Sprite().Get("Soft"));
    AddressablesCDNHandler& cdn = managers->AddressablesManager->AddressablesCDN();
    EXPECT_TRUE(cdn.IsLocationLoaded(LocationType::Location_02)) << "the next place to travel to";
    EXPECT_FALSE(cdn.IsLocationLoaded(LocationType::Location_03));

    Restart();
    RunToEnd();
    EXPECT_EQ(seen.Started, 0) << "there was nothing to download";
    EXPECT_EQ(seen.Reports, 0);

    // With everything on the phone, the start has to get through without any host.
    server.reset();
    Restart();
    RunToEnd();
    EXPECT_TRUE(HasClip());
}

TEST_F(ContentDownloadTest, TellsWhatIsWrongAndGoesOnFromThere) {
    const auto runToWindow = [&] { return !Window(); };
    server.reset();
    Run(runToWindow);
    EXPECT_EQ(Window()->Description->Text(), std::string(LocalizationKeys::UI::TXT_NO_CONNECTION_INFO));
    PressButton();
    EXPECT_TRUE(Window()) << "there is still no connection";

    // The same options bring the server back at the address where the game looks for it.
    server.emplace(options);
    Engine::Device().SetFreeDiskMb(10);
    PressButton();
    while (!Window())  // the window may have noticed already that the connection is back
        Step();
    EXPECT_EQ(Window()->Description->Text(), std::string(LocalizationKeys::UI::TXT_NOT_ENOUGH_STORAGE));
    // The retries belong to the one run that was begun above, so its start is told once in spite
    // of the failures.
    EXPECT_EQ(seen.Started, 1);
    PressButton();
    EXPECT_TRUE(Window()) << "there is still no room";

    // Two labels are damaged on their way. There is one message for both.
    for (const auto& entry : std::filesystem::directory_iterator(hosted)) {
        const std::string file = entry.path().filename();
        if (file.starts_with("Censure") || file.starts_with("Localizations")) {
            // The faults are not cleared later, yet the next try has to succeed: by default a
            // fault doesn't last.
            server->GetFaults().Add({.Path = "content/Tidewick/assets/" + file, .Damage = true});
        }
    }
    Engine::Device().SetFreeDiskMb(500);
    PressButton();
    while (!Window())
        Step();
    // The cause stands at the end, after a blank line, and appears once although two labels are
    // damaged.
    EXPECT_TRUE(Window()->Description->Text().ends_with("\n\nthe download is damaged"));
    EXPECT_EQ(seen.Completed, 0);
    PressButton();
    while (!seen.Completed && !Window())
        Step();
    EXPECT_FALSE(Window());
}

TEST_F(ContentDownloadTest, ALostConnectionIsToldOnceUntilItIsBack) {
    server->SetSpeed(10'000'000);
    Run([&] { return seen.Downloaded < 3'000'000; });
    server.reset();
    while (!Window())
        Step();
    // 1.6 seconds of frames give further failed requests the time to show up. None of them may
    // queue another window.
    for (int i = 0; i < 100; ++i)
        Step();
    EXPECT_FALSE(managers->WindowsManager->IsQueueExist());
    // The window closes by itself when the connection is back. Then the connection is lost again, and comes
    // back while the player is in the device's settings.
    server.emplace(options).SetSpeed(1'000'000);
    while (Window())
        Step();
    server.reset();
    while (!Window())
        Step();
    server.emplace(options);
    Engine::Frame().NotifyFocus(false);
    Engine::Frame().NotifyFocus(true);
    // The loop is bounded at 1000 frames, or 16 seconds, so a download that doesn't resume fails
    // the checks below and doesn't hang the test.
    for (int i = 0; i < 1000 && !seen.Completed; ++i)
        Step();
    EXPECT_EQ(seen.Completed, 1);
    EXPECT_FALSE(Window());
    EXPECT_TRUE(HasClip());
}

TEST_F(ContentDownloadTest, ASilentHostIsSoonGivenUp) {
    RunToEnd();
    server->GetFaults().Add({.Delay = Duration::Hours(1)});
    Restart();
    Engine::Http().SetWaiting(false);
    // Taken after the restart, so the time for booting doesn't count. It is the game's time that
    // is measured.
    const DateTime start = clock->SteadyUtc();
    RunToEnd();
    EXPECT_LT(clock->SteadyUtc() - start, Duration::Seconds(6)) << "on a dead line";
    server->GetFaults().Clear();
}

// Whatever becomes of an update, players who have the content can play.
TEST_F(ContentDownloadTest, AnUpdateThatCantBeFinishedHoldsNobody) {
    RunToEnd();
    // The host now has only the new pack, while the phone still has the old one to fall back on.
    const std::string pack = Renew("Censure").at(0);
    const std::string path = "content/Tidewick/assets/";
    struct Case {
        const char* Name;
        server::Fault Fault;
        int FreeMb = 1000;
    };
    const Case cases[] = {{"the list fails", {.Path = path + "catalogue.json", .Status = 500}},
                          {"the list is damaged", {.Path = path + "catalogue.json", .Damage = true}},
                          {"a pack is missing", {.Path = path + pack, .Status = 404}},
                          {"a pack is damaged", {.Path = path + pack, .Damage = true}},
                          {"the line breaks", {.Path = path + pack, .Drop = true}},
                          {"the disk is full", {.Path = "nothing"}, 0}};
    // The parts of a case are copied, since the fault is changed below and the table is const.
    for (auto [name, fault, freeMb] : cases) {
        SCOPED_TRACE(name);
        // With 0 the fault stays until it is cleared, so a repeated request within the same start
        // fails as well.
        fault.Times = 0;
        server->GetFaults().Add(fault);
        Restart();
        // The device belongs to the engine, which Restart replaces, so its free space has to be
        // set afterwards. In the last case the fault's path fits no request, and the full disk
        // alone stops the update.
        Engine::Device().SetFreeDiskMb(freeMb);
        RunToEnd();
        EXPECT_EQ(seen.Completed, 1);
        EXPECT_TRUE(HasClip());
        // The old pack must still be in the catalogue and readable, not just skipped over.
        const auto words = Engine::Catalogue().FilesIn("Censure");
        EXPECT_TRUE(!words.empty() && Engine::Catalogue().Read(words[0]));
        server->GetFaults().Clear();
    }
    EXPECT_FALSE(IsHere(pack));
    Restart();
    RunToEnd();
    EXPECT_TRUE(IsHere(pack));

    // Without the old file the update is needed, and meanwhile the host may have an even newer one.
    const std::string next = Renew("Censure").at(0);
    std::filesystem::remove(folder / "phone/Downloads/" + pack);
    server->GetFaults().Add({.Path = path + next, .Status = 404});
    Restart();
    Run([&] { return !Window(); });
    // The host drops the pack that the game asked for and offers a newer one. The retry can
    // succeed only if it fetches the list again before the packs.
    const std::string last = Renew("Censure").at(0);
    PressButton();
    while (!seen.Completed && !Window())
        Step();
    EXPECT_TRUE(IsHere(last));
}

TEST_F(ContentDownloadTest, AnIslandThatCantComeStopsNobody) {
    const auto hasIsland = [] {
        return Engine::Assets().Resource<Sprite>("World/Location_03_Ground_1") != nullptr;
    };
    Open("Location_01");
    Open("Location_03");
    RunToEnd();
    ASSERT_TRUE(hasIsland());

    // The island's new version can't be downloaded: the old one stays, and the rest of the update is kept.
    const std::string island = Renew("Location_03").at(0);
    const std::string texts = Renew("Censure").at(0);
    Restart();
    Open("Location_03");
    server->GetFaults().Add({.Path = "content/Tidewick/assets/" + island, .Times = 0, .Status = 404});
    // The island fails for good, but the run completes without a window, and the texts of the same
    // update are kept.
    RunToEnd();
    EXPECT_TRUE(IsHere(texts));
    EXPECT_TRUE(hasIsland());
    Restart();
    Open("Location_03");
    // This time the update also meets a full disk, and the old island has to remain usable.
    Engine::Device().SetFreeDiskMb(0);
    RunToEnd();
    EXPECT_TRUE(hasIsland());
    server->GetFaults().Clear();
    Restart();
    Open("Location_03");
    RunToEnd();
    EXPECT_TRUE(IsHere(island));
    EXPECT_TRUE(hasIsland());

    // The host has no such island any more.
    Offer([](const Json& pack) { return pack["label"].AsString() != "Location_03"; });
    Restart();
    Open("Location_03");
    RunToEnd();
    EXPECT_EQ(seen.Completed, 1);
}

TEST_F(ContentDownloadTest, FetchesTheIslandsThatAreOpenToThePlayer) {
    const auto labelsWith = [&](std::initializer_list<const char*> locations) {
        auto& data = managers->LocationManager->Management().Data().ManagementData;
        // The opened islands are set from scratch at each call, and one that is closed is added,
        // which must not be fetched.
        data = {};
        for (const char* location : locations)
            data[location].Status = LocationManagementStatus::Opened;
        data["Location_04"].Status = LocationManagementStatus::Closed;
        RunToEnd();
        std::vector<std::string> labels = managers->AddressablesManager->AddressablesCDN().Data().LabelsInUse;
        std::ranges::sort(labels);
        std::erase_if(labels, [](const std::string& label) { return !label.starts_with("Location_0"); });
        // The handler's record is cleared, so the labels of one call don't carry over into the
        // next.
        managers->AddressablesManager->AddressablesCDN().SetData({});
        return labels;
    };
    using Labels = std::vector<std::string>;
    // With only Location_01 of the two main islands open, Location_02 comes along as the next
    // place. Once Location_03 is open it isn't fetched any more, and Location_06_1 brings no label
    // of its own.
    EXPECT_EQ(labelsWith({"Location_01", "Location_06_1"}), (Labels{"Location_01", "Location_02"}));
    EXPECT_EQ(labelsWith({"Location_01", "Location_03"}), (Labels{"Location_01", "Location_03"}));
    EXPECT_EQ(labelsWith({"Location_03"}), Labels{"Location_03"});

    AddressablesCDNHandler& cdn = managers->AddressablesManager->AddressablesCDN();
    // Location_03 is still open from the last call, so this run takes it into use again after the
    // record was cleared.
    RunToEnd();
    EXPECT_TRUE(cdn.IsLocationLoaded(LocationType::Location_03));
    cdn.RemoveLocation(LocationType::Location_03);
    EXPECT_FALSE(cdn.IsLocationLoaded(LocationType::Location_03));
    // Removing the location takes its pictures away at once, without a restart.
    EXPECT_FALSE(Engine::Assets().Resource<Sprite>("World/Location_03_Ground_1"));
}

TEST_F(ContentDownloadTest, BringsTheTextsOfEachLanguage) {
    // The key is turned into text at each call, so a change of language shows in the next one.
    const auto play = [] { return std::string(LocalizationKeys::UI::BTN_PLAY); };
    LocalesManager& locales = *managers->LocalesManager;
    EXPECT_EQ(std::ranges::count(locales.All(), "Russian"), 1);
    Engine::Device().LanguageCode = "ru";
    Localization::Use("", nullptr);
    EXPECT_EQ(locales.Current(), "Russian") << "the device's language";
    EXPECT_EQ(play(), "Играть") << "also before the download";
    EXPECT_FALSE(locales.IsLocalizationDownloaded);
    RunToEnd();
    EXPECT_TRUE(locales.IsLocalizationDownloaded);
    EXPECT_EQ(play(), "Играть");

    // A language that doesn't exist leads to English, even though the device is set to Russian.
    locales.SetLanguage("Pirate");
    EXPECT_EQ(locales.Current(), "English");
    EXPECT_EQ(play(), "Play");
    SwitchOff();
    SwitchOn();
    Engine::Device().LanguageCode = "ru";
    // Read through `managers`, because `locales` belongs to the managers from before the restart.
    // The device asks for Russian again, and the stored choice wins.
    EXPECT_EQ(managers->LocalesManager->Current(), "English") << "the player's choice";
}

// The texts are those of the newest version, or were downloaded before the game was updated.
TEST_F(ContentDownloadTest, TextsOfAnotherVersionHideNoneOfThisOne) {
    const auto play = [] { return std::string(LocalizationKeys::UI::BTN_PLAY); };
    Offer([&](Json& pack) {
        if (pack["label"].AsString() != "Localizations") return true;
        // Both keys are equally long, so the pack's size stays right and only its checksum has to
        // be renewed.
        const std::string bytes =
            ReplaceAll(*ReadFile(hosted + "/" + FileOf(pack)), "UI/BTN_PLAY\"", "UI/BTN_GONE\"");
        pack["sha256"] = ToHex(Sha256(bytes));
        WriteFile(hosted + "/" + FileOf(pack), bytes);
        return true;
    });
    RunToEnd();
    EXPECT_EQ(StringExtensions::Localize("BTN_GONE", LocalesCategory::UI), "Play") << "the downloaded text";
    // The downloaded texts lack this key now, so the text that came with the game has to step in.
    EXPECT_EQ(play(), "Play");
    server.reset();
    Restart();
    EXPECT_EQ(play(), "Play") << "while the game starts";
}

}  // namespace
}  // namespace game
