#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/tween/Ease.h"

namespace engine {

class Json;
class Sprite;

// How the nodes of a template change over time, by keys:
//
//     {"loop": true,
//      "nodes": {"panel": {"scale": [[0, 0.7], [0.3, 1, "OutBack"]], "alpha": [[0, 0], [0.2, 1]]}},
//      "events": [[0.2, "landed"]]}
//
// A key is a time in seconds, a value and perhaps the ease of the way to it. Nodes are found by their names
// below the animator; "" is the animator's own. They have "position" (the anchored one of a rectangle) and
// "scale" as [x, y] or one number, "angle", "alpha", "color", "active" and "sprite". A clip is as long as its
// last key says, or its "length".
struct AnimationClip {
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const AnimationClip> Read(std::string_view bytes, const std::string& key);
    static std::shared_ptr<const AnimationClip> Read(const Json& json);

    enum class Property : uint8_t { Position, Scale, Angle, Alpha, Color, Active, Sprite };

    struct Key {
        float Time = 0;
        Ease Easing = DefaultEase;
        std::array<float, 4> Value{};
        std::shared_ptr<const engine::Sprite> Picture;
    };
    struct Track {
        std::string Node;
        Property Changes;
        std::vector<Key> Keys;  // by their times

        // The value between the keys at that time. Pictures and switches keep the last key's.
        Key At(float time) const;
    };
    struct Event {
        float Time;
        std::string Name;
    };

    float Length = 0;
    bool Loops = false;
    std::vector<Track> Tracks;
    std::vector<Event> Events;  // by their times
};

}  // namespace engine
