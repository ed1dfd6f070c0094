#pragma once

#include <functional>
#include <memory>

#include "engine/base/Math.h"

namespace engine {

class Painter;
class Texture;

// What `draw` draws within a part of the world, as a picture of its own. It is drawn with `pixelsPerUnit`
// pixels to a unit, and then halved `halved` times: reducing the whole avoids the seams that reduced parts
// would show. The drawn size must be whole and remain so when it is halved.
std::shared_ptr<const Texture> Snapshot(const Rect& area, float pixelsPerUnit, int halved,
                                        const std::function<void(Painter&)>& draw);

}  // namespace engine
