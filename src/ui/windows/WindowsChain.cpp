/*
 * Keeps the open windows as a stack with the current one at its end. Opening pushes a window and
 * shows it; closing pops and hides windows, then EndClosing shows what lies below or reports that
 * none is left. Hooks of a window may open or close others in the middle of this, so _closing
 * counts the Hide calls under way, and forced windows wait in _forced until these are done.
 */
#include "ui/windows/WindowsChain.h"

#include <algorithm>
#include <utility>

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/input/Input.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"

namespace game {

BaseWindowMediator* WindowsChain::Top() {
    while (!_windows.empty() && !_windows.back())
        _windows.pop_back();  // its scene was unloaded
    return _windows.empty() ? nullptr : _windows.back().Get();
}

WindowType WindowsChain::CurrentType() {
    const BaseWindowMediator* top = Top();
    return top ? top->Type() : WindowType::None;
}

bool WindowsChain::OpenNew(WindowType type, std::shared_ptr<WindowData> data) {
    BaseWindowMediator* window = _provider.TryGet(type);
    if (!window) return false;
    // Stays false if SetData throws; the window is then not pushed, and the callers go back to the
    // one below.
    bool takesData = false;
    guarded(NameOf(type), [&] {
        window->SetData(std::move(data));
        takesData = true;
    });
    if (!takesData) return false;
    _windows.emplace_back(window);
    Show();
    return true;
}

void WindowsChain::ForceOpen(WindowType type, std::shared_ptr<WindowData> data) {
    _forced.push_back({type, std::move(data)});
    EndClosing();
}

void WindowsChain::Open(WindowType type, std::shared_ptr<WindowData> data) {
    // The window stays on the stack with the status Close, so Show brings it back once it is on
    // top again.
    Hide(false);
    if (!OpenNew(type, std::move(data))) Show();
}

void WindowsChain::OpenAbove(WindowType type, std::shared_ptr<WindowData> data) {
    // The window below no longer hears the back key, so that one press closes only one window.
    if (BaseWindowMediator* below = Top()) below->Deactivate();
    // The window below was never hidden, so on failure this only activates it again.
    if (!OpenNew(type, std::move(data))) Show();
}

void WindowsChain::Show() {
    BaseWindowMediator* window = Top();
    if (!window) return;
    if (window->Status() == StatusWindow::Open) return window->Activate();  // what lay above it is gone
    window->Show();
    // ShowStart may have closed the window; it must not be activated or announced then.
    if (window->Status() != StatusWindow::Open) return;
    Engine::Input().EndTapSeries();
    window->Activate();
    // Hide removes both listeners again. The early return for an open window keeps them from being
    // added twice.
    window->OPEN_WINDOW().Add(on<&WindowsChain::Open>(this));
    window->OPEN_WINDOW_ABOVE().Add(on<&WindowsChain::OpenAbove>(this));
    MVC::Log::Info(Channel::Windows, "[Open] windowType {0}", NameOf(window->Type()));
    _openedListener.Invoke(*window);
    _openListener.Invoke(window->Type());
}

void WindowsChain::Hide(bool pop) {
    BaseWindowMediator* window = Top();
    if (!window) return;
    // Popped before the hooks run, so that a close within them meets the window below and not this
    // one again.
    if (pop) _windows.pop_back();
    // A window covered by Open was hidden then. When CloseAll reaches it, it is only popped, and
    // its hide hooks don't run twice.
    if (window->Status() == StatusWindow::Close) return;
    ++_closing;
    guarded("window closes", [&] { _closeListener.Invoke(window->Type()); });
    window->OPEN_WINDOW().Remove(on<&WindowsChain::Open>(this));
    window->OPEN_WINDOW_ABOVE().Remove(on<&WindowsChain::OpenAbove>(this));
    window->Deactivate();
    window->Hide();
    Engine::Input().EndTapSeries();
    --_closing;
    MVC::Log::Info(Channel::Windows, "[Close] windowType {0}", NameOf(window->Type()));
}

// When a window is closed within the hooks of another closing one, the outer call does the rest.
void WindowsChain::EndClosing() {
    if (IsClosing()) return;
    while (!_forced.empty()) {
        // Taken out first, since hooks run by HideAll may add to the queue. With two waiting, the
        // first opens and is closed again for the second.
        Window next = std::move(_forced.front());
        _forced.erase(_forced.begin());
        HideAll();
        OpenNew(next.Type, std::move(next.Data));
    }
    if (Top()) {
        Show();
    } else {
        _closeAllListener.Invoke();
    }
}

void WindowsChain::Close() {
    if (!Top()) return;
    Hide(true);
    EndClosing();
}

void WindowsChain::Close(WindowType type) {
    if (CurrentType() == type) Close();
}

void WindowsChain::CloseTo(WindowType type) {
    if (!Top()) return;
    // If the type isn't in the chain, every window closes.
    while (Top() && CurrentType() != type)
        Hide(true);
    EndClosing();
}

void WindowsChain::CloseFrom(WindowType type) {
    // Without this check a missing type would keep the loop below running forever, as an empty
    // chain gives None. With A, B, C open and B asked for, C and B close and A shows.
    const bool isOpen = std::ranges::any_of(
        _windows, [&](const Ref<BaseWindowMediator>& window) { return window && window->Type() == type; });
    if (!isOpen) return;
    while (CurrentType() != type)
        Hide(true);
    Close();
}

void WindowsChain::CloseAll() {
    // An empty chain returns here, so the listeners aren't told again that all is closed.
    if (!Top()) return;
    HideAll();
    EndClosing();
}

void WindowsChain::HideAll() {
    while (Top())
        Hide(true);
}

}  // namespace game
