#pragma once

#include "core/actions/ActionBase.h"
#include "core/states/ScenesManager.h"

namespace game {

// Puts a scene in the place of the one that the game has loaded last. The start scene stays beside it.
class LoadSceneFlow : public ActionBase {
public:
    LoadSceneFlow(Scenes scene, Delegate<void()> finalCallback) : ActionBase(finalCallback), _scene(scene) {}

protected:
    bool Do() override;
    void SuccessCompleteHandler() override;

private:
    Scenes _scene;
};

class CurrentSceneUnloadingAction : public ActionBase {
protected:
    bool Do() override;
};

class SceneLoadingAction : public ActionBase {
public:
    explicit SceneLoadingAction(Scenes scene) : _scene(scene) {}

protected:
    bool Do() override;

private:
    Scenes _scene;
};

}  // namespace game
