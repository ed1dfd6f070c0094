#pragma once

#include <string>

#include "core/managers/BaseManager.h"
#include "ui/WindowType.h"

namespace game {

struct RateUsSettings;
struct Scenario;

// Asks for a rating at good moments, which the configuration names: once in each run of the game, until the
// player has rated it.
class RateUsManager : public BaseManager {
public:
    void Initialize() override;

    // A day of the daily bonus was claimed.
    void CheckDailyBonus(int day);
    // Asks even if the player was already asked in this run, but not if the game is rated.
    void ForceShowRateUs();

    // The address of the game in this device's store.
    const std::string& StoreLink() const;

private:
    void CheckLevelUpWindow(WindowType closed);
    void CheckNewQuest(const std::string& questId);
    void OnScenarioCompleted(const Scenario& scenario);
    void OnScenariosComplete();

    void ShowAfterScenes();  // at once when none is being played
    void ShowRateUs();
    void Open();
    const RateUsSettings& Settings() const;
    bool IsRequiredLevelCompleted() const;

    bool _isShowedWindowByThisSession = false;
    Subscriptions _scenarios;  // to show it when they have ended
};

}  // namespace game
