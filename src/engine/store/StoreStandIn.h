#pragma once

#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/store/Store.h"

namespace engine {

// Takes the store's place on machines that have none. Nobody pays, but all else is as in a store: it answers
// later, and what was bought is kept in the data folder until it is confirmed, whatever happens to the game.
// What it sells and does stands in the settings:
//
//     "store": {
//         "products": {"tidewick.gems.20": "0.99"},   prices by the store's ids; all in dollars
//         "question": {"en": {"title": "...", "message": "Pay {0}?", "buy": "...", "cancel": "..."}},
//                                                     what the player is asked first, in each language
//         "delay": 0.5,                               seconds before each answer
//         "unavailable": "PurchasingUnavailable",     refuses to start, for this reason
//         "outcomes": ["Success", "UserCancelled", "Late"]}    of the first purchases; then they succeed.
//                                                     "Late": seems to fail, but is paid for and delivered at
//                                                     the next start
class StoreStandIn : public Store, public Tracked {
public:
    StoreStandIn();

    void Describe(const Json& settings) override;
    void Initialize(StoreListener& listener, std::vector<ProductOffer> offers) override;
    const std::vector<Product>& Products() const override { return _products; }
    void Buy(const std::string& productId) override;
    void Confirm(const Product& product) override;

    struct Purchase {
        std::string StoreId;
        std::string TransactionId;
        std::string Receipt;
        bool IsConfirmed = false;
    };
    // All that the player owns: what is not confirmed yet, and for good what can be bought once only.
    const std::vector<Purchase>& Purchases() const { return _purchases; }

private:
    template <class Work>
    void Later(Work work);
    void AddProducts(const std::vector<ProductOffer>& offers);
    void Ask(const Product& product);
    void Decide(const Product& product);
    std::string Pay(const Product& product);  // gives the transaction
    void Fail(const Product& product, const std::string& reason);
    void Deliver(const std::string& transactionId);
    void ShowPurchases();
    void Write();

    Json _settings;
    size_t _outcomes = 0;
    Ref<StoreListener> _listener;
    std::vector<Product> _products;
    std::vector<Purchase> _purchases;
};

}  // namespace engine
