/*
 * Fills the market window and sends the chosen thing to be placed on the map. Opening the window
 * or picking a tab runs GetItemsToShow, which loads the tab's items, orders them and hands their
 * pictures to the draggable list. The list calls back with an index into _itemsSettings, so that
 * vector and the list must change together. Dragging a card out or tapping its price closes the
 * window and starts the placement with the data from PlacementOf.
 */
#include "windows/market/WindowMarket.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/player/LocationMarketNotificationHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/location/MapObjectPlacing.h"
#include "windows/location/WindowBuildingPlacement.h"

namespace game {

static const Windows<WindowMarketMediator> windows;
static const Components<WindowMarketCard> components;

namespace {

constexpr int AnimalTab = 2;

LocationOpenType GetTabLocationType(int tab) {
    using enum LocationOpenType;
    // The order is the tab number, counted from 0: tab 2 gives WindowMarketAnimals, in step with
    // AnimalTab. A negative number or one past 5 falls back to WindowMarket.
    constexpr LocationOpenType Types[] = {WindowMarketBuildings, WindowMarketExpPoints,  WindowMarketAnimals,
                                          WindowMarketWorkers,   WindowMarketDecoration, WindowMarketFences};
    return tab >= 0 && size_t(tab) < std::size(Types) ? Types[tab] : WindowMarket;
}

std::string Amount(const ResourceAmountModel& amount) {
    return RichTextIconExtension::GetImageResource(NameOf(amount.Resource)) + " " +
           std::to_string(amount.Amount);
}

// Why there is no price on the card.
std::string StatusOf(const StoreItemSettings& item, const ManagersGetters& game) {
    using UI = LocalizationKeys::UI;
    // Installed is answered first, so neither level nor points are mentioned for a thing that is
    // already at its limit.
    if (item.StoreItemStatus == StoreItemStatus::Installed)
        return item.IsSingleInstance() ? UI::TXT_ON_THE_ISLAND : UI::TXT_MARKET_MAX_AMOUNT;
    std::string missing;
    // At level 5, an item that opens at 7 gets the level text with 7 and two spaces, which keep it
    // apart from the points that may follow.
    if (item.NextOpeningLevel > game.GameValuesManager().Level().Value())
        missing = std::string(UI::TXT_LVL) + std::to_string(item.NextOpeningLevel) + "  ";
    const ResourceAmountModel& points = item.ExplorationPointsRequirement;
    if (game.GameValuesManager().All().Get(points.Resource) < points.Amount) missing += Amount(points);
    // If the level is reached, the thing waits only for the building that it needs.
    const bool isAllowed = item.CountToPlace > 0;
    if (item.RequiredBuilding.empty() || (!missing.empty() && !isAllowed)) return missing;
    return Format(StringExtensions::Localize("TXT_MARKET_NEEDS", LocalesCategory::UI),
                  TitleOf(item.RequiredBuilding));
}

}  // namespace

// --- a card ---

void WindowMarketCard::Bind(Binder& bind) {
    bind("_itemNameText", _itemNameText)("_amountText", _amountText)("_statusText", _statusText);
    bind("_priceHandler", _priceHandler)("_priceText", _priceText)("_indicatorHandler", _indicatorHandler);
    bind("_informationButton", _informationButton)("_informationHandler", _informationHandler);
    bind("_informationDescription", _informationDescription);
    // Both buttons pass on the card itself, and the mediator works out from it which item is
    // meant.
    _informationButton->CLICK.Add(on<&WindowMarketCard::OnClick>(this));
    _priceHandler->CLICK.Add(on<&WindowMarketCard::OnBuy>(this));
}

void WindowMarketCard::SetData(const StoreItemSettings& item, const ManagersGetters& game, bool isNew) {
    _itemNameText->SetText(TitleOf(item.Type));
    _informationDescription->SetText(
        StringExtensions::Localize("TXT_MARKET_INFO_" + ToUpper(item.Type), LocalesCategory::InfoTips));
    _indicatorHandler->SetActive(isNew);
    // A card filled again for another item must not keep the description open from before.
    ToggleDescription(false);

    // Both texts start empty, and an empty one hides its label below. An item that is neither
    // stored nor available leaves the price empty, which brings up the status in its place.
    std::string amount, price;
    if (item.StoreItemStatus == StoreItemStatus::Storage) {
        amount = std::string(LocalizationKeys::UI::TITLE_INVENTORY_RESOURCE_AMOUNT) +
                 std::to_string(item.CurrentMaxAmount);
        price = StringExtensions::Localize("BTN_PLACE", LocalesCategory::UI);
    } else if (item.StoreItemStatus == StoreItemStatus::Available) {
        // An unlimited item has no count worth showing, so its amount stays empty.
        if (item.CurrentMaxAmount != StoreItemSettings::Unlimited)
            amount = LocalizationKeys::UI::TXT_AVAILABLE(item.CurrentAmount, item.CurrentMaxAmount);
        price = Amount(item.Price);
    }
    _amountText->Object().SetActive(!amount.empty());
    _amountText->SetText(amount);
    _priceHandler->Object().SetActive(!price.empty());
    _priceText->SetText(price);
    _statusText->Object().SetActive(price.empty());
    _statusText->SetText(price.empty() ? StatusOf(item, game) : "");
}

// --- the window ---

void WindowMarketView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_filters", Filters)("_cards", Cards)("_emptyText", EmptyText);
}

void WindowMarketMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Market_Open);
}

void WindowMarketMediator::ShowStart() {
    using This = WindowMarketMediator;
    WindowMarketView& view = Target();
    UILinkStorageManager().Link(UILinkKey::Window_BuildingStore_Close_Button1, view.CloseButton);
    Subscribe(view.Cards->OnCellShown, on<&This::ShowCard>(this));
    Subscribe(view.Cards->OnTakenOut, on<&This::OnTakenOut>(this));
    Subscribe(view.Cards->OnAsked, on<&This::OnAsked>(this));
    Subscribe(view.Cards->OnScrolling, on<&This::CloseHint>(this));
    // The toggle is set before the filter is subscribed to, so marking the first tab doesn't load
    // it through this listener; the call after the loop does.
    for (const Ref<ProductFilterView>& filter : view.Filters) {
        filter->SetTitle(StringExtensions::Localize("TITLE_MARKET_TAB_" + std::to_string(filter->Type()),
                                                    LocalesCategory::UI));
        filter->SetToggle(filter->Type() == Data().TabId);
        if (filter->Type() == AnimalTab)
            filter->Link(UILinkKey::Window_BuildingStore_AnimalTab, UILinkStorageManager());
        Subscribe(filter->SelectEvent(), on<&This::GetItemsToShow>(this));
    }
    GetItemsToShow(Data().TabId);
}

// Takes back the link that ShowCard makes for the picture of the first card.
void WindowMarketMediator::HideStart() {
    UILinkStorageManager().Unlink(UILinkKey::Window_BuildingStore_MovableObject);
}

void WindowMarketMediator::GetItemsToShow(int tab) {
    // Runs before the new items are loaded, since it also clears _isHinting, which may be set
    // again below.
    CloseHint();
    CloseDescription();
    _tab = tab;
    _itemsSettings = LocationManager().MapObjectSettings().GetMarketSettingsTab(tab);
    // ObjectId is a position in the tab as it was loaded, so it must be used before sorting, and
    // it counts just for the tab that the window was opened with. With five items and ObjectId 3,
    // item 3 goes first and items 0, 1, 2 and 4 are sorted behind it. A negative or too large
    // position means plain sorting.
    const int hinted = tab == Data().TabId ? Data().ObjectId : -1;
    if (hinted >= 0 && hinted < int(_itemsSettings.size())) {
        std::vector<StoreItemSettings> rest = std::move(_itemsSettings);
        _itemsSettings = {std::move(rest[size_t(hinted)])};
        // What is left at this position has been moved from, so it has to go before the rest is
        // sorted.
        rest.erase(rest.begin() + hinted);
        SortForMarket(rest);
        // Must be set before the list is shown, because ShowCard reads it when the first card
        // appears.
        _isHinting = true;
        std::ranges::move(rest, std::back_inserter(_itemsSettings));
    } else {
        SortForMarket(_itemsSettings);
    }
    LocationMarketNotificationHandler& news = LocationManager().LocationMarketNotification();
    for (const Ref<ProductFilterView>& filter : Target().Filters) {
        const size_t count = news.GetObjectsTypeFromTab(filter->Type()).size();
        filter->ToggleNotification(count > 0);
        filter->SetNotificationCount(std::to_string(count));
    }
    // Keeps an own copy of what is new before the handler hears that the tab is opened, so that
    // the cards can still be marked afterwards.
    _notificationItems = news.GetObjectsTypeFromTab(tab);
    news.TabOpened(tab);

    // Built in the order of _itemsSettings, without leaving out an item; otherwise the indexes
    // from the list would point at the wrong things.
    std::vector<DraggableList::Item> cards;
    for (const StoreItemSettings& item : _itemsSettings) {
        const bool canBePlaced = item.StoreItemStatus == StoreItemStatus::Available ||
                                 item.StoreItemStatus == StoreItemStatus::Storage;
        // The second field is true for what can't be placed now, neither bought nor taken from
        // storage.
        cards.push_back({ResourcesManager().Sprite().Get(item.Type), !canBePlaced});
    }
    WindowMarketView& view = Target();
    view.EmptyText->Object().SetActive(cards.empty());
    view.Cards->Show(std::move(cards));
}

void WindowMarketMediator::ShowCard(int index, DraggableListCell& cell) {
    const StoreItemSettings& item = _itemsSettings[size_t(index)];
    auto& card = *cell.Object().Get<WindowMarketCard>();
    card.SetData(item, *this, std::ranges::count(_notificationItems, item.Type) > 0);
    // Added whenever a cell is shown; the card drops both listeners again in OnDisable.
    card.OnInformationClick.Add(on<&WindowMarketMediator::OnInformationClick>(this));
    card.OnPriceClick.Add(on<&WindowMarketMediator::OnPriceClick>(this));
    // The link and the hint belong to the first card alone, which is where GetItemsToShow puts the
    // hinted item.
    if (index != 0) return;
    UILinkStorageManager().Link(UILinkKey::Window_BuildingStore_MovableObject,
                                Ref<MovableImageWithScroller>(&cell.Icon()));
    if (_isHinting) LocationManager().Hint().TooltipHint().ShowHintInMarket(cell.Object());
}

// Copies what the placement needs out of the item. The open type comes from _tab, so call this
// while the item's tab is still the current one.
std::shared_ptr<WindowBuildingPlacementData> WindowMarketMediator::PlacementOf(
    const StoreItemSettings& item) const {
    auto placement = std::make_shared<WindowBuildingPlacementData>();
    placement->CountToPlace = item.CountToPlace;
    placement->ResourceType = item.Price.Resource;
    placement->Price = item.Price.Amount;
    placement->StoreItemStatus = item.StoreItemStatus;
    placement->OpenType = GetTabLocationType(_tab);
    return placement;
}

void WindowMarketMediator::OnTakenOut(int index, PointerEvent& finger) {
    const StoreItemSettings item = _itemsSettings[size_t(index)];
    const auto placement = PlacementOf(item);
    CloseThen(
        [&](const WindowMarketData&) { PlaceFromWindow(LocationManager(), item.Type, finger, placement); });
}

void WindowMarketMediator::OnPriceClick(WindowMarketCard& card) {
    if (Scenarios().Director().Processing()) return;  // the lesson shows how to drag
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The card doesn't know its index, but the list cell on the same scene object does. The item
    // is copied, and the callback holds its own copies, so it doesn't depend on _itemsSettings
    // once the window closes.
    const StoreItemSettings item = _itemsSettings[size_t(card.Object().Get<DraggableListCell>()->Index())];
    CloseThen([this, item, placement = PlacementOf(item)](const WindowMarketData&) {
        PlaceInView(LocationManager(), item.Type, placement);
    });
}

// --- what the things are ---

void WindowMarketMediator::OnAsked(int index, bool) {
    // The list may have no cell for this index, and then nothing happens. Otherwise this does the
    // same as a tap on the information button, whether the card is locked or not.
    if (const DraggableListCell* cell = Target().Cards->CellAt(index))
        OnInformationClick(*cell->Object().Get<WindowMarketCard>());
}

void WindowMarketMediator::OnInformationClick(WindowMarketCard& card) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Read before CloseDescription, which may hide this very card. A second tap finds true here
    // and leaves the text closed; reading it later would open the text again.
    const bool isShown = card.IsDescriptionShown();
    CloseHint();  // the arrow would lie on the text
    CloseDescription();
    card.ToggleDescription(!isShown);
    _currentCardWithTooltip = &card;
}

void WindowMarketMediator::CloseDescription() {
    if (_currentCardWithTooltip) _currentCardWithTooltip->ToggleDescription(false);
}

void WindowMarketMediator::CloseHint() {
    // Without this, the hint would come back as soon as the first card is shown again.
    _isHinting = false;
    LocationManager().Hint().TooltipHint().CloseHintTooltip();
}

}  // namespace game
