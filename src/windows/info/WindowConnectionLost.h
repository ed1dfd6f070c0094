#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowConnectionLostView : public BaseWindowView {
public:
    Ref<Button> OkButton;

    void Bind(Binder& bind) override;
};

// A warning that can only be closed. It has no type of its own: the template of any window that is opened
// without data can name its view.
class WindowConnectionLostMediator : public WindowMediator<WindowConnectionLostView> {
public:
    void ShowStart() override;
};

}  // namespace game
