#pragma once

#include <functional>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

namespace engine {

template <class Signature>
class Delegate;

// A callback with an identity, two words long: an object and one of its operations. Two delegates are
// equal when both are the same, and a call to an object that is gone does nothing. Made by `on`:
//
//     timer.TICK().Add(on<&EnergyHandler::OnTick>(this));
template <class... Args>
class Delegate<void(Args...)> {
public:
    using Call = void (*)(Tracked* target, Args... args);

    Delegate() = default;
    Delegate(Handle target, Call call) : _target(target), _call(call) {}

    // A free function's target is never gone.
    bool IsAlive() const { return _call && (_target == Handle() || Tracked::Find(_target)); }
    explicit operator bool() const { return _call != nullptr; }

    void operator()(Args... args) const {
        Tracked* target = Tracked::Find(_target);
        if (_call && (target || _target == Handle())) _call(target, std::forward<Args>(args)...);
    }

    Handle Target() const { return _target; }
    Call Operation() const { return _call; }

    friend bool operator==(const Delegate&, const Delegate&) = default;

private:
    Handle _target;
    Call _call = nullptr;
};

namespace detail {

template <auto Operation>
struct MethodOf;

template <class T, class R, class... A, R (T::*Operation)(A...)>
struct MethodOf<Operation> {
    using Class = T;
};
template <class T, class R, class... A, R (T::*Operation)(A...) const>
struct MethodOf<Operation> {
    using Class = T;
};

// What `on` gives: becomes the delegate of whichever event it is added to, or serves as a plain function.
template <auto Operation, class T>
struct BoundMethod {
    Handle Target;

    template <class... Args>
    requires std::is_invocable_v<decltype(Operation), T&, Args...>
    operator Delegate<void(Args...)>() const {
        return {Target, [](Tracked* target, Args... args) {
                    (static_cast<T*>(target)->*Operation)(std::forward<Args>(args)...);
                }};
    }

    template <class... Args>
    requires std::is_invocable_v<decltype(Operation), T&, Args...>
    void operator()(Args... args) const {
        if (Tracked* target = Tracked::Find(Target)) {
            (static_cast<T*>(target)->*Operation)(std::forward<Args>(args)...);
        }
    }
};

template <auto Function>
struct BoundFunction {
    template <class... Args>
    requires std::is_invocable_v<decltype(Function), Args...>
    operator Delegate<void(Args...)>() const {
        return {Handle(), [](Tracked*, Args... args) { Function(std::forward<Args>(args)...); }};
    }
};

}  // namespace detail

template <auto Operation, class T>
auto on(const T* target) {
    using Class = typename detail::MethodOf<Operation>::Class;
    return detail::BoundMethod<Operation, Class>{static_cast<const Class*>(target)->GetHandle()};
}

template <auto Function>
auto on() {
    return detail::BoundFunction<Function>();
}

// Wraps a one-time completion so that it does nothing once `owner` is gone.
template <class T, class Function>
auto whileAlive(const T* owner, Function function) {
    return [owner = owner->GetHandle(), function = std::move(function)](auto&&... args) mutable {
        if (Tracked::Find(owner)) function(std::forward<decltype(args)>(args)...);
    };
}

}  // namespace engine
