// The locations as small islands, for the map of the world and for quests; "_Locked" while they can't be
// reached.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/IconParts.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"

namespace art {

namespace {

// A row needs either a Landmark or a Draw: Islet calls Draw if there is one and otherwise hands
// Landmark to Emoji. Draw starts as null, so rows with an emoji just leave it out.
struct Place {
    const char* Name;
    Color Ground;
    const char* Landmark;  // an emoji, unless the place has its own drawing
    const char* Left;
    const char* Right;
    // Gets the anchor that Islet uses, {96, 136}, which lies well below the middle of the 192 x
    // 192 picture.
    void (*Draw)(Canvas&, Vec2 middle) = nullptr;
};

// The offsets count from the anchor of the islet, so the lighthouse stands at {114, 130} and the
// cottage at {68, 144}. The cottage is lower in the picture, thus nearer, and comes second to
// cover what it overlaps.
void ReefHollow(Canvas& c, Vec2 m) {
    c.At(m + Vec2{18, -6}, 0.28f, 0, [&] { DrawLighthouse(Iso(c, {0, 40})); });
    c.At(m + Vec2{-28, 8}, 0.34f, 0, [&] { DrawCottage(Iso(c, {0, 0}), 0); });
}

void GlowMeadows(Canvas& c, Vec2 m) {
    DrawTree(c, m + Vec2{26, -6}, 112, Rgb(0xff9fc4), 5);
    c.At(m + Vec2{-28, 8}, 0.34f, 0, [&] { DrawCottage(Iso(c, {0, 0}), 2); });
}

constexpr Color Lawn = Rgb(0x8fcb55), Snow = Rgb(0xeaf5ff), Ash = Rgb(0x9a6a6a), Dusk = Rgb(0x8f86dc),
                Moor = Rgb(0x93a866), Paved = Rgb(0xd6cdd9);

// The order matters: IconsPlaces enlarges the icons of the first three rows. The pictures also
// keep references to these rows, so the table has to outlive them, as it does at namespace scope.
constexpr Place Places[] = {
    {"Location_01", Lawn, nullptr, "🌴", "🌺", ReefHollow},
    {"Location_02", Dusk, nullptr, "✨", "🌸", GlowMeadows},
    {"Location_03", Moor, "🛖", "🌾", "🐸"},
    {"Location_04", Paved, "🏛", "🏺", "🐠"},
    {"Location_05", Lawn, "🎡", "🎈", "🎠"},
    {"Location_06", Rgb(0xe3b983), "⚓", "🪣", "🛶"},
    {"Location_06_1", Paved, "🛢", "🕯", "🧀"},
    {"Location_07", Lawn, "🎪", "🚩", "🐎"},
    {"Location_07_1", Rgb(0xe9cf96), "🏟", "🛡", "🎺"},
    {"Location_08", Moor, "🏰", "🌲", "🦀"},
    {"Location_08_1", Paved, "🗝", "🕯", "🍎"},
    {"Location_08_2", Dusk, "👑", "🚩", "💎"},
    {"Location_09", Snow, "⛄", "🌲", "🐧"},
    {"Location_09_1", Snow, "🧊", "💎", "❄"},
    {"Location_09_2", Snow, "🛷", "🌲", "⛄"},
    {"Location_09_3", Snow, "♨", "🌿", "🪨"},
    {"Location_09_4", Dusk, "🌌", "❄", "🦌"},
    {"Location_10", Ash, "🌋", "🌴", "🔥"},
    {"Location_10_1", Ash, "🔥", "🪨", "💨"},
    {"Location_10_2", Rgb(0xe3b983), "🔨", "🔥", "🪨"},
    {"Location_11", Dusk, "🔭", "⭐", "🌙"},
    {"Location_11_1", Dusk, "🌙", "✨", "⭐"},
    {"Location_11_2", Paved, "🪐", "🔭", "⭐"},
};

// Two lumps make the ground. The sandy one is wider and its middle lies 10 lower, so a rim of it
// stays visible around the one in the place's own colour.
void Islet(Canvas& c, const Place& place) {
    const Vec2 m{96, 136};
    c.Form(Lump(m + Vec2{0, 6}, {85, 40}, 7, 0.05f, 12), {Rgb(0xffe9b4), Rgb(0xd9a566)}, Solid);
    c.Form(Lump(m - Vec2{0, 4}, {74, 31}, 9, 0.06f, 11),
           {Lighter(place.Ground, 0.3f), Darker(place.Ground, 0.06f)}, {.Round = 5});
    // A place with its own drawing ends here, so its null Landmark doesn't get to Emoji.
    if (place.Draw) return place.Draw(c, m);
    c.Group({.Round = 7, .Light = 0.45f, .Shade = 0.4f, .Ink = 3}, [&] {
        c.Emoji(place.Landmark, m - Vec2{0, 56}, 112);
    });
}

// What lies beside the landmark. A locked place does without: clouds would hide all but some edges.
void Beside(Canvas& c, const Place& place) {
    c.Group({.Ink = 2.5f}, [&] {
        c.Emoji(place.Left, {40, 130}, 48);
        c.Emoji(place.Right, {152, 138}, 42);
    });
}

}  // namespace

std::vector<Picture> IconsPlaces() {
    std::vector<Picture> all;
    for (const Place& place : Places) {
        const std::string key = std::string("UIIcon/QV_UI_Icon_") + place.Name;
        // The closure refers to the row in Places itself. If the loop variable were a copy, the
        // reference would dangle once the loop moves on.
        all.push_back({.Key = key, .Size = {192, 192}, .Draw = [&place](Canvas& c) {
                           c.Group(Sticker, [&] {
                               Islet(c, place);
                               Beside(c, place);
                           });
                       }});
        // Has to follow the open icon directly, because the enlarging below takes the last two
        // entries as the pair of this place.
        all.push_back(
            {.Key = key + "_Locked", .Size = {192, 192}, .Draw = [&place](Canvas& c) {
                 c.Group(Sticker, [&] { Islet(c, place); });
                 // Clouds lie over a locked place.
                 for (const auto& [x, y, r] : {std::tuple{34.f, 128.f, 30.f},
                                               {158.f, 128.f, 30.f},
                                               {62.f, 104.f, 34.f},
                                               {130.f, 104.f, 34.f},
                                               {96.f, 92.f, 38.f},
                                               {66.f, 142.f, 34.f},
                                               {126.f, 142.f, 34.f},
                                               {96.f, 134.f, 40.f}})
                     c.Soft(Oval({x, y}, {r, r * 0.8f}), {Rgb(0xffffff, 0.97f), Rgb(0xc3d6ee, 0.97f)}, 3);
                 // The lock is laid out at the size of a whole icon and then shrunk: its keyhole
                 // at {96, 114} lands near {96, 123}, as 50 + 96 * 0.48 = 96 and 68 + 114 * 0.48 =
                 // 123.
                 c.At({50, 68}, 0.48f, 0, [&] {
                     c.Group(Sticker, [&] {
                         // The shackle comes before the body, whose upper edge at 80 hides the
                         // ends of the stroke at 92.
                         c.Stroke(Shape()
                                      .Move({66, 92})
                                      .Line({66, 66})
                                      .Curve({66, 22}, {126, 22}, {126, 66})
                                      .Line({126, 92}),
                                  Rgb(0x9fb0cc), 19);
                         c.Form(Box({40, 80, 112, 86}, 18), {Rgb(0xffdc6a), Rgb(0xea9a2c)}, Solid);
                         c.Fill(Circle({96, 114}, 13) + Box({90, 116, 12, 28}, 6), Rgb(0x7a4524));
                     });
                 });
             }});
        // The world's map shows the first three places larger, so they need more pixels.
        if (&place < &Places[3])
            for (Picture& icon : std::span(all).last(2))
                icon = Large(std::move(icon));
    }
    return all;
}

}  // namespace art
