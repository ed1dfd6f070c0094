#pragma once

#include <memory>

#include "core/managers/BaseManager.h"
#include "core/states/GameState.h"
#include "core/states/GameStateMapper.h"

namespace game {

class BaseGameStateTransition;

// Leads the game through its states: start-up, play, restart and reset. Each change from one to another is a
// transition, an action that does the work.
class GameStateManager : public BaseManager {
public:
    GameStateManager();

    const GameState& Current() const { return _statesMap.CurrentState(); }
    const GameState& Previous() const { return _statesMap.PrevState(); }
    // Starts the change; asking for the present state does nothing.
    void SetCurrent(GameState state);
    bool Transitioning() const;
    // Enters the present state anew: after a change of language or location.
    void Reload();

    // --- in the order of a change ---

    Listeners<GameState>& ON_RELOAD() { return _onReload; }
    Listeners<GameState>& START_STATE_CHANGE() { return _onStartStateChange; }               // to this state
    Listeners<GameState, GameState>& ON_TRANSITION() { return _statesMap.ON_TRANSITION(); }  // from, to
    // The scene is there, and the location must be loaded into it.
    Listeners<GameState, GameState>& TRANSITION_ACTION_IS_REQUIRED() { return _transitionActionIsRequired; }
    // The change is done; tells the state that holds now.
    Listeners<GameState>& STATE_CHANGED() { return _onStateChanged; }
    Listeners<>& SPLASH_SCREEN_HIDED() { return _splashScreenHided; }
    Listeners<>& AFTER_SPLASH_SCREEN_HIDED() { return _afterSplashScreenHided; }

    void OnDispose() override { _disposed = true; }

private:
    using Transition = std::shared_ptr<BaseGameStateTransition> (*)();

    void ChangeState(GameState state);
    void OnSplashScreenHided();
    void OnTransitionActionIsRequired();
    void OnTransitionComplete(bool result);

    GameStateMapper<GameState, Transition> _statesMap;
    std::shared_ptr<BaseGameStateTransition> _actionState;  // of the last change
    bool _disposed = false;

    OneListener<GameState> _onReload;
    OneListener<GameState> _onStartStateChange;
    OneListener<GameState, GameState> _transitionActionIsRequired;
    OneListener<GameState> _onStateChanged;
    OneListener<> _splashScreenHided;
    OneListener<> _afterSplashScreenHided;
};

}  // namespace game
