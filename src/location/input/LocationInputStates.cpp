#include "location/input/LocationInputStates.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/MapObjectBase.h"

namespace game {
namespace {

using HandlerState = LocationInputHandlerState;

class Normal : public LocationInputState {
public:
    using LocationInputState::LocationInputState;

    HandlerState State() const override { return HandlerState::Normal; }
    bool IsHoldPressAvailable() const override { return true; }

    void OnPointerDown(PointerEvent& pointer, MapObjectBase& object) override {
        CurrentMapObject = &object;
        object.OnPointerDown(&pointer);
    }
    void OnPointerClickUp() override { _handler.PointerDeselect(); }
    void OnPointerUp(PointerEvent& pointer, MapObjectBase& object) override {
        if (!_handler.IsUnderWindow()) object.OnPointerUp(&pointer);
    }
    void OnPointerUpOnGround(PointerEvent& pointer) override {
        _handler.OnPointerClickUpOnGrid.Invoke(LocationInputHandler::ScreenToCell(pointer.Position));
    }
    void OnHoldPress(MapObjectBase& object) override {
        if (!_handler.IsUnderWindow()) object.OnHoldPress();
    }
};

// An object follows the finger that drags it. Two fingers on it zoom the map instead.
class Placing : public LocationInputState {
public:
    using LocationInputState::LocationInputState;

    // A drag that begins near the placed object moves it, even if another object lies over it or the ground
    // beside it was hit. What counts is where the finger came down: a quick one is beyond the object by now.
    void OnBeginDrag(PointerEvent& pointer) override {
        if (!IsDraggedBy(pointer) && !IsNear(pointer.PressPosition)) return;
        _pinched = IsTouchedByAnother(pointer) ? CurrentMapObject : nullptr;
        if (!_pinched && !IsDraggedBy(pointer)) Input::HandOver(pointer, CurrentMapObject->Object());
    }
    void OnDrag(PointerEvent& pointer, MapObjectBase& object) override {
        if (!IsCurrent(object)) {
            OnDragGround(pointer);
        } else if (pointer.IsDragging && _pinched != CurrentMapObject) {
            MoveTo(pointer);
        }
    }
    // At the edge of the screen the map moves on, but only if the object is dragged there: a finger that has
    // held it until it could be moved, or that drags the map, pulls nothing.
    void OnPointerOverMapObject(PointerEvent& pointer, MapObjectBase& object) override {
        if (pointer.IsDragging && IsDraggedBy(pointer)) _handler.CameraMapObjectMove.Invoke(pointer, object);
    }

protected:
    bool IsCurrent(const MapObjectBase& object) const {
        return CurrentMapObject == Ref<MapObjectBase>(&object);
    }
    // Whether the placed object is there, with its tiles or its picture.
    bool IsAt(Vec2 screen) const {
        if (!CurrentMapObject) return false;
        const Vec2Int tile =
            LocationInputHandler::ScreenToCell(screen) - ToCell(CurrentMapObject->Position());
        const Vec3 size = CurrentMapObject->GridSize();
        if (tile.X >= 0 && tile.Y >= 0 && float(tile.X) < size.X && float(tile.Y) < size.Y) return true;
        return std::ranges::any_of(Engine::Input().RaycastAll(screen), [&](const auto& hit) {
            const MapObjectBase* object = hit->template GetInParents<MapObjectBase>();
            return object && IsCurrent(*object);
        });
    }
    void MoveTo(const PointerEvent& pointer) const {
        const Vec2Int cell = LocationInputHandler::ScreenToCell(pointer.Position);
        if (CurrentMapObject) CurrentMapObject->EditMapObjectMove({float(cell.X), float(cell.Y)});
    }

private:
    bool IsDraggedBy(const PointerEvent& pointer) const {
        return CurrentMapObject && pointer.DragTarget == Ref<SceneObject>(&CurrentMapObject->Object());
    }
    // A finger may miss the object a little, but not while another one is down: the two may be zooming.
    bool IsNear(Vec2 screen) const {
        if (IsAt(screen)) return true;
        if (Engine::Input().Touches().size() > 1) return false;
        const float reach = Engine::Input().FingerWidth() / 2;
        for (const Vec2 way : {Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}, Vec2{0, -1}})
            for (const float part : {0.25f, 0.5f, 0.75f, 1.f})
                if (IsAt(screen + way * (reach * part))) return true;
        return false;
    }
    // A finger on a button drags nothing, and doesn't count.
    bool IsTouchedByAnother(const PointerEvent& pointer) const {
        return std::ranges::any_of(Engine::Input().Touches(), [&](const Touch& touch) {
            const SceneObject* dragged = Engine::Input().DragTarget(touch.Finger);
            return touch.Finger != pointer.Finger && dragged &&
                   (dragged == &CurrentMapObject->Object() || IsAt(touch.Position - touch.Delta));
        });
    }

    Ref<MapObjectBase> _pinched;  // by two fingers; the one that stays down longer moves nothing
};

class EditBuilding : public Placing {
public:
    using Placing::Placing;

    HandlerState State() const override { return HandlerState::EditBuilding; }

    void OnPointerUp(PointerEvent& pointer, MapObjectBase& object) override {
        if (IsCurrent(object)) {
            MoveTo(pointer);
        } else if (pointer.IsDragging || IsAt(pointer.Position)) {
            return;  // the placed object may just be taking over the touch
        } else if (!object.IsMovable()) {
            object.OnCantMoveObjectTooltip();
        } else {
            CurrentMapObject = &object;
            _handler.OnChangeMapObjectBaseEdit.Invoke(object);
        }
    }
    void OnPointerUpOnGround(PointerEvent& pointer) override {
        if (!CurrentMapObject) return;
        MoveTo(pointer);
        Input::Execute(&CurrentMapObject->Object(), pointer, PointerKind::Up);
    }
};

class CreateNewMapObject : public Placing {
public:
    using Placing::Placing;

    HandlerState State() const override { return HandlerState::CreateNewMapObject; }

    void OnPointerUp(PointerEvent& pointer, MapObjectBase&) override { MoveTo(pointer); }
    void OnPointerUpOnGround(PointerEvent& pointer) override {
        MoveTo(pointer);
        _handler.CameraMove.Invoke(pointer);
    }
};

// The finger does something to every field that it passes, until it leaves the screen.
class Planting : public LocationInputState {
public:
    using LocationInputState::LocationInputState;

    HandlerState State() const override { return HandlerState::Planting; }

    void OnPointerClickUp() override { _handler.PointerDeselect(); }
    void OnPointerUp(PointerEvent&, MapObjectBase&) override { End(); }
    void OnPointerUpOnGround(PointerEvent&) override { End(); }
    void OnPointerEnter(MapObjectBase& object) override { object.OnPlanting(); }

private:
    void End() {
        _handler.CurrentPlantType = MapPlant::Plant_None;
        _handler.CurrentPlantTreeType = MapPlantTree::PlantTree_None;
        _handler.SetState(HandlerState::Normal);
    }
};

class Harvest : public LocationInputState {
public:
    using LocationInputState::LocationInputState;

    HandlerState State() const override { return HandlerState::Harvest; }

    void OnPointerClickUp() override { _handler.PointerDeselect(); }
    void OnPointerUp(PointerEvent&, MapObjectBase&) override { _handler.SetState(HandlerState::Normal); }
    void OnPointerUpOnGround(PointerEvent&) override { _handler.SetState(HandlerState::Normal); }
    void OnPointerEnter(MapObjectBase& object) override { object.OnHarvest(); }
};

class Block : public LocationInputState {
public:
    using LocationInputState::LocationInputState;

    HandlerState State() const override { return HandlerState::Block; }
};

}  // namespace

std::array<std::unique_ptr<LocationInputState>, 6> MakeLocationInputStates(LocationInputHandler& handler) {
    return {std::make_unique<Normal>(handler),
            std::make_unique<EditBuilding>(handler),
            std::make_unique<CreateNewMapObject>(handler),
            std::make_unique<Planting>(handler),
            std::make_unique<Harvest>(handler),
            std::make_unique<Block>(handler)};
}

}  // namespace game
