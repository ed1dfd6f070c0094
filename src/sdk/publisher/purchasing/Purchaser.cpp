/*
 * Keeps one shared state behind the static Purchaser and hands the work to an EnginePurchaser.
 * Initialize creates that object and offers it the products; the store's answer then settles
 * Initialized, on which purchases, confirmations and restorations wait. The game's events live in
 * the state and not in the EnginePurchaser, so listeners stay when it is replaced.
 */
#include "sdk/publisher/purchasing/Purchaser.h"

#include "engine/Engine.h"
#include "engine/scene/Frame.h"
#include "sdk/publisher/Once.h"
#include "sdk/publisher/purchasing/EnginePurchaser.h"

namespace Ambercrest {
namespace {

struct State : Tracked {
    // A store that was asked twice answers twice, and may have come or gone in between.
    void Reopen() {
        // Only a settled answer is reset. An open one holds the calls that wait for the store, and
        // replacing it would lose them.
        if (Initialized.IsComplete()) Initialized = BinOnce<>();
    }
    void OnReady() {
        Reopen();
        // Listeners hear of it before the waiting calls run. During this step IsReady is still
        // false, and a purchase that a listener asks for waits for the next line.
        InitializeSuccess.Invoke();
        Initialized.CompleteTrue();
    }
    void OnRefused(const std::string& reason) {
        Reopen();
        Initialized.CompleteFalse();
        InitializeFailed.Invoke(reason);
    }

    // Null until the first Initialize. The calls that wait on Initialized may use it unchecked,
    // because only its own events complete that.
    std::unique_ptr<EnginePurchaser> Internal;
    std::vector<CrossPlatformProduct> Products;  // that it offers
    BinOnce<> Initialized;
    engine::Event<> InitializeSuccess;
    engine::Event<const std::string&> InitializeFailed;
    engine::Event<const Product&, const std::string&> PurchaseFailed;
    Purchaser::PurchaseEvent PurchaseSuccess;
    Purchaser::ValidationEvent ValidationSuccess;
};

State& GetState() {
    return Engine::Resident<State>();
}

}  // namespace

void Purchaser::Initialize(const std::vector<CrossPlatformProduct>& products) {
    const bool isSame = GetState().Internal && products == GetState().Products;
    // The same products with no answer yet pass both checks and are simply offered again to the
    // same object.
    if (IsReady() && isSame) return;
    // Whoever asks a slow store again still hears its answer to the first question. Only for other products,
    // or after a refusal, the purchaser is replaced, and hears nothing more. Calls that wait for the store go
    // on waiting.
    if (GetState().Initialized.IsComplete() || !isSame) {
        GetState().Reopen();
        GetState().Products = products;
        GetState().Internal = std::make_unique<EnginePurchaser>();
        GetState().Internal->OnReady().Add(on<&State::OnReady>(&GetState()));
        GetState().Internal->OnRefused().Add(on<&State::OnRefused>(&GetState()));
    }
    GetState().Internal->Offer(products);
}

bool Purchaser::IsReady() {
    return GetState().Initialized.True();
}

const std::vector<Product>& Purchaser::AllProducts() {
    return Engine::Store().Products();
}

void Purchaser::PurchaseProduct(const std::string& referenceName, const std::string& offerId, bool isFeatured,
                                const EconomyChange& change) {
    // The arguments are copied, since the caller's references may be gone when the store answers.
    // Internal is looked up only when the call runs, so it reaches the current purchaser even
    // after a replacement.
    GetState().Initialized.OnTrue(
        [=] { GetState().Internal->PurchaseProduct(referenceName, offerId, isFeatured, change); });
}

void Purchaser::ConfirmPendingPurchase(const Product& product) {
    GetState().Initialized.OnTrue([product] { GetState().Internal->ConfirmPendingPurchase(product); });
}

void Purchaser::RestorePurchases(std::function<void(bool)> done) {
    GetState().Initialized.OnTrue([done = std::move(done)] { done(false); });
}

TransactionInfo Purchaser::GetTransactionInfo(const std::string& transactionId) {
    return PurchaseCacheManager::GetTransactionInfo(transactionId);
}

engine::Event<>& Purchaser::OnPurchasingInitializeSuccess() {
    return GetState().InitializeSuccess;
}
engine::Event<const std::string&>& Purchaser::OnPurchasingInitializeFailed() {
    return GetState().InitializeFailed;
}
engine::Event<const Product&, const std::string&>& Purchaser::OnProductPurchaseFailed() {
    return GetState().PurchaseFailed;
}
Purchaser::PurchaseEvent& Purchaser::OnProductPurchaseSuccess() {
    return GetState().PurchaseSuccess;
}
Purchaser::ValidationEvent& Purchaser::OnPurchasingValidationSuccess() {
    return GetState().ValidationSuccess;
}

void Purchaser::ValidationEvent::Add(Listener listener) {
    PurchaseEvent::Add(listener);
    // Stays true after the last listener leaves, which tells a game that has stopped listening for
    // now from one that never did.
    _hadListeners = true;
    // Delivery is posted, so it does not run inside Add. Internal is checked because a game may
    // add its listener before it calls Initialize.
    Engine::Frame().Post([] {
        if (GetState().Internal) GetState().Internal->DeliverUnheard();
    });
}

}  // namespace Ambercrest
