#pragma once

namespace engine {

// Registers the components of this folder for templates, and lets the pointer find what stands in the world.
void SetUpWorld();

}  // namespace engine
