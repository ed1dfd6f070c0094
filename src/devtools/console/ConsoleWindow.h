#pragma once

#include <deque>
#include <string>
#include <vector>

#include "devtools/console/ConsoleLogSender.h"
#include "devtools/console/ConsoleWindowLogger.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace game {

// The debug console: the recorded messages, one type at a time, with their counts, a filter and a line for
// commands. Saves the log to a file, and sends it in. Its panels with the frame rate and the number of
// windows stay while it is hidden.
class ConsoleWindow : public Component {
public:
    // Shown, below the object that opened it first; it stays as long as that.
    static ConsoleWindow& Create(SceneObject& owner);

    bool IsOpen() const { return _panel->Object().IsActiveSelf(); }
    void SetOpen(bool open);

    void Clear();
    // Writes the log to a file and uploads it.
    void SendLogToService();

    void ResizeFull() { Resize(false); }
    void ResizeShort() { Resize(true); }  // the left part of the game stays in sight
    void ResizeToggle() { Resize(!_isConsolePanelRightFlag); }

    void Bind(Binder& bind) override;

private:
    // What is listed: messages of one type, or what was typed.
    struct View {
        MessageType Type = MessageType::Log;
        bool IsTyped = false;

        bool Shows(const ConsoleWindowLoggerLog& log) const {
            return log.IsConsoleLog ? IsTyped : !IsTyped && log.type == Type;
        }
    };

    void Show(View view);
    void ShowLog() { Show({MessageType::Log}); }
    void ShowWarning() { Show({MessageType::Warning}); }
    void ShowError() { Show({MessageType::Error}); }
    void ShowException() { Show({MessageType::Exception}); }
    void ShowConsole() { Show({.IsTyped = true}); }

    void UpdateLogger();
    void OnAdded(const ConsoleWindowLoggerLog& log);
    void AddLog(const ConsoleWindowLoggerLog& log);
    void UpdateCounters();
    void ScrollToDown();
    Routine ScrollLater();
    void Resize(bool isShort);

    void SendCommand();
    void SetAutoUpdate(bool on);
    void ToggleSettings();
    void ShowFPS(bool shown);
    void ShowWindowPanel(bool shown);
    void SaveAllLogs();
    void SaveLogsToDesktop();
    void SaveLogs(const std::string& folder, bool tell);
    void UploadCallback(const HttpAnswer& answer, const std::string& fileName);
    void Hide();

    View _view;
    bool _isAutoUpdateLogs = true;
    bool _isConsolePanelRightFlag = false;
    std::deque<Ref<SceneObject>> _logs;  // the rows
    ConsoleLogSender _consoleLogSender;

    Ref<Canvas> _canvas;
    Ref<UiRect> _panel;
    Ref<SceneObject> _settingsPanel;
    Ref<SceneObject> _FPSPanel, _windowsCountPanel;
    Ref<Label> _logTextCacheObj;
    Ref<ScrollView> _logsScrollView;
    Ref<InputField> _filterText, _commandText;
    Ref<Label> _dropBoxFileName;
    Ref<Button> _uploadButton;
    Ref<Label> _logCountText, _errorCountText, _warningCountText, _exceptionCountText, _consoleCountText;
};

}  // namespace game
