#pragma once

namespace game {

class AutoWindowsHandler;

// The windows that open by themselves.
void AddAutoWindows(AutoWindowsHandler& autoWindows);

}  // namespace game
