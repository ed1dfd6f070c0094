// What waits for a player who comes back every day.
#include <map>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "location/LocationFixture.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "support/TestFolder.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

using enum WindowType;

// Starts the game so many days after the first time, looks at every window that comes by itself and closes
// it.
std::map<std::string, int> Visit(const std::string& kept, int day) {
    const std::string folder = kept + "-played";
    if (std::filesystem::exists(kept)) CopyFolder(kept, folder);
    PlayedGame game(folder);
    Complaints complaints;
    game.Clock->Advance(Duration::Days(day) + Duration::Hours(12));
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
    for (double quiet = 0, all = 0; quiet < 5 && all < 300; all += 0.05) {
        game.Step(Duration::Seconds(0.05));
        const WindowType type = windows.CurrentType();
        quiet = type == None ? quiet + 0.05 : 0;
        if (type != last && type != None) ++seen[std::string(NameOf(type).substr(10))];
        last = type;
        // Rewards go by themselves; everything else is closed after a look.
        if (type != None && type != UI_Window_Rewards && int(all * 20) % 40 == 0) windows.Close(type);
    }
    EXPECT_EQ(windows.CurrentType(), None) << "day " << day;
    const auto& owed = Context::Managers()->FlyingEffectsManager->BufferData().Data();
    EXPECT_TRUE(owed.BufferData.empty() && owed.PendingData.empty()) << "day " << day;
    EXPECT_EQ(complaints.Text, "") << "day " << day;
    // The player fulfils the wishes of the day, but forgets to take the reward.
    LocationDailyTaskHandler& wishes = game.Locations().DailyTask();
    EXPECT_TRUE(wishes.Task());
    wishes.Data().DailyTaskData.IsComplete = true;
    wishes.DataUpdated();
    Context::Managers()->ApplicationBehaviourManager->OnPause();
    game.Step();
    CopyFolder(folder, kept);
    return seen;
}

TEST(Week, EveryDayHasItsWindowsOnce) {
    const std::string folder = BootedGame::OwnFolder() + "-week";
    std::filesystem::remove_all(folder);
    for (int day = 0; day < 8; ++day) {
        std::string text;
        for (const auto& [window, times] : Visit(folder, day)) {
            text += window + ' ' + std::to_string(times) + ' ';
            EXPECT_TRUE(times == 1 || window == "Rewards") << "day " << day << ": " << window;
        }
        for (const char* window : {"DailyBonus ", "DelayedReward "})
            EXPECT_EQ(text.find(window) != std::string::npos, day > 0) << text;
        text.clear();
        for (const auto& [window, times] : Visit(folder, day))
            text += window + ' ';
        EXPECT_EQ(text, "") << "the second start of day " << day;
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace game
