/*
 * Turns the splash manager's signals into an action with two callbacks. Do subscribes and asks for
 * the splash; Hide asks for its end, and the action completes once that is reported. The
 * state-based variant calls Hide itself when the awaited state comes.
 */
#include "ui/splash/SplashScreenAction.h"

#include "core/states/GameStateManager.h"
#include "ui/splash/SplashScreenManager.h"

namespace game {

bool SplashScreenAction::Do() {
    // Subscribed before ShowSplash, which reports a missing window before it returns.
    _untilShowed.Add(SplashScreenManager().SPLASH_FAILED(), on<&SplashScreenAction::SplashFailed>(this));
    _untilShowed.Add(SplashScreenManager().SPLASH_SHOWED(), on<&SplashScreenAction::SplashShowed>(this));
    SplashScreenManager().ShowSplash(_splashName);
    return false;
}

void SplashScreenAction::SplashShowed() {
    _untilShowed.Clear();
    if (_onShowed) _onShowed();
}

void SplashScreenAction::SplashFailed() {
    SplashShowed();
    Complete();
}

void SplashScreenAction::Hide() {
    // Also subscribed first: with no active splash, HideSplash reports the end at once.
    _untilHided.Add(SplashScreenManager().SPLASH_HIDED(), on<&SplashScreenAction::OnSplashHided>(this));
    SplashScreenManager().HideSplash();
}

void SplashScreenAction::OnSplashHided() {
    _untilHided.Clear();
    if (_onHided) _onHided();
    Complete();
}

void SplashScreenAction::Dispose() {
    _untilShowed.Clear();
    _untilHided.Clear();
}

bool StateBasedSplashScreenAction::Do() {
    // Listening starts before the splash is asked for, so a state reached meanwhile is not missed.
    GameStateManager().STATE_CHANGED().Add(on<&StateBasedSplashScreenAction::StateChanged>(this));
    return SplashScreenAction::Do();
}

void StateBasedSplashScreenAction::Dispose() {
    SplashScreenAction::Dispose();
    GameStateManager().STATE_CHANGED().Remove(on<&StateBasedSplashScreenAction::StateChanged>(this));
}

}  // namespace game
