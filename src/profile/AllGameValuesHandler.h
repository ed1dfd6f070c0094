#pragma once

#include <string_view>

#include "core/data/DataHolder.h"
#include "core/types/GameValue.h"
#include "net/records/PlayerRecords.h"

namespace game {

// Something was paid for with a game value.
struct GameValueSpending {
    GameValue Key;
    int Amount;
    int Quantity;  // of what was bought
    std::string_view TriggerSourceId;
    std::string_view TriggerId;
};

// Holds every currency, counter and resource of the player. All costs and grants of the game go through it.
//
// Beside each value stands the one that the HUD shows. It lags behind while icons of what was won are still
// on their way there.
class AllGameValuesHandler : public DataHolderHandler<GameProgress> {
public:
    using DataHolderHandler::DataHolderHandler;

    int Get(GameValue key) const;
    int GetUI(GameValue key) const { return Find(_uiValues, key); }
    int GetWithFlyBuffer(GameValue key) const;  // with what is on its way to the HUD
    // Always false for a value that the player has not had yet, even if the amount is 0.
    bool IsEnough(GameValue key, int amount) const;

    // A resource that the configuration turns into another one is credited as that: a purse as coins.
    void Add(GameValue key, int amount, bool updateUI);
    // Leaves 0 when there is less than that.
    void Remove(GameValue key, int amount, std::string_view triggerSourceId, std::string_view triggerId,
                int quantity, bool updateUI, bool sendAnalytics);
    // Updates the shown value and reports the spending, without saying what it was for.
    void Remove(GameValue key, int amount) { Remove(key, amount, "", "", 1, true, true); }

    // Sets an amount aside for a payment that is under way, so that nobody else spends it; a negative amount
    // gives it back. It stays the player's, also if the game ends before it is paid.
    void Promise(GameValue key, int amount);

    // Shows the value as it is.
    void UpdateUIValue(GameValue key) { UpdateUIValue(key, Get(key) - GetUI(key)); }
    // Brings the shown value nearer, never beyond the real one.
    void UpdateUIValue(GameValue key, int delta);

    // --- in the order in which they are raised ---

    Listeners<GameValue, int>& Changed() { return _changed; }  // the new value
    // The amount that was asked for, also when there was less to take.
    Listeners<GameValue, int>& OnResourceAdded() { return _onResourceAdded; }
    Listeners<GameValue, int>& OnResourceRemoved() { return _onResourceRemoved; }
    Listeners<GameValue, int>& UIChanged() { return _uiChanged; }  // the new shown value
    Listeners<const GameValueSpending&>& OnSpent() { return _onSpent; }

    void OnInitialize() override { _uiValues = Data().GameValues; }

private:
    using Values = Table<GameValue, int>;

    static int Find(const Values& values, GameValue key) {
        const int* value = values.Find(key);
        return value ? *value : 0;
    }
    void Change(GameValue key, int64_t delta);
    void Show(GameValue key);
    void OnDataChanged() override;

    Values _uiValues;
    Values _promised;
    OneListener<GameValue, int> _changed;
    OneListener<GameValue, int> _uiChanged;
    OneListener<GameValue, int> _onResourceAdded;
    OneListener<GameValue, int> _onResourceRemoved;
    OneListener<const GameValueSpending&> _onSpent;
};

}  // namespace game
