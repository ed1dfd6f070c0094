#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "core/Game.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Time.h"
#include "engine/scene/Frame.h"

namespace game {

// What the engine's console says, told at the start of the next frame: it may be written to on any thread and
// at any moment, even while the screen is drawn.
class MainThreadLog {
public:
    struct Message : ConsoleMessage {
        Duration Time;  // since the device was started, when it was written
    };
    using Listener = std::function<void(const Message&)>;

    ~MainThreadLog() { Stop(); }

    void Start(Listener listener) {
        Stop();
        _listener = std::make_shared<Listener>(std::move(listener));
        _stop = Console::Listen([weak = std::weak_ptr(_listener)](const ConsoleMessage& message) {
            const Duration time = Duration::Milliseconds(Engine::Clock().Milliseconds());
            Engine::Frame().Post([weak, copy = Message{message, time}] {
                if (const auto listener = weak.lock()) (*listener)(copy);
            });
        });
    }
    void Stop() {
        if (_stop) _stop();
        _stop = nullptr;
        _listener = nullptr;
    }

private:
    std::shared_ptr<Listener> _listener;
    std::function<void()> _stop;
};

}  // namespace game
