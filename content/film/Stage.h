#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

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

    // A part of the film, between these seconds. It fades in over the one before, or out of the dark.
    SceneObject& Scene(float from, float to, float fade = 0.8f);
    // What is to be seen now, as rows of RGBA pixels.
    std::vector<uint32_t> Capture();

    // Puts a picture of the game in front of what the parent holds already; `at` is where it stands.
    SceneObject& Put(SceneObject& parent, std::string_view picture, Vec2 at, float scale = 1);
    SceneObject& Put(SceneObject& parent, std::string_view picture, Vec2 at, Vec2 size);
    SceneObject& Area(SceneObject& parent, Color color, Vec2 at, Vec2 size);
    // Puts one of the islanders there, "Borlo" say, as the game's figure or another model.
    SceneObject& Person(SceneObject& parent, const std::string& name, std::string_view animation, Vec2 at,
                        float scale, std::string_view model = "");

    // Changes with everything that the film shows.
    uint64_t Fingerprint() const { return _fingerprint; }

private:
    void Use(const std::string& file);

    struct Part {
        engine::CanvasGroup& Group;
        float From, To, Fade;
    };

    SceneObject& _root;
    std::vector<Part> _parts;
    uint64_t _fingerprint;
};

// 0 up to one value, 1 from the other on, and a soft way between them.
inline float Smooth(float from, float to, float value) {
    const float t = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}
uint32_t ToRgba(Color color);

void Tint(SceneObject& object, Color color);

// What many actors do, from a moment on.
void Appear(SceneObject& object, float at, float seconds = 0.3f);
void Vanish(SceneObject& object, float at, float seconds = 0.3f);
void PopUp(SceneObject& object, float at);  // out of nothing, a little too large first
// Calls the function for each moment of a part of the film with its time.
void Follow(SceneObject& object, float from, float to, std::function<void(float time)> place);

}  // namespace film
