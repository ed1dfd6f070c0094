/*
 * Holds the one current set of managers in file-wide state and passes the application's events to
 * it. CreateContext builds and initializes the set, Dispose retires it, and isCreate guards the
 * forwarding calls, so an event before creation or after disposal is dropped. A retired set stays
 * in a list until the next CreateContext is nearly done.
 */
#include "core/managers/Context.h"

#include <memory>
#include <vector>

#include "core/clock/DateHelper.h"
#include "core/clock/FrameTickBehaviour.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/device/Defines.h"
#include "core/log/LogExtension.h"
#include "core/log/RenovationLoggerExtension.h"
#include "core/managers/ApplicationBehaviour.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/managers/ManagersContexts.h"
#include "engine/scene/SceneObject.h"
#include "ui/UILayers.h"
#include "ui/UILayersManager.h"

namespace game {
namespace {

Ref<ApplicationBehaviour> behavior;
bool isCreate = false;
OneListener<> onContextInit;
std::unique_ptr<ManagersContexts> managers;
std::vector<std::unique_ptr<ManagersContexts>> disposed;

}  // namespace

void Context::CreateContext(SceneObject& bootObject) {
    LogExtension::Info("CreateContext");
    // A second call while a set lives changes nothing. Dispose resets both values, so the next
    // call builds a fresh set.
    if (isCreate && managers) return;
    // From here on IsInit answers true, so also while the managers are still being initialized.
    isCreate = true;
    if (Defines::ENGINE_EDITOR) RenovationLoggerExtension::InitLogger();
    behavior = &bootObject.GetOrAdd<ApplicationBehaviour>();

    LogExtension::Info("Managers create");
    managers = std::make_unique<ManagersContexts>();
    DateHelper::Initialize(*managers);
    managers->UILayersManager->Install(behavior->UiLayers());
    managers->Initialize();
    LogExtension::Info("Managers finish initialize");

    bootObject.GetOrAdd<FrameTickBehaviour>().Initialize(*managers->GlobalTimersManagers);
    onContextInit.Invoke();
    // Sets retired earlier die only now, after the listeners of onContextInit have run.
    disposed.clear();
}

void Context::Start() {
    if (isCreate) managers->ApplicationBehaviourManager->OnStart();
}

void Context::Update() {
    if (isCreate) managers->ApplicationBehaviourManager->Update();
}

void Context::OnApplicationFocus(bool focus) {
    if (isCreate) managers->ApplicationBehaviourManager->OnFocus(focus);
}

void Context::OnApplicationPause(bool pause) {
    if (!isCreate) return;
    if (pause) {
        managers->ApplicationBehaviourManager->OnPause();
    } else {
        managers->ApplicationBehaviourManager->OnResume();
    }
}

void Context::OnApplicationQuit() {
    if (isCreate) managers->ApplicationBehaviourManager->OnQuit();
}

void Context::Dispose() {
    if (managers) {
        managers->Dispose();
        // Keeping the set alive lets a manager call Dispose from its own Update and still return
        // into an existing object. The move leaves managers null, so a second Dispose skips this
        // block.
        disposed.push_back(std::move(managers));
    }
    isCreate = false;
}

Listeners<>& Context::OnContextInit() {
    return onContextInit;
}

ApplicationBehaviour* Context::Behavior() {
    return behavior.Get();
}
ManagersContexts* Context::Managers() {
    return managers.get();
}
bool Context::IsInit() {
    return isCreate;
}

}  // namespace game
