/*
 * Runs the offer window for two window types, taking the offer from the purchase handler that
 * matches the type and showing it in a view built from a template that the settings name. Opening
 * starts the pack, fetches its settings, builds or reuses the view, fills it and then subscribes
 * to updates, ticks and price changes. The settings and the view are shared state: the methods for
 * prices, timer and buying use them without a check, so they rely on the opening having got that
 * far.
 */
#include "windows/offers/WindowPack.h"

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsManager.h"
#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "net/design/DesignModelExtension.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/offers/WindowBankOfferInfo.h"

namespace game {

static const Windows<WindowPackMediator> windows;
static const Components<WindowPackChildView> components;

void WindowPackChildView::Bind(Binder& bind) {
    bind("_buyButton", BuyButton)("_closeButton", CloseButton)("_infoButton", InfoButton);
    bind("_itemPoolFactory", ItemPoolFactory)("_mainItemIcon", MainItemIcon)("_mainItemLabel", MainItemLabel);
    bind("_basePrice", BasePrice)("_discountPrice", DiscountPrice)("_saleLabel", SaleLabel);
    bind("_timerText", TimerText)("_title", Title);
}

void WindowPackView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_parentTransform", ParentTransform);
}

// Any type other than the promo pack falls through to the starter pack, so a third window type
// would need its own case here.
PackOffer& WindowPackMediator::Pack() const {
    if (Type() == WindowType::UI_Window_PromoPack) return AmbercrestSdkManager().PromoPackIAPHandler();
    return AmbercrestSdkManager().StarterPackIAPHandler();
}

void WindowPackMediator::ShowStart() {
    // The pack is started before its settings are read. Without settings there is nothing to show,
    // and the window closes before any subscription is made.
    Pack().StartPack();
    _settings = Pack().GetCurrentOfferSettings();
    if (!_settings) return CloseSelf();
    // The view is kept between openings. The same template name reuses it, while another name
    // destroys the old view first, so that two never lie under the same parent.
    if (!_packView || _packTemplate != _settings->PrefabName) {
        if (_packView) _packView->Object().Destroy();
        _packTemplate = _settings->PrefabName;
        _packView = AddressablesManager().Loader().InstantiatePrefabSync<WindowPackChildView>(
            AddressablesPath::UIPath(_packTemplate), Target().ParentTransform.Get());
        // The template name is already stored at this point, but the empty view still makes the
        // next opening try again.
        if (!_packView) return CloseSelf();
    }
    InitPack();
    Subscribe(Pack().OnPackUpdated(), on<&WindowPackMediator::CloseSelf>(this));
    Subscribe(Pack().OnSecondTickCallback(), on<&WindowPackMediator::UpdateTimer>(this));
    // A price change repeats InitPrice alone. InitPack also subscribes the buttons, so it runs
    // once per opening.
    Subscribe(AmbercrestSdkManager().IAPHandler().OnPriceUpdated(), on<&WindowPackMediator::InitPrice>(this));
    AnalyticsManager().AnalyticsHandler().PromoWindowOpen(
        _settings->DesignName, _settings->AssetName, _settings->BasicPrice,
        AnalyticsManager().AnalyticsHelper().GetTriggerSourceId(Data().OpenType));
}

void WindowPackMediator::InitPack() {
    const SpriteResources& sprites = ResourcesManager().Sprite();
    WindowPackChildView& view = *_packView;
    view.Title->SetText(StringExtensions::Localize(_settings->LocalizationKey, LocalesCategory::UI));
    // A BonusValue of 50 reads as "+50%".
    view.SaleLabel->SetText(Format("+{0}%", _settings->BonusValue));
    Subscribe(view.BuyButton->CLICK, on<&WindowPackMediator::TryBuy>(this));
    Subscribe(view.CloseButton->CLICK, on<&WindowPackMediator::Close>(this));
    Subscribe(view.InfoButton->CLICK, on<&WindowPackMediator::OpenInfoWindow>(this));
    InitPrice();
    UpdateTimer();

    view.MainItemIcon->SetSprite(sprites.Get(_settings->MainResource->AssetName));
    view.MainItemLabel->SetText(std::to_string(_settings->MainResourceAmount));
    ShowRewards(*view.ItemPoolFactory, DesignModelExtension::ToModel(_settings->SecondaryResources), sprites);
}

void WindowPackMediator::InitPrice() {
    const AmbercrestSdkIAPHandler& store = AmbercrestSdkManager().IAPHandler();
    // An empty price from the store is replaced by the design price with a dollar sign. Each label
    // decides for itself, so one may show the store's price and the other the design's.
    const auto orDesign = [](const std::string& price, float design) {
        return price.empty() ? Format("{0}$", design) : price;
    };
    _packView->DiscountPrice->SetText(
        orDesign(store.LocalizedPrice(_settings->AssetName), _settings->BasicPrice));
    _packView->BasePrice->SetText(
        orDesign(store.GetOfferFullPrice(_settings->AssetName), _settings->FullPrice));
}

void WindowPackMediator::UpdateTimer() {
    _packView->TimerText->SetText(TimeFormatManager().FormatLeft(Pack().TimeToUpdate(_settings->AssetName)));
}

void WindowPackMediator::TryBuy() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Both values are copied before all windows close, so the purchase does not depend on what
    // closing does to the window's data or settings.
    const LocationOpenType openType = Data().OpenType;
    const std::string assetName = _settings->AssetName;
    WindowsManager().CloseAll();
    Pack().Purchase(assetName, openType);
}

// Turns the settings into the form that the info window takes. The base amount is the same as the
// main amount, and the bonus travels separately in its type and value.
WindowBankOfferData WindowPackMediator::CreateOfferData() const {
    const std::string price = AmbercrestSdkManager().IAPHandler().LocalizedPrice(_settings->AssetName);
    return {.PackName = _settings->DesignName,
            .AssetName = _settings->AssetName,
            .MainResource = DesignModelExtension::ToGameValue(_settings->MainResource),
            .MainResourceAmount = _settings->MainResourceAmount,
            .MainResourceBaseAmount = _settings->MainResourceAmount,
            .BasicPrice = price.empty() ? Format("{0}", _settings->BasicPrice) : price,
            .BonusType = _settings->BonusType,
            .BonusValue = _settings->BonusValue,
            .AdditionalRewards = DesignModelExtension::ToModel(_settings->SecondaryResources)};
}

void WindowPackMediator::OpenInfoWindow() {
    auto data = std::make_shared<WindowBankOfferInfoData>();
    data->OfferData = CreateOfferData();
    // The offer handed back is ignored, because TryBuy reads the same settings that filled it. The
    // callback captures this, hence the tie to the mediator's lifetime.
    data->OnTryBy = whileAlive(this, [this](const WindowBankOfferData&) { TryBuy(); });
    OpenWindowAbove(WindowType::UI_Window_BankOfferInfo, std::move(data));
}

void WindowPackMediator::HideStart() {
    // The view is missing if the opening gave up early. Only the reward items go back to the pool;
    // the view itself stays for the next opening.
    if (_packView) _packView->ItemPoolFactory->ReleaseAllInstances();
}

}  // namespace game
