/*
 * Draws the hat a person wears on a head seen from a given angle. Turned converts places round the
 * head into places across the picture, p and f set points in units of the head's radius from the
 * chin, and a switch picks the branch that paints the pieces, all within one group. Later pieces
 * cover earlier ones, so the order inside a branch decides what lies in front. Nothing is kept
 * between calls.
 */
#include <algorithm>
#include <utility>

#include "content/art/FigureParts.h"
#include "content/art/Portrait.h"

namespace art {

void DrawHat(Canvas& c, Vec2 chin, float r, const Person& who, float degrees, const Finish& line) {
    const Turned turn(degrees);
    const bool front = turn.ShowsFace();
    // The chin is the origin and negative y goes up: with r 10 and both stretches 1, p(0, -2.5)
    // lies 25 above it. Wide and Tall stretch the hat along with the head.
    const auto p = [&](float x, float y) { return chin + Vec2{x * who.Wide, y * who.Tall} * r; };
    // For details fixed to the side of the face: their x shifts with the turn, while a plain p
    // stays put in the picture.
    const auto f = [&](float x, float y) { return p(turn.X(x) * 0.97f, y); };  // on the front
    const Finish soft{.Round = r * 0.16f, .Light = 0.6f, .Shade = 0.55f};
    const Finish small{.Round = r * 0.08f, .Light = 0.7f, .Shade = 0.6f};
    const Paint cloth(Lighter(who.HatColor, 0.25f), Darker(who.HatColor, 0.12f));
    // The shoulders sit 0.2 above half height, which makes the crown full rather than pointed:
    // -1.78 and -2.5 give -2.34. The lower edge dips by 0.12 in the middle.
    const auto dome = [&](float low, float high, float wide) {
        return Smooth({p(-wide, low), p(-wide, low), p(-wide * 0.86f, (low + high) / 2 - 0.2f), p(0, high),
                       p(wide * 0.86f, (low + high) / 2 - 0.2f), p(wide, low), p(wide, low),
                       p(0, low + 0.12f)});
    };
    // Bands sink in front and rise behind.
    const float sag = front ? 0.13f : -0.02f;
    c.Group(line, [&] {
        switch (who.Wears) {
            case Hat::None:
                break;
            case Hat::Sailor:
                c.Form(dome(-1.78f, -2.5f, 0.8f), cloth, soft);
                // The turned-up brim covers the foot of the crown, so the crown has to come first.
                c.Form(Smooth({p(-1, -1.62f), p(-0.94f, -2.02f), p(0, -2.03f + sag), p(0.94f, -2.02f),
                               p(1, -1.62f), p(0, -1.62f + sag)}),
                       {Lighter(who.HatColor, 0.3f), Darker(who.HatColor, 0.1f)}, soft);
                c.Stroke(Smooth({p(-0.9f, -1.84f), p(0, -1.84f + sag), p(0.9f, -1.84f)}, false),
                         Rgb(0x2f7fc0), r * 0.09f);
                // They hang from the back of the head, at 180 degrees, and spread from one knot to
                // -0.2 and 0.24 at their ends.
                if (!front)  // two ribbons
                    for (const float x : {-0.1f, 0.12f})
                        c.Form(LeafShape(p(turn.SideX(180), -1.7f), p(turn.SideX(180) + x * 2, -1.1f),
                                         r * 0.16f),
                               Rgb(0x2f7fc0), small);
                break;
            case Hat::Captain:
                c.Form(Smooth({p(-1.12f, -2.1f), p(-0.7f, -2.5f), p(0, -2.64f), p(0.7f, -2.5f),
                               p(1.12f, -2.1f), p(0.86f, -1.8f), p(-0.86f, -1.8f)}),
                       cloth, soft);
                c.Form(Smooth({p(-0.92f, -1.96f), p(-0.92f, -1.96f), p(0, -1.95f + sag), p(0.92f, -1.96f),
                               p(0.92f, -1.96f), p(0.94f, -1.6f), p(0.94f, -1.6f), p(0, -1.59f + sag),
                               p(-0.94f, -1.6f), p(-0.94f, -1.6f)}),
                       {Rgb(0x35558f), Rgb(0x223a6c)}, small);
                // The peak and the star belong to the front and are left out from behind, while
                // the band above goes all round.
                if (front) {
                    c.Form(Smooth({f(-0.86f, -1.6f), f(0, -1.46f), f(0.86f, -1.6f), f(0.5f, -1.28f),
                                   f(0, -1.22f), f(-0.5f, -1.28f)}),
                           {Rgb(0x3c4a6a), Rgb(0x1f2a48)}, small);
                    c.Form(Star(f(0, -1.74f), r * 0.2f, r * 0.1f, 5, 2), palette::Gold, small);
                }
                break;
            case Hat::Straw:
                // The radii of an oval do not pass through p, so the width takes Wide by hand. The
                // crown then covers the middle of this brim.
                c.Form(Oval(p(0, -1.72f), {r * 1.42f * who.Wide, r * 0.33f}), cloth, soft);
                c.Form(dome(-1.68f, -2.5f, 0.82f), cloth, soft);
                c.Form(Smooth({p(-0.84f, -1.92f), p(0, -1.76f), p(0.84f, -1.92f), p(0.86f, -1.66f),
                               p(0, -1.5f), p(-0.86f, -1.66f)}),
                       palette::Coral, small);
                break;
            case Hat::Helmet:
                c.Form(dome(-1.56f, -2.5f, 1.02f), cloth, soft);
                // The ridge over the middle of the helmet. Its foot moves by 0.92 of the turn and
                // its top by only 0.5, so it bends round the dome.
                c.Form(
                    Smooth({p(turn.SideX(0) * 0.5f - 0.16f, -2.42f), p(turn.SideX(0) * 0.5f + 0.16f, -2.42f),
                            p(turn.SideX(0) * 0.92f + 0.15f, -1.6f),
                            p(turn.SideX(0) * 0.92f - 0.15f, -1.6f)}),
                    cloth, small);
                c.Form(Smooth({p(-1.14f, -1.72f), p(0, -1.75f + sag), p(1.14f, -1.72f), p(1.04f, -1.52f),
                               p(0, -1.51f + sag), p(-1.04f, -1.52f)}),
                       cloth, small);
                break;
            case Hat::Goggles:
            case Hat::Diver:
                c.Stroke(Smooth({p(-1.0f, -1.5f), p(0, -1.89f + sag), p(1.0f, -1.5f)}, false),
                         Darker(who.HatColor, 0.2f), r * 0.2f);
                for (const float side : {-0.4f, 0.4f}) {
                    const float breadth = turn.Breadth(side);
                    // A lens turned almost edge-on is dropped. One that passes is drawn at least
                    // half as wide as it is high, so a breadth of 0.3 counts as 0.5.
                    if (!front || breadth < 0.2f) continue;
                    const float x = turn.X(side);
                    const Vec2 at = f(side, -1.8f + x * x * 0.15f);  // along the band
                    const float lens = r * who.Wide;
                    c.Form(Oval(at, {lens * 0.36f * std::max(breadth, 0.5f), lens * 0.36f}), cloth, small);
                    c.Fill(Oval(at, {lens * 0.25f * std::max(breadth, 0.5f), lens * 0.25f}),
                           {Rgb(0xd9fbff), Rgb(0x4fb6d8)});
                }
                break;
            case Hat::Nightcap:
                // These points use p without the turn, so the tip hangs to the same side of the
                // picture whichever way the head looks.
                c.Form(Smooth({p(-0.98f, -1.5f), p(-0.9f, -2.06f), p(-0.3f, -2.5f), p(0.6f, -2.46f),
                               p(1.16f, -1.9f), p(1.2f, -1.3f), p(1.02f, -1.36f), p(0.9f, -1.7f)}),
                       cloth, soft);
                // Painted before the cuff, which hides their lower ends.
                for (const float x : {-0.56f, -0.06f, 0.44f})
                    c.Stroke(Smooth({p(x - 0.1f, -1.74f), p(x, -2.1f), p(x + 0.18f, -2.36f)}, false),
                             Darker(who.HatColor, 0.35f), r * 0.1f);
                c.Form(Smooth({p(-1.03f, -1.44f), p(-1, -1.74f), p(0, -1.88f + sag), p(0.98f, -1.74f),
                               p(1, -1.46f), p(0, -1.56f + sag)}),
                       {Lighter(who.HatColor, 0.3f), who.HatColor}, small);
                c.Form(Circle(p(1.12f, -1.18f), r * 0.17f), palette::Gold, small);
                break;
            case Hat::Scarf:
                // From the front the lower edge rises to -1.78 in the middle to leave the face
                // free. From behind it drops to -0.9 and covers the back of the head.
                c.Form(Smooth({p(-1.05f, -1.3f), p(-1, -1.8f), p(-0.5f, -2.24f), p(0.1f, -2.3f),
                               p(0.8f, -2.02f), p(1.05f, -1.3f), p(0.7f, front ? -1.66f : -1.0f),
                               p(0, front ? -1.78f : -0.9f), p(-0.7f, front ? -1.66f : -1.0f)}),
                       cloth, soft);
                for (const auto& [x, y] :
                     {std::pair{-0.6f, -1.88f}, {-0.1f, -2.04f}, {0.42f, -1.96f}, {0.82f, -1.68f}})
                    c.Fill(Circle(p(x, y), r * 0.07f), palette::White);
                break;
            case Hat::Top:
                c.Form(Oval(p(0, -1.66f), {r * 1.2f * who.Wide, r * 0.3f}), cloth, soft);
                c.Form(Polygon({p(-0.74f, -1.74f), p(0.74f, -1.74f), p(0.84f, -2.72f), p(-0.84f, -2.72f)},
                               r * 0.12f),
                       cloth, soft);
                c.Form(Smooth({p(-0.76f, -1.98f), p(0, -1.98f + sag), p(0.76f, -1.98f), p(0.74f, -1.72f),
                               p(0, -1.72f + sag), p(-0.74f, -1.72f)}),
                       palette::Gold, small);
                break;
            case Hat::Fish:  // knitted; its eyes are over those of its owner
                // The tail fin starts at the back of the head, so it shows on the side away from
                // the face, and the dome painted next hides its root.
                for (const float side : {-1.f, 1.f})
                    c.Form(LeafShape(p(turn.SideX(180) * 0.5f, -2.2f),
                                     p(turn.SideX(180) * 0.9f + side * 0.34f, -2.82f), r * 0.34f),
                           cloth, small);
                c.Form(dome(-1.5f, -2.46f, 1.06f), cloth, soft);
                c.Stroke(Smooth({p(-1, -1.6f), p(0, -1.62f + sag), p(1, -1.6f)}, false),
                         Lighter(who.HatColor, 0.6f), r * 0.16f);
                for (const float side : {-0.46f, 0.46f}) {
                    // The floor of 0.4 is for drawing only. The test below asks for the true
                    // breadth, so at 0.05 the eye is left out, while at 0.15 it is drawn as if at
                    // 0.4.
                    const float breadth = std::max(turn.Breadth(side), 0.4f);
                    if (!front || turn.Breadth(side) < 0.1f) continue;
                    c.Form(Oval(f(side, -2.02f), {r * 0.22f * breadth, r * 0.22f}), palette::White, small);
                    c.Fill(Oval(f(side, -1.99f), {r * 0.1f * breadth, r * 0.12f}), palette::Ink);
                }
                break;
            case Hat::Cap: {  // of soft cloth, with a gull's feather in its band
                // A function of its own, because it is painted first when it is behind the head
                // and last when it is on the near side.
                const auto feather = [&] {
                    const Vec2 quill = p(turn.SideX(52) * 0.95f, -1.72f);
                    const Vec2 tip = quill + Vec2{turn.SideX(75) * 0.42f, -0.9f} * r;
                    c.Form(LeafShape(quill, tip, r * 0.3f), {palette::White, Rgb(0xc9d8ea)}, small);
                    c.Stroke(Shape().Move(quill).Line(quill + (tip - quill) * 0.8f), Rgb(0x9fb2cc),
                             r * 0.035f);
                };
                const bool isFeatherNear = turn.SideBreadth(52) > 0;
                if (!isFeatherNear) feather();
                c.Form(Smooth({p(-0.98f, -1.9f), p(0, -1.9f + sag), p(0.98f, -1.9f), p(1.02f, -1.58f),
                               p(0, -1.58f + sag), p(-1.02f, -1.58f)}),
                       {Rgb(0x35b0b8), Rgb(0x1c7f95)}, small);
                const Shape crown =
                    Smooth({p(-0.94f, -1.75f), p(-1.19f, -1.96f), p(-0.76f, -2.28f), p(0, -2.38f),
                            p(0.76f, -2.28f), p(1.19f, -1.96f), p(0.94f, -1.75f), p(0, -1.74f + sag)});
                c.Form(crown, cloth, soft);
                // The seams run past the crown, with x stretched by 1.12 at their feet, and the
                // clip cuts them off at its edge.
                c.Clip(crown, [&] {
                    // Six seams 60 degrees apart, set so that none runs down the middle of the
                    // front. Those slightly past the side, down to -0.2, are still drawn.
                    for (const float seam : {-150.f, -90.f, -30.f, 30.f, 90.f, 150.f}) {
                        const float x = turn.SideX(seam), near = turn.SideBreadth(seam);
                        if (near > -0.2f)
                            c.Stroke(Smooth({p(0, -2.33f), p(x * 0.8f, -2.16f + near * 0.12f),
                                             p(x * 1.12f, -1.7f + near * 0.13f)},
                                            false),
                                     Darker(who.HatColor, 0.4f), r * 0.04f);
                    }
                });
                // Covers the point at -2.33 where the seams meet.
                c.Form(Oval(p(0, -2.35f), {r * 0.13f, r * 0.08f}), cloth, small);
                if (front) {
                    // side is an angle round the head and out the distance from its middle. What
                    // comes nearer is also set lower, so the peak seems to stick out towards the
                    // viewer.
                    const auto peak = [&](float side, float out, float y) {
                        return p(turn.SideX(side) * out, y + turn.SideBreadth(side) * out * 0.15f);
                    };
                    const Shape shape =
                        Smooth({peak(-66, 0.98f, -1.67f), peak(-66, 0.98f, -1.67f), peak(0, 0.98f, -1.79f),
                                peak(66, 0.98f, -1.67f), peak(66, 0.98f, -1.67f), peak(38, 1.18f, -1.61f),
                                peak(0, 1.3f, -1.54f), peak(-38, 1.18f, -1.61f)});
                    // Painted under the peak, so only the outer part of this line shows, as a dark
                    // rim.
                    c.Stroke(shape, Darker(who.HatColor, 0.5f), r * 0.05f);
                    c.Form(shape, cloth, small);
                }
                if (isFeatherNear) feather();
                break;
            }
        }
    });
}

}  // namespace art
