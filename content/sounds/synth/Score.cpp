/*
 * Turns a score written as text into sound. Play cuts it at the slashes, and PlayPart reads each
 * part word by word with a clock of its own that starts at 0, so the parts sound together. Each
 * note becomes a Tone, which the part's instrument renders to a wave that is mixed into the shared
 * Sound.
 */
#include "content/sounds/synth/Score.h"

#include <sstream>
#include <stdexcept>
#include <string>

#include "content/sounds/synth/Instruments.h"

namespace sounds {

int Note(std::string_view name) {
    constexpr int Steps[] = {9, 11, 0, 2, 4, 5, 7};  // of A to G above C
    if (name.size() < 2 || name[0] < 'A' || name[0] > 'G')
        throw std::runtime_error("no note: " + std::string(name));
    int note = Steps[name[0] - 'A'];
    size_t at = 1;
    if (name[at] == '#') ++note, ++at;
    if (name[at] == 'b') --note, ++at;
    // Octave 4 gives 12 * 5 = 60, so "A4" is 9 + 60 = 69, the note that Frequency takes as 440 Hz,
    // and "Bb3" is 11 - 1 + 48 = 58.
    return note + 12 * (std::stoi(std::string(name.substr(at))) + 1);
}

float Frequency(double note) {
    return float(440 * std::exp2((note - 69) / 12));
}

namespace {

// Takes a number that stands behind a mark, or gives the fallback when the mark is not there.
double Take(std::string& word, char mark, double fallback) {
    const size_t at = word.find(mark);
    if (at == std::string::npos) return fallback;
    size_t used = 0;
    const double value = std::stod(word.substr(at + 1), &used);
    word.erase(at, used + 1);
    return value;
}

void PlayPart(Sound& sound, std::istringstream words, engine::Random& random) {
    std::string word;
    words >> word;
    const Instrument& instrument = FindInstrument(word);
    double now = 0, step = 100;  // in milliseconds
    while (words >> word) {
        if (word[0] == '@') {
            now = std::stod(word.substr(1));
        } else if (std::isdigit(word[0])) {
            // Counts from the next note on: in "100 C5 200 E5 G5" the notes start at 0, 100 and
            // 300 ms.
            step = std::stod(word);
        } else {
            // Both marks are taken out first, so that only note names are left for Note. They
            // count for the whole chord.
            const float strength = float(Take(word, '\'', 100) / 100);
            const double length = Take(word, '~', step);
            std::istringstream chord(word);
            for (std::string note; word != "." && std::getline(chord, note, '+');) {
                const int number = Note(note);
                // High notes a little to the right, like on a keyboard.
                const float pan = std::clamp(float(number - 72) / 60, -0.4f, 0.4f);
                const Tone tone{Frequency(number), float(length / 1000), strength};
                sound.Add(instrument(tone, random), now / 1000, 0.5f, pan);
            }
            now += step;
        }
    }
}

}  // namespace

void Play(Sound& sound, std::string_view score, engine::Random& random) {
    std::istringstream parts{std::string(score)};
    for (std::string part; std::getline(parts, part, '/');)
        PlayPart(sound, std::istringstream(part), random);
}

}  // namespace sounds
