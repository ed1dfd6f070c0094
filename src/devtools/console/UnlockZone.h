#pragma once

#include "core/Game.h"
#include "engine/base/Math.h"

namespace game {

// The places on the screen that an access code is made of.
enum class UnlockZoneType {
    None,  // the lower left corner; a tap there counts for the step after it, too
    TopLeft,
    TopCenter,
    TopRight,
    CenterLeft,
    CenterCenter,
    CenterRight,
    BottomLeft,
    BottomCenter,
    BottomRight
};

struct UnlockZone {
    // As fractions of the screen from its lower left corner, by type.
    static constexpr Vec2 Zones[] = {{0, 0},       {0, 1},    {0.5f, 1}, {1, 1},    {0, 0.5f},
                                     {0.5f, 0.5f}, {1, 0.5f}, {0, 0},    {0.5f, 0}, {1, 0}};
};

}  // namespace game
