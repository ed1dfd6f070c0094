#include "BootedGame.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsLocationHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "analytics/backoffice/BackOffice.h"
#include "analytics/backoffice/BackOfficeStandIn.h"
#include "analytics/backoffice/CustomParams.h"
#include "analytics/backoffice/LevelAttemptInfo.h"
#include "analytics/backoffice/RemoteConfigs.h"
#include "engine/device/Preferences.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "support/LocalServer.h"

namespace game {
namespace {

// The game with a back office that takes a moment to start, and what that is told.
class BackOfficeTest : public testing::Test {
protected:
    // The members below are initialised before this body runs, so the game has booted already when
    // the delay is set. That is early enough, as the library is not started before a test logs in
    // or calls InitSDK.
    BackOfficeTest() { Settings::Set("backOffice/standIn", Json::Object{{"delay", 0.3}}); }
    ~BackOfficeTest() override { Settings::Set("backOffice/standIn", {}); }

    // The lines since the last call, without their values.
    std::string Told() {
        const auto& lines = static_cast<BackOfficeStandIn&>(BackOffice::Library()).Record().Lines();
        std::string names;
        for (; read < lines.size(); ++read) {
            const std::string& line = lines[read];
            // "sendEvent " has 10 characters, so for events the search starts at the event's name:
            // "sendEvent Find  IsNew=1" gives "sendEvent Find", while "purchase 4.99 EUR" gives
            // "purchase". Without a further space the result is npos, and substr takes the whole
            // line.
            const size_t end = line.starts_with("sendEvent ") ? line.find(' ', 10) : line.find(' ');
            names += line.substr(0, end) + '\n';
        }
        return names;
    }

    BootedGame game;
    // The order of these members matters: game is booted to get managers, and analytics is taken
    // from those.
    ManagersContexts& managers = game.Boot();
    AnalyticsManager& analytics = *managers.AnalyticsManager;
    size_t read = 0;
};

TEST_F(BackOfficeTest, StartsWhenThePlayerHasLoggedIn) {
    // Before login the event is held back, and though the button is reported twice, one Tutorial
    // event comes out once the library has started.
    analytics.AnalyticsTutorialHelper().SendTutorialPrivacyPolicyButton();
    analytics.AnalyticsTutorialHelper().SendTutorialPrivacyPolicyButton();
    EXPECT_EQ(Told(), "");
    game.LogIn();
    // A second login must not start the library again, so one initSDK is expected.
    game.LogIn();
    EXPECT_EQ(Told(), "isInitialized\nsetLogEnable\ninitSDK\n");
    game.Step(Duration::Seconds(0.4));
    EXPECT_EQ(
        Told(),
        "setGameUserId\nappOpen\nsendEvent UsersEventsAppOpen\ngetInstallUID\nsetTrackerId\ninitSupport\n"
        "sendEvent Tutorial\n");

    // After a restart the library is there already.
    Context::Dispose();
    // The fixture's managers and analytics belong to the context just disposed of, so the rest
    // goes through again. The calls that follow the start now come during the boot, without a
    // login or a wait.
    AnalyticsManager& again = *game.Boot().AnalyticsManager;
    EXPECT_EQ(Told(),
              "isInitialized\nsetGameUserId\nappOpen\nsendEvent UsersEventsAppOpen\ngetInstallUID\n"
              "setTrackerId\ninitSupport\n");
    // The step was reported before the restart, and that is remembered.
    again.AnalyticsTutorialHelper().SendTutorialPrivacyPolicyButton();
    EXPECT_EQ(Told(), "");
}

// The values of an event are sent as three texts: doubles, whole numbers, and texts.
TEST_F(BackOfficeTest, SendsNumbersAndTextsApart) {
    CustomParams params;
    params.Put("Price", 4.99);
    params.Put("Level", 7);
    params.Put("IsNew", 0);
    // Putting a key again replaces its value and keeps its place: Level stays before IsNew, and
    // five calls leave four entries.
    params.Put("Level", 8);
    params.Put("Scene", "ReefHollow");
    EXPECT_EQ(params.DoubleMap(), "Price=4.99bo_sep\n");
    EXPECT_EQ(params.LongMap(), "Level=8bo_sep\nIsNew=0bo_sep\n");
    EXPECT_EQ(params.StringMap(), "Scene=ReefHollowbo_sep\n");
    EXPECT_EQ(params.GetDouble("Price"), 4.99);
    EXPECT_FALSE(params.GetBool("Level"));
    EXPECT_EQ(params.Size(), 4u);

    // Of an attempt at a level only the values that are known are sent.
    LevelAttemptInfo attempt;
    attempt.LevelVerDate = DateTime::FromUnix(3 * 24 * 60 * 60);
    // Zero counts as known, so it is sent. The index starts at 0 and the name at 1, which makes
    // index 4 OnLvlBooster5.
    attempt.OnLvlBoosters[4] = 0;
    std::string sent = attempt.ToCustomParams().LongMap();
    EXPECT_TRUE(sent.ends_with("CompletedType=0bo_sep\nOnLvlBooster5=0bo_sep\n")) << sent;
    attempt.LevelVerDate = attempt.LevelVerDate + Duration::Seconds(1);
    // The date goes out as Unix seconds: 3 * 86,400 + 1 = 259,201.
    EXPECT_EQ(attempt.ToCustomParams().GetLong("LevelVerDate"), 259'201);
}

// The library tells what is missing from what is empty.
TEST_F(BackOfficeTest, ValuesMayBeMissing) {
    BackOffice::InitSDK();
    ShownLog log{Channel::Analytics};
    // Covers an empty value, a truth value that travels as the whole number 1, and 2^40, which
    // does not fit into 32 bits.
    AnalyticsSink().Send({"Find", {{"Place", {}}, {"IsNew", true}, {"Time", int64_t(1) << 40}}});
    EXPECT_TRUE(log.Lines.at(0).ends_with("Find\nPlace \nIsNew true\nTime 1099511627776\n")) << log.Lines[0];
    BackOffice::SendEvent("Nothing");
    BackOffice::Purchase(4.99, "EUR", "chest", "", "Quest_7");
    const auto& told = static_cast<BackOfficeStandIn&>(BackOffice::Library()).Record().Lines();
    // The three texts follow the name in the order doubles, whole numbers, texts. There are no
    // doubles here, hence the two spaces after Find. An event without parameters has null for all
    // three instead.
    EXPECT_EQ(told.end()[-3], "sendEvent Find  IsNew=1 Time=1099511627776  Place= ");
    EXPECT_EQ(told.end()[-2], "sendEvent Nothing null null null");
    EXPECT_EQ(told.end()[-1], "purchase 4.99 EUR chest  Quest_7 null");

    Ref<SceneObject> second = &Engine::Scenes().AddObject("BackOffice");
    second->Add<BackOffice>();
    // The second object is gone after a step, which empties the Ref.
    game.Step();
    EXPECT_FALSE(second) << "there is one already";
}

TEST_F(BackOfficeTest, ReportsWorkOnManyFieldsAsOneEvent) {
    game.LogIn();
    game.Step(Duration::Seconds(0.4));
    LocationInputHandler& input = managers.LocationManager->Input();
    AnalyticsLocationHandler& fields = analytics.AnalyticsLocationHandler();
    Told();
    // The second round expects the same sums as the first, so they have to start from zero again
    // after they are sent.
    for (int round = 0; round < 2; ++round) {
        for (int i = 0; i < 6; ++i) {
            fields.ResourceSpend(GameValue::Soft, 2, "Seeds", "Field");
            fields.ProductionStart("Field", GameValue::Resource_1001, {});
        }
        input.OnStateChanged.Invoke(LocationInputHandlerState::Harvest);
        EXPECT_EQ(Told(), "");
        fields.ProductionComplete("Field", GameValue::Resource_1001);
        input.OnStateChanged.Invoke(LocationInputHandlerState::Normal);
        // Returning to Normal sends what was gathered. The second call finds nothing left and must
        // not add events.
        input.OnStateChanged.Invoke(LocationInputHandlerState::Normal);
        EXPECT_EQ(Told(),
                  "sendEvent ProductionStart\nsendEvent ProductionComplete\nsendEvent EventsProductMovement\n"
                  "sendEvent CoinsSpend\n");
        const AnalyticsEvent& coins = analytics.Sink().Record().back();
        // Six spendings of 2 make a price of 12 and an amount of 6.
        EXPECT_EQ(*coins.Find("PurchasePrice"), AnalyticsValue(12));
        EXPECT_EQ(*coins.Find("PurchaseAmount"), AnalyticsValue(6));
    }
}

class RemoteConfigsTest : public LocalServerTest {
protected:
    RemoteConfigsTest() {
        Console::SetPrinting(false);
        TakeShippedSettings("backOffice");
        // Set after the shipped settings are taken, so that the local server's address is the one
        // that counts.
        Settings::Set("backOffice/remoteConfigs/url", server->Url() + "backoffice/configs");
    }
    ~RemoteConfigsTest() override { Settings::Set("backOffice", {}); }

    struct Listener : Tracked {
        void OnFetched(const RemoteConfigs::Response& response) {
            Heard += response.Success ? "success " : "failure ";
            if (response.NewAbConfig) Heard += response.NewAbConfig->GetKey();
        }
        std::string Heard;
    };
    std::string Fetch() {
        Listener listener;
        // Listening begins before the fetch. A new listener for each call keeps the answers of
        // earlier fetches out of the result, which stays empty if nothing arrives within the five
        // steps.
        RemoteConfigs::FetchCompleted().Add(on<&Listener::OnFetched>(&listener));
        RemoteConfigs::FetchConfigs(Json::Object{{"country", "US"}});
        for (int i = 0; i < 5; ++i)
            Step();
        return listener.Heard;
    }
};

TEST_F(RemoteConfigsTest, TheTestGroupAppliesWhenTheGameAsksForIt) {
    // Values and a test group as plain preferences, which Init takes over; the first of them is
    // removed by it.
    Engine::Preferences().SetString("remote_configs", R"({"EnergyGift": 5})");
    Engine::Preferences().SetString("remote_configs_ab", R"({"gid": 7, "v": {"ShowNews": false}})");
    RemoteConfigs::Init("1.0.0");
    EXPECT_FALSE(Engine::Preferences().Has("remote_configs"));
    EXPECT_EQ(RemoteConfigs::Get("EnergyGift"), 5);
    EXPECT_EQ(RemoteConfigs::Get("ShowNews"), false);

    std::string log;
    RemoteConfigs::SetLogger(
        [&](bool isError, const std::string& text) { log += (isError ? "E " : "") + text; });
    // A fault serves one request. The damaged answer and the one that is an array instead of an
    // object both fail, and the third fetch gets the server's own answer.
    server->GetFaults().Add({.Path = "backoffice/configs", .Damage = true});
    EXPECT_EQ(Fetch(), "failure ");
    server->GetFaults().Add({.Path = "backoffice/configs", .Body = "[]"});
    EXPECT_EQ(Fetch(), "failure ");
    EXPECT_EQ(Fetch(), "success energy");
    EXPECT_EQ(RemoteConfigs::Get("EnergyGift"), 10) << "everybody's value, before the test group applies";
    EXPECT_NE(log.find("\"country\":\"US\""), std::string::npos);
    EXPECT_NE(log.find("response code: 200\nresponse: {"), std::string::npos);
    // The logger holds a reference to the local log, so it must not outlive this test.
    RemoteConfigs::SetLogger({});
    RemoteConfigs::ApplyAb();
    EXPECT_EQ(RemoteConfigs::Get("EnergyGift"), 30);
    EXPECT_EQ(RemoteConfigs::Get("ShowNews"), true);
    EXPECT_EQ(Fetch(), "success ");
    EXPECT_EQ(RemoteConfigs::GetAbConfig()->GetGroupId(), 2) << "an answer without news keeps the group";

    // The group is exported before ResetAll drops it. Importing it brings back its 30, while text
    // that does not parse is refused.
    const std::string group = RemoteConfigs::ExportAb();
    RemoteConfigs::ResetAll();
    EXPECT_TRUE(RemoteConfigs::Get("EnergyGift").IsNull());
    EXPECT_FALSE(RemoteConfigs::ImportAb("{"));
    EXPECT_TRUE(RemoteConfigs::ImportAb(group));
    EXPECT_EQ(RemoteConfigs::Get("EnergyGift"), 30);
    const std::string kept = ReadFile(folder / "game/kelvorin/config-test.data").value();
    EXPECT_EQ(kept.find("energy"), std::string::npos) << "it is encrypted";
}

}  // namespace
}  // namespace game
