#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"

namespace engine {

class Binder;
class SceneObject;

class Component;

// A component type that templates can name.
struct ComponentType {
    std::string Name;
    std::unique_ptr<Component> (*Make)();
    uint32_t Hooks;
};

// What a scene object is made of. Override the hooks that are needed; a hook that is not overridden
// costs nothing.
class Component : public Tracked {
public:
    Component();
    ~Component() override;

    SceneObject& Object() const { return *_object; }

    // On by default. A component gets its hooks while it is on and its object is active.
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const;

    // Runs the first step at once. Ends with the component, and when its object is switched off.
    void StartRoutine(Routine routine);
    void StopRoutines();

    // Names the component's references and values for templates; see Binder.
    virtual void Bind(Binder&) {}

    // --- hooks, in the order of a component's life ---

    virtual void OnCreate() {}      // once, when its object is active for the first time
    virtual void OnEnable() {}      // each time that it becomes active
    virtual void OnStart() {}       // once, before its first update
    virtual void OnUpdate() {}      // every frame
    virtual void OnLateUpdate() {}  // every frame, after tweens and animations
    virtual void OnDisable() {}
    virtual void OnDestroy() {}  // once, if it was ever created

    // --- the application's notices, for active components ---

    virtual void OnFocus(bool) {}
    virtual void OnPause(bool) {}
    virtual void OnQuit() {}

    // Late updates run in ascending order: the location's camera, then what follows the world, then the
    // rest.
    enum LateOrder { Camera = 0, FollowsWorld = 1, Default = 2 };
    virtual LateOrder GetLateOrder() const { return Default; }

    enum Hook : uint32_t { Start = 1, Update = 2, LateUpdate = 4, Application = 8 };

    // Which of the hooks that need a list the type overrides.
    template <class T>
    static constexpr uint32_t HooksOf() {
        using Notice = void (Component::*)();
        using Switch = void (Component::*)(bool);
        uint32_t hooks = 0;
        if (!std::is_same_v<decltype(&T::OnStart), Notice>) hooks |= Start;
        if (!std::is_same_v<decltype(&T::OnUpdate), Notice>) hooks |= Update;
        if (!std::is_same_v<decltype(&T::OnLateUpdate), Notice>) hooks |= LateUpdate;
        if (!std::is_same_v<decltype(&T::OnFocus), Switch> ||
            !std::is_same_v<decltype(&T::OnPause), Switch> || !std::is_same_v<decltype(&T::OnQuit), Notice>) {
            hooks |= Application;
        }
        return hooks;
    }

private:
    friend class Frame;
    friend class SceneObject;
    friend class Template;

    void Activate();
    void Deactivate();
    void Destroy();

    SceneObject* _object = nullptr;
    const ComponentType* _type = nullptr;  // of one that a template made
    uint32_t _hooks = 0;
    bool _enabled = true;
    bool _created = false;
    bool _active = false;  // between its enable and its disable hook
    bool _started = false;
    bool _listed = false;  // in the lists of the frame
    bool _hasRoutines = false;
};

}  // namespace engine
