#include "sdk/support/windows/InputFieldManager.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace KelvorinSDK {

void InputFieldManager::Bind(engine::Binder& bind) {
    bind("_inputField", _inputField)("_text", _text)("_minHeight", _minHeight)("_maxHeight", _maxHeight);
}

void InputFieldManager::OnCreate() {
    _inputField->VALUE_CHANGED.Add(engine::on<&InputFieldManager::OnChange>(this));
}

void InputFieldManager::OnChange(const std::string&) {
    const engine::UiRect& text = *_text->Rectangle();
    const float margins = Object().Rectangle()->Size().Y - text.Size().Y;
    const float height = _text->Get<engine::Label>()->Layout().PreferredHeight(text.Size().X) + margins;
    Object().Get<engine::LayoutElement>()->SetPreferredSize({-1, std::clamp(height, _minHeight, _maxHeight)});
    OnValueChangedEvent.Invoke();
}

}  // namespace KelvorinSDK
