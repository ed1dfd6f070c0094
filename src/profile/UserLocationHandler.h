#pragma once

#include "core/managers/BaseHandler.h"
#include "core/types/GameValue.h"
#include "engine/base/Time.h"

namespace game {

// Gives energy back over time, and raises the player's level with experience.
class UserLocationHandler : public BaseHandler {
public:
    // Seconds until the next unit of energy. Not above 0 when it is due, or nothing is missing.
    int GetRefillTime() const;

    void OnInitialize() override;
    void OnPostInitialize() override;

private:
    void Loaded();
    void StartRefill();
    void UpdateEnergy();
    void TryStartTimer(int energy);
    void OnValueShown(GameValue key, int value);  // a higher maximum leaves room for more energy
    void TimerTick();
    void OnXpChanged(int xp);
    void LevelsLoaded();

    int EnergyMax() const;
    Duration EnergyUpdateTime() const;
    DateTime EnergyTimerStartTime() const;

    Subscriptions _ticking;  // while energy is missing
};

}  // namespace game
