#pragma once

namespace engine {

// Registers the components of this folder for templates.
void AddUiComponents();

}  // namespace engine
