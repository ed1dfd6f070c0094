/*
 * Reaches the engine's shared UI camera, independently of the installed layers.
 */
#include "ui/UILayersManager.h"

#include "engine/render/Camera.h"

namespace game {

Camera& UILayersManager::UICamera() const {
    return Camera::Ui();
}

}  // namespace game
