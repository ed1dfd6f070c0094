#include "windows/location/WindowEditorMap.h"

#include <utility>

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "ui/TooltipManager.h"
#include "ui/UILinkStorageManager.h"

namespace game {
namespace {

void playClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1, false);
}

}  // namespace

void WindowEditorMapView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_applyButton", ApplyButton)("_rotateButton", RotateButton)("_cancelButton", CancelButton);
    bind("_applyButton", GrayscaleSwitcherButtonApply);
}

void WindowEditorMapMediator::ShowStart() {
    using This = WindowEditorMapMediator;
    WindowEditorMapView& view = Target();
    UILinkStorageManager().Link(UILinkKey::Window_EditorMap_Apply_Button, view.ApplyButton);
    Subscribe(view.ApplyButton->CLICK, on<&This::Apply>(this));
    Subscribe(view.RotateButton->CLICK, on<&This::Rotate>(this));
    Subscribe(view.CancelButton->CLICK, on<&This::Cancel>(this));
    Subscribe(LocationManager().Input().OnStateChanged, on<&This::OnInputStateChanged>(this));
    Subscribe(LocationManager().Input().OnChangeMapObjectBaseEdit,
              on<&This::OnChangeMapObjectBaseEdit>(this));
    Subscribe(LocationManager().Path().CharactersPath().OnMapObjectOnGridEdit,
              on<&WindowEditorMapView::UpdateOnBuildingEdit>(&view));
    if (Data().MapObject) Edit(*Data().MapObject);
}

void WindowEditorMapMediator::Edit(MapObjectBase& object) {
    object.EditMapObject();
    _mapObject = &object;
    Target().RotateButton->Object().SetActive(object.IsFlippable());
    Target().UpdateOnBuildingEdit(true);
}

void WindowEditorMapMediator::PutBack() {
    if (const auto object = std::exchange(_mapObject, {})) object->CancelGameObjectOnGrind();
}

void WindowEditorMapMediator::Apply() {
    if (!_mapObject) return CloseSelf();
    if (!LocationManager().Path().CharactersPath().MapObjectOnGridCanPut(*_mapObject)) {
        TooltipManager().Open(TooltipType::UI_Window_Flynote,
                              {.Anchor = *_mapObject, .Text = LocalizationKeys::UI::TXT_FLYNOTE_CANTPLACE});
        return;
    }
    playClick();
    std::exchange(_mapObject, {})->ApplyGameObjectOnGrind();
    CloseSelf();
}

void WindowEditorMapMediator::Cancel() {
    playClick();
    CloseSelf();
}

void WindowEditorMapMediator::Rotate() {
    playClick();
    if (_mapObject) _mapObject->EditMapObjectRotate();
}

// Something else needs the map, such as a scenario.
void WindowEditorMapMediator::OnInputStateChanged(LocationInputHandlerState state) {
    if (state != LocationInputHandlerState::EditBuilding && _mapObject) CloseSelf();
}

void WindowEditorMapMediator::OnChangeMapObjectBaseEdit(MapObjectBase& object) {
    if (_mapObject == Ref<MapObjectBase>(&object)) return;
    if (const auto previous = std::exchange(_mapObject, {})) previous->ApplyGameObjectOnGrind();
    Edit(object);
}

}  // namespace game
