#pragma once

#include <span>

#include "content/film/Stage.h"

namespace film {

// A sound of the game that is heard within these seconds of the film, with a fade at both ends.
struct Cue {
    const char* Sound;
    float From, To;
    float Volume = 1;
    float Fade = 0.1f;
};

// The opening film: a storm ruins the island, friends come and build it up again. Its subtitles are in the
// template QV_UI_IntroPlayer, and their times must fit.
constexpr float IntroLength = 26;
void PlayIntro(Stage& stage);
std::span<const Cue> IntroSound();

}  // namespace film
