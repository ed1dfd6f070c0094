/*
 * Draws a person's head, the hair behind it and the mouth on a Canvas, from the measures in a
 * Person and the mood in a Face. The public functions make a Brush from chin and size, and helpers
 * use it to turn head measures into canvas points. y grows downwards, so the face lies at negative
 * y and the crown of the skull near -2. Nothing is kept between calls: the canvas is all they
 * share, and what is drawn later covers what is there. The order of calls is therefore the order
 * of layers, and moving one changes what stays visible.
 */
#include "content/art/Portrait.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace art {

namespace {

// What all parts of a portrait are drawn with: places are in halves of the
// head's width, from the chin.
struct Brush {
    // Soft, Small and Line are computed from R, and members are initialised in the order of their
    // declaration, so R has to stay declared above them.
    Brush(Vec2 chin, float size, const Person& who)
        : Chin(chin),
          R(size / 2),
          Stretch{who.Wide, who.Tall},
          Hair(Lighter(who.HairColor, 0.18f), Darker(who.HairColor, 0.12f)),
          Soft{.Round = R * 0.16f, .Light = 0.6f, .Shade = 0.55f},
          Small{.Round = R * 0.08f, .Light = 0.7f, .Shade = 0.6f},
          Line{.Ink = R * 0.045f} {}

    // Stretches places by the person's Wide and Tall. With chin (0, 0), size 100 and Wide and Tall
    // of 1, p(0.5, -2) is (25, -100). Radii that callers give as multiples of R don't pass through
    // here, so a wide head moves such ovals apart without widening them.
    Vec2 operator()(float x, float y) const { return Chin + Vec2{x * Stretch.X, y * Stretch.Y} * R; }

    Vec2 Chin;
    float R;
    Vec2 Stretch;
    Paint Hair;
    Finish Soft, Small, Line;
};

// Where a lock of hair grows, bends and ends.
struct Lock {
    Vec2 Root, Bend, Tip;
};

// Hair with `count` locks, which run between those that are given. Its shine lies under them.
void DrawHair(Canvas& c, const Brush& p, Color color, const Shape& shape, int count,
              const std::vector<Lock>& ways, const Shape& shine = {}) {
    // `ways` needs at least two entries, as each strand is blended from an entry and the one after
    // it. The lines drawn are the gaps between locks, hence count - 1 of them.
    c.Form(shape, {Lighter(color, 0.18f), Darker(color, 0.12f)}, p.Soft);
    c.Clip(shape, [&] {
        c.Soft(shine, Lighter(color, 0.8f).WithAlpha(0.5f), p.R * 0.02f);
        for (int i = 1; i < count; i++) {
            // The whole part of `way` picks the pair, the rest says how far to blend. With 13
            // locks and 4 ways, i = 5 gives 5 / 13 * 3 = 1.15: between entries 1 and 2, 0.15 of
            // the way. As i stays below count, entry + 1 is still in the vector.
            const float way = float(i) / float(count) * float(ways.size() - 1), part = way - std::floor(way);
            const Lock &a = ways[size_t(way)], &b = ways[size_t(way) + 1];
            const Vec2 root = Lerp(a.Root, b.Root, part), bend = Lerp(a.Bend, b.Bend, part),
                       tip = Lerp(a.Tip, b.Tip, part);
            // A quadratic curve from root to tip that is pulled towards the bend; `aside` shifts
            // the point sideways after that, in head measures.
            const auto at = [&](float t, float aside = 0) {
                const Vec2 point = Lerp(Lerp(root, bend, t), Lerp(bend, tip, t), t);
                return p(point.X + aside, point.Y);
            };
            // Strands start at uneven distances from the root, so that their ends don't form a
            // line of their own: i = 1 to 5 give 0.32, 0.54, 0.21, 0.43 and 0.1, and then it
            // repeats.
            const Vec2 start = at(0.1f + float(i * 7 % 5) * 0.11f), end = at(1.05f);
            c.Fill(Smooth({start, start, at(0.8f, 0.03f), end, end, at(0.8f, -0.03f)}),
                   Darker(color, 0.8f).WithAlpha(0.5f));
        }
    });
}

// A beard has a few broad locks, which lie as softly as it does.
void DrawBeard(Canvas& c, const Brush& p, Color color, const Shape& shape, const std::vector<Lock>& locks) {
    // Unlike in DrawHair, nothing is blended here: each given lock is drawn as it stands, and an
    // empty list leaves a plain shape.
    c.Form(shape, {Lighter(color, 0.18f), Darker(color, 0.12f)}, p.Soft);
    c.Clip(shape, [&] {
        for (const auto& [root, bend, tip] : locks) {
            // Longer locks are broader. From (-0.8, -0.42) to (-0.46, 0.2) is 0.71, so the lock
            // reaches 0.092 to either side of its bend.
            const float width = (tip - root).Length() * 0.13f;
            const auto lock = [&](float aside) {
                const Vec2 a = p(root.X + aside, root.Y), b = p(tip.X + aside, tip.Y);
                return Smooth(
                    {a, a, p(bend.X + aside + width, bend.Y), b, b, p(bend.X + aside - width, bend.Y)});
            };
            c.Soft(lock(0), Darker(color, 0.7f).WithAlpha(0.36f), p.R * 0.018f);
            // The light copy lies 1.7 widths to the left. Both reach one width to each side at the
            // bend, so they overlap there by 0.3 of a width and leave no gap between light and
            // shade.
            c.Soft(lock(-1.7f * width), Lighter(color, 0.6f).WithAlpha(0.22f), p.R * 0.02f);
        }
    });
}

// An eye under its lid; `s` is the side of the face that it is on. The moods can be read from afar.
void DrawEye(Canvas& c, const Brush& p, const Person& who, Face face, float s) {
    using enum Face::Feeling;
    // The eye's own unit: everything below that is a multiple of r grows with Eyes.Size, while the
    // eye's place doesn't.
    const float r = p.R * who.Eyes.Size;
    const Vec2 eye = p(s * who.Eyes.Apart, -0.84f);
    const auto e = [&](float x, float y) { return eye + Vec2{x * s, y} * r; };  // x: away from the nose
    const Color shade = Darker(who.Skin, 0.8f);
    c.Fill(Oval(e(0, -0.08f), {r * 0.32f, r * 0.36f}), Paint::Glow(shade, 0.25f));

    // The rim of the upper lid from the nose outwards: how high it is there, and how thick.
    const float inner = face.Feels == Angry ? 0.08f : face.Feels == Sad ? -0.03f : 0;
    // Positive values lower the lid, as y points down. Anger thus presses it down at the nose, and
    // sadness at the temple.
    const float outer = face.Feels == Angry ? -0.02f : face.Feels == Sad ? 0.06f : 0;
    // Divided by the eye's size because it is multiplied by r later: the lid of a surprised eye
    // rises by 0.042 of R whether the eye is large or small.
    const float wide = face.Feels == Surprised ? 0.042f / who.Eyes.Size : 0;
    struct Point {
        float X, Open, Closed, Thick;
    };
    // Ordered from the nose to the temple, which the code below relies on. Thick is 0 at both ends
    // so that the lower and upper edges of the rim meet in points. Closed bows downwards where
    // Open bows upwards.
    constexpr Point Rim[] = {{-0.19f, -0.06f, -0.01f, 0},
                             {-0.11f, -0.175f, 0.055f, 0.035f},
                             {0.02f, -0.215f, 0.08f, 0.05f},
                             {0.135f, -0.16f, 0.05f, 0.05f},
                             {0.21f, -0.06f, -0.02f, 0}};
    std::vector<Vec2> rim, over, crease;
    for (const Point& point : Rim) {
        // 0 at the nose end (-0.19) and 1 at the temple end (0.21); the width of the table, 0.4,
        // is built in, so it has to change along with the first and last X.
        const float t = (point.X + 0.19f) / 0.4f;
        // Surprise lifts even heavy lids, and anger leaves out the droop, which would lower the
        // temple end and work against the angry slant.
        const float hangs = face.Feels == Surprised ? 0
                            : face.Feels == Angry   ? who.Eyes.Lid
                                                    : who.Eyes.Lid + who.Eyes.Droop * t;
        // A closed lid takes its height from the table alone, so a blink looks the same in each
        // mood. Open and sad, the middle point at X = 0.02 has t = 0.525 and sinks by -0.03 + 0.09
        // * 0.525 = 0.017.
        const float y = face.Blinks ? point.Closed : point.Open - wide + hangs + inner + (outer - inner) * t;
        rim.push_back(e(point.X, y));
        // Inserted at the front, so `over` runs from the temple back to the nose. Appended to
        // `rim` later, it closes the outline without crossing it.
        over.insert(over.begin(), e(point.X, y - point.Thick * (who.Lashes ? 1.4f : 1)));
        // The fold stays above the place of the open lid when the lid hangs or closes, and rises
        // with it in surprise, when y is the smaller of the two.
        crease.push_back(e(point.X, std::min(y, point.Open) - 0.1f));
    }
    if (!face.Blinks) {
        // Grows by the same `wide` as the lid rises: at size 1 its top goes from -0.22 to -0.262
        // while the middle of the lid goes from -0.215 to -0.257, so no gap opens under the lid.
        const Shape ball = Oval(eye, {r * 0.18f, r * (0.22f + wide)});
        // The space below the lid: along the rim, then round two corners well under the ball, so
        // that the lid cuts the eye from above. It has to be copied before the lashes move the
        // last point of `rim`, or the white would follow them.
        std::vector<Vec2> below = rim;
        below.insert(below.end(), {e(0.4f, 0.4f), e(0.4f, 0.4f), e(-0.4f, 0.4f), e(-0.4f, 0.4f)});
        c.Clip(Smooth(below), [&] {
            c.Fill(ball, {{{0, Rgb(0xb9aecb)}, {0.42f, palette::White}}});
            // These offsets leave out `s` on purpose of the light: both eyes have their glints on
            // the same side instead of mirrored.
            const Vec2 iris = eye + Vec2{r * 0.01f, r * 0.02f};
            c.Fill(Oval(iris, {r * 0.138f, r * 0.19f}), {Darker(who.Eyes.Iris, 1), who.Eyes.Iris});
            c.Fill(Oval(iris + Vec2{0, r * 0.1f}, {r * 0.12f, r * 0.11f}),
                   Paint::Glow(Lighter(who.Eyes.Iris, 0.5f), 0.7f));
            c.Fill(Oval(iris, {r * 0.065f, r * 0.095f}), Rgb(0x201634));
            c.Fill(Circle(iris + Vec2{-r * 0.05f, -r * 0.075f}, r * 0.068f), palette::White);
            c.Fill(Circle(iris + Vec2{r * 0.055f, r * 0.09f}, r * 0.028f), Rgb(0xffffff, 0.85f));
        });
    }
    c.Stroke(Smooth(crease, false), shade.WithAlpha(0.14f), r * 0.025f);
    if (who.Lashes) {
        // The lid runs out into the longest lash; behind glasses there is no room for others.
        const Vec2 root = rim[3];
        const auto at = [&](float x, float y) { return root + Vec2{x * s, y} * r; };
        if (!who.Glasses && !face.Blinks)
            c.Fill(Smooth({at(-0.05f, -0.04f), at(-0.05f, -0.04f), at(0.035f, -0.09f), at(0.085f, -0.13f),
                           at(0.07f, -0.07f), at(0.03f, -0.01f), at(0.03f, -0.01f)}),
                   palette::Ink);
        // Moves the shared temple point of both edges out and up, so that they still meet. This
        // must come before `over` is appended, while rim.back() is still the temple end.
        rim.back() = over.front() = rim.back() + Vec2{s, -0.9f} * (r * (who.Glasses ? 0.035f : 0.065f));
    }
    rim.insert(rim.end(), over.begin(), over.end());
    c.Fill(Smooth(rim), palette::Ink);
    if (who.Wrinkles)  // those of laughter: others would look like whiskers
        for (const float y : {-0.05f, 0.03f, 0.11f})
            c.Stroke(Shape().Move(e(0.28f, y)).Line(e(0.36f, y * 1.9f - 0.02f)), shade.WithAlpha(0.36f),
                     r * 0.03f);
}

// The nose has a side in the light and one in the shade.
void DrawNose(Canvas& c, const Brush& p, const Person& who) {
    // Half the length is added both to the height of the centre and to the radius of the ovals, so
    // a longer nose grows upwards while its lower end stays (exactly so when Tall is 1).
    const float wide = who.Nose.Wide, high = who.Nose.Long / 2;
    const Color light = Mix(who.Skin, Rgb(0xffdcae), 0.55f), dark = Darker(who.Skin, 0.6f);
    c.Fill(Oval(p(wide + 0.01f, -0.57f - high), {p.R * 0.11f, p.R * (0.16f + high)}),
           Paint::Glow(Darker(who.Skin, 0.8f), 0.45f));
    if (wide > 0.1f)
        c.Fill(Oval(p(0, -0.56f), {p.R * wide, p.R * wide * 0.8f}),
               {Lighter(who.Skin, 0.2f), Mix(who.Skin, Rgb(0xe8705a), 0.35f)});
    c.Fill(Oval(p(-0.01f - wide / 4, -0.58f - high), {p.R * 0.055f, p.R * (0.08f + high)}),
           Paint::Glow(light, 0.7f));
    // The line under the nose follows the ball once that is big enough. At a width of 0.08 it ends
    // at -0.46; at 0.2 it ends at -0.41, just inside the ball's lower edge at -0.4, and its sides
    // start 0.1 higher.
    const float end = std::max(-0.46f, -0.57f + wide * 0.8f), side = end - std::max(0.06f, wide * 0.5f);
    c.Stroke(Smooth({p(-wide, side), p(0, end), p(wide, side)}, false), dark, p.R * 0.045f);
}

// The blush comes before the eyes, so that it can't tint them. Its glints are shifted to the left
// on both cheeks, as the light comes from one side.
void DrawFace(Canvas& c, const Brush& p, const Person& who, Face face) {
    const float r = p.R;
    const Color light = Mix(who.Skin, Rgb(0xffdcae), 0.55f);
    for (const float s : {-1.f, 1.f}) {
        c.Fill(Oval(p(s * 0.6f, -0.5f), {r * 0.24f, r * 0.16f}),
               Paint::Glow(Rgb(0xff6f6f), face.Feels == Face::Feeling::Happy ? 0.75f : 0.55f));
        c.Fill(Oval(p(s * 0.6f - 0.05f, -0.57f), {r * 0.12f, r * 0.06f}), Paint::Glow(light, 0.4f));
        DrawEye(c, p, who, face, s);
    }
    if (who.Freckles)  // not on the blush, where they would look like a rash
        for (const auto& [x, y] : {std::pair{0.19f, -0.6f}, {0.26f, -0.52f}, {0.34f, -0.58f}})
            for (const float s : {-1.f, 1.f})
                c.Fill(Circle(p(s * x, y), r * 0.02f), Darker(who.Skin, 0.5f).WithAlpha(0.6f));
}

// Brows are drawn over the hair, so that moods are seen.
void DrawBrows(Canvas& c, const Brush& p, const Person& who, Face face) {
    using enum Face::Feeling;
    // How far the brows rise at the nose and at the temples.
    const auto [inner, outer] = face.Feels == Surprised ? std::pair(0.14f, 0.16f)
                                : face.Feels == Sad     ? std::pair(0.15f, -0.06f)
                                : face.Feels == Angry   ? std::pair(-0.14f, 0.06f)
                                : face.Feels == Calm    ? std::pair(0.f, 0.f)
                                                        : std::pair(0.05f, 0.05f);
    const float thick = who.Brows.Thick;
    // A negative Rise lifts the brows at the nose and lowers them at the temples, which would
    // soften an angry look, so anger ignores it.
    const float rise = face.Feels == Angry ? std::max(0.f, who.Brows.Rise) : who.Brows.Rise;
    // Most hats come down to the brows, which then stay below them.
    const bool hasRoom = who.Wears == Hat::None || who.Wears == Hat::Scarf || who.Wears == Hat::Sailor;
    // The highest point of the brows, as a height above the chin: either at the nose or in the
    // middle, whichever is higher.
    const float top =
        std::max(1.16f + 0.09f * thick + inner - rise / 2, 1.23f + 0.1f * thick + (inner + outer) / 2);
    // Under a hat the brows are pushed down until they reach no higher than 1.31. With Thick 1 and
    // Rise 0, surprise would reach 1.23 + 0.1 + 0.15 = 1.48, so they move down by 0.17.
    const float low = hasRoom ? 0 : std::max(0.f, top - 1.31f);
    for (const float s : {-1.f, 1.f}) {
        const auto b = [&](float x, float y) {
            // 0 at the nose end and 1 at the temple end. Rise turns the brow about its middle,
            // where out is 0.5. The brows also shift along with eyes that aren't 0.4 from the
            // middle.
            const float out = (x - 0.18f) / 0.47f;
            return p(s * (x + who.Eyes.Apart - 0.4f),
                     y + low - inner - (outer - inner) * out - rise * (out - 0.5f));
        };
        c.Fill(Smooth({b(0.18f, -1.16f), b(0.2f, -1.16f - 0.09f * thick), b(0.42f, -1.23f - 0.1f * thick),
                       b(0.65f, -1.16f), b(0.65f, -1.16f), b(0.42f, -1.23f)}),
               Darker(who.HairColor, 0.5f));
    }
}

// Draws nothing for a bare face or a moustache alone. The goatee is a small shape of its own; the
// others share one outline with different measures.
void DrawBeard(Canvas& c, const Brush& p, const Person& who) {
    if (who.Grows == Whiskers::Goatee) {
        c.Group(p.Line, [&] {
            DrawBeard(c, p, who.HairColor,
                      Smooth({p(-0.44f, -0.14f), p(-0.2f, -0.06f), p(0, -0.03f), p(0.2f, -0.06f),
                              p(0.44f, -0.14f), p(0.3f, 0.1f), p(0, 0.18f), p(-0.3f, 0.1f)}),
                      {{{-0.3f, -0.06f}, {-0.24f, 0.03f}, {-0.1f, 0.09f}},
                       {{0.3f, -0.06f}, {0.24f, 0.03f}, {0.1f, 0.09f}}});
        });
        return;
    }
    // Relies on the order of Whiskers: a new kind that leaves the jaw bare has to be declared
    // before Beard.
    if (who.Grows < Whiskers::Beard) return;
    // Half as wide as it is at the cheeks and near its end, and how low it ends.
    const auto [cheeks, end, low] = who.Grows == Whiskers::BroadBeard  ? std::tuple(1.0f, 0.7f, 0.44f)
                                    : who.Grows == Whiskers::LongBeard ? std::tuple(0.8f, 0.32f, 0.5f)
                                                                       : std::tuple(0.9f, 0.5f, 0.46f);
    c.Group(p.Line, [&] {
        if (who.Grows == Whiskers::CurlyBeard)
            for (int i = 0; i < 9; i++) {
                // Curls lie on an arc below the cheeks, behind the beard, and peep out at its
                // edge. Steps of 4 modulo 9 visit places 0, 4, 8, 3, 7, 2, 6, 1, 5: each once, but
                // no two neighbours in a row, so the overlaps don't all run one way.
                const float a = 3.14159f * (0.02f + 0.12f * float(i * 4 % 9));
                c.Form(Circle(p(std::cos(a) * 0.76f, std::sin(a) * 0.47f - 0.24f), p.R * 0.24f), p.Hair,
                       p.Small);
            }
        DrawBeard(
            c, p, who.HairColor,
            Smooth({p(-0.96f, -0.8f), p(-0.96f, -0.8f), p(-0.66f, -0.42f), p(-0.28f, -0.44f), p(0, -0.34f),
                    p(0.28f, -0.44f), p(0.66f, -0.42f), p(0.96f, -0.8f), p(0.96f, -0.8f), p(cheeks, -0.1f),
                    p(end, low - 0.12f), p(0, low), p(-end, low - 0.12f), p(-cheeks, -0.1f)}),
            {{{-0.8f, -0.42f}, {-0.76f, -0.02f}, {-0.46f, 0.2f}},
             {{-0.5f, -0.24f}, {-0.46f, 0.08f}, {-0.2f, 0.3f}},
             {{-0.04f, 0.02f}, {-0.07f, 0.18f}, {0.02f, 0.36f}},
             {{0.5f, -0.24f}, {0.46f, 0.08f}, {0.2f, 0.3f}},
             {{0.8f, -0.42f}, {0.76f, -0.02f}, {0.46f, 0.2f}}});
    });
}

// Each half is drawn as hair of its own, mirrored by `s`, with the locks running from the nose
// outwards. A Walrus differs in its outline and in locks that end lower.
void DrawMoustache(Canvas& c, const Brush& p, const Person& who) {
    if (who.Grows != Whiskers::Moustache && who.Grows != Whiskers::Walrus) return;
    const bool hangs = who.Grows == Whiskers::Walrus;
    c.Group(p.Line, [&] {
        for (const float s : {-1.f, 1.f}) {
            const auto m = [&](float x, float y) { return p(s * x, y); };
            DrawHair(c, p, who.HairColor,
                     hangs ? Smooth({m(0, -0.46f), m(0.36f, -0.54f), m(0.66f, -0.4f), m(0.69f, -0.13f),
                                     m(0.69f, -0.13f), m(0.46f, -0.19f), m(0.24f, -0.28f), m(0, -0.33f)})
                           : Smooth({m(0, -0.46f), m(0.26f, -0.52f), m(0.54f, -0.4f), m(0.76f, -0.38f),
                                     m(0.9f, -0.54f), m(0.9f, -0.54f), m(0.84f, -0.28f), m(0.56f, -0.18f),
                                     m(0.24f, -0.24f), m(0, -0.35f)}),
                     4,
                     {{{0, -0.48f}, {s * 0.56f, -0.52f}, {s * 0.94f, hangs ? 0 : -0.5f}},
                      {{0, -0.34f}, {s * 0.5f, hangs ? -0.3f : -0.16f}, {s * 0.94f, hangs ? 0.2f : -0.4f}}});
        }
    });
}

}  // namespace

void DrawMouth(Canvas& c, Vec2 chin, float size, Face face) {
    // A default Person, so Wide and Tall are 1 and the mouth isn't stretched with the head.
    // Whoever calls this chooses the place and scale through `chin` and `size`.
    const Brush p(chin, size, {});
    using enum Face::Feeling;
    const Paint inside{Rgb(0x8a2f45), Rgb(0xe8707a)};
    // Surprise is tested before speech, since its mouth is open either way and merely gets taller
    // when speaking.
    if (face.Feels == Surprised) {
        c.Fill(Oval(p(0, -0.21f), {p.R * 0.11f, p.R * (face.Speaks ? 0.17f : 0.12f)}), inside);
    } else if (face.Speaks) {
        const float width = face.Feels == Happy ? 0.3f : 0.2f;
        if (face.Feels == Angry) {
            c.Fill(Smooth({p(-0.17f, -0.29f), p(0, -0.31f), p(0.17f, -0.29f), p(0.26f, -0.1f),
                           p(0.26f, -0.1f), p(0, -0.14f), p(-0.26f, -0.1f), p(-0.26f, -0.1f)}),
                   inside);
        } else if (face.Feels == Sad) {
            c.Fill(Oval(p(0, -0.2f), {p.R * 0.17f, p.R * 0.1f}), inside);
        } else {
            c.Fill(Smooth({p(-width, -0.3f), p(-width, -0.3f), p(0, -0.27f), p(width, -0.3f), p(width, -0.3f),
                           p(width * 0.55f, -0.06f), p(-width * 0.55f, -0.06f)}),
                   inside);
        }
    } else if (face.Feels == Angry) {  // pressed together
        c.Stroke(Smooth({p(-0.2f, -0.16f), p(0, -0.2f), p(0.2f, -0.16f)}, false), Rgb(0x8a2f45), p.R * 0.07f);
    } else if (face.Feels == Sad) {
        c.Stroke(Smooth({p(-0.18f, -0.16f), p(0, -0.25f), p(0.18f, -0.16f)}, false), Rgb(0x8a2f45),
                 p.R * 0.06f);
    } else {
        // Calm or happy and silent: a smile. `low` is the distance of its lower edge from the chin
        // point, so the happy one is both wider and deeper.
        const float width = face.Feels == Happy ? 0.32f : 0.24f, low = face.Feels == Happy ? 0.03f : 0.1f;
        c.Fill(Smooth({p(-width, -0.3f), p(-width, -0.3f), p(0, -0.25f), p(width, -0.3f), p(width, -0.3f),
                       p(width / 2, -low), p(-width / 2, -low)}),
               inside);
        // The teeth go over the inside of the mouth, along its upper edge and a little narrower,
        // so that the corners stay dark.
        c.Fill(Smooth({p(-width * 0.83f, -0.295f), p(-width * 0.83f, -0.295f), p(0, -0.25f),
                       p(width * 0.83f, -0.295f), p(width * 0.83f, -0.295f), p(0, -0.2f)}),
               palette::White);
    }
}

void DrawPortrait(Canvas& c, Vec2 chin, float size, const Person& who, Face face) {
    DrawBackHair(c, chin, size, who);
    DrawShoulders(c, chin, size, who);
    DrawHead(c, chin, size, who, face);
}

// Short hair has nothing behind the head, so for that cut this draws nothing.
void DrawBackHair(Canvas& c, Vec2 chin, float size, const Person& who) {
    const Brush p(chin, size, who);
    if (who.Cut == Hair::Long)
        DrawHair(c, p, Darker(who.HairColor, 0.15f),
                 Smooth({p(-0.95f, -1.5f), p(0, -2.1f), p(0.95f, -1.5f), p(1.16f, -0.4f), p(1.05f, 0.45f),
                         p(0.5f, 0.3f), p(-0.5f, 0.3f), p(-1.05f, 0.45f), p(-1.16f, -0.4f)}),
                 16,
                 {{{-0.98f, -1.3f}, {-1.3f, -0.4f}, {-0.98f, 0.5f}},
                  {{0.98f, -1.3f}, {1.3f, -0.4f}, {0.98f, 0.5f}}});
    if (who.Cut == Hair::Curly || who.Cut == Hair::ShortCurls)
        for (int i = 0; i < 11; i++) {
            // Keeps curls 3 to 7, the five over the crown, and drops three on each side.
            if (who.Cut == Hair::ShortCurls && (i < 3 || i > 7)) continue;  // round the ears
            // The angle runs from -1.15 to 0.15 of a half turn; curl 5 is at -0.5, straight above
            // the middle of the head. The outer curls thus come down past the ears.
            const float a = 3.14159f * (float(i) / 10 * 1.3f - 1.15f);
            const Vec2 curl = p(std::cos(a) * 1.02f, std::sin(a) * 1.02f - 1);
            c.Form(Circle(curl, p.R * 0.34f), p.Hair, p.Small);
            const Vec2 light = curl - Vec2{0.1f, 0.15f} * p.R;
            c.Stroke(Circle(curl + Vec2{0.04f, 0.05f} * p.R, p.R * 0.19f),
                     Darker(who.HairColor, 0.7f).WithAlpha(0.5f), p.R * 0.03f);
            c.Fill(Oval(light, {p.R * 0.11f, p.R * 0.05f}).Turned(-30, light),
                   Lighter(who.HairColor, 0.8f).WithAlpha(0.4f));
        }
    // The bun stands between -1.96 and -2.75, where a hat would sit. The skull reaches -2, so the
    // head, drawn afterwards, hides the bun's lower edge.
    if (who.Cut == Hair::Bun && who.Wears == Hat::None)
        c.Group(p.Line, [&] {
            const Vec2 light = p(-0.12f, -2.5f);
            DrawHair(c, p, who.HairColor,
                     Smooth({p(-0.43f, -2.24f), p(-0.31f, -2.58f), p(0, -2.75f), p(0.31f, -2.58f),
                             p(0.43f, -2.24f), p(0.28f, -1.96f), p(-0.28f, -1.96f)}),
                     8,
                     {{{-0.42f, -2.1f}, {-0.3f, -3.1f}, {0.44f, -2.2f}},
                      {{-0.1f, -1.9f}, {-0.1f, -2.3f}, {0.2f, -1.95f}}},
                     Oval(light, {p.R * 0.2f, p.R * 0.08f}).Turned(-25, light));
        });
}

void DrawHead(Canvas& c, Vec2 chin, float size, const Person& who, Face face) {
    const Brush p(chin, size, who);
    c.Group({.Sun = 0.5f, .Ink = p.Line.Ink}, [&] {
        for (const float s : {-1.f, 1.f}) {
            // Ears and the second chin come before the skull, which covers their inner parts.
            // Larger ears also move outwards, so that the growth shows.
            const float r = p.R * who.Ears;
            c.Form(Oval(p(s * (0.9f + 0.08f * who.Ears), -0.88f), {r * 0.2f, r * 0.25f}), who.Skin, p.Small);
            c.Fill(Oval(p(s * (0.9f + 0.1f * who.Ears), -0.87f), {r * 0.1f, r * 0.14f}),
                   Darker(who.Skin, 0.3f));
        }
        // Its lower edge is 0.27 - 0.13 = 0.14 below the jaw, and this is the part that remains to
        // be seen.
        if (who.Jaw.IsDouble)
            c.Form(Oval(p(0, who.Jaw.Low - 0.13f), {p.R * (who.Jaw.Chin + 0.12f), p.R * 0.27f}),
                   {who.Skin, Darker(who.Skin, 0.15f)}, p.Soft);
        const Shape skull = Skull(chin, p.R, who);
        c.Form(skull, {Lighter(who.Skin, 0.15f), who.Skin}, p.Soft);
        // The shadow of hair and hat.
        c.Fill(skull, {{{0.1f, Darker(who.Skin, 0.6f).WithAlpha(0.7f)}, {0.42f, who.Skin.WithAlpha(0)}}});
    });

    DrawFace(c, p, who, face);
    // The beard covers the place of the mouth, so the mouth has to follow it; the moustache then
    // hangs over the mouth, and the nose lies over the moustache.
    DrawBeard(c, p, who);
    // Below a moustache, the mouth is as low as the chin allows: it has to be seen.
    const bool isBelow = who.Grows == Whiskers::Moustache || who.Grows == Whiskers::Walrus;
    DrawMouth(c, p(0, isBelow ? who.Jaw.Low / 2 : -0.02f), size * who.Mouth, face);
    DrawMoustache(c, p, who);
    DrawNose(c, p, who);

    // Hair over the brow.
    c.Group(p.Line, [&] {
        // The same front hair for each cut; Cut makes its difference in DrawBackHair. The outline
        // goes over the crown, above the skull, and returns along the fringe.
        DrawHair(
            c, p, who.HairColor,
            Smooth({p(-1.02f, -0.9f), p(-1.02f, -0.9f), p(-1.04f, -1.6f), p(-0.5f, -2.12f), p(0.1f, -2.2f),
                    p(0.7f, -2), p(1.06f, -1.5f), p(1.02f, -0.9f), p(1.02f, -0.9f), p(0.82f, -1.36f),
                    p(0.42f, -1.68f), p(0.3f, -1.5f), p(0.3f, -1.5f), p(0, -1.7f), p(-0.42f, -1.52f),
                    p(-0.42f, -1.52f), p(-0.56f, -1.66f), p(-0.86f, -1.3f)}),
            13,
            {{{0, -2.2f}, {-1.05f, -1.75f}, {-1.04f, -0.8f}},
             {{0.07f, -2.2f}, {-0.34f, -1.95f}, {-0.5f, -1.4f}},
             {{0.13f, -2.2f}, {0.34f, -1.95f}, {0.5f, -1.4f}},
             {{0.2f, -2.2f}, {1.05f, -1.75f}, {1.03f, -0.8f}}},
            Smooth({p(-0.78f, -1.56f), p(-0.78f, -1.56f), p(-0.46f, -1.9f), p(0.1f, -2), p(0.62f, -1.86f),
                    p(0.62f, -1.86f), p(0.5f, -1.72f), p(0.05f, -1.83f), p(-0.4f, -1.72f)}));
    });

    DrawBrows(c, p, who, face);
    if (who.Glasses)
        for (const float s : {-1.f, 1.f}) {
            // The radius is multiplied by Wide, as the places are, so that the lenses keep their
            // distance from one another on a wide head.
            c.Stroke(Circle(p(s * (who.Eyes.Apart + 0.02f), -0.83f), p.R * 0.3f * who.Wide), GlassesColor,
                     p.R * 0.055f);
            // Starts at the inner edge of the lens, 0.02 - 0.3 = -0.28 from the eye, and meets its
            // mirror image in the middle.
            c.Stroke(Shape().Move(p(s * (who.Eyes.Apart - 0.28f), -0.86f)).Line(p(0, -0.9f)), GlassesColor,
                     p.R * 0.055f);
        }
    // Comes last, so that it covers hair and brows. It takes half the width, p.R, where the
    // functions above take the whole size.
    DrawHat(c, chin, p.R, who, 0, p.Line);
}

// Uses the same measures as Brush, so it fits the features drawn with one. Turning aside moves
// just the three points of the chin; cheeks and crown stay.
Shape Skull(Vec2 chin, float r, const Person& who, float aside) {
    const auto& jaw = who.Jaw;
    // With Chin 0.42 and `aside` 1, the tip moves by 0.13 and the chin's far corner reaches 0.55.
    // From a Chin of 0.55 on, the tip doesn't move, and max keeps it from going the other way.
    const float tip = aside * std::max(0.f, 0.55f - jaw.Chin);  // a broad chin reaches as far by itself
    const auto p = [&](float x, float y) { return chin + Vec2{x * who.Wide, y * who.Tall} * r; };
    return Smooth({p(-0.98f, -1.1f), p(-0.7f, -1.78f), p(0, -2), p(0.7f, -1.78f), p(0.98f, -1.1f),
                   p(jaw.Cheeks, -0.4f), p(tip + jaw.Chin, jaw.Low - 0.07f), p(tip, jaw.Low),
                   p(tip - jaw.Chin, jaw.Low - 0.07f), p(-jaw.Cheeks, -0.4f)});
}

}  // namespace art
