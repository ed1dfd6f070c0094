/*
 * Lets the pointer drag and zoom the main camera over the loaded location. Initialize sets the
 * starting size and hands a handler to the camera's CameraBehaviour. From then on FrameUpdate
 * polls the buttons and the pointer for dragging, while zooming comes through the scroll event of
 * the tilemap input.
 */
#include "editor/location/LocationCamera.h"

#include <algorithm>
#include <memory>

#include "characters/camera/CameraBehaviour.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LocationInput.h"
#include "editor/location/LocationManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "location/view/LocationView.h"

namespace editor {
namespace {

class EditorCameraBehaviourHandler : public Tracked, public CameraBehaviourHandler, private CameraMoveBase {
public:
    EditorCameraBehaviourHandler(Camera& camera, const CameraConfig& config, LocationInput& input,
                                 ManagersHub& hub)
        : CameraMoveBase(camera, config), _input(input.Tilemap()), _hub(hub) {
        input.Tilemap().Scroll.Add(on<&EditorCameraBehaviourHandler::OnScroll>(this));
    }

    void FrameUpdate() override {
        const Vec2 pointer = Engine::Input().PointerPosition();
        // The pointer is followed even while nothing is held; otherwise a new drag would begin
        // with a jump from where the last one ended.
        const Vec2 delta = pointer - std::exchange(_pointer, pointer);
        const bool isHeld = IsHeld();
        // A drag can start only over the map, but once started it goes on outside it until the
        // button is released.
        if (!isHeld && _moveStarted) {
            Finish();
        } else if (isHeld && !_moveStarted && _input.IsOver()) {
            Start();
        }
        if (isHeld && _moveStarted) {
            // World units per screen pixel. With a view 10 units high on 1000 pixels, a drag of 50
            // pixels passes -0.5 to Shift: the camera goes against the pointer, so the ground
            // seems to follow it.
            const float perPixel = _camera->View().Height / float(Engine::Renderer().ScreenSize().Y);
            Shift(delta * -perPixel);
        }
        Settle();
    }

private:
    bool IsHeld() const {
        const Input& input = Engine::Input();
        if (input.IsHeld(Key::MiddleMouse)) return true;  // this stands for the right button, too
        const LocationZonesState zones = _hub.Location().Zones()->State().Current();
        // In the other zone states a left drag paints, so it must not move the camera as well. The
        // middle button has been answered above and works in all of them.
        const bool paints = zones != LocationZonesState::Navigate && zones != LocationZonesState::Triggers;
        return _input.IsDragging() && !paints;
    }

    // Zooms so that what is under the pointer stays there.
    void OnScroll(float notches, Vec2 screen) {
        // Taken before the size changes, to be compared with the same screen point afterwards. If
        // it was at x = 4 and reads 3 after zooming, the camera moves by 1 and it reads 4 again.
        // At a zoom limit the size stays, both readings agree and the camera doesn't move.
        const Vec2 before = _camera->ScreenToWorld(screen);
        const float size = _camera->OrthographicSize() - notches * _config.ZoomSpeed;
        _camera->SetOrthographicSize(std::clamp(size, _config.MinScale(), _config.MaxScale()));
        SceneObject& object = _camera->Object();
        object.SetWorldPosition(object.WorldPosition() + (before - _camera->ScreenToWorld(screen)));
    }

    LocationTilemapInput& _input;
    ManagersHub& _hub;
    Vec2 _pointer;
};

}  // namespace

void LocationCamera::Initialize(const game::LocationView& view, LocationInput& input, ManagersHub& hub) {
    Camera& camera = *Camera::Main();
    const Renderer& renderer = Engine::Renderer();
    const CameraConfig config{
        .Bounds = view.CameraBounds(),
        .CenterScale = CameraConfig::StartSize(renderer.ScreenSize(), renderer.SafeArea())};
    camera.SetOrthographicSize(config.CenterScale);
    // The main camera may still have the behaviour from an earlier location; then it is used again
    // with a new handler for this view and input.
    camera.Object().GetOrAdd<CameraBehaviour>().Initialize(
        std::make_unique<EditorCameraBehaviourHandler>(camera, config, input, hub));
}

}  // namespace editor
