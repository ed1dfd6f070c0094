#include "ui/splash/SplashScreenAction.h"

#include "core/states/GameStateManager.h"
#include "ui/splash/SplashScreenManager.h"

namespace game {

bool SplashScreenAction::Do() {
    _subscriptions.Add(SplashScreenManager().SPLASH_FAILED(), on<&SplashScreenAction::SplashFailed>(this));
    _subscriptions.Add(SplashScreenManager().SPLASH_SHOWED(), on<&SplashScreenAction::SplashShowed>(this));
    SplashScreenManager().ShowSplash(_splashName);
    return false;
}

void SplashScreenAction::SplashShowed() {
    _subscriptions.Clear();
    if (_onShowed) _onShowed();
}

void SplashScreenAction::SplashFailed() {
    SplashShowed();
    Complete();
}

void SplashScreenAction::Hide() {
    _subscriptions.Add(SplashScreenManager().SPLASH_HIDED(), on<&SplashScreenAction::OnSplashHided>(this));
    SplashScreenManager().HideSplash();
}

void SplashScreenAction::OnSplashHided() {
    _subscriptions.Clear();
    if (_onHided) _onHided();
    Complete();
}

bool StateBasedSplashScreenAction::Do() {
    GameStateManager().STATE_CHANGED().Add(on<&StateBasedSplashScreenAction::StateChanged>(this));
    return SplashScreenAction::Do();
}

void StateBasedSplashScreenAction::Dispose() {
    SplashScreenAction::Dispose();
    GameStateManager().STATE_CHANGED().Remove(on<&StateBasedSplashScreenAction::StateChanged>(this));
}

}  // namespace game
