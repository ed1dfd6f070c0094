#include "windows/bank/WindowEnergyBuyConfirmation.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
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
    view.DescriptionText->SetText(LocalizationKeys::UI::TXT_CONFIRM_ENERGY_BUY(Data().EnergyCount));
    view.EnergyCountText->SetText("x" + std::to_string(Data().EnergyCount));
    view.BuyPriceText->SetText(std::to_string(Data().Price));
    view.BuyResourceIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(Data().Currency)));
    Subscribe(view.BuyButton->CLICK, on<&WindowEnergyBuyConfirmationMediator::OnBuyButtonClick>(this));
}

void WindowEnergyBuyConfirmationMediator::OnBuyButtonClick() {
    CloseThen([](const WindowEnergyBuyConfirmationData& data) {
        if (data.CallBack) data.CallBack();
    });
}

}  // namespace game
