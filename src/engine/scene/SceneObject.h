#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace engine {

class UiRect;

// Whether an object that gets another parent keeps its placement within the parent or in the world.
enum class Keep { Local, World };

// A node of the scene: a name, a placement, children, and the components that make it something. Owned
// by its parent; everybody else refers to it by Ref.
class SceneObject final : public Tracked {
public:
    explicit SceneObject(std::string name);
    ~SceneObject() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    // --- the tree ---

    // Null for an object that stands at the root of its scene.
    SceneObject* Parent() const;
    std::span<const std::unique_ptr<SceneObject>> Children() const { return _children; }
    SceneObject& AddChild(std::string name);
    // Puts the object last among the parent's children; null puts it at the root of the active scene.
    void SetParent(SceneObject* parent, Keep keep = Keep::Local);
    size_t SiblingIndex() const;
    void SetSiblingIndex(size_t index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(SIZE_MAX); }
    bool IsChildOf(const SceneObject& ancestor) const;    // also true for the object itself
    SceneObject* FindChild(std::string_view name) const;  // direct children only
    SceneObject* FindBelow(std::string_view name) const;  // the nearest of that name
    // The topmost object above this one, or the object itself.
    SceneObject& Root();
    // Moves the object, which must stand at the root, to the scene that is never unloaded.
    void SurviveSceneLoads();

    // --- life ---

    // The object's own switch, and whether it and everything above it is on.
    bool IsActiveSelf() const { return _activeSelf; }
    bool IsActive() const { return _active; }
    void SetActive(bool active);

    // The object, its components and children are gone for everybody at once; their disable and destroy
    // hooks have run when the call returns. The memory stays until the end of the frame, so an object
    // may destroy itself.
    void Destroy();
    void DestroyChildren();

    int HideFlags = 0;
    int Layer = 0;

    // --- components ---

    template <class T>
    T& Add() {
        auto component = std::make_unique<T>();
        T& result = *component;
        AddComponent(std::move(component), Component::HooksOf<T>());
        return result;
    }
    template <class T>
    T& GetOrAdd() {
        T* component = Get<T>();
        return component ? *component : Add<T>();
    }
    // The first component that is a T, or null.
    template <class T>
    T* Get() const {
        for (const auto& component : _components) {
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetInParents() const {
        for (const SceneObject* object = this; object; object = object->_parent) {
            if (T* found = object->Get<T>()) return found;
        }
        return nullptr;
    }
    // This object first, then its children in their order, each before what is below it.
    template <class T>
    T* GetInChildren(bool includeInactive = false) const {
        T* found = nullptr;
        Visit([&](const SceneObject& object) {
            if (!found && (includeInactive || object._active)) found = object.Get<T>();
        });
        return found;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(bool includeInactive = false) const {
        std::vector<T*> result;
        Visit([&](const SceneObject& object) {
            if (!includeInactive && !object._active) return;
            for (const auto& component : object._components) {
                if (T* found = dynamic_cast<T*>(component.get())) result.push_back(found);
            }
        });
        return result;
    }
    std::span<const std::unique_ptr<Component>> Components() const { return _components; }
    // Whether any of the components may have the hook; quicker than a look at them.
    bool Has(uint32_t hook) const { return (_hooks & hook) != 0; }

    // Calls the function for this object and everything below it. The tree must not change meanwhile.
    template <class Function>
    void Visit(Function&& function) const {
        function(*this);
        for (const auto& child : _children) {
            child->Visit(function);
        }
    }

    // --- placement ---

    Vec3 LocalPosition() const { return _position; }
    float LocalAngle() const { return _angle; }  // degrees, counter-clockwise
    Vec2 LocalScale() const { return _scale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalAngle(float degrees);
    void SetLocalScale(Vec2 scale);

    Vec3 WorldPosition() const;
    void SetWorldPosition(Vec3 position);
    // From this object's own space to the world.
    const Affine& World() const;
    Vec2 ToWorld(Vec2 local) const { return World().Apply(local); }
    Vec2 ToLocal(Vec2 world) const { return World().Inverse().Apply(world); }

    // The object's rectangle, if it is part of the user interface. An object that gets a parent with a
    // rectangle gets one too.
    UiRect* Rectangle() const { return _rectangle; }

private:
    friend class Component;
    friend class Scenes;
    friend class Template;
    friend class UiRect;

    void AddComponent(std::unique_ptr<Component> component, uint32_t hooks);
    std::unique_ptr<SceneObject> Detach();
    void Attach(std::unique_ptr<SceneObject> child);
    void UpdateActive();
    void PlacementChanged();
    void Notify(Component::Hook hook, void (Component::*notice)());
    bool IsSceneRoot() const { return _parent == nullptr; }

    std::string _name;
    SceneObject* _parent = nullptr;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    UiRect* _rectangle = nullptr;
    uint32_t _hooks = 0;  // of all components together

    Vec3 _position;
    Vec2 _scale{1, 1};
    float _angle = 0;
    // Out of date when an ancestor moved. Below an object whose placement is out of date, all are.
    mutable Affine _world;
    mutable bool _worldValid = false;

    bool _activeSelf = true;
    bool _active = false;
    bool _destroyed = false;
};

}  // namespace engine
