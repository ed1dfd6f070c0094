/*
 * Shows the price of a treasure beside what the player owns, and keeps the owned amount up to date
 * while the tooltip is open. A tap tests the amount anew: if it is enough the base runs OnTap,
 * otherwise a note opens at the same anchor and names the missing resource.
 */
#include "ui/tooltips/TreasureLockedTooltip.h"

#include "content/LocalizationKeys.h"
#include "content/Titles.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"

namespace game {

static const Components<TreasureLockedTooltipMediator> components;

void TreasureLockedTooltipMediator::Bind(Binder& bind) {
    TooltipMediator::Bind(bind);
    bind("_requiredValue", _requiredValue);
}

void TreasureLockedTooltipMediator::ShowStart() {
    SetIcon(NameOf(Data().PriceResources));
    _requiredValue->SetText("/" + std::to_string(Data().RequiredResourceAmount));
    ShowOwned();
    // The handler doesn't look at which value has changed, it just reads the owned amount again.
    // Close ends the subscription.
    Subscribe(GameValuesManager().All().Changed(),
              on<&TreasureLockedTooltipMediator::OnGameValueChanged>(this));
}

bool TreasureLockedTooltipMediator::IsEnough() const {
    return GameValuesManager().All().IsEnough(Data().PriceResources, Data().RequiredResourceAmount);
}

void TreasureLockedTooltipMediator::ShowOwned() {
    _label->SetText(std::to_string(GameValuesManager().All().Get(Data().PriceResources)));
    // The tint and the tap use the same test, so a reddish number means that a tap brings the
    // note.
    _label->SetTint(IsEnough() ? Color{1, 1, 1} : Color{1, 0.42f, 0.38f});
}

void TreasureLockedTooltipMediator::OnClick() {
    if (IsEnough()) return TooltipMediator::OnClick();
    const std::string needed = LocalizationKeys::UI::TXT_FLYNOTE_COLLECT_TREASURE_LOCKED_ITEMS;
    TooltipManager().Open(
        TooltipType::UI_Window_Flynote,
        {.Anchor = Data().Anchor, .Text = needed + " " + DescriptionOf(NameOf(Data().PriceResources))});
}

}  // namespace game
