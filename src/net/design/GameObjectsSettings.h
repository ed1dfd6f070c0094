/*
 * Holds the lists and rule sections of one design model as plain data, together with a description
 * of its members for generic code. DesignLookup remembers the places of entries in a list for one
 * model revision, so a list that it has indexed must not be reordered or shortened while that
 * revision is current. It also reads the asset name of each entry without a check, so such a list
 * must hold no null links.
 */
#pragma once

#include "net/design/Rules.h"

namespace game {

// The catalogue: every resource, thing and offer of the game, and the rules. The game asks for entries
// through GameObjectsDesignModelSettings.
struct GameObjectsSettings : DesignEntity, IAllBuildings {
    std::vector<Link<Resource>> Resources;

    std::vector<Link<Animal>> Animals;
    std::vector<Link<Feed>> Feeds;
    std::vector<Link<Plant>> Plants;
    std::vector<Link<Tree>> Trees;
    // The member takes the name of its type and hides it inside the struct, hence the `game::`
    // here and on the other members named like their types.
    std::vector<Link<game::Debris>> Debris;
    std::vector<Link<Treasure>> Treasures;
    std::vector<Link<TreasureStateBonus>> TreasureStateBonuses;
    std::vector<Link<Field>> Fields;
    std::vector<Link<Plot>> Plots;
    std::vector<Link<Decor>> Decors;
    std::vector<Link<DecorRoad>> DecorRoads;
    std::vector<Link<DecorBridge>> DecorBridges;
    std::vector<Link<DecorWander>> DecorWanders;
    std::vector<Link<Pet>> Pets;
    std::vector<Link<Collection>> Collections;
    // This list and the next two are declared here, while the other building lists that
    // GetAllBuildings() joins are inherited. A list for a new kind of building has to be added to
    // that function by hand.
    std::vector<Link<EvolutionBuilding>> EvolutionBuildings;
    std::vector<Link<PortalBuilding>> PortalBuildings;
    std::vector<Link<CommonBuilding>> CommonBuildings;
    std::vector<Link<BuildingSkin>> BuildingSkins;
    std::vector<Link<Dynamite>> Dynamites;
    std::vector<Link<RescueWheel>> RescueWheels;
    std::vector<Link<Trader>> Traders;
    std::vector<Link<game::TreasureTime>> TreasureTime;
    std::vector<Link<GiftBox>> GiftBoxes;

    std::vector<Link<ShopPack>> EnergyShopPacks;
    std::vector<Link<ShopPack>> TNTShopPacks;
    std::vector<Link<BankSoftOffer>> BankSoftOffers;
    std::vector<Link<BankHardOffer>> BankHardOffers;
    std::vector<Link<SpecialOffer>> SpecialOffers;
    std::vector<Link<WorkersShopItem>> WorkersShop;

    std::vector<Link<DailyTask>> DailyTasks;
    std::vector<Link<DailyTaskGenerationLevel>> DailyTaskGenerationLevels;
    std::vector<Link<ResourceTask>> ResourceTasks;
    std::vector<Link<DailyBonus>> DailyBonuses;
    std::vector<Link<game::ExplorationPoints>> ExplorationPoints;
    std::vector<Link<LocalNotification>> Notifications;

    // The sections are held by value, not by link, so they exist even in a model that was only
    // default constructed, and need no null check.
    game::GeneralSettings GeneralSettings;
    game::OrderBoardSettings OrderBoardSettings;
    game::DeliverySettings DeliverySettings;
    game::MarketSettings MarketSettings;
    LandExpansionCommonSettings LandExpansionSettings;
    game::TreasureLockedCommon TreasureLockedCommon;
    game::QuestsSettings QuestsSettings;

    // The buildings of all kinds: first the farms, last those that only stand there.
    std::vector<Link<Building>> GetAllBuildings() const;

    static constexpr auto members() {
        using T = GameObjectsSettings;
        // Resources come before the building lists of IAllBuildings, and the rest follows in the
        // order of declaration. A new member has to be named here too, or code that works from
        // this description will not see it.
        return describe(
            base<DesignEntity>(), fields<&T::Resources>, base<IAllBuildings>(),
            fields<&T::Animals, &T::Feeds, &T::Plants, &T::Trees, &T::Debris, &T::Treasures,
                   &T::TreasureStateBonuses, &T::Fields, &T::Plots, &T::Decors, &T::DecorRoads,
                   &T::DecorBridges, &T::DecorWanders, &T::Pets, &T::Collections, &T::EvolutionBuildings,
                   &T::PortalBuildings, &T::CommonBuildings, &T::BuildingSkins, &T::Dynamites,
                   &T::RescueWheels, &T::Traders, &T::TreasureTime, &T::GiftBoxes, &T::EnergyShopPacks,
                   &T::TNTShopPacks, &T::BankSoftOffers, &T::BankHardOffers, &T::SpecialOffers,
                   &T::WorkersShop, &T::DailyTasks, &T::DailyTaskGenerationLevels, &T::ResourceTasks,
                   &T::DailyBonuses, &T::ExplorationPoints, &T::Notifications, &T::GeneralSettings,
                   &T::OrderBoardSettings, &T::DeliverySettings, &T::MarketSettings,
                   &T::LandExpansionSettings, &T::TreasureLockedCommon, &T::QuestsSettings>);
    }
};

}  // namespace game
