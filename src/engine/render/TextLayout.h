#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"

namespace engine {

class Painter;

enum class TextAlign : uint8_t { Left, Center, Right };
enum class TextVerticalAlign : uint8_t { Top, Middle, Bottom };

// How a text looks. Lengths are in the units of the space that the text is drawn in (canvas units in the
// user interface).
struct TextStyle {
    std::shared_ptr<const engine::Font> Font;
    float Size = 36;
    float MinSize = 0;  // above 0: a text that does not fit is made smaller, down to this
    Color Tint;
    TextAlign Align = TextAlign::Center;
    TextVerticalAlign VerticalAlign = TextVerticalAlign::Middle;
    float LineSpacing = 1;
    bool Rich = true;       // whether tags are obeyed; off for what players have typed
    bool Wrap = true;       // break lines at the area's width
    bool Ellipsis = false;  // end with the tail what does not fit; otherwise it is drawn outside the area
    std::string Tail = "\u2026";
    int MaxLines = 0;  // above 0: with an ellipsis, no more lines than these fit

    // Lines under and through letters, in parts of their size: how thick, and how far above the base line.
    float BarThickness = 0.07f;
    float UnderlineShift = -0.17f, LineThroughShift = 0.24f;

    float Outline = 0;  // its width; 0 draws none
    Color OutlineTint{0, 0, 0, 1};
    Vec2 ShadowOffset;
    float ShadowBlur = 0;
    Color ShadowTint{0, 0, 0, 0};  // none while it is transparent

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text, set in lines within an area. Understands these tags:
//
//     <color=#rrggbb>...</color>    also #rrggbbaa, and white, red and the like
//     <alpha=#80>                   until the next one; hidden text takes its place all the same
//     <b>...</b>  <u>...</u> (underlined)  <s>...</s> (struck through)
//     <size=40>...</size>  <size=80%>...</size>
//     <sprite name=QV_UI_Icon_X>    a picture as high as the text
//
// The layout is made when it is first needed after a change. Setting what is already set changes nothing.
class TextLayout {
public:
    TextLayout();
    ~TextLayout();

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    const Rect& Area() const { return _area; }
    void SetArea(const Rect& area);

    void Draw(Painter& painter, const Affine& placement);

    // The room that the text needs: with each paragraph in one line, or with lines broken to a width.
    Vec2 PreferredSize() const;
    float PreferredHeight(float width) const;

    // The room that it takes in its area, and the letter size that made it fit.
    Rect Bounds() const;
    float FittedSize() const;

    // One letter as readers see it, which may be several code points. Its place is that of the caret
    // before it and the line's height; tags are no characters, a picture is one.
    struct Character {
        size_t Offset = 0;  // of its first byte in Text()
        int Line = 0;
        Rect Area;
    };
    // In the order of the text, with one more of no width for its end.
    const std::vector<Character>& Characters() const;
    // The index of the character at that byte of the text.
    size_t IndexOf(size_t offset) const;
    int LineCount() const;
    // The index of the character whose left edge is nearest; for a touch in a text field.
    size_t CharacterAt(Vec2 point) const;

private:
    struct Layout;

    const Layout& Set() const;  // the letters are known
    Layout& Current() const;    // and placed

    std::string _text;
    TextStyle _style;
    Rect _area;
    mutable std::unique_ptr<Layout> _layout;
    mutable bool _isSet = false;
};

}  // namespace engine
