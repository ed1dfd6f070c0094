/*
 * Waits some seconds while a quest has open tasks, then shows a bubble over the hero whose tap
 * uses the hint for the first open task. RestartHint picks the quest and loads `_timer`,
 * StartTimer ties TimerTick to the one second clock, and StopTimer takes away both the ticking and
 * the bubble. Quest progress, a loaded location and finished scenarios begin the wait anew, while
 * a used hint or queued debris ends it. No countdown starts until RestartHint has set
 * `_hintQuest`.
 */
#include "quests/hints/LocationCharactersHintHandler.h"

#include <algorithm>

#include "characters/CharacterNPC.h"
#include "characters/LocationCharacterHandler.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "net/DesignModelManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "ui/TooltipManager.h"

namespace game {

constexpr int TimerAfterDebrisRemoved = 3;  // seconds

void LocationCharactersHintHandler::OnInitialize() {
    using Self = LocationCharactersHintHandler;
    LocationCharacterHandler& characters = LocationManager().Characters();
    Subscribe(characters.OnAllDebrisRemoved, on<&Self::OnAllDebrisRemoved>(this));
    Subscribe(characters.OnDebrisAddedToQueue, on<&Self::StopTimer>(this));
    Subscribe(Scenarios().Director().Ran(), on<&Self::OnScenarioRan>(this));
    Subscribe(LocationManager().Hint().HintUsed(), on<&Self::StopTimer>(this));
    Subscribe(TriggersManager().Predictions().Activate, on<&Self::StopTimer>(this));
    // From here on the events choose the quest afresh and begin the full wait again, since the
    // number of open tasks may have changed.
    Subscribe(Scenarios().Director().CompleteAll(), on<&Self::RestartHint>(this));
    Subscribe(QuestManager().OnQuestOpened(), on<&Self::RestartHint>(this));
    Subscribe(QuestManager().QuestProgressData().OnQuestClaimed(), on<&Self::RestartHint>(this));
    Subscribe(QuestManager().QuestProgressData().OnQuestTaskCompleted(), on<&Self::RestartHint>(this));
    Subscribe(LocationManager().Loader().Instantiated(), on<&Self::RestartHint>(this));
}

// Picks the quest with the most open tasks among those with a positive delay. A later one needs
// strictly more to win: with 2, 3 and 3 open tasks the second is taken. Quests without open tasks
// never pass `most`.
void LocationCharactersHintHandler::RestartHint() {
    StopTimer();
    _hintQuest.clear();
    long most = 0;
    for (const QuestProgressActiveData& quest : QuestManager().QuestProgressData().ActiveQuests()) {
        const Duration delay = DesignModelManager().GameObjectsSettings.GetQuestTooltipTimer(quest.QuestID);
        const auto tasks = quest.Tasks();
        const auto open = std::ranges::count_if(tasks, [](const Task& task) { return !task->IsCompleted(); });
        if (delay <= Duration() || open <= most) continue;
        most = open;
        _hintQuest = quest.QuestID;
        _timer = int(delay.TotalSeconds());
    }
    // `_timer` may hold a rest from an earlier quest when none was chosen; StartTimer then
    // refuses, because `_hintQuest` is empty.
    if (_timer > 0) StartTimer();
}

void LocationCharactersHintHandler::StartTimer() {
    // A second subscription would make the seconds count double.
    if (_hintQuest.empty() || !_ticking.IsEmpty()) return;
    _ticking.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                 on<&LocationCharactersHintHandler::TimerTick>(this));
}

// Leaves `_hintQuest` and `_timer` as they are, so OnAllDebrisRemoved can start a new countdown
// for the same quest.
void LocationCharactersHintHandler::StopTimer() {
    CloseTooltip();
    _ticking.Clear();
}

void LocationCharactersHintHandler::TimerTick() {
    // The countdown only pauses here: `_timer` keeps its value and goes on after the scenario.
    if (Scenarios().Director().IsAnyActiveScenarioExist()) return;  // which says itself what is to be done
    if (--_timer > 0) return;
    // Has to come before ShowTooltip, as it would close the new bubble otherwise. It also ends the
    // ticking, so the bubble comes once per countdown.
    StopTimer();
    if (const Task task = NextTask()) ShowTooltip(task);
}

void LocationCharactersHintHandler::OnAllDebrisRemoved() {
    if (Scenarios().Director().Processing()) return CloseTooltip();
    // Replaces what is left of the wait, even if the clock is already ticking: with 3 the bubble
    // comes on the third tick.
    _timer = TimerAfterDebrisRemoved;
    StartTimer();
}

// Looks the quest up again by its id, since it may have been claimed during the wait. Null when it
// is gone or has no open task.
LocationCharactersHintHandler::Task LocationCharactersHintHandler::NextTask() const {
    const auto& quests = QuestManager().QuestProgressData().ActiveQuests();
    const auto quest = std::ranges::find(quests, _hintQuest, &QuestProgressActiveData::QuestID);
    if (quest == quests.end()) return nullptr;
    const auto tasks = quest->Tasks();
    const auto open = std::ranges::find_if(tasks, [](const Task& task) { return !task->IsCompleted(); });
    return open != tasks.end() ? *open : nullptr;
}

void LocationCharactersHintHandler::ShowTooltip(const Task& task) {
    const CharacterNPC* hero = LocationManager().Characters().Find(NPCType::Main);
    if (_tooltip || !hero) return;
    // The tap handler holds its own shared pointer to the task, which keeps the task alive until
    // the tap.
    _tooltip = TooltipManager().Open(TooltipType::UI_Window_CharacterHintTooltip,
                                     {.Anchor = *hero,
                                      .OnTap = whileAlive(this,
                                                          [this, task] {
                                                              CloseTooltip();
                                                              Engine::Input().EndTapSeries();
                                                              LocationManager().Input().PointerDeselect();
                                                              LocationManager().Hint().UseHint(*task);
                                                          }),
                                      .Icon = task->QuestConfiguration->SpriteName});
}

void LocationCharactersHintHandler::CloseTooltip() {
    TooltipManager().Close(TooltipType::UI_Window_CharacterHintTooltip, _tooltip);
    // An empty reference is what lets ShowTooltip open the next bubble.
    _tooltip = {};
}

}  // namespace game
