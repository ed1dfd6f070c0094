/*
 * Decides when the next daily gift is due, opens its window and hands the gift over. ClaimTimer
 * and EarlierClaims tell which day is used up last, and CurrentDailyRewardOrder the place in the
 * round. While the player waits, OnSecondTick repeats the check; opening the window takes it off
 * the timer, and a claim puts it back.
 */
#include "profile/DailyBonusManager.h"

#include <algorithm>

#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/states/GameStateManager.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"

namespace game {

void DailyBonusManager::OnDispose() {
    BaseDataHolderManager::OnDispose();
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
        on<&DailyBonusManager::OnSecondTick>(this));
}

// Gives each earlier claim a day of its own. With three of them on the 5th, the loop reaches the
// 5th, 6th and 7th; a ClaimTimer on the 5th as well then yields the 8th, and the next gift is due
// when the 8th has ended.
DateTime DailyBonusManager::LastGiftsDay() const {
    DateTime day;
    for (const DateTime claim : Data().EarlierClaims)
        day = std::max(claim.StartOfDay(), day + Duration::Days(1));
    return std::max(Data().ClaimTimer, day + Duration::Days(1));
}

bool DailyBonusManager::IsGiftCanClaim() const {
    return DesignModelManager().DailyBonusSettings.DaysCount() > 0 &&
           DateHelper::TimeUtcNow() >= DateHelper::EndOfDay(LastGiftsDay());
}

void DailyBonusManager::OnStartup() {
    // A default ClaimTimer means that nothing was recorded yet. Stamping it with the present time
    // uses up today; otherwise the gift would be due at once.
    if (Data().ClaimTimer == DateTime()) {
        Data().ClaimTimer = DateHelper::TimeUtcNow();
        DataUpdated(true);
    }
    CheckNewGift();
}

void DailyBonusManager::CheckNewGift() {
    auto& seconds = GlobalTimersManagers().TimerManager().ONE_SECOND_TICK();
    if (!IsGiftCanClaim()) {
        seconds.Add(on<&DailyBonusManager::OnSecondTick>(this));
    } else if (!Scenarios().Director().Processing()) {  // a story scene is not disturbed
        // With 7 days, an order of 7 is a finished round and goes back to 0. The comparison also
        // catches a higher order, as when the configuration now has fewer days.
        if (CurrentDailyRewardOrder() >= DesignModelManager().DailyBonusSettings.DaysCount()) {
            SetDay(0);
            DataUpdated(true);
        }
        seconds.Remove(on<&DailyBonusManager::OnSecondTick>(this));
        // The player may have left the window open since yesterday.
        const BaseWindowMediator* window =
            WindowsManager().Provider().TryGet(WindowType::UI_Window_DailyBonus);
        if (!window || window->Status() != StatusWindow::Open)
            WindowsManager().Open(WindowType::UI_Window_DailyBonus);
    }
}

void DailyBonusManager::OnSecondTick() {
    if (!GameStateManager().Transitioning()) CheckNewGift();  // the window would close with the location
    // Zero or negative once the gift is due, and listeners get that value too.
    const Duration left = DateHelper::EndOfDay(LastGiftsDay()) - DateHelper::TimeUtcNow();
    _onSecondTick.Invoke(int(left.TotalSeconds()));
}

void DailyBonusManager::TryClaimReward(const OnClaimed& onClaimed) {
    if (!IsGiftCanClaim()) return;
    std::vector<DateTime>& earlier = Data().EarlierClaims;
    // The old ClaimTimer has to be kept here, before the next line overwrites it.
    DateHelper::IsConfirmed() ? earlier.clear() : earlier.push_back(Data().ClaimTimer);
    Data().ClaimTimer = DateHelper::TimeUtcNow();
    // Of 7 days, 6 leads to 7, and 7 to 1. IsGiftCanClaim has already ruled out a count of zero,
    // by which the remainder could not be taken.
    SetDay(CurrentDailyRewardOrder() % DesignModelManager().DailyBonusSettings.DaysCount() + 1);
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(on<&DailyBonusManager::OnSecondTick>(this));
    OnSecondTick();
    const Link<DailyBonus> day =
        DesignModelManager().DailyBonusSettings.GetDaySettings(CurrentDailyRewardOrder());
    _onDailyBonusClaim.Invoke();
    onClaimed(DesignModelExtension::ToModel(day->Rewards), day->FinalReward);
    DataUpdated(true);
}

void DailyBonusManager::SetDay(int day) {
    Data().CurrentDailyRewardOrder = Data().LastDayNumber = day;
}

void DailyBonusManager::SetDailyBonusByCheats(int day, int seconds) {
    if (seconds < 0 || day < 0 || day > DesignModelManager().DailyBonusSettings.DaysCount()) return;
    SetDay(day);
    // Left in place, these could push LastGiftsDay past the new ClaimTimer.
    Data().EarlierClaims.clear();
    Data().ClaimTimer = DateHelper::TimeUtcNow() - Duration::Days(1) + Duration::Seconds(seconds);
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(on<&DailyBonusManager::OnSecondTick>(this));
    DataUpdated(true);
}

}  // namespace game
