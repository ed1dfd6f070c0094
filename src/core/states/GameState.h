#pragma once

#include <span>

#include "core/states/State.h"

namespace game {

// What the whole game is doing; see GameStateManager.
class GameState : public State {
public:
    using State::State;

    static const GameState Initialization;  // the managers boot, the launch begins
    static const GameState Startup;         // the location loads behind the launch screen
    static const GameState Renovation;      // the player plays
    static const GameState Restart;         // everything begins anew
    static const GameState Reset;           // the same, without the player's progress

    static std::span<const GameState> All();
    // Null when no state has the value.
    static const GameState* Find(int value);
};

inline constexpr GameState GameState::Initialization{"INITIALIZATION", 0};
inline constexpr GameState GameState::Startup{"STARTUP", 1};
inline constexpr GameState GameState::Renovation{"RENOVATION", 3};
inline constexpr GameState GameState::Restart{"RESTART", 100};
inline constexpr GameState GameState::Reset{"RESET", 101};

inline std::span<const GameState> GameState::All() {
    static constexpr GameState all[] = {Initialization, Startup, Renovation, Restart, Reset};
    return all;
}

inline const GameState* GameState::Find(int value) {
    for (const GameState& state : All()) {
        if (state.Value() == value) return &state;
    }
    return nullptr;
}

}  // namespace game
