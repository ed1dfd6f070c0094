#pragma once

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/base/Random.h"

namespace sounds {

constexpr int Rate = 48000;  // frames a second
constexpr float Pi = 3.14159265358979f;

using Wave = std::vector<float>;  // one channel

inline size_t Frames(double seconds) {
    return size_t(std::lround(seconds * Rate));
}

// What is left of 1 after one frame, for something that fades to a third in the given time.
inline float Fading(double seconds) {
    return float(std::exp(-1 / (seconds * Rate)));
}

// Stereo sound of a fixed length. What reaches beyond the end of a loop is heard at its beginning, so the
// loop has no seam; in any other sound it makes the sound longer.
class Sound {
public:
    Sound(double seconds, bool loop) : Left(Frames(seconds)), Right(Left.size()), _loop(loop) {}

    // Pan goes from -1 on the left to 1 on the right.
    void Add(const Wave& wave, double at, float gain = 1, float pan = 0) {
        const float angle = (pan + 1) * Pi / 4;
        const float left = gain * std::cos(angle), right = gain * std::sin(angle);
        size_t frame = Frames(at);
        if (!_loop && frame + wave.size() > Left.size()) Resize(frame + wave.size());
        for (const float value : wave) {
            if (frame >= Left.size()) frame %= Left.size();
            Left[frame] += left * value;
            Right[frame] += right * value;
            ++frame;
        }
    }

    bool IsLoop() const { return _loop; }
    size_t Size() const { return Left.size(); }
    void Resize(size_t frames) {
        Left.resize(frames);
        Right.resize(frames);
    }

    Wave Left, Right;

private:
    bool _loop;
};

}  // namespace sounds
