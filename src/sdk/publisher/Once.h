#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// The value of an event that has none.
struct Nothing {};

// Calls the function with the value, or without one when it takes none.
template <class Function, class T>
decltype(auto) callWith(Function& function, const T& value) {
    if constexpr (std::is_same_v<T, Nothing>) {
        return function();
    } else if constexpr (std::is_invocable_v<Function&, const T&>) {
        return function(value);
    } else {
        return function();
    }
}

template <class T>
class Once;

// Something that happens once, as those see it who wait for it. Copies stand for the same event.
template <class T = Nothing>
class IOnce {
public:
    bool IsComplete() const { return _state->Result.has_value(); }
    const T& Result() const {  // the default value until it has happened
        static const T none{};
        return IsComplete() ? *_state->Result : none;
    }

    // Calls the function when it happens, or at once when it already has. The function may take the result.
    template <class Function>
    const IOnce& OnComplete(Function callback) const {
        if (const std::shared_ptr<State> state = _state; state->Result) {
            callWith(callback, *state->Result);
        } else {
            state->Waiting.push_back([callback](const T& result) mutable { callWith(callback, result); });
        }
        return *this;
    }

    // Happens together with this, with what the function makes of the result.
    template <class Function>
    auto Map(Function function) const {
        using Out = std::decay_t<decltype(callWith(function, std::declval<const T&>()))>;
        const Once<Out> mapped;
        OnComplete(
            [mapped, function](const T& result) mutable { mapped.Complete(callWith(function, result)); });
        return mapped;
    }

protected:
    struct State {
        std::optional<T> Result;
        std::vector<std::function<void(const T&)>> Waiting;
    };

    // Calls all who wait, in the order in which they came. Only the first result counts.
    void Settle(T result) const {
        const std::shared_ptr<State> state = _state;
        if (state->Result) return;
        state->Result = std::move(result);
        for (const auto& callback : std::exchange(state->Waiting, {}))
            callback(*state->Result);
    }

    std::shared_ptr<State> _state = std::make_shared<State>();
};

// An IOnce for its owner, who completes it.
template <class T = Nothing>
class Once : public IOnce<T> {
public:
    static Once PreCompleted(T result) {
        const Once once;
        once.Complete(std::move(result));
        return once;
    }

    void Complete(T result = {}) const { this->Settle(std::move(result)); }
    // Completes together with the other.
    void Bind(const IOnce<T>& other) const {
        other.OnComplete([self = *this](const auto&... result) { self.Complete(result...); });
    }
    template <class Other>
    void Bind(const IOnce<Other>& other) const {  // without its result
        other.OnComplete([self = *this] { self.Complete(); });
    }
};

// How something ended: well or not, and the value that goes with it. One made of a bool alone has no value:
// it reaches those who wait for any end, but not those who wait for one of the two.
template <class TTrue, class TFalse>
struct BinResult {
    bool Status = false;
    std::optional<TTrue> True = std::nullopt;
    std::optional<TFalse> False = std::nullopt;
};

template <class TTrue, class TFalse>
class BinOnce;

// Something that ends once, well or not, as those see it who wait for it.
template <class TTrue = Nothing, class TFalse = Nothing>
class IBinOnce : public IOnce<BinResult<TTrue, TFalse>> {
public:
    using Outcome = BinResult<TTrue, TFalse>;

    IBinOnce() = default;
    IBinOnce(const IOnce<Outcome>& once) : IOnce<Outcome>(once) {}  // as Map makes them

    bool True() const { return this->Result().Status; }
    bool False() const { return this->IsComplete() && !True(); }

    // Calls the function if it ends this way. The function may take the value.
    template <class Function>
    const IBinOnce& OnTrue(Function callback) const {
        return On(&Outcome::True, std::move(callback));
    }
    template <class Function>
    const IBinOnce& OnFalse(Function callback) const {
        return On(&Outcome::False, std::move(callback));
    }

    // Ends together with this: a good end with what the function makes of the value, a bad one without.
    template <class Function>
    auto MapTrue(Function function) const {
        using Out = std::decay_t<decltype(callWith(function, std::declval<const TTrue&>()))>;
        const BinOnce<Out, Nothing> mapped;
        OnTrue([mapped, function](const TTrue& value) mutable {
            mapped.CompleteTrue(callWith(function, value));
        });
        OnFalse([mapped] { mapped.CompleteFalse(); });
        return mapped;
    }

private:
    template <class Value, class Function>
    const IBinOnce& On(std::optional<Value> Outcome::*value, Function callback) const {
        this->OnComplete([value, callback](const Outcome& result) mutable {
            if (result.*value) callWith(callback, *(result.*value));
        });
        return *this;
    }
};

// An IBinOnce for its owner, who says how it ended.
template <class TTrue = Nothing, class TFalse = Nothing>
class BinOnce : public IBinOnce<TTrue, TFalse> {
public:
    void Complete(BinResult<TTrue, TFalse> result) const { this->Settle(std::move(result)); }
    void CompleteTrue(TTrue value = {}) const { Complete({.Status = true, .True = std::move(value)}); }
    void CompleteFalse(TFalse value = {}) const { Complete({.False = std::move(value)}); }
    // Ends as the other does.
    void Bind(const IBinOnce<TTrue, TFalse>& other) const {
        other.OnComplete([self = *this](const auto& result) { self.Complete(result); });
    }
};

}  // namespace Ambercrest
