/*
 * Shows a message with one button, and opens that same window when saving fails. ShowStart copies
 * the texts from the data to the view, and Apply closes the window and then runs the opener's
 * callback. The trigger listens to the storage from Activate until Dispose.
 */
#include "windows/info/WindowAttention.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "core/data/StorageManager.h"
#include "engine/scene/Binder.h"
#include "ui/WindowsManager.h"
#include "ui/windows/AutoWindows.h"
#include "ui/windows/RegisterWindow.h"

namespace game {
namespace {

using Keys = LocalizationKeys::UI;

class SaveFailedTrigger : public IAutoWindowTrigger {
public:
    void Activate() override {
        StorageManager().SaveFailed().Add(on<&SaveFailedTrigger::Tell>(this));
        // Saving may have begun to fail before this listener was added, so the present state is
        // asked for as well.
        if (StorageManager().IsFailing()) Tell();
    }
    void Dispose() override {
        IAutoWindowTrigger::Dispose();
        // The listener points to this trigger and must not outlive it.
        StorageManager().SaveFailed().Remove(on<&SaveFailedTrigger::Tell>(this));
    }

private:
    void Tell() {
        // No callback is given, so the button just closes the message.
        WindowsManager().Open(WindowType::UI_Window_Attention,
                              std::make_shared<WindowAttentionData>(Keys::TITLE_NOT_ENOUGH_STORAGE,
                                                                    Keys::TXT_SAVE_FAILED, Keys::BTN_OK));
    }
    void AllScenariosComplete() override {}
};

}  // namespace

std::unique_ptr<IAutoWindowTrigger> SaveFailedAutoWindowTrigger() {
    return std::make_unique<SaveFailedTrigger>();
}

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
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    CloseThen([](const WindowAttentionData& data) {
        // A plain message has no callback, and calling an empty std::function would throw.
        if (data.ApplyCallback) data.ApplyCallback();
    });
}

}  // namespace game
