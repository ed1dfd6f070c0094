#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "location/walking/MovingComponent.h"

namespace engine {
class Figure;
class Json;
}  // namespace engine

namespace game {

// What somebody who walks about the map looks like: a character, an animal, a passer-by. It stands or walks
// until it is told otherwise, each time with one of its animations, drawn by their weights. Stands beside the
// Figure, or above it:
//
//     "WalkingFigure": {"_idleAnimation": [["Idle", 300], ["Wave", 100]], "_walkAnimation": [["Walk", 100]]}
//
// A direction may have its own: "_idleAnimationTop", "_walkAnimationDownRight"... To the left, those to the
// right are mirrored.
class WalkingFigure : public Component {
public:
    using Callback = std::function<void()>;
    struct Clip {
        std::string Name;
        int Weight = 100;
    };
    friend void ReadValue(const Json& json, Clip& clip);

    MovementDirection Direction() const { return _direction; }
    void ChangeDirection(MovementDirection direction);

    void PlayIdle();
    void PlayWalk(MovementDirection direction);

    // Out of sight and back. `done` is called at once when there is no time for it, and never when another
    // fade begins before.
    void Fade(Callback done, float time, float delay = 0) { Fade(1, 0, std::move(done), time, delay); }
    void UnFade(Callback done, float time) { Fade(0, 1, std::move(done), time, 0); }

    void Bind(Binder& bind) override;
    void OnCreate() override;
    void OnEnable() override;

protected:
    // Plays an animation in place of the present one, whose `ended` is then never called. The name goes
    // without the direction. False when there is no animation of that name.
    bool Play(std::string_view animation, Callback ended, bool loop = false);
    Figure* GetFigure() const;

    MovementDirection _direction = MovementDirection::Down;

private:
    using Clips = std::vector<Clip>[9];  // for all directions, then for each MovementDirection

    void PlayOneOf(const Clips& clips);
    void Fade(float from, float to, Callback done, float time, float delay);

    Clips _idle, _walk;
    Ref<Figure> _figure;
    Tween _fade;
};

}  // namespace game
