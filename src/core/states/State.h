#pragma once

#include <initializer_list>
#include <string_view>

#include "core/Game.h"

namespace game {

// A named state. It may have a parent state, and then counts as that one too: a child equals its parent,
// but a parent does not equal its child. So a map must be keyed by Value.
class State {
public:
    constexpr State(std::string_view name, int value, const State* parent = nullptr)
        : _parent(parent), _name(name), _value(value) {}

    constexpr std::string_view Name() const { return _name; }
    constexpr int Value() const { return _value; }
    constexpr const State* Parent() const { return _parent; }

    // Whether this state or one above it is the given one, or one of those.
    constexpr bool Is(const State& state) const {
        return _value == state._value || (_parent && _parent->Is(state));
    }
    constexpr bool Is(std::initializer_list<State> states) const {
        for (const State& state : states) {
            if (Is(state)) return true;
        }
        return false;
    }
    constexpr bool ValueEquals(const State& state) const { return _value == state._value; }

    friend constexpr bool operator==(const State& a, const State& b) { return a.Is(b); }

private:
    const State* _parent;
    std::string_view _name;
    int _value;
};

}  // namespace game
