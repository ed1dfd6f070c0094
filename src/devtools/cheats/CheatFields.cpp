/*
 * A number field over a text input, and the cheat row that reads its amount from such a field when
 * a button is clicked.
 */
#include "devtools/cheats/CheatFields.h"

#include <charconv>

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<CheatRow, NumberField> components;

void NumberField::Bind(Binder& bind) {
    bind("mayBeEmpty", _mayBeEmpty);
    _input = &bind.Needs<InputField>();
}

void NumberField::OnCreate() {
    _input->VALUE_CHANGED.Add(on<&NumberField::OnChanged>(this));
}

int NumberField::Value() const {
    const std::string& text = _input->Text();
    int value = 0;
    // Stops at the first character that is no digit, so "12a" gives 12; without leading digits, or
    // on overflow, value stays 0.
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

void NumberField::OnChanged(const std::string& text) {
    if (!text.empty() || _mayBeEmpty) return;
    _input->SetText("0");
    _input->SelectAll();  // for the digit that is typed next
}

void CheatRow::Bind(Binder& bind) {
    bind("value", _value)("_amount", _amount)("_add", _add).Optional("_remove", _remove);
    _add->CLICK.Add(on<&CheatRow::Add>(this));
    if (_remove) _remove->CLICK.Add(on<&CheatRow::Remove>(this));
}

}  // namespace game
