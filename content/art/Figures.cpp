// The parts that the people of the islands are put together from, for content/figures/.
#include <algorithm>
#include <cmath>

#include "content/art/FigureParts.h"
#include "content/art/Groups.h"
#include "content/art/Portrait.h"
#include "content/builder/Picture.h"

namespace art {

namespace {

struct Outfit {
    // Looks the person up with PersonNamed and names the folder of the pictures, so it has to fit
    // both.
    const char* Who;
    // An apron is drawn in shades of the trousers' colour and has none of its own.
    Color Pants, Shoes;
    bool Apron = false;
    bool Bag = false;
};

// The head of a person, as the portraits show it, from any side. `chin` is where it ends, `r` half its width.
void DrawHead(Canvas& c, Vec2 chin, float r, const Person& who, float degrees, Mood mood) {
    const Turned turn(degrees);
    // The chin is the origin, so heights on the head are negative: the eyes are at -0.82 and the
    // crown is near -2. Width and height are stretched separately to suit the person.
    const auto p = [&](float x, float y) { return chin + Vec2{x * who.Wide, y * who.Tall} * r; };
    // A place on the face, which turns with the head and narrows towards the chin.
    const auto f = [&](float x, float y) {
        // 0 down to a height of -0.95, then rising to 1 at the chin. Squared, it narrows the face
        // slowly at first: the factor is 0.97 at the eyes' lower edge, about 0.87 halfway down and
        // 0.55 at the chin.
        const float low = std::clamp((y + 0.95f) / 0.95f, 0.f, 1.f);
        return p(turn.X(x) * (0.97f - 0.42f * low * low), y);
    };
    const Finish soft{.Round = r * 0.16f, .Light = 0.6f, .Shade = 0.55f};
    const Finish small{.Round = r * 0.08f, .Light = 0.7f, .Shade = 0.6f};
    const Paint hair(Lighter(who.HairColor, 0.18f), Darker(who.HairColor, 0.12f));
    const bool front = turn.ShowsFace();
    // The sine is 0.56 at 34 degrees and 0.91 at 66, so of the directions in Facings only Right
    // counts as seen from the side.
    const bool aside = front && turn.SideX(0) > 0.7f;  // the face is seen from the side

    // Strands of different lengths, from the crown down, for hair that is seen from behind.
    const auto locks = [&](float low) {
        for (const auto [x, shorter] :
             {Vec2{-0.66f, 0.05f}, {-0.36f, 0.3f}, {-0.02f, 0.03f}, {0.3f, 0.3f}, {0.64f, 0.02f}}) {
            // The strands move with the back of the head: not at all at 180 degrees, and by 0.31
            // to the left at 142.
            const float at = turn.SideX(180) * 0.5f + x;
            // The tops stand at 0.45 of the spread and the tips at 0.96, so the strands run
            // together at the crown.
            const Vec2 top = p(at * 0.45f, -1.75f), tip = p(at * 0.96f, low - shorter);
            c.Fill(Smooth({top, top, p(at + 0.05f, -0.95f), tip, tip, p(at - 0.03f, -0.95f)}),
                   Darker(who.HairColor, 0.7f).WithAlpha(0.4f));
        }
    };

    // Hair that hangs or sits behind the head.
    const auto behind = [&] {
        const Paint shaded(who.HairColor, Darker(who.HairColor, 0.35f));
        // From behind, long hair is one shape over head and neck, with strands on it. From the
        // front it is two separate pieces.
        if (who.Cut == Hair::Long && !front) {
            c.Form(Smooth({p(-0.95f, -1.4f), p(0, -1.9f), p(0.95f, -1.4f), p(1.08f, -0.5f), p(0.86f, 0.3f),
                           p(0, 0.42f), p(-0.86f, 0.3f), p(-1.08f, -0.5f)}),
                   shaded, soft);
            locks(0.2f);
        } else if (who.Cut == Hair::Long) {
            // Only beside the neck: below the chin the hair would look like a beard.
            const float inner = 0.52f - degrees / 140;
            for (const float side : {-1.f, 1.f}) {
                // Once the head is turned, the right piece would hang in front of the face's side,
                // so only the left one stays.
                if (side > 0 && degrees > 0) continue;
                c.Form(Smooth({p(side * 0.7f, -1.6f), p(side * 1.06f, -0.6f), p(side * 1.02f, 0.22f),
                               p(side * (inner + 0.26f), 0.42f), p(side * inner, 0.16f),
                               p(side * inner, -0.6f)}),
                       shaded, soft);
            }
        }
        if (who.Cut == Hair::Curly || who.Cut == Hair::ShortCurls) {
            // The rings get smaller towards the middle and together cover the head from behind.
            // From the front the skull is drawn over this hair, so the outer ring is enough.
            for (const float ring : {1.f, 0.5f, 0.f}) {
                if (ring < 1 && front) break;
                // Since 5 and 12 share no factor, i * 5 % 12 reaches each of the twelve places
                // once. The angles run from -1.2 pi to 0.2 pi, over the top, and leave a gap at
                // the neck.
                for (int i = 0; i < 12; i++) {
                    // Drawn out of order: one after the other the curls would wind like a snail's shell.
                    const float a = 3.14159f * (float(i * 5 % 12) / 11 * 1.4f - 1.2f);
                    const Vec2 at = p(std::cos(a) * 0.98f * ring, std::sin(a) * 0.98f * ring - 1);
                    // Y grows downwards, so a larger value is a lower curl. Short curls stop at
                    // -1.3 on the outer ring and at -0.6 on the inner ones.
                    if (who.Cut == Hair::ShortCurls && at.Y > p(0, ring < 1 ? -0.6f : -1.3f).Y) continue;
                    c.Form(Circle(at, r * 0.34f), hair, small);
                }
            }
        }
    };
    // The bun sits on the crown, or in the neck below a hat.
    const auto bun = [&](bool near) {
        // Called once before the head and once after it, and draws in just one of them: behind the
        // head when the face shows, over it otherwise.
        if (who.Cut != Hair::Bun || near == front) return;
        // The back of the head moves against the face: 0 from the front, -0.56 at 34 degrees and
        // -0.91 at 66. On the crown little of it is used, in the neck nearly all.
        const float back = turn.SideX(180);
        if (who.Wears == Hat::None)
            c.Form(Circle(p(back * 0.3f, -2.26f), r * 0.4f), hair, soft);
        else
            c.Group({.Ink = 3}, [&] { c.Form(Circle(p(back * 0.96f, -0.56f), r * 0.3f), hair, soft); });
    };

    c.Group(Line, [&] {
        // Before the skull, which then covers the middle of this hair and leaves its edges
        // showing.
        if (front) behind();
        bun(false);
        // From behind one sees the neck, and not the jaw; from the side, all jaws are round.
        const Shape skull = front && !aside ? Skull(chin, r, who, turn.SideX(0))
                                            : Skull(chin, r, {.Wide = who.Wide, .Tall = who.Tall});
        c.Form(skull, {Lighter(who.Skin, 0.15f), who.Skin}, soft);

        // Blush, eyes, brows and nose are cut to the skull, so what slides to the edge does not
        // stick out over the cheek.
        if (front)
            c.Clip(skull, [&] {
                for (const float side : {-0.56f, 0.56f}) {
                    const float breadth = turn.Breadth(side);
                    if (breadth > 0.2f)
                        c.Fill(Oval(f(side, -0.48f), {r * 0.21f * breadth, r * 0.14f}),
                               Paint::Glow(Rgb(0xff6f6f), 0.6f));
                }
                for (const float side : {-0.38f, 0.38f}) {
                    const float breadth = turn.Breadth(side);
                    // At 66 degrees the right eye has a breadth of only 0.03 and is left out
                    // together with its lashes and brow.
                    if (breadth < 0.12f) continue;
                    DrawEye(c, f(side, -0.82f), r * who.Eyes.Size, breadth, mood, who.Eyes.Iris);
                    // Lashes belong to open eyes; with closed lids they would hang in the air, and
                    // glasses have their rim there.
                    if (who.Lashes && !who.Glasses && mood == Mood::Awake) {
                        const float out = side > 0 ? 1.f : -1.f;
                        c.Stroke(
                            Shape().Move(f(side + out * 0.16f, -0.95f)).Line(f(side + out * 0.27f, -1.03f)),
                            palette::Ink, r * 0.055f);
                    }
                    // Moves the inner ends of the brows. Positive is down, so Effort at 0.1
                    // frowns, while Sad at -0.16 raises them; the middle follows by half.
                    const float lift = mood == Mood::Effort  ? 0.1f
                                       : mood == Mood::Happy ? -0.05f
                                       : mood == Mood::Sad   ? -0.16f
                                                             : 0;
                    // The inner end is the left point of the right brow and the right point of the
                    // left one, hence the two opposite tests of `side`.
                    c.Stroke(
                        Smooth({f(side - 0.17f, -1.2f + (side > 0 ? lift : 0)), f(side, -1.27f + lift / 2),
                                f(side + 0.17f, -1.2f + (side < 0 ? lift : 0))},
                               false),
                        Darker(who.HairColor, 0.35f), r * 0.08f * who.Brows.Thick);
                }
                if (aside) return;  // the nose stands out from the face, and is drawn later
                if (who.Nose.Wide > 0.1f)
                    c.Fill(Oval(f(0.02f, -0.54f), Vec2{1, 0.8f} * (r * who.Nose.Wide)),
                           {Lighter(who.Skin, 0.2f), Mix(who.Skin, Rgb(0xe8705a), 0.35f)});
                c.Stroke(Smooth({f(0.02f - who.Nose.Wide, -0.53f), f(0.03f, -0.46f),
                                 f(0.02f + who.Nose.Wide, -0.54f)},
                                false),
                         Darker(who.Skin, 0.5f), r * 0.05f);
            });

        // Short hair covers the back of the head; it shows on the side that is turned to us.
        std::vector<Vec2> cap;
        // From the front at 0 degrees the cap stays empty, and the fringe further down is the only
        // hair on the brow.
        if (front) {
            // The front edge of the hair on the temple. It goes from -0.81 at 34 degrees to -0.37
            // at 66, so the cap covers more of the head the further it turns.
            const float edge = turn.SideX(-88);
            if (degrees > 0) {
                cap = {p(-1.0f, -1.5f),       p(-0.4f, -2.02f),        p(edge + 0.55f, -1.7f),
                       p(edge + 0.3f, -1.1f), p(edge + 0.16f, -0.72f), p(edge, -0.42f),
                       p(-1.0f, -0.34f),      p(-1.02f, -0.9f)};
            }
        } else {
            cap = {p(-1.0f, -1.1f), p(-0.74f, -1.82f), p(0, -2.05f), p(0.74f, -1.82f),  p(1, -1.1f),
                   p(0.9f, -0.42f), p(0.46f, -0.16f),  p(0, -0.26f), p(-0.46f, -0.16f), p(-0.9f, -0.42f)};
        }
        // An empty list has no outline to draw. The clip holds the hair to the skull, since some
        // of its points lie at or beyond the edge.
        if (!cap.empty())
            c.Clip(skull, [&] {
                c.Form(Smooth(cap), hair, small);
                if (!front) locks(-0.42f);
            });
        // The comparison relies on the order of Whiskers: a value at or after Beard gets this
        // shape, so a new kind has to be put in with that in mind.
        if (who.Grows >= Whiskers::Beard && front) {
            // A full beard, round below and up to the ears: it keeps to the jaw when the head turns.
            const float ahead = turn.SideX(0);
            // Like f but without the narrowing towards the chin, because a beard keeps its breadth
            // where the face gets thinner.
            const auto b = [&](float x, float y) { return p(turn.X(x) * 0.98f, y); };
            // Half the breadth of the lower edge, which makes BroadBeard more than twice as wide
            // there as the others.
            const float end = who.Grows == Whiskers::BroadBeard ? 0.48f : 0.21f;
            const Vec2 ear = p(turn.SideX(-92) * 0.97f, -0.86f);
            // The outline starts at the ear, runs along the upper edge to the right and returns
            // below the chin. The lower points lean with `ahead`, so the beard points where the
            // face does.
            c.Form(Smooth({ear, ear, b(-0.62f, -0.44f), b(-0.28f, -0.44f), b(0, -0.34f), b(0.28f, -0.44f),
                           b(0.62f, -0.44f), b(0.98f, -0.85f), b(0.98f, -0.85f),
                           p(std::min(turn.X(0.9f) + 0.02f, 0.92f), -0.2f), p(end + 0.4f * ahead, 0.26f),
                           p(0.45f * ahead, 0.32f), p(0.35f * ahead - end, 0.26f),
                           p(0.5f * ahead - 0.9f, -0.2f)}),
                   hair, soft);
        }
        // From the side f would press the right half flat, as x = 0.5 and x = 0.62 both end at the
        // edge. The outline is therefore given in fixed places with p.
        if (who.Grows == Whiskers::Goatee && aside)
            c.Form(Smooth({p(0.3f, -0.08f), p(0.52f, -0.12f), p(0.72f, -0.24f), p(0.84f, -0.3f),
                           p(0.8f, -0.04f), p(0.62f, 0.1f), p(0.42f, 0.07f)}),
                   hair, small);
        else if (who.Grows == Whiskers::Goatee && front)
            c.Form(Smooth({f(-0.62f, -0.16f), f(-0.3f, -0.07f), f(0, -0.05f), f(0.3f, -0.07f),
                           f(0.62f, -0.16f), f(0.5f, 0.08f), f(0, who.Jaw.Low + 0.11f), f(-0.5f, 0.08f)}),
                   hair, small);
        for (const float side : {-92.f, 92.f}) {
            const float breadth = turn.SideBreadth(side);
            // At 92 degrees the breadth from the front is -0.03, so the limit of -0.1 lets both
            // ears through there and drops the far one on a turned head. Long hair covers them
            // from behind.
            if (breadth < -0.1f || (who.Cut == Hair::Long && !front)) continue;
            const Vec2 at = p(turn.SideX(side) * 0.97f, -0.86f);
            c.Form(Oval(at, Vec2{0.19f, 0.24f} * (r * who.Ears)), who.Skin, small);
            c.Fill(Oval(at, Vec2{0.09f, 0.13f} * (r * who.Ears)), Darker(who.Skin, 0.3f));
        }

        // A second clip for the mouth, because it has to come after the beard, which would cover
        // it.
        if (front)
            c.Clip(skull, [&] {
                // The middle of the line is higher than its corners, -0.23 against -0.16, which
                // turns the mouth down. The return skips the open mouth and the teeth.
                if (mood == Mood::Sad) {
                    c.Stroke(
                        Smooth({f(-0.18f, -0.16f), f(-0.08f, -0.23f), f(0.08f, -0.23f), f(0.18f, -0.16f)},
                               false),
                        Rgb(0x8a2f45), r * 0.075f);
                    return;
                }
                // Sets how far the lower lip drops: to -0.07 when happy, -0.11 normally and -0.2
                // in an effort. The upper lip stays where it is.
                const float open = mood == Mood::Happy ? 1.25f : mood == Mood::Effort ? 0.5f : 1;
                // In profile the mouth is moved back by 0.2, or its right half would be folded
                // onto the edge of the face.
                const auto m = [&](float x, float y) { return f(aside ? x - 0.2f : x, y); };
                c.Fill(Smooth({m(-0.2f, -0.3f), m(-0.2f, -0.3f), m(0, -0.25f), m(0.2f, -0.3f), m(0.2f, -0.3f),
                               m(0.11f, -0.28f + 0.17f * open), m(-0.11f, -0.28f + 0.17f * open)}),
                       {Rgb(0x8a2f45), Rgb(0xe8707a)});
                // The breadth is 0.83 at 34 degrees and 0.41 at 66, so teeth show in Down and
                // DownRight.
                if (mood != Mood::Effort && turn.Breadth(0) > 0.5f)  // a single tooth would be a fang
                    c.Fill(Smooth({f(-0.17f, -0.295f), f(-0.17f, -0.295f), f(0, -0.25f), f(0.17f, -0.295f),
                                   f(0.17f, -0.295f), f(0, -0.2f)}),
                           palette::White);
            });
        if ((who.Grows == Whiskers::Moustache || who.Grows == Whiskers::Walrus) && front) {
            // In profile both ends at the nose start further forward, and the right half is
            // dropped because its outer end has turned out of sight.
            const float root = aside ? 0.5f : 0;
            for (const float side : {-1.f, 1.f})
                if (turn.Breadth(side * 0.74f) > 0)
                    c.Form(Smooth({f(root, -0.48f), f(side * 0.34f, -0.5f), f(side * 0.74f, -0.42f),
                                   f(side * 0.74f, -0.42f), f(side * 0.4f, -0.2f), f(root, -0.3f)}),
                           hair, small);
        }
        // Drawn outside the clip, since this nose has to reach past the outline of the face. One
        // with Wide = 0.25 is 0.17 r high on either side of its middle.
        if (aside) {
            const float nose = r * (0.08f + who.Nose.Wide * 0.36f);
            c.Form(Oval(p(0.88f, -0.57f), {nose * 1.2f, nose}),
                   {Lighter(who.Skin, 0.1f), Mix(who.Skin, Rgb(0xe8705a), who.Nose.Wide)}, small);
        }
        if (who.Glasses && front) {
            for (const float side : {-0.4f, 0.4f}) {
                const float breadth = turn.Breadth(side);
                // In profile the right lens is gone. The left one is drawn at no less than half
                // its breadth, so that it stays a lens and not a line.
                if (breadth < 0.2f) continue;
                const float high = r * 0.3f * who.Wide;
                const Shape lens = Oval(f(side, -0.82f), {high * std::max(breadth, 0.5f), high});
                c.Stroke(lens, GlassesColor, r * 0.05f);
            }
            // The bridge needs a lens at both ends, so it depends on the right one, which is the
            // first to vanish.
            if (turn.Breadth(0.4f) > 0.2f)
                c.Stroke(Shape().Move(f(-0.1f, -0.87f)).Line(f(0.1f, -0.87f)), GlassesColor, r * 0.05f);
        }

        // Hair over the brow: its tips turn with the face, its top is the same from all sides.
        if (front) {
            // Under a hat the tips move up by 0.3, out of the way of the eyes. Goggles leave the
            // brow as it is without a hat.
            const float underHat = who.Wears == Hat::None || who.Wears == Hat::Goggles ? 0 : 0.3f;
            // The upper edge runs from left to right, so the tips added below have to go from
            // right to left; in another order the outline would cross itself.
            std::vector<Vec2> fringe = {p(-1.02f, -1.0f), p(-1.04f, -1.6f), p(-0.5f, -2.12f), p(0.1f, -2.2f),
                                        p(0.7f, -2),      p(1.06f, -1.5f),  p(1.02f, -1.0f)};
            for (const Vec2 tip : {Vec2{0.82f, -1.36f},
                                   {0.42f, -1.5f},
                                   {0.3f, -1.34f},
                                   {0, -1.52f},
                                   {-0.42f, -1.3f},
                                   {-0.56f, -1.46f},
                                   {-0.86f, -1.32f}})
                fringe.push_back(f(tip.X, std::abs(tip.X) < 0.8f ? tip.Y - underHat : tip.Y));
            c.Form(Smooth(fringe), hair, soft);
        }
        // From behind this hair is nearer than the head, so it comes after the skull, the cap and
        // the ears.
        if (!front) behind();
        bun(true);
    });
    // Last and outside the group, so the hat lies over all the hair; Line is handed on for its
    // outline.
    DrawHat(c, chin, r, who, degrees, Line);
}

// From the hips to the neck; `foot` is the middle of the hips, `u` a unit.
void DrawBody(Canvas& c, Vec2 foot, float u, const Person& who, const Outfit& outfit, float degrees) {
    const Turned turn(degrees);
    // Here y counts upwards from the hips, against the head's way: 0.31 at the neck is 99 pixels
    // above `foot` when u is 320.
    const auto p = [&](float x, float y) { return foot + Vec2{x, -y} * u; };
    // Half the width of the body: 0.145 from the front and the back, about 0.127 at 66 degrees.
    // The outline itself does not turn, it only gets narrower.
    const float w = 0.145f - 0.02f * std::abs(turn.SideX(0));  // people are broader than deep
    // For what is fixed to the chest and moves round with it. Things that go right round the body
    // use p.
    const auto f = [&](float x, float y) { return p(turn.X(x) * w, y); };
    const Finish soft{.Round = u * 0.03f, .Light = 0.6f, .Shade = 0.6f},
        small{.Round = u * 0.014f, .Shade = 0.6f};
    c.Group(Line, [&] {
        // Trousers, down to where the legs begin.
        c.Form(Smooth({p(-w * 0.98f, 0.08f), p(w * 0.98f, 0.08f), p(w, -0.02f), p(w * 0.7f, -0.075f),
                       p(0, -0.06f), p(-w * 0.7f, -0.075f), p(-w, -0.02f)}),
               {outfit.Pants, Darker(outfit.Pants, 0.2f)}, soft);
        // The shirt's lower edge lies over the trousers drawn before, which closes the waist in
        // all directions.
        const Shape shirt = Smooth({p(-w * 0.62f, 0.3f), p(0, 0.31f), p(w * 0.62f, 0.3f), p(w * 1.0f, 0.23f),
                                    p(w * 1.06f, 0.05f), p(w * 0.9f, 0.015f), p(0, 0), p(-w * 0.9f, 0.015f),
                                    p(-w * 1.06f, 0.05f), p(-w * 1.0f, 0.23f)});
        // A waistcoat covers the trunk in its own colour. The sleeves, in the picture of the arm,
        // take Clothes in any case and so show the shirt below it.
        const Color cloth = who.Dressed == Dress::Waistcoat ? who.Over : who.Clothes;
        c.Form(shirt, {Lighter(cloth, 0.14f), Darker(cloth, 0.14f)}, soft);
        // Stripes, straps and belt are drawn a little too wide, up to 1.1 w, and cut here so that
        // they end exactly at the shirt's edge.
        c.Clip(shirt, [&] {
            if (who.Dressed == Dress::Jersey)
                for (const float y : {0.09f, 0.15f, 0.21f})
                    c.Stroke(
                        Smooth({p(-w * 1.1f, y + 0.01f), p(0, y - 0.005f), p(w * 1.1f, y + 0.01f)}, false),
                        Lighter(cloth, 0.6f), u * 0.02f);
            if (outfit.Apron && !turn.ShowsFace()) {
                const Vec2 back = p(turn.SideX(180) * w * 0.5f, 0.13f);
                // The sign of x changes between both ends, so the two straps cross on the back.
                // These offsets are in pixels, with y downwards.
                for (const float x : {-0.07f, 0.07f})
                    c.Stroke(
                        Shape().Move(back + Vec2{x * u, -0.17f * u}).Line(back - Vec2{x * u, -0.14f * u}),
                        Darker(outfit.Pants, 0.05f), u * 0.032f);
            } else if (outfit.Apron) {
                for (const float x : {-0.45f, 0.45f})
                    c.Stroke(Shape().Move(f(x, 0.32f)).Line(f(x, 0.1f)), Darker(outfit.Pants, 0.05f),
                             u * 0.034f);
                // The bib is made with f and so slides and narrows with the chest. Its lower edge
                // ends at the waist, where the band covers it.
                c.Form(Polygon({f(-0.62f, 0.165f), f(0.62f, 0.165f), f(0.7f, 0), f(-0.7f, 0)}, u * 0.015f),
                       {Lighter(outfit.Pants, 0.12f), outfit.Pants}, small);
                // At 66 degrees the right button has turned out of sight and is left out, as f
                // would leave it at the edge.
                for (const float x : {-0.45f, 0.45f})
                    if (turn.Breadth(x) > 0) c.Fill(Circle(f(x, 0.145f), u * 0.013f), palette::Gold);
                // The pocket shows in Down and DownRight; in profile it would be squeezed against
                // the side.
                if (turn.Breadth(0) > 0.5f)
                    c.Stroke(Smooth({f(-0.3f, 0.115f), f(-0.3f, 0.115f), f(-0.26f, 0.075f), f(0, 0.062f),
                                     f(0.26f, 0.075f), f(0.3f, 0.115f), f(0.3f, 0.115f)}),
                             Darker(outfit.Pants, 0.3f), u * 0.012f);
            }
            // Bib and trousers in one would look like a ball, so there is always something round the waist.
            if (outfit.Apron) {
                c.Stroke(Smooth({p(-w * 1.08f, 0.055f), p(-w * 0.9f, 0.032f), p(0, 0.015f),
                                 p(w * 0.9f, 0.032f), p(w * 1.08f, 0.055f)},
                                false),
                         Darker(outfit.Pants, 0.3f), u * 0.036f);
            } else {
                c.Stroke(Smooth({p(-w * 1.1f, 0.045f), p(0, 0.025f), p(w * 1.1f, 0.045f)}, false),
                         Rgb(0x7a4a30), u * 0.032f);
                if (turn.ShowsFace())
                    c.Fill(Box({f(0, 0).X - u * 0.018f, p(0, 0.055f).Y, u * 0.036f, u * 0.034f}, 3),
                           palette::Gold);
            }
        });
        // A scarf or a collar; what hangs from it does so where the face is.
        const Paint scarf(Lighter(who.Collar, 0.15f), Darker(who.Collar, 0.1f));
        // Outside the clip, because the scarf rises to 0.335, above the shirt's upper edge, to
        // fill the gap below the chin.
        c.Form(Smooth({p(-w * 0.78f, 0.31f), p(0, 0.335f), p(w * 0.78f, 0.31f), p(w * 0.7f, 0.255f),
                       p(0, 0.235f), p(-w * 0.7f, 0.255f)}),
               scarf, small);
        // One branch for each way of dressing, and the last one, two scarf ends with a knot,
        // serves all that have none of their own.
        if (turn.ShowsFace() && who.Dressed == Dress::Shawl) {
            c.Form(Smooth({f(-0.95f, 0.29f), f(-0.95f, 0.29f), f(0, 0.25f), f(0.95f, 0.29f), f(0.95f, 0.29f),
                           f(0.6f, 0.2f), f(0, 0.12f), f(-0.6f, 0.2f)}),
                   scarf, small);
            c.Fill(Circle(f(0, 0.2f), u * 0.016f), palette::Gold);
        } else if (turn.ShowsFace() && who.Dressed == Dress::Cardigan) {
            for (const float x : {-0.4f, 0.4f})
                c.Form(Oval(f(x, 0.25f), {u * 0.062f * std::max(turn.Breadth(x), 0.4f), u * 0.04f}), scarf,
                       small);
        } else if (turn.ShowsFace() && who.Dressed == Dress::Coat) {
            for (const float x : {-0.62f, -0.44f, -0.24f, 0.24f, 0.44f, 0.62f})
                c.Form(Circle(f(x, 0.14f + 0.2f * x * x), u * 0.014f), who.Collar, small);
            c.Form(Circle(f(0, 0.13f), u * 0.03f), who.Collar, small);
        } else if (turn.ShowsFace()) {
            c.Form(LeafShape(f(0, 0.27f), f(-0.24f, 0.13f), u * 0.055f), Darker(who.Collar, 0.08f), small);
            c.Form(LeafShape(f(0, 0.27f), f(0.2f, 0.15f), u * 0.055f), who.Collar, small);
            // The knot comes last to cover the place where both ends begin.
            c.Form(Circle(f(0, 0.262f), u * 0.026f), Lighter(who.Collar, 0.1f), small);
        }
        if (outfit.Bag) {
            const Color leather = Rgb(0xa9683a);
            // With the face in sight only the strap is seen, across the chest and cut to the
            // shirt. From behind it is the bag itself, which may stand out over the body.
            if (turn.ShowsFace()) {
                c.Clip(shirt, [&] {
                    // The ends are fixed to the sides while the middle turns with the chest, which
                    // bends the strap round the body.
                    c.Stroke(Smooth({p(-w, 0.28f), f(0, 0.16f), p(w, 0.03f)}, false), leather, u * 0.026f);
                });
            } else {
                const Vec2 at = p(turn.SideX(180) * w * 0.6f, 0.15f);
                c.Form(Box({at.X - u * 0.088f, at.Y - u * 0.085f, u * 0.176f, u * 0.17f}, u * 0.04f),
                       {Lighter(leather, 0.2f), leather}, soft);
                // The flap has the corner and width of the bag and half its height, so its edge
                // and the clasp both lie at `at`.
                c.Form(Box({at.X - u * 0.088f, at.Y - u * 0.085f, u * 0.176f, u * 0.085f}, u * 0.035f),
                       {Lighter(leather, 0.32f), Lighter(leather, 0.08f)}, small);
                c.Fill(Circle(at, u * 0.016f), palette::Gold);
            }
        }
    });
}

void DrawShoe(Canvas& c, Vec2 ankle, float u, Color color, float degrees) {
    const Turned turn(degrees);
    const float ahead = turn.SideX(0), toViewer = turn.SideBreadth(0);
    c.Group(Line, [&] {
        // Moves the toe where the foot points: 9.6 pixels down from the front, 15 to the right at
        // 66 degrees. The limit of -0.3 keeps it from climbing up the ankle when seen from behind.
        const Vec2 toe = ankle + Vec2{ahead * 0.052f, 0.012f + std::max(toViewer, -0.3f) * 0.018f} * u;
        c.Form(Smooth({ankle + Vec2{-0.045f, -0.055f} * u, ankle + Vec2{0.045f, -0.055f} * u,
                       ankle + Vec2{0.052f, 0.01f} * u, ankle + Vec2{0, 0.035f} * u,
                       ankle + Vec2{-0.052f, 0.01f} * u}),
               color, {.Round = u * 0.012f});
        // The toe is longest in profile, 0.068 u against 0.055 u from the front.
        c.Form(Oval(toe, {u * (0.055f + 0.014f * std::abs(ahead)), u * 0.042f}),
               {Lighter(color, 0.2f), color}, {.Round = u * 0.018f});
        c.Stroke(
            Smooth({toe + Vec2{-0.05f, 0.022f} * u, toe + Vec2{0, 0.038f} * u, toe + Vec2{0.05f, 0.022f} * u},
                   false),
            Darker(color, 0.4f), u * 0.012f);
    });
}

// Adds the heads, bodies and feet for the directions, then one arm, leg and hand. The drawing
// functions run later, so they copy person and outfit; a reference to the caller's local list
// would no longer be valid.
void AddPerson(std::vector<Picture>& all, const Outfit& outfit) {
    const Person& who = PersonNamed(outfit.Who);
    const std::string folder = std::string("Figures/") + outfit.Who + "/";
    const float r = 0.2f * Unit;

    const std::pair<const char*, Mood> moods[] = {{"Head", Mood::Awake},
                                                  {"HeadBlink", Mood::Blink},
                                                  {"HeadHappy", Mood::Happy},
                                                  {"HeadEffort", Mood::Effort},
                                                  {"HeadSad", Mood::Sad}};
    for (const Facing& facing : Facings) {
        const std::string name = std::string("_") + facing.Name;
        for (const auto& [part, mood] : moods) {
            // From behind the moods would look alike, so only the Awake head is made there.
            // Whoever shows a figure from TopRight or Top finds no other key.
            if (mood != Mood::Awake && !Turned(facing.Degrees).ShowsFace()) continue;
            // Only the film has a sad figure.
            if (mood == Mood::Sad && folder + name != "Figures/Tidewick/_DownRight") continue;
            // With r = 64 the picture is 199 by 231 pixels.
            const Vec2 size{std::ceil(r * 3.1f), std::ceil(r * 3.6f)};
            // The space of 0.62 r below the chin holds beards and hanging hair. The pivot is
            // computed from the same chin, so the head turns and sits on that point.
            const Vec2 chin{size.X / 2, size.Y - r * 0.62f};
            all.push_back({.Key = folder + part + name,
                           .Size = size,
                           .Draw = [=](Canvas& c) { DrawHead(c, chin, r, who, facing.Degrees, mood); },
                           .Pivot = {0.5f, (size.Y - chin.Y) / size.Y},
                           .PixelsPerUnit = Unit});
        }
        // The hips are at y = 116 of 152, which leaves 36 below them; the pivot further down
        // repeats this as 36 / 152. The three numbers have to change together.
        const Vec2 body{128, 152};
        all.push_back({.Key = folder + "Body" + name,
                       .Size = body,
                       .Draw =
                           [=](Canvas& c) {
                               DrawBody(c, {64, 116}, Unit, who, outfit, facing.Degrees);
                           },
                       .Pivot = {0.5f, 36 / body.Y},
                       .PixelsPerUnit = Unit});
        all.push_back({.Key = folder + "Foot" + name,
                       .Size = {88, 64},
                       .Draw =
                           [=](Canvas& c) {
                               DrawShoe(c, {44, 32}, Unit, outfit.Shoes, facing.Degrees);
                           },
                       .Pivot = {0.5f, 0.5f},
                       .PixelsPerUnit = Unit});
    }
    all.push_back(Limb(folder + "Arm", 0.24f, 0.07f, [=](Canvas& c, Rect area) {
        // Skin fills the whole arm, the sleeve covers the upper 55 percent, and the dark strip is
        // laid last over the seam between them.
        const float cuff = area.Y + area.Height * 0.55f;
        c.Fill(Box(area), Tube(who.Skin));
        c.Fill(Box({area.X, area.Y, area.Width, cuff - area.Y}), Tube(who.Clothes));
        c.Fill(Box({area.X, cuff - 6, area.Width, 9}), Darker(who.Clothes, 0.4f));
    }));
    all.push_back(Limb(folder + "Leg", 0.25f, 0.085f, [=](Canvas& c, Rect area) {
        c.Fill(Box(area), Tube(outfit.Pants));
        // Slightly below the middle, by 4 pixels on a leg of 80.
        const Vec2 knee = area.Center() + Vec2{0, area.Height * 0.05f};
        c.Fill(Oval(knee, {area.Width * 0.4f, area.Width * 0.45f}),
               Paint::Glow(Lighter(outfit.Pants, 0.4f), 0.6f));
    }));
    all.push_back(
        {.Key = folder + "Hand",
         .Size = {48, 48},
         .Draw =
             [=](Canvas& c) {
                 c.Group(Line, [&] {
                     c.Form(Circle({24, 24}, 15), {Lighter(who.Skin, 0.15f), who.Skin}, {.Round = 5});
                 });
             },
         .PixelsPerUnit = Unit});
}

// Tools, held upright at their pivot; what does the work points ahead.
void AddTool(std::vector<Picture>& all, const char* name, Vec2 size, float grip,
             std::function<void(Canvas&)> draw) {
    // The pivot's x is always 0.4 of the width, so a tool's handle has to stand there: 48 of 120
    // for the axe, 72 of 180 for the pickaxe. `grip` is counted from the bottom; 0.2 of 190 is 38
    // pixels up.
    all.push_back({.Key = std::string("Figures/Tools/") + name,
                   .Size = size,
                   .Draw = [=](Canvas& c) { c.Group(Line, [&] { draw(c); }); },
                   .Pivot = {0.4f, grip},
                   .PixelsPerUnit = Unit});
}

void Handle(Canvas& c, float x, float from, float to) {
    // x is the middle of a handle 14 pixels wide. It is drawn before the head of a tool, which
    // covers its upper end.
    c.Form(Box({x - 7, from, 14, to - from}, 6), {Rgb(0xd79a5c), Rgb(0x9c6236)}, {.Round = 4});
}

}  // namespace

// Collects the people, then the tools, then the shadow. Nothing is painted here; each entry only
// carries the function that will draw it.
std::vector<Picture> Figures() {
    std::vector<Picture> all;
    const Outfit outfits[] = {
        {.Who = "Tidewick", .Pants = Rgb(0xf3e2c0), .Shoes = Rgb(0x8a4f34), .Bag = true},
        {.Who = "Borlo", .Pants = Rgb(0x3f5f96), .Shoes = Rgb(0x6a4a3c), .Apron = true},
        {.Who = "Rilla", .Pants = Rgb(0x8a6a4a), .Shoes = Rgb(0x5f8f4c), .Bag = true},
        {.Who = "Marlen", .Pants = Rgb(0x6f4fa8), .Shoes = Rgb(0xe0607a)},
        {.Who = "Zeppo", .Pants = Rgb(0x5a6a80), .Shoes = Rgb(0x6a4030), .Apron = true},
        {.Who = "Sailor", .Pants = Rgb(0x2f6fb0), .Shoes = Rgb(0x3f4a66)},
        {.Who = "Gardener", .Pants = Rgb(0x4f8fc0), .Shoes = Rgb(0xd98a3c), .Apron = true},
        {.Who = "Carpenter", .Pants = Rgb(0x4f6a8a), .Shoes = Rgb(0x6a4a3c), .Apron = true},
        {.Who = "Cook", .Pants = Rgb(0x6a7fa0), .Shoes = Rgb(0x8a4f34), .Apron = true},
        {.Who = "Weaver", .Pants = Rgb(0x6f4fa8), .Shoes = Rgb(0x5f8f4c)},
        {.Who = "Trader", .Pants = Rgb(0xd98a3c), .Shoes = Rgb(0x6a4030), .Bag = true},
        {.Who = "Pellora", .Pants = Rgb(0xf0d9b0), .Shoes = Rgb(0xe0a03a), .Apron = true},
        {.Who = "Mayor", .Pants = Rgb(0x3f4a66), .Shoes = Rgb(0x3a3050)},
        {.Who = "Oshvar", .Pants = Rgb(0x5a4a70), .Shoes = Rgb(0x8a4f34), .Bag = true},
        {.Who = "Captain", .Pants = Rgb(0xf0ead8), .Shoes = Rgb(0x3a3050)},
    };
    for (const Outfit& outfit : outfits)
        AddPerson(all, outfit);

    const Paint steel(Rgb(0xe3ecf6), Rgb(0x8a9cb8));
    AddTool(all, "Axe", {120, 190}, 0.2f, [=](Canvas& c) {
        Handle(c, 48, 20, 180);
        c.Form(Smooth({{40, 24},
                       {40, 24},
                       {62, 26},
                       {100, 8},
                       {100, 8},
                       {106, 40},
                       {98, 74},
                       {98, 74},
                       {62, 54},
                       {40, 56},
                       {40, 56}}),
               steel, {.Round = 6});
    });
    AddTool(all, "Pickaxe", {180, 190}, 0.2f, [=](Canvas& c) {
        Handle(c, 72, 20, 180);
        c.Form(Smooth({{10, 62},
                       {10, 62},
                       {40, 26},
                       {72, 18},
                       {110, 24},
                       {160, 58},
                       {160, 58},
                       {112, 44},
                       {72, 42},
                       {40, 46}}),
               steel, {.Round = 6});
    });
    AddTool(all, "Hammer", {130, 170}, 0.2f, [=](Canvas& c) {
        Handle(c, 52, 20, 160);
        c.Form(Box({18, 14, 78, 42}, 9), {Rgb(0xa9b8d0), Rgb(0x5f7092)}, {.Round = 8});
    });
    const auto boards = [](Canvas& c, Rect side) {
        c.Form(Box(side, 8), {Rgb(0xe8b070), Rgb(0xb97a42)}, {.Round = 7});
        // The gaps are rounded to whole pixels, for a height of 122 to 40 and 81, so that they
        // stay crisp.
        for (const float gap : {0.33f, 0.66f})
            c.Fill(Box({side.X + 4, side.Y + std::round(side.Height * gap), side.Width - 8, 5}, 2),
                   Rgb(0x8a5630));
        // The upright boards stand 8 pixels from both sides, as 30 is their width of 22 plus 8.
        // They come after the gaps and cover their ends.
        for (const float x : {side.X + 8, side.Right() - 30})
            c.Form(Box({x, side.Y, 22, side.Height}, 4), {Rgb(0xf3cf94), Rgb(0xc98a4c)}, {.Round = 3});
    };
    AddTool(all, "Crate", {190, 150}, 0.5f, [=](Canvas& c) { boards(c, {14, 14, 162, 122}); });
    // A parcel is carried by its bow.
    AddTool(all, "Parcel", {90, 86}, 0.84f, [=](Canvas& c) {
        c.Form(Box({10, 21, 64, 55}, 7), {Rgb(0xf7dcae), Rgb(0xd3a468)}, {.Round = 7});
        c.Fill(Box({31, 21, 10, 55}), Rgb(0x3a9fc4));
        for (const float side : {-1.f, 1.f})
            c.Form(LeafShape({36, 22}, {36 + side * 22, 12}, 16), {Rgb(0x7fd0ea), Rgb(0x2f8db4)},
                   {.Round = 3});
    });
    // Only the near side of a basket: what lies in it stands behind this picture.
    AddTool(all, "Basket", {110, 86}, 0.1f, [=](Canvas& c) {
        const Shape wall =
            Smooth({{14, 18}, {14, 18}, {96, 18}, {96, 18}, {90, 66}, {84, 76}, {26, 76}, {20, 66}});
        c.Form(wall, {Rgb(0xd9a05a), Rgb(0xa86a38)}, {.Round = 7});
        c.Clip(wall, [&] {
            for (int row = 0; row < 4; row++)
                for (int i = 0; i < 6; i++) {
                    // Every second row is shifted by 9, about half the step of 19, like bricks.
                    // The outer pieces pass the wall's edge and are cut by the clip.
                    const Vec2 at{float(8 + i * 19 + row % 2 * 9), float(34 + row * 11)};
                    c.Form(Box({at.X - 8, at.Y - 4, 16, 8}, 4), {Rgb(0xf0c382), Rgb(0xc98a4c)}, {.Round = 2});
                }
        });
        // The rim is outside the clip, drawn last over the top of the wall and a little wider than
        // it.
        c.Form(Box({8, 12, 94, 14}, 7), {Rgb(0xf3cf94), Rgb(0xc0803f)}, {.Round = 4});
    });
    // The open crate stands on the ground, full of straw.
    AddTool(all, "OpenCrate", {180, 170}, 0.1f, [=](Canvas& c) {
        c.Form(Smooth({{22, 76}, {26, 48}, {56, 34}, {90, 40}, {122, 32}, {154, 48}, {158, 76}}),
               {Rgb(0xffe08a), Rgb(0xcf9438)}, {.Round = 6});
        for (int i = 0; i < 24; i++) {
            // Remainders scatter the straws without chance, so the picture is the same each time:
            // i = 1 gives {81, 51}, i = 3 gives {63, 51}.
            const Vec2 at{float(40 + i * 41 % 100), float(44 + i * 7 % 14)};
            // From -15 to 15, so the straws lean to both sides.
            const float lean = float(i * 29 % 31) - 15;
            c.Stroke(Smooth({at + Vec2{-lean, 13}, at + Vec2{-lean * 0.2f, 2}, at + Vec2{lean, -13}}, false),
                     i % 3 ? Rgb(0xfff0b0) : Rgb(0xc08432), 3);
        }
        // The boards follow the straw and start at y = 62, hiding the lower part of the heap so
        // that it seems to lie inside.
        boards(c, {14, 62, 152, 96});
    });
    AddTool(all, "Sickle", {130, 150}, 0.14f, [=](Canvas& c) {
        // The handle starts at 84, and the foot of the blade, down to 92, covers its upper end.
        Handle(c, 52, 84, 144);
        c.Form(Smooth({{46, 92},
                       {46, 92},
                       {40, 50},
                       {66, 16},
                       {112, 22},
                       {112, 22},
                       {76, 34},
                       {58, 58},
                       {60, 92},
                       {60, 92}}),
               steel, {.Round = 5});
    });
    all.push_back({.Key = "Figures/Shadow",
                   .Size = {150, 76},
                   .Draw =
                       [](Canvas& c) {
                           // Drawn without the Line group that the other pictures here have, since
                           // an outline would make a thing of the shadow.
                           c.Soft(Oval({75, 38}, {62, 27}), Rgb(0x1c2b4a, 0.36f), 4);
                       },
                   .PixelsPerUnit = Unit,
                   .Fineness = 1});
    return all;
}

}  // namespace art
