/*
 * Leads from a building to the window of its skins. Init supplies the object and the window
 * manager, and decides whether the button and its mark are shown. Until Init has run, a click does
 * nothing.
 */
#include "windows/location/SkinViewComponent.h"

#include <memory>

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "ui/WindowsManager.h"
#include "windows/location/WindowReskinBuilding.h"

namespace game {

static const Components<SkinViewComponent> components;

void SkinViewComponent::Bind(Binder& bind) {
    bind("_skinButton", _skinButton)("_newSkinNotification", _newSkinNotification);
    // Subscribed here and not in Init, so that a repeated Init for another object adds no second
    // listener.
    _skinButton->CLICK.Add(on<&SkinViewComponent::OpenBuildingSkinWindow>(this));
}

void SkinViewComponent::Init(MapObjectBase& mapObject, const LocationBuildingSkinHandler& skins,
                             WindowsManager& windows) {
    _mapObject = &mapObject;
    _windows = &windows;
    _skinButton->Object().SetActive(skins.IsCanEditSkin(mapObject));
    _newSkinNotification->SetActive(skins.AmountNewSkin(mapObject) > 0);
}

void SkinViewComponent::OpenBuildingSkinWindow() {
    if (!_windows) return;
    // Closing comes first, since the other order would close the skin window as well.
    _windows->CloseAll();
    _windows->Open(WindowType::UI_Window_ReskinBuilding,
                   std::make_shared<WindowReskinBuildingData>(_mapObject));
}

}  // namespace game
