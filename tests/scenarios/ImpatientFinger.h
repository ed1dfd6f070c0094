#pragma once

#include <vector>

#include "engine/base/Random.h"
#include "engine/ui/Control.h"
#include "engine/ui/UiRect.h"
#include "location/Finger.h"
#include "ui/UILayersManager.h"
#include "ui/widgets/MovableImage.h"

namespace game {

// Taps and drags all over the screen, and presses the back key, like somebody who doesn't read. It prefers
// what looks as if it could be pressed.
class ImpatientFinger {
public:
    ImpatientFinger(Finger& finger, Random& random) : _finger(finger), _random(random) {}

    void Act() {
        const int choice = _random.Int(0, 10);
        if (choice < 4) {
            Tap(Somewhere<engine::Control>());
        } else if (choice < 6) {
            Tap(Anywhere());
        } else if (choice < 8) {
            _finger.Drag({Somewhere<MovableImage>(), Anywhere(), Anywhere()});
        } else if (choice < 9) {
            Engine::Input().Tap(Key::Escape);
            _finger.Wait(0.1);
        } else {
            _finger.Wait(_random.Float(0, 2));
        }
    }

    Vec2 Somewhere() {
        return _random.Int(0, 3) == 0 ? Somewhere<MovableImage>() : Somewhere<engine::Control>();
    }

private:
    // Now and then twice, and without waiting for what comes of it.
    void Tap(Vec2 at) {
        for (int i = _random.Int(0, 3); i >= 0; --i)
            _finger.Touch(at, _random.Float(0, 0.3f));
    }
    Vec2 Anywhere() { return {_random.Float(0, 1280), _random.Float(0, 720)}; }
    template <class T>
    Vec2 Somewhere() {
        std::vector<Vec2> places;
        for (int layer = 0; layer <= int(UILayer::OVERLAY); ++layer) {
            const SceneObject& canvas =
                Context::Managers()->UILayersManager->GetLayer(UILayer(layer)).Object();
            for (const T* each : canvas.GetAllInChildren<T>())
                places.push_back(Finger::On(*each));
        }
        std::erase_if(places, [](Vec2 at) { return at.X < 0 || at.Y < 0 || at.X > 1280 || at.Y > 720; });
        return places.empty() ? Anywhere() : places[size_t(_random.Int(0, int(places.size())))];
    }

    Finger& _finger;
    Random& _random;
};

}  // namespace game
