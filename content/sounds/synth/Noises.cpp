// Water, air, and many small things at once.
#include "content/sounds/synth/Filter.h"
#include "content/sounds/synth/Instruments.h"
#include "content/sounds/synth/Parts.h"

namespace sounds {

namespace {

using engine::Random;

// A bubble or a drop: a round tone that moves to another height while it fades.
Wave Glide(const Tone& tone, float to, double fading) {
    // As long as the fading needs: tone.Length isn't used, so a bubble is always 0.27 s long and a
    // drop 0.36 s.
    Wave wave(Frames(fading * 6));
    const float falling = Fading(fading), nearing = Fading(fading * 0.8);
    float phase = 0, level = tone.Strength, part = 1;
    for (float& value : wave) {
        // The part falls from 1 towards 0, so the frequency moves from the tone's own towards a
        // multiple of it: a drop at 1000 Hz nears 450 Hz.
        phase += tone.Frequency * (to + (1 - to) * part) / Rate;
        value = level * std::sin(2 * Pi * phase);
        level *= falling;
        part *= nearing;
    }
    Soften(wave, 0.001, 0.01);
    return wave;
}

Wave Bubble(const Tone& tone, Random& random) {
    Wave wave = Glide(tone, random.Float(1.7f, 2.1f), 0.045);
    Knock(wave, random, 5000, 0.12f * tone.Strength, 0.004);  // the water closes
    return wave;
}
Wave Drop(const Tone& tone, Random& random) {
    Wave wave = Glide(tone, 0.45f, 0.06);
    Knock(wave, random, 6000, 0.2f * tone.Strength, 0.003);
    return wave;
}

// Noise whose colour goes from one frequency to another while it swells and fades.
Wave Breeze(const Tone& tone, Random& random, float to, float width, float peak) {
    Wave wave(Frames(tone.Length));
    BandPass band(width);
    float frequency = tone.Frequency;
    for (size_t i = 0; i < wave.size(); ++i) {
        const float part = float(i) / float(wave.size());
        // Rises evenly to 1 at the peak and falls towards 0 at the end. Squared below, it starts
        // and stops gently, so a breeze needs no Soften of its own.
        const float swell = part < peak ? part / peak : (1 - part) / (1 - peak);
        // Moves by equal ratios: a breeze that goes to 0.4 is at 0.63 times the tone's frequency
        // halfway. Only at each 16th frame, because a new frequency makes BandPass work out a
        // tangent again.
        if (i % 16 == 0) frequency = tone.Frequency * std::pow(to, part);
        wave[i] = 2.5f * tone.Strength * swell * swell * band(Noise(random), frequency);
    }
    return wave;
}

Wave Swish(const Tone& tone, Random& random) {
    return Breeze(tone, random, 2.2f, 0.7f, 0.45f);
}
Wave Swoop(const Tone& tone, Random& random) {
    return Breeze(tone, random, 0.4f, 0.7f, 0.3f);
}
Wave Splash(const Tone& tone, Random& random) {
    Wave wave = Breeze({tone.Frequency, tone.Length, 1.2f * tone.Strength}, random, 0.45f, 0.9f, 0.06f);
    Mix(wave,
        Breeze({5 * tone.Frequency, 0.7f * tone.Length, 0.25f * tone.Strength}, random, 0.8f, 1.5f, 0.05f),
        0);
    for (int i = 0; i < 14; ++i) {
        // From 600 to about 3400 Hz (600 * 2^2.5). The length is 0 because Bubble doesn't read it.
        const Tone bubble{600 * std::exp2(random.Float(0, 2.5f)), 0,
                          random.Float(0.1f, 0.3f) * tone.Strength};
        // A bubble that starts late may reach past the end and is cut there; the Soften after the
        // loop hides the cut.
        Mix(wave, Bubble(bubble, random), tone.Length * random.Float(0.1f, 0.8f));
    }
    Soften(wave, 0.003, 0.05);
    return wave;
}

// Beads that hit the shell: thick at once, then fewer.
Wave Shaker(const Tone& tone, Random& random) {
    Wave wave(Frames(0.11));
    BandPass shell(0.5f), air(1.2f);
    float beads = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        const float time = float(i) / Rate;
        const float force = time < 0.022f ? time / 0.022f : std::exp((0.022f - time) / 0.02f);
        // Each frame may bring a new bead, most likely 22 ms after the start. What the beads add
        // halves in about 46 frames (0.985^46 = 0.5), so close hits pile up and single ones
        // rattle.
        if (random.Float(0, 1) < 0.05f * force) beads += random.Float(0, 1);
        beads *= 0.985f;
        const float noise = beads * Noise(random);
        wave[i] = tone.Strength *
                  (1.3f * shell(noise, 1.25f * tone.Frequency) + 0.9f * air(noise, 1.9f * tone.Frequency));
    }
    Soften(wave, 0.002, 0.02);
    return wave;
}

// A wire brush: a tap, and the wires that slide on.
Wave Brush(const Tone& tone, Random& random) {
    Wave wave = Breeze({tone.Frequency, tone.Length, 0.5f * tone.Strength}, random, 0.8f, 1.8f, 0.12f);
    Knock(wave, random, 1500, 0.25f * tone.Strength, 0.012);
    Soften(wave, 0.002, 0.02);
    return wave;
}

// Falls apart: hits that come thick at first and then thin out.
Instrument Scatter(std::string_view name, std::string_view piece, float density, float spread, float gain) {
    // The instrument keeps name and piece as views, so the text of both must outlive it, as string
    // literals do.
    return {name,
            [=](const Tone& tone, Random& random) {
                // Looked up when a tone is played, not when the instrument is made: Scatter runs
                // while Noises() is still filling its table, and FindInstrument calls Noises().
                const Instrument& instrument = FindInstrument(piece);
                Wave wave(Frames(tone.Length + 0.15));
                const int count = int(density * tone.Length);
                for (int i = 0; i < count; ++i) {
                    // Crowds the hits at the start: the middle random value, 0.5, becomes 0.33, so
                    // about half of them fall into the first third.
                    const float part = std::pow(random.Float(0, 1), 1.6f);
                    // Even in pitch, not in Hz: a spread of 2.2 reaches from 0.45 to 2.2 times the
                    // tone's frequency.
                    const float frequency = tone.Frequency * std::pow(spread, random.Float(-1, 1));
                    const float strength = random.Float(0.15f, 0.6f) * (1 - 0.7f * part) * tone.Strength;
                    // Make is called directly, so the piece's own gain is left out and the gain of
                    // the scatter alone evens out the loudness.
                    Mix(wave, instrument.Make({frequency, 0.1f, strength}, random), tone.Length * part);
                }
                Soften(wave, 0.001, 0.05);
                return wave;
            },
            gain};
}

Wave Blast(const Tone& tone, Random& random) {
    Wave wave(Frames(tone.Length));
    LowPass first(700), second(450);
    const float fading = Fading(tone.Length / 5);
    float level = tone.Strength;
    float phase = 0;
    for (size_t i = 0; i < wave.size(); ++i, level *= fading) {
        // Drops from 1.5 times the frequency to 0.6 times, most of it within the first 60 ms.
        phase += tone.Frequency * (0.6f + 0.9f * std::exp(-float(i) / (0.06f * Rate))) / Rate;
        wave[i] = level * (3 * second(first(Noise(random))) + 0.8f * std::sin(2 * Pi * phase));
    }
    Mix(wave, Breeze({3500, 0.35f * tone.Length, 0.35f * tone.Strength}, random, 0.2f, 1.8f, 0.02f), 0);
    Soften(wave, 0.003, 0.1);
    return wave;
}

}  // namespace

const std::vector<Instrument>& Noises() {
    static const std::vector<Instrument> all = {
        {"bubble", Bubble},
        {"drop", Drop},
        {"swish", Swish, 1.1f},
        {"swoop", Swoop, 0.91f},
        {"splash", Splash, 0.9f},
        {"shaker", Shaker, 0.58f},
        {"brush", Brush, 0.87f},
        Scatter("rubble", "stone", 45, 2.2f, 0.41f),
        Scatter("twigs", "wood", 40, 1.8f, 0.73f),
        Scatter("leaves", "shaker", 28, 1.5f, 0.46f),
        Scatter("coins", "coin", 18, 1.25f, 0.6f),
        Scatter("bubbles", "bubble", 22, 1.7f, 0.91f),
        Scatter("rain", "wood", 200, 1.8f, 0.5f),
        {"blast", Blast, 0.79f},
    };
    return all;
}

}  // namespace sounds
