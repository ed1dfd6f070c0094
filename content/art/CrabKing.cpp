/*
 * Paints the crab king in three layers, legs, mantle with claws, and head, which a caller can
 * place separately with the same chin and size. The head goes over the other two, since its shell
 * hides the inner ends of the legs and the top of the mantle. Within the head, the eyes come first
 * and the crown last, and one Face decides both eyes and mouth. Mirrored parts come from loops
 * over -1 and 1.
 */
#include "content/art/CrabKing.h"

namespace art {
namespace {

constexpr Color Red = Rgb(0xf2604c);
// These finishes and the outline are fixed, while the shapes grow with size: at half the size the
// lines look twice as thick against the figure.
constexpr Finish Soft{.Round = 26, .Light = 0.7f, .Shade = 0.6f};
constexpr Finish Small{.Round = 12, .Light = 0.8f, .Shade = 0.6f};
constexpr Finish Line{.Ink = 7};

// Places are measured in halves of the head's width, from the chin.
struct Place {
    Vec2 Chin;
    float R;
    // y grows downwards, so the head has negative values: with the chin at (200, 300) and R 100,
    // p(0.52, -2.02) is (252, 98).
    Vec2 operator()(float x, float y) const { return Chin + Vec2{x, y} * R; }
};

void Eyes(Canvas& c, const Place& p, Face face) {
    using enum Face::Feeling;
    const float r = p.R;
    for (const float s : {-1.f, 1.f}) {
        const Vec2 eye = p(s * 0.52f, -2.02f);
        c.Group(Line, [&] {
            c.Form(Smooth({p(s * 0.5f, -1.3f), p(s * 0.34f, -1.4f), p(s * 0.4f, -1.9f), p(s * 0.64f, -1.9f),
                           p(s * 0.66f, -1.3f)}),
                   {Lighter(Red, 0.1f), Darker(Red, 0.1f)}, Small);
            // A closed eye is a ball in the colour of the shell; the stroke below, which sags in
            // the middle, is the edge of its lid.
            c.Form(Circle(eye, r * 0.33f), face.Blinks ? Paint(Lighter(Red, 0.15f), Red) : palette::White,
                   Small);
        });
        if (face.Blinks) {
            c.Stroke(
                Smooth({eye + Vec2{-r * 0.2f, 0}, eye + Vec2{0, r * 0.1f}, eye + Vec2{r * 0.2f, 0}}, false),
                palette::Ink, r * 0.06f);
        } else {
            const float open = face.Feels == Surprised ? 0.13f : 0.18f;
            // The -s moves both pupils a little towards each other.
            c.Fill(Circle(eye + Vec2{-s * r * 0.05f, r * 0.03f}, r * open), palette::Ink);
            // There is no s in the gleam's own shift, so it sits at the upper left of both pupils,
            // as if from one light. It shrinks with the pupil.
            c.Fill(Circle(eye + Vec2{-s * r * 0.05f - r * open * 0.35f, r * (0.03f - open * 0.4f)},
                          r * open * 0.32f),
                   palette::White);
        }
        // How far the brow rises towards the crown, and away from it.
        const auto [inner, outer] = face.Feels == Surprised ? std::pair(0.16f, 0.14f)
                                    : face.Feels == Sad     ? std::pair(0.14f, -0.1f)
                                    : face.Feels == Angry   ? std::pair(-0.16f, 0.08f)
                                                            : std::pair(0.02f, 0.02f);
        // A larger rise means a smaller y. Angry puts the inner end at -2.24 and the outer at
        // -2.46, so the brows slope down to the middle; Sad gives -2.54 and -2.28, the other way
        // round.
        c.Stroke(Smooth({p(s * 0.28f, -2.4f - inner), p(s * 0.54f, -2.46f - (inner + outer) / 2),
                         p(s * 0.78f, -2.38f - outer)},
                        false),
                 Darker(Red, 0.75f), r * 0.1f);
    }
}

// The jewel in the crown is the third great splinter of the lighthouse's lens.
void Crown(Canvas& c, const Place& p) {
    c.Group(Line, [&] {
        c.Form(Polygon({p(-0.36f, -1.38f), p(-0.44f, -1.92f), p(-0.2f, -1.72f), p(0, -2.08f), p(0.2f, -1.72f),
                        p(0.44f, -1.92f), p(0.36f, -1.38f)},
                       6),
               {Rgb(0xffe27a), Rgb(0xf0a52e)}, Small);
        c.Form(Polygon({p(0, -1.82f), p(0.12f, -1.62f), p(0.04f, -1.42f), p(-0.1f, -1.56f)}, 3),
               {Rgb(0xe8fffb), Rgb(0x4fd8d0)}, {.Round = 5, .Light = 1});
    });
    // Outside the group, so that the glow gets no outline.
    c.Fill(Circle(p(0, -1.62f), p.R * 0.42f), Paint::Glow(Rgb(0xbafff4), 0.7f));
}

}  // namespace

void DrawCrabKingLegs(Canvas& c, Vec2 chin, float size) {
    const Place p{chin, size / 2};
    c.Group(Line, [&] {
        // The legs begin at 0.9, inside the shell's outline, and end at 1.41, outside it; so they
        // need the head drawn after them.
        for (const float s : {-1.f, 1.f})
            for (const float y : {-1.16f, -0.76f, -0.36f})
                c.Stroke(Smooth({p(s * 0.9f, y), p(s * 1.32f, y - 0.1f), p(s * 1.41f, y + 0.05f)}, false),
                         Darker(Red, 0.15f), p.R * 0.11f);
    });
}

void DrawCrabKingMantle(Canvas& c, Vec2 chin, float size) {
    const Place p{chin, size / 2};
    c.Group(Line, [&] {
        c.Form(Smooth({p(-0.5f, -0.15f), p(0.5f, -0.15f), p(1.05f, 0.25f), p(1.25f, 0.95f), p(1.25f, 0.95f),
                       p(-1.25f, 0.95f), p(-1.25f, 0.95f), p(-1.05f, 0.25f)}),
               {Rgb(0x9a63d8), Rgb(0x6a3fa8)}, Soft);
        c.Form(Smooth({p(-0.8f, 0), p(0, 0.24f), p(0.8f, 0), p(0.94f, 0.34f), p(0, 0.66f), p(-0.94f, 0.34f)}),
               {palette::White, Rgb(0xe6e2f2)}, Soft);
        for (const auto& [x, y] : {std::pair{-0.6f, 0.26f}, {-0.2f, 0.42f}, {0.24f, 0.42f}, {0.62f, 0.24f}})
            c.Fill(Drop(p(x, y), p.R * 0.05f, p.R * 0.1f), palette::Ink);
    });
    for (const float s : {-1.f, 1.f})
        c.Group(Line, [&] {
            const Vec2 claw = p(s * 0.98f, 0.52f);
            // Turns x round with the side, so that a negative x points to the middle of the body
            // for both claws.
            const auto at = [&](float x, float y) { return claw + Vec2{x * s, y} * p.R; };
            c.Form(Smooth({at(-0.2f, 0.06f), at(-0.34f, -0.3f), at(-0.1f, -0.62f), at(-0.1f, -0.62f),
                           at(-0.02f, -0.2f), at(0.14f, -0.22f), at(0.26f, -0.6f), at(0.26f, -0.6f),
                           at(0.38f, -0.16f), at(0.28f, 0.2f), at(0, 0.34f), at(-0.2f, 0.24f)}),
                   {Lighter(Red, 0.2f), Darker(Red, 0.12f)}, Soft);
        });
}

void DrawCrabKingHead(Canvas& c, Vec2 chin, float size, Face face) {
    const Place p{chin, size / 2};
    // Before the shell, which then covers the feet of the eye stalks at -1.3.
    Eyes(c, p, face);
    c.Group(Line, [&] {
        c.Form(Smooth({p(-1.3f, -0.95f), p(-0.95f, -1.46f), p(0, -1.62f), p(0.95f, -1.46f), p(1.3f, -0.95f),
                       p(1.02f, -0.3f), p(0.5f, 0.02f), p(0, 0.08f), p(-0.5f, 0.02f), p(-1.02f, -0.3f)}),
               {Lighter(Red, 0.22f), Darker(Red, 0.06f)}, Soft);
    });
    for (const float s : {-1.f, 1.f}) {
        c.Fill(Oval(p(s * 0.78f, -0.5f), {p.R * 0.24f, p.R * 0.16f}), Paint::Glow(Rgb(0xffb08a), 0.9f));
        for (const auto& [x, y] : {std::pair{0.66f, -1.2f}, {0.9f, -1.02f}, {0.98f, -0.78f}})
            c.Fill(Circle(p(s * x, y), p.R * 0.06f), Lighter(Red, 0.45f));
    }
    DrawMouth(c, p(0, -0.24f), size * 1.3f, face);
    // After the shell, as the crown's lower edge at -1.38 lies below the top of the shell at
    // -1.62.
    Crown(c, p);
}

}  // namespace art
