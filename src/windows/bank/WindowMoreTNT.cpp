/*
 * Turns the energy bank's window into a shop for dynamite by overriding where its packs come from,
 * how an amount reads and what a choice does. A chosen pack goes from Choose to ConfirmPayment,
 * and Buy is handed over as the callback that takes the price and opens the reward window. The
 * currency comes from each pack's PriceResource, so packs may differ in what they are paid with.
 */
#include "windows/bank/WindowMoreTNT.h"

#include <memory>

#include "analytics/AnalyticsEventsConstant.h"
#include "content/LocalizationKeys.h"
#include "location/LocationManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"
#include "windows/rewards/WindowReward.h"

namespace game {

static const Windows<WindowMoreTNTMediator> windows;

std::vector<Link<ShopPack>> WindowMoreTNTMediator::Packs() const {
    return LocationManager().MapObjectSettings().GetTNTShopPacksSettings();
}

std::string WindowMoreTNTMediator::AmountText(const ShopPack& pack) const {
    const int amount = pack.PackResourceAmount;
    // Amounts above 1 take one text and the rest the other: 5 gives TXT_BUY_DYNAMITE_1, 1 gives
    // TXT_BUY_DYNAMITE.
    return amount > 1 ? LocalizationKeys::UI::TXT_BUY_DYNAMITE_1(amount)
                      : LocalizationKeys::UI::TXT_BUY_DYNAMITE(amount);
}

void WindowMoreTNTMediator::Choose(const Link<ShopPack>& pack) {
    const GameValue currency = DesignModelExtension::ToGameValue(pack->PriceResource);
    // The lambda keeps its own Link to the pack, since the reference passed in need not last until
    // the player answers.
    ConfirmPayment(*this,
                   {.Amount = pack->PriceResourceAmount,
                    .Currency = currency,
                    .Pack = {{.Type = GameValue::Dynamite,
                              .Count = pack->PackResourceAmount,
                              .BuyResource = currency,
                              .TotalPrice = pack->PriceResourceAmount}},
                    .OpenType = LocationOpenType::TNTIcon},
                   [this, pack] { Buy(pack); });
}

void WindowMoreTNTMediator::Buy(const Link<ShopPack>& pack) {
    const GameValue currency = DesignModelExtension::ToGameValue(pack->PriceResource);
    CloseSelf();
    const std::string source(AnalyticsEventsConstant::PM_TNT_STORE);
    // The same source text goes with the price here and with the dynamite below.
    GameValuesManager().All().Remove(currency, pack->PriceResourceAmount, source, pack->DesignName, 1, true,
                                     true);
    const ResourceAmountModel dynamite{.Resource = GameValue::Dynamite, .Amount = pack->PackResourceAmount};
    WindowsManager().Open(WindowType::UI_Window_Rewards,
                          std::make_shared<WindowRewardData>(
                              std::vector{dynamite}, RewardSource{LocationOpenType::TNTIcon, source,
                                                                  ProductMovementAction::Transaction}));
}

}  // namespace game
