#pragma once

#include <string>

#include "core/events/OneListener.h"
#include "engine/ui/Control.h"
#include "engine/ui/InputField.h"

namespace game {

// Beside an input field, mostly one for whole numbers: never leaves it empty, unless it may be.
class NumberField : public Component {
public:
    int Value() const;  // 0 for what is no number
    void SetValue(int value) { _input->SetText(std::to_string(value)); }
    Event<const std::string&>& VALUE_CHANGED() { return _input->VALUE_CHANGED; }

    void Bind(Binder& bind) override;  // "mayBeEmpty"
    void OnCreate() override;

private:
    void OnChanged(const std::string& text);

    Ref<InputField> _input;
    bool _mayBeEmpty = false;
};

// An amount, a button that gives it, and mostly one that takes it.
class CheatRow : public Component {
public:
    const std::string& Value() const { return _value; }

    // With the amount, which is negative when it is taken.
    OneListener<CheatRow&, int> CHANGE;

    void Bind(Binder& bind) override;  // "value": of what, by its name as a GameValue

private:
    void Add() { CHANGE.Invoke(*this, _amount->Value()); }
    void Remove() { CHANGE.Invoke(*this, -_amount->Value()); }

    std::string _value;
    Ref<NumberField> _amount;
    Ref<Button> _add;
    Ref<Button> _remove;
};

}  // namespace game
