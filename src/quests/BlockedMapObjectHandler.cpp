/*
 * Maps each object to the inactive quest that will need it. The map is rebuilt when the quest
 * configuration is generated and whenever a quest opens, while the tasks of open quests are
 * checked at each question.
 */
#include "quests/BlockedMapObjectHandler.h"

#include <algorithm>

#include "engine/base/Contains.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"

namespace game {

void BlockedMapObjectHandler::OnInitialize() {
    Subscribe(QuestManager().OnConfigGenerated(), on<&BlockedMapObjectHandler::GetBlockedDebris>(this));
    Subscribe(QuestManager().QuestProgressData().OnQuestOpen(),
              on<&BlockedMapObjectHandler::OnQuestOpened>(this));
}

std::string BlockedMapObjectHandler::IsMapObjectBlocked(const Guid& id) const {
    const auto found = _quests.find(id);
    if (found == _quests.end()) return {};
    // The object isn't blocked while an open quest asks for it, too, perhaps for an earlier stage.
    const auto isWanted = [&](const std::shared_ptr<QuestTaskProgress>& task) {
        // A completed task no longer frees the object, so a later quest's claim counts again.
        if (!task->QuestConfiguration || task->IsCompleted()) return false;
        const std::vector<Guid> wanted = task->QuestConfiguration->BlockedMapObjects();
        return Contains(wanted, id);
    };
    const bool isFree = std::ranges::any_of(QuestManager().QuestProgressData().ActiveTasks(), isWanted);
    return isFree ? std::string() : found->second;
}

void BlockedMapObjectHandler::GetBlockedDebris() {
    // Built anew, so that a quest that has left the inactive list gives up its objects. Where
    // several want one object, the list's order decides.
    _quests.clear();
    for (const QuestConfigData& quest : QuestManager().GetDataNotActive()) {
        for (const std::shared_ptr<QuestTask>& task : quest.Tasks) {
            for (const Guid& id : task->BlockedMapObjects())
                Block(id, quest.QuestID);
        }
    }
}

}  // namespace game
