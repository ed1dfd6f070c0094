#pragma once

#include <string>
#include <vector>

#include "core/data/BaseDataHandler.h"
#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/QuestRecords.h"

namespace game {

struct QuestConfigData;

// Keeps how far the player is: the open quests with the progress of their tasks, and those that were claimed.
class QuestProgressDataHandler : public ProfileOwner<BaseDataHandler, &ClientProfile::QuestProgressData> {
public:
    // --- what happens to a quest, in this order ---

    Listeners<const std::string&>& OnQuestOpen() { return _onQuestOpen; }
    Listeners<const QuestConfigData&>& OnQuestProgressGenerated() { return _onQuestProgressGenerated; }
    Listeners<>& OnQuestTaskCompleted() { return _onQuestTaskCompleted; }
    Listeners<const std::string&>& OnQuestCompleted() { return _onQuestCompleted; }  // all its tasks are done
    Listeners<>& OnQuestUpdated() { return _onQuestUpdated; }  // some progress, and it is saved
    Listeners<>& OnQuestClaimed() { return _onQuestClaimed; }

    // --- questions ---

    const std::vector<QuestProgressActiveData>& ActiveQuests() const { return Data().ActiveQuestData; }
    std::vector<std::shared_ptr<QuestTaskProgress>> ActiveTasks() const;
    std::vector<std::string> ActiveAndCompleteQuestIds() const;
    // Its tasks are done, whether or not it was claimed.
    bool IsQuestCompleted(const std::string& questId) const;
    bool IsAnyQuestCanBeCompleted() const;
    int GetProgressDataAmount() const { return int(ActiveQuests().size()); }
    // As the player sees them: first those that can be claimed, else the newest first. Null past the end.
    const QuestProgressActiveData* GetProgressDataByIdx(int index) const;
    std::string LastOpenedQuestId() const;  // empty without an open quest

    // The player has not yet looked at the newest one.
    bool IsNewQuestAdded() const { return Data().IsNewQuestAdded; }
    void SetNewQuestAdded(bool isNew);

    // --- changes, each saved at once ---

    void OpenQuest(const std::vector<QuestConfigData>& quests);
    void UpdateQuestsProgress();
    void OnTaskCompleted() { _onQuestTaskCompleted.Invoke(); }
    void CompleteQuest(const std::string& questId);
    // For developers: all its tasks count as done with the next progress.
    void TrySetQuestCompleted(const QuestConfigData& quest);

    void OnInitialize() override;

protected:
    std::string FILE_NAME() const override { return "LocationProgressQuests"; }
    JsonRules SerializerRules() const override { return LocalDataManager::SerializerWithTypes; }

private:
    QuestProgressActiveData& AddActive(const QuestConfigData& quest);
    void UpdateConfigs(const std::vector<QuestConfigData>& configs);

    OneListener<const std::string&> _onQuestOpen;
    OneListener<const QuestConfigData&> _onQuestProgressGenerated;
    OneListener<const std::string&> _onQuestCompleted;
    OneListener<> _onQuestClaimed;
    OneListener<> _onQuestTaskCompleted;
    OneListener<> _onQuestUpdated;
};

}  // namespace game
