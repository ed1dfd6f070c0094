/*
 * Sums the voices into one stereo buffer and softens the peaks. Render runs under the same lock as
 * Add, has AddVoice mix in each voice, and drops those that have ended. Owners steer a voice
 * through its atomic members, while its gain belongs to the rendering side.
 */
#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// 5 ms are 240 frames, so each frame may move the gain by 1/240.
constexpr float GainStep = 1.f / (0.005f * AudioStream::Rate);  // from silent to full in 5 ms

// Leaves all but the loudest peaks alone and bends those, so that many sounds at once stay clean.
float Limited(float value) {
    constexpr float Knee = 0.8f;
    const float size = std::abs(value);
    if (size <= Knee) return value;
    return std::copysign(Knee + (1 - Knee) * std::tanh((size - Knee) / (1 - Knee)), value);
}

}  // namespace

size_t Voice::Read(std::span<float> frames) {
    size_t done = _stream->Read(frames);
    while (done < frames.size() / 2 && Loop) {
        _stream->Rewind();
        const size_t more = _stream->Read(frames.subspan(2 * done));
        // A stream that gives nothing even after a rewind would keep this loop running forever.
        if (more == 0) break;
        done += more;
    }
    return done;
}

void Mixer::Add(std::shared_ptr<Voice> voice) {
    const std::lock_guard lock(_mutex);
    _voices.push_back(std::move(voice));
}

void Mixer::Render(std::span<float> frames) {
    std::fill(frames.begin(), frames.end(), 0.f);
    const std::lock_guard lock(_mutex);
    std::erase_if(_voices, [&](const auto& voice) { return !AddVoice(*voice, frames); });
    std::transform(frames.begin(), frames.end(), frames.begin(), Limited);
}

bool Mixer::AddVoice(Voice& voice, std::span<float> frames) {
    const bool silenced = voice.Paused || voice.Stopped;
    // A silenced voice is read until its gain has faded to 0. Then a paused one stays, with its
    // stream standing still, and a stopped one is dropped.
    if (silenced && voice._gain == 0) return !voice.Stopped;

    _buffer.resize(frames.size());
    const size_t count = voice.Read(_buffer);
    const float target = silenced ? 0 : voice.Volume.load();
    for (size_t i = 0; i < count; ++i) {
        voice._gain = std::clamp(target, voice._gain - GainStep, voice._gain + GainStep);
        frames[2 * i] += voice._gain * _buffer[2 * i];
        frames[2 * i + 1] += voice._gain * _buffer[2 * i + 1];
    }
    // A short read means that the stream is at its end.
    return count == frames.size() / 2;
}

}  // namespace engine
