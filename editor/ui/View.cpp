#include "editor/ui/View.h"

#include "engine/scene/Binder.h"

namespace editor {

void View::Show() {
    Object().SetActive(true);
    Object().SetAsLastSibling();
    Shown.Invoke();
}

void View::Hide() {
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
    if (_closeButton) _closeButton->CLICK.RemoveAll();
    View::Hide();
}

}  // namespace editor
