#pragma once

#include <set>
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
    PixelBox Union(const PixelBox& b) const {
        return {std::min(Left, b.Left), std::min(Top, b.Top), std::max(Right, b.Right),
                std::max(Bottom, b.Bottom)};
    }
    friend bool operator==(const PixelBox&, const PixelBox&) = default;
};

// What a Screen draws: a triangle, or a parallelogram whose corners are given around it from the picture's
// upper left.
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
    uint8_t LayerAlpha;
    uint32_t Layer;  // neighbours with the same number are blended as one picture; 0 for none

    // Whether nothing of what is below can be seen within the box.
    bool Hides(const PixelBox& box) const {
        return !Layer && Upright && Corners[0].Tint >> 24 == 255 && Bounds.Intersection(box) == box &&
               (!Picture || Picture->Opaque);
    }
};

// The painter of a frame: turns what is drawn into a list of shapes on the screen. Their pictures may still
// have to be decoded: when all is drawn, Decode or Prepare sees to that.
class DrawBuffer : public Painter {
public:
    // Begins a frame. In an exact one a picture never stands in for itself in a finer or coarser size that is
    // at hand.
    void Clear(Vec2Int screen, bool isExact = true);
    // What is drawn from now on is seen through a camera: `view` is the part of the world that it shows.
    void Look(const Rect& view, const Affine& toScreen);

    // Decodes the missing pictures, and returns when all can be drawn. The graphics card does without the
    // pixels that it has got. Where far too many are missing for one frame, as when a map comes into sight
    // that nobody could look ahead to, the others follow within the next ones; never in an exact frame.
    void Decode(bool isForCard = false);
    // Has the missing pictures decoded in the background.
    void Prepare();

    // What is drawn by the function is one thing, a window say. When it is new and has pictures that must be
    // decoded first, it is left out until they are here: it appears some frames later, complete, and no frame
    // is held up. Never in an exact frame.
    template <class Function>
    void DrawWhole(const void* thing, Function draw) {
        const size_t shapes = _shapes.size(), missing = _missing.size();
        draw();
        if (!_isExact && !IsComplete(thing, missing)) _shapes.resize(shapes);
    }

    const std::vector<Shape>& Shapes() const { return _shapes; }
    // Whether one of the shapes hides all that lies behind them.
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
    void PushLayer(float alpha) override;
    void PopLayer() override;
    Rect View() const override { return _view; }
    const Affine& Screen() const override { return _toScreen; }

private:
    Premultiplied Tint(Color color, const Texture* texture, Material material) const;
    Vec2 ToPixels(Vec2 world) const;
    void Add(const Texture* texture, Shape& shape, Material material);
    bool IsComplete(const void* thing, size_t firstMissing);
    const PixelLevel& Choose(const Texture& texture, int& level);

    Vec2Int _screen;
    bool _isExact = true;
    Rect _view;
    Affine _toScreen;
    std::vector<Shape> _shapes;
    std::vector<DecodedPicture*> _missing;       // pictures without pixels
    std::set<const void*> _shown, _shownBefore;  // what was drawn whole, in this frame and in the last
    std::vector<PixelBox> _clips;
    std::vector<float> _alphas;
    uint32_t _layer = 0;
    uint8_t _layerAlpha = 0;
};

}  // namespace engine
