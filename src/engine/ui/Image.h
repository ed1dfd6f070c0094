#pragma once

#include <memory>

#include "engine/render/Pictured.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Shows a sprite in its rectangle:
//
//     "Image": {"sprite": "Ui/Panel", "mode": "sliced", "color": "#ffffffc0"}
//
// One whose template names no sprite is a plain area of its colour. One whose sprite was taken away by
// SetSprite(nullptr) shows nothing; both take touches.
class Image : public Graphic, public Pictured {
public:
    enum class Mode : uint8_t {
        Simple,  // stretched
        Sliced,  // the sprite's border keeps its size, only what is within it is stretched
        Tiled,   // repeated at its own size
        Filled,  // a part of it, see FillAmount
        Cover    // in its own shape, as large as fills the rectangle; what does not fit is cut off
    };
    enum class FillFrom : uint8_t { Left, Right, Bottom, Top, Clock };  // Clock: like a hand from 12 o'clock

    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<const Sprite> sprite) override;

    Mode DrawMode = Mode::Simple;
    FillFrom Filling = FillFrom::Left;
    float FillAmount = 1;     // 0 to 1
    bool KeepAspect = false;  // no wider or higher than the sprite's own shape

    // In canvas units; zero without a sprite.
    Vec2 NativeSize() const;
    void SetNativeSize();
    float ContentSize(Axis axis) const override { return along(axis, NativeSize()); }

    // "sprite", "mode", "fillFrom", "fill", "keepAspect"
    void Bind(Binder& bind) override;
    void Draw(Painter& painter) override;

    // Fills an area of the placement's space with a sprite, in any mode but Filled.
    struct Brush {
        Painter& On;
        const Sprite& Picture;
        const Affine& Placement;
        Color Tint;
        Material Look;

        void Draw(Mode mode, const Rect& area) const;
        // `part` is in fractions of the sprite from its lower left corner.
        void DrawPart(const Rect& area, const Rect& part) const;
        void DrawClock(const Rect& area, float amount) const;

    private:
        void DrawSliced(const Rect& area) const;
        void DrawTiled(const Rect& area) const;
    };

private:
    void DrawFilled(const Brush& brush, const Rect& area) const;

    std::shared_ptr<const Sprite> _sprite;
    bool _isPlain = true;
};

}  // namespace engine
