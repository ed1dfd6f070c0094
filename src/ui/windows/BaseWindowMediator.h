#pragma once

#include <concepts>
#include <memory>
#include <stdexcept>
#include <utility>

#include "core/managers/BaseManager.h"
#include "ui/WindowData.h"
#include "ui/WindowType.h"

namespace game {

class BaseWindowView;
enum class SoundsUIName;

enum class StatusWindow {
    None,  // never shown yet
    Open,
    Close
};

// The logic of a window. There is one for each type, made with the first opening and used again for every
// later one. Windows derive from WindowMediator, override the hooks they need (the base's own are empty where
// nothing else is said) and subscribe to their buttons in ShowStart.
class BaseWindowMediator : public HandlersHolder {
public:
    // --- hooks, in the order of a window's life ---

    virtual void OnMediate() {}  // once, when the window was made
    virtual void SetData(std::shared_ptr<WindowData> data) = 0;
    virtual void ShowStart() {}  // to fill the view, which is not active yet
    virtual void ShowEnd() {}    // the window has appeared
    virtual void HideStart() {}  // however the window closes. What was subscribed is gone already
    virtual void HideEnd() {}
    // The view is destroyed. No listener may reach the mediator any more, not even in the rest of this frame.
    virtual void UnMediate() {
        ResetHandlers();
        Expire();
    }

    // --- what the player can do to any window. By default each closes it ---

    virtual void CloseButtonClick() { Close(); }
    virtual void BackButtonClick() { Close(); }
    virtual void OnMisClick() { Close(); }  // a tap beside the window

    // Closes the window that is on top, which is this one whenever the player has just used it. What may
    // run later calls CloseSelf.
    virtual void Close();

    // Opens another window in place of this one, which shows again when the other has closed.
    void OpenWindow(WindowType type, std::shared_ptr<WindowData> data = nullptr) {
        _openWindow.Invoke(type, std::move(data));
    }
    void OpenWindowAbove(WindowType type, std::shared_ptr<WindowData> data = nullptr) {
        _openWindowAbove.Invoke(type, std::move(data));
    }

    virtual SoundsUIName OpenPopupSound() const;
    virtual SoundsUIName CloseButtonClickSound() const;
    virtual void PlayOpenPopupSound() const;
    void PlayCloseButtonSound() const;

    // --- for the stack of windows ---

    void Mediate(BaseWindowView& view, ManagersContexts& context);
    void Show();
    // From then on the window hears the back key and taps beside it.
    void Activate();
    void Deactivate();
    void Hide();

    BaseWindowView& View() const;
    WindowType Type() const { return _type; }
    void SetType(WindowType type) { _type = type; }
    StatusWindow Status() const { return _status; }

    Listeners<>& ON_SHOW_START() { return _onShowStart; }
    Listeners<>& ON_SHOW_END() { return _onShowEnd; }
    Listeners<>& ON_HIDE_START() { return _onHideStart; }
    Listeners<>& ON_HIDE_END() { return _onHideEnd; }
    // The window asks for another one: in its place, or above it.
    using Request = Listeners<WindowType, std::shared_ptr<WindowData>>;
    Request& OPEN_WINDOW() { return _openWindow; }
    Request& OPEN_WINDOW_ABOVE() { return _openWindowAbove; }

protected:
    // Listens as long as the window is shown.
    template <class Event>
    void Subscribe(Event& event, typename Event::Listener listener) {
        _subscriptions.Add(event, listener);
    }

    // Closes this window, and those above it, wherever it is on the stack.
    void CloseSelf();
    // Before the window has appeared, a tap may be meant for what was there until now.
    bool HasAppeared() const { return _hasAppeared; }

private:
    void OnShown();
    void MisClick();

    Ref<BaseWindowView> _view;
    WindowType _type = WindowType::None;
    StatusWindow _status = StatusWindow::None;
    bool _hasAppeared = false;
    Subscriptions _subscriptions;

    OneListener<> _onShowStart;
    OneListener<> _onShowEnd;
    OneListener<> _onHideStart;
    OneListener<> _onHideEnd;
    OneListener<WindowType, std::shared_ptr<WindowData>> _openWindow;
    OneListener<WindowType, std::shared_ptr<WindowData>> _openWindowAbove;
};

// A mediator that knows the types of its view and of its data.
template <class T, class Z = WindowData>
class WindowMediator : public BaseWindowMediator {
public:
    using ViewType = T;

    // A window that is opened without data gets an empty record.
    void SetData(std::shared_ptr<WindowData> data) override {
        std::shared_ptr<Z> record = std::dynamic_pointer_cast<Z>(data);
        if (!record && data) throw std::invalid_argument("the window got data of another kind");
        if constexpr (std::default_initializable<Z>) {
            if (!record) record = std::make_shared<Z>();
        }
        if (!record) throw std::invalid_argument("the window needs data");
        _data = std::move(record);
    }

protected:
    T& Target() const { return static_cast<T&>(View()); }
    Z& Data() const { return *_data; }

    // Closes the window, then calls the function with the data that it was shown with. By that time the same
    // window may be open again, with the data of the next in the queue.
    template <class Function>
    void CloseThen(Function then) {
        const std::shared_ptr<Z> data = _data;
        Close();
        then(*data);
    }
    // The other way round. The function may open windows; if it has opened this one anew, it stays open.
    template <class Function>
    void CloseAfter(Function first) {
        const std::shared_ptr<Z> data = _data;
        first(*data);
        if (data == _data && Status() == StatusWindow::Open) Close();
    }

private:
    std::shared_ptr<Z> _data;
};

}  // namespace game
