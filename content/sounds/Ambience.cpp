// What is heard behind everything: the sea, the wind and who lives there. All of it goes round without a
// seam, and quietly enough to be forgotten.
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

// Somebody who is heard now and then, at a place of his own each time.
struct Visitor {
    const char* Instrument;
    // AddVisitor picks one of the four places, so a row has to fill them all. A note that stands
    // here more than once comes more often: the cricket of the evening harbour has C8 three times
    // out of four.
    const char* Notes[4];  // one of them each time
    int Times;
    float Length;
    float Level;
    int Calls = 1;  // one after another
};

// Splits the loop into as many equal stretches as there are visits and starts one visit in each,
// between a tenth and nine tenths of the way through, so that the visits are irregular but spread
// out. The gull of the harbour by day comes 4 times in 32 seconds: its second visit, with i = 1,
// begins between 8.8 and 15.2 seconds.
void AddVisitor(Sound& sound, const Visitor& visitor, Random& random) {
    const Instrument& instrument = FindInstrument(visitor.Instrument);
    const double seconds = double(sound.Size()) / Rate;
    for (int i = 0; i < visitor.Times; ++i) {
        double at = seconds * (i + random.Float(0.1f, 0.9f)) / visitor.Times;
        // Drawn once for the whole visit, as the note below is, so that its calls come from one
        // place. From call to call only the pitch, by up to 3 percent, and the strength differ.
        const float pan = random.Float(-0.8f, 0.8f), distance = random.Float(0.4f, 1);
        const float frequency = Frequency(Note(visitor.Notes[random.Int(0, 4)]));
        for (int call = 0; call < visitor.Calls; ++call) {
            const Tone tone{frequency * random.Float(0.97f, 1.03f), visitor.Length, random.Float(0.7f, 1)};
            sound.Add(instrument(tone, random), at, visitor.Level * distance, pan);
            // The next call begins 1.1 to 1.5 lengths after this one. For a gull of 0.32 seconds
            // that is 0.352 to 0.48 seconds later.
            at += visitor.Length * random.Float(1.1f, 1.5f);
        }
    }
}

struct Place {
    const char* Name;
    double Seconds;
    double Loudness;
    float Room;
    std::vector<Surf> Surfs;
    std::vector<Visitor> Visitors;
};

const Place Places[] = {
    // the harbour by day
    {.Name = "QV_Sound_Ambient_Location_01_1",
     .Seconds = 32,
     .Loudness = -32,
     .Room = 0.03f,
     .Surfs = {{420, 0.9f, 4, 0.25f, 1},
               {1900, 0.9f, 4, 0.05f, 0.35f},
               {180, 0.7f, 3, 0.6f, 0.7f},
               {4500, 1.1f, 4, 0.05f, 0.1f}},
     .Visitors = {{"gull", {"E6", "D6", "G6", "E6"}, 4, 0.32f, 0.3f, 3},
                  {"wood", {"C4", "D4", "E4", "C4"}, 5, 0.3f, 0.15f}}},
    // the harbour in the evening
    {.Name = "QV_Sound_Ambient_Location_01_2",
     .Seconds = 32,
     .Loudness = -33,
     .Room = 0.03f,
     .Surfs = {{360, 0.9f, 4, 0.3f, 1}, {1500, 0.9f, 4, 0.05f, 0.2f}, {4000, 1.1f, 4, 0.05f, 0.08f}},
     .Visitors = {{"cricket", {"C8", "B7", "C8", "C8"}, 9, 0.7f, 0.06f},
                  {"bell", {"C4", "G4", "C4", "G4"}, 2, 1, 0.09f}}},
    // meadows with glow-worms
    {.Name = "QV_Sound_Ambient_Location_02",
     .Seconds = 32,
     .Loudness = -33,
     .Room = 0.05f,
     .Surfs = {{700, 0.8f, 3, 0.4f, 0.6f}, {250, 0.8f, 2, 0.5f, 0.6f}, {4200, 0.8f, 5, 0.2f, 0.08f}},
     .Visitors = {{"cricket", {"C8", "A7", "B7", "C8"}, 12, 0.8f, 0.09f},
                  {"kalimba", {"C6", "G5", "E6", "A5"}, 5, 0.5f, 0.25f}}},
    // a moor in the wind
    {.Name = "QV_Sound_Ambient_Location_03",
     .Seconds = 32,
     .Loudness = -33,
     .Room = 0.06f,
     .Surfs = {{330, 0.3f, 3, 0.3f, 1.4f},
               {620, 0.2f, 2, 0.1f, 1},
               {160, 0.7f, 1, 0.7f, 0.6f},
               {3600, 0.8f, 4, 0.1f, 0.12f}},
     .Visitors = {{"bubble", {"C4", "E4", "G4", "A4"}, 12, 0.2f, 0.36f, 2},
                  {"cricket", {"G6", "A6", "G6", "E6"}, 4, 0.5f, 0.06f}}},
    // a sunken city
    {.Name = "QV_Sound_Ambient_Location_04",
     .Seconds = 32,
     .Loudness = -33,
     .Room = 0.1f,
     .Surfs = {{150, 0.6f, 2, 0.6f, 1.2f}, {420, 0.4f, 3, 0.2f, 0.6f}, {3000, 0.9f, 3, 0.2f, 0.07f}},
     .Visitors = {{"bubbles", {"C5", "E5", "G4", "A4"}, 7, 1.4f, 0.36f},
                  {"bell", {"C4", "E4", "G4", "A4"}, 3, 1, 0.06f}}},
    // on board
    {.Name = "QV_Sound_Ambient_Map",
     .Seconds = 24,
     .Loudness = -33,
     .Room = 0.03f,
     .Surfs = {{480, 0.9f, 5, 0.3f, 1}, {200, 0.6f, 2, 0.6f, 0.8f}, {4200, 1.1f, 5, 0.1f, 0.09f}},
     .Visitors = {{"wood", {"C3", "D3", "E3", "C3"}, 6, 0.4f, 0.3f, 2},
                  {"gull", {"D6", "E6", "G6", "D6"}, 2, 0.3f, 0.2f, 2}}},
    // something that glows and hums
    {.Name = "QV_Sound_Ambisonic_Object",
     .Seconds = 16,
     .Loudness = -30,
     .Room = 0.1f,
     .Surfs = {{520, 0.1f, 2, 0.4f, 0.4f}},
     .Visitors = {{"musicbox", {"C6", "E6", "G5", "A5"}, 16, 0.4f, 0.24f},
                  {"pad", {"C4", "G4", "C5", "G4"}, 4, 3.5f, 0.45f}}},
};

Sound Make(const Place& place) {
    // The seed comes from the name alone, so a clip does not depend on which others are made, or
    // when. Surfs and visitors draw from this one sequence in turn: a change to one row can alter
    // what the rows after it draw.
    Random random(builder::Hash(place.Name));
    // Made as a loop, since a tone may outlast the end: the last pad of the 16 second place can
    // begin at 15.6 seconds and is 3.5 seconds long.
    Sound sound(place.Seconds, true);
    for (const Surf& surf : place.Surfs)
        AddSurf(sound, surf, random);
    for (const Visitor& visitor : place.Visitors)
        AddVisitor(sound, visitor, random);
    AddRoom(sound, 0.8f, place.Room);
    Level(sound, place.Loudness, true);
    return sound;
}

}  // namespace

std::vector<Clip> Ambience() {
    std::vector<Clip> clips;
    // Nothing is made yet; each clip only keeps a reference to its row. That holds after the
    // return because the table is static, which a local copy of it would not be.
    for (const Place& place : Places)
        clips.push_back({place.Name, [&place] { return Make(place); }, 0.0f, place.Seconds});
    return clips;
}

}  // namespace sounds
