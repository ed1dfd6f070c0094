/*
 * Keeps the list of playing components and advances them in the Animate phase of the frame. Wake
 * puts a component on the list, and Step takes it off again once it is gone, inactive or finished.
 */
#include "engine/animation/Animated.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/animation/Particles.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

namespace engine {

void Animated::Wake() {
    _wokenInFrame = Engine::Frame().Count();
    // The _awake flag keeps a component from being listed twice; waking it again only renews the
    // frame number.
    if (!_awake) Engine::Animations()._awake.push_back({dynamic_cast<Component*>(this), this});
    _awake = true;
}

Animations::Animations() {
    ComponentTypes::Add<Animator>("Animator");
    ComponentTypes::Add<Figure>("Figure");
    ComponentTypes::Add<Particles>("Particles");
    ComponentTypes::Add<Trail>("Trail");
    Engine::Frame().AddStep(Frame::Phase::Animate, [this] { Step(); });
}

void Animations::Step() {
    const Frame& frame = Engine::Frame();
    // Components woken during this loop are appended behind count and wait for the next frame.
    const size_t count = _awake.size();
    for (size_t i = 0; i < count; ++i) {
        // A copy, because Advance may wake others and make the vector move its elements.
        const Player player = _awake[i];
        if (!player.Owner) continue;
        // An animation that began in this frame is still at its beginning.
        const float seconds = player.Plays->_wokenInFrame == frame.Count() ? 0 : frame.Delta();
        bool goesOn = false;
        guarded("animation", [&] { goesOn = player.Owner->IsActive() && player.Plays->Advance(seconds); });
        // Asked again because Advance may have destroyed the component, and Plays with it. The
        // result overwrites _awake, so an Advance that starts something new has to return true.
        if (player.Owner) player.Plays->_awake = goesOn;
    }
    std::erase_if(_awake, [](const Player& player) { return !player.Owner || !player.Plays->_awake; });
}

}  // namespace engine
