#pragma once

#include "net/design/Farming.h"

namespace game {

// What can be bought: packs for real money and for gems, and the tabs of the market.

enum class BankOfferBonusType : int {
    Absolute,
    Relative,  // shows `BonusValue` as a percentage, unless it is 0
    StarterPack,
};

// Gems for real money.
struct BankHardOffer : GameObject {
    int Order = 0;
    Link<Resource> MainResource;
    int MainResourceAmount = 0;
    int MainResourceBaseAmount = 0;  // what it would regularly be
    BankOfferBonusType BonusType = BankOfferBonusType::Absolute;
    int BonusValue = 0;
    std::string ProductKeyGoogle;
    std::string ProductKeyApple;
    float BasicPrice = 0;  // shown while the store tells no other
    std::vector<ResourceAmount> SecondaryResources;

    static constexpr auto members() {
        using T = BankHardOffer;
        return describe(
            base<GameObject>(),
            fields<&T::Order, &T::MainResource, &T::MainResourceAmount, &T::MainResourceBaseAmount,
                   &T::BonusType, &T::BonusValue, &T::ProductKeyGoogle, &T::ProductKeyApple, &T::BasicPrice,
                   &T::SecondaryResources>);
    }
};

// Coins for gems.
struct BankSoftOffer : GameObject {
    int Order = 0;
    Link<Resource> MainResource;
    int MainResourceAmount = 0;
    int MainResourceBaseAmount = 0;
    BankOfferBonusType BonusType = BankOfferBonusType::Absolute;
    int BonusValue = 0;
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    std::vector<ResourceAmount> SecondaryResources;

    static constexpr auto members() {
        using T = BankSoftOffer;
        return describe(base<GameObject>(),
                        fields<&T::Order, &T::MainResource, &T::MainResourceAmount,
                               &T::MainResourceBaseAmount, &T::BonusType, &T::BonusValue, &T::PriceResource,
                               &T::PriceResourceAmount, &T::SecondaryResources>);
    }
};

// A starter or promotion pack, for real money and a limited time.
struct SpecialOffer : GameObject {
    int Order = 0;
    Link<Resource> MainResource;
    int MainResourceAmount = 0;
    BankOfferBonusType BonusType = BankOfferBonusType::Absolute;
    int BonusValue = 0;
    float BasicPrice = 0;
    float FullPrice = 0;  // without the offer
    std::string PrefabName;
    std::string LocalizationKey;
    std::string ProductKeyGoogle;
    std::string ProductKeyApple;
    std::vector<ResourceAmount> SecondaryResources;

    static constexpr auto members() {
        using T = SpecialOffer;
        return describe(
            base<GameObject>(),
            fields<&T::Order, &T::MainResource, &T::MainResourceAmount, &T::BonusType, &T::BonusValue,
                   &T::BasicPrice, &T::FullPrice, &T::PrefabName, &T::LocalizationKey, &T::ProductKeyGoogle,
                   &T::ProductKeyApple, &T::SecondaryResources>);
    }
};

// Energy or dynamite.
struct ShopPack : GameObject {
    int Order = 0;
    Link<Resource> PackResource;
    int PackResourceAmount = 0;
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&ShopPack::Order, &ShopPack::PackResource, &ShopPack::PackResourceAmount,
                               &ShopPack::PriceResource, &ShopPack::PriceResourceAmount>);
    }
};

// The last tab shows what the player has in storage, whatever stands in it here.
struct MarketTab : DesignEntity, IAllBuildings {
    int Order = 0;
    std::vector<Link<Field>> Fields;
    std::vector<Link<Decor>> Decors;
    std::vector<Link<DecorRoad>> DecorRoads;
    std::vector<Link<Plot>> Plots;
    std::vector<Link<Animal>> Animals;

    static constexpr auto members() {
        using T = MarketTab;
        return describe(base<DesignEntity>(),
                        fields<&T::Order, &T::Fields, &T::Decors, &T::DecorRoads, &T::Plots, &T::Animals>,
                        base<IAllBuildings>());
    }
};

}  // namespace game
