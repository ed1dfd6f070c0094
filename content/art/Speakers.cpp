#include <functional>
#include <string>

#include "content/art/CrabKing.h"
#include "content/art/Groups.h"
#include "content/art/Portrait.h"
#include "content/builder/Picture.h"

namespace art {
namespace {

constexpr float Width = 330;  // of a head

// Those who speak in dialogues and give quests: large, from the chest up, with a face for each mood. Their
// figures are put together in content/templates/Figures/Speaker.json.
void Add(std::vector<Picture>& all, std::string name, std::function<void(Canvas&, Vec2)> hair,
         std::function<void(Canvas&, Vec2)> body, std::function<void(Canvas&, Vec2, Face)> head) {
    const auto add = [&](const std::string& part, Vec2 size, Vec2 chin,
                         std::function<void(Canvas&, Vec2)> draw) {
        all.push_back({.Key = "Figures/Speakers/" + name + "/" + part,
                       .Size = size,
                       .Draw = [=](Canvas& c) { c.Group({.Ink = 5}, [&] { draw(c, chin); }); },
                       .Pivot = {chin.X / size.X, 1 - chin.Y / size.Y}});
    };
    add("Hair", {520, 520}, {260, 420}, std::move(hair));
    add("Body", {480, 240}, {240, 64}, std::move(body));

    using enum Face::Feeling;
    constexpr std::pair<const char*, Face::Feeling> Feelings[] = {
        {"", Calm}, {"Happy", Happy}, {"Sad", Sad}, {"Angry", Angry}, {"Surprised", Surprised}};
    const auto addHead = [&](const std::string& look, Face face) {
        add("Head" + look, {520, 580}, {260, 484}, [=](Canvas& c, Vec2 chin) { head(c, chin, face); });
    };
    for (const auto& [look, feeling] : Feelings) {
        addHead(look, {.Feels = feeling});
        addHead(std::string(look) + "Speaks", {.Feels = feeling, .Speaks = true});
    }
    addHead("Blinks", {.Blinks = true});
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
        [](Canvas& c, Vec2 chin, Face face) { DrawCrabKingHead(c, chin, Width, face); });
    return all;
}

}  // namespace art
