/*
 * Paints materials and small objects as layers of simple shapes on a canvas. Where pieces vary in
 * size, place or colour, the draws come from a Dice made from a seed, so adding, removing or
 * moving a draw changes what comes after it. The wall and roof painters clip to their area and lay
 * a ground first, then set their pieces on it. Later fills cover earlier ones, which makes the
 * order of drawing the order in depth.
 */
#include "content/builder/Materials.h"

#include <algorithm>
#include <cmath>

#include "content/builder/Noise.h"

namespace art {

namespace {

// The same colour, a little lighter or darker.
Color Vary(Color color, Dice& dice, float by) {
    // The dark side goes further: with by = 0.2, a draw of -0.2 darkens by 0.26, while 0.2
    // lightens by 0.2.
    const float t = dice.Between(-by, by);
    return t > 0 ? Lighter(color, t) : Darker(color, -t * 1.3f);
}

}  // namespace

void Planks(Canvas& canvas, const Rect& area, Color color, int seed, float width, bool upright) {
    Dice dice(seed);
    canvas.Clip(Box(area), [&] {
        canvas.Fill(Box(area), Darker(color, 0.6f));
        const float across = upright ? area.Width : area.Height, along = upright ? area.Height : area.Width;
        // Whole planks only: 100 across at width 30 rounds to 3 planks of 33.3. The lower limit of
        // 1 keeps a narrow area from dividing by 0.
        const float step = across / std::max(1.f, std::round(across / width));
        const auto place = [&](float a, float b, float length, float thick) {
            return upright ? Rect{area.X + b, area.Y + a, thick, length}
                           : Rect{area.X + a, area.Y + b, length, thick};
        };
        // The 0.1 stops rounding errors in b from starting one more plank at the end.
        for (float b = 0; b < across - 0.1f; b += step) {
            // Each row starts up to 90 before the area, so the joints do not line up; the clip
            // cuts what sticks out.
            float a = -dice.Between(0, 90);
            while (a < along) {
                const float length = dice.Between(90, 190);
                const Color body = Vary(color, dice, 0.13f);
                // 0.6 is left free on each side, so the dark ground shows as a gap of 1.2 between
                // planks.
                canvas.Fill(Box(place(a, b + 0.6f, length - 1.2f, step - 1.2f), 1.5f),
                            {Lighter(body, 0.1f), Darker(body, 0.12f)});
                canvas.Fill(Box(place(a + 1, b + 1, length - 3, 1.6f)), Lighter(body, 0.35f).WithAlpha(0.6f));
                // Two streaks of grain. One may run past the end, as 54 + 40 is more than a length
                // of 90, but the next plank is painted over it.
                for (int i = 0; i < 2; i++) {
                    const float from = a + dice.Between(6, length * 0.6f);
                    canvas.Fill(
                        Box(place(from, b + dice.Between(0.3f, 0.8f) * step, dice.Between(12, 40), 1.1f)),
                        Darker(body, 0.4f).WithAlpha(0.6f));
                }
                a += length;
            }
        }
    });
}

void Masonry(Canvas& canvas, const Rect& area, Color color, int seed, float height) {
    Dice dice(seed);
    canvas.Clip(Box(area), [&] {
        canvas.Fill(Box(area), Darker(color, 0.5f));
        const float step = area.Height / std::max(1.f, std::round(area.Height / height));
        for (float y = area.Y; y < area.Top() - 0.1f; y += step) {
            float x = area.X - dice.Between(0, height);
            while (x < area.Right()) {
                // Stones are sized by the asked height, not by the fitted step: 20 gives widths
                // from 22 to 42.
                const float width = dice.Between(1.1f, 2.1f) * height;
                const Color body = Vary(color, dice, 0.16f);
                const Rect stone{x + 1, y + 1, width - 2, step - 2};
                canvas.Fill(Box(stone, step * 0.3f), {Lighter(body, 0.16f), Darker(body, 0.18f)});
                canvas.Fill(Box({stone.X + 3, stone.Y + 1, stone.Width - 7, 2}, 1), Rgb(0xffffff, 0.3f));
                x += width;
            }
        }
    });
}

void Plaster(Canvas& canvas, const Rect& area, Color color, int seed) {
    Dice dice(seed);
    canvas.Clip(Box(area), [&] {
        canvas.Fill(Box(area), {Lighter(color, 0.12f), Darker(color, 0.1f)});
        // One stain for every 900 square units: 300 by 150 gets 50, and less than 900 gets none.
        for (int i = 0; i < int(area.Width * area.Height / 900); i++) {
            const Vec2 at{area.X + dice.Between(0, area.Width), area.Y + dice.Between(0, area.Height)};
            canvas.Fill(Oval(at, {dice.Between(4, 13), dice.Between(1.5f, 4)}),
                        Vary(color, dice, 0.25f).WithAlpha(0.35f));
        }
    });
}

void RoofTiles(Canvas& canvas, const Rect& area, Color color, int seed, float size) {
    Dice dice(seed);
    canvas.Clip(Box(area), [&] {
        canvas.Fill(Box(area), Darker(color, 0.5f));
        const float step = area.Width / std::max(1.f, std::round(area.Width / size));
        // Rows lie closer than tiles are wide: size 20 and height 100 give 100 / 14.4, so 7 rows.
        // At least 1 keeps rise finite.
        const int rows = std::max(1, int(std::round(area.Height / (size * 0.72f))));
        const float rise = area.Height / float(rows);
        // From the eaves up: each row lies on the one below it.
        for (int row = rows; row >= 0; row--) {
            const float y = area.Y + float(row) * rise;
            // Odd rows start half a tile earlier, so the joints fall on the middle of the tiles
            // below.
            for (float x = area.X - (row % 2 ? step / 2 : 0); x < area.Right(); x += step) {
                const Color body = Vary(color, dice, 0.14f);
                // A tile is 2.1 rises long, but the row above covers its upper half. The lowest
                // row hangs past the area and shows only between the rounded ends above it.
                const Rect tile{x + 0.5f, y - rise * 1.1f, step - 1, rise * 2.1f};
                // The same shape 2.5 lower is the shadow on the row below; it has to come before
                // the tile, which covers the rest of it.
                canvas.Fill(Box({tile.X, tile.Y + 2.5f, tile.Width, tile.Height}, step * 0.46f),
                            Darker(color, 0.7f));
                canvas.Fill(Box(tile, step * 0.46f),
                            {{{0, Darker(body, 0.2f)}, {0.5f, body}, {1, Lighter(body, 0.3f)}}});
            }
        }
    });
}

void Thatch(Canvas& canvas, const Rect& area, Color color, int seed) {
    Dice dice(seed);
    canvas.Clip(Box(area), [&] {
        canvas.Fill(Box(area), {Lighter(color, 0.1f), Darker(color, 0.2f)});
        const int rows = std::max(2, int(area.Height / 34));
        const float rise = area.Height / float(rows);
        // From the bottom up, so that each row's strands hang over the tops of those below.
        for (int row = rows - 1; row >= 0; row--) {
            const float bottom = area.Y + float(row + 1) * rise;
            canvas.Fill(Box({area.X, bottom - 4, area.Width, 9}), Darker(color, 0.55f).WithAlpha(0.5f));
            // Strands start 4 outside the area, since their upper ends lean by up to 3 and could
            // leave the sides bare.
            for (float x = area.X - 4; x < area.Right() + 4; x += 3.2f) {
                const Color body = Vary(color, dice, 0.28f);
                const float y = bottom + dice.Between(-5, 4);
                canvas.Stroke(Shape().Move({x + dice.Between(-3, 3), y - rise - 6}).Line({x, y}), body,
                              dice.Between(2, 3.8f));
            }
        }
    });
}

// Nothing is clipped here: only the middles are kept to the area, so specks near its edge stick
// out.
void Speckle(Canvas& canvas, const Rect& area, Color color, int seed, int count, float size) {
    Dice dice(seed);
    for (int i = 0; i < count; i++) {
        const Vec2 at{area.X + dice.Between(0, area.Width), area.Y + dice.Between(0, area.Height)};
        const float r = size * dice.Between(0.5f, 1.3f);
        canvas.Fill(Oval(at, {r * 1.4f, r}),
                    Vary(color, dice, 0.2f).WithAlpha(color.A * dice.Between(0.4f, 1)));
    }
}

void Door(Canvas& canvas, Vec2 foot, Vec2 size, Color color) {
    // Grows to the sides and the top while the feet stay on the ground. With a width of 40 and no
    // growth, the straight sides end 14 below the top, where the curve begins.
    const auto arch = [&](float grow) {
        const float w = size.X / 2 + grow, top = foot.Y - size.Y - grow;
        return Shape()
            .Move({foot.X - w, foot.Y})
            .Line({foot.X - w, top + w * 0.7f})
            .Curve({foot.X - w, top - w * 0.1f}, {foot.X + w, top - w * 0.1f}, {foot.X + w, top + w * 0.7f})
            .Line({foot.X + w, foot.Y})
            .Close();
    };
    canvas.Fill(arch(7), Rgb(0x7d4c30));
    canvas.Fill(arch(5.5f), {Rgb(0xf6dcae), Rgb(0xcf9f68)});
    canvas.Clip(arch(0), [&] {
        // The seed comes from the place, so doors at the same whole x get the same draws; a
        // quarter of the width makes four planks.
        Planks(canvas, {foot.X - size.X / 2, foot.Y - size.Y, size.X, size.Y}, color, int(foot.X), size.X / 4,
               true);
        canvas.Fill(Box({foot.X - size.X / 2, foot.Y - size.Y, size.X, 7}), Rgb(0x2a1a3a, 0.35f));
    });
    canvas.Fill(Circle({foot.X + size.X * 0.28f, foot.Y - size.Y * 0.42f}, 3.5f), palette::Gold);
}

void Pane(Canvas& canvas, Vec2 c, Vec2 size, Color frame, bool lit) {
    const Rect area{c.X - size.X / 2, c.Y - size.Y / 2, size.X, size.Y};
    const auto grown = [&](float by) {
        return Rect{area.X - by, area.Y - by, area.Width + 2 * by, area.Height + 2 * by};
    };
    // Back to front: rim, frame, glass, reflection, bars and sill, so the bars stay clear of the
    // reflection.
    canvas.Fill(Box(grown(6.5f), 5), Darker(frame, 0.75f));
    canvas.Fill(Box(grown(5), 4), {Lighter(frame, 0.25f), frame});
    canvas.Fill(Box(area, 2),
                lit ? Paint(Rgb(0xfff2a0), Rgb(0xffc04a)) : Paint(Rgb(0x3f7fb4), Rgb(0x9fe2f5)));
    canvas.Clip(Box(area), [&] {
        canvas.Fill(Polygon({{area.X, area.Y + size.Y * 0.7f},
                             {area.X + size.X * 0.6f, area.Y},
                             {area.X + size.X * 0.95f, area.Y},
                             {area.X, area.Top() + 6}}),
                    Rgb(0xffffff, 0.35f));
        canvas.Fill(Box({area.X, area.Y, size.X, 3.5f}), Rgb(0x1f2c5a, 0.4f));
    });
    canvas.Fill(Box({c.X - 1.8f, area.Y, 3.6f, size.Y}), frame);
    canvas.Fill(Box({area.X, c.Y - 1.8f, size.X, 3.6f}), frame);
    canvas.Fill(Box({area.X - 8, area.Top() + 4, size.X + 16, 6}, 2),
                {Lighter(frame, 0.3f), Darker(frame, 0.25f)});
}

void FlowerBox(Canvas& canvas, Vec2 c, float width, int seed) {
    Dice dice(seed);
    constexpr Color petals[] = {palette::Coral, palette::Sun, palette::Pink, palette::White};
    canvas.Fill(Box({c.X - width / 2, c.Y, width, 12}, 3), {Rgb(0xd08a4e), Rgb(0x8d5632)});
    // Painted after the box, the leaves hang over its upper edge, which is at c.Y; the blossoms
    // follow on top.
    for (float x = -width / 2 + 4; x < width / 2 - 2; x += 6)
        canvas.Fill(Circle({c.X + x, c.Y - dice.Between(0, 4)}, 6),
                    Mix(palette::Leaf, palette::Pine, dice.Between(0, 0.8f)));
    // The number given to Below has to match the count of petal colours.
    for (float x = -width / 2 + 5; x < width / 2 - 2; x += 7.5f)
        canvas.Fill(Circle({c.X + x, c.Y - dice.Between(2, 8)}, 3.6f), petals[dice.Below(4)]);
}

void Tuft(Canvas& canvas, Vec2 foot, float size, Color color, int seed) {
    Dice dice(seed);
    for (int i = 0; i < 7; i++) {
        const float lean = (float(i) - 3) / 3 * 0.7f + dice.Between(-0.15f, 0.15f);
        // The more a blade leans, the shorter it is: at 0.7 it loses about a quarter.
        const float height = size * dice.Between(0.65f, 1) * (1 - std::abs(lean) * 0.35f);
        const Color body = Mix(Darker(color, 0.3f), Lighter(color, 0.2f), dice.Between(0, 1));
        canvas.Fill(LeafShape(foot + Vec2{lean * size * 0.25f, 0}, foot + Vec2{lean * size * 0.8f, -height},
                              size * 0.22f),
                    {Lighter(body, 0.15f), Darker(body, 0.25f)});
    }
}

void Foliage(Canvas& canvas, Vec2 center, Vec2 radii, Color color, int seed) {
    Dice dice(seed);
    const float reach = std::min(radii.X, radii.Y);
    // Small cushions of leaves, from the shaded underside to the sunny crown.
    struct Cushion {
        Vec2 At;
        float Size, Sun;
    };
    std::vector<Cushion> cushions;
    const int count = 46;
    for (int i = 0; i < count; i++) {
        // Evenly over the whole round, by the golden angle.
        const float far = std::sqrt((float(i) + 0.5f) / float(count)) * 0.83f, angle = float(i) * 2.39996f;
        const Vec2 unit{std::cos(angle) * far, std::sin(angle) * far};
        const Vec2 at =
            center + unit * radii + Vec2{dice.Between(-0.05f, 0.05f), dice.Between(-0.05f, 0.05f)} * reach;
        const float sun =
            std::clamp(0.5f - unit.X * 0.32f - unit.Y * 0.62f + dice.Between(-0.12f, 0.12f), 0.f, 1.f);
        cushions.push_back({at, reach * dice.Between(0.2f, 0.29f), sun});
    }
    // The brightest come last and lie on top. The draws in the loop below follow this order too.
    std::ranges::sort(cushions, {}, &Cushion::Sun);
    canvas.Fill(Lump(center, radii * 0.9f, seed, 0.05f, 12), Darker(color, 0.75f));
    for (const Cushion& c : cushions) {
        // The two mixes meet at the plain colour when Sun is 0.5, so there is no jump; 0.25 and
        // 0.75 are halfway to the dark and the light end.
        const Color body = c.Sun < 0.5f
                               ? Mix(Darker(color, 0.72f), color, c.Sun * 2)
                               : Mix(color, Lighter(Mix(color, palette::Sun, 0.18f), 0.3f), c.Sun * 2 - 1);
        const Shape lump = Lump(c.At, {c.Size, c.Size * 0.9f}, dice.Below(999), 0.13f, 7);
        // Moved to the lower right, away from the light, and painted first so that only its rim
        // shows.
        canvas.Fill(lump.Moved({c.Size * 0.1f, c.Size * 0.14f}), Darker(body, 0.35f).WithAlpha(0.75f));
        canvas.Fill(lump, {{{0, Lighter(body, 0.16f)}, {1, Darker(body, 0.1f)}}, {0.2f, 0}, {0.7f, 1}});
        if (c.Sun > 0.45f)
            for (int i = 0; i < 3; i++) {
                const Vec2 at = c.At + Vec2{dice.Between(-0.6f, 0.3f), dice.Between(-0.6f, 0.1f)} * c.Size;
                canvas.Fill(
                    LeafShape(at, at + Vec2{dice.Between(0.2f, 0.4f), dice.Between(-0.1f, 0.3f)} * c.Size,
                              c.Size * 0.2f),
                    Lighter(body, 0.42f).WithAlpha(0.8f));
            }
    }
}

void Flower(Canvas& canvas, Vec2 c, float size, Color petals) {
    for (int i = 0; i < 5; i++) {
        // A fifth of a full turn per petal, the first pointing straight up.
        const float angle = float(i) * 1.2566f - 1.57f;
        canvas.Fill(Circle(c + Vec2{std::cos(angle), std::sin(angle) * 0.85f} * size * 0.52f, size * 0.42f),
                    {Lighter(petals, 0.25f), Darker(petals, 0.12f)});
    }
    canvas.Fill(Circle(c, size * 0.3f), petals == palette::Sun ? palette::Orange : palette::Sun);
}

void Boulder(Canvas& canvas, Vec2 foot, Vec2 size, Color color, int seed) {
    Dice dice(seed);
    // A rounded block: a bright top, a lit left side and a dark right one.
    const auto jitter = [&] {
        return Vec2{dice.Between(-0.05f, 0.05f) * size.X, dice.Between(-0.05f, 0.05f) * size.Y};
    };
    const Vec2 o{foot.X, foot.Y};
    // Places are shares of the size, counted from the foot, with y negative upwards. Every call
    // draws new jitter, so each corner is worked out once and shared; asking again would pull
    // neighbouring faces apart.
    const auto p = [&](float x, float y) { return o + Vec2{x * size.X, y * size.Y} + jitter(); };
    const Vec2 leftFoot = p(-0.5f, -0.12f), left = p(-0.44f, -0.6f), top = p(-0.12f, -1),
               right = p(0.3f, -0.88f), edge = p(0.5f, -0.45f), rightFoot = p(0.42f, -0.06f),
               bottom = p(-0.04f, 0.02f), ridge = p(0.06f, -0.55f);
    const Shape outline = Polygon({leftFoot, left, top, right, edge, rightFoot, bottom}, size.X * 0.11f);
    canvas.Form(outline, color, {.Round = 0});
    canvas.Clip(outline, [&] {
        canvas.Fill(Polygon({leftFoot, left, ridge, bottom}, 3),
                    {Lighter(color, 0.1f), Darker(color, 0.28f)});
        canvas.Fill(Polygon({left, top, right, ridge}, 3), {Lighter(color, 0.5f), Lighter(color, 0.22f)});
        // Reaches 9 below the foot so that the rounded corners leave no bare strip there; the clip
        // trims it.
        canvas.Fill(
            Polygon({ridge, right, edge, rightFoot, rightFoot + Vec2{0, 9}, bottom + Vec2{0, 9}, bottom}, 3),
            {Darker(color, 0.25f), Darker(color, 0.6f)});
        canvas.Stroke(Shape().Move(left).Line(ridge).Line(right).Move(ridge).Line(bottom),
                      Rgb(0xffffff, 0.35f), 1.8f);
        for (int i = 0; i < 4; i++) {
            const Vec2 at = p(dice.Between(-0.35f, 0.35f), dice.Between(-0.75f, -0.2f));
            canvas.Stroke(Shape().Move(at).Line(at + Vec2{dice.Between(-9, 9), dice.Between(3, 10)}),
                          Darker(color, 0.6f).WithAlpha(0.35f), 1.4f);
        }
    });
}

}  // namespace art
