#pragma once

#include <string>
#include <unordered_set>
#include <vector>

#include "core/managers/BaseManager.h"
#include "quests/records/QuestConfigData.h"

namespace game {

class BlockedMapObjectHandler;
class QuestProgressDataHandler;

// Leads the player's quests from their configuration to the claim. A quest opens when all its triggers are
// met (QuestTriggerHandlerContainer), its tasks are counted (QuestTaskHandlersContainer) and kept
// (QuestProgressDataHandler), and the player claims its rewards in the quest windows, which grant them.
class QuestManager : public BaseManager {
public:
    void InitializeHandlers() override;

    QuestProgressDataHandler& QuestProgressData() const { return *_questProgressData; }
    BlockedMapObjectHandler& BlockedMapObjects() const { return *_blockedMapObjects; }

    // Reads the quests of all active locations anew. Called for every load of a location.
    void LoadQuestConfiguration();
    // The same with quests that come from elsewhere.
    void SetQuestConfiguration(const std::vector<QuestConfigData>& quests);
    // Hands over all quests that were read; OnConfigGenerated follows when the open ones are up to date.
    Listeners<const std::vector<QuestConfigData>&>& OnConfigLoaded() { return _onConfigLoaded; }
    Listeners<>& OnConfigGenerated() { return _onConfigGenerated; }

    // Opens all these quests. The caller has checked that their triggers are met.
    void OpenQuest(const std::vector<QuestConfigData>& quests);
    Listeners<>& OnQuestOpened() { return _onQuestOpened; }  // once for all that open together
    // The player takes the reward.
    void CompleteQuest(const std::string& questId);

    // --- quests that have not opened yet ---

    const std::vector<QuestConfigData>& GetDataNotActive() const { return _questNotActiveData; }
    std::vector<QuestConfigData> GetDataNotActiveQuestIds(
        const std::unordered_set<std::string>& questIds) const;
    // The picture for an object that is kept for such a quest: that of the task, or of the quest giver.
    std::string GetQuestNotActiveSTaskSpriteName(const std::string& questId, const Guid& id) const;

private:
    struct ConfigLoad;

    void Continue(const std::shared_ptr<ConfigLoad>& load);

    QuestProgressDataHandler* _questProgressData = nullptr;
    BlockedMapObjectHandler* _blockedMapObjects = nullptr;
    std::vector<QuestConfigData> _questNotActiveData;
    std::shared_ptr<ConfigLoad> _load;  // the newest one

    OneListener<const std::vector<QuestConfigData>&> _onConfigLoaded;
    OneListener<> _onConfigGenerated;
    OneListener<> _onQuestOpened;
};

}  // namespace game
