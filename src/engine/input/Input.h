#pragma once

#include "engine/input/RawInput.h"

namespace engine {

// Touches, mouse and keys, and the pointer events that they become.
class Input : public RawInput {};

}  // namespace engine
