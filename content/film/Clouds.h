#pragma once

#include <cstdint>
#include <span>

#include "content/film/Sea.h"

namespace film {

// Paints the sky of a storm down to the horizon, in rows of RGBA pixels. Its clouds roll, and lightning
// shines through them from within.
void PaintClouds(const Night& night, float time, std::span<uint32_t> pixels);

}  // namespace film
