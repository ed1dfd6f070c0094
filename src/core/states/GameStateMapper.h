#pragma once

#include <map>
#include <optional>
#include <utility>

#include "core/events/OneListener.h"
#include "core/log/Log.h"

namespace game {

// Knows the present state and which transition leads from one state to another.
template <class TState, class TTransition>
class GameStateMapper {
public:
    // The restart state can be asked for in any state, and never becomes the present one.
    GameStateMapper(TState startState, TTransition defaultTransition,
                    std::optional<TState> restartState = std::nullopt, TTransition restartTransition = {})
        : _currentState(startState),
          _prevState(startState),
          _restartState(restartState),
          _defaultTransition(defaultTransition),
          _restartTransition(restartTransition) {}

    Listeners<TState, TState>& ON_TRANSITION() { return _onTransition; }
    const TState& CurrentState() const { return _currentState; }
    const TState& PrevState() const { return _prevState; }

    void Map(const TState& from, const TState& to, TTransition transition) {
        _statesMap.insert_or_assign({from.Value(), to.Value()}, transition);
    }

    // Changes to the state, if there is a way to it, and gives the transition that does the work.
    TTransition Change(const TState& to) {
        const auto found = _statesMap.find({_currentState.Value(), to.Value()});
        if (found != _statesMap.end()) {
            _prevState = std::exchange(_currentState, to);
            _onTransition.Invoke(_prevState, _currentState);
            return found->second;
        }
        if (_restartState && to.ValueEquals(*_restartState)) return _restartTransition;
        MVC::Log::Error(Channel::Exceptions,
                        "Attempted for unhandled state transition. From state : {0}. To state : {1}.",
                        _currentState.Name(), to.Name());
        return _defaultTransition;
    }

private:
    TState _currentState;
    TState _prevState;
    std::optional<TState> _restartState;
    TTransition _defaultTransition;
    TTransition _restartTransition;
    std::map<std::pair<int, int>, TTransition> _statesMap;  // by the states' values
    OneListener<TState, TState> _onTransition;
};

}  // namespace game
