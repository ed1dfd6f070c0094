/*
 * Hands the managers to the triggers at once, but activates them only after the splash screen
 * event. The subscription to the end of all scenarios is made earlier, when a trigger initialises.
 */
#include "ui/windows/AutoWindows.h"

#include "core/states/GameStateManager.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

void IAutoWindowTrigger::OnInitialize() {
    Subscribe(Scenarios().Director().CompleteAll(), on<&IAutoWindowTrigger::AllScenariosComplete>(this));
}

bool IAutoWindowTrigger::IsScenarioRunning() const {
    return Scenarios().Director().Processing();
}

void AutoWindowsHandler::OnInitialize() {
    for (const auto& trigger : _triggers)
        trigger->Initialize(Managers());
    Subscribe(GameStateManager().AFTER_SPLASH_SCREEN_HIDED(),
              on<&AutoWindowsHandler::OnSplashScreenHided>(this));
}

void AutoWindowsHandler::Dispose() {
    for (const auto& trigger : _triggers)
        trigger->Dispose();
}

void AutoWindowsHandler::OnSplashScreenHided() {
    // Removed before the triggers are activated, so that a repeated event can't activate them
    // again and add their listeners twice.
    GameStateManager().AFTER_SPLASH_SCREEN_HIDED().Remove(on<&AutoWindowsHandler::OnSplashScreenHided>(this));
    for (const auto& trigger : _triggers)
        trigger->Activate();
}

}  // namespace game
