/*
 * Fills the card of one pack and passes on clicks on its buy button. SetView remembers the pack's
 * id, which the click handler later hands to the listener, so a click concerns the data that was
 * set last.
 */
#include "windows/bank/WindowBankCard.h"

#include "content/resources/SpriteResources.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<WindowBankCardView> components;

void WindowBankCardView::Bind(Binder& bind) {
    bind("_icon", _icon)("_packIcon", _packIcon)("_amountText", _amountText);
    bind("_buyButton", _buyButton)("_currencyText", _currencyText)("_currencyIcon", _currencyIcon);
    _buyButton->CLICK.Add(on<&WindowBankCardView::BuyClicked>(this));
}

void WindowBankCardView::SetView(const WindowBankCardData& data, const SpriteResources& sprites) {
    _id = data.Id;
    _icon->SetSprite(sprites.Get(NameOf(data.Type)));
    _packIcon->SetSprite(sprites.Get(data.AssetName));
    // AmountText replaces the whole label, plus sign included; without it an Amount of 50 shows as
    // "+50".
    _amountText->SetText(data.AmountText.empty() ? "+" + std::to_string(data.Amount) : data.AmountText);
    const bool isMoney = data.CurrencyType == GameValue::None;
    _currencyText->SetText(Format(isMoney ? "{0}$" : "{0}", data.Price));
    // Set for both kinds of price, so a card that showed one kind before can show the other.
    _currencyIcon->Object().SetActive(!isMoney);
    if (!isMoney) _currencyIcon->SetSprite(sprites.Get(NameOf(data.CurrencyType)));
}

}  // namespace game
