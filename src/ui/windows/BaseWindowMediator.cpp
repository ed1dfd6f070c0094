#include "ui/windows/BaseWindowMediator.h"

#include "content/audio/SoundController.h"
#include "engine/base/Console.h"
#include "ui/BackButtonManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsDarkening.h"

namespace game {

void BaseWindowMediator::Mediate(BaseWindowView& view, ManagersContexts& context) {
    InitializeBinder(context);
    _view = &view;
    OnMediate();
    InitHandlers();
    PostInitHandlers();
    if (view.CloseButton) view.CloseButton->CLICK.Add(on<&BaseWindowMediator::CloseButtonClick>(this));
}

BaseWindowView& BaseWindowMediator::View() const {
    return *_view;
}

void BaseWindowMediator::Show() {
    _status = StatusWindow::Open;
    _hasAppeared = false;
    bool isFilled = false;
    guarded(NameOf(_type), [&] {
        _onShowStart.Invoke();
        ShowStart();
        isFilled = true;
    });
    // A window that failed to open would keep the player from the game, unseen.
    if (!isFilled && _status == StatusWindow::Open) CloseSelf();
    if (_status != StatusWindow::Open) return;  // it had nothing to show and has closed itself
    _view->Show(on<&BaseWindowMediator::OnShown>(this));
    PlayOpenPopupSound();
}

void BaseWindowMediator::OnShown() {
    if (_status != StatusWindow::Open) return;
    _hasAppeared = true;
    ShowEnd();
    _onShowEnd.Invoke();
}

void BaseWindowMediator::Hide() {
    _status = StatusWindow::Close;
    _subscriptions.Clear();
    // The window hides even if a hook fails.
    guarded(NameOf(_type), [this] {
        _onHideStart.Invoke();
        HideStart();
    });
    _view->Hide();
    guarded(NameOf(_type), [this] {
        HideEnd();
        _onHideEnd.Invoke();
    });
}

void BaseWindowMediator::Activate() {
    BackButtonManager().CLICK().Add(on<&BaseWindowMediator::BackButtonClick>(this));
    WindowsManager().Darkening().CLICK().Add(on<&BaseWindowMediator::MisClick>(this));
}

void BaseWindowMediator::Deactivate() {
    BackButtonManager().CLICK().Remove(on<&BaseWindowMediator::BackButtonClick>(this));
    WindowsManager().Darkening().CLICK().Remove(on<&BaseWindowMediator::MisClick>(this));
}

void BaseWindowMediator::MisClick() {
    // A window that opens by itself while the player taps on the map must not be gone before it was seen.
    if (WindowsManager().CurrentType() == _type && _hasAppeared) OnMisClick();
}

void BaseWindowMediator::Close() {
    WindowsManager().Close();
    PlayCloseButtonSound();
}

void BaseWindowMediator::CloseSelf() {
    WindowsManager().CloseFrom(_type);
}

SoundsUIName BaseWindowMediator::OpenPopupSound() const {
    return SoundsUIName::QV_Sound_UI_Window_Open;
}
SoundsUIName BaseWindowMediator::CloseButtonClickSound() const {
    return SoundsUIName::QV_Sound_UI_Click_1;
}
void BaseWindowMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(OpenPopupSound());
}
void BaseWindowMediator::PlayCloseButtonSound() const {
    SoundController::PlaySound(CloseButtonClickSound());
}

}  // namespace game
