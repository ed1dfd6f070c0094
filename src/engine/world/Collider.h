#pragma once

#include <vector>

#include "engine/render/Drawable.h"

namespace engine {

class PointerEvent;
class SpriteView;

// Where the pointer can hit something in the world. Its object, or the nearest above that answers, gets the
// pointer's events. Of several hits the front-most counts, in the order in which things are drawn.
//
// "points" are the corners of its shape around the object. Without any it has the shape of a sprite: its own,
// the nearest above, or else one below. "everywhere" makes it the ground that a pointer falls on when nothing
// else is there; with an order below all others.
class Collider : public Drawable {
public:
    bool Contains(Vec2 world) const;
    void SetPoints(std::vector<Vec2> points);

    // Adds all colliders' objects at the point, the front-most first.
    static void Raycast(Vec2 screen, std::vector<Ref<SceneObject>>& hits);

    void Bind(Binder& bind) override;
    void OnCreate() override;
    void Draw(Painter&) override {}
    Rect Bounds() const override;

private:
    std::vector<Vec2> _points;
    bool _everywhere = false;
    Ref<SpriteView> _picture;
};

}  // namespace engine
