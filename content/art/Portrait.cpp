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
      .Cut = Hair::Curly,
      .Wears = Hat::Goggles,
      .HatColor = Rgb(0x9c5f36),
      .Clothes = Rgb(0xb5703c),
      .Collar = Rgb(0xfff4dc)}},
    {"Trader",
     {.Skin = Rgb(0xdba274),
      .HairColor = Rgb(0x7a5470),
      .Wears = Hat::Boater,
      .HatColor = Rgb(0xf3cb6a),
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

// What all parts of a portrait are drawn with: places are in halves of the head's width, from the chin.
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

// The eyes, the brows and the mouth, whose moods can be read from afar.
void DrawFace(Canvas& c, const Brush& p, const Person& who, Face face) {
    using enum Face::Feeling;
    const float r = p.R;
    const float open = face.Feels == Surprised ? 1.14f : face.Feels == Sad ? 0.94f : 1;
    for (const float s : {-1.f, 1.f}) {
        c.Fill(Oval(p(s * 0.6f, -0.5f), {r * 0.22f, r * 0.15f}),
               Paint::Glow(Rgb(0xff6f6f), face.Feels == Happy ? 0.75f : 0.55f));
        const Vec2 eye = p(s * 0.4f, -0.84f);
        if (face.Blinks) {
            c.Stroke(Smooth({eye + Vec2{-r * 0.18f, 0}, eye + Vec2{0, r * 0.08f}, eye + Vec2{r * 0.18f, 0}},
                            false),
                     palette::Ink, r * 0.06f);
        } else {
            c.Fill(Oval(eye, {r * 0.17f, r * 0.22f * open}), palette::White);
            c.Fill(Oval(eye + Vec2{r * 0.015f, r * 0.02f}, {r * 0.135f, r * 0.19f}),
                   {Rgb(0x3b2a50), Rgb(0x6a4a6c)});
            c.Fill(Circle(eye + Vec2{-r * 0.05f, -r * 0.08f}, r * 0.06f), palette::White);
            c.Fill(Circle(eye + Vec2{r * 0.05f, r * 0.09f}, r * 0.03f), Rgb(0xffffff, 0.8f));
            c.Stroke(Smooth({eye + Vec2{-r * 0.19f, -r * 0.1f * open}, eye + Vec2{0, -r * 0.24f * open},
                             eye + Vec2{r * 0.19f, -r * 0.1f * open}},
                            false),
                     palette::Ink, r * (who.Lashes ? 0.06f : 0.035f));
            if (who.Lashes)
                c.Stroke(Shape()
                             .Move(eye + Vec2{s * r * 0.17f, -r * 0.12f})
                             .Line(eye + Vec2{s * r * 0.27f, -r * 0.2f}),
                         palette::Ink, r * 0.05f);
        }
    }
    c.Stroke(Smooth({p(-0.07f, -0.52f), p(0.02f, -0.46f), p(0.09f, -0.54f)}, false), Darker(who.Skin, 0.55f),
             r * 0.05f);
}

// Over the hair, so that their mood is seen.
void DrawBrows(Canvas& c, const Brush& p, const Person& who, Face face) {
    using enum Face::Feeling;
    const float r = p.R;
    // Other hats come down to the brows.
    const bool hasRoom = who.Wears == Hat::None || who.Wears == Hat::Scarf || who.Wears == Hat::Sailor;
    // How far the brows rise at the nose and at the temples.
    const auto [inner, outer] = face.Feels == Surprised && hasRoom ? std::pair(0.14f, 0.16f)
                                : face.Feels == Sad                ? std::pair(0.15f, -0.06f)
                                : face.Feels == Angry              ? std::pair(-0.14f, 0.06f)
                                : face.Feels == Calm               ? std::pair(0.f, 0.f)
                                                                   : std::pair(0.05f, 0.05f);
    for (const float s : {-1.f, 1.f}) {
        c.Stroke(Smooth({p(s * 0.22f, -1.2f - inner), p(s * 0.42f, -1.28f - (inner + outer) / 2),
                         p(s * 0.6f, -1.18f - outer)},
                        false),
                 Darker(who.HairColor, 0.35f), r * 0.08f);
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
        c.Form(Smooth({p(-0.95f, -1.5f), p(0, -2.1f), p(0.95f, -1.5f), p(1.16f, -0.4f), p(1.05f, 0.45f),
                       p(0.5f, 0.3f), p(-0.5f, 0.3f), p(-1.05f, 0.45f), p(-1.16f, -0.4f)}),
               {who.HairColor, Darker(who.HairColor, 0.4f)}, p.Soft);
    if (who.Cut == Hair::Curly)
        for (int i = 0; i < 11; i++) {
            const float a = 3.14159f * (float(i) / 10 * 1.3f - 1.15f);
            c.Form(Circle(p(0, -1) + Vec2{std::cos(a), std::sin(a)} * p.R * 1.02f, p.R * 0.34f), p.Hair,
                   p.Small);
        }
    if (who.Cut == Hair::Bun && who.Wears == Hat::None)
        c.Group(p.Line, [&] { c.Form(Circle(p(0, -2.3f), p.R * 0.42f), p.Hair, p.Soft); });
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
    c.Group(p.Line, [&] {
        for (const float s : {-1.f, 1.f}) {
            c.Form(Oval(p(s * 0.98f, -0.88f), {p.R * 0.2f, p.R * 0.25f}), who.Skin, p.Small);
            c.Fill(Oval(p(s * 1, -0.87f), {p.R * 0.1f, p.R * 0.14f}), Darker(who.Skin, 0.3f));
        }
        c.Form(Smooth({p(-0.98f, -1.1f), p(-0.7f, -1.78f), p(0, -2), p(0.7f, -1.78f), p(0.98f, -1.1f),
                       p(0.86f, -0.4f), p(0.42f, -0.04f), p(0, 0.03f), p(-0.42f, -0.04f), p(-0.86f, -0.4f)}),
               {Lighter(who.Skin, 0.15f), who.Skin}, p.Soft);
    });

    DrawFace(c, p, who, face);
    if (who.Beard)
        c.Group(p.Line, [&] {
            c.Form(Smooth({p(-0.96f, -0.8f), p(-0.96f, -0.8f), p(-0.66f, -0.42f), p(-0.28f, -0.44f),
                           p(0, -0.34f), p(0.28f, -0.44f), p(0.66f, -0.42f), p(0.96f, -0.8f), p(0.96f, -0.8f),
                           p(0.9f, -0.1f), p(0.5f, 0.34f), p(0, 0.46f), p(-0.5f, 0.34f), p(-0.9f, -0.1f)}),
                   p.Hair, p.Soft);
        });
    DrawMouth(c, chin, size, face);
    if (who.Moustache)
        c.Group(p.Line, [&] {
            for (const float s : {-1.f, 1.f})
                c.Form(Smooth({p(0, -0.46f), p(s * 0.3f, -0.5f), p(s * 0.7f, -0.34f), p(s * 0.92f, -0.52f),
                               p(s * 0.92f, -0.52f), p(s * 0.78f, -0.16f), p(s * 0.4f, -0.2f), p(0, -0.32f)}),
                       p.Hair, p.Small);
        });
    if (who.Glasses)
        for (const float s : {-1.f, 1.f}) {
            c.Fill(Circle(p(s * 0.42f, -0.83f), p.R * 0.3f), Rgb(0xd6f4ff, 0.25f));
            c.Stroke(Circle(p(s * 0.42f, -0.83f), p.R * 0.3f), Rgb(0xd9603f), p.R * 0.065f);
            c.Stroke(Shape().Move(p(s * 0.12f, -0.86f)).Line(p(0, -0.9f)), Rgb(0xd9603f), p.R * 0.065f);
        }

    // Hair over the brow.
    if (who.Cut != Hair::None)
        c.Group(p.Line, [&] {
            c.Form(Smooth({p(-1.02f, -0.9f), p(-1.02f, -0.9f), p(-1.04f, -1.6f), p(-0.5f, -2.12f),
                           p(0.1f, -2.2f), p(0.7f, -2), p(1.06f, -1.5f), p(1.02f, -0.9f), p(1.02f, -0.9f),
                           p(0.82f, -1.36f), p(0.42f, -1.68f), p(0.3f, -1.5f), p(0.3f, -1.5f), p(0, -1.7f),
                           p(-0.42f, -1.52f), p(-0.42f, -1.52f), p(-0.56f, -1.66f), p(-0.86f, -1.3f)}),
                   p.Hair, p.Soft);
        });

    DrawBrows(c, p, who, face);
    DrawHat(c, chin, p.R, who, 0, p.Line);
}

}  // namespace art
