#pragma once

#include <functional>

#include "characters/camera/CameraConfig.h"
#include "engine/base/Ref.h"
#include "engine/tween/Tweens.h"

namespace engine {
class Camera;
struct Touch;
}  // namespace engine

namespace game {

// Whether the finger drags something in a window or out of it, such as a seed, or rests on a button. Another
// finger beside it then has the map to itself.
bool IsOffMap(const Touch& touch);

// Changes how much the camera shows: by two fingers, by the wheel, back to the start by a double tap, and for
// windows that ask for it.
class CameraScale : public Tracked {
public:
    CameraScale(Camera& camera, const CameraConfig& config);

    void Scale();  // every frame

    // Within `time` to that many times the start size. Fingers and wheel have no say until then.
    void OnZoom(float size, float time, const std::function<void()>& completed);

private:
    bool HasDoubleTap();
    float MaxScale() const;
    // Keeps a pinch from ending at one of the limits. True while nobody can pinch.
    bool ReturnToBorder();
    void TweenOrtho(float size);
    void MoveOnScale();
    bool IsOutOfBorder() const;

    Ref<Camera> _camera;
    CameraConfig _config;
    float _zoomSpeed;
    Tween _zoomTween;    // that was asked for
    Tween _returnTween;  // of a pinch or a double tap

    float _lastScale = 0;  // at the last step; 0 before the first
    bool _isTapped = false;
    bool _isOnGround = true;  // all taps of the present series
    float _sinceTap = 0;
};

}  // namespace game
