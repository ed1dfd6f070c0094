#pragma once

namespace game {

// Makes the views of all windows known to the templates. The table of windows is in Windows.cpp.
void RegisterWindows();

}  // namespace game
