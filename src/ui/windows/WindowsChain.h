#pragma once

#include <memory>
#include <vector>

#include "core/events/OneListener.h"
#include "ui/WindowData.h"
#include "ui/WindowType.h"

namespace game {

class BaseWindowMediator;
class WindowsProvider;

// The stack of open windows. The top one is the window that the player uses. One below it is either still
// shown, when it opened another above itself, or hidden, when it opened another in its place; then it shows
// again when its turn comes.
class WindowsChain : public Tracked {
public:
    explicit WindowsChain(WindowsProvider& provider) : _provider(provider) {}

    Listeners<BaseWindowMediator&>& OPENED() { return _openedListener; }
    Listeners<WindowType>& OPEN() { return _openListener; }
    Listeners<WindowType>& CLOSE() { return _closeListener; }  // before it hides
    Listeners<>& CLOSE_ALL() { return _closeAllListener; }     // the stack has become empty

    bool IsExist() { return Top() != nullptr; }
    WindowType CurrentType();  // None when no window is open
    // Whether a window is closing just now. What its listeners open meanwhile has to wait.
    bool IsClosing() const { return _closing > 0; }

    // On top of what is there. False when there is no such window or it does not take the data.
    bool OpenNew(WindowType type, std::shared_ptr<WindowData> data);
    // Opens the window in place of all others, without CLOSE_ALL; if one of them is closing, after that.
    void ForceOpen(WindowType type, std::shared_ptr<WindowData> data);

    void Close();
    void Close(WindowType type);      // if it is on top
    void CloseTo(WindowType type);    // until it is on top; all, when it is not open
    void CloseFrom(WindowType type);  // with all above it; nothing, when it is not open
    void CloseAll();

private:
    struct Window {
        WindowType Type;
        std::shared_ptr<WindowData> Data;
    };

    void Open(WindowType type, std::shared_ptr<WindowData> data);
    void OpenAbove(WindowType type, std::shared_ptr<WindowData> data);
    void Show();
    void Hide(bool pop);
    void HideAll();
    void EndClosing();
    BaseWindowMediator* Top();

    WindowsProvider& _provider;
    std::vector<Ref<BaseWindowMediator>> _windows;  // a window may be there twice
    std::vector<Window> _forced;                    // to be opened as soon as no window is closing
    int _closing = 0;

    OneListener<BaseWindowMediator&> _openedListener;
    OneListener<WindowType> _openListener;
    OneListener<WindowType> _closeListener;
    OneListener<> _closeAllListener;
};

}  // namespace game
