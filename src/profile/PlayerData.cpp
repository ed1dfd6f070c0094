/*
 * Fills the record of a player who starts for the first time. UserId and AuthToken keep their
 * defaults.
 */
#include "profile/PlayerData.h"

#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"

namespace game {

static const Records<PlayerData> records;

PlayerData PlayerData::ForNewPlayer() {
    Random& random = Random::Shared();
    // Read once, so that the four dates below are exactly equal.
    const DateTime now = DateHelper::TimeUtcNow();
    PlayerData data;
    data.Settings = UserSettings::ForNewPlayer();
    // The name is random, and nothing here checks whether it is taken. For the icon, a draw of 50
    // gives Resource_Avatar_2 and 51 gives Resource_Avatar_1.
    data.SyncData = {.UserName = "Player" + std::to_string(random.Int(100, 1'000'000)),
                     .IconName = random.Int(0, 100) <= 50 ? "Resource_Avatar_2" : "Resource_Avatar_1",
                     .AppStartTime = now,
                     .AppInstallDate = now,
                     .AppLastSeenDate = now,
                     .AppLastActivity = now,
                     .LastCollectedLevelReward = 1,
                     .ActualProfileAppVersion = Engine::Device().ApplicationVersion};
    return data;
}

}  // namespace game
