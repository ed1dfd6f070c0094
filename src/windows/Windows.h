#pragma once

namespace game {

class AutoWindowsHandler;

// Makes the views of all windows known to the templates. The table of windows is in Windows.cpp.
void RegisterWindows();

// The windows that open by themselves.
void AddAutoWindows(AutoWindowsHandler& autoWindows);

}  // namespace game
