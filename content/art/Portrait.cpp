#include "content/art/Portrait.h"

#include <cmath>
#include <stdexcept>

namespace art {

namespace {

struct Entry {
    const char* Name;
    Person Who;
};

const Entry People[] = {
    {"Tidewick",
     {.HairColor = Rgb(0xe0762e), .Wears = Hat::Sailor, .Clothes = Rgb(0x2f9fd0), .Collar = Rgb(0xff6f59)}},
    {"Borlo",
     {.Skin = Rgb(0xf2b98c),
      .HairColor = Rgb(0xb8562a),
      .Wears = Hat::Helmet,
      .HatColor = palette::Gold,
      .Clothes = Rgb(0x5a7fb0),
      .Collar = Rgb(0xf0a03c),
      .Beard = true}},
    {"Rilla",
     {.Skin = Rgb(0xd99a6c),
      .HairColor = Rgb(0x4a2c3a),
      .Cut = Hair::Bun,
      .Clothes = Rgb(0x5fb84a),
      .Collar = Rgb(0xfff0c8),
      .Lashes = true,
      .Glasses = true}},
    {"Marlen",
     {.HairColor = Rgb(0xf3c34f),
      .Cut = Hair::Long,
      .Wears = Hat::Scarf,
      .HatColor = Rgb(0xf0607a),
      .Clothes = Rgb(0x9a6bd0),
      .Collar = Rgb(0xffe0a0),
      .Lashes = true}},
    {"Zeppo",
     {.Skin = Rgb(0xc98a5e),
      .HairColor = Rgb(0x3a2a3c),
      .Cut = Hair::ShortCurls,
      .Wears = Hat::Goggles,
      .HatColor = Rgb(0x9c5f36),
      .Clothes = Rgb(0xb5703c),
      .Collar = Rgb(0xfff4dc),
      .Goatee = true}},
    {"Trader",
     {.Skin = Rgb(0xdba274),
      .HairColor = Rgb(0x7a5470),
      .Wears = Hat::Cap,
      .HatColor = Rgb(0x7d5bb8),
      .Clothes = Rgb(0x7d5bb8),
      .Collar = Rgb(0xffb23c),
      .Moustache = true}},
    {"Pellora",
     {.Skin = Rgb(0xf0c09a),
      .HairColor = Rgb(0xdcd8ea),
      .Cut = Hair::Bun,
      .Wears = Hat::Fish,
      .HatColor = Rgb(0xff9458),
      .Clothes = Rgb(0x3f9ab8),
      .Collar = Rgb(0xffe9b0),
      .Lashes = true}},
    {"Mayor",
     {.Skin = Rgb(0xffc9a0),
      .HairColor = Rgb(0xf1ece2),
      .Wears = Hat::Top,
      .HatColor = Rgb(0x3f5f8f),
      .Clothes = Rgb(0xc0455a),
      .Collar = palette::Gold,
      .Moustache = true}},
    {"Oshvar",
     {.Skin = Rgb(0xa86f4a),
      .HairColor = Rgb(0x2f8f8a),
      .Cut = Hair::Curly,
      .Wears = Hat::Diver,
      .HatColor = Rgb(0xf0c24a),
      .Clothes = Rgb(0x35607f),
      .Collar = Rgb(0xff8a6a),
      .Beard = true}},
    // A hermit, as green as his moor.
    {"Cucumber",
     {.Skin = Rgb(0xb4d487),
      .HairColor = Rgb(0xf1f3ea),
      .Cut = Hair::None,
      .Wears = Hat::Nightcap,
      .HatColor = Rgb(0xb277b8),
      .Clothes = Rgb(0x5c7f5a),
      .Collar = Rgb(0xd8c48a),
      .Beard = true,
      .Glasses = true}},
    {"Sailor",
     {.HairColor = Rgb(0x6a3d28), .Wears = Hat::Sailor, .Clothes = Rgb(0xf7f9ff), .Collar = Rgb(0x2f7fc0)}},
    {"Carpenter",
     {.Skin = Rgb(0xe8ad80),
      .HairColor = Rgb(0x5a3a28),
      .Cut = Hair::Short,
      .Wears = Hat::Helmet,
      .HatColor = Rgb(0xff9a4a),
      .Clothes = Rgb(0xd0584a),
      .Collar = Rgb(0xffe0a0)}},
    {"Cook",
     {.HairColor = Rgb(0xa85a30),
      .Cut = Hair::Bun,
      .Wears = Hat::Scarf,
      .HatColor = Rgb(0xffffff),
      .Clothes = Rgb(0xfaf6ee),
      .Collar = Rgb(0xe0605a),
      .Lashes = true}},
    {"Weaver",
     {.Skin = Rgb(0xc98a5e),
      .HairColor = Rgb(0x2c2234),
      .Cut = Hair::Long,
      .Clothes = Rgb(0x3f9ab8),
      .Collar = Rgb(0xffd35a),
      .Lashes = true,
      .Glasses = true}},
    {"Diver",
     {.Skin = Rgb(0xe8ad80),
      .HairColor = Rgb(0x2f3050),
      .Cut = Hair::Short,
      .Wears = Hat::Diver,
      .HatColor = Rgb(0xffc93c),
      .Clothes = Rgb(0x35455f),
      .Collar = Rgb(0xffc93c)}},
    {"Gardener",
     {.Skin = Rgb(0xffd9b8),
      .HairColor = Rgb(0xc9542c),
      .Cut = Hair::Long,
      .Wears = Hat::Straw,
      .HatColor = Rgb(0xf3cb6a),
      .Clothes = Rgb(0x6cc04a),
      .Collar = Rgb(0xffffff),
      .Lashes = true}},
    {"Inventor",
     {.Skin = Rgb(0xa86f4a),
      .HairColor = Rgb(0x2c2234),
      .Cut = Hair::Curly,
      .Clothes = Rgb(0xf3f0e6),
      .Collar = Rgb(0xff9a2e),
      .Lashes = true,
      .Glasses = true}},
    {"Captain",
     {.Skin = Rgb(0xf2bd94),
      .HairColor = Rgb(0xe9e6ee),
      .Wears = Hat::Captain,
      .Clothes = Rgb(0x2c4a80),
      .Collar = palette::Gold,
      .Beard = true}},
};

// What all parts of a portrait are drawn with: places are in halves of the
// head's width, from the chin.
struct Brush {
    Brush(Vec2 chin, float size, const Person& who)
        : Chin(chin),
          R(size / 2),
          Hair(Lighter(who.HairColor, 0.18f), Darker(who.HairColor, 0.12f)),
          Soft{.Round = R * 0.16f, .Light = 0.6f, .Shade = 0.55f},
          Small{.Round = R * 0.08f, .Light = 0.7f, .Shade = 0.6f},
          Line{.Ink = R * 0.045f} {}

    Vec2 operator()(float x, float y) const { return Chin + Vec2{x, y} * R; }

    Vec2 Chin;
    float R;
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
    c.Form(shape, {Lighter(color, 0.18f), Darker(color, 0.12f)}, p.Soft);
    c.Clip(shape, [&] {
        c.Soft(shine, Lighter(color, 0.8f).WithAlpha(0.5f), p.R * 0.02f);
        for (int i = 1; i < count; i++) {
            const float way = float(i) / float(count) * float(ways.size() - 1), part = way - std::floor(way);
            const Lock &a = ways[size_t(way)], &b = ways[size_t(way) + 1];
            const Vec2 root = Lerp(a.Root, b.Root, part), bend = Lerp(a.Bend, b.Bend, part),
                       tip = Lerp(a.Tip, b.Tip, part);
            const auto at = [&](float t, float aside = 0) {
                const Vec2 point = Lerp(Lerp(root, bend, t), Lerp(bend, tip, t), t);
                return p(point.X + aside, point.Y);
            };
            const Vec2 start = at(0.1f + float(i * 7 % 5) * 0.11f), end = at(1.05f);
            c.Fill(Smooth({start, start, at(0.8f, 0.03f), end, end, at(0.8f, -0.03f)}),
                   Darker(color, 0.8f).WithAlpha(0.5f));
        }
    });
}

// A beard has a few broad locks, which lie as softly as it does.
void DrawBeard(Canvas& c, const Brush& p, Color color, const Shape& shape, const std::vector<Lock>& locks) {
    c.Form(shape, {Lighter(color, 0.18f), Darker(color, 0.12f)}, p.Soft);
    c.Clip(shape, [&] {
        for (const auto& [root, bend, tip] : locks) {
            const float width = (tip - root).Length() * 0.13f;
            const auto lock = [&](float aside) {
                const Vec2 a = p(root.X + aside, root.Y), b = p(tip.X + aside, tip.Y);
                return Smooth(
                    {a, a, p(bend.X + aside + width, bend.Y), b, b, p(bend.X + aside - width, bend.Y)});
            };
            c.Soft(lock(0), Darker(color, 0.7f).WithAlpha(0.36f), p.R * 0.018f);
            c.Soft(lock(-1.7f * width), Lighter(color, 0.6f).WithAlpha(0.22f), p.R * 0.02f);
        }
    });
}

// An eye under its lid; `s` is the side of the face that it is on. The moods can be read from afar.
void DrawEye(Canvas& c, const Brush& p, const Person& who, Face face, float s) {
    using enum Face::Feeling;
    const float r = p.R;
    const Vec2 eye = p(s * 0.4f, -0.84f);
    const auto e = [&](float x, float y) { return eye + Vec2{x * s, y} * r; };  // x: away from the nose
    const Color shade = Darker(who.Skin, 0.8f);
    c.Fill(Oval(e(0, -0.08f), {r * 0.32f, r * 0.36f}), Paint::Glow(shade, 0.25f));

    // The rim of the upper lid from the nose outwards: how high it is there, and how thick.
    const float inner = face.Feels == Angry ? 0.08f : face.Feels == Sad ? -0.03f : 0;
    const float outer = face.Feels == Angry ? -0.02f : face.Feels == Sad ? 0.06f : 0;
    const float wide = face.Feels == Surprised ? 0.05f : 0;
    struct Point {
        float X, Open, Closed, Thick;
    };
    constexpr Point Rim[] = {{-0.19f, -0.06f, -0.01f, 0},
                             {-0.11f, -0.175f, 0.055f, 0.035f},
                             {0.02f, -0.215f, 0.08f, 0.05f},
                             {0.135f, -0.16f, 0.05f, 0.05f},
                             {0.21f, -0.06f, -0.02f, 0}};
    std::vector<Vec2> rim, over, crease;
    for (const Point& point : Rim) {
        const float t = (point.X + 0.19f) / 0.4f;
        const float y = face.Blinks ? point.Closed : point.Open - wide + inner + (outer - inner) * t;
        rim.push_back(e(point.X, y));
        over.insert(over.begin(), e(point.X, y - point.Thick * (who.Lashes ? 1.4f : 1)));
        crease.push_back(e(point.X, std::min(y, point.Open) - 0.1f));
    }
    if (!face.Blinks) {
        const Shape ball = Oval(eye, {r * 0.18f, r * (0.22f + wide)});
        std::vector<Vec2> below = rim;
        below.insert(below.end(), {e(0.4f, 0.4f), e(0.4f, 0.4f), e(-0.4f, 0.4f), e(-0.4f, 0.4f)});
        c.Clip(Smooth(below), [&] {
            c.Fill(ball, {{{0, Rgb(0xb9aecb)}, {0.42f, palette::White}}});
            const Vec2 iris = eye + Vec2{r * 0.01f, r * 0.02f};
            c.Fill(Oval(iris, {r * 0.138f, r * 0.19f}), {Rgb(0x2c1f42), Rgb(0x7a5480)});
            c.Fill(Oval(iris + Vec2{0, r * 0.1f}, {r * 0.12f, r * 0.11f}), Paint::Glow(Rgb(0xd9a5e0), 0.7f));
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
        rim.back() = over.front() = rim.back() + Vec2{s, -0.9f} * (r * (who.Glasses ? 0.035f : 0.065f));
    }
    rim.insert(rim.end(), over.begin(), over.end());
    c.Fill(Smooth(rim), palette::Ink);
}

void DrawFace(Canvas& c, const Brush& p, const Person& who, Face face) {
    const float r = p.R;
    const Color light = Mix(who.Skin, Rgb(0xffdcae), 0.55f);
    for (const float s : {-1.f, 1.f}) {
        c.Fill(Oval(p(s * 0.6f, -0.5f), {r * 0.24f, r * 0.16f}),
               Paint::Glow(Rgb(0xff6f6f), face.Feels == Face::Feeling::Happy ? 0.75f : 0.55f));
        c.Fill(Oval(p(s * 0.6f - 0.05f, -0.57f), {r * 0.12f, r * 0.06f}), Paint::Glow(light, 0.4f));
        DrawEye(c, p, who, face, s);
    }
    // The nose has a side in the light and one in the shade.
    c.Fill(Oval(p(0.09f, -0.57f), {r * 0.11f, r * 0.16f}), Paint::Glow(Darker(who.Skin, 0.8f), 0.45f));
    c.Fill(Oval(p(-0.01f, -0.58f), {r * 0.055f, r * 0.08f}), Paint::Glow(light, 0.7f));
    c.Stroke(Smooth({p(-0.07f, -0.52f), p(0.02f, -0.46f), p(0.09f, -0.54f)}, false), Darker(who.Skin, 0.6f),
             r * 0.045f);
}

// Brows are drawn over the hair, so that moods are seen.
void DrawBrows(Canvas& c, const Brush& p, const Person& who, Face face) {
    using enum Face::Feeling;
    // Other hats come down to the brows.
    const bool hasRoom = who.Wears == Hat::None || who.Wears == Hat::Scarf || who.Wears == Hat::Sailor;
    // How far the brows rise at the nose and at the temples.
    const auto [inner, outer] = face.Feels == Surprised && hasRoom ? std::pair(0.14f, 0.16f)
                                : face.Feels == Sad                ? std::pair(0.15f, -0.06f)
                                : face.Feels == Angry              ? std::pair(-0.14f, 0.06f)
                                : face.Feels == Calm               ? std::pair(0.f, 0.f)
                                                                   : std::pair(0.05f, 0.05f);
    for (const float s : {-1.f, 1.f}) {
        c.Fill(Smooth({p(s * 0.18f, -1.16f - inner), p(s * 0.2f, -1.25f - inner),
                       p(s * 0.42f, -1.33f - (inner + outer) / 2), p(s * 0.65f, -1.16f - outer),
                       p(s * 0.65f, -1.16f - outer), p(s * 0.42f, -1.23f - (inner + outer) / 2)}),
               Darker(who.HairColor, 0.35f));
    }
}

}  // namespace

const Person& PersonNamed(std::string_view name) {
    for (const Entry& entry : People)
        if (entry.Name == name) return entry.Who;
    throw std::runtime_error("nobody is called " + std::string(name));
}

void DrawMouth(Canvas& c, Vec2 chin, float size, Face face) {
    const Brush p(chin, size, {});
    using enum Face::Feeling;
    const Paint inside{Rgb(0x8a2f45), Rgb(0xe8707a)};
    const bool isDown = face.Feels == Sad || face.Feels == Angry;
    if (face.Feels == Surprised) {
        c.Fill(Oval(p(0, -0.21f), {p.R * 0.11f, p.R * (face.Speaks ? 0.17f : 0.12f)}), inside);
    } else if (face.Speaks) {
        const float width = face.Feels == Happy ? 0.3f : 0.2f;
        if (isDown) {
            c.Fill(Oval(p(0, -0.2f), {p.R * 0.17f, p.R * 0.1f}), inside);
        } else {
            c.Fill(Smooth({p(-width, -0.3f), p(-width, -0.3f), p(0, -0.27f), p(width, -0.3f), p(width, -0.3f),
                           p(width * 0.55f, -0.06f), p(-width * 0.55f, -0.06f)}),
                   inside);
        }
    } else if (isDown) {
        c.Stroke(Smooth({p(-0.18f, -0.16f), p(0, -0.25f), p(0.18f, -0.16f)}, false), Rgb(0x8a2f45),
                 p.R * 0.06f);
    } else {
        const float width = face.Feels == Happy ? 0.32f : 0.24f, low = face.Feels == Happy ? 0.03f : 0.1f;
        c.Fill(Smooth({p(-width, -0.3f), p(-width, -0.3f), p(0, -0.25f), p(width, -0.3f), p(width, -0.3f),
                       p(width / 2, -low), p(-width / 2, -low)}),
               inside);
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
            if (who.Cut == Hair::ShortCurls && (i < 3 || i > 7)) continue;  // round the ears
            const float a = 3.14159f * (float(i) / 10 * 1.3f - 1.15f);
            const Vec2 curl = p(0, -1) + Vec2{std::cos(a), std::sin(a)} * p.R * 1.02f;
            c.Form(Circle(curl, p.R * 0.34f), p.Hair, p.Small);
            const Vec2 light = curl - Vec2{0.1f, 0.15f} * p.R;
            c.Stroke(Circle(curl + Vec2{0.04f, 0.05f} * p.R, p.R * 0.19f),
                     Darker(who.HairColor, 0.7f).WithAlpha(0.5f), p.R * 0.03f);
            c.Fill(Oval(light, {p.R * 0.11f, p.R * 0.05f}).Turned(-30, light),
                   Lighter(who.HairColor, 0.8f).WithAlpha(0.4f));
        }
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

void DrawShoulders(Canvas& c, Vec2 chin, float size, const Person& who) {
    const Brush p(chin, size, who);
    c.Group(p.Line, [&] {
        c.Form(Smooth({p(-0.4f, -0.1f), p(0.4f, -0.1f), p(1.05f, 0.2f), p(1.35f, 0.95f), p(1.35f, 0.95f),
                       p(-1.35f, 0.95f), p(-1.35f, 0.95f), p(-1.05f, 0.2f)}),
               {Lighter(who.Clothes, 0.12f), Darker(who.Clothes, 0.15f)}, p.Soft);
        c.Fill(Box({p(-0.3f, -0.3f).X, p(0, -0.3f).Y, p.R * 0.6f, p.R * 0.5f}, p.R * 0.2f),
               Darker(who.Skin, 0.3f));
        c.Form(Smooth({p(-0.5f, -0.08f), p(-0.5f, -0.08f), p(0, 0.28f), p(0.5f, -0.08f), p(0.5f, -0.08f),
                       p(0.72f, 0.16f), p(0, 0.68f), p(-0.72f, 0.16f)}),
               {Lighter(who.Collar, 0.1f), Darker(who.Collar, 0.12f)}, p.Small);
    });
}

void DrawHead(Canvas& c, Vec2 chin, float size, const Person& who, Face face) {
    const Brush p(chin, size, who);
    c.Group({.Sun = 0.5f, .Ink = p.Line.Ink}, [&] {
        for (const float s : {-1.f, 1.f}) {
            c.Form(Oval(p(s * 0.98f, -0.88f), {p.R * 0.2f, p.R * 0.25f}), who.Skin, p.Small);
            c.Fill(Oval(p(s * 1, -0.87f), {p.R * 0.1f, p.R * 0.14f}), Darker(who.Skin, 0.3f));
        }
        const Shape skull =
            Smooth({p(-0.98f, -1.1f), p(-0.7f, -1.78f), p(0, -2), p(0.7f, -1.78f), p(0.98f, -1.1f),
                    p(0.86f, -0.4f), p(0.42f, -0.04f), p(0, 0.03f), p(-0.42f, -0.04f), p(-0.86f, -0.4f)});
        c.Form(skull, {Lighter(who.Skin, 0.15f), who.Skin}, p.Soft);
        // The shadow of hair and hat.
        c.Fill(skull, {{{0.1f, Darker(who.Skin, 0.6f).WithAlpha(0.7f)}, {0.42f, who.Skin.WithAlpha(0)}}});
    });

    DrawFace(c, p, who, face);
    if (who.Beard)
        c.Group(p.Line, [&] {
            DrawBeard(
                c, p, who.HairColor,
                Smooth({p(-0.96f, -0.8f), p(-0.96f, -0.8f), p(-0.66f, -0.42f), p(-0.28f, -0.44f),
                        p(0, -0.34f), p(0.28f, -0.44f), p(0.66f, -0.42f), p(0.96f, -0.8f), p(0.96f, -0.8f),
                        p(0.9f, -0.1f), p(0.5f, 0.34f), p(0, 0.46f), p(-0.5f, 0.34f), p(-0.9f, -0.1f)}),
                {{{-0.8f, -0.42f}, {-0.76f, -0.02f}, {-0.46f, 0.2f}},
                 {{-0.5f, -0.24f}, {-0.46f, 0.08f}, {-0.2f, 0.3f}},
                 {{-0.04f, 0.02f}, {-0.07f, 0.18f}, {0.02f, 0.36f}},
                 {{0.5f, -0.24f}, {0.46f, 0.08f}, {0.2f, 0.3f}},
                 {{0.8f, -0.42f}, {0.76f, -0.02f}, {0.46f, 0.2f}}});
        });
    if (who.Goatee)
        c.Group(p.Line, [&] {
            DrawBeard(c, p, who.HairColor,
                      Smooth({p(-0.44f, -0.14f), p(-0.2f, -0.06f), p(0, -0.03f), p(0.2f, -0.06f),
                              p(0.44f, -0.14f), p(0.3f, 0.1f), p(0, 0.18f), p(-0.3f, 0.1f)}),
                      {{{-0.3f, -0.06f}, {-0.24f, 0.03f}, {-0.1f, 0.09f}},
                       {{0.3f, -0.06f}, {0.24f, 0.03f}, {0.1f, 0.09f}}});
        });
    DrawMouth(c, chin, size, face);
    if (who.Moustache)
        c.Group(p.Line, [&] {
            for (const float s : {-1.f, 1.f})
                DrawHair(
                    c, p, who.HairColor,
                    Smooth({p(0, -0.46f), p(s * 0.3f, -0.5f), p(s * 0.7f, -0.34f), p(s * 0.92f, -0.52f),
                            p(s * 0.92f, -0.52f), p(s * 0.78f, -0.16f), p(s * 0.4f, -0.2f), p(0, -0.32f)}),
                    4,
                    {{{0, -0.48f}, {s * 0.56f, -0.52f}, {s * 0.94f, -0.5f}},
                     {{0, -0.34f}, {s * 0.5f, -0.16f}, {s * 0.94f, -0.4f}}});
        });
    if (who.Glasses)
        for (const float s : {-1.f, 1.f}) {
            c.Stroke(Circle(p(s * 0.42f, -0.83f), p.R * 0.3f), GlassesColor, p.R * 0.055f);
            c.Stroke(Shape().Move(p(s * 0.12f, -0.86f)).Line(p(0, -0.9f)), GlassesColor, p.R * 0.055f);
        }

    // Hair over the brow.
    if (who.Cut != Hair::None)
        c.Group(p.Line, [&] {
            DrawHair(
                c, p, who.HairColor,
                Smooth({p(-1.02f, -0.9f), p(-1.02f, -0.9f), p(-1.04f, -1.6f), p(-0.5f, -2.12f),
                        p(0.1f, -2.2f), p(0.7f, -2), p(1.06f, -1.5f), p(1.02f, -0.9f), p(1.02f, -0.9f),
                        p(0.82f, -1.36f), p(0.42f, -1.68f), p(0.3f, -1.5f), p(0.3f, -1.5f), p(0, -1.7f),
                        p(-0.42f, -1.52f), p(-0.42f, -1.52f), p(-0.56f, -1.66f), p(-0.86f, -1.3f)}),
                13,
                {{{0, -2.2f}, {-1.05f, -1.75f}, {-1.04f, -0.8f}},
                 {{0.07f, -2.2f}, {-0.34f, -1.95f}, {-0.5f, -1.4f}},
                 {{0.13f, -2.2f}, {0.34f, -1.95f}, {0.5f, -1.4f}},
                 {{0.2f, -2.2f}, {1.05f, -1.75f}, {1.03f, -0.8f}}},
                Smooth({p(-0.78f, -1.56f), p(-0.78f, -1.56f), p(-0.46f, -1.9f), p(0.1f, -2), p(0.62f, -1.86f),
                        p(0.62f, -1.86f), p(0.5f, -1.72f), p(0.05f, -1.83f), p(-0.4f, -1.72f)}));
        });

    DrawBrows(c, p, who, face);
    DrawHat(c, chin, p.R, who, 0, p.Line);
}

}  // namespace art
