#include "windows/location/MapObjectPlacing.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/location/WindowBuildingPlacement.h"

namespace game {

void PlayPlacingClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1, false);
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
    MapObjectBase* object = data->StoreItemStatus == StoreItemStatus::Storage
                                ? location.DataHandler().CreateNewMapObjectFromStorage(type)
                                : location.DataHandler().CreateNewMapObject(type);
    if (!object) return;
    data->MapObject = object;
    Input::HandOver(finger, object->Object());
    object->WindowsManager().Open(WindowType::UI_Window_BuildingPlacement, data);
}

}  // namespace game
