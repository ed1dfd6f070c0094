/*
 * Opens the store link that RateUsManager supplies whenever the update button is clicked. The
 * click doesn't close the window, so a player who comes back without updating finds it still there
 * and can click again.
 */
#include "windows/system/WindowDownloadNewVersion.h"

#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "profile/RateUsManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<DownloadNewVersionWindowMediator> windows;

void DownloadNewVersionWindowView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_updateButton", UpdateButton);
}

void DownloadNewVersionWindowMediator::ShowStart() {
    Subscribe(Target().UpdateButton->CLICK, on<&DownloadNewVersionWindowMediator::OnClick>(this));
}

void DownloadNewVersionWindowMediator::OnClick() {
    Engine::Device().OpenAddress(RateUsManager().StoreLink());
}

}  // namespace game
