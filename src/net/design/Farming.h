#pragma once

#include "net/design/MapFeatures.h"

namespace game {

// Animals and their feed, fields and plots and what grows on them.

// A trough.
struct Feed : MovableAndSellableGameObject {
    Link<game::Resource> Resource;
    int HealthPoints = 0;  // how many feedings it is good for
    Link<game::Resource> FastBuyResource;
    int FastBuyResourceAmount = 0;
    int HintLevelUnlock = 0;

    static constexpr auto members() {
        return describe(base<MovableAndSellableGameObject>(),
                        fields<&Feed::Resource, &Feed::HealthPoints, &Feed::FastBuyResource,
                               &Feed::FastBuyResourceAmount, &Feed::HintLevelUnlock>);
    }
};

// The price of the first, second... one of a kind.
struct MarketPrice : DesignEntity {
    int Number = 0;  // from 1
    int UnlockLevel = 0;
    Link<game::Resource> Resource;
    int ResourceAmount = 0;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&MarketPrice::Number, &MarketPrice::UnlockLevel,
                                                     &MarketPrice::Resource, &MarketPrice::ResourceAmount>);
    }
};

struct Animal : MovableAndSellableGameObject {
    Duration ProduceTime;
    Link<game::Feed> Feed;
    Link<Resource> Product;
    int ProductAmount = 0;
    int ProductCapacity = 0;        // in all its life
    int ProductStack = 0;           // how many can wait to be collected
    Link<game::Treasure> Treasure;  // left when it has given everything
    Link<Resource> Booster;
    Duration BoostTime;  // per unit
    std::vector<MarketPrice> MarketPrices;

    static constexpr auto members() {
        using T = Animal;
        return describe(base<MovableAndSellableGameObject>(),
                        fields<&T::ProduceTime, &T::Feed, &T::Product, &T::ProductAmount, &T::ProductCapacity,
                               &T::ProductStack, &T::Treasure, &T::Booster, &T::BoostTime, &T::MarketPrices>);
    }
};

struct Plant : GameObject {
    int UnlockLevel = 0;
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    Duration ProduceTime;
    Link<Resource> Booster;
    Duration BoostTime;  // per unit
    Link<Resource> Product;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&Plant::UnlockLevel, &Plant::PriceResource, &Plant::PriceResourceAmount,
                               &Plant::ProduceTime, &Plant::Booster, &Plant::BoostTime, &Plant::Product>);
    }
};

struct Field : MovableAndSellableGameObject {
    int ResourceForesightLevels = 0;
    int ProductDropAmount = 0;  // units per harvest
    std::vector<MarketPrice> Prices;
    std::vector<Link<Plant>> Plants;

    static constexpr auto members() {
        return describe(base<MovableAndSellableGameObject>(),
                        fields<&Field::ResourceForesightLevels, &Field::ProductDropAmount, &Field::Prices,
                               &Field::Plants>);
    }
};

// One harvest of a tree, and how long the tree grows before it.
struct TreeGrowStage : DesignEntity {
    int Index = 0;  // the state in which it can be harvested
    Duration GrowTime;
    int ProductDropAmount = 0;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&TreeGrowStage::Index, &TreeGrowStage::GrowTime, &TreeGrowStage::ProductDropAmount>);
    }
};

struct Tree : GameObject {
    int UnlockLevel = 0;
    Link<Resource> Product;
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    Link<Resource> ExplorationPointResource;
    int RequiredExplorationPoints = 0;
    Link<Resource> Booster;
    Duration BoostTime;         // per unit
    Link<game::Debris> Debris;  // what is left of it
    std::vector<TreeGrowStage> GrowStages;

    static constexpr auto members() {
        using T = Tree;
        return describe(base<GameObject>(),
                        fields<&T::UnlockLevel, &T::Product, &T::PriceResource, &T::PriceResourceAmount,
                               &T::ExplorationPointResource, &T::RequiredExplorationPoints, &T::Booster,
                               &T::BoostTime, &T::Debris, &T::GrowStages>);
    }
};

struct PlotPrice : MarketPrice {
    Link<game::Resource> ExplorationPointResource;
    int RequiredExplorationPoints = 0;

    static constexpr auto members() {
        return describe(base<MarketPrice>(),
                        fields<&PlotPrice::ExplorationPointResource, &PlotPrice::RequiredExplorationPoints>);
    }
};

// A place for one tree.
struct Plot : MovableAndSellableGameObject {
    int ResourceForesightLevels = 0;
    std::vector<PlotPrice> Prices;
    std::vector<Link<Tree>> Trees;

    static constexpr auto members() {
        return describe(base<MovableAndSellableGameObject>(),
                        fields<&Plot::ResourceForesightLevels, &Plot::Prices, &Plot::Trees>);
    }
};

}  // namespace game
