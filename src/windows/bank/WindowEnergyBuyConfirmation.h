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
    WindowEnergyBuyConfirmationData(std::function<int()> price, std::function<int()> energyCount,
                                    GameValue currency, std::function<void()> callBack)
        : Price(std::move(price)),
          EnergyCount(std::move(energyCount)),
          Currency(currency),
          CallBack(std::move(callBack)) {}

    // Both can change while the window is open.
    std::function<int()> Price;
    std::function<int()> EnergyCount;
    GameValue Currency;
    std::function<void()> CallBack;  // when the player has agreed and the window has closed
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

// Asks the player before energy is bought. Closes when no energy is missing any more.
class WindowEnergyBuyConfirmationMediator
    : public WindowMediator<WindowEnergyBuyConfirmationView, WindowEnergyBuyConfirmationData> {
public:
    void ShowStart() override;

private:
    void ShowAmounts(int);
    void OnBuyButtonClick();
};

}  // namespace game
