#pragma once

#include <vector>

#include "engine/render/Painter.h"
#include "engine/render/Pixels.h"

namespace engine {

// A rectangle of whole pixels, y down; Right and Bottom are outside.
struct PixelBox {
    int Left = 0, Top = 0, Right = 0, Bottom = 0;

    bool IsEmpty() const { return Left >= Right || Top >= Bottom; }
    PixelBox Intersection(const PixelBox& b) const {
        return {std::max(Left, b.Left), std::max(Top, b.Top), std::min(Right, b.Right),
                std::min(Bottom, b.Bottom)};
    }
    friend bool operator==(const PixelBox&, const PixelBox&) = default;
};

// A triangle, or a parallelogram whose corners are given around it from the picture's upper left.
struct Shape {
    struct Corner {
        Vec2 Position;  // in pixels from the screen's upper left corner, y down
        Vec2 Texel;     // in pixels of the picture
        Premultiplied Tint;
    };

    const PixelLevel* Picture;  // null for plain colour
    uint64_t Stamp;             // the picture's
    PixelBox Bounds;            // what it may cover, clipped
    PixelBox Clip;
    Corner Corners[4];
    uint32_t Count;
    bool Upright;  // a parallelogram whose edges run along the screen's
    bool OneTint;

    // Whether nothing of what is below can be seen within the box.
    bool Hides(const PixelBox& box) const {
        return Upright && Corners[0].Tint >> 24 == 255 && Bounds.Intersection(box) == box &&
               (!Picture || Picture->Opaque);
    }
};

// The painter of a frame: turns what is drawn into a list of shapes on the screen.
class DrawBuffer : public Painter {
public:
    // Begins a frame.
    void Clear(Vec2Int screen);
    // What follows is seen through a camera.
    void Look(const Rect& view, const Affine& toScreen);

    const std::vector<Shape>& Shapes() const { return _shapes; }
    // Whether nothing of what lies behind can be seen.
    bool HidesAll() const;
    // Puts the other's shapes in front.
    void Append(const DrawBuffer& front);

    void Triangles(const Texture* texture, std::span<const Vertex> vertices,
                   std::span<const uint16_t> indices, Material material) override;
    void Quad(const Texture* texture, const Affine& placement, const Rect& area, const Rect& uv, Color tint,
              Material material) override;
    void PushClip(const Affine& placement, const Rect& area) override;
    void PopClip() override;
    void PushAlpha(float alpha) override { _alphas.push_back(_alphas.back() * alpha); }
    void PopAlpha() override { _alphas.pop_back(); }
    Rect View() const override { return _view; }
    const Affine& Screen() const override { return _toScreen; }

private:
    Premultiplied Tint(Color color, const Texture* texture, Material material) const;
    Vec2 ToPixels(Vec2 world) const;
    void Add(const Texture* texture, Shape& shape, Material material);

    Vec2Int _screen;
    Rect _view;
    Affine _toScreen;
    std::vector<Shape> _shapes;
    std::vector<PixelBox> _clips;
    std::vector<float> _alphas;
};

}  // namespace engine
