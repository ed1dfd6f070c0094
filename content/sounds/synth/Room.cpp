#include "content/sounds/synth/Room.h"

#include <array>

#include "content/sounds/synth/Filter.h"

namespace sounds {

namespace {

// Eight echoes that feed each other, each time a little quieter and darker.
class Echoes {
public:
    Echoes(float size) {
        constexpr std::array<int, 8> Lengths = {1123, 1361, 1597, 1871, 2137, 2411, 2687, 2971};
        const double reverberation = 0.5 + 2.2 * size;  // seconds until nothing is heard
        for (size_t i = 0; i < _lines.size(); ++i) {
            _lines[i].resize(size_t(float(Lengths[i]) * (0.5f + size)));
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
            _lines[i][_at[i]] = out[i] - sum / 4 + (i % 2 ? right : left);
            _at[i] = _at[i] + 1 == _lines[i].size() ? 0 : _at[i] + 1;
        }
        return {out[0] + out[2] - out[4] - out[6], out[1] + out[3] - out[5] - out[7]};
    }

private:
    std::array<Wave, 8> _lines;
    std::array<float, 8> _loss;
    std::array<size_t, 8> _at{};
    std::array<LowPass, 8> _dark{LowPass(4500), LowPass(4200), LowPass(3900), LowPass(3700),
                                 LowPass(3500), LowPass(3300), LowPass(3100), LowPass(2900)};
};

}  // namespace

void AddRoom(Sound& sound, float size, float amount) {
    if (amount <= 0) return;
    Echoes echoes(size);
    const Sound dry = sound;
    if (sound.IsLoop()) {  // the room still rings from the round before
        const size_t before = std::min(sound.Size(), Frames(3));
        for (size_t i = sound.Size() - before; i < sound.Size(); ++i)
            echoes(dry.Left[i], dry.Right[i]);
    } else {
        sound.Resize(sound.Size() + Frames(0.5 + 1.5 * size));
    }
    for (size_t i = 0; i < sound.Size(); ++i) {
        const bool heard = i < dry.Size();
        const auto [left, right] = echoes(heard ? dry.Left[i] : 0, heard ? dry.Right[i] : 0);
        sound.Left[i] += amount * left;
        sound.Right[i] += amount * right;
    }
}

}  // namespace sounds
