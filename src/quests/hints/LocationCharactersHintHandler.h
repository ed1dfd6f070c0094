#pragma once

#include <memory>

#include "core/managers/BaseHandler.h"
#include "net/records/QuestRecords.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

struct Scenario;

// The hero offers help when a quest has waited for long: a bubble over his head shows what is to be done, and
// a tap on it leads there. How long he waits is said with the quest's rewards.
class LocationCharactersHintHandler : public BaseHandler {
public:
    void OnInitialize() override;
    void Dispose() override { StopTimer(); }

private:
    using Task = std::shared_ptr<QuestTaskProgress>;

    void RestartHint();
    void StartTimer();
    void StopTimer();
    void OnScenarioRan(const Scenario&) { StopTimer(); }
    void TimerTick();
    void OnAllDebrisRemoved();
    Task NextTask() const;  // of the quest that has most left to do
    void ShowTooltip(const Task& task);
    void CloseTooltip();

    TooltipRef _tooltip;
    std::string _hintQuest;
    Subscriptions _ticking;
    int _timer = 0;  // seconds
};

}  // namespace game
