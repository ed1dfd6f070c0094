/*
 * Prints messages to stderr and then hands them to the listeners on the writing thread. One shared
 * state holds the print lock, the switch and the listeners; a flag for each thread keeps a
 * listener's own messages from being delivered again without end.
 */
#include "engine/base/Console.h"

#include <cstdio>
#include <mutex>

#include "engine/base/Broadcast.h"

namespace engine {
namespace {

struct State {
    std::mutex Printing;
    bool IsPrinting = true;
    Broadcast<const ConsoleMessage&> Messages;
};

State& GetState() {
    static State& state = *new State;  // messages may come until the very end
    return state;
}

// One for each thread, so a delivery on one doesn't hold back messages from another.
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
    {
        // Keeps a message and its stack together in the output. The lock is released before the
        // listeners run, as they may write or call SetPrinting themselves.
        const std::lock_guard lock(state.Printing);
        if (state.IsPrinting) {
            std::fprintf(stderr, "%s%.*s\n", Prefix(type), int(text.size()), text.data());
            if (!stack.empty()) std::fprintf(stderr, "  %.*s\n", int(stack.size()), stack.data());
        }
    }
    if (delivering) return;
    delivering = true;
    state.Messages.Send({type, std::string(text), std::string(stack)});
    delivering = false;
}

std::function<void()> Console::Listen(Listener listener) {
    return GetState().Messages.Listen([listener = std::move(listener)](const ConsoleMessage& message) {
        // An exception that got out of here would leave the delivering flag set, and this thread's
        // later messages would reach no listener.
        try {
            listener(message);
        } catch (...) {
            std::fprintf(stderr, "a console listener failed: %s\n", caughtMessage().c_str());
        }
    });
}

void Console::SetPrinting(bool printing) {
    State& state = GetState();
    const std::lock_guard lock(state.Printing);
    state.IsPrinting = printing;
}

// Throws the current exception again to find its type. Call it only while one is being handled:
// without one, the bare throw ends the program.
std::string caughtMessage() {
    try {
        throw;
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "unknown exception";
    }
}

void Console::WriteCaught(std::string_view origin) {
    Write(MessageType::Exception, caughtMessage(), origin);
}

}  // namespace engine
