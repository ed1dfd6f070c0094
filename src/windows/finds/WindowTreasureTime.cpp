/*
 * Offers the contents of a chest for a price while its time lasts. ShowStart fills the window
 * once, and after that the chest's second tick drives SetTimer, which closes the window when the
 * time has run out. A click on the price goes through ConfirmPayment, whose callback closes the
 * window and has the chest make the purchase. The chest's own timer tooltip is switched off while
 * the window is shown and on again in HideStart.
 */
#include "windows/finds/WindowTreasureTime.h"

#include <memory>
#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/finds/MapObjectTreasureTime.h"
#include "ui/TimeFormatManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/widgets/Widgets.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"

namespace game {

static const Windows<WindowTreasureTimeMediator> windows;

void WindowTreasureTimeView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_windowCore", Content)("_rewardPool", RewardPool)("_buyButton", PurchaseTreasureButton);
    bind("_price", CurrencyPriceText)("_currencyIcon", CurrencyPriceImage);
    bind("_timerText", TimerText)("_timer", Timer);
}

void WindowTreasureTimeMediator::ShowStart() {
    if (!Data().Treasure) return CloseSelf();
    MapObjectTreasureTime& treasure = *Data().Treasure;
    WindowTreasureTimeView& view = Target();
    Subscribe(view.PurchaseTreasureButton->CLICK, on<&WindowTreasureTimeMediator::OnBuyButtonClick>(this));
    Subscribe(treasure.OnSecondTickCallback(), on<&WindowTreasureTimeMediator::SetTimer>(this));
    view.SetTitle(TitleOf(treasure.Type()));
    const ResourceAmountModel price = treasure.TreasureTimePrice();
    view.CurrencyPriceImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(price.Resource)));
    view.CurrencyPriceText->SetText(std::to_string(price.Amount));
    view.Timer->SetActive(treasure.HasTimer());
    // Fills the label at once, so that it does not stay empty until the first tick.
    if (treasure.HasTimer()) SetTimer(treasure.TimeLeft());
    SetReward();
    view.Content->Follow(treasure);
    treasure.ToggleTimerTooltip(false);
}

void WindowTreasureTimeMediator::HideStart() {
    Target().RewardPool->ReleaseAllInstances();
    // The chest may be gone by the time the window closes, so it is checked again.
    if (Data().Treasure) Data().Treasure->ToggleTimerTooltip(true);
}

// Adds items without clearing the pool, so it relies on HideStart having released those of the
// last showing.
void WindowTreasureTimeMediator::SetReward() {
    for (const ResourceAmountModel& reward :
         LocationManager().MapObjectSettings().GetTreasureTimeReward(Data().Treasure->Type())) {
        auto* item = Target().RewardPool->Get<RewardResourceItem>();
        ShowReward(*item, reward, ResourcesManager().Sprite());
        item->Object().Get<WindowTooltipDescriptionItem>()->SetTitle(TitleOf(NameOf(reward.Resource)));
    }
}

void WindowTreasureTimeMediator::SetTimer(int timeLeft) {
    // Zero is still shown as time left; the window closes from -1 on.
    if (timeLeft < 0) return CloseSelf();
    Target().TimerText->SetText(TimeFormatManager().FormatLeft(timeLeft));
}

void WindowTreasureTimeMediator::OnBuyButtonClick() {
    if (!Data().Treasure) return CloseSelf();
    // The price is read again at the click, so the payment does not depend on the text set in
    // ShowStart.
    const ResourceAmountModel price = Data().Treasure->TreasureTimePrice();
    ConfirmPayment(*this,
                   {.Amount = price.Amount,
                    .Currency = price.Resource,
                    .Question = LocalizationKeys::UI::TXT_ATTENTION_INFO(TitleOf(Data().Treasure->Type())),
                    .AsksFirst = price.Resource == GameValue::Hard,
                    .OpenType = LocationOpenType::WindowTreasureTime,
                    .StaysOpen = true},
                   [this] {
                       // The inner function captures nothing and works from the data it is given,
                       // where it checks the chest once more before the purchase.
                       CloseThen([](const WindowTreasureTimeData& data) {
                           if (data.Treasure) data.Treasure->PurchaseTreasureTime();
                       });
                   });
}

}  // namespace game
