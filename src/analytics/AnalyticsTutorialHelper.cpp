/*
 * Turns moments of the tutorial into numbered steps and reports a step only if the profile does
 * not list it yet. AnalyticsTutorialHelper picks the keys from quests, zones and map objects.
 * AnalyticsServerDataHandler finds the number for a key in Steps, reports it and notes the key in
 * TutorialComplete. Keys that arrive before analytics are initialized and the profile is there
 * wait in a list, which is worked off once both are ready.
 */
#include "analytics/AnalyticsTutorialHelper.h"

#include <algorithm>
#include <string>
#include <utility>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/backoffice/BackOfficeInitializer.h"
#include "core/log/Log.h"
#include "engine/base/Contains.h"
#include "profile/UserManager.h"

namespace game {
namespace {

// The key is what TutorialComplete stores, so a renamed key no longer matches what a profile has
// noted, and its step would be reported again. The number is a double because some steps lie
// between others, such as 3.1 to 3.3.
struct Step {
    std::string_view Key;
    double Id;
};
constexpr Step Steps[] = {
    {"PreloadingScreen", 1},
    {"PrivacyPolicyWindow", 2},
    {"PrivacyPolicyAgreeWithAgeGate", 3},
    {"PrivacyPolicyButton", 3.1},
    {"TermOfUseButton", 3.2},
    {"PrivacyPolicyAgreeWithoutAgeGate", 3.3},
    {"LoadingStart", 4},
    {"LoadingComplete", 5},
    {"ClickPlayButton", 6},
    {"RHScreen", 7},
    {"DebrisTutorialStep_4", 13},
    {"OrderBoardRepair", 25},
    {"OrderBoardDeliverySeed", 37},
    {"TaskManagerTutorialDebris", 51},
    {"TaskManagerTutorialDebrisTap", 52},
    {"TaskManagerNewPartOpen", 53},
    {"Quest_1_TapTaskManager", 56},
    {"Quest_1_TaskManagerShown", 57},
    {"Quest_1_UserTapTask", 58},
    {"Quest_1_FlowerTutorialArrow", 59},
    {"Quest_1_TapPinchBuilding", 60},
    {"Quest_1_TapRepairButton", 61},
    {"Quest_1_AttentionWindowShown", 68},
    {"Quest_2_TaskManagerShown", 77},
    {"Quest_2_ArrowToKelpShown", 81},
    {"Quest_2_Task_1_Done", 82},
    {"Quest_2_Task_2_Done", 83},
    {"Quest_2_Arrow_Showed", 84},
    {"Quest_2_TapCompleteButton", 85},
    {"Quest_3_TapTaskManager", 86},
    {"Quest_3_Task_1_Done", 87},
    {"Quest_3_Task_2_Done", 88},
    {"Quest_3_Task_3_Done", 89},
    {"Quest_3_TapCompleteButton", 90},
    {"Quest_4_TapTaskManager", 91},
    {"Quest_4_Task_1_Done", 92},
    {"Quest_4_Task_2_Done", 93},
    {"Quest_4_TapCompleteButton", 94},
    {"Quest_5_Task_1_Done", 113},
    {"Quest_5_Task_2_Done", 114},
    {"Quest_5_Task_3_Done", 115},
    {"Quest_5_TapCompleteButton", 116},
};

// The order matters: a quest's index plus one is the number used in the step keys, both in
// FindQuest and in SendQuestCompleteAnalytics.
constexpr std::string_view Quests[] = {"Location_01_quest_0001", "Location_01_quest_0002",
                                       "Location_01_quest_0003", "Location_01_quest_0004",
                                       "Location_01_quest_0005"};

// Takes a quest number from 1 to 5, so 3 looks for "Location_01_quest_0003". The result points
// into the caller's span and is null when that quest is not active.
const QuestProgressActiveData* FindQuest(std::span<const QuestProgressActiveData> active, int quest) {
    const auto found = std::ranges::find(active, Quests[quest - 1], &QuestProgressActiveData::QuestID);
    return found != active.end() ? &*found : nullptr;
}

}  // namespace

void AnalyticsServerDataHandler::OnInitialize() {
    ProfileBlockHandler::OnInitialize();
    Subscribe(AnalyticsManager().Initializer().Initialized(),
              on<&AnalyticsServerDataHandler::OnAnalyticsInitialized>(this));
}

// What was reported on another device, or before the game was installed anew, comes with the progress.
void AnalyticsServerDataHandler::OnAnalyticsInitialized() {
    // Without a profile there is no list of completed steps to check against. The method
    // subscribes itself to the end of authorization and runs again then; until that time keys go
    // on waiting.
    if (UserManager().IsProfileMissing()) {
        Subscribe(UserManager().OnAuthComplete(),
                  on<&AnalyticsServerDataHandler::OnAnalyticsInitialized>(this));
        return;
    }
    _isActive = true;
    // A key can wait twice, since only completed ones are turned away at the door. Report drops
    // the second, because the first has been noted by then.
    for (const std::string& key : std::exchange(_waiting, {}))
        Report(key);
}

void AnalyticsServerDataHandler::SendTutorialEvent(std::string_view key) {
    if (_isActive) {
        Report(key);
    } else if (!IsCompleted(key)) {
        _waiting.emplace_back(key);
    }
}

void AnalyticsServerDataHandler::Report(std::string_view key) {
    if (IsCompleted(key)) return;
    const auto step = std::ranges::find(Steps, key, &Step::Key);
    // An unknown key is logged and not noted, so it is logged again the next time it is reported.
    if (step == std::end(Steps)) {
        MVC::Log::Error(Channel::Exceptions, "There is no tutorial step {0}", key);
        return;
    }
    // The key is noted before the event goes out, so a call for the same key from within the
    // report would already find it completed.
    Data().TutorialComplete.emplace_back(key);
    AnalyticsManager().AnalyticsHandler().Tutorial(step->Id);
    DataUpdated(true);
}

bool AnalyticsServerDataHandler::IsCompleted(std::string_view key) const {
    return Contains(Data().TutorialComplete, key);
}

void AnalyticsTutorialHelper::SendPlayClickAnalytics() {
    Send("ClickPlayButton");
    Send("RHScreen");
}

void AnalyticsTutorialHelper::SendZoneOpenTutorial(int zoneId) {
    constexpr int tutorialZoneId = 7;
    if (zoneId == tutorialZoneId) Send("TaskManagerNewPartOpen");
}

void AnalyticsTutorialHelper::SendTutorialHintDebrisAnalytics(std::string_view mapObjectType) {
    constexpr std::string_view kelp[] = {"Debris_WiltKelp_S_1", "Debris_WiltKelp_M_1", "Debris_WiltKelp_L_1",
                                         "Debris_Kelp_S_2",     "Debris_Kelp_M_2",     "Debris_Kelp_L_2",
                                         "Debris_Kelp_S_1",     "Debris_Kelp_M_1",     "Debris_Kelp_L_1"};
    if (mapObjectType == "Debris_GooSeaLog_M_1") Send("TaskManagerTutorialDebris");
    if (Contains(kelp, mapObjectType)) Send("Quest_2_ArrowToKelpShown");
}

void AnalyticsTutorialHelper::SendTutorialHintDebrisAnalytics(GameValue resource) {
    if (resource == GameValue::Resource_1005) Send("Quest_1_FlowerTutorialArrow");
}

void AnalyticsTutorialHelper::SendTaskManagerOpenAnalytics(std::span<const QuestProgressActiveData> active,
                                                           std::span<const std::string> completedQuestIds) {
    if (const QuestProgressActiveData* first = FindQuest(active, 1)) {
        const auto tasks = first->Tasks();
        // While the first task of quest 1 is unfinished, nothing is sent, not even for later
        // quests that are active.
        if (tasks.empty() || !tasks.front()->IsCompleted()) return;
        Send("Quest_1_TapTaskManager");
        Send("Quest_1_TaskManagerShown");
    }
    if (FindQuest(active, 2)) {
        // Quest 2 counts only once quest 1 is among the completed ones; otherwise quests 3 and 4
        // are not looked at either.
        if (!Contains(completedQuestIds, Quests[0])) return;
        Send("Quest_2_TaskManagerShown");
    }
    if (FindQuest(active, 3)) Send("Quest_3_TapTaskManager");
    if (FindQuest(active, 4)) Send("Quest_4_TapTaskManager");
}

void AnalyticsTutorialHelper::SendSubtaskAnalytics(std::span<const QuestProgressActiveData> active) {
    // Quest 1 is left out because Steps has no task keys for it. The method keeps no record of its
    // own, so every call sends the keys of all finished tasks again.
    for (int quest = 2; quest <= 5; ++quest) {
        const QuestProgressActiveData* progress = FindQuest(active, quest);
        if (!progress) continue;
        for (const auto& task : progress->Tasks()) {
            if (!task->QuestConfiguration || !task->IsCompleted()) continue;
            const std::string key = Format("Quest_{0}_Task_{1}_Done", quest, task->QuestConfiguration->Order);
            // Not every task has a step. Order 2 of quest 3 gives "Quest_3_Task_2_Done", which is
            // step 88, but order 3 of quest 4 has no row and is passed over here, before Report
            // could log it as an error.
            if (Contains(Steps, key, &Step::Key)) Send(key);
        }
    }
}

void AnalyticsTutorialHelper::SendTutorialTapTask(std::string_view questId) {
    if (questId == Quests[0]) SendAfter("Quest_1_TaskManagerShown", "Quest_1_UserTapTask");
}

void AnalyticsTutorialHelper::SendQuestCompleteAnalytics(std::string_view questId) {
    const auto quest = std::ranges::find(Quests, questId);
    // Quest 1 is skipped along with unknown quests, as Steps has no complete button for it.
    if (quest == std::end(Quests) || quest == Quests) return;
    // The distance from the start of the array is zero-based, hence the one added:
    // "Location_01_quest_0002" is at index 1 and gives "Quest_2_TapCompleteButton", step 85.
    Send(Format("Quest_{0}_TapCompleteButton", quest - Quests + 1));
}

}  // namespace game
