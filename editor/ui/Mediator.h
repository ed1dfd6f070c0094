#pragma once

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"
#include "editor/ui/View.h"

namespace editor {

// What whoever shows a view hands over.
struct Data {
    virtual ~Data() = default;
};
struct HudData : Data {};
struct WindowData : Data {};

// Connects the controls of a view with the managers. One is made when its window or panel is first needed,
// and then shown and hidden many times.
class Mediator : public ManagersInjector {
public:
    OneListener<> Shown, Hided;

    // Initialises its handlers, then itself, and then post-initialises the handlers.
    void Initialize(View& view, ManagersHub& hub);
    void SetData(std::shared_ptr<Data> data) { _data = std::move(data); }

    virtual void Show();
    virtual void Hide();
    virtual void UnMediate();

protected:
    HandlersHub Handlers;
    std::shared_ptr<Data> _data;

    // Listens until the mediator ends; SubscribeWhileShown only while the view is shown.
    template <class Event>
    void Subscribe(Event& event, typename Event::Listener listener) {
        _subscriptions.Add(event, listener);
    }
    template <class Event>
    void SubscribeWhileShown(Event& event, typename Event::Listener listener) {
        _shownSubscriptions.Add(event, listener);
    }
    View* GetView() const { return _view.Get(); }

    virtual void BindHandlers() {}
    virtual void Mediate() { OnMediate(); }
    virtual void OnMediate() {}  // once
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnUnMediate() {}

private:
    void OnViewShown() { Shown.Invoke(); }
    void OnViewHidden() { Hided.Invoke(); }

    Ref<editor::View> _view;
    Subscriptions _subscriptions, _shownSubscriptions;
};

// --- panels ---

class BaseHudMediator : public Mediator {
public:
    EditorHudName Name = EditorHudName::Warehouse;
};

// None of the panels needs data so far. For one that does, HudManager::Show has to call SetData.
template <class T, class Z = HudData>
class HudMediator : public BaseHudMediator {
protected:
    T& View() const { return static_cast<T&>(*GetView()); }
    Z* Data() const { return dynamic_cast<Z*>(_data.get()); }  // null when there is none
};

// --- windows ---

class BaseWindowMediator : public Mediator {
public:
    EditorWindowName Name = EditorWindowName::None;

    void Show() override;
    void Close();

protected:
    void Mediate() override;
    virtual void OnEscapeClick() { Close(); }
    virtual void OnCloseClick() { Close(); }
};

template <class T, class Z = WindowData>
class WindowMediator : public BaseWindowMediator {
protected:
    T& View() const { return static_cast<T&>(*GetView()); }
    Z* Data() const { return dynamic_cast<Z*>(_data.get()); }  // null when there is none
};

}  // namespace editor
