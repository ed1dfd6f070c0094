/*
 * Stands between the engine's store and the game: it offers products, starts purchases, and
 * reports their outcome to the Purchaser's listeners and as tracked events. PurchaseProduct notes
 * the details of one purchase in the pending fields, and the store answers through ProcessPurchase
 * or OnPurchaseFailed. ProcessPurchase moves those details into PurchaseCacheManager, from where
 * the later steps read them by transaction id, so caching has to come before EndPurchase and Tell.
 * Purchases that arrive while the listeners are gone wait in _unheard until DeliverUnheard.
 */
#include "sdk/publisher/purchasing/EnginePurchaser.h"

#include <stdexcept>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "sdk/publisher/SDK.h"
#include "sdk/publisher/purchasing/PurchaseCacheManager.h"
#include "sdk/publisher/purchasing/PurchaseEvents.h"
#include "sdk/publisher/purchasing/Purchaser.h"

namespace Ambercrest {
namespace {

constexpr const char* ServiceName = "iap_package";
constexpr std::string_view GiftMarker = "prereg";

// What the store itself has said about the purchase.
std::string PayloadOf(const std::string& receipt) {
    try {
        const Json envelope = Json::Parse(receipt);
        return envelope["Payload"].AsString();
    } catch (const std::runtime_error&) {
        return {};
    }
}

template <class T>
T Describe(const Product& product, const TransactionInfo& info) {
    T event;
    event.PriceSku = product.StoreId;
    event.OfferSku = info.OfferSku;
    event.TransactionId = product.TransactionId;
    // Only events derived from IapTransactionFilled get these fields; for the others this block is
    // not compiled.
    if constexpr (std::is_base_of_v<IapTransactionFilled, T>) {
        event.Receipt = PayloadOf(product.Receipt);
        event.CurrencyCode = product.Currency;
        event.Price = product.PriceValue();
        event.Featured = info.Featured;
        event.IsTest = SDK::Properties().GameIsTestflight.Get();
        event.EconomyChange = info.EconomyChange;
    }
    return event;
}

void MarkConsumed(const Product& product) {
    Console::Log("[Purchaser] Product consumed");
    const TransactionInfo info = PurchaseCacheManager::GetTransactionInfo(product.TransactionId);
    SDK::Track(Describe<IapDidConsume>(product, info));
}

// Two questions choose among four events: whether the purchase was restored and whether the store
// id contains the gift marker. A new purchase of "game.prereg.gems" is thus an
// IapGiftTransactionDidSucceed. The first answer comes from the cache, so the purchase must have
// been cached by then.
void TrackSuccess(const Product& product) {
    const TransactionInfo info = PurchaseCacheManager::GetTransactionInfo(product.TransactionId);
    const bool isGift = product.StoreId.find(GiftMarker) != std::string::npos;
    if (info.Restored) {
        if (isGift) {
            SDK::Track(Describe<IapGiftRestorationDidSucceed>(product, info));
        } else {
            SDK::Track(Describe<IapRestorationDidSucceed>(product, info));
        }
    } else if (isGift) {
        SDK::Track(Describe<IapGiftTransactionDidSucceed>(product, info));
    } else {
        SDK::Track(Describe<IapTransactionDidSucceed>(product, info));
    }
}

}  // namespace

void EnginePurchaser::Offer(const std::vector<CrossPlatformProduct>& products) {
    SDK::Track(ServiceWillInit(ServiceName));
    std::vector<ProductOffer> offers;
    for (const CrossPlatformProduct& product : products) {
        // The reference name is what PurchaseProduct later hands to the store, whichever store's
        // id stands behind it.
        offers.push_back({product.ReferenceName,
                          product.Type,
                          {{"AppleAppStore", product.IosId},
                           {"GooglePlay", product.AndroidId},
                           {"AmazonApps", product.AmazonId},
                           {"WinRT", product.WindowsId},
                           {"UDP", product.UdpId}}});
    }
    Engine::Store().Initialize(*this, std::move(offers));
}

void EnginePurchaser::OnInitialized() {
    // Notes what is owned before any listener hears that the store is ready, so that
    // CheckIfProductRestored can tell old purchases from new ones.
    RefreshOwned();
    SDK::Track(ServiceDidInit(ServiceName));
    _onReady.Invoke();
}

void EnginePurchaser::OnInitializeFailed(const std::string& reason) {
    SDK::Track(ServiceFailedInit(ServiceName));
    _onRefused.Invoke(reason);
}

void EnginePurchaser::PurchaseProduct(const std::string& referenceName, const std::string& offerId,
                                      bool isFeatured, const EconomyChange& change) {
    // The pending fields have room for one purchase; a second would overwrite the details of the
    // first.
    if (_processingPurchase) {
        Console::Warning("[Purchaser] Error purchasing product: Another purchase process is running.");
        return;
    }
    SDK::Track(IapTransactionWillStart());
    _pendingOfferId = offerId;
    _pendingFeatureStatus = isFeatured;
    _pendingEconomyChange = change;
    _restoredPurchase = false;
    // Set before Buy, like the fields above, so that all is in place even if the store answers
    // within the call.
    _processingPurchase = true;
    Engine::Store().Buy(referenceName);
}

void EnginePurchaser::EndPurchase() {
    _pendingOfferId.clear();
    _pendingFeatureStatus = false;
    _pendingEconomyChange = {};
    // Outside a purchase begun by PurchaseProduct, whatever the store reports counts as restored.
    _restoredPurchase = true;
    _processingPurchase = false;
}

bool EnginePurchaser::CheckIfProductRestored(const Product& product) const {
    if (_restoredPurchase) return true;
    // Owning a consumable says nothing, as it can be bought again; any other product that already
    // had a receipt must be a restoration.
    return product.Type != ProductType::Consumable && !product.StoreId.empty() &&
           Contains(_ownedSKUs, product.StoreId);
}

void EnginePurchaser::RefreshOwned() {
    _ownedSKUs.clear();
    for (const Product& product : Engine::Store().Products()) {
        if (product.HasReceipt()) _ownedSKUs.push_back(product.StoreId);
    }
}

ProcessingResult EnginePurchaser::ProcessPurchase(const Product& product) {
    // Decided before RefreshOwned, whose new list may already hold the product just bought and
    // would make it look restored.
    const bool isRestored = CheckIfProductRestored(product);
    RefreshOwned();
    PurchaseCacheManager::CachePurchase(product, _pendingOfferId, _pendingFeatureStatus, isRestored,
                                        _pendingEconomyChange);
    // Comes after caching, which needs the pending fields, and before Tell, so that a listener can
    // start the next purchase.
    EndPurchase();
    // Between two boots of the game nobody is there to give the player what was paid for.
    const auto& validation = Purchaser::OnPurchasingValidationSuccess();
    // Applies only if there were listeners once and they are gone now; if there never were any,
    // the purchase goes straight on to Tell. Pending keeps it open in the store until
    // DeliverUnheard.
    if (validation.HadListeners() && validation.IsEmpty()) {
        _unheard.push_back(product);
        return ProcessingResult::Pending;
    }
    return Tell(product);
}

void EnginePurchaser::DeliverUnheard() {
    // The list is emptied before the loop, so a purchase that is put back meanwhile lands in a new
    // list and does not disturb this one.
    for (const Product& product : std::exchange(_unheard, {})) {
        // The store was answered with Pending for these, so completion has to be reported by a
        // call of its own.
        if (Tell(product) == ProcessingResult::Complete) Engine::Store().Confirm(product);
    }
}

// Tells the listeners in two rounds, first that there is a purchase to process and then that it is
// validated. Only the result of the first is returned; the second decides here whether the
// purchase is confirmed.
ProcessingResult EnginePurchaser::Tell(const Product& product) {
    const TransactionInfo info = PurchaseCacheManager::GetTransactionInfo(product.TransactionId);
    if (info.Restored) {
        SDK::Track(Describe<IapRestorationDidProcess>(product, info));
    } else {
        SDK::Track(Describe<IapTransactionDidProcess>(product, info));
    }
    // Stays pending unless a listener completes it, so without listeners this round completes
    // nothing.
    ProcessingResult processed = ProcessingResult::Pending;
    Purchaser::OnProductPurchaseSuccess().Invoke(product, processed);
    if (processed == ProcessingResult::Complete) MarkConsumed(product);

    // Reads the cached Restored mark, and so runs before UpdateRestorationState.
    TrackSuccess(product);
    PurchaseCacheManager::UpdateRestorationState(product.TransactionId);

    // Starts the other way round from the first result: the purchase is confirmed unless a
    // listener objects.
    ProcessingResult validated = ProcessingResult::Complete;
    Purchaser::OnPurchasingValidationSuccess().Invoke(product, validated);
    if (validated == ProcessingResult::Complete) ConfirmPendingPurchase(product);
    return processed;
}

void EnginePurchaser::ConfirmPendingPurchase(const Product& product) {
    Engine::Store().Confirm(product);
    MarkConsumed(product);
}

void EnginePurchaser::OnPurchaseFailed(const Product& product, const std::string& reason) {
    Console::Warning(Format("[Purchaser] Purchase failed for {0} with reason: {1}", product.StoreId, reason));
    const TransactionInfo info = PurchaseCacheManager::GetTransactionInfo(product.TransactionId);
    // Without a transaction id there is nothing to judge by, and the mark left by PurchaseProduct
    // or EndPurchase stands.
    if (!product.TransactionId.empty()) _restoredPurchase = CheckIfProductRestored(product);
    // Both failure events have the same three fields but are separate types, hence the template.
    const auto track = [&]<class T>(T event) {
        event.PriceSku = product.StoreId;
        event.OfferSku = info.OfferSku;
        event.ErrorMessage = reason;
        SDK::Track(event);
    };
    if (_restoredPurchase) {
        track(IapRestorationDidFail());
    } else {
        track(IapTransactionDidFail());
    }
    // Has to follow the choice above, since it sets _restoredPurchase, and precede the listeners,
    // who may want to try the purchase again at once.
    EndPurchase();
    Purchaser::OnProductPurchaseFailed().Invoke(product, reason);
}

}  // namespace Ambercrest
