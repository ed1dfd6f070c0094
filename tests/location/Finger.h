#pragma once

#include <vector>

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiRect.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationFixture.h"

namespace game {

// A finger on the screen of a played game.
class Finger {
public:
    explicit Finger(PlayedGame& game) : _game(game) {}

    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.016)
            _game.Step();
    }
    void LookAt(const MapObjectBase& object) {
        Camera::Main()->Object().SetWorldPosition(
            IsoWorld::ToPlane(object.Position() + object.Size() * 0.5f));
        _game.Step();
    }

    static Vec2 On(const MapObjectBase& object) {
        const Vec3 size = object.Size();
        return Camera::Main()->WorldToScreen(
            IsoWorld::ToPlane(object.Position() + Vec3(size.X * 0.5f, size.Y * 0.5f)));
    }
    static Vec2 On(const SceneObject& control) {
        return Camera::Ui().WorldToScreen(control.ToWorld(control.Rectangle()->Area().Center()));
    }
    static Vec2 On(const Component& control) { return On(control.Object()); }

    void Tap(Vec2 at) { Touch(at, 0.6); }
    void Touch(Vec2 at, double pause) {
        Engine::Input().Press(at);
        _game.Step();
        Engine::Input().Release(at);
        Wait(pause);
    }
    // A thing on the map that is held for two seconds can be moved.
    void Hold(Vec2 at, double seconds = 2) {
        Engine::Input().Press(at);
        Wait(seconds);
        Engine::Input().Release(at);
        Wait(0.3);
    }
    // A call or the like takes the touch away, and then the game comes back.
    void Interrupt() {
        Engine::Input().Push({.What = InputEvent::Kind::FocusLost});
        Wait(0.1);
        Engine::Input().Push({.What = InputEvent::Kind::FocusGained});
        Wait(0.6);
    }
    // Drags through all points without being lifted.
    void Drag(const std::vector<Vec2>& way) {
        Engine::Input().Press(way.front());
        Wait(0.05);
        for (size_t i = 1; i < way.size(); ++i) {
            for (int step = 1; step <= 12; ++step) {
                Engine::Input().Move(Lerp(way[i - 1], way[i], float(step) / 12));
                _game.Step();
            }
        }
        Engine::Input().Release(way.back());
        Wait(0.6);
    }

private:
    PlayedGame& _game;
};

}  // namespace game
