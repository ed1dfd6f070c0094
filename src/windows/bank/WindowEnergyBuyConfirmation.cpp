/*
 * Asks for consent to an energy purchase and keeps amount and price up to date meanwhile. Both
 * come from functions in the window's data, which ShowAmounts calls at the start and whenever
 * energy is added. These two functions must be set, while CallBack may be empty.
 */
#include "windows/bank/WindowEnergyBuyConfirmation.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowEnergyBuyConfirmationMediator> windows;

void WindowEnergyBuyConfirmationView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_energyCountText", EnergyCountText)("_descriptionText", DescriptionText);
    bind("_buyButton", BuyButton)("_buyPriceText", BuyPriceText)("_buyResourceIcon", BuyResourceIcon);
}

void WindowEnergyBuyConfirmationMediator::ShowStart() {
    WindowEnergyBuyConfirmationView& view = Target();
    view.SetTitle(std::string(LocalizationKeys::UI::TITLE_CONFIRM));
    view.BuyResourceIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(Data().Currency)));
    using This = WindowEnergyBuyConfirmationMediator;
    Subscribe(view.BuyButton->CLICK, on<&This::OnBuyButtonClick>(this));
    Subscribe(GameValuesManager().Energy().OnValueAdded(), on<&This::ShowAmounts>(this));
    // Fills in the first amounts; the argument is there for the event's signature and isn't used.
    ShowAmounts(0);
}

void WindowEnergyBuyConfirmationMediator::ShowAmounts(int) {
    const int energy = Data().EnergyCount();
    // If 5 energy was missing and 5 has come in since, nothing is left to sell, so the window
    // closes without calling CallBack.
    if (energy <= 0) return CloseSelf();
    Target().DescriptionText->SetText(LocalizationKeys::UI::TXT_CONFIRM_ENERGY_BUY(energy));
    Target().EnergyCountText->SetText("x" + std::to_string(energy));
    Target().BuyPriceText->SetText(std::to_string(Data().Price()));
}

void WindowEnergyBuyConfirmationMediator::OnBuyButtonClick() {
    CloseThen([](const WindowEnergyBuyConfirmationData& data) {
        if (data.CallBack) data.CallBack();
    });
}

}  // namespace game
