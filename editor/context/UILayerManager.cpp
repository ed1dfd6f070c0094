/*
 * Keeps the scene's canvases by layer, so that others can hang their objects below the right one,
 * and passes messages to the notice line. Install has to come before the rest, as it supplies the
 * canvases, scene and notice.
 */
#include "editor/context/UILayerManager.h"

#include "editor/ui/Notice.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<UICanvasLayer, UILayerView> components;

void UICanvasLayer::Bind(Binder& bind) {
    bind("layer", _layer, {"HUD", "Windows"});
}

void UILayerView::Bind(Binder& bind) {
    bind("layers", _layers)("notice", _notice);
}

void UILayerManager::Install(const UILayerView& view) {
    // If two canvases name the same layer, the first one listed stays, since emplace doesn't
    // replace.
    for (const Ref<UICanvasLayer>& layer : view.Layers())
        _layers.emplace(layer->Layer(), &layer->Object());
    _scene = &view.Object();
    _notice = view.GetNotice();
}

SceneObject* UILayerManager::Get(UILayer layer) const {
    const auto found = _layers.find(layer);
    if (found != _layers.end()) return found->second.Get();
    Console::Warning(Format("Layer {0} not found!", NameOf(layer)));
    return nullptr;
}

void UILayerManager::Add(UILayer layer, SceneObject& object) const {
    // Without such a canvas the object keeps the parent it has.
    if (SceneObject* canvas = Get(layer)) object.SetParent(canvas);
}

Camera& UILayerManager::UICamera() const {
    return Camera::Ui();
}

void UILayerManager::Tell(std::string_view text) const {
    if (_notice) _notice->Tell(text);
}

}  // namespace editor
