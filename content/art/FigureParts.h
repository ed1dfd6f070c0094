#pragma once

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>

#include "content/builder/Picture.h"

namespace art {

// What the parts of all figures are drawn with: people, animals and pets.

constexpr float Unit = 320;  // pixels; figures are also shown large, in windows
constexpr Finish Line{.Ink = 6};

// The directions in which figures are drawn, as degrees from looking at us. The sides are turned less than
// they should: a face is worth more than the back of a head.
struct Facing {
    const char* Name;
    float Degrees;
};
constexpr Facing Facings[] = {{"Down", 0}, {"DownRight", 34}, {"Right", 66}, {"TopRight", 142}, {"Top", 180}};

// A round thing that is seen from one of these directions.
class Turned {
public:
    explicit Turned(float degrees) : _yaw(degrees * Degree) {}

    // Where something at x, from -1 to 1, is seen when the thing is turned. What turns out of sight stays at
    // the edge.
    float X(float x) const {
        return std::sin(std::clamp(std::asin(std::clamp(x, -1.f, 1.f)) + _yaw, -HalfPi, HalfPi));
    }
    // How broad something at x looks when the thing is turned: 1 in the middle, 0 and less out of sight.
    float Breadth(float x) const { return std::cos(std::asin(std::clamp(x, -1.f, 1.f)) + _yaw); }
    // The same two for something at this angle from the nose. Out of sight it goes on round the back.
    float SideX(float degrees) const { return std::sin(degrees * Degree + _yaw); }
    float SideBreadth(float degrees) const { return std::cos(degrees * Degree + _yaw); }
    bool ShowsFace() const { return _yaw < HalfPi; }

private:
    static constexpr float Degree = 3.14159f / 180, HalfPi = 1.5707f;
    float _yaw;
};

enum class Mood { Awake, Blink, Happy, Effort, Sad };

// An eye on a head that is 2 r wide.
void DrawEye(Canvas& canvas, Vec2 at, float r, float breadth, Mood mood, Color iris = Rgb(0x6a4a6c));

// An arm or a leg, hanging down. It is bent when it is shown, so its light comes from nowhere in particular.
Picture Limb(std::string key, float length, float width, std::function<void(Canvas&, Rect)> draw);
// Colour for an upright round thing: brightest a little left of its middle.
Paint Tube(Color color);

}  // namespace art
