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
using PairBytes = uint8_t __attribute__((vector_size(8)));

Pair Load(const Premultiplied* pixels) {
    PairBytes bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Pair);
}

void Store(Premultiplied* pixels, Pair pair) {
    const PairBytes bytes = __builtin_convertvector(pair > 255 ? Pair{} + 255 : pair, PairBytes);
    std::memcpy(pixels, &bytes, sizeof bytes);
}

Pair Both(Premultiplied color) {
    const Premultiplied colors[2] = {color, color};
    return Load(colors);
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

Pair Over(Pair source, Pair below) {
    const Pair alpha = __builtin_shufflevector(source, source, 3, 3, 3, 3, 7, 7, 7, 7);
    return source + Multiply(below, 255 - alpha);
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
    const int first = int(place);
    return {first, int16_t((place - float(first)) * 128 + 0.5f)};
}

void Fill(const Shape& shape, const Canvas& canvas, const PixelBox& box) {
    const Pair tint = Both(shape.Corners[0].Tint);
    const bool opaque = shape.Corners[0].Tint >> 24 == 255;
    for (int y = box.Top; y < box.Bottom; ++y) {
        Premultiplied* target = canvas.At(box.Left, y);
        Premultiplied* const end = target + (box.Right - box.Left);
        if (opaque) {
            std::fill(target, end, shape.Corners[0].Tint);
            continue;
        }
        for (; target + 1 < end; target += 2)
            Store(target, Over(tint, Load(target)));
        if (target < end) {
            Premultiplied last[2] = {*target, 0};
            Store(last, Over(tint, Load(last)));
            *target = last[0];
        }
    }
}

// The picture of an upright rectangle. Its columns are the same in every row, so they are found once.
void DrawUpright(const Shape& shape, const Canvas& canvas, const PixelBox& box) {
    const PixelLevel& picture = *shape.Picture;
    const Shape::Corner &from = shape.Corners[0], &to = shape.Corners[2];
    const Vec2 size = to.Position - from.Position;
    const Vec2 step{(to.Texel.X - from.Texel.X) / size.X, (to.Texel.Y - from.Texel.Y) / size.Y};
    const auto first = [](float a, float b) { return int(std::floor(std::min(a, b) + 0.01f)); };
    const auto last = [](float a, float b, int size) {
        return std::min(size, int(std::ceil(std::max(a, b) - 0.01f)));
    };
    const int left = first(from.Texel.X, to.Texel.X), top = first(from.Texel.Y, to.Texel.Y);
    const int right = std::max(left + 1, last(from.Texel.X, to.Texel.X, picture.Width));
    const int bottom = std::max(top + 1, last(from.Texel.Y, to.Texel.Y, picture.Height));

    std::array<Tap, MaxCanvasWidth + 1> taps;
    const int width = box.Right - box.Left;
    bool plain = true;  // pixels are copied as they are
    for (int i = 0; i < width; ++i) {
        const float x = float(box.Left + i) + 0.5f - from.Position.X;
        taps[size_t(i)] = TapAt(from.Texel.X + x * step.X, left, right);
        plain &= taps[size_t(i)].Weight == 0 && taps[size_t(i)].First == taps[0].First + i;
    }
    taps[size_t(width)] = taps[size_t(width - 1)];
    const Pair tint = Both(shape.Corners[0].Tint);
    const bool tinted = shape.Corners[0].Tint != 0xffffffff;

    for (int y = box.Top; y < box.Bottom; ++y) {
        const Tap row = TapAt(from.Texel.Y + (float(y) + 0.5f - from.Position.Y) * step.Y, top, bottom);
        const Premultiplied* upper = picture.Pixels.data() + ptrdiff_t(row.First) * picture.Width;
        const Premultiplied* lower = row.Weight ? upper + picture.Width : upper;

        // Leave out what is transparent at both ends of the row.
        PixelLevel::Extent seen = picture.Rows[size_t(row.First)];
        if (row.Weight) {
            const PixelLevel::Extent next = picture.Rows[size_t(row.First) + 1];
            if (seen.Begin >= seen.End) {
                seen = next;
            } else if (next.Begin < next.End) {
                seen = {std::min(seen.Begin, next.Begin), std::max(seen.End, next.End)};
            }
        }
        if (seen.Begin >= seen.End) continue;
        int begin = 0, end = width;
        const auto isSeen = [&](int i) {
            const int column = taps[size_t(i)].First;
            return column + 1 >= seen.Begin && column < seen.End;
        };
        while (begin < end && !isSeen(begin))
            ++begin;
        while (end > begin && !isSeen(end - 1))
            --end;

        Premultiplied* target = canvas.At(box.Left, y);
        const Pair rowWeight = Pair{} + row.Weight;
        const auto sample = [&](int i) {
            const Tap a = taps[size_t(i)], b = taps[size_t(i) + 1];
            Pair p = Load(upper + a.First), q = Load(upper + b.First);
            p = Blend(p, Load(lower + a.First), rowWeight);
            q = Blend(q, Load(lower + b.First), rowWeight);
            const Pair weight{a.Weight, a.Weight, a.Weight, a.Weight, b.Weight, b.Weight, b.Weight, b.Weight};
            return Blend(__builtin_shufflevector(p, q, 0, 1, 2, 3, 8, 9, 10, 11),
                         __builtin_shufflevector(p, q, 4, 5, 6, 7, 12, 13, 14, 15), weight);
        };
        const auto draw = [&](auto&& source) {
            int i = begin;
            for (; i + 1 < end; i += 2)
                Store(target + i, Over(source(i), Load(target + i)));
            if (i < end) {
                Premultiplied single[2] = {target[i], 0};
                Store(single, Over(source(i), Load(single)));
                target[i] = single[0];
            }
        };
        const Premultiplied* copied = upper + taps[0].First;
        if (plain && row.Weight == 0) {
            if (tinted) {
                draw([&](int i) { return Multiply(Load(copied + i), tint); });
            } else {
                draw([&](int i) { return Load(copied + i); });
            }
        } else if (tinted) {
            draw([&](int i) { return Multiply(sample(i), tint); });
        } else {
            draw(sample);
        }
    }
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

void DrawTurned(const Shape& shape, const Canvas& canvas, const PixelBox& box) {
    const Shape::Corner* c = shape.Corners;
    const Slope u(c, c[0].Texel.X, c[1].Texel.X, c[2].Texel.X);
    const Slope v(c, c[0].Texel.Y, c[1].Texel.Y, c[2].Texel.Y);
    if (!std::isfinite(u.Start) || !std::isfinite(v.Start)) return;  // it has no area
    const auto channel = [&](int shift) {
        const auto at = [&](int i) { return float(c[i].Tint >> shift & 0xff); };
        return Slope(c, at(0), at(1), at(2));
    };
    const std::array<Slope, 4> channels = {channel(0), channel(8), channel(16), channel(24)};
    Pair tint = Both(c[0].Tint);

    for (int y = box.Top; y < box.Bottom; ++y) {
        const float middle = float(y) + 0.5f;
        const auto [left, right] = SpanAt(shape, middle);
        if (left >= right) continue;
        const int begin = std::max(box.Left, FirstPixel(left)), end = std::min(box.Right, FirstPixel(right));
        Premultiplied* target = canvas.At(begin, y);
        for (int x = begin; x < end; ++x, ++target) {
            const float at = float(x) + 0.5f;
            if (!shape.OneTint) {
                for (int i = 0; i < 4; ++i)
                    tint[i] = int16_t(std::clamp(channels[size_t(i)].At(at, middle) + 0.5f, 0.f, 255.f));
            }
            Pair source = tint;
            if (shape.Picture) {
                const PixelLevel& picture = *shape.Picture;
                const Tap column = TapAt(u.At(at, middle), 0, picture.Width);
                const Tap row = TapAt(v.At(at, middle), 0, picture.Height);
                const Premultiplied* upper =
                    picture.Pixels.data() + ptrdiff_t(row.First) * picture.Width + column.First;
                const Pair sides =
                    Blend(Load(upper), Load(row.Weight ? upper + picture.Width : upper), Pair{} + row.Weight);
                const Pair other = __builtin_shufflevector(sides, sides, 4, 5, 6, 7, 4, 5, 6, 7);
                source = Multiply(Blend(sides, other, Pair{} + column.Weight), tint);
            }
            Premultiplied single[2] = {*target, 0};
            Store(single, Over(source, Load(single)));
            *target = single[0];
        }
    }
}

}  // namespace

void Rasterize(const Shape& shape, const Canvas& canvas) {
    const PixelBox box = shape.Bounds.Intersection(canvas.Box);
    if (box.IsEmpty()) return;
    if (!shape.Upright || !shape.OneTint) {
        DrawTurned(shape, canvas, box);
    } else if (shape.Picture) {
        DrawUpright(shape, canvas, box);
    } else {
        Fill(shape, canvas, box);
    }
}

bool Hides(const Shape& shape, const PixelBox& box) {
    return shape.Upright && shape.Corners[0].Tint >> 24 == 255 && shape.Bounds.Intersection(box) == box &&
           (!shape.Picture || shape.Picture->Opaque);
}

}  // namespace engine
