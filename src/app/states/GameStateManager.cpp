/*
 * Carries the game from one state to another by running an action for the change. A table maps a
 * pair of states to a function that makes the action; ChangeState ends the running action as
 * failed, makes the new one and hands it to the action manager. What the action reports on its way
 * is passed on to this class's own listeners, and the new state is announced once the action has
 * succeeded.
 */
#include "core/states/GameStateManager.h"

#include "app/states/GameStateTransitions.h"
#include "core/actions/ActionManager.h"
#include "core/data/StorageManager.h"
#include "core/log/LogExtension.h"

namespace game {
namespace {

template <class T>
std::shared_ptr<BaseGameStateTransition> Make() {
    return std::make_shared<T>();
}

}  // namespace

GameStateManager::GameStateManager()
    : _statesMap(GameState::Initialization, Make<BaseGameStateTransition>, GameState::Reset,
                 Make<ResetTransition>) {
    _statesMap.Map(GameState::Initialization, GameState::Startup, Make<InitToStartupTransition>);
    _statesMap.Map(GameState::Startup, GameState::Renovation, Make<StartupToRenovationTransition>);
    _statesMap.Map(GameState::Renovation, GameState::Renovation, Make<RenovationReloadTransition>);
    _statesMap.Map(GameState::Renovation, GameState::Restart, Make<RestartTransition>);
}

void GameStateManager::SetCurrent(GameState state) {
    if (!state.ValueEquals(Current())) ChangeState(state);
}

bool GameStateManager::Transitioning() const {
    // A finished action stays in the pointer, so its completion has to be asked for too.
    return _actionState && !_actionState->IsComplete();
}

// Goes straight to ChangeState, since SetCurrent would ignore the state that is already current.
// In Renovation this leads to RenovationReloadTransition.
void GameStateManager::Reload() {
    StorageManager().Flush();
    _onReload.Invoke(Current());
    ChangeState(Current());
}

void GameStateManager::ChangeState(GameState state) {
    if (_disposed) return;  // a late call from before the restart
    // A restart that is about to begin can't be replaced, except by a reset, which does more.
    const bool isRestarting = dynamic_cast<const RestartTransition*>(_actionState.get()) != nullptr;
    // ResetTransition derives from RestartTransition, so a pending reset also holds off everything
    // but another reset.
    if (isRestarting && !state.ValueEquals(GameState::Reset)) return;
    _onStartStateChange.Invoke(state);
    if (_actionState) {
        _actionState->COMPLETE().Remove(on<&GameStateManager::OnTransitionComplete>(this));
        _actionState->Complete(false);
    }
    LogExtension::Info(Format("[GAME STATE] {0} start transition", state.Name()));
    _actionState = _statesMap.Change(state)();
    // The listeners are in place before the action is queued, because
    // StartupToRenovationTransition reports the hidden splash screen from within its Do.
    _actionState->SplashScreenHided().Add(on<&GameStateManager::OnSplashScreenHided>(this));
    _actionState->TransitionActionIsRequired().Add(on<&GameStateManager::OnTransitionActionIsRequired>(this));
    _actionState->COMPLETE().Add(on<&GameStateManager::OnTransitionComplete>(this));
    ActionManager().AddAction(_actionState);
}

void GameStateManager::OnSplashScreenHided() {
    _splashScreenHided.Invoke();
    _afterSplashScreenHided.Invoke();
}

void GameStateManager::OnTransitionActionIsRequired() {
    _transitionActionIsRequired.Invoke(Previous(), Current());
}

void GameStateManager::OnTransitionComplete(bool result) {
    if (!result) return;
    LogExtension::Info(Format("[GAME STATE] {0} end transition", Current().Name()));
    _onStateChanged.Invoke(Current());
}

}  // namespace game
