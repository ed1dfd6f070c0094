#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/store/Store.h"
#include "sdk/publisher/events/EconomyChange.h"
#include "sdk/publisher/purchasing/PurchaseCacheManager.h"

namespace Ambercrest {

// Something on sale, with its id in each store.
struct CrossPlatformProduct {
    ProductType Type = ProductType::Consumable;
    std::string ReferenceName;  // what the game calls it
    std::string IosId;
    std::string AndroidId;
    std::string AmazonId;
    std::string WindowsId;
    std::string UdpId;

    friend bool operator==(const CrossPlatformProduct&, const CrossPlatformProduct&) = default;
};

// Sells things for real money. The game says once what there is, and listens:
//
//     Purchaser::OnPurchasingValidationSuccess().Add(on<&Shop::OnPaid>(this));
//     Purchaser::Initialize({{ProductType::Consumable, "chest", "", "tidewick.chest"}});
//     Purchaser::PurchaseProduct("chest");
//
// Whoever is told that something was paid for gives it to the player, calls ConfirmPendingPurchase when that
// is saved, and answers Pending. What is not confirmed is delivered again at the next start, or sooner: as
// soon as there is a listener again, if the last one has left.
class Purchaser {
public:
    // Does nothing when the store sells these already. A store that could not be reached, or hasn't answered
    // yet, is asked again.
    static void Initialize(const std::vector<CrossPlatformProduct>& products);
    static bool IsReady();
    // What the store sells; empty until it is ready.
    static const std::vector<Product>& AllProducts();

    // --- asked for too early, these wait for the store; if it refuses to start, nothing comes of them ---

    // One purchase at a time: another one is refused, which is only logged. The other arguments are kept with
    // the purchase, and reported.
    static void PurchaseProduct(const std::string& referenceName, const std::string& offerId = {},
                                bool isFeatured = false, const EconomyChange& change = {});
    // The player has the goods.
    static void ConfirmPendingPurchase(const Product& product);
    // Answers false: the store delivers by itself what is still to come.
    static void RestorePurchases(std::function<void(bool)> done);

    // What is known of a purchase; an empty record if it is nothing.
    static TransactionInfo GetTransactionInfo(const std::string& transactionId);

    // --- what the game listens to ---

    static engine::Event<>& OnPurchasingInitializeSuccess();
    static engine::Event<const std::string&>& OnPurchasingInitializeFailed();  // with the reason
    // With the reason, such as "UserCancelled"; see StoreListener.
    static engine::Event<const Product&, const std::string&>& OnProductPurchaseFailed();

    // Listeners answer by setting the result. The last answer counts.
    using PurchaseEvent = engine::Event<const Product&, ProcessingResult&>;
    // The store has delivered a purchase. Complete: the store need not deliver it again.
    static PurchaseEvent& OnProductPurchaseSuccess();

    // Tells the library when somebody begins to listen.
    class ValidationEvent : public PurchaseEvent {
    public:
        void Add(Listener listener);
        bool HadListeners() const { return _hadListeners; }

    private:
        bool _hadListeners = false;
    };
    // A purchase is paid for, and the player is to get the goods. The library confirms it when the answer is
    // Complete, or when the game has never listened.
    static ValidationEvent& OnPurchasingValidationSuccess();
};

}  // namespace Ambercrest
