/*
 * Subscribes to loading, windows, scenarios, quests and bonuses, and passes what they report on as
 * HUD signals. The current behaviour decides which get through: window events count in Default,
 * and a scenario's own show and hide calls count in Scenario. SetBehaviour makes the switches and
 * raises the signals that belong to them.
 */
#include "ui/hud/HUDBehavioursHandler.h"

#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "profile/AllGameValuesBased.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"

namespace game {

void HUDBehavioursHandler::OnInitialize() {
    using This = HUDBehavioursHandler;
    LocationLoadHandler& loader = LocationManager().Loader();
    Subscribe(loader.Load(), on<&This::OnLocationLoad>(this));
    Subscribe(loader.PreInitialize(), on<&This::OnLocationChange>(this));
    // This goes through OnTriggered, so a scenario that is already running or predicted keeps the
    // HUD hidden when the location is ready.
    Subscribe(loader.Initialized(), on<&This::OnTriggered>(this));
    Subscribe(WindowsManager().OPEN(), on<&This::OnWindowOpen>(this));
    Subscribe(WindowsManager().CLOSE(), on<&This::OnWindowClose>(this));
    Subscribe(WindowsManager().CLOSE_ALL(), on<&This::OnTriggered>(this));
    Subscribe(Scenarios().Director().Ran(), on<&This::OnScenarioRan>(this));
    Subscribe(Scenarios().Director().Complete(), on<&This::OnScenarioComplete>(this));
    ScenarioTriggerPredictionContainer& predictions = TriggersManager().Predictions();
    Subscribe(predictions.Activate, on<&This::OnScenarioPredicted>(this));
    Subscribe(predictions.Deactivate, on<&This::OnScenarioUnlikely>(this));

    LocationScenarioProgressHandler& progress = LocationManager().ScenarioProgress();
    Subscribe(progress.OnScenarioRan(), on<&This::OnScenarioProgress>(this));
    Subscribe(progress.Completed(), on<&This::OnScenarioProgress>(this));
    Subscribe(LocationManager().TreasureBonus().OnBonusUpdated(), on<&This::CheckAppearance>(this));
    Subscribe(GameValuesManager().Level().OnValueAdded(), on<&This::OnLevelUp>(this));
    QuestProgressDataHandler& quests = QuestManager().QuestProgressData();
    Subscribe(quests.OnQuestOpen(), on<&This::OnQuestProgress>(this));
    Subscribe(quests.OnQuestCompleted(), on<&This::OnQuestProgress>(this));
    Subscribe(DailyBonusManager().OnDailyBonusClaim(), on<&This::CheckAppearance>(this));
    // Items that already listen take their first state from this, without waiting for an event.
    Raise(HUDSignal::Triggered);
}

// Leaving a behaviour other than Default raises Triggered before the switch. ScenarioPrediction to
// Scenario thus gives Triggered, then Hide, while Default to Scenario gives Hide alone. Setting
// the same type again raises nothing.
void HUDBehavioursHandler::SetBehaviour(HUDBehaviourType type) {
    if (type == _behaviour) return;
    if (_behaviour != HUDBehaviourType::Default) Raise(HUDSignal::Triggered);
    _behaviour = type;
    Raise(type == HUDBehaviourType::Default ? HUDSignal::Triggered : HUDSignal::Hide);
}

void HUDBehavioursHandler::OnTriggered() {
    if (_behaviour == HUDBehaviourType::Default) Raise(HUDSignal::Triggered);
}

// At most one of the two calls has an effect: Default raises Triggered, Scenario raises Hide, and
// ScenarioPrediction raises neither.
void HUDBehavioursHandler::OnWindowOpen(WindowType) {
    OnTriggered();
    FromScenario(HUDSignal::Hide);
}

// A window that stayed open beneath the closing one comes to the top again without an event of its own.
void HUDBehavioursHandler::OnWindowClose(WindowType type) {
    const WindowType below = WindowsManager().CurrentType();
    // If the closing window still counts as the top one, nothing has come up from beneath. With
    // None, the signal is left to CLOSE_ALL.
    if (below == type || below == WindowType::None) return;
    if (WindowsManager().Provider().TryGet(below)->Status() == StatusWindow::Open) OnTriggered();
}

void HUDBehavioursHandler::OnScenarioComplete(const Scenario&) {
    if (_behaviour == HUDBehaviourType::Scenario) SetBehaviour(HUDBehaviourType::Default);
}

void HUDBehavioursHandler::OnScenarioPredicted() {
    if (_behaviour == HUDBehaviourType::Default) SetBehaviour(HUDBehaviourType::ScenarioPrediction);
}

// Once the scenario has really started, the end of its prediction changes nothing, so the HUD
// stays hidden.
void HUDBehavioursHandler::OnScenarioUnlikely() {
    if (_behaviour == HUDBehaviourType::ScenarioPrediction) SetBehaviour(HUDBehaviourType::Default);
}

void HUDBehavioursHandler::FromScenario(HUDSignal signal, HUDItem item) {
    if (_behaviour == HUDBehaviourType::Scenario) Raise(signal, item);
}

// In Scenario, listeners get both signals, in this order; otherwise ScenarioShowsItem comes alone.
void HUDBehavioursHandler::Show(HUDItem item) {
    Raise(HUDSignal::ScenarioShowsItem, item);
    FromScenario(HUDSignal::ShowItem, item);
}

}  // namespace game
