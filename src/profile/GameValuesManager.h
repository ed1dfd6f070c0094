#pragma once

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

// The player's currencies, counters, experience and energy.
class GameValuesManager : public ProfileOwner<BaseDataHolderManager, &ClientProfile::GameProgress> {
    std::string FILE_NAME() const override { return "GameValuesData"; }
};

}  // namespace game
