#pragma once

#include <functional>
#include <vector>

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "core/records/Link.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

struct Resource;

// The gift for each day that the player comes back: a round of numbered days, one of which can be claimed on
// each day of the calendar after the last claim. After the last one the round begins anew.
//
// Without the server the days are those of the device's clock. If that was wrong, several gifts may have been
// claimed on one day. When the server has put the time right, each of them counts for one of the days to
// come.
class DailyBonusManager : public ProfileOwner<BaseDataHolderManager, &ClientProfile::DailyBonusData> {
public:
    // Days of this round that were claimed.
    int CurrentDailyRewardOrder() const { return Data().CurrentDailyRewardOrder; }
    int LastDayNumber() const { return Data().LastDayNumber; }

    bool IsGiftCanClaim() const;
    // To be called when the player comes into the game, if there is a gift to claim. Opens the window, but
    // not for a new player: their first gift comes tomorrow.
    void OnStartup();

    // Hands over what the next day gives, to be granted at once: the rewards, and the gift box or null. When
    // the day has not come, nothing happens.
    using OnClaimed = std::function<void(std::vector<ResourceAmountModel> rewards, Link<Resource> giftBox)>;
    void TryClaimReward(const OnClaimed& onClaimed);

    Listeners<int>& OnSecondTickCallback() { return _onSecondTick; }  // the seconds until the next day
    Listeners<>& OnDailyBonusClaim() { return _onDailyBonusClaim; }

    // The day that comes next, and the seconds until then. Too late a day is ignored.
    void SetDailyBonusByCheats(int day, int seconds);

    void OnDispose() override;

private:
    std::string FILE_NAME() const override { return "DailyBonus"; }

    DateTime LastGiftsDay() const;
    void CheckNewGift();
    void OnSecondTick();
    void SetDay(int day);

    OneListener<int> _onSecondTick;
    OneListener<> _onDailyBonusClaim;
};

}  // namespace game
