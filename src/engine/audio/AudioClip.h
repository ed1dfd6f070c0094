#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/audio/AudioStream.h"

namespace engine {

// A sound of the game's content (Ogg Vorbis). A short one is decoded when it is loaded, so that many can
// start in one frame; a long one, such as music, is decoded while it plays.
class AudioClip {
public:
    static constexpr std::string_view Extension = ".ogg";
    static std::shared_ptr<const AudioClip> Read(std::string_view bytes, const std::string& key);

    virtual ~AudioClip() = default;

    // The clip's own name, without the folders of its key.
    const std::string& Name() const { return _name; }
    double Length() const { return _length; }  // seconds

    // The clip from its beginning. Each player needs a stream of its own; it may outlive the clip.
    virtual std::unique_ptr<AudioStream> Open() const = 0;

protected:
    AudioClip(std::string name, double length) : _name(std::move(name)), _length(length) {}

private:
    std::string _name;
    double _length;
};

}  // namespace engine
