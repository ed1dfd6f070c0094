#pragma once

#include <map>

#include "core/managers/BaseManager.h"
#include "ui/WindowType.h"

namespace game {

class BaseWindowMediator;

// Covers the screen with a splash window while what lies behind it is built anew. Used through the splash
// actions.
class SplashScreenManager : public BaseManager {
public:
    Listeners<>& SPLASH_SHOWED() { return _onSplashShowed; }
    Listeners<>& SPLASH_HIDED() { return _onSplashHided; }
    Listeners<>& SPLASH_FAILED() { return _onSplashFailed; }  // there is no such window

    void ShowSplash(WindowType splashName);
    void HideSplash();

    // For the splash window, when it has appeared and disappeared.
    void SplashWindowShowed();
    void SplashWindowHided();

private:
    BaseWindowMediator* TryGet(WindowType splashName);

    Ref<BaseWindowMediator> _active;
    std::map<WindowType, Ref<BaseWindowMediator>> _pool;
    OneListener<> _onSplashShowed;
    OneListener<> _onSplashHided;
    OneListener<> _onSplashFailed;
};

}  // namespace game
