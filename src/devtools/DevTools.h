#pragma once

namespace game {

// Makes the developers' tools known to the templates: the console, the overlays and the cheats.
void RegisterDevTools();

}  // namespace game
