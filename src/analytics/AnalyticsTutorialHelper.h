#pragma once

#include <span>
#include <string_view>

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"
#include "net/records/QuestRecords.h"

namespace game {

// Reports how far a new player has come. Each step is reported once for a player, on whatever device. Until
// the back office has started and the player's progress is here, the steps wait.
class AnalyticsServerDataHandler : public ProfileBlockHandler<&ClientProfile::AnalyticsServerData> {
public:
    AnalyticsServerDataHandler() : ProfileBlockHandler("AnalyticsServerData") {}

    void SendTutorialEvent(std::string_view key);
    // The step has been reported.
    bool IsCompleted(std::string_view key) const;

    void OnInitialize() override;

private:
    void OnAnalyticsInitialized();
    void Report(std::string_view key);

    bool _isActive = false;
    std::vector<std::string> _waiting;
};

// Decides which step of the first minutes the player has reached. Whoever lets one happen says so here; most
// of it is of interest only once, and in the right order.
class AnalyticsTutorialHelper {
public:
    explicit AnalyticsTutorialHelper(AnalyticsServerDataHandler& steps) : _steps(steps) {}

    // --- the start of the game ---

    void SendPreLoadingScreenShowed() { Send("PreloadingScreen"); }
    void SendTutorialLoadingStartAnalytics() { Send("LoadingStart"); }
    void SendTutorialPrivacyPolicyWindow() { Send("PrivacyPolicyWindow"); }
    void SendTutorialPrivacyPolicyButton() { Send("PrivacyPolicyButton"); }
    void SendTutorialTermOfUse() { Send("TermOfUseButton"); }
    void SendTutorialPrivacyPolicyAcceptWithAgeGate() { Send("PrivacyPolicyAgreeWithAgeGate"); }
    void SendTutorialPrivacyPolicyAcceptWithoutAgeGate() { Send("PrivacyPolicyAgreeWithoutAgeGate"); }
    void SendStartFlowAnalytics() { Send("LoadingComplete"); }
    void SendPlayClickAnalytics();

    // --- on the map ---

    void SendTutorialDebrisAnalytics() { Send("DebrisTutorialStep_4"); }
    void SendTutorialTaskManagerDebrisAnalytics() {
        SendAfter("TaskManagerTutorialDebris", "TaskManagerTutorialDebrisTap");
    }
    void SendTutorialRepairOBAnalytics() { Send("OrderBoardRepair"); }
    void SendTutorialSeedAnalytics() { Send("OrderBoardDeliverySeed"); }
    void SendTutorialShellDinerTap() { Send("Quest_1_TapPinchBuilding"); }
    void SendTutorialShellDinerRepair() { SendAfter("Quest_1_TapPinchBuilding", "Quest_1_TapRepairButton"); }
    void SendTutorialArrowShowed() { SendAfter("Quest_2_Task_2_Done", "Quest_2_Arrow_Showed"); }
    void SendZoneOpenTutorial(int zoneId);
    // The player is shown where to find something: an object of this type, or this resource.
    void SendTutorialHintDebrisAnalytics(std::string_view mapObjectType);
    void SendTutorialHintDebrisAnalytics(GameValue resource);

    // --- in windows ---

    void SendTutorialGemConfirmAnalytics() { Send("Quest_1_AttentionWindowShown"); }
    void SendTaskManagerOpenAnalytics(std::span<const QuestProgressActiveData> active,
                                      std::span<const std::string> completedQuestIds);
    void SendSubtaskAnalytics(std::span<const QuestProgressActiveData> active);
    void SendTutorialTapTask(std::string_view questId);
    void SendQuestCompleteAnalytics(std::string_view questId);

private:
    void Send(std::string_view key) { _steps.SendTutorialEvent(key); }
    void SendAfter(std::string_view earlier, std::string_view key) {
        if (_steps.IsCompleted(earlier)) Send(key);
    }

    AnalyticsServerDataHandler& _steps;
};

}  // namespace game
