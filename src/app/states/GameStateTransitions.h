#pragma once

#include "core/actions/ActionBase.h"

namespace game {

class LoadSceneFlow;

// The work of a change between two states of the game. By itself it does nothing, which suits a change that
// is not possible.
class BaseGameStateTransition : public ActionBase {
public:
    Listeners<>& SplashScreenHided() { return _splashScreenHided; }
    // The scene is ready for its location.
    Listeners<>& TransitionActionIsRequired() { return _transitionActionIsRequired; }

protected:
    // These do nothing when another change has taken this one's place.
    void SplashScreenHidedInvoke();
    void ActionIsRequiredInvoke();
    // Loads the location's scene, and then asks for the location.
    std::shared_ptr<LoadSceneFlow> LoadLocationScene();

private:
    OneListener<> _splashScreenHided;
    OneListener<> _transitionActionIsRequired;
};

// Loads the location's scene behind the launch screen.
class InitToStartupTransition : public BaseGameStateTransition {
    bool Do() override;
};

// From the start menu into the game, which is loaded already: the player has pressed "Play".
class StartupToRenovationTransition : public BaseGameStateTransition {
    bool Do() override;
};

// Loads the scene and the location again behind a splash screen.
class RenovationReloadTransition : public BaseGameStateTransition {
    bool Do() override;
};

// Ends all that is there and boots the game anew.
class RestartTransition : public BaseGameStateTransition {
protected:
    virtual void OnRestart();

private:
    bool Do() override;
    void Restart();
};

// A restart that forgets the player's progress. What was agreed to stays.
class ResetTransition : public RestartTransition {
    void OnRestart() override;
};

}  // namespace game
