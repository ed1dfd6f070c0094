#pragma once

#include <string_view>

#include "core/data/ProfileOwner.h"
#include "core/types/GameValue.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

struct TreasureStateBonus;

// The bonuses that were found in treasures: each makes the clearing of debris cheaper, a number of times or
// for a while. When several last for a while, the time of all of them runs, but only that of the first is
// shown.
class LocationTreasureBonusHandler : public ProfileBlockHandler<&ClientProfile::LocationTreasureBonusData> {
public:
    LocationTreasureBonusHandler() : ProfileBlockHandler("LocationTreasureBonus") {}

    void AddBonus(const Link<TreasureStateBonus>& bonus);
    // The discount in per cent; false when there is none.
    bool TryGetActiveBonus(int& discount) const;
    bool HasActiveCounterBonus() const { return !Data().LimitedBonus.empty(); }
    bool HasActiveTimerBonus() const { return !Data().TimerBonus.empty(); }
    int GetLimitedBonusCount() const;

    // What debris of this price costs with the bonuses that are left when the promised uses are over.
    int Reduced(int price) const;
    // Sets a use aside for debris that a worker is sent to; a negative number gives it back.
    void Promise(int uses) { _promised += uses; }
    // Pays for debris what its price was reduced to, or as much as there is. False when that was not enough.
    // A bonus that could save nothing is not used up.
    bool TryDestroyWithBonus(int price, int reduced, GameValue resource, std::string_view debris, int& paid);

    // Raised every second, with the seconds that the first timed bonus has left.
    Listeners<int>& OnTimerUpdated() { return _onTimerUpdated; }
    Listeners<>& OnBonusUpdated() { return _onBonusUpdated; }

    void Parse(const ClientProfile& profile) override;
    void OnInitialize() override;

protected:
    void OnDispose() override;

private:
    void OnLoadedDesignModel();
    void TakeOver();
    Link<TreasureStateBonus> SettingsOf(std::string_view id) const;
    void UseBonus();
    void TryStartTimer();
    int SecondsLeft(const TreasureBonusTimerData& bonus) const;
    void TimerTick();

    int Discount(int usesBefore) const;

    bool _isModelLoaded = false;
    int _promised = 0;
    OneListener<int> _onTimerUpdated;
    OneListener<> _onBonusUpdated;
};

}  // namespace game
