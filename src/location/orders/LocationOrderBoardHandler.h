#pragma once

#include <span>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/types/GameValue.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationProgress.h"

namespace game {

struct OrderBoardSettings;

// The orders of the board. Each has a slot, which it keeps until another one takes its place: at once when
// the player has sent it, after a while when he has thrown it away. The number of slots grows with the level.
class LocationOrderBoardHandler : public ProfileBlockHandler<&ClientProfile::LocationOrderBoardData> {
public:
    LocationOrderBoardHandler() : ProfileBlockHandler("LocationOrderBoard") {}

    OneListener<bool> OnOrderReady;      // whether the player has all that some order asks for
    OneListener<> OnOrderCompleted;      // an order is sent; the next one is not there yet
    OneListener<> OnOrderUpdated;        // other orders, or other amounts of what they ask for
    OneListener<> OnSecondTickCallback;  // while a slot waits

    const std::vector<OrderBoardData>& Orders() const { return Data().OrderData; }

    // What is missing, in full. Nothing: the order can be sent.
    std::vector<ResourceAmountModel> IsResourceEnoughForComplete(int slot) const;
    // Takes what the order asks for, and pays. Does nothing while something is missing.
    void Complete(int slot);
    void Remove(int slot);

    // The wait for another order in this slot. Skipping does nothing when there is none.
    int TimeLeft(int slot) const;  // in seconds
    int SkipPrice(int slot) const;
    GameValue OrderBoardSkipValue() const;
    void Skip(int slot);

    Duration SendOutTimer() const;  // how long the window needs to send one

    // For orders that are paid by watching a film. The game makes none, but GenerationVideoAds in the
    // configuration says how many other orders come before one, drawn anew each time, and what it pays.
    int AmountCompleteOrdersForAds() const;
    ResourceAmountModel RewardsAds() const;

    void OnInitialize() override;

private:
    Link<OrderBoardSettings> Settings() const;
    const OrderBoardData* Find(int slot) const;

    void UpdateNotes();
    void OnValueChanged(GameValue value, int);
    void OnSecondTick();
    void Update(bool isForced);
    void Pay(std::span<const ResourceAmountModel> rewards, int order);

    OrderBoardData CreateOrder();
    void Generate(OrderBoardData& order) const;
    bool IsOnBoard(const std::vector<ResourceAmountModel>& required) const;

    Subscriptions _ticking;
};

}  // namespace game
