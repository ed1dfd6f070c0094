/*
 * Ties one scene object to the engine: it outlives scene loads, boots Context from a routine, and
 * then hands update, focus, pause and quit events on to it. Events that come before the boot has
 * finished have no effect, since Context drops them until it is created.
 */
#include "core/managers/ApplicationBehaviour.h"

#include "core/device/Defines.h"
#include "core/log/LogExtension.h"
#include "core/managers/Context.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "ui/UILayers.h"

namespace game {

static const Components<ApplicationBehaviour> components;

void ApplicationBehaviour::Bind(Binder& bind) {
    bind("_uiLayers", _uiLayers);
}

void ApplicationBehaviour::OnCreate() {
    LogExtension::Info("ApplicationBehaviour Awake");
    Object().SurviveSceneLoads();
}

void ApplicationBehaviour::OnStart() {
    StartRoutine(Boot());
}

Routine ApplicationBehaviour::Boot() {
    co_await Seconds(0.5);
    if (!Defines::ENGINE_EDITOR) {
        co_await EndOfFrame();
        co_await EndOfFrame();
    }
    // Start reaches into the managers that CreateContext builds, so this order is fixed.
    Context::CreateContext(Object());
    Context::Start();
}

void ApplicationBehaviour::OnUpdate() {
    Context::Update();
}
void ApplicationBehaviour::OnFocus(bool focus) {
    Context::OnApplicationFocus(focus);
}
void ApplicationBehaviour::OnPause(bool pause) {
    Context::OnApplicationPause(pause);
}
void ApplicationBehaviour::OnQuit() {
    Context::OnApplicationQuit();
}

}  // namespace game
