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

State& GetState() {
    return Engine::Resident<State>();
}

}  // namespace

void Purchaser::Initialize(const std::vector<CrossPlatformProduct>& products) {
    if (IsReady() && products == GetState().Products) return;
    // A purchaser that is still waiting for the store is replaced, and hears nothing more. Calls that wait
    // for the store go on waiting.
    if (GetState().Initialized.IsComplete()) GetState().Initialized = BinOnce<>();
    GetState().Products = products;
    GetState().Internal = std::make_unique<EnginePurchaser>(products);
    GetState().Internal->OnReady().Add(on<&State::OnReady>(&GetState()));
    GetState().Internal->OnRefused().Add(on<&State::OnRefused>(&GetState()));
}

bool Purchaser::IsReady() {
    return GetState().Initialized.True();
}

const std::vector<Product>& Purchaser::AllProducts() {
    return Engine::Store().Products();
}

void Purchaser::PurchaseProduct(const std::string& referenceName, const std::string& offerId, bool isFeatured,
                                const EconomyChange& change) {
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
    _hadListeners = true;
    Engine::Frame().Post([] {
        if (GetState().Internal) GetState().Internal->DeliverUnheard();
    });
}

}  // namespace Ambercrest
