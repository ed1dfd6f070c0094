/*
 * Draws a sprite, or a plain coloured area, into the rectangle of its object. Draw settles the
 * area and packs painter, sprite, placement and colour into a Brush; the mode then decides how the
 * area is cut into quads, or into a fan of triangles for the clock. Quads of a sprite pass through
 * DrawPart, which pairs a piece of the area with a fraction of the sprite.
 */
#include "engine/ui/Image.h"

#include <array>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// One unit of the world is this many of a canvas.
constexpr float UnitsPerWorld = 100;

void Image::Bind(Binder& bind) {
    Graphic::Bind(bind);
    bind("sprite", _sprite)("plain", _isPlain)("fill", FillAmount)("keepAspect", KeepAspect);
    bind("mode", DrawMode, {"simple", "sliced", "tiled", "filled", "cover"});
    bind("fillFrom", Filling, {"left", "right", "bottom", "top", "clock"});
    if (_sprite) _isPlain = false;
}

void Image::SetSprite(std::shared_ptr<const Sprite> sprite) {
    // Before the comparison, so that passing null to a plain area, which has no sprite either,
    // still hides it.
    _isPlain = false;
    if (_sprite == sprite) return;
    _sprite = std::move(sprite);
    Resized();
}

Vec2 Image::NativeSize() const {
    return _sprite ? _sprite->Size() * UnitsPerWorld : Vec2();
}

void Image::SetNativeSize() {
    if (_sprite) Object().Rectangle()->SetSize(NativeSize());
}

void Image::Draw(Painter& painter) {
    if (GetTint().A <= 0) return;
    Rect area = Area();
    if (!_sprite) {
        if (_isPlain) painter.Quad(nullptr, Object().World(), area, {}, GetTint(), DrawnLook());
        return;
    }
    if (KeepAspect) {
        const Vec2 native = NativeSize();
        // The smaller ratio fits both ways: a native 200 by 100 in a 300 by 300 area is scaled by
        // 1.5 to 300 by 150 and centred.
        const Vec2 size = native * std::min(area.Width / native.X, area.Height / native.Y);
        const Vec2 corner = area.Center() - size / 2;
        area = {corner.X, corner.Y, size.X, size.Y};
    }
    const Brush brush{painter, *_sprite, Object().World(), GetTint(), DrawnLook()};
    if (DrawMode == Mode::Filled) {
        DrawFilled(brush, area);
    } else {
        brush.Draw(DrawMode, area);
    }
}

void Image::Brush::Draw(Mode mode, const Rect& area) const {
    if (mode == Mode::Sliced) return DrawSliced(area);
    if (mode == Mode::Tiled) return DrawTiled(area);
    Rect part{0, 0, 1, 1};
    if (mode == Mode::Cover && area.Width > 0 && area.Height > 0) {
        // How much wider the area's shape is than the sprite's. For 400 by 100 and a sprite of 200
        // by 100 it is 2: the full width and the middle half of the height are shown.
        const float wider = area.Width / area.Height * Picture.Size().Y / Picture.Size().X;
        part.Width = std::min(wider, 1.f);
        part.Height = std::min(1 / wider, 1.f);
        part.X = (1 - part.Width) / 2;
        part.Y = (1 - part.Height) / 2;
    }
    DrawPart(area, part);
}

void Image::Brush::DrawPart(const Rect& area, const Rect& part) const {
    if (area.Width <= 0 || area.Height <= 0) return;
    const Rect uv = Picture.Uv();
    // Parts count upwards but the picture's rows downwards, so the lowest quarter, with its top at
    // 0.25, begins at 0.75 of the uv height.
    On.Quad(Picture.Picture.get(), Placement, area,
            {uv.X + part.X * uv.Width, uv.Y + (1 - part.Top()) * uv.Height, part.Width * uv.Width,
             part.Height * uv.Height},
            Tint, Look);
}

void Image::Brush::DrawSliced(const Rect& area) const {
    // The cuts along one axis: where they are in the sprite, and where in the area. Borders that don't fit
    // into the area shrink.
    struct Cuts {
        std::array<float, 4> From, To;
    };
    const auto cut = [&](float start, float size, float before, float after, float pixels) {
        const float perPixel = UnitsPerWorld / Picture.PixelsPerUnit;
        // Borders are in sprite pixels. Two of 20 at one unit per pixel need 40; in a width of 30
        // the scale drops to 0.75, each takes 15 and the middle is empty. The 1 avoids dividing by
        // zero without borders.
        const float scale = std::min(perPixel, size / std::max(before + after, 1.f));
        return Cuts{{0, before / pixels, 1 - after / pixels, 1},
                    {start, start + before * scale, start + size - after * scale, start + size}};
    };
    const Rect& border = Picture.Border;
    const Cuts x = cut(area.X, area.Width, border.X, border.Width, Picture.Area.Width);
    const Cuts y = cut(area.Y, area.Height, border.Y, border.Height, Picture.Area.Height);
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            DrawPart(Rect::Between({x.To[column], y.To[row]}, {x.To[column + 1], y.To[row + 1]}),
                     Rect::Between({x.From[column], y.From[row]}, {x.From[column + 1], y.From[row + 1]}));
        }
    }
}

void Image::Brush::DrawTiled(const Rect& area) const {
    const Vec2 tile = Picture.Size() * UnitsPerWorld;
    // A tile that is much smaller than what it is to cover is a mistake, not worth a stalled frame.
    if (tile.X < 1 || tile.Y < 1 || area.Width * area.Height > 10'000 * tile.X * tile.Y) return;
    for (float y = area.Y; y < area.Top(); y += tile.Y) {
        for (float x = area.X; x < area.Right(); x += tile.X) {
            // The last tile is cut, not squeezed: a width of 250 takes tiles of 100, 100 and 50,
            // the last with the sprite's left half.
            const Vec2 size{std::min(tile.X, area.Right() - x), std::min(tile.Y, area.Top() - y)};
            DrawPart({x, y, size.X, size.Y}, {0, 0, size.X / tile.X, size.Y / tile.Y});
        }
    }
}

void Image::DrawFilled(const Brush& brush, const Rect& area) const {
    const float amount = std::clamp(FillAmount, 0.f, 1.f);
    if (amount <= 0) return;
    if (amount == 1) return brush.DrawPart(area, {0, 0, 1, 1});
    Rect part{0, 0, 1, 1};
    switch (Filling) {
        case FillFrom::Left:
            part.Width = amount;
            break;
        case FillFrom::Right:
            part = {1 - amount, 0, amount, 1};
            break;
        case FillFrom::Bottom:
            part.Height = amount;
            break;
        case FillFrom::Top:
            part = {0, 1 - amount, 1, amount};
            break;
        case FillFrom::Clock:
            return brush.DrawClock(area, amount);
    }
    // Area and sprite are cut by the same fractions, so the picture stands still as the amount
    // changes: 0.3 from the right shows the sprite's last 0.3 in the last 0.3 of the area.
    brush.DrawPart({area.X + part.X * area.Width, area.Y + part.Y * area.Height, part.Width * area.Width,
                    part.Height * area.Height},
                   part);
}

// A fan around the centre: the middle of the top edge, the corners that the hand has passed, the hand.
void Image::Brush::DrawClock(const Rect& area, float amount) const {
    constexpr std::array<Vec2, 4> Corners = {Vec2{1, 1}, Vec2{1, 0}, Vec2{0, 0}, Vec2{0, 1}};
    const float angle = amount * 2 * 3.14159265f;
    const Vec2 direction{std::sin(angle), std::cos(angle)};
    // Dividing by the larger component puts the end of the hand on the edge of the unit square: a
    // quarter turn gives {1, 0.5}.
    const Vec2 hand =
        Vec2{0.5f, 0.5f} + direction / (2 * std::max(std::abs(direction.X), std::abs(direction.Y)));

    std::array<Vertex, 7> vertices;
    uint16_t count = 0;
    const Rect uv = Picture.Uv();
    const auto add = [&](Vec2 at) {
        vertices[count++] = {Placement.Apply(area.Min() + area.Size() * at),
                             {uv.X + at.X * uv.Width, uv.Y + (1 - at.Y) * uv.Height},
                             Tint};
    };
    add({0.5f, 0.5f});
    add({0.5f, 1});
    // The corners lie at 0.125, 0.375, 0.625 and 0.875 of a turn; at 0.5 two are passed. With all
    // four, the centre, the top and the hand make seven vertices and five triangles, the size of
    // both arrays.
    for (size_t i = 0; i < Corners.size() && amount > 0.125f + 0.25f * float(i); ++i)
        add(Corners[i]);
    add(hand);

    std::array<uint16_t, 15> indices;
    size_t used = 0;
    for (uint16_t i = 2; i < count; ++i) {
        indices[used++] = 0;
        indices[used++] = uint16_t(i - 1);
        indices[used++] = i;
    }
    On.Triangles(Picture.Picture.get(), {vertices.data(), count}, {indices.data(), used}, Look);
}

}  // namespace engine
