/*
 * Draws one sprite with its object's transform and tells whether a point of the world meets its
 * picture. Bounds, IsSolidAt and Draw all start from the local rectangle that Area gives, so they
 * agree on where a flipped picture lies. SetSprite and SetFlip call Change only when a value
 * really differs.
 */
#include "engine/render/SpriteView.h"

#include "engine/render/PictureMemory.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Of the picture's width. No finger can tell the blades of a plant from what shows between them.
constexpr float WidestGap = 0.3f;

void SpriteView::Bind(Binder& bind) {
    Drawable::Bind(bind);
    bind("sprite", _sprite)("color", _tint)("flipX", _flipX)("flipY", _flipY)("material", Look);
}

void SpriteView::SetSprite(std::shared_ptr<const Sprite> sprite) {
    if (_sprite == sprite) return;
    _sprite = std::move(sprite);
    Change();
}

void SpriteView::SetFlip(bool x, bool y) {
    if (_flipX == x && _flipY == y) return;
    _flipX = x;
    _flipY = y;
    Change();
}

// The pivot is mirrored along with the picture, so it stays on the object's position: with a pivot
// of 0.25 and a width of 4 the area runs from -1 to 3, and flipped from -3 to 1.
Rect SpriteView::Area() const {
    if (!_sprite) return {};
    const Vec2 size = _sprite->Size();
    const Vec2 pivot{_flipX ? 1 - _sprite->Pivot.X : _sprite->Pivot.X,
                     _flipY ? 1 - _sprite->Pivot.Y : _sprite->Pivot.Y};
    return {-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y};
}

Rect SpriteView::Bounds() const {
    return Object().World().Around(Area());
}

bool SpriteView::IsSolidAt(Vec2 world) const {
    const Vec2 point = Object().ToLocal(world);
    const Rect area = Area();
    if (!area.Contains(point)) return false;
    Vec2 place{(point.X - area.X) / area.Width, (area.Top() - point.Y) / area.Height};
    if (_flipX) place.X = 1 - place.X;
    if (_flipY) place.Y = 1 - place.Y;
    const PixelLevel& picture = _sprite->Picture->Level(0);
    const Vec2 pixel = _sprite->Area.Min() + place * _sprite->Area.Size();
    const int x = std::clamp(int(pixel.X), 0, picture.Width - 1);
    const int y = std::clamp(int(pixel.Y), 0, picture.Height - 1);
    const auto isSolid = [&](int column) {
        if (picture.File) return picture.File->IsSolid(column, y);
        return picture.Pixels[size_t(y * picture.Width + column)] >> 24 >= 128;
    };
    // Looks along the point's row for the nearest solid pixel on either side. In a sprite 100
    // pixels wide, a point between solid columns 20 and 45 counts as solid, since 25 is within 30.
    // With nothing solid on one of the sides it does not.
    const int first = std::max(int(_sprite->Area.X), 0);
    const int end = std::min(int(_sprite->Area.Right()), picture.Width);
    int left = x, right = x;
    while (left >= first && !isSolid(left))
        --left;
    while (right < end && !isSolid(right))
        ++right;
    return left >= first && right < end && float(right - left) <= _sprite->Area.Width * WidestGap;
}

void SpriteView::Draw(Painter& painter) {
    if (!_sprite || _tint.A <= 0) return;
    Rect uv = _sprite->Uv();
    if (_flipX) uv = {uv.Right(), uv.Y, -uv.Width, uv.Height};
    if (_flipY) uv = {uv.X, uv.Top(), uv.Width, -uv.Height};
    painter.Quad(_sprite->Picture.get(), Object().World(), Area(), uv, _tint, Look);
}

}  // namespace engine
