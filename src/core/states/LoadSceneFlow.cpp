/*
 * Replaces the scene recorded as loaded by another one, in two actions. ScenesManager ties them
 * together: unloading reads the recorded scene and loading overwrites it, so the unloading has to
 * come first. Both return false when an engine callback will complete them later.
 */
#include "core/states/LoadSceneFlow.h"

#include "core/log/Log.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scenes.h"

namespace game {

static const Records<Scenes> records;

bool LoadSceneFlow::Do() {
    AddAction(std::make_shared<CurrentSceneUnloadingAction>());
    AddAction(std::make_shared<SceneLoadingAction>(_scene));
    return true;
}

void LoadSceneFlow::SuccessCompleteHandler() {
    Engine::Assets().ReleaseUnused();
}

bool CurrentSceneUnloadingAction::Do() {
    const Scenes scene = ScenesManager().CurrentScene();
    const std::string name(NameOf(scene));
    // The splash scene is never recorded. After Renovation and then the splash, Renovation is
    // still the recorded scene but no longer loaded, so there is nothing to unload.
    if (scene == Scenes::Startup || !Engine::Scenes().IsLoaded(name)) return true;
    Engine::Scenes().Unload(name, whileAlive(this, [this](bool) { Complete(); }));
    return false;
}

bool SceneLoadingAction::Do() {
    ScenesManager().SetLoadedScene(_scene);
    const std::string name(NameOf(_scene));
    // The engine has written to the console when there is no such scene.
    Engine::Scenes().Load(
        name, LoadMode::Additive, whileAlive(this, [this, name](bool loaded) {
            if (loaded)
                MVC::Log::Info(Channel::Info, "[SceneNavigator][NextSceneLoading] Scene loaded: {0}", name);
            // Also after a failed load, or the action would never complete.
            Complete();
        }));
    return false;
}

}  // namespace game
