/*
 * Keeps two lists of bonuses, one counted in uses and one in time, and turns them into a discount
 * on the price of debris. Percentages and durations stay in the design model, so the saved records
 * are checked against it once it has loaded, and again when a profile is parsed after that. A
 * price first goes through Reduced; TryDestroyWithBonus then takes the payment and one use of each
 * counted bonus. Timed bonuses end on the one-second tick, which unsubscribes itself when none are
 * left.
 */
#include "location/player/LocationTreasureBonusHandler.h"

#include <algorithm>

#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/Engine.h"
#include "engine/tween/Tweens.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

void LocationTreasureBonusHandler::OnInitialize() {
    DesignModelManager().OnLoaded().Add(on<&LocationTreasureBonusHandler::OnLoadedDesignModel>(this));
}

void LocationTreasureBonusHandler::OnDispose() {
    DesignModelManager().OnLoaded().Remove(on<&LocationTreasureBonusHandler::OnLoadedDesignModel>(this));
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
        on<&LocationTreasureBonusHandler::TimerTick>(this));
}

void LocationTreasureBonusHandler::OnLoadedDesignModel() {
    _isModelLoaded = true;
    TakeOver();
}

void LocationTreasureBonusHandler::Parse(const ClientProfile& profile) {
    ProfileBlockHandler::Parse(profile);
    // TakeOver drops each bonus whose settings it can't find, so it must not run before there is a
    // model to look in; until then OnLoadedDesignModel will do it.
    if (_isModelLoaded) TakeOver();
}

// Drops the bonuses that the configuration doesn't know any more.
void LocationTreasureBonusHandler::TakeOver() {
    const auto isUnknown = [this](const auto& bonus) { return !SettingsOf(bonus.Id); };
    // The sum, unlike ||, has both lists searched even when the first one has already lost
    // something.
    if (std::erase_if(Data().LimitedBonus, isUnknown) + std::erase_if(Data().TimerBonus, isUnknown) > 0)
        DataUpdated();
    TryStartTimer();
    _onBonusUpdated.Invoke();
}

Link<TreasureStateBonus> LocationTreasureBonusHandler::SettingsOf(std::string_view id) const {
    return DesignModelManager().GameObjectsSettings.GetTreasureBonusSettings(id, true);
}

void LocationTreasureBonusHandler::AddBonus(const Link<TreasureStateBonus>& bonus) {
    if (bonus->Type == TreasureBonusType::LimitedAmount) {
        // Value is the number of uses here. For a timed bonus it is the duration in seconds, which
        // SecondsLeft reads from the settings, so only the start is saved with it.
        Data().LimitedBonus.push_back({bonus->AssetName, bonus->Value});
    } else {
        Data().TimerBonus.push_back({bonus->AssetName, DateHelper::TimeUtcNow()});
        TryStartTimer();
    }
    DataUpdated(true);
    _onBonusUpdated.Invoke();
    // The player first sees the treasure open, and what else was in it.
    constexpr float Opening = 2;
    // `bonus` is a reference parameter, so the lambda takes a copy: it runs when this call has
    // long returned.
    Engine::Tweens()
        .Delay(this, Opening,
               [this, bonus] {
                   WindowsManager().Open(WindowType::UI_Window_BonusReward,
                                         std::make_shared<WindowBonusRewardData>(bonus));
               })
        .Unscaled();
}

bool LocationTreasureBonusHandler::TryGetActiveBonus(int& discount) const {
    discount = Discount(0);
    return discount != 0;
}

// Adds up the percentages of the counted bonuses that outlast `usesBefore` uses and of the timed
// ones that still run, up to 100. With counts of 3 and 1 and `usesBefore` 1, only the first still
// adds its share, since 1 > 1 is false.
int LocationTreasureBonusHandler::Discount(int usesBefore) const {
    int sum = 0;
    const auto add = [&](const auto& bonus) {
        if (const auto settings = SettingsOf(bonus.Id)) sum += settings->PercentAmount;
    };
    for (const TreasureBonusLimitedData& bonus : Data().LimitedBonus) {
        if (bonus.Count > usesBefore) add(bonus);
    }
    for (const TreasureBonusTimerData& bonus : Data().TimerBonus) {
        if (SecondsLeft(bonus) > 0) add(bonus);
    }
    return std::min(sum, 100);
}

int LocationTreasureBonusHandler::GetLimitedBonusCount() const {
    int count = 0;  // each debris takes one of every bonus
    // The uses run side by side, so counts of 3 and 5 are enough for 5 debris, not for 8.
    for (const TreasureBonusLimitedData& bonus : Data().LimitedBonus)
        count = std::max(count, bonus.Count);
    return count;
}

int LocationTreasureBonusHandler::Reduced(int price) const {
    const int discount = Discount(_promised);
    if (discount == 0) return price;
    // At 25 per cent a price of 30 saves 7.5, cut to 7, and 23 is left. At 10 per cent a price of
    // 3 saves 0.3, cut to 0 and raised to 1, so 2 is left. A price of 1 stays 1 until the discount
    // is 100.
    const int saved = int(float(discount) / 100 * float(price));
    // Most debris costs so little that the discount would round to 0, so it is at least 1, unless that is the
    // whole price.
    return price - (price > 1 ? std::max(saved, 1) : saved);
}

bool LocationTreasureBonusHandler::TryDestroyWithBonus(int price, int reduced, GameValue resource,
                                                       std::string_view debris, int& paid) {
    AllGameValuesHandler& values = GameValuesManager().All();
    // IsEnough is false for a resource that the player has not had yet, even if the amount is 0.
    const bool isEnough = reduced <= 0 || values.IsEnough(resource, reduced);
    // If the resource runs short, all of it is taken: with 5 at hand for a reduced price of 8,
    // `paid` is 5 and the result is false.
    paid = isEnough ? reduced : values.Get(resource);
    if (paid > 0) values.Remove(resource, paid, "Debris", debris, 1, true, true);
    // A price reduced to 0 counts as paid and does cost a use; a try with nothing at hand doesn't.
    if (reduced < price && (isEnough || paid > 0)) UseBonus();
    return isEnough;
}

void LocationTreasureBonusHandler::UseBonus() {
    // Every counted bonus loses one use at the same time, and those that reach 0 go: counts of 1
    // and 3 leave a single 2.
    std::erase_if(Data().LimitedBonus, [](TreasureBonusLimitedData& bonus) { return --bonus.Count <= 0; });
    DataUpdated();
    _onBonusUpdated.Invoke();
}

// --- those for a while ---

void LocationTreasureBonusHandler::TryStartTimer() {
    if (HasActiveTimerBonus())
        GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(
            on<&LocationTreasureBonusHandler::TimerTick>(this));
}

int LocationTreasureBonusHandler::SecondsLeft(const TreasureBonusTimerData& bonus) const {
    const auto settings = SettingsOf(bonus.Id);
    return DateHelper::SecondsLeft(bonus.StartTime + Duration::Seconds(settings ? settings->Value : 0));
}

// Looks only at the first bonus and removes at most one per tick. One that ran out behind it stays
// in the list until it comes to the front, but Discount checks the time itself and no longer
// counts it.
void LocationTreasureBonusHandler::TimerTick() {
    auto& bonuses = Data().TimerBonus;
    int left = 0;
    if (!bonuses.empty()) {
        left = std::max(SecondsLeft(bonuses.front()), 0);
        // While the time isn't confirmed, a bonus that seems to be over stays in the list and
        // listeners get 0 for it.
        if (left == 0 && DateHelper::IsConfirmed()) {
            bonuses.erase(bonuses.begin());
            DataUpdated();
        }
        _onTimerUpdated.Invoke(left);
    }
    if (bonuses.empty())
        GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
            on<&LocationTreasureBonusHandler::TimerTick>(this));
}

}  // namespace game
