#pragma once

namespace engine {

// Registers the components of this folder for templates, and lays out the canvases in every frame.
void SetUpUi();

}  // namespace engine
