#pragma once

#include <functional>

#include "engine/ui/Image.h"
#include "net/design/Offers.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

// Two small windows over the map sell energy on the spot, at the rate of the smallest pack of the energy
// bank. Both go as soon as the player turns to something else.

// UI_Window_EnergyFastBuy_FirstStage: up to the maximum, or the pack.
class WindowEnergyFastBuyFirstStageView : public BaseWindowView {
public:
    Ref<Label> TimerText;  // to the next point that comes for nothing
    Ref<Button> RefillButton;
    Ref<Label> RefillButtonPriceLabel;
    Ref<Image> RefillButtonPriceResourceImage;
    Ref<Image> BuyResourceImage;
    Ref<Label> BuyResourceCountText;
    Ref<Button> BuyResourceButton;
    Ref<Label> BuyResourceButtonPriceLabel;
    Ref<Image> BuyResourceButtonPriceResourceImage;

    void Bind(Binder& bind) override;
};

class WindowEnergyFastBuyFirstStageMediator : public WindowMediator<WindowEnergyFastBuyFirstStageView> {
public:
    void ShowStart() override;

private:
    int MissingEnergy() const;
    void OnSecondTick();
    void OnGameValuesChanged(int) { CloseSelf(); }
    void OnRefillButtonClick();
    void OnBuyButtonClick();
};

// UI_Window_EnergyFastBuy_SecondStage: just what the player lacks to clear some debris.
class WindowEnergyFastBuySecondStageView : public BaseWindowView {
public:
    Ref<Label> InfoText;
    Ref<Image> RequiredResourceImage;
    Ref<Label> RequiredResourceCount;
    Ref<Button> BuyButton;
    Ref<Label> BuyResourcePriceText;
    Ref<Image> BuyResourcePriceImage;

    void Bind(Binder& bind) override;
};

class WindowEnergyFastBuySecondStageMediator
    : public WindowMediator<WindowEnergyFastBuySecondStageView, WindowEnergyFastBuySecondStageData> {
public:
    void ShowStart() override;

private:
    int MissingEnergy() const;
    void OnGameValueChanged(int);
    void OnBuyButtonClick();

    int _requiredUserEnergyAmount = 0;  // that the player needs in all
};

}  // namespace game
