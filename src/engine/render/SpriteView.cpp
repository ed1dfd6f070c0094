#include "engine/render/SpriteView.h"

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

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

void SpriteView::Draw(Painter& painter) {
    if (!_sprite || _tint.A <= 0) return;
    Rect uv = _sprite->Uv();
    if (_flipX) uv = {uv.Right(), uv.Y, -uv.Width, uv.Height};
    if (_flipY) uv = {uv.X, uv.Top(), uv.Width, -uv.Height};
    painter.Quad(_sprite->Picture.get(), Object().World(), Area(), uv, _tint, Look);
}

}  // namespace engine
