#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class MessageType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

struct ConsoleMessage {
    MessageType Type;
    std::string Text;
    std::string Stack;
};

// The engine's console: every message is printed and handed to the listeners. May be written to from
// any thread; listeners are called on the thread that writes, and what they write meanwhile is printed
// but not handed on.
class Console {
public:
    using Listener = std::function<void(const ConsoleMessage&)>;

    static void Write(MessageType type, std::string_view text, std::string_view stack = {});
    static void Log(std::string_view text) { Write(MessageType::Log, text); }
    static void Warning(std::string_view text) { Write(MessageType::Warning, text); }
    static void Error(std::string_view text) { Write(MessageType::Error, text); }

    // Listens until the returned function is called.
    [[nodiscard]] static std::function<void()> Listen(Listener listener);

    // Whether messages are printed. Listeners get them in any case.
    static void SetPrinting(bool printing);

    // Writes the exception that is being handled, with the place that it came from.
    static void WriteCaught(std::string_view origin);
};

// What the exception that is being handled says.
std::string caughtMessage();

// Runs a callback of the game. What it throws is written to the console and goes no further, so that
// one bad listener never ends the game.
template <class Function>
void guarded(std::string_view origin, Function&& function) {
    try {
        function();
    } catch (...) {
        Console::WriteCaught(origin);
    }
}

}  // namespace engine
