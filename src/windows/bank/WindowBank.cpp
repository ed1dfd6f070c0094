/*
 * Lists the offers of the chosen tab and sells them. GetItemsToShow sets the tab and Fill rebuilds
 * _offers from the design settings, big offers first, with their number in _bigOfferCount; from
 * these two the list methods work out rows of one big card or two small ones. A tapped card leads
 * to TryBuy, which sends an offer without a price resource to the store and settles the others
 * through ConfirmPayment. After each Fill the list has to be given its source or reloaded, because
 * the number of rows may have changed.
 */
#include "windows/bank/WindowBank.h"

#include <algorithm>

#include "analytics/AnalyticsEventsConstant.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"
#include "windows/data/WindowRewardData.h"
#include "windows/offers/WindowBankOfferInfo.h"

namespace game {

static const Windows<WindowBankMediator> windows;

namespace {

// How many offers of gems are shown before the player asks for more.
constexpr int BIG_OFFER_COUNT = 2;
// Two small offers share a row, so the shortened list has at most 2 + 4 / 2 = 4 rows.
constexpr int SMALL_OFFER_COUNT = 4;

// Copies what both kinds of offer have in common. The price is left to Fill, since the two kinds
// are priced in different ways.
template <class Offer>
WindowBankOfferData DataOf(const Offer& offer) {
    return {.PackName = offer.DesignName,
            .AssetName = offer.AssetName,
            .MainResource = DesignModelExtension::ToGameValue(offer.MainResource),
            .MainResourceAmount = offer.MainResourceAmount,
            .MainResourceBaseAmount = offer.MainResourceBaseAmount,
            .BonusType = offer.BonusType,
            .BonusValue = offer.BonusValue,
            .AdditionalRewards = DesignModelExtension::ToModel(offer.SecondaryResources)};
}

// Names the resource that the player came for, if it is neither gems nor coins.
std::string WhatIsMissing(GameValue wanted) {
    constexpr LocalizationKey Missing{"TXT_BANK_MISSING", LocalesCategory::UI};
    if (wanted == GameValue::None) return {};
    const std::string_view name = NameOf(wanted);
    return Missing(RichTextIconExtension::GetImageResource(name), TitleOf(name), DescriptionOf(name));
}

}  // namespace

void WindowBankView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_scroller", Scroller)("_cell", Cell)("_filters", Filters)("_wantedText", WantedText);
}

void WindowBankMediator::ShowStart() {
    for (const Ref<ProductFilterView>& filter : Target().Filters) {
        const bool isHard = WindowBankTabType(filter->Type()) == WindowBankTabType::Hard;
        filter->SetTitle(
            StringExtensions::Localize(isHard ? "TITLE_HARD" : "TITLE_SOFT", LocalesCategory::Resources));
        filter->ToggleNotification(false);
        Subscribe(filter->SelectEvent(), on<&WindowBankMediator::GetItemsToShow>(this));
    }
    // Store prices may change while the window is open, and the cards then have to be filled
    // again.
    Subscribe(AmbercrestSdkManager().IAPHandler().OnPriceUpdated(),
              on<&WindowBankMediator::OnPriceUpdated>(this));
    Target().WantedText->SetText(WhatIsMissing(Data().Wanted));
    GetItemsToShow(int(Data().TabId));
}

void WindowBankMediator::ShowEnd() {
    // Without a wanted resource nothing is subscribed, so scrolling doesn't touch the hints.
    if (Data().Wanted == GameValue::None) return;
    Subscribe(Target().Scroller->CELL_VISIBILITY_CHANGED, on<&WindowBankMediator::OnCardsChanged>(this));
    PointAtWanted();
}

// Points anew, since the cards change places as the list scrolls, and with each tab.
void WindowBankMediator::OnCardsChanged(Component&, bool) {
    LocationManager().Hint().TooltipHint().CloseHintTooltip();
    // With another window on top, such as an offer's details, a hint would point at a card that
    // lies beneath it.
    if (WindowsManager().CurrentType() == Type()) PointAtWanted();
}

// Points at a pack that contains what the player lacks, since nobody would look for it there.
void WindowBankMediator::PointAtWanted() {
    // Looks only at the cards that the list has built at present and stops at the first match. If
    // the pack is further along, no hint shows until scrolling brings it in and OnCardsChanged
    // asks again.
    for (const auto* card : Target().Scroller->Object().GetAllInChildren<WindowBankOfferView>()) {
        const SceneObject* reward = card->FindReward(Data().Wanted);
        if (reward) return LocationManager().Hint().TooltipHint().ShowHintAt(UIAnchor::Above(*reward));
    }
}

void WindowBankMediator::HideStart() {
    if (Data().Wanted != GameValue::None) LocationManager().Hint().TooltipHint().CloseHintTooltip();
}

void WindowBankMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Bank_Open);
}

void WindowBankMediator::GetItemsToShow(int tab) {
    Engine::Input().EndTapSeries();  // what is for sale changes under the finger
    for (const Ref<ProductFilterView>& filter : Target().Filters)
        filter->SetToggle(filter->Type() == tab);
    _tab = WindowBankTabType(tab);
    // Each choice of the gems tab shortens the list anew, so what ShowMore has revealed lasts
    // until the next choice of a tab.
    _isShortened = _tab == WindowBankTabType::Hard;
    Fill();
    // Comes after Fill, because the list takes its rows from _offers and _bigOfferCount.
    Target().Scroller->SetSource(this);
}

// --- the list ---

void WindowBankMediator::Fill() {
    const auto& settings = *DesignModelManager().GameObjectsSettings.Settings();
    _offers.clear();
    if (_tab == WindowBankTabType::Hard) {
        const AmbercrestSdkIAPHandler& store = AmbercrestSdkManager().IAPHandler();
        for (const Link<BankHardOffer>& offer : SortedByOrder(settings.BankHardOffers)) {
            WindowBankOfferData& data = _offers.emplace_back(DataOf(*offer));
            data.BasicPrice = store.LocalizedPrice(offer->AssetName);
            // When the store gives no price text, the number from the design settings stands in.
            if (data.BasicPrice.empty()) data.BasicPrice = Format("{0}", offer->BasicPrice);
        }
    } else if (_tab == WindowBankTabType::Soft) {
        for (const Link<BankSoftOffer>& offer : SortedByOrder(settings.BankSoftOffers)) {
            WindowBankOfferData& data = _offers.emplace_back(DataOf(*offer));
            data.PriceResource = DesignModelExtension::ToGameValue(offer->PriceResource);
            data.PriceResourceAmount = offer->PriceResourceAmount;
        }
    }
    const auto isBig = [](const WindowBankOfferData& offer) { return !offer.AdditionalRewards.empty(); };
    // Stable, so that both groups keep the order they were sorted in. The call returns the second
    // group, whose beginning is the first small offer.
    const auto small = std::ranges::stable_partition(_offers, isBig).begin();
    _bigOfferCount = int(small - _offers.begin());
    if (!_isShortened) return;
    // The small ones are cut first, because erasing big ones in front would invalidate `small`.
    // With 5 big and 7 small offers, the last 3 go here, then the big ones at 2 to 4, which leaves
    // 2 big and 4 small.
    if (_offers.end() - small > SMALL_OFFER_COUNT) _offers.erase(small + SMALL_OFFER_COUNT, _offers.end());
    if (_bigOfferCount > BIG_OFFER_COUNT) {
        _offers.erase(_offers.begin() + BIG_OFFER_COUNT, _offers.begin() + _bigOfferCount);
        _bigOfferCount = BIG_OFFER_COUNT;
    }
}

// Adding 1 before halving gives an odd last small offer a row of its own: 2 big and 3 small make 2
// + (3 + 1) / 2 = 4 rows.
int WindowBankMediator::GetNumberOfCells(ScrollList&) {
    return _bigOfferCount + (int(_offers.size()) - _bigOfferCount + 1) / 2;
}

// The list runs sideways, so the size of a cell is its width, the same for big and small offers.
float WindowBankMediator::GetCellViewSize(ScrollList&, int) {
    return Target().Cell->Object().Rectangle()->Size().X;
}

Component* WindowBankMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    const bool isBig = dataIndex < _bigOfferCount;
    // Big rows match their offers one to one, and each small row moves on by two. With 2 big of 5
    // offers, row 2 starts at 2 * 2 - 2 = 2 and row 3 at 4, where only one offer is left, so the
    // count is cut to 1.
    const size_t first = size_t(isBig ? dataIndex : 2 * dataIndex - _bigOfferCount);
    const size_t count = std::min(size_t(isBig ? 1 : 2), _offers.size() - first);
    auto* row = list.GetCell(Target().Cell);
    // The button for more belongs to the last row, and only while the list is shortened.
    row->Show({&_offers[first], count}, isBig, _isShortened && dataIndex == GetNumberOfCells(list) - 1,
              ResourcesManager().Sprite());
    for (const Ref<WindowBankOfferView>& card : row->Cards()) {
        card->OnByClick.Add(on<&WindowBankMediator::TryBuy>(this));
        card->OnInfoClick.Add(on<&WindowBankMediator::OpenInfo>(this));
    }
    // Cleared first, so that a row which is handed out again doesn't run ShowMore twice for one
    // tap.
    row->ShowMoreButton()->CLICK.RemoveAll();
    row->ShowMoreButton()->CLICK.Add(on<&WindowBankMediator::ShowMore>(this));
    return row;
}

void WindowBankMediator::ShowMore() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Engine::Input().EndTapSeries();  // what is for sale changes under the finger
    // Has to be reset before Fill, which reads it to decide whether to cut the offers.
    _isShortened = false;
    Fill();
    ScrollList& list = *Target().Scroller;
    list.ReloadKeepingPosition();
    list.JumpToDataIndex(GetNumberOfCells(list) - 1, 0.5f);  // the new ones lie beyond the edge
}

// Fill keeps to the current tab and to _isShortened, so a list that the player has expanded stays
// expanded.
void WindowBankMediator::OnPriceUpdated() {
    Fill();
    Target().Scroller->ReloadKeepingPosition();
}

// --- buying ---

void WindowBankMediator::TryBuy(const WindowBankOfferData& offer) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    if (offer.PriceResource != GameValue::None) return TryBuyCoins(offer);
    // Read before CloseAll, which closes this window together with its data.
    const LocationOpenType openType = Data().OpenType;
    WindowsManager().CloseAll();
    AmbercrestSdkManager().IAPHandler().OnPurchase(offer.AssetName, openType);
}

void WindowBankMediator::TryBuyCoins(const WindowBankOfferData& offer) {
    // Checked here before ConfirmPayment, which would open the bank anew in place of all windows.
    // This way the bank stays and just turns to the tab that sells the missing currency.
    if (!GameValuesManager().All().IsEnough(offer.PriceResource, offer.PriceResourceAmount)) {
        WindowsManager().CloseTo(Type());  // closes the offer's details
        return GetItemsToShow(int(TabFor(offer.PriceResource)));
    }
    std::vector<CurrencyPurchaseResource> pack{{.Type = offer.MainResource,
                                                .Count = offer.MainResourceAmount,
                                                .BuyResource = offer.PriceResource,
                                                .TotalPrice = offer.PriceResourceAmount,
                                                .AssetName = offer.AssetName}};
    // The whole price stands with the first entry, and the extra rewards name only the currency,
    // so that the price isn't counted again for each of them.
    for (const ResourceAmountModel& reward : offer.AdditionalRewards)
        pack.push_back({.Type = reward.Resource, .Count = reward.Amount, .BuyResource = offer.PriceResource});
    // ConfirmPayment takes no money itself; GetReward does. The offer is captured as a copy,
    // because Fill may rebuild _offers while the question is open.
    ConfirmPayment(*this,
                   {.Amount = offer.PriceResourceAmount,
                    .Currency = offer.PriceResource,
                    .Pack = std::move(pack),
                    .OpenType = Data().OpenType},
                   [this, offer] { GetReward(offer); });
}

// Takes the price and passes the rewards on to the rewards window as data, without adding them to
// the player's values here.
void WindowBankMediator::GetReward(const WindowBankOfferData& offer) {
    std::vector rewards{
        ResourceAmountModel{.Resource = offer.MainResource, .Amount = offer.MainResourceAmount}};
    rewards.insert(rewards.end(), offer.AdditionalRewards.begin(), offer.AdditionalRewards.end());
    GameValuesManager().All().Remove(offer.PriceResource, offer.PriceResourceAmount,
                                     offer.AdditionalRewards.empty()
                                         ? AnalyticsEventsConstant::PM_COINS_PACK
                                         : AnalyticsEventsConstant::PM_COINS_BUNDLES,
                                     offer.PackName, 0, true, true);
    // Made before CloseAll, while the window's data is still at hand.
    const RewardSource source{Data().OpenType, offer.PackName, ProductMovementAction::Transaction};
    WindowsManager().CloseAll();
    WindowsManager().Open(WindowType::UI_Window_Rewards, std::make_shared<WindowRewardData>(rewards, source));
}

void WindowBankMediator::OpenInfo(const WindowBankOfferData& offer) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    auto data = std::make_shared<WindowBankOfferInfoData>();
    data->OfferData = offer;
    // The details window sells through the same TryBuy as the card, so both take the same path to
    // the store or the question.
    data->OnTryBy = whileAlive(this, [this](const WindowBankOfferData& chosen) { TryBuy(chosen); });
    OpenWindowAbove(WindowType::UI_Window_BankOfferInfo, std::move(data));
}

}  // namespace game
