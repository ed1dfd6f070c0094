#include "content/sounds/synth/Instruments.h"

#include <initializer_list>
#include <iterator>
#include <stdexcept>
#include <string>

#include "content/sounds/synth/Filter.h"

namespace sounds {

namespace {

using engine::Random;

float Noise(Random& random) {
    return random.Float(-1, 1);
}

// Rises in `attack` seconds and is taken back at the end, so that a wave neither starts nor stops with a
// click.
void Soften(Wave& wave, double attack, double release) {
    const size_t in = std::min(Frames(attack), wave.size()), out = std::min(Frames(release), wave.size());
    for (size_t i = 0; i < in; ++i)
        wave[i] *= float(i) / float(in);
    for (size_t i = 0; i < out; ++i)
        wave[wave.size() - 1 - i] *= float(i) / float(out);
}

// --- things that are struck: a few tones that ring and fade ---

struct Partial {
    float Ratio;  // to the tone's frequency
    float Level;
    float Fading;  // seconds, for a tone of 440 Hz
};

// Higher tones fade sooner. `knock` is the noise of the stick.
Wave Strike(const Tone& tone, Random& random, std::initializer_list<Partial> partials, float knock) {
    const float shorter = std::pow(440 / tone.Frequency, 0.6f);
    float longest = 0;
    for (const Partial& partial : partials)
        longest = std::max(longest, partial.Fading * shorter);
    Wave wave(Frames(longest * 6));

    for (const Partial& partial : partials) {
        const float frequency = tone.Frequency * partial.Ratio * random.Float(0.999f, 1.001f);
        if (frequency > 12000) continue;
        // A soft blow brings out less of the high partials.
        const float level = partial.Level * std::pow(tone.Strength, partial.Ratio > 1 ? 1.5f : 1.f);
        const float fading = Fading(partial.Fading * shorter);
        const float turn = 2 * Pi * frequency / Rate;
        const float a = 2 * fading * std::cos(turn), b = fading * fading;
        float last = level * std::sin(turn) * fading, before = 0;
        for (float& value : wave) {
            value += last;
            const float next = a * last - b * before;
            before = last;
            last = next;
        }
    }
    LowPass stick(tone.Frequency * 4);
    const float fading = Fading(0.004);
    float level = knock * tone.Strength;
    for (size_t i = 0; i < std::min(wave.size(), Frames(0.03)); ++i, level *= fading)
        wave[i] += level * stick(Noise(random));
    Soften(wave, 0.0015, 0.01);
    return wave;
}

Wave Marimba(const Tone& tone, Random& random) {
    return Strike(tone, random, {{1, 0.8f, 0.28f}, {3.93f, 0.16f, 0.07f}, {9.2f, 0.04f, 0.03f}}, 0.25f);
}
Wave Kalimba(const Tone& tone, Random& random) {
    return Strike(tone, random, {{1, 0.75f, 0.5f}, {2.01f, 0.1f, 0.3f}, {5.4f, 0.06f, 0.08f}}, 0.12f);
}
Wave MusicBox(const Tone& tone, Random& random) {
    return Strike(tone, random, {{1, 0.7f, 0.7f}, {2.76f, 0.14f, 0.25f}, {5.4f, 0.05f, 0.1f}}, 0.05f);
}
Wave Bell(const Tone& tone, Random& random) {
    return Strike(
        tone, random,
        {{1, 0.5f, 1.1f}, {2, 0.3f, 0.8f}, {2.4f, 0.12f, 0.6f}, {3, 0.12f, 0.5f}, {4.5f, 0.05f, 0.3f}},
        0.05f);
}
Wave Coin(const Tone& tone, Random& random) {
    return Strike(tone, random, {{1, 0.5f, 0.25f}, {1.51f, 0.3f, 0.2f}, {2.63f, 0.15f, 0.1f}}, 0.15f);
}
Wave Wood(const Tone& tone, Random& random) {
    return Strike(tone, random, {{1, 0.8f, 0.03f}, {2.57f, 0.3f, 0.015f}}, 0.5f);
}
Wave Stone(const Tone& tone, Random& random) {
    return Strike(tone, random, {{1, 0.5f, 0.025f}, {1.83f, 0.4f, 0.02f}, {3.1f, 0.3f, 0.012f}}, 0.9f);
}
Wave Anvil(const Tone& tone, Random& random) {
    return Strike(tone, random, {{1, 0.4f, 0.16f}, {2.32f, 0.25f, 0.1f}, {3.87f, 0.12f, 0.06f}}, 0.35f);
}

// --- strings that are plucked ---

Wave Pluck(const Tone& tone, Random& random, double ringing, float brightness) {
    // A delay line that is as long as the string; each round takes away some of the high tones.
    const float period = Rate / tone.Frequency - 0.5f;  // the averaging below takes half a frame
    const size_t length = size_t(period);
    const float fraction = period - float(length);
    const float tuning = (1 - fraction) / (1 + fraction);
    Wave string(length);
    LowPass finger(300 + brightness * 5000 * tone.Strength);
    float mean = 0;
    for (float& value : string)
        mean += value = finger(Noise(random));
    for (float& value : string)
        value = (value - mean / float(length)) * tone.Strength;
    // Plucked near the bridge, a string lacks the tones that have a rest there.
    for (size_t i = length; i-- > length / 5;)
        string[i] -= 0.8f * string[i - length / 5];

    const float loss = float(std::pow(0.001, 1 / (ringing * tone.Frequency)));
    Wave wave(Frames(ringing * 0.8));
    float before = 0, passedIn = 0, passedOut = 0;
    size_t at = 0;
    for (float& value : wave) {
        const float now = string[at];
        const float damped = loss * 0.5f * (now + before);
        before = now;
        passedOut = tuning * (damped - passedOut) + passedIn;
        passedIn = damped;
        string[at] = passedOut;
        at = at + 1 == length ? 0 : at + 1;
        value = now;
    }
    // The body of the instrument.
    BandPass low(0.5f), high(0.7f);
    for (float& value : wave)
        value = 0.6f * value + 0.9f * low(value, 330) + 0.5f * high(value, 720);
    Soften(wave, 0.001, 0.05);
    return wave;
}

Wave Ukulele(const Tone& tone, Random& random) {
    return Pluck(tone, random, 1.1, 0.5f);
}
Wave Harp(const Tone& tone, Random& random) {
    return Pluck(tone, random, 3.0, 0.25f);
}

// --- tones that are held ---

struct Held {
    double Attack, Release;
    float Voices;  // slightly out of tune with each other
    std::initializer_list<float> Harmonics;
};

Wave Hold(const Tone& tone, Random& random, const Held& held) {
    Wave wave(Frames(tone.Length + held.Release));
    for (int voice = 0; voice < int(held.Voices); ++voice) {
        const float frequency = tone.Frequency * (1 + 0.0022f * (float(voice) - (held.Voices - 1) / 2));
        int harmonic = 0;
        for (const float level : held.Harmonics) {
            const float turn = 2 * Pi * frequency * float(++harmonic) / Rate;
            if (turn > Pi / 4) break;
            const float phase = random.Float(0, 2 * Pi), a = 2 * std::cos(turn);
            float last = std::sin(phase), before = std::sin(phase - turn);
            for (float& value : wave) {
                value += last * level * tone.Strength / held.Voices;
                const float next = a * last - before;
                before = last;
                last = next;
            }
        }
    }
    Soften(wave, held.Attack, held.Release);
    return wave;
}

Wave Pad(const Tone& tone, Random& random) {
    return Hold(tone, random, {0.9, 1.4, 3, {0.5f, 0.2f, 0.09f, 0.05f, 0.02f}});
}
Wave Bass(const Tone& tone, Random& random) {
    Wave wave = Hold(tone, random, {0.008, 0.12, 1, {0.7f, 0.25f, 0.08f, 0.02f}});
    const float fading = Fading(0.5);
    float level = 1;
    for (float& value : wave)
        value *= level = std::max(0.25f, level * fading);
    return wave;
}

Wave Flute(const Tone& tone, Random& random) {
    Wave wave(Frames(tone.Length + 0.1));
    BandPass breath(0.3f);
    float phase = random.Float(0, 1);
    for (size_t i = 0; i < wave.size(); ++i) {
        const float time = float(i) / Rate;
        const float depth = std::min(1.f, time / 0.5f);  // a player lets a long tone swing, not a short one
        const float vibrato = depth * std::sin(2 * Pi * 4.8f * time);
        phase += tone.Frequency * (1 + 0.004f * vibrato) / Rate;
        phase -= std::floor(phase);
        const float turn = 2 * Pi * phase;
        wave[i] = (0.6f + 0.05f * vibrato) *
                      (std::sin(turn) + 0.18f * std::sin(2 * turn) + 0.06f * std::sin(3 * turn)) +
                  0.12f * breath(Noise(random), tone.Frequency * 2);
        wave[i] *= tone.Strength;
    }
    Soften(wave, 0.05, 0.1);
    return wave;
}

// A friendly little voice that speaks no language.
Wave Voice(const Tone& tone, Random&) {
    Wave wave(Frames(tone.Length));
    BandPass mouth(0.25f);
    float phase = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        const float part = float(i) / float(wave.size());
        phase += tone.Frequency * (1 + 0.12f * std::sin(Pi * part)) / Rate;
        phase -= std::floor(phase);
        const float cords = 2 * phase - 1;
        wave[i] = tone.Strength *
                  (1.6f * mouth(cords, 500 + 700 * std::sin(Pi * part)) + 0.25f * std::sin(2 * Pi * phase));
    }
    Soften(wave, 0.012, 0.04);
    return wave;
}

// --- water and air ---

Wave Glide(const Tone& tone, float to, double fading) {
    Wave wave(Frames(fading * 6));
    const float falling = Fading(fading), nearing = Fading(fading * 0.8);
    float phase = 0, level = tone.Strength, part = 1;
    for (float& value : wave) {
        phase += tone.Frequency * (to + (1 - to) * part) / Rate;
        value = level * std::sin(2 * Pi * phase);
        level *= falling;
        part *= nearing;
    }
    Soften(wave, 0.003, 0.01);
    return wave;
}

Wave Bubble(const Tone& tone, Random& random) {
    return Glide(tone, random.Float(1.7f, 2.1f), 0.045);
}
Wave Drop(const Tone& tone, Random&) {
    return Glide(tone, 0.45f, 0.06);
}
Wave Drum(const Tone& tone, Random& random) {
    Wave wave = Glide({tone.Frequency * 1.8f, 0, tone.Strength}, 0.5f, 0.09);
    LowPass skin(600);
    const float fading = Fading(0.02);
    float level = 1.2f * tone.Strength;
    for (size_t i = 0; i < wave.size(); ++i, level *= fading)
        wave[i] += level * skin(Noise(random));
    Soften(wave, 0.002, 0.01);
    return wave;
}

// Noise whose colour goes from one frequency to another while it swells and fades.
Wave Breeze(const Tone& tone, Random& random, float to, float width, float peak) {
    Wave wave(Frames(tone.Length));
    BandPass band(width);
    for (size_t i = 0; i < wave.size(); ++i) {
        const float part = float(i) / float(wave.size());
        const float swell = part < peak ? part / peak : (1 - part) / (1 - peak);
        wave[i] =
            2.5f * tone.Strength * swell * swell * band(Noise(random), tone.Frequency * std::pow(to, part));
    }
    return wave;
}

Wave Swish(const Tone& tone, Random& random) {
    return Breeze(tone, random, 2.2f, 0.5f, 0.45f);
}
Wave Swoop(const Tone& tone, Random& random) {
    return Breeze(tone, random, 0.4f, 0.5f, 0.3f);
}
Wave Splash(const Tone& tone, Random& random) {
    Wave wave = Breeze({tone.Frequency, tone.Length, 1.2f * tone.Strength}, random, 0.45f, 0.9f, 0.06f);
    for (int i = 0; i < 7; ++i) {
        const Wave bubble =
            Bubble({random.Float(500, 1400), 0, random.Float(0.1f, 0.35f) * tone.Strength}, random);
        const size_t at = Frames(tone.Length * random.Float(0.1f, 0.8f));
        for (size_t k = 0; k < bubble.size() && at + k < wave.size(); ++k)
            wave[at + k] += bubble[k];
    }
    Soften(wave, 0.003, 0.05);
    return wave;
}
Wave Shaker(const Tone& tone, Random& random) {
    return Breeze({tone.Frequency, 0.09f, 0.7f * tone.Strength}, random, 1.1f, 0.8f, 0.25f);
}

// --- animals ---

Wave Gull(const Tone& tone, Random& random) {
    Wave wave(Frames(tone.Length));
    const float bend = random.Float(0.75f, 0.85f);
    float phase = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        const float part = float(i) / float(wave.size());
        const float rise = std::min(1.f, part / 0.2f);
        phase += tone.Frequency * (bend + (1 - bend) * rise) * (1 - 0.25f * part * part) / Rate;
        const float turn = 2 * Pi * phase;
        wave[i] =
            tone.Strength * (0.5f * std::sin(turn) + 0.3f * std::sin(2 * turn) + 0.1f * std::sin(3 * turn));
    }
    Soften(wave, 0.04, tone.Length * 0.5);
    return wave;
}
Wave Cricket(const Tone& tone, Random&) {
    Wave wave(Frames(tone.Length));
    for (size_t i = 0; i < wave.size(); ++i) {
        const float time = float(i) / Rate;
        const float chirp = std::max(0.f, std::sin(2 * Pi * 17 * time));
        wave[i] = 0.5f * tone.Strength * chirp * chirp * std::sin(2 * Pi * tone.Frequency * time);
    }
    Soften(wave, tone.Length * 0.3, tone.Length * 0.4);
    return wave;
}

// --- many small things at once ---

// Falls apart: hits that come thick at first and then thin out.
Wave Scatter(const Tone& tone, Random& random, decltype(Instrument::Make) piece, float density,
             float spread) {
    Wave wave(Frames(tone.Length + 0.15));
    const int count = int(density * tone.Length);
    for (int i = 0; i < count; ++i) {
        const float part = std::pow(random.Float(0, 1), 1.6f);
        const float frequency = tone.Frequency * std::pow(spread, random.Float(-1, 1));
        const Wave hit =
            piece({frequency, 0, random.Float(0.15f, 0.6f) * (1 - 0.7f * part) * tone.Strength}, random);
        const size_t at = Frames(tone.Length * part);
        for (size_t k = 0; k < hit.size() && at + k < wave.size(); ++k)
            wave[at + k] += hit[k];
    }
    Soften(wave, 0.001, 0.05);
    return wave;
}

Wave Rubble(const Tone& tone, Random& random) {
    return Scatter(tone, random, Stone, 45, 2.2f);
}
Wave Twigs(const Tone& tone, Random& random) {
    return Scatter(tone, random, Wood, 40, 1.8f);
}
Wave Leaves(const Tone& tone, Random& random) {
    return Scatter(tone, random, Shaker, 28, 1.5f);
}
Wave Coins(const Tone& tone, Random& random) {
    return Scatter(tone, random, Coin, 18, 1.25f);
}
Wave Bubbles(const Tone& tone, Random& random) {
    return Scatter(tone, random, Bubble, 22, 1.7f);
}

Wave Blast(const Tone& tone, Random& random) {
    Wave wave(Frames(tone.Length));
    LowPass first(700), second(450);
    const float fading = Fading(tone.Length / 5);
    float level = tone.Strength;
    float phase = 0;
    for (size_t i = 0; i < wave.size(); ++i, level *= fading) {
        phase += tone.Frequency * (0.6f + 0.9f * std::exp(-float(i) / (0.06f * Rate))) / Rate;
        wave[i] = level * (3 * second(first(Noise(random))) + 0.8f * std::sin(2 * Pi * phase));
    }
    Soften(wave, 0.003, 0.1);
    return wave;
}

constexpr Instrument All[] = {
    {"marimba", Marimba, 0.65f},
    {"kalimba", Kalimba, 0.62f},
    {"musicbox", MusicBox, 0.62f},
    {"bell", Bell, 0.65f},
    {"coin", Coin, 0.9f},
    {"wood", Wood, 1.3f},
    {"stone", Stone, 1.5f},
    {"anvil", Anvil, 1.2f},
    {"ukulele", Ukulele, 1.8f},
    {"harp", Harp, 1.8f},
    {"pad", Pad, 1.3f},
    {"bass", Bass, 0.65f},
    {"flute", Flute, 0.62f},
    {"voice", Voice, 0.65f},
    {"gull", Gull, 0.65f},
    {"cricket", Cricket, 1.7f},
    {"bubble", Bubble},
    {"drop", Drop},
    {"drum", Drum, 0.8f},
    {"swish", Swish},
    {"swoop", Swoop},
    {"splash", Splash},
    {"shaker", Shaker},
    {"rubble", Rubble},
    {"twigs", Twigs},
    {"leaves", Leaves},
    {"coins", Coins},
    {"bubbles", Bubbles},
    {"blast", Blast},
};

}  // namespace

Wave Instrument::operator()(const Tone& tone, Random& random) const {
    Wave wave = Make(tone, random);
    for (float& value : wave)
        value *= Gain;
    return wave;
}

const Instrument& FindInstrument(std::string_view name) {
    const auto found = std::ranges::find(All, name, &Instrument::Name);
    if (found == std::end(All)) throw std::runtime_error("no instrument " + std::string(name));
    return *found;
}

}  // namespace sounds
