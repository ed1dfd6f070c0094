#pragma once

#include <deque>
#include <memory>

#include "core/managers/BaseManager.h"
#include "ui/WindowData.h"
#include "ui/WindowType.h"

namespace game {

class AutoWindowsHandler;
class WindowsChain;
class WindowsDarkeningHandler;
class WindowsProvider;

enum class StateWindowManager { Free, Busy };

// Opens and closes the windows of the game. What is asked for while a window is open waits in a queue; the
// next one opens each time that all have closed.
//
//     WindowsManager().Open(WindowType::UI_Window_Exit);
class WindowsManager : public BaseManager {
public:
    WindowsManager();
    ~WindowsManager() override;

    // A window that the game does not have yet is announced to the player.
    void Open(WindowType type, std::shared_ptr<WindowData> data = nullptr);
    // Closes every window and opens this one at once, before all that wait.
    void ForceOpen(WindowType type, std::shared_ptr<WindowData> data = nullptr);

    void Close();                     // the window on top
    void Close(WindowType type);      // if it is on top
    void CloseTo(WindowType type);    // those above it
    void CloseFrom(WindowType type);  // it and those above it
    void CloseAll();
    void ClearQueue();  // those that wait

    StateWindowManager State() const;
    WindowType CurrentType() const;  // of the window on top; None when no window is open
    bool IsQueueExist() const { return !_queue.empty(); }

    Listeners<WindowType>& OPEN();   // a window shows
    Listeners<WindowType>& CLOSE();  // a window is about to hide
    // The last window has closed, and none waits. This also follows when a window could not be opened, so
    // whoever waits for its end can rely on it.
    Listeners<>& CLOSE_ALL() { return _closeAllListener; }
    // A window is asked for with Open, or has its turn.
    Listeners<>& BEFORE_WINDOW_OPEN() { return _beforeWindowOpen; }

    WindowsProvider& Provider() const { return _provider; }
    WindowsDarkeningHandler& Darkening() const { return _darkening; }

    AutoWindowsHandler& AutoWindows() const { return _autoWindows; }

    void Initialize() override;

private:
    struct Window {
        WindowType Type;
        std::shared_ptr<WindowData> Data;
    };

    void TryOpenQueue();
    void OpenNext();

    WindowsProvider& _provider;
    std::unique_ptr<WindowsChain> _chain;
    WindowsDarkeningHandler& _darkening;
    AutoWindowsHandler& _autoWindows;
    std::deque<Window> _queue;
    bool _isOpening = false;
    OneListener<> _closeAllListener;
    OneListener<> _beforeWindowOpen;
};

}  // namespace game
