#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// A second base for components that move by themselves while they play: animators, figures, particles. They
// are advanced once a frame, after the tweens; one that rests costs nothing.
class Animated {
public:
    virtual ~Animated() = default;

protected:
    // Has Advance called in each frame from now on, until it returns false or the component is switched off.
    void Wake();
    virtual bool Advance(float seconds) = 0;

private:
    friend class Animations;
    bool _awake = false;
    int64_t _wokenInFrame = 0;
};

// The engine's list of the components that are awake. Advances each of them once a frame.
class Animations {
public:
    Animations();

private:
    friend class Animated;

    struct Player {
        Ref<Component> Owner;
        Animated* Plays;
    };

    void Step();

    std::vector<Player> _awake;
};

}  // namespace engine
