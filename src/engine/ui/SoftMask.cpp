/*
 * Draws darkness as one quad, or as an inverted sprite with four bands around it when there is a
 * hole. The hole's image only lends its sprite, draw mode and placement, which are read anew on
 * each Draw, so moving it moves the hole.
 */
#include "engine/ui/SoftMask.h"

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void SoftMask::Bind(Binder& bind) {
    Graphic::Bind(bind);
    bind("hole", _hole);
    if (_hole) _hole->SetEnabled(false);
}

// The same sprite with its opacity turned over, in white.
const Sprite* SoftMask::Inverse(const std::shared_ptr<const Sprite>& sprite) {
    // Inverting copies every pixel, so the result is kept until another sprite is asked for.
    if (_sprite == sprite) return &_inverse;
    const Texture& picture = *sprite->Picture;
    std::vector<uint32_t> pixels = picture.Pixels();
    // Opacity is the top byte: 0xff123456 becomes 0x00ffffff, and 0x40000000 becomes 0xbfffffff.
    for (uint32_t& pixel : pixels)
        pixel = ~pixel | 0x00ffffff;
    _inverse = *sprite;
    _inverse.Picture = Texture::FromPixels(picture.Width(), picture.Height(), pixels);
    _sprite = sprite;
    return &_inverse;
}

void SoftMask::Draw(Painter& painter) {
    if (!HasHole || !_hole || !_hole->GetSprite()) {
        painter.Quad(nullptr, Object().World(), Area(), {}, GetTint(), Look);
        return;
    }
    const Affine& placement = _hole->Object().World();
    const Rect hole = _hole->Object().Rectangle()->Area();
    // The bands reach far beyond the mask; the clip cuts them back to its rectangle.
    painter.PushClip(Object().World(), Area());
    Image::Brush{painter, *Inverse(_hole->GetSprite()), placement, GetTint(), Look}.Draw(_hole->DrawMode,
                                                                                         hole);

    // All around the hole is dark, as far as the rectangle can reach in the hole's own space.
    const float far = 100 * (Area().Width + Area().Height);
    const auto darken = [&](const Rect& area) {
        painter.Quad(nullptr, placement, area, {}, GetTint(), Look);
    };
    // The side bands are only as high as the hole, and the other two take the corners. Without
    // overlap, a translucent tint darkens each spot once.
    darken({hole.X - far, hole.Y, far, hole.Height});
    darken({hole.Right(), hole.Y, far, hole.Height});
    darken({hole.X - far, hole.Y - far, hole.Width + 2 * far, far});
    darken({hole.X - far, hole.Top(), hole.Width + 2 * far, far});
    painter.PopClip();
}

}  // namespace engine
