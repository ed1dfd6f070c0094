/*
 * Edits a text from keys, the clipboard and the pointer, and keeps its label in step. Focus
 * follows the selection of the input: a press or Focus selects the object, and the notice of that
 * change starts the editing; EndEdit finishes it. _anchor and _caret are byte offsets into _text
 * with the selection between them. What the player changes goes through Insert and then Set; steps
 * and points are turned into offsets by the label's layout, so editing needs a label.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace engine {

constexpr double BetweenClicks = 0.5;  // seconds, for them to belong together
constexpr float WheelStep = 60;

void InputField::Bind(Binder& bind) {
    Control::Bind(bind);
    bind("value", _text)("content", _content, {"any", "integer"})("multiline", _multiline);
    bind("maxLength", _maxLength)("focusColor", _focusColor);
    bind("label", _label).Optional("placeholder", _placeholder);
    if (!_label) return;
    TextStyle style = _label->Style();
    style.Rich = false;
    style.Wrap = _multiline;
    _label->SetStyle(style);
    Show();
}

void InputField::OnEnable() {
    Control::OnEnable();
    Engine::Input().SELECTION_CHANGED.Add(on<&InputField::OnSelectionChanged>(this));
}

void InputField::OnDisable() {
    Control::OnDisable();
    Engine::Input().SELECTION_CHANGED.Remove(on<&InputField::OnSelectionChanged>(this));
    EndEdit();
}

// --- focus ---

void InputField::OnSelectionChanged() {
    const bool focused = Engine::Input().Selected() == &Object();
    if (focused == _focused) return;
    if (!focused) return EndEdit();
    SetFocused(true);
    Show();
}

void InputField::SetFocused(bool focused) {
    _focused = focused;
    Engine::Input().SetTextEntry(focused);
    auto* image = Object().Get<Image>();
    if (_focusColor.A <= 0 || !image) return;
    if (focused) _restColor = image->GetTint();
    image->SetTint(focused ? _focusColor : _restColor);
}

void InputField::Focus() {
    if (IsInteractable()) Engine::Input().Select(&Object());
}

void InputField::EndEdit() {
    if (!_focused) return;
    // Focus goes first: deselecting below may call OnSelectionChanged, which then finds nothing to
    // do. The check on the selection keeps whatever has been selected in place of the field.
    SetFocused(false);
    if (Engine::Input().Selected() == &Object()) Engine::Input().Select(nullptr);
    Show();
    END_EDIT.Invoke(_text);
}

// --- text ---

void InputField::Set(std::string_view text, bool tell) {
    if (text == _text) return;
    _text = text;
    _anchor = std::min(_anchor, _text.size());
    _caret = std::min(_caret, _text.size());
    Show();
    if (tell) VALUE_CHANGED.Invoke(_text);
}

void InputField::Insert(std::string_view typed) {
    // std::minmax returns references, so from and to follow _anchor and _caret; both must be used
    // up before these are set below.
    const auto [from, to] = std::minmax(_anchor, _caret);
    std::string added;
    for (size_t at = 0; at < typed.size();) {
        // The clipboard may hold characters that can't be shown or sent.
        const char32_t c = NextCharacter(typed, at);
        const bool isDigit = c >= '0' && c <= '9';
        // Only as the very first character: "1-2" pasted into an empty integer field becomes 12.
        const bool isSign = c == '-' && from + added.size() == 0;
        if (_content == Content::Integer && !isDigit && !isSign) continue;
        if (c == '\n' && !_multiline) continue;
        if (c == '\t') added += ' ';
        if ((c >= ' ' && c != 0x7f) || c == '\n') AppendCharacter(added, c);
    }
    std::string text = _text;
    text.erase(from, to - from);
    if (_maxLength > 0) {
        // Counted without the replaced selection. The inner min keeps the subtraction from
        // wrapping round when the text is already longer than allowed: 12 characters with a limit
        // of 10 leave no room.
        const size_t room = size_t(_maxLength) - std::min(CountCharacters(text), size_t(_maxLength));
        const size_t fitting = FirstCharacters(added, room).size();
        size_t whole = 0;  // an emoji may consist of several characters
        // With room for three characters, "ab" and an emoji of three would be cut inside the
        // emoji; the last break that fits is at 2, so only "ab" goes in.
        for (const size_t end : FindBreaks(added, TextBreaks::Letters))
            if (end <= fitting) whole = end;
        added.resize(whole);
    }
    text.insert(from, added);
    _anchor = _caret = from + added.size();
    Set(text, true);
}

void InputField::Select(size_t anchor, size_t caret) {
    _anchor = std::min(anchor, _text.size());
    _caret = std::min(caret, _text.size());
    Show();
}

size_t InputField::Step(size_t from, int letters) const {
    const TextLayout& layout = _label->Layout();
    const auto last = ptrdiff_t(layout.Characters().size()) - 1;
    const ptrdiff_t index = std::clamp(ptrdiff_t(layout.IndexOf(from)) + letters, ptrdiff_t(0), last);
    return layout.Characters()[size_t(index)].Offset;
}

size_t InputField::StepLines(size_t from, int lines) const {
    const TextLayout& layout = _label->Layout();
    const auto& characters = layout.Characters();
    const Rect at = characters[layout.IndexOf(from)].Area;
    // The point starts at the middle of the letter's left edge and goes whole heights down, as y
    // grows upwards; negative lines go up.
    return characters[layout.CharacterAt(at.Center() - Vec2{at.Width / 2, at.Height * float(lines)})].Offset;
}

// --- keys ---

void InputField::OnUpdate() {
    if (!_focused) return;
    // A field that grows with its text shows more of it.
    if (_multiline && _label->Object().Parent()->Rectangle()->Size().Y != _shownHeight) ScrollToCaret();
    const auto strokes = Engine::Input().Strokes();
    // A copy, since a stroke can set off listeners while the loop runs. Focus is asked again for
    // each, as Enter may have ended the editing.
    for (const Stroke& stroke : std::vector<Stroke>(strokes.begin(), strokes.end())) {
        if (_focused) Take(stroke);
    }
}

void InputField::Take(const Stroke& stroke) {
    if (!stroke.Text.empty()) return Insert(stroke.Text);
    const auto [from, to] = std::minmax(_anchor, _caret);
    const std::string selected = _text.substr(from, to - from);
    const bool hasSelection = from != to;
    switch (stroke.Pressed) {
        case Key::Backspace:
        case Key::Delete:
            // Without a selection the neighbouring letter is made one, which Insert then removes:
            // Backspace at 3 in "abcd" sets the anchor to 2 and takes out the c. At the ends of
            // the text Step stays put and nothing changes.
            if (!hasSelection) _anchor = Step(_caret, stroke.Pressed == Key::Delete ? 1 : -1);
            return Insert("");
        case Key::Left:
            return MoveCaret(hasSelection && !stroke.Shift ? from : Step(_caret, -1), stroke.Shift);
        case Key::Right:
            return MoveCaret(hasSelection && !stroke.Shift ? to : Step(_caret, 1), stroke.Shift);
        case Key::Up:
            return MoveCaret(StepLines(_caret, -1), stroke.Shift);
        case Key::Down:
            return MoveCaret(StepLines(_caret, 1), stroke.Shift);
        case Key::Home:
        case Key::PageUp:
            return MoveCaret(0, stroke.Shift);
        case Key::End:
        case Key::PageDown:
            return MoveCaret(_text.size(), stroke.Shift);
        case Key::Enter:
            return _multiline ? Insert("\n") : EndEdit();
        case Key::A:
            if (stroke.Control) SelectAll();
            return;
        case Key::C:
        case Key::X:
            if (!stroke.Control || !hasSelection) return;
            Engine::Device().SetClipboard(selected);
            if (stroke.Pressed == Key::X) Insert("");
            return;
        case Key::V:
            if (stroke.Control) Insert(Engine::Device().Clipboard());
            return;
        default:
            return;
    }
}

void InputField::MoveCaret(size_t place, bool selecting) {
    Select(selecting ? _anchor : place, place);
}

// --- pointer ---

size_t InputField::PlaceAt(const PointerEvent& event) const {
    const TextLayout& layout = _label->Layout();
    const Vec2 point = _label->Object().Rectangle()->FromScreen(event.Position);
    return layout.Characters()[layout.CharacterAt(point)].Offset;
}

void InputField::OnPointerDown(PointerEvent& event) {
    // The base class selects the object, which is what brings the focus, so it comes before the
    // caret is placed.
    Control::OnPointerDown(event);
    if (_focused) SetCaret(PlaceAt(event));
}

void InputField::OnPointerClick(PointerEvent&) {
    if (!_focused) return;
    const double now = Engine::Frame().RealTime();
    // Measured from the previous click: at 10.0, 10.3 and 10.6 seconds, after a pause, the count
    // runs 1, 2, 3, so the second takes the word and the third everything.
    _clicks = now - std::exchange(_lastClick, now) < BetweenClicks ? _clicks + 1 : 1;
    if (_clicks == 2) SelectWord();
    if (_clicks > 2) SelectAll();
}

// The one that the caret is in, up to the blanks around it.
void InputField::SelectWord() {
    constexpr std::string_view Blanks = " \n";
    // In "one two" with the caret at 5 the blank is at 3, so 4 to 7 is selected. At 0 nothing lies
    // before the caret, and _caret - 1 would wrap.
    const size_t before = _caret > 0 ? _text.find_last_of(Blanks, _caret - 1) : _text.npos;
    Select(before == _text.npos ? 0 : before + 1,
           std::min(_text.find_first_of(Blanks, _caret), _text.size()));
}

void InputField::OnScroll(PointerEvent& event) {
    UiRect* rect = _label->Object().Rectangle();
    Vec2 position = rect->AnchoredPosition();
    const float wanted = std::clamp(position.Y - event.Scroll.Y * WheelStep, 0.f, HiddenHeight());
    // At the end of its way the field hands the wheel to its parent, so that something around it
    // can scroll on.
    if (wanted == position.Y) {
        if (SceneObject* parent = Object().Parent()) Input::Execute(parent, event, PointerKind::Scroll);
        return;
    }
    position.Y = wanted;
    rect->SetAnchoredPosition(position);
}

void InputField::OnDrag(PointerEvent& event) {
    if (_focused) Select(_anchor, PlaceAt(event));
}

// --- looks ---

void InputField::Show() {
    if (!_label) return;
    _label->SetText(_text);
    if (_placeholder) _placeholder->SetActive(_text.empty());
    if (_focused) {
        _label->ShowSelection(_anchor, _caret);
    } else {
        _label->HideSelection();
    }
    ScrollToCaret();
}

// A text that is longer than the field moves so that the caret stays in sight: a line to the left, several
// lines upwards. Without the keys the field shows its beginning.
void InputField::ScrollToCaret() {
    UiRect* rect = _label->Object().Rectangle();
    const SceneObject* frame = _label->Object().Parent();
    if (!frame) return;  // a copy that has no place yet
    const Rect seen = frame->Rectangle()->Area();
    if (seen.Width <= 0) return;
    const TextLayout& layout = _label->Layout();
    const Rect letter = layout.Characters()[_focused ? layout.IndexOf(_caret) : 0].Area;
    const Vec2 at = rect->Object().LocalPosition().XY() + Vec2{letter.X, letter.Y};
    Vec2 position = rect->AnchoredPosition();
    if (_multiline) {
        // One of the two is zero unless the line is higher than the field. For a field from 0 to
        // 100 and a line of 20, a bottom at -30 gives 30 up, one at 90 gives 10 down.
        const float shift = std::max(0.f, seen.Y - at.Y) + std::min(0.f, seen.Top() - at.Y - letter.Height);
        position.Y = std::clamp(position.Y + shift, 0.f, HiddenHeight());
        _shownHeight = seen.Height;
    } else {
        // A caret at 230 in a field from 0 to 200 moves the text 30 to the left; the limit of 0
        // below stops it at its start on the way back.
        const float shift = std::max(0.f, seen.X - at.X) + std::min(0.f, seen.Right() - at.X);
        position.X = std::min(0.f, position.X + shift);
    }
    rect->SetAnchoredPosition(position);
}

float InputField::HiddenHeight() const {
    if (!_multiline) return 0;
    const auto& characters = _label->Layout().Characters();
    // From the top of the first letter to the bottom of the last: eight lines of 20 in a frame of
    // 100 hide 60. The layout must have at least one entry.
    const float height = characters.front().Area.Top() - characters.back().Area.Y;
    return std::max(0.f, height - _label->Object().Parent()->Rectangle()->Size().Y);
}

}  // namespace engine
