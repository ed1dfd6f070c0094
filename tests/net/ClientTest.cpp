#include <gtest/gtest.h>

#include <thread>

#include "BootedGame.h"
#include "core/Settings.h"
#include "core/data/ConstPath.h"
#include "core/data/LocalDataManager.h"
#include "core/data/StorageManager.h"
#include "core/device/AppUtils.h"
#include "core/device/Defines.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/records/Compare.h"
#include "core/states/GameStateManager.h"
#include "core/types/LocationType.h"
#include "engine/device/Device.h"
#include "engine/store/StoreStandIn.h"
#include "net/DesignModelManager.h"
#include "net/InternetConnectionManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/design/DesignModel.h"
#include "net/records/ClientProfile.h"
#include "net/records/GameEventRecords.h"
#include "net/records/LocationDataSave.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"
#include "net/records/Messages.h"
#include "net/records/QuestRecords.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/InboxManager.h"
#include "profile/UserManager.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PayerStatusManager.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "server/Configuration.h"
#include "support/FailingDisk.h"
#include "support/LocalServer.h"
#include "tests/net/SampleRecords.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/info/WindowWarningBlock.h"

namespace game {
namespace {

// The booted game with a server of its own.
class ClientTest : public LocalServerTest {
protected:
    ClientTest() {
        TakeShippedSettings("saves");
        Settings::Set("hosts/production", server->Url() + "api/");
        Settings::Set("hosts/ping", server->Url());
        Engine::Device().SetUniqueId("phone");
        Boot();
    }
    ~ClientTest() override { Context::Dispose(); }

    void Boot() {
        _bootObject = &BootedGame::AddBootObject();
        while (!Context::Managers())
            Step();
        managers = Context::Managers();
    }
    // The game is closed and opened again.
    void Reopen() {
        Close();
        Boot();
    }
    // The same on a device that has lost the progress.
    void Reinstall() {
        Close();
        std::filesystem::remove_all(folder / "game/Profile");
        Boot();
    }
    void Close() {
        Context::Dispose();
        _bootObject->Destroy();
        if (Engine::Scenes().IsLoaded("Renovation")) Engine::Scenes().Unload("Renovation");
    }

    // Steps until every answer has been taken, also those to requests that follow from others.
    void Settle() {
        for (int i = 0; i < 10; ++i)
            Step();
    }
    bool LogIn() {
        bool isComplete = false;
        Listener listener{[&] { isComplete = true; }};
        managers->UserManager->OnAuthComplete().Add(on<&Listener::Hear>(&listener));
        managers->UserManager->AuthorizeUser();
        Settle();
        return isComplete;
    }
    void Play() {
        managers->GameStateManager->SetCurrent(GameState::Startup);
        managers->GameStateManager->SetCurrent(GameState::Renovation);
        Settle();
    }

    void Wait(int seconds) {
        for (int i = 0; i < seconds; ++i)
            Step(Duration::Seconds(1));
    }

    // What the server keeps of the player.
    std::optional<std::string> StoredProgress() {
        return ReadFile(folder / "server/progress/" + managers->UserManager->UserId().ToString() + ".json");
    }

    struct Listener : Tracked {
        explicit Listener(std::function<void()> reaction) : Reaction(std::move(reaction)) {}
        void Hear() { Reaction(); }
        std::function<void()> Reaction;
    };

    ManagersContexts* managers = nullptr;

private:
    Ref<SceneObject> _bootObject;
};

// Keeps the status of each failed answer.
struct Failures : Tracked {
    void Hear(const NetData& data) { Statuses.push_back(data.Status); }
    std::vector<StatusCode> Statuses;
};

// Ends the managers within the call that wants another state, as a restart may do.
struct StateChanges : Tracked {
    explicit StateChanges(ManagersContexts& managers) {
        managers.GameStateManager->START_STATE_CHANGE().Add(on<&StateChanges::Hear>(this));
    }
    void Hear(GameState state) {
        States.push_back(state);
        Context::Dispose();
    }
    std::vector<GameState> States;
};

// The requests and answers among the lines of the log, without the server's address.
std::vector<std::string> Exchanges(const ShownLog& log) {
    std::vector<std::string> exchanges;
    for (const std::string& line : log.Lines) {
        const size_t path = line.find("/api/");
        if (!line.starts_with("[") || path == std::string::npos) continue;
        exchanges.push_back(line.substr(1, line.find(']') - 1) + ' ' +
                            line.substr(path + 5, line.find(';', path) - path - 5));
    }
    return exchanges;
}

TEST_F(ClientTest, RequestsWaitForTheSessionAndOutliveTheServer) {
    ShownLog log{Channel::ClientServer};
    NetManager& net = *managers->NetManager;
    net.Inbox().Get();
    net.Session().Check();
    net.TopScore().GetLeaderboard(Guid::New());
    EXPECT_FALSE(net.IsAuthorized());
    Settle();
    EXPECT_TRUE(net.IsAuthorized());
    EXPECT_EQ(Exchanges(log),
              (std::vector<std::string>{"POST auth/guest", "RECEIVE auth/guest", "POST inbox/get",
                                        "GET diag/coffee", "POST topscore/leaderboard", "RECEIVE inbox/get",
                                        "RECEIVE diag/coffee", "RECEIVE topscore/leaderboard"}));
    for (const std::string& line : log.Lines) {
        EXPECT_EQ(line.find(net.SessionToken().ToString()), std::string::npos) << line;
        EXPECT_EQ(line.find(managers->UserManager->AuthToken().ToString()), std::string::npos) << line;
    }

    const int port = server->Port();
    server.reset();
    net.Session().Check();
    Settle();
    EXPECT_FALSE(managers->InternetConnectionManager->IsConnected());

    Start(port);
    log.Lines.clear();
    net.Session().Check();
    net.Session().Check();  // dropped: one is on its way
    Settle();
    EXPECT_TRUE(managers->InternetConnectionManager->IsConnected());
    EXPECT_EQ(Exchanges(log), (std::vector<std::string>{"GET diag/coffee", "RECEIVE diag/coffee"}));
}

TEST_F(ClientTest, ReturningPlayerOnAnEmptiedDeviceGetsEverythingBack) {
    ASSERT_TRUE(LogIn());
    const Guid player = managers->UserManager->UserId();
    ClientProfile sample = SampleOf<ClientProfile>();
    sample.LocationData = {};
    *sample.GameValuesBufferData = {};  // the next start would credit what is in it
    sample.LocationAdditionalWorkersData->WorkersData.front().IsAvailable = false;  // or the worker leaves
    sample.LocationDailyTaskData->DelayedRewards.clear();  // the next start pays them
    sample.ScenariosProgressData->Waiting.clear();         // or they are played
    // What is over would end.
    sample.StarterPackIAPData->StartTime = {};
    for (auto& [name, pack] : sample.PromoPackIAPData->PromoPack)
        pack.StartTime = {};
    *sample.GameEventTopScoreData = {};
    sample.DailyBonusData->CurrentDailyRewardOrder = sample.DailyBonusData->LastDayNumber = 0;
    for (const LocationType location : ValuesOf<LocationType>()) {
        auto data = std::make_shared<LocationDataSave>(SampleOf<LocationDataSave>());
        data->VersionCode = Guid::New();
        sample.LocationData.Set(std::string(NameOf(location)), data);
    }
    managers->NetManager->Profile().Parse({LocalDataManager::SerializeWithInterfaces(sample)});
    Play();
    const auto stored = StoredProgress();
    ASSERT_TRUE(stored);
    auto uploaded = LocalDataManager::DeserializeWithInterfaces<ClientProfile>(*stored);
    EXPECT_EQ(uploaded->Id, Guid());
    uploaded->Id = sample.Id;
    uploaded->ModifiedOn = sample.ModifiedOn;
    uploaded->Holder = sample.Holder;
    EXPECT_TRUE(EqualRecords(*uploaded, sample));

    Reinstall();
    EXPECT_NE(managers->UserManager->SyncData().UserName, sample.General->UserName);
    ASSERT_TRUE(LogIn());
    EXPECT_EQ(managers->UserManager->UserId(), player);
    EXPECT_TRUE(EqualRecords(managers->UserManager->SyncData(), *sample.General));
    Reopen();  // what was taken is on the disk
    ASSERT_TRUE(LogIn());
    std::filesystem::remove_all(folder / "server/progress");
    Play();
    const auto withoutHolder = [](const std::string& text) {
        Json progress = Json::Parse(text);
        progress.Remove("Holder");
        return progress.Write();
    };
    EXPECT_EQ(withoutHolder(StoredProgress().value()), withoutHolder(*stored));
}

// What can become of an answer.
struct Trouble {
    std::string Name;
    server::Fault Fault;
};
const std::vector<Trouble>& Troubles() {
    static const std::vector<Trouble> all = {
        {"lost", {.Drop = true}},
        {"late", {.Delay = Duration::Hours(1)}},
        {"malformed", {.Damage = true}},
        {"empty", {.Body = "{}"}},
        {"of something else", {.Body = R"({"$id":"1","ErrorCode":0,"Message":"busy"})"}},
        {"blank", {.Body = " "}},
        {"null", {.Body = "null"}},
        {"a page to log in", {.Body = "<html><body>Welcome to our hotel!</body></html>"}},
        {"without members", {.Body = R"({"$id":"1"})"}},
        {"without a profile", {.Body = R"({"$id":"1","Profile":null})"}},
        {"with another profile", {.Body = R"({"$id":"1","Profile":"{\"Message\":\"busy\"}"})"}},
        {"no content", {.Status = 204}},
        {"not found", {.Status = 404}},
        {"refused", {.Status = 401}},
        {"error", {.Status = 500}},
        {"redirect", {.Status = 308, .Location = "https://localhost:1/"}},
    };
    return all;
}

class TroubledTest : public ClientTest {
protected:
    // Whether logging in is over, with trouble for the path.
    bool LogInWith(const Trouble& trouble, const std::string& path) {
        server::Fault fault = trouble.Fault;
        fault.Path = path;
        server->GetFaults().Add(fault);
        if (fault.Delay == Duration()) return LogIn();
        bool isComplete = false;
        Listener listener{[&] { isComplete = true; }};
        managers->UserManager->OnAuthComplete().Add(on<&Listener::Hear>(&listener));
        Engine::Http().SetWaiting(false);
        const int before = server->GetFaults().Count();
        LogIn();
        while (server->GetFaults().Count() == before) {  // until the request has arrived, in real time
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Step(Duration());
        }
        for (int i = 0; i < 300; ++i)  // until the game gives up
            Step(Duration::Milliseconds(20));
        server->GetFaults().Clear();
        Engine::Http().SetWaiting(true);
        Settle();
        return isComplete;
    }
    WindowType Window() { return managers->WindowsManager->CurrentType(); }
    // The button of the error window.
    bool TryAgain() {
        managers->WindowsManager->CloseAll();
        return LogIn();
    }
    void Configure() {
        managers->DesignModelManager->Parse(
            *ReadJson<Link<DesignModel>>(R"({"GameObjectsSettings":{"GeneralSettings":{"NewPlayerResources":[
                {"Resource":{"AssetName":"Level"},"Amount":1},{"Resource":{"AssetName":"Soft"},"Amount":50}]}}})"),
            "1");
    }
    int Has(GameValue value) { return managers->GameValuesManager->All().Get(value); }
};

TEST_F(TroubledTest, ANewPlayerBeginsHoweverTheFirstAnswersWere) {
    for (const char* path : {"auth/guest", "profile/client"}) {
        for (const Trouble& trouble : Troubles()) {
            SCOPED_TRACE(std::string(path) + " " + trouble.Name);
            Engine::Device().SetUniqueId(std::string(path) + trouble.Name);
            Reinstall();
            Configure();
            if (path == std::string_view("profile/client")) {
                ASSERT_TRUE(LogIn());
                Reinstall();  // before anything was played
                Configure();
            }
            EXPECT_FALSE(LogInWith(trouble, path));
            EXPECT_NE(Window(), WindowType::None);
            EXPECT_TRUE(TryAgain());
            EXPECT_EQ(Has(GameValue::Level), 1);
            EXPECT_EQ(Has(GameValue::Soft), 50);
            Play();
            EXPECT_TRUE(StoredProgress());
        }
    }
    // A server may have given the profile a name and a date.
    for (
        const server::Fault& nothing :
        {server::Fault{.Body = R"({"Profile":"{}"})"},
         {.Body =
              R"({"$id":"1","Profile":"{\"$id\":\"1\",\"ModifiedOn\":\"2026-01-01T00:00:00Z\",\"General\":null}"})"}}) {
        Engine::Device().SetUniqueId(nothing.Body);
        Reinstall();
        ASSERT_TRUE(LogIn());
        Reinstall();
        Configure();
        EXPECT_TRUE(LogInWith({"", nothing}, "profile/client"));
        EXPECT_EQ(Has(GameValue::Level), 1);
    }
}

TEST_F(TroubledTest, AReturningPlayerWaitsForTheProgressAndNothingTakesItsPlace) {
    Configure();
    ASSERT_TRUE(LogIn());
    managers->UserManager->SetPlayerName("Ann");
    Play();
    const auto stored = StoredProgress();
    ASSERT_TRUE(stored);
    for (const Trouble& trouble : Troubles()) {
        SCOPED_TRACE(trouble.Name);
        Reinstall();
        Configure();
        EXPECT_FALSE(LogInWith(trouble, "profile/client"));
        EXPECT_NE(Window(), WindowType::None);
        managers->NetManager->Profile().SendFull();
        Settle();
        EXPECT_EQ(StoredProgress(), stored);

        Reopen();  // without a server there is nothing to play with either
        server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
        EXPECT_FALSE(LogIn());
        EXPECT_EQ(Window(), WindowType::UI_Window_WarningBlock);
        EXPECT_TRUE(TryAgain());
        EXPECT_EQ(managers->UserManager->SyncData().UserName, "Ann");
        EXPECT_EQ(Has(GameValue::Soft), 50);
    }
    managers->UserManager->SetPlayerName("Beth");
    Play();
    EXPECT_NE(StoredProgress(), stored) << "uploads go on";
}

// Whether files are damaged on a disk that works or on one that can only be read.
TEST_F(TroubledTest, ADeviceThatHasLostSomethingAsksTheServerFirst) {
    Configure();
    ASSERT_TRUE(LogIn());
    Play();
    const auto stored = StoredProgress();
    for (const bool isReadOnly : {true, false}) {
        SCOPED_TRACE(isReadOnly);
        const std::string file = folder / "game/Profile/GameValuesData.json";
        Context::Dispose();
        ASSERT_TRUE(std::filesystem::exists(file));
        WriteFile(file, "damaged");
        std::filesystem::remove(folder / "game/Profile/files.copy");
        std::optional<FailingDisk> disk;
        if (isReadOnly) {
            disk.emplace(folder / "game/Profile", 0, FailingDisk::Fails::ForGood,
                         FailingDisk::Operations::Changing);
        }
        Reopen();
        Configure();
        server->GetFaults().Add({.Path = "auth/internal", .Status = 500});
        EXPECT_FALSE(LogIn());
        EXPECT_NE(Window(), WindowType::None);
        managers->NetManager->Profile().SendFull();
        Settle();
        EXPECT_EQ(StoredProgress(), stored);
        EXPECT_TRUE(TryAgain());
        EXPECT_EQ(Has(GameValue::Soft), 50);
        EXPECT_FALSE(managers->UserManager->IsProfileMissing());
    }
}

// The disk is full while the player goes on. If the server has got it all, the next start knows. If it has
// not, what is here counts, and the player can go on with that, also offline.
TEST_F(TroubledTest, WhatOnlyTheServerHasComesBack) {
    Configure();
    ASSERT_TRUE(LogIn());
    Play();
    managers->StorageManager->SaveToDisk();
    const auto playOnAFullDisk = [&] {
        const FailingDisk full(folder / "game/Profile", 0, FailingDisk::Fails::ForGood,
                               FailingDisk::Operations::Filling);
        managers->GameValuesManager->All().Add(GameValue::Soft, 7, true);
        managers->NetManager->Profile().SendFull();
        Settle();
        EXPECT_TRUE(managers->StorageManager->IsFailing());
        Context::Dispose();
    };
    for (const server::Fault& fault :
         {server::Fault{.Status = 500}, {.Drop = true}, {.Body = "<html>"}, {.Body = " "}}) {
        SCOPED_TRACE(fault.Body + std::to_string(fault.Status));
        server->GetFaults().Add(
            {.Path = "profile/client", .Status = fault.Status, .Body = fault.Body, .Drop = fault.Drop});
        playOnAFullDisk();
        Reopen();
        Configure();
        server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
        EXPECT_TRUE(LogIn());
        EXPECT_EQ(Window(), WindowType::None);
        EXPECT_EQ(Has(GameValue::Soft), 50);
        EXPECT_TRUE(LogIn());
        EXPECT_EQ(Has(GameValue::Soft), 50);
    }
    playOnAFullDisk();
    Reopen();
    Configure();
    EXPECT_TRUE(LogIn());
    EXPECT_EQ(Has(GameValue::Soft), 57);
}

TEST_F(TroubledTest, AProgressOfANewerVersionIsLeftAlone) {
    Configure();
    ASSERT_TRUE(LogIn());
    Play();
    const std::string path =
        folder / "server/progress/" + managers->UserManager->UserId().ToString() + ".json";
    Json progress = Json::Parse(*StoredProgress());
    progress["General"]["ActualProfileAppVersion"] = "99.0";
    progress["General"]["UserName"] = "Ann";
    progress["QuestProgressData"]["ActiveQuestData"] = Json::Array{Json::Object{{"$type", "Some.New.Quest"}}};
    WriteFile(path, progress.Write());
    const auto stored = StoredProgress();
    Reinstall();
    Configure();
    EXPECT_FALSE(LogIn());
    EXPECT_EQ(Window(), WindowType::UI_Window_DownloadNewVersion);
    EXPECT_NE(managers->UserManager->SyncData().UserName, "Ann");
    managers->NetManager->Profile().SendFull();
    Settle();
    EXPECT_EQ(StoredProgress(), stored);
}

TEST_F(TroubledTest, WhoHasPlayedHereGoesOnWhateverTheLoginAnswers) {
    Configure();
    ASSERT_TRUE(LogIn());
    for (const Trouble& trouble : Troubles()) {
        SCOPED_TRACE(trouble.Name);
        Reopen();
        StateChanges changes(*managers);
        EXPECT_TRUE(LogInWith(trouble, "auth/internal"));
        EXPECT_TRUE(changes.States.empty());
        EXPECT_EQ(Window(), WindowType::None);
        EXPECT_EQ(Has(GameValue::Soft), 50);
    }
}

// Both servers know the session, so the second one would answer whoever shows it.
TEST_F(ClientTest, ARedirectDoesNotTakeTheSessionToAnotherHost) {
    ASSERT_TRUE(LogIn());
    server::ServerOptions others = options;
    others.Port = 0;
    const server::DevServer other(others);
    const auto ask = [&](const std::string& host) {
        server->GetFaults().Add({.Path = "diag/coffee", .Status = 307, .Location = host + "api/diag/coffee"});
        return Ask({.Url = server->Url() + "api/diag/coffee",
                    .Headers = {{"Authorization",
                                 "Bearer " + managers->NetManager->SessionToken().ToString()}}})
            .Status;
    };
    EXPECT_EQ(ask(server->Url()), 200);
    EXPECT_EQ(ask(other.Url()), 401);

    server->GetFaults().Add(
        {.Path = "auth/guest", .Status = 307, .Location = other.Url() + "api/auth/guest"});
    const HttpAnswer login = Ask({.Url = server->Url() + "api/auth/guest",
                                  .Method = "POST",
                                  .Headers = {{"Content-Type", "application/json"}},
                                  .Body = R"({"DeviceId":"phone"})"});
    EXPECT_EQ(login.Status, 307);
}

TEST_F(ClientTest, NewConfigurationIsFetchedOnce) {
    WriteFile(options.ConfigurationFile, R"({"AppVersionSettings":{"Versions":[{"Version":"1.0.0"}]}})");
    NetManager& net = *managers->NetManager;
    server->GetFaults().Add({.Path = "settings/design", .Status = 401});
    net.Configs().DesignModel();
    Settle();
    ASSERT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_CommonInfo);
    managers->WindowsManager->Close();
    Settle();
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::None);
    ASSERT_TRUE(managers->DesignModelManager->IsExistModel());

    ASSERT_TRUE(LogIn());
    ShownLog log{Channel::ClientServer};
    const auto check = [&] {
        log.Lines.clear();
        net.Session().Check();
        Settle();
        return std::ranges::count(Exchanges(log), "GET settings/design?id=1");
    };
    EXPECT_EQ(check(), 0);
    server->ChangeConfiguration();
    EXPECT_EQ(check(), 1);
    EXPECT_EQ(check(), 0);
    // Somebody on the way alters the tags.
    managers->DesignModelManager->Parse(MakeLinked<DesignModel>([](DesignModel&, LinkedDocument&) {}),
                                        "altered");
    EXPECT_EQ(check(), 0);

    // What is none does not take its place.
    const std::string tag = managers->DesignModelManager->ETag();
    server->GetFaults().Add({.Path = "settings/design", .Body = "{}"});
    server->ChangeConfiguration();
    EXPECT_EQ(check(), 1);
    EXPECT_EQ(managers->DesignModelManager->ETag(), tag);

    server->GetFaults().Add({.Path = "settings/design", .Status = 500});
    EXPECT_EQ(check(), 1);
    EXPECT_EQ(managers->DesignModelManager->ETag(), tag);
    EXPECT_EQ(check(), 1) << "the server may have more luck now";
    EXPECT_NE(managers->DesignModelManager->ETag(), tag);
    EXPECT_EQ(check(), 0);
}

TEST_F(ClientTest, FailedRequests) {
    ASSERT_TRUE(LogIn());
    Play();
    struct Case {
        server::Fault Fault;
        StatusCode Status;
        bool IsConnected;
    };
    const Case cases[] = {
        {{.Path = "inbox/get", .Status = 500}, StatusCode::INTERNAL_SERVER_ERROR, true},
        {{.Path = "inbox/get", .Status = 204}, StatusCode{204}, true},
        {{.Path = "inbox/get", .Damage = true}, StatusCode::CLIENT_ERROR, true},
        {{.Path = "inbox/get", .Drop = true}, StatusCode::CANNOT_CONNECT_TO_DESTINATION_HOST, false},
    };
    for (const Case& test : cases) {
        Failures failures;
        managers->NetManager->Inbox().Items().Failed().Add(on<&Failures::Hear>(&failures));
        server->GetFaults().Add(test.Fault);
        managers->NetManager->Inbox().Get();
        Settle();
        EXPECT_EQ(failures.Statuses, std::vector{test.Status});
        EXPECT_EQ(managers->InternetConnectionManager->IsConnected(), test.IsConnected);
        EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::None);
    }

    // The end of the session starts the game anew, without a window.
    StateChanges changes(*managers);
    server->GetFaults().Add({.Path = "inbox/get", .Status = 401});
    managers->NetManager->Inbox().Get();
    Settle();
    EXPECT_EQ(changes.States, std::vector{GameState::Restart});
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::None);
}

// Starting over each time would never end with a server that refuses one thing only.
TEST_F(ClientTest, ASessionThatEndsAgainIsNoticedEachTime) {
    std::vector<GameState> states;
    const auto end = [&] {
        ASSERT_TRUE(LogIn());
        Play();
        server->GetFaults().Add({.Path = "topscore/leaderboard", .Status = 401});
        StateChanges changes(*managers);
        managers->NetManager->TopScore().GetLeaderboard(Guid::New());
        Settle();
        states = changes.States;
    };
    end();
    EXPECT_EQ(states, std::vector{GameState::Restart});
    Reopen();
    end();
    EXPECT_EQ(states, std::vector<GameState>());
    EXPECT_TRUE(managers->NetManager->IsAuthorized());
    managers->NetManager->Session().Check();
    Settle();
    EXPECT_EQ(states, std::vector<GameState>()) << "the new session holds";

    server->PretendOtherDevice();
    server->GetFaults().Add({.Path = "topscore/leaderboard", .Status = 401});
    StateChanges changes(*managers);
    managers->NetManager->TopScore().GetLeaderboard(Guid::New());
    Settle();
    EXPECT_EQ(changes.States, std::vector{GameState::Reset});
}

TEST_F(ClientTest, UploadsOfOneMomentAreOne) {
    ASSERT_TRUE(LogIn());
    Play();
    ShownLog log{Channel::ClientServer};
    const auto name = [&](const char* name) {
        managers->UserManager->SetPlayerName(name);
        managers->NetManager->Profile().SendFull();
    };
    name("Ann");
    name("Beth");
    Step();
    name("Cleo");  // the last one is still under way
    name("Dora");
    Settle();
    EXPECT_EQ(Exchanges(log), (std::vector<std::string>{"POST profile/client", "RECEIVE profile/client",
                                                        "POST profile/client", "RECEIVE profile/client"}));
    EXPECT_EQ(Json::Parse(*StoredProgress())["General"]["UserName"].AsString(), "Dora");
}

// Whether the connection was away from the start on, or is lost later.
TEST_F(ClientTest, WhatWasPlayedWithoutAConnectionIsUploadedAsSoonAsItIsBack) {
    ASSERT_TRUE(LogIn());
    Play();
    const int port = server->Port();
    for (const bool isFromTheStart : {true, false}) {
        SCOPED_TRACE(isFromTheStart);
        const std::string name = isFromTheStart ? "Ann" : "Beth";
        if (isFromTheStart) Reopen();
        server.reset();
        if (isFromTheStart) {
            ASSERT_TRUE(LogIn());
            Play();
        }
        managers->UserManager->SetPlayerName(name);
        managers->NetManager->Profile().SendFull();
        Wait(200);
        EXPECT_FALSE(managers->InternetConnectionManager->IsConnected());

        Start(port);
        ShownLog log{Channel::ClientServer};
        Wait(35);
        EXPECT_EQ(Json::Parse(*StoredProgress())["General"]["UserName"].AsString(), name);
        if (isFromTheStart) {
            EXPECT_EQ(std::ranges::count(Exchanges(log), "POST inbox/get"), 1);
        }
        log.Lines.clear();
        Wait(700);
        EXPECT_EQ(Exchanges(log), std::vector<std::string>()) << "nothing is left to send";
    }
}

TEST_F(ClientTest, StepsOfAnEventAreSavedAtOnceAndUploadedTogether) {
    ASSERT_TRUE(LogIn());
    Play();
    const auto step = [&](int number) {
        managers->UserManager->SetLastCollectedLevelReward(number);
        static_cast<OneListener<>&>(
            managers->GameEventManager->GameEventTaskDataHandler().OnSaveToServerProgress())
            .Invoke();
        Step();
        const Json saved =
            Json::Parse(LocalDataManager::LoadData(ConstPath::APPLICATION() + "/Profile/General"));
        EXPECT_EQ(saved["SyncData"]["LastCollectedLevelReward"].AsInt(), number);
    };
    const auto uploaded = [&] {
        return Json::Parse(*StoredProgress())["General"]["LastCollectedLevelReward"].AsInt();
    };
    ShownLog log{Channel::ClientServer};
    for (int i = 10; i < 35; ++i) {
        step(i);
        Wait(1);
    }
    EXPECT_EQ(Exchanges(log), std::vector<std::string>());
    Wait(10);
    EXPECT_EQ(uploaded(), 34);
    EXPECT_EQ(std::ranges::count(Exchanges(log), "POST profile/client"), 1);

    step(50);
    managers->ApplicationBehaviourManager->OnPause();
    Settle();
    EXPECT_EQ(uploaded(), 50) << "the player may go on with another device";
}

// The device says farewell to its progress for some seconds. Nothing in that time may make the server take it
// for the newest.
TEST_F(ClientTest, WhoeverHasLostThePlayerToAnotherDeviceUploadsNothingMore) {
    ASSERT_TRUE(LogIn());
    Play();
    const auto stored = StoredProgress();
    const std::string path =
        folder / "server/progress/" + managers->UserManager->UserId().ToString() + ".json";
    ASSERT_TRUE(stored);
    server->PretendOtherDevice();
    managers->UserManager->AuthorizeUser();
    while (!managers->GameStateManager->Transitioning())
        Step(Duration());
    managers->UserManager->SetPlayerName("Late");
    managers->UserManager->AuthorizeUser();
    Step(Duration());
    Step(Duration());
    managers->NetManager->Profile().SendFull();
    Step(Duration());
    Step(Duration());
    EXPECT_TRUE(ReadFile(path) == stored);
}

// The server tells only once that another device has gone on, and the phone does not hear it.
TEST_F(ClientTest, AnotherDevicesProgressOutlivesALostAnswer) {
    ASSERT_TRUE(LogIn());
    Play();
    // Nobody else was there: what this device has counts, uploaded or not, and also if it was taken over.
    for (const bool isTaken : {false, true}) {
        if (isTaken) {
            Reinstall();
            ASSERT_TRUE(LogIn());
        }
        Reopen();
        managers->UserManager->SetPlayerName("Ann");
        server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
        EXPECT_TRUE(LogIn());
        EXPECT_TRUE(LogIn());
        EXPECT_EQ(managers->UserManager->SyncData().UserName, "Ann");
        EXPECT_EQ(managers->GameStateManager->Current(), GameState::Initialization);
    }
    Play();
    Reopen();

    const auto asTablet = [&](const char* path, const Json& body, const std::string& session) {
        return Json::Parse(Ask({.Url = server->Url() + "api/" + path,
                                .Method = "POST",
                                .Headers = {{"Authorization", "Bearer " + session}},
                                .Body = body.Write()})
                               .Body);
    };
    const Json login = asTablet(
        "auth/internal",
        Json::Object{{"DeviceId", "tablet"}, {"AuthToken", managers->UserManager->AuthToken().ToString()}},
        "");
    Json progress = Json::Parse(*StoredProgress());
    progress["Holder"] = Guid::New().ToString();
    progress["General"]["UserName"] = "Beth";
    asTablet("profile/client", Json::Object{{"Profile", progress.Write()}}, login["SessionToken"].AsString());
    const auto stored = StoredProgress();
    ASSERT_EQ(Json::Parse(*stored)["General"]["UserName"].AsString(), "Beth");

    for (const char* lost : {"auth/internal", "profile/client"}) {
        server->GetFaults().Add({.Path = lost, .Drop = true});
        EXPECT_TRUE(LogIn());
        managers->NetManager->Profile().SendFull();
        Settle();
        EXPECT_TRUE(StoredProgress() == stored) << lost;
    }
    StateChanges changes(*managers);
    managers->UserManager->AuthorizeUser();
    Settle();
    EXPECT_EQ(changes.States, std::vector{GameState::Reset});
}

// On another device the gifts of a letter must be there when the letter is not.
TEST_F(ClientTest, ALetterIsDeletedWhenTheServerHasItsGifts) {
    const Guid gift = Guid::New();
    const std::string letters =
        Format(R"({{"Items":[{{"$type":"Core.Protocol.Dto.SupportRewardInboxItem, Server","Id":"{0}",)"
               R"("Gifts":[{{"Amount":5}}]}}]}})",
               gift.ToString());
    server->GetFaults().Add({.Path = "inbox/get", .Body = letters});
    ASSERT_TRUE(LogIn());
    ASSERT_EQ(managers->InboxManager->Remote().Items().size(), 1u) << "a new player has letters, too";
    Play();
    ShownLog log{Channel::ClientServer};
    const auto deletions = [&] { return std::ranges::count(Exchanges(log), "POST inbox/delete"); };
    server->GetFaults().Add({.Path = "profile/client", .Status = 500});
    managers->InboxManager->Remote().MarkAsRemove(gift);
    Settle();
    EXPECT_EQ(deletions(), 0);
    const std::string deleted = Format(R"({{"Items":["{0}"]}})", gift.ToString());
    server->GetFaults().Add({.Path = "inbox/delete", .Body = deleted});
    Wait(610);
    EXPECT_EQ(deletions(), 1);
    server->GetFaults().Add({.Path = "inbox/get", .Body = letters});
    managers->NetManager->Inbox().Get();  // its answer was written before
    Settle();
    EXPECT_TRUE(managers->InboxManager->Remote().Items().empty());
}

TEST_F(ClientTest, LettersAreReadOneByOneAndStayTaken) {
    const Guid gift = Guid::New(), unknown = Guid::New();
    const std::string letters = Format(
        R"({{"Items":[{{"$type":"Core.Protocol.Dto.HologramInboxItem, Server","Id":"{0}"}},)"
        R"({{"$type":"Core.Protocol.Dto.SupportRewardInboxItem, Server","Id":"{1}","Gifts":[{{"Amount":5}}]}}]}})",
        unknown.ToString(), gift.ToString());
    ASSERT_TRUE(LogIn());
    RemoteInbox& inbox = managers->InboxManager->Remote();
    const auto fetch = [&](const std::string& answer) {
        server->GetFaults().Add({.Path = "inbox/get", .Body = answer});
        managers->NetManager->Inbox().Get();
        Settle();
        return inbox.Items().size();
    };
    EXPECT_EQ(fetch(letters), 1u);
    EXPECT_EQ(inbox.Items().front().Item->Id, gift);
    // The server does not hear that the letter was taken, and what it says next is not about letters.
    server->GetFaults().Add({.Path = "inbox/delete", .Times = 2, .Status = 500});
    inbox.MarkAsRemove(gift);
    Settle();
    for (const char* odd :
         {" ", "null", "<html>", R"({"$id":"1"})", R"({"Message":"busy"})", R"({"Items":null})"}) {
        EXPECT_EQ(fetch(odd), 0u);
        EXPECT_EQ(fetch(letters), 0u) << odd;
    }
}

// The final score reaches the server before it is asked for the places, also when an earlier one is on its
// way.
TEST_F(ClientTest, PlacesAreThoseOfTheFinalScore) {
    const Guid race = Guid::New();
    WriteFile(options.ConfigurationFile,
              Format(R"({{"AppVersionSettings":{{"Versions":[{{"Version":"1.0.0"}}]}},)"
                     R"("TopScoreSettings":{{"Schedule":[{{"Id":"{0}"}}]}}}})",
                     race.ToString()));
    ASSERT_TRUE(LogIn());
    GameEventTopScoreHandler& event = managers->GameEventManager->GameEventTopScoreHandler();
    struct : Tracked {
        void Hear(const std::vector<LeaderboardMember>& members) {
            for (const LeaderboardMember& member : members)
                if (member.PlayerId == Player) Score = member.Score;
        }
        void Fail() { ++Failures; }
        Guid Player;
        int Score = 0;
        int Failures = 0;
    } window;
    window.Player = managers->UserManager->UserId();
    event.OnLeaderboardReceived().Add(on<&decltype(window)::Hear>(&window));
    event.OnLeaderboardReceivedFailed().Add(on<&decltype(window)::Fail>(&window));

    event.Data() = {.EventId = race, .State = TopScoreEventState::Complete, .PlayerScore = 20};
    event.RequestLeaderBoard();
    event.Data().PlayerScore = 500;
    event.RequestLeaderBoard();
    Settle();
    EXPECT_EQ(window.Score, 500);

    event.Data().PlayerScore = 700;
    server->GetFaults().Add({.Path = "topscore/finishlevel", .Status = 500});
    event.RequestLeaderBoard();
    Settle();
    EXPECT_EQ(window.Score, 500);
    EXPECT_EQ(window.Failures, 1);
    event.RequestLeaderBoard();
    Settle();
    EXPECT_EQ(window.Score, 700);

    // An answer that is none decides about no league.
    event.Data().LeagueId = 2;
    for (const server::Fault& odd :
         {server::Fault{.Body = R"({"$id":"1"})"}, {.Status = 404}, {.Status = 204}}) {
        server->GetFaults().Add({.Path = "topscore/complete", .Status = odd.Status, .Body = odd.Body});
        managers->NetManager->TopScore().Complete(race);
        Settle();
        EXPECT_EQ(event.Data().LeagueId, 2);
        EXPECT_EQ(event.Data().EventId, race);
    }
    // Nor does it take the reward of a race that has left the schedule.
    event.Data().EventId = Guid::New();
    for (const bool isServers : {false, true}) {
        if (!isServers) server->GetFaults().Add({.Path = "topscore/leaderboard", .Status = 404});
        managers->NetManager->TopScore().GetLeaderboard(event.Data().EventId);
        Settle();
        EXPECT_EQ(event.Data().State, isServers ? TopScoreEventState::None : TopScoreEventState::Complete);
    }
}

// Sells gems for real money, to a player who is about to play.
class BuyerTest : public TroubledTest {
protected:
    static constexpr std::string_view Product = "tidewick.gems.20";

    BuyerTest() {
        Engine::Store().Describe(Json::Object{{"products", Json::Object{{std::string(Product), "0.99"}}}});
        TakeShippedSettings("marketing");
    }

    void Configure(bool hasGems = true) {
        static const std::string all =
            server::FillDates(ReadFile(BUILD_FOLDER "/design.json").value(), clock->SteadyUtc());
        std::string design = all;
        if (!hasGems) design.replace(design.find(Product), Product.size(), "none");
        managers->DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(design), hasGems ? "all" : "first");
        Settle();
    }
    // What the player has at the start menu.
    int Gems() {
        Configure();
        EXPECT_TRUE(LogIn());
        managers->GameStateManager->SetCurrent(GameState::Startup);
        Settle();
        return Has(GameValue::Hard);
    }
    void Buy() {
        managers->AmbercrestSdkManager->IAPHandler().OnPurchase("BankHard_3", LocationOpenType::HardIcon);
        Settle();
    }
    size_t Unconfirmed() { return static_cast<const StoreStandIn&>(Engine::Store()).Purchases().size(); }
    void Upload() {
        managers->NetManager->Profile().SendFull();
        Settle();
    }
};

// Another device takes over, or the progress here is lost, before the server has heard of the purchase.
TEST_F(BuyerTest, WhatIsPaidForOutlivesTheProgress) {
    const int before = Gems();
    Upload();
    Buy();
    ASSERT_EQ(Has(GameValue::Hard), before + 20);
    EXPECT_EQ(Unconfirmed(), 0u);
    for (int i = 0; i < 2; ++i) {
        Reinstall();
        EXPECT_EQ(Gems(), before + 20) << "and not once more at the next loss";
    }
    Upload();
    Reinstall();
    EXPECT_EQ(Gems(), before + 20) << "the server has it now";
    EXPECT_EQ(managers->PayerStatusManager->Data().PaymentsCount, 1);
}

// Somebody else plays on the device, and the player comes back. Whether the server has heard of the purchase,
// and whether the store has.
TEST_F(BuyerTest, WhatIsPaidForBelongsToWhoHasBoughtIt) {
    const int before = Gems();
    int gems = before;
    const auto playAs = [&](const std::string& account) {
        Ask({.Url = server->Url() + "api/auth/register/facebook",
             .Method = "POST",
             .Headers = {{"Authorization", "Bearer " + managers->NetManager->SessionToken().ToString()}},
             .Body = account});
        Reinstall();
    };
    const auto account = [&](const char* name) {
        return Json(Json::Object{{"FacebookId", name},
                                 {"FacebookToken", "token"},
                                 {"ResolveProfileId", managers->UserManager->UserId().ToString()}})
            .Write();
    };
    const std::string ann = account("Ann");
    Upload();
    for (const server::Fault& fault : {server::Fault{.Drop = true}, {.Status = 500}}) {
        for (const bool isConfirmed : {true, false}) {
            SCOPED_TRACE(std::string(fault.Drop ? "answer lost" : "not uploaded") +
                         (isConfirmed ? "" : ", not confirmed"));
            {
                std::optional<FailingDisk> disk;
                if (!isConfirmed)
                    disk.emplace(folder / "game/Profile/files.copy", 0, FailingDisk::Fails::ForGood);
                Buy();
                EXPECT_EQ(Unconfirmed(), isConfirmed ? 0u : 1u);
                server->GetFaults().Add(
                    {.Path = "profile/client", .Status = fault.Status, .Drop = fault.Drop});
                Upload();
            }
            gems += 20;
            playAs(ann);  // the account is Ann's from here on
            Defines::NEW_USER = true;
            EXPECT_EQ(Gems(), before);
            EXPECT_EQ(Unconfirmed(), 0u);
            Upload();
            playAs(ann);
            EXPECT_EQ(Gems(), gems);
            Upload();
        }
    }
}

// Whatever the disk refuses, and whether or not the server gets the goods.
TEST_F(BuyerTest, WhatIsBoughtOnAFullDiskIsGivenOnce) {
    int gems = Gems();
    for (const char* full : {"game/Profile", "game/Library"}) {
        for (const bool isUploaded : {false, true}) {
            SCOPED_TRACE(std::string(full) + (isUploaded ? ", uploaded" : ""));
            managers->StorageManager->SaveToDisk();
            {
                const FailingDisk disk(folder / full, 0, FailingDisk::Fails::ForGood,
                                       FailingDisk::Operations::Filling);
                Buy();
                EXPECT_EQ(Has(GameValue::Hard), gems + 20);
                EXPECT_EQ(Unconfirmed(), 1u);
                if (isUploaded) Upload();
                Context::Dispose();
            }
            gems += 20;
            for (int i = 0; i < 2; ++i) {
                Reopen();
                EXPECT_EQ(Gems(), gems);
                EXPECT_EQ(Unconfirmed(), 0u);
            }
        }
    }
}

TEST_F(BuyerTest, ANewConfigurationBringsNewProducts) {
    Configure(false);
    const int before = Gems();
    Buy();
    EXPECT_EQ(Has(GameValue::Hard), before + 20);
}

TEST_F(ClientTest, SlowAnswerIsGivenUp) {
    ASSERT_TRUE(LogIn());
    Engine::Http().SetWaiting(false);
    server->GetFaults().Add({.Path = "diag/coffee", .Delay = Duration::Seconds(3600)});
    managers->NetManager->Session().Check();
    Step(Duration::Seconds(4.9));
    EXPECT_TRUE(managers->InternetConnectionManager->IsConnected());
    Step(Duration::Seconds(0.2));
    EXPECT_FALSE(managers->InternetConnectionManager->IsConnected());
    server->GetFaults().Clear();
}

TEST_F(ClientTest, NewGuestIsHeldUntilTheServerAnswers) {
    server->GetFaults().Add({.Path = "auth/guest", .Status = 401});
    EXPECT_FALSE(LogIn());
    ASSERT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_CommonInfo);
    server->GetFaults().Add({.Path = "auth/guest", .Status = 500});
    managers->WindowsManager->Close();
    Settle();
    ASSERT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_CommonInfo);
    server->GetFaults().Add({.Path = "auth/guest", .Drop = true});
    managers->WindowsManager->Close();
    Settle();

    // Now the connection is lost: the button waits for it.
    ASSERT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_WarningBlock);
    auto& block = dynamic_cast<WindowWarningBlockView&>(
        managers->WindowsManager->Provider().TryGet(WindowType::UI_Window_WarningBlock)->View());
    Engine::Device().NetworkReachable = false;
    block.ActionButton->CLICK.Invoke();
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_WarningBlock);
    Engine::Device().NetworkReachable = true;
    block.ActionButton->CLICK.Invoke();
    Settle();
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::None);
    EXPECT_TRUE(managers->NetManager->IsAuthorized());
}

TEST_F(ClientTest, ReturningPlayerGoesOnWithoutTheServer) {
    ASSERT_TRUE(LogIn());
    Reopen();
    Failures failures;
    managers->NetManager->Inbox().Items().Failed().Add(on<&Failures::Hear>(&failures));
    managers->NetManager->TopScore().Leaderboard().Failed().Add(on<&Failures::Hear>(&failures));
    server->GetFaults().Add({.Path = "auth/internal", .Status = 500});
    managers->NetManager->Inbox().Get();
    managers->NetManager->TopScore().GetLeaderboard(Guid::New());
    EXPECT_TRUE(LogIn());
    EXPECT_GE(failures.Statuses.size(), 2u);
    for (const StatusCode status : failures.Statuses)
        EXPECT_EQ(status, StatusCode::SESSION_TOKEN_ERROR);
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::None);
}

TEST_F(ClientTest, AnotherDeviceEndsThisProgress) {
    ASSERT_TRUE(LogIn());
    Reopen();
    StateChanges changes(*managers);
    server->PretendOtherDevice();
    EXPECT_FALSE(LogIn());
    EXPECT_EQ(changes.States, std::vector{GameState::Reset});
    EXPECT_FALSE(managers->NetManager->IsAuthorized());
}

TEST_F(ClientTest, ConnectionCheckAnswersEverybodyOnce) {
    std::string heard;
    InternetConnectionManager& connection = *managers->InternetConnectionManager;
    Listener second{[&] { heard += "2"; }};
    Listener first{[&] {
        heard += "1";
        connection.Check({.OnSuccess = on<&Listener::Hear>(&second)});
    }};
    Listener lost{[&] { heard += "-"; }};
    const ConnectionCheck check{.OnSuccess = on<&Listener::Hear>(&first),
                                .OnFailure = on<&Listener::Hear>(&lost)};
    connection.Check(check);
    connection.Check(check);
    Settle();
    EXPECT_EQ(heard, "12") << "who checks again in an answer is answered too";

    heard.clear();
    Engine::Device().NetworkReachable = false;
    connection.Check(check);
    EXPECT_EQ(heard, "-");
    Engine::Device().NetworkReachable = true;
    connection.Check({});
    Settle();
    EXPECT_EQ(heard, "-") << "answered once";
    EXPECT_TRUE(connection.IsConnected());
}

TEST_F(ClientTest, ConnectionCheckThatIsJoinedStillTellsThePlayer) {
    Settings::Set("hosts/ping", "http://127.0.0.1:1/");
    Settings::Set("hosts/pingAddress", "nowhere");
    managers->InternetConnectionManager->Check({.ShowConnectionLost = true});
    managers->InternetConnectionManager->Check({.CloseLoadingWindow = false});
    Settle();
    Step(Duration::Seconds(6));
    Settle();
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_CommonInfo);
}

}  // namespace
}  // namespace game
