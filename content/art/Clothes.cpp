/*
 * Paints the part of a person below the head: the body, the neck over it, and then the clothes
 * that the person's Dress asks for. Places are given in halves of the head's size from the chin,
 * with y growing downwards, and pieces that come in pairs are drawn by loops over -1 and 1. Later
 * pieces cover earlier ones, so the order within a case matters. Everything shares one group and
 * with it one outline.
 */
#include "content/art/Portrait.h"

namespace art {

void DrawShoulders(Canvas& c, Vec2 chin, float size, const Person& who) {
    const float r = size / 2, wide = who.Shoulders.Wide, neck = who.Shoulders.Neck;
    // The roundings grow with r, as the outline does, so that a small portrait looks like a large
    // one.
    const Finish soft{.Round = r * 0.16f, .Light = 0.6f, .Shade = 0.55f};
    const Finish small{.Round = r * 0.08f, .Light = 0.7f, .Shade = 0.6f};
    // A longer neck moves all the clothes down together. With size 88 and Neck 0.2, r is 44 and
    // p(0.5, 0.1) lies 22 to the right of the chin and 13.2 below it.
    const auto p = [&](float x, float y) { return chin + Vec2{x, y + neck} * r; };
    const auto cloth = [](Color color) { return Paint(Lighter(color, 0.12f), Darker(color, 0.15f)); };
    // Takes the neck off again, so that the lower edge stays 0.95 r below the chin however long
    // the neck is.
    const float slope = who.Shoulders.Slope, low = 0.95f - neck;
    const Shape body = Smooth({p(-0.4f, -0.1f), p(0.4f, -0.1f), p(1.05f * wide, 0.2f + slope),
                               p(1.35f * wide, low), p(1.35f * wide, low), p(-1.35f * wide, low),
                               p(-1.35f * wide, low), p(-1.05f * wide, 0.2f + slope)});
    const auto button = [&](float x, float y) { c.Form(Circle(p(x, y), r * 0.06f), palette::Gold, small); };
    // What lies round the neck and meets on the chest.
    const auto collar = [&](float out, float tip) {
        // The upper edge dips to 0.28 in the middle, so tip has to be larger than that: 0.68 makes
        // the collar 0.4 deep there, 0.44 only 0.16.
        c.Form(Smooth({p(-0.5f, -0.08f), p(-0.5f, -0.08f), p(0, 0.28f), p(0.5f, -0.08f), p(0.5f, -0.08f),
                       p(out, 0.16f), p(0, tip), p(-out, 0.16f)}),
               cloth(who.Collar), small);
    };

    c.Group({.Ink = r * 0.045f}, [&] {
        c.Form(body, cloth(who.Clothes), soft);
        // Begins above the chin, and ends at 0.2 in the measure of p for any neck, as the height
        // grows with it. It comes after the body and before the collar, which may cover its lower
        // end.
        c.Fill(Box({chin.X - r * 0.3f, chin.Y - r * 0.3f, r * 0.6f, r * (0.5f + neck)}, r * 0.2f),
               Darker(who.Skin, 0.3f));
        switch (who.Dressed) {
            case Dress::Collar:
                collar(0.72f, 0.68f);
                break;
            case Dress::Neckerchief:
                collar(0.8f, 0.56f);
                for (const float s : {-1.f, 1.f})
                    c.Form(LeafShape(p(s * 0.02f, 0.42f), p(s * 0.25f, 0.82f), r * 0.24f), cloth(who.Collar),
                           small);
                // The knot comes last and hides where the two ends begin.
                c.Form(Oval(p(0, 0.44f), {r * 0.13f, r * 0.11f}), cloth(who.Collar), small);
                break;
            case Dress::Overalls:
                collar(0.62f, 0.46f);
                // The straps start above the shoulders and the bib goes on below the lower edge;
                // the body cuts both. The bib is drawn second, from 0.6 down, over the ends of the
                // straps at 0.74.
                c.Clip(body, [&] {
                    for (const float s : {-1.f, 1.f})
                        c.Form(Polygon({p(s * 0.62f, -0.2f), p(s * 0.86f, -0.2f), p(s * 0.68f, 0.74f),
                                        p(s * 0.44f, 0.74f)}),
                               cloth(who.Over), small);
                    c.Form(Polygon({p(-0.78f, 0.6f), p(0.78f, 0.6f), p(0.78f, 1.2f), p(-0.78f, 1.2f)},
                                   r * 0.08f),
                           cloth(who.Over), small);
                });
                // 0.56 is the middle of a strap's lower end, which goes from 0.44 to 0.68.
                for (const float s : {-1.f, 1.f})
                    button(s * 0.56f, 0.7f);
                break;
            case Dress::Jersey: {
                // The stripes reach out to 1.4, past the body's 1.35 at a width of 1, and are cut
                // at its edge.
                c.Clip(body, [&] {
                    for (const float y : {0.36f, 0.62f, 0.88f})
                        c.Stroke(Smooth({p(-1.4f, y + 0.1f), p(0, y), p(1.4f, y + 0.1f)}, false),
                                 Lighter(who.Clothes, 0.7f).WithAlpha(0.75f), r * 0.09f);
                });
                const Shape roll = Smooth({p(-0.46f, -0.2f), p(0, -0.08f), p(0.46f, -0.2f), p(0.54f, 0.06f),
                                           p(0, 0.24f), p(-0.54f, 0.06f)});
                c.Form(roll, cloth(who.Collar), small);
                // Seven ribs that spread a little on the way down, the outermost from 0.39 to
                // 0.45. They are longer than the roll is high, so they are clipped to it.
                c.Clip(roll, [&] {
                    for (int i = -3; i <= 3; i++)
                        c.Stroke(Shape().Move(p(float(i) * 0.13f, -0.2f)).Line(p(float(i) * 0.15f, 0.3f)),
                                 Darker(who.Collar, 0.5f).WithAlpha(0.4f), r * 0.025f);
                });
                break;
            }
            case Dress::Cardigan:
                c.Fill(Polygon({p(-0.44f, -0.05f), p(0.44f, -0.05f), p(0, 0.66f)}), cloth(who.Collar));
                for (const float s : {-1.f, 1.f})
                    c.Form(Smooth({p(s * 0.3f, -0.16f), p(s * 0.62f, -0.04f), p(s * 0.66f, 0.22f),
                                   p(s * 0.3f, 0.34f), p(s * 0.06f, 0.2f)}),
                           cloth(who.Collar), small);
                button(0, 0.74f);
                break;
            case Dress::Coat:  // with a chain of office
                c.Fill(Polygon({p(-0.44f, -0.05f), p(0.44f, -0.05f), p(0, 0.7f)}), palette::White);
                for (const float s : {-1.f, 1.f}) {
                    // The lapel's lowest point uses low, so the coat's opening reaches the lower
                    // edge with any neck.
                    c.Form(Polygon({p(s * 0.34f, -0.14f), p(s * 0.72f, 0.02f), p(s * 0.78f, 0.3f),
                                    p(s * 0.58f, 0.34f), p(s * 0.04f, low), p(s * 0.02f, 0.66f)},
                                   r * 0.05f),
                           cloth(Darker(who.Clothes, 0.25f)), small);
                    for (const auto& [x, y] : {std::pair{0.84f, 0.12f},
                                               {0.72f, 0.3f},
                                               {0.56f, 0.44f},
                                               {0.38f, 0.55f},
                                               {0.19f, 0.62f}})
                        c.Form(Circle(p(s * x, y), r * 0.07f), cloth(who.Collar), small);
                }
                // Drawn after both halves of the chain, whose last links at 0.19 it partly covers.
                c.Form(Circle(p(0, 0.66f), r * 0.17f), cloth(who.Collar), small);
                break;
            case Dress::Waistcoat:
                for (const float s : {-1.f, 1.f})
                    c.Clip(body, [&] {
                        // The halves meet in the middle from 0.66 down; above that the clothes
                        // beneath show between them.
                        c.Form(Smooth({p(s * 0.5f, -0.3f), p(s * 0.5f, -0.3f), p(s * 0.84f, -0.3f),
                                       p(s * 0.84f, -0.3f), p(s * 0.94f, 0.5f), p(s * 1.0f, 1.1f),
                                       p(s * 1.0f, 1.1f), p(0, 1.1f), p(0, 1.1f), p(0, 0.66f), p(0, 0.66f)}),
                               cloth(who.Over), small);
                    });
                collar(0.52f, 0.44f);
                c.Form(LeafShape(p(0, 0.3f), p(0, 0.8f), r * 0.32f), cloth(who.Collar), small);
                break;
            case Dress::Shawl:
                c.Clip(body, [&] {
                    c.Form(
                        Smooth({p(-0.42f, -0.2f), p(-0.42f, -0.2f), p(-0.66f, -0.06f), p(-0.64f, 0.24f),
                                p(-0.38f, 0.54f), p(0, 0.76f), p(0.38f, 0.54f), p(0.64f, 0.24f),
                                p(0.66f, -0.06f), p(0.42f, -0.2f), p(0.42f, -0.2f), p(0, 0.3f), p(0, 0.3f)}),
                        cloth(who.Collar), small);
                    for (const float s : {-1.f, 1.f})
                        c.Stroke(Smooth({p(s * 0.46f, 0.06f), p(s * 0.34f, 0.32f), p(0, 0.54f)}, false),
                                 Darker(who.Collar, 0.5f).WithAlpha(0.5f), r * 0.04f);
                });
                // Outside the clip and last, to lie on top where the shawl comes together.
                c.Form(Circle(p(0, 0.4f), r * 0.11f), palette::Gold, small);
                break;
        }
    });
}

}  // namespace art
