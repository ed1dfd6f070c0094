/*
 * Fills a message window from its data and reports how the player left it. The action button and
 * the close button both go through CloseBy, which gets the matching callback as a pointer to a
 * data member. HideStart then reports the closing itself through OnWindowClosed.
 */
#include "windows/info/WindowCommonInfo.h"

#include "content/audio/SoundController.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowCommonInfoMediator> windows;

void WindowCommonInfoView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_description", Description)("_actionBtn", ActionButton)("_actionBtnLabel", ActionButtonLabel);
}

void WindowCommonInfoMediator::ShowStart() {
    Target().SetTitle(Data().TitleLabel);
    Target().Description->SetText(Data().DescriptionLabel);
    Target().ActionButtonLabel->SetText(Data().ActionButtonLabel);
    // CloseBy and HideStart switch the button off, so each showing has to switch it on again.
    Target().ActionButton->SetInteractable(true);
    Subscribe(Target().ActionButton->CLICK, on<&WindowCommonInfoMediator::ActionPress>(this));
}

void WindowCommonInfoMediator::CloseBy(CommonInfoCallback CommonInfoWindowData::*callback) {
    // Switched off before the callback runs, so that a second press can't run it twice.
    Target().ActionButton->SetInteractable(false);
    // The callback comes before the closing: what it tries again may fail at once and open this window anew,
    // which then stays open.
    CloseAfter([&](const CommonInfoWindowData& data) {
        if (data.*callback) (data.*callback)();
    });
}

void WindowCommonInfoMediator::HideStart() {
    Target().ActionButton->SetInteractable(false);
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    if (Data().OnWindowClosed) Data().OnWindowClosed();
}

}  // namespace game
