#pragma once

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"

namespace game {

// A part of a camera that moves it softly. When it is sent elsewhere on the way, it keeps its speed.
class CameraMoveTo : public Component {
public:
    // The camera is nearly there after three times `smoothTime`, which is in seconds.
    void MoveTo(Vec2 target, float smoothTime);
    void StopMove() { _move.Kill(); }

private:
    Tween _move;
    Vec2 _followVelocity;  // in a second
};

}  // namespace game
