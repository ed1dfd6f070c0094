#include "engine/base/Console.h"

#include <cstdio>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {
namespace {

struct State {
    std::mutex Mutex;
    std::vector<std::shared_ptr<Console::Listener>> Listeners;
    bool Printing = true;
};

State& GetState() {
    static State& state = *new State;  // messages may come until the very end
    return state;
}

thread_local bool delivering = false;

const char* Prefix(MessageType type) {
    switch (type) {
        case MessageType::Error:
            return "error: ";
        case MessageType::Assert:
            return "assert: ";
        case MessageType::Warning:
            return "warning: ";
        case MessageType::Exception:
            return "exception: ";
        default:
            return "";
    }
}

}  // namespace

void Console::Write(MessageType type, std::string_view text, std::string_view stack) {
    State& state = GetState();
    std::vector<std::shared_ptr<Listener>> listeners;
    {
        const std::lock_guard lock(state.Mutex);
        if (state.Printing) {
            std::fprintf(stderr, "%s%.*s\n", Prefix(type), int(text.size()), text.data());
            if (!stack.empty()) std::fprintf(stderr, "  %.*s\n", int(stack.size()), stack.data());
        }
        if (!delivering) listeners = state.Listeners;
    }
    if (listeners.empty()) return;
    delivering = true;
    const ConsoleMessage message{type, std::string(text), std::string(stack)};
    for (const auto& listener : listeners) {
        try {
            (*listener)(message);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "a console listener failed: %s\n", error.what());
        }
    }
    delivering = false;
}

std::function<void()> Console::Listen(Listener listener) {
    State& state = GetState();
    const auto entry = std::make_shared<Listener>(std::move(listener));
    const std::lock_guard lock(state.Mutex);
    state.Listeners.push_back(entry);
    return [entry] {
        State& state = GetState();
        const std::lock_guard lock(state.Mutex);
        std::erase(state.Listeners, entry);
    };
}

void Console::SetPrinting(bool printing) {
    State& state = GetState();
    const std::lock_guard lock(state.Mutex);
    state.Printing = printing;
}

void Console::WriteCaught(std::string_view origin) {
    try {
        throw;
    } catch (const std::exception& error) {
        Write(MessageType::Exception, error.what(), origin);
    } catch (...) {
        Write(MessageType::Exception, "unknown exception", origin);
    }
}

}  // namespace engine
