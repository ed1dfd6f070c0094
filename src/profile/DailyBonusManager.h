#pragma once

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

// The gift for each day that the player comes back.
class DailyBonusManager : public ProfileOwner<BaseDataHolderManager, &ClientProfile::DailyBonusData> {
    std::string FILE_NAME() const override { return "DailyBonus"; }
};

}  // namespace game
