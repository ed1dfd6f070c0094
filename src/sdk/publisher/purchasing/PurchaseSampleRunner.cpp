/*
 * Drives the Purchaser from a screen of buttons and logs what it answers. OnStart wires the
 * buttons, adds the listeners and then offers the goods. One number ties together a row of Goods,
 * an entry of OfferIds and a button in _goods. The two toggles decide whether a purchase is
 * answered with Complete or Pending; pending ones collect in _nonConsumedProducts until a consume
 * button confirms them.
 */
#include "sdk/publisher/purchasing/PurchaseSampleRunner.h"

#include "engine/base/Console.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Binder.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "sdk/publisher/SDK.h"
#include "sdk/publisher/purchasing/Purchaser.h"

namespace Ambercrest {
namespace {

using enum ProductType;

// The columns follow the fields of CrossPlatformProduct, so the first row is sold under its sku99
// id on iOS and its sku299 id on Android. The position of a row is its button number: another row
// also needs an offer id, a place in _goods and a click listener.
const CrossPlatformProduct Goods[] = {
    {Consumable, "ten", "com.ambercrest.apples_10.sku99", "com.ambercrest.apples_10.sku299", "apples_10",
     "apples_10", "com.ambercrest.apples_10.sku299"},
    {Consumable, "twenty", "com.ambercrest.apples_20.sku199", "com.ambercrest.apples_20.sku199", "apples_20",
     "apples_20", "com.ambercrest.apples_20.sku199"},
    {NonConsumable, "nonconsumable", "com.ambercrest.test_nc_1", "com.ambercrest.test_nc_1", "", "",
     "com.ambercrest.apples_20.sku1991"},
    {NonConsumable, "nonconsumable2", "com.ambercrest.test_nc_2", "com.ambercrest.test_nc_2", "", "",
     "com.ambercrest.apples_20.sku1992"},
    {Subscription, "monthly", "com.ambercrest.test_monthly_sub_1", "com.ambercrest.test_monthly_sub_1", "",
     "", ""},
    {Subscription, "weekly", "com.ambercrest.test_weekly_sub_1", "com.ambercrest.test_weekly_sub_1", "", "",
     ""},
};
// Must keep the order and length of Goods, since Buy indexes both with the same number.
constexpr const char* OfferIds[] = {"customOfferIdOne",           "customOfferIdTwenty",
                                    "customOfferIdNonConsumable", "customOfferIdNonConsumable2",
                                    "customOfferIdMonthly",       "customOfferIdWeekly"};

// Gives one change without extra data, one with it, and an empty one for every number from 2 on.
EconomyChange ChangeOf(size_t number) {
    EconomyChange change;
    if (number == 0) change.Add({"item", "apple", 1});
    if (number == 1) change.Add({"item", "apple", 20, {{"Trigger", "IAP Sample button"}}});
    return change;
}

}  // namespace

void PurchaseSampleRunner::Bind(Binder& bind) {
    bind("_debugText", _debugText)("_log", _log);
    // The reference name also names the control to bind, so "twenty" goes to _goods[1]. The loop
    // runs over _goods, which must not be longer than Goods.
    for (size_t i = 0; i < std::size(_goods); ++i)
        bind(Goods[i].ReferenceName, _goods[i]);
    bind("_restore", _restore)("_consumeFirst", _consumeFirst)("_consumeLast", _consumeLast);
    bind("_cleanCache", _cleanCache)("_clearLog", _clearLog);
    bind("_consumeOnPurchase", _consumeOnPurchase)("_consumeOnValidation", _consumeOnValidation);
}

void PurchaseSampleRunner::OnStart() {
    using Self = PurchaseSampleRunner;
    // The click handlers take no argument, so each button gets its own instance of the Buy
    // template, with the number fixed at compile time.
    _goods[0]->CLICK.Add(on<&Self::Buy<0>>(this));
    _goods[1]->CLICK.Add(on<&Self::Buy<1>>(this));
    _goods[2]->CLICK.Add(on<&Self::Buy<2>>(this));
    _goods[3]->CLICK.Add(on<&Self::Buy<3>>(this));
    _goods[4]->CLICK.Add(on<&Self::Buy<4>>(this));
    _goods[5]->CLICK.Add(on<&Self::Buy<5>>(this));
    _restore->CLICK.Add(on<&Self::RestorePurchases>(this));
    _consumeFirst->CLICK.Add(on<&Self::ConsumeFirstProduct>(this));
    _consumeLast->CLICK.Add(on<&Self::ConsumeLastProduct>(this));
    _cleanCache->CLICK.Add(on<&Self::CleanCache>(this));
    _clearLog->CLICK.Add(on<&Self::ClearLog>(this));
    InitPurchasing();
}

void PurchaseSampleRunner::InitPurchasing() {
    using Self = PurchaseSampleRunner;
    SDK::DataConsent().SetValue(true);
    Log("[Purchasing] Initializing purchases");
    // The listeners are added before Initialize, so that an answer given during that call is heard
    // too. Having a validation listener also keeps the library from confirming purchases as if the
    // game had never listened.
    Purchaser::OnPurchasingInitializeSuccess().Add(on<&Self::OnReady>(this));
    Purchaser::OnPurchasingInitializeFailed().Add(on<&Self::OnRefused>(this));
    Purchaser::OnProductPurchaseSuccess().Add(on<&Self::OnProcessed>(this));
    Purchaser::OnPurchasingValidationSuccess().Add(on<&Self::OnValidated>(this));
    Purchaser::OnProductPurchaseFailed().Add(on<&Self::OnFailed>(this));
    Purchaser::Initialize({std::begin(Goods), std::end(Goods)});
}

void PurchaseSampleRunner::OnReady() {
    Log("[Purchasing] Purchase initialized");
    // The listener takes itself off, so success is logged once even if the store answers again.
    Purchaser::OnPurchasingInitializeSuccess().Remove(on<&PurchaseSampleRunner::OnReady>(this));
}

void PurchaseSampleRunner::OnRefused(const std::string& reason) {
    Log("[Purchasing] Purchase initialized failure: " + reason);
    Purchaser::OnPurchasingInitializeFailed().Remove(on<&PurchaseSampleRunner::OnRefused>(this));
}

void PurchaseSampleRunner::OnProcessed(const Product& product, ProcessingResult& result) {
    result = Consume(product, _consumeOnPurchase->IsOn());
}

void PurchaseSampleRunner::OnValidated(const Product& product, ProcessingResult& result) {
    result = Consume(product, _consumeOnValidation->IsOn());
}

ProcessingResult PurchaseSampleRunner::Consume(const Product& product, bool consumes) {
    Log(std::string("[Purchasing] Purchase successful. Consume? ") + (consumes ? "True" : "False"));
    const auto isThis = [&](const Product& other) { return other.TransactionId == product.TransactionId; };
    // The same purchase can arrive through both events, so its old entry goes first. With the
    // purchase toggle off and the validation toggle on, the first event stores it and answers
    // Pending; the second removes it and answers Complete. With both off it is stored twice but
    // listed once.
    std::erase_if(_nonConsumedProducts, isThis);
    if (!consumes) {
        _nonConsumedProducts.push_back(product);
        return ProcessingResult::Pending;
    }
    Log("[Purchasing] Consuming " + product.Id + " " + product.StoreId);
    return ProcessingResult::Complete;
}

void PurchaseSampleRunner::OnFailed(const Product&, const std::string& reason) {
    Log("[Purchasing] Purchase failed with reason :" + reason);
}

void PurchaseSampleRunner::Buy(size_t number) {
    // Number 3, for example, buys "nonconsumable2" with "customOfferIdNonConsumable2", not
    // featured and with an empty change.
    Purchaser::PurchaseProduct(Goods[number].ReferenceName, OfferIds[number], false, ChangeOf(number));
}

void PurchaseSampleRunner::RestorePurchases() {
    // The answer waits until the store is ready, which may be after this screen has gone;
    // whileAlive keeps the callback from using a dead object.
    Purchaser::RestorePurchases(whileAlive(this, [this](bool result) {
        Log(std::string("[Purchasing] Purchase restoration result: ") + (result ? "True" : "False"));
    }));
}

void PurchaseSampleRunner::ConsumeProduct(size_t number) {
    // This check must come before the index is used: for an empty list ConsumeLastProduct passes
    // size() - 1, which wraps round to the largest size_t. With three products it passes 2.
    if (_nonConsumedProducts.empty()) {
        Log("[Purchasing] No products to consume");
        return;
    }
    const Product product = _nonConsumedProducts[number];
    Log("[Purchasing] Consuming first pending product: " + product.TransactionId);
    Purchaser::ConfirmPendingPurchase(product);
    _nonConsumedProducts.erase(_nonConsumedProducts.begin() + ptrdiff_t(number));
}

void PurchaseSampleRunner::CleanCache() {
    // Only the stored records are deleted. _nonConsumedProducts stays, so the consume buttons
    // still have their products.
    Engine::Preferences().Delete(PurchaseCacheManager::CacheKey);
    Log("[Purchasing] Cache cleaned.");
}

void PurchaseSampleRunner::ClearLog() {
    _debugText->SetText("");
}

void PurchaseSampleRunner::Log(const std::string& text) {
    Console::Log(text);
    // The label keeps growing until ClearLog empties it. The scroll position is set after the
    // text, on each call.
    _debugText->SetText(_debugText->Text() + text + "\n");
    _log->SetNormalizedPosition({0, 0});
}

}  // namespace Ambercrest
