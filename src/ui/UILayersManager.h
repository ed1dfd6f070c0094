#pragma once

#include "core/managers/BaseManager.h"
#include "ui/UILayers.h"

namespace engine {
class Camera;
}

namespace game {

// Gives everybody the canvas that their part of the user interface belongs on.
class UILayersManager : public BaseManager {
public:
    // Takes the canvases of the start scene; once per boot, before the managers are initialised.
    void Install(const Ref<UILayers>& layers) { _uiLayers = layers; }

    const UICanvasLayer& GetLayer(UILayer layer) const { return _uiLayers->GetLayer(layer); }
    Canvas& GeneralCanvas() const { return _uiLayers->GeneralCanvas(); }
    Camera& UICamera() const;

private:
    Ref<UILayers> _uiLayers;
};

}  // namespace game
