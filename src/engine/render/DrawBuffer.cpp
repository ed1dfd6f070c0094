/*
 * Collects shapes in drawing order, in pixels counted from the top left, with clip, tint, layer
 * and picture level already settled. After Clear and Look, Triangles and Quad build corners and
 * pass them to Add, which drops what can't be seen and picks the texture level. Pictures whose
 * pixels are lacking gather in _missing until Decode or Prepare deals with them, so one of the two
 * has to follow the adding.
 */
#include "engine/render/DrawBuffer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Workers.h"
#include "engine/render/PictureMemory.h"
#include "engine/render/Sprite.h"

namespace engine {
namespace {

// The first pixel whose middle is not left of (above) the edge.
int FirstPixel(float edge) {
    // An edge at 2.5 gives pixel 2, whose middle lies right on it, and 2.6 gives 3. As right and
    // lower bounds are exclusive, shapes that share an edge neither overlap nor leave a gap. The
    // clamp keeps the number within an int's range.
    return int(std::ceil(std::clamp(edge, -1e6f, 1e6f) - 0.5f));
}

}  // namespace

void DrawBuffer::Clear(Vec2Int screen, bool isExact) {
    _screen = screen;
    _isExact = isExact;
    _shapes.clear();
    _missing.clear();
    // What was shown since the last Clear becomes the set that IsComplete compares with.
    _shownBefore = std::exchange(_shown, {});
}

// Entries from firstMissing on belong to this thing. If it wasn't shown before and one of them
// isn't ready, it is put off: its pictures are prepared and taken off the list, so that Decode
// doesn't wait for them. A thing that was shown before stays, whatever is missing.
bool DrawBuffer::IsComplete(const void* thing, size_t firstMissing) {
    const auto isReady = [](const DecodedPicture* picture) { return picture->IsReady(); };
    const auto missing = _missing.begin() + ptrdiff_t(firstMissing);
    if (!_shownBefore.contains(thing) && !std::all_of(missing, _missing.end(), isReady)) {
        std::for_each(missing, _missing.end(), [](DecodedPicture* picture) { picture->Prepare(); });
        _missing.erase(missing, _missing.end());
        return false;
    }
    _shown.insert(thing);
    return true;
}

void DrawBuffer::Decode(bool isForCard) {
    // A picture used by several shapes is listed several times; after this no two jobs decode the
    // same one.
    std::ranges::sort(_missing);
    const auto repeated = std::ranges::unique(_missing);
    _missing.erase(repeated.begin(), repeated.end());
    if (isForCard) std::erase_if(_missing, [](const DecodedPicture* picture) { return picture->IsReady(); });
    constexpr size_t AtOnce = 8;
    // Unless the buffer is exact, eight pictures are decoded now and the others only prepared. The
    // shapes of those that still aren't ready are left out below.
    const bool isTooMuch = !_isExact && _missing.size() > AtOnce;
    if (isTooMuch) {
        std::for_each(_missing.begin() + AtOnce, _missing.end(),
                      [](DecodedPicture* later) { later->Prepare(); });
        _missing.resize(AtOnce);
    }
    const auto decode = [&](size_t job) { _missing[job]->Decode(); };
    constexpr int Small = 32 << 10;  // pixels: fewer are decoded sooner without help
    int pixels = 0;
    for (const DecodedPicture* picture : _missing)
        pixels += picture->Width * picture->Height;
    // The limit is 32768 pixels: one picture of 128 x 256 is still decoded here, one of 256 x 256
    // goes to the workers.
    if (pixels > Small) {
        Engine::Workers().Share(_missing.size(), decode);
    } else {
        for (size_t i = 0; i < _missing.size(); ++i)
            decode(i);
    }
    if (isTooMuch) {
        std::erase_if(_shapes, [](const Shape& shape) {
            return shape.Picture && shape.Picture->File && !shape.Picture->File->IsReady();
        });
    }
    _missing.clear();
}

void DrawBuffer::Prepare() {
    for (DecodedPicture* picture : _missing)
        picture->Prepare();
    _missing.clear();
}

// Must come before any shape, clip or alpha: it gives both stacks the bottom entry that Add, Tint
// and the pushes read with back().
void DrawBuffer::Look(const Rect& view, const Affine& toScreen) {
    _view = view;
    _toScreen = toScreen;
    _clips = {{0, 0, _screen.X, _screen.Y}};
    _alphas = {1};
    _layer = 0;
}

bool DrawBuffer::HidesAll() const {
    const PixelBox all{0, 0, _screen.X, _screen.Y};
    // One shape has to cover the screen alone; several that do so together don't count.
    return std::ranges::any_of(_shapes, [&](const Shape& shape) { return shape.Hides(all); });
}

// Only the shapes are taken over; pictures still missing remain in the other buffer's own list.
void DrawBuffer::Append(const DrawBuffer& front) {
    _shapes.insert(_shapes.end(), front._shapes.begin(), front._shapes.end());
}

Vec2 DrawBuffer::ToPixels(Vec2 world) const {
    const Vec2 point = _toScreen.Apply(world);
    // Turns the y axis round: on a screen 1080 high, a point 100 above the lower edge gets 980.
    return {point.X, float(_screen.Y) - point.Y};
}

Premultiplied DrawBuffer::Tint(Color color, const Texture* texture, Material material) const {
    color.A *= _alphas.back();
    // With a texture, Add takes the grey picture instead. Here the grey lies midway between
    // luminance and the brightest channel: pure red gives (0.21 + 1) / 2 = 0.605.
    if (material == Material::Grey && !texture) {
        const float luminance = color.R * 0.21f + color.G * 0.72f + color.B * 0.07f;
        color.R = color.G = color.B = (luminance + std::max({color.R, color.G, color.B})) / 2;
    }
    const Premultiplied tint = premultiply(color);
    // Without alpha nothing of the background is held back, while the colours, already multiplied
    // by it, are still added.
    return material == Material::Additive ? tint & 0x00ffffff : tint;
}

void DrawBuffer::Add(const Texture* texture, Shape& shape, Material material) {
    Vec2 min = shape.Corners[0].Position, max = min;
    bool visible = false;
    shape.OneTint = true;
    for (uint32_t i = 0; i < shape.Count; ++i) {
        const Shape::Corner& corner = shape.Corners[i];
        min = {std::min(min.X, corner.Position.X), std::min(min.Y, corner.Position.Y)};
        max = {std::max(max.X, corner.Position.X), std::max(max.Y, corner.Position.Y)};
        visible |= corner.Tint != 0;
        shape.OneTint &= corner.Tint == shape.Corners[0].Tint;
    }
    shape.Clip = _clips.back();
    shape.Bounds =
        PixelBox{FirstPixel(min.X), FirstPixel(min.Y), FirstPixel(max.X), FirstPixel(max.Y)}.Intersection(
            shape.Clip);
    // Left before a texture is looked at, so a hidden shape doesn't cause any decoding.
    if (!visible || shape.Bounds.IsEmpty()) return;

    shape.Layer = _layer;
    shape.LayerAlpha = _layerAlpha;
    shape.Picture = nullptr;
    shape.Stamp = 0;
    if (texture) {
        const Vec2 size{float(texture->Width()), float(texture->Height())};
        Shape::Corner* corners = shape.Corners;
        for (uint32_t i = 0; i < shape.Count; ++i)
            corners[i].Texel = corners[i].Texel * size;
        // A picture that is drawn much smaller than it is would flicker; then a smaller one is taken.
        // The two directions differ in the rims of stretched panels, which must look like the corners: there
        // the one that is squeezed counts, or the less squeezed of two.
        const auto squeezed = [&](const Shape::Corner& a, const Shape::Corner& b) {
            // Texels per screen pixel along one side; a side without length counts as not
            // squeezed.
            const float pixels = (b.Position - a.Position).Length();
            return pixels > 0 ? (b.Texel - a.Texel).Length() / pixels : 1;
        };
        const auto [less, more] =
            std::minmax({squeezed(corners[0], corners[1]), squeezed(corners[1], corners[2])});
        // With 1 and 4 the step is 4, and log2(4 / 1.5) is 1.4, which gives level 2. With 2 and 5
        // both are squeezed, so the step is 2 and the level 1.
        const float step = less > 1.5f ? less : more;
        int level = step > 1.5f ? int(std::log2(step / 1.5f)) + 1 : 0;

        if (material == Material::Grey) {
            // What turns grey while it is seen keeps its colours until the grey picture is here.
            DecodedPicture* grey = _isExact ? nullptr : texture->Grey().Level(level).File;
            if (grey && !grey->IsReady() && texture->Level(level).File->IsReady()) {
                grey->Prepare();
            } else {
                texture = &texture->Grey();
            }
        }
        shape.Picture = &Choose(*texture, level);
        shape.Stamp = shape.Picture->Stamp;
        // Computed after Choose, which may have changed the level. Each level halves the size, so
        // at level 2 the texels shrink to a quarter.
        const float scale = std::ldexp(1.f, -level);
        for (uint32_t i = 0; i < shape.Count; ++i)
            corners[i].Texel = corners[i].Texel * scale;
    }
    _shapes.push_back(shape);
}

// If the wanted level isn't ready, the next larger picture is tried, then the next smaller, while
// the wanted one is prepared. An exact buffer takes no substitute. If neither will do, the wanted
// picture is noted for Decode.
const PixelLevel& DrawBuffer::Choose(const Texture& texture, int& level) {
    const PixelLevel* chosen = &texture.Level(level);
    if (!chosen->File) return *chosen;
    if (!chosen->File->IsReady() && !_isExact) {
        for (const int other : {level - 1, level + 1}) {
            const PixelLevel& standIn = texture.Level(std::max(other, 0));
            if (!standIn.File->IsReady()) continue;
            chosen->File->Prepare();
            chosen = &standIn;
            level = other;
            break;
        }
    }
    if (!chosen->File->HasPixels()) _missing.push_back(chosen->File);
    return *chosen;
}

void DrawBuffer::Triangles(const Texture* texture, std::span<const Vertex> vertices,
                           std::span<const uint16_t> indices, Material material) {
    Shape shape{};
    shape.Count = 3;
    // One or two indices left over at the end are ignored. Each index must lie within vertices; it
    // isn't checked here.
    for (size_t i = 0; i + 3 <= indices.size(); i += 3) {
        for (size_t k = 0; k < 3; ++k) {
            const Vertex& vertex = vertices[indices[i + k]];
            shape.Corners[k] = {ToPixels(vertex.Position), vertex.Uv, Tint(vertex.Tint, texture, material)};
        }
        Add(texture, shape, material);
    }
}

void DrawBuffer::Quad(const Texture* texture, const Affine& placement, const Rect& area, const Rect& uv,
                      Color tint, Material material) {
    Shape shape{};
    shape.Count = 4;
    const Premultiplied color = Tint(tint, texture, material);
    const auto corner = [&](float x, float y, float u, float v) -> Shape::Corner {
        return {ToPixels(placement.Apply({x, y})), {u, v}, color};
    };
    // Clockwise from the upper left. Add relies on neighbours being adjacent sides when it
    // measures how far the picture is squeezed.
    shape.Corners[0] = corner(area.X, area.Top(), uv.X, uv.Y);
    shape.Corners[1] = corner(area.Right(), area.Top(), uv.Right(), uv.Y);
    shape.Corners[2] = corner(area.Right(), area.Y, uv.Right(), uv.Top());
    shape.Corners[3] = corner(area.X, area.Y, uv.X, uv.Top());
    shape.Upright = placement.X.Y == 0 && placement.Y.X == 0;
    Add(texture, shape, material);
}

void DrawBuffer::PushClip(const Affine& placement, const Rect& area) {
    const Rect world = placement.Around(area);
    // The upper left and lower right corners, as y runs downwards in pixels. Intersecting with the
    // clip in force means that an inner clip can only narrow it.
    const Vec2 a = ToPixels({world.X, world.Top()}), b = ToPixels({world.Right(), world.Y});
    const PixelBox box{FirstPixel(a.X), FirstPixel(a.Y), FirstPixel(b.X), FirstPixel(b.Y)};
    _clips.push_back(box.Intersection(_clips.back()));
}

void DrawBuffer::PopClip() {
    _clips.pop_back();
}

void DrawBuffer::PushLayer(float alpha) {
    PushAlpha(alpha);
    const Premultiplied seen = premultiply({0, 0, 0, _alphas.back()}) >> 24;
    // Fully hidden or fully opaque content needs no layer; the alpha on the stack does the same.
    if (seen == 0 || seen == 255) return;
    // Counted for all buffers together, since their shapes meet on the screen.
    static uint32_t layers = 0;
    _layer = ++layers;
    _layerAlpha = uint8_t(seen);
    // The layer's alpha is kept apart in _layerAlpha, so the shapes inside must not be multiplied
    // by it as well.
    _alphas.back() = 1;
}

void DrawBuffer::PopLayer() {
    _layer = 0;
    _layerAlpha = 0;
    // PushLayer pushes an alpha even when it makes no layer, so there is always one to take off.
    PopAlpha();
}

}  // namespace engine
