#include "quests/BlockedMapObjectHandler.h"

#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"

namespace game {

void BlockedMapObjectHandler::OnInitialize() {
    Subscribe(QuestManager().OnConfigGenerated(), on<&BlockedMapObjectHandler::GetBlockedDebris>(this));
    Subscribe(QuestManager().QuestProgressData().OnQuestOpen(),
              on<&BlockedMapObjectHandler::RemoveBlockedDebris>(this));
}

std::string BlockedMapObjectHandler::IsMapObjectBlocked(const Guid& id) const {
    const auto found = _quests.find(id);
    return found != _quests.end() ? found->second : std::string();
}

void BlockedMapObjectHandler::GetBlockedDebris() {
    _quests.clear();
    for (const QuestConfigData& quest : QuestManager().GetDataNotActive()) {
        for (const std::shared_ptr<QuestTask>& task : quest.Tasks) {
            for (const Guid& id : task->BlockedMapObjects())
                Block(id, quest.QuestID);
        }
    }
}

void BlockedMapObjectHandler::RemoveBlockedDebris(const std::string& questId) {
    std::erase_if(_quests, [&](const auto& entry) { return entry.second == questId; });
}

}  // namespace game
