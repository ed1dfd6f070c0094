/*
 * Fills a bubble about an item with its time, price, stock and ingredients, and places it above
 * the item's picture. Show decides by level and exploration points whether facts and ingredients
 * appear, creates a row for each ingredient and then subscribes to changes of the game values
 * until Hide ends that. ShowOwned writes the amounts the player has, for the product and for the
 * rows.
 */
#include "windows/production/ItemBubble.h"

#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "ui/windows/BaseWindowMediator.h"

namespace game {

static const Components<ItemBubble, ItemBubbleRow> components;
namespace {

constexpr Color Enough{0.62f, 1, 0.45f};
constexpr Color TooLittle{1, 0.45f, 0.4f};

}  // namespace

// --- an ingredient ---

void ItemBubbleRow::Bind(Binder& bind) {
    bind("_icon", _icon)("_amount", _amount)("_name", _name)("_findButton", _findButton);
    _findButton->CLICK.Add(on<&ItemBubbleRow::Find>(this));
}

void ItemBubbleRow::Show(const BaseWindowMediator& window, const ResourceAmountModel& required) {
    // Kept because ShowOwned compares with it whenever the amounts are written.
    _required = required;
    const std::string_view name = NameOf(required.Resource);
    _icon->SetSprite(window.ResourcesManager().Sprite().Get(name));
    _name->SetText(TitleOf(name));
    // A row may lack this component, so it is tested first.
    if (auto* description = Object().Get<WindowTooltipDescriptionItem>()) {
        description->SetTitle(TitleOf(name));
        description->SetDescription(DescriptionOf(name));
    }
}

void ItemBubbleRow::ShowOwned(const AllGameValuesHandler& values) {
    const int owned = values.Get(_required.Resource);
    // Exactly the required amount is enough. 3 owned of 5 gives 3/5 in the TooLittle tint with the
    // find button; 5 of 5 gets the other tint and no button.
    const bool isEnough = owned >= _required.Amount;
    _amount->SetText(std::to_string(owned) + "/" + std::to_string(_required.Amount));
    _amount->SetTint(isEnough ? Enough : TooLittle);
    _findButton->Object().SetActive(!isEnough);
}

// --- the bubble ---

void ItemBubble::Bind(Binder& bind) {
    bind("_title", _title)("_facts", _facts)("_timeHolder", _timeHolder)("_time", _time);
    bind("_priceHolder", _priceHolder)("_price", _price)("_priceIcon", _priceIcon)("_owned", _owned);
    bind("_levelLock", _levelLock)("_pointsLock", _pointsLock)("_points", _points)("_rows", _rows);
}

// Both conditions have to hold. Show passes 0 for one of them to test the other alone, so that
// each lock appears only for its own reason.
bool ItemBubble::IsUnlocked(const BaseWindowMediator& window, int level, int explorationPoints) {
    const GameValuesManager& values = window.GameValuesManager();
    return values.Level().Value() >= level &&
           values.All().Get(GameValue::ExplorationPoints) >= explorationPoints;
}

void ItemBubble::Show(BaseWindowMediator& window, const ItemBubbleData& data, const SceneObject& picture) {
    const bool isUnlocked = IsUnlocked(window, data.UnlockLevel, data.ExplorationPoints);
    _title->SetText(TitleOf(data.Name));

    _levelLock->Object().SetActive(!IsUnlocked(window, data.UnlockLevel, 0));
    _levelLock->SetText(LocalizationKeys::UI::TXT_LEVEL_LOCK(data.UnlockLevel));
    _pointsLock->SetActive(!IsUnlocked(window, 0, data.ExplorationPoints));
    _points->SetText(std::to_string(data.ExplorationPoints));

    _facts->SetActive(isUnlocked);
    _timeHolder->SetActive(data.Time > Duration());
    _time->SetText(window.TimeFormatManager().FormatLeft(data.Time.TotalSeconds()));
    _priceHolder->SetActive(data.Price.has_value());
    if (data.Price) {
        _price->SetText(std::to_string(data.Price->Amount));
        _priceIcon->SetSprite(window.ResourcesManager().Sprite().Get(NameOf(data.Price->Resource)));
    }
    _owned->Object().SetActive(isUnlocked);
    _product = data.Product;

    // The bubble can be shown again for another item, so the rows of the last one go first.
    _rows->ReleaseAllInstances();
    if (isUnlocked) {
        for (const ResourceAmountModel& ingredient : data.Ingredients) {
            auto* row = _rows->Get<ItemBubbleRow>();
            row->Show(window, ingredient);
            row->OnFind.Add(on<&ItemBubble::Find>(this));
        }
    }
    // Hidden for a locked item and for one without ingredients, as neither makes a row.
    _rows->Object().SetActive(_rows->CountInstances() > 0);
    Object().SetActive(true);
    _values = &window.GameValuesManager().All();
    // Without this, a second Show with no Hide in between would leave the older subscription in
    // place.
    _following.Clear();
    _following.Add(_values->Changed(), on<&ItemBubble::OnGameValueChanged>(this));
    ShowOwned();
    // The new texts and rows can change the size, which has to be settled before PlaceAbove.
    Object().Rectangle()->UpdateLayout();
    PlaceAbove(Object(), picture);
}

void ItemBubble::Hide() {
    _following.Clear();
    Object().SetActive(false);
}

void ItemBubble::ShowOwned() {
    _owned->SetText(std::string(LocalizationKeys::UI::TITLE_INVENTORY_RESOURCE_AMOUNT) +
                    std::to_string(_values->Get(_product)));
    for (ItemBubbleRow* row : _rows->Object().GetAllInChildren<ItemBubbleRow>())
        row->ShowOwned(*_values);
}

}  // namespace game
