/*
 * Routes each started or skipped act to the one handler registered for its actor. Handlers are
 * registered by actor through addScenarioHandler, and the container makes one of each when it is
 * constructed. A handler that takes an act reports its completion itself; the container reports it
 * only for acts that no handler plays, that throw, or that belong to a map which isn't shown.
 */
#include "scenarios/acts/ScenarioActHandlersContainer.h"

#include "core/log/Log.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/acts/ScenarioActEventsBridge.h"

namespace game {
namespace {

// A static inside a function is made on first use, so handlers can register during static
// initialization, whatever order the source files are initialized in.
std::map<ScenarioActor, MakeScenarioHandler>& Makers() {
    static std::map<ScenarioActor, MakeScenarioHandler> makers;
    return makers;
}

}  // namespace

void addScenarioHandler(ScenarioActor actor, MakeScenarioHandler make) {
    Makers()[actor] = make;
}

ScenarioActHandlersContainer::ScenarioActHandlersContainer(ScenarioActEventsBridge& actEvents)
    : _actEvents(actEvents) {
    // Whatever registers after this point has no handler in this container.
    for (const auto& [actor, make] : Makers())
        _handlers[actor] = make();
}

ScenarioActHandlersContainer::~ScenarioActHandlersContainer() = default;

void ScenarioActHandlersContainer::OnInitialize() {
    using This = ScenarioActHandlersContainer;
    // Handlers are initialized before the subscriptions, so no act can reach one that isn't ready.
    for (const auto& [actor, handler] : _handlers)
        handler->Initialize(_actEvents, Managers());
    Subscribe(_actEvents.Started, on<&This::OnStarted>(this));
    Subscribe(_actEvents.Skipped, on<&This::OnSkipped>(this));
    Subscribe(_actEvents.GroupCompleted, on<&This::OnGroupCompleted>(this));
}

void ScenarioActHandlersContainer::Dispose() {
    for (const auto& [actor, handler] : _handlers) {
        handler->StopListening();
        guarded("end of scenario acts", [&] { handler->Cancel(); });
        handler->OnDispose();
    }
}

// Outside of its location a scene has no acts on the map: neither its places nor its people are there.
void ScenarioActHandlersContainer::OnStarted(ScenarioAct& act) {
    constexpr ScenarioActor OnTheMap[] = {ScenarioActor::Camera, ScenarioActor::Character,
                                          ScenarioActor::MapObject, ScenarioActor::Animal};
    // The act still has to be reported as completed, or the scene would wait for it.
    if (Contains(OnTheMap, act.Actor) && !Scenarios().Director().IsInItsLocation())
        return _actEvents.Completed.Invoke(act.Id);
    Play(act, &BaseScenarioHandler::RunAct);
}

void ScenarioActHandlersContainer::OnSkipped(ScenarioAct& act) {
    Play(act, &BaseScenarioHandler::SkipAct);
}

// A scene goes on without an act that can't be played.
void ScenarioActHandlersContainer::Play(ScenarioAct& act, void (BaseScenarioHandler::*play)(ScenarioAct&)) {
    // Copied first, so that the report below doesn't depend on the act after a handler has failed
    // with it.
    const Guid id = act.Id;
    const auto handler = _handlers.find(act.Actor);
    if (handler == _handlers.end()) {
        MVC::Log::Info(Channel::Scenario, "Nobody plays {0}", act.ToString());
    } else {
        try {
            // Returns without reporting, because the handler completes the act, perhaps much
            // later. Only a missing handler or an exception leads to the report below.
            return (*handler->second.*play)(act);
        } catch (...) {
            Console::WriteCaught("scenario act");
        }
    }
    _actEvents.Completed.Invoke(id);
}

void ScenarioActHandlersContainer::OnGroupCompleted() {
    for (const auto& [actor, handler] : _handlers)
        guarded("end of scenario acts", [&] { handler->GroupComplete(); });
}

}  // namespace game
