/*
 * Reads the groups from JSON, with the leading volume already multiplied into the others.
 */
#include "engine/audio/AudioMixer.h"

#include "engine/base/Json.h"

namespace engine {

std::shared_ptr<const AudioMixer> AudioMixer::Read(std::string_view bytes, const std::string&) {
    auto mixer = std::make_shared<AudioMixer>();
    const Json json = Json::Parse(bytes);
    for (const auto& [name, volume] : json.Members()) {
        // With 0.5 for the first group, a second one of 0.8 is stored as 0.4.
        const float master = mixer->_groups.empty() ? 1 : mixer->_groups.front().Volume;
        mixer->_groups.push_back({name, master * float(volume.AsDouble(1))});
    }
    return mixer;
}

}  // namespace engine
