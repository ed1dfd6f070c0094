/*
 * Keeps the open quests, newest first, and the ids of the claimed ones in the player's profile,
 * and announces the steps between. A quest enters through OpenQuest, its tasks are counted from
 * outside through the pointers that ActiveTasks gives out, and UpdateQuestsProgress then finds
 * what is done, announces it and saves. CompleteQuest leaves only the id among the claimed ones. A
 * newly read configuration is merged into the open quests, so that their counts survive.
 */
#include "quests/QuestProgressDataHandler.h"

#include <algorithm>
#include <utility>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "analytics/MirabeamSdkManager.h"
#include "engine/base/Contains.h"
#include "net/DesignModelManager.h"
#include "quests/QuestManager.h"
#include "quests/records/QuestTaskProgress.h"

namespace game {

void QuestProgressDataHandler::OnInitialize() {
    Subscribe(QuestManager().OnConfigLoaded(), on<&QuestProgressDataHandler::UpdateConfigs>(this));
}

// --- questions ---

std::vector<std::shared_ptr<QuestTaskProgress>> QuestProgressDataHandler::ActiveTasks() const {
    // The pointers are shared, so whoever counts on them changes the profile data itself, and
    // UpdateQuestsProgress only has to look at the result.
    std::vector<std::shared_ptr<QuestTaskProgress>> all;
    for (const QuestProgressActiveData& quest : ActiveQuests())
        std::ranges::copy(quest.Tasks(), std::back_inserter(all));
    return all;
}

std::vector<std::string> QuestProgressDataHandler::ActiveAndCompleteQuestIds() const {
    std::vector<std::string> ids = Data().CompletedQuestIds;
    std::ranges::transform(ActiveQuests(), std::back_inserter(ids), &QuestProgressActiveData::QuestID);
    return ids;
}

bool QuestProgressDataHandler::IsQuestCompleted(const std::string& questId) const {
    const auto& claimed = Data().CompletedQuestIds;
    return Contains(claimed, questId) ||
           std::ranges::any_of(ActiveQuests(), [&](const QuestProgressActiveData& quest) {
               return quest.QuestID == questId && quest.IsCompleted();
           });
}

bool QuestProgressDataHandler::IsAnyQuestCanBeCompleted() const {
    return std::ranges::any_of(ActiveQuests(), &QuestProgressActiveData::IsCompleted);
}

// The index is counted down only on quests of the group being walked. With N open, M done and O
// open in the list, 0 gives M, 1 gives N, 2 gives O and 3 gives null, as does a negative index.
// The pointer holds until the list of open quests changes.
const QuestProgressActiveData* QuestProgressDataHandler::GetProgressDataByIdx(int index) const {
    for (const bool isCompleted : {true, false}) {
        for (const QuestProgressActiveData& quest : ActiveQuests()) {
            if (quest.IsCompleted() == isCompleted && index-- == 0) return &quest;
        }
    }
    return nullptr;
}

std::string QuestProgressDataHandler::LastOpenedQuestId() const {
    return ActiveQuests().empty() ? std::string() : ActiveQuests().front().QuestID;
}

void QuestProgressDataHandler::SetNewQuestAdded(bool isNew) {
    Data().IsNewQuestAdded = isNew;
    DataUpdated(true);
}

// --- changes ---

QuestProgressActiveData& QuestProgressDataHandler::AddActive(const QuestConfigData& quest) {
    QuestProgressActiveData active;
    active.QuestID = quest.QuestID;
    active.QuestGiver = NameOf(quest.QuestGiver);
    active.QuestBackground = quest.QuestBackground;
    active.QuestGiverAnimation = quest.QuestGiverAnimation;
    active.QuestGiverSkin = quest.QuestGiverSkin;
    std::ranges::transform(quest.Tasks, std::back_inserter(active.AllTasks), MakeTaskProgress);
    // LastOpenedQuestId relies on the newest being in front; when A and B open together, B ends up
    // there. The reference is good only until the next insert or erase.
    return *Data().ActiveQuestData.insert(Data().ActiveQuestData.begin(), std::move(active));
}

void QuestProgressDataHandler::OpenQuest(const std::vector<QuestConfigData>& quests) {
    for (const QuestConfigData& quest : quests) {
        AddActive(quest);
        Data().IsNewQuestAdded = true;
        _onQuestOpen.Invoke(quest.QuestID);
        _onQuestProgressGenerated.Invoke(quest);
        AnalyticsManager().AnalyticsHandler().QuestGet(quest.QuestID);
        MirabeamSdkManager().TrackHandler().TrackQuestGet(quest.QuestID);
    }
    DataUpdated(true);
}

void QuestProgressDataHandler::UpdateQuestsProgress() {
    // Listeners may open the next quests, so they are called only after this loop.
    std::vector<std::string> completed;
    for (QuestProgressActiveData& quest : Data().ActiveQuestData) {
        if (quest.IsEventQuestCompletedSend || !quest.IsCompleted()) continue;
        // Set before any listener runs, so a nested call, made when a listener opens a quest, does
        // not announce this one again. The id is copied because a quest inserted in front moves
        // the entries.
        quest.IsEventQuestCompletedSend = true;
        completed.push_back(quest.QuestID);
    }
    for (const std::string& questId : completed)
        _onQuestCompleted.Invoke(questId);
    DataUpdated(true);
    _onQuestUpdated.Invoke();
    AnalyticsManager().AnalyticsTutorialHelper().SendSubtaskAnalytics(ActiveQuests());
}

void QuestProgressDataHandler::CompleteQuest(const std::string& questId) {
    Data().CompletedQuestIds.push_back(questId);
    const std::vector<ResourceAmount> rewards =
        DesignModelManager().GameObjectsSettings.GetQuestRewards(questId);
    // Needed for the analytics alone, which get 0 when the quest gives no experience.
    const auto experience = std::ranges::find_if(rewards, [](const ResourceAmount& reward) {
        return reward.Resource && reward.Resource->AssetName == NameOf(GameValue::XP);
    });
    std::vector<QuestProgressActiveData>& active = Data().ActiveQuestData;
    const auto quest = std::ranges::find(active, questId, &QuestProgressActiveData::QuestID);
    // questId is read again below, so it must not refer to the QuestID inside the entry erased
    // here.
    if (quest != active.end()) active.erase(quest);
    _onQuestClaimed.Invoke();
    DataUpdated(true);
    AnalyticsManager().AnalyticsHandler().QuestComplete(questId,
                                                        experience != rewards.end() ? experience->Amount : 0);
}

// Marks the tasks but announces nothing; that is left to the next UpdateQuestsProgress. A quest
// that is not open yet is added first, without OnQuestOpen being sent.
void QuestProgressDataHandler::TrySetQuestCompleted(const QuestConfigData& quest) {
    if (IsQuestCompleted(quest.QuestID)) return;
    std::vector<QuestProgressActiveData>& all = Data().ActiveQuestData;
    const auto found = std::ranges::find(all, quest.QuestID, &QuestProgressActiveData::QuestID);
    QuestProgressActiveData& active = found != all.end() ? *found : AddActive(quest);
    for (const std::shared_ptr<QuestTaskProgress>& task : active.Tasks())
        task->Completed = true;
    DataUpdated(true);
}

// An update of the game may have changed what open quests ask for. What has been counted stays, and what is
// done stays done: the player has been told.
void QuestProgressDataHandler::UpdateConfigs(const std::vector<QuestConfigData>& configs) {
    for (QuestProgressActiveData& quest : Data().ActiveQuestData) {
        const auto config = std::ranges::find(configs, quest.QuestID, &QuestConfigData::QuestID);
        // A quest that the configuration lacks, perhaps because its location could not be loaded,
        // keeps its tasks as they are.
        if (config == configs.end()) continue;
        quest.QuestGiver = NameOf(config->QuestGiver);  // whom the version before may not have known
        if (quest.IsEventQuestCompletedSend) {
            for (const auto& task : quest.AllTasks)
                task->Completed = true;
            continue;
        }
        // Here Exclude means that no configured task has taken the progress yet. What is still
        // excluded after the loop is no longer asked for, but it stays in AllTasks with its count,
        // and a later configuration can match it again.
        for (const auto& progress : quest.AllTasks)
            progress->Exclude = true;
        // With two alike tasks that have counted 3 and 5, the first configured task takes the 3
        // and clears its mark, so the second finds the 5. A third one alike gets a new progress.
        for (const std::shared_ptr<QuestTask>& task : config->Tasks) {
            // Tasks of a quest can be alike, so each takes a progress that none has taken yet.
            const auto known = std::ranges::find_if(quest.AllTasks, [&](const auto& progress) {
                return progress->Exclude && progress->QuestConfiguration &&
                       *task == *progress->QuestConfiguration;
            });
            if (known == quest.AllTasks.end()) {
                quest.AllTasks.push_back(MakeTaskProgress(task));
            } else {
                (*known)->QuestConfiguration = task;
                (*known)->Exclude = false;
            }
        }
    }
    DataUpdated(true);
}

}  // namespace game
