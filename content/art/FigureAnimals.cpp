// The parts of the animals of the farms, and of the pets that walk with the hero.
#include <utility>

#include "content/art/Creatures.h"
#include "content/art/FigureParts.h"
#include "content/art/Groups.h"
#include "content/art/IconParts.h"

namespace art {

namespace {

// The pivot comes in pixels from the top left and is stored as a share of the size, counted from
// the bottom: {115, 110} in a picture of 230 by 150 becomes {0.5, 0.267}.
Picture Part(std::string key, Vec2 size, Vec2 pivot, std::function<void(Canvas&)> draw) {
    return {.Key = std::move(key),
            .Size = size,
            .Draw = std::move(draw),
            .Pivot = {pivot.X / size.X, 1 - pivot.Y / size.Y},
            .PixelsPerUnit = Unit};
}

// A jellyfish and a sea horse swim over the ground; an oyster hops.
void AddAnimals(std::vector<Picture>& all) {
    const auto add = [&](const std::string& name, Vec2 size, Vec2 pivot, std::function<void(Canvas&)> draw) {
        all.push_back(Part("Figures/" + name, size, pivot, std::move(draw)));
    };
    for (const Facing& facing : Facings) {
        const Turned turn(facing.Degrees);
        // The two directions from behind are left out, so three directions with two states give
        // six pictures.
        if (!turn.ShowsFace()) continue;
        for (const bool awake : {true, false}) {
            add(std::string(awake ? "Face_" : "FaceBlink_") + facing.Name, {150, 60}, {75, 30},
                [=](Canvas& c) {
                    // The cosine is 1, 0.83 and 0.41 for the three directions; the last is raised
                    // to 0.7, or the eyes would nearly meet.
                    DrawFace(c, {75, 34}, 96, std::max(turn.SideBreadth(0), 0.7f), awake);
                });
        }
    }
    const Color violet = Rgb(0xb48cf5);
    add("Jellyfish/Bell", {230, 150}, {115, 110}, [=](Canvas& c) {
        c.Group(Line, [&] { DrawBell(c, {115, 106}, 98, violet); });
    });
    all.push_back(Limb("Figures/Jellyfish/Arm", 0.3f, 0.07f, [=](Canvas& c, Rect area) {
        // The middle of the lower edge. The arm tapers from the full width, 23 pixels here, to 10
        // at this end.
        const Vec2 tip = area.Center() + Vec2{0, area.Height / 2};
        c.Fill(Polygon({{area.X, area.Y}, {area.Right(), area.Y}, tip + Vec2{5, 0}, tip - Vec2{5, 0}}, 5),
               Tube(Lighter(violet, 0.15f)));
    }));
    add("SeaHorse/Body", {230, 290}, {115, 262}, [](Canvas& c) {
        // It is drawn looking to the left.
        c.On({230, 0}, {-1, 0}, {0, 1}, [&] {
            c.Group(Line, [&] { DrawSeaHorse(c, {112, 138}, 112, Rgb(0xffa93a)); });
        });
    });
    add("Crab/Body", {250, 240}, {125, 200}, [](Canvas& c) {
        // The lowest legs end at 138 + 0.79 * 82, about 203, close to the pivot at 200. Moving or
        // scaling the crab without the pivot would lift it off its feet.
        c.Group(Line, [&] { DrawCrab(c, {125, 138}, 82, Rgb(0xff7a5c)); });
    });
    add("Oyster/Body", {230, 230}, {115, 200}, [](Canvas& c) {
        c.Group(Line, [&] { DrawOyster(c, {115, 116}, 96, Rgb(0xb9a3d8)); });
    });
}

// The pelican who brings the post. It flies to the right.
void AddPelican(std::vector<Picture>& all) {
    const Finish soft{.Round = 12, .Light = 0.5f, .Shade = 0.5f}, small{.Round = 5, .Shade = 0.5f};
    const Paint feathers(palette::White, Rgb(0xc9d6ea));
    all.push_back(Part("Figures/Pelican/Body", {400, 260}, {170, 150}, [=](Canvas& c) {
        // Drawn from back to front: feet, body, neck, letter, beak, cap, strap and bag, each over
        // the root of the one before where they meet.
        c.Group(Line, [&] {
            for (const float y : {168.f, 178.f})  // the feet trail behind
                c.Stroke(Smooth({{110, 172}, {70, y}, {34, y + 4}}, false), Rgb(0xff9a3c), 9);
            c.Form(Smooth({{26, 128},
                           {26, 128},
                           {90, 110},
                           {180, 104},
                           {240, 132},
                           {230, 176},
                           {150, 196},
                           {80, 176}}),
                   feathers, soft);
            c.Form(Smooth({{214, 126},
                           {250, 100},
                           {262, 62},
                           {292, 44},
                           {316, 62},
                           {306, 100},
                           {272, 140},
                           {232, 168}}),
                   feathers, soft);
            // The pouch of the beak is full of letters.
            c.At({338, 82}, 1, -14, [&] {
                c.Form(Box({-20, -26, 40, 30}, 4), {Rgb(0xfffaec), Rgb(0xf0dcb0)}, small);
                c.Form(Heart({0, -12}, 13), palette::Coral, {.Round = 2});
            });
            c.Form(Smooth({{300, 78}, {300, 78}, {340, 82}, {390, 92}, {390, 92}, {352, 128}, {312, 112}}),
                   {Rgb(0xffc45a), Rgb(0xf08a3c)}, soft);
            // The upper half of the beak follows the pouch and covers its upper edge.
            c.Form(Smooth({{300, 70}, {300, 70}, {350, 76}, {392, 94}, {392, 94}, {340, 92}, {300, 84}}),
                   {Rgb(0xffb04a), Rgb(0xe07a34)}, small);
            c.Fill(Oval({296, 68}, {8, 10}), palette::Ink);
            c.Fill(Circle({293, 64}, 3.4f), palette::White);
            c.Fill(Oval({284, 84}, {11, 7}), Rgb(0xff8fa0, 0.6f));
            // A postman's cap, and the bag.
            c.Form(Smooth({{258, 50}, {270, 20}, {304, 18}, {318, 44}, {288, 50}}),
                   {Rgb(0x4f7fd0), Rgb(0x2f4f90)}, small);
            c.Form(Smooth({{288, 46}, {316, 42}, {336, 52}, {306, 56}}), Rgb(0x2a3f70), small);
            c.Fill(Circle({292, 34}, 6), palette::Gold);
            // The strap ends inside the bag, which is drawn next and hides that end.
            c.Stroke(Smooth({{120, 118}, {150, 160}, {196, 196}}, false), Rgb(0x8a5236), 9);
            c.Form(Box({150, 168, 78, 56}, 12), {Rgb(0xd9905a), Rgb(0xa05c38)}, soft);
            // The flap shares the bag's corner and width and is half as high, 28 of 56, so the
            // clasp at 196 sits on its lower edge.
            c.Form(Box({150, 168, 78, 28}, 10), {Rgb(0xeaa86e), Rgb(0xc07a4a)}, small);
            c.Fill(Circle({189, 196}, 5), palette::Gold);
        });
    }));
    // The wing is a picture of its own with its pivot at the root, low and right of the middle, so
    // turning it swings the tip.
    all.push_back(Part("Figures/Pelican/Wing", {230, 230}, {150, 214}, [=](Canvas& c) {
        c.Group(Line, [&] {
            c.Form(
                Smooth(
                    {{186, 214}, {120, 216}, {70, 160}, {20, 30}, {20, 30}, {64, 58}, {128, 96}, {180, 160}}),
                feathers, soft);
            c.Form(Smooth({{20, 30}, {20, 30}, {74, 66}, {96, 128}, {66, 146}}),
                   {Rgb(0x5a6a8a), Rgb(0x36425f)}, small);
        });
    }));
}

// --- pets ---

struct Pet {
    // Names both the folder of the parts and the icon, so a change here changes the keys of the
    // pet's pictures.
    const char* Key;
    Color Fur, Belly, Nose;
    // This decides more than the ears: Crest also brings a beak, a feathered tail, longer wings
    // and feet in the colour of the nose, and Floppy a larger nose.
    enum { Floppy, Round, Crest } Ears;
    const char* Token;
    Color Tag;
};

// `r` is half its width.
void DrawPetHead(Canvas& c, Vec2 middle, float r, const Pet& pet, float degrees, Mood mood) {
    const Turned turn(degrees);
    const auto p = [&](float x, float y) { return middle + Vec2{x, y} * r; };
    // Places a point on the turning face, with 0.98 to keep it just inside the edge. At 34 degrees
    // the eye at 0.42 moves to 0.84 and the one at -0.42 to 0.16.
    const auto f = [&](float x, float y) { return p(turn.X(x) * 0.98f, y); };
    const Finish soft{.Round = r * 0.16f, .Light = 0.6f, .Shade = 0.55f};
    const Finish small{.Round = r * 0.08f, .Light = 0.6f, .Shade = 0.6f};
    const Paint fur(Lighter(pet.Fur, 0.2f), Darker(pet.Fur, 0.06f));
    const Paint dark(pet.Fur, Darker(pet.Fur, 0.22f));

    const auto ears = [&](bool near) {
        for (const float side : {-72.f, 72.f}) {
            // Called before and after the head, and each ear passes in just one of the calls. At 0
            // degrees both have a breadth of 0.31 and lie in front; at 34 degrees the right one
            // falls behind.
            if (pet.Ears == Pet::Crest || (turn.SideBreadth(side) > 0.2f) != near) continue;
            const float x = turn.SideX(side);
            if (pet.Ears == Pet::Round) {
                c.Form(Circle(p(x * 0.82f, -0.72f), r * 0.27f), fur, small);
                if (near && turn.ShowsFace()) c.Fill(Circle(p(x * 0.82f, -0.7f), r * 0.14f), pet.Belly);
            } else {
                const float out = x * 1.18f;
                // The width goes from 0.18 seen edge on up to 0.32 seen flat. A negative breadth
                // counts as 0, or an ear turned away would shrink further.
                const float w = 0.18f + 0.14f * std::max(turn.SideBreadth(side), 0.f);  // they are flat
                c.Form(Smooth({p(x * 0.85f - w * 0.6f, -0.72f), p(x * 0.85f + w * 0.6f, -0.72f),
                               p(out + w, 0.1f), p(out, 0.52f), p(out - w, 0.1f)}),
                       dark, small);
            }
        }
    };
    c.Group(Line, [&] {
        ears(false);
        if (pet.Ears == Pet::Crest) {
            // The upright feather is last and so lies over the leaning ones. All three start at
            // -0.7, inside the head, which is drawn afterwards and hides their roots.
            for (const float lean : {-0.5f, 0.4f, 0.f})
                c.Form(LeafShape(p(lean * 0.3f, -0.7f), p(lean, -1.42f + std::abs(lean) * 0.4f), r * 0.3f),
                       {Lighter(pet.Fur, 0.4f), Darker(pet.Fur, 0.12f)}, small);
        }
        c.Form(Oval(middle, {r * 1.04f, r * 0.92f}), fur, soft);
        ears(true);
        // Leaves only the drawing inside the group, so from behind the head ends with fur and
        // ears.
        if (!turn.ShowsFace()) return;
        for (const float side : {-0.42f, 0.42f}) {
            const float breadth = turn.Breadth(side);
            // Drops the eye that has gone round the side: at 66 degrees the right one has a
            // breadth just below 0, while the left still has 0.75.
            if (breadth < 0.12f) continue;
            const Vec2 eye = f(side, -0.12f);
            if (mood == Mood::Awake) {  // without lids, which would make brows on fur
                const float w = r * std::max(breadth, 0.45f);
                c.Fill(Oval(eye, {w * 0.18f, r * 0.24f}), {Rgb(0x2f2140), Rgb(0x6a4a6c)});
                c.Fill(Circle(eye + Vec2{-0.05f * w, -0.09f * r}, r * 0.08f), palette::White);
                c.Fill(Circle(eye + Vec2{0.06f * w, 0.1f * r}, r * 0.04f), Rgb(0xffffff, 0.8f));
            } else {
                DrawEye(c, eye, r * 1.1f, breadth, mood);
            }
            c.Fill(Oval(f(side * 1.4f, 0.22f), {r * 0.18f * std::max(breadth, 0.4f), r * 0.12f}),
                   Paint::Glow(Rgb(0xff6f7f), 0.6f));
        }
        if (pet.Ears == Pet::Crest) {
            // The tip is pushed beyond the turned face, by 0.38 r at 66 degrees, so the beak
            // stands out in profile. Seen from the front the sideways push is 0.
            const Vec2 tip = f(0, 0.5f) + Vec2{turn.SideX(0) * 0.42f * r, -0.08f * r};
            c.Form(Smooth({f(-0.16f, 0.26f), f(0.16f, 0.26f), tip + Vec2{0, 0.08f * r}}),
                   Darker(pet.Nose, 0.3f), small);
            c.Form(Smooth({f(-0.3f, 0.16f), f(0, 0), f(0.3f, 0.16f), tip}),
                   {Lighter(pet.Nose, 0.3f), pet.Nose}, small);
            // A beak takes the place of muzzle, nose and mouth.
            return;
        }
        // The muzzle moves a little further than the face does, and the nose further again, which
        // gives them depth when the head turns.
        const Vec2 muzzle = f(0, 0.32f) + Vec2{turn.SideX(0) * 0.12f * r, 0};
        c.Form(Oval(muzzle, {r * 0.44f, r * 0.31f}), {Lighter(pet.Belly, 0.3f), pet.Belly}, small);
        const float nose = pet.Ears == Pet::Floppy ? 0.24f : 0.15f;
        c.Form(Oval(muzzle + Vec2{turn.SideX(0) * 0.14f, -0.2f} * r, {r * nose, r * nose * 0.76f}),
               {Lighter(pet.Nose, 0.25f), pet.Nose}, small);
        c.Stroke(Smooth({muzzle + Vec2{-0.15f, 0.04f} * r, muzzle + Vec2{0, 0.14f} * r,
                         muzzle + Vec2{0.15f, 0.04f} * r},
                        false),
                 Rgb(0x3b2a50), r * 0.06f);
    });
}

void DrawPetBody(Canvas& c, Vec2 middle, float r, const Pet& pet, float degrees) {
    const Turned turn(degrees);
    const auto p = [&](float x, float y) { return middle + Vec2{x, y} * r; };
    const Finish soft{.Round = r * 0.2f, .Light = 0.5f, .Shade = 0.6f};
    c.Group(Line, [&] {
        const Shape body = Smooth({p(-0.7f, -0.7f), p(0, -0.9f), p(0.7f, -0.7f), p(1, 0.1f), p(0.72f, 0.78f),
                                   p(0, 0.92f), p(-0.72f, 0.78f), p(-1, 0.1f)});
        c.Form(body, {Lighter(pet.Fur, 0.1f), Darker(pet.Fur, 0.14f)}, soft);
        if (turn.SideBreadth(0) > -0.2f) {
            // At 66 degrees the belly reaches about 1.02 r to the side, past the outline, so it is
            // cut to the body.
            c.Clip(body, [&] {
                c.Fill(Oval(p(turn.X(0) * 0.8f, 0.25f),
                            {r * 0.58f * std::max(turn.SideBreadth(0), 0.5f), r * 0.66f}),
                       {Lighter(pet.Belly, 0.2f), pet.Belly});
            });
        }
        for (const float side : {-80.f, 80.f}) {
            // Front and back show both limbs with a breadth of 0.17 or -0.17. In the directions
            // between, the far one falls below -0.3 and is left out.
            if (turn.SideBreadth(side) < -0.3f) continue;
            const float x = turn.SideX(side) * 0.86f;
            c.Form(LeafShape(p(x * 0.9f, -0.42f), p(x * 1.16f, pet.Ears == Pet::Crest ? 0.62f : 0.34f),
                             r * 0.4f),
                   {pet.Fur, Darker(pet.Fur, 0.25f)}, {.Round = r * 0.1f, .Shade = 0.6f});
        }
    });
}

// Adds twenty pictures for a pet: eleven heads, five bodies, a foot, a tail, an icon and a tag.
// The drawing functions outlive this call, so they capture the pet by value; a reference would
// point to something gone.
void AddPet(std::vector<Picture>& all, const Pet& pet) {
    const std::string folder = std::string("Figures/") + pet.Key + "/";
    const auto add = [&](std::string name, Vec2 size, Vec2 pivot, std::function<void(Canvas&)> draw) {
        all.push_back(Part(folder + std::move(name), size, pivot, std::move(draw)));
    };
    for (const Facing& facing : Facings) {
        const std::string name = std::string("_") + facing.Name;
        for (const auto& [part, mood] :
             {std::pair{"Head", Mood::Awake}, {"HeadBlink", Mood::Blink}, {"HeadHappy", Mood::Happy}}) {
            // Moods change nothing but the face, so from behind there is the Awake head alone.
            if (mood != Mood::Awake && !Turned(facing.Degrees).ShowsFace()) continue;
            add(part + name, {160, 170}, {80, 100}, [=](Canvas& c) {
                DrawPetHead(c, {80, 100}, 50, pet, facing.Degrees, mood);
            });
        }
        add("Body" + name, {110, 110}, {55, 55}, [=](Canvas& c) {
            DrawPetBody(c, {55, 55}, 38, pet, facing.Degrees);
        });
    }
    add("Foot", {50, 40}, {25, 20}, [=](Canvas& c) {
        const Color color = pet.Ears == Pet::Crest ? pet.Nose : Darker(pet.Fur, 0.2f);
        c.Group(Line, [&] {
            c.Form(Oval({25, 20}, {16, 11}), {Lighter(color, 0.15f), color}, {.Round = 5});
        });
    });
    all.push_back(Limb(folder + "Tail", 0.2f, 0.14f, [=](Canvas& c, Rect area) {
        // Here x is 0 in the middle and half a width at the edges, and y runs from 0 at the root
        // to 1 at the tip.
        const auto p = [&](float x, float y) {
            return Vec2{area.X + area.Width * (0.5f + x), area.Y + area.Height * y};
        };
        if (pet.Ears == Pet::Crest) {  // feathers
            for (const float lean : {-0.4f, 0.4f, 0.f})
                c.Form(LeafShape(p(0, -0.1f), p(lean, 1 - std::abs(lean) * 0.5f), area.Width * 0.4f),
                       {Lighter(pet.Fur, 0.2f), Darker(pet.Fur, 0.2f)}, {.Round = 4, .Shade = 0.6f});
            return;
        }
        const Shape brush = Smooth({p(-0.2f, 0), p(0.2f, 0), p(0.46f, 0.5f), p(0.2f, 0.86f), p(0, 1), p(0, 1),
                                    p(-0.2f, 0.86f), p(-0.46f, 0.5f)});
        c.Form(brush, {Lighter(pet.Fur, 0.1f), Darker(pet.Fur, 0.12f)}, {.Round = 7, .Shade = 0.6f});
        c.Clip(brush, [&] {
            // The zigzag is wider and longer than the tail on purpose; the clip gives it the
            // tail's outline, and only its jagged upper edge is seen.
            c.Fill(Polygon({p(-0.6f, 0.62f), p(-0.2f, 0.74f), p(0, 0.6f), p(0.2f, 0.74f), p(0.6f, 0.62f),
                            p(0.6f, 1.1f), p(-0.6f, 1.1f)},
                           3),
                   {Lighter(pet.Belly, 0.2f), pet.Belly});
        });
    }));
    all.push_back(
        {.Key = std::string("UIIcon/QV_UI_Icon_") + pet.Key, .Size = {192, 192}, .Draw = [=](Canvas& c) {
             // The head nearly fills the picture: a crest rises 1.42 * 66, about 94 pixels, above
             // 104. A larger radius would soon cut it off.
             DrawPetHead(c, {96, 104}, 66, pet, 0, Mood::Awake);
         }});
    all.push_back(IconOf(pet.Token, [=](Canvas& c) {  // the tag of its collar
        c.Stroke(Circle({96, 27}, 15), Rgb(0xb8c4d6), 8);
        c.Form(Circle({96, 111}, 70), {Rgb(0xfff0a8), Rgb(0xe39a2c)}, Solid);
        c.Fill(Circle({96, 111}, 59), {Lighter(pet.Tag, 0.1f), Darker(pet.Tag, 0.3f)});
        // Floppy ears are broad, so that head is smaller to stay within the disc of 59. The
        // crested one is set 8 pixels lower to make room above it.
        DrawPetHead(c, {96, pet.Ears == Pet::Crest ? 121.f : 113.f}, pet.Ears == Pet::Floppy ? 38 : 42, pet,
                    0, Mood::Awake);
    }));
}

}  // namespace

std::vector<Picture> FigureAnimals() {
    std::vector<Picture> all;
    AddAnimals(all);
    AddPelican(all);
    // The values follow the order of the fields in Pet, so a field added in the middle shifts all
    // that come after it.
    for (const Pet& pet : {Pet{"Pet_1", Rgb(0xc98a52), Rgb(0xffe2b8), Rgb(0xff8a6a), Pet::Floppy,
                               "Resource_5001", Rgb(0x52b85c)},
                           Pet{"Pet_2", Rgb(0x6f8fb8), Rgb(0xe6f2ff), Rgb(0x3a3a58), Pet::Round,
                               "Resource_5002", Rgb(0xff9a4a)},
                           Pet{"Pet_3", Rgb(0xffd24f), Rgb(0xfff4c8), Rgb(0xff8a3c), Pet::Crest,
                               "Resource_5003", Rgb(0x5a9cf0)}})
        AddPet(all, pet);
    return all;
}

}  // namespace art
