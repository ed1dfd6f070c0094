/*
 * Sells energy in two small windows, both priced from the first configured pack. The first stage
 * offers a refill to the maximum or the whole pack; the second offers the amount lacking for one
 * action. Both end in BuyEnergy, which gets a function for the missing amount instead of a number,
 * so that the payment follows energy that changes while the player decides. Each window closes on
 * a pointer deselect or before another window opens.
 */
#include "windows/bank/WindowEnergyFastBuy.h"

#include <algorithm>
#include <memory>

#include "analytics/AnalyticsEventsConstant.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserLocationHandler.h"
#include "profile/UserManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"

namespace game {

static const Windows<WindowEnergyFastBuyFirstStageMediator, WindowEnergyFastBuySecondStageMediator> windows;

namespace {

// The pack that sets the rate; null when none is configured.
Link<ShopPack> FirstPack(const ManagersBinder& managers) {
    const auto packs = managers.LocationManager().MapObjectSettings().GetEnergyShopPacksSettings();
    return packs.empty() ? nullptr : packs.front();
}

// Charges for the missing energy in proportion to the pack, rounded up and at least 1. With 100
// energy for 30, missing 45 gives (30 * 45 + 99) / 100 = 14, where the exact share is 13.5. A
// missing amount of zero or less still costs 1, so callers have to rule that case out themselves.
// A pack amount below 1 counts as 1, which prevents a division by zero.
int CostOf(const ShopPack& pack, int missing) {
    const int amount = std::max(pack.PackResourceAmount, 1);
    return std::max((pack.PriceResourceAmount * missing + amount - 1) / amount, 1);
}

std::string IconOf(const Link<Resource>& resource) {
    return resource ? resource->AssetName : std::string();
}

// The result tells at each call how much the player still lacks to have `energy`.
std::function<int()> MissingOf(const ManagersBinder& game, int energy) {
    // The lambda holds its own binder and not a reference to `game`, which is the calling window.
    // The target is fixed while the current energy is read at each call: a target of 100 gives 40
    // at 60 energy, and a negative number above 100.
    return [game = ManagersBinder(game.Managers()), energy] {
        return energy - game.GameValuesManager().Energy().Value();
    };
}

// No window shows the bought energy, since its counter is in sight. Energy comes back while the player is
// being asked, so how much is missing, and what that costs, is counted again when they agree.
void BuyEnergy(BaseWindowMediator& window, const Link<ShopPack>& pack, std::function<int()> missing) {
    const GameValue currency = GameValueOf(IconOf(pack->PriceResource));
    // Built on the same function as the amount, so price and energy are derived from the same
    // state whenever they are asked for.
    const auto price = [pack, missing] { return CostOf(*pack, missing()); };
    // Amount is the price at this moment, and AmountNow lets it be worked out again later. The
    // callback refers to the window, so the mediator has to outlive the payment even though its
    // window has been closed by then.
    ConfirmPayment(window,
                   {.Amount = price(),
                    .Currency = currency,
                    .AmountNow = price,
                    .Energy = missing,
                    .OpenType = LocationOpenType::WindowEnergyFastBuy},
                   [&window, currency, missing, price] {
                       const int amount = missing();
                       // Energy may have filled up in the meantime. Without this check the minimum
                       // in CostOf would take 1 for nothing.
                       if (amount <= 0) return;
                       // The price has to be worked out before the energy is added, because
                       // price() counts the missing energy again and would find none after a
                       // refill.
                       window.GameValuesManager().All().Remove(
                           currency, price(), AnalyticsEventsConstant::PM_ENERGY_STORE,
                           AnalyticsEventsConstant::PM_ENERGY_FAST_BUY_PACK, 1, true, true);
                       window.GameValuesManager().Energy().Add(amount, true);
                   });
}

}  // namespace

// --- first stage ---

void WindowEnergyFastBuyFirstStageView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_timerText", TimerText)("_refillButton", RefillButton);
    bind("_refillButtonPriceLabel", RefillButtonPriceLabel);
    bind("_refillButtonPriceResourceImage", RefillButtonPriceResourceImage);
    bind("_buyResourceImage", BuyResourceImage)("_buyResourceCountText", BuyResourceCountText);
    bind("_buyResourceButton", BuyResourceButton);
    bind("_buyResourceButtonPriceLabel", BuyResourceButtonPriceLabel);
    bind("_buyResourceButtonPriceResourceImage", BuyResourceButtonPriceResourceImage);
}

void WindowEnergyFastBuyFirstStageMediator::ShowStart() {
    const Link<ShopPack> pack = FirstPack(*this);
    // Without a pack there is no rate, so the window closes before it subscribes to anything.
    if (!pack) return CloseSelf();
    // Shows the refill price and the timer at once instead of after the first tick.
    OnSecondTick();
    WindowEnergyFastBuyFirstStageView& view = Target();
    const SpriteResources& sprites = ResourcesManager().Sprite();
    const auto currency = sprites.Get(IconOf(pack->PriceResource));
    view.RefillButtonPriceResourceImage->SetSprite(currency);
    view.BuyResourceButtonPriceResourceImage->SetSprite(currency);
    view.BuyResourceImage->SetSprite(sprites.Get(IconOf(pack->PackResource)));
    view.BuyResourceCountText->SetText("+" + std::to_string(pack->PackResourceAmount));
    view.BuyResourceButtonPriceLabel->SetText(std::to_string(pack->PriceResourceAmount));

    using Self = WindowEnergyFastBuyFirstStageMediator;
    // Here a change of energy in either direction closes the window, unlike in the second stage,
    // which updates its price.
    Subscribe(GameValuesManager().Energy().OnValueAdded(), on<&Self::OnGameValuesChanged>(this));
    Subscribe(GameValuesManager().Energy().OnValueRemoved(), on<&Self::OnGameValuesChanged>(this));
    Subscribe(view.RefillButton->CLICK, on<&Self::OnRefillButtonClick>(this));
    Subscribe(view.BuyResourceButton->CLICK, on<&Self::OnBuyButtonClick>(this));
    Subscribe(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(), on<&Self::OnSecondTick>(this));
    Subscribe(LocationManager().Input().OnPointerDeselect, on<&Self::CloseSelf>(this));
    Subscribe(WindowsManager().BEFORE_WINDOW_OPEN(), on<&Self::CloseSelf>(this));
}

int WindowEnergyFastBuyFirstStageMediator::MissingEnergy() const {
    // At a maximum of 100 and 40 energy this is 60. It is zero or negative once the player has the
    // maximum or more, and the refill button then shows the lowest price, 1.
    return GameValuesManager().All().Get(GameValue::EnergyMax) - GameValuesManager().Energy().Value();
}

void WindowEnergyFastBuyFirstStageMediator::OnSecondTick() {
    const Link<ShopPack> pack = FirstPack(*this);
    if (pack) Target().RefillButtonPriceLabel->SetText(std::to_string(CostOf(*pack, MissingEnergy())));
    // A negative time is shown as zero.
    const int seconds = std::max(UserManager().UserLocationHandler().GetRefillTime(), 0);
    Target().TimerText->SetText(TimeFormatManager().FormatLeft(seconds));
}

void WindowEnergyFastBuyFirstStageMediator::OnRefillButtonClick() {
    // Closes first, since the payment may change energy or open another window, and this window
    // answers both by closing itself.
    Close();
    // The pack is looked up again, as the list may have become empty since ShowStart. The maximum
    // is read once at the click; what is missing to reach it is counted again later.
    if (const Link<ShopPack> pack = FirstPack(*this))
        BuyEnergy(*this, pack, MissingOf(*this, GameValuesManager().All().Get(GameValue::EnergyMax)));
}

void WindowEnergyFastBuyFirstStageMediator::OnBuyButtonClick() {
    Close();
    // A fixed amount, whatever energy the player has. CostOf then gives back the pack's own price:
    // 100 energy for 30 is (30 * 100 + 99) / 100 = 30.
    if (const Link<ShopPack> pack = FirstPack(*this))
        BuyEnergy(*this, pack, [pack] { return pack->PackResourceAmount; });
}

// --- second stage ---

void WindowEnergyFastBuySecondStageView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_infoText", InfoText)("_requiredResourceImage", RequiredResourceImage);
    bind("_requiredResourceCount", RequiredResourceCount)("_buyButton", BuyButton);
    bind("_buyResourcePriceText", BuyResourcePriceText)("_buyResourcePriceImage", BuyResourcePriceImage);
}

void WindowEnergyFastBuySecondStageMediator::ShowStart() {
    const Link<ShopPack> pack = FirstPack(*this);
    // An amount of zero or less leaves nothing to sell.
    if (!pack || Data().RequiredResourceAmount <= 0) return CloseSelf();
    // The target is fixed at opening: with 12 energy and 8 more required it is 20, so if energy
    // rises to 15 just 5 are still missing. It has to be set before OnGameValueChanged runs below,
    // which would otherwise find nothing missing and close the window.
    _requiredUserEnergyAmount = GameValuesManager().Energy().Value() + Data().RequiredResourceAmount;
    WindowEnergyFastBuySecondStageView& view = Target();
    const SpriteResources& sprites = ResourcesManager().Sprite();
    view.RequiredResourceImage->SetSprite(sprites.Get(IconOf(pack->PackResource)));
    view.BuyResourcePriceImage->SetSprite(sprites.Get(IconOf(pack->PriceResource)));
    view.InfoText->SetText(std::string(LocalizationKeys::UI::TXT_ENERGY_NEED));
    OnGameValueChanged(0);

    using Self = WindowEnergyFastBuySecondStageMediator;
    Subscribe(LocationManager().Input().OnPointerDeselect, on<&Self::CloseSelf>(this));
    Subscribe(GameValuesManager().Energy().OnValueAdded(), on<&Self::OnGameValueChanged>(this));
    Subscribe(GameValuesManager().Energy().OnValueRemoved(), on<&Self::OnGameValueChanged>(this));
    Subscribe(view.BuyButton->CLICK, on<&Self::OnBuyButtonClick>(this));
    Subscribe(WindowsManager().BEFORE_WINDOW_OPEN(), on<&Self::CloseSelf>(this));
}

int WindowEnergyFastBuySecondStageMediator::MissingEnergy() const {
    return _requiredUserEnergyAmount - GameValuesManager().Energy().Value();
}

void WindowEnergyFastBuySecondStageMediator::OnGameValueChanged(int) {
    const Link<ShopPack> pack = FirstPack(*this);
    // Closes once the target is reached, which also keeps CostOf from pricing an amount of zero.
    if (!pack || MissingEnergy() <= 0) return CloseSelf();
    Target().BuyResourcePriceText->SetText(std::to_string(CostOf(*pack, MissingEnergy())));
    Target().RequiredResourceCount->SetText("+" + std::to_string(MissingEnergy()));
}

void WindowEnergyFastBuySecondStageMediator::OnBuyButtonClick() {
    Close();
    // Passes on the target and not the amount on the label, so energy gained during the payment
    // lowers both what is added and, subject to rounding and the minimum, what it costs.
    if (const Link<ShopPack> pack = FirstPack(*this))
        BuyEnergy(*this, pack, MissingOf(*this, _requiredUserEnergyAmount));
}

}  // namespace game
