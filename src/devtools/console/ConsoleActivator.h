#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "devtools/console/MainThreadLog.h"
#include "devtools/console/UnlockZone.h"
#include "engine/scene/Component.h"

namespace game {

class ConsoleWindow;

// Records what the engine's console says from the start of the program on, and opens the debug console for
// whoever taps the right places of the screen one after another. There is one, which a restart spares.
//
//     "ConsoleActivator": {"_unlockZone": ["TopLeft", "BottomRight", "TopLeft"], "_unlockZoneSize": 300}
//
// gives it another code, of places that UnlockZone.h names, and squares of so many pixels to tap.
class ConsoleActivator : public Component {
public:
    static bool IsActive();
    // Opens only by force, so that nothing but the access code shows the console to a player.
    static void Activate(bool activate, bool force);
    static void OpenConsole() { Activate(true, false); }
    static void CloseConsole() { Activate(false, false); }

    // Records the message like one of the engine's console.
    static void LogMessage(const std::string& condition, const std::string& stackTrace, MessageType type);
    static void SendLogsToService();
    // All that was recorded, for a file.
    static std::string Log();

    static bool Exists() { return bool(_This); }
    static void ClearConsole();

    // How large the places to tap are, in pixels: to be read or changed once there is an activator.
    static float& UnlockZoneSize() { return _This->_unlockZoneSize; }
    // Forgets what was tapped of the code so far.
    static void UnlockProgressReset() {
        if (_This) _This->_unlockProgress = 0;
    }

    void Bind(Binder& bind) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void Record(std::string_view condition, std::string_view stackTrace, MessageType type, Duration time);
    void TestTouch(Vec2 at);

    static Ref<ConsoleActivator> _This;

    // All that was recorded: the latest here, and what came before it in a file.
    std::string _mainLogBuilder;
    static std::string FileOfLog();

    MainThreadLog _log;
    Ref<ConsoleWindow> _consoleWindowInstance;
    float _unlockZoneSize = 200;
    // Once around the screen from the left, and back.
    std::vector<UnlockZoneType> _unlockZone{
        UnlockZoneType::CenterLeft,   UnlockZoneType::TopCenter,  UnlockZoneType::CenterRight,
        UnlockZoneType::BottomCenter, UnlockZoneType::CenterLeft, UnlockZoneType::BottomCenter,
        UnlockZoneType::CenterRight,  UnlockZoneType::TopCenter,  UnlockZoneType::CenterLeft};
    size_t _unlockProgress = 0;
};

}  // namespace game
