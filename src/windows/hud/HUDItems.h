#pragma once

namespace game {

// Makes the items of the HUD known to the templates.
void RegisterHUDItems();

}  // namespace game
