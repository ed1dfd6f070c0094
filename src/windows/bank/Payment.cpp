/*
 * Decides whether a sale goes through at once, after a question, or turns into a visit to the
 * bank. ConfirmPayment only settles the price and leaves the taking of it to the caller's `pay`,
 * while BuyMissing and BuyResources end in Buy, which removes the currency and adds the resources
 * itself. On both paths the balance is checked when the sale is carried out, after any question.
 * The callbacks that a question keeps hold the window by reference, so they are wrapped in
 * whileAlive.
 */
#include "windows/bank/Payment.h"

#include <utility>
#include <vector>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/input/Input.h"
#include "location/objects/ISpeedUpUser.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "ui/WindowsManager.h"
#include "windows/bank/WindowEnergyBuyConfirmation.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/data/WindowBankData.h"

namespace game {
namespace {

// The caller's function goes first, then the skip cost of the one who waits, and the fixed Amount
// is used when there is neither. A null user makes the cast give null and so ends at Amount too.
int AmountNow(const Price& price) {
    if (price.AmountNow) return price.AmountNow();
    const auto* user = dynamic_cast<const ISpeedUpUser*>(price.SpeedUpUser.Get());
    return user ? user->GetSkipCost() : price.Amount;
}

bool IsCommon(GameValue currency) {
    return currency == GameValue::Hard || currency == GameValue::Soft;
}

// Gems and coins need no explanation.
std::string SkipQuestion(GameValue currency) {
    const std::string question = StringExtensions::Localize("TXT_SKIP_WAIT", LocalesCategory::UI);
    if (IsCommon(currency)) return question;
    return TitleOf(NameOf(currency)) + ". " + DescriptionOf(NameOf(currency)) + "\n" + question;
}

// Gems and coins are passed on as None, and the bank then neither names a missing resource nor
// points at one. For anything else the bank is told what to look for. The bank opens above the
// window only if that is still open and wants to stay; otherwise it takes the place of all
// windows.
void GoToBank(BaseWindowMediator& window, GameValue missing, LocationOpenType openType, bool staysOpen) {
    auto data = std::make_shared<WindowBankData>(TabFor(missing), openType,
                                                 IsCommon(missing) ? GameValue::None : missing);
    const bool isOpen = window.Status() == StatusWindow::Open;
    if (isOpen && staysOpen) return window.OpenWindowAbove(WindowType::UI_Window_Bank, std::move(data));
    if (isOpen) window.PlayCloseButtonSound();
    window.WindowsManager().ForceOpen(WindowType::UI_Window_Bank, std::move(data));
}

// A window that closed before it sold can't have the question above itself, so the manager opens
// it then.
void Ask(BaseWindowMediator& window, WindowType question, std::shared_ptr<WindowData> data) {
    if (window.Status() == StatusWindow::Open) {
        window.OpenWindowAbove(question, std::move(data));
    } else {
        window.WindowsManager().Open(question, std::move(data));
    }
}

// The first resource says what all of them are paid with.
void Buy(BaseWindowMediator& window, const std::vector<CurrencyPurchaseResource>& resources,
         LocationOpenType openType, const std::function<void()>& bought) {
    AllGameValuesHandler& values = window.GameValuesManager().All();
    // The list must not be empty. BuyMissing returns before it would pass on an empty one.
    const CurrencyPurchaseResource& first = resources.front();
    int total = 0;
    for (const CurrencyPurchaseResource& resource : resources)
        total += resource.TotalPrice;
    // Compares the sum, not the single prices: with 60 in hand, two resources at 40 and 30 cost 70
    // and lead to the bank, though each alone could be paid.
    if (!values.IsEnough(first.BuyResource, total))
        return GoToBank(window, first.BuyResource, openType, false);

    Engine::Input().EndTapSeries();
    const std::string name = window.AnalyticsManager().AnalyticsDataHandler().GetResourceName(first.Type);
    values.Remove(first.BuyResource, total, AnalyticsEventsConstant::PM_FAST_BUY_PRODUCTS,
                  Format("{0}_{1}", name, first.Required > 0 ? first.Required : first.Count), 1, true, true);
    for (const CurrencyPurchaseResource& resource : resources)
        values.Add(resource.Type, resource.Count, true);
    // Comes last, so that the callback already finds the bought resources with the player.
    if (bought) bought();
}

}  // namespace

// The price is copied into the lambdas, because the question outlives this call and the caller's
// Price may be a temporary.
void ConfirmPayment(BaseWindowMediator& window, const Price& price, std::function<void()> pay) {
    const auto isEnough = [&window, price] {
        return window.GameValuesManager().All().Get(price.Currency) >= AmountNow(price);
    };
    // Checks the money again: the player may have spent it elsewhere while the question was open.
    auto settle = [&window, price, isEnough, pay = std::move(pay)] {
        if (isEnough()) {
            Engine::Input().EndTapSeries();  // the next thing for sale may come to the same place
            return pay();
        }
        GoToBank(window, price.Currency, price.OpenType, price.StaysOpen);
    };
    const bool asks =
        price.AlwaysAsks || (price.AsksFirst && window.UserManager().Settings().GemsConfirmation());
    // A player who can't pay isn't asked: settle finds the same lack and goes straight to the
    // bank.
    if (!asks || !isEnough()) return settle();

    auto agreed = whileAlive(&window, std::move(settle));
    // The kinds of question exclude each other in this order: energy, then a listed pack, then the
    // general question.
    if (price.Energy) {
        return Ask(
            window, WindowType::UI_Window_EnergyBuyConfirm,
            std::make_shared<WindowEnergyBuyConfirmationData>(
                [price] { return AmountNow(price); }, price.Energy, price.Currency, std::move(agreed)));
    }
    if (!price.Pack.empty()) {
        return Ask(
            window, WindowType::UI_Window_CurrencyPurchase,
            std::make_shared<WindowCurrencyPurchaseData>(price.Pack, price.OpenType, std::move(agreed)));
    }
    auto data = std::make_shared<WindowGemsConfirmationData>();
    // The end of a wait wins over a picture, so a price that has both is asked about as a skipped
    // wait.
    data->Type = price.SpeedUpUser ? GemsConfirmationType::SkipWait
                 : price.Picture   ? GemsConfirmationType::Special
                                   : GemsConfirmationType::GemsSpend;
    data->Currency = price.Currency;
    data->Price = price.Amount;
    data->Question = price.SpeedUpUser ? SkipQuestion(price.Currency) : price.Question;
    data->MainIcon = price.Picture;
    data->SpeedUpUser = price.SpeedUpUser;
    data->ApplyCallback = std::move(agreed);
    Ask(window, WindowType::UI_Window_GemsConfirmation, std::move(data));
}

CurrencyPurchaseResource PriceOf(const DesignModelManager& design, GameValue resource, int count) {
    // The price grows in proportion: at 3 for one, 4 cost 12. Without settings or a price resource
    // the total stays as the struct sets it, and BuyMissing passes over offers that are not above
    // 0.
    CurrencyPurchaseResource result{.Type = resource, .Count = count};
    const Link<Resource> settings = design.GameObjectsSettings.GetResourcesSettings(NameOf(resource));
    if (settings && settings->PriceResource) {
        result.BuyResource = GameValueOf(settings->PriceResource->AssetName);
        result.TotalPrice = settings->PriceResourceAmount * count;
    }
    return result;
}

bool BuyMissing(BaseWindowMediator& window, std::span<const ResourceAmountModel> required,
                LocationOpenType openType, std::function<void()> bought, Confirmation confirmation) {
    const AllGameValuesHandler& values = window.GameValuesManager().All();
    std::vector<CurrencyPurchaseResource> missing;
    for (const ResourceAmountModel& amount : required) {
        // Only the gap is sold: with 10 required and 7 in hand it is 3. Zero or less means that
        // the player has enough.
        const int count = amount.Amount - values.Get(amount.Resource);
        if (count <= 0) continue;
        const auto offer = PriceOf(window.DesignModelManager(), amount.Resource, count);
        // One question sells for one currency. What costs another stays missing, and is asked for next.
        const bool isSummed = missing.empty() || offer.BuyResource == missing.front().BuyResource;
        // The first resource that can be bought sets the currency. If three gaps cost gems, coins
        // and gems, the first and third are sold together and the second is left.
        if (offer.TotalPrice > 0 && isSummed) missing.push_back(offer);
    }
    if (missing.empty()) return false;
    BuyResources(window, missing, openType, std::move(bought), confirmation);
    return true;
}

void BuyResources(BaseWindowMediator& window, const std::vector<CurrencyPurchaseResource>& resources,
                  LocationOpenType openType, std::function<void()> bought, Confirmation confirmation) {
    // Copies the list, since the caller's may be gone when the player answers; BuyMissing passes a
    // local one.
    auto buy = whileAlive(&window, [&window, resources, openType, bought = std::move(bought)] {
        Buy(window, resources, openType, bought);
    });
    // The balance isn't checked before the question. Buy does that afterwards and goes to the bank
    // if the money falls short.
    if (confirmation == Confirmation::IfWanted && !window.UserManager().Settings().GemsConfirmation()) {
        buy();
    } else {
        window.OpenWindowAbove(
            WindowType::UI_Window_CurrencyPurchase,
            std::make_shared<WindowCurrencyPurchaseData>(resources, openType, std::move(buy), true));
    }
}

}  // namespace game
