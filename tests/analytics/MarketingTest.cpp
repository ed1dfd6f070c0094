#include "BootedGame.h"
#include "analytics/MarketingStandIn.h"
#include "analytics/MirabeamSdkInitialize.h"
#include "analytics/MirabeamSdkManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

class MarketingTest : public testing::Test, public Tracked {
public:
    // Puts back the shipped values, as a test may have replaced the whole section.
    ~MarketingTest() override { TakeShippedSettings("marketing"); }

    MarketingStandIn& StandIn() {
        return dynamic_cast<MarketingStandIn&>(MirabeamSdkInitialize::Instance().Service());
    }
    void OnCompleted() { told += "completed "; }
    void OnPack(const Json& values) { told += values.Write(); }

    BootedGame game;
    std::string told;
};

TEST_F(MarketingTest, StartsOnceAndStaysReadyAfterARestart) {
    Settings::Set("marketing", Json::Parse(R"({"appId": "a", "developmentKey": "b", "productionKey": "c",
        "standIn": {"delay": 1, "variables": {"ABGroup": 2}}})"));
    Settings::Set("marketingMessages", Json::Parse(R"([{"after": 3, "name": "PromoStarterPack", "once": true,
                                                        "values": {"StarterPackAssetName": "Pack_1"}}])"));
    // Before the service has answered, the group is 1; the 2 from the settings arrives after the
    // delay of one second.
    EXPECT_EQ(MirabeamSdkInitialize::IdABGroup(), 1);
    MirabeamSdkInitializeHandler* sdk = &game.Boot().MirabeamSdkManager->InitializeHandler();
    sdk->OnABTestCompleted().Add(on<&MarketingTest::OnCompleted>(this));
    EXPECT_FALSE(sdk->IsInitializedABTest());
    game.Step(Duration::Seconds(1));
    EXPECT_EQ(told, "completed ");
    EXPECT_EQ(MirabeamSdkInitialize::IdABGroup(), 2);

    Context::Dispose();
    // The old handler went with its managers, so it is fetched anew. The new one is ready at once,
    // without another wait.
    sdk = &game.Boot().MirabeamSdkManager->InitializeHandler();
    EXPECT_TRUE(sdk->IsInitializedABTest());
    sdk->OnStarterPackCompleted().Add(on<&MarketingTest::OnPack>(this));
    game.Step(Duration::Seconds(3));
    // The settings give no duration, and the pack then carries -1. "completed" is there once, from
    // before the restart.
    EXPECT_EQ(told, R"(completed {"StarterPackAssetName":"Pack_1","StarterPackDuration":-1})");

    MarketingStandIn next;  // with the next start of the program
    next.DefineMessage("PromoStarterPack", {}, [this](const Json&) { told += " again"; });
    next.Start({}, [] {});
    game.Step(Duration::Seconds(3));
    EXPECT_FALSE(told.ends_with("again"));
    // The destructor restores the marketing section alone, so the messages are cleared here.
    Settings::Set("marketingMessages", {});
}

TEST_F(MarketingTest, IsToldOfThePlayersProgress) {
    ManagersContexts& managers = game.Boot();
    MirabeamSdkTrackHandler& track = managers.MirabeamSdkManager->TrackHandler();
    managers.GameValuesManager->Hard().Add(5, true);
    managers.GameValuesManager->Level().Add(7, true);
    track.TrackLevelUp();
    track.TrackQuestGet("Location_01_quest_0005");
    track.TrackQuestGet("Location_06_1_quest_0022");
    track.TrackQuestGet("tutorial");
    track.TrackLoadLocation(LocationType::Location_01);
    // The balance is told at the start and after the change, the level by the change itself and
    // again by TrackLevelUp. A quest becomes a number: location 6, part 1, quest 0022 gives
    // 6.10022. "tutorial" names no location and leaves no entry.
    const std::vector<std::string> expected = {
        "GemBalance 0",     "GemBalance 5",        "Level 7", "Level 7", "QuestGet 1.0005",
        "QuestGet 6.10022", "Location Location_01"};
    EXPECT_EQ(StandIn().Record(), expected);

    ClientProfile elsewhere;
    elsewhere.GameProgress = std::make_shared<GameProgress>(GameProgress{{{GameValue::Hard, 30}}});
    managers.GameValuesManager->Parse(elsewhere);
    // The parsed profile replaces the 5 gems with 30, and the login reports the new balance.
    BootedGame::LogIn();
    EXPECT_EQ(StandIn().Record().back(), "GemBalance 30");
}

}  // namespace
}  // namespace game
