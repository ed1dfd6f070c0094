#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/store/Store.h"
#include "sdk/publisher/events/EconomyChange.h"

namespace Ambercrest {

struct CrossPlatformProduct;

// Talks to the store for the Purchaser. One purchase runs at a time; each is kept in the cache, reported to
// the library's events and told to the game.
class EnginePurchaser : public StoreListener {
public:
    void Offer(const std::vector<CrossPlatformProduct>& products);
    // How the store has answered the offer: it is ready, or it refuses to start, with the reason.
    engine::Event<>& OnReady() { return _onReady; }
    engine::Event<const std::string&>& OnRefused() { return _onRefused; }

    void PurchaseProduct(const std::string& referenceName, const std::string& offerId, bool isFeatured,
                         const EconomyChange& change);
    void ConfirmPendingPurchase(const Product& product);
    // The game listens again: it gets what came in the meantime.
    void DeliverUnheard();

    void OnInitialized() override;
    void OnInitializeFailed(const std::string& reason) override;
    ProcessingResult ProcessPurchase(const Product& product) override;
    void OnPurchaseFailed(const Product& product, const std::string& reason) override;

private:
    bool CheckIfProductRestored(const Product& product) const;
    void RefreshOwned();
    void EndPurchase();
    ProcessingResult Tell(const Product& product);

    engine::Event<> _onReady;
    engine::Event<const std::string&> _onRefused;

    // What the game has said about the purchase in flight.
    std::string _pendingOfferId;
    bool _pendingFeatureStatus = false;
    EconomyChange _pendingEconomyChange;

    bool _processingPurchase = false;  // one that the game has asked for is in flight
    bool _restoredPurchase = true;     // whatever else comes was bought before
    std::vector<std::string> _ownedSKUs;
    std::vector<Product> _unheard;  // paid for while nobody was there to hand it over
};

}  // namespace Ambercrest
