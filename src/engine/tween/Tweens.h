#pragma once

#include <cmath>
#include <functional>
#include <memory>
#include <span>
#include <type_traits>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/tween/Ease.h"

namespace engine {

class Component;
class SceneObject;
struct TweenState;

enum class Loop { Restart, Yoyo };  // yoyo: every second pass runs backwards

// A change that is under way, or a delayed call. This object only refers to it, and may be kept or dropped at
// will. Once the tween has ended, whatever is asked of it does nothing.
//
//     _fade = Engine::Tweens().Fade(_panel, 0, 0.3f).After(1).OnComplete(on<&Panel::Hide>(this));
class Tween {
public:
    using Callback = std::function<void()>;

    Tween() = default;

    // --- how it runs; to be said right after it was made ---

    Tween& With(Ease ease);
    Tween& After(float seconds);  // waits first, also before it looks where to start from
    Tween& Unscaled();            // goes on in real time, whatever the frame's time scale is
    // That many passes in all; -1: until it is killed.
    Tween& Repeat(int passes, Loop loop = Loop::Restart);

    // --- what it calls; never after its target is gone ---

    Tween& OnUpdate(Callback callback);    // after each new value
    Tween& OnStep(Callback callback);      // at the end of each pass
    Tween& OnComplete(Callback callback);  // when it reached its end. It no longer counts as running then
    Tween& OnEnd(Callback callback);       // when it completed or was killed
    Tween& OnPause(Callback callback);

    // --- control ---

    bool IsRunning() const;  // also true while it waits or is paused
    void Pause();
    void Resume();
    // Stops it where it is, without completing. What shakes or punches returns to rest.
    void Kill();
    // Jumps to the end, with all callbacks that were still to come. One without an end is killed.
    void Complete();
    // Jumps to the end. Of the callbacks only OnEnd is still called.
    void CompleteSilently();

protected:
    friend class Tweens;
    explicit Tween(Handle state) : _state(state) {}
    TweenState* Find() const;
    Tween& Listen(int notice, Callback callback);

    Handle _state;
};

// Several tweens on one time line. The sequence takes over those that are added to it; one without an end
// then runs once.
//
//     Engine::Tweens().Sequence(this)
//         .Append(tweens.MoveLocalY(_note, y + 100, 2).With(Ease::Linear))
//         .Insert(1, tweens.Fade(_label, 0, 1))
//         .OnComplete(on<&Note::Close>(this));
class TweenSequence : public Tween {
public:
    TweenSequence() = default;

    TweenSequence& Append(const Tween& tween);                 // after everything so far
    TweenSequence& Join(const Tween& tween);                   // with the last one that was appended
    TweenSequence& Insert(float seconds, const Tween& tween);  // at that time
    TweenSequence& Interval(float seconds);
    TweenSequence& Call(Callback callback);

private:
    friend class Tweens;
    explicit TweenSequence(const Tween& tween) : Tween(tween) {}
    TweenSequence& Add(double start, const Tween& tween);
};

// Changes values over time. Each tween belongs to a target, the object or component that it changes or that
// asked for it: it dies silently with the target, and goes on while that is inactive. It reads the value to
// start from when it begins to move.
class Tweens {
public:
    Tweens();
    ~Tweens();

    // --- objects. Their depth stays as it is ---

    Tween MoveWorld(Ref<SceneObject> object, Vec2 position, float seconds);
    Tween MoveWorldX(Ref<SceneObject> object, float x, float seconds);
    Tween MoveWorldY(Ref<SceneObject> object, float y, float seconds);
    Tween MoveLocal(Ref<SceneObject> object, Vec2 position, float seconds);
    Tween MoveLocalX(Ref<SceneObject> object, float x, float seconds);
    Tween MoveLocalY(Ref<SceneObject> object, float y, float seconds);
    // For objects with a rectangle: its anchored position.
    Tween MoveAnchored(Ref<SceneObject> object, Vec2 position, float seconds);
    Tween MoveAnchoredX(Ref<SceneObject> object, float x, float seconds);
    Tween MoveAnchoredY(Ref<SceneObject> object, float y, float seconds);

    enum class Path { CatmullRom, Linear };
    // From where the object is through all points, at an even speed apart from the ease.
    Tween MoveWorldAlong(Ref<SceneObject> object, std::vector<Vec2> points, float seconds,
                         Path path = Path::CatmullRom);
    Tween MoveLocalAlong(Ref<SceneObject> object, std::vector<Vec2> points, float seconds,
                         Path path = Path::CatmullRom);
    // In arcs of that height to a local position.
    Tween JumpLocal(Ref<SceneObject> object, Vec2 position, float height, int jumps, float seconds);

    Tween Scale(Ref<SceneObject> object, Vec2 scale, float seconds);
    Tween Scale(Ref<SceneObject> object, float scale, float seconds) {
        return Scale(object, Vec2{scale, scale}, seconds);
    }
    // Through the full angle: from 90 to -720 degrees are two turns and a quarter. It comes to rest at an
    // angle within one turn.
    Tween Turn(Ref<SceneObject> object, float degrees, float seconds);

    // Swings from rest towards `strength` and back, `vibrato` times a second (but at least there and back);
    // with an elasticity of 1 as far to the other side, with 0 never beyond rest.
    Tween PunchScale(Ref<SceneObject> object, Vec2 strength, float seconds, int vibrato = 10,
                     float elasticity = 1);
    Tween PunchLocal(Ref<SceneObject> object, Vec2 strength, float seconds, int vibrato = 10,
                     float elasticity = 1);
    // To and fro around the object's local position, less and less; by up to `randomness` degrees off one
    // line.
    Tween Shake(Ref<SceneObject> object, float seconds, float strength, int vibrato = 10,
                float randomness = 90);

    // --- what is Tinted; of an object its first such component ---

    Tween Fade(Ref<Component> component, float alpha, float seconds);
    Tween Fade(Ref<SceneObject> object, float alpha, float seconds);
    Tween Tint(Ref<Component> component, Color color, float seconds);
    Tween Tint(Ref<SceneObject> object, Color color, float seconds);

    // --- any value: numbers, vectors, colours ---

    //     To(_slider, &Slider::Value, &Slider::SetValue, 1, 0.5f)
    // Getter and setter are operations or fields of the target, or functions that take it.
    template <class Target, class Get, class Set, class Value>
    Tween To(const Target& target, Get get, Set set, const Value& value, float seconds);
    // Calls set(value) on the way between the two.
    template <class Value, class Set>
    Tween Between(Ref<Tracked> owner, Value from, std::type_identity_t<Value> to, float seconds, Set set);

    // --- time alone ---

    // Calls the function later, and with Repeat again and again. Without an owner (null) nothing stops it.
    Tween Delay(Ref<Tracked> owner, float seconds, Tween::Callback callback);
    TweenSequence Sequence(Ref<Tracked> owner);

    // --- all tweens of a target, also those within sequences ---

    bool IsTweening(Ref<Tracked> target) const;
    void Kill(Ref<Tracked> target);
    void Complete(Ref<Tracked> target);
    void CompleteSilently(Ref<Tracked> target);

    // What a tween does to its target.
    class Motion {
    public:
        virtual ~Motion() = default;
        virtual void Begin(Tracked*) {}
        virtual void Place(Tracked* target, float progress) = 0;
        virtual void Stop(Tracked*) {}  // killed on the way
    };
    Tween Start(Handle target, std::unique_ptr<Motion> motion, float seconds, Ease ease = DefaultEase);

private:
    friend class Tween;
    friend class TweenSequence;

    void Step();
    std::unique_ptr<TweenState> Take(const Tween& tween);
    template <class Function>
    void ForEach(Ref<Tracked> target, Function function) const;

    std::vector<std::unique_ptr<TweenState>> _running;
    bool _someEnded = false;
};

// --- details ---

namespace detail {

template <class T>
T Between(const T& from, const T& to, float progress) {
    if constexpr (std::is_integral_v<T>) {
        return T(std::llround(double(from) + (double(to) - double(from)) * double(progress)));
    } else {
        return Lerp(from, to, progress);
    }
}

template <class Target, class Value, class Get, class Set>
struct PropertyMotion : Tweens::Motion {
    PropertyMotion(Get get, Set set, Value to) : _get(get), _set(set), _to(to) {}

    void Begin(Tracked* target) override { _from = std::invoke(_get, static_cast<Target&>(*target)); }
    void Place(Tracked* target, float progress) override {
        const Value value = progress == 1 ? _to : detail::Between(_from, _to, progress);
        if constexpr (std::is_member_object_pointer_v<Set>) {
            static_cast<Target&>(*target).*_set = value;
        } else {
            std::invoke(_set, static_cast<Target&>(*target), value);
        }
    }

private:
    Get _get;
    Set _set;
    Value _from{};
    Value _to;
};

template <class Value, class Set>
struct BetweenMotion : Tweens::Motion {
    BetweenMotion(Value from, Value to, Set set) : _from(from), _to(to), _set(std::move(set)) {}
    void Place(Tracked*, float progress) override {
        _set(progress == 1 ? _to : detail::Between(_from, _to, progress));
    }

private:
    Value _from;
    Value _to;
    Set _set;
};

}  // namespace detail

template <class Target, class Get, class Set, class Value>
Tween Tweens::To(const Target& target, Get get, Set set, const Value& value, float seconds) {
    const Ref ref(target);
    if (!ref) return {};
    using Object = std::remove_reference_t<decltype(*ref)>;
    using Property = std::decay_t<std::invoke_result_t<Get, Object&>>;
    return Start(
        ref.GetHandle(),
        std::make_unique<detail::PropertyMotion<Object, Property, Get, Set>>(get, set, Property(value)),
        seconds);
}

template <class Value, class Set>
Tween Tweens::Between(Ref<Tracked> owner, Value from, std::type_identity_t<Value> to, float seconds,
                      Set set) {
    return Start(owner.GetHandle(),
                 std::make_unique<detail::BetweenMotion<Value, Set>>(from, to, std::move(set)), seconds);
}

}  // namespace engine
