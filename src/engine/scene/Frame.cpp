/*
 * Runs the frame: Step advances the time, then calls posted work, the supplied steps, component
 * hooks and routines in a fixed order. Components enter the lists through List when they become
 * active, and the lists hold Refs that are checked before each call, so a destroyed component is
 * skipped and removed afterwards. Hooks may activate, stop or start others while a list is being
 * walked, which is why the loops use indices, copies or marks rather than erasing on the spot.
 */
#include "engine/scene/Frame.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PooledList.h"

namespace engine {

Frame::Frame(engine::Clock& clock) : _clock(clock), _startTime(clock.Microseconds()), _lastTime(_startTime) {}

void Frame::Step() {
    AdvanceTime();
    RunPosted();
    RunSteps(Phase::Deliver);
    RunSteps(Phase::Input);
    RunStarts();
    RunUpdates();
    RunRoutines(false);
    RunSteps(Phase::Animate);
    RunLateUpdates();
    RunSteps(Phase::Layout);
    RunSteps(Phase::Draw);
    RunRoutines(true);
    // The list is emptied before it is walked, so work that calls AtEnd from here is kept for the
    // end of the next frame and doesn't disturb the loop.
    for (const auto& [key, work] : std::exchange(_atEnd, {})) {
        guarded("end of frame", work);
    }
    // Freed last, so that objects destroyed during the frame stay in memory until its hooks and
    // routines are done.
    _graveyard.clear();
}

void Frame::AdvanceTime() {
    const int64_t now = _clock.Microseconds();
    // Microseconds to seconds: a step of 20000 gives 0.02, and with a time scale of 0.5 the scaled
    // time grows by 0.01.
    _unscaledDelta = float(double(now - _lastTime) / 1e6);
    _lastTime = now;
    _delta = _unscaledDelta * _timeScale;
    _time += _delta;
    ++_count;
}

double Frame::RealTime() const {
    return double(_clock.Microseconds() - _startTime) / 1e6;
}

void Frame::Post(std::function<void()> work) {
    _inbox.Add(std::move(work));
}

void Frame::RunPosted() {
    for (const auto& item : _inbox.TakeAll()) {
        guarded("posted work", item);
    }
}

void Frame::AtEnd(std::string_view key, std::function<void()> work) {
    for (auto& entry : _atEnd) {
        if (entry.first == key) {
            // The new work takes the place of the old one in the order, not the end of the list.
            entry.second = std::move(work);
            return;
        }
    }
    _atEnd.emplace_back(key, std::move(work));
}

void Frame::AddStep(Phase phase, std::function<void()> step) {
    _steps[size_t(phase)].push_back(std::move(step));
}

void Frame::RunSteps(Phase phase) {
    for (const auto& step : _steps[size_t(phase)]) {
        guarded("frame", step);
    }
}

void Frame::List(Component& component) {
    // A component that is switched off stays in the lists and is passed over there. Listing it
    // again on its next activation would call its hooks twice a frame.
    if (component._listed) return;
    component._listed = true;
    const Ref<Component> ref(&component);
    if (component._hooks & Component::Start) _starting.push_back(ref);
    // With a start hook before it, the first update waits for that hook.
    if (component._hooks & Component::Update) _updating.push_back(ref);
    if (component._hooks & Component::LateUpdate) {
        const LateComponent late{ref, component.GetLateOrder()};
        // The upper bound puts a newcomer behind those of equal order: a Default one goes after
        // the other Default ones and before the first Last.
        _lateUpdating.insert(std::ranges::upper_bound(_lateUpdating, late.Order, {}, &LateComponent::Order),
                             late);
    }
    if (component._hooks & Component::Application) {
        // Dead entries are cleared only when the next push would have to grow the vector, so the
        // scan is rare.
        if (_notified.size() == _notified.capacity())
            std::erase_if(_notified, [](const Ref<Component>& other) { return !other; });
        _notified.push_back(ref);
    }
}

void Frame::RunStarts() {
    // A start hook may activate others; they start in this frame too.
    for (size_t i = 0; i < _starting.size(); ++i) {
        Component* component = _starting[i].Get();
        if (!component || component->_started || !component->_active) continue;
        // Set before the call, so the start hook can't run a second time.
        component->_started = true;
        guarded("start", [&] { component->OnStart(); });
    }
    // Those that were switched off before they could start wait for their next activation.
    std::erase_if(_starting, [](const Ref<Component>& ref) { return !ref || ref->_started; });
}

void Frame::RunUpdates() {
    // Components that are listed by an update hook get their first update in the next frame.
    const size_t count = _updating.size();
    for (size_t i = 0; i < count; ++i) {
        Component* component = _updating[i].Get();
        if (!component || !component->_active) continue;
        // Happens when a component was listed earlier but switched off during RunStarts, and an
        // update hook has just switched it on again.
        if ((component->_hooks & Component::Start) && !component->_started) continue;
        guarded("update", [&] { component->OnUpdate(); });
    }
    std::erase_if(_updating, [](const Ref<Component>& ref) { return !ref; });
}

void Frame::RunLateUpdates() {
    // Insertion keeps the list in order, so a newcomer may move it; walk a copy.
    const PooledList<LateComponent> components(_lateUpdating);
    for (const LateComponent& late : components) {
        Component* component = late.Ref.Get();
        if (component && component->_active) guarded("late update", [&] { component->OnLateUpdate(); });
    }
    std::erase_if(_lateUpdating, [](const LateComponent& late) { return !late.Ref; });
}

template <class Function>
void Frame::Notify(Function function) {
    // A copy, since a notified component may activate others, and List then changes the original.
    const std::vector<Ref<Component>> components = _notified;
    for (const Ref<Component>& ref : components) {
        Component* component = ref.Get();
        if (component && component->_active) guarded("application notice", [&] { function(*component); });
    }
}

void Frame::NotifyFocus(bool focus) {
    Notify([&](Component& component) { component.OnFocus(focus); });
}
void Frame::NotifyPause(bool pause) {
    Notify([&](Component& component) { component.OnPause(pause); });
}
void Frame::NotifyQuit() {
    Notify([](Component& component) { component.OnQuit(); });
}

void Frame::StartRoutine(Component& owner, Routine routine) {
    if (!owner._active) return;
    owner._hasRoutines = true;
    // Each entry has its own allocation, so the reference below stays valid when the first step
    // starts more routines and the vector grows.
    auto running = std::make_unique<Running>(Running{&owner, std::move(routine)});
    Running& started = *running;
    _routines.push_back(std::move(running));
    StepRoutine(started);
}

void Frame::StopRoutines(const Component& owner) {
    // Only marked: the routine that asks for it may be among them.
    for (const auto& running : _routines) {
        if (running->Owner == Ref<Component>(&owner)) running->Stopped = true;
    }
}

void Frame::StepRoutine(Running& running) {
    running.SteppedIn = _count;
    // Stays false if the step doesn't return normally, and the routine then ends.
    bool goesOn = false;
    guarded("routine", [&] {
        goesOn = running.Work.Step();
        Wait& wait = running.Work.Waiting();
        // Turns a duration into a deadline, once for each step: a wait of 2 seconds begun at 10.5
        // becomes 12.5, which isDue compares with the current time.
        if (wait.Type == Wait::Kind::Seconds) wait.Time += _time;
        if (wait.Type == Wait::Kind::RealSeconds) wait.Time += RealTime();
    });
    // Keeps a stop that the routine asked for during its own step.
    running.Stopped |= !goesOn;
}

void Frame::RunRoutines(bool endOfFrame) {
    const auto isDue = [&](Running& running) {
        const Wait& wait = running.Work.Waiting();
        // Each pass handles its own kind of wait. This comes before the check of SteppedIn, so a
        // routine that ran earlier in this frame can still go on at its end.
        if (endOfFrame || wait.Type == Wait::Kind::EndOfFrame)
            return endOfFrame && wait.Type == Wait::Kind::EndOfFrame;
        // A routine that was started by a hook of this frame has already had its first step.
        if (running.SteppedIn == _count) return false;
        switch (wait.Type) {
            case Wait::Kind::Seconds:
                return _time >= wait.Time;
            case Wait::Kind::RealSeconds:
                return RealTime() >= wait.Time;
            case Wait::Kind::Until:
                return wait.Condition();
            default:
                return true;
        }
    };
    // Routines that are started inside the loop were stepped by StartRoutine and aren't visited in
    // this pass.
    const size_t count = _routines.size();
    for (size_t i = 0; i < count; ++i) {
        Running& running = *_routines[i];
        guarded("routine", [&] {
            if (!running.Stopped && isDue(running)) StepRoutine(running);
        });
    }
    // Stopped routines are freed only here, when none of this pass is still inside its step.
    std::erase_if(_routines, [](const auto& running) { return running->Stopped; });
}

}  // namespace engine
