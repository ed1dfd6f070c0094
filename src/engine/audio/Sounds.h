#pragma once

namespace engine {

// Plays sounds and music.
class Sounds {};

}  // namespace engine
