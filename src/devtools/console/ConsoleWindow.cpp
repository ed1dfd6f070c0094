/*
 * Shows the debug console: rows copied from one label, the counts, and the controls around them.
 * ConsoleWindowLogger owns the entries. While the window is open, OnAdded adds a row for a new
 * entry that fits the view, and UpdateLogger throws the rows away and makes them again when the
 * view changes or the filter is applied. What is saved or uploaded comes from
 * ConsoleActivator::Log instead, so neither view nor filter limits it. Bind has to run first,
 * since the other methods use the parts it finds without a check.
 */
#include "devtools/console/ConsoleWindow.h"

#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "core/data/ConstPath.h"
#include "core/log/Log.h"
#include "devtools/console/ConsoleActivator.h"
#include "devtools/console/ConsoleCommands.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<ConsoleWindow> components;

namespace {

// The time in front counts, too. AddLog marks the cut with [...].
constexpr size_t _maxCharInMessage = 2048;
constexpr float _consolePanelLeftMax = 450;
constexpr double DELAY_SCROLL_UPDATE = 0.1;

std::string LinesOf(std::string log) {
    // An empty log becomes a single line break.
    if (!log.ends_with('\n')) log += '\n';
    return log;
}

}  // namespace

ConsoleWindow& ConsoleWindow::Create(SceneObject& owner) {
    auto& window = *Template::Load("DevTools/ConsoleWindow")->Instantiate(&owner).Get<ConsoleWindow>();
    window.SetOpen(true);
    return window;
}

void ConsoleWindow::Bind(Binder& bind) {
    using Self = ConsoleWindow;
    _canvas = &bind.Needs<Canvas>();
    bind("_panel", _panel)("_settingsPanel", _settingsPanel);
    bind("_FPSPanel", _FPSPanel)("_windowsCountPanel", _windowsCountPanel);
    bind("_logTextCacheObj", _logTextCacheObj)("_logsScrollView", _logsScrollView);
    bind("_filterText", _filterText)("_commandText", _commandText);
    bind("_dropBoxFileName", _dropBoxFileName)("_uploadButton", _uploadButton);
    bind("_logCountText", _logCountText)("_errorCountText", _errorCountText);
    bind("_warningCountText", _warningCountText)("_exceptionCountText", _exceptionCountText);
    bind("_consoleCountText", _consoleCountText);

    const struct {
        std::string_view Name;
        Delegate<void()> Listener;
    } buttons[] = {
        {"logButton", on<&Self::ShowLog>(this)},
        {"warningButton", on<&Self::ShowWarning>(this)},
        {"errorButton", on<&Self::ShowError>(this)},
        {"exceptionButton", on<&Self::ShowException>(this)},
        {"consoleButton", on<&Self::ShowConsole>(this)},
        {"filterButton", on<&Self::UpdateLogger>(this)},
        {"clearButton", on<&Self::Clear>(this)},
        {"sendButton", on<&Self::SendCommand>(this)},
        {"saveButton", on<&Self::SaveAllLogs>(this)},
        {"desktopButton", on<&Self::SaveLogsToDesktop>(this)},
        {"_uploadButton", on<&Self::SendLogToService>(this)},
        {"sizeButton", on<&Self::ResizeToggle>(this)},
        {"settingsButton", on<&Self::ToggleSettings>(this)},
        {"hideButton", on<&Self::Hide>(this)},
    };
    // A button that is still null after bind is passed over. The one for uploads is also kept as a
    // member, because it is locked while an upload is on its way.
    for (const auto& [name, listener] : buttons) {
        Ref<Button> button;
        bind(name, button);
        if (button) button->CLICK.Add(listener);
    }
    const struct {
        std::string_view Name;
        Delegate<void(bool)> Listener;
    } toggles[] = {
        {"autoUpdateToggle", on<&Self::SetAutoUpdate>(this)},
        {"fpsToggle", on<&Self::ShowFPS>(this)},
        {"windowsToggle", on<&Self::ShowWindowPanel>(this)},
    };
    for (const auto& [name, listener] : toggles) {
        Ref<Toggle> toggle;
        bind(name, toggle);
        if (toggle) toggle->VALUE_CHANGED.Add(listener);
    }
}

// --- open and closed ---

void ConsoleWindow::SetOpen(bool open) {
    auto& added = ConsoleWindowLogger::OnAdded();
    // Taken off first in either case: a closed window makes no rows, and opening twice doesn't
    // listen twice.
    added.Remove(on<&ConsoleWindow::OnAdded>(this));
    _panel->Object().SetActive(open);
    _settingsPanel->SetActive(false);
    // The small panels stay in sight when the console is closed.
    _canvas->SetEnabled(open || _FPSPanel->IsActiveSelf() || _windowsCountPanel->IsActiveSelf());
    if (!open) return;
    added.Add(on<&ConsoleWindow::OnAdded>(this));
    // Catches up on what was recorded while the window was closed.
    UpdateCounters();
    UpdateLogger();
}

void ConsoleWindow::Hide() {
    ConsoleActivator::CloseConsole();
}

void ConsoleWindow::Resize(bool isShort) {
    _isConsolePanelRightFlag = isShort;
    // Short, the panel begins 450 units further right; full, at 0.
    _panel->SetOffsetMin({isShort ? _consolePanelLeftMax : 0, 0});
    ScrollToDown();
}

void ConsoleWindow::ToggleSettings() {
    _settingsPanel->SetActive(!_settingsPanel->IsActiveSelf());
}

void ConsoleWindow::ShowFPS(bool shown) {
    // Switches only the panel. Whether the canvas stays on for it after closing is decided in
    // SetOpen.
    _FPSPanel->SetActive(shown);
}

void ConsoleWindow::ShowWindowPanel(bool shown) {
    _windowsCountPanel->SetActive(shown);
}

// --- the list ---

void ConsoleWindow::Show(View view) {
    _view = view;
    UpdateLogger();
}

void ConsoleWindow::SetAutoUpdate(bool on) {
    // Makes the rows that were missed while this was off; from here on OnAdded adds them one by
    // one.
    if (on) UpdateLogger();
    _isAutoUpdateLogs = on;
}

void ConsoleWindow::UpdateLogger() {
    for (const Ref<SceneObject>& row : std::exchange(_logs, {}))
        row->Destroy();
    const std::string filter = ToLower(_filterText->Text());
    for (const ConsoleWindowLoggerLog& log : ConsoleWindowLogger::Current().Logs()) {
        // Both sides are in lower case, and the search covers the time in front as well as the
        // whole text, also the part that AddLog cuts off.
        if (_view.Shows(log) && (filter.empty() || ToLower(log.ToString()).find(filter) != std::string::npos))
            AddLog(log);
    }
    ScrollToDown();
}

// New messages are shown even if they don't match the filter, until the list is made anew.
void ConsoleWindow::OnAdded(const ConsoleWindowLoggerLog& log) {
    if (_isAutoUpdateLogs && _view.Shows(log)) {
        // Rows outlive the entries that the logger drops: it keeps 100 plain messages, while up to
        // 512 rows can pile up here until UpdateLogger brings them back to 100 at most. With 512
        // rows the oldest goes before the new one comes.
        if (_logs.size() >= ConsoleWindowLogger::MAX_LOGS) {
            _logs.front()->Destroy();
            _logs.pop_front();
        }
        AddLog(log);
        ScrollToDown();
    }
    UpdateCounters();
}

void ConsoleWindow::AddLog(const ConsoleWindowLoggerLog& log) {
    std::string text = log.ToString();
    const std::string_view start = FirstCharacters(text, _maxCharInMessage);
    // The start may point into the text, so the new string is complete before the text is
    // replaced.
    if (start.size() < text.size()) text = std::string(start) + R"(<color="white"><b>[...]</b></color>)";
    SceneObject& row = Template::Copy(_logTextCacheObj->Object(), _logTextCacheObj->Object().Parent());
    row.Get<Label>()->SetText(text);
    row.SetActive(true);
    _logs.emplace_back(&row);
}

void ConsoleWindow::UpdateCounters() {
    const ConsoleWindowLogger& logger = ConsoleWindowLogger::Current();
    // Totals, not the number of rows: after 150 plain messages this says 150, though the logger
    // keeps 100.
    _logCountText->SetText(std::to_string(logger.Count(MessageType::Log)));
    _errorCountText->SetText(std::to_string(logger.Count(MessageType::Error)));
    _warningCountText->SetText(std::to_string(logger.Count(MessageType::Warning)));
    _exceptionCountText->SetText(std::to_string(logger.Count(MessageType::Exception)));
    _consoleCountText->SetText(std::to_string(logger.ConsoleCount()));
}

void ConsoleWindow::Clear() {
    // Empties only the logger. ConsoleActivator::Log isn't touched, so a file saved later still
    // has the older messages.
    ConsoleWindowLogger::Current().Clear();
    UpdateLogger();
    UpdateCounters();
}

void ConsoleWindow::ScrollToDown() {
    // Each call starts the wait anew, so a burst of messages ends in one scroll, 0.1 seconds after
    // the last.
    StopRoutines();
    StartRoutine(ScrollLater());
}

Routine ConsoleWindow::ScrollLater() {
    co_await Seconds(DELAY_SCROLL_UPDATE);
    _logsScrollView->SetNormalizedPosition({0, 0});
}

// --- commands ---

void ConsoleWindow::SendCommand() {
    const std::string command = _commandText->Text();
    if (command.empty()) return;
    // Recorded before it is sent, so that messages caused by the command come after it.
    ConsoleWindowLogger::Current().AddLogData({.value = command + '\n',
                                               .time = Duration::Milliseconds(Engine::Clock().Milliseconds()),
                                               .IsConsoleLog = true});
    ConsoleCore::Send(command);
    _commandText->SetText("");
    // Lists the command even when automatic updating is off, provided the view and the filter let
    // it through.
    UpdateLogger();
}

// --- files ---

void ConsoleWindow::SaveAllLogs() {
    SaveLogs(ConstPath::APPLICATION(), true);
}

void ConsoleWindow::SaveLogsToDesktop() {
    const char* home = std::getenv("HOME");
    // Without HOME nothing is saved.
    if (home) SaveLogs(std::string(home) + "/Desktop", false);
}

void ConsoleWindow::SaveLogs(const std::string& folder, bool tell) {
    const Device& device = Engine::Device();
    const std::string path = Format("{0}/{1} {2} {3}.txt", folder, device.Platform, device.ApplicationVersion,
                                    FormatDate(Engine::Clock().DeviceLocal(), "yyyy_M_d H_m_s"));
    try {
        WriteFile(path, LinesOf(ConsoleActivator::Log()));
        // Logged after writing, so this line isn't in the file it names.
        if (tell) MVC::Log::Info(Channel::Log, "[Console] Saving Log to: {0}", path);
    } catch (const std::system_error& error) {
        Console::Error(std::string("[Console] ") + error.what());
    }
}

void ConsoleWindow::SendLogToService() {
    const std::string fileName = FormatDate(Engine::Clock().DeviceLocal(), "dd-MM-yy_HH-mm-ss") + ".txt";
    const std::string path = ConstPath::APPLICATION() + '/' + fileName;
    _dropBoxFileName->SetText(fileName);
    try {
        WriteFile(path, LinesOf(ConsoleActivator::Log()));
    } catch (const std::system_error& error) {
        return _dropBoxFileName->SetText(error.what());
    }
    _consoleLogSender.SetFileName(fileName);
    _consoleLogSender.SetFilePath(path);
    _consoleLogSender.UPLOAD_RESPONSE().Add(on<&ConsoleWindow::UploadCallback>(this));
    // The button is locked only if an answer is to come, for UploadCallback is what frees it
    // again.
    if (_consoleLogSender.UploadFile()) {
        _uploadButton->SetInteractable(false);
    } else {
        _dropBoxFileName->SetText("Not sent");
    }
    // The upload has its own copy of the log.
    std::error_code ignored;
    // With an error code this doesn't throw; a file that can't be deleted just stays.
    std::filesystem::remove(path, ignored);
}

void ConsoleWindow::UploadCallback(const HttpAnswer& answer, const std::string& fileName) {
    _dropBoxFileName->SetText(answer.Error.empty() ? fileName : answer.Error);
    _uploadButton->SetInteractable(true);
}

}  // namespace game
