#include <string>

#include "content/art/Groups.h"
#include "content/art/Portrait.h"
#include "content/builder/Picture.h"

namespace art {
namespace {

constexpr float Width = 330;  // of a head

// Those who speak in dialogues and give quests: large, from the chest up, with a face for each mood. Their
// figures are put together in content/templates/Figures/Speaker.json.
void Add(std::vector<Picture>& all, const char* name) {
    const std::string folder = std::string("Figures/Speakers/") + name + "/";
    const auto add = [&](const std::string& part, Vec2 size, Vec2 chin,
                         std::function<void(Canvas&, Vec2)> draw) {
        all.push_back({.Key = folder + part,
                       .Size = size,
                       .Draw = [=](Canvas& c) { c.Group({.Ink = 5}, [&] { draw(c, chin); }); },
                       .Pivot = {chin.X / size.X, 1 - chin.Y / size.Y}});
    };
    add("Hair", {460, 520}, {230, 420},
        [=](Canvas& c, Vec2 chin) { DrawBackHair(c, chin, Width, PersonNamed(name)); });
    add("Body", {480, 240}, {240, 64},
        [=](Canvas& c, Vec2 chin) { DrawShoulders(c, chin, Width, PersonNamed(name)); });

    using enum Face::Feeling;
    constexpr std::pair<const char*, Face::Feeling> Feelings[] = {
        {"", Calm}, {"Happy", Happy}, {"Sad", Sad}, {"Angry", Angry}, {"Surprised", Surprised}};
    const auto head = [&](const std::string& look, Face face) {
        add("Head" + look, {460, 580}, {230, 484},
            [=](Canvas& c, Vec2 chin) { DrawHead(c, chin, Width, PersonNamed(name), face); });
    };
    for (const auto& [look, feeling] : Feelings) {
        head(look, {.Feels = feeling});
        head(std::string(look) + "Speaks", {.Feels = feeling, .Speaks = true});
    }
    head("Blinks", {.Blinks = true});
}

}  // namespace

std::vector<Picture> Speakers() {
    std::vector<Picture> all;
    for (const char* name :
         {"Tidewick", "Borlo", "Rilla", "Marlen", "Zeppo", "Trader", "Pellora", "Mayor", "Oshvar"})
        Add(all, name);
    return all;
}

}  // namespace art
