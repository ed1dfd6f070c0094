/*
 * Tells listeners of a press of Escape, but only while the Renovation state is current, support is
 * closed and no scenario is active. The key is looked at on each timer tick.
 */
#include "ui/BackButtonManager.h"

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "profile/SupportManager.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

void BackButtonManager::Initialize() {
    BaseManager::Initialize();
    Subscribe(GlobalTimersManagers().TimerManager().TICK(), on<&BackButtonManager::CheckClick>(this));
    Subscribe(GameStateManager().ON_TRANSITION(), on<&BackButtonManager::OnTransition>(this));
}

bool BackButtonManager::IsBackButtonAvailable() const {
    return _isEnable && GameStateManager().Current() == GameState::Renovation && !SupportManager().IsOpen() &&
           !Scenarios().Director().IsAnyActiveScenarioExist();
}

void BackButtonManager::CheckClick() {
    if (Engine::Input().WentDown(Key::Escape) && IsBackButtonAvailable()) _clickListener.Invoke();
}

// Reaching Renovation switches the button on; going to another state leaves the flag alone, as
// IsBackButtonAvailable checks the current state itself.
void BackButtonManager::OnTransition(GameState, GameState to) {
    if (to == GameState::Renovation) _isEnable = true;
}

}  // namespace game
