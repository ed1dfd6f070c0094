/*
 * Paints a tile of the screen from front to back, two pixels at a time. A shape is clipped to the
 * tile and to the rows still open, then filled plainly, drawn as an upright picture or drawn as a
 * turned shape. These painters hand DrawRow a function that gives the colours at a column and
 * right of it, and DrawRow lays them under what is there. Pairs whose alpha has reached 255 are
 * struck from the bits in _open, so later shapes skip them. Finish comes last, as anything drawn
 * after it would lie behind the ground.
 */
#include "engine/render/Raster.h"

#include <algorithm>
#include <array>
#include <bit>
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

// Puts a zero byte after each colour byte. On a little-endian processor lanes 0 to 3 are then
// blue, green, red and alpha of the left pixel, and 4 to 7 those of the right one; Under counts on
// alpha in lanes 3 and 7.
Pair Widen(uint64_t pixels) {
    const Bytes bytes = Bytes(Halves{pixels, 0});
    return Pair(
        __builtin_shufflevector(bytes, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
}

// Reads the pixel at the address and the next one, so both must be readable even where only the
// first is used. Copying with memcpy allows a start at an odd pixel, where a 64-bit read would not
// be aligned.
Pair Load(const Premultiplied* pixels) {
    uint64_t both = 0;
    std::memcpy(&both, pixels, sizeof both);
    return Widen(both);
}

uint64_t Narrow(Pair pair) {
    using PairBytes = uint8_t __attribute__((vector_size(8)));
    // Sums can pass 255 when a colour with little alpha adds light, and would wrap round to dark
    // without this limit. Only the upper end is checked, so lanes must not be negative.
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
    // The largest product, 255 * 255 + 128 = 65153, fits 16 bits only without a sign. For 128 *
    // 128 the sum is 16512, and (16512 + 64) >> 8 gives 64.
    const Unsigned product = Unsigned(a) * Unsigned(b) + 128;
    return Pair((product + (product >> 8)) >> 8);
}

// From a to b in 128 steps.
Pair Blend(Pair a, Pair b, Pair weight) {
    // The weight stays below 128, as 255 * 127 = 32385 still fits a signed lane; 256 steps would
    // overflow. From 10 to 20 with weight 64 this gives 10 + (640 >> 7) = 15.
    return a + (((b - a) * weight) >> 7);
}

// What is seen of the source through what is already there.
Pair Under(Pair front, Pair source) {
    // The shuffle spreads each pixel's alpha over its four lanes. Being premultiplied, the front
    // is added whole: with alpha 255 it hides the source, with alpha 0 it only brightens it.
    return front + Multiply(source, 255 - __builtin_shufflevector(front, front, 3, 3, 3, 3, 7, 7, 7, 7));
}

// The first pixel whose middle is not left of the edge: 2 for an edge at 2.5, 3 for one at 2.6. It
// serves for the begin and for the excluded end, so shapes that share an edge neither overlap nor
// leave a gap.
int FirstPixel(float edge) {
    return int(std::ceil(edge - 0.5f));
}

// Where a row or column of the screen falls between two of the picture.
struct Tap {
    int First;       // the second is the next one
    int16_t Weight;  // of the second, out of 128
};

// Texel 3.25 lies at 2.75 counted from the middle of the first texel, which makes 352 steps: First
// is 2 and Weight 96. At the far end the place is clamped to end - 1 with weight 0, so the texel
// beyond adds nothing.
Tap TapAt(float texel, int begin, int end) {
    const float place = std::clamp(texel - 0.5f, float(begin), float(end - 1));
    constexpr float Half = 0.5f;  // rounds what is never negative
    const int steps = int(place * 128 + Half);
    return {steps >> 7, int16_t(steps & 127)};
}

// A value that changes evenly over the screen.
struct Slope {
    float Start, PerX, PerY;

    // From its values at three corners.
    Slope(const Shape::Corner* c, float a, float b, float d) {
        // Solves for the plane through the three values. When the corners lie on one line the area
        // is 0 and Start becomes infinite or not a number, which DrawTurned checks for.
        const Vec2 p = c[1].Position - c[0].Position, q = c[2].Position - c[0].Position;
        const float area = p.X * q.Y - p.Y * q.X;
        PerX = ((b - a) * q.Y - (d - a) * p.Y) / area;
        PerY = ((d - a) * p.X - (b - a) * q.X) / area;
        Start = a - c[0].Position.X * PerX - c[0].Position.Y * PerY;
    }
    float At(float x, float y) const { return Start + x * PerX + y * PerY; }
};

// Where the pixels of a row fall in the picture, in steps of 1/128 between the middles of its first and last.
class Along {
public:
    // Counts in whole numbers with 20 bits after the point, so a step along the row needs no float
    // arithmetic. The shift by 13 leaves 7 bits for the weight, and One / 256 is half of such a
    // step, for rounding.
    Along(const Slope& slope, int begin, float y, int size)
        : _begin(begin),
          _start(int64_t((slope.At(float(begin) + 0.5f, y) - 0.5f) * One + One / 256)),
          _step(int64_t(slope.PerX * One)),
          _last(int64_t(size - 1) * 128) {}

    int At(int x) const { return int(std::clamp((_start + _step * (x - _begin)) >> 13, int64_t(0), _last)); }

private:
    static constexpr float One = 1 << 20;

    int _begin;
    int64_t _start, _step, _last;
};

// Where the middle of a row of pixels lies within the shape.
std::pair<float, float> SpanAt(const Shape& shape, float y) {
    // If no edge crosses the row, left stays greater than right, which the caller takes as empty.
    // One span per row is enough only for convex shapes.
    float left = std::numeric_limits<float>::max(), right = std::numeric_limits<float>::lowest();
    for (uint32_t i = 0; i < shape.Count; ++i) {
        // From top to bottom in any case: neighbours must find the very same edge.
        Vec2 a = shape.Corners[i].Position, b = shape.Corners[(i + 1) % shape.Count].Position;
        if (a.Y > b.Y) std::swap(a, b);
        // The upper end counts and the lower one does not, so a corner shared by two edges is not
        // met twice. Level edges always drop out here, which also keeps the division below from
        // dividing by zero.
        if (y < a.Y || y >= b.Y) continue;
        const float x = a.X + (b.X - a.X) * ((y - a.Y) / (b.Y - a.Y));
        left = std::min(left, x);
        right = std::max(right, x);
    }
    return {left, right};
}

}  // namespace

// The box may be at most MaxWidth by MaxHeight, the room in _open. The pixels must start out
// transparent, because whatever is drawn goes under them. An odd width rounds up: 5 columns make 3
// pairs, the last with a single column.
ScreenTile::ScreenTile(const PixelBox& box, Premultiplied* pixels, int stride)
    : _box(box), _pixels(pixels), _stride(stride), _openRows(box.Bottom - box.Top) {
    const int pairs = (box.Right - box.Left + 1) / 2;
    Open open{};
    for (int i = 0; i < pairs; ++i)
        open[size_t(i / 64)] |= uint64_t(1) << i % 64;
    for (int y = box.Top; y < box.Bottom; ++y) {
        std::fill_n(Row(y), box.Right - box.Left, 0);
        _open[size_t(y - box.Top)] = open;
    }
}

// Expects left < right. A pair that is only touched counts too: columns 3 to 7 of the tile give
// bits 1 to 3.
ScreenTile::Open ScreenTile::PairsOf(int left, int right) const {
    const int first = (left - _box.Left) / 2, last = (right - 1 - _box.Left) / 2;
    Open pairs{};
    for (int word = first / 64; word <= last / 64; ++word) {
        pairs[size_t(word)] = ~uint64_t(0);
        if (word == first / 64) pairs[size_t(word)] &= ~uint64_t(0) << first % 64;
        if (word == last / 64) pairs[size_t(word)] &= ~uint64_t(0) >> (63 - last % 64);
    }
    return pairs;
}

template <class Source>
void ScreenTile::DrawRow(int y, int left, int right, Source&& source) {
    int begin = left - _box.Left, end = right - _box.Left;
    if (begin >= end) return;
    // A pair starts at an even column of the tile, so odd ends are drawn singly. This also keeps
    // the last column of an odd tile from being written as a pair, past the box.
    if (begin % 2) DrawPixel(y, begin++, source);
    if (begin < end && end % 2) DrawPixel(y, --end, source);
    if (begin >= end) return;

    Premultiplied* const row = Row(y);
    Open& open = _open[size_t(y - _box.Top)];
    const int first = begin / 2, last = end / 2 - 1;
    for (int word = first / 64; word <= last / 64; ++word) {
        uint64_t pairs = open[size_t(word)];
        if (word == first / 64) pairs &= ~uint64_t(0) << first % 64;
        if (word == last / 64) pairs &= ~uint64_t(0) >> (63 - last % 64);
        uint64_t covered = 0;
        // Each round takes the lowest open bit and then clears it, so covered pairs cost nothing.
        // The bits come from a copy; the tile's own are changed once per word, by Cover.
        for (; pairs; pairs &= pairs - 1) {
            const int pair = std::countr_zero(pairs);
            const int x = (word * 64 + pair) * 2;
            Pair color = source(x + _box.Left);
            uint64_t front = 0;
            std::memcpy(&front, row + x, sizeof front);
            if (front) color = Under(Widen(front), color);
            front = Narrow(color);
            std::memcpy(row + x, &front, sizeof front);
            covered |= uint64_t((front & PairAlpha) == PairAlpha) << pair;
        }
        if (covered) Cover(y, word, covered);
    }
}

// Must be given at least one pair that is still open. On a row that is already closed it would
// count _openRows down again, and IsCovered would end the drawing too early.
void ScreenTile::Cover(int y, int word, uint64_t pairs) {
    Open& open = _open[size_t(y - _box.Top)];
    open[size_t(word)] &= ~pairs;
    if (open == Open{}) --_openRows;
}

template <class Source>
void ScreenTile::DrawPixel(int y, int column, Source&& source) {
    Premultiplied* const row = Row(y);
    if (row[column] >> 24 == 255) return;
    // The source gives two pixels, and the cast keeps the left one. The source is therefore also
    // asked about a column beyond the end of the span.
    row[column] = Premultiplied(Narrow(Under(Widen(row[column]), source(column + _box.Left))));
    const int neighbour = column ^ 1;
    if (row[column] >> 24 != 255) return;
    // The pair is closed only when both halves are opaque. In an odd tile the last column has no
    // neighbour, and its own alpha decides.
    if (neighbour < _box.Right - _box.Left && row[neighbour] >> 24 != 255) return;
    Cover(y, column / 128, uint64_t(1) << column / 2 % 64);
}

void ScreenTile::Finish(Premultiplied ground) {
    const Pair color = Both(ground);
    for (int y = _box.Top; y < _box.Bottom && !IsCovered(); ++y)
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

    // The shape's part of the picture: what lies beside it must not be mixed in.
    const auto first = [](float a, float b) { return int(std::floor(std::min(a, b) + 0.01f)); };
    // The hundredth absorbs rounding errors in the texels: an end at 8.004 stays 8 and doesn't let
    // in a ninth column.
    const auto last = [](float a, float b, int end) {
        return std::min(end, int(std::ceil(std::max(a, b) - 0.01f)));
    };
    const int left = first(from.Texel.X, to.Texel.X), top = first(from.Texel.Y, to.Texel.Y);
    const int right = std::max(left + 1, last(from.Texel.X, to.Texel.X, picture.Width));
    const int bottom = std::max(top + 1, last(from.Texel.Y, to.Texel.Y, picture.Height));

    // For every column of the box and the one beyond: where it falls, and the weight for all four channels.
    std::array<int, MaxWidth + 1> columns;
    std::array<uint64_t, MaxWidth + 1> weights;
    const int width = box.Right - box.Left;
    const float start = from.Texel.X + (float(box.Left) + 0.5f - from.Position.X) * step.X;
    // With no step all columns show the same place. The huge factor then sends the limits below to
    // the ends of the box, so the row is drawn whole or not at all.
    const float perTexel = step.X != 0 ? 1 / step.X : 1e9f;
    bool plain = true;  // pixels are copied as they are
    for (int i = 0; i <= width; ++i) {
        const Tap tap = TapAt(start + float(i) * step.X, left, right);
        columns[size_t(i)] = tap.First;
        weights[size_t(i)] = uint64_t(tap.Weight) * 0x0001000100010001;
    }
    // Holds at a scale of one, not mirrored and on whole texels. The rows must fall on whole
    // texels as well, which is tested for each row further down.
    for (int i = 0; i < width && plain; ++i)
        plain = weights[size_t(i)] == 0 && columns[size_t(i)] == columns[0] + i;
    const Pair tint = Both(shape.Corners[0].Tint);
    const bool tinted = shape.Corners[0].Tint != 0xffffffff;

    const Open pairs = PairsOf(box.Left, box.Right);
    for (int y = box.Top; y < box.Bottom; ++y) {
        if (!IsOpen(y, pairs)) continue;
        const Tap row = TapAt(from.Texel.Y + (float(y) + 0.5f - from.Position.Y) * step.Y, top, bottom);
        const Premultiplied* upper = picture.Pixels.data() + ptrdiff_t(row.First) * picture.Width;
        const Premultiplied* lower = row.Weight ? upper + picture.Width : upper;

        // Leave out what is transparent at both ends of the row.
        PixelLevel::Extent seen = picture.Rows[size_t(row.First)];
        if (row.Weight) seen = seen.Union(picture.Rows[size_t(row.First) + 1]);
        if (seen.Begin >= seen.End) continue;
        // Turns texels back into columns of the box. Smoothing carries a texel half a texel
        // further, hence the 0.5. With start 0.5 and step 1, visible columns 4 to 9 give begin 3
        // and end 11. In a mirrored picture the two limits come out swapped.
        float first = (float(seen.Begin) - 0.5f - start) * perTexel;
        float last = (float(seen.End) + 0.5f - start) * perTexel;
        if (first > last) std::swap(first, last);
        int begin = int(std::clamp(first, 0.f, float(width))),
            end = int(std::clamp(last + 1, 0.f, float(width)));
        // Whole pairs are quicker, and one more pixel at either end is transparent anyway.
        if (begin > 0 && (begin + box.Left - _box.Left) % 2) --begin;
        if (end < width && (end + box.Left - _box.Left) % 2) ++end;

        const Pair rowWeight = Pair{} + row.Weight;
        // Captures copies, which the compiler can hold in registers.
        const auto smoothed = [=, origin = box.Left, columns = columns.data(),
                               weights = weights.data()](int x) {
            const int i = x - origin, a = columns[i], b = columns[i + 1];
            // First the rows are blended: p has the two texels for the left pixel, q those for the
            // right one. The shuffles then gather the left texels of both and the right texels of
            // both, so one more Blend finishes the two pixels.
            const Pair p = Blend(Load(upper + a), Load(lower + a), rowWeight);
            const Pair q = Blend(Load(upper + b), Load(lower + b), rowWeight);
            return Blend(__builtin_shufflevector(p, q, 0, 1, 2, 3, 8, 9, 10, 11),
                         __builtin_shufflevector(p, q, 4, 5, 6, 7, 12, 13, 14, 15),
                         Pair(Halves{weights[i], weights[i + 1]}));
        };
        const Premultiplied* copied = upper + columns[0];
        const auto draw = [&](auto&& source) {
            if (tinted) {
                DrawRow(y, box.Left + begin, box.Left + end,
                        [=](int x) { return Multiply(source(x), tint); });
            } else {
                DrawRow(y, box.Left + begin, box.Left + end, source);
            }
        };
        if (plain && row.Weight == 0) {
            draw([=, origin = box.Left](int x) { return Load(copied + (x - origin)); });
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
    // In the order of the lanes, from blue to alpha, so that tintAt can fill lane i from channel i
    // % 4.
    const std::array<Slope, 4> channels = {channel(0), channel(8), channel(16), channel(24)};

    for (int y = box.Top; y < box.Bottom; ++y) {
        const float middle = float(y) + 0.5f;
        const auto [left, right] = SpanAt(shape, middle);
        if (left >= right) continue;
        // A sliver between two pixel middles gives begin == end, and DrawRow then draws nothing.
        const int begin = std::max(box.Left, FirstPixel(left)), end = std::min(box.Right, FirstPixel(right));
        const auto draw = [&](auto&& source) { DrawRow(y, begin, end, source); };

        const auto tintAt = [&](int x) {
            Pair color;
            for (int i = 0; i < 8; ++i) {
                const int column = x + i / 4;
                const float at = float(column) + 0.5f;
                // The right pixel may lie outside the shape, where the slopes run on past the
                // corners' values; without the limits it could leave the range of a byte.
                color[i] = int16_t(std::clamp(channels[size_t(i % 4)].At(at, middle) + 0.5f, 0.f, 255.f));
            }
            return color;
        };
        if (!shape.Picture) {
            draw(tintAt);
            continue;
        }
        const PixelLevel& picture = *shape.Picture;
        const Along column(u, begin, middle, picture.Width), row(v, begin, middle, picture.Height);
        const auto sides = [&](int x) {
            const int place = row.At(x);
            // A place is a texel in its upper bits and a weight in the lower seven: 352 is texel 2
            // with weight 96. The row below is read only if it has a weight, so the last row never
            // reaches past the picture.
            const Premultiplied* upper =
                picture.Pixels.data() + ptrdiff_t(place >> 7) * picture.Width + (column.At(x) >> 7);
            return Blend(Load(upper), Load(place & 127 ? upper + picture.Width : upper),
                         Pair{} + int16_t(place & 127));
        };
        const auto sample = [&](int x) {
            const Pair p = sides(x), q = sides(x + 1);
            const auto weight = [&](int at) { return uint64_t(column.At(at) & 127) * 0x0001000100010001; };
            return Blend(__builtin_shufflevector(p, q, 0, 1, 2, 3, 8, 9, 10, 11),
                         __builtin_shufflevector(p, q, 4, 5, 6, 7, 12, 13, 14, 15),
                         Pair(Halves{weight(x), weight(x + 1)}));
        };
        if (!shape.OneTint) {
            draw([&](int x) { return Multiply(sample(x), tintAt(x)); });
        } else if (c[0].Tint != 0xffffffff) {
            draw([&, tint = Both(c[0].Tint)](int x) { return Multiply(sample(x), tint); });
        } else {
            draw(sample);
        }
    }
}

// Trims covered rows at the top and bottom, so a hidden shape costs only these tests. Covered rows
// in between remain in the box and are skipped by the painters or by DrawRow.
void ScreenTile::DrawBehind(const Shape& shape) {
    PixelBox box = shape.Bounds.Intersection(_box);
    if (box.IsEmpty()) return;
    const Open pairs = PairsOf(box.Left, box.Right);
    while (box.Top < box.Bottom && !IsOpen(box.Top, pairs))
        ++box.Top;
    while (box.Top < box.Bottom && !IsOpen(box.Bottom - 1, pairs))
        --box.Bottom;
    if (box.IsEmpty()) return;
    // An upright shape whose corners differ in tint goes this way too, since the quicker painters
    // use the tint of the first corner alone.
    if (!shape.Upright || !shape.OneTint) {
        DrawTurned(shape, box);
    } else if (shape.Picture) {
        DrawUpright(shape, box);
    } else {
        Fill(shape, box);
    }
}

// The layer was put together on its own, so its shapes fade as one and don't show through each
// other. Its box must lie within this tile. As colours are premultiplied, alpha scales all four
// channels alike: opaque white at 128 becomes 128 in each.
void ScreenTile::DrawBehind(const ScreenTile& layer, uint8_t alpha) {
    const PixelBox& box = layer._box;
    const Pair tint = Pair{} + alpha;
    for (int y = box.Top; y < box.Bottom; ++y) {
        DrawRow(y, box.Left, box.Right,
                [=, row = layer.Row(y)](int x) { return Multiply(Load(row + (x - box.Left)), tint); });
    }
}

}  // namespace engine
