/*
 * Keeps the button in step with the top score event. A state update may hide it, sets the hint
 * arrow and refreshes the timer, while the one-second tick refreshes the timer alone. Both
 * handlers return early while the button is hidden, so OnShow runs Update to catch up.
 */
#include "windows/hud/HUDTopScore.h"

#include "content/LocalizationKeys.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "ui/TimeFormatManager.h"

namespace game {

static const Components<MainHUDTopScoreMediator> components;

void MainHUDTopScoreMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_timer", _timer)("_hintArrow", _hintArrow);
}

void MainHUDTopScoreMediator::OnMediate() {
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(
        on<&MainHUDTopScoreMediator::UpdateTimer>(this));
    GameEventManager().GameEventTopScoreHandler().OnGameEventStateUpdated().Add(
        on<&MainHUDTopScoreMediator::Update>(this));
}

void MainHUDTopScoreMediator::Update() {
    if (!IsShown()) return;
    const GameEventTopScoreHandler& event = GameEventManager().GameEventTopScoreHandler();
    // Without an event there is nothing to count down, so the arrow and the label are left alone.
    if (event.EventState() == TopScoreEventState::None) return Hide();
    _hintArrow->SetActive(event.NeedToShowHudHint());
    UpdateTimer();
}

void MainHUDTopScoreMediator::UpdateTimer() {
    if (!IsShown()) return;
    const GameEventTopScoreHandler& event = GameEventManager().GameEventTopScoreHandler();
    // Once the event is Complete, a fixed text replaces the countdown.
    _timer->SetText(event.EventState() == TopScoreEventState::Complete
                        ? std::string(LocalizationKeys::UI::TITLE_EVENT_ENDS)
                        : TimeFormatManager().FormatLeft(event.TimeLeftEvent()));
}

void MainHUDTopScoreMediator::OnClick() {
    // The arrow goes with the click itself and doesn't wait for the next state update.
    _hintArrow->SetActive(false);
    GameEventManager().GameEventTopScoreHandler().HudButtonClicked();
}

}  // namespace game
