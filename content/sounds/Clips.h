#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/sounds/synth/Sound.h"

namespace sounds {

// One sound file of the game, under "Sound/".
struct Clip {
    std::string Name;
    std::function<Sound()> Make;
    float Quality;   // of the file
    double Seconds;  // about, for the order of the work
};

// The clips of a source file. When the file changes, its clips are made again.
struct Group {
    std::string File;
    std::vector<Clip> (*Clips)();
};

std::vector<Clip> Effects();
std::vector<Clip> Ambience();
std::vector<Clip> Music();

inline const Group Groups[] = {{"Effects.cpp", Effects}, {"Ambience.cpp", Ambience}, {"Music.cpp", Music}};

}  // namespace sounds
