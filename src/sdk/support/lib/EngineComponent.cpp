/*
 * Compares the keyboard and the screen size at each update with what the last one saw, and raises
 * an event only when they differ.
 */
#include "sdk/support/lib/EngineComponent.h"

#include <utility>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

namespace KelvorinSDK {

using engine::Engine;

constexpr float LowestKeyboard = 10;  // in pixels; less is no more than a bar of the system

KelvorinIdEngineComponent& KelvorinIdEngineComponent::Instance() {
    if (auto* found = Engine::Scenes().FindComponent<KelvorinIdEngineComponent>()) return *found;
    return Engine::Scenes().AddObject("KelvorinIdEngineComponent").Add<KelvorinIdEngineComponent>();
}

void KelvorinIdEngineComponent::OnCreate() {
    Object().SurviveSceneLoads();
    // Taken now, so that the first update does not report a change from an unset size.
    _screen = Engine::Renderer().ScreenSize();
}

void KelvorinIdEngineComponent::OnUpdate() {
    const bool isVisible = Engine::Input().KeyboardHeight() > LowestKeyboard;
    // The new state is stored before the event, so listeners that ask IsKeyboardVisible already
    // get it.
    if (std::exchange(_isKeyboardVisible, isVisible) != isVisible) KeyboardVisibilityChangedEvent.Invoke();
    const engine::Vec2Int screen = Engine::Renderer().ScreenSize();
    if (std::exchange(_screen, screen) != screen) ScreenSizeChanged.Invoke();
}

}  // namespace KelvorinSDK
