/*
 * Moves the game from one state to the next and tells the listeners before, during and after the
 * change.
 */
#include "core/states/GameStateManager.h"

#include <algorithm>
#include <utility>

#include "core/log/Log.h"

namespace game {
namespace {

// Pairs of from and to, valid in that direction only.
constexpr std::pair<GameState, GameState> Changes[] = {
    {GameState::Initialization, GameState::Startup},
    {GameState::Startup, GameState::Renovation},
    {GameState::Renovation, GameState::Restart},
};

}  // namespace

void GameStateManager::SetCurrent(GameState state) {
    if (state == _current) return;
    // Listeners get the coming state while `_current` is still the old one.
    _onStartStateChange.Invoke(state);
    if (std::ranges::find(Changes, std::pair(_current, state)) != std::end(Changes)) {
        // `_current` is already the new state when these listeners run.
        _onTransition.Invoke(std::exchange(_current, state), state);
    } else if (state != GameState::Reset) {
        MVC::Log::Error(Channel::Exceptions,
                        "Attempted for unhandled state transition. From state : {0}. To state : {1}.",
                        _current.Name(), state.Name());
    }
    _onStateChanged.Invoke(_current);
}

}  // namespace game
