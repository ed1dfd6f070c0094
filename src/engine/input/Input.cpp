/*
 * Turns the touches and the mouse state that RawInput has read into pointer events for scene
 * objects. For each touch, Step finds what lies under it, then handles a press, a movement and a
 * release in this order. A press settles which objects get the up, the click and the drag; these
 * targets stay in the pointer's record until the release clears them. TapSeries can hold a press
 * back, and it then has no targets until TakeIfMeant lets it count. Hooks run in the midst of all
 * this and may change the targets, so state is set before events are sent, and read again
 * afterwards.
 */
#include "engine/input/Input.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

constexpr double QuickTap = 0.2;  // a second finger that rests for longer belongs to a pinch

// Finer screens have more pixels in a finger's width.
float ToPixels(float size) {
    // At 320 dots to an inch a size of 10 becomes 20 pixels; at 120 it stays 10, since the factor
    // never falls below 1.
    return size * std::max(Engine::Renderer().Dpi() / 160, 1.f);
}

using PointerHook = void (Component::*)(PointerEvent&);
// Indexed by PointerKind, so the order must be that of the enum.
constexpr PointerHook Hooks[] = {
    &Component::OnPointerEnter, &Component::OnPointerExit,  &Component::OnPointerDown,
    &Component::OnPointerUp,    &Component::OnPointerClick, &Component::OnPotentialDrag,
    &Component::OnBeginDrag,    &Component::OnDrag,         &Component::OnEndDrag,
    &Component::OnScroll,
};

bool Handles(const Component& component, PointerKind kind) {
    return component.IsActive() && component.Has(Component::Pointer << int(kind)) && component.TakesPointer();
}

bool Handles(const SceneObject& object, PointerKind kind) {
    return std::ranges::any_of(object.Components(),
                               [&](const auto& component) { return Handles(*component, kind); });
}

// To the object itself only. A hook may destroy the object; its components then are inactive, and their
// memory stays until the end of the frame.
void Send(SceneObject* object, PointerEvent& event, PointerKind kind) {
    if (!object) return;
    // Goes by index and asks for the size each time, because a hook may add or remove components.
    // Each one is also checked just before its call, not once for all.
    for (size_t i = 0; i < object->Components().size(); ++i) {
        Component& component = *object->Components()[i];
        if (Handles(component, kind)) {
            guarded("pointer event", [&] { (component.*Hooks[size_t(kind)])(event); });
        }
    }
}

}  // namespace

Input::Input() {
    // RawInput's constructor has already added its own step to this phase; this one needs the
    // touches that the other prepares.
    Engine::Frame().AddStep(Frame::Phase::Input, [this] { Step(); });
}

Input::~Input() = default;

std::vector<Ref<SceneObject>> Input::RaycastAll(Vec2 screen) const {
    std::vector<Ref<SceneObject>> hits;
    Canvas::Raycast(screen, hits);
    for (const Raycaster& raycaster : _raycasters) {
        raycaster(screen, hits);
    }
    return hits;
}

// Begins with the target itself and climbs: a tap on a label that has no click hook goes to the
// button around it. A null target gives null.
SceneObject* Input::FindHandler(SceneObject* target, PointerKind kind) {
    while (target && !Handles(*target, kind))
        target = target->Parent();
    return target;
}

SceneObject* Input::Execute(SceneObject* target, PointerEvent& event, PointerKind kind) {
    SceneObject* handler = FindHandler(target, kind);
    Send(handler, event, kind);
    return handler;
}

void Input::HandOver(PointerEvent& event, SceneObject& target) {
    // Both targets are changed before anything is sent, so the hooks already see the new owner.
    // The former may be null; Send then does nothing.
    const Ref<SceneObject> former = std::exchange(event.PressTarget, &target);
    event.DragTarget = &target;
    Send(former.Get(), event, PointerKind::Up);
    Send(&target, event, PointerKind::Down);
}

SceneObject* Input::DragTarget(int finger) const {
    const Pointer* pointer = Find(finger);
    return pointer ? pointer->Event.DragTarget.Get() : nullptr;
}

SceneObject* Input::Selected() const {
    // A hidden object counts as not selected at once, even before Step clears it and tells the
    // listeners.
    return _selected && _selected->IsActive() ? _selected.Get() : nullptr;
}

void Input::Select(SceneObject* object) {
    if (_selected == Ref<SceneObject>(object)) return;
    _selected = object;
    SELECTION_CHANGED.Invoke();
}

Input::Pointer* Input::Find(int finger) const {
    const auto found =
        std::ranges::find(_pointers, finger, [](const auto& pointer) { return pointer->Event.Finger; });
    return found == _pointers.end() ? nullptr : found->get();
}

Input::Pointer& Input::Get(int finger) {
    if (Pointer* pointer = Find(finger)) return *pointer;
    // Each record has its own allocation, so the references that Step and the hooks hold stay
    // valid when the list grows. Records are kept after the release and used again for the same
    // finger.
    _pointers.push_back(std::make_unique<Pointer>());
    _pointers.back()->Event.Finger = finger;
    return *_pointers.back();
}

void Input::Step() {
    if (_selected != Ref<SceneObject>() && !Selected()) Select(nullptr);

    // A copy, so that the loop doesn't depend on the list while hooks run.
    const std::vector<Touch> touches(Touches().begin(), Touches().end());
    for (const auto& pointer : _pointers)
        pointer->Event.Delta = {};
    for (const Touch& touch : touches) {
        Pointer& pointer = Get(touch.Finger);
        PointerEvent& event = pointer.Event;
        // What lies under the finger must be known before the press, which takes its targets from
        // there.
        Follow(pointer, touch.Position, touch.Delta);
        if (touch.Phase == TouchPhase::Began) PointerPressed(pointer);
        if (pointer.IsIgnored) TakeIfMeant(pointer);
        // Comes before the release, so the movement of a touch's last frame still counts and can
        // turn a tap into a drag.
        if (event.IsDown && touch.Delta != Vec2()) PointerMoved(event);
        // Remembered until the next press: the finger stays part of the pinch even if the other
        // one is lifted first.
        if (IsPinching(event)) pointer.HasPinched = true;
        if (touch.IsOver()) {
            PointerReleased(pointer, touch.Phase == TouchPhase::Cancelled);
            // A lifted finger is over nothing, but a mouse still hovers where its button was
            // released.
            if (touch.Finger != 0 || !HasMouse()) Enter(pointer, nullptr);
        }
    }

    Pointer& mouse = Get(0);
    if (!mouse.Event.IsDown && HasMouse()) {
        Follow(mouse, PointerPosition(), PointerPosition() - mouse.Event.Position);
    }
    if (Wheel() != Vec2()) {
        mouse.Event.Scroll = Wheel();
        // The wheel goes to what was found under the mouse above, or to the nearest object over it
        // that scrolls. The amount is cleared right after, so it isn't seen with later events.
        Execute(mouse.Event.Over.Get(), mouse.Event, PointerKind::Scroll);
        mouse.Event.Scroll = {};
    }
}

void Input::Follow(Pointer& pointer, Vec2 position, Vec2 delta) {
    pointer.Event.Position = position;
    pointer.Event.Delta = delta;
    const std::vector<Ref<SceneObject>> hits = RaycastAll(position);
    Enter(pointer, hits.empty() ? nullptr : hits.front().Get());
}

// The pointer is in an object while it is over it or over anything below it.
void Input::Enter(Pointer& pointer, SceneObject* target) {
    PointerEvent& event = pointer.Event;
    // Without a target it goes on even if Over is null already, since Entered may still hold
    // objects that have to hear of the exit.
    if (target && event.Over == Ref<SceneObject>(target)) return;
    event.Over = target;

    std::vector<Ref<SceneObject>> inside;
    for (SceneObject* object = target; object; object = object->Parent())
        inside.emplace_back(object);
    // The new list is stored before any hook runs. Moving from one button to another in the same
    // panel sends an exit to the first and an enter to the second; the panel is in both lists and
    // hears nothing.
    const std::vector<Ref<SceneObject>> before = std::exchange(pointer.Entered, inside);
    const auto sendToOthers = [&](const auto& objects, const auto& except, PointerKind kind) {
        for (const Ref<SceneObject>& object : objects) {
            if (!Contains(except, object)) Send(object.Get(), event, kind);
        }
    };
    sendToOthers(before, inside, PointerKind::Exit);
    sendToOthers(inside, before, PointerKind::Enter);
}

void Input::EndTapSeries(SceneObject* meant) {
    _taps.End(meant);
    // There is a tapped object only while PointerReleased runs. If two fingers are down on one
    // button and the click of the first ends the series, the second loses its click target and
    // can't click again.
    if (!_tapped || (meant && _tapped->IsChildOf(*meant))) return;
    // Another finger may be down already on what is being tapped.
    for (const auto& pointer : _pointers)
        if (pointer->Event.IsDown && pointer->Event.ClickTarget == _tapped)
            pointer->Event.ClickTarget = nullptr;
}

void Input::GiveTimeToRead() {
    EndTapSeries();
    _taps.GiveTimeToRead();
}

bool Input::HasMoved(const PointerEvent& event, Vec2 from) const {
    // The threshold itself counts as moved: with 10 at 160 dots to an inch, 10 pixels are a drag
    // and 9 are not.
    return (event.Position - from).Length() >= ToPixels(DragThreshold);
}

bool Input::IsOneSpot(Vec2 a, Vec2 b) const {
    return (a - b).Length() < FingerWidth();
}

float Input::FingerWidth() const {
    return ToPixels(40);
}

bool Input::IsPinching(const PointerEvent& event) const {
    // This comes before the remembered pinch, so a quick tap beside a drag isn't taken for one.
    if (MayTapBesideDrag(event.Finger)) return false;
    const Pointer* pointer = Find(event.Finger);
    if (pointer && pointer->HasPinched) return true;
    // The other finger is measured from where it was at the last press. If it had dragged to x =
    // 300 when this one came down, it has to go a full threshold from there before the two pinch.
    return std::ranges::any_of(_pointers, [&](const auto& other) {
        return other->Event.Finger != event.Finger && other->Event.IsDragging &&
               HasMoved(other->Event, other->AtLastPress);
    });
}

bool Input::MayTapBesideDrag(int finger) const {
    const Pointer* pointer = Find(finger);
    // All three must hold: after 0.15 seconds without movement it is true, after 0.25 no longer.
    return pointer && pointer->IsBesideDrag && !HasMoved(pointer->Event, pointer->Event.PressPosition) &&
           Engine::Frame().RealTime() - pointer->PressTime < QuickTap;
}

bool Input::IsResting(int finger) const {
    const Pointer* pointer = Find(finger);
    return pointer && pointer->Event.IsDown && !HasMoved(pointer->Event, pointer->Event.PressPosition);
}

void Input::PointerPressed(Pointer& pointer) {
    PointerEvent& event = pointer.Event;
    event.IsDown = true;
    event.IsDragging = event.IsCancelled = false;
    event.PressPosition = event.Position;
    event.ClickTarget = event.DragTarget = event.PressTarget = nullptr;
    pointer.PressTime = Engine::Frame().RealTime();
    pointer.HasPinched = pointer.IsBesideDrag = false;
    // The loop meets the new pointer too. Its IsDragging was cleared above, so it can't count as
    // being beside itself.
    for (const auto& each : _pointers) {
        pointer.IsBesideDrag |= each->Event.IsDragging;
        each->AtLastPress = each->Event.Position;
    }
    // An ignored press keeps the null targets set above, so a release sends it neither up nor
    // click.
    pointer.IsIgnored = _taps.OnPress(event);
    if (!pointer.IsIgnored) BeginPress(event, event.Over);
}

// Lets an ignored press count once the finger drags or stays. It goes to what lies where the finger came
// down, not to where it has moved since.
void Input::TakeIfMeant(Pointer& pointer) {
    PointerEvent& event = pointer.Event;
    const bool isHeld = Engine::Frame().RealTime() - pointer.PressTime >= _taps.Pause();
    if (!isHeld && !HasMoved(event, event.PressPosition)) return;
    // Cleared first, so the press begins only once. If the finger has moved this far, Step starts
    // the drag in the same frame.
    pointer.IsIgnored = false;
    const std::vector<Ref<SceneObject>> hits = RaycastAll(event.PressPosition);
    BeginPress(event, hits.empty() ? Ref<SceneObject>() : hits.front());
}

SceneObject* Input::FindDragged(Vec2 screen) const {
    for (const Ref<SceneObject>& hit : RaycastAll(screen)) {
        const auto* area = hit->Get<TouchArea>();
        // A touch area that doesn't take drags lets them through, first to the objects around it,
        // then to what lies behind. Anything else ends the search, even if nobody there can be
        // dragged.
        if (!area || area->TakesDrags) return FindHandler(hit.Get(), PointerKind::Drag);
        if (SceneObject* around = FindHandler(hit->Parent(), PointerKind::Drag)) return around;
    }
    return nullptr;
}

void Input::BeginPress(PointerEvent& event, const Ref<SceneObject>& over) {
    if (_selected && (!over || !over->IsChildOf(*_selected))) Select(nullptr);

    // The targets of the later events are settled before anybody hears of the press; a hook may change them.
    event.ClickTarget = FindHandler(over.Get(), PointerKind::Click);
    event.DragTarget = FindDragged(event.PressPosition);
    event.PressTarget = FindHandler(over.Get(), PointerKind::Down);
    // A click target without a down hook can still hear the up this way.
    if (!event.PressTarget) event.PressTarget = event.ClickTarget;
    Send(event.PressTarget.Get(), event, PointerKind::Down);
    Send(event.DragTarget.Get(), event, PointerKind::PotentialDrag);
}

void Input::PointerMoved(PointerEvent& event) {
    if (!event.DragTarget) return;
    if (!event.IsDragging) {
        if (!HasMoved(event, event.PressPosition)) return;
        event.IsDragging = true;
        // From here on no release can be a click. The first drag event follows in the same frame
        // as the begin.
        event.ClickTarget = nullptr;
        Send(event.DragTarget.Get(), event, PointerKind::BeginDrag);
    }
    // The press is over for others than the one that is dragged.
    if (event.PressTarget && event.PressTarget != event.DragTarget) {
        // Emptied before sending, so that the release doesn't send a second up.
        const Ref<SceneObject> pressed = std::exchange(event.PressTarget, nullptr);
        Send(pressed.Get(), event, PointerKind::Up);
    }
    Send(event.DragTarget.Get(), event, PointerKind::Drag);
}

void Input::PointerReleased(Pointer& pointer, bool cancelled) {
    PointerEvent& event = pointer.Event;
    event.IsDown = false;
    event.IsCancelled = cancelled;
    const bool isQuick = Engine::Frame().RealTime() - pointer.PressTime < TapSeries::Hurried;
    if (pointer.HasPinched && !isQuick) event.ClickTarget = nullptr;  // a quick tap may be the other hand's
    // Lets EndTapSeries know, while the hooks below run, which object is being tapped.
    _tapped = event.ClickTarget;
    _taps.OnRelease(event.Position);
    Send(event.PressTarget.Get(), event, PointerKind::Up);
    // Asked again after the up, whose hook may have taken the click away. The handlers are
    // compared, not the objects hit: pressing a button's label and releasing on its icon is still
    // a click.
    if (!cancelled && event.ClickTarget &&
        event.ClickTarget == Ref<SceneObject>(FindHandler(event.Over.Get(), PointerKind::Click)))
        Send(event.ClickTarget.Get(), event, PointerKind::Click);
    if (event.IsDragging) Send(event.DragTarget.Get(), event, PointerKind::EndDrag);
    // Only now, so that the hooks of the release can still see that it ends a drag.
    event.IsDragging = false;
    event.PressTarget = event.ClickTarget = event.DragTarget = _tapped = nullptr;
}

}  // namespace engine
