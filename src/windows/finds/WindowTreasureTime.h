#pragma once

#include "engine/ui/Image.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/FindsWindowsData.h"

namespace game {

class WindowTreasureTimeView : public BaseWindowView {
public:
    Ref<AnchoredPanel> Content;
    Ref<ComponentBasePoolFactory> RewardPool;
    Ref<Button> PurchaseTreasureButton;
    Ref<Label> CurrencyPriceText;
    Ref<Image> CurrencyPriceImage;
    Ref<Label> TimerText;
    Ref<SceneObject> Timer;

    void Bind(Binder& bind) override;
};

// Shows what lies in a chest that is there only for a while, what it costs, and how long it stays.
class WindowTreasureTimeMediator : public WindowMediator<WindowTreasureTimeView, WindowTreasureTimeData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void SetReward();
    void SetTimer(int timeLeft);
    void OnBuyButtonClick();
};

}  // namespace game
