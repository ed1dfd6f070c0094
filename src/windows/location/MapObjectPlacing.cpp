/*
 * Creates map objects that the player takes from a window, and gives the windows for moving
 * objects a shared click sound and room check. Both ways of placing create the object, store it in
 * the shared data and open the placement window with that data. A drag hands the finger over to
 * the object. A tap has no finger to follow, so it searches for room around the middle of the
 * screen and moves the camera there. If no object is created, both return without opening a
 * window.
 */
#include "windows/location/MapObjectPlacing.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/location/WindowBuildingPlacement.h"

namespace game {
namespace {

// Makes the object on the nearest tile, since the finger may be over the open sea.
MapObjectBase* Create(const LocationManager& location, const std::string& type, const Vec3& finger,
                      const WindowBuildingPlacementData& data) {
    const Vec3 position = location.Path().CharactersPath().NearestOnMap(finger);
    // An item with Storage status is taken from the storage; any other status makes a new object.
    return data.StoreItemStatus == StoreItemStatus::Storage
               ? location.DataHandler().CreateNewMapObjectFromStorage(type, position)
               : location.DataHandler().CreateNewMapObject(type, position, 0, false);
}

// The place is the corner of the footprint with the lowest coordinates: (4, 6) with a size of 2 by
// 2 has its middle at (5, 7), which is then projected to the plane.
Vec2 GroundMiddle(const Vec3& place, const Vec3& size) {
    return IsoWorld::ToPlane(place + Vec3(size.X / 2, size.Y / 2));
}

// Whether something hides the place. A thing of the same size or smaller doesn't, unless the object is flat,
// as a path is.
bool IsBehindAnother(const MapObjectBase& object, Vec2 point) {
    const auto hits = Engine::Input().RaycastAll(Camera::Main()->WorldToScreen(point));
    return std::ranges::any_of(hits, [&](const Ref<SceneObject>& hit) {
        // A ray may hit a child of a map object, so the owner is looked for among the parents.
        // Hits without an owner don't count, nor does the object itself, which stands near the
        // places being tested.
        const auto* other = hit->GetInParents<MapObjectBase>();
        const Vec3 size = object.GridSize();
        // For an object of 2 by 2 with some height, another of 2 by 2 doesn't count as hiding it,
        // but one of 3 by 2 does. For a flat object, any other map object counts.
        return other && other != &object &&
               (size.Z <= 0 || other->GridSize().X > size.X || other->GridSize().Y > size.Y);
    });
}

// The nearest place with room for the object, preferably one that nothing hides.
Vec3 NearestRoom(const MapObjectBase& object) {
    constexpr int Reach = 6;
    const Vec3 middle = object.Position(), size = object.GridSize();
    std::optional<Vec3> hidden;
    // Searches square rings outwards, so nearer rings win. Ring 0 is the middle itself, ring 1 has
    // 8 places, and rings 0 to 6 together cover 13 by 13.
    for (int ring = 0; ring <= Reach; ++ring) {
        for (int x = -ring; x <= ring; ++x) {
            // On the left and right edges of a ring each y is visited, and between them just the
            // two ends: in ring 2, x = 0 gives y = -2 and 2. Ring 0 takes the step of 1, since a
            // step of 2 * ring would be 0 and never end.
            for (int y = -ring; y <= ring; y += std::abs(x) == ring ? 1 : 2 * ring) {
                const Vec3 place = middle + Vec3(float(x), float(y));
                if (!object.LocationManager().Path().CharactersPath().MapObjectOnGridCanPut(place, size))
                    continue;
                if (!IsBehindAnother(object, GroundMiddle(place, size))) return place;
                // The first hidden place is kept as a fallback while the search for an open one
                // goes on.
                if (!hidden) hidden = place;
            }
        }
    }
    // Without room within reach the object stays where it was created, and the player has to move
    // it.
    return hidden.value_or(middle);
}

}  // namespace

void PlayPlacingClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
}

bool CanPutDown(const MapObjectBase& object) {
    if (object.LocationManager().Path().CharactersPath().MapObjectOnGridCanPut(object)) return true;
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    // On a screen of 1200 by 900 the note is anchored at (600, 300).
    object.TooltipManager().Open(TooltipType::UI_Window_Flynote,
                                 {.Anchor = UIAnchor::Screen({float(screen.X) / 2, float(screen.Y) / 3}),
                                  .Text = LocalizationKeys::UI::TXT_FLYNOTE_CANTPLACE});
    return false;
}

void PlaceFromWindow(const LocationManager& location, const std::string& type, PointerEvent& finger,
                     const std::shared_ptr<WindowBuildingPlacementData>& data) {
    MapObjectBase* object = Create(location, type, LocationInputHandler::GetTilePosition(), *data);
    if (!object) return;
    // Set before the window opens, so that its data already names the object.
    data->MapObject = object;
    // The drag began in a window; from here on the new object receives it.
    Input::HandOver(finger, object->Object());
    object->WindowsManager().Open(WindowType::UI_Window_BuildingPlacement, data);
}

void PlaceInView(const LocationManager& location, const std::string& type,
                 const std::shared_ptr<WindowBuildingPlacementData>& data) {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const Vec2Int cell = LocationInputHandler::ScreenToCell({float(screen.X) / 2, float(screen.Y) / 2});
    MapObjectBase* object = Create(location, type, {float(cell.X), float(cell.Y)}, *data);
    if (!object) return;
    // Moved before the camera is, because the camera's target is worked out from the object's new
    // position.
    object->EditMapObjectMove(NearestRoom(*object));
    location.CameraOptions().MoveTo(GroundMiddle(object->Position(), object->GridSize()), 0.3f);
    data->MapObject = object;
    object->WindowsManager().Open(WindowType::UI_Window_BuildingPlacement, data);
    Engine::Input().GiveTimeToRead();  // the tick may lie where the price was
}

}  // namespace game
