/*
 * Puts the question from the window's data on the label and, on confirmation, closes the window
 * and runs the action that came with it.
 */
#include "editor/windows/ConfirmationWindow.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<ConfirmationWindowView> components;

void ConfirmationWindowView::Bind(Binder& bind) {
    WindowView::Bind(bind);
    bind("question", Question)("confirm", Confirm);
}

void ConfirmationWindowMediator::OnMediate() {
    Subscribe(View().Confirm->CLICK, on<&ConfirmationWindowMediator::OnConfirm>(this));
}

void ConfirmationWindowMediator::OnShow() {
    if (Data()) View().Question->SetText(Data()->Question);
}

void ConfirmationWindowMediator::OnConfirm() {
    // This copy of the pointer keeps the action alive through Close, whatever closing does to the
    // mediator's own data.
    const auto data = _data;
    Close();
    if (const auto* asked = dynamic_cast<ConfirmationWindowData*>(data.get()); asked && asked->ConfirmAction)
        asked->ConfirmAction();
}

}  // namespace editor
