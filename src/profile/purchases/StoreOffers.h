#pragma once

#include <string>
#include <vector>

#include "net/records/Amounts.h"

namespace game {

class DesignModelManager;

// What the configuration sells for real money, from a few gems to the packs of a special offer, as the store
// needs to know it.
struct StoreOffer {
    std::string AssetName;  // what the game calls the product
    std::string ProductKeyApple;
    std::string ProductKeyGoogle;
    float BasicPrice = 0;  // in dollars
    std::vector<ResourceAmountModel> Rewards;
};

// First the gems of the bank, then the special offers, each by their order.
std::vector<StoreOffer> StoreOffers(const DesignModelManager& design);

}  // namespace game
