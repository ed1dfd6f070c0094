#include "windows/Windows.h"

#include "ui/splash/RenovationSplashWindow.h"
#include "ui/windows/AutoWindows.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/RegisterWindow.h"
#include "windows/rewards/WindowLevelUp.h"

namespace game {
namespace {

// For windows that say all in their template.
class BaseWindow : public WindowMediator<BaseWindowView> {};

}  // namespace

void RegisterWindows() {
    RegisterWindow<BaseWindow>();
    RegisterWindow<RenovationSplashWindowMediator>();

    RegisterBankWindows();
    RegisterInfoWindows();
    RegisterLocationWindows();
    RegisterRewardWindows();
    RegisterSystemWindows();
}

void AddAutoWindows(AutoWindowsHandler& autoWindows) {
    autoWindows.Add(LevelUpAutoWindowTrigger());
}

}  // namespace game
