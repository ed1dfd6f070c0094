/*
 * Registers samples for the event window and the top score reward. The first changes the game's
 * own event and returns plain data, the second hands its rewards over directly.
 */
#include "content/viewer/Stage.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "windows/data/WindowTopScoreData.h"

namespace game {

// In the middle of a voyage.
static std::shared_ptr<WindowData> Sail(ManagersContexts& game) {
    GameEventTaskDataHandler& event = game.GameEventManager->GameEventTaskDataHandler();
    // A run of several pictures calls this again in the same game. Only the first call finds no
    // event, so the level rises by 4 once and the progress is set on an event that has begun.
    if (event.IsEventStateNone()) {
        game.GameValuesManager->All().Add(GameValue::Level, 4, true);
        event.Begin();
        event.SelectSector();
        event.Data().GameEventTasksProgressData.TotalScore = 45;
        event.Data().GameEventTasksProgressData.LastRewardUserSeen = 2;
        event.Data().GameEventTasksProgressData.TreasureMapReward.front().IsClaimed = true;
    }
    return std::make_shared<WindowData>();
}

static const Samples samples{
    {WindowType::UI_Window_EventTasks, Sail},
    {WindowType::UI_Window_TopScore_Reward,
     [](auto&) {
         const std::vector<ResourceAmountModel> rewards{{0, GameValue::Hard, 10}, {1, GameValue::Soft, 200}};
         return std::make_shared<WindowTopScoreRewardData>("180", 1, rewards);
     }},
};

}  // namespace game
