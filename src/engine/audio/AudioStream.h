#pragma once

#include <cstddef>
#include <span>

namespace engine {

// Sound that is made while it is heard: by a clip, or by the film that is running. Read on the sound
// device's thread.
class AudioStream {
public:
    static constexpr int Rate = 48000;  // frames a second, everywhere in the game

    virtual ~AudioStream() = default;

    // Fills in the next frames, a left and a right value each, from -1 to 1. Gives how many frames there
    // were; fewer than fit in means that the end is reached.
    virtual size_t Read(std::span<float> frames) = 0;
    // Back to the beginning, for a stream that is played in a loop.
    virtual void Rewind() = 0;
};

}  // namespace engine
