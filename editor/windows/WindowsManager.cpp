/*
 * Makes windows on first use, keeps them in a cache and switches between them. The current window
 * and the stack are plain pointers into that cache, so an entry must not be erased while they are
 * in use. Open puts the current window on the stack and Close brings the top one back, while
 * ForceOpen and CloseAll empty the stack. OnInitialize must come first, because the provider needs
 * the hub to make a window.
 */
#include "editor/windows/WindowsManager.h"

#include "editor/context/HotKeysManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/context/ResourceManager.h"
#include "editor/context/UILayerManager.h"
#include "editor/windows/ConfirmationWindow.h"
#include "editor/windows/EditMapObjectWindow.h"
#include "editor/windows/LoadLocationWindow.h"
#include "editor/windows/LocationInfoWindow.h"
#include "editor/windows/SelectZoneTriggerWindow.h"
#include "editor/windows/SettingsWindow.h"

namespace editor {

WindowsProvider::WindowsProvider() {
    _map.Map<LoadLocationWindowMediator>(EditorWindowName::LoadLocation);
    _map.Map<SettingsWindowMediator>(EditorWindowName::Settings);
    _map.Map<EditMapObjectWindowMediator>(EditorWindowName::EditMapObject);
    _map.Map<ConfirmationWindowMediator>(EditorWindowName::Confirmation);
    _map.Map<SelectZoneTriggerWindowMediator>(EditorWindowName::SelectZoneTrigger);
    _map.Map<LocationInfoWindowMediator>(EditorWindowName::LocationInfo);
}

std::unique_ptr<BaseWindowMediator> WindowsProvider::Get(EditorWindowName window) const {
    SceneObject* object =
        Hub().Resource().Windows().GetInstance(NameOf(window), Hub().UILayer().Get(UILayer::Windows));
    return object ? _map.Get(window, *object, Hub()) : nullptr;
}

void WindowsManager::OnInitialize() {
    _provider.Inject(Hub());
    Subscribe(Hub().HotKeys().Escape, on<&WindowsManager::OnEscape>(this));
}

void WindowsManager::OnDispose() {
    for (const auto& [name, window] : _cache)
        window->UnMediate();
}

// Opens the settings if no window is open. Open windows react to the key themselves.
void WindowsManager::OnEscape() {
    if (!_current) Open(EditorWindowName::Settings);
}

void WindowsManager::Open(EditorWindowName window, std::shared_ptr<WindowData> data) {
    if (IsSameWindowOpened(window)) return;
    if (_current) {
        // Pushed before hiding, since HideCurrentWindow sets _current to null.
        _windowsStack.push_back(_current);
        HideCurrentWindow();
    }
    OpenWindow(window, std::move(data));
}

void WindowsManager::ForceOpen(EditorWindowName window, std::shared_ptr<WindowData> data) {
    // Cleared even when the window is open already, so that nothing comes back after it.
    _windowsStack.clear();
    if (IsSameWindowOpened(window)) return;
    // True holds back ClosedAll, since the next window follows at once; AddZoneTriggerTransaction
    // would take that event as its end.
    if (_current) Close(true);
    OpenWindow(window, std::move(data));
}

void WindowsManager::OpenWindow(EditorWindowName window, std::shared_ptr<WindowData> data) {
    Console::Log("[Windows][Open] window " + std::string(NameOf(window)));
    std::unique_ptr<BaseWindowMediator>& cached = _cache[window];
    // A window that could not be made leaves null here and is tried again next time.
    if (!cached) cached = _provider.Get(window);
    _current = cached.get();
    if (!_current) return;
    _current->SetData(std::move(data));
    _current->Show();
    Opened.Invoke(window);
}

void WindowsManager::Close(EditorWindowName window) {
    if (IsSameWindowOpened(window)) Close();
}

// With A on the stack and B current, A is shown, Closed tells B, B is hidden and Opened tells A.
// With an empty stack, ClosedAll ends the sequence unless another window follows.
void WindowsManager::Close(bool opensAnother) {
    BaseWindowMediator* closed = std::exchange(_current, nullptr);
    const EditorWindowName name = closed ? closed->Name : EditorWindowName::None;
    if (!_windowsStack.empty()) {
        _current = _windowsStack.back();
        _windowsStack.pop_back();
        _current->Show();
    }
    Closed.Invoke(name);
    Console::Log("[Windows][Close] window " + std::string(NameOf(name)));
    if (closed) closed->Hide();
    if (_current) {
        Opened.Invoke(_current->Name);
    } else if (!opensAnother) {
        ClosedAll.Invoke();
    }
}

// With A and B on the stack under C, asking for A closes C and B. If the window is not there, the
// bottom one stays open.
void WindowsManager::CloseTo(EditorWindowName window) {
    while (!_windowsStack.empty() && !IsSameWindowOpened(window))
        Close();
}

// Sends ClosedAll alone, without Closed for the windows, and does so even when none was open.
void WindowsManager::CloseAll(const std::function<void()>& callback) {
    HideCurrentWindow();
    _windowsStack.clear();  // the windows on the stack are hidden already
    ClosedAll.Invoke();
    if (callback) callback();
}

void WindowsManager::HideCurrentWindow() {
    if (BaseWindowMediator* window = std::exchange(_current, nullptr)) window->Hide();
}

}  // namespace editor
