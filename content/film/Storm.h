#pragma once

#include "content/film/Stage.h"

namespace film {

// The film's first scene: Tidewick in his boat, and the night in which the lighthouse went out.
void PlayStorm(Stage& stage, float end);

}  // namespace film
