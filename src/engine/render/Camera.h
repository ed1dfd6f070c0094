#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// Looks at the world, or at the user interface, from straight above: its object's position is in the
// middle of the screen. Screen positions are in pixels from the lower left corner, viewport positions are
// fractions of the screen from there.
class Camera : public Component {
public:
    enum class Subject { World, Ui };

    // The camera of the world: of several active ones the last that was switched on. Null without one.
    static Camera* Main();
    // The camera that draws all canvases. There always is one: 100 canvas units are one world unit, and
    // the reference canvas of 2732 x 1536 fits into its view in both directions.
    static Camera& Ui();

    // Half of the height that is in view, in world units.
    float OrthographicSize() const;
    void SetOrthographicSize(float size) { _size = size; }
    float Aspect() const;  // width by height
    Rect View() const;     // in the world

    Vec2 WorldToScreen(Vec2 world) const;
    Vec2 ScreenToWorld(Vec2 screen) const;
    Vec2 WorldToViewport(Vec2 world) const;
    Vec2 ViewportToWorld(Vec2 viewport) const;
    // From the world to the screen's pixels.
    Affine ToScreen() const;

    Subject Draws() const { return _subject; }
    int Order() const { return _order; }  // cameras of the world with higher orders draw over lower ones

    Color Background{0, 0, 0, 1};  // of the screen, where the first camera's subject leaves it free

    void Bind(Binder& bind) override;  // "draws": "world" or "ui", "size", "order", "background"
    void OnEnable() override;
    void OnDisable() override;

private:
    Subject _subject = Subject::World;
    float _size = 0;  // 0: as much as shows the whole reference canvas
    int _order = 0;
    bool _standIn = false;  // made for want of another
};

}  // namespace engine
