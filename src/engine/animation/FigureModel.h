#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/tween/Ease.h"

namespace engine {

class Sprite;

// What figures are made of and how they move; see docs/figures.md. A figure is a puppet of flat pictures on
// bones in space, where x is its left, y up and z ahead. Because of that it moves the same way whichever way
// it looks: each animation serves all directions.
struct FigureModel {
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const FigureModel> Read(std::string_view bytes, const std::string& key);

    // The directions that pictures are drawn for, an eighth of a turn apart. The others are their mirror
    // images.
    static constexpr std::array<std::string_view, 5> Facings = {"Down", "DownRight", "Right", "TopRight",
                                                                "Top"};

    enum Channel : uint8_t { X, Y, Z, Turn, Nod, Lean, Wide, Tall, ChannelCount };

    struct Bone {
        std::string Name;
        int Parent = -1;
        Vec3 At;  // from the parent
    };

    // A piece of the puppet, which hangs on a bone.
    struct Part {
        std::string Name;
        int Bone = 0;
        float Front = 0;  // is drawn as if it were that much nearer
        // A tool, say: looks shorter when it points at or away from the viewer.
        bool Foreshortened = false;
        // For a limb: the bone at its other end. The picture reaches from bone to bone, and bends when they
        // are near.
        int To = -1;
        float Length = 0;
        Vec3 Bend;
    };

    // One way that a part can look, with a picture for each direction.
    struct Look {
        std::string Name;
        std::array<std::shared_ptr<const Sprite>, Facings.size()> Pictures;  // null: not seen from there
        bool IsEmpty = false;
    };
    struct Skin {
        std::string Name;
        std::vector<std::vector<Look>> Looks;  // of each part; the first is the usual one
    };

    // A picture that each character has in a folder of its own: "#" stands for the folder's name.
    struct Garment {
        int Part;
        std::string Look, Picture;
    };

    struct Key {
        float Time, Value;
        float Slope = 0;  // of a smooth way through the keys
        std::optional<Ease> Easing;
    };
    struct Track {
        int Bone;
        Channel Changes;
        std::vector<Key> Keys;
        float Delay = 0;

        float At(float time, float length) const;
    };
    struct LookTrack {
        int Part;
        std::vector<std::pair<float, std::string>> Keys;
    };
    struct Event {
        float Time;
        std::string Name;
    };
    struct Clip {
        std::string Name;
        float Length = 0;
        std::vector<Track> Tracks;
        std::vector<LookTrack> Looks;
        std::vector<Event> Events;
    };

    Rect Area;       // what it may cover, around its foot
    int Facing = 1;  // of animations that are played without a direction
    std::vector<Bone> Bones;
    std::vector<Part> Parts;
    std::vector<Garment> Wardrobe;
    std::vector<Skin> Skins;
    std::vector<Clip> Clips;
    // How bones that an animation doesn't move are held, for each direction.
    std::array<std::vector<Track>, Facings.size()> Stances;

    const Clip* FindClip(std::string_view name) const;
};

}  // namespace engine
