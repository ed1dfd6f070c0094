#pragma once

#include <string_view>

#include "content/sounds/synth/Sound.h"

namespace sounds {

// The number of a note: C4 is 60, and each half tone counts one. Throws for what is no note.
int Note(std::string_view name);
float Frequency(double note);

// Plays a short score. It has a part for each instrument, parted by slashes:
//
//     marimba 90 C5 E5 G5+C6~400 / shaker 0 C7'30 @180 C7'50
//
// After the instrument stand notes and, before or between them, the time from one to the next in
// milliseconds. "C5+E5" sound together, "." is a rest, "~400" holds a note for 400 ms (else until the next
// one), "'30" plays it at 30 percent of its strength, and "@180" goes on at 180 ms.
void Play(Sound& sound, std::string_view score, engine::Random& random);

}  // namespace sounds
