#include "engine/render/Raster.h"

#include <array>
#include <cmath>
#include <cstring>
#include <limits>

namespace engine {
namespace {

// Two pixels side by side, with 16 bits for each channel. The compiler turns these into the vector
// instructions of whatever processor it builds for.
using Pair = int16_t __attribute__((vector_size(16)));
using Bytes = uint8_t __attribute__((vector_size(16)));

using Halves = uint64_t __attribute__((vector_size(16)));

constexpr uint64_t PairAlpha = 0xff000000ff000000;

Pair Widen(uint64_t pixels) {
    const Bytes bytes = Bytes(Halves{pixels, 0});
    return Pair(
        __builtin_shufflevector(bytes, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
}

Pair Load(const Premultiplied* pixels) {
    uint64_t both = 0;
    std::memcpy(&both, pixels, sizeof both);
    return Widen(both);
}

uint64_t Narrow(Pair pair) {
    using PairBytes = uint8_t __attribute__((vector_size(8)));
    const auto bytes = __builtin_convertvector(pair > 255 ? Pair{} + 255 : pair, PairBytes);
    uint64_t pixels = 0;
    std::memcpy(&pixels, &bytes, sizeof pixels);
    return pixels;
}

Pair Both(Premultiplied color) {
    return Widen(uint64_t(color) << 32 | color);
}

// a * b / 255, rounded.
Pair Multiply(Pair a, Pair b) {
    using Unsigned = uint16_t __attribute__((vector_size(16)));
    const Unsigned product = Unsigned(a) * Unsigned(b) + 128;
    return Pair((product + (product >> 8)) >> 8);
}

// From a to b in 128 steps.
Pair Blend(Pair a, Pair b, Pair weight) {
    return a + (((b - a) * weight) >> 7);
}

// What is seen of the source through what is already there.
Pair Under(Pair front, Pair source) {
    return front + Multiply(source, 255 - __builtin_shufflevector(front, front, 3, 3, 3, 3, 7, 7, 7, 7));
}

int FirstPixel(float edge) {
    return int(std::ceil(edge - 0.5f));
}

// Where a row or column of the screen falls between two of the picture.
struct Tap {
    int First;       // the second is the next one
    int16_t Weight;  // of the second, out of 128
};

Tap TapAt(float texel, int begin, int end) {
    const float place = std::clamp(texel - 0.5f, float(begin), float(end - 1));
    const int steps = int(std::lround(place * 128));
    return {steps >> 7, int16_t(steps & 127)};
}

// A value that changes evenly over the screen.
struct Slope {
    float Start, PerX, PerY;

    // From its values at three corners.
    Slope(const Shape::Corner* c, float a, float b, float d) {
        const Vec2 p = c[1].Position - c[0].Position, q = c[2].Position - c[0].Position;
        const float area = p.X * q.Y - p.Y * q.X;
        PerX = ((b - a) * q.Y - (d - a) * p.Y) / area;
        PerY = ((d - a) * p.X - (b - a) * q.X) / area;
        Start = a - c[0].Position.X * PerX - c[0].Position.Y * PerY;
    }
    float At(float x, float y) const { return Start + x * PerX + y * PerY; }
};

// Where the middle of a row of pixels lies within the shape.
std::pair<float, float> SpanAt(const Shape& shape, float y) {
    float left = std::numeric_limits<float>::max(), right = std::numeric_limits<float>::lowest();
    for (uint32_t i = 0; i < shape.Count; ++i) {
        // From top to bottom in any case: neighbours must find the very same edge.
        Vec2 a = shape.Corners[i].Position, b = shape.Corners[(i + 1) % shape.Count].Position;
        if (a.Y > b.Y) std::swap(a, b);
        if (y < a.Y || y >= b.Y) continue;
        const float x = a.X + (b.X - a.X) * ((y - a.Y) / (b.Y - a.Y));
        left = std::min(left, x);
        right = std::max(right, x);
    }
    return {left, right};
}

}  // namespace

ScreenTile::ScreenTile(const PixelBox& box, Premultiplied* pixels, int stride)
    : _box(box), _pixels(pixels), _stride(stride), _openRows(box.Bottom - box.Top) {
    for (int y = box.Top; y < box.Bottom; ++y) {
        std::fill_n(Row(y), box.Right - box.Left, 0);
        _open[size_t(y - box.Top)] = {0, box.Right - box.Left};
    }
}

template <class Source>
void ScreenTile::DrawRow(int y, int left, int right, Source&& source) {
    Range& open = _open[size_t(y - _box.Top)];
    const int begin = std::max(left - _box.Left, open.Begin), end = std::min(right - _box.Left, open.End);
    if (begin >= end) return;
    Premultiplied* const row = Row(y);
    int x = begin;
    for (; x + 1 < end; x += 2) {
        uint64_t front = 0;
        std::memcpy(&front, row + x, sizeof front);
        if ((front & PairAlpha) == PairAlpha) continue;
        front = Narrow(Under(Widen(front), source(x + _box.Left)));
        std::memcpy(row + x, &front, sizeof front);
    }
    if (x < end && row[x] >> 24 != 255) {
        row[x] = Premultiplied(Narrow(Under(Widen(row[x]), source(x + _box.Left))));
    }
    if (begin > open.Begin && end < open.End) return;
    while (open.Begin < open.End && row[open.Begin] >> 24 == 255)
        ++open.Begin;
    while (open.End > open.Begin && row[open.End - 1] >> 24 == 255)
        --open.End;
    if (open.Begin == open.End) --_openRows;
}

void ScreenTile::Finish(Premultiplied ground) {
    const Pair color = Both(ground);
    for (int y = _box.Top; y < _box.Bottom; ++y)
        DrawRow(y, _box.Left, _box.Right, [&](int) { return color; });
}

void ScreenTile::Fill(const Shape& shape, const PixelBox& box) {
    const Pair tint = Both(shape.Corners[0].Tint);
    for (int y = box.Top; y < box.Bottom; ++y)
        DrawRow(y, box.Left, box.Right, [&](int) { return tint; });
}

// The picture of an upright rectangle. Its columns are the same in every row, so they are found once.
void ScreenTile::DrawUpright(const Shape& shape, const PixelBox& box) {
    const PixelLevel& picture = *shape.Picture;
    const Shape::Corner &from = shape.Corners[0], &to = shape.Corners[2];
    const Vec2 size = to.Position - from.Position;
    const Vec2 step{(to.Texel.X - from.Texel.X) / size.X, (to.Texel.Y - from.Texel.Y) / size.Y};

    // Its part of the picture, whose neighbours must not be mixed in.
    const auto first = [](float a, float b) { return int(std::floor(std::min(a, b) + 0.01f)); };
    const auto last = [](float a, float b, int end) {
        return std::min(end, int(std::ceil(std::max(a, b) - 0.01f)));
    };
    const int left = first(from.Texel.X, to.Texel.X), top = first(from.Texel.Y, to.Texel.Y);
    const int right = std::max(left + 1, last(from.Texel.X, to.Texel.X, picture.Width));
    const int bottom = std::max(top + 1, last(from.Texel.Y, to.Texel.Y, picture.Height));

    std::array<int, MaxWidth + 1> columns;
    std::array<Pair, MaxWidth> weights;  // of a column and the next
    const int width = box.Right - box.Left;
    bool plain = true;  // pixels are copied as they are
    const auto tapAt = [&](int i) {
        const float x = float(box.Left + i) + 0.5f - from.Position.X;
        return TapAt(from.Texel.X + x * step.X, left, right);
    };
    Tap tap = tapAt(0);
    for (int i = 0; i < width; ++i) {
        const Tap next = tapAt(i + 1);
        columns[size_t(i)] = tap.First;
        weights[size_t(i)] =
            __builtin_shufflevector(Pair{} + tap.Weight, Pair{} + next.Weight, 0, 1, 2, 3, 8, 9, 10, 11);
        plain &= tap.Weight == 0 && tap.First == columns[0] + i;
        tap = next;
    }
    columns[size_t(width)] = tap.First;
    const Pair tint = Both(shape.Corners[0].Tint);
    const bool tinted = shape.Corners[0].Tint != 0xffffffff;

    for (int y = box.Top; y < box.Bottom; ++y) {
        const Tap row = TapAt(from.Texel.Y + (float(y) + 0.5f - from.Position.Y) * step.Y, top, bottom);
        const Premultiplied* upper = picture.Pixels.data() + ptrdiff_t(row.First) * picture.Width;
        const Premultiplied* lower = row.Weight ? upper + picture.Width : upper;

        // Leave out what is transparent at both ends of the row.
        PixelLevel::Extent seen = picture.Rows[size_t(row.First)];
        if (row.Weight) seen = seen.Union(picture.Rows[size_t(row.First) + 1]);
        if (seen.Begin >= seen.End) continue;
        int begin = 0, end = width;
        const auto isSeen = [&](int i) {
            const int column = columns[size_t(i)];
            return column + 1 >= seen.Begin && column < seen.End;
        };
        while (begin < end && !isSeen(begin))
            ++begin;
        while (end > begin && !isSeen(end - 1))
            --end;

        const Pair rowWeight = Pair{} + row.Weight;
        const auto smoothed = [&](int x) {
            const size_t i = size_t(x - box.Left);
            const int a = columns[i], b = columns[i + 1];
            const Pair p = Blend(Load(upper + a), Load(lower + a), rowWeight);
            const Pair q = Blend(Load(upper + b), Load(lower + b), rowWeight);
            return Blend(__builtin_shufflevector(p, q, 0, 1, 2, 3, 8, 9, 10, 11),
                         __builtin_shufflevector(p, q, 4, 5, 6, 7, 12, 13, 14, 15), weights[i]);
        };
        const Premultiplied* copied = upper + columns[0];
        const auto draw = [&](auto&& source) {
            if (tinted) {
                DrawRow(y, box.Left + begin, box.Left + end,
                        [&](int x) { return Multiply(source(x), tint); });
            } else {
                DrawRow(y, box.Left + begin, box.Left + end, source);
            }
        };
        if (plain && row.Weight == 0) {
            draw([&](int x) { return Load(copied + (x - box.Left)); });
        } else {
            draw(smoothed);
        }
    }
}

void ScreenTile::DrawTurned(const Shape& shape, const PixelBox& box) {
    const Shape::Corner* c = shape.Corners;
    const Slope u(c, c[0].Texel.X, c[1].Texel.X, c[2].Texel.X);
    const Slope v(c, c[0].Texel.Y, c[1].Texel.Y, c[2].Texel.Y);
    if (!std::isfinite(u.Start) || !std::isfinite(v.Start)) return;  // it has no area
    const auto channel = [&](int shift) {
        const auto at = [&](int i) { return float(c[i].Tint >> shift & 0xff); };
        return Slope(c, at(0), at(1), at(2));
    };
    const std::array<Slope, 4> channels = {channel(0), channel(8), channel(16), channel(24)};
    const Pair oneTint = Both(c[0].Tint);

    for (int y = box.Top; y < box.Bottom; ++y) {
        const float middle = float(y) + 0.5f;
        const auto [left, right] = SpanAt(shape, middle);
        if (left >= right) continue;

        // One pixel, in the lower half.
        const auto sample = [&](int x) {
            const float at = float(x) + 0.5f;
            Pair color = oneTint;
            if (!shape.OneTint) {
                for (int i = 0; i < 4; ++i)
                    color[i] = int16_t(std::clamp(channels[size_t(i)].At(at, middle) + 0.5f, 0.f, 255.f));
            }
            if (!shape.Picture) return color;
            const PixelLevel& picture = *shape.Picture;
            const Tap column = TapAt(u.At(at, middle), 0, picture.Width);
            const Tap row = TapAt(v.At(at, middle), 0, picture.Height);
            const Premultiplied* upper =
                picture.Pixels.data() + ptrdiff_t(row.First) * picture.Width + column.First;
            const Pair sides =
                Blend(Load(upper), Load(row.Weight ? upper + picture.Width : upper), Pair{} + row.Weight);
            const Pair other = __builtin_shufflevector(sides, sides, 4, 5, 6, 7, 4, 5, 6, 7);
            return Multiply(Blend(sides, other, Pair{} + column.Weight), color);
        };
        DrawRow(y, std::max(box.Left, FirstPixel(left)), std::min(box.Right, FirstPixel(right)), [&](int x) {
            return __builtin_shufflevector(sample(x), sample(x + 1), 0, 1, 2, 3, 8, 9, 10, 11);
        });
    }
}

void ScreenTile::DrawBehind(const Shape& shape) {
    const PixelBox box = shape.Bounds.Intersection(_box);
    if (box.IsEmpty()) return;
    if (!shape.Upright || !shape.OneTint) {
        DrawTurned(shape, box);
    } else if (shape.Picture) {
        DrawUpright(shape, box);
    } else {
        Fill(shape, box);
    }
}

bool ScreenTile::Hides(const Shape& shape, const PixelBox& box) {
    return shape.Upright && shape.Corners[0].Tint >> 24 == 255 && shape.Bounds.Intersection(box) == box &&
           (!shape.Picture || shape.Picture->Opaque);
}

}  // namespace engine
