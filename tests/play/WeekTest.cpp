// What waits for a player who comes back every day.
#include <map>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "location/LocationFixture.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

using enum WindowType;

// Starts the game, looks at every window that comes by itself and closes it.
std::map<std::string, int> Visit(PlayedGame& game, int day) {
    // Restart comes before Boot, and the collector of complaints between them, so whatever is
    // complained about while booting counts against this visit too.
    game.Restart();
    Complaints complaints;
    game.Boot();
    if (day == 0) {
        PlayedGame::SetLevel(12);
        for (int scene = 1; scene <= 30; ++scene)
            game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, scene);
    }
    game.Play();
    WindowsManager& windows = *Context::Managers()->WindowsManager;
    std::map<std::string, int> seen;
    WindowType last = None;
    // Ends after five seconds without a window, which is about 100 steps, or after 300 seconds in
    // all; an open window sets the quiet time back to 0.
    for (double quiet = 0, all = 0; quiet < 5 && all < 300; all += 0.05) {
        game.Step(Duration::Seconds(0.05));
        const WindowType type = windows.CurrentType();
        quiet = type == None ? quiet + 0.05 : 0;
        // A window is counted when it appears, not for each step it stays, and again if it comes
        // back after another or after none. Cutting ten characters turns UI_Window_Rewards into
        // Rewards, the form the test compares with.
        if (type != last && type != None) ++seen[std::string(NameOf(type).substr(10))];
        last = type;
        // UI_Window_Rewards closes by itself, all others are closed after a look.
        if (type != None && type != UI_Window_Rewards && int(all * 20) % 40 == 0) windows.Close(type);
    }
    EXPECT_EQ(windows.CurrentType(), None) << "day " << day;
    const auto& owed = Context::Managers()->FlyingEffectsManager->BufferData().Data();
    EXPECT_TRUE(owed.BufferData.empty() && owed.PendingData.empty()) << "day " << day;
    EXPECT_EQ(complaints.Text, "") << "day " << day;
    // The player fulfils the wishes of the day, but forgets to take the reward.
    LocationDailyTaskHandler& wishes = game.Locations().DailyTask();
    EXPECT_TRUE(wishes.Task());
    // The task is marked as done but its reward is left unclaimed, which is what the DelayedReward
    // window of the next day depends on.
    wishes.Data().DailyTaskData.IsComplete = true;
    wishes.DataUpdated();
    Context::Managers()->ApplicationBehaviourManager->OnPause();
    game.Step();
    return seen;
}

TEST(Week, EachWindowOpensOnceADay) {
    PlayedGame game;
    game.Clock->Advance(Duration::Hours(12));
    for (int day = 0; day < 8; ++day, game.Clock->Advance(Duration::Days(1))) {
        std::string text;
        for (const auto& [window, times] : Visit(game, day)) {
            text += window + ' ' + std::to_string(times) + ' ';
            EXPECT_TRUE(times == 1 || window == "Rewards") << "day " << day << ": " << window;
        }
        // The text is a row of names and counts such as "DailyBonus 1 ", so the space ends the
        // name and keeps longer ones from matching. Day 0 has no day before it and must show
        // neither window.
        for (const char* window : {"DailyBonus ", "DelayedReward "})
            EXPECT_EQ(text.find(window) != std::string::npos, day > 0) << text;
        text.clear();
        for (const auto& [window, times] : Visit(game, day))
            text += window + ' ';
        EXPECT_EQ(text, "") << "the second start of day " << day;
    }
}

}  // namespace
}  // namespace game
