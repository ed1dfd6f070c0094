/*
 * Carries a mediator through its life: Initialize wires it to a view once, Show and Hide may then
 * alternate, and UnMediate drops both sets of subscriptions before the handlers are disposed of.
 */
#include "editor/ui/Mediator.h"

#include "editor/context/HotKeysManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/windows/WindowsManager.h"

namespace editor {

void Mediator::Initialize(editor::View& view, ManagersHub& hub) {
    Inject(hub);
    _view = &view;
    Subscribe(view.Shown, on<&Mediator::OnViewShown>(this));
    Subscribe(view.HideEnd, on<&Mediator::OnViewHidden>(this));
    BindHandlers();
    Handlers.Initialize(hub);
    Mediate();
    Handlers.PostInitialize();
}

void Mediator::Show() {
    _view->Show();
    OnShow();
}

void Mediator::Hide() {
    // Dropped before the view starts to hide, so a window that is fading out no longer answers to
    // hot keys.
    _shownSubscriptions.Clear();
    if (_view) _view->Hide();
    OnHide();
}

void Mediator::UnMediate() {
    _shownSubscriptions.Clear();
    _subscriptions.Clear();
    OnUnMediate();
    Handlers.Dispose();
}

void BaseWindowMediator::Mediate() {
    Subscribe(static_cast<WindowView*>(GetView())->CloseClick, on<&BaseWindowMediator::OnCloseClick>(this));
    OnMediate();
}

void BaseWindowMediator::Show() {
    // Added on every Show, because Hide clears it.
    SubscribeWhileShown(Hub().HotKeys().Escape, on<&BaseWindowMediator::OnEscapeClick>(this));
    Mediator::Show();
}

void BaseWindowMediator::Close() {
    Hub().Window().Close(Name);
}

}  // namespace editor
