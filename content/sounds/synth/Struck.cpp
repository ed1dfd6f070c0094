// What is struck or plucked rings with a few tones of its own and fades. The ear tells what it is made of by
// how far apart these tones are, and by how much sooner the high ones are gone.
#include "content/sounds/synth/Instruments.h"
#include "content/sounds/synth/Parts.h"

namespace sounds {

namespace {

using engine::Random;

// How long tones ring: the seconds in which one of 440 Hz fades to a third, and how much sooner the higher
// ones do. With a damping of 1 a tone of twice the frequency rings half as long.
struct Ringing {
    float Seconds;
    float Damping;

    double operator()(float frequency) const { return Seconds * std::pow(440 / frequency, Damping); }
};

// The finger that plucks or the stick that strikes: the harder it is, the higher are the tones that it brings
// out. It also makes a short noise of its own.
struct Touch {
    float Hardness;  // the frequency from which on it brings out less and less
    float Noise;
    float Colour;  // the frequency of that noise

    float operator()(float frequency, float strength) const {
        const float above = frequency / (Hardness * (0.35f + 0.65f * strength));
        return strength / (1 + above * above);
    }
};

struct Thing {
    std::string_view Name;
    float Gain;
    Ringing Rings;
    Touch Stick;
    float Overtones;  // the level of the second tone beside the first; each other is a little quieter
    std::vector<float> Ratios;  // of its tones to the lowest
};

const Thing Things[] = {
    {"marimba", 0.59f, {0.28f, 0.7f}, {3500, 0.4f, 3000}, 0.25f, {1, 3.95f, 9.6f, 16.2f}},
    {"kalimba", 0.45f, {0.5f, 0.55f}, {7000, 0.3f, 3500}, 0.4f, {1, 5.43f, 12.1f, 15.4f}},
    {"musicbox", 0.36f, {0.8f, 1.2f}, {10000, 0.2f, 7000}, 0.34f, {1, 2.76f, 5.4f, 8.93f}},
    {"bell", 0.33f, {1.1f, 0.5f}, {12000, 0.2f, 6000}, 0.35f, {1, 3, 4.2f, 5.4f, 7.1f, 9.2f, 12.4f, 17.3f}},
    {"glass", 0.38f, {0.7f, 0.7f}, {9000, 0.15f, 6000}, 0.45f, {1, 2.32f, 4.25f, 6.63f, 9.38f}},
    {"coin", 0.38f, {0.08f, 0.35f}, {9000, 0.15f, 6000}, 0.8f, {1, 1.73f, 2.33f, 3.91f, 4.11f, 6.3f, 9.1f}},
    {"anvil", 0.28f, {0.3f, 0.45f}, {9000, 0.4f, 5000}, 0.7f, {1, 1.51f, 2.32f, 2.97f, 3.87f, 5.3f, 8.2f}},
    {"wood", 0.93f, {0.03f, 0.9f}, {4500, 0.5f, 2500}, 0.55f, {1, 2.57f, 4.1f, 5.9f, 8.4f}},
    {"stone", 0.68f, {0.02f, 0.7f}, {6000, 0.9f, 3500}, 0.8f, {1, 1.42f, 1.83f, 2.67f, 3.9f, 5.6f, 7.9f}},
    {"drum", 0.68f, {0.035f, 1}, {1500, 0.4f, 2000}, 0.5f, {1, 1.59f, 2.14f, 2.65f, 3.5f, 4.6f}},
};

Wave Strike(const Thing& thing, const Tone& tone, Random& random) {
    Wave wave(Frames(std::max(0.04, 8 * thing.Rings(tone.Frequency))));
    float level = 1;
    for (const float ratio : thing.Ratios) {
        const float frequency = tone.Frequency * ratio * random.Float(0.999f, 1.001f);
        // A thing is never hit at quite the same place.
        const float hit = level * random.Float(0.85f, 1.15f) * (random.Int(0, 2) ? 1.f : -1.f);
        Ring(wave, frequency, hit * thing.Stick(frequency, tone.Strength), thing.Rings(frequency));
        level = ratio == 1 ? thing.Overtones : 0.87f * level;
    }
    Knock(wave, random, thing.Stick.Colour, thing.Stick.Noise * tone.Strength, 0.0025);
    Soften(wave, 0.0003, 0.01);
    return wave;
}

// --- strings ---

struct Strings {
    std::string_view Name;
    float Gain;
    Ringing Rings;
    Touch Finger;
    float Place;              // where they are plucked, as a part of their length
    bool Damped;              // whether the strings are damped when the tone's time is over
    std::vector<float> Body;  // the frequencies at which the instrument itself swings
};

const Strings AllStrings[] = {
    {"ukulele", 0.17f, {0.2f, 0.45f}, {5000, 0.3f, 5000}, 0.18f, false, {290, 480, 760, 1300, 2300}},
    {"harp", 0.13f, {0.42f, 0.7f}, {4000, 0.2f, 5000}, 0.27f, false, {210, 390, 640, 1100, 1900}},
    {"bass", 0.22f, {0.2f, 0.9f}, {600, 0.15f, 1200}, 0.2f, true, {100, 190, 330, 700}},
};

Wave Pluck(const Strings& strings, const Tone& tone, Random& random) {
    const auto body = [&](float frequency) {
        float level = 1;
        for (const float own : strings.Body) {
            const float away = 5 * (frequency / own - own / frequency);
            level += 1 / (1 + away * away);
        }
        return level;
    };
    double length = 7 * strings.Rings(tone.Frequency);
    if (strings.Damped) length = std::min(length, double(tone.Length) + 0.1);
    Wave wave(Frames(length));
    for (int harmonic = 1; float(harmonic) * tone.Frequency < HighestTone; ++harmonic) {
        const float number = float(harmonic);
        // Strings are stiff, so their higher tones are a little too high.
        const float frequency = tone.Frequency * number * (1 + 0.00004f * number * number);
        // If all tones started upwards, the sound would begin with a sharp spike.
        const float side = random.Int(0, 2) ? 1.f : -1.f;
        const float level = side * std::sin(Pi * number * strings.Place) * std::pow(number, -0.3f) *
                            body(frequency) * strings.Finger(frequency, tone.Strength);
        if (std::abs(level) < 0.0003f) continue;
        const double fading = strings.Rings(frequency);
        Ring(wave, frequency, level, fading);
        // A string swings in two directions that are not quite alike.
        if (harmonic < 7) Ring(wave, frequency * random.Float(1.0004f, 1.0012f), 0.3f * level, 1.7 * fading);
    }
    for (const float own : strings.Body)
        Ring(wave, own, 0.12f * tone.Strength * random.Float(0.5f, 1), 0.02);
    Knock(wave, random, strings.Finger.Colour, strings.Finger.Noise * tone.Strength, 0.003);
    Soften(wave, 0.0005, 0.08);
    return wave;
}

}  // namespace

const std::vector<Instrument>& StruckAndPlucked() {
    static const std::vector<Instrument> all = [] {
        std::vector<Instrument> made;
        for (const Thing& thing : Things)
            made.push_back({thing.Name, std::bind_front(Strike, std::cref(thing)), thing.Gain});
        for (const Strings& strings : AllStrings)
            made.push_back({strings.Name, std::bind_front(Pluck, std::cref(strings)), strings.Gain});
        return made;
    }();
    return all;
}

}  // namespace sounds
