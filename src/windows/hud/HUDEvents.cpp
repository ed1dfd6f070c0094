/*
 * Drives the HUD button of a timed event from callbacks of the event's task data. A state change
 * hides or redraws it, progress and completion redraw it, and the tick rewrites just the time
 * left. The finished-task flag lives here: completion sets it, a tap clears it, and Refresh
 * combines it with the free spins to decide on the mark.
 */
#include "windows/hud/HUDEvents.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "ui/HUDManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/hud/HUDBehavioursHandler.h"

namespace game {

static const Components<MainHUDGameEventTaskMediator> components;

void MainHUDGameEventTaskMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_timerHandler", _timerHandler)("_timerText", _timerText)("_indicatorHandler", _indicatorHandler);
}

void MainHUDGameEventTaskMediator::OnMediate() {
    using This = MainHUDGameEventTaskMediator;
    GameEventTaskDataHandler& event = GameEventManager().GameEventTaskDataHandler();
    event.OnSecondTickCallback().Add(on<&This::OnSecondTick>(this));
    event.OnGameEventStateUpdated().Add(on<&This::UpdateHudElement>(this));
    event.OnProgressUpdated().Add(on<&This::Refresh>(this));
    event.OnTaskCompleted().Add(on<&This::OnTaskCompleted>(this));
}

void MainHUDGameEventTaskMediator::Refresh() {
    const GameEventTaskDataHandler& event = GameEventManager().GameEventTaskDataHandler();
    _indicatorHandler->SetActive(event.FreeSpinsCount() > 0 || _isTaskCompleted);
    _timerHandler->SetActive(event.IsEventActive());
    OnSecondTick();
}

void MainHUDGameEventTaskMediator::UpdateHudElement(GameEventTaskState state) {
    // Refresh fills in the contents but does not bring a hidden button back, so CheckAppearance
    // follows in both branches.
    if (state == GameEventTaskState::None) {
        Hide();
    } else {
        Refresh();
    }
    HUDManager().Behaviours().CheckAppearance();
}

void MainHUDGameEventTaskMediator::OnSecondTick() {
    const int left = GameEventManager().GameEventTaskDataHandler().TimeLeftEvent();
    _timerText->SetText(TimeFormatManager().FormatLeft(left));
}

void MainHUDGameEventTaskMediator::OnTaskCompleted() {
    _isTaskCompleted = true;
    Refresh();
}

void MainHUDGameEventTaskMediator::OnClick() {
    // Cleared before Refresh so that this tap puts the mark out, unless spins are left: with 2
    // free spins it stays lit.
    _isTaskCompleted = false;
    Refresh();
    GameEventManager().GameEventTaskDataHandler().OpenEventWindow();
}

}  // namespace game
