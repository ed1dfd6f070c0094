/*
 * Keeps the real amounts in the saved data, and the shown and promised ones in tables of its own.
 * Add and Remove go through Change, which limits, saves and announces the real amount; Show then
 * brings the HUD's value level with it and plays the sound.
 */
#include "profile/AllGameValuesHandler.h"

#include <algorithm>
#include <limits>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "content/audio/SoundController.h"
#include "net/DesignModelManager.h"

namespace game {

int AllGameValuesHandler::Get(GameValue key) const {
    // With 100 held and 30 promised, 70 can be spent.
    return std::max(Find(Data().GameValues, key) - Find(_promised, key), 0);
}

int AllGameValuesHandler::GetWithFlyBuffer(GameValue key) const {
    return Get(key) + FlyingEffectsManager().BufferData().GetValue(key);
}

bool AllGameValuesHandler::IsEnough(GameValue key, int amount) const {
    // Find tells a value never had from one that has dropped to 0.
    return Data().GameValues.Find(key) && Get(key) >= amount;
}

void AllGameValuesHandler::Add(GameValue key, int amount, bool updateUI) {
    const auto [granted, each] = DesignModelManager().GameObjectsSettings.GetInstantResource(key);
    // Two purses worth 50 coins each become 100 coins, and the listeners hear of coins.
    amount *= each;
    Change(granted, amount);
    _onResourceAdded.Invoke(granted, amount);
    if (updateUI) Show(granted);
}

void AllGameValuesHandler::Remove(GameValue key, int amount, std::string_view triggerSourceId,
                                  std::string_view triggerId, int quantity, bool updateUI,
                                  bool sendAnalytics) {
    // Widened to 64 bits, so that the sum in Change cannot overflow before it is limited.
    Change(key, -int64_t(amount));
    _onResourceRemoved.Invoke(key, amount);
    if (updateUI) Show(key);
    if (sendAnalytics) _onSpent.Invoke({key, amount, quantity, triggerSourceId, triggerId});
}

void AllGameValuesHandler::Promise(GameValue key, int amount) {
    _promised[key] += amount;
    _changed.Invoke(key, Get(key));
}

void AllGameValuesHandler::Change(GameValue key, int64_t delta) {
    int& value = Data().GameValues[key];
    // What is promised cannot be taken: with 100 held and 30 promised, removing 90 leaves 30. If
    // less is held than promised, the amount held is the floor. A payment therefore has to give
    // its promise back before it takes that amount.
    const int least = std::min(Find(_promised, key), value);
    value = int(std::clamp<int64_t>(value + delta, least, std::numeric_limits<int>::max()));
    SaveData();
    _changed.Invoke(key, Get(key));
}

void AllGameValuesHandler::Show(GameValue key) {
    UpdateUIValue(key);
    SoundController::PlayResourceSound(key);
}

void AllGameValuesHandler::UpdateUIValue(GameValue key, int delta) {
    int& value = _uiValues[key];
    value = int(std::clamp<int64_t>(int64_t(value) + delta, 0, Get(key)));
    // Copied first, because a listener may change the table to which the reference points.
    const int changed = value;
    _uiChanged.Invoke(key, changed);
}

void AllGameValuesHandler::OnDataChanged() {
    const Values values = Data().GameValues;  // listeners may add to them
    // The whole value serves as the delta, and the limit in UpdateUIValue does the rest: with 40
    // shown and 100 held, 140 is cut to 100.
    for (const auto& [key, value] : values)
        UpdateUIValue(key, value);
}

}  // namespace game
