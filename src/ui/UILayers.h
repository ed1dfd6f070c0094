#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"

namespace game {

// The canvases of the user interface, from back to front.
enum class UILayer {
    NONE = -1,
    LOCATION_SPECIAL_EFFECTS = 0,
    LOCATION = 1,
    WINDOWS_UNDERHUD = 2,
    HUD = 3,
    WINDOWS = 4,
    HUD_FLYING_EFFECT = 5,
    POPUP = 6,
    TOOLTIP = 7,
    OVERLAY = 8,
};

// One canvas, with what the game does to it.
class UICanvasLayer {
public:
    explicit UICanvasLayer(Canvas& canvas) : _canvas(&canvas) {}

    // Puts the object in front of the others on this canvas; its local placement stays as it is.
    void Add(SceneObject& object) const { object.SetParent(&_canvas->Object()); }
    void Add(const Component& component) const { Add(component.Object()); }
    // Whether the object is a direct child of the canvas.
    bool Contains(const SceneObject& object) const { return object.Parent() == &_canvas->Object(); }
    bool Contains(const Component& component) const { return Contains(component.Object()); }
    size_t Count() const { return _canvas->Object().Children().size(); }

    SceneObject& Object() const { return _canvas->Object(); }
    template <class T>
    T* Get() const {
        return _canvas->Object().Get<T>();
    }

    void SetEnabled(bool enabled) const { _canvas->Object().SetActive(enabled); }
    void SetRaycasterEnabled(bool enabled) const { _canvas->TakesTouches = enabled; }
    int GetSortingLayer() const { return _canvas->Order(); }

private:
    Ref<Canvas> _canvas;
};

// Sits on the root of the user interface and holds its canvases. They outlive scene loads.
class UILayers : public Component {
public:
    void Bind(Binder& bind) override;
    void OnCreate() override { Object().SurviveSceneLoads(); }

    const UICanvasLayer& GetLayer(UILayer layer);
    Canvas& GeneralCanvas() const { return *_generalCanvas; }

private:
    Ref<Canvas> _generalCanvas;
    std::vector<Ref<Canvas>> _canvases;  // by the value of their layer
    std::vector<UICanvasLayer> _layers;
};

}  // namespace game
