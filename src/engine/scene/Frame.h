#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/SynchronizedList.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Clock;

// The beat of the program. One call of Step is one frame, always in this order:
//
//   1. what was posted: finished requests, loaded assets and scenes, answers of outside services
//   2. input
//   3. start hooks, updates, routines that are due
//   4. tweens, then animations
//   5. late updates
//   6. layout, drawing
//   7. end-of-frame routines and work, freeing of destroyed objects
class Frame {
public:
    explicit Frame(Clock& clock);

    void Step();

    // --- time, in seconds; fixed for the whole frame ---

    float Delta() const { return _delta; }  // follows the time scale
    float UnscaledDelta() const { return _unscaledDelta; }
    double Time() const { return _time; }  // sum of the scaled deltas
    double RealTime() const;               // since the start, read now
    int64_t Count() const { return _count; }
    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = scale; }

    // --- work ---

    // Runs the function at the start of the next frame, in the order of the calls. Whatever is asked
    // for asynchronously completes this way. May be called on any thread.
    void Post(std::function<void()> work);
    // Runs the function once at the end of this frame; a second call with the same key before that
    // replaces the first.
    void AtEnd(std::string_view key, std::function<void()> work);

    // --- the steps that other parts of the engine supply ---

    enum class Phase { Deliver, Input, Animate, Layout, Draw, Count };
    // Adds a step of the phase; steps run in the order in which they were added.
    void AddStep(Phase phase, std::function<void()> step);

    // Tells every active component that the application gained or lost focus, was paused or quits.
    void NotifyFocus(bool focus);
    void NotifyPause(bool pause);
    void NotifyQuit();

private:
    friend class Component;
    friend class SceneObject;
    friend class Scenes;

    struct Running {
        Ref<Component> Owner;
        Routine Work;
        int64_t SteppedIn = 0;
        bool Stopped = false;
    };

    struct LateComponent {
        engine::Ref<Component> Ref;
        Component::LateOrder Order;
    };

    void List(Component& component);
    void StartRoutine(Component& owner, Routine routine);
    void StopRoutines(const Component& owner);
    void Bury(std::unique_ptr<SceneObject> object) { _graveyard.push_back(std::move(object)); }

    void AdvanceTime();
    void RunPosted();
    void RunSteps(Phase phase);
    void RunStarts();
    void RunUpdates();
    void RunLateUpdates();
    void RunRoutines(bool endOfFrame);
    void StepRoutine(Running& running);
    template <class Function>
    void Notify(Function function);

    Clock& _clock;
    int64_t _startTime;
    int64_t _lastTime;
    float _delta = 0;
    float _unscaledDelta = 0;
    float _timeScale = 1;
    double _time = 0;
    int64_t _count = 0;

    SynchronizedList<std::function<void()>> _inbox;
    std::vector<std::pair<std::string, std::function<void()>>> _atEnd;
    std::vector<std::function<void()>> _steps[size_t(Phase::Count)];

    std::vector<Ref<Component>> _starting;
    std::vector<Ref<Component>> _updating;
    std::vector<LateComponent> _lateUpdating;  // in their order
    std::vector<Ref<Component>> _notified;
    std::vector<std::unique_ptr<Running>> _routines;
    std::vector<std::unique_ptr<SceneObject>> _graveyard;
};

}  // namespace engine
