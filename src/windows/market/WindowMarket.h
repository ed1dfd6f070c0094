#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/types/LocationOpenType.h"
#include "mapobjects/StoreItemSettings.h"
#include "ui/widgets/DraggableList.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowMarketData.h"

namespace game {

class ManagersGetters;
struct WindowBuildingPlacementData;

// A card of the market: what the thing is, and what it costs or waits for. Its picture is in the cell beside.
class WindowMarketCard : public Component {
public:
    void SetData(const StoreItemSettings& item, const ManagersGetters& game, bool isNew);
    void ToggleDescription(bool isShown) { _informationHandler->SetActive(isShown); }
    bool IsDescriptionShown() const { return _informationHandler->IsActive(); }

    OneListener<WindowMarketCard&> OnInformationClick, OnPriceClick;

    void Bind(Binder& bind) override;
    void OnDisable() override {
        OnInformationClick.RemoveAll();
        OnPriceClick.RemoveAll();
    }

private:
    void OnClick() { OnInformationClick.Invoke(*this); }
    void OnBuy() { OnPriceClick.Invoke(*this); }

    Ref<Label> _itemNameText;
    Ref<Label> _amountText;
    Ref<Button> _priceHandler;
    Ref<Label> _priceText;
    Ref<Label> _statusText;  // in place of the price
    Ref<SceneObject> _indicatorHandler;
    Ref<Button> _informationButton;
    Ref<SceneObject> _informationHandler;
    Ref<Label> _informationDescription;
};

class WindowMarketView : public BaseWindowView {
public:
    std::vector<Ref<ProductFilterView>> Filters;  // their ids are the numbers of the tabs
    Ref<DraggableList> Cards;
    Ref<Label> EmptyText;

    void Bind(Binder& bind) override;
};

// Sells what stands on the map, and gives back what the player has stored. A thing is dragged out of the
// window to where it should stand, or put into the middle of the screen by a tap on its price, and paid for
// there.
class WindowMarketMediator : public WindowMediator<WindowMarketView, WindowMarketData> {
public:
    void ShowStart() override;
    void HideStart() override;
    void PlayOpenPopupSound() const override;

private:
    void GetItemsToShow(int tab);
    void ShowCard(int index, DraggableListCell& cell);
    std::shared_ptr<WindowBuildingPlacementData> PlacementOf(const StoreItemSettings& item) const;
    void OnTakenOut(int index, PointerEvent& finger);
    void OnPriceClick(WindowMarketCard& card);
    void OnAsked(int index, bool isLocked);
    void OnInformationClick(WindowMarketCard& card);
    void CloseDescription();
    void CloseHint();

    bool _isHinting = false;  // at the first card, until the list is scrolled

    int _tab = 0;
    std::vector<StoreItemSettings> _itemsSettings;
    std::vector<std::string> _notificationItems;  // what is new in the tab
    Ref<WindowMarketCard> _currentCardWithTooltip;
};

}  // namespace game
