#include "ui/windows/AutoWindows.h"

#include "core/states/GameStateManager.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

void IAutoWindowTrigger::OnInitialize() {
    Scenarios().Director().CompleteAll().Add(on<&IAutoWindowTrigger::AllScenariosComplete>(this));
}

void IAutoWindowTrigger::Dispose() {
    Scenarios().Director().CompleteAll().Remove(on<&IAutoWindowTrigger::AllScenariosComplete>(this));
}

bool IAutoWindowTrigger::IsScenarioRunning() const {
    return Scenarios().Director().Processing();
}

void AutoWindowsHandler::OnInitialize() {
    for (const auto& trigger : _triggers)
        trigger->Initialize(Managers());
    GameStateManager().AFTER_SPLASH_SCREEN_HIDED().Add(on<&AutoWindowsHandler::OnSplashScreenHided>(this));
}

void AutoWindowsHandler::Dispose() {
    GameStateManager().AFTER_SPLASH_SCREEN_HIDED().Remove(on<&AutoWindowsHandler::OnSplashScreenHided>(this));
    for (const auto& trigger : _triggers)
        trigger->Dispose();
}

void AutoWindowsHandler::OnSplashScreenHided() {
    GameStateManager().AFTER_SPLASH_SCREEN_HIDED().Remove(on<&AutoWindowsHandler::OnSplashScreenHided>(this));
    for (const auto& trigger : _triggers)
        trigger->Activate();
}

}  // namespace game
