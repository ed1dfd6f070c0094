#pragma once

#include <functional>

#include "core/managers/BaseHandler.h"
#include "engine/base/Math.h"

namespace game {

class LocationView;

// Sets up the camera of each location, and passes on where hints and windows want it to go. Whoever leads the
// camera may ignore that; then `completed` is never called.
class LocationCameraOptionsHandler : public BaseHandler {
public:
    using Completion = const std::function<void()>&;

    using BaseHandler::Initialize;

    // When a location loads.
    void Initialize(const LocationView& view);

    void MoveTo(Vec2 position, float time, Completion completed = nullptr) {
        Move.Invoke(position, time, completed);
    }
    // Zooms to that many times the size that the camera starts with.
    void ZoomTo(float size, float time, Completion completed = nullptr) {
        Zoom.Invoke(size, time, completed);
    }
    void CancelMove() { CancelMoveAction.Invoke(); }

    OneListener<Vec2, float, Completion> Move;
    OneListener<float, float, Completion> Zoom;
    OneListener<> CancelMoveAction;
};

}  // namespace game
