/*
 * Plays a store from the settings and a list of purchases. Initialize and Buy put their work off
 * through Later, and the listener hears the answer from there. A new purchase goes from Buy
 * through Ask and Decide to Pay, which records it, and to Deliver, which hands it to the listener;
 * Confirm closes it. _purchases holds the true state, and ShowPurchases copies transactions and
 * receipts from it into _products. Describe has to come first, since prices and outcomes are read
 * from the settings.
 */
#include "engine/store/StoreStandIn.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Delegate.h"
#include "engine/base/Format.h"
#include "engine/base/Guid.h"
#include "engine/base/KeptFolder.h"
#include "engine/device/Device.h"
#include "engine/device/SystemAlert.h"
#include "engine/tween/Tweens.h"

namespace engine {
namespace {

constexpr const char* File = "store.json";  // the purchases; without a data folder they are forgotten

// The key under which offers list their ids and receipts name their store; every platform but
// "iOS" counts as Google Play.
std::string StoreName() {
    return Engine::Device().Platform == "iOS" ? "AppleAppStore" : "GooglePlay";
}

}  // namespace

StoreStandIn::StoreStandIn() {
    const std::string& folder = Engine::Settings().DataFolder;
    if (folder.empty()) return;
    guarded("store", [&] {
        const Json purchases = Json::Parse(KeptFolder::At(folder).Read(File).value_or("[]"));
        for (const Json& purchase : purchases.Items()) {
            _purchases.push_back({purchase["product"].AsString(), purchase["transaction"].AsString(),
                                  purchase["receipt"].AsString(), purchase["confirmed"].AsBool()});
        }
    });
}

// Has to follow each change to _purchases, or a restart brings back the old state.
void StoreStandIn::Write() {
    const std::string& folder = Engine::Settings().DataFolder;
    if (folder.empty()) return;
    Json::Array purchases;
    for (const Purchase& purchase : _purchases) {
        purchases.push_back(Json::Object{{"product", purchase.StoreId},
                                         {"transaction", purchase.TransactionId},
                                         {"receipt", purchase.Receipt},
                                         {"confirmed", purchase.IsConfirmed}});
    }
    KeptFolder::At(folder).WriteAndCopy(File, Json(std::move(purchases)).Write(true));
}

void StoreStandIn::Describe(const Json& settings) {
    _settings = settings;
    _outcomes = 0;
}

template <class Work>
void StoreStandIn::Later(Work work) {
    const float delay = float(std::as_const(_settings)["delay"].AsDouble());
    Engine::Tweens().Delay(this, delay, std::move(work)).Unscaled();
}

void StoreStandIn::Initialize(StoreListener& listener, std::vector<ProductOffer> offers) {
    _listener = &listener;
    // Keeps the listener that asked: if it is gone, or another one has been named before the delay
    // is over, this answer is dropped.
    Later([this, asked = _listener, offers = std::move(offers)] {
        if (!asked || asked != _listener) return;
        const std::string& refusal = std::as_const(_settings)["unavailable"].AsString();
        _products.clear();
        if (refusal.empty()) AddProducts(offers);
        if (_products.empty()) {
            asked->OnInitializeFailed(refusal.empty() ? "NoProductsAvailable" : refusal);
            return;
        }
        asked->OnInitialized();
        // Runs over a copy, since a listener that answers Complete makes Confirm erase from
        // _purchases during the loop.
        for (const Purchase& purchase : std::vector(_purchases)) {
            if (!purchase.IsConfirmed) Deliver(purchase.TransactionId);
        }
    });
}

// Leaves out an offer that has no id for this store or no price in the settings. With
// "tidewick.gems.20" at "0.99", PriceText becomes "$0.99" and Price "0.99".
void StoreStandIn::AddProducts(const std::vector<ProductOffer>& offers) {
    const Json& prices = std::as_const(_settings)["products"];
    for (const ProductOffer& offer : offers) {
        const auto id = offer.StoreIds.find(StoreName());
        const Json* price = id != offer.StoreIds.end() ? prices.Find(id->second) : nullptr;
        if (!price) continue;
        _products.push_back({.Id = offer.Id,
                             .StoreId = id->second,
                             .Type = offer.Type,
                             .PriceText = "$" + price->AsString(),
                             .Price = price->AsString(),
                             .Currency = "USD"});
    }
    ShowPurchases();
}

// Takes the first purchase with the product's store id; without one both texts are emptied, so
// HasReceipt turns false. Needed whenever either list has changed.
void StoreStandIn::ShowPurchases() {
    for (Product& product : _products) {
        const auto owned = std::ranges::find(_purchases, product.StoreId, &Purchase::StoreId);
        product.TransactionId = owned != _purchases.end() ? owned->TransactionId : "";
        product.Receipt = owned != _purchases.end() ? owned->Receipt : "";
    }
}

void StoreStandIn::Buy(const std::string& productId) {
    Later([this, productId] {
        const auto product = std::ranges::find(_products, productId, &Product::Id);
        if (product == _products.end()) {
            Fail({.Id = productId}, "ProductUnavailable");
            return;
        }
        const auto owned = std::ranges::find(_purchases, product->StoreId, &Purchase::StoreId);
        if (owned == _purchases.end()) {
            Ask(*product);
        } else if (owned->IsConfirmed) {
            // What can be bought only once is handed over again, for nothing.
            Deliver(owned->TransactionId);
        } else {
            Fail(*product, "DuplicateTransaction");
        }
    });
}

void StoreStandIn::Ask(const Product& product) {
    const Json& question = std::as_const(_settings)["question"];
    if (question.IsNull()) {
        Decide(product);
        return;
    }
    const Json* own = question.Find(Engine::Device().LanguageCode);
    const Json& texts = own ? *own : question["en"];
    SystemAlert::Show({texts["title"].AsString(),
                       Format(texts["message"].AsString(), product.PriceText),
                       {texts["cancel"].AsString(), texts["buy"].AsString()}},
                      whileAlive(this, [this, product](size_t button) {
                          // The index follows the order of the buttons above, cancel first. The
                          // product is captured as a copy, because the original may lie in
                          // _products, which Initialize clears.
                          if (button == 0) {
                              Fail(product, "UserCancelled");
                          } else {
                              Decide(product);
                          }
                      }));
}

// Each purchase that gets here uses up one outcome; a cancelled question or a repeated delivery
// uses none. With three outcomes, the fourth purchase succeeds.
void StoreStandIn::Decide(const Product& product) {
    const Json::Array& outcomes = std::as_const(_settings)["outcomes"].Items();
    const std::string outcome = _outcomes < outcomes.size() ? outcomes[_outcomes++].AsString() : "Success";
    if (outcome == "Success") {
        Deliver(Pay(product));
    } else {
        // Paid for but not delivered, the purchase stays unconfirmed in the list until the next
        // Initialize delivers it.
        if (outcome == "Late") Pay(product);
        Fail(product, outcome == "Late" ? "Unknown" : outcome);
    }
}

void StoreStandIn::Fail(const Product& product, const std::string& reason) {
    // Hands over a copy, since the original may lie in _products and change when the listener
    // confirms something.
    if (_listener) _listener->OnPurchaseFailed(Product(product), reason);
}

// Records the purchase, not yet confirmed, before the listener hears of it, so that with a data
// folder it outlasts a crash in between. The payload is JSON kept as a string within the receipt,
// so readers parse twice.
std::string StoreStandIn::Pay(const Product& product) {
    const std::string transaction = Guid::New().ToString();
    const Json payload =
        Json::Object{{"productId", product.StoreId}, {"purchaseToken", Guid::New().ToDigits()}};
    const Json receipt =
        Json::Object{{"Store", StoreName()}, {"TransactionID", transaction}, {"Payload", payload.Write()}};
    _purchases.push_back({product.StoreId, transaction, receipt.Write()});
    Write();
    ShowPurchases();
    return transaction;
}

void StoreStandIn::Deliver(const std::string& transactionId) {
    const auto bought = std::ranges::find(_purchases, transactionId, &Purchase::TransactionId);
    if (bought == _purchases.end() || !_listener) return;
    const auto found = std::ranges::find(_products, bought->StoreId, &Product::StoreId);
    if (found == _products.end()) return;  // not on sale in this run
    // A copy, because Confirm changes the entry in _products. transactionId may lie in _purchases,
    // so it isn't read once the listener has run.
    const Product product = *found;
    guarded("store", [&] {
        if (_listener->ProcessPurchase(product) == ProcessingResult::Complete) Confirm(product);
    });
}

// An unknown or already confirmed transaction changes nothing. A consumable is erased, so Buy can
// sell it again; other products stay, marked as confirmed, and Buy then delivers them without
// payment.
void StoreStandIn::Confirm(const Product& product) {
    const auto purchase = std::ranges::find(_purchases, product.TransactionId, &Purchase::TransactionId);
    if (purchase == _purchases.end() || purchase->IsConfirmed) return;
    if (product.Type == ProductType::Consumable) {
        _purchases.erase(purchase);
    } else {
        purchase->IsConfirmed = true;
    }
    Write();
    ShowPurchases();
}

}  // namespace engine
