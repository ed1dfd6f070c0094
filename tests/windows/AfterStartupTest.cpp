// What waits for the player on coming into a location.
#include "TestScene.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "location/LocationFixture.h"
#include "location/player/LocationManagementHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "support/TestFolder.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

using enum WindowType;

class AfterStartup : public testing::Test {
protected:
    static constexpr LocationType Meadows = LocationType::Location_02;

    // The player has gathered 3 of what is worth 4 coins each when the meadows close, which they have.
    void Gather(PlayedGame& game) {
        game.Boot();
        LocationManagementHandler& locations = game.Locations().Management();
        locations.Data().ManagementData.Set(NameOf(Meadows), {.Status = LocationManagementStatus::Closed});
        Values().Add(Gathered, 3, true);
    }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    void WaitFor(PlayedGame& game, WindowType window) {
        for (int i = 0; i < 1000 && Windows().CurrentType() != window; ++i)
            game.Step();
        EXPECT_EQ(Windows().CurrentType(), window);
        for (int i = 0; i < 60; ++i)  // it appears
            game.Step();
    }

    const GameValue Gathered = GameValueOf("Resource_1006");
};

TEST_F(AfterStartup, ExchangesWhatWasGatheredInAClosedLocation) {
    PlayedGame game;
    Gather(game);
    game.Play();
    WaitFor(game, UI_Window_DelayedRewardExchange);
    EXPECT_EQ(Values().Get(Gathered), 0);
    EXPECT_TRUE(game.Locations().Management().GetLocationsWithNotReceivedRewards().empty());
    const int before = Values().Get(GameValue::Soft);
    Windows().Close();
    WaitFor(game, UI_Window_Rewards);
    WaitFor(game, None);
    EXPECT_EQ(Values().Get(GameValue::Soft), before + 12);

    // Once.
    game.Locations().Management().UnlockLocation(LocationType::Location_03);
    game.Load([&] { game.Locations().Loader().LoadLocation(LocationType::Location_03); });
    for (int i = 0; i < 300; ++i)
        game.Step();
    EXPECT_EQ(Windows().CurrentType(), None);
}

TEST_F(AfterStartup, CreditsWhatWasNotClaimedAtTheNextStart) {
    const std::string folder = BootedGame::OwnFolder() + "-exchange";
    int before = 0;
    {
        PlayedGame game(folder);
        Gather(game);
        before = Values().Get(GameValue::Soft);
        game.Play();
        WaitFor(game, UI_Window_DelayedRewardExchange);
        CopyFolder(folder, folder + "-kept");
    }
    PlayedGame game(folder + "-kept");
    game.Play();
    for (int i = 0; i < 10; ++i)
        game.Step();
    EXPECT_EQ(Values().Get(GameValue::Soft), before + 12);
    EXPECT_EQ(Values().Get(Gathered), 0);
}

TEST_F(AfterStartup, WaitsForAStoryScene) {
    PlayedGame game;
    Gather(game);
    TestScene scene;
    game.Play();
    for (int i = 0; i < 100; ++i)
        game.Step();
    EXPECT_EQ(Windows().CurrentType(), None);
    scene.End();
    WaitFor(game, UI_Window_DelayedRewardExchange);
}

TEST_F(AfterStartup, ThanksForJoiningTheCommunity) {
    PlayedGame game;
    game.Boot();
    Context::Managers()->UserManager->SetIsJoinedToDiscord(true);
    game.Play();
    WaitFor(game, UI_Window_DelayedReward);
    Windows().Close();
    WaitFor(game, UI_Window_Rewards);
    WaitFor(game, None);
    EXPECT_TRUE(Context::Managers()->UserManager->SyncData().IsDiscordJoinedRewardCollected);
}

}  // namespace
}  // namespace game
