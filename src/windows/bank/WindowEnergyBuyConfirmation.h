#pragma once

#include <functional>
#include <utility>

#include "core/types/GameValue.h"
#include "engine/ui/Image.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// For UI_Window_EnergyBuyConfirm.
struct WindowEnergyBuyConfirmationData : WindowData {
    WindowEnergyBuyConfirmationData(int price, int energyCount, GameValue currency,
                                    std::function<void()> callBack)
        : Price(price), EnergyCount(energyCount), Currency(currency), CallBack(std::move(callBack)) {}

    int Price;
    int EnergyCount;
    GameValue Currency;
    std::function<void()> CallBack;  // the player wants it, and the window has closed
};

class WindowEnergyBuyConfirmationView : public BaseWindowView {
public:
    Ref<Label> EnergyCountText;
    Ref<Label> DescriptionText;
    Ref<Button> BuyButton;
    Ref<Label> BuyPriceText;
    Ref<Image> BuyResourceIcon;

    void Bind(Binder& bind) override;
};

// Asks the player before energy is bought.
class WindowEnergyBuyConfirmationMediator
    : public WindowMediator<WindowEnergyBuyConfirmationView, WindowEnergyBuyConfirmationData> {
public:
    void ShowStart() override;

private:
    void OnBuyButtonClick();
};

}  // namespace game
