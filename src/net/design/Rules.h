/*
 * Gathers the design data of the game's rules into settings structs, the roots that hold the
 * smaller types of the included headers. Most lists are held by value, so an order or a level
 * belongs to its settings, while resources and locked treasures are only linked. The structs
 * derived from DesignEntity are named as records in Rules.cpp, or in Orders.cpp for the order
 * board and the deliveries. RateUsSettings is not, and is reached through GeneralSettings. As
 * elsewhere, members() is what makes a field visible to the records code.
 */
#pragma once

#include "net/design/Offers.h"
#include "net/design/Orders.h"
#include "net/design/Progression.h"

namespace game {

// The numbers behind the rules of the game.

struct RateUsSettings {
    std::string GooglePlayLink;
    std::string AppleStoreLink;
    // When the game may ask: after which levels, days of the daily bonus, quests and scenarios.
    std::vector<int> LevelUps;  // the first is the lowest level for the others too
    std::vector<int> DailyBonusDays;
    std::vector<std::string> Quests;
    std::vector<std::string> Scenarios;

    // Returns bare fields without a base, because this struct is only a part of GeneralSettings
    // and no DesignEntity.
    static constexpr auto members() {
        return fields<&RateUsSettings::GooglePlayLink, &RateUsSettings::AppleStoreLink,
                      &RateUsSettings::LevelUps, &RateUsSettings::DailyBonusDays, &RateUsSettings::Quests,
                      &RateUsSettings::Scenarios>;
    }
};

struct GeneralSettings : DesignEntity {
    // The field hides the type of the same name from here on, so the type is written with game::.
    game::RateUsSettings RateUsSettings;
    std::vector<std::string> AvailableLocations;
    std::vector<ResourceAmount> NewPlayerResources;
    // Not to be mixed up with LevelUps in RateUsSettings, which are bare level numbers. These
    // entries hold what a level requires and gives.
    std::vector<GameLevelUp> LevelUps;
    Duration EnergyRefillTime;  // per unit
    int CDN = 0;                // told to analytics
    int PrivacyPolicyVersion = 0;

    static constexpr auto members() {
        using T = GeneralSettings;
        return describe(base<DesignEntity>(),
                        fields<&T::RateUsSettings, &T::AvailableLocations, &T::NewPlayerResources,
                               &T::LevelUps, &T::EnergyRefillTime, &T::CDN, &T::PrivacyPolicyVersion>);
    }
};

struct OrderBoardSettings : DesignEntity {
    Duration DeletedOrderTimer;
    Duration SendOutTimer;
    Link<Resource> SkipTimerResource;
    int SkipTimerResourceAmount = 0;  // for the whole time
    // Starts at 0 and not at 1, so as a factor it isn't neutral until the data sets it.
    float Coefficient = 0;            // of rewards
    std::vector<OrderBoardCell> Cells;
    // Orders written in full, each for one level. The Generation lists below hold tables to draw
    // from instead.
    std::vector<OrderBoardOrder> Orders;
    std::vector<game::GenerationAmountOfTasks> GenerationAmountOfTasks;
    std::vector<GenerationCohort> GenerationCohorts;
    // In this table and the next, Weight is a chance in percent. In the cohort, amount and
    // character tables it only has a meaning beside the other weights of the same level.
    std::vector<OrderBoardGenerationAdditionalDrop> GenerationAdditionalDrops;
    std::vector<OrderBoardGenerationEnergy> GenerationEnergy;
    std::vector<OrderBoardGenerationVideoAd> GenerationVideoAds;
    std::vector<OrderBoardGenerationCharacter> GenerationCharacters;

    static constexpr auto members() {
        using T = OrderBoardSettings;
        // The base comes first, so that the fields of DesignEntity are described along with the
        // struct's own.
        return describe(
            base<DesignEntity>(),
            fields<&T::DeletedOrderTimer, &T::SendOutTimer, &T::SkipTimerResource,
                   &T::SkipTimerResourceAmount, &T::Coefficient, &T::Cells, &T::Orders,
                   &T::GenerationAmountOfTasks, &T::GenerationCohorts, &T::GenerationAdditionalDrops,
                   &T::GenerationEnergy, &T::GenerationVideoAds, &T::GenerationCharacters>);
    }
};

struct DeliverySettings : DesignEntity {
    Duration ReturnTime;
    Duration ActiveTime;
    Link<Resource> SkipTimerResource;
    int SkipTimerResourceAmount = 0;  // for the whole time
    // Only says which resource it is; there is no amount beside it, unlike for SkipTimerResource.
    Link<Resource> Booster;
    float Coefficient = 0;  // of rewards
    std::vector<DeliveryPack> Packs;
    // The same types as on the order board, but separate tables, so a change here leaves the board
    // as it is.
    std::vector<game::GenerationAmountOfTasks> GenerationAmountOfTasks;
    std::vector<GenerationCohort> GenerationCohorts;
    // The three lists match RewardsTier1 to RewardsTier3 of DeliveryPack. A pack fixes its
    // rewards, while an entry here has a weight, and its rewards have weighted amounts.
    std::vector<DeliveryGenerationRewardTier> GenerationRewardTier1;
    std::vector<DeliveryGenerationRewardTier> GenerationRewardTier2;
    std::vector<DeliveryGenerationRewardTier> GenerationRewardTier3;

    static constexpr auto members() {
        using T = DeliverySettings;
        return describe(base<DesignEntity>(),
                        fields<&T::ReturnTime, &T::ActiveTime, &T::SkipTimerResource,
                               &T::SkipTimerResourceAmount, &T::Booster, &T::Coefficient, &T::Packs,
                               &T::GenerationAmountOfTasks, &T::GenerationCohorts, &T::GenerationRewardTier1,
                               &T::GenerationRewardTier2, &T::GenerationRewardTier3>);
    }
};

// Wraps the list in an entity, so that the tabs can be a record with the identity of a
// DesignEntity.
struct MarketSettings : DesignEntity {
    std::vector<MarketTab> Tabs;

    static constexpr auto members() { return describe(base<DesignEntity>(), fields<&MarketSettings::Tabs>); }
};

struct LandExpansionCommonSettings : DesignEntity {
    Link<Resource> Booster;
    // Held by value, so the expansions are described as part of this record.
    std::vector<LandExpansion> LandExpansions;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&LandExpansionCommonSettings::Booster, &LandExpansionCommonSettings::LandExpansions>);
    }
};

// How often locked treasures appear, and which.
struct TreasureLockedCommon : DesignEntity {
    int MaxAmountOnLocation = 0;
    Duration SpawnTime;  // between two of them
    int UnlockLevel = 0;
    // Links, so the treasures are described on their own and this list only picks among them.
    std::vector<Link<TreasureLocked>> Treasures;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TreasureLockedCommon::MaxAmountOnLocation, &TreasureLockedCommon::SpawnTime,
                               &TreasureLockedCommon::UnlockLevel, &TreasureLockedCommon::Treasures>);
    }
};

struct QuestsSettings : DesignEntity {
    std::vector<QuestReward> QuestRewards;

    static constexpr auto members() {
        // Even with a single field the base has to be named, or the fields of DesignEntity would
        // be left out.
        return describe(base<DesignEntity>(), fields<&QuestsSettings::QuestRewards>);
    }
};

}  // namespace game
