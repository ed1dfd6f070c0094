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

class CanvasScope;
class Component;
class DrawSet;
class Drawable;
class LayoutPart;
class PointerEvent;
class TouchArea;
class UiRect;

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

    // --- changes of the object's place, for active components ---

    // The object or one above it moved. Not called again until somebody has asked for the new placement.
    virtual void OnMove() {}
    // The object or one above it got another parent.
    virtual void OnReparent() {}

    // --- the application's notices, for active components ---

    virtual void OnFocus(bool) {}
    virtual void OnPause(bool) {}
    virtual void OnQuit() {}

    // --- pointer events, for active components; see engine/input/PointerEvent.h ---
    // An event goes to the nearest object that has a component with the hook, from the one that was hit
    // upwards, and stops there.

    virtual void OnPointerEnter(PointerEvent&) {}  // also the objects above: the pointer is in them too
    virtual void OnPointerExit(PointerEvent&) {}
    virtual void OnPointerDown(PointerEvent&) {}
    virtual void OnPointerUp(PointerEvent&) {}      // to what got the down, wherever the pointer is
    virtual void OnPointerClick(PointerEvent&) {}   // pressed and released on the same object, not dragged
    virtual void OnPotentialDrag(PointerEvent&) {}  // with the press, to what would be dragged
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) {}
    virtual void OnEndDrag(PointerEvent&) {}
    virtual void OnScroll(PointerEvent&) {}
    // False while the component lets all of them pass on to what is above it.
    virtual bool TakesPointer() const { return true; }

    // Late updates run in ascending order: the location's camera, then what follows the world, then the
    // rest, and last what depends on where everything is.
    enum class LateOrder { Camera, FollowsWorld, Default, Last };
    virtual LateOrder GetLateOrder() const { return LateOrder::Default; }

    enum Hook : uint32_t {
        Start = 1,
        Update = 2,
        LateUpdate = 4,
        Application = 8,
        Layout = 16,           // is a LayoutPart
        Rectangle = 32,        // is the UiRect
        Pointer = 64,          // the first of the pointer events; the others follow in the order above
        Drawn = 1u << 20,      // is a Drawable
        Touchable = 1u << 21,  // is a TouchArea
        Sorts = 1u << 22,      // is a DrawSet
        Scope = 1u << 23,      // is a CanvasScope
        Move = 1u << 30,
        Reparent = 1u << 31
    };

    // The flags of Hook that hold for a component type.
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
        if (std::is_base_of_v<LayoutPart, T>) hooks |= Layout;
        if (std::is_same_v<UiRect, T>) hooks |= Rectangle;
        if (std::is_base_of_v<Drawable, T>) hooks |= Drawn;
        if (std::is_base_of_v<TouchArea, T>) hooks |= Touchable;
        if (std::is_base_of_v<DrawSet, T>) hooks |= Sorts;
        if (std::is_base_of_v<CanvasScope, T>) hooks |= Scope;

        using Touch = void (Component::*)(PointerEvent&);
        const bool pointer[] = {
            !std::is_same_v<decltype(&T::OnPointerEnter), Touch>,
            !std::is_same_v<decltype(&T::OnPointerExit), Touch>,
            !std::is_same_v<decltype(&T::OnPointerDown), Touch>,
            !std::is_same_v<decltype(&T::OnPointerUp), Touch>,
            !std::is_same_v<decltype(&T::OnPointerClick), Touch>,
            !std::is_same_v<decltype(&T::OnPotentialDrag), Touch>,
            !std::is_same_v<decltype(&T::OnBeginDrag), Touch>,
            !std::is_same_v<decltype(&T::OnDrag), Touch>,
            !std::is_same_v<decltype(&T::OnEndDrag), Touch>,
            !std::is_same_v<decltype(&T::OnScroll), Touch>,
        };
        for (uint32_t hook = Pointer; const bool overridden : pointer) {
            if (overridden) hooks |= hook;
            hook <<= 1;
        }
        if (!std::is_same_v<decltype(&T::OnMove), Notice>) hooks |= Move;
        if (!std::is_same_v<decltype(&T::OnReparent), Notice>) hooks |= Reparent;
        return hooks;
    }
    bool Has(uint32_t hook) const { return (_hooks & hook) != 0; }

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
