#include "devtools/console/ConsoleLogHandlerManager.h"

#include "devtools/console/ConsoleActivator.h"

namespace game {

// In the first pass of the boot, so that exceptions in the later ones are noticed, too.
void ConsoleLogHandlerManager::InitializeData() {
    _log.Start([this](const MainThreadLog::Message& message) { OnMessage(message); });
}

void ConsoleLogHandlerManager::OnMessage(const MainThreadLog::Message& message) {
    if (message.Type != MessageType::Exception) return;
    const MainThreadLog::Message exception = message;
    _log.Stop();
    // Once more, so that the exception is also the last entry of the log that is sent in.
    ConsoleActivator::LogMessage(exception.Text, exception.Stack, exception.Type);
    ConsoleActivator::SendLogsToService();
}

void ConsoleLogHandlerManager::ClearConsole() {
    ConsoleActivator::ClearConsole();
}

}  // namespace game
