/*
 * Lists energy packs as cards and sells the chosen one. The scroll list pulls cards from the
 * mediator, and a click comes back with the pack's Order, by which the pack is looked up again.
 * Choose then asks for payment, and Buy runs as its callback: it closes the windows, takes the
 * price and opens the rewards window with the energy. Packs, AmountText and Choose are virtual, so
 * a derived window can reuse the list with other packs or another way to pay.
 */
#include "windows/bank/WindowEnergyBank.h"

#include <algorithm>

#include "analytics/AnalyticsEventsConstant.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/log/Log.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"
#include "windows/bank/WindowBankCard.h"
#include "windows/rewards/WindowReward.h"

namespace game {

static const Windows<WindowEnergyBankMediator> windows;

void WindowEnergyBankView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_scroller", Scroller)("_factory", Factory);
}

void WindowEnergyBankMediator::ShowStart() {
    Target().Scroller->SetSource(this);
}

std::vector<Link<ShopPack>> WindowEnergyBankMediator::Packs() const {
    return LocationManager().MapObjectSettings().GetEnergyShopPacksSettings();
}

// --- the list ---

int WindowEnergyBankMediator::GetNumberOfCells(ScrollList&) {
    // The packs are fetched anew here and in GetCellView, so both have to see the same list; at()
    // there throws if the index is past its end.
    return int(Packs().size());
}

float WindowEnergyBankMediator::GetCellViewSize(ScrollList&, int) {
    // All cards come from one prefab, so the index doesn't matter.
    return Target().Factory->GetPrefabWidth();
}

Component* WindowEnergyBankMediator::GetCellView(ScrollList&, int dataIndex, int) {
    const Link<ShopPack> pack = Packs().at(size_t(dataIndex));
    auto* card = Target().Factory->Get<WindowBankCardView>();
    // Order serves as the card's id and is what OnBuyClicked searches for. It has to be unique
    // among the packs, since the search stops at the first match.
    card->SetView({.Id = pack->Order,
                   .Type = GameValueOf(pack->PackResource->AssetName),
                   .Amount = pack->PackResourceAmount,
                   .CurrencyType = GameValueOf(pack->PriceResource->AssetName),
                   .Price = float(pack->PriceResourceAmount),
                   .AssetName = pack->AssetName,
                   .AmountText = AmountText(*pack)},
                  ResourcesManager().Sprite());
    card->BuyClickedAction.Add(on<&WindowEnergyBankMediator::OnBuyClicked>(this));
    return card;
}

// --- buying ---

void WindowEnergyBankMediator::OnBuyClicked(int id) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    const auto packs = Packs();
    const auto found = std::ranges::find(packs, id, [](const Link<ShopPack>& pack) { return pack->Order; });
    if (found == packs.end()) {
        MVC::Log::Warning(Channel::Info, "[WindowEnergyBankMediator]: Pack not found! Id: {0}", id);
        return;
    }
    Choose(*found);
}

void WindowEnergyBankMediator::Choose(const Link<ShopPack>& pack) {
    // The pack link is captured by value in both lambdas, so they don't depend on the caller's
    // variable. The energy is given as a function, though for a pack it returns the same amount
    // each time.
    ConfirmPayment(*this,
                   {.Amount = pack->PriceResourceAmount,
                    .Currency = GameValueOf(pack->PriceResource->AssetName),
                    .Energy = [pack] { return pack->PackResourceAmount; },
                    .OpenType = LocationOpenType::WindowEnergyBank},
                   [this, pack] { Buy(pack); });
}

void WindowEnergyBankMediator::Buy(const Link<ShopPack>& pack) {
    // Read before CloseAll, because this window is among those that close and its data is still
    // needed for the reward's source.
    const LocationOpenType openType = Data().OpenType;
    WindowsManager().CloseAll();
    GameValuesManager().All().Remove(GameValueOf(pack->PriceResource->AssetName), pack->PriceResourceAmount,
                                     AnalyticsEventsConstant::PM_ENERGY_STORE, pack->DesignName, 0, true,
                                     true);
    const ResourceAmountModel energy{.Resource = GameValueOf(pack->PackResource->AssetName),
                                     .Amount = pack->PackResourceAmount};
    // The energy isn't added here but handed to the rewards window, after the price has been
    // taken.
    WindowsManager().Open(WindowType::UI_Window_Rewards,
                          std::make_shared<WindowRewardData>(
                              std::vector{energy},
                              RewardSource{openType, pack->AssetName, ProductMovementAction::Transaction}));
}

}  // namespace game
