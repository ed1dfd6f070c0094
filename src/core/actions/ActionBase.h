#pragma once

#include <memory>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/ManagersBinder.h"

namespace game {

// A step of a flow that spans frames: launch, transitions, windows that follow one another. It does its
// own work first, then its children run one after another in the order in which they were added, and then
// it is finished. A child that fails ends its parent with failure.
//
// Whoever runs an action owns it: the action manager, or its parent. It is gone soon after it has finished;
// one that has to hear of something later keeps a shared pointer to itself until then.
class ActionBase : public ManagersBinder, public std::enable_shared_from_this<ActionBase> {
public:
    // The callback is called last, after the listeners of COMPLETE.
    explicit ActionBase(Delegate<void()> callback = {}) { _completeAllListener.Add(callback); }
    // The same, but the callback gets the action: whoever follows several knows which one has ended, and how.
    explicit ActionBase(Delegate<void(ActionBase&)> callback) : _endedListener(callback) {}

    Listeners<bool>& COMPLETE() { return _completeListener; }  // true for success
    Listeners<>& FORCE_COMPLETE() { return _forceCompleteListener; }

    bool IsDid() const { return _isDid; }
    bool IsSuccess() const { return _isSuccess; }
    // Whether the action and all its children have finished.
    bool IsComplete();

    // To be called when the action's own work is done.
    void Complete() { Complete(true); }
    void Complete(bool result);
    // Ends the action, its parents too, without the children that have not finished.
    void ForceComplete();

    // Adds a child. If this action has finished with all its children, the new one runs on its own.
    void AddAction(std::shared_ptr<ActionBase> child);
    // Starts an action that runs on its own, beside this one.
    void AddNewQueue(const std::shared_ptr<ActionBase>& action);

protected:
    // Does the action's own work. True when that is done at once, false when Complete will be called later.
    virtual bool Do() { return true; }
    virtual void OnComplete() {}
    virtual void SuccessCompleteHandler() {}
    virtual void CancelCompleteHandler() {}
    // Releases what the action holds: at its end, or when it is dropped.
    virtual void Dispose() {}

    // For work that is done when something else happens: completes when the event is raised next.
    template <template <class...> class Event, class... Args>
    void CompleteOn(Event<Args...>& event) {
        _awaited.Add(event, on<&ActionBase::OnAwaited<Args...>>(this));
    }

private:
    friend class ActionManager;

    void Init(game::ActionManager& manager, ManagersContexts& context);
    void Run(game::ActionManager& manager, ManagersContexts& context);
    void TryStartChildren();
    void ChildCompleteHandler(bool result);
    void RemoveFromManager();
    template <class... Args>
    void OnAwaited(Args...) {
        Complete();
    }

    OneListener<> _completeAllListener;
    Delegate<void(ActionBase&)> _endedListener;
    OneListener<bool> _completeListener;
    OneListener<> _forceCompleteListener;
    Subscriptions _awaited;
    game::ActionManager* _actionManager = nullptr;
    std::vector<std::shared_ptr<ActionBase>> _children;
    bool _valid = false;  // whether _childrenComleted is up to date
    bool _completed = false;
    bool _childrenComleted = false;
    bool _waiting = false;  // for a child that has started
    bool _isSuccess = true;
    bool _isDid = false;
};

}  // namespace game
