/*
 * Adds the echoes of a room to a sound, in two stages that both hear the dry sound: a few early
 * reflections read from a ring buffer, and a dense tail from delay lines. Both keep their state
 * from frame to frame, so the frames must pass through in order, one call each. A sound that isn't
 * a loop grows to make space for the tail; a loop keeps its length.
 */
#include "content/sounds/synth/Room.h"

#include <array>

#include "content/sounds/synth/Filter.h"

namespace sounds {

namespace {

// The walls throw the sound back once, still bright, each to the other side as well.
class Walls {
public:
    explicit Walls(float size) : _past(Frames(0.06)) {
        constexpr std::array<float, 10> Milliseconds = {7.3f,  11.9f, 16.1f, 19.7f, 24.1f,
                                                        28.9f, 33.7f, 38.3f, 44.9f, 51.1f};
        // Size 1 gives the delays as listed, size 0 gives 0.4 of them. All must stay below the 60
        // ms of _past, so the size may go up to about 1.25.
        for (size_t i = 0; i < Milliseconds.size(); ++i)
            _delays[i] = Frames(Milliseconds[i] * (0.4f + 0.6f * size) / 1000);
    }

    std::pair<float, float> operator()(float left, float right) {
        _past[_at] = {_bright[0](left), _bright[1](right)};
        std::pair<float, float> heard;
        float level = 0.5f;
        for (size_t i = 0; i < _delays.size(); ++i, level *= 0.86f) {
            // Adding the size first keeps the unsigned difference from going below 0.
            const auto& [fromLeft, fromRight] = _past[(_at + _past.size() - _delays[i]) % _past.size()];
            (i % 2 ? heard.first : heard.second) += level * (i % 3 ? fromLeft : fromRight);
        }
        _at = (_at + 1) % _past.size();
        return heard;
    }

private:
    std::vector<std::pair<float, float>> _past;
    std::array<size_t, 10> _delays;
    size_t _at = 0;
    std::array<LowPass, 2> _bright{LowPass(9000), LowPass(9000)};
};

// Eight echoes that feed each other, each time a little quieter and darker.
class Echoes {
public:
    explicit Echoes(float size) {
        constexpr std::array<int, 8> Lengths = {1123, 1361, 1597, 1871, 2137, 2411, 2687, 2971};
        const double reverberation = 0.5 + 2.2 * size;  // seconds until nothing is heard
        for (size_t i = 0; i < _lines.size(); ++i) {
            _lines[i].resize(size_t(float(Lengths[i]) * (0.5f + size)));
            // The loss of one pass, so that a thousandth is left after the reverberation: a line
            // that lasts a tenth of it keeps 0.001^0.1, about 0.5.
            _loss[i] = float(std::pow(0.001, double(_lines[i].size()) / Rate / reverberation));
        }
    }

    std::pair<float, float> operator()(float left, float right) {
        std::array<float, 8> out;
        float sum = 0;
        for (size_t i = 0; i < 8; ++i) {
            out[i] = _dark[i](_lines[i][_at[i]]) * _loss[i];
            sum += out[i];
        }
        for (size_t i = 0; i < 8; ++i) {
            // Taking a quarter of the sum from each of eight keeps their energy: 1 in one line
            // becomes 0.75 there and -0.25 in the seven others, and 0.5625 + 7 * 0.0625 = 1. So it
            // is the loss and the darkening that let the echoes fade.
            _lines[i][_at[i]] = out[i] - sum / 4 + (i % 2 ? right : left);
            _at[i] = _at[i] + 1 == _lines[i].size() ? 0 : _at[i] + 1;
        }
        return {out[0] + out[2] - out[4] - out[6], out[1] + out[3] - out[5] - out[7]};
    }

private:
    std::array<Wave, 8> _lines;
    std::array<float, 8> _loss;
    std::array<size_t, 8> _at{};
    std::array<LowPass, 8> _dark{LowPass(7500), LowPass(7200), LowPass(6900), LowPass(6600),
                                 LowPass(6300), LowPass(6000), LowPass(5700), LowPass(5400)};
};

}  // namespace

void AddRoom(Sound& sound, float size, float amount) {
    if (amount <= 0) return;
    Walls walls(size);
    Echoes echoes(size);
    const Sound dry = sound;
    const auto room = [&](size_t i) {
        const bool heard = i < dry.Size();
        const float left = heard ? dry.Left[i] : 0, right = heard ? dry.Right[i] : 0;
        const auto first = walls(left, right), later = echoes(left, right);
        return std::pair(2 * first.first + later.first, 2 * first.second + later.second);
    };
    if (sound.IsLoop()) {  // the room still rings from the round before
        // Only fills the walls and echoes; what they return is dropped. A loop shorter than 3 s
        // runs through once.
        for (size_t i = sound.Size() - std::min(sound.Size(), Frames(3)); i < sound.Size(); ++i)
            room(i);
    } else {
        sound.Resize(sound.Size() + Frames(0.5 + 1.5 * size));
    }
    for (size_t i = 0; i < sound.Size(); ++i) {
        const auto [left, right] = room(i);
        sound.Left[i] += amount * left;
        sound.Right[i] += amount * right;
    }
}

}  // namespace sounds
