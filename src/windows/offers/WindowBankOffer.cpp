/*
 * Shows the offers of the bank as cards, in rows of one large card or several small ones. A row's
 * Show decides which cards are in use and calls Init on those, and Init keeps a copy of the offer
 * beside filling the widgets. That copy is what the buy and information buttons later send to
 * their listeners, and what FindReward searches. Large and small cards share one class and differ
 * in which optional parts Bind finds.
 */
#include "windows/offers/WindowBankOffer.h"

#include <algorithm>

#include "content/LocalizationKeys.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<WindowBankOfferView, WindowBankOfferCellView> components;

void WindowBankOfferView::Bind(Binder& bind) {
    bind("_packIcon", _packIcon)("_mainRewardIcon", _mainRewardIcon)("_mainResource", _mainResource);
    bind("_buyButton", _buttonBy)("_price", _price)("_currencyIcon", _currencyIcon);
    bind("_relativeBonus", _relativeBonus)("_relativeBonusText", _relativeBonusText);
    bind("_mainResourceBaseContainer", _mainResourceBaseContainer)("_mainResourceBase", _mainResourceBase);
    bind("_absoluteBonusContainer", _absoluteBonusContainer)("_absoluteBonusText", _absoluteBonusText);
    bind("_absoluteBonusIcon", _absoluteBonusIcon);
    bind.Optional("_titleContainer", _titleContainer).Optional("_title", _title);
    bind.Optional("_buttonInfo", _buttonInfo);
    // The title container marks a large card. With it the reward slots are required, and Init also
    // expects _title; without it the slots stay empty.
    if (_titleContainer) bind("_rewardItems", _rewardItems);

    _buttonBy->CLICK.Add(on<&WindowBankOfferView::Buy>(this));
    if (_buttonInfo) _buttonInfo->CLICK.Add(on<&WindowBankOfferView::ShowInfo>(this));
}

std::shared_ptr<const Sprite> PictureOfPack(const std::string& name, GameValue resource,
                                            const SpriteResources& sprites) {
    // A pack without a sprite of its own gets the soft picture for Soft and the hard one for every
    // other resource.
    const auto own = sprites.TryGet(name);
    return own ? own : sprites.Get(resource == GameValue::Soft ? "BankSoft_6" : "BankHard_6");
}

void WindowBankOfferView::Init(const WindowBankOfferData& data, const SpriteResources& sprites) {
    _data = data;
    _packIcon->SetSprite(PictureOfPack(data.AssetName, data.MainResource, sprites));
    _mainResource->SetText(std::to_string(data.MainResourceAmount));
    const auto icon = sprites.Get(NameOf(data.MainResource));
    _mainRewardIcon->SetSprite(icon);

    // With None as the price resource, the ready price text is shown and the currency icon hidden;
    // otherwise the amount is shown with its icon.
    const bool isMoney = data.PriceResource == GameValue::None;
    _price->SetText(isMoney ? data.BasicPrice : std::to_string(data.PriceResourceAmount));
    _currencyIcon->Object().SetActive(!isMoney);
    if (!isMoney) _currencyIcon->SetSprite(sprites.Get(NameOf(data.PriceResource)));

    // At most one of the two bonus marks is visible, and a bonus of 0 shows neither.
    const auto hasBonus = [&](BankOfferBonusType type) {
        return data.BonusType == type && data.BonusValue != 0;
    };
    _absoluteBonusContainer->SetActive(hasBonus(BankOfferBonusType::Absolute));
    _absoluteBonusText->SetText("+" + std::to_string(data.BonusValue));
    _absoluteBonusIcon->SetSprite(icon);
    _relativeBonus->SetActive(hasBonus(BankOfferBonusType::Relative));
    _relativeBonusText->SetText("+" + std::string(LocalizationKeys::UI::TXT_PACK_BONUS(data.BonusValue)));
    // The regular amount appears if it is known and differs: 100 beside an offer of 120 is shown,
    // while 0 or 120 is hidden.
    _mainResourceBaseContainer->SetActive(data.MainResourceBaseAmount != 0 &&
                                          data.MainResourceBaseAmount != data.MainResourceAmount);
    _mainResourceBase->SetText(std::to_string(data.MainResourceBaseAmount));

    if (!_titleContainer) return;
    const std::string title = StringExtensions::Localize(data.PackName, LocalesCategory::UI);
    // A title that comes out equal to its key is hidden, so the player doesn't read the raw key.
    _titleContainer->SetActive(title != data.PackName);
    _title->SetText(title);
    // Goes through the slots, not the rewards: with three slots and two rewards the third slot is
    // hidden, and with five rewards the last two don't appear.
    for (size_t i = 0; i < _rewardItems.size(); ++i) {
        const bool isUsed = i < data.AdditionalRewards.size();
        _rewardItems[i]->Object().SetActive(isUsed);
        if (!isUsed) continue;
        const ResourceAmountModel& reward = data.AdditionalRewards[i];
        _rewardItems[i]->SetResourceCount(std::to_string(reward.Amount));
        _rewardItems[i]->SetResourceImage(sprites.Get(NameOf(reward.Resource)));
    }
}

const SceneObject* WindowBankOfferView::FindReward(GameValue resource) const {
    // A missing resource gives an index equal to the number of rewards, which fails the check
    // below. The check also covers a reward without a slot, and a small card, which has no slots,
    // gives null.
    const auto reward = std::ranges::find(_data.AdditionalRewards, resource, &ResourceAmountModel::Resource);
    const auto index = size_t(reward - _data.AdditionalRewards.begin());
    return index < std::min(_data.AdditionalRewards.size(), _rewardItems.size())
               ? &_rewardItems[index]->Object()
               : nullptr;
}

void WindowBankOfferCellView::Bind(Binder& bind) {
    bind("_bigOffer", _bigOffer)("_smallOffers", _smallOffers)("_buttonShowMore", _buttonShowMore);
}

std::vector<Ref<WindowBankOfferView>> WindowBankOfferCellView::Cards() const {
    // A copy of the list, so adding the large card at the end leaves _smallOffers as it was.
    // Hidden cards are included.
    std::vector cards = _smallOffers;
    cards.push_back(_bigOffer);
    return cards;
}

void WindowBankOfferCellView::Show(std::span<const WindowBankOfferData> offers, bool isBigOffer,
                                   bool isShowMore, const SpriteResources& sprites) {
    // "More offers" takes the place of the last offer: three offers with it leave two cards. The
    // span must not be empty then, as the unsigned count would wrap around.
    const size_t cards = offers.size() - size_t(isShowMore);
    // The large card needs exactly one offer. A large row with another count shows no cards, since
    // the small ones are off as well.
    _bigOffer->Object().SetActive(isBigOffer && cards == 1);
    if (isBigOffer && cards == 1) _bigOffer->Init(offers.front(), sprites);
    for (size_t i = 0; i < _smallOffers.size(); ++i) {
        const bool isUsed = !isBigOffer && i < cards;
        _smallOffers[i]->Object().SetActive(isUsed);
        if (isUsed) _smallOffers[i]->Init(offers[i], sprites);
    }
    _buttonShowMore->Object().SetActive(isShowMore);
}

}  // namespace game
