/*
 * Keeps one handler per actor for as long as it lives, passes acts from the events bridge to them,
 * and gives other code typed access to a handler.
 */
#pragma once

#include <map>
#include <memory>

#include "core/managers/BaseHandler.h"
#include "scenarios/records/Scenario.h"

namespace game {

class BaseScenarioHandler;
struct ScenarioActEventsBridge;

// Has a handler for each actor, and hands it the acts.
class ScenarioActHandlersContainer : public BaseHandler {
public:
    explicit ScenarioActHandlersContainer(ScenarioActEventsBridge& actEvents);
    ~ScenarioActHandlersContainer() override;

    // The cast is unchecked: Handler::Actor must be the actor that this very type is registered
    // for. An actor without a handler makes at() throw std::out_of_range.
    template <class Handler>
    Handler& Get() const {
        return static_cast<Handler&>(*_handlers.at(Handler::Actor));
    }

    void OnInitialize() override;
    void Dispose() override;

private:
    void OnStarted(ScenarioAct& act);
    void OnSkipped(ScenarioAct& act);
    void OnGroupCompleted();
    void Play(ScenarioAct& act, void (BaseScenarioHandler::*play)(ScenarioAct&));

    ScenarioActEventsBridge& _actEvents;
    std::map<ScenarioActor, std::unique_ptr<BaseScenarioHandler>> _handlers;
};

}  // namespace game
