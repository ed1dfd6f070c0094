/*
 * Shows a text as a graphic, leaving the placing of letters to a TextLayout that also holds the
 * text and the style. SetText and SetStyle pass real changes on to it and report Resized, since
 * the content may now need other room. Drawing first hands the layout the current rectangle, then
 * paints the selection and the letters over it.
 */
#include "engine/ui/Label.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

constexpr float CaretWidth = 4;
constexpr Color SelectionTint{0.35f, 0.65f, 1, 0.45f};

Label::Label() {
    TextStyle style;
    style.Font = Engine::Assets().Resource<Font>("Fonts/Text");
    _layout.SetStyle(style);
}

void Label::Bind(Binder& bind) {
    Graphic::Bind(bind);
    std::string text = Text();
    TextStyle style = Style();
    bind("text", text)("font", style.Font)("size", style.Size)("minSize", style.MinSize);
    bind("align", style.Align, {"left", "center", "right"});
    bind("verticalAlign", style.VerticalAlign, {"top", "middle", "bottom"});
    bind("lineSpacing", style.LineSpacing)("rich", style.Rich)("wrap", style.Wrap);
    bind("ellipsis", style.Ellipsis)("tail", style.Tail)("maxLines", style.MaxLines)(
        "outline", style.Outline)("outlineColor", style.OutlineTint);
    bind("barThickness", style.BarThickness)("underlineShift", style.UnderlineShift);
    bind("lineThroughShift", style.LineThroughShift);
    bind("shadow", style.ShadowOffset)("shadowBlur", style.ShadowBlur)("shadowColor", style.ShadowTint);
    _layout.SetText(text);
    _layout.SetStyle(style);
    // Graphic::Bind may have changed the tint, while the layout has a copy of its own in the
    // style; this brings the two together.
    SetTint(GetTint());
}

void Label::SetText(std::string_view text) {
    if (text == Text()) return;
    _layout.SetText(text);
    Resized();
}

void Label::SetStyle(const TextStyle& style) {
    if (style == Style()) return;
    _layout.SetStyle(style);
    Resized();
}

const TextLayout& Label::Layout() {
    _layout.SetArea(Area());
    return _layout;
}

float Label::ContentSize(Axis axis) const {
    // The height depends on where lines break, so it is measured for the current width, which must
    // be settled first.
    return axis == Axis::X ? _layout.PreferredSize().X : _layout.PreferredHeight(Area().Width);
}

Rect Label::Bounds() const {
    // A text may be larger than its rectangle.
    const TextStyle& style = Style();
    // The length of the offset covers a shadow in whatever direction: outline 4, blur 2 and offset
    // (3, 4) add 4 + 2 + 5 = 11 on each side.
    const float effects = style.Outline + style.ShadowBlur + style.ShadowOffset.Length();
    const Rect text = _layout.Bounds();
    return Object().World().Around(Area().Union(
        {text.X - effects, text.Y - effects, text.Width + 2 * effects, text.Height + 2 * effects}));
}

void Label::SetTint(Color tint) {
    Graphic::SetTint(tint);
    TextStyle style = Style();
    style.Tint = tint;
    _layout.SetStyle(style);
}

void Label::Draw(Painter& painter) {
    if (GetTint().A <= 0) return;
    Layout();
    if (_selecting) DrawSelection(painter);
    if (!Greyed) return _layout.Draw(painter, Object().World());
    const TextStyle style = Style();
    TextStyle grey = style;
    for (Color* tint : {&grey.Tint, &grey.OutlineTint, &grey.ShadowTint}) {
        // The weights add up to 1, so white stays white, while pure red becomes a grey of 0.3.
        // Opacity is kept.
        const float light = 0.3f * tint->R + 0.59f * tint->G + 0.11f * tint->B;
        *tint = {light, light, light, tint->A};
    }
    _layout.SetStyle(grey);
    _layout.Draw(painter, Object().World());
    // Grey is for this draw alone; without this, Style() would return the grey colours from now
    // on.
    _layout.SetStyle(style);
}

void Label::DrawSelection(Painter& painter) {
    const auto& characters = _layout.Characters();
    const auto [from, to] = std::minmax(_selectionStart, _selectionEnd);
    for (size_t i = _layout.IndexOf(from); i < _layout.IndexOf(to); ++i)
        painter.Quad(nullptr, Object().World(), characters[i].Area, {}, SelectionTint);
    // The caret stands at _selectionEnd, not at the larger place: a selection made backwards from
    // 7 to 3 shows it at 3. This entry is read even when nothing is marked.
    const Rect caret = characters[_layout.IndexOf(_selectionEnd)].Area;
    const Rect line{caret.X - CaretWidth / 2, caret.Y, CaretWidth, caret.Height};
    painter.Quad(nullptr, Object().World(), line, {}, GetTint());
}

void Label::ShowSelection(size_t from, size_t to) {
    _selectionStart = from;
    _selectionEnd = to;
    _selecting = true;
}

}  // namespace engine
