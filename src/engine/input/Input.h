#pragma once

namespace engine {

// Touches, mouse and keys, and the pointer events that they become.
class Input {};

}  // namespace engine
