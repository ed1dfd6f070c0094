#pragma once

namespace game {

// Makes the game's components known to the templates. Once, before the first scene is loaded.
void RegisterComponents();

}  // namespace game
