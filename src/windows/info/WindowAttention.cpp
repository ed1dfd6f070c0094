#include "windows/info/WindowAttention.h"

#include "content/audio/SoundController.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowAttentionMediator> windows;

void WindowAttentionView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_description", Description)("_applyButton", ApplyButton)("_applyButtonLabel", ApplyButtonLabel);
}

void WindowAttentionMediator::ShowStart() {
    Target().SetTitle(Data().Title);
    Target().Description->SetText(Data().Description);
    Target().ApplyButtonLabel->SetText(Data().ButtonText);
    Subscribe(Target().ApplyButton->CLICK, on<&WindowAttentionMediator::Apply>(this));
}

void WindowAttentionMediator::Apply() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1, false);
    CloseThen([](const WindowAttentionData& data) {
        if (data.ApplyCallback) data.ApplyCallback();
    });
}

}  // namespace game
