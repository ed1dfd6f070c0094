/*
 * Hands out the bound canvases by the value of their UILayer, each wrapped in a UICanvasLayer.
 */
#include "ui/UILayers.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<UILayers> components;

void UILayers::Bind(Binder& bind) {
    bind("_generalCanvas", _generalCanvas)("_canvases", _canvases);
}

const UICanvasLayer& UILayers::GetLayer(UILayer layer) {
    // Wrapped once, at the first request, so _canvases must be bound before.
    if (_layers.empty()) {
        for (const Ref<Canvas>& canvas : _canvases)
            _layers.emplace_back(*canvas);
    }
    return _layers.at(size_t(layer));
}

}  // namespace game
