/*
 * Draws the motifs of the game's icons and wraps them into pictures. Motifs that take a place and
 * a size work in multiples of that size around it; the others use fixed coordinates on a square of
 * 192 units, the size `IconOf` gives a picture. Each builds up from the back, so a later shape
 * hides the seams of earlier ones and highlights come last. `IconOf` stores the drawing as a
 * callback and puts a common finish round it when the picture is drawn; `Large` wraps such a
 * picture once more to enlarge it.
 */
#include "content/art/IconParts.h"

#include <cmath>
#include <vector>

namespace art {

void Shine(Canvas& c, Vec2 at, float size, float turn) {
    c.Fill(Oval(at, {size, size * 0.45f}).Turned(turn, at), Rgb(0xffffff, 0.8f));
}

void Coin(Canvas& c, Vec2 at, float r) {
    // A darker disc, a tenth of the radius lower, shows below the coin as its thickness.
    c.Form(Circle(at + Vec2{0, r * 0.1f}, r), Rgb(0xc97a1c), {});
    c.Form(Circle(at, r), {Rgb(0xffe37a), Rgb(0xffb52b)}, Solid);
    c.Fill(Circle(at, r * 0.76f), {Rgb(0xe99a20), Rgb(0xffc53a)});
    // Set 0.04 lower within the ring of 0.76, so the groove is 0.1 wide at the top and 0.02 at the
    // bottom, which makes the face look sunk in.
    c.Fill(Circle(at + Vec2{0, r * 0.04f}, r * 0.7f), {Rgb(0xffd24e), Rgb(0xffbe35)});
    // A little anchor.
    const Color mark = Rgb(0xc97a1c);
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * r; };
    c.Stroke(Shape().Move(p(0, -0.26f)).Line(p(0, 0.44f)).Move(p(-0.2f, -0.1f)).Line(p(0.2f, -0.1f)), mark,
             r * 0.12f);
    c.Stroke(Shape().Move(p(-0.38f, 0.12f)).Curve(p(-0.3f, 0.5f), p(0.3f, 0.5f), p(0.38f, 0.12f)), mark,
             r * 0.12f);
    c.Stroke(Circle(p(0, -0.36f), r * 0.1f), mark, r * 0.09f);
    Shine(c, p(-0.5f, -0.6f), r * 0.18f);
}

void Gem(Canvas& c, Vec2 at, float r, Color color) {
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * r; };
    const Vec2 a = p(-0.62f, -0.72f), b = p(0.62f, -0.72f), left = p(-1.02f, -0.2f), right = p(1.02f, -0.2f),
               tip = p(0, 0.98f);
    // Points on the upper edge and the widest line. Neighbouring facets share them, so moving one
    // keeps the surface closed.
    const Vec2 m = p(-0.42f, -0.2f), n = p(0.42f, -0.2f), top = p(0, -0.72f);
    c.Form(Polygon({a, b, right, tip, left}, r * 0.1f), color, {.Round = 5, .Light = 0.6f});
    // The facets have sharp corners and the stone has round ones, so the same outline clips them.
    c.Clip(Polygon({a, b, right, tip, left}, r * 0.1f), [&] {
        const auto facet = [&](std::initializer_list<Vec2> points, Color tint) {
            c.Fill(Polygon(points), {Lighter(tint, 0.12f), tint});
        };
        // From left to right the tints mostly fall from light to dark, as if lit from the upper
        // left; the facet beside the middle of the upper edge is the brightest.
        facet({a, left, m}, Lighter(color, 0.42f));
        facet({a, top, m}, Lighter(color, 0.72f));
        facet({top, m, n}, Lighter(color, 0.5f));
        facet({top, b, n}, Lighter(color, 0.28f));
        facet({b, right, n}, color);
        facet({left, m, tip}, Lighter(color, 0.2f));
        facet({m, n, tip}, color);
        facet({n, right, tip}, Darker(color, 0.42f));
    });
    Shine(c, p(-0.42f, -0.48f), r * 0.16f);
    c.Fill(Star(p(0.56f, -0.44f), r * 0.24f, r * 0.05f, 4), palette::White);
}

void Bolt(Canvas& c, Vec2 at, float s) {
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * s; };
    c.Form(Polygon({p(0.12f, -1), p(-0.62f, 0.14f), p(-0.1f, 0.14f), p(-0.28f, 1), p(0.62f, -0.24f),
                    p(0.08f, -0.24f), p(0.46f, -1)},
                   s * 0.1f),
           {Rgb(0xfff07a), Rgb(0xffa826)}, Solid);
}

void StarIcon(Canvas& c, Vec2 at, float r, Color color) {
    c.Form(Star(at, r, r * 0.54f, 5, r * 0.2f), {Lighter(color, 0.35f), Darker(color, 0.06f)}, Solid);
    Shine(c, at + Vec2{-0.24f, -0.36f} * r, r * 0.15f);
}

void Compass(Canvas& c, Vec2 at, float r) {
    // The loop goes first: it reaches from 1.16 to 0.86 of the radius above the centre, and the
    // case hides the part below 1.
    c.Form(Box({at.X - r * 0.16f, at.Y - r * 1.16f, r * 0.32f, r * 0.3f}, 5), palette::Gold, Solid);
    c.Form(Circle(at, r), {Rgb(0xffd761), Rgb(0xe5952a)}, Solid);
    c.Fill(Circle(at, r * 0.76f), {Rgb(0xd7f6fb), Rgb(0xffffff)});
    for (int i = 0; i < 8; i++) {
        // Steps of an eighth of a turn. Even ones are the four main directions and get the bigger
        // dots; the dots have fixed sizes and do not grow with `r`.
        const Vec2 way{std::cos(float(i) * 0.7854f), std::sin(float(i) * 0.7854f)};
        c.Fill(Circle(at + way * r * 0.62f, i % 2 ? 2.5f : 4.5f), Rgb(0x5a86a8));
    }
    // The needle is drawn upright around (0, 0) and turned as a whole. Its halves meet at the
    // centre, where the golden pin covers the joint.
    c.At(at, 1, 38, [&] {
        c.Fill(Polygon({{0, -r * 0.62f}, {r * 0.17f, 0}, {-r * 0.17f, 0}}, 2),
               {Rgb(0xff7a6a), Rgb(0xe5404a)});
        c.Fill(Polygon({{0, r * 0.62f}, {r * 0.17f, 0}, {-r * 0.17f, 0}}, 2), Rgb(0x35618f));
    });
    c.Fill(Circle(at, r * 0.1f), palette::Gold);
}

void GiftBox(Canvas& c, Color box, Color band, float s) {
    // The box always stands around (96, 104); only its size can be chosen.
    const auto p = [&](float x, float y) { return Vec2{96, 104} + Vec2{x, y} * s; };
    const auto area = [&](float x, float y, float w, float h) {
        return Rect{p(x, y).X, p(x, y).Y, w * s, h * s};
    };
    c.Form(Box(area(-56, -12, 112, 70), 9), {Lighter(box, 0.1f), Darker(box, 0.2f)}, Solid);
    c.Form(Box(area(-13, -12, 26, 70)), {band, Darker(band, 0.2f)}, {.Round = 3});
    // The lid is 8 units wider on each side and reaches from -36 to -6, so it overlaps the box,
    // which starts at -12.
    c.Group({.Ink = 2}, [&] { c.Form(Box(area(-64, -36, 128, 30), 8), {Lighter(box, 0.3f), box}, Solid); });
    c.Form(Box(area(-13, -36, 26, 30)), {Lighter(band, 0.25f), band}, {.Round = 3});
    // One loop of the bow, mirrored by the sign of `side`. Both start at the middle of the lid,
    // and the knot drawn afterwards covers that point.
    for (const float side : {-1.f, 1.f})
        c.Group({.Ink = 2}, [&] {
            c.Form(Smooth({p(0, -36), p(0, -36), p(side * 22, -76), p(side * 50, -72), p(side * 46, -46)}),
                   {Lighter(band, 0.35f), Darker(band, 0.05f)}, {.Round = 6});
        });
    c.Form(Circle(p(0, -42), 12 * s), {Lighter(band, 0.3f), band}, {.Round = 4});
}

void Chart(Canvas& c, const std::function<void()>& mark) {  // a piece of map with a mark
    c.Form(
        Polygon({{28, 52}, {74, 36}, {118, 52}, {164, 36}, {164, 140}, {118, 156}, {74, 140}, {28, 156}}, 4),
        {Rgb(0xfff0c8), Rgb(0xeac888)}, {.Round = 6});
    // Only the middle panel is darkened; together with the zigzag of the edges this makes the
    // sheet look folded.
    c.Fill(Polygon({{74, 36}, {118, 52}, {118, 156}, {74, 140}}), Rgb(0xc99a58, 0.25f));
    // `mark` gets no canvas, so it has to hold on to the one passed as `c`. It must not be empty:
    // calling an empty `std::function` throws.
    mark();
}

void Helmet(Canvas& c, Vec2 at, float r) {
    c.Form(Shape()
               .Move(at + Vec2{-r, r * 0.3f})
               .Curve(at + Vec2{-r, -r * 1.05f}, at + Vec2{r, -r * 1.05f}, at + Vec2{r, r * 0.3f})
               .Close(),
           {Rgb(0xffdc5a), Rgb(0xffa92a)}, Solid);
    // The dome's curve peaks at about 0.71 of the radius and this crest starts at 0.84, so it
    // stands out above. Its lower end, at 0.26, disappears under the brim, which begins at 0.14.
    c.Form(Box({at.X - r * 0.2f, at.Y - r * 0.84f, r * 0.4f, r * 1.1f}, r * 0.16f),
           {Rgb(0xffec9a), Rgb(0xffc040)}, {.Round = 5});
    c.Form(Box({at.X - r * 1.24f, at.Y + r * 0.14f, r * 2.48f, r * 0.34f}, r * 0.17f),
           {Rgb(0xffd04a), Rgb(0xf09322)}, {.Round = 5});
    Shine(c, at + Vec2{-0.6f, -0.3f} * r, r * 0.15f, -55);
}

void Sack(Canvas& c, Color color, const std::function<void()>& mark) {
    c.Form(Smooth({{66, 58}, {52, 84}, {40, 128}, {54, 160}, {138, 160}, {152, 128}, {140, 84}, {126, 58}}),
           {Lighter(color, 0.45f), Darker(color, 0.1f)}, Solid);
    c.Form(
        Smooth(
            {{62, 36}, {62, 36}, {78, 44}, {96, 36}, {114, 44}, {130, 36}, {130, 36}, {124, 62}, {68, 62}}),
        {Lighter(color, 0.6f), color}, {.Round = 5});
    // The cord, from 54 to 68, hides the seam between the sack, which starts at 58, and the frill,
    // which ends at 62.
    c.Form(Box({62, 54, 68, 14}, 7), Darker(color, 0.4f), {.Round = 4});
    // The pale disc is the ground for `mark`, which should stay within 33 units of (96, 114). As
    // in `Chart`, it may not be empty and draws on the same canvas.
    c.Form(Circle({96, 114}, 33), {Lighter(color, 0.9f), Lighter(color, 0.7f)}, {.Round = 3});
    mark();
}

void Flask(Canvas& c, Color liquid) {
    c.Form(Smooth({{80, 52},
                   {80, 52},
                   {78, 84},
                   {44, 124},
                   {52, 160},
                   {140, 160},
                   {148, 124},
                   {114, 84},
                   {112, 52},
                   {112, 52}}),
           {Rgb(0xeaf9fd), Rgb(0xbfe3ee)}, {.Round = 7});
    // A slightly smaller outline than the glass: it ends at 153 instead of 160, so a rim of glass
    // stays visible round the liquid.
    c.Clip(
        Smooth({{82, 52},
                {82, 52},
                {80, 86},
                {50, 126},
                {58, 153},
                {134, 153},
                {142, 126},
                {112, 86},
                {110, 52},
                {110, 52}}),
        [&] {
            // The box is wider and deeper than the flask, and the clip gives it its shape. Its
            // upper edge at 102 is the level of the liquid; the oval below must stay at the same
            // height to be its surface.
            c.Fill(Box({30, 102, 140, 70}), {Lighter(liquid, 0.3f), Darker(liquid, 0.15f)});
            c.Fill(Oval({96, 102}, {60, 7}), Lighter(liquid, 0.6f));
            // Only the first bubble names its type; the others are built to match it.
            for (const auto& [x, y, r] :
                 {std::tuple{78.f, 130.f, 7.f}, {104.f, 122.f, 5.f}, {116.f, 140.f, 6.f}, {92.f, 146.f, 4.f}})
                c.Fill(Circle({x, y}, r), Rgb(0xffffff, 0.45f));
        });
    Shine(c, {66, 122}, 15, -60);
    // The cork comes last and reaches down to 56, over the mouth of the neck at 52.
    c.Form(Box({76, 30, 40, 26}, 7), {Rgb(0xd9a066), Rgb(0x9c6238)}, {.Round = 5});
}

void Coral(Canvas& c, Vec2 foot, float s, Color color) {
    // Uneven forks with many blunt tips: straight arms would make a cactus or a hand of it.
    struct Branch {
        Vec2 From, Bow, To;
        float Width;
    };
    constexpr Branch branches[] = {
        {{0, 0}, {-0.02f, -0.2f}, {0.04f, -0.38f}, 0.26f},
        // to the left
        {{0.02f, -0.34f}, {-0.22f, -0.48f}, {-0.36f, -0.76f}, 0.2f},
        {{-0.24f, -0.54f}, {-0.48f, -0.54f}, {-0.68f, -0.7f}, 0.16f},
        {{-0.52f, -0.57f}, {-0.72f, -0.52f}, {-0.8f, -0.44f}, 0.14f},
        {{-0.36f, -0.74f}, {-0.52f, -0.88f}, {-0.56f, -1.06f}, 0.16f},
        {{-0.35f, -0.74f}, {-0.26f, -0.92f}, {-0.3f, -1.22f}, 0.16f},
        {{-0.28f, -0.96f}, {-0.16f, -1.04f}, {-0.1f, -1.16f}, 0.14f},
        // to the right
        {{0.03f, -0.34f}, {0.18f, -0.6f}, {0.16f, -0.84f}, 0.2f},
        {{0.16f, -0.8f}, {0.1f, -0.96f}, {0.14f, -1.36f}, 0.16f},
        {{0.17f, -0.82f}, {0.34f, -0.96f}, {0.38f, -1.2f}, 0.16f},
        {{0.12f, -0.48f}, {0.4f, -0.5f}, {0.58f, -0.76f}, 0.18f},
        {{0.56f, -0.72f}, {0.66f, -0.88f}, {0.64f, -1.04f}, 0.15f},
        {{0.5f, -0.62f}, {0.7f, -0.58f}, {0.84f, -0.68f}, 0.14f},
    };
    // `part` is a share of the arm's own width and `by` a shift in the same measure, so thick and
    // thin arms keep the same proportions.
    const auto stroke = [&](const Branch& b, Color tint, float part, Vec2 by) {
        const Vec2 move = by * b.Width * s;
        c.Stroke(Smooth({foot + b.From * s + move, foot + b.Bow * s + move, foot + b.To * s + move}, false),
                 tint, b.Width * s * part);
    };
    // All arms are drawn dark before any is drawn in colour. Finishing them one at a time would
    // lay the dark edge of each across the arm it grows from.
    for (const Branch& b : branches)
        stroke(b, Darker(color, 0.45f), 1, {});
    // With 0.76 of the width and a shift of 0.09, an upright arm keeps a dark edge of 0.03 on the
    // left and 0.21 on the right, so the light seems to come from the upper left.
    for (const Branch& b : branches)
        stroke(b, color, 0.76f, {-0.09f, -0.09f});
    for (const Branch& b : branches)
        for (const Vec2 at : {b.Bow, b.To})
            c.Fill(Circle(foot + (at - Vec2{0.14f, 0.16f} * b.Width) * s, b.Width * s * 0.2f),
                   Lighter(color, 0.7f));
}

void SeaGlass(Canvas& c) {
    // Shards, their edges worn by the waves. What lies behind one shines through.
    struct Shard {
        std::vector<Vec2> Corners;
        Color Tint;
    };
    const Shard shards[] = {{{{50, 22}, {112, 34}, {102, 104}, {62, 112}, {16, 84}}, Rgb(0x22b890)},
                            {{{112, 66}, {172, 46}, {166, 142}, {98, 112}}, Rgb(0x3590f2)},
                            {{{20, 138}, {96, 84}, {118, 128}, {142, 146}, {92, 172}}, Rgb(0xa4dc3c)}};
    // Each shard is finished before the next, so the edges and streaks of one are seen through the
    // next where they overlap. The order of the array decides which lies on top.
    for (const auto& [corners, tint] : shards) {
        const Shape edge = Polygon(corners, 8);
        const Rect b = edge.Bounds();
        // Scaled about the middle of its bounds, which leaves a rim of thicker looking glass all
        // round.
        const Shape face = edge.Scaled({0.76f, 0.76f}, b.Center());
        c.Form(edge, {Lighter(tint, 0.3f).WithAlpha(0.85f), tint.WithAlpha(0.85f)},
               {.Round = 6, .Light = 1, .Shade = 0.8f});
        c.Fill(face, {Rgb(0xffffff, 0.75f), Lighter(tint, 0.5f).WithAlpha(0.6f)});
        c.Clip(face, [&] {
            // Two slanting streaks, a broad and a narrow one. They run 60 units up and down from
            // the middle, and the clip cuts them at the face.
            for (const auto& [x, width] : {std::pair{-12.f, 12.f}, {6.f, 5.f}})
                c.Stroke(Shape().Move(b.Center() + Vec2{x - 36, 60}).Line(b.Center() + Vec2{x + 36, -60}),
                         Rgb(0xffffff, 0.85f), width);
        });
        // The outline comes last, over the rim and the face.
        c.Stroke(edge, Darker(tint, 0.75f), 2.5f);
    }
}

void Pearl(Canvas& c, Vec2 at, float r) {
    // The last colour is lighter than the one before it: a faint light at the rim that keeps the
    // shaded side from looking flat. The paint starts up and to the left of the middle, where the
    // highlight sits as well.
    c.Form(Circle(at, r),
           {{{0, Rgb(0xffffff)},
             {0.3f, Rgb(0xffe9f0)},
             {0.62f, Rgb(0xd9c2ea)},
             {0.85f, Rgb(0x9fb4e0)},
             {1, Rgb(0xd5e6f8)}},
            {0.34f, 0.3f},
            {0.84f, 0.84f},
            true},
           {.Round = 5, .Light = 0.5f, .Shade = 0.4f});
    Shine(c, at - Vec2{r, r} * 0.36f, r * 0.2f);
}

void Pearls(Canvas& c) {
    // Half of it, from the hinge to a waved rim; `up` may be below 0.
    const auto half = [](Vec2 hinge, float wide, float up) {
        std::vector<Vec2> rim;
        for (int i = 0; i <= 12; i++) {
            // The angle runs over half a turn, from the left end of the hinge to the right one.
            // Even points are drawn in to 0.97 and odd ones pushed out to 1.05, which makes the
            // waves; with 12 steps both ends are even and so lie level.
            const float a = 3.1416f * float(i) / 12, far = i % 2 ? 1.05f : 0.97f;
            rim.push_back(hinge + Vec2{-std::cos(a) * wide, -std::sin(a) * up} * far);
        }
        return Smooth(rim);
    };
    const Paint shell(Rgb(0xffd0b0), Rgb(0xf08c78));
    c.Form(half({96, 112}, 80, 92), shell, Solid);
    c.Fill(half({96, 116}, 66, 78), {Rgb(0xc8567c), Rgb(0x8a3566)});
    // The largest pearl comes last and lies in front of the other two.
    for (const auto& [at, r] : {std::pair{Vec2{58, 112}, 23.f}, {{136, 110}, 25.f}, {{98, 84}, 39.f}})
        c.Group({.Ink = 3}, [&] { Pearl(c, at, r); });
    c.Group({.Ink = 3}, [&] {
        // The height of -38 turns this half downwards. It is drawn after the pearls, so it hides
        // the lower parts of the small ones, which reach down to 135 while its hinge is at 126,
        // and they seem to lie inside.
        c.Form(half({96, 126}, 84, -38), shell, Solid);
        for (const float x : {-48.f, -24.f, 0.f, 24.f, 48.f})
            c.Stroke(Shape().Move({96 + x, 136}).Line({96 + x * 0.86f, 152 - std::abs(x) * 0.15f}),
                     Rgb(0xc85f60, 0.55f), 4);
    });
}

void GlowLantern(Canvas& c) {
    const Paint brass(Rgb(0xffdc78), Rgb(0xc07f28));
    const Color light = Rgb(0x38dcc0);
    // The glow has to come first, or it would wash over the lantern.
    c.Fill(Circle({96, 108}, 94), Paint::Glow(Lighter(light, 0.2f), 1));
    c.Stroke(Smooth({{64, 54}, {62, 26}, {96, 14}, {130, 26}, {128, 54}}, false), Rgb(0xb5782a), 7);
    c.Form(Smooth({{60, 66}, {42, 106}, {60, 146}, {132, 146}, {150, 106}, {132, 66}}),
           {{{0, Rgb(0xffffff)}, {0.35f, Rgb(0xe2fff4)}, {1, light}}, {0.5f, 0.5f}, {1, 0.5f}, true},
           {.Round = 6});
    // The wires that guard the glass.
    c.Stroke(Shape().Move({48, 106}).Line({144, 106}), Rgb(0xa86c24), 7);
    for (const float x : {-1.f, 1.f})
        c.Stroke(Smooth({{96 + x * 12, 66}, {96 + x * 24, 106}, {96 + x * 12, 146}}, false), Rgb(0xc98a34),
                 7);
    // The brass parts cover the ends of the glass and of the upright wires at 66 and 146: the
    // upper one reaches down to 70, the lower one begins at 140.
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(Polygon({{80, 30}, {112, 30}, {118, 44}, {144, 70}, {48, 70}, {74, 44}}, 6), brass, Solid);
        c.Form(Polygon({{52, 140}, {140, 140}, {150, 170}, {42, 170}}, 7), brass, Solid);
    });
}

void Pumpkin(Canvas& c, Vec2 at, float r) {
    // The stem starts at 0.6 of the radius, inside the body, which covers its lower end.
    c.Stroke(Smooth({at + Vec2{0, -r * 0.6f}, at + Vec2{2, -r}, at + Vec2{r * 0.26f, -r * 1.16f}}, false),
             Rgb(0x5f9a3c), r * 0.2f);
    // From the outer ribs to the middle one, so that each lies over those beside it. The outer
    // ones are lower, 0.74 of the radius against 0.84, which rounds the outline.
    for (const float x : {-0.62f, 0.62f, -0.34f, 0.34f, 0.f})
        c.Form(Oval(at + Vec2{x * r, 0}, {r * 0.5f, r * (0.84f - std::abs(x) * 0.16f)}),
               {{{0, Rgb(0xffbf5a)}, {0.5f, Rgb(0xff9a2c)}, {1, Rgb(0xd96a1c)}}, {0.2f, 0}, {0.8f, 1}},
               {.Round = 8, .Light = 0.6f, .Shade = 0.8f});
    Shine(c, at + Vec2{-0.5f, -0.45f} * r, r * 0.14f);
}

Picture IconOf(const std::string& name, std::function<void(Canvas&)> draw) {
    // The picture owns `draw` and calls it only when it is painted. Anything that `draw` refers to
    // must live at least that long.
    return {
        .Key = "UIIcon/QV_UI_Icon_" + name, .Size = {192, 192}, .Draw = [draw = std::move(draw)](Canvas& c) {
            // A copy of the common finish, so that the change to `Sun` stays with these icons.
            Finish finish = Sticker;
            finish.Sun = 0.85f;
            c.Group(finish, [&] { draw(c); });
        }};
}

Picture EmojiIcon(const std::string& name, const char* emoji) {
    // Only the pointer is kept, not the text, so `emoji` must still be there when the picture is
    // drawn; a string literal is.
    return IconOf(name, [emoji](Canvas& c) {
        c.Group({.Round = 9, .Light = 0.45f, .Shade = 0.4f}, [&] { c.Emoji(emoji, Middle, 152); });
    });
}

Picture Large(Picture icon) {
    constexpr float Times = 1.5f;
    // Taken before `Size` changes below: the old drawing still expects its own coordinates, 192
    // for an icon from `IconOf`.
    const Vec2 size = icon.Size;
    icon.Draw = [size, fineness = Times * icon.Fineness, draw = std::move(icon.Draw)](Canvas& c) {
        // The drawing runs unchanged on a canvas of the old size with 1.5 times the fineness, then
        // fills the bigger area. Lines and finish thus grow with the motif, and the detail is
        // drawn, not stretched from a coarser image.
        Canvas fine(size, fineness);
        draw(fine);
        c.Draw(fine, {0, 0, size.X * Times, size.Y * Times});
    };
    icon.Size = size * Times;
    // Grows along with the size, so their ratio stays: 192 units become 288, with 1.5 times as
    // many to a unit. `Key` and `Fineness` are left as they were.
    icon.PixelsPerUnit *= Times;
    return icon;
}

}  // namespace art
