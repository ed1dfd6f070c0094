#include "devtools/console/ConsoleLogHandlerManager.h"

#include "devtools/console/ConsoleActivator.h"

namespace game {

// From the first pass of the boot on, so that what the others throw in it is heard as well.
void ConsoleLogHandlerManager::InitializeData() {
    _log.Start([this](const MainThreadLog::Message& message) { OnMessage(message); });
}

void ConsoleLogHandlerManager::OnMessage(const MainThreadLog::Message& message) {
    if (message.Type != MessageType::Exception) return;
    const MainThreadLog::Message exception = message;
    _log.Stop();
    // A second time, so that it also stands last, beside what led to it.
    ConsoleActivator::LogMessage(exception.Text, exception.Stack, exception.Type);
    ConsoleActivator::SendLogsToService();
}

void ConsoleLogHandlerManager::ClearConsole() {
    ConsoleActivator::ClearConsole();
}

}  // namespace game
