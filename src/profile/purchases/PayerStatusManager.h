#pragma once

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace engine {
struct Product;
}

namespace game {

// Keeps how often and how much the player has paid so far, for analytics and marketing.
class PayerStatusManager : public ProfileOwner<BaseDataHolderManager, &ClientProfile::PaymentStatus> {
public:
    void Initialize() override;

    bool IsPayer() const { return Data().PaymentsCount > 0; }
    // In dollars, whatever the player has paid with.
    void OnPurchaseComplete(float basicPrice);

private:
    std::string FILE_NAME() const override { return "PayerStatus"; }
    void OnProductBought(const Product& product);
};

}  // namespace game
