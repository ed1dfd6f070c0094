#include "content/viewer/Stage.h"
#include "windows/bank/WindowCurrencyPurchase.h"
#include "windows/bank/WindowEnergyBuyConfirmation.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

using enum WindowType;

static const Samples samples{
    {UI_Window_CurrencyPurchase,
     [](auto&) {
         return std::make_shared<WindowCurrencyPurchaseData>(
             std::vector<CurrencyPurchaseResource>{{GameValue::Resource_1001, 3, GameValue::Hard, 3},
                                                   {GameValue::Resource_1002, 12, GameValue::Hard, 24}});
     }},
    {UI_Window_EnergyBuyConfirm,
     [](auto&) {
         return std::make_shared<WindowEnergyBuyConfirmationData>(20, 100, GameValue::Hard, nullptr);
     }},
    {UI_Window_EnergyFastBuy_SecondStage,
     [](auto&) { return std::make_shared<WindowEnergyFastBuySecondStageData>(5); }},
    {UI_Window_GemsConfirmation,
     [](auto&) {
         auto data = std::make_shared<WindowGemsConfirmationData>();
         data->Price = 25;
         return data;
     }},
};

}  // namespace game
