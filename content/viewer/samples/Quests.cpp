#include "content/viewer/Stage.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/records/QuestTaskProgress.h"
#include "windows/quests/QuestWindows.h"

namespace game {

using enum WindowType;

// The first quests of the home island: one that is done, one that has begun, and one that is new.
static std::shared_ptr<WindowData> Quests(ManagersContexts& game) {
    game::QuestManager& quests = *game.QuestManager;
    if (quests.QuestProgressData().GetProgressDataAmount() < 3) {
        const auto all = Engine::Assets().Resource<QuestConfigurations>("QV_Quest_Location_01");
        quests.OpenQuest(std::vector{all->Quests[4], all->Quests[1], all->Quests[0]});
        quests.QuestProgressData().TrySetQuestCompleted(all->Quests[0]);
        quests.QuestProgressData().ActiveTasks()[2]->Completed = true;
    }
    return std::make_shared<WindowQuestsData>(1);
}

static const Samples samples{{UI_Window_QuestCards, Quests}, {UI_Window_QuestDescriptions, Quests}};

}  // namespace game
