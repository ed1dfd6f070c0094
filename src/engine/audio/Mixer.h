#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/audio/AudioStream.h"

namespace engine {

// One stream on its way to the loudspeaker. Its owner may change the public members while the device's thread
// reads it.
class Voice {
public:
    Voice(std::unique_ptr<AudioStream> stream, float volume, bool loop)
        : Volume(volume), Loop(loop), _stream(std::move(stream)), _gain(volume) {}

    std::atomic<float> Volume;
    std::atomic<bool> Loop;
    std::atomic<bool> Paused = false;
    std::atomic<bool> Stopped = false;  // for good

private:
    friend class Mixer;

    size_t Read(std::span<float> frames);

    std::unique_ptr<AudioStream> _stream;
    float _gain;  // follows the volume without a jump, which would be heard as a click
};

// Adds up all voices to what the sound device plays.
class Mixer {
public:
    void Add(std::shared_ptr<Voice> voice);

    // Fills in the next frames of the sum, a left and a right value each.
    void Render(std::span<float> frames);

private:
    bool AddVoice(Voice& voice, std::span<float> frames);  // false when the voice has ended

    std::mutex _mutex;
    std::vector<std::shared_ptr<Voice>> _voices;
    std::vector<float> _buffer;
};

}  // namespace engine
