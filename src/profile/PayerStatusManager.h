#pragma once

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

// What the player has paid so far.
class PayerStatusManager : public ProfileOwner<BaseDataHolderManager, &ClientProfile::PaymentStatus> {
    std::string FILE_NAME() const override { return "PayerStatus"; }
};

}  // namespace game
