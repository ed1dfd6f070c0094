/*
 * Runs an action in two stages: Do performs its own work, then Complete starts the children one at
 * a time or, when none is left to run, ends the action. A child reports to ChildCompleteHandler,
 * which starts the next one or ends the parent. Both endings leave the manager and call Dispose
 * before the listeners, so a listener meets an action that has already released what it held.
 */
#include "core/actions/ActionBase.h"

#include <algorithm>

#include "core/actions/ActionManager.h"
#include "core/log/Log.h"
#include "engine/base/TypeName.h"

namespace game {

// Nearly every step below may call back into this action, its parent or its children, and may drop them.
// So each operation that goes on after such a call holds on to itself, and children are walked by index.

bool ActionBase::IsComplete() {
    if (!_valid) {
        // The children's answer is cached until _valid is cleared. An empty list counts as
        // complete, so an action without children is finished once its own work is.
        _childrenComleted =
            std::ranges::all_of(_children, [](const auto& child) { return child->IsComplete(); });
        _valid = true;
    }
    return _completed && _childrenComleted;
}

void ActionBase::Init(game::ActionManager& manager, ManagersContexts& context) {
    MVC::Log::Info(Channel::Actions, "[START] {0}", TypeName(*this));
    InitializeBinder(context);
    _actionManager = &manager;
    _isDid = true;
}

void ActionBase::Run(game::ActionManager& manager, ManagersContexts& context) {
    const auto self = shared_from_this();
    Init(manager, context);
    if (Do()) Complete(true);
}

void ActionBase::Complete(bool result) {
    if (_completed) return;
    // Leaving the manager may drop the last other owner, and the listeners below still need this
    // object.
    const auto self = shared_from_this();
    MVC::Log::Info(Channel::Actions, "[COMPLETE] {0}", TypeName(*this));
    _valid = false;
    _completed = true;
    _awaited.Clear();
    _isSuccess = result;
    if (result) {
        // With children left to run, the handlers and listeners below are not called yet:
        // ChildCompleteHandler does that after the last child. A failure skips this and ends the
        // action without starting them.
        if (!IsComplete()) return TryStartChildren();
        SuccessCompleteHandler();
    } else {
        CancelCompleteHandler();
    }
    RemoveFromManager();
    OnComplete();
    Dispose();
    _completeListener.Invoke(result);
    _completeAllListener.Invoke();
    _endedListener(*this);
}

void ActionBase::TryStartChildren() {
    // Returns while a child is running or before the action's own work is done, which keeps
    // children strictly one at a time.
    if (_waiting || !_completed) return;
    for (size_t i = 0; i < _children.size(); ++i) {
        const auto child = _children[i];
        if (child->_completed) continue;
        // Set before Do, because a child that completes inside Do clears it again through
        // ChildCompleteHandler. Set afterwards, it would leave the parent waiting for a child that
        // has already ended.
        _waiting = true;
        if (child->IsDid()) return;
        child->Init(*_actionManager, Managers());
        if (!child->Do()) return;
        _valid = false;
        // A child that completed inside Do has already been heard by ChildCompleteHandler, which
        // may have ended this action and emptied the list.
        if (_children.empty()) return;
        // The walk then goes on when the child's completion is heard.
        if (!child->_completed) return child->Complete(child->IsSuccess());
        if (!child->IsSuccess() || !child->IsComplete()) return;
    }
}

void ActionBase::ChildCompleteHandler(bool result) {
    const auto self = shared_from_this();
    _waiting = false;
    _valid = false;
    _isSuccess = result;
    if (result && !IsComplete()) return TryStartChildren();
    // On failure this also drops children that never started.
    _children.clear();
    if (result) {
        SuccessCompleteHandler();
        RemoveFromManager();
        OnComplete();
    } else {
        CancelCompleteHandler();
        RemoveFromManager();
    }
    Dispose();
    _completeListener.Invoke(result);
    _completeAllListener.Invoke();
    _endedListener(*this);
    _completeListener.RemoveAll();
    _completeAllListener.RemoveAll();
    _endedListener = {};
}

void ActionBase::AddAction(std::shared_ptr<ActionBase> child) {
    if (IsComplete()) {
        MVC::Log::Error(
            Channel::Log,
            "[ActionBase][AddAction] Не можна добавить під-екшн '{0}' в екшн '{1}' який вже виконався.",
            TypeName(*child), TypeName(*this));
        return AddNewQueue(child);
    }
    const auto self = weak_from_this().lock();  // null while the constructor runs
    _children.push_back(child);
    _valid = false;
    if (IsContextInitialized()) child->InitializeBinder(Managers());
    child->COMPLETE().Add(on<&ActionBase::ChildCompleteHandler>(this));
    child->FORCE_COMPLETE().Add(on<&ActionBase::ForceComplete>(this));
    // Starts the new child at once if this action's own work is done and no other child is
    // running; otherwise it waits for its turn.
    TryStartChildren();
}

void ActionBase::AddNewQueue(const std::shared_ptr<ActionBase>& action) {
    ActionManager().AddAction(action);
}

void ActionBase::ForceComplete() {
    const auto self = shared_from_this();
    MVC::Log::Info(Channel::Actions, "[FORCE COMPLETE] {0}", TypeName(*this));
    for (size_t i = 0; i < _children.size(); ++i) {
        const auto child = _children[i];
        MVC::Log::Info(Channel::Actions, "[COMPLETE] {0}", TypeName(*child));
        // Unfinished children are only disposed, not completed, so their completion listeners stay
        // silent.
        child->Dispose();
    }
    _children.clear();
    _valid = false;
    _forceCompleteListener.Invoke();
    Complete(true);
}

void ActionBase::RemoveFromManager() {
    if (_actionManager) _actionManager->RemoveAction(*this);
}

}  // namespace game
