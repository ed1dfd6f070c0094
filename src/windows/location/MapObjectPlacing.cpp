#include "windows/location/MapObjectPlacing.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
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

// The finger may be over the open sea, far from any tile.
MapObjectBase* Create(const LocationManager& location, const std::string& type, const Vec3& finger,
                      const WindowBuildingPlacementData& data) {
    const Vec3 position = location.Path().CharactersPath().NearestOnMap(finger);
    return data.StoreItemStatus == StoreItemStatus::Storage
               ? location.DataHandler().CreateNewMapObjectFromStorage(type, position)
               : location.DataHandler().CreateNewMapObject(type, position, 0, false);
}

}  // namespace

void PlayPlacingClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
}

bool CanPutDown(const MapObjectBase& object) {
    if (object.LocationManager().Path().CharactersPath().MapObjectOnGridCanPut(object)) return true;
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    object.TooltipManager().Open(TooltipType::UI_Window_Flynote,
                                 {.Anchor = UIAnchor::Screen({float(screen.X) / 2, float(screen.Y) / 3}),
                                  .Text = LocalizationKeys::UI::TXT_FLYNOTE_CANTPLACE});
    return false;
}

void PlaceFromWindow(const LocationManager& location, const std::string& type, PointerEvent& finger,
                     const std::shared_ptr<WindowBuildingPlacementData>& data) {
    MapObjectBase* object = Create(location, type, LocationInputHandler::GetTilePosition(), *data);
    if (!object) return;
    data->MapObject = object;
    Input::HandOver(finger, object->Object());
    object->WindowsManager().Open(WindowType::UI_Window_BuildingPlacement, data);
}

void PlaceInView(const LocationManager& location, const std::string& type,
                 const std::shared_ptr<WindowBuildingPlacementData>& data) {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const Vec2Int cell = LocationInputHandler::ScreenToCell({float(screen.X) / 2, float(screen.Y) / 2});
    MapObjectBase* object = Create(location, type, {float(cell.X), float(cell.Y)}, *data);
    if (!object) return;
    data->MapObject = object;
    object->WindowsManager().Open(WindowType::UI_Window_BuildingPlacement, data);
    Engine::Input().EndTapSeries(nullptr, Input::UnreadTap);  // the tick may lie where the price was
}

}  // namespace game
