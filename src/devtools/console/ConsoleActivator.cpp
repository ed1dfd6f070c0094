/*
 * Records the log from the start of the session and opens the console by a sequence of touches.
 * Messages reach Record, which keeps the newest text in memory, moves older text to a file and
 * hands each entry to the console's logger. Log joins both parts again. The static functions work
 * on the one living activator, held in _This, and do without it where there is none. The console
 * window is created when it is first opened.
 */
#include "devtools/console/ConsoleActivator.h"

#include <cmath>
#include <filesystem>

#include "core/data/ConstPath.h"
#include "core/records/Define.h"
#include "devtools/console/ConsoleWindow.h"
#include "devtools/console/ConsoleWindowLogger.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<ConsoleActivator> components;
static const Records<UnlockZoneType> records;

Ref<ConsoleActivator> ConsoleActivator::_This;

// The rest goes to a file, since a session may last for days.
constexpr size_t LogInMemory = 16 * 1024;

void ConsoleActivator::Bind(Binder& bind) {
    bind("_unlockZone", _unlockZone)("_unlockZoneSize", _unlockZoneSize);
}

void ConsoleActivator::OnCreate() {
    // A restart loads the startup scene again, with a second activator.
    if (_This) return Object().Destroy();
    _This = this;
    Object().SurviveSceneLoads();
    // Record never lets the buffer grow past this size except for a single longer message, so
    // appending seldom allocates.
    _mainLogBuilder.reserve(LogInMemory);
    std::error_code error;
    // Each session begins with an empty log file. The error code keeps a missing file from
    // throwing.
    std::filesystem::remove(FileOfLog(), error);
    _log.Start([this](const MainThreadLog::Message& message) {
        Record(message.Text, message.Stack, message.Type, message.Time);
    });
}

void ConsoleActivator::OnDestroy() {
    _log.Stop();
    // A second activator, which OnCreate destroys, must not clear the pointer to the first one.
    if (_This.Get() == this) _This = nullptr;
}

// --- recording ---

void ConsoleActivator::Record(std::string_view condition, std::string_view stackTrace, MessageType type,
                              Duration time) {
    // Indexed by the number of the MessageType, so the names have to stand in the order of that
    // enum.
    static constexpr std::string_view Names[] = {"Error", "Assert", "Warning", "Log", "Exception"};
    const bool isPlain = type == MessageType::Log || condition.find("not implemented") != condition.npos;
    ConsoleWindowLoggerLog log{.type = type, .time = time};
    log.value = isPlain ? Format("{0}\n", condition)
                        : Format("\n{0}:\n{1}\n{2}\n", Names[size_t(type)], condition, stackTrace);
    const std::string text = log.ToString();
    // Moves the buffer out before it would overflow: with 16,000 bytes held and 500 to come,
    // 16,500 exceeds 16,384, so the file gets the 16,000 and the buffer starts again with the 500.
    if (_mainLogBuilder.size() + text.size() > LogInMemory) {
        AppendFile(FileOfLog(), _mainLogBuilder);
        _mainLogBuilder.clear();
    }
    _mainLogBuilder += text;
    ConsoleWindowLogger::Current().AddLogData(std::move(log));
}

void ConsoleActivator::LogMessage(const std::string& condition, const std::string& stackTrace,
                                  MessageType type) {
    if (_This)
        _This->Record(condition, stackTrace, type, Duration::Milliseconds(Engine::Clock().Milliseconds()));
}

std::string ConsoleActivator::FileOfLog() {
    return ConstPath::APPLICATION() + "/Console.log";
}

std::string ConsoleActivator::Log() {
    const Device& device = Engine::Device();
    // The file holds the older text and the buffer the newer, so this order keeps the messages in
    // sequence. Without an activator just the device's header is returned.
    return Format("Device: {0} {1} {2}\n{3}\n\nv {4}", device.Type, device.Model, device.Name,
                  FormatDate(Engine::Clock().DeviceLocal(), "dd/MM/yyyy  HH:mm"), device.ApplicationVersion) +
           (_This ? ReadFile(FileOfLog()).value_or("") + _This->_mainLogBuilder : "");
}

// --- the console ---

bool ConsoleActivator::IsActive() {
    return _This && _This->_consoleWindowInstance && _This->_consoleWindowInstance->IsOpen();
}

void ConsoleActivator::Activate(bool activate, bool force) {
    // Opening needs `force`, closing doesn't: Activate(true, false) has no effect.
    if (!_This || (activate && !force)) return;
    Ref<ConsoleWindow>& window = _This->_consoleWindowInstance;
    if (window) {
        window->SetOpen(activate);
    } else if (activate) {
        window = &ConsoleWindow::Create(_This->Object());
    }
}

void ConsoleActivator::SendLogsToService() {
    if (!_This) return;
    if (!_This->_consoleWindowInstance) {
        // Sending is done by the window, so it is created by opening it once and then closed
        // again.
        Activate(true, true);
        Activate(false, false);
    }
    _This->_consoleWindowInstance->SendLogToService();
}

void ConsoleActivator::ClearConsole() {
    if (_This && _This->_consoleWindowInstance) _This->_consoleWindowInstance->Clear();
}

// --- the access code ---

void ConsoleActivator::OnUpdate() {
    const auto touches = Engine::Input().Touches();
    // A touch counts when it ends, and just the first one in the list is looked at.
    if (!touches.empty() && touches.front().IsOver()) TestTouch(touches.front().Position);
}

void ConsoleActivator::TestTouch(Vec2 at) {
    if (IsActive() || _unlockZone.empty()) return;
    const Vec2Int size = Engine::Renderer().ScreenSize();
    const UnlockZoneType step = _unlockZone[_unlockProgress];
    const Vec2 zone = UnlockZone::Zones[size_t(step)];
    // Zones are given as parts of the screen: 0.5 and 0.5 on a screen of 1000 by 2000 put the
    // centre at 500, 1000. With a zone size of 200, a touch hits if it is less than 100 away on
    // both axes.
    const Vec2 distance = at - Vec2{zone.X * float(size.X), zone.Y * float(size.Y)};
    const float half = _unlockZoneSize / 2;
    const bool isHit = std::abs(distance.X) < half && std::abs(distance.Y) < half;
    // A None step also passes over the entry after it: a hit at index 3 leads to 5. A miss at any
    // step starts the sequence anew.
    const size_t steps = step == UnlockZoneType::None ? 2 : 1;
    _unlockProgress = isHit ? _unlockProgress + steps : 0;
    // Compared with "less than", since a step of two may jump past the end.
    if (_unlockProgress < _unlockZone.size()) return;
    // Back to the start before opening, which keeps the index valid for the next touch.
    _unlockProgress = 0;
    Activate(true, true);
    _consoleWindowInstance->ResizeFull();
}

}  // namespace game
