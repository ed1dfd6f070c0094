#pragma once

#include <stdexcept>
#include <thread>

#include "core/Game.h"

namespace game {

class ThreadException : public std::logic_error {
public:
    ThreadException() : std::logic_error("called on another thread") {}
};

// Remembers the thread that it was made on, for what may be used there only.
class EnvironmentThread {
public:
    bool IsEnviromentThread() const { return std::this_thread::get_id() == _id; }
    void AssertEnviromentThread() const {
        if (!IsEnviromentThread()) throw ThreadException();
    }

private:
    std::thread::id _id = std::this_thread::get_id();
};

}  // namespace game
