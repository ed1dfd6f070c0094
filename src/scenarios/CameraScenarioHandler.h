#pragma once

#include <functional>

#include "core/managers/BaseHandler.h"
#include "core/types/CharacterType.h"
#include "engine/base/Math.h"

namespace game {

// What scenarios want of the location's camera. The camera listens, and reports when a move or a zoom is
// done.
class CameraScenarioHandler : public BaseHandler {
public:
    using Completion = const std::function<void()>&;

    OneListener<Vec2, float, Completion> Move;   // to a point of the world, within so many seconds
    OneListener<float, float, Completion> Zoom;  // to so many percent of the start size
    OneListener<CharacterType> Follow;
    OneListener<> Unfollow;
    OneListener<> Free;     // the player may lead the camera
    OneListener<> FreeEnd;  // the scenario takes it back
};

}  // namespace game
