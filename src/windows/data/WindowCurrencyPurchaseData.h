#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "core/types/GameValue.h"
#include "core/types/LocationOpenType.h"
#include "ui/WindowData.h"

namespace game {

// An amount of a resource, and its price.
struct CurrencyPurchaseResource {
    GameValue Type = GameValue::None;
    int Count = 0;
    GameValue BuyResource = GameValue::None;
    int TotalPrice = 0;     // of all of it
    std::string AssetName;  // of its picture, when that is not the resource's own
    int Required = 0;       // what the player needs in all, where analytics want to know that
};

// For UI_Window_CurrencyPurchase. When the player lacks resources for something, BuyMissing opens it
// (windows/bank/Payment.h). Everything is paid in the currency of the first resource.
struct WindowCurrencyPurchaseData : WindowData {
    explicit WindowCurrencyPurchaseData(std::vector<CurrencyPurchaseResource> resourcesToBuy = {},
                                        LocationOpenType openType = LocationOpenType::None,
                                        std::function<void()> onApply = {}, bool isHintCanBeUsed = false)
        : ResourcesToBuy(std::move(resourcesToBuy)),
          OpenType(openType),
          OnApplyAction(std::move(onApply)),
          IsHintCanBeUsed(isHintCanBeUsed) {}

    std::vector<CurrencyPurchaseResource> ResourcesToBuy;
    LocationOpenType OpenType;             // for the bank, when the player has too little
    std::function<void()> OnApplyAction;   // pays and grants; the player has enough for it
    std::function<void()> OnCancelAction;  // whenever the window closes, also before OnApplyAction
    bool IsHintCanBeUsed;                  // each resource can be looked for instead
};

}  // namespace game
