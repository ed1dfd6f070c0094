#pragma once

namespace engine {

// Draws the frame.
class Renderer {};

}  // namespace engine
