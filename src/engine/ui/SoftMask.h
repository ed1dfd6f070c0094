#pragma once

#include <memory>

#include "engine/ui/Image.h"

namespace engine {

// Darkens its rectangle with its colour, except for a hole in the shape of a sprite: where the sprite is
// opaque nothing is dark. "hole" names an image that says which sprite, how large and where; that image
// itself is not drawn. Catches touches in the hole too.
class SoftMask : public Graphic {
public:
    // Off: everything is dark.
    bool HasHole = true;

    void Bind(Binder& bind) override;  // "hole"
    void Draw(Painter& painter) override;

private:
    const Sprite* Inverse(const std::shared_ptr<const Sprite>& sprite);

    Ref<Image> _hole;
    std::shared_ptr<const Sprite> _sprite;  // that the inverse was made of
    Sprite _inverse;
};

}  // namespace engine
