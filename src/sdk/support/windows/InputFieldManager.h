#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/InputField.h"

namespace KelvorinSDK {

// A text field that grows with its text, as far as it may.
class InputFieldManager : public engine::Component {
public:
    engine::Event<> OnValueChangedEvent;

    const std::string& Text() const { return _inputField->Text(); }
    void SetText(const std::string& text) { _inputField->SetText(text); }
    void Clear() { SetText(""); }
    void Focus() { _inputField->Focus(); }

    void Bind(engine::Binder& bind) override;  // "_minHeight", "_maxHeight"
    void OnCreate() override;

private:
    void OnChange(const std::string& text);

    engine::Ref<engine::InputField> _inputField;
    engine::Ref<engine::SceneObject> _text;  // its label
    float _minHeight = 0, _maxHeight = 0;
};

}  // namespace KelvorinSDK
