#pragma once

#include <string>
#include <vector>

#include "engine/ui/ScrollList.h"
#include "net/records/Amounts.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// How much of a resource the player has, and what one of it brings.
struct InventoryItemSettings {
    GameValue Type = GameValue::None;
    int Count = 0;
    ResourceAmountModel Price;  // nothing for what nobody buys
};

class WindowInventoryCardView : public Component {
public:
    void SetView(const InventoryItemSettings& item, std::shared_ptr<const Sprite> icon, bool isSelected);
    void ToggleSelect(bool isSelected) { _selectedStateFrameHandler->SetActive(isSelected); }
    GameValue Type() const { return _type; }

    OneListener<GameValue> OnItemSelected;

    void Bind(Binder& bind) override;
    void OnDisable() override { OnItemSelected.RemoveAll(); }

private:
    void OnClick() { OnItemSelected.Invoke(_type); }

    GameValue _type = GameValue::None;
    Ref<Button> _button;
    Ref<Image> _iconImage;
    Ref<Label> _itemCountText;
    Ref<SceneObject> _selectedStateFrameHandler;
};

// A row of cards.
class WindowInventoryCellView : public Component {
public:
    std::vector<Ref<WindowInventoryCardView>> CardsViews;

    void Bind(Binder& bind) override;
};

// Sells some of what is selected.
class WindowInventoryItemSell : public Component {
public:
    // Proposes half of what there is. Hidden for what can't be sold.
    void SetData(const InventoryItemSettings& item);
    void Change(int count);
    int CountToSell() const { return _countToSell; }
    const SceneObject& SellButton() const { return _sellButton->Object(); }

    OneListener<> OnSellButtonClick;

    void Bind(Binder& bind) override;

private:
    void OnPlus();
    void OnMinus();
    void OnSell();

    InventoryItemSettings _settings;
    int _countToSell = 0;
    Ref<Label> _countToSellText;
    Ref<Label> _sellButtonLabelText;
    Ref<Button> _plusButton;
    Ref<Button> _minusButton;
    Ref<Button> _sellButton;
};

class WindowInventoryView : public BaseWindowView {
public:
    std::vector<Ref<ProductFilterView>> Filters;  // their ids are the categories of resources
    Ref<ScrollList> Scroller;
    Ref<WindowInventoryCellView> Cell;
    Ref<SceneObject> InfoPanel;
    Ref<Label> NameText;
    Ref<Label> DescriptionText;
    Ref<Image> IconImage;
    Ref<WindowInventoryItemSell> ItemSellPanel;
    Ref<SceneObject> EmptyPanel;

    void Bind(Binder& bind) override;
};

// The player's goods, by category.
class WindowInventoryMediator : public WindowMediator<WindowInventoryView>, public ScrollListSource {
public:
    void ShowStart() override;
    void PlayOpenPopupSound() const override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void UpdateItems(int category);
    void UpdateData(GameValue, int);
    void GenerateItems();
    const InventoryItemSettings* Selected() const;
    void OnItemSelected(GameValue type);
    void ShowSelected();
    void SellItem();

    int _currentTabIndex = 1;  // stays for the next time
    std::vector<InventoryItemSettings> _currentItemSettings;
    GameValue _selected = GameValue::None;
    InventoryItemSettings _shown;  // in the panel beside the cards
};

}  // namespace game
