#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "editor/ui/Mediator.h"
#include "editor/ui/UIMapper.h"

namespace editor {

using WindowMapper = UIMapper<EditorWindowName, BaseWindowMediator, WindowView>;

// Makes windows from their templates.
class WindowsProvider : public ManagersInjector {
public:
    WindowsProvider();

    std::unique_ptr<BaseWindowMediator> Get(EditorWindowName window) const;  // null: there is none

private:
    WindowMapper _map;
};

// Shows one window at a time. Those that it hides under the current one wait on a stack.
class WindowsManager : public Manager {
public:
    OneListener<EditorWindowName> Opened, Closed;
    OneListener<> ClosedAll;  // no window is left

    // Opens a window over the current one, which comes back afterwards.
    void Open(EditorWindowName window, std::shared_ptr<WindowData> data = nullptr);
    // Opens a window in place of all others.
    void ForceOpen(EditorWindowName window, std::shared_ptr<WindowData> data = nullptr);
    void Close() { Close(false); }
    void Close(EditorWindowName window);  // if it is the current one
    void CloseTo(EditorWindowName window);
    void CloseAll(const std::function<void()>& callback = nullptr);
    void HideCurrentWindow();
    bool IsSameWindowOpened(EditorWindowName window) const { return _current && _current->Name == window; }
    bool IsAnyOpened() const { return _current != nullptr; }

protected:
    void OnInitialize() override;
    void OnDispose() override;

private:
    void OpenWindow(EditorWindowName window, std::shared_ptr<WindowData> data);
    void Close(bool opensAnother);
    void OnEscape();

    BaseWindowMediator* _current = nullptr;
    std::vector<BaseWindowMediator*> _windowsStack;
    WindowsProvider _provider;
    std::map<EditorWindowName, std::unique_ptr<BaseWindowMediator>> _cache;
};

}  // namespace editor
