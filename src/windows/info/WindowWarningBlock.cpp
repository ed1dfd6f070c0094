#include "windows/info/WindowWarningBlock.h"

#include "content/audio/SoundController.h"
#include "core/states/GameStateManager.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowWarningBlockMediator> windows;

void WindowWarningBlockView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_description", Description)("_actionBtn", ActionButton)("_actionBtnLabel", ActionButtonLabel);
}

void WindowWarningBlockMediator::ShowStart() {
    Target().IsVisibleButtonClose(GameStateManager().Current() == GameState::Renovation);
    Target().SetTitle(Data().TitleLabel);
    Target().Description->SetText(Data().DescriptionLabel);
    Target().ActionButtonLabel->SetText(Data().ActionButtonLabel);
    EnableButton();
    Subscribe(Target().ActionButton->CLICK, on<&WindowWarningBlockMediator::ActionPressed>(this));
    Subscribe(Data().ON_SUCCESS_ACTION(), on<&WindowWarningBlockMediator::CloseSelf>(this));
    Subscribe(Data().ON_FAIL_ACTION(), on<&WindowWarningBlockMediator::EnableButton>(this));
    if (Listeners<>* event = Data().SatisfiedBy())
        Subscribe(*event, on<&WindowWarningBlockMediator::OnSatisfied>(this));
}

void WindowWarningBlockMediator::ActionPressed() {
    Target().ActionButton->SetInteractable(false);
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1, false);
    Data().SendActionCallback();
}

SoundsUIName WindowWarningBlockMediator::OpenPopupSound() const {
    return SoundsUIName::QV_Sound_UI_Text_Popup;
}

}  // namespace game
