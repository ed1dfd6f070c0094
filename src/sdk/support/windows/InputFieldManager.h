#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace KelvorinSDK {

// A text field that grows with its text, as far as it may. Once there is a text, the placeholder stands above
// it in small letters, if the template gives it room.
class InputFieldManager : public engine::Component {
public:
    engine::Event<> OnValueChangedEvent;
    engine::Event<bool> OnFocusChangedEvent;  // whether the player types in it now

    const std::string& Text() const { return _inputField->Text(); }
    // The text without the blank that a phone's keyboard adds to what it suggests, and without empty lines at
    // the end.
    std::string Written() const { return Text().substr(0, Text().find_last_not_of(" \n") + 1); }
    // The player goes on typing at its end.
    void SetText(const std::string& text) {
        _inputField->SetText(text);
        _inputField->SetCaret(_inputField->Text().size());
    }
    void Clear() { SetText(""); }
    void Focus() { _inputField->Focus(); }
    bool IsFocused() const { return _inputField->IsFocused(); }

    // "_minHeight", "_maxHeight", "_littlePlaceholder", "_littleHeight": the room that it takes
    void Bind(engine::Binder& bind) override;
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    void OnChange(const std::string& text);
    void Fit();
    void FloatPlaceholder(bool isFloating);

    engine::Ref<engine::InputField> _inputField;
    engine::Ref<engine::SceneObject> _text;  // its label
    engine::Ref<engine::Label> _placeholder, _littlePlaceholder;
    float _minHeight = 0, _maxHeight = 0, _littleHeight = 0;
    float _fittedWidth = 0;  // for which the height was chosen
    bool _isFloating = false, _isFocused = false;
};

}  // namespace KelvorinSDK
