#pragma once

#include <iterator>

#include "core/Game.h"
#include "engine/base/Random.h"

namespace game {

// Random choices, each with the same chance.
struct Randomizer {
    // An empty value when there is nothing to choose from.
    template <class Items>
    static auto GetRandomElement(const Items& items) -> std::iter_value_t<decltype(std::begin(items))> {
        if (std::empty(items)) return {};
        return *std::next(std::begin(items), Random::Shared().Int(0, int(std::size(items))));
    }

    template <class Items>
    static void Randomize(Items& items) {
        Random::Shared().Shuffle(items);
    }
};

}  // namespace game
