#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// The base of components that move by themselves while they play: animators, figures, particles. They are
// advanced once a frame, after the tweens; one that rests costs nothing.
class Animated : public Component {
protected:
    // From now on, until Advance returns false or the component is switched off.
    void Wake();
    virtual bool Advance(float seconds) = 0;

private:
    friend class Animations;
    bool _awake = false;
    int64_t _wokenInFrame = 0;
};

// Advances what plays.
class Animations {
public:
    Animations();

private:
    friend class Animated;

    void Step();

    std::vector<Ref<Animated>> _awake;
};

}  // namespace engine
