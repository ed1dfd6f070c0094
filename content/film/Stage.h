#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

// Films are played by the game's engine on a clock that is stepped, and written down picture by picture. So
// everything that can be seen in the game can act in them.
namespace film {

using engine::Color;
using engine::SceneObject;
using engine::Vec2;

// What a film is played on: 2732 units wide and 1536 high, with (0, 0) in the middle and y pointing up.
class Stage {
public:
    Stage();

    // A part of the film, in front of the earlier ones. It fades in and out within these times, in seconds
    // from the film's beginning.
    SceneObject& Scene(float from, float to, float fade = 0.8f);

    // Puts a picture of the game in front of what the parent holds already; `at` is where it stands.
    SceneObject& Put(SceneObject& parent, std::string_view picture, Vec2 at, float scale = 1);
    SceneObject& Put(SceneObject& parent, std::string_view picture, Vec2 at, Vec2 size);
    SceneObject& Area(SceneObject& parent, Color color, Vec2 at, Vec2 size);

    // Changes with everything that the film shows.
    uint64_t Fingerprint() const { return _fingerprint; }

private:
    SceneObject& _root;
    uint64_t _fingerprint;
};

void Tint(SceneObject& object, Color color);

// What several actors do, from a moment on.
void Appear(SceneObject& object, float at, float seconds = 0.3f);
void Vanish(SceneObject& object, float at, float seconds = 0.3f);
void PopUp(SceneObject& object, float at);  // out of nothing, a little too large first
// Swings about its place for ever.
void Sway(SceneObject& object, Vec2 by, float degrees, float seconds);

}  // namespace film
