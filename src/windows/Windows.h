#pragma once

namespace game {

class AutoWindowsHandler;

// Makes the views of all windows known to the templates. Each folder lists its own windows in a file that is
// named after it; a new folder gets a line here and in Windows.cpp.
void RegisterWindows();

void RegisterBankWindows();
void RegisterInfoWindows();
void RegisterLocationWindows();
void RegisterRewardWindows();
void RegisterSystemWindows();

// The windows that open by themselves.
void AddAutoWindows(AutoWindowsHandler& autoWindows);

}  // namespace game
