#pragma once

#include "content/builder/Canvas.h"

namespace art {

enum class Hair { Short, ShortCurls, Curly, Long, Bun };
enum class Hat { None, Sailor, Captain, Straw, Helmet, Goggles, Diver, Scarf, Top, Fish, Cap, Nightcap };
// Those from Beard on cover the jaw.
enum class Whiskers { None, Goatee, Moustache, Walrus, Beard, BroadBeard, CurlyBeard, LongBeard };
enum class Dress { Collar, Neckerchief, Overalls, Jersey, Cardigan, Coat, Waistcoat, Shawl };

// A person of the islands, from the chest up. The same description serves for avatars and for the figures
// of dialogues, so that everybody is recognised everywhere. Lengths are in halves of a head's width; sizes
// that are 1 are those of most people.
struct Person {
    float Wide = 1, Tall = 1;  // the whole head, with hair and hat
    Color Skin = Rgb(0xffd2a8);
    struct {
        float Cheeks = 0.86f, Chin = 0.42f;  // half as wide as the face is there
        float Low = 0.03f;                   // how far down it goes
        bool IsDouble = false;
    } Jaw;
    struct {
        Color Iris = Rgb(0x8a5a3c);
        float Size = 1, Apart = 0.4f;  // half as far as they are from one another
        float Lid = 0, Droop = 0;      // how far the lids hang, and how much farther at the temples
    } Eyes;
    struct {
        float Thick = 1, Rise = 0;  // towards the temples
    } Brows;
    struct {
        float Wide = 0.08f, Long = 0;
    } Nose;
    float Ears = 1, Mouth = 1;
    bool Freckles = false;
    bool Wrinkles = false;
    bool Lashes = false;
    bool Glasses = false;

    Color HairColor = Rgb(0x8a4f2c);
    Hair Cut = Hair::Short;
    Whiskers Grows = Whiskers::None;
    Hat Wears = Hat::None;
    Color HatColor = palette::White;

    struct {
        float Wide = 1, Slope = 0;
        float Neck = 0;  // how much longer it is than most
    } Shoulders;
    Dress Dressed = Dress::Collar;
    Color Clothes = palette::Sea;
    Color Collar = palette::White;
    Color Over = palette::White;  // overalls or a waistcoat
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
// The head without ears; it is 2 r wide. `aside` tells how far it looks to the side, from 0 to 1.
Shape Skull(Vec2 chin, float r, const Person& person, float aside = 0);
// What they wear on a head that is 2 r wide; `degrees` tell how far it is turned from looking at us.
void DrawHat(Canvas& canvas, Vec2 chin, float r, const Person& person, float degrees, const Finish& line);

// The people of the story by their names ("Tidewick"), and the faces that players choose from ("Sailor").
const Person& PersonNamed(std::string_view name);

}  // namespace art
