// Round pictures of people: the avatars that players choose from, and who speaks or gives a quest.
#include "content/art/Groups.h"
#include "content/art/Portrait.h"
#include "content/builder/Picture.h"

namespace art {

// Gives one picture for each entry, with the icon's name at the end of its key. Nothing is painted
// here: a picture carries a function that paints it when called.
std::vector<Picture> Avatars() {
    struct Entry {
        const char* Icon;
        const char* Who;
        Color Behind;
    };
    constexpr Entry entries[] = {
        {"Resource_Avatar_1", "Sailor", Rgb(0x7fd4f2)},   {"Resource_Avatar_2", "Diver", Rgb(0x2f9fd0)},
        {"Resource_Avatar_3", "Gardener", Rgb(0xbfe88a)}, {"Resource_Avatar_4", "Inventor", Rgb(0xffd98a)},
        {"Resource_Avatar_5", "Captain", Rgb(0xffb59a)},  {"Character_Tidewick", "Tidewick", Rgb(0xffe08a)},
        {"Character_Borlo", "Borlo", Rgb(0xa9dcea)},      {"Character_Rilla", "Rilla", Rgb(0xffc9d4)},
        {"Character_Marlen", "Marlen", Rgb(0xbfe6f5)},    {"Character_Zeppo", "Zeppo", Rgb(0xc9e8a2)},
    };
    std::vector<Picture> all;
    for (const Entry& entry : entries) {
        // The capture has to be by value, because entries is gone once Avatars returns. It copies
        // the whole entry, whose names are literals and so outlive it.
        all.push_back({.Key = std::string("UIIcon/QV_UI_Icon_") + entry.Icon,
                       .Size = {192, 192},
                       .Draw = [=](Canvas& c) {
                           const Vec2 middle{96, 94};
                           c.Group({.Ink = 4, .Shadow = 0.3f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
                               c.Fill(Circle(middle, 84), {Lighter(entry.Behind, 0.45f), entry.Behind});
                               // Below the middle the circle cuts the shoulders off, while the box
                               // leaves the upper half open, so that hair or a hat may rise above
                               // the rim.
                               c.Clip(Circle(middle, 84) + Box({0, 0, 192, 94}), [&] {
                                   DrawPortrait(c, {96, 138}, 88, PersonNamed(entry.Who));
                               });
                           });
                       }});
    }
    return all;
}

}  // namespace art
