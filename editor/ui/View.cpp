/*
 * Switches the object of a view on and off, leaving room for a fade between Hide and OnHideEnd.
 */
#include "editor/ui/View.h"

#include "engine/scene/Binder.h"

namespace editor {

void View::Show() {
    _isHiding = false;
    Object().SetActive(true);
    Object().SetAsLastSibling();
    OnShowStart();
}

void View::Hide() {
    _isHiding = true;
    OnStartHide();
}

void View::OnHideEnd() {
    if (!_isHiding) return;
    // Listeners are told while the object is still active.
    HideEnd.Invoke();
    Object().SetActive(false);
}

void WindowView::Bind(Binder& bind) {
    bind.Optional("close", _closeButton);
}

void WindowView::SetCloseButtonActivity(bool active) {
    if (_closeButton) _closeButton->Object().SetActive(active);
}

void WindowView::Show() {
    if (_closeButton) _closeButton->CLICK.Add(on<&WindowView::OnCloseButtonClick>(this));
    View::Show();
}

void WindowView::Hide() {
    // Pairs with the Add in Show, and drops all other listeners of this button's click too.
    if (_closeButton) _closeButton->CLICK.RemoveAll();
    View::Hide();
}

}  // namespace editor
