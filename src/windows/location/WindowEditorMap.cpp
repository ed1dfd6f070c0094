/*
 * Lets the player move, turn, store or sell an object that already stands on the map. _mapObject
 * holds the object whose edit is open: Edit sets it, and each way of ending the edit empties it
 * before acting on the object. HideStart then puts back whatever is still held, so a closed window
 * leaves no edit open. Selling goes through a second window, which calls back into Cancel.
 */
#include "windows/location/WindowEditorMap.h"

#include <utility>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/location/MapObjectPlacing.h"
#include "windows/location/WindowMapObjectSell.h"

namespace game {

static const Windows<WindowEditorMapMediator> windows;

void WindowEditorMapView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_applyButton", ApplyButton)("_rotateButton", RotateButton)("_cancelButton", CancelButton);
    bind("_sellButton", SellButton)("_storageButton", StorageButton);
    bind("_applyButton", GrayscaleSwitcherButtonApply);
}

void WindowEditorMapView::UpdateOnBuildingSelect(bool canRotate, bool canSell) {
    RotateButton->Object().SetActive(canRotate);
    SellButton->Object().SetActive(canSell);
}

void WindowEditorMapMediator::ShowStart() {
    using This = WindowEditorMapMediator;
    WindowEditorMapView& view = Target();
    UILinkStorageManager().Link(UILinkKey::Window_EditorMap_Apply_Button, view.ApplyButton);
    Subscribe(view.ApplyButton->CLICK, on<&This::Apply>(this));
    Subscribe(view.RotateButton->CLICK, on<&This::Rotate>(this));
    Subscribe(view.StorageButton->CLICK, on<&This::Storage>(this));
    Subscribe(view.SellButton->CLICK, on<&This::Sell>(this));
    Subscribe(view.CancelButton->CLICK, on<&This::Cancel>(this));
    Subscribe(LocationManager().Input().OnStateChanged, on<&This::OnInputStateChanged>(this));
    Subscribe(LocationManager().Input().OnChangeMapObjectBaseEdit,
              on<&This::OnChangeMapObjectBaseEdit>(this));
    Subscribe(LocationManager().Path().CharactersPath().OnMapObjectOnGridEdit,
              on<&WindowEditorMapView::UpdateOnBuildingEdit>(&view));
    Subscribe(LocationManager().Path().CharactersPath().OnMapObjectOnGridEditStart,
              on<&WindowEditorMapView::UpdateOnBuildingSelect>(&view));
    // A scene may have taken the map while the finger was on the object.
    const bool isMapFree = LocationManager().Input().State() != LocationInputHandlerState::Block;
    // Closing here is harmless to the object: _mapObject is still null, so HideStart has nothing
    // to put back.
    if (!Data().MapObject || Data().MapObject->IsDestroyed() || !isMapFree) return CloseSelf();
    Edit(*Data().MapObject);
}

void WindowEditorMapMediator::Edit(MapObjectBase& object) {
    object.EditMapObject();
    // Set after the edit has begun. Until then OnInputStateChanged sees null and ignores state
    // changes that the start itself causes.
    _mapObject = &object;
    Target().StorageButton->Object().SetActive(object.IsStorable());
}

void WindowEditorMapMediator::PutBack() {
    // Emptied before the call, so that a notice raised by the cancelling finds no object and
    // doesn't close the window again.
    if (const auto object = std::exchange(_mapObject, {})) object->CancelGameObjectOnGrind();
}

void WindowEditorMapMediator::Apply() {
    if (!_mapObject) return CloseSelf();
    if (!CanPutDown(*_mapObject)) return;
    PlayPlacingClick();
    // If the object were still held, HideStart would cancel the move that was just applied.
    std::exchange(_mapObject, {})->ApplyGameObjectOnGrind();
    CloseSelf();
}

void WindowEditorMapMediator::Cancel() {
    PlayPlacingClick();
    CloseSelf();
}

void WindowEditorMapMediator::Rotate() {
    PlayPlacingClick();
    if (_mapObject) _mapObject->EditMapObjectRotate();
}

void WindowEditorMapMediator::Storage() {
    PlayPlacingClick();
    // Let go of first, or HideStart would try to put a stored object back on the map.
    if (const auto object = std::exchange(_mapObject, {})) object->PutToStorageMapObject();
    CloseSelf();
}

void WindowEditorMapMediator::Sell() {
    PlayPlacingClick();
    if (!_mapObject) return CloseSelf();
    auto data = std::make_shared<WindowMapObjectSellData>();
    data->MapObject = _mapObject;
    data->SellObjectSpriteKey = _mapObject->Type();
    data->SellObjectDescriptionKey =
        _mapObject->IsMapObjectUpgraded() ? "TXT_BUILDING_SLOT_SELL" : "TXT_SELL_BUILDING";
    // Runs once the player has agreed. Cancel closes this window and so ends the edit before the
    // object is sold. The guard covers the case that this mediator is gone by then.
    data->OnMapObjectSell = whileAlive(this, [this] { Cancel(); });
    OpenWindowAbove(WindowType::UI_Window_MapObjectSell, data);
}

// Something else needs the map, such as a scenario.
void WindowEditorMapMediator::OnInputStateChanged(LocationInputHandlerState state) {
    // A null _mapObject means that the edit is ending by one of the buttons, which close the
    // window themselves.
    if (state != LocationInputHandlerState::EditBuilding && _mapObject) CloseSelf();
}

void WindowEditorMapMediator::OnChangeMapObjectBaseEdit(MapObjectBase& object) {
    // Choosing the object already in hand must not end its edit and start it anew.
    if (_mapObject == Ref<MapObjectBase>(&object)) return;
    if (const auto previous = std::exchange(_mapObject, {})) previous->ApplyGameObjectOnGrind();
    Edit(object);
}

}  // namespace game
