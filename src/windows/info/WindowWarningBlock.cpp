/*
 * Keeps a message open while a condition waits to be met. A press locks the button and sends the
 * action; the data's fail event unlocks it and its success event closes the window. Meanwhile the
 * data is told to look again at intervals, and an optional event can report the condition as met.
 */
#include "windows/info/WindowWarningBlock.h"

#include "content/audio/SoundController.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/states/GameStateManager.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

constexpr int SecondsBetweenLooks = 5;

static const Windows<WindowWarningBlockMediator> windows;

void WindowWarningBlockView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_description", Description)("_actionBtn", ActionButton)("_actionBtnLabel", ActionButtonLabel);
}

void WindowWarningBlockMediator::ShowStart() {
    // The close button is visible just in the Renovation state.
    Target().IsVisibleButtonClose(GameStateManager().Current() == GameState::Renovation);
    Target().SetTitle(Data().TitleLabel);
    Target().Description->SetText(Data().DescriptionLabel);
    Target().ActionButtonLabel->SetText(Data().ActionButtonLabel);
    // An earlier press may have left the button locked.
    EnableButton();
    Subscribe(Target().ActionButton->CLICK, on<&WindowWarningBlockMediator::ActionPressed>(this));
    Subscribe(Data().ON_SUCCESS_ACTION(), on<&WindowWarningBlockMediator::CloseSelf>(this));
    Subscribe(Data().ON_FAIL_ACTION(), on<&WindowWarningBlockMediator::EnableButton>(this));
    // Null means that the data has no such event to wait for.
    if (Listeners<>* event = Data().SatisfiedBy())
        Subscribe(*event, on<&WindowWarningBlockMediator::OnSatisfied>(this));
    _seconds = 0;
    Subscribe(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
              on<&WindowWarningBlockMediator::OnSecond>(this));
}

void WindowWarningBlockMediator::OnSecond() {
    // The count goes up before the test, so the looks come at ticks 5, 10, 15 and so on, not on
    // opening.
    if (++_seconds % SecondsBetweenLooks == 0) Data().Look();
}

void WindowWarningBlockMediator::ActionPressed() {
    // Locked before the action is sent: if the action fails at once, EnableButton runs during the
    // call, and locking afterwards would undo it.
    Target().ActionButton->SetInteractable(false);
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Data().SendActionCallback();
}

SoundsUIName WindowWarningBlockMediator::OpenPopupSound() const {
    return SoundsUIName::QV_Sound_UI_Text_Popup;
}

}  // namespace game
