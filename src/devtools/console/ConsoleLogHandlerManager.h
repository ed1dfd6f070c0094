#pragma once

#include "core/managers/BaseManager.h"
#include "devtools/console/MainThreadLog.h"

namespace game {

// Sends in the log when something throws for the first time since the game has booted.
class ConsoleLogHandlerManager : public BaseManager {
public:
    void ClearConsole();

    void InitializeData() override;
    void OnDispose() override { _log.Stop(); }

private:
    void OnMessage(const MainThreadLog::Message& message);

    MainThreadLog _log;
};

}  // namespace game
