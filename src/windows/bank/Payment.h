#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "core/types/GameValue.h"
#include "core/types/LocationOpenType.h"
#include "net/records/Amounts.h"
#include "windows/bank/WindowCurrencyPurchase.h"

namespace game {

class BaseWindowMediator;

// How the windows sell. Each says what something costs and what happens then; whether the player has enough,
// wants to be asked first, or has to visit the bank, is the same everywhere and is done here.

// What a window asks for something.
struct Price {
    int Amount = 0;
    GameValue Currency = GameValue::Hard;
    // For the end of a wait: the ISpeedUpUser who waits. It tells the price at the moment of paying.
    Ref<Tracked> SpeedUpUser;
    std::function<int()> AmountNow;         // if the price can change while the player is asked
    std::function<int()> Energy;            // the amount, if energy is bought: that has a question of its own
    std::string Question;                   // what the player is asked first; the end of a wait has its own
    std::shared_ptr<const Sprite> Picture;  // of what is bought
    std::vector<CurrencyPurchaseResource> Pack;  // all that is bought, if the question is to list it
    bool AsksFirst = true;                       // if the player wants to be asked
    bool AlwaysAsks = false;                     // also if the player doesn't want to be asked

    // A player who has too little is sent to the bank, which closes all windows, or opens above them.
    LocationOpenType OpenType = LocationOpenType::None;
    bool StaysOpen = false;
};

// Calls `pay`, which takes the price, as soon as that is settled: at once, or after the player has agreed.
// The rest of a hurried series of taps buys nothing more. A window that should not lie under the question
// closes first.
//
//     ConfirmPayment(*this, {.Amount = cost, .Question = text, .OpenType = source},
//                    whileAlive(&building, [&building] { building.AddSlot(); }));
void ConfirmPayment(BaseWindowMediator& window, const Price& price, std::function<void()> pay);

enum class Confirmation {
    Always,
    IfWanted,  // not when the player has switched off such questions
};

// Sells the player what is missing of these amounts, and then calls `bought`; some may be missing still,
// which can't be bought or costs something else. False when nothing of it can be bought; then it may still be
// found on the map.
//
//     if (!BuyMissing(*this, order.Resources, LocationOpenType::LocationOrderBoard, send)) ...
bool BuyMissing(BaseWindowMediator& window, std::span<const ResourceAmountModel> required,
                LocationOpenType openType, std::function<void()> bought = {},
                Confirmation confirmation = Confirmation::Always);

// Sells exactly these resources, whatever the player has of them.
void BuyResources(BaseWindowMediator& window, const std::vector<CurrencyPurchaseResource>& resources,
                  LocationOpenType openType, std::function<void()> bought = {},
                  Confirmation confirmation = Confirmation::Always);

// What this amount of a resource costs. The price is 0 when it can't be bought.
CurrencyPurchaseResource PriceOf(const DesignModelManager& design, GameValue resource, int count);

}  // namespace game
