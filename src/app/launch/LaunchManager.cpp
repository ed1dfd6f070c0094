/*
 * Finds the launch screen in the scene, prepares it and queues a LaunchFlow for it, whose final
 * callback informs the listeners of Complete.
 */
#include "app/launch/LaunchManager.h"

#include "app/launch/LaunchFlow.h"
#include "app/launch/LaunchViews.h"
#include "core/actions/ActionManager.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/scene/Scenes.h"

namespace game {

void LaunchManager::OnPostInitialize() {
    auto* view = Engine::Scenes().FindComponent<LaunchView>();
    // Without the view no flow is queued, so Complete never fires.
    if (!view) {
        MVC::Log::Error("LaunchCanvas doesn't exist!");
        return;
    }
    view->Initialize();
    ActionManager().AddAction(std::make_shared<LaunchFlow>(*view, on<&LaunchManager::OnFlowComplete>(this)));
}

}  // namespace game
