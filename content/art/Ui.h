#pragma once

#include "content/builder/Picture.h"

namespace art {

// What the pictures of the user interface have in common.

constexpr float UiMargin = 8;  // left free round frames and buttons for outline and shadow

inline Rect Inset(const Rect& r, float by) {
    return {r.X + by, r.Y + by, r.Width - 2 * by, r.Height - 2 * by};
}
inline Rect Inner(const Canvas& canvas, float margin = UiMargin) {
    return Inset({0, 0, canvas.Size().X, canvas.Size().Y}, margin);
}

// A thick glossy button that stands on a darker lip.
void Candy(Canvas& canvas, const Rect& area, float radius, Color color);

// The sign of what is done.
Shape Tick(Vec2 center, float size);

}  // namespace art
