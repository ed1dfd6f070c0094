/*
 * Draws the trees of objects below canvases and finds what lies under a touch. Canvases that stand
 * for themselves are in the renderer's Ui set, and each of them walks its own tree; one that is
 * part of another is covered by that one's walk. Drawing goes from parent to children in order,
 * and the raycast goes the opposite way, so that hits come front first. Both walks leave out
 * children that stand apart, since the set reaches those by itself. Fit ties the size of a canvas
 * to the view of the UI camera.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/input/PointerEvent.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawBuffer.h"
#include "engine/render/Painter.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

// The hook is tested first, which spares the search for the component on objects that do not have
// it.
template <class T>
T* Active(const SceneObject& object, Component::Hook hook) {
    T* found = object.Has(hook) ? object.Get<T>() : nullptr;
    return found && found->IsActive() ? found : nullptr;
}

// Whether the object is the top of a canvas that has its place among the canvases, not in the tree.
bool StandsApart(const SceneObject& object) {
    const Canvas* canvas = Active<Canvas>(object, Component::Sorts);
    return canvas && canvas->HasOwnOrder();
}

// With a buffer, each child is left out until all of it can be drawn.
void DrawTree(const SceneObject& object, Painter& painter, Rect visible, DrawBuffer* whole = nullptr) {
    const auto* group = Active<CanvasGroup>(object, Component::Scope);
    const auto* mask = Active<Mask>(object, Component::Scope);
    // Leaves before anything is pushed, so pushes and pops stay in pairs. Everything below goes
    // undrawn as well.
    if (group && group->Alpha() <= 0) return;
    if (group) painter.PushAlpha(group->Alpha());

    bool sorted = false;  // by a sorting group, which draws what is below it
    for (const auto& component : object.Components()) {
        if (!component->Has(Component::Drawn) || !component->IsActive()) continue;
        auto& drawable = static_cast<Drawable&>(*component);
        if (component->Has(Component::Sorts)) {
            // Canvas::Draw itself calls this function, so drawing the canvas from here would never
            // come to an end.
            if (dynamic_cast<Canvas*>(component.get())) continue;
            sorted = true;
        }
        // Only the object's own drawing depends on this; children may reach beyond their parent
        // and are still visited.
        if (drawable.Bounds().Overlaps(visible)) {
            // With the guard, a component that throws does not keep the others from being drawn,
            // nor the clip and alpha below from being popped.
            guarded("drawing", [&] { drawable.Draw(painter); });
        }
    }
    if (!sorted) {
        // The mask acts on the children alone, as the object's own components are already drawn.
        // Narrowing `visible` along with the clip spares drawing what would be cut off.
        if (mask) {
            painter.PushClip(object.World(), object.Rectangle()->Area());
            visible = visible.Intersection(object.World().Around(object.Rectangle()->Area()));
        }
        for (const auto& child : object.Children()) {
            if (!child->IsActive() || StandsApart(*child)) continue;
            // The buffer is not passed on, so only the canvas's direct children are held back as
            // wholes, each with its entire tree.
            const auto draw = [&] { DrawTree(*child, painter, visible); };
            if (whole) {
                whole->DrawWhole(child.get(), draw);
            } else {
                draw();
            }
        }
        if (mask) painter.PopClip();
    }
    if (group) painter.PopAlpha();
}

bool Contains(const SceneObject& object, Vec2 world) {
    return object.Rectangle() && object.Rectangle()->Area().Contains(object.ToLocal(world));
}

bool CanBeTouched(const SceneObject& object) {
    const auto* canvas = Active<Canvas>(object, Component::Sorts);
    const auto* group = Active<CanvasGroup>(object, Component::Scope);
    // A missing or inactive canvas or group does not stand in the way.
    return (!canvas || canvas->TakesTouches) && (!group || group->TakesTouches);
}

void RaycastTree(const SceneObject& object, Vec2 world, std::vector<Ref<SceneObject>>& hits) {
    if (!CanBeTouched(object) || !object.World().HasArea()) return;
    // A pressed button shrinks, but is hit as before: it must not slip from under a finger at its rim.
    if (const auto* control =
            Active<Control>(object, Component::Hook(Component::Pointer << int(PointerKind::Down))))
        world = object.ToWorld(object.ToLocal(world) * control->Give());
    // Uses the point as adjusted for a pressed control, and so do the children below.
    if (Active<Mask>(object, Component::Scope) && !Contains(object, world)) return;
    const auto& children = object.Children();
    // Children are drawn over their parent and later ones over earlier ones, so the last child is
    // asked first and the object itself at the end.
    for (size_t i = children.size(); i-- > 0;) {
        if (children[i]->IsActive() && !StandsApart(*children[i])) RaycastTree(*children[i], world, hits);
    }
    if (!object.Has(Component::Touchable)) return;
    // However many areas of the object contain the point, it is added just once.
    const bool hit = std::ranges::any_of(object.Components(), [&](const auto& component) {
        if (!component->Has(Component::Touchable) || !component->IsActive()) return false;
        const auto& area = static_cast<const TouchArea&>(*component);
        return area.TakesTouches && area.Contains(object.ToLocal(world));
    });
    if (hit) hits.emplace_back(&object);
}

}  // namespace

void Canvas::Bind(Binder& bind) {
    Drawable::Bind(bind);
    bind("ownOrder", _ownOrder)("reference", _referenceSize)("touch", TakesTouches);
}

void Canvas::SetReferenceSize(Vec2 size) {
    // The size applies to the outermost canvas, whichever one below it was asked. An inactive one
    // gets fitted when it is enabled.
    Canvas& top = Top();
    if (top._referenceSize == size) return;
    top._referenceSize = size;
    if (top.IsActive()) top.Fit();
}

void Canvas::SetOwnOrder(bool own) {
    _ownOrder = own;
    // The flag changes what FindSet answers, just as a new parent can. The base method is called
    // because the size does not depend on the order and needs no Fit.
    if (IsActive()) Drawable::OnReparent();
}

bool Canvas::IsPart() const {
    return !_ownOrder && Object().Parent() && Object().Parent()->GetInParents<Canvas>();
}

Canvas& Canvas::Top() const {
    const Canvas* top = this;
    // Goes on to the root, so the last canvas found is the outermost; without any above, it is
    // this one.
    for (const SceneObject* object = Object().Parent(); object; object = object->Parent()) {
        if (const auto* canvas = object->Get<Canvas>()) top = canvas;
    }
    return const_cast<Canvas&>(*top);
}

DrawSet& Canvas::FindSet() const {
    // A canvas that is a part of another is drawn with that one's tree; it is in no list.
    if (IsPart()) return const_cast<Canvas&>(*this);
    return Engine::Renderer().Ui();
}

void Canvas::OnEnable() {
    Drawable::OnEnable();
    Fit();
    Engine::Renderer().RESIZED.Add(on<&Canvas::Fit>(this));
}

void Canvas::OnDisable() {
    Drawable::OnDisable();
    Engine::Renderer().RESIZED.Remove(on<&Canvas::Fit>(this));
}

void Canvas::OnReparent() {
    Drawable::OnReparent();
    Fit();
}

void Canvas::Fit() {
    // Inside a parent with a rectangle, the canvas keeps the size and place it was given.
    if (Object().Parent() && Object().Parent()->Rectangle()) return;
    const Rect view = Camera::Ui().View();
    // Units of the canvas for one of the world.
    const float scale = std::max(_referenceSize.X / view.Width, _referenceSize.Y / view.Height);
    // For a reference of 1080 by 1920 and a view of 9 by 20, the scale is the larger of 120 and
    // 96. The canvas becomes 1080 by 2400 units, so the reference size fits in both directions,
    // and is shrunk by 120 to fill the view.
    Object().Rectangle()->SetSize(view.Size() * scale);
    Object().SetLocalScale({1 / scale, 1 / scale});
    Object().SetWorldPosition(view.Center());
}

Rect Canvas::Bounds() const {
    return Camera::Ui().View();
}

void Canvas::Draw(Painter& painter) {
    // The alphas of groups above count for a canvas with an order of its own, too.
    int alphas = 0;
    // Starts at the parent, since DrawTree pushes the alpha of a group on the object itself.
    for (const SceneObject* object = Object().Parent(); object; object = object->Parent()) {
        if (const auto* group = Active<CanvasGroup>(*object, Scope)) {
            painter.PushAlpha(group->Alpha());
            ++alphas;
        }
    }
    // If the painter is no DrawBuffer, the cast gives null and the children are drawn directly.
    DrawTree(Object(), painter, painter.View(), dynamic_cast<DrawBuffer*>(&painter));
    while (alphas-- > 0)
        painter.PopAlpha();
}

void Canvas::Raycast(Vec2 screen, std::vector<Ref<SceneObject>>& hits) {
    const Vec2 world = Camera::Ui().ScreenToWorld(screen);
    Engine::Renderer().Ui().VisitFromFront([&](Drawable& drawable) {
        // A canvas with an order of its own still obeys what is above it: the walk reaches null
        // only if every ancestor lets touches through.
        const SceneObject* above = drawable.Object().Parent();
        while (above && CanBeTouched(*above))
            above = above->Parent();
        if (!above) RaycastTree(drawable.Object(), world, hits);
    });
}

void Canvas::UpdateAllLayouts() {
    Engine::Renderer().Ui().VisitFromFront(
        [](Drawable& drawable) { drawable.Object().Rectangle()->UpdateLayout(); });
}

void CanvasGroup::Bind(Binder& bind) {
    bind("alpha", _alpha)("interactable", _interactable)("touch", TakesTouches);
}

void CanvasGroup::SetInteractable(bool interactable) {
    // An unchanged value spares the walk through all controls below, which otherwise have to renew
    // their look.
    if (_interactable == interactable) return;
    _interactable = interactable;
    for (Control* control : Object().GetAllInChildren<Control>())
        control->UpdateLook();
}

}  // namespace engine
