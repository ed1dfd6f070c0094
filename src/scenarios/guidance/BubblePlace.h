#pragma once

#include <vector>

#include "core/managers/ManagersBinder.h"
#include "engine/base/Math.h"

namespace game {

// Finds room for a bubble: where it covers nothing that a lesson points at, and as little as can be of what
// the player reads or presses. All is in the world of the user interface.
class BubblePlace {
public:
    // Looks at what is on the screen now.
    explicit BubblePlace(const ManagersGetters& game);

    // The middle of the best place for a bubble of this size, preferably near `wish`. A bubble that stands at
    // `now` stays there unless another place is clearly better.
    Vec2 Find(Vec2 size, Vec2 wish, Vec2 now) const;

private:
    struct Sight {
        Rect Place;
        float Worth;
    };

    void Add(const Rect& place, float worth);
    float Cost(Vec2 middle, Vec2 size, Vec2 wish) const;

    Rect _screen;
    std::vector<Sight> _sights;
};

}  // namespace game
