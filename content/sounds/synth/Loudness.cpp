#include "content/sounds/synth/Loudness.h"

#include <numeric>

namespace sounds {

namespace {

// The ear's view of a channel: high tones count for more, very low ones for less. The coefficients are the
// standard's for 48000 frames a second.
class Ear {
public:
    double operator()(double x) {
        const double shelf = Filter(x, _shelf, 1.53512485958697, -2.69169618940638, 1.19839281085285,
                                    -1.69065929318241, 0.73248077421585);
        return Filter(shelf, _high, 1, -2, 1, -1.99004745483398, 0.99007225036621);
    }

private:
    static double Filter(double x, double (&state)[2], double b0, double b1, double b2, double a1,
                         double a2) {
        const double y = b0 * x + state[0];
        state[0] = b1 * x - a1 * y + state[1];
        state[1] = b2 * x - a2 * y;
        return y;
    }

    double _shelf[2] = {}, _high[2] = {};
};

double Decibels(double power) {
    return -0.691 + 10 * std::log10(power + 1e-12);
}

// Lowers the few peaks that would be too high, from a moment before until a little after them, so that no
// wave is bent.
void Limit(Sound& sound) {
    constexpr float Top = 0.8f;  // 2 dB below the highest possible: decoding may add a little
    const long size = long(sound.Size()), before = long(Frames(0.003)), after = long(Frames(0.03));
    Wave part(sound.Size(), 1);
    for (long i = 0; i < size; ++i) {
        const float peak = std::max(std::abs(sound.Left[size_t(i)]), std::abs(sound.Right[size_t(i)]));
        if (peak <= Top) continue;
        for (long k = -before; k <= after; ++k) {
            const float away = float(k) / float(k < 0 ? before : after);
            float& there = part[size_t((i + k + size) % size)];
            there = std::min(there, 1 - (1 - Top / peak) * (1 + std::cos(Pi * away)) / 2);
        }
    }
    for (size_t i = 0; i < part.size(); ++i) {
        sound.Left[i] *= part[i];
        sound.Right[i] *= part[i];
    }
}

}  // namespace

double Loudness(const Sound& sound, bool wholeLength) {
    const size_t step = Frames(0.1), block = wholeLength ? 4 : 2;
    std::vector<double> powers(sound.Size() / step + 1 + block);  // with silence behind the sound
    for (const Wave* wave : {&sound.Left, &sound.Right}) {
        Ear ear;
        for (size_t i = 0; i < wave->size(); ++i) {
            const double heard = ear((*wave)[i]);
            powers[i / step] += heard * heard / double(step);
        }
    }
    std::vector<double> blocks;
    for (size_t i = 0; i + block <= powers.size(); ++i)
        blocks.push_back(std::accumulate(powers.begin() + long(i), powers.begin() + long(i + block), 0.) /
                         double(block));
    if (!wholeLength) return Decibels(*std::ranges::max_element(blocks));

    // Pauses don't count: the mean leaves out what is far below it.
    const auto mean = [&](double gate) {
        double sum = 0;
        int count = 0;
        for (const double power : blocks) {
            if (Decibels(power) < gate) continue;
            sum += power;
            ++count;
        }
        return Decibels(count ? sum / count : 0);
    };
    return mean(mean(-70) - 10);
}

void Level(Sound& sound, double loudness, bool wholeLength) {
    const float gain = float(std::pow(10, (loudness - Loudness(sound, wholeLength)) / 20));
    for (Wave* wave : {&sound.Left, &sound.Right})
        for (float& value : *wave)
            value *= gain;
    Limit(sound);
    if (sound.IsLoop()) return;

    // Ends when hardly anything is left to be heard, so that a source is free again soon.
    float peak = 0;
    for (const Wave* wave : {&sound.Left, &sound.Right})
        for (const float value : *wave)
            peak = std::max(peak, std::abs(value));
    size_t end = sound.Size();
    while (end > 0 && std::max(std::abs(sound.Left[end - 1]), std::abs(sound.Right[end - 1])) < peak / 60)
        --end;
    sound.Resize(std::min(sound.Size(), end + Frames(0.02)));
    const size_t fade = std::min(sound.Size(), Frames(0.12));
    for (size_t i = 0; i < fade; ++i) {
        const float part = float(i) / float(fade);
        sound.Left[sound.Size() - 1 - i] *= part;
        sound.Right[sound.Size() - 1 - i] *= part;
    }
}

}  // namespace sounds
