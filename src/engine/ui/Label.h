#pragma once

#include <string>
#include <string_view>

#include "engine/render/TextLayout.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Shows a text in its rectangle:
//
//     "Label": {"text": "Hello", "size": 48, "minSize": 20, "align": "left", "outline": 4}
//
// With "minSize" a text that does not fit gets smaller; with "ellipsis" it is cut, also after "maxLines", and
// ends with the "tail". A ContentFitter beside it makes the rectangle fit the text instead. Tags in the text
// are obeyed unless "rich" is false; see TextLayout.
class Label : public Graphic {
public:
    Label();

    const std::string& Text() const { return _layout.Text(); }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return _layout.Style(); }
    void SetStyle(const TextStyle& style);

    void SetTint(Color tint) override;

    // Where the letters are, in the object's own space.
    const TextLayout& Layout();
    float ContentSize(Axis axis) const override;

    // Marks a part of the text, given by its bytes, and shows a caret at its end.
    void ShowSelection(size_t from, size_t to);
    void HideSelection() { _selecting = false; }

    void Bind(Binder& bind) override;
    void Draw(Painter& painter) override;
    Rect Bounds() const override;

private:
    void DrawSelection(Painter& painter);

    TextLayout _layout;
    size_t _selectionStart = 0, _selectionEnd = 0;
    bool _selecting = false;
};

}  // namespace engine
