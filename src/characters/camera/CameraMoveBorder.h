#pragma once

#include "characters/camera/CameraConfig.h"
#include "engine/base/Ref.h"
#include "engine/tween/Tweens.h"

namespace engine {
class Camera;
}

namespace game {

// Keeps the camera's view within the bounds of the location. Near each of them lies a narrow zone: a drag
// ends there, and a view that comes to rest in it eases back out.
class CameraMoveBorder {
public:
    CameraMoveBorder(Camera& camera, const CameraConfig& config);

    // The part of a drag's step that the borders allow.
    Vec2 CalculateResistance(Vec2 offset) const;
    // How much of a fling's speed the borders leave, for x and y: 1 is all of it, and at 0 it stops.
    Vec2 GetResistanceVector() const;
    // Begins to ease out of the zones.
    void CheckBorder();
    // The nearest position at which nothing beyond the bounds is seen.
    Vec2 CalculateRestrictionPosition(Vec2 position) const;
    // The nearest position that doesn't ease back, so that a second tap on a spot hits the same thing.
    Vec2 CalculateRestPosition(Vec2 position) const;
    // Brings the view, whoever leads it, back to where nothing beyond the bounds is seen.
    void Clamp();

private:
    Vec2 Within(Vec2 position, float distance) const;

    // Which borders' zones the view reaches into.
    struct Zones {
        bool Left, Right, Top, Bottom;
    };
    Zones GetZones() const;

    Ref<Camera> _camera;
    CameraConfig _config;
    Tween _returnX, _returnY;
};

}  // namespace game
