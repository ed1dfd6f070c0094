#include "profile/DailyBonusManager.h"

#include "core/clock/DateHelper.h"
#include "net/DesignModelManager.h"

namespace game {

void DailyBonusManager::SetDailyBonusByCheats(int day, int seconds) {
    if (seconds < 0 || day < 0 || day > DesignModelManager().DailyBonusSettings.DaysCount()) return;
    Data().CurrentDailyRewardOrder = Data().LastDayNumber = day;
    Data().ClaimTimer = DateHelper::TimeUtcNow() - Duration::Days(1) + Duration::Seconds(seconds);
    DataUpdated(true);
}

}  // namespace game
