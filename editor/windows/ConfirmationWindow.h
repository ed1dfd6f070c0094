/*
 * Declares a yes-or-no window: whoever opens it passes a question and an action in the data, the
 * view holds the controls, and the mediator joins the two. Closing it in any way but the confirm
 * button runs nothing.
 */
#pragma once

#include <functional>
#include <string>

#include "editor/ui/Mediator.h"
#include "engine/ui/Label.h"

namespace editor {

struct ConfirmationWindowData : WindowData {
    ConfirmationWindowData(std::string question, std::function<void()> confirmAction)
        : Question(std::move(question)), ConfirmAction(std::move(confirmAction)) {}

    std::string Question;
    // May be empty, and confirming then just closes the window.
    std::function<void()> ConfirmAction;
};

class ConfirmationWindowView : public WindowView {
public:
    Ref<Label> Question;
    Ref<Button> Confirm;

    void Bind(Binder& bind) override;
};

// Asks before something is lost.
class ConfirmationWindowMediator : public WindowMediator<ConfirmationWindowView, ConfirmationWindowData> {
protected:
    void OnMediate() override;
    void OnShow() override;

private:
    void OnConfirm();
};

}  // namespace editor
