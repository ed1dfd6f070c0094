#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "core/records/Table.h"
#include "mapobjects/StoreItemSettings.h"
#include "net/design/MapFeatures.h"
#include "net/records/Amounts.h"

namespace game {

class GameObjectsDesignModelSettings;
class MapObjectBase;
struct Animal;
struct Plant;
struct ShopPack;
struct Tree;

// The step that restores a thing from one of its states to the next.
struct UpgradeStage {
    int NextState = 0;
    std::vector<ResourceAmountModel> Resources;  // what it costs
    ResourceAmountModel Reward;
    BuildingKeyType KeyType = BuildingKeyType::Repair;
    BuildingUpgradeType Window = BuildingUpgradeType::Common;
};

// What the market offers from a level on.
struct UnlockedObject {
    std::string Type;
    int Count = 0;       // that can be bought in addition
    bool IsNew = false;  // there was none before
};

// Works out what the configuration says about an object of the map in its present state. Types go by their
// names. What is drawn by chance is drawn anew with each call.
class LocationMapObjectSettingsHandler : public BaseHandler {
public:
    // --- restoring. A thing without steps, or beyond the last one, stays in its state ---

    // The first building of a type has the serial number 0. Each may have its own terms; null without any.
    Link<BuildingPrice> GetBuildingPriceBySerialNumber(std::string_view type, int serialNumber) const;
    UpgradeStage GetBuildingUpgrade(std::string_view type, int serialNumber, int state) const;

    UpgradeStage GetDecorUpgrade(std::string_view type, int state) const;
    int DecorCompleteReconstructionState(std::string_view type) const;
    UpgradeStage GetDecorBridgeUpgrade(std::string_view type, int state) const;
    int BridgeCompleteReconstructionState(std::string_view type) const;
    UpgradeStage GetTreasureUpgrade(std::string_view type, int state) const;
    int GetTreasureReconstructAmount(std::string_view type) const;

    // --- buying ---

    // Counts the buildings on the map, and the ruins that will become one.
    int BuildingAmount(std::string_view type) const;
    std::vector<std::string> RuinsOf(std::string_view building) const;  // the types that become it
    // Counts those in storage, too: all count for the limit of their type, and for the price of the next one.
    int OwnedAmount(std::string_view type) const;
    // The price of one more; nothing for what isn't sold.
    std::optional<ResourceAmountModel> GetMapObjectPrice(std::string_view type) const;

    // --- the market (MarketSettings.cpp) ---

    // What a tab shows, in its own order.
    std::vector<StoreItemSettings> GetMarketSettingsTab(int tabId) const;
    std::optional<StoreItemSettings> GetItemSettings(const std::string& type) const;  // if it is sold
    int GetStorageTabId() const;  // the last one, with what the player has stored
    // In which tab each type is sold.
    Table<std::string, int> GetMarketMapObjectTypes() const;

    // --- debris ---

    int GetDebrisStateAmount(std::string_view type) const;
    ResourceAmountModel GetDebrisRemoveRequirements(std::string_view type, int state) const;
    ResourceAmountModel GetDebrisGuaranteedReward(std::string_view type, int state) const;
    // What clearing a state gives, less what was given of the guaranteed reward already.
    std::vector<ResourceAmountModel> GetDebrisFullReward(std::string_view type, int state,
                                                         int collectedValue) const;
    // What paying only a part of the price gives.
    ResourceAmountModel GetDebrisRewardDamage(std::string_view type, int state, int damage) const;
    // The animation of the character who works on the object, without its direction.
    std::string GetCharacterActionAnimationName(const MapObjectBase& object) const;

    // --- treasures and the wheel ---

    std::vector<ResourceAmountModel> GetTreasureReward(std::string_view type, int state) const;
    Link<TreasureStateBonus> GetTreasureBonus(std::string_view type, int state) const;
    ResourceAmountModel GetTreasureTimePrice(std::string_view type) const;
    std::vector<ResourceAmountModel> GetTreasureTimeReward(std::string_view type) const;
    ResourceAmountModel GetTreasureLockPrice(std::string_view type) const;
    std::vector<ResourceAmountModel> GetTreasureLockReward(std::string_view type) const;
    std::vector<ResourceAmountModel> RescueWheelReward(std::string_view type) const;

    // --- what is offered at the player's level, and shortly before, by unlock level ---

    std::vector<Link<Resource>> GetCraftingResources(std::string_view building) const;
    std::vector<Link<Plant>> GetAvailablePlantsForField(std::string_view field) const;
    std::vector<Link<Tree>> GetAvailableTreesForFieldTree(std::string_view plot) const;

    int OrderBoardMaxAmount() const;  // of orders at the same time
    // The resources that gift boxes are kept as, in the order of the configuration.
    std::vector<GameValue> GetGiftBoxResourceValues() const;
    // What the market offers from exactly this level on: for the first time, or more of it.
    std::vector<UnlockedObject> GetBuildingsByLevel(int level) const;
    // By their order.
    std::vector<Link<ShopPack>> GetEnergyShopPacksSettings() const;
    std::vector<Link<ShopPack>> GetTNTShopPacksSettings() const;

private:
    const GameObjectsDesignModelSettings& Settings() const;
    Link<DebrisState> GetDebrisState(std::string_view type, int state) const;
    std::string MissingHomeOf(const Animal& animal) const;
    std::vector<StoreItemSettings> GetStorageSettingsTab() const;
};

}  // namespace game
