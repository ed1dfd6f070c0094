#pragma once

#include "content/film/Stage.h"

namespace film {

// The film's second scene: the island lies in ruins, and friends come to build it up again from `help` on.
SceneObject& PlayRebuild(Stage& stage, float morning, float help, float end);

}  // namespace film
