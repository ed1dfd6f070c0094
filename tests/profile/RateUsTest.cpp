#include "TestScene.h"
#include "location/LocationFixture.h"
#include "profile/RateUsManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

class RateUsTest : public testing::Test {
protected:
    RateUsTest() {
        game.Play();
        rateUs = Context::Managers()->RateUsManager.get();
    }

    // Whether the player is asked; he is not, a second time.
    bool IsAsked() {
        game.Step();
        WindowsManager& windows = *Context::Managers()->WindowsManager;
        const bool isAsked = windows.CurrentType() == WindowType::UI_Window_RateUs;
        windows.CloseAll();
        return isAsked;
    }

    PlayedGame game;
    RateUsManager* rateUs = nullptr;
};

// By the demo's configuration from level 4 on: the third day of the daily bonus is such a moment.
TEST_F(RateUsTest, AsksOnceAtAGoodMoment) {
    game.SetLevel(3);
    rateUs->CheckDailyBonus(3);
    EXPECT_FALSE(IsAsked());
    game.SetLevel(5);
    rateUs->CheckDailyBonus(2);
    EXPECT_FALSE(IsAsked());
    rateUs->CheckDailyBonus(3);
    EXPECT_TRUE(IsAsked());
    rateUs->CheckDailyBonus(3);
    EXPECT_FALSE(IsAsked());
    rateUs->ForceShowRateUs();
    EXPECT_TRUE(IsAsked());
    Context::Managers()->UserManager->SetRatedUs();
    rateUs->ForceShowRateUs();
    EXPECT_FALSE(IsAsked());
}

TEST_F(RateUsTest, WaitsForTheEndOfAScene) {
    game.SetLevel(5);
    TestScene scene;
    QuestConfigData quest;
    quest.QuestID = "Location_01_quest_0006";
    Context::Managers()->QuestManager->QuestProgressData().OpenQuest({quest});
    EXPECT_FALSE(IsAsked());
    scene.End();
    EXPECT_TRUE(IsAsked());
}

}  // namespace
}  // namespace game
