/*
 * Checks when the window that asks for a rating comes up. The fixture plays a game, replaces the
 * configured good moments by one level, one daily bonus day and one quest, and the tests then
 * bring such moments about, with or without a scene in progress. IsAsked steps the game before it
 * looks and closes all windows afterwards, so an answer covers only what came up since the windows
 * were last closed.
 */
#include "TestScene.h"
#include "location/LocationFixture.h"
#include "profile/RateUsManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"

namespace game {
namespace {

class RateUsTest : public testing::Test {
protected:
    RateUsTest() {
        game.Play();
        rateUs = Context::Managers()->RateUsManager.get();
        const auto design = Context::Managers()->DesignModelManager->GameObjectsSettings.Settings();
        // The cast makes the loaded configuration itself writable instead of a copy. A test can
        // add moments through the pointer later on, as the one with a scenario does.
        moments = &const_cast<RateUsSettings&>(design->GeneralSettings.RateUsSettings);
        moments->LevelUps = {4};
        moments->DailyBonusDays = {3};
        moments->Quests = {"Location_01_quest_0006"};
    }

    // Whether the window is open that asks for a rating. Closes it.
    bool IsAsked() {
        game.Step();
        WindowsManager& windows = *Context::Managers()->WindowsManager;
        const bool isAsked = windows.CurrentType() == WindowType::UI_Window_RateUs;
        windows.CloseAll();
        return isAsked;
    }

    PlayedGame game;
    RateUsManager* rateUs = nullptr;
    RateUsSettings* moments = nullptr;
};

TEST_F(RateUsTest, AsksOnceAtAGoodMoment) {
    game.SetLevel(3);
    rateUs->CheckDailyBonus(3);
    EXPECT_FALSE(IsAsked());
    // Day 3 was a good moment already, but not at level 3. At level 5 day 2 still isn't one, day 3
    // is, and day 3 a second time asks no more.
    game.SetLevel(5);
    rateUs->CheckDailyBonus(2);
    EXPECT_FALSE(IsAsked());
    rateUs->CheckDailyBonus(3);
    EXPECT_TRUE(IsAsked());
    rateUs->CheckDailyBonus(3);
    EXPECT_FALSE(IsAsked());
    // The forced way ignores that the player was asked before, and stops only once the rating is
    // noted.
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

TEST_F(RateUsTest, WaitsForTheSceneThatFollows) {
    game.SetLevel(5);
    moments->Scenarios = {Scenario::FileName(LocationType::Location_01, 999)};
    TestScene scene;
    ScenarioDirector& director = Context::Managers()->Scenarios->Director();
    director.Run(LocationType::Location_01, 2);
    game.Step();
    scene.End();
    ASSERT_TRUE(director.Processing());
    game.Step();
    // Reads the status directly, because IsAsked would close all windows in the middle of the
    // scenario.
    const auto* window = Context::Managers()->WindowsManager->Provider().TryGet(WindowType::UI_Window_RateUs);
    EXPECT_NE(window->Status(), StatusWindow::Open);
    // At most ten rounds, so that a scenario that doesn't end makes the test fail instead of hang.
    for (int i = 0; i < 10 && director.IsAnyActiveScenarioExist(); ++i) {
        director.CutShort();
        game.Step();
    }
    EXPECT_TRUE(IsAsked());
}

// A hint that the player may leave aside is no reason to wait.
TEST_F(RateUsTest, AsksEvenWhileAHintIsShown) {
    game.SetLevel(5);
    const TestScene hint(ScenarioType::SoftTutorial);
    QuestConfigData quest;
    quest.QuestID = "Location_01_quest_0006";
    Context::Managers()->QuestManager->QuestProgressData().OpenQuest({quest});
    EXPECT_TRUE(IsAsked());
}

}  // namespace
}  // namespace game
