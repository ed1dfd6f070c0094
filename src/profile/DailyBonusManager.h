#pragma once

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

// The gift for each day that the player comes back.
class DailyBonusManager : public ProfileOwner<BaseDataHolderManager, &ClientProfile::DailyBonusData> {
public:
    // The day that comes next, and the seconds until then. Too late a day is ignored.
    void SetDailyBonusByCheats(int day, int seconds);

private:
    std::string FILE_NAME() const override { return "DailyBonus"; }
};

}  // namespace game
