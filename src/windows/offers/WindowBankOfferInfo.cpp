/*
 * Fills the window that lists what an offer contains and passes a tap on its buy button back to
 * whoever opened it. ShowStart reads the offer from the window's data and writes the price, the
 * main resource and the further rewards into their widgets. The purchase itself is left to the
 * OnTryBy callback in that data.
 */
#include "windows/offers/WindowBankOfferInfo.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowBankOfferInfoMediator> windows;
static const Components<WindowBankOfferInfoItem> components;

void WindowBankOfferInfoItem::Bind(Binder& bind) {
    bind("_icon", _icon)("_amount", _amount)("_info", _info);
}

void WindowBankOfferInfoItem::Show(const ResourceAmountModel& reward, const SpriteResources& sprites) {
    // One name finds both the picture and the line of description.
    const std::string_view name = NameOf(reward.Resource);
    _icon->SetSprite(sprites.Get(name));
    _amount->SetText(std::to_string(reward.Amount));
    _info->SetText(DescriptionOf(name, LocalesCategory::UI));
}

void WindowBankOfferInfoView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_buyButton", ButtonBy)("_price", Price)("_currencyIcon", CurrencyIcon);
    bind("_mainResource", MainItem)("_additionalItems", AdditionalItems);
}

void WindowBankOfferInfoMediator::ShowStart() {
    const WindowBankOfferData& offer = Data().OfferData;
    const SpriteResources& sprites = ResourcesManager().Sprite();
    WindowBankOfferInfoView& view = Target();
    view.SetTitle(std::string(LocalizationKeys::UI::TITLE_OFFER_INCLUDES));

    // The same rule as on the card: no price resource means the ready text in real money and no
    // currency icon.
    const bool isMoney = offer.PriceResource == GameValue::None;
    view.Price->SetText(isMoney ? offer.BasicPrice : std::to_string(offer.PriceResourceAmount));
    view.CurrencyIcon->Object().SetActive(!isMoney);
    if (!isMoney) view.CurrencyIcon->SetSprite(sprites.Get(NameOf(offer.PriceResource)));

    view.MainItem->Show({.Resource = offer.MainResource, .Amount = offer.MainResourceAmount}, sprites);
    // Slots without a reward are hidden, and rewards beyond the last slot are left out.
    for (size_t i = 0; i < view.AdditionalItems.size(); ++i) {
        const bool isUsed = i < offer.AdditionalRewards.size();
        view.AdditionalItems[i]->Object().SetActive(isUsed);
        if (isUsed) view.AdditionalItems[i]->Show(offer.AdditionalRewards[i], sprites);
    }
    Subscribe(view.ButtonBy->CLICK, on<&WindowBankOfferInfoMediator::TryBy>(this));
}

void WindowBankOfferInfoMediator::TryBy() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // A copy, so the callback and its offer stay valid even if the call changes the window's data.
    // An empty callback is skipped, because calling an empty std::function throws.
    const WindowBankOfferInfoData data = Data();
    if (data.OnTryBy) data.OnTryBy(data.OfferData);
}

}  // namespace game
