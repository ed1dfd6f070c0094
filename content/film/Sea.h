#pragma once

#include <cstdint>
#include <span>

#include "engine/base/Math.h"

namespace film {

using engine::Vec2;
using engine::Vec3;

// Where a scene at sea is watched from. Lengths are in metres: x to the right, y up from the calm sea, z
// ahead.
struct Eye {
    static constexpr int Width = 1280, Height = 720;  // of what is painted, in pixels
    static constexpr float Horizon = 310;             // from its upper edge
    static constexpr float Zoom = 900;                // pixels of a metre that is one metre away

    Vec3 At;

    // In pixels from the upper left corner, y down.
    Vec2 See(Vec3 point) const {
        const Vec3 way = point - At;
        return {Width / 2.f + way.X / way.Z * Zoom, Horizon - way.Y / way.Z * Zoom};
    }
};

// What lights clouds and water.
struct Night {
    float Flash = 0;  // lightning, up to 1
    Vec2 FlashAt;     // in pixels
    Vec2 Boat;        // x and z; it has a lantern
};

// The sea in a storm: waves of all lengths run before the wind and break. This is how high it is somewhere.
float SeaHeight(float x, float z, float time);

// Paints it in rows of RGBA pixels, transparent above the horizon; and again only what is nearer than the
// boat, to be laid over that.
void PaintSea(const Eye& eye, const Night& night, float time, std::span<uint32_t> whole,
              std::span<uint32_t> beforeBoat);

}  // namespace film
