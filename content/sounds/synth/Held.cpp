// Tones that are held: of pipes, bows, reeds and throats.
#include "content/sounds/synth/Filter.h"
#include "content/sounds/synth/Instruments.h"
#include "content/sounds/synth/Parts.h"

namespace sounds {

namespace {

using engine::Random;

// How much of a frequency comes through an opening that resonates at another one.
float Through(float frequency, float favourite, float narrowness) {
    // Zero at the favourite, and as far away for an octave above as for one below. With narrowness
    // 3 an octave gives 3 * (2 - 0.5) = 4.5, so 1 / 21.25, about 0.05, comes through.
    const float away = narrowness * (frequency / favourite - favourite / frequency);
    return 1 / (1 + away * away);
}

// Where a tone is within its turn, from 0 to 1.
class Phase {
public:
    // Starts anywhere in the turn, so that players and reeds on one note don't begin in step.
    explicit Phase(Random& random) : _phase(random.Float(0, 0.99f)) {}
    float operator()(float frequency) {
        // Adds up steps instead of multiplying by the time, so the frequency may change at any
        // frame without a jump in the wave. Whole turns are dropped: 0.98 + 0.05 gives 0.03.
        _phase += frequency / Rate;
        return _phase -= std::floor(_phase);
    }

private:
    float _phase;
};

// A wind instrument: soft at first, then the overtones come, and always a little breath.
Wave Flute(const Tone& tone, Random& random) {
    const Turn soft(tone.Frequency,
                    [](int number, float) { return number == 1 ? 0.7f : 0.1f / float(number * number); });
    const Turn full(tone.Frequency, [](int number, float frequency) {
        constexpr float Levels[] = {0.55f, 0.36f, 0.2f, 0.11f, 0.08f, 0.05f};
        return number <= 6 ? Levels[number - 1] : 0.06f * std::exp(-frequency / 5000);
    });
    Wave wave(Frames(tone.Length + 0.1));
    BandPass air(0.25f), hiss(1.5f);
    Phase phase(random);
    const float swing = random.Float(4.6f, 5.2f);
    float breath = 0, unrest = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        const float time = float(i) / Rate;
        // A player lets a long tone swing, not a short one.
        const float vibrato = std::clamp((time - 0.2f) / 0.4f, 0.f, 1.f) * std::sin(2 * Pi * swing * time);
        breath += (1 + 0.12f * vibrato - breath) * (1 / (0.035f * Rate));
        unrest += (Noise(random) - unrest) * 0.0006f;
        // Starts 1.2 % flat and comes up to pitch as the breath fills; the min keeps a breath
        // above 1 from making it sharp.
        const float at = phase(
            tone.Frequency * (1 + 0.0035f * vibrato + 0.03f * unrest - 0.012f * (1 - std::min(1.f, breath))));
        // The more breath, the more of the full table: strength 0.5 at full breath gives an even
        // blend. The clamp is needed because vibrato can take the breath above 1.
        const float part = std::clamp(tone.Strength * breath, 0.f, 1.f);
        // The breath noise is 8 times as strong at the start and about 3.6 times after 25 ms: 1 +
        // 7 / e.
        const float noise = Noise(random), chiff = 1 + 7 * std::exp(-time / 0.025f);
        wave[i] = tone.Strength * breath *
                  (soft(at) + part * (full(at) - soft(at)) + 0.05f * chiff * air(noise, 2 * tone.Frequency) +
                   0.03f * chiff * hiss(noise, 6500));
    }
    Soften(wave, 0.012, 0.09);
    return wave;
}

// Some players who bow the same note, each with a vibrato of his own.
Wave Bow(const Tone& tone, Random& random, int players, float attack, float release, float brightness) {
    // One table serves all players: the body's resonances are worked out at the written pitch and
    // don't follow tuning or vibrato.
    const Turn string(tone.Frequency, [&](int number, float frequency) {
        const float body = 0.6f + 0.6f * Through(frequency, 290, 3) + 0.6f * Through(frequency, 520, 3) +
                           0.8f * Through(frequency, 1100, 2) + 0.9f * Through(frequency, 2800, 1.5f);
        return body * std::pow(float(number), -0.8f) / (1 + std::pow(frequency / brightness, 2.f));
    });
    Wave wave(Frames(tone.Length + release));
    for (int player = 0; player < players; ++player) {
        Phase phase(random);
        BandPass hair(0.8f);
        const float tuning = tone.Frequency * random.Float(0.9975f, 1.0025f);
        const float swing = random.Float(4.6f, 5.8f), start = random.Float(0, 1);
        const float late = random.Float(0, 0.05f);
        float unrest = 0;
        for (size_t i = 0; i < wave.size(); ++i) {
            const float time = float(i) / Rate - late;
            if (time < 0) continue;
            const float vibrato = std::min(1.f, time / 0.6f) * std::sin(2 * Pi * (swing * time + start));
            unrest += (Noise(random) - unrest) * 0.0008f;
            const float at = phase(tuning * (1 + 0.003f * vibrato + 0.04f * unrest));
            const float noise = hair(Noise(random), 4500) * (0.4f + at);  // the string sticks and slips
            // Counted from the player's own entry, so one who comes late still fades in; this is
            // why Soften gets no attack below.
            const float rise = std::min(1.f, time / attack);
            wave[i] +=
                (string(at) * (1 + 3 * unrest) + 0.02f * noise) * rise * tone.Strength / float(players);
        }
    }
    Soften(wave, 0, release);
    return wave;
}

// Swells for 0.45 s and fades for 0.9 s. The fade begins at tone.Length, so a tone held for less
// than 0.45 s never gets to full strength.
Wave Strings(const Tone& tone, Random& random) {
    return Bow(tone, random, 4, 0.45f, 0.9f, 3800);
}
Wave Fiddle(const Tone& tone, Random& random) {
    return Bow(tone, random, 3, 0.07f, 0.16f, 4500);
}

// Two reeds for each note, not quite alike, and a bellows.
Wave Concertina(const Tone& tone, Random& random) {
    const Turn reed(tone.Frequency, [](int number, float frequency) {
        const float box = 0.35f + Through(frequency, 900, 1.2f) + 0.5f * Through(frequency, 2400, 1.5f);
        return box * std::pow(float(number), -0.75f) / (1 + std::pow(frequency / 6500, 2.f));
    });
    Wave wave(Frames(tone.Length + 0.08));
    // The second reed is tuned 0.22 % sharper, so the two drift in and out of step: at 440 Hz
    // about once a second (440 * 0.0022 = 0.97).
    Phase first(random), second(random);
    float bellows = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        const float time = float(i) / Rate;
        bellows += (0.8f + 0.2f * std::min(1.f, time / 0.5f) - bellows) * (1 / (0.03f * Rate));
        wave[i] = 0.5f * tone.Strength * bellows *
                  (reed(first(tone.Frequency)) + reed(second(tone.Frequency * 1.0022f)));
    }
    Soften(wave, 0.01, 0.07);
    return wave;
}

// A friendly little voice that speaks no language.
Wave Voice(const Tone& tone, Random& random) {
    const Turn cords(tone.Frequency, [](int number, float) { return 1 / float(number); });
    Wave wave(Frames(tone.Length));
    BandPass throat(0.25f), mouth(0.18f), teeth(0.3f);
    Phase phase(random);
    for (size_t i = 0; i < wave.size(); ++i) {
        // Opens towards the middle of the tone and closes again: the pitch goes up by 12 % and
        // back, the throat from 450 to 900 Hz, the mouth from 1300 to 2000 Hz.
        const float part = float(i) / float(wave.size()), open = std::sin(Pi * part);
        const float at = phase(tone.Frequency * (1 + 0.12f * open));
        const float air = cords(at) + 0.06f * Noise(random);
        wave[i] =
            tone.Strength * (1.2f * throat(air, 450 + 450 * open) + 0.8f * mouth(air, 1300 + 700 * open) +
                             0.5f * teeth(air, 3300) + 0.15f * cords(at));
    }
    Soften(wave, 0.012, 0.04);
    return wave;
}

// Slides up to the pitch in the first fifth, from 75 to 85 % of it, then sinks ever faster to
// three quarters at the end.
Wave Gull(const Tone& tone, Random& random) {
    const Turn throat(tone.Frequency, [](int number, float frequency) {
        return (0.2f + Through(frequency, 2600, 1.5f)) / float(number);
    });
    Wave wave(Frames(tone.Length));
    const float bend = random.Float(0.75f, 0.85f);
    Phase phase(random);
    BandPass air(0.5f);
    for (size_t i = 0; i < wave.size(); ++i) {
        const float part = float(i) / float(wave.size());
        const float rise = std::min(1.f, part / 0.2f);
        const float frequency = tone.Frequency * (bend + (1 - bend) * rise) * (1 - 0.25f * part * part);
        wave[i] =
            tone.Strength * (0.7f * throat(phase(frequency)) + 0.15f * air(Noise(random), 2 * frequency));
    }
    Soften(wave, 0.04, tone.Length * 0.5);
    return wave;
}

// Seventeen chirps a second, each filling half of its turn, since the negative half of the sine is
// cut to 0. Squaring it rounds the edges, so the chirps don't click.
Wave Cricket(const Tone& tone, Random& random) {
    Wave wave(Frames(tone.Length));
    Phase phase(random);
    for (size_t i = 0; i < wave.size(); ++i) {
        const float time = float(i) / Rate;
        const float chirp = std::max(0.f, std::sin(2 * Pi * 17 * time));
        wave[i] = 0.5f * tone.Strength * chirp * chirp * std::sin(2 * Pi * phase(tone.Frequency));
    }
    Soften(wave, tone.Length * 0.3, tone.Length * 0.4);
    return wave;
}

}  // namespace

// Filled at the first call, which C++ does only once even if several cores come at the same time.
// The vector must not change afterwards: FindInstrument hands out references into it.
const std::vector<Instrument>& Held() {
    static const std::vector<Instrument> all = {
        {"flute", Flute, 0.34f},           {"pad", Strings, 0.54f}, {"fiddle", Fiddle, 0.39f},
        {"concertina", Concertina, 0.41f}, {"voice", Voice, 0.43f}, {"gull", Gull, 0.69f},
        {"cricket", Cricket, 1.7f},
    };
    return all;
}

}  // namespace sounds
