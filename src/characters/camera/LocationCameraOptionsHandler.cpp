/*
 * Gives the main camera its bounds and opening size when a location loads, then hands it to a
 * behaviour that leads it; without a main camera nothing happens.
 */
#include "characters/camera/LocationCameraOptionsHandler.h"

#include <memory>

#include "characters/camera/CameraBehaviour.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "location/view/LocationView.h"

namespace game {

void LocationCameraOptionsHandler::Initialize(const LocationView& view) {
    Camera* camera = Camera::Main();
    if (!camera) return;
    const Renderer& renderer = Engine::Renderer();
    const CameraConfig config{
        .Bounds = view.CameraBounds(),
        .CenterScale = CameraConfig::StartSize(renderer.ScreenSize(), renderer.SafeArea())};
    // Only the opening size takes the percentage: with a CenterScale of 5 and 80 percent the view
    // opens at 4, while a double tap still zooms to 5.
    camera->SetOrthographicSize(config.CenterScale * view.DefaultCameraSizePercent() / 100);
    camera->Object().GetOrAdd<CameraBehaviour>().Initialize(
        std::make_unique<LocationCameraBehaviourHandler>(*camera, config, Managers()));
}

}  // namespace game
