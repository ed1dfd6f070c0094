#pragma once

#include <memory>

#include "engine/render/Drawable.h"
#include "engine/render/Painter.h"
#include "engine/render/Pictured.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Tinted.h"

namespace engine {

// Shows a sprite in the world, with the sprite's pivot at the object's position.
class SpriteView : public Drawable, public Tinted, public Pictured {
public:
    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<const Sprite> sprite) override;

    Color GetTint() const override { return _tint; }
    void SetTint(Color tint) override { _tint = tint; }
    Material Look = Material::Normal;

    bool FlipX() const { return _flipX; }
    bool FlipY() const { return _flipY; }
    void SetFlip(bool x, bool y);

    // Whether the picture is there at that point of the world, or a gap between its parts; its shadows are
    // not.
    bool IsSolidAt(Vec2 world) const;

    // "sprite", "color", "flipX", "flipY", "material": "normal", "grey" or "additive"
    void Bind(Binder& bind) override;
    void Draw(Painter& painter) override;
    Rect Bounds() const override;

private:
    Rect Area() const;  // around the object's position

    std::shared_ptr<const Sprite> _sprite;
    Color _tint;
    bool _flipX = false;
    bool _flipY = false;
};

}  // namespace engine
