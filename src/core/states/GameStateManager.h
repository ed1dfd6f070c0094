#pragma once

#include "core/managers/BaseManager.h"
#include "core/states/GameState.h"

namespace game {

// Start-up, play, restart and reset: the states of the game and the ways between them.
class GameStateManager : public BaseManager {
public:
    const GameState& Current() const { return _current; }
    bool Transitioning() const { return false; }
    void SetCurrent(GameState state);

    Listeners<GameState>& START_STATE_CHANGE() {
        return _onStartStateChange;
    }  // to a state that was asked for
    Listeners<GameState, GameState>& ON_TRANSITION() { return _onTransition; }  // from, to
    Listeners<GameState>& STATE_CHANGED() { return _onStateChanged; }
    // What had covered the change is gone.
    Listeners<>& AFTER_SPLASH_SCREEN_HIDED() { return _afterSplashScreenHided; }

private:
    GameState _current = GameState::Initialization;
    OneListener<GameState> _onStartStateChange;
    OneListener<GameState, GameState> _onTransition;
    OneListener<GameState> _onStateChanged;
    OneListener<> _afterSplashScreenHided;
};

}  // namespace game
