#include "tests/net/ClientTest.h"

#include "core/data/LocalDataManager.h"
#include "core/device/Defines.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/records/Compare.h"
#include "core/types/LocationType.h"
#include "net/DesignModelManager.h"
#include "net/InternetConnectionManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/RequestManager.h"
#include "net/design/DesignModel.h"
#include "net/records/ClientProfile.h"
#include "net/records/GameEventRecords.h"
#include "net/records/LocationDataSave.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"
#include "net/records/Messages.h"
#include "net/records/QuestRecords.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "tests/net/SampleRecords.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

// Keeps the status of each failed answer.
struct Failures : Tracked {
    void Hear(const NetData& data) { Statuses.push_back(data.Status); }
    std::vector<StatusCode> Statuses;
};

struct Answers : Tracked {
    void Hear(const GetInboxResponse&) { ++Count; }
    int Count = 0;
};

TEST_F(ClientTest, RequestsWaitForTheSessionAndGoOnWhenTheServerIsBack) {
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
    *sample.StarterPackIAPData = {};                       // or it is taken away: nobody sells it
    // The sample's offers, race and round of daily bonuses would be over, and the game would end them.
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
    // The tag of the stored configuration was altered on the way.
    managers->DesignModelManager->Parse(MakeLinked<DesignModel>([](DesignModel&, LinkedDocument&) {}),
                                        "altered");
    EXPECT_EQ(check(), 0);

    // An answer that is no configuration doesn't replace the stored one.
    const std::string tag = managers->DesignModelManager->ETag();
    server->GetFaults().Add({.Path = "settings/design", .Body = "{}"});
    server->ChangeConfiguration();
    EXPECT_EQ(check(), 1);
    EXPECT_EQ(managers->DesignModelManager->ETag(), tag);
    EXPECT_EQ(check(), 0) << "a bad configuration isn't fetched again at once";

    Step(Duration::Minutes(1));
    for (int i = 0; i < 2; ++i)
        server->GetFaults().Add({.Path = "settings/design", .Status = 500});
    net.Configs().DesignModel();  // as at the start of the game
    Settle();
    EXPECT_EQ(check(), 1) << "the login that follows tries again";
    EXPECT_EQ(managers->DesignModelManager->ETag(), tag);
    Step(Duration::Minutes(1));
    EXPECT_EQ(check(), 1) << "after a minute it is fetched again";
    EXPECT_NE(managers->DesignModelManager->ETag(), tag);
    EXPECT_EQ(check(), 0);
}

TEST_F(ClientTest, AFailedRequestTellsItsReason) {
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

// Only a first refusal restarts the game: a server that always refuses one thing would restart it for ever.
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

TEST_F(ClientTest, ARefusedInboxCausesNoEndlessLogins) {
    server->GetFaults().Add({.Path = "inbox/get", .Times = 0, .Status = 401});
    const auto comeBack = [&] {
        ASSERT_TRUE(LogIn());
        Play();
        StateChanges changes(*managers);
        managers->ApplicationBehaviourManager->OnResume();
        Settle();
    };
    comeBack();  // starts the game over, once
    Reopen();
    ShownLog log{Channel::ClientServer};
    comeBack();
    Wait(20);
    EXPECT_EQ(std::ranges::count(Exchanges(log), "POST auth/internal"), 3)
        << "at the start, when refused, and when a new session is, too";

    server->GetFaults().Clear();
    managers->ApplicationBehaviourManager->OnResume();
    log.Lines.clear();
    Settle();
    EXPECT_EQ(Exchanges(log), std::vector<std::string>{"RECEIVE inbox/get"});
}

// The answers after a start were lost, and then the session ends while the player is away.
TEST_F(ClientTest, LettersComeAlthoughTheSessionHasEnded) {
    const auto comeBack = [&] {
        server->GetFaults().Add({.Path = "inbox/get", .Status = 401});
        managers->ApplicationBehaviourManager->OnResume();
        Settle();
    };
    ASSERT_TRUE(LogIn());
    Play();
    StateChanges changes(*managers);
    comeBack();
    ASSERT_EQ(changes.States, std::vector{GameState::Restart});
    Reopen();
    server->GetFaults().Add({.Path = "inbox/get", .Times = 2, .Drop = true});
    ASSERT_TRUE(LogIn());
    Play();
    managers->ApplicationBehaviourManager->OnResume();
    Settle();
    Answers letters;
    managers->NetManager->Inbox().Items().Received().Add(on<&Answers::Hear>(&letters));
    comeBack();
    EXPECT_EQ(letters.Count, 1);
}

// Or the player could never leave the window that asks which progress to keep.
TEST_F(ClientTest, AConflictOfAccountsIsNoticedAndEndsWithoutAToken) {
    ASSERT_TRUE(LogIn());
    for (const bool isConflict : {true, false}) {
        Json answer = Json::Object{{"$id", "1"}, {"AuthToken", Json()}};
        if (isConflict)
            answer["ConflictProfile"] = Json::Object{{"$id", "2"}, {"Id", Guid::New().ToString()}};
        server->GetFaults().Add({.Path = "auth/register/facebook", .Body = answer.Write()});
        TakeShippedSettings("socialLogin");
        managers->FacebookManager->LogIn();
        Wait(5);
        EXPECT_EQ(managers->MergeProgressManager->IsActiveMerge(), isConflict);
        EXPECT_EQ(managers->FacebookManager->IsLinked(), !isConflict);
    }
}

// What is in a player's log is sent in at the first exception.
TEST_F(ClientTest, OnlyABuildForDevelopersLogsWhatTheSupportIsTold) {
    Settings::Set("support/api", server->Url() + "api/v2");
    ASSERT_TRUE(LogIn());
    for (const bool isProduction : {false, true}) {
        Defines::PRODUCTION = isProduction;
        Defines::PREDPROD = !isProduction;
        ShownLog log({});
        Reopen();
        Settle();
        const auto isRequest = [](const std::string& line) {
            return line.find("post data:") != std::string::npos;
        };
        EXPECT_EQ(std::ranges::any_of(log.Lines, isRequest), !isProduction);
    }
    Settings::Set("support/api", "");
}

// The final score reaches the server before it is asked for the places, also when an earlier one is on its
// way.
TEST_F(ClientTest, ARaceIsRankedByTheFinalScore) {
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
    for (const int busy : {500, 429}) {
        window.Failures = 0;
        server->GetFaults().Add({.Path = "topscore/finishlevel", .Status = busy});
        event.RequestLeaderBoard();
        Settle();
        EXPECT_EQ(window.Score, 500);
        EXPECT_EQ(window.Failures, 1);
    }
    event.RequestLeaderBoard();
    Settle();
    EXPECT_EQ(window.Score, 700);

    // A race that is over has a leaderboard, whatever the server says to a late score.
    for (const server::Fault& end : {server::Fault{.Status = 400}, {.Status = 409}, {.Body = "{}"}}) {
        window.Score = 0;
        server->GetFaults().Add({.Path = "topscore/finishlevel", .Status = end.Status, .Body = end.Body});
        event.RequestLeaderBoard();
        Settle();
        EXPECT_EQ(window.Score, 700) << end.Status;
    }

    // An answer without a league leaves the player's league as it is.
    event.Data().LeagueId = 2;
    for (const server::Fault& odd :
         {server::Fault{.Body = R"({"$id":"1"})"}, {.Status = 404}, {.Status = 204}}) {
        server->GetFaults().Add({.Path = "topscore/complete", .Status = odd.Status, .Body = odd.Body});
        managers->NetManager->TopScore().Complete(race);
        Settle();
        EXPECT_EQ(event.Data().LeagueId, 2);
        EXPECT_EQ(event.Data().EventId, race);
    }
    // The winner's place may be 0, and a server may leave out zeros.
    event.RequestLeaderBoard();
    Settle();
    server->GetFaults().Add({.Path = "topscore/complete", .Body = R"({"$id":"1","NextLeague":3})"});
    managers->NetManager->TopScore().Complete(race);
    Settle();
    EXPECT_EQ(event.Data().LeagueId, 3);
    // The reward of a race that has left the schedule is lost only if the server itself says that it doesn't
    // know the race, not after any other 404.
    event.Data().EventId = Guid::New();
    for (const bool isServers : {false, true}) {
        if (!isServers) server->GetFaults().Add({.Path = "topscore/leaderboard", .Status = 404});
        managers->NetManager->TopScore().GetLeaderboard(event.Data().EventId);
        Settle();
        EXPECT_EQ(event.Data().State, isServers ? TopScoreEventState::None : TopScoreEventState::Complete);
    }
    // Some servers give the same reason with another status.
    event.Data().State = TopScoreEventState::Complete;
    managers->NetManager->TopScore().Leaderboard().Fail(
        {.Status = StatusCode::BAD_REQUEST, .Data = R"({"ErrorCode":9})"});
    EXPECT_EQ(event.Data().State, TopScoreEventState::None);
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

TEST_F(ClientTest, AnUploadHasTimeToGoOverASlowLine) {
    ASSERT_TRUE(LogIn());
    Play();
    Engine::Http().SetWaiting(false);
    server->GetFaults().Add({.Path = "profile/client", .Delay = Duration::Seconds(3600)});
    managers->UserManager->SetPlayerName(std::string(30'000, 'A'));
    managers->ApplicationBehaviourManager->OnPause();
    Engine::Http().DeliverNext(std::chrono::steady_clock::now() + std::chrono::milliseconds(100));
    Step();  // all of it has been sent, as it seems
    Step(Duration::Seconds(15));
    EXPECT_TRUE(managers->InternetConnectionManager->IsConnected());
    for (int i = 0; i < 2; ++i)
        Step(Duration::Minutes(1));
    EXPECT_FALSE(managers->InternetConnectionManager->IsConnected());
    server->GetFaults().Clear();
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

TEST_F(ClientTest, WhatNoPartOfTheGameAsksForCanBeAsked) {
    ASSERT_TRUE(LogIn());
    ShownLog log{Channel::Advertisement, Channel::ClientServer};
    RequestManager& requests = managers->NetManager->RequestManager();
    server->GetFaults().Add({.Path = "profile/server", .Body = R"({"SessionToken":"key"})"});
    std::string answers;
    for (int i = 0; i < 2; ++i)  // the second is dropped: one is on its way
        requests.GetWithOutAuth(NetUrl::GET_SERVER_PROFILE, &NetHeaders::Authorization,
                                [&](const NetData& data) { answers += ToString(data.Status); });
    Settle();
    EXPECT_EQ(answers, "NOT_FOUND");
    EXPECT_NE(log.Lines.back().find(R"({"SessionToken":***})"), std::string::npos) << log.Lines.back();

    static constexpr NetEndpoint board{"diag/coffee", UserBoardTypeCommand};
    server->GetFaults().Add({.Path = "diag/coffee", .Body = R"({"inuse":true})"});
    requests.Get(board);
    Settle();
    EXPECT_EQ(log.Lines.back(), "SetUserExpensiveStatus: True");
}

TEST_F(ClientTest, ALostConnectionAndAFailedLoginAreTold) {
    ASSERT_TRUE(LogIn());
    struct : Tracked {
        void Hear(bool isConnected) { Told += isConnected ? '+' : '-'; }
        std::string Told;
    } listener;
    managers->InternetConnectionManager->OnChangedEvent().Add(on<&decltype(listener)::Hear>(&listener));
    Failures logins;
    managers->UserManager->OnAuthFail().Add(on<&Failures::Hear>(&logins));
    server.reset();
    managers->UserManager->AuthorizeUser();
    Settle();
    EXPECT_EQ(listener.Told, "+-");
    EXPECT_EQ(logins.Statuses, std::vector{StatusCode::CANNOT_CONNECT_TO_DESTINATION_HOST});
}

TEST_F(ClientTest, TwoConnectionChecksAtOnceStillTellThePlayer) {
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
