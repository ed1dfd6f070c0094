#include "sdk/publisher/purchasing/Purchaser.h"

#include "engine/Engine.h"
#include "engine/scene/Frame.h"
#include "sdk/publisher/Once.h"
#include "sdk/publisher/purchasing/EnginePurchaser.h"

namespace Ambercrest {
namespace {

struct State : Tracked {
    void OnReady() {
        InitializeSuccess.Invoke();
        Initialized.CompleteTrue();
    }
    void OnRefused(const std::string& reason) {
        Initialized.CompleteFalse();
        InitializeFailed.Invoke(reason);
    }

    std::unique_ptr<EnginePurchaser> Internal;
    std::vector<CrossPlatformProduct> Products;  // that it offers
    BinOnce<> Initialized;
    engine::Event<> InitializeSuccess;
    engine::Event<const std::string&> InitializeFailed;
    engine::Event<const Product&, const std::string&> PurchaseFailed;
    Purchaser::PurchaseEvent PurchaseSuccess;
    Purchaser::ValidationEvent ValidationSuccess;
};

State& state() {
    return Engine::Resident<State>();
}

}  // namespace

void Purchaser::Initialize(const std::vector<CrossPlatformProduct>& products) {
    if (IsReady() && products == state().Products) return;
    // One that is still waiting for the store is replaced, and hears nothing more. What waits with it goes
    // on.
    if (state().Initialized.IsComplete()) state().Initialized = BinOnce<>();
    state().Products = products;
    state().Internal = std::make_unique<EnginePurchaser>(products);
    state().Internal->OnReady().Add(on<&State::OnReady>(&state()));
    state().Internal->OnRefused().Add(on<&State::OnRefused>(&state()));
}

bool Purchaser::IsReady() {
    return state().Initialized.True();
}

const std::vector<Product>& Purchaser::AllProducts() {
    return Engine::Store().Products();
}

void Purchaser::PurchaseProduct(const std::string& referenceName, const std::string& offerId, bool isFeatured,
                                const EconomyChange& change) {
    state().Initialized.OnTrue(
        [=] { state().Internal->PurchaseProduct(referenceName, offerId, isFeatured, change); });
}

void Purchaser::ConfirmPendingPurchase(const Product& product) {
    state().Initialized.OnTrue([product] { state().Internal->ConfirmPendingPurchase(product); });
}

void Purchaser::RestorePurchases(std::function<void(bool)> done) {
    state().Initialized.OnTrue([done = std::move(done)] { done(false); });
}

TransactionInfo Purchaser::GetTransactionInfo(const std::string& transactionId) {
    return PurchaseCacheManager::GetTransactionInfo(transactionId);
}

engine::Event<>& Purchaser::OnPurchasingInitializeSuccess() {
    return state().InitializeSuccess;
}
engine::Event<const std::string&>& Purchaser::OnPurchasingInitializeFailed() {
    return state().InitializeFailed;
}
engine::Event<const Product&, const std::string&>& Purchaser::OnProductPurchaseFailed() {
    return state().PurchaseFailed;
}
Purchaser::PurchaseEvent& Purchaser::OnProductPurchaseSuccess() {
    return state().PurchaseSuccess;
}
Purchaser::ValidationEvent& Purchaser::OnPurchasingValidationSuccess() {
    return state().ValidationSuccess;
}

void Purchaser::ValidationEvent::Add(Listener listener) {
    PurchaseEvent::Add(listener);
    _hadListeners = true;
    Engine::Frame().Post([] {
        if (state().Internal) state().Internal->DeliverUnheard();
    });
}

}  // namespace Ambercrest
