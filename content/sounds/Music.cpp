// The music: a few tunes, written down below, and the band that plays them.
#include <array>
#include <iterator>
#include <sstream>
#include <stdexcept>
#include <string_view>

#include "content/builder/Work.h"
#include "content/sounds/Clips.h"
#include "content/sounds/synth/Instruments.h"
#include "content/sounds/synth/Loudness.h"
#include "content/sounds/synth/Room.h"
#include "content/sounds/synth/Score.h"
#include "content/sounds/synth/Surf.h"

namespace sounds {

namespace {

using engine::Random;

// Eight bars of four beats: a chord for each bar, and the melody in eighths. "-" holds the note, "." is a
// rest.
struct Phrase {
    const char* Chords;
    const char* Melody;
};

struct Tune {
    Phrase A, B, C;
};

constexpr Tune Harbour = {
    {"C Em F G Am F G C",
     "E4 -  G4 -  A4 -  G4 -    E4 -  -  D4 E4 -  -  .    F4 -  A4 -  C5 -  A4 -    G4 -  -  -  -  -  .  . "
     "E4 -  A4 -  C5 -  B4 A4   A4 -  -  G4 F4 -  .  .    G4 -  F4 -  D4 -  B3 -    C4 -  -  -  -  -  .  ."},
    {"F G Em Am F G C C",
     "C5 -  A4 C5 -  -  A4 -    B4 -  G4 B4 -  -  D5 -    B4 -  -  -  G4 -  E4 -    A4 -  -  -  -  .  .  . "
     "A4 -  F4 A4 -  -  C5 -    B4 -  A4 G4 -  -  D4 -    E4 -  G4 -  C5 -  -  -    .  .  .  .  .  .  .  ."},
    {"Am F C G Am F Dm G",
     "E5 -  C5 -  A4 -  -  -    .  A4 C5 -  A4 -  F4 -    G4 -  E4 G4 -  -  C5 -    B4 -  -  -  D5 -  -  - "
     "E5 -  C5 -  A4 -  C5 -    .  A4 C5 -  F5 -  -  -    E5 -  D5 -  A4 -  F4 -    G4 -  -  -  B4 -  D5 -"}};

constexpr Tune Hammock = {
    {"F C/E Dm Bb F C Bb F",
     "A4 -  -  -  C5 -  A4 -    G4 -  -  -  -  -  E4 G4   F4 -  -  -  A4 -  F4 -    D4 -  -  -  -  -  .  . "
     "C4 -  F4 -  A4 -  C5 -    G4 -  -  A4 G4 -  E4 -    D4 -  F4 -  G4 -  A4 -    F4 -  -  -  -  -  .  ."},
    {"Dm Am Bb F Gm C F F",
     "D5 -  -  C5 A4 -  -  -    C5 -  -  A4 E4 -  -  -    D4 -  F4 -  Bb4 - A4 G4   A4 -  -  -  -  -  .  . "
     "G4 -  Bb4 - D5 -  Bb4 -   C5 -  -  Bb4 G4 - E4 -    F4 -  -  -  -  -  -  -    .  .  .  .  .  .  .  ."},
    {"Bb C Am Dm Gm Bb C C",
     "D5 -  -  -  F5 -  D5 -    E5 -  -  -  -  -  C5 -    C5 -  A4 -  E4 -  A4 -    F4 -  -  -  -  -  .  . "
     "Bb4 - D5 -  G5 -  F5 -    F5 -  D5 -  Bb4 - -  -    G4 -  C5 -  E5 -  D5 -    C5 -  -  -  -  -  .  ."}};

constexpr Tune MarketDay = {
    {"G D Em C G D C G",
     "D4 G4 B4 -  D5 -  B4 -    A4 -  F#4 A4 - -  .  .    G4 B4 E5 -  D5 -  B4 -    C5 -  -  B4 A4 -  G4 - "
     "B4 -  D5 B4 -  -  G4 -    A4 -  -  -  F#4 - D4 -    E4 -  G4 -  C5 -  B4 A4   G4 -  -  -  -  -  .  ."},
    {"C G Am D C G D G",
     "E5 -  -  D5 C5 -  -  -    D5 -  -  B4 G4 -  -  -    C5 -  B4 -  A4 -  E4 -    F#4 - -  -  A4 -  .  . "
     "E4 -  G4 -  C5 -  E5 -    D5 -  -  -  B4 -  -  -    A4 -  B4 -  A4 -  F#4 -   G4 -  -  -  -  -  .  ."},
    {"Em C G D Em C Am D",
     "B4 B4 .  B4 G4 -  E4 -    C5 C5 .  C5 G4 -  E4 -    D5 -  B4 G4 B4 -  D5 -    A4 -  -  -  F#4 - -  - "
     "B4 B4 .  B4 E5 -  B4 -    C5 C5 .  E5 G5 -  E5 -    E5 -  C5 A4 C5 -  E5 -    D5 -  A4 -  F#4 - A4 -"}};

constexpr Tune GlowWorms = {
    {"Fmaj7 G6 Em7 Am7 Fmaj7 G6 Cadd9 Cadd9",
     "A4 -  -  -  E5 -  -  -    D5 -  -  -  B4 -  -  -    G4 -  -  -  B4 -  D5 -    C5 -  -  -  -  -  -  - "
     "A4 -  -  -  C5 -  E5 -    D5 -  -  E5 D5 -  B4 -    G4 -  -  -  -  -  -  -    .  .  .  .  .  .  .  ."},
    {"Dm7 G6 Cadd9 Am7 Dm7 Em7 Fmaj7 G6",
     "F5 -  -  -  E5 -  D5 -    B4 -  -  -  -  -  .  .    E5 -  -  -  D5 -  C5 -    G4 -  -  -  -  -  .  . "
     "A4 -  C5 -  F5 -  -  -    G4 -  B4 -  E5 -  -  -    A4 -  -  -  C5 -  -  -    D5 -  -  -  -  -  .  ."},
    {"Am7 Em7 Fmaj7 Cadd9 Am7 Em7 Dm7 G6",
     "E5 -  C5 -  -  -  A4 -    B4 -  -  -  G4 -  -  -    A4 -  C5 -  F5 -  E5 -    E5 -  -  -  -  -  .  . "
     "C5 -  E5 -  A5 -  G5 -    G5 -  -  -  E5 -  B4 -    F5 -  D5 -  A4 -  -  -    B4 -  -  -  D5 -  -  -"}};

constexpr Tune SaltMist = {
    {"Am Em F G Am Em G Am",
     "A4 -  -  C5 E5 -  -  -    D5 -  B4 -  G4 -  -  -    A4 -  -  C5 F4 -  -  -    G4 -  A4 -  B4 -  -  - "
     "C5 -  -  B4 A4 -  E4 -    G4 -  -  -  B4 -  -  -    D5 -  -  B4 G4 -  B4 -    A4 -  -  -  -  -  .  ."},
    {"F C G Am F C Em Am",
     "C5 -  A4 -  F4 -  A4 -    G4 -  -  -  E4 -  -  -    B4 -  G4 -  D4 -  G4 -    E4 -  -  -  -  -  .  . "
     "F4 -  A4 -  C5 -  -  -    E5 -  -  D5 C5 -  -  -    B4 -  -  -  G4 -  -  -    A4 -  -  -  -  -  .  ."},
    {"F G Am Am F G C E",
     "F4 -  A4 -  C5 -  -  -    D5 -  -  -  B4 -  G4 -    E5 -  -  C5 A4 -  -  -    .  .  A4 -  B4 -  C5 - "
     "A5 -  -  F5 C5 -  -  -    B4 -  D5 -  G5 -  -  -    E5 -  -  -  C5 -  G4 -    G#4 - -  -  B4 -  -  -"}};

constexpr Tune OldCity = {
    {"C G/B Am Em F C/E Dm7 G",
     "E5 -  -  -  -  -  D5 -    D5 -  -  -  B4 -  -  -    C5 -  -  -  -  -  B4 -    B4 -  -  -  G4 -  -  - "
     "A4 -  -  -  C5 -  F5 -    E5 -  -  -  C5 -  -  -    D5 -  -  -  F5 -  D5 -    B4 -  -  -  D5 -  -  -"},
    {"Am Em F C Dm7 Em F G",
     "C5 -  E5 -  A5 -  -  -    G5 -  -  -  E5 -  -  -    F5 -  -  -  C5 -  A4 -    G4 -  -  -  -  -  .  . "
     "A4 -  D5 -  F5 -  -  -    E5 -  -  -  B4 -  -  -    C5 -  -  -  A4 -  C5 -    D5 -  -  -  -  -  .  ."},
    {"F G Em Am F G C G/B",
     "A5 -  -  -  F5 -  C5 -    B4 -  D5 -  G5 -  -  -    E5 -  -  -  B4 -  G4 -    C5 -  -  -  -  -  -  - "
     "A4 -  C5 -  F5 -  A5 -    G5 -  -  -  D5 -  B4 -    C5 -  E5 -  G5 -  -  -    D5 -  -  -  -  -  .  ."}};

// How a bar is accompanied, in eighths. A digit plucks one of the chord's four notes, "v" strums it down
// and "^" up.
constexpr const char* Strum = "v.v^.^v^";
constexpr const char* SoftStrum = "v...v.^.";
constexpr const char* Picking = "02132132";
constexpr const char* SlowPicking = "0.2.3.2.";
constexpr const char* Rolling = "01232123";

struct Piece {
    const char* Name;
    const Tune* Melodies;
    int Tempo;  // beats a minute
    // Phrase and lead of each eight bars: 0 leaves the melody out, 3 lets both leads play.
    const char* Form;
    const char* Leads[2];
    int Octaves[2];
    const char* Companion;
    const char* Patterns[2];  // without and with a melody
    float Pad = 0;
    float Drums = 0;
    float Sea = 0;
};

const Piece Pieces[] = {
    {.Name = "QV_Music_SplashScreen",
     .Melodies = &Harbour,
     .Tempo = 80,
     .Form = "A1 B1",
     .Leads = {"flute", "musicbox"},
     .Octaves = {0, 1},
     .Companion = "harp",
     .Patterns = {Picking, Picking},
     .Pad = 0.5f,
     .Sea = 0.5f},
    {.Name = "QV_Music_Location_01_1",
     .Melodies = &Harbour,
     .Tempo = 96,
     .Form = "A0 A1 B1 C2 A2 C1 B3",
     .Leads = {"marimba", "flute"},
     .Octaves = {1, 0},
     .Companion = "ukulele",
     .Patterns = {Picking, Strum},
     .Pad = 0.25f,
     .Drums = 1},
    {.Name = "QV_Music_Location_01_2",
     .Melodies = &Hammock,
     .Tempo = 84,
     .Form = "A0 A1 B1 C2 A2 B3",
     .Leads = {"flute", "kalimba"},
     .Octaves = {0, 1},
     .Companion = "ukulele",
     .Patterns = {SlowPicking, Picking},
     .Pad = 0.4f,
     .Drums = 0.5f},
    {.Name = "QV_Music_Location_01_3",
     .Melodies = &MarketDay,
     .Tempo = 104,
     .Form = "A0 A1 B1 C2 A2 C1 B3",
     .Leads = {"musicbox", "marimba"},
     .Octaves = {0, 0},
     .Companion = "ukulele",
     .Patterns = {SoftStrum, Strum},
     .Pad = 0.25f,
     .Drums = 1},
    {.Name = "QV_Music_Location_02",
     .Melodies = &GlowWorms,
     .Tempo = 74,
     .Form = "A0 A1 B1 C2 A2 B3",
     .Leads = {"musicbox", "flute"},
     .Octaves = {0, 0},
     .Companion = "harp",
     .Patterns = {SlowPicking, Rolling},
     .Pad = 0.7f},
    {.Name = "QV_Music_Location_03",
     .Melodies = &SaltMist,
     .Tempo = 80,
     .Form = "A0 A1 B1 C2 A2 C3",
     .Leads = {"kalimba", "flute"},
     .Octaves = {0, 0},
     .Companion = "harp",
     .Patterns = {SlowPicking, Picking},
     .Pad = 0.6f,
     .Drums = 0.5f},
    {.Name = "QV_Music_Location_04",
     .Melodies = &OldCity,
     .Tempo = 68,
     .Form = "A0 A1 B1 C2 B3",
     .Leads = {"bell", "flute"},
     .Octaves = {-1, -1},
     .Companion = "harp",
     .Patterns = {SlowPicking, Rolling},
     .Pad = 0.9f},
};

struct Chord {
    int Bass;                // as a note
    std::vector<int> Notes;  // four, from low to high
};

Chord ReadChord(const std::string& name) {
    // The great seventh and the root would lie side by side, so that one is left to the bass.
    constexpr std::pair<std::string_view, std::array<int, 4>> Kinds[] = {
        {"", {0, 4, 7, 12}},      {"m", {0, 3, 7, 12}},  {"6", {0, 4, 7, 9}},    {"7", {0, 4, 7, 10}},
        {"maj7", {4, 7, 11, 16}}, {"m7", {0, 3, 7, 10}}, {"add9", {0, 2, 4, 7}},
    };
    const size_t slash = name.find('/');
    const size_t letters = name.size() > 1 && (name[1] == 'b' || name[1] == '#') ? 2 : 1;
    const int root = Note(name.substr(0, letters) + "2");
    const std::string kind = name.substr(letters, slash == std::string::npos ? slash : slash - letters);
    const auto found =
        std::ranges::find(Kinds, kind, &std::pair<std::string_view, std::array<int, 4>>::first);
    if (found == std::end(Kinds)) throw std::runtime_error("no chord: " + name);

    Chord chord;
    chord.Bass = slash == std::string::npos ? root : Note(name.substr(slash + 1) + "2");
    if (chord.Bass < Note("E2")) chord.Bass += 12;
    // Every chord lies in the same place of the strings, so that few fingers move.
    for (int note = Note("G3"); chord.Notes.size() < 4; ++note)
        for (const int step : found->second)
            if ((note - root - step) % 12 == 0) {
                chord.Notes.push_back(note);
                break;
            }
    return chord;
}

std::vector<std::string> Words(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// Plays one piece, phrase by phrase.
class Band {
public:
    explicit Band(const Piece& piece)
        : _piece(piece),
          _eighth(30. / piece.Tempo),
          _form(Words(piece.Form)),
          _random(builder::Hash(piece.Name)),
          _sound(double(_form.size()) * 64 * _eighth, true) {}

    Sound Play() {
        for (size_t i = 0; i < _form.size(); ++i) {
            const Tune& tune = *_piece.Melodies;
            const Phrase* phrases[] = {&tune.A, &tune.B, &tune.C};
            PlayPhrase(*phrases[_form[i][0] - 'A'], _form[i][1] - '0', double(i) * 64 * _eighth);
        }
        if (_piece.Sea > 0) AddSurf(_sound, {450, 0.9f, 7, 0.3f, 0.25f * _piece.Sea}, _random);
        AddRoom(_sound, 0.6f, 0.07f);
        Level(_sound, -19, true);
        return std::move(_sound);
    }

private:
    // Nobody plays like a clock.
    void Add(const char* instrument, int note, double at, double length, float strength, float gain,
             float pan) {
        const Tone tone{Frequency(note), float(length), strength * _random.Float(0.88f, 1)};
        at = std::max(0., at + _random.Float(-0.008f, 0.008f));
        _sound.Add(FindInstrument(instrument)(tone, _random), at, gain, pan);
    }

    void PlayPhrase(const Phrase& phrase, int leads, double start) {
        const std::vector<std::string> chords = Words(phrase.Chords), melody = Words(phrase.Melody);
        if (chords.size() != 8 || melody.size() != 64) throw std::runtime_error("a phrase has eight bars");
        for (size_t bar = 0; bar < 8; ++bar) {
            const Chord chord = ReadChord(chords[bar]);
            const double at = start + double(bar) * 8 * _eighth;
            Accompany(chord, _piece.Patterns[leads > 0], leads > 0 ? 1 : 1.6f, at);
            PlayBass(chord, at);
            if (_piece.Pad > 0)
                for (const int note : chord.Notes)
                    Add("pad", note, at, 8 * _eighth, 1, 0.07f * _piece.Pad, float(note % 3 - 1) * 0.6f);
            if (_piece.Drums > 0 && leads > 0) PlayDrums(at, bar);
        }
        for (int lead = 0; lead < 2; ++lead)
            if (leads & (1 << lead)) PlayMelody(melody, lead, leads == 3 ? 0.7f : 1, start);
    }

    void Accompany(const Chord& chord, const char* pattern, float gain, double start) {
        for (int i = 0; i < 8; ++i) {
            const double at = start + i * _eighth;
            const float strength = i == 0 ? 0.75f : i % 2 == 0 ? 0.6f : 0.45f;
            if (std::isdigit(pattern[i])) {
                const int string = pattern[i] - '0';
                Add(_piece.Companion, chord.Notes[size_t(string)], at, _eighth, strength, 0.24f * gain,
                    -0.35f + 0.1f * float(string));
            } else if (pattern[i] != '.') {
                for (int k = 0; k < 4; ++k) {
                    const int string = pattern[i] == 'v' ? k : 3 - k;
                    Add(_piece.Companion, chord.Notes[size_t(string)], at + 0.014 * k, _eighth, strength,
                        0.13f * gain, -0.3f);
                }
            }
        }
    }

    void PlayBass(const Chord& chord, double at) {
        Add("bass", chord.Bass, at, 3.5 * _eighth, 0.8f, 0.3f, 0);
        const int fifth = chord.Bass + (chord.Bass + 7 <= Note("E3") ? 7 : -5);
        Add("bass", _piece.Drums > 0 ? fifth : chord.Bass, at + 4 * _eighth, 3 * _eighth, 0.6f, 0.25f, 0);
    }

    void PlayDrums(double start, size_t bar) {
        for (int i = 0; i < 8; ++i) {
            const double at = start + i * _eighth;
            const float accent = i % 4 == 2 ? 0.9f : i % 2 == 0 ? 0.5f : 0.3f;
            Add("shaker", Note("C8"), at, 0, accent, 0.12f * _piece.Drums, 0.4f);
        }
        Add("drum", Note("C3"), start, 0, 0.6f, 0.22f * _piece.Drums, 0.1f);
        Add("drum", Note("C3"), start + 5 * _eighth, 0, 0.4f, 0.2f * _piece.Drums, 0.1f);
        if (bar % 4 == 3)
            for (int i = 5; i < 8; ++i)
                Add("wood", Note(i == 7 ? "G4" : "C5"), start + i * _eighth, 0, 0.4f, 0.1f * _piece.Drums,
                    -0.5f);
    }

    void PlayMelody(const std::vector<std::string>& melody, int lead, float gain, double start) {
        for (size_t i = 0; i < melody.size(); ++i) {
            if (melody[i] == "-" || melody[i] == ".") continue;
            size_t length = 1;
            while (i + length < melody.size() && melody[i + length] == "-")
                ++length;
            const int note = Note(melody[i]) + 12 * _piece.Octaves[lead];
            const float strength = i % 8 == 0 ? 0.85f : i % 2 == 0 ? 0.75f : 0.6f;
            const double at = start + double(i) * _eighth;
            Add(_piece.Leads[lead], note, at, double(length) * _eighth * 0.95, strength, 0.3f * gain,
                0.2f - 0.4f * float(lead));
        }
    }

    const Piece& _piece;
    double _eighth;  // in seconds
    std::vector<std::string> _form;
    Random _random;
    Sound _sound;
};

}  // namespace

std::vector<Clip> Music() {
    std::vector<Clip> clips;
    for (const Piece& piece : Pieces)
        clips.push_back({piece.Name, [&piece] { return Band(piece).Play(); }, 0.1f, 120});
    return clips;
}

}  // namespace sounds
