#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/input/RawInput.h"
#include "engine/input/TapSeries.h"

namespace engine {

// Touches, mouse and keys, and the pointer events that they become: each goes to the front-most object
// under the pointer, or to the nearest above that one that has the hook (see Component).
//
// A press is a tap if the finger is released on the same object and hasn't dragged, unless
// - it is one too many: see EndTapSeries.
// - another finger dragged meanwhile, since the two are pinching. But one hand may tap while the other moves
//   the map: buttons take any tap that is shorter than TapSeries::Hurried, the map asks IsPinching.
class Input : public RawInput {
public:
    Input();
    ~Input();

    // Everything at the point of the screen, front to back: first the canvases, then the world.
    std::vector<Ref<SceneObject>> RaycastAll(Vec2 screen) const;

    // Finds what the world has at a point of the screen and adds it, front to back.
    using Raycaster = std::function<void(Vec2 screen, std::vector<Ref<SceneObject>>& hits)>;
    void AddRaycaster(Raycaster raycaster) { _raycasters.push_back(std::move(raycaster)); }

    // Sends the event to the target, or to the nearest object above it that has the hook. Gives the
    // object that took it, or null.
    static SceneObject* Execute(SceneObject* target, PointerEvent& event, PointerKind kind);
    // Gives the rest of the gesture to another object, which hears of it as of a press.
    static void HandOver(PointerEvent& event, SceneObject& target);
    // The object that would take such an event, or null.
    static SceneObject* FindHandler(SceneObject* target, PointerKind kind);
    // The object that a finger drags, or would drag if it moved.
    SceneObject* DragTarget(int finger) const;

    // To be called when another thing has come under the finger, or something was done that must not happen
    // twice: taps that follow at the same place too fast to be meant for it are ignored. A finger that drags
    // or stays there means it, and so does one that taps on something below `meant`.
    void EndTapSeries(SceneObject* meant = nullptr);
    // The same where a tap would sell or pay something without a question. That has to be read first, so
    // slower taps are too fast as well.
    void GiveTimeToRead();
    // Whether the places lie so near together that a finger which taps both taps the same.
    bool IsOneSpot(Vec2 a, Vec2 b) const;
    float FingerWidth() const;  // on this screen

    // Whether another finger has dragged since this one came down: then the two zoom the map, even if this
    // one rests, unless it MayTapBesideDrag. A thumb that moved the map before, and rests now, doesn't count.
    bool IsPinching(const PointerEvent& event) const;
    // Whether this finger has just come down beside one that was dragging, and has not moved.
    bool MayTapBesideDrag(int finger) const;
    // Whether this finger is still where it came down.
    bool IsResting(int finger) const;

    // The control that was pressed last, until something else is pressed or the control is hidden. Keys
    // go to it, and the location's camera rests meanwhile, but for the wheel over the map.
    SceneObject* Selected() const;
    void Select(SceneObject* object);
    Event<> SELECTION_CHANGED;

    // How far a pressed pointer must move to drag: in pixels of a screen with 160 to an inch or fewer. Finer
    // ones have more of them in a finger's width.
    float DragThreshold = 10;

private:
    struct Pointer {
        PointerEvent Event;
        std::vector<Ref<SceneObject>> Entered;  // from the innermost object outwards
        double PressTime = 0;
        bool IsIgnored = false;     // one tap too many, until it turns out to be meant
        bool IsBesideDrag = false;  // another one dragged when this one came down
        bool HasPinched = false;    // since it came down
        Vec2 AtLastPress;           // where it was when the last finger came down, this one or another
    };

    void Step();
    Pointer* Find(int finger) const;
    Pointer& Get(int finger);
    void Follow(Pointer& pointer, Vec2 position, Vec2 delta);
    void Enter(Pointer& pointer, SceneObject* target);
    bool HasMoved(const PointerEvent& event, Vec2 from) const;  // far enough to drag
    void PointerPressed(Pointer& pointer);
    void TakeIfMeant(Pointer& pointer);
    SceneObject* FindDragged(Vec2 screen) const;
    void BeginPress(PointerEvent& event, const Ref<SceneObject>& over);
    void PointerMoved(PointerEvent& event);
    void PointerReleased(Pointer& pointer, bool cancelled);

    std::vector<Raycaster> _raycasters;
    std::vector<std::unique_ptr<Pointer>> _pointers;
    Ref<SceneObject> _selected;

    TapSeries _taps;
    Ref<SceneObject> _tapped;  // by the finger that is just being released
};

}  // namespace engine
