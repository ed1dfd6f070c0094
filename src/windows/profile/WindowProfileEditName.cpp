/*
 * Takes a name from the input field and hands it to the opener only if CheckName accepts it. A
 * refused name leaves the window open with a note that gives the reason. The opener is told of the
 * closing separately, even when no name was accepted.
 */
#include "windows/profile/WindowProfileEditName.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "profile/CensureManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowProfileEditNameMediator> windows;

void WindowProfileEditNameView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_inputField", Input)("_button", SaveButton)("_flynote", Note);
}

void WindowProfileEditNameMediator::ShowStart() {
    Target().Input->SetText(Data().UserName);
    Target().Note->ToggleFlynote(false);
    Subscribe(Target().SaveButton->CLICK, on<&WindowProfileEditNameMediator::SaveName>(this));
}

void WindowProfileEditNameMediator::ShowEnd() {
    CensureManager().LoadCensureAsset();  // it is there when the player has typed the name
}

void WindowProfileEditNameMediator::SaveName() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    const std::string name = Target().Input->Text();
    if (!CheckName(name)) return;
    // Comes before Close, so the opener has the new name by the time OnClosed is called.
    if (Data().OnChanged) Data().OnChanged(name);
    Close();
}

bool WindowProfileEditNameMediator::CheckName(const std::string& name) {
    using Keys = LocalizationKeys::UI;
    constexpr size_t Shortest = 3;
    // Counts UTF-16 units, not bytes: two Cyrillic letters take 4 bytes in UTF-8 but are 2 units,
    // and so too short.
    const bool isShort = ToUtf16(name).size() < Shortest;
    // A short name isn't put to the censor, so the note about its length comes first.
    if (!isShort && CensureManager().IsCorrect(name)) return true;
    Target().Note->OpenFlynote(
        std::string(isShort ? Keys::FLYNOTE_USER_NAME_SHORT : Keys::FLYNOTE_USER_NAME_INAPPROPRIATE));
    return false;
}

void WindowProfileEditNameMediator::HideStart() {
    if (Data().OnClosed) Data().OnClosed();
}

}  // namespace game
