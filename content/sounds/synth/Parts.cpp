/*
 * Shapes waves in place and adds tones and noise to them, so that an instrument can build its
 * sound layer by layer in one buffer. No function here makes a wave longer. A part that reaches
 * past the end is cut, and a fade longer than the wave shrinks to it.
 */
#include "content/sounds/synth/Parts.h"

#include "content/sounds/synth/Filter.h"

namespace sounds {

void Soften(Wave& wave, double attack, double release) {
    const size_t in = std::min(Frames(attack), wave.size()), out = std::min(Frames(release), wave.size());
    for (size_t i = 0; i < in; ++i)
        wave[i] *= float(i) / float(in);
    for (size_t i = 0; i < out; ++i)
        wave[wave.size() - 1 - i] *= float(i) / float(out);
}

void Mix(Wave& wave, const Wave& part, double at, float gain) {
    const size_t start = Frames(at);
    for (size_t i = 0; i < part.size() && start + i < wave.size(); ++i)
        wave[start + i] += gain * part[i];
}

void Ring(Wave& wave, float frequency, float level, double fading) {
    if (frequency > HighestTone) return;
    const double turn = 2 * Pi * frequency / Rate, loss = Fading(fading);
    const double a = 2 * loss * std::cos(turn), b = loss * loss;
    // The value one step before a sine that starts at 0; the first next is then level * loss *
    // sin(turn).
    double last = 0, before = -level * std::sin(turn) / loss;
    const size_t end = std::min(wave.size(), Frames(8 * fading));  // 70 dB below its beginning
    for (size_t i = 0; i < end; ++i) {
        wave[i] += float(last);
        const double next = a * last - b * before;
        before = last;
        last = next;
    }
}

void Knock(Wave& wave, engine::Random& random, float frequency, float level, double fading) {
    BandPass band(1.4f);
    const float loss = Fading(fading);
    level *= 2.5f;
    for (size_t i = 0; i < std::min(wave.size(), Frames(7 * fading)); ++i, level *= loss)
        wave[i] += level * band(Noise(random), frequency);
}

void Turn::AddHarmonic(int number, float level) {
    // The remainder is taken in whole numbers, so the last entry equals the first and high
    // harmonics lose no precision.
    for (size_t i = 0; i <= Size; ++i)
        _wave[i] += level * std::sin(2 * Pi * float(size_t(number) * i % Size) / Size);
}

}  // namespace sounds
