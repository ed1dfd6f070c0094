#pragma once

#include <array>
#include <memory>

#include "core/managers/BaseHandler.h"
#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "location/objects/MapObjectKinds.h"

namespace game {

class LocationInputState;
class MapObjectBase;

// What a touch on the map is for.
enum class LocationInputHandlerState {
    Normal,
    EditBuilding,
    CreateNewMapObject,
    Planting,
    Harvest,
    Block,  // only the map can be dragged
};

// Decides what a touch on the location's map means. The map objects and the ground report every press, drag
// and release (MapObjectTouchController); the present state knows what to do with it. What is a drag of the
// map goes on to the location's camera.
class LocationInputHandler : public BaseHandler {
public:
    LocationInputHandler();
    ~LocationInputHandler() override;

    // --- positions. A cell's place in the world is its lower corner ---

    static Vec2 CellToWorld(Vec2Int cell);
    static Vec2Int WorldToCell(Vec2 world);
    static Vec2Int ScreenToCell(Vec2 screen);
    // The place of the cell whose numbers are those of the position without their fractions.
    static Vec2 GetTileWorldPosition(const Vec3& position);
    static Vec3 GetTilePosition();  // under the pointer

    // --- the state ---

    LocationInputHandlerState State() const;
    bool IsHoldPressAvailable() const;
    // Does nothing if that is the present state. Block gives way only to Normal. `object` is what
    // EditBuilding and CreateNewMapObject place.
    void SetState(LocationInputHandlerState state, MapObjectBase* object = nullptr);
    // Back to normal, unless a scene has taken the map in between.
    void Leave(LocationInputHandlerState state);

    // What is planted in every field that a finger passes while the state is Planting.
    MapPlant CurrentPlantType = MapPlant::Plant_None;
    MapPlantTree CurrentPlantTreeType = MapPlantTree::PlantTree_None;

    // --- what the touch controllers report ---

    void OnPointerDown(PointerEvent& pointer, MapObjectBase& object);
    void OnPointerClickUp();  // every tap, before it goes to what was tapped
    void OnPointerUp(PointerEvent& pointer, MapObjectBase& object);
    void OnPointerUpOnGround(PointerEvent& pointer);
    void OnDrag(PointerEvent& pointer, MapObjectBase& object);
    void OnBeginDrag(PointerEvent& pointer);
    void OnDragGround(PointerEvent& pointer);
    void OnPointerEnter(PointerEvent& pointer, MapObjectBase& object);
    void OnHoldPress(MapObjectBase& object);
    void OnPointerOverMapObject(PointerEvent& pointer, MapObjectBase& object);

    // To be called for a tap on a tooltip over the map: deselects what was chosen, as any tap there does.
    // False when the tooltip should ignore the tap, because the map takes none now or a window is open.
    bool TapAbove();
    bool IsUnderWindow() const;

    // If a tap has moved the camera, and the player taps the same spot again at once, returns the object that
    // was there before, else null. Forgets the earlier tap.
    MapObjectBase* TakeSlippedAway(Vec2 screen);

    // --- events ---

    void PointerDeselect() { OnPointerDeselect.Invoke(); }

    Event<> OnPointerDeselect;                        // whatever is chosen on the map no longer is
    Event<Vec2Int> OnPointerClickUpOnGrid;            // a tap on the ground
    Event<MapObjectBase&> OnChangeMapObjectBaseEdit;  // another object is being edited now
    Event<MapObjectBase&> PointerMapObjectClick;      // a tap on an object, in any state
    Event<LocationInputHandlerState> OnStateChanged;
    // For the camera: the map is dragged, or an object over it.
    Event<PointerEvent&> CameraMove;
    Event<PointerEvent&, MapObjectBase&> CameraMapObjectMove;

    // Called when a location loads.
    void Reset();

private:
    void ForgetTap(const PointerEvent& pointer);

    std::array<std::unique_ptr<LocationInputState>, 6> _states;
    LocationInputState* _state;

    struct Tap {
        Ref<MapObjectBase> Object;
        Vec2 Screen, World;
        double Time = 0;
    };
    Tap _lastTap;
};

// A drag that begins on a tooltip over the map moves the map.
class MapDragAbove : public Component {
public:
    void OnPotentialDrag(PointerEvent&) override;
    void OnDrag(PointerEvent& pointer) override;
};

}  // namespace game
