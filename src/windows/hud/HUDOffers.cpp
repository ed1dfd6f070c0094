/*
 * Drives a single HUD button class that serves two offers. Config().Item selects the promo or the
 * starter pack, and the text, the hiding and the window opened on a click all follow from that
 * choice. The pack's second tick refreshes the timer label, while its HUD update may hide the
 * button first. Neither touches a button that isn't shown, so OnShow fills the label at once.
 */
#include "windows/hud/HUDOffers.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/HUDItemConfig.h"
#include "windows/offers/WindowPack.h"

namespace game {

static const Components<MainHUDPackMediator> components;

void MainHUDPackMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_timer", _timer);
}

bool MainHUDPackMediator::IsPromo() const {
    return Config().Item == HUDItem::MainHUDPromoPack;
}

PackOffer& MainHUDPackMediator::Pack() const {
    if (IsPromo()) return AmbercrestSdkManager().PromoPackIAPHandler();
    return AmbercrestSdkManager().StarterPackIAPHandler();
}

void MainHUDPackMediator::OnMediate() {
    Pack().OnSecondTickCallback().Add(on<&MainHUDPackMediator::UpdateTimer>(this));
    Pack().OnPackHudUpdate().Add(on<&MainHUDPackMediator::OnHudUpdate>(this));
}

void MainHUDPackMediator::UpdateTimer() {
    if (IsShown()) {
        _timer->SetText(TimeFormatManager().FormatLeft(Pack().MinTimeToUpdate()));
    }
}

void MainHUDPackMediator::OnHudUpdate() {
    if (IsShown() && !Pack().IsHUDButtonActive()) Hide();
    // UpdateTimer checks IsShown again, so a button that the line above has hidden isn't written
    // to.
    UpdateTimer();
}

void MainHUDPackMediator::OnClick() {
    WindowsManager().Open(IsPromo() ? WindowType::UI_Window_PromoPack : WindowType::UI_Window_StarterPack,
                          std::make_shared<WindowPackData>(IsPromo() ? LocationOpenType::PromoPackIcon
                                                                     : LocationOpenType::StarterPackIcon));
}

}  // namespace game
