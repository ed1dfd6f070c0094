#pragma once

#include <map>
#include <vector>

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"
#include "engine/ui/Canvas.h"

namespace engine {
class Camera;
}

namespace editor {

class Notice;

// A canvas of the editor. "layer": "HUD" or "Windows"
class UICanvasLayer : public Component {
public:
    UILayer Layer() const { return _layer; }

    void Bind(Binder& bind) override;

private:
    UILayer _layer = UILayer::HUD;
};

// The canvases of the editor's scene, and the line that tells the designer what happens.
class UILayerView : public Component {
public:
    const std::vector<Ref<UICanvasLayer>>& Layers() const { return _layers; }
    const Ref<Notice>& GetNotice() const { return _notice; }

    void Bind(Binder& bind) override;

private:
    std::vector<Ref<UICanvasLayer>> _layers;
    Ref<Notice> _notice;
};

class UILayerManager : public Manager {
public:
    void Install(const UILayerView& view);

    SceneObject* Get(UILayer layer) const;  // null, and a warning, when the scene has none
    void Add(UILayer layer, SceneObject& object) const;
    Camera& UICamera() const;
    SceneObject& Scene() const { return *_scene; }
    // Says something to the designer. Errors in the console show by themselves.
    void Tell(std::string_view text) const;

private:
    std::map<UILayer, Ref<SceneObject>> _layers;
    Ref<SceneObject> _scene;
    Ref<Notice> _notice;
};

}  // namespace editor
