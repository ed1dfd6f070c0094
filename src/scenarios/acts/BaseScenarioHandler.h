#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <stdexcept>
#include <utility>

#include "core/managers/BaseHandler.h"
#include "engine/base/TypeName.h"
#include "scenarios/records/Scenario.h"

namespace game {

struct ScenarioActEventsBridge;

// Plays the acts of one actor. A new kind of act is a package in scenarios/records/ that names its actor, and
// a handler for it, which says so in its source file:
//
//     static const ScenarioHandlers<WaitScenarioHandler> handlers;
//
// Every act has to be completed, at once or later: its scenario goes on only then. One that throws, or that
// has no handler, is completed for it.
class BaseScenarioHandler : public ManagersListener {
public:
    void Initialize(ScenarioActEventsBridge& actEvents, ManagersContexts& context);

    virtual void OnInitialize() {}
    virtual void OnNewScenario(const Scenario&) {}  // a story scene is about to begin
    virtual void RunAct(ScenarioAct& act) = 0;
    virtual void SkipAct(ScenarioAct& act) = 0;
    virtual void GroupComplete() = 0;
    virtual void Cancel() = 0;  // the game ends in the middle of a scene
    virtual void OnDispose() {}

    // The act is done. Saying so again does nothing.
    void Complete(const Guid& id);

protected:
    static void ReportWrongData(const ScenarioAct& act, std::string_view expected);

private:
    ScenarioActEventsBridge* _actEvents = nullptr;
};

// The work of one act, for those that take time or have to clean up. It lives until all acts that are played
// together are done.
class ScenarioActAction : public ManagersBinder, public std::enable_shared_from_this<ScenarioActAction> {
public:
    // Begins, and counts as done at once. What it does may go on.
    void Run();
    // Begins, and completes itself.
    void RunAndWait() { OnRun(); }

    // Cleans up, and reports nothing.
    void Cancel();

    virtual void OnSkip() { Complete(); }
    virtual void OnGroupComplete() {}

protected:
    virtual void OnRun() = 0;
    virtual void OnComplete() {}  // lets go of what it waited for; may come twice

    // Reports that the act is done. Only the first call counts.
    void Complete();

    // Seconds since the last frame, for whatever waits. An absence of the player doesn't count.
    static float TimeSeen();

private:
    template <class Package>
    friend class ScenarioHandlerOf;

    std::function<void()> _completed;
};

// An action with the record that says what is to be done.
template <class T>
class ScenarioActActionOf : public ScenarioActAction {
public:
    using Record = T;
    static constexpr bool TakesTime = true;  // else it is done as soon as it has run

    std::shared_ptr<const T> Data;
};

// The base of the handlers: knows the package of its actor, and keeps the actions of the acts.
template <class Package>
class ScenarioHandlerOf : public BaseScenarioHandler {
public:
    static constexpr ScenarioActor Actor = Package::Actor;

    void RunAct(ScenarioAct& act) final {
        if (auto* data = DataOf(act)) OnRunAct(*data, act);
    }
    void SkipAct(ScenarioAct& act) final {
        const auto actions = _actions;
        for (const auto& action : actions)
            action->OnSkip();
        if (auto* data = DataOf(act)) OnSkipAct(*data, act);
    }
    void GroupComplete() final {
        const auto actions = std::exchange(_actions, {});
        for (const auto& action : actions)
            action->OnGroupComplete();
        OnGroupComplete();
    }

    void Cancel() final {
        for (const auto& action : std::exchange(_actions, {}))
            action->Cancel();
    }

protected:
    virtual void OnRunAct(Package& data, const ScenarioAct& act) = 0;
    virtual void OnSkipAct(Package&, const ScenarioAct& act) { Complete(act.Id); }
    virtual void OnGroupComplete() {}

    // Plays the act by an action. Without `wait` it counts as done as soon as it has begun.
    void RunAction(std::shared_ptr<ScenarioActAction> action, const ScenarioAct& act, bool wait) {
        action->InitializeBinder(Managers());
        action->_completed = whileAlive(this, [this, id = act.Id] { Complete(id); });
        _actions.push_back(action);
        wait ? action->RunAndWait() : action->Run();
    }
    // Plays the act by the one of these actions that is for such a record. `prepare` gets it before it runs.
    template <class... Actions, class Record>
    void RunActionFor(const std::shared_ptr<Record>& record, const ScenarioAct& act, bool wait,
                      auto&& prepare) {
        if (!(TryRunAction<Actions>(record, act, wait, prepare) || ...))
            throw std::out_of_range("there is no action for " + act.ToString());
    }
    template <class... Actions, class Record>
    void RunActionFor(const std::shared_ptr<Record>& record, const ScenarioAct& act, bool wait) {
        RunActionFor<Actions...>(record, act, wait, [](auto&) {});
    }

private:
    Package* DataOf(ScenarioAct& act) {
        auto* data = dynamic_cast<Package*>(act.Data.get());
        if (!data) {
            ReportWrongData(act, TypeName(typeid(Package)));
            Complete(act.Id);
        }
        return data;
    }

    template <class Action, class Record>
    bool TryRunAction(const std::shared_ptr<Record>& record, const ScenarioAct& act, bool wait,
                      auto&& prepare) {
        auto data = std::dynamic_pointer_cast<const typename Action::Record>(record);
        if (!data) return false;
        auto action = std::make_shared<Action>();
        action->Data = std::move(data);
        prepare(*action);
        RunAction(std::move(action), act, wait && Action::TakesTime);
        return true;
    }

    std::deque<std::shared_ptr<ScenarioActAction>> _actions;
};

using MakeScenarioHandler = std::unique_ptr<BaseScenarioHandler> (*)();
void addScenarioHandler(ScenarioActor actor, MakeScenarioHandler make);

// Makes handlers known. See BaseScenarioHandler.
template <class... Handlers>
struct ScenarioHandlers {
    ScenarioHandlers() {
        (addScenarioHandler(
             Handlers::Actor,
             []() -> std::unique_ptr<BaseScenarioHandler> { return std::make_unique<Handlers>(); }),
         ...);
    }
};

}  // namespace game
