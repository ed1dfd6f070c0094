#pragma once

#include <cstdint>
#include <span>

#include "engine/base/Math.h"

namespace engine {

class Json;
class Texture;
class Sprite;

// How colours reach the screen.
enum class Material : uint8_t { Normal, Grey, Additive };
void ReadValue(const Json& json, Material& value);  // "normal", "grey" or "additive"

struct Vertex {
    Vec2 Position;  // in the world
    Vec2 Uv;        // as fractions from the picture's top left corner
    Color Tint;
};

// What drawable components draw with. Everything is placed in the world; the camera that draws it is
// applied behind the painter. Later calls cover earlier ones.
class Painter {
public:
    virtual ~Painter() = default;

    // Without a texture the triangles are plain colour.
    virtual void Triangles(const Texture* texture, std::span<const Vertex> vertices,
                           std::span<const uint16_t> indices, Material material = Material::Normal) = 0;
    // A rectangle of the object's own space, filled with a part of the texture. `uv` is a fraction of the
    // picture from its top left corner, y down.
    virtual void Quad(const Texture* texture, const Affine& placement, const Rect& area, const Rect& uv,
                      Color tint, Material material = Material::Normal) = 0;

    // Nothing outside the rectangle is drawn until the matching Pop. Clips narrow one another. The clip
    // of a turned rectangle is the upright one around it.
    virtual void PushClip(const Affine& placement, const Rect& area) = 0;
    virtual void PopClip() = 0;

    // Everything is drawn with this much of its own alpha until the matching Pop. Alphas multiply.
    virtual void PushAlpha(float alpha) = 0;
    virtual void PopAlpha() = 0;

    // Everything until the matching Pop is one picture, and that is drawn with this alpha: its parts don't
    // show through one another. There is no layer within a layer.
    virtual void PushLayer(float alpha) = 0;
    virtual void PopLayer() = 0;

    // What the camera sees, in the world.
    virtual Rect View() const = 0;
    // From the world to the screen's pixels, the origin in the lower left corner. For what must look
    // crisp at the scale that is really drawn.
    virtual const Affine& Screen() const = 0;
};

}  // namespace engine
