#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace KelvorinSDK {

enum class PromiseState { Pending = 0, Resolved = 1, Rejected = 2 };

template <class T = void>
class Promise;

// An outcome that comes once, now or later. Whoever makes a promise keeps one copy and hands out others: all
// of them are the same promise. A callback that is added after the outcome runs at once, or never when it
// waits for the other outcome.
template <>
class Promise<void> {
public:
    using Callback = std::function<void()>;

    Promise() : Promise(std::make_shared<Core>()) {}

    PromiseState State() const { return _core->State; }

    void Done(Callback onResolved) const { Subscribe(_core->OnResolved, onResolved, PromiseState::Resolved); }
    void Rejected(Callback onRejected) const {
        Subscribe(_core->OnRejected, onRejected, PromiseState::Rejected);
    }

    // Only the first of these two counts.
    void Resolve() const {
        if (Settle(PromiseState::Resolved)) CallBack(_core, &Core::OnResolved);
    }
    void Reject() const {
        if (Settle(PromiseState::Rejected)) CallBack(_core, &Core::OnRejected);
    }

    void ClearHandlers() const { _core->Clear(); }

protected:
    struct Core {
        virtual ~Core() = default;
        virtual void Clear() {
            OnResolved.clear();
            OnRejected.clear();
        }

        PromiseState State = PromiseState::Pending;
        std::vector<Callback> OnResolved, OnRejected;
    };

    explicit Promise(std::shared_ptr<Core> core) : _core(std::move(core)) {}

    template <class Function>
    void Subscribe(std::vector<Function>& list, Function& callback, PromiseState outcome) const {
        if (State() == PromiseState::Pending) {
            list.push_back(std::move(callback));
        } else if (State() == outcome) {
            callback();
        }
    }
    // The state changes before the callbacks run: one that asks again is answered at once.
    bool Settle(PromiseState outcome) const {
        if (State() != PromiseState::Pending) return false;
        _core->State = outcome;
        return true;
    }
    // Holds the promise itself: a callback may drop the last copy.
    static void CallBack(const std::shared_ptr<Core> core, std::vector<Callback> Core::*list) {
        for (const Callback& callback : std::exchange((*core).*list, {}))
            callback();
        core->Clear();
    }

    std::shared_ptr<Core> _core;
};

// A promise that brings a result.
template <class T>
class Promise : public Promise<void> {
public:
    Promise() : Promise<void>(std::make_shared<ResultCore>()) {}

    // Callbacks that take the result run before those that don't.
    template <class Function>
    void Done(Function onResolved) const {
        if constexpr (std::is_invocable_v<Function, const T&>) {
            if (State() == PromiseState::Pending) {
                Result().OnResult.push_back(std::move(onResolved));
            } else if (State() == PromiseState::Resolved) {
                onResolved(std::as_const(Result().Value));
            }
        } else {
            Promise<void>::Done(std::move(onResolved));
        }
    }

    void Resolve(T result) const {
        if (!Settle(PromiseState::Resolved)) return;
        const auto core = std::static_pointer_cast<ResultCore>(_core);
        core->Value = std::move(result);
        for (const auto& callback : std::exchange(core->OnResult, {}))
            callback(std::as_const(core->Value));
        CallBack(core, &Core::OnResolved);
    }

private:
    struct ResultCore : Core {
        void Clear() override {
            Core::Clear();
            OnResult.clear();
        }

        T Value{};
        std::vector<std::function<void(const T&)>> OnResult;
    };

    ResultCore& Result() const { return static_cast<ResultCore&>(*_core); }
};

// Resolves when all of them have, at once when there are none, and is rejected with the first that is.
template <class Promises>
Promise<> WhenAll(const Promises& promises) {
    Promise<> all;
    const auto missing = std::make_shared<size_t>(std::size(promises));
    if (*missing == 0) all.Resolve();
    for (const Promise<>& promise : promises) {
        promise.Done([=] {
            if (--*missing == 0) all.Resolve();
        });
        promise.Rejected([=] { all.Reject(); });
    }
    return all;
}

}  // namespace KelvorinSDK
