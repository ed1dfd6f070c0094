/*
 * Asks for consent to a list of resources, shows their total price and then either lets the caller
 * go on or sends the player to the bank. ShowStart builds the question, one pooled row per
 * resource and the sum; Apply compares that sum with the player's balance. Nothing is charged
 * here: the work after consent belongs to the OnApplyAction in the window's data. A row's hint
 * button takes another way out, closing all windows and looking for the resource on the map.
 */
#include "windows/bank/WindowCurrencyPurchase.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/WindowBankData.h"
#include "windows/offers/WindowBankOffer.h"

namespace game {

static const Windows<WindowCurrencyPurchaseMediator> windows;
static const Components<WindowCurrencyPurchaseResourceItem> components;

constexpr LocalizationKey Use{"TXT_USE_INFO", LocalesCategory::UI};

void WindowCurrencyPurchaseResourceItem::Bind(Binder& bind) {
    bind("_icon", _icon)("_countText", _countText)("_useHintButton", _useHintButton);
    _useHintButton->CLICK.Add(on<&WindowCurrencyPurchaseResourceItem::Click>(this));
}

void WindowCurrencyPurchaseResourceItem::Show(const CurrencyPurchaseResource& resource,
                                              std::shared_ptr<const Sprite> icon, bool canUseHint) {
    // Kept for Click, which reports this type to the listener.
    _type = resource.Type;
    _icon->SetSprite(std::move(icon));
    _countText->SetText(std::to_string(resource.Count));
    _useHintButton->Object().SetActive(canUseHint);
}

void WindowCurrencyPurchaseView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_totalPriceText", TotalPriceText)("_priceIcon", PriceIcon)("_description", Description);
    bind("_applyButton", ApplyButton)("_resourceItemPool", ResourceItemPool);
}

void WindowCurrencyPurchaseMediator::ShowStart() {
    // The code below and Apply take the first entry with front(), which needs a list that isn't
    // empty.
    if (Data().ResourcesToBuy.empty()) return CloseSelf();
    WindowCurrencyPurchaseView& view = Target();
    Subscribe(view.ApplyButton->CLICK, on<&WindowCurrencyPurchaseMediator::Apply>(this));
    view.SetTitle(std::string(LocalizationKeys::UI::TITLE_ATTENTION));
    std::string names;
    // The separator is left out while names is still empty, so two entries read like "A ×3, B ×2".
    for (const CurrencyPurchaseResource& resource : Data().ResourcesToBuy)
        names +=
            Format("{0}{1} ×{2}", names.empty() ? "" : ", ", TitleOf(NameOf(resource.Type)), resource.Count);
    // Dynamite on the map is paid for with a stick that the player has: the question is whether to use it.
    const CurrencyPurchaseResource& first = Data().ResourcesToBuy.front();
    std::string question =
        first.Type == first.BuyResource ? Use(names) : LocalizationKeys::UI::TXT_ATTENTION_INFO(names);
    if (Data().IsHintCanBeUsed)
        question = std::string(LocalizationKeys::UI::TXT_ENOUGH_RESOURCES) + ".\n" + question;
    view.Description->SetText(question);
    // The sum is built up in the loop, so it has to start from zero at each showing.
    _totalPrice = 0;
    const SpriteResources& sprites = ResourcesManager().Sprite();
    for (const CurrencyPurchaseResource& resource : Data().ResourcesToBuy) {
        auto* item = view.ResourceItemPool->Get<WindowCurrencyPurchaseResourceItem>();
        // A resource with a picture of its own shows that; otherwise the icon of its type is used.
        const auto icon = resource.AssetName.empty()
                              ? sprites.Get(NameOf(resource.Type))
                              : PictureOfPack(resource.AssetName, resource.Type, sprites);
        item->Show(resource, icon, Data().IsHintCanBeUsed);
        item->OnUseHintButtonClick.Add(on<&WindowCurrencyPurchaseMediator::UseHint>(this));
        // Entries of 30 and 20 give 50. The sum is shown with the first entry's currency and
        // checked against it, so all entries have to share one BuyResource.
        _totalPrice += resource.TotalPrice;
    }
    view.TotalPriceText->SetText(std::to_string(_totalPrice));
    view.PriceIcon->SetSprite(sprites.Get(NameOf(Data().ResourcesToBuy.front().BuyResource)));
}

void WindowCurrencyPurchaseMediator::Apply() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    const GameValue currency = Data().ResourcesToBuy.front().BuyResource;
    // The balance is checked at the click, not when the window opens, so currency gained in
    // between counts.
    if (GameValuesManager().All().IsEnough(currency, _totalPrice)) {
        CloseThen([](const WindowCurrencyPurchaseData& data) {
            if (data.OnApplyAction) data.OnApplyAction();
        });
        return;
    }
    // With too little currency the bank opens at the tab for it, and OnApplyAction isn't called.
    WindowsManager().ForceOpen(WindowType::UI_Window_Bank,
                               std::make_shared<WindowBankData>(TabFor(currency), Data().OpenType));
}

void WindowCurrencyPurchaseMediator::UseHint(GameValue resource) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The resource came by value, so it is still good for the hint after the row that sent it has
    // gone.
    WindowsManager().CloseAll();
    PlayCloseButtonSound();
    LocationManager().Hint().FindResource(resource);
}

void WindowCurrencyPurchaseMediator::HideStart() {
    // Rows go back to the pool, or the next showing would add its own to them.
    Target().ResourceItemPool->ReleaseAllInstances();
    // The callback is copied before it is called, so it stays whole even if the call changes the
    // window's data.
    if (const auto cancel = Data().OnCancelAction) cancel();
}

}  // namespace game
