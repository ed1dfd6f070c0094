/*
 * Hands the triggers for the level-up and failed-save windows to the handler that collects such
 * triggers.
 */
#include "windows/Windows.h"

#include "ui/windows/AutoWindows.h"
#include "windows/info/WindowAttention.h"
#include "windows/rewards/WindowLevelUp.h"

namespace game {

void AddAutoWindows(AutoWindowsHandler& autoWindows) {
    autoWindows.Add(LevelUpAutoWindowTrigger());
    autoWindows.Add(SaveFailedAutoWindowTrigger());
}

}  // namespace game
