#pragma once

#include <string>
#include <vector>

#include "core/records/Record.h"

namespace game {

// The configuration consists of entries that refer to one another: a building names the resource it costs,
// the resource names what it is made of. A reference is a Link, and whoever keeps one keeps the whole
// configuration that it came from. Entries are never changed once they are read.

struct Resource;

// The side of the screen that an icon is meant for. The game ignores it, since its HUD has a fixed place for
// each icon.
enum class IconStack : int { Right, Left };

struct DesignEntity {
    Guid Id;

    static constexpr auto members() { return fields<&DesignEntity::Id>; }
};

// An entry that stands for a named thing of the game.
struct GameObject : DesignEntity {
    std::string DesignName = "!!! NONAME";  // how its designer calls it
    std::string AssetName = "!!! NONAME";   // how the game finds it, its pictures and its texts

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&GameObject::DesignName, &GameObject::AssetName>);
    }
};

// What the player can place on the map.
struct MovableAndSellableGameObject : GameObject {
    int RequiredLevelToSell = 0;
    Link<Resource> SellResource;
    int SellResourceAmount = 0;  // none: it can't be sold
    bool HideTooltip = false;    // never offers its restoration
    bool Movable = false;
    bool Flip = false;
    bool Storage = false;
    bool NoTouch = false;

    static constexpr auto members() {
        using T = MovableAndSellableGameObject;
        return describe(base<GameObject>(),
                        fields<&T::RequiredLevelToSell, &T::SellResource, &T::SellResourceAmount,
                               &T::HideTooltip, &T::Movable, &T::Flip, &T::Storage, &T::NoTouch>);
    }
};

struct ResourceAmount : DesignEntity {
    int Order = 0;  // its place among its siblings
    Link<game::Resource> Resource;
    int Amount = 0;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&ResourceAmount::Order, &ResourceAmount::Resource, &ResourceAmount::Amount>);
    }
};

// One outcome of a draw.
struct ResourceDropChance : DesignEntity {
    int Weight = 0;
    std::vector<ResourceAmount> Resources;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&ResourceDropChance::Weight, &ResourceDropChance::Resources>);
    }
};

// How much of a resource a generated order asks for at one level.
struct ResourceGenerationAmount : DesignEntity {
    int Level = 0;
    int Amount = 0;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&ResourceGenerationAmount::Level, &ResourceGenerationAmount::Amount>);
    }
};

// A currency, counter or thing that the player has an amount of. It is called as its GameValue.
struct Resource : GameObject {
    static constexpr int GiftBoxes = 6;  // categories that fly to a place of their own
    static constexpr int Avatars = 7;

    int Category = 0;
    int UnlockLevel = 0;
    Duration ProduceTime;
    double ExchangeValue = 0;  // points of the 100 that fill the bar of an exchange building
    std::string Location;
    std::vector<ResourceAmount> LocationCloseRewards;  // for each unit left when its location closes
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    Link<Resource> SellResource;
    int SellResourceAmount = 0;
    Link<Resource> Booster;
    int BoosterAmount = 0;               // for the whole time
    Link<Resource> InstantResourceSwap;  // granted in its place
    int InstantResourceSwapAmount = 0;
    Link<Resource> ExplorationPointsResource;
    int ExplorationPointsResourceAmount = 0;  // needed before it can be crafted
    std::vector<ResourceAmount> CraftResources;
    std::vector<ResourceAmount> GenerationRewards;  // per unit that an order asks for; none: never asked for
    std::vector<ResourceGenerationAmount> GenerationAmounts;

    static constexpr auto members() {
        using T = Resource;
        return describe(base<GameObject>(),
                        fields<&T::Category, &T::UnlockLevel, &T::ProduceTime, &T::ExchangeValue,
                               &T::Location, &T::LocationCloseRewards, &T::PriceResource,
                               &T::PriceResourceAmount, &T::SellResource, &T::SellResourceAmount, &T::Booster,
                               &T::BoosterAmount, &T::InstantResourceSwap, &T::InstantResourceSwapAmount,
                               &T::ExplorationPointsResource, &T::ExplorationPointsResourceAmount,
                               &T::CraftResources, &T::GenerationRewards, &T::GenerationAmounts>);
    }
};

// What logs and checks call an entry.
std::string EntityText(std::string_view className, const DesignEntity& entity);
std::string EntityText(std::string_view className, const GameObject& object);

}  // namespace game
