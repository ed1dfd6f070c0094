#pragma once

#include "core/data/DataHolder.h"

namespace game {

// A single value of a manager's record, for those who care for it alone. Beside it stands the one that is
// shown, which may lag behind; AllGameValuesHandler does the same for all that the player owns.
//
//     using Payments = OneGameValue<PaymentStatus, int>;
//     AddHandler(std::make_unique<Payments>(_dataHolder, save, &PaymentStatus::PaymentsCount));
template <class Record, class T>
class OneGameValue : public DataHolderHandler<Record> {
public:
    OneGameValue(DataHolder<Record>& holder, std::function<void()> saveCallback, T Record::*value)
        : DataHolderHandler<Record>(holder, std::move(saveCallback)), _value(value) {}

    const T& Value() const { return this->Data().*_value; }
    const T& UIValue() const { return _uiChanged.Value(); }

    void Change(T value) {
        this->Data().*_value = std::move(value);
        this->SaveData();
        _changed.Invoke(Value());
    }
    void UpdateUIValue() { _uiChanged.Invoke(Value()); }

    // Whoever listens to these two hears the last value at once.
    Listeners<T>& Changed() { return _changed; }
    Listeners<T>& UIChanged() { return _uiChanged; }

    void OnInitialize() override {
        UpdateUIValue();
        _changed.Invoke(Value());
    }

private:
    void OnDataChanged() override { OnInitialize(); }

    T Record::*_value;
    OneListenerValue<T> _changed;
    OneListenerValue<T> _uiChanged;
};

}  // namespace game
