#pragma once

#include <string>

#include "sdk/publisher/events/EconomyChange.h"

namespace engine {
struct Product;
}

namespace Ambercrest {

// One purchase, and what the game has said about it.
struct TransactionInfo {
    std::string PriceSku;  // the store's id of the goods
    std::string OfferSku;  // the offer that the game has made
    std::string TransactionID;
    std::string Receipt;
    std::string CurrencyCode;
    double Price = 0;
    bool Featured = false;
    bool IsTest = false;
    bool Restored = false;  // delivered before
    Ambercrest::EconomyChange EconomyChange;
};

// Remembers the last purchases on the device, so that what the game has said about one is still known when
// the store delivers it again.
class PurchaseCacheManager {
public:
    static constexpr const char* CacheKey = "PurchaseCache";

    // The first record of a purchase stays.
    static void CachePurchase(const Product& product, const std::string& offerSku, bool featured,
                              bool restored, const EconomyChange& change);
    // An empty record when there is none.
    static TransactionInfo GetTransactionInfo(const std::string& transactionId);
    static void UpdateRestorationState(const std::string& transactionId);
    static void RemoveCachedPurchase(const std::string& transactionId);
};

}  // namespace Ambercrest
