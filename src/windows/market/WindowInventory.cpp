/*
 * Lists what the player owns in one category and sells it. GenerateItems gathers the owned things
 * and keeps the selection on one of them, then ShowSelected fills the panels; the scroller draws
 * the same list as rows of cards. A new tab starts with a fresh selection, while a change of the
 * game values keeps the old one if it can. SellItem does not touch the list itself: it removes
 * things from the game values and counts on UpdateData having run by the time that call returns.
 */
#include "windows/market/WindowInventory.h"

#include <algorithm>
#include <utility>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsManager.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowInventoryMediator> windows;
static const Components<WindowInventoryCardView, WindowInventoryCellView, WindowInventoryItemSell> components;

// --- the cards ---

void WindowInventoryCardView::Bind(Binder& bind) {
    bind("_button", _button)("_iconImage", _iconImage)("_itemCountText", _itemCountText);
    bind("_selectedStateFrameHandler", _selectedStateFrameHandler);
    _button->CLICK.Add(on<&WindowInventoryCardView::OnClick>(this));
}

void WindowInventoryCardView::SetView(const InventoryItemSettings& item, std::shared_ptr<const Sprite> icon,
                                      bool isSelected) {
    _type = item.Type;
    _iconImage->SetSprite(std::move(icon));
    _itemCountText->SetText(std::to_string(item.Count));
    ToggleSelect(isSelected);
}

// The number of cards bound here is the number of columns. The list methods divide by it, so a
// cell needs at least one card.
void WindowInventoryCellView::Bind(Binder& bind) {
    bind("_cards", CardsViews);
}

// --- selling ---

void WindowInventoryItemSell::Bind(Binder& bind) {
    bind("_countToSellText", _countToSellText)("_sellButtonLabelText", _sellButtonLabelText);
    bind("_plusButton", _plusButton)("_minusButton", _minusButton)("_sellButton", _sellButton);
    _plusButton->CLICK.Add(on<&WindowInventoryItemSell::OnPlus>(this));
    _minusButton->CLICK.Add(on<&WindowInventoryItemSell::OnMinus>(this));
    _sellButton->CLICK.Add(on<&WindowInventoryItemSell::OnSell>(this));
}

void WindowInventoryItemSell::SetData(const InventoryItemSettings& item) {
    // A copy is kept because Change needs the count and the price later, when the mediator may
    // already have rebuilt the list that the item came from.
    _settings = item;
    // Things without a price cannot be sold, so the whole panel is hidden for them.
    Object().SetActive(item.Price.Amount > 0 && item.Count > 0);
    // Half of what is owned is suggested, rounded down but at least 1: 7 gives 3, and 1 gives 1.
    Change(std::max(item.Count / 2, 1));
}

// Every change of the amount goes through here, so the buttons, the number and the total always
// agree with it.
void WindowInventoryItemSell::Change(int count) {
    // With 5 owned, 0 becomes 1 and 9 becomes 5. The upper limit is at least 1 too, because clamp
    // is undefined when its limits are the wrong way round.
    _countToSell = std::clamp(count, 1, std::max(_settings.Count, 1));
    // Each button is turned off at its end of the range, and both are off when just one thing is
    // owned.
    _minusButton->SetInteractable(_countToSell > 1);
    _plusButton->SetInteractable(_countToSell < _settings.Count);
    _countToSellText->SetText(std::to_string(_countToSell));
    // The label shows the total, not the price of one: 3 things at 20 each read 60.
    _sellButtonLabelText->SetText(std::string(LocalizationKeys::UI::BTN_SELL) +
                                  RichTextIconExtension::GetImageResource(NameOf(_settings.Price.Resource)) +
                                  std::to_string(_settings.Price.Amount * _countToSell));
}

void WindowInventoryItemSell::OnPlus() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Change(_countToSell + 1);
}

void WindowInventoryItemSell::OnMinus() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Change(_countToSell - 1);
}

void WindowInventoryItemSell::OnSell() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The panel only reports the tap. The mediator reads the amount from it and makes the sale.
    OnSellButtonClick.Invoke();
}

// --- the window ---

void WindowInventoryView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_filters", Filters)("_scroller", Scroller)("_cell", Cell)("_infoPanel", InfoPanel);
    bind("_nameText", NameText)("_descriptionText", DescriptionText)("_iconImage", IconImage);
    bind("_itemSellPanel", ItemSellPanel)("_emptyPanel", EmptyPanel);
}

void WindowInventoryMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Storage_Open);
}

void WindowInventoryMediator::ShowStart() {
    using This = WindowInventoryMediator;
    WindowInventoryView& view = Target();
    view.Scroller->SetSource(this);
    for (const Ref<ProductFilterView>& filter : view.Filters) {
        // The text key is built from the filter's type, so type 2 needs a text named
        // TITLE_INVENTORY_TAB_2.
        filter->SetTitle(StringExtensions::Localize("TITLE_INVENTORY_TAB_" + std::to_string(filter->Type()),
                                                    LocalesCategory::UI));
        // The toggle is set before the subscription below, so setting it cannot yet reach
        // UpdateItems through this filter's event.
        filter->SetToggle(filter->Type() == _currentTabIndex);
        Subscribe(filter->SelectEvent(), on<&This::UpdateItems>(this));
    }
    Subscribe(view.ItemSellPanel->OnSellButtonClick, on<&This::SellItem>(this));
    Subscribe(GameValuesManager().All().UIChanged(), on<&This::UpdateData>(this));
    // The first fill takes the same path as a tap on a tab, its sound included.
    UpdateItems(_currentTabIndex);
}

void WindowInventoryMediator::UpdateItems(int category) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Storage_Tab_Click);
    _currentTabIndex = category;
    _selected = GameValue::None;
    // Forgetting what was shown makes ShowSelected fill the panels even if the first thing and its
    // count are the same as before. Otherwise an amount set earlier would survive the change of
    // tab.
    _shown = {};
    GenerateItems();
    Target().Scroller->Reload();
}

// Something was sold, or has arrived: fills the list anew, and keeps its place if the same thing is selected.
void WindowInventoryMediator::UpdateData(GameValue, int) {
    // GenerateItems replaces the selection when that thing has run out, so the old one is saved
    // for the comparison.
    const GameValue selected = _selected;
    GenerateItems();
    if (selected == _selected) {
        Target().Scroller->ReloadKeepingPosition();
    } else {
        Target().Scroller->Reload();
    }
}

// Clearing the list invalidates every pointer that Selected has returned, so callers must not hold
// one across this method or across anything that sets off UpdateData.
void WindowInventoryMediator::GenerateItems() {
    _currentItemSettings.clear();
    for (const Link<Resource>& resource :
         DesignModelManager().GameObjectsSettings.GetResourceByCategory(_currentTabIndex)) {
        const GameValue value = DesignModelExtension::ToGameValue(resource);
        const int count = GameValuesManager().All().Get(value);
        // Things that the player has none of are left out, so a thing that is sold out disappears
        // on the next fill.
        if (count <= 0) continue;
        _currentItemSettings.push_back(
            {value, count,
             DesignModelExtension::ToModel(resource->SellResource, resource->SellResourceAmount)});
    }
    // The selection stays as long as its thing is still listed. Otherwise it moves to the first
    // thing, or to None when the category is empty.
    if (!Selected())
        _selected = _currentItemSettings.empty() ? GameValue::None : _currentItemSettings.front().Type;
    ShowSelected();
}

// Returns a pointer into the current list, or null if the selected thing is not in it. None counts
// as not found as long as no listed thing has that type.
const InventoryItemSettings* WindowInventoryMediator::Selected() const {
    const auto item = std::ranges::find(_currentItemSettings, _selected, &InventoryItemSettings::Type);
    return item != _currentItemSettings.end() ? &*item : nullptr;
}

void WindowInventoryMediator::ShowSelected() {
    WindowInventoryView& view = Target();
    const InventoryItemSettings* item = Selected();
    view.InfoPanel->SetActive(item != nullptr);
    view.EmptyPanel->SetActive(item == nullptr);
    if (!item) {
        // Without this, a thing that comes back with the same count would be taken as already
        // shown.
        _shown = {};
        return;
    }
    // The amount that the player is about to sell stays while other things arrive.
    if (item->Type == _shown.Type && item->Count == _shown.Count) return;
    // A new count for the same thing also gets here and sets the amount to half again: with 10
    // owned the panel suggests 5, and after those are sold it suggests 2.
    _shown = *item;
    view.NameText->SetText(TitleOf(NameOf(item->Type)));
    view.DescriptionText->SetText(DescriptionOf(NameOf(item->Type)));
    view.IconImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(item->Type)));
    view.ItemSellPanel->SetData(*item);
}

void WindowInventoryMediator::OnItemSelected(GameValue type) {
    _selected = type;
    // Only the cards that exist in the scroller now are switched. Those drawn later compare
    // themselves with the selection in GetCellView, so it has to be set first.
    for (auto* card : Target().Scroller->Object().GetAllInChildren<WindowInventoryCardView>())
        card->ToggleSelect(card->Type() == type);
    ShowSelected();
}

void WindowInventoryMediator::SellItem() {
    const InventoryItemSettings* item = Selected();
    if (!item || item->Price.Amount <= 0) return;
    // The type and the price are copied because Remove leads to UpdateData, which clears the list
    // that the item points into. The item must not be used after that call.
    const GameValue type = item->Type;
    const ResourceAmountModel price = item->Price;
    // The amount is held to what is owned now: 5 chosen with 3 left sells 3.
    const int count = std::min(Target().ItemSellPanel->CountToSell(), item->Count);
    // The effect starts at the sell button, so it is played before Remove, which can fill the
    // panel with another thing or hide it.
    FlyingEffectsManager().RewardsEffect().PlayEffect(
        price.Resource, price.Amount * count,
        {LocationOpenType::WindowInventory, AnalyticsManager().AnalyticsDataHandler().GetResourceName(type)},
        UIAnchor::Control(Target().ItemSellPanel->SellButton()));
    GameValuesManager().All().Remove(type, count);
    // The selection is unchanged if some of the thing is left. If it was sold out, UpdateData has
    // already moved the selection on.
    if (_selected == type) return Engine::Input().EndTapSeries();  // the player may want to keep the rest
    // Another thing is selected now. A tap too many should sell no more than one of it.
    Target().ItemSellPanel->Change(1);
    Engine::Input().GiveTimeToRead();
}

// --- the list ---

int WindowInventoryMediator::GetNumberOfCells(ScrollList&) {
    const int perRow = int(Target().Cell->CardsViews.size());
    // Rounds up so that a last row that is not full still counts: 7 things at 3 per row give 3
    // rows, and an empty list gives 0.
    return (int(_currentItemSettings.size()) + perRow - 1) / perRow;
}

float WindowInventoryMediator::GetCellViewSize(ScrollList&, int) {
    return Target().Cell->Object().Rectangle()->Size().Y;
}

Component* WindowInventoryMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* row = list.GetCell(Target().Cell);
    // Turns a row into a place in the list: with 3 cards per row, row 2 starts at thing 6.
    size_t index = size_t(dataIndex) * row->CardsViews.size();
    for (const Ref<WindowInventoryCardView>& card : row->CardsViews) {
        const bool isShown = index < _currentItemSettings.size();
        // The last row may have more cards than things. Since rows are used again, a card has to
        // be switched on here as well as off.
        card->Object().SetActive(isShown);
        if (isShown) {
            const InventoryItemSettings& item = _currentItemSettings[index];
            card->SetView(item, ResourcesManager().Sprite().Get(NameOf(item.Type)), item.Type == _selected);
            card->OnItemSelected.Add(on<&WindowInventoryMediator::OnItemSelected>(this));
        }
        ++index;
    }
    return row;
}

}  // namespace game
