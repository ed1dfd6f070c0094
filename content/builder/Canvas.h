#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "content/builder/Effects.h"
#include "content/builder/Palette.h"
#include "content/builder/Shape.h"

typedef struct _cairo cairo_t;
typedef struct _cairo_surface cairo_surface_t;

namespace art {

// What a shape is filled with: one colour, or a run of colours across the shape's bounds.
struct Paint {
    using Stop = std::pair<float, Color>;

    std::vector<Stop> Stops;
    Vec2 From{0.5f, 0}, To{0.5f, 1};  // as fractions of the bounds
    bool Radial = false;              // around From, reaching its last colour at To

    Paint(Color color) : Stops{{0.f, color}} {}
    Paint(Color top, Color bottom) : Stops{{0.f, top}, {1.f, bottom}} {}
    Paint(std::vector<Stop> stops, Vec2 from = {0.5f, 0}, Vec2 to = {0.5f, 1}, bool radial = false)
        : Stops(std::move(stops)), From(from), To(to), Radial(radial) {}

    // Colour for a round thing in the sun: brightest a little up and left of its middle.
    static Paint Ball(Color color, float contrast = 0.3f);
    // Shines in the middle and ends in nothing.
    static Paint Glow(Color color, float strength = 1);
};

// Draws a picture. Sizes and places are in picture pixels with (0, 0) in the upper left corner; it is all
// drawn finer than that and reduced at the end.
class Canvas {
public:
    Canvas(Vec2 size, float scale);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    void Fill(const Shape& shape, const Paint& paint);
    void Stroke(const Shape& shape, Color color, float width);
    // Draws a solid thing: filled, lit on its edges, and finished as told.
    void Form(const Shape& shape, const Paint& paint, const Finish& finish = {.Round = 8});
    // Draws a shape without edges: a shadow, a glow, mist.
    void Soft(const Shape& shape, const Paint& paint, float blur);

    // The shadow that a thing on the map throws on the ground. Icons leave it out.
    void CastShadow(const Shape& shape, float strength = 0.34f);
    void LeaveOutShadows() { _shadows = false; }

    // Whatever `draw` draws is finished as one thing. With bounds it is quicker.
    void Group(const Finish& finish, const std::function<void()>& draw);
    void Group(const Finish& finish, const Rect& bounds, const std::function<void()>& draw);
    // Draws only inside the shape.
    void Clip(const Shape& shape, const std::function<void()>& draw);
    // Draws in a space of its own: (0, 0) lies at `origin`, and one step right and one down lead along
    // `right` and `down`. So does a flat drawing come onto a wall or a roof.
    void On(Vec2 origin, Vec2 right, Vec2 down, const std::function<void()>& draw);
    void At(Vec2 origin, float scale, float degrees, const std::function<void()>& draw);
    void Faded(float alpha, const std::function<void()>& draw);

    // A character of the colour emoji font, as high as `size`.
    void Emoji(std::string_view character, Vec2 center, float size, float degrees = 0);
    // Colours the given area pixel by pixel: position in the picture to colour.
    void Pixelwise(const Rect& area, const std::function<Color(Vec2)>& color);
    void Draw(const Canvas& picture, const Rect& area);

    Vec2 Size() const { return _size; }
    Rect Drawn() const;  // the part where something is, shadows left out
    void Save(const std::string& path) const;
    static std::unique_ptr<Canvas> Load(const std::string& path);

private:
    void Layer(const Rect& bounds, float reach, const std::function<void()>& draw,
               const std::function<void(Pixels)>& process);

    Vec2 _size;
    float _scale;
    bool _shadows = true;
    cairo_surface_t* _surface;
    cairo_t* _cairo;
};

// Letters as a shape, the middle of the text's box at `center`.
Shape Letters(std::string_view text, const char* font, float size, Vec2 center);

}  // namespace art
