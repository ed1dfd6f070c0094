#pragma once

#include "location/objects/MapObjectBase.h"
#include "ui/WindowData.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

enum class LocationInputHandlerState;

// For UI_Window_EditorMap: the object that the player is about to move.
struct WindowEditorMapData : WindowData {
    explicit WindowEditorMapData(Ref<MapObjectBase> mapObject) : MapObject(mapObject) {}
    Ref<MapObjectBase> MapObject;
};

class WindowEditorMapView : public BaseWindowView {
public:
    Ref<Button> ApplyButton;
    Ref<Button> SellButton;
    Ref<Button> StorageButton;
    Ref<Button> RotateButton;
    Ref<Button> CancelButton;
    Ref<GrayscaleSwitcher> GrayscaleSwitcherButtonApply;

    void Bind(Binder& bind) override;
    void UpdateOnBuildingEdit(bool canApply) { GrayscaleSwitcherButtonApply->Switch(!canApply); }
    void UpdateOnBuildingSelect(bool canRotate, bool canSell);
};

// Accompanies a map object that the player moves. However the window closes, an object that was not put down
// goes back to where it stood.
class WindowEditorMapMediator : public WindowMediator<WindowEditorMapView, WindowEditorMapData> {
public:
    void ShowStart() override;
    void HideStart() override { PutBack(); }

private:
    void Edit(MapObjectBase& object);
    void PutBack();
    void Apply();
    void Cancel();
    void Rotate();
    void Storage();
    void Sell();
    void OnInputStateChanged(LocationInputHandlerState state);
    void OnChangeMapObjectBaseEdit(MapObjectBase& object);

    Ref<MapObjectBase> _mapObject;  // null as soon as its edit ends
};

}  // namespace game
