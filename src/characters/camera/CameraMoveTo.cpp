#include "characters/camera/CameraMoveTo.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"

namespace game {

// The target pulls like a spring that is damped just so much that it doesn't swing back.
void CameraMoveTo::MoveTo(Vec2 target, float smoothTime) {
    const float pull = 2 / smoothTime, end = 5 * smoothTime;
    const Vec2 away = Object().WorldPosition().XY() - target, swing = _followVelocity + away * pull;
    StopMove();
    const auto follow = [=, this](float seconds) {
        const float rest = std::exp(-pull * seconds);
        const Vec2 left = (away + swing * seconds) * rest;
        Object().SetWorldPosition(target + left);
        _followVelocity = swing * rest - left * pull;
    };
    _move = Engine::Tweens().Between(&Object(), 0.f, end, end, follow).With(Ease::Linear).OnEnd([this] {
        _followVelocity = {};
    });
}

}  // namespace game
