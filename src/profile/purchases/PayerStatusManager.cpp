/*
 * Adds each completed store purchase to the player's payment record. The product is looked up
 * among the configured offers to get its base price, and a product that isn't found there leaves
 * the record as it was.
 */
#include "profile/purchases/PayerStatusManager.h"

#include <cmath>

#include "core/clock/DateHelper.h"
#include "engine/store/Store.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/StoreOffers.h"

namespace game {

void PayerStatusManager::Initialize() {
    BaseDataHolderManager::Initialize();
    Subscribe(AmbercrestSdkManager().IAPHandler().OnPurchaseComplete(),
              on<&PayerStatusManager::OnProductBought>(this));
}

void PayerStatusManager::OnProductBought(const Product& product) {
    for (const StoreOffer& offer : StoreOffers(DesignModelManager()))
        if (offer.AssetName == product.Id) OnPurchaseComplete(offer.BasicPrice);
}

void PayerStatusManager::OnPurchaseComplete(float basicPrice) {
    constexpr float _KOEFICIENT_ALPHA = 0.55f;  // the weight of the newest price
    constexpr float NoAverage = 0.1f;
    PaymentStatus& status = Data();
    ++status.PaymentsCount;
    status.LastPayAmount = basicPrice;
    status.LastPayDay = DateHelper::TimeUtcNow();
    // A moving average: after 10, a price of 20 gives 0.55 * 20 + 0.45 * 10 = 15.5. An average
    // near zero means there is none yet, so the first price is taken whole.
    status.AVGCheck = std::abs(status.AVGCheck) < NoAverage
                          ? basicPrice
                          : _KOEFICIENT_ALPHA * basicPrice + (1 - _KOEFICIENT_ALPHA) * status.AVGCheck;
    // An equal price also moves the date of the highest payment.
    if (basicPrice >= status.MaxPayAmount) {
        status.MaxPayAmount = basicPrice;
        status.LastMaxPayDay = status.LastPayDay;
    }
    DataUpdated();
}

}  // namespace game
