/*
 * Plays the demo game step by step to check when the window for a new level opens and how its
 * reward is paid. Each test raises Level and XP through the game's values, lets time pass with
 * Wait, and then compares the window, the soft and hard currency and the last level collected.
 * Payment is tied to closing the window, so the checks stand on both sides of PressBack. The last
 * test puts saved copies into fresh games, which is why the fixture can start a game more than
 * once.
 */
#include <set>

#include "TestScene.h"
#include "windows/rewards/WindowLevelUp.h"

#include "core/data/StorageManager.h"
#include "engine/input/Input.h"
#include "location/LocationFixture.h"
#include "mapobjects/MapObjectDebris.h"
#include "profile/AllGameValuesBased.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "support/Killer.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"

namespace game {
namespace {

using enum GameValue;

// A player at home whose next level is near.
class LevelUpTest : public testing::Test, public Tracked {
protected:
    LevelUpTest() { Start(); }

    void Start() {
        // The old game has to be gone before the next one is built. The assignment alone would
        // build the new one while the old one still exists.
        game.reset();
        game = std::make_unique<PlayedGame>();
    }
    ManagersContexts& Managers() { return *Context::Managers(); }
    AllGameValuesHandler& Values() { return Managers().GameValuesManager->All(); }
    WindowsManager& Windows() { return *Managers().WindowsManager; }
    int Collected() { return Managers().UserManager->SyncData().LastCollectedLevelReward; }
    // Looks at the current window only, so a window that waits behind another one doesn't count as
    // open.
    bool IsOpen() { return Windows().CurrentType() == WindowType::UI_Window_LevelUp; }
    // The window must have been created before, as the result of TryGet is used without a check.
    WindowLevelUpView& View() {
        return static_cast<WindowLevelUpView&>(
            Windows().Provider().TryGet(WindowType::UI_Window_LevelUp)->View());
    }
    void Wait(float seconds) {
        // Rounds down: Wait(1) makes 62 steps, since 1 / 0.016 is 62.5.
        for (int i = 0; i < int(seconds / 0.016f); ++i)
            game->Step();
    }
    // Only one step follows the key, so a check right after this sees what closing does at once.
    void PressBack() {
        Engine::Input().Tap(Key::Escape);
        game->Step();
    }
    // What the rewards of the levels from 2 on come to, in the values that the demo gives for all of them.
    void ExpectPaid(int soft, int hard) {
        EXPECT_EQ(Values().Get(Soft), soft);
        EXPECT_EQ(Values().Get(Hard), hard);
    }

    std::unique_ptr<PlayedGame> game;
};

TEST_F(LevelUpTest, OpensWhenClearedDebrisBringsANewLevel) {
    game->Play();
    Values().Add(Level, 1, true);
    // Level 2 takes 12 XP, so the player is one short and the stone brings the rest.
    Values().Add(XP, 11, true);
    Values().Add(Energy, 20, true);
    auto& stone = dynamic_cast<MapObjectDebris&>(
        *game->Data().CreateAndApplyNewMapObject("Debris_Stone_S_1", {17, 12}, 0, false));
    // The clicks go straight to the stone's handlers, so it needn't be in view of the camera.
    for (int i = 0; i < 2; ++i) {
        PointerEvent pointer;
        stone.OnPointerDown(&pointer);
        stone.OnPointerUp(&pointer);
    }
    // Gives the window up to 1000 steps, so a window that never comes fails the test instead of
    // hanging it.
    for (int i = 0; i < 1000 && !IsOpen(); ++i)
        game->Step();
    ASSERT_TRUE(IsOpen());
    const auto tapBeside = [&] {
        Engine::Input().Press({5, 300});
        game->Step();
        Engine::Input().Release({5, 300});
        game->Step();
    };
    for (int i = 0; i < 4; ++i) {  // whoever clears debris goes on tapping
        Wait(0.4f);
        tapBeside();
    }
    ASSERT_TRUE(IsOpen());
    Wait(0.5f);
    EXPECT_EQ(View().LevelText->Text(), "2");
    EXPECT_EQ(View().MainRect->Size().X, 450 * 2 + 220);
    EXPECT_EQ(View().AdditionalRect->Size().X, 300 * 5 + 320);
    // While the window is merely open, nothing has been paid.
    EXPECT_EQ(Collected(), 1);
    ExpectPaid(0, 0);
    PressBack();
    // The reward is booked in the very step of the key press, before the wait below.
    EXPECT_EQ(Collected(), 2);
    ExpectPaid(30, 1);
    Wait(1);
    EXPECT_FALSE(IsOpen());

    // If the window is asked for again later, it pays again, and shows the same.
    Windows().Open(WindowType::UI_Window_LevelUp, std::make_shared<WindowLevelUpData>(2));
    EXPECT_TRUE(IsOpen());
    Windows().CloseAll();
    ExpectPaid(60, 2);
}

TEST_F(LevelUpTest, ComesAfterTheSceneThatHasBegunMeanwhile) {
    game->Play();
    game->SetLevel(9);  // after the next one, a rating is asked for
    Windows().Open(WindowType::UI_Window_Exit);
    Wait(1);
    Values().Add(XP, 240, true);
    // The level is earned while the exit window is in front, and the scene begins only afterwards.
    // Closing the exit window must then not let the new window through until the scene has ended.
    TestScene scene;
    Wait(0.1f);
    Windows().Provider().TryGet(WindowType::UI_Window_Exit)->Close();
    Wait(1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    scene.End();
    Wait(1);
    EXPECT_TRUE(IsOpen());
    EXPECT_EQ(Collected(), 9);
    PressBack();
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_RateUs);
}

TEST_F(LevelUpTest, EachOfSeveralLevelsIsPaidOnce) {
    game->Play();
    Values().Add(Level, 1, true);
    // The sum covers the 12, 30 and 50 XP that lead from level 1 to 4, and 3 are left over.
    Values().Add(XP, 12 + 30 + 50 + 3, true);
    EXPECT_EQ(Values().Get(Level), 4);
    // Other code opens the window for the same level, too.
    for (const int level : {4, 4})
        Windows().Open(WindowType::UI_Window_LevelUp, std::make_shared<WindowLevelUpData>(level));
    std::string seen;
    // PressBack closes one window and pays it; the next must be up one step later. The limit on
    // the text ends the loop if windows keep coming.
    for (; IsOpen() && seen.size() < 9; PressBack()) {
        Wait(1);
        seen += View().LevelText->Text();
    }
    EXPECT_EQ(seen, "234");
    ExpectPaid(30 + 40 + 50, 1 + 1 + 2);
    EXPECT_EQ(Values().Get(EnergyMax), 2);
    EXPECT_EQ(Values().Get(XP), 3);
}

TEST_F(LevelUpTest, LevelsThatPassedInAStoryArePaidTogether) {
    game->Play();
    Values().Add(Level, 1, true);
    TestScene scene;
    Values().Add(XP, 12 + 30 + 50, true);
    Wait(1);
    EXPECT_FALSE(IsOpen());
    scene.End();
    Wait(1);
    ASSERT_TRUE(IsOpen());
    // One window stands for levels 2 to 4 and pays their sum, 120 soft and 4 hard.
    EXPECT_EQ(View().LevelText->Text(), "4");
    PressBack();
    ExpectPaid(30 + 40 + 50, 1 + 1 + 2);
    EXPECT_EQ(Collected(), 4);
    Wait(1);
    EXPECT_FALSE(IsOpen());
}

// Both windows wait behind another one when everything is loaded anew.
TEST_F(LevelUpTest, AChangeOfLanguageTakesNoGiftAway) {
    game->Play();
    Values().Add(Level, 1, true);
    Wait(1);
    game->Step(Duration::Days(1));
    Windows().CloseAll();
    Wait(1);
    Windows().CloseAll();
    Wait(5);
    // Read after the first day's windows are through, so that day + 1 at the end means exactly one
    // more gift.
    const int day = Managers().DailyBonusManager->CurrentDailyRewardOrder();
    Windows().Open(WindowType::UI_Window_Settings);
    Values().Add(XP, 12, true);
    game->Step(Duration::Days(1));
    game->Reload();
    std::set<WindowType> seen;
    for (int i = 0; i < 20; ++i) {
        Wait(1);
        seen.insert(Windows().CurrentType());
        if (Windows().CurrentType() != WindowType::UI_Window_Rewards) Windows().CloseAll();
    }
    EXPECT_TRUE(seen.contains(WindowType::UI_Window_LevelUp));
    EXPECT_TRUE(seen.contains(WindowType::UI_Window_DailyBonus));
    EXPECT_EQ(Collected(), 2);
    EXPECT_EQ(Managers().DailyBonusManager->CurrentDailyRewardOrder(), day + 1);
}

TEST_F(LevelUpTest, IsPaidOnceAlsoWhenTheGameIsKilled) {
    game->Play();
    Values().Add(Level, 1, true);
    game->Step();
    Killer killer;
    killer.Strike();
    Managers().StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    // Of the 14 XP, 12 complete level 1 and 2 remain, which is what the copies with level 2 must
    // show.
    Values().Add(XP, 14, true);
    Wait(1);
    ASSERT_TRUE(IsOpen());
    killer.Strike();
    PressBack();
    killer.Strike();

    std::string owed;
    for (int i = 0; i < killer.Copies; ++i) {
        SCOPED_TRACE("copy " + std::to_string(i));
        Start();
        // The copy has to be in the data folder before Play loads the game from it.
        killer.PutBack(i, game->DataFolder);
        game->Play();
        Wait(1);
        const int level = Values().Get(Level);
        EXPECT_EQ(Values().Get(XP), level == 1 ? 0 : 2);
        // A copy shows one of three states: level 1 with nothing due, level 2 with the reward due
        // and the window open, or level 2 with the reward paid. Closing the window must bring the
        // second to the same sums as the third.
        const bool isPaid = Collected() == 2;
        ExpectPaid(isPaid ? 30 : 0, isPaid ? 1 : 0);
        EXPECT_EQ(IsOpen(), level == 2 && !isPaid);
        owed += IsOpen() ? "owed " : isPaid ? "paid " : "none ";
        PressBack();
        Wait(0.5);
        EXPECT_FALSE(IsOpen());
        ExpectPaid(level == 2 ? 30 : 0, level == 2 ? 1 : 0);
    }
    // The copies are in the order in which they were made. These neighbours prove that both
    // transitions, earning the level and being paid, were caught.
    EXPECT_NE(owed.find("none owed"), std::string::npos) << owed;
    EXPECT_NE(owed.find("owed paid"), std::string::npos) << owed;
}

}  // namespace
}  // namespace game
