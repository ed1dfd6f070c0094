#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

// An event that may happen on any thread, such as a console message. Listeners are called on the thread that
// sends, and may come and go meanwhile on any other.
template <class... Args>
class Broadcast {
public:
    using Listener = std::function<void(Args...)>;

    // Listens until the returned function is called.
    [[nodiscard]] std::function<void()> Listen(Listener listener) {
        const auto entry = std::make_shared<Listener>(std::move(listener));
        const std::lock_guard lock(_state->Mutex);
        _state->Listeners.push_back(entry);
        return [entry, state = _state] {
            const std::lock_guard lock(state->Mutex);
            std::erase(state->Listeners, entry);
        };
    }

    void Send(Args... args) const {
        std::vector<std::shared_ptr<Listener>> listeners;
        {
            const std::lock_guard lock(_state->Mutex);
            listeners = _state->Listeners;
        }
        for (const auto& listener : listeners)
            (*listener)(args...);
    }

private:
    struct State {
        std::mutex Mutex;
        std::vector<std::shared_ptr<Listener>> Listeners;
    };
    std::shared_ptr<State> _state = std::make_shared<State>();
};

}  // namespace engine
