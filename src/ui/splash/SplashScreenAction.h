#pragma once

#include <functional>

#include "core/actions/ActionBase.h"
#include "core/states/GameState.h"
#include "ui/WindowType.h"

namespace game {

// Shows a splash screen and lasts until that is gone. If there is no such window, `onShowed` is called all
// the same and the action ends, so that the game goes on.
class SplashScreenAction : public ActionBase {
public:
    using Callback = std::function<void()>;  // keeps alive whoever waits for the splash screen

    SplashScreenAction(WindowType splashName, Callback onShowed, Callback onHided)
        : _splashName(splashName), _onShowed(std::move(onShowed)), _onHided(std::move(onHided)) {}

    void Hide();

protected:
    bool Do() override;
    void Dispose() override;

private:
    void SplashShowed();
    void SplashFailed();
    void OnSplashHided();

    WindowType _splashName;
    Callback _onShowed;
    Callback _onHided;
    Subscriptions _untilShowed;
    Subscriptions _untilHided;  // since Hide was called, which may be before the splash has shown
};

// Hides the splash screen when the game has reached a state.
class StateBasedSplashScreenAction : public SplashScreenAction {
public:
    StateBasedSplashScreenAction(WindowType splashName, GameState completeState, Callback onShowed,
                                 Callback onHided = nullptr)
        : SplashScreenAction(splashName, std::move(onShowed), std::move(onHided)),
          _completeState(completeState) {}

protected:
    bool Do() override;
    void Dispose() override;

private:
    void StateChanged(GameState state) {
        if (state == _completeState) Hide();
    }

    GameState _completeState;
};

}  // namespace game
