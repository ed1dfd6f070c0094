#include <functional>
#include <string>

#include "content/art/CrabKing.h"
#include "content/art/Groups.h"
#include "content/art/Portrait.h"
#include "content/builder/Picture.h"

namespace art {
namespace {

constexpr float Width = 330;  // of a head
constexpr Rect Head{0, 0, 520, 580};
// The part of a head that moods change. It is laid over the calm head, as eleven whole ones for everybody
// would be a large download.
constexpr Rect Features{120, 236, 280, 256};

// Those who speak in dialogues and give quests: large, from the chest up, with a face for each mood. Their
// figures are put together in content/templates/Figures/Speaker.json.
void Add(std::vector<Picture>& all, std::string name, std::function<void(Canvas&, Vec2)> hair,
         std::function<void(Canvas&, Vec2)> body, std::function<void(Canvas&, Vec2, Face)> head,
         const Rect& faces = Features) {
    // The whole is always drawn, as the light depends on it, and then the part is cut out.
    const auto add = [&](const std::string& key, const Rect& whole, const Rect& part, Vec2 chin,
                         std::function<void(Canvas&, Vec2)> draw) {
        const Vec2 pivot = chin - part.Min();
        all.push_back({.Key = "Figures/Speakers/" + name + "/" + key,
                       .Size = part.Size(),
                       .Draw =
                           [=](Canvas& c) {
                               Canvas drawing(whole.Size(), 2);
                               drawing.Group({.Ink = 5}, [&] { draw(drawing, chin); });
                               c.Draw(drawing, {-part.X, -part.Y, whole.Width, whole.Height});
                           },
                       .Pivot = {pivot.X / part.Width, 1 - pivot.Y / part.Height}});
    };
    constexpr Rect Hair{0, 0, 520, 572}, Body{0, 0, 480, 240};
    add("Hair", Hair, Hair, {260, 472}, std::move(hair));
    add("Body", Body, Body, {240, 64}, std::move(body));

    using enum Face::Feeling;
    constexpr std::pair<const char*, Face::Feeling> Feelings[] = {
        {"", Calm}, {"Happy", Happy}, {"Sad", Sad}, {"Angry", Angry}, {"Surprised", Surprised}};
    const auto addHead = [&](const std::string& key, const Rect& part, Face face) {
        add(key, Head, part, {260, 484}, [=](Canvas& c, Vec2 chin) { head(c, chin, face); });
    };
    addHead("Head", Head, {});
    for (const auto& [look, feeling] : Feelings) {
        if (feeling != Calm) addHead(std::string("Face") + look, faces, {.Feels = feeling});
        addHead(std::string("Face") + look + "Speaks", faces, {.Feels = feeling, .Speaks = true});
    }
    addHead("FaceBlinks", faces, {.Blinks = true});
}

}  // namespace

std::vector<Picture> Speakers() {
    std::vector<Picture> all;
    for (const char* name : {"Tidewick", "Borlo", "Rilla", "Marlen", "Zeppo", "Trader", "Pellora", "Mayor",
                             "Oshvar", "Cucumber"}) {
        const Person* who = &PersonNamed(name);
        Add(
            all, name, [=](Canvas& c, Vec2 chin) { DrawBackHair(c, chin, Width, *who); },
            [=](Canvas& c, Vec2 chin) { DrawShoulders(c, chin, Width, *who); },
            [=](Canvas& c, Vec2 chin, Face face) { DrawHead(c, chin, Width, *who, face); });
    }
    Add(
        all, "Pinchley", [](Canvas& c, Vec2 chin) { DrawCrabKingLegs(c, chin, Width); },
        [](Canvas& c, Vec2 chin) { DrawCrabKingMantle(c, chin, Width); },
        [](Canvas& c, Vec2 chin, Face face) { DrawCrabKingHead(c, chin, Width, face); },
        Head);  // the whole head changes, since his eyes stand above it
    return all;
}

}  // namespace art
