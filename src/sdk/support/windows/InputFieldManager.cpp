#include "sdk/support/windows/InputFieldManager.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace KelvorinSDK {

void InputFieldManager::Bind(engine::Binder& bind) {
    bind.Needs<engine::LayoutElement>();
    bind("_inputField", _inputField)("_text", _text)("_minHeight", _minHeight)("_maxHeight", _maxHeight);
    bind("_placeholder", _placeholder)("_littlePlaceholder", _littlePlaceholder)("_littleHeight",
                                                                                 _littleHeight);
}

void InputFieldManager::OnCreate() {
    _inputField->VALUE_CHANGED.Add(engine::on<&InputFieldManager::OnChange>(this));
    if (!Text().empty()) OnChange(Text());
}

void InputFieldManager::OnChange(const std::string& typed) {
    if (_littleHeight > 0 && _isFloating == typed.empty()) FloatPlaceholder(!typed.empty());
    Fit();
    OnValueChangedEvent.Invoke();
}

void InputFieldManager::OnLateUpdate() {
    // A text that was set before the field had its width needs another height now.
    if (_text->Rectangle()->Size().X != _fittedWidth) Fit();
    const bool isFocused = IsFocused();
    if (std::exchange(_isFocused, isFocused) != isFocused) OnFocusChangedEvent.Invoke(isFocused);
}

void InputFieldManager::OnDisable() {
    if (std::exchange(_isFocused, false)) OnFocusChangedEvent.Invoke(false);
}

void InputFieldManager::Fit() {
    const engine::UiRect& text = *_text->Rectangle();
    _fittedWidth = text.Size().X;
    const float margins = Object().Rectangle()->Size().Y - text.Size().Y;
    const float height = _text->Get<engine::Label>()->Layout().PreferredHeight(_fittedWidth) + margins;
    Object().Get<engine::LayoutElement>()->SetPreferredSize({-1, std::clamp(height, _minHeight, _maxHeight)});
}

// Shows the placeholder small above the text, whose frame makes room for it.
void InputFieldManager::FloatPlaceholder(bool isFloating) {
    _isFloating = isFloating;
    _littlePlaceholder->SetText(_placeholder->Text());
    _littlePlaceholder->Object().SetActive(isFloating);
    engine::UiRect& frame = *_text->Parent()->Rectangle();
    const engine::Vec2 upper = frame.OffsetMax();
    frame.SetOffsets(frame.OffsetMin(), {upper.X, upper.Y + (isFloating ? -_littleHeight : _littleHeight)});
    frame.UpdateLayout();
}

}  // namespace KelvorinSDK
