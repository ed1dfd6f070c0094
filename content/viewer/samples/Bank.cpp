/*
 * Registers samples for the bank's windows, from offers and packs to purchase confirmations. The
 * static Samples object at the end does this in its constructor, before main uses the table; each
 * function runs later, when its window is shown. The packs are put into their handlers first,
 * while the other samples carry everything in the data they return.
 */
#include "content/StringExtensions.h"
#include "content/viewer/Stage.h"
#include "core/clock/DateHelper.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "windows/bank/WindowCurrencyPurchase.h"
#include "windows/bank/WindowEnergyBuyConfirmation.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/data/MapObjectWindowsData.h"
#include "windows/data/WindowBankData.h"
#include "windows/offers/WindowBankOfferInfo.h"
#include "windows/offers/WindowPack.h"

namespace game {

using enum WindowType;

namespace {

// As when the marketing service has sent the offer.
std::shared_ptr<WindowData> StarterPack(ManagersContexts& game) {
    game.AmbercrestSdkManager->StarterPackIAPHandler().SetData(
        {.AssetName = "StarterPack_1", .StartTime = {}, .Duration = Duration::Hours(30)});
    return std::make_shared<WindowPackData>();
}
// The name is both the key of the pack and the current asset name, and the two must agree for the
// current pack to be found. The window data itself says nothing about the pack.
std::shared_ptr<WindowData> PromoPack(ManagersContexts& game) {
    const std::string name = "PromoPack_1";
    game.AmbercrestSdkManager->PromoPackIAPHandler().SetData(
        {.PromoPack = {{name, {.StartTime = DateHelper::TimeUtcNow(), .Duration = Duration::Hours(5)}}},
         .CurrentAssetName = name,
         .CooldownStartTime = {},
         .Cooldown = {}});
    return std::make_shared<WindowPackData>();
}

std::shared_ptr<WindowData> OfferInfo(ManagersContexts&) {
    auto data = std::make_shared<WindowBankOfferInfoData>();
    data->OfferData = {
        .MainResource = GameValue::Hard,
        .MainResourceAmount = 600,
        .BasicPrice = "$19.99",
        .AdditionalRewards = {
            {0, GameValue::Soft, 2000}, {1, GameValue::Dynamite, 10}, {2, GameValue::Resource_4011, 5}}};
    return data;
}

}  // namespace

// Nothing refers to this object by name: constructing it is its whole use. The file must therefore
// be linked in even though no other file calls it.
static const Samples samples{
    {UI_Window_Bank,
     [](auto&) {
         return std::make_shared<WindowBankData>(WindowBankTabType::Hard, LocationOpenType::HardIcon);
     }},
    {UI_Window_BankOfferInfo, OfferInfo},
    {UI_Window_StarterPack, StarterPack},
    {UI_Window_PromoPack, PromoPack},
    {UI_Window_CurrencyPurchase,
     [](auto&) {
         // Each entry sets an amount of a resource against an amount of Hard: 3 against 3, and 12
         // against 24.
         return std::make_shared<WindowCurrencyPurchaseData>(
             std::vector<CurrencyPurchaseResource>{{GameValue::Resource_1001, 3, GameValue::Hard, 3},
                                                   {GameValue::Resource_1002, 12, GameValue::Hard, 24}});
     }},
    {UI_Window_EnergyBuyConfirm,
     [](auto&) {
         // The two numbers are passed as functions, which here return constants.
         return std::make_shared<WindowEnergyBuyConfirmationData>([] { return 20; }, [] { return 100; },
                                                                  GameValue::Hard, nullptr);
     }},
    {UI_Window_EnergyFastBuy_SecondStage,
     [](auto&) { return std::make_shared<WindowEnergyFastBuySecondStageData>(5); }},
    {UI_Window_GemsConfirmation,
     [](auto&) {
         auto data = std::make_shared<WindowGemsConfirmationData>();
         // The text is looked up when the sample is made, not when it is registered, so it follows
         // the language that is set for each picture.
         data->Question = StringExtensions::Localize("TXT_BUY_SLOT", LocalesCategory::UI);
         data->Price = 25;
         return data;
     }},
};

}  // namespace game
