#include "location/objects/MapObjectTouchController.h"

#include <algorithm>

#include "content/audio/SoundController.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/view/LocationView.h"
#include "mapobjects/MapObjectDebris.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "ui/tooltips/TooltipMediator.h"
#include "ui/tooltips/TooltipType.h"

namespace game {

static const Components<MapObjectTouchController> components;

namespace {

constexpr float HoldTime = 0.5f;
constexpr float LongestFrame = 0.1f;
constexpr float ShakeOfTap = 1.5f;  // in pixels

LocationInputHandler& InputHandler() {
    return Context::Managers()->LocationManager->Input();
}

// Debris may be smaller than a finger, and most fingers come down a little low: a press on the ground is
// meant for the debris just above it.
MapObjectDebris* FindDebrisAbove(Vec2 screen) {
    for (const float part : {0.06f, 0.12f, 0.18f, 0.25f}) {
        const auto hits = Engine::Input().RaycastAll(screen + Vec2{0, Engine::Input().FingerWidth() * part});
        auto* debris = hits.empty() ? nullptr : hits.front()->GetInParents<MapObjectDebris>();
        if (debris && debris->Interactable()) return debris;
    }
    return nullptr;
}

// What a tap that has hit something else is meant for: what the hint's arrow there points at, or, on the
// ground, the small thing or the bubble beside it, rather above than below.
SceneObject* FindMeant(Vec2 screen, bool isOnGround) {
    const auto& hint = Context::Managers()->LocationManager->Hint().TooltipHint();
    for (const float up : {0.f, 0.13f, 0.27f, 0.4f}) {
        for (const float side : {0.f, -0.15f, 0.15f}) {
            const Vec2 point = screen + Vec2{side, up} * Engine::Input().FingerWidth();
            if (const MapObjectBase* target = hint.FindMeant(point)) return &target->Object();
            if (!isOnGround) return nullptr;
            const auto hits = Engine::Input().RaycastAll(point);
            if (hits.empty()) continue;
            const auto* object = hits.front()->GetInParents<MapObjectBase>();
            // The hero's own bubble follows him, and would always be in the way.
            const auto* bubble = object ? nullptr : hits.front()->GetInParents<TooltipMediator>();
            if ((bubble && bubble->Type() != TooltipType::UI_Window_CharacterHintTooltip) ||
                (object && object->HasReach() && object->Interactable()))
                return hits.front().Get();
        }
    }
    return nullptr;
}

}  // namespace

void MapObjectTouchController::OnCreate() {
    _mapObject = Object().Get<MapObjectBase>();
}

// Disabling has ended the routines that would reset these.
void MapObjectTouchController::OnDisable() {
    _isPressed = _isHeld = false;
}

void MapObjectTouchController::OnPointerEnter(PointerEvent& pointer) {
    if (_mapObject && !_isNoTouch) InputHandler().OnPointerEnter(pointer, *_mapObject);
}

void MapObjectTouchController::OnPointerDown(PointerEvent& pointer) {
    MapObjectBase* meant = InputHandler().TakeSlippedAway(pointer.Position);
    // A road passes its taps on to the ground, which wasn't pressed then.
    const bool isOnGround = pointer.PressTarget == Ref<SceneObject>(&Object()) && !_mapObject;
    if (!meant && isOnGround && InputHandler().State() == LocationInputHandlerState::Normal)
        meant = FindDebrisAbove(pointer.Position);
    if (meant && meant != _mapObject) {
        _isPressed = false;  // the former target hears that the press is over, which is no tap
        Input::HandOver(pointer, meant->Object());
        return;
    }
    if (_isNoTouch) return;
    _isPressed = true;
    if (_mapObject) {
        InputHandler().OnPointerDown(pointer, *_mapObject);
        if (!std::exchange(_isHeld, true)) StartRoutine(FollowPress(&pointer));
    }
    if (InputHandler().IsHoldPressAvailable()) StartRoutine(WaitForHold(&pointer));
}

// The camera also follows a finger that rests near the border of the screen.
Routine MapObjectTouchController::FollowPress(Ref<PointerEvent> pointer) {
    while (_isHeld && _mapObject && pointer) {
        if (Engine::Input().IsPinching(*pointer)) _isPressed = false;
        InputHandler().OnDrag(*pointer, *_mapObject);
        if (_mapObject) InputHandler().OnPointerOverMapObject(*pointer, *_mapObject);
        co_await NextFrame();
    }
    _isHeld = false;
}

Routine MapObjectTouchController::WaitForHold(Ref<PointerEvent> pointer) {
    const int press = ++_presses;
    // In a frame that takes long the finger may have left already, so that frame counts as a common one.
    for (float held = 0; held < HoldTime; held += std::min(Engine::Frame().Delta(), LongestFrame)) {
        co_await NextFrame();
        if (pointer && Engine::Input().IsPinching(*pointer)) _isPressed = false;
        if (!_isPressed || press != _presses) co_return;
    }
    if (_mapObject) InputHandler().OnHoldPress(*_mapObject);
    _isPressed = false;
}

void MapObjectTouchController::OnBeginDrag(PointerEvent& pointer) {
    // A tap may shake, so it is measured from here. A drag is measured from its press, since a quick one may
    // fall into a single frame.
    const bool isTap = Engine::Input().IsOneSpot(pointer.Position, pointer.PressPosition);
    _dragPosition = isTap ? pointer.Position : pointer.PressPosition;
    Engine::Input().Select(nullptr);  // a button whose reach was hit would hold the camera
    InputHandler().OnBeginDrag(pointer);
}

void MapObjectTouchController::OnDrag(PointerEvent& pointer) {
    if ((pointer.Position - _dragPosition).Length() > ShakeOfTap) _isPressed = false;
    if (_mapObject && !_isNoTouch) {
        InputHandler().OnDrag(pointer, *_mapObject);
    } else {
        InputHandler().OnDragGround(pointer);
    }
}

void MapObjectTouchController::OnPointerUp(PointerEvent& pointer) {
    _isHeld = false;
    if (pointer.IsCancelled || Engine::Input().IsPinching(pointer)) _isPressed = false;
    if (!_isPressed) return;
    InputHandler().OnPointerClickUp();
    if (!_isPressed) return;
    _isPressed = false;
    // Roads and lessons pass taps on to the ground, which wasn't pressed then.
    const bool wasPressed = pointer.PressTarget == Ref<SceneObject>(&Object());
    if (wasPressed && InputHandler().State() == LocationInputHandlerState::Normal) {
        // By now nothing is chosen any more, and no price is shown: this tap is free.
        SceneObject* meant = Input::FindHandler(FindMeant(pointer.Position, !_mapObject), PointerKind::Up);
        if (meant && meant != &Object()) {
            for (const PointerKind kind : {PointerKind::Down, PointerKind::Up, PointerKind::Click})
                Input::Execute(meant, pointer, kind);
            Engine::Input().GiveTimeToRead();  // a price may have come up under the finger
            return;
        }
    }
    if (!_mapObject) {
        InputHandler().OnPointerUpOnGround(pointer);
    } else {
        const bool isWay = _mapObject->IsCharacterCanMoveOnThisTile();
        const bool isSilent = isWay || _mapObject->HasOwnTapSound();
        InputHandler().OnPointerUp(pointer, *_mapObject);
        if (isWay) TapGround(pointer);
        if (isSilent) return;
    }
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Click_1);
}

// A tap on a road is also one on the ground there.
void MapObjectTouchController::TapGround(PointerEvent& pointer) {
    const LocationView* view = Context::Managers()->LocationManager->DataHandler().View();
    if (!view) return;
    Input::Execute(&view->Ground(), pointer, PointerKind::Down);
    Input::Execute(&view->Ground(), pointer, PointerKind::Up);
}

}  // namespace game
