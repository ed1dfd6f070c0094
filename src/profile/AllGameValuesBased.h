/*
 * Narrows the shared handler down to a single key. Reads and changes go straight to that handler,
 * and no copy of the amount is kept for them. Its events come back through Relay, which passes on
 * those with the right key. This works between OnInitialize, which subscribes, and Dispose, which
 * ends it.
 */
#pragma once

#include "profile/AllGameValuesHandler.h"

namespace game {

// One of the game values, for those who care for that one alone.
class AllGameValuesBased : public BaseHandler {
public:
    // Keeps a reference, so the handler must outlive this object.
    AllGameValuesBased(AllGameValuesHandler& values, GameValue key) : _values(values), _key(key) {}

    GameValue Key() const { return _key; }
    int Value() const { return _values.Get(_key); }
    int UIValue() const { return _values.GetUI(_key); }
    // Unlike the handler's IsEnough, this is true for an amount of 0 even if the player has never
    // had the value.
    bool IsEnough(int amount) const { return Value() >= amount; }

    // When the configuration turns the key into another one, the events carry that other key and
    // this object's listeners do not hear them.
    void Add(int amount, bool updateUI) { _values.Add(_key, amount, updateUI); }
    void Remove(int amount, std::string_view triggerSourceId, std::string_view triggerId, int quantity,
                bool updateUI) {
        // The last argument is sendAnalytics, so each removal made here is also reported through
        // OnSpent.
        _values.Remove(_key, amount, triggerSourceId, triggerId, quantity, updateUI, true);
    }
    void UpdateUIValue() { _values.UpdateUIValue(_key); }
    void UpdateUIValue(int delta) { _values.UpdateUIValue(_key, delta); }

    // Whoever listens to these two hears the last value at once.
    Listeners<int>& Changed() { return _changed; }
    Listeners<int>& UIChanged() { return _uiChanged; }
    Listeners<int>& OnValueAdded() { return _onValueAdded; }
    Listeners<int>& OnValueRemoved() { return _onValueRemoved; }

    void OnInitialize() override;
    void Dispose() override;

private:
    void ValueChanged(GameValue key, int value) { Relay(_changed, key, value); }
    void UIValueChanged(GameValue key, int value) { Relay(_uiChanged, key, value); }
    void ValueAdded(GameValue key, int amount) { Relay(_onValueAdded, key, amount); }
    void ValueRemoved(GameValue key, int amount) { Relay(_onValueRemoved, key, amount); }
    // The event is auto& because the four events are of two different types.
    void Relay(auto& event, GameValue key, int value) {
        if (key == _key) event.Invoke(value);
    }

    AllGameValuesHandler& _values;
    GameValue _key;
    Subscriptions _subscriptions;
    OneListenerValue<int> _changed;
    OneListenerValue<int> _uiChanged;
    // Amounts are passed on as they happen and, unlike the two values above, are not repeated to
    // late listeners.
    OneListener<int> _onValueAdded;
    OneListener<int> _onValueRemoved;
};

}  // namespace game
