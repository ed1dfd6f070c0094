#pragma once

#include <functional>

#include "core/actions/ActionBase.h"
#include "core/states/GameState.h"
#include "ui/WindowType.h"

namespace game {

// Shows a splash screen and lasts until it is gone. Where there is none, it is as if it had shown and were
// not to be hidden any more, so that what needs it goes on.
class SplashScreenAction : public ActionBase {
public:
    using Callback = std::function<void()>;  // keeps alive who waits for it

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
    Subscriptions _untilHided;  // from when it is to hide, which may be before it has shown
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
