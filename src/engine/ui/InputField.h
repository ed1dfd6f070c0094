#pragma once

#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/ui/Control.h"

namespace engine {

class Label;
struct Stroke;

// A text that the player types. It takes the keys while it is the selected control, from a press on it until
// something else is pressed or Enter ends a single line. "label" names the node that shows the text, best
// below a Mask; "placeholder" names what is seen while there is none.
//
// Two quick taps select a word, three everything. The wheel moves a text of several lines, and at its ends
// whatever the field lies in.
//
// Places in the text are counted in its bytes and always lie between two letters.
class InputField : public Control {
public:
    InputField() : Control(1) {}

    enum class Content : uint8_t { Any, Integer };

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text) { Set(text, true); }
    void SetTextSilently(std::string_view text) { Set(text, false); }

    Event<const std::string&> VALUE_CHANGED;
    Event<const std::string&> END_EDIT;

    bool IsFocused() const { return _focused; }
    void Focus();
    void EndEdit();

    size_t Caret() const { return _caret; }
    size_t SelectionAnchor() const { return _anchor; }  // where the selection began; the caret is its end
    void SetCaret(size_t place) { Select(place, place); }
    void Select(size_t anchor, size_t caret);
    void SelectAll() { Select(0, _text.size()); }

    // "value", "content": "any" or "integer", "multiline", "maxLength": in letters, "label", "placeholder",
    // "focusColor": of the picture beside it, while it takes the keys
    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    void OnSelectionChanged();
    void SetFocused(bool focused);
    void Set(std::string_view text, bool tell);
    void Insert(std::string_view text);
    void Take(const Stroke& stroke);
    void MoveCaret(size_t place, bool selecting);
    void SelectWord();
    size_t PlaceAt(const PointerEvent& event) const;
    // The place this many letters after `from`, or before it if `letters` is below 0.
    size_t Step(size_t from, int letters) const;
    size_t StepLines(size_t from, int lines) const;
    void Show();
    void ScrollToCaret();
    float HiddenHeight() const;  // of a text with several lines

    std::string _text;
    size_t _anchor = 0, _caret = 0;
    bool _focused = false;
    Content _content = Content::Any;
    bool _multiline = false;
    int _maxLength = 0;  // 0: as many as the player likes
    float _shownHeight = 0;
    int _clicks = 0;  // that have followed one another quickly
    double _lastClick = -1;
    Color _focusColor{0, 0, 0, 0}, _restColor;  // none while it is transparent
    Ref<Label> _label;
    Ref<SceneObject> _placeholder;
};

}  // namespace engine
