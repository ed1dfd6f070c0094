#pragma once

#include <functional>

#include "characters/camera/CameraMoveBorder.h"

namespace engine {
class PointerEvent;
}

namespace game {

class MapObjectBase;

// Lets a drag move the camera, and the camera glide on when it is let go.
class CameraMoveBase {
public:
    CameraMoveBase(Camera& camera, const CameraConfig& config);

protected:
    // Ends whatever moves the camera: gliding, the way back from a border, somebody's request.
    void Stop();
    void Start();             // a finger takes hold of the map
    void Shift(Vec2 offset);  // drags it
    void Finish();            // lets go of it
    // At the end of every frame: a step of the gliding, and the bounds.
    void Settle();

    Ref<Camera> _camera;
    CameraConfig _config;
    CameraMoveBorder _border;
    bool _moveStarted = false;

private:
    void StartMomentum();
    void StepMomentum();

    Vec2 _step;  // the last one of the drag, then the next one of the gliding
    float _friction = 1;
    bool _glidesX = false, _glidesY = false;
};

// The player's drags on the map, and moves that hints and windows ask for. The drags are reported between
// frames, and take effect with the next one.
class LocationCameraMove : public Tracked, public CameraMoveBase {
public:
    using CameraMoveBase::CameraMoveBase;

    void Move();  // every frame

    void OnDrag(PointerEvent& pointer);
    // An object is dragged: the camera follows when it comes near to the edge of the screen.
    void OnDragMapObject(PointerEvent& pointer, MapObjectBase& object);

    // The player has no say until the camera is there.
    void OnMove(Vec2 position, float time, const std::function<void()>& completed);
    void CancelMove() { _moveSequence.Kill(); }
    void SetCameraPosition(Vec2 position);

private:
    Vec2 _delta;  // of the pointer, in pixels
    Tween _moveSequence;
};

}  // namespace game
