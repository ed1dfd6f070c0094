/*
 * Finishes a drawing in place: it lights the edges, shades the whole as one round body and puts an
 * outline and a shadow behind it, or it just blurs. Apply copies the alpha once, and its passes
 * share that copy as the silhouette while they rewrite the pixels in turn. The lighting passes
 * keep each pixel's alpha, so the copy still fits when Surround, which adds coverage, runs last.
 * Blurs and distances are worked out on float planes, one value per pixel in row order.
 */
#include "content/builder/Effects.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

namespace art {

namespace {

using Plane = std::vector<float>;

constexpr Vec2 ToLight{-0.6f, -0.8f};
constexpr Color LightTint = Rgb(0xfffbe2);

float Channel(uint32_t pixel, int shift) {
    return float(pixel >> shift & 255) / 255;
}

// Takes colours already multiplied by alpha. Adding 0.5 rounds to the nearest step: 0.5 becomes
// 127.5 + 0.5 = 128.
uint32_t Pack(float r, float g, float b, float a) {
    const auto byte = [](float v) { return uint32_t(std::clamp(v, 0.f, 1.f) * 255 + 0.5f); };
    return byte(a) << 24 | byte(r) << 16 | byte(g) << 8 | byte(b);
}

Plane Take(Pixels pixels, int shift) {
    Plane plane(size_t(pixels.Width) * size_t(pixels.Height));
    for (size_t i = 0; i < plane.size(); i++)
        plane[i] = Channel(pixels.Data[i], shift);
    return plane;
}

// Beyond the border the plane goes on with its last values: a gap would show as a line.
float At(const Plane& plane, Pixels pixels, int x, int y) {
    return plane[size_t(std::clamp(y, 0, pixels.Height - 1)) * size_t(pixels.Width) +
                 size_t(std::clamp(x, 0, pixels.Width - 1))];
}

// The running mean of every row, or of every column, over 2 * reach + 1 values.
void SmearRows(const Plane& from, Plane& to, int width, int height, int reach) {
    // The margins stay 0, as only the middle is overwritten for each row, so what lies beyond the
    // border counts as empty here, unlike in At.
    std::vector<float> padded(size_t(width + 2 * reach + 1));
    const float share = 1 / float(2 * reach + 1);
    for (int y = 0; y < height; y++) {
        const float* row = &from[size_t(y) * size_t(width)];
        std::copy(row, row + width, padded.begin() + reach);
        float* out = &to[size_t(y) * size_t(width)];
        float sum = 0;
        // Starts with all but the last value of the first window. With reach 1, x = 0 adds
        // padded[2], writes the mean of columns -1, 0 and 1, then drops padded[0].
        for (int i = 0; i < 2 * reach; i++)
            sum += padded[size_t(i)];
        for (int x = 0; x < width; x++) {
            sum += padded[size_t(x + 2 * reach)];
            out[x] = sum * share;
            sum -= padded[size_t(x)];
        }
    }
}

void SmearColumns(const Plane& from, Plane& to, int width, int height, int reach) {
    // All columns at once, since memory lies in rows.
    std::vector<float> sums(size_t(width), 0.f);
    const float share = 1 / float(2 * reach + 1);
    const auto add = [&](int y, float sign) {
        if (y < 0 || y >= height) return;
        const float* row = &from[size_t(y) * size_t(width)];
        for (size_t x = 0; x < sums.size(); x++)
            sums[x] += row[x] * sign;
    };
    for (int y = 0; y < reach; y++)
        add(y, 1);
    for (int y = 0; y < height; y++) {
        add(y + reach, 1);
        float* out = &to[size_t(y) * size_t(width)];
        for (size_t x = 0; x < sums.size(); x++)
            out[x] = sums[x] * share;
        // The leaving row is read from `from` after `to` has been written there, so the two must
        // be different planes.
        add(y - reach, -1);
    }
}

// Three running means come close to a true bell curve.
void BlurPlane(Plane& plane, int width, int height, float radius) {
    // Radius 5 gives reach 3, a window of 7 values; radius 0.8 gives reach 0 and leaves the plane
    // as it was.
    const int reach = int(std::lround(radius / 1.7f));
    if (reach <= 0) return;
    Plane other(plane.size());
    for (int pass = 0; pass < 3; pass++) {
        SmearRows(plane, other, width, height, reach);
        SmearColumns(other, plane, width, height, reach);
    }
}

// Squared distance to the nearest seed along one line, by the lower envelope of parabolas.
void DistanceLine(float* values, int count, int step, std::vector<float>& f, std::vector<int>& v,
                  std::vector<float>& z) {
    // f keeps the old values, as the last loop overwrites them while it still needs them. Parabola
    // v[k] is the lowest from z[k] to z[k + 1]. The count must be at least 1; step is 1 for a row
    // and the width for a column.
    f.resize(size_t(count));
    v.resize(size_t(count));
    z.resize(size_t(count) + 1);
    for (int q = 0; q < count; q++)
        f[size_t(q)] = values[std::ptrdiff_t(q) * step];
    int k = 0;
    v[0] = 0;
    z[0] = -1e20f;
    z[1] = 1e20f;
    for (int q = 1; q < count; q++) {
        float s;
        do {
            const int r = v[size_t(k)];
            // Where the parabolas of q and r cross: value 0 at both 0 and 4 gives 16 / 8 = 2. If
            // that is not past the start of r's stretch, r is nowhere the lowest and is dropped.
            s = (f[size_t(q)] - f[size_t(r)] + float(q) * float(q) - float(r) * float(r)) /
                float(2 * (q - r));
        } while (s <= z[size_t(k)] && --k > -1);
        k++;
        v[size_t(k)] = q;
        z[size_t(k)] = s;
        z[size_t(k) + 1] = 1e20f;
    }
    // Both q and the stretches ascend, so k only moves forward.
    k = 0;
    for (int q = 0; q < count; q++) {
        while (z[size_t(k) + 1] < float(q))
            k++;
        const int r = v[size_t(k)];
        values[std::ptrdiff_t(q) * step] = float((q - r) * (q - r)) + f[size_t(r)];
    }
}

// How far every pixel is from what is drawn, in pixels; half covered edge pixels count in part.
Plane DistanceFrom(const Plane& alpha, int width, int height) {
    Plane distance(alpha.size());
    for (size_t i = 0; i < alpha.size(); i++) {
        const float gap = std::max(0.f, 0.5f - alpha[i]);
        distance[i] = alpha[i] < 0.7f ? 1e10f : gap * gap;  // a mere glow has no outline
    }
    std::vector<float> f, z;
    std::vector<int> v;
    // Squares add up, so the rows can build on the columns: 4 down gives 16, 3 across makes it 25,
    // and the root, taken after both, is 5. Without any seed the distance stays near 1e5, too far
    // for an outline.
    for (int x = 0; x < width; x++)
        DistanceLine(&distance[size_t(x)], height, width, f, v, z);
    for (int y = 0; y < height; y++)
        DistanceLine(&distance[size_t(y) * size_t(width)], width, 1, f, v, z);
    for (float& d : distance)
        d = std::sqrt(d);
    return distance;
}

void LightEdges(const Finish& finish, Pixels pixels, const Plane& alpha, float scale) {
    const int width = pixels.Width, height = pixels.Height;
    // The blurred silhouette falls off across its edge, and comparing it at two points along the
    // light tells which way the edge faces.
    Plane soft = alpha;
    BlurPlane(soft, width, height, finish.Round * scale);
    const int dx = int(std::lround(ToLight.X * finish.Round * scale * 0.7f));
    const int dy = int(std::lround(ToLight.Y * finish.Round * scale * 0.7f));
    for (int y = 0; y < height; y++) {
        uint32_t* row = pixels.Row(y);
        for (int x = 0; x < width; x++) {
            const float a = Channel(row[x], 24);
            if (a == 0) continue;
            // Above 0 at edges that face the light, as nothing lies beyond them, and below 0 at the others.
            const float slope = At(soft, pixels, x - dx, y - dy) - At(soft, pixels, x + dx, y + dy);
            float r = Channel(row[x], 16), g = Channel(row[x], 8), b = Channel(row[x], 0);
            if (slope > 0) {
                const float k = std::min(slope * finish.Light, 1.f);
                r += (LightTint.R * a - r) * k;
                g += (LightTint.G * a - g) * k;
                b += (LightTint.B * a - b) * k;
            } else {
                const float k = std::min(-slope * finish.Shade * 1.6f, 1.f);
                // Darker gets the plain colour, so alpha is divided out first and multiplied in
                // again after.
                const Color shade = Darker({r / a, g / a, b / a}, k);
                r = shade.R * a;
                g = shade.G * a;
                b = shade.B * a;
            }
            row[x] = Pack(r, g, b, a);
        }
    }
}

// Lights and shades the whole drawing as one body that is as round as its silhouette is wide.
void LightBody(float sun, Pixels pixels, const Plane& alpha) {
    const int width = pixels.Width, height = pixels.Height;
    Plane body(alpha.size());
    double mass = 0, atX = 0, atY = 0, squares = 0;
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            const size_t i = size_t(y) * size_t(width) + size_t(x);
            body[i] = std::clamp(alpha[i] * 2.5f - 1.25f, 0.f, 1.f);  // a mere glow has no body
            mass += body[i];
            atX += body[i] * float(x);
            atY += body[i] * float(y);
            squares += body[i] * float(x * x + y * y);
        }
    // Less than one full pixel has no useful middle, and an empty picture would divide by 0.
    if (mass < 1) return;
    const Vec2 middle{float(atX / mass), float(atY / mass)};
    // The spread of the body around its middle: a full disc of radius 100 gives about 71 + 1. The
    // 1 keeps the divisor below above 0.
    const float size = std::sqrt(float(squares / mass) - middle.X * middle.X - middle.Y * middle.Y) + 1;
    BlurPlane(body, width, height, size * 0.3f);
    const int dx = int(std::lround(ToLight.X * size * 0.3f)), dy = int(std::lround(ToLight.Y * size * 0.3f));
    for (int y = 0; y < height; y++) {
        uint32_t* row = pixels.Row(y);
        for (int x = 0; x < width; x++) {
            const float a = Channel(row[x], 24);
            if (a == 0) continue;
            const Vec2 from = (Vec2{float(x), float(y)} - middle) / size;
            // The first part follows the bulges of the shape; the second depends on the place
            // alone and still grades wide inner areas where the blurred body is flat.
            const float slope = 0.8f * (At(body, pixels, x - dx, y - dy) - At(body, pixels, x + dx, y + dy)) +
                                0.3f * (from.X * ToLight.X + from.Y * ToLight.Y);
            const float k = std::clamp(slope, -1.f, 1.f) * sun;
            Color c{Channel(row[x], 16) / a, Channel(row[x], 8) / a, Channel(row[x], 0) / a};
            // Light and shade keep a colour as rich as it is, and light keeps white white.
            if (k > 0) {
                const float top = std::max({c.R, c.G, c.B});
                // The brighter the value, the smaller the gain: with k = 1 white keeps its value,
                // while a grey of 0.5 becomes 0.75.
                const auto lit = [&](float v) { return v * (1 + k * (1 - (v + top) / 2)); };
                c = {lit(c.R), lit(c.G), lit(c.B)};
            } else {
                c = Darker(c, -k * 0.36f);
            }
            row[x] = Pack(c.R * a, c.G * a, c.B * a, a);
        }
    }
}

// Puts the outline and the shadow behind what is there.
void Surround(const Finish& finish, Pixels pixels, const Plane& alpha, float scale) {
    const int width = pixels.Width, height = pixels.Height;
    const float ink = finish.Ink * scale;
    const size_t count = alpha.size();
    Plane outline(count), shadow;
    Plane red, green, blue, weight;
    const bool tinted = finish.InkColor.A == 0;
    if (ink > 0) {
        const Plane distance = DistanceFrom(alpha, width, height);
        // With ink 3 the outline is full up to distance 2.5, half at 3 and gone at 3.5, which
        // smooths its outer rim.
        for (size_t i = 0; i < count; i++)
            outline[i] = std::clamp(ink + 0.5f - distance[i], 0.f, 1.f);
        if (tinted) {
            red = Take(pixels, 16);
            green = Take(pixels, 8);
            blue = Take(pixels, 0);
            // The colours are multiplied by alpha, so dividing them by the equally blurred alpha
            // gives the mean colour of the drawn pixels nearby.
            weight = alpha;
            for (Plane* plane : {&red, &green, &blue, &weight})
                BlurPlane(*plane, width, height, ink * 1.6f + 2);
        }
    }
    if (finish.Shadow > 0) {
        shadow.assign(count, 0);
        const int dx = int(std::lround(finish.ShadowAt.X * scale)),
                  dy = int(std::lround(finish.ShadowAt.Y * scale));
        // The bounds keep both the pixel and its source inside: dy = 5 starts at row 5, dy = -5
        // stops 5 rows early.
        for (int y = std::max(0, dy); y < std::min(height, height + dy); y++)
            for (int x = std::max(0, dx); x < std::min(width, width + dx); x++) {
                const size_t from = size_t(y - dy) * size_t(width) + size_t(x - dx);
                shadow[size_t(y) * size_t(width) + size_t(x)] = std::max(alpha[from], outline[from]);
            }
        BlurPlane(shadow, width, height, finish.ShadowBlur * scale);
    }
    for (size_t i = 0; i < count; i++) {
        const uint32_t pixel = pixels.Data[i];
        const float a = Channel(pixel, 24);
        if (a == 1) continue;
        float r = Channel(pixel, 16), g = Channel(pixel, 8), b = Channel(pixel, 0), covered = a;
        // Fills only what is still open: with 0.6 covered, amount 0.5 adds 0.2. So the order of
        // calls counts, and the outline, put in first, hides the shadow.
        const auto behind = [&](Color c, float amount) {
            const float k = amount * (1 - covered);
            r += c.R * k;
            g += c.G * k;
            b += c.B * k;
            covered += k;
        };
        if (outline[i] > 0) {
            Color color = finish.InkColor;
            if (tinted) {
                const float w = std::max(weight[i], 0.001f);
                color =
                    Mix(Darker(Darker({red[i] / w, green[i] / w, blue[i] / w}, 1), 0.3f), palette::Ink, 0.2f);
            }
            behind(color, outline[i]);
        }
        if (!shadow.empty()) behind(Rgb(0x2a2050), shadow[i] * finish.Shadow);
        pixels.Data[i] = Pack(r, g, b, covered);
    }
}

}  // namespace

float Finish::Reach() const {
    // With a shadow at the default offset and blur, ink 3 needs 3 + 5 + 10 + 2 = 20. Three blur
    // passes of reach 3 spread 9 pixels, which the doubled blur covers.
    const float shadow =
        Shadow > 0 ? std::max(std::abs(ShadowAt.X), std::abs(ShadowAt.Y)) + ShadowBlur * 2 : 0;
    return std::max(Ink + shadow, Round * 0.7f) + 2;
}

void Apply(const Finish& finish, Pixels pixels, float scale) {
    const Plane alpha = Take(pixels, 24);
    if (finish.Round > 0) LightEdges(finish, pixels, alpha, scale);
    if (finish.Sun > 0) LightBody(finish.Sun, pixels, alpha);
    if (finish.Ink > 0 || finish.Shadow > 0) Surround(finish, pixels, alpha, scale);
}

// Alpha is blurred like the colours, which are multiplied by it, so empty pixels do not darken the
// edges.
void Blur(Pixels pixels, float radius) {
    Plane planes[4];
    for (int i = 0; i < 4; i++) {
        planes[i] = Take(pixels, i * 8);
        BlurPlane(planes[i], pixels.Width, pixels.Height, radius);
    }
    for (size_t i = 0; i < planes[0].size(); i++)
        pixels.Data[i] = Pack(planes[2][i], planes[1][i], planes[0][i], planes[3][i]);
}

}  // namespace art
