#pragma once

#include "content/builder/Canvas.h"

namespace art {

enum class Hair { None, Short, ShortCurls, Curly, Long, Bun };
enum class Hat { None, Sailor, Captain, Straw, Helmet, Goggles, Diver, Scarf, Top, Fish, Cap, Nightcap };

// A person of the islands, from the chest up. The same description serves for avatars and for the figures
// of dialogues, so that everybody is recognised everywhere.
struct Person {
    Color Skin = Rgb(0xffd2a8);
    Color HairColor = Rgb(0x8a4f2c);
    Hair Cut = Hair::Short;
    Hat Wears = Hat::None;
    Color HatColor = palette::White;
    Color Clothes = palette::Sea;
    Color Collar = palette::White;
    bool Beard = false;
    bool Goatee = false;
    bool Moustache = false;
    bool Lashes = false;
    bool Glasses = false;
};

constexpr Color GlassesColor = Rgb(0x7c3440);

struct Face {
    enum class Feeling { Calm, Happy, Sad, Angry, Surprised };

    Feeling Feels = Feeling::Calm;
    bool Speaks = false;
    bool Blinks = false;
};

// `chin` is where the head ends; the head is `size` wide.
void DrawPortrait(Canvas& canvas, Vec2 chin, float size, const Person& person, Face face = {});
// The same in three parts, from back to front, for those who move: hair behind the head, shoulders, head.
void DrawBackHair(Canvas& canvas, Vec2 chin, float size, const Person& person);
void DrawShoulders(Canvas& canvas, Vec2 chin, float size, const Person& person);
void DrawHead(Canvas& canvas, Vec2 chin, float size, const Person& person, Face face);
void DrawMouth(Canvas& canvas, Vec2 chin, float size, Face face);
// What they wear on a head that is 2 r wide; `degrees` tell how far it is turned from looking at us.
void DrawHat(Canvas& canvas, Vec2 chin, float r, const Person& person, float degrees, const Finish& line);

// The people of the story by their names ("Tidewick"), and the faces that players choose from ("Sailor").
const Person& PersonNamed(std::string_view name);

}  // namespace art
