#pragma once

#include <functional>
#include <iterator>

#include "core/Game.h"
#include "engine/base/Random.h"

namespace game {

// Random choices.
struct Randomizer {
    // An empty value when there is nothing to choose from.
    template <class Items>
    static auto GetRandomElement(const Items& items) -> std::iter_value_t<decltype(std::begin(items))> {
        if (std::empty(items)) return {};
        return *std::next(std::begin(items), Random::Shared().Int(0, int(std::size(items))));
    }

    // A choice by the weights of the items; null when there are none. The first item has one chance more than
    // its weight says and the last one less, so weights of 100 and more are fair.
    template <class Items, class Weight>
    static auto GetWeightedElement(const Items& items, Weight weight) -> decltype(&*std::begin(items)) {
        int total = 0;
        for (const auto& item : items)
            total += std::invoke(weight, item);
        int left = Random::Shared().Int(0, total);
        for (const auto& item : items) {
            left -= std::invoke(weight, item);
            if (left <= 0) return &item;
        }
        return nullptr;
    }

    template <class Items>
    static void Randomize(Items& items) {
        Random::Shared().Shuffle(items);
    }
};

}  // namespace game
