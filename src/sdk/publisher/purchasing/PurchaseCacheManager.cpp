/*
 * Keeps up to ten purchase records in one encrypted preference, as a JSON object that leads from a
 * transaction id to the text of its record. Nothing stays in memory between calls: each public
 * method loads the whole object, and those that may change it write all of it back. Text that
 * cannot be parsed gives an empty cache or an empty record instead of an exception, so callers see
 * it as missing data.
 */
#include "sdk/publisher/purchasing/PurchaseCacheManager.h"

#include <stdexcept>

#include "engine/base/Console.h"
#include "engine/store/Store.h"
#include "sdk/publisher/SDK.h"
#include "sdk/publisher/purchasing/EncryptedPlayerPrefs.h"

namespace Ambercrest {
namespace {

constexpr size_t MaxPurchases = 10;

// The records by transaction, each as a text; the oldest comes first.
Json Load() {
    // Empty text is not parsed. In that case, after a parse error, or when the text holds
    // something else such as a list, the caller gets an empty object, so it can use the members of
    // any result.
    const std::string text = EncryptedPlayerPrefs::GetString(PurchaseCacheManager::CacheKey);
    Json cache;
    try {
        if (!text.empty()) cache = Json::Parse(text);
    } catch (const std::runtime_error&) {  // damaged: begins anew
    }
    return cache.IsObject() ? cache : Json(Json::Object());
}

void Save(const Json& cache) {
    EncryptedPlayerPrefs::SetString(PurchaseCacheManager::CacheKey, cache.Write());
}

// The record becomes a text of its own inside the cache, so one that cannot be parsed fails alone
// in Read and leaves the others usable. The keys must match those in Read.
std::string Write(const TransactionInfo& info) {
    return Json(Json::Object{{"PriceSku", info.PriceSku},
                             {"OfferSku", info.OfferSku},
                             {"TransactionID", info.TransactionID},
                             {"Receipt", info.Receipt},
                             {"CurrencyCode", info.CurrencyCode},
                             {"Price", info.Price},
                             {"Featured", info.Featured},
                             {"IsTest", info.IsTest},
                             {"Restored", info.Restored},
                             {"EconomyChange", info.EconomyChange.Write()}})
        .Write();
}

TransactionInfo Read(const std::string& text) {
    try {
        const Json record = Json::Parse(text);
        return {.PriceSku = record["PriceSku"].AsString(),
                .OfferSku = record["OfferSku"].AsString(),
                .TransactionID = record["TransactionID"].AsString(),
                .Receipt = record["Receipt"].AsString(),
                .CurrencyCode = record["CurrencyCode"].AsString(),
                .Price = record["Price"].AsDouble(),
                .Featured = record["Featured"].AsBool(),
                .IsTest = record["IsTest"].AsBool(),
                .Restored = record["Restored"].AsBool(),
                .EconomyChange = EconomyChange::Read(record["EconomyChange"])};
    } catch (const std::runtime_error&) {
        // An unreadable record comes back as defaults: empty strings, a price of 0 and all flags
        // false. An empty TransactionID shows it.
        return {};
    }
}

}  // namespace

void PurchaseCacheManager::CachePurchase(const Product& product, const std::string& offerSku, bool featured,
                                         bool restored, const EconomyChange& change) {
    Json cache = Load();
    Json::Object& purchases = cache.Members();
    if (purchases.size() >= MaxPurchases) purchases.erase(purchases.begin());
    // A record found here is left as it is, so a later delivery with an empty offerSku does not
    // replace the offer that was noted first.
    if (!cache.Find(product.TransactionId)) {
        cache[product.TransactionId] = Write({.PriceSku = product.StoreId,
                                              .OfferSku = offerSku,
                                              .TransactionID = product.TransactionId,
                                              .Receipt = product.Receipt,
                                              .CurrencyCode = product.Currency,
                                              .Price = product.PriceValue(),
                                              .Featured = featured,
                                              .IsTest = SDK::Properties().GameIsTestflight.Get(),
                                              .Restored = restored,
                                              .EconomyChange = change});
    }
    Save(cache);
}

TransactionInfo PurchaseCacheManager::GetTransactionInfo(const std::string& transactionId) {
    const Json cache = Load();
    const Json* record = cache.Find(transactionId);
    // An empty id counts as unknown even if a record is stored under it.
    if (record && !transactionId.empty()) return Read(record->AsString());
    Console::Warning("[Purchase Manager] Unable to restore cached transaction.");
    return {};
}

void PurchaseCacheManager::UpdateRestorationState(const std::string& transactionId) {
    Json cache = Load();
    if (cache.Find(transactionId)) {
        // The const view picks the reading form of the index operator. As the record is stored as
        // text, one flag cannot be changed in place: it is unpacked, changed and written whole.
        TransactionInfo info = Read(std::as_const(cache)[transactionId].AsString());
        info.Restored = true;
        cache[transactionId] = Write(info);
    }
    Save(cache);
}

void PurchaseCacheManager::RemoveCachedPurchase(const std::string& transactionId) {
    Json cache = Load();
    cache.Remove(transactionId);
    Save(cache);
}

}  // namespace Ambercrest
