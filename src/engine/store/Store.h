#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class Json;

enum class ProductType { Consumable = 0, NonConsumable = 1, Subscription = 2 };

// What the game wants to sell.
struct ProductOffer {
    std::string Id;  // the game's own name for it
    ProductType Type = ProductType::Consumable;
    std::map<std::string, std::string> StoreIds;  // by the store's name: {"GooglePlay": "tidewick.gems.20"}
};

// What the store sells.
struct Product {
    std::string Id;  // as in the offer
    std::string StoreId;
    ProductType Type = ProductType::Consumable;
    std::string PriceText;  // as the player reads it, "$4.99"
    std::string Price;      // with all its digits, "4.99"
    std::string Currency;   // "USD"
    double PriceValue() const;

    // Of the purchase that is under way, and of what the player owns; otherwise empty. A store may keep them
    // until the program ends, though the purchase is confirmed.
    std::string TransactionId;
    std::string Receipt;  // {"Store": "GooglePlay", "TransactionID": "...", "Payload": "..."}
    bool HasReceipt() const { return !Receipt.empty(); }
};

// What the store hears about a purchase that it has delivered.
enum class ProcessingResult {
    Complete = 0,  // the player has the goods
    Pending = 1,   // not yet: the store delivers it again at each start, until it is confirmed
};

// Hears what the store has to say, always in a later frame than the call that asked.
class StoreListener : public Tracked {
public:
    virtual void OnInitialized() = 0;
    // "PurchasingUnavailable", "NoProductsAvailable" or "AppNotKnown".
    virtual void OnInitializeFailed(const std::string& reason) = 0;
    // The product is paid for: just now, or before and not confirmed since.
    virtual ProcessingResult ProcessPurchase(const Product& product) = 0;
    // "UserCancelled", "PaymentDeclined", "DuplicateTransaction" (paid for before, and not yet confirmed),
    // "ProductUnavailable", "ExistingPurchasePending", "SignatureInvalid", "PurchasingUnavailable",
    // "Unknown".
    virtual void OnPurchaseFailed(const Product& product, const std::string& reason) = 0;
};

// The device's store, where players buy with real money.
class Store {
public:
    virtual ~Store() = default;

    // Tells a stand-in for the store what it must know, from the program's settings.
    virtual void Describe(const Json& settings) = 0;

    // Offers the goods. The last listener counts; purchases that nobody has confirmed are delivered to it.
    virtual void Initialize(StoreListener& listener, std::vector<ProductOffer> offers) = 0;
    // Those of the offers that the store knows; empty before it has answered.
    virtual const std::vector<Product>& Products() const = 0;

    virtual void Buy(const std::string& productId) = 0;
    // To be called when the player has the goods of this purchase: the store then doesn't deliver it again.
    virtual void Confirm(const Product& product) = 0;
};

}  // namespace engine
