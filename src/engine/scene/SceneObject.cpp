/*
 * Keeps the tree of scene objects: who owns whom, what is active and where things stand in the
 * world. Detach takes an object out of its parent, and Attach puts it into another and brings its
 * placement, rectangle and activity up to date there. UpdateActive carries activity down the tree
 * and runs the hooks. A change of placement only marks the cached world placements below as stale;
 * World computes them again, ancestors first, when somebody asks.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/UiRect.h"

namespace engine {

SceneObject::SceneObject(std::string name) : _name(std::move(name)) {}
SceneObject::~SceneObject() = default;

// A parent without a parent of its own is the root that holds a scene, and callers do not get to
// see it. World and UpdateActive use _parent itself, because the root's placement and activity
// count too.
SceneObject* SceneObject::Parent() const {
    return _parent && !_parent->IsSceneRoot() ? _parent : nullptr;
}

SceneObject& SceneObject::AddChild(std::string name) {
    auto child = std::make_unique<SceneObject>(std::move(name));
    SceneObject& result = *child;
    Attach(std::move(child));
    return result;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    if (_destroyed || (parent && parent->IsChildOf(*this))) return;
    SceneObject& target = parent ? *parent : Engine::Scenes().ActiveRoot();
    // Both are taken before the move, because Attach makes the cached world stale and the sum of
    // depths changes with the parent.
    const Affine world = World();
    const float depth = WorldPosition().Z;
    target.Attach(Detach());
    if (keep == Keep::World) {
        const Affine local = target.World().Inverse() * world;
        _angle = std::atan2(local.X.Y, local.X.X) * 180 / 3.14159265f;
        // A negative determinant means a mirrored object, which an angle cannot express, so the
        // second scale turns negative. X = (-1, 0) and Y = (0, 1) give the angle 180 and the scale
        // (1, -1), which is the same mirror image.
        const float mirror = local.X.X * local.Y.Y - local.X.Y * local.Y.X < 0 ? -1 : 1;
        _scale = {local.X.Length(), local.Y.Length() * mirror};
        SetLocalPosition({local.Origin.X, local.Origin.Y, depth - target.WorldPosition().Z});
    }
}

size_t SceneObject::SiblingIndex() const {
    const auto& siblings = _parent->_children;
    return size_t(std::ranges::find(siblings, this, [](const auto& child) { return child.get(); }) -
                  siblings.begin());
}

void SceneObject::SetSiblingIndex(size_t index) {
    auto& siblings = _parent->_children;
    const size_t from = SiblingIndex();
    // An index past the end means the last place. With A B C D, moving B to 3 shifts C and D
    // forward and gives A C D B; moving D to 1 gives A D B C.
    const size_t to = std::min(index, siblings.size() - 1);
    const auto at = [&](size_t i) { return siblings.begin() + ptrdiff_t(i); };
    if (from < to) std::rotate(at(from), at(from + 1), at(to + 1));
    if (to < from) std::rotate(at(to), at(from), at(from + 1));
    if (from != to && _parent->_rectangle) _parent->_rectangle->MarkLayout();
}

bool SceneObject::IsChildOf(const SceneObject& ancestor) const {
    const SceneObject* object = this;
    while (object && object != &ancestor)
        object = object->_parent;
    return object != nullptr;
}

SceneObject* SceneObject::FindChild(std::string_view name) const {
    const auto found =
        std::ranges::find(_children, name, [](const auto& child) { return std::string_view(child->_name); });
    return found != _children.end() ? found->get() : nullptr;
}

// Searches level by level, so a grandchild wins over a match deeper down, even one under an
// earlier child. Within a level the tree order decides; the object itself is not compared.
SceneObject* SceneObject::FindBelow(std::string_view name) const {
    std::vector<const SceneObject*> level{this};
    while (!level.empty()) {
        std::vector<const SceneObject*> next;
        for (const SceneObject* object : level) {
            for (const auto& child : object->_children) {
                if (child->_name == name) return child.get();
                next.push_back(child.get());
            }
        }
        level = std::move(next);
    }
    return nullptr;
}

SceneObject& SceneObject::Root() {
    SceneObject* object = this;
    while (object->Parent())
        object = object->_parent;
    return *object;
}

void SceneObject::SurviveSceneLoads() {
    Engine::Scenes().SurvivingRoot().Attach(Detach());
}

void SceneObject::SetActive(bool active) {
    if (_activeSelf == active || _destroyed) return;
    _activeSelf = active;
    UpdateActive();
    if (_parent && _parent->_rectangle) _parent->_rectangle->MarkLayout();
}

// Brings this object and everything below it to what their own switches and their ancestors say, then
// calls the hooks: all creations before the first enable. Hooks may change the tree, so the objects are
// gathered first and looked at again before each call.
void SceneObject::UpdateActive() {
    const bool active = _activeSelf && (!_parent || _parent->_active);
    if (active == _active) return;

    std::vector<Ref<SceneObject>> changed;
    const auto change = [&](auto& self, SceneObject& object) -> void {
        object._active = active;
        changed.push_back(&object);
        for (const auto& child : object._children) {
            if (child->_activeSelf && child->_active != active) self(self, *child);
        }
    };
    change(change, *this);

    const auto forEachComponent = [&](auto&& function) {
        for (const Ref<SceneObject>& ref : changed) {
            // The size is read anew each time because a hook may add components. An object that a
            // hook has destroyed or switched back is skipped for the rest of the pass.
            for (size_t i = 0; ref && ref->_active == active && i < ref->_components.size(); ++i) {
                function(*ref->_components[i]);
            }
        }
    };
    if (!active) {
        forEachComponent([](Component& component) { component.Deactivate(); });
        return;
    }
    forEachComponent([](Component& component) {
        if (component._created) return;
        // Set before the call, so that a nested pass started by the hook does not create the
        // component twice. It stays set, so a later activation only enables.
        component._created = true;
        guarded("create", [&] { component.OnCreate(); });
    });
    forEachComponent([](Component& component) { component.Activate(); });
}

void SceneObject::Destroy() {
    if (_destroyed) return;
    // Set first, so that a hook that calls Destroy, SetActive or SetParent on this object changes
    // nothing.
    _destroyed = true;
    if (_active) {
        _activeSelf = false;
        UpdateActive();
    }
    const auto destroy = [](auto& self, SceneObject& object) -> void {
        object._destroyed = true;
        for (size_t i = 0; i < object._components.size(); ++i)
            object._components[i]->Destroy();
        for (size_t i = 0; i < object._children.size(); ++i)
            self(self, *object._children[i]);
        object.Expire();
    };
    destroy(destroy, *this);
    // A scene root has no parent and still belongs to Scenes, whose Remove buries it.
    if (_parent) Engine::Frame().Bury(Detach());
}

void SceneObject::DestroyChildren() {
    // Destroy takes each child out of _children, and its hooks may destroy siblings, so the loop
    // runs over Refs gathered beforehand.
    std::vector<Ref<SceneObject>> children;
    for (const auto& child : _children)
        children.emplace_back(child.get());
    for (const Ref<SceneObject>& child : children) {
        if (child) child->Destroy();
    }
}

void SceneObject::AddComponent(std::unique_ptr<Component> added, uint32_t hooks) {
    if ((hooks & (Component::Layout | Component::Touchable)) && !_rectangle) Add<UiRect>();
    Component& component = *added;
    component._object = this;
    component._hooks = hooks;
    _hooks |= hooks;
    _components.push_back(std::move(added));
    if (hooks & Component::Rectangle) {
        _rectangle = static_cast<UiRect*>(&component);
        _rectangle->ParentChanged();
        for (const auto& child : _children) {
            if (!child->_rectangle) child->Add<UiRect>();
        }
    }
    if ((hooks & Component::Layout) && _rectangle) _rectangle->MarkLayout();
    // On an inactive object creation waits for UpdateActive. Template relies on this to bind a
    // component before its OnCreate.
    if (!_active) return;
    component._created = true;
    guarded("create", [&] { component.OnCreate(); });
    component.Activate();
}

// Hands over ownership: the result must be attached or buried, or the object dies with it. _active
// stays as it was, so that Attach can tell whether the move changes it.
std::unique_ptr<SceneObject> SceneObject::Detach() {
    auto& siblings = _parent->_children;
    const auto place = siblings.begin() + ptrdiff_t(SiblingIndex());
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    if (_parent->_rectangle) _parent->_rectangle->MarkLayout();
    _parent = nullptr;
    return self;
}

void SceneObject::Attach(std::unique_ptr<SceneObject> child) {
    SceneObject& added = *child;
    added._parent = this;
    _children.push_back(std::move(child));
    added.PlacementChanged();
    if (added._rectangle) {
        added._rectangle->ParentChanged();
    } else if (_rectangle) {
        added.Add<UiRect>();
    }
    if (_rectangle) _rectangle->MarkLayout();
    // An object that was active and still is gets the reparent notice. One that the move turned on
    // or off has had its enable or disable hooks instead.
    const bool wasActive = added._active;
    added.UpdateActive();
    if (!wasActive || !added._active) return;
    const auto notify = [](auto& self, SceneObject& object) -> void {
        object.Notify(Component::Reparent, &Component::OnReparent);
        for (const auto& below : object._children)
            self(self, *below);
    };
    notify(notify, added);
}

void SceneObject::Notify(Component::Hook hook, void (Component::*notice)()) {
    if (!_active || !(_hooks & hook)) return;
    for (const auto& component : _components) {
        if (component->_active && (component->_hooks & hook)) {
            guarded("placement", [&] { (component.get()->*notice)(); });
        }
    }
}

void SceneObject::SetLocalPosition(Vec3 position) {
    if (_position == position) return;
    _position = position;
    PlacementChanged();
}

void SceneObject::SetLocalAngle(float degrees) {
    if (_angle == degrees) return;
    _angle = degrees;
    PlacementChanged();
}

void SceneObject::SetLocalScale(Vec2 scale) {
    if (_scale == scale) return;
    _scale = scale;
    PlacementChanged();
}

void SceneObject::PlacementChanged() {
    // When this object is stale, so is everything below it, because World makes the parents valid
    // first; the walk can stop here. Three moves with no call of World in between therefore cause
    // one OnMove at most.
    if (!_worldValid) return;
    _worldValid = false;
    for (const auto& child : _children)
        child->PlacementChanged();
    Notify(Component::Move, &Component::OnMove);
}

const Affine& SceneObject::World() const {
    if (!_worldValid) {
        const Affine local = Affine::From(_position.XY(), _angle, _scale);
        _world = _parent ? _parent->World() * local : local;
        _worldValid = true;
    }
    return _world;
}

Vec3 SceneObject::WorldPosition() const {
    float z = 0;
    for (const SceneObject* object = this; object; object = object->_parent)
        z += object->_position.Z;
    return {World().Origin.X, World().Origin.Y, z};
}

void SceneObject::SetWorldPosition(Vec3 position) {
    // With an unrotated parent at (10, 0, 2) and scale 2, the world position (14, 0, 5) becomes
    // the local (2, 0, 3). Depth is only subtracted, not scaled.
    const Vec3 parent = _parent ? _parent->WorldPosition() : Vec3();
    const Vec2 local = _parent ? _parent->World().Inverse().Apply(position.XY()) : position.XY();
    SetLocalPosition({local.X, local.Y, position.Z - parent.Z});
}

}  // namespace engine
