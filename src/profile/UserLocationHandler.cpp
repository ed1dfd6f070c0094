#include "profile/UserLocationHandler.h"

#include <algorithm>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/MirabeamSdkManager.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"

namespace game {

void UserLocationHandler::OnInitialize() {
    Subscribe(DesignModelManager().OnLoaded(), on<&UserLocationHandler::Loaded>(this));
}

// Changed calls a new listener at once. If a newer configuration asks for less experience, the player gets
// the next level here, where all managers hear of it.
void UserLocationHandler::OnPostInitialize() {
    Subscribe(GameValuesManager().Xp().Changed(), on<&UserLocationHandler::OnXpChanged>(this));
}

int UserLocationHandler::EnergyMax() const {
    return GameValuesManager().All().Get(GameValue::EnergyMax);
}

Duration UserLocationHandler::EnergyUpdateTime() const {
    return DesignModelManager().GameObjectsSettings.Settings()->GeneralSettings.EnergyRefillTime;
}

DateTime UserLocationHandler::EnergyTimerStartTime() const {
    return UserManager().SyncData().EnergyTimerStartTime;
}

int UserLocationHandler::GetRefillTime() const {
    return DateHelper::SecondsLeft(EnergyTimerStartTime() + EnergyUpdateTime());
}

// A device's clock that was set forward would fill the energy, so the refill waits for the server's time. If
// the login fails, the device's clock has to do.
void UserLocationHandler::Loaded() {
    if (DateHelper::IsConfirmed()) {
        StartRefill();
    } else {
        Subscribe(UserManager().OnAuthComplete(), on<&UserLocationHandler::StartRefill>(this));
    }
}

void UserLocationHandler::StartRefill() {
    UpdateEnergy();
    Subscribe(GameValuesManager().Energy().UIChanged(), on<&UserLocationHandler::TryStartTimer>(this));
    Subscribe(GameValuesManager().All().UIChanged(), on<&UserLocationHandler::OnValueShown>(this));
}

void UserLocationHandler::OnValueShown(GameValue key, int) {
    if (key == GameValue::EnergyMax) TryStartTimer(GameValuesManager().Energy().Value());
}

// Gives the energy that came back while the game was closed. A period that had only begun is lost.
void UserLocationHandler::UpdateEnergy() {
    AllGameValuesBased& energy = GameValuesManager().Energy();
    const int missing = EnergyMax() - energy.Value();
    const int64_t period = EnergyUpdateTime().Ticks;
    if (missing <= 0 || period <= 0) return;
    const int64_t elapsed = (DateHelper::TimeUtcNow() - EnergyTimerStartTime()).Ticks;
    const int refilled = int(std::clamp<int64_t>(elapsed / period, 0, missing));
    // The timer starts anew, or the next start of the game would give the same energy again.
    TryStartTimer(energy.Value() + refilled);
    energy.Add(refilled, true);
}

void UserLocationHandler::TryStartTimer(int energy) {
    if (!_ticking.IsEmpty() || energy >= EnergyMax()) return;
    UserManager().SetEnergyTimerStartTime(DateHelper::TimeUtcNow());
    _ticking.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                 on<&UserLocationHandler::TimerTick>(this));
}

void UserLocationHandler::TimerTick() {
    AllGameValuesBased& energy = GameValuesManager().Energy();
    while (energy.Value() < EnergyMax()) {
        if (GetRefillTime() > 0 || EnergyUpdateTime().Ticks <= 0) return;
        UserManager().SetEnergyTimerStartTime(EnergyTimerStartTime() + EnergyUpdateTime());
        energy.Add(1, true);
    }
    _ticking.Clear();
}

void UserLocationHandler::OnXpChanged(int xp) {
    AllGameValuesBased& level = GameValuesManager().Level();
    if (xp == 0 || level.Value() == 0) return;
    const auto settings = DesignModelManager().GameObjectsSettings.GetLevelSettings(level.Value());
    if (!settings) {
        DesignModelManager().OnLoaded().Add(on<&UserLocationHandler::LevelsLoaded>(this));
        return;
    }
    const int required = settings->RequiredResourceAmount;
    if (required <= 0 || xp < required) return;
    level.Add(1, true);
    // What is left may be enough for the next level, which then is reached within this call.
    GameValuesManager().Xp().Remove(required, "", "", 0, true);
    AnalyticsManager().AnalyticsHandler().LevelUp();
    MirabeamSdkManager().TrackHandler().TrackLevelUp();
}

void UserLocationHandler::LevelsLoaded() {
    OnXpChanged(GameValuesManager().Xp().Value());
}

}  // namespace game
