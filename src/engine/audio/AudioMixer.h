#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The loudness of a kind of sound, music or interface say, beside each sound's own volume.
struct AudioGroup {
    std::string Name;
    float Volume = 1;
};

// The groups of the game's sound, from its content: an object with a volume for each, in their order.
//
//     { "Master": 1, "Ambient": 0.7, "Music": 0.8 }
//
// The first one leads the others: its volume applies to them too.
class AudioMixer {
public:
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const AudioMixer> Read(std::string_view bytes, const std::string& key);

    // The leading group first.
    const std::vector<AudioGroup>& Groups() const { return _groups; }

private:
    std::vector<AudioGroup> _groups;
};

}  // namespace engine
