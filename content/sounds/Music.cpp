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

// A tune has four phrases of eight bars. The last one is the first in another light. Each bar has its chord,
// the melody, and a second voice that goes below it or answers, both in eighths: "-" holds the note, "." is a
// rest.
struct Tune {
    // Each string holds eight lines of chord, melody and second voice, split by "|". ReadPhrase
    // cuts at white space, so the columns may be lined up freely, but each "|" must stand apart
    // from its neighbours. Play finds the phrases by their place in the alphabet, from A to D.
    const char *A, *B, *C, *D;
};

// Two pieces use this tune, so a change here is heard in both. In the first bar the melody has G4
// and A4 for one eighth, then D5, C5 and E5 for two each, which makes eight.
constexpr Tune Harbour = {
    R"(
        C   | G4 A4 D5 -  C5 - E5 - | E4 - - -  - - - -
        Am7 | D5 - C5 A4  - - G4 A4 | C4 - - -  - - E4 -
        F   | C5 - - A4   G4 - A4 - | F4 - - -  - - - -
        G   | D5 - - -    - - . .   | . . G4 -  A4 - B4 -
        C/E | G4 A4 D5 -  C5 - E5 - | C4 - - -  - - - -
        F   | G5 - E5 D5  - - C5 D5 | A4 - - -  - - - -
        G   | D5 - - E5   D5 - B4 - | G4 - - -  F4 - - -
        C   | C5 - - -    - - . .   | E4 - - -  G4 - E4 -)",
    R"(
        F   | A4 - - B4  C5 - D5 -  | F4 - - -  - - A4 -
        G   | B4 - - -   G4 - - -   | D4 - - -  B3 - D4 -
        Em7 | G4 - - A4  B4 - D5 -  | E4 - - -  - - - -
        Am7 | C5 - - -   A4 - - -   | E4 - - -  C4 - E4 -
        F   | A4 - - B4  C5 - E5 -  | F4 - - -  - - - -
        C/E | G5 - - -   E5 - D5 C5 | G4 - - -  - - - -
        Dm7 | D5 - - F5  E5 - D5 -  | F4 - - -  A4 - - -
        G   | B4 - - -   - - . .    | . . D4 -  F4 - G4 -)",
    R"(
        Am7 | E5 - . E5  D5 - C5 -  | C4 - - -  - - - -
        Em7 | B4 - - -   - - G4 -   | . . G4 -  E4 - D4 -
        F   | C5 - . C5  B4 - A4 -  | C4 - - -  - - - -
        C   | G4 - - -   - - . .    | . . E4 -  G4 - E4 -
        Dm7 | A4 - . A4  C5 - D5 -  | F4 - - -  - - - -
        Am7 | E5 - - G5  E5 - - -   | E4 - - -  G4 - - -
        F   | D5 - C5 -  A4 - G4 A4 | F4 - - -  - - - -
        G   | B4 - - -   - - D5 -   | D4 - - -  F4 - - -)",
    R"(
        Am7 | G4 - A4 D5   C5 - E5 -  | C4 - - -  E4 - - -
        F   | D5 E5 D5 C5  A4 - G4 A4 | F4 - - -  - - - -
        C/E | C5 - - A4    G4 - E4 -  | C4 - - -  - - - -
        G   | D5 - - -     - - B4 D5  | . . D4 -  G4 - - -
        F   | A4 - - E5    D5 - F5 -  | F4 - - -  A4 - - -
        Em7 | E5 - D5 B4   - - G4 B4  | G4 - - -  E4 - - -
        G   | D5 - - E5    D5 - B4 -  | F4 - - -  - - - -
        C   | C5 - - -     - - . .    | E4 - - -  G4 - E4 -)"};

// A flat belongs to the root: "Bbmaj7" is read as the root Bb and the kind "maj7". In "F/A" the
// chord stays F and the bass goes to A2.
constexpr Tune Hammock = {
    R"(
        F   | C5 - - A4   - - D5 -   | F4 - - -   - - - -
        Am7 | C5 - - -    G4 - - -   | E4 - - -   C4 - E4 -
        Bb  | Bb4 - - G4  - - C5 -   | D4 - - -   - - F4 -
        C7  | Bb4 - - -   G4 - E4 -  | C4 - - -   - - - -
        F   | F4 - - G4   - - C5 -   | C4 - - -   - - - -
        Dm7 | D5 - - -    F5 - E5 -  | F4 - - -   A4 - - -
        Gm7 | D5 - - C5   - - Bb4 A4 | Bb4 - - -  G4 - - -
        C7  | G4 - - -    - - . .    | . . E4 -   D4 - C4 -)",
    R"(
        Bb  | D5 - - -   - C5 D5 -  | F4 - - -  - - - -
        C   | E5 - - C5  - - G4 -   | G4 - - -  E4 - - -
        Am7 | C5 - - -   - G4 C5 -  | E4 - - -  - - - -
        Dm7 | D5 - - A4  - - F4 -   | F4 - - -  D4 - - -
        Gm7 | Bb4 - - -  - A4 Bb4 - | D4 - - -  - - G4 -
        C7  | D5 - - C5  - - E4 -   | G4 - - -  - - - -
        F   | A4 - - G4  - - F4 -   | C4 - - -  - - - -
        F   | F4 - - -   - - . .    | . . A4 -  C5 - A4 -)",
    R"(
        Dm7    | F5 - - E5  - - D5 -   | A4 - - -   - - - -
        Gm7    | D5 - - -   Bb4 - - -  | . . D4 -   G4 - A4 -
        C7     | E5 - - D5  - - C5 -   | G4 - - -   - - - -
        Fmaj7  | C5 - - -   A4 - - -   | . . E4 -   G4 - E4 -
        Bbmaj7 | D5 - - F5  - - A5 -   | F4 - - -   - - - -
        Gm7    | G5 - - -   - F5 D5 -  | Bb4 - - -  - - - -
        C7     | E5 - - C5  - - D5 -   | G4 - - -   - - - -
        C7     | G4 - - -   Bb4 - C5 - | E4 - - -   - - - -)",
    R"(
        Dm7 | C5 - A4 C5    - - D5 -  | F4 - - -  - - - -
        Am7 | C5 - D5 C5    G4 - - -  | E4 - - -  - - - -
        Gm7 | Bb4 - G4 Bb4  - - C5 -  | D4 - - -  - - - -
        C7  | Bb4 - C5 Bb4  G4 - E4 - | C4 - - -  - - - -
        F/A | F4 - - G4     - - C5 -  | C4 - - -  - - - -
        Bb  | D5 - - F5     - - D5 -  | F4 - - -  Bb4 - - -
        C7  | C5 - - Bb4    - - G4 -  | E4 - - -  - - - -
        F   | F4 - - -      - - . .   | A4 - - -  C5 - A4 -)"};

// The D chords here come out of ReadChord as A3 D4 F#4 A4, so the F#4 in the second voice is one
// of the accompanist's notes as well.
constexpr Tune MarketDay = {
    R"(
        G   | G4 - B4 A4  - D5 B4 - | D4 - - -   - - - -
        C   | C5 - - B4   A4 - G4 - | E4 - - -   - - - -
        Am7 | A4 - C5 B4  - E5 C5 - | E4 - - -   - - - -
        D   | D5 - - -    A4 - - -  | F#4 - - -  D4 - E4 F#4
        G   | G4 - B4 A4  - D5 B4 - | D4 - - -   - - - -
        Em7 | E5 - - D5   B4 - G4 - | G4 - - -   E4 - - -
        D7  | A4 - B4 C5  - B4 A4 - | F#4 - - -  - - - -
        G   | G4 - - -    - - . .   | . . D5 B4  A4 - B4 -)",
    R"(
        C   | E5 - E5 D5  C5 - D5 -  | G4 - - -  - - - -
        G   | B4 - - G4   - - . .    | . . . .   D4 E4 G4 -
        Am7 | C5 - C5 B4  A4 - B4 -  | E4 - - -  - - - -
        D   | F#4 - - A4  - - . .    | . . . .   D4 E4 F#4 -
        C   | E5 - E5 D5  C5 - E5 -  | G4 - - -  - - - -
        G/B | G5 - - D5   - - B4 -   | B4 - - -  - - G4 -
        Am7 | C5 - B4 A4  - - E5 -   | E4 - - -  C4 - - -
        D7  | D5 - - C5   A4 - F#4 - | D4 - - -  - - - -)",
    R"(
        Em7 | B4 B4 . E5   - - D5 -   | G4 - - -   - - - -
        Bm7 | B4 - A4 F#4  - - . .    | . . D4 -   - - F#4 -
        C   | G4 G4 . C5   - - B4 -   | E4 - - -   - - - -
        G   | G4 - - D4    - - . .    | . . . .    . B4 A4 G4
        Am7 | A4 A4 . E5   - - D5 -   | C4 - - -   - - - -
        Em7 | B4 - D5 E5   - - G5 -   | G4 - - -   - - B4 -
        C   | E5 - D5 C5   - - A4 -   | G4 - - -   - - E4 -
        D   | D5 - - -     F#4 - A4 - | F#4 - - -  D4 - - -)",
    R"(
        Em7 | G4 A4 B4 A4  - D5 B4 -  | E4 - - -   - - - -
        C   | C5 D5 C5 B4  A4 - G4 -  | E4 - - -   - - - -
        Am7 | A4 B4 C5 B4  - E5 C5 -  | E4 - - -   - - - -
        D   | D5 - E5 C5   A4 - F#4 - | F#4 - - -  D4 - - -
        Em7 | G4 A4 B4 A4  - D5 E5 -  | E4 - - -   - - G4 -
        C   | G5 - - E5    D5 - C5 -  | C5 - - -   G4 - - -
        D7  | A4 - B4 C5   - B4 A4 -  | F#4 - - -  - - - -
        G   | G4 - - -     - - . .    | . . D5 B4  A4 - B4 -)"};

// "Cadd9" has four different notes, and from G3 upwards they become G3 C4 D4 E4.
constexpr Tune GlowWorms = {
    R"(
        Fmaj7 | E5 - - -  - B4 D5 - | A4 - - -  - - - -
        G6    | B4 - - -  - - G4 -  | D4 - - -  E4 - - -
        Em7   | G4 - - -  - B4 D5 - | E4 - - -  - - - -
        Am7   | C5 - - -  - - . .   | . . E4 -  G4 - E4 -
        Fmaj7 | E5 - - -  - B4 D5 - | A4 - - -  - - - -
        Em7   | G5 - - -  D5 - - -  | B4 - - -  - - - -
        Dm7   | F5 - - -  - C5 E5 - | A4 - - -  - - - -
        G6    | D5 - - -  - - . .   | . . G4 -  B4 - G4 -)",
    R"(
        Dm7   | A4 - - C5  - - D5 -  | F4 - - -  - - - -
        Am7   | E5 - - -   - - C5 -  | . . A4 -  G4 - E4 -
        Fmaj7 | A4 - - B4  - - C5 -  | E4 - - -  - - - -
        Cadd9 | G4 - - -   - - - -   | . . E4 -  D4 - C4 -
        Dm7   | A4 - - C5  - - F5 -  | F4 - - -  A4 - - -
        Em7   | E5 - - -   - D5 B4 - | G4 - - -  - - - -
        Fmaj7 | C5 - - -   A4 - - -  | E4 - - -  - - - -
        G6    | B4 - - -   D5 - - -  | D4 - - -  G4 - - -)",
    R"(
        Am7   | C5 - - B4  C5 - - -  | E4 - - -  - - - -
        D7    | D5 - - F#4 A4 - - -  | D4 - - -  - - - -
        Fmaj7 | C5 - - B4  A4 - - -  | E4 - - -  - - - -
        Cadd9 | G4 - - -   - - . .    | . . C4 -  D4 - E4 -
        Am7   | C5 - - D5  E5 - - -  | E4 - - -  G4 - - -
        D7    | F#5 - - -  - E5 D5 -  | A4 - - -  C5 - - -
        Fmaj7 | E5 - - -   C5 - - -   | A4 - - -  - - - -
        G6    | D5 - - -   B4 - - -   | G4 - - -  - - - -)",
    R"(
        Am7   | E5 - - -   D5 - A4 - | E4 - - -  - - - -
        G6    | B4 - - D5  - - G4 -  | D4 - - -  - - - -
        Fmaj7 | A4 - - -   - B4 C5 - | C4 - - -  E4 - - -
        Em7   | D5 - - -   B4 - - -  | G4 - - -  - - - -
        Dm7   | F5 - - -   - C5 E5 - | A4 - - -  - - - -
        Em7   | D5 - - -   G5 - - -  | B4 - - -  - - - -
        Fmaj7 | E5 - - C5  - - D5 - | A4 - - -  - - - -
        Cadd9 | C5 - - -   - - . .   | G4 - - -  E4 - - -)"};

// The plain E chord at the end of the third phrase has G# instead of G and leads back to A minor.
// Its bass E2 is the lowest that ReadChord lets through unchanged.
constexpr Tune SaltMist = {
    R"(
        Am7   | E4 - A4 -  B4 - - G4 | C4 - - -  - - - -
        Em7   | D5 - - -   B4 - - -  | . . G4 -  E4 - D4 -
        Fmaj7 | C5 - - B4  A4 - - E4 | C4 - - -  - - - -
        G     | G4 - - -   - - A4 B4 | . . D4 -  B3 - D4 -
        Am7   | C5 - A4 -  E5 - - D5 | E4 - - -  A4 - - -
        Em7   | B4 - - -   G4 - - -  | E4 - - -  - - - -
        Dm7   | A4 - - C5  D5 - - C5 | F4 - - -  - - - -
        Am    | A4 - - -   - - . .   | . . E4 -  G4 - E4 -)",
    R"(
        F   | A4 - - -   G4 - F4 - | C4 - - -  - - - -
        C   | E4 - - G4  - - C5 -  | C4 - - -  E4 - - -
        G   | B4 - - -   A4 - G4 - | D4 - - -  - - - -
        Am  | E5 - - -   - - . .   | . . C5 -  B4 - A4 -
        F   | F5 - - E5  - - C5 -  | A4 - - -  - - - -
        C   | D5 - - C5  - - G4 -  | E4 - - -  - - - -
        Em7 | B4 - - -   D5 - B4 - | G4 - - -  - - - -
        Am  | A4 - - -   - - . .   | . . E4 -  G4 - E4 -)",
    R"(
        F  | A4 - - C5  - - D5 - | F4 - - -  - - - -
        G  | B4 - - D5  - - E5 - | G4 - - -  - - - -
        Am | C5 - - E5  - - G5 - | A4 - - -  - - - -
        Am | E5 - - -   - - - -  | . . C5 -  B4 - A4 -
        F  | F5 - - E5  C5 - - - | A4 - - -  - - - -
        G  | D5 - - C5  B4 - - - | G4 - - -  - - - -
        C  | C5 - - B4  G4 - - - | E4 - - -  - - - -
        E  | G#4 - - -  B4 - - - | E4 - - -  - - - -)",
    R"(
        Fmaj7 | E4 - A4 -   B4 A4 - G4 | C4 - - -  - - - -
        G     | D5 - - -    B4 - D5 -  | G4 - - -  - - - -
        Am7   | C5 - B4 C5  A4 - - E4  | E4 - - -  C4 - - -
        Em7   | G4 - - -    - - B4 D5  | . . B3 -  E4 - G4 -
        F     | C5 - A4 -   F5 - - E5  | F4 - - -  A4 - - -
        G     | D5 - - -    B4 - G4 -  | G4 - - -  D4 - - -
        Em7   | B4 - - C5   B4 - G4 -  | E4 - - -  - - - -
        Am    | A4 - - -    - - . .    | . . E4 -  G4 - E4 -)"};

constexpr Tune OldCity = {
    R"(
        C   | E5 - - -  - F5 G5 - | G4 - - -  - - - -
        Am7 | C5 - - -  B4 - A4 - | E4 - - -  - - - -
        F   | A4 - - -  - G4 C5 - | F4 - - -  - - - -
        G   | D5 - - -  B4 - - -  | G4 - - -  - - - -
        C/E | E5 - - -  - F5 G5 - | C5 - - -  - - - -
        F   | A5 - - G5 - - F5 -  | C5 - - -  - - A4 -
        Dm7 | E5 - - -  D5 - C5 - | A4 - - -  F4 - - -
        G   | D5 - - -  - - . .   | . . G4 -  A4 - B4 -)",
    R"(
        Am7 | C5 - - -  E5 - - -  | A4 - - -  - - - -
        Em7 | D5 - - -  - C5 B4 - | G4 - - -  - - - -
        F   | A4 - - -  C5 - - -  | F4 - - -  - - - -
        C   | G4 - - -  - - . .   | . . E4 -  D4 - C4 -
        Dm7 | A4 - - -  F5 - - -  | F4 - - -  A4 - - -
        Em7 | E5 - - D5 - - B4 -  | G4 - - -  - - - -
        F   | C5 - - -  A4 - C5 - | F4 - - -  - - - -
        G   | D5 - - -  - - . .   | . . B4 -  A4 - G4 -)",
    R"(
        F   | A5 - - G5 F5 - - -  | C5 - - -  - - - -
        G   | G5 - - -  D5 - - -  | B4 - - -  - - - -
        Em7 | G5 - - E5 D5 - - -  | B4 - - -  - - G4 -
        Am7 | E5 - - -  C5 - - -  | A4 - - -  - - - -
        F   | F5 - - E5 D5 - - -  | A4 - - -  - - - -
        G7  | D5 - - -  F5 - - -  | B4 - - -  - - - -
        C   | E5 - - -  - D5 C5 - | G4 - - -  - - - -
        G/B | D5 - - -  - - . .   | . . G4 -  B4 - G4 -)",
    R"(
        Am7 | E5 - - D5  - - G5 -  | A4 - - -  - - - -
        F   | C5 - - -   - B4 A4 - | F4 - - -  - - - -
        C/E | G4 - - -   A4 - C5 - | E4 - - -  - - - -
        G   | B4 - - -   D5 - - -  | G4 - - -  - - - -
        Am7 | E5 - - -   - F5 G5 - | C5 - - -  - - - -
        F   | A5 - - G5  - - F5 -  | C5 - - -  - - A4 -
        G   | E5 - - -   D5 - B4 - | G4 - - -  F4 - - -
        C   | C5 - - -   - - . .   | E4 - - -  G4 - - -)"};

// How two bars are accompanied, in eighths. A digit plucks one of the chord's four notes, "v" strums it down
// and "^" up.
constexpr const char* Strum = "v.v^.^v^ v.v^.^vv";
// A pattern is eight characters, a blank and eight more. The blank counts as a place: PlayPhrase
// starts odd bars at character 9, so both halves must keep their length.
constexpr const char* SoftStrum = "v...v.^. v..^v.^.";
// The digits go straight into Chord::Notes, so they must be from 0, the lowest note, to 3, the
// highest.
constexpr const char* Picking = "02132132 02312132";
constexpr const char* SlowPicking = "0.2.3.2. 0.2.1.3.";
constexpr const char* Rolling = "01232123 01232321";

// The table below names its fields, and C++ wants them in the order in which they are declared
// here. What a piece leaves out keeps the default, which for the pad, the drums, the shaker and
// the sea means silence.
struct Piece {
    // Band also makes its random seed from the name, so a new name changes the small shifts in
    // time and strength as well.
    const char* Name;
    const Tune* Melodies;
    // An eighth is half a beat and lasts 30 / Tempo seconds, so the tempo must not be zero. At 80
    // that is 0.375 s, and a phrase of 64 eighths lasts 24 s.
    int Tempo;  // beats a minute
    // The phrases, each with the leads that play its melody, 1 or 2 or both, and "+" for the second voice.
    const char* Form;
    // Lead 1 is at index 0 and lead 2 at index 1, and so are their octaves. In "B12+" both play
    // the same melody, and the second voice joins in.
    const char* Leads[2];
    // Whole octaves added to the written notes of a lead, at 12 semitones each. The second voice
    // is played as written.
    int Octaves[2];
    const char* Second;
    const char* Companion;
    // PlayPhrase uses a bool as the index, so the pattern for phrases without a lead must come
    // first.
    const char* Patterns[2];  // without and with a melody
    float Pad = 0;
    // Besides setting the loudness of the drums, a value above zero makes the bass go to the fifth
    // in the middle of each bar.
    float Drums = 0;
    const char* Shaker = "shaker";
    float ShakerGain = 0;
    bool Sea = false;
};

// Music hands out functions that refer to these entries, and Band keeps a reference too. They stay
// valid because the table lives as long as the program.
const Piece Pieces[] = {
    {.Name = "QV_Music_SplashScreen",
     .Melodies = &Harbour,
     .Tempo = 80,
     .Form = "A1 B2+",
     .Leads = {"flute", "musicbox"},
     .Octaves = {0, 1},
     .Second = "fiddle",
     .Companion = "harp",
     .Patterns = {Picking, Picking},
     .Pad = 0.5f,
     .Sea = true},
    {.Name = "QV_Music_Location_01_1",
     .Melodies = &Harbour,
     .Tempo = 96,
     .Form = "A+ A1 B1+ C2 D2+ C1+ B12+",
     .Leads = {"marimba", "flute"},
     .Octaves = {1, 0},
     .Second = "concertina",
     .Companion = "ukulele",
     .Patterns = {Picking, Strum},
     .Pad = 0.25f,
     .Drums = 1,
     .ShakerGain = 1},
    {.Name = "QV_Music_Location_01_2",
     .Melodies = &Hammock,
     .Tempo = 84,
     .Form = "A+ A1 B1+ C2 D2+ B12+",
     .Leads = {"flute", "kalimba"},
     .Octaves = {0, 1},
     .Second = "fiddle",
     .Companion = "ukulele",
     .Patterns = {SlowPicking, Picking},
     .Pad = 0.4f,
     .Drums = 0.9f,
     .Shaker = "brush",
     .ShakerGain = 0.9f},
    {.Name = "QV_Music_Location_01_3",
     .Melodies = &MarketDay,
     .Tempo = 104,
     .Form = "A+ A1 B1+ C2 D2+ C1+ B12+",
     .Leads = {"musicbox", "marimba"},
     .Octaves = {0, 0},
     .Second = "concertina",
     .Companion = "ukulele",
     .Patterns = {SoftStrum, Strum},
     .Pad = 0.25f,
     .Drums = 1,
     .ShakerGain = 1},
    {.Name = "QV_Music_Location_02",
     .Melodies = &GlowWorms,
     .Tempo = 74,
     .Form = "A+ A1 B1+ C2 D2+ B12+",
     .Leads = {"musicbox", "flute"},
     .Octaves = {0, 0},
     .Second = "fiddle",
     .Companion = "harp",
     .Patterns = {SlowPicking, Rolling},
     .Pad = 0.5f,
     .Shaker = "brush",
     .ShakerGain = 0.8f},
    {.Name = "QV_Music_Location_03",
     .Melodies = &SaltMist,
     .Tempo = 80,
     .Form = "A+ A1 B1+ C2 D2+ C12+",
     .Leads = {"kalimba", "flute"},
     .Octaves = {0, 0},
     .Second = "fiddle",
     .Companion = "harp",
     .Patterns = {SlowPicking, Picking},
     .Pad = 0.45f,
     .Drums = 0.9f,
     .Shaker = "brush",
     .ShakerGain = 0.9f},
    {.Name = "QV_Music_Location_04",
     .Melodies = &OldCity,
     .Tempo = 68,
     .Form = "A+ A1 B1+ C2 D12+",
     .Leads = {"bell", "flute"},
     .Octaves = {0, 0},
     .Second = "fiddle",
     .Companion = "harp",
     .Patterns = {SlowPicking, Rolling},
     .Pad = 0.65f,
     .Shaker = "brush",
     .ShakerGain = 0.7f},
};

// The bass is kept apart from the four notes, because a name such as "C/E" gives it a note other
// than the root, and it has a range of its own.
struct Chord {
    int Bass;                // as a note
    std::vector<int> Notes;  // four, from low to high
};

// Takes a name apart into root, kind and an optional bass after a slash, then collects the four
// lowest notes of the chord from G3 upwards. "C" gives G3 C4 E4 G4 with the bass on C3; "Fmaj7"
// gives A3 C4 E4 A4 with the bass on F2. A kind that is not in the table throws.
Chord ReadChord(const std::string& name) {
    // In "maj7" the root would sound right beside the seventh, so it is left to the bass.
    constexpr std::pair<std::string_view, std::array<int, 4>> Kinds[] = {
        {"", {0, 4, 7, 12}},      {"m", {0, 3, 7, 12}},  {"6", {0, 4, 7, 9}},    {"7", {0, 4, 7, 10}},
        {"maj7", {4, 7, 11, 16}}, {"m7", {0, 3, 7, 10}}, {"add9", {0, 2, 4, 7}},
    };
    const size_t slash = name.find('/');
    // The root takes two letters if a flat or a sharp follows, otherwise one. The size is checked
    // first, as a name may be a single letter.
    const size_t letters = name.size() > 1 && (name[1] == 'b' || name[1] == '#') ? 2 : 1;
    const int root = Note(name.substr(0, letters) + "2");
    // Without a slash the length is npos, which takes the rest of the name. With one, the kind
    // ends before it: in "C/E" its length is 1 - 1 = 0, and the empty kind is the major chord.
    const std::string kind = name.substr(letters, slash == std::string::npos ? slash : slash - letters);
    const auto found =
        std::ranges::find(Kinds, kind, &std::pair<std::string_view, std::array<int, 4>>::first);
    if (found == std::end(Kinds)) throw std::runtime_error("no chord: " + name);

    Chord chord;
    chord.Bass = slash == std::string::npos ? root : Note(name.substr(slash + 1) + "2");
    // This keeps the bass between E2 and the D# above it: C2 becomes C3 and D2 becomes D3, while
    // E2 and F2 stay. PlayBass counts on this range when it looks for the fifth.
    if (chord.Bass < Note("E2")) chord.Bass += 12;
    // All chords are played on the same part of the strings, so that few fingers move.
    for (int note = Note("G3"); chord.Notes.size() < 4; ++note)
        for (const int step : found->second)
            if ((note - root - step) % 12 == 0) {
                // A note belongs to the chord if it is whole octaves away from one of the steps.
                // Kinds with three different notes get one of them again an octave higher to make
                // four. Since the search goes upwards, the notes end up sorted, as the plucking
                // and strumming patterns expect.
                chord.Notes.push_back(note);
                // Steps 0 and 12, or 4 and 16, fit the same note. Without the break it would be
                // added twice and take the place of another.
                break;
            }
    return chord;
}

// Splits at white space, so several blanks in a row count as one. The empty braces make the
// iterator that marks the end of the stream.
std::vector<std::string> Words(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// One phrase, ready to play. Entry i of a voice is eighth i % 8 of bar i / 8, and that bar has
// chord i / 8.
struct Phrase {
    std::vector<Chord> Chords;
    // Both have 64 entries, with the "-" and "." still in them; PlayVoice gives them their
    // meaning.
    std::vector<std::string> Melody, Second;
};

// Reads bar after bar: the chord, then for both voices a "|" and eight words. Band relies on the
// eight chords and 64 eighths checked here and does not count again.
Phrase ReadPhrase(const char* text) {
    Phrase phrase;
    std::istringstream words(text);
    std::string word, bar;
    while (words >> word) {
        phrase.Chords.push_back(ReadChord(word));
        for (auto* voice : {&phrase.Melody, &phrase.Second}) {
            // If the text ends early, this read fails and leaves the old "|" in place. The check
            // below then passes, and the count at the end finds the gap.
            words >> bar;
            for (int i = 0; i < 8 && words >> word; ++i)
                voice->push_back(word);
            // The message shows the word that stood where "|" should be. If the melody has nine
            // eighths, that is the ninth; if it has seven, the "|" after it was taken as the
            // eighth, and the first note of the second voice is shown.
            if (bar != "|") throw std::runtime_error("a bar has eight eighths, not as before " + bar);
        }
    }
    // The second voice is read last in each bar, so if it has 64 entries, the melody has them too.
    if (phrase.Chords.size() != 8 || phrase.Second.size() != 64)
        throw std::runtime_error("a phrase has eight bars");
    return phrase;
}

// Plays one piece, phrase by phrase.
class Band {
public:
    // The length of the sound is worked out from the form and the length of an eighth, so those
    // two members must be declared before it. With two phrases at tempo 80 it is 2 * 64 * 0.375 =
    // 48 s.
    explicit Band(const Piece& piece)
        : _piece(piece),
          _eighth(30. / piece.Tempo),
          _form(Words(piece.Form)),
          _random(builder::Hash(piece.Name)),
          _sound(double(_form.size()) * 64 * _eighth, true) {}

    // Mixes the phrases into one sound, then adds the sea, the room and the final level, in that
    // order. The sound is moved out at the end, so a Band can play once.
    Sound Play() {
        for (size_t i = 0; i < _form.size(); ++i) {
            const Tune& tune = *_piece.Melodies;
            const char* phrases[] = {tune.A, tune.B, tune.C, tune.D};
            // The letter picks the phrase, so it must be from A to D, and what follows it says who
            // plays. For "C2" the index is 2 and the players are "2". Phrase i starts 64 * i
            // eighths into the piece.
            PlayPhrase(ReadPhrase(phrases[_form[i][0] - 'A']), _form[i].substr(1), double(i) * 64 * _eighth);
        }
        // The surf comes before the room and the level, so both work on the sea and the band
        // together.
        if (_piece.Sea) {
            AddSurf(_sound, {450, 0.9f, 7, 0.3f, 0.125f}, _random);
            AddSurf(_sound, {4000, 1.1f, 7, 0.05f, 0.025f}, _random);
        }
        AddRoom(_sound, 0.6f, 0.07f);
        Level(_sound, -19, true);
        // A member is not moved by a plain return, so without std::move the whole sound would be
        // copied.
        return std::move(_sound);
    }

private:
    // Adds a note a little too early or too late: nobody plays like a clock.
    void Add(const char* instrument, int note, double at, double length, float strength, float gain,
             float pan) {
        // The factor is at most 1, so a note may come out weaker than asked for but not stronger.
        const Tone tone{Frequency(note), float(length), strength * _random.Float(0.88f, 1)};
        // The shift is up to 5 ms either way. The first notes of a piece are due at 0 and could
        // fall before its start, hence the limit.
        at = std::max(0., at + _random.Float(-0.005f, 0.005f));
        // The instrument draws from the same random numbers as the lines above. Adding, leaving
        // out or reordering notes therefore changes the small variations in what is played
        // afterwards.
        _sound.Add(FindInstrument(instrument)(tone, _random), at, gain, pan);
    }

    // The accompaniment is played bar by bar, but the voices come after it as a whole, so that
    // their notes can be held across a bar line.
    void PlayPhrase(const Phrase& phrase, const std::string& who, double start) {
        // "A+" has neither digit: the second voice is alone with the accompaniment, without shaker
        // or drums, which makes it an introduction.
        const bool first = who.find('1') != who.npos, second = who.find('2') != who.npos;
        const bool melody = first || second;
        for (size_t bar = 0; bar < 8; ++bar) {
            const Chord& chord = phrase.Chords[bar];
            const double at = start + double(bar) * 8 * _eighth;
            // The product is 0 in even bars and 9 in odd ones, which skips the first half of the
            // pattern and the blank. Without a melody the companion plays 1.3 times as loud, as it
            // has to carry more.
            Accompany(chord, _piece.Patterns[melody] + bar % 2 * 9, melody ? 1 : 1.3f, at);
            PlayBass(chord, at);
            // The pad holds the chord for the whole bar. The remainder of the note number by 3
            // puts its notes at -0.6, 0 or 0.6, which spreads them out.
            if (_piece.Pad > 0)
                for (const int note : chord.Notes)
                    Add("pad", note, at, 8 * _eighth, 1, 0.07f * _piece.Pad, float(note % 3 - 1) * 0.6f);
            if (_piece.ShakerGain > 0 && melody) PlayShaker(at);
            if (_piece.Drums > 0 && melody) PlayDrums(at, bar);
        }
        // Two leads on the same melody get about 0.3 divided by the square root of 2 each, so
        // together they have about the power of one: 2 * 0.21 * 0.21 is 0.088, and 0.3 * 0.3 is
        // 0.09.
        const float gain = first && second ? 0.21f : 0.3f;
        // The leads sit on opposite sides of the middle, so they can be told apart when both play.
        if (first) PlayVoice(phrase.Melody, _piece.Leads[0], _piece.Octaves[0], gain, 0.2f, start);
        if (second) PlayVoice(phrase.Melody, _piece.Leads[1], _piece.Octaves[1], gain, -0.2f, start);
        if (who.find('+') != who.npos)
            PlayVoice(phrase.Second, _piece.Second, 0, melody ? 0.12f : 0.15f, 0.4f, start);
    }

    // Plays one bar; the pattern must already point to its first character, and eight are read
    // from there.
    void Accompany(const Chord& chord, const char* pattern, float gain, double start) {
        for (int i = 0; i < 8; ++i) {
            const double at = start + i * _eighth;
            // The first eighth is the strongest, the other even ones are weaker, and those between
            // the beats are the weakest.
            const float strength = i == 0 ? 0.75f : i % 2 == 0 ? 0.6f : 0.45f;
            if (std::isdigit(pattern[i])) {
                const int string = pattern[i] - '0';
                // The strings lie side by side, from -0.35 for the lowest to -0.05 for the
                // highest.
                Add(_piece.Companion, chord.Notes[size_t(string)], at, _eighth, strength, 0.24f * gain,
                    -0.35f + 0.1f * float(string));
            } else if (pattern[i] != '.') {
                // A strum touches the strings 14 ms apart, so the last one sounds 42 ms after the
                // first. Four strings sound together, so each gets 0.13 instead of the 0.24 of a
                // plucked one.
                for (int k = 0; k < 4; ++k) {
                    // Down goes from low to high and up the other way. Whatever is not a digit,
                    // "." or "v" counts as up, even a blank, so a wrong offset into the pattern
                    // would be heard as a strum.
                    const int string = pattern[i] == 'v' ? k : 3 - k;
                    Add(_piece.Companion, chord.Notes[size_t(string)], at + 0.014 * k, _eighth, strength,
                        0.13f * gain, -0.3f);
                }
            }
        }
    }

    // Two notes a bar, at the start and in the middle. The first ends half an eighth before the
    // second begins.
    void PlayBass(const Chord& chord, double at) {
        Add("bass", chord.Bass, at, 3.5 * _eighth, 0.8f, 0.3f, 0);
        // The fifth is taken above if that is no higher than E3, otherwise an octave lower, which
        // is 5 below the bass. A2 goes up to E3, but C3 would reach G3 and so goes down to G2. The
        // bass thus stays between E2 and E3.
        const int fifth = chord.Bass + (chord.Bass + 7 <= Note("E3") ? 7 : -5);
        Add("bass", _piece.Drums > 0 ? fifth : chord.Bass, at + 4 * _eighth, 3 * _eighth, 0.6f, 0.25f, 0);
    }

    void PlayShaker(double start) {
        for (int i = 0; i < 8; ++i) {
            // Eighths 2 and 6, the second and fourth beat, are the loudest. The other beats get
            // 0.5 and the eighths between them 0.3.
            const float accent = i % 4 == 2 ? 0.9f : i % 2 == 0 ? 0.5f : 0.3f;
            Add(_piece.Shaker, Note("C8"), start + i * _eighth, _eighth, accent, 0.07f * _piece.ShakerGain,
                0.4f);
        }
    }

    // Two strokes a bar, the second on the eighth after the third beat, which pushes the rhythm
    // forward.
    void PlayDrums(double start, size_t bar) {
        Add("drum", Note("C3"), start, 0, 0.6f, 0.22f * _piece.Drums, 0.1f);
        Add("drum", Note("C3"), start + 5 * _eighth, 0, 0.4f, 0.2f * _piece.Drums, 0.1f);
        // The fourth and the eighth bar end with three knocks on eighths 5, 6 and 7, two on C5 and
        // one on G4, to lead into what comes next.
        if (bar % 4 == 3)
            for (int i = 5; i < 8; ++i)
                Add("wood", Note(i == 7 ? "G4" : "C5"), start + i * _eighth, 0, 0.4f, 0.1f * _piece.Drums,
                    -0.5f);
    }

    // Plays one voice through the whole phrase. A hold at the very start would be silent, as notes
    // do not reach over from the phrase before.
    void PlayVoice(const std::vector<std::string>& notes, const char* instrument, int octave, float gain,
                   float pan, double start) {
        for (size_t i = 0; i < notes.size(); ++i) {
            // A hold was already counted in the note before it, and a rest is just time that
            // passes without a note.
            if (notes[i] == "-" || notes[i] == ".") continue;
            size_t length = 1;
            // The count goes on across bar lines but stops at the end of the phrase, a rest or a
            // new note.
            while (i + length < notes.size() && notes[i + length] == "-")
                ++length;
            const float strength = i % 8 == 0 ? 0.85f : i % 2 == 0 ? 0.75f : 0.6f;
            // A note sounds for 95 percent of its time, so that a repeated one can be heard as
            // new. A D5 held for two eighths at tempo 80 lasts 2 * 0.375 * 0.95, about 0.71 s.
            Add(instrument, Note(notes[i]) + 12 * octave, start + double(i) * _eighth,
                double(length) * _eighth * 0.95, strength, gain, pan);
        }
    }

    // A reference, so the piece must outlive the band.
    const Piece& _piece;
    double _eighth;  // in seconds
    // One word for each phrase, such as "B1+", in the order of playing.
    std::vector<std::string> _form;
    Random _random;
    Sound _sound;
};

}  // namespace

// Lists the pieces without playing them: the notes are read and mixed when a clip's function is
// called. Each call makes a new Band, since Play empties it, and so starts from the same seed
// again. The loop variable is a reference into the table, so the function refers to the entry
// itself and not to something that ends with the loop.
std::vector<Clip> Music() {
    std::vector<Clip> clips;
    for (const Piece& piece : Pieces)
        clips.push_back({piece.Name, [&piece] { return Band(piece).Play(); }, 0.08f, 120});
    return clips;
}

}  // namespace sounds
