#pragma once

#include <memory>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/render/Drawable.h"
#include "engine/render/Painter.h"

namespace engine {

class Sprite;

// Many small pictures that fly up and are gone: smoke, splinters, bubbles, stars. In the world and on
// canvases; once they fly they stay where they are, wherever the object goes. In a template:
//
//     "Particles": {"sprites": ["World/Chip"], "burst": 12, "speed": [2, 4], "gravity": 9, "life": [0.4,
//     0.7]}
class Particles : public Drawable, public Animated {
public:
    // Begins a new round of particles. Those that fly already fly on.
    void Play();
    // Sends out no more particles; those that fly already fly on.
    void Stop() { _isSending = false; }
    // True until the last particle is gone.
    bool IsAlive() const { return _isSending || !_flying.empty(); }

    // Two numbers are the least and the most. Lengths are in world units, angles in degrees, times in
    // seconds.
    struct Settings {
        std::vector<std::shared_ptr<const Sprite>> Sprites;
        int Burst = 0;         // how many come at the start of each round,
        float Rate = 0;        // and how many a second
        float Duration = 1;    // of a round
        bool Loop = false;     // or just one round
        bool Autoplay = true;  // when the object comes on
        Vec2 Life{1, 1};       // of each
        Vec2 Area;             // where they start, around the object:
        bool IsRound = false;  // in a rectangle or an oval of that size
        float Direction = 90;  // 0 is to the right, 90 up
        float Spread = 360;    // they leave in this angle around it
        Vec2 Speed{1, 1};
        float Gravity = 0;  // pulls down; less than 0 lifts
        float Drag = 0;     // the share of the speed that is lost in a second
        Vec2 Size{1, 1};    // of the sprites
        Vec2 Growth{1, 1};  // from the start to the end of its life
        Vec2 Turn;          // degrees a second
        Vec2 Angle;         // at the start
        std::vector<Color> Colors{{1, 1, 1, 1}, {1, 1, 1, 0}};  // one after the other, in equal times
        Material Look = Material::Normal;
    };
    Settings Behaviour;

    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override;
    void Draw(Painter& painter) override;
    Rect Bounds() const override { return _bounds; }

protected:
    bool Advance(float seconds) override;

private:
    struct Particle {
        const Sprite* Picture;
        Vec2 Position, Speed;  // in the world
        float Angle, Turn;
        float Size;
        float Age, Life;
    };

    void Send();

    std::vector<Particle> _flying;
    bool _isSending = false;
    float _time = 0;   // of the round
    float _due = 0;    // how many are to be sent
    float _scale = 1;  // of the object
    Rect _bounds;
};

// A ribbon behind an object that moves.
class Trail : public Drawable, public Animated {
public:
    float Life = 0.4f;  // of each place that was passed
    float Width = 0.2f;
    Color Tint;
    std::shared_ptr<const Sprite> Picture;  // from the object backwards; none for a plain colour
    Material Look = Material::Normal;
    // Destroys its object when it has moved and the ribbon is gone.
    bool AutoDestroy = false;

    void Bind(Binder& bind) override;  // "life", "width", "color", "sprite", "material", "autoDestroy"
    void OnEnable() override;
    void OnDisable() override;
    void Draw(Painter& painter) override;
    Rect Bounds() const override;

protected:
    bool Advance(float seconds) override;

private:
    struct Place {
        Vec2 At;
        float Age;
    };
    std::vector<Place> _places;  // the oldest first
    bool _hasMoved = false;
};

}  // namespace engine
