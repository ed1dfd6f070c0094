#pragma once

namespace game {

// Makes all kinds of tooltips known to the templates.
void RegisterTooltips();

}  // namespace game
