#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "core/types/GameValue.h"
#include "core/types/LocationOpenType.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/StoreItemSettings.h"
#include "ui/WindowData.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

enum class LocationInputHandlerState;

// For UI_Window_BuildingPlacement. Whoever lets the player place something makes the object first, which then
// follows the finger:
//
//     auto data = std::make_shared<WindowBuildingPlacementData>();
//     data->MapObject = LocationManager().DataHandler().CreateNewMapObjectFromStorage("Decor_2");
//     data->StoreItemStatus = StoreItemStatus::Storage;
//     WindowsManager().Open(WindowType::UI_Window_BuildingPlacement, data);
struct WindowBuildingPlacementData : WindowData {
    Ref<MapObjectBase> MapObject;
    int CountToPlace = 1;                      // one after the other, with this one
    bool IsNext = false;                       // the player has just placed one
    GameValue ResourceType = GameValue::None;  // that each is paid with; None: it is free
    int Price = 0;
    // Storage: the objects come from there. None: the price is not shown, and stays the same.
    game::StoreItemStatus StoreItemStatus = game::StoreItemStatus::None;
    LocationOpenType OpenType = LocationOpenType::None;
    bool IsConfirmationNeeded = false;
    std::string ConfirmationInfoKey = "TXT_ATTENTION_INFO";  // the question, with {0} for the object
    std::shared_ptr<const Sprite> ConfirmationImage;         // of what is paid for
    GameValue PurchasedResourceType = GameValue::None;  // what the payment buys, if that is not the object
    std::function<void()> OnCancel;
};

class WindowBuildingPlacementView : public BaseWindowView {
public:
    Ref<Button> ApplyButton;
    Ref<SceneObject> ApplyReach;  // takes the taps just beside the tick
    Ref<Button> FlipButton;
    Ref<Button> CancelButton;
    Ref<Label> InformationText;
    Ref<GrayscaleSwitcher> ButtonApplyGrayscaleSwitcher;

    void Bind(Binder& bind) override;
    void UpdateOnBuildingEdit(bool canApply) { ButtonApplyGrayscaleSwitcher->Switch(!canApply); }
    void SetInformationText(std::string_view text);  // without a text the label is hidden
};

// Accompanies a new map object until it is paid for and stands on the map, or is given up. However the window
// closes, an object that was not placed is gone.
class WindowBuildingPlacementMediator
    : public WindowMediator<WindowBuildingPlacementView, WindowBuildingPlacementData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    bool IsFromStorage() const { return Data().StoreItemStatus == StoreItemStatus::Storage; }
    bool IsPaid() const { return Data().ResourceType != GameValue::None && !IsFromStorage(); }
    void SetDescription();

    void Apply();
    void OnApplyConfirm();
    void Cancel();
    void Flip();
    void OnInputStateChanged(LocationInputHandlerState state);

    void Pay();
    void SpawnNextBuilding(const WindowBuildingPlacementData& placed);
    Vec3 GetNextPosition(const MapObjectBase& placed, const MapObjectBase& next) const;
    void SendFeedsSpendAnalytics(const WindowBuildingPlacementData& data);

    bool _isPlaced = false;
    int _feedsCounter = 0;  // placed one after the other, and reported together
};

}  // namespace game
