/*
 * Ties the handlers of acts to the director, and gives actions their common ways to end. A handler
 * reports a finished act by its id through the bridge that Initialize stores, so Initialize has to
 * come first. An action reports through a callback that is used up by the first call.
 */
#include "scenarios/acts/BaseScenarioHandler.h"

#include <algorithm>

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/scene/Frame.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/ScenarioActEventsBridge.h"

namespace game {

void BaseScenarioHandler::Initialize(ScenarioActEventsBridge& actEvents, ManagersContexts& context) {
    InitializeBinder(context);
    _actEvents = &actEvents;
    Subscribe(Scenarios().Director().Ran(), on<&BaseScenarioHandler::OnNewScenario>(this));
    OnInitialize();
}

void BaseScenarioHandler::Complete(const Guid& id) {
    _actEvents->Completed.Invoke(id);
}

void BaseScenarioHandler::ReportWrongData(const ScenarioAct& act, std::string_view expected) {
    MVC::Log::Info(Channel::Scenario, "Can't cast {0} for [{1}]", expected, NameOf(act.Actor));
}

void ScenarioActAction::Run() {
    OnRun();
    Complete();
}

void ScenarioActAction::Cancel() {
    // Dropped first, so that a Complete called during the clean-up reports nothing.
    _completed = nullptr;
    OnComplete();
    OnGroupComplete();
}

float ScenarioActAction::TimeSeen() {
    // A frame of 3 seconds counts as 0.25, one of 0.02 in full.
    constexpr float LongestFrame = 0.25f;
    return std::min(Engine::Frame().UnscaledDelta(), LongestFrame);
}

void ScenarioActAction::Complete() {
    const auto self = shared_from_this();  // what follows may end the group, and the action with it
    OnComplete();
    // Emptied before the call, so that a Complete from within the callback doesn't report again.
    if (const auto completed = std::exchange(_completed, nullptr)) completed();
}

}  // namespace game
