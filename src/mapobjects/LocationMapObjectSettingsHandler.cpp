/*
 * Answers what map objects cost, what they yield and which state they reach next. A query looks up
 * its type in Settings(), picks an entry by its Order, by the number owned or by the player's
 * level, and converts it for the caller. A type or state that can't be found gives an empty
 * result, a zero or a null link, so callers have to check. Rewards that are drawn by weight may
 * differ from call to call; the other answers follow from the content, the map, the storage and
 * the level.
 */
#include "mapobjects/LocationMapObjectSettingsHandler.h"

#include <algorithm>

#include "core/utils/Randomizer.h"
#include "engine/base/Console.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationStorageHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

std::vector<ResourceAmountModel> Amounts(const std::vector<ResourceAmount>& amounts) {
    return DesignModelExtension::ToModel(SortedByOrder(amounts));
}

// Looks for the number in the Order field, not for a position in the list. The pointer leads into
// the given vector and is good only as long as that lives; null means that no entry has this
// number.
template <class Entry>
const Entry* WithOrder(const std::vector<Entry>& entries, int order) {
    const auto found = std::ranges::find(entries, order, &Entry::Order);
    return found != entries.end() ? &*found : nullptr;
}

template <class Step>
int HighestOrder(const std::vector<Step>& steps) {
    // The highest number, not the count: steps 1, 2 and 5 give 5. Without steps it is 0.
    int highest = 0;
    for (const Step& step : steps)
        highest = std::max(highest, step.Order);
    return highest;
}

// The state to which the next step leads. Numbers may be missing; after the last step the state stays.
template <class Step>
int NextState(const std::vector<Step>& steps, int state) {
    // While next equals state, no later step has been found yet. The first one above is taken,
    // then only lower ones replace it, so the steps need not be sorted. Steps 5, 1, 2 lead from
    // state 1 to 2, from 2 to 5, and at 5 the state stays 5.
    int next = steps.empty() ? 0 : state;
    for (const Step& step : steps) {
        if (step.Order > state && (next == state || step.Order < next)) next = step.Order;
    }
    return next;
}

// If no step has this number, the stage carries the number alone, with no resources and no reward.
template <class Step>
UpgradeStage Stage(const std::vector<Step>& steps, int nextState) {
    UpgradeStage stage{.NextState = nextState};
    if (const Step* step = WithOrder(steps, nextState)) {
        stage.Resources = Amounts(step->UpgradeResources);
        stage.Reward = DesignModelExtension::ToModel(step->RewardResource, step->RewardAmount);
        // Only some kinds of step have a key of their own, and the check lets the template compile
        // for the others. GetBuildingUpgrade puts in the key of the building afterwards.
        if constexpr (requires { step->KeyType; }) stage.KeyType = step->KeyType;
    }
    return stage;
}

// One of the outcomes, by their weights; nothing when there are none.
std::vector<ResourceAmountModel> Draw(const std::vector<ResourceDropChance>& chances) {
    const auto* chance = Randomizer::GetWeightedElement(chances, &ResourceDropChance::Weight);
    // The pointer is null if nothing could be drawn.
    return chance ? DesignModelExtension::ToModel(chance->Resources) : std::vector<ResourceAmountModel>();
}

std::vector<ResourceAmountModel> WithoutZeros(std::vector<ResourceAmountModel> amounts) {
    // Negative amounts go too, which GetDebrisFullReward relies on.
    std::erase_if(amounts, [](const ResourceAmountModel& amount) { return amount.Amount <= 0; });
    return amounts;
}

// What can be had up to that level, by the levels at which it opens.
template <class Item>
std::vector<Link<Item>> UpToLevel(std::vector<Link<Item>> items, int level) {
    // The level itself still counts: at level 5 an item that unlocks at 5 stays and one at 6 goes.
    // The list is a copy, so the content is left as it is.
    std::erase_if(items, [&](const Link<Item>& item) { return item->UnlockLevel > level; });
    // Stable, so items that open at the same level keep the order of the content.
    std::ranges::stable_sort(items, {}, [](const Link<Item>& item) { return item->UnlockLevel; });
    return items;
}

}  // namespace

const GameObjectsDesignModelSettings& LocationMapObjectSettingsHandler::Settings() const {
    return DesignModelManager().GameObjectsSettings;
}

// --- restoring ---

Link<BuildingPrice> LocationMapObjectSettingsHandler::GetBuildingPriceBySerialNumber(std::string_view type,
                                                                                     int serialNumber) const {
    const Link<Building> building = Settings().GetCommonBuildingsSettings(type, true);
    if (!building) return {};
    // The entry is a part of the building's settings, so the link carries their document along
    // with it.
    return {EntryForNext(building->Prices, serialNumber), building.Document()};
}

UpgradeStage LocationMapObjectSettingsHandler::GetBuildingUpgrade(std::string_view type, int serialNumber,
                                                                  int state) const {
    const Link<Building> building = Settings().GetCommonBuildingsSettings(type, true);
    // The steps belong to the price entry, so two buildings of one type may have different
    // upgrades, depending on their serial numbers. The pointer leads into the settings that the
    // link above holds, which therefore must stay in scope.
    const BuildingPrice* terms = building ? EntryForNext(building->Prices, serialNumber) : nullptr;
    if (!terms) return {};
    const int next = NextState(terms->Upgrades, state);
    UpgradeStage stage = Stage(terms->Upgrades, next);
    stage.KeyType = building->KeyType;
    const BuildingUpgrade* step = WithOrder(terms->Upgrades, next);
    // After the last step next equals state, and WithOrder still finds that step. With steps 1 and
    // 2 at state 2 the stage has NextState 2 and the resources of step 2, but no window is set.
    // Callers can tell the end by NextState not being above the state.
    if (step && next > state) stage.Window = step->UpgradeType;
    return stage;
}

UpgradeStage LocationMapObjectSettingsHandler::GetDecorUpgrade(std::string_view type, int state) const {
    const Link<Decor> decor = Settings().GetDecorSettings(type, true);
    // Decor counts on by one, so its steps have to be numbered without gaps. After the last step,
    // say 3, the stage has NextState 4 and is otherwise empty; DecorCompleteReconstructionState
    // tells where the end is.
    return decor ? Stage(decor->Upgrades, state + 1) : UpgradeStage();
}

int LocationMapObjectSettingsHandler::DecorCompleteReconstructionState(std::string_view type) const {
    const Link<Decor> decor = Settings().GetDecorSettings(type, true);
    return decor ? HighestOrder(decor->Upgrades) : 0;
}

UpgradeStage LocationMapObjectSettingsHandler::GetDecorBridgeUpgrade(std::string_view type, int state) const {
    const Link<DecorBridge> bridge = Settings().GetDecorBridgeSettings(type, true);
    // Counts on by one as decor does, so the numbers must not have gaps here either.
    return bridge ? Stage(bridge->Upgrades, state + 1) : UpgradeStage();
}

int LocationMapObjectSettingsHandler::BridgeCompleteReconstructionState(std::string_view type) const {
    const Link<DecorBridge> bridge = Settings().GetDecorBridgeSettings(type, true);
    return bridge ? HighestOrder(bridge->Upgrades) : 0;
}

UpgradeStage LocationMapObjectSettingsHandler::GetTreasureUpgrade(std::string_view type, int state) const {
    const Link<Treasure> treasure = Settings().GetTreasureSettings(type, true);
    // Gaps are allowed here, and after the last step NextState stays at the current state.
    return treasure ? Stage(treasure->Upgrades, NextState(treasure->Upgrades, state)) : UpgradeStage();
}

int LocationMapObjectSettingsHandler::GetTreasureReconstructAmount(std::string_view type) const {
    const Link<Treasure> treasure = Settings().GetTreasureSettings(type, true);
    // This is a state to be reached, not a number of steps: with steps 1 and 4 it is 4.
    return treasure ? HighestOrder(treasure->Upgrades) : 0;
}

// --- buying ---

int LocationMapObjectSettingsHandler::BuildingAmount(std::string_view type) const {
    // Ruins count as the building they belong to: two that stand and one in ruins make three.
    // Prices rest on this number through OwnedAmount.
    const LocationDataHandler& data = LocationManager().DataHandler();
    int count = data.CountOf(type);
    for (const std::string& ruin : RuinsOf(type))
        count += data.CountOf(ruin);
    return count;
}

std::vector<std::string> LocationMapObjectSettingsHandler::RuinsOf(std::string_view building) const {
    std::vector<std::string> ruins;
    // One building may have several kinds of ruin, so the search doesn't stop at the first.
    for (const Link<EvolutionBuilding>& evolution : Settings().GetEvolutionBuildingSettings())
        if (evolution->BuildingAssetName == building) ruins.push_back(evolution->AssetName);
    return ruins;
}

// What lies in the storage counts as well, so putting an object away does not change which price
// comes next.
int LocationMapObjectSettingsHandler::OwnedAmount(std::string_view type) const {
    return BuildingAmount(type) + LocationManager().LocationStorage().GetAmountByType(type);
}

std::optional<ResourceAmountModel> LocationMapObjectSettingsHandler::GetMapObjectPrice(
    std::string_view type) const {
    // For the kinds whose price depends on how many the player owns. No entry for the next one
    // means no price, which differs from a price of zero.
    const auto ofNext = [&](const auto& prices) -> std::optional<ResourceAmountModel> {
        const auto* next = EntryForNext(prices, OwnedAmount(type));
        if (!next) return std::nullopt;
        return DesignModelExtension::ToModel(next->Resource, next->ResourceAmount);
    };
    // The kinds are tried in turn and the first that knows the type decides; a building without a
    // further price does not fall through to the others. Buildings can't use ofNext because their
    // price fields have other names.
    if (const auto building = Settings().GetCommonBuildingsSettings(type, false)) {
        const BuildingPrice* next = EntryForNext(building->Prices, OwnedAmount(type));
        if (!next) return std::nullopt;
        return DesignModelExtension::ToModel(next->PriceResource, next->PriceResourceAmount);
    }
    if (const auto animal = Settings().GetAnimalSettings(type)) return ofNext(animal->MarketPrices);
    if (const auto field = Settings().GetFieldSettings(type)) return ofNext(field->Prices);
    if (const auto plot = Settings().GetFieldTreeSettings(type)) return ofNext(plot->Prices);
    // Decor and roads have one price, however many are owned.
    if (const auto decor = Settings().GetDecorSettings(type))
        return DesignModelExtension::ToModel(decor->PriceResource, decor->PriceResourceAmount);
    if (const auto road = Settings().GetDecorRoadSettings(type))
        return DesignModelExtension::ToModel(road->PriceResource, road->PriceResourceAmount);
    return std::nullopt;
}

// --- debris ---

Link<DebrisState> LocationMapObjectSettingsHandler::GetDebrisState(std::string_view type, int state) const {
    const Link<Debris> debris = Settings().GetDebrisSettings(type, true);
    if (!debris) return {};
    // The link is empty if no state has this number, so the methods below need only one check for
    // a missing type and a missing state.
    return {WithOrder(debris->States, state), debris.Document()};
}

// The count of states here, not their highest number.
int LocationMapObjectSettingsHandler::GetDebrisStateAmount(std::string_view type) const {
    const Link<Debris> debris = Settings().GetDebrisSettings(type, true);
    return debris ? int(debris->States.size()) : 0;
}

ResourceAmountModel LocationMapObjectSettingsHandler::GetDebrisRemoveRequirements(std::string_view type,
                                                                                  int state) const {
    const Link<DebrisState> entry = GetDebrisState(type, state);
    return entry ? DesignModelExtension::ToModel(entry->RemovalRequirement, entry->RemovalResourceAmount)
                 : ResourceAmountModel();
}

ResourceAmountModel LocationMapObjectSettingsHandler::GetDebrisGuaranteedReward(std::string_view type,
                                                                                int state) const {
    const Link<DebrisState> entry = GetDebrisState(type, state);
    return entry ? DesignModelExtension::ToModel(entry->GuaranteedDrop, entry->GuaranteedDropAmount)
                 : ResourceAmountModel();
}

std::vector<ResourceAmountModel> LocationMapObjectSettingsHandler::GetDebrisFullReward(
    std::string_view type, int state, int collectedValue) const {
    const Link<DebrisState> entry = GetDebrisState(type, state);
    if (!entry) return {};
    // A new draw on each call, so a caller that shows the reward and then grants it must keep the
    // result.
    std::vector<ResourceAmountModel> rewards = Draw(entry->ResourceDrop);
    // What was handed out during the damage is taken off. Of a guaranteed 10 with 4 collected, 6
    // remain and stand first in the list; with 10 or more collected the entry falls to zero or
    // below and is removed at the end.
    rewards.insert(rewards.begin(), DesignModelExtension::ToModel(
                                        entry->GuaranteedDrop, entry->GuaranteedDropAmount - collectedValue));
    return WithoutZeros(rewards);
}

ResourceAmountModel LocationMapObjectSettingsHandler::GetDebrisRewardDamage(std::string_view type, int state,
                                                                            int damage) const {
    const Link<DebrisState> entry = GetDebrisState(type, state);
    // The required amount is the divisor below, so zero has to be ruled out.
    if (!entry || entry->RemovalResourceAmount <= 0) return {};
    // The share of the guaranteed drop that this damage earns, rounded down by the cast. With a
    // drop of 5 for a requirement of 10, damage 3 earns 1.5, which becomes 1. Hits of 3, 3 and 4
    // thus earn 1, 1 and 2, and the missing 1 comes with GetDebrisFullReward if the caller passes
    // it the 4 collected. Damage beyond the requirement is not cut here, so the caller has to
    // limit it.
    const float part = float(damage * entry->GuaranteedDropAmount) / float(entry->RemovalResourceAmount);
    return DesignModelExtension::ToModel(entry->GuaranteedDrop, int(part));
}

std::string LocationMapObjectSettingsHandler::GetCharacterActionAnimationName(
    const MapObjectBase& object) const {
    const Link<Debris> debris = Settings().GetDebrisSettings(object.Type(), true);
    // The fallback below takes the first state, which an empty list doesn't have.
    if (!debris || debris->States.empty()) {
        Console::Error("==== Not found chracter animation for type : " + object.Type() +
                       " state : " + std::to_string(object.CurrentStateId()));
        return {};
    }
    const DebrisState* state = WithOrder(debris->States, object.CurrentStateId());
    // A state without an entry of its own uses the animation of the first one.
    return (state ? *state : debris->States.front()).AnimationName;
}

// --- treasures and the wheel ---

std::vector<ResourceAmountModel> LocationMapObjectSettingsHandler::GetTreasureReward(std::string_view type,
                                                                                     int state) const {
    const Link<Treasure> treasure = Settings().GetTreasureSettings(type, true);
    // Points into the treasure's settings, so the link above has to outlive it.
    const TreasureState* entry = treasure ? WithOrder(treasure->States, state) : nullptr;
    // One outcome is drawn per call, and amounts of zero are left out, so the list may be empty
    // even for a known state.
    return entry ? WithoutZeros(Draw(entry->ResourceDrop)) : std::vector<ResourceAmountModel>();
}

Link<TreasureStateBonus> LocationMapObjectSettingsHandler::GetTreasureBonus(std::string_view type,
                                                                            int state) const {
    const Link<Treasure> treasure = Settings().GetTreasureSettings(type, true);
    const TreasureState* entry = treasure ? WithOrder(treasure->States, state) : nullptr;
    // The bonus is a link of its own and is returned as it stands, null if the treasure or the
    // state is unknown.
    return entry ? entry->Bonus : nullptr;
}

ResourceAmountModel LocationMapObjectSettingsHandler::GetTreasureTimePrice(std::string_view type) const {
    const Link<TreasureTime> treasure = Settings().GetTreasureTimeSettings(type, true);
    return treasure ? DesignModelExtension::ToModel(treasure->PriceResource, treasure->PriceResourceAmount)
                    : ResourceAmountModel();
}

std::vector<ResourceAmountModel> LocationMapObjectSettingsHandler::GetTreasureTimeReward(
    std::string_view type) const {
    const Link<TreasureTime> treasure = Settings().GetTreasureTimeSettings(type, true);
    // Nothing is drawn here: the player gets all that is listed, so asking again gives the same.
    return treasure ? Amounts(treasure->ResourceDrop) : std::vector<ResourceAmountModel>();
}

ResourceAmountModel LocationMapObjectSettingsHandler::GetTreasureLockPrice(std::string_view type) const {
    const Link<TreasureLocked> treasure = Settings().GetTreasureLockedSettings(type, true);
    return treasure ? DesignModelExtension::ToModel(treasure->UnlockResource, treasure->UnlockResourceAmount)
                    : ResourceAmountModel();
}

std::vector<ResourceAmountModel> LocationMapObjectSettingsHandler::GetTreasureLockReward(
    std::string_view type) const {
    const Link<TreasureLocked> treasure = Settings().GetTreasureLockedSettings(type, true);
    // One outcome is drawn on each call, and its amounts are then put in order.
    return treasure ? SortedByOrder(Draw(treasure->ResourceDrop)) : std::vector<ResourceAmountModel>();
}

std::vector<ResourceAmountModel> LocationMapObjectSettingsHandler::RescueWheelReward(
    std::string_view type) const {
    const Link<RescueWheel> wheel = Settings().GetRescueWheelSettings(type, true);
    // The whole list of the wheel's rewards; which of them is won is not decided here.
    return wheel ? Amounts(wheel->Rewards) : std::vector<ResourceAmountModel>();
}

// --- what is offered at the player's level ---

std::vector<Link<Resource>> LocationMapObjectSettingsHandler::GetCraftingResources(
    std::string_view building) const {
    const Link<CraftingBuilding> settings = Settings().GetCraftingBuildingSettings(building, true);
    if (!settings) return {};
    std::vector<Link<Resource>> resources;
    // The entries pair a resource with its animation; only the resource is wanted, in the form
    // that UpToLevel takes.
    for (const CraftBuildingResourceAnimation& entry : settings->CraftResourceAnimations)
        resources.push_back(entry.Resource);
    // The foresight also shows what will open soon: at level 5 with a foresight of 2, resources up
    // to unlock level 7 are returned. Callers that need what is usable now must compare
    // UnlockLevel themselves.
    return UpToLevel(resources, GameValuesManager().Level().Value() + settings->ResourceForesightLevels);
}

std::vector<Link<Plant>> LocationMapObjectSettingsHandler::GetAvailablePlantsForField(
    std::string_view field) const {
    const Link<Field> settings = Settings().GetFieldSettings(field, true);
    if (!settings) return {};
    // Includes plants still locked within the field's foresight, lowest unlock level first.
    return UpToLevel(settings->Plants,
                     GameValuesManager().Level().Value() + settings->ResourceForesightLevels);
}

std::vector<Link<Tree>> LocationMapObjectSettingsHandler::GetAvailableTreesForFieldTree(
    std::string_view plot) const {
    const Link<Plot> settings = Settings().GetFieldTreeSettings(plot, true);
    if (!settings) return {};
    // The foresight comes from the plot, so two kinds of plot may offer different trees at the
    // same level.
    return UpToLevel(settings->Trees,
                     GameValuesManager().Level().Value() + settings->ResourceForesightLevels);
}

int LocationMapObjectSettingsHandler::OrderBoardMaxAmount() const {
    int most = 0;
    for (const OrderBoardCell& cell : Settings().Settings()->OrderBoardSettings.Cells) {
        // The highest number among the unlocked cells, whatever their order, and without
        // foresight. Cells 1, 2 and 3 that unlock at levels 1, 4 and 9 give 2 at level 5; if none
        // is unlocked the result is 0.
        if (cell.UnlockLevel <= GameValuesManager().Level().Value()) most = std::max(most, cell.Number);
    }
    return most;
}

std::vector<GameValue> LocationMapObjectSettingsHandler::GetGiftBoxResourceValues() const {
    std::vector<GameValue> values;
    for (const Link<GiftBox>& box : Settings().Settings()->GiftBoxes) {
        // Converted only to learn which game value the resource is, so the amount doesn't matter.
        const GameValue value = DesignModelExtension::ToModel(box->Resource, 0).Resource;
        // Resources that have no game value are left out. Two boxes with the same resource give it
        // twice.
        if (value != GameValue::None) values.push_back(value);
    }
    return values;
}

std::vector<Link<ShopPack>> LocationMapObjectSettingsHandler::GetEnergyShopPacksSettings() const {
    return SortedByOrder(Settings().Settings()->EnergyShopPacks);
}

std::vector<Link<ShopPack>> LocationMapObjectSettingsHandler::GetTNTShopPacksSettings() const {
    return SortedByOrder(Settings().Settings()->TNTShopPacks);
}

}  // namespace game
