#pragma once

#include <vector>

#include "engine/render/Drawable.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tinted.h"
#include "engine/ui/Layout.h"

namespace engine {

// A plane of the user interface. It shows what is below its object in the order of the tree: a child
// covers its parent, a younger sibling the older one. Canvases cover one another by their order.
//
// A canvas at the top of its tree fills the screen: its rectangle is the smallest that has the screen's
// shape and room for the reference size. One below another canvas is a part of that one, unless it is
// told to have an order of its own.
class Canvas : public Drawable, public DrawSet, public LayoutPart {
public:
    // Sets it for the canvas at the top of the tree, whichever canvas below that is asked.
    void SetReferenceSize(Vec2 size);

    // Whether anything on the canvas can be touched.
    bool TakesTouches = true;

    bool HasOwnOrder() const { return _ownOrder; }
    void SetOwnOrder(bool own);

    // Adds everything at the point of the screen that can be touched, the front-most first.
    static void Raycast(Vec2 screen, std::vector<Ref<SceneObject>>& hits);

    // Lays out now what has changed on any canvas. Happens by itself before each frame is drawn.
    static void UpdateAllLayouts();

    // "order", "ownOrder", "reference": [width, height], "touch"
    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnReparent() override;
    void Draw(Painter& painter) override;
    Rect Bounds() const override;

    // Nothing is to be done: the tree says what there is to draw.
    void Add(Drawable&) override {}
    void Remove(Drawable&) override {}
    void Change(Drawable&) override {}

private:
    bool IsPart() const;
    Canvas& Top() const;
    DrawSet& FindSet() const override;
    void Fit();

    Vec2 _referenceSize{2732, 1536};
    bool _ownOrder = false;
};

// The base of components that affect everything below their object: CanvasGroup and Mask.
class CanvasScope : public Component {};

// Fades and switches everything below its object together.
class CanvasGroup : public CanvasScope, public Tinted {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }  // an invisible group can still be touched

    // Whether the controls react. Those that don't still catch touches.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);

    bool TakesTouches = true;  // off: touches go through

    Color GetTint() const override { return {1, 1, 1, _alpha}; }
    void SetTint(Color tint) override { _alpha = tint.A; }

    void Bind(Binder& bind) override;  // "alpha", "interactable", "touch"

private:
    float _alpha = 1;
    bool _interactable = true;
};

// What is below its object is seen, and touched, only within its rectangle.
class Mask : public CanvasScope {};

}  // namespace engine
