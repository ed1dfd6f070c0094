/*
 * The constructor adds up a stock from the debris within reach and from what the player owns, then
 * runs open orders and unfinished delivery items through Take, so that their needs are gone from
 * it. Take uses the stock first and then asks whether the rest can grow or come from animals,
 * shops, pets or a recipe, calling itself for feed and ingredients. All calls share the one stock,
 * so an earlier request can make a later one fail.
 */
#include "location/orders/Supplies.h"

#include <algorithm>

#include "characters/LocationPetHandler.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

// Two recipes that need each other would make Take call itself without end. The first call has
// depth 0; one at depth 8 still uses stock, earned values and crops, but goes no deeper.
constexpr int MaxDepth = 8;  // of recipes in recipes, since some may need each other

// Whatever the player does pays in these.
bool IsEarned(GameValue value) {
    return value == GameValue::Soft || value == GameValue::Energy || value == GameValue::XP;
}

bool IsOf(const Link<Resource>& link, const std::string& name) {
    return link && link->AssetName == name;
}

}  // namespace

Supplies::Supplies(const ManagersGetters& game) : ManagersGetters(game) {
    const LocationMapObjectSettingsHandler& settings = LocationManager().MapObjectSettings();
    for (const Ref<MapObjectBase>& debris : LocationManager().DataHandler().MapDebrisPool().All()) {
        if (!debris || !debris->Interactable()) continue;  // it lies in fog
        // Each state still to be cleared has its own reward: debris in state 1 of 3 adds those of
        // states 1 and 2.
        for (int state = debris->CurrentStateId(); state < settings.GetDebrisStateAmount(debris->Type());
             ++state) {
            const ResourceAmountModel drop = settings.GetDebrisGuaranteedReward(debris->Type(), state);
            _stock[drop.Resource] += drop.Amount;
        }
    }
    for (const Link<Resource>& resource : DesignModelManager().GameObjectsSettings.GetResourcesSettings()) {
        const GameValue value = GameValueOf(resource->AssetName);
        if (const int owned = GameValuesManager().All().Get(value)) _stock[value] += owned;
    }
    // The requests come after the stock is filled, since Take can only set aside what has been
    // counted. Its result isn't needed: an order that can't be met still uses up what there is.
    for (const OrderBoardData& order : LocationManager().OrderBoard().Orders()) {
        if (!order.IsComplete && !order.IsRemoved) Take(order.RequiredResources);
    }
    for (const DeliveryOrderData& crate : LocationManager().Delivery().DeliveryProposes()) {
        for (const DeliveryItemData& item : crate.ItemsData)
            if (!item.IsComplete) Take(item.RequiredResource.Resource, item.RequiredResource.Amount);
    }
}

bool Supplies::IsUnlocked(int level, int explorationPoints) const {
    return GameValuesManager().Level().Value() >= level &&
           GameValuesManager().ExplorationPoints().Value() >= explorationPoints;
}

// Whether such a building is restored in any location, whatever skin it wears.
template <class Building>
bool Supplies::IsRestored(const Building& building) const {
    // The number of upgrades in the first price is the state of a finished building: with 3
    // upgrades, a saved state of 3 or more counts. Without prices, state 0 is enough.
    const size_t steps = building.Prices.empty() ? 0 : building.Prices.front().Upgrades.size();
    return std::ranges::any_of(
        LocationManager().LocationSaveData().TryGetMapObjects(building.AssetName),
        [&](const auto* saved) { return !saved->IsDestroyed && saved->StateId >= int(steps); });
}

// No amount is asked for: one unlocked plant or tree is enough for Take to treat the supply as
// endless.
bool Supplies::Grows(const std::string& resource) const {
    const GameObjectsDesignModelSettings& settings = DesignModelManager().GameObjectsSettings;
    return std::ranges::any_of(settings.GetPlantSettings(),
                               [&](const Link<Plant>& plant) {
                                   return IsOf(plant->Product, resource) && IsUnlocked(plant->UnlockLevel);
                               }) ||
           std::ranges::any_of(settings.GetPlantTreeSettings(), [&](const Link<Tree>& tree) {
               return IsOf(tree->Product, resource) &&
                      IsUnlocked(tree->UnlockLevel, tree->RequiredExplorationPoints);
           });
}

// Whether the pets can bring the resource from the adventure camp.
bool Supplies::IsFoundByPets(const std::string& resource) const {
    const auto isInvited = [](const PetData& pet) {
        return pet.State != NameOf(PetState::Locked) && pet.State != NameOf(PetState::Unlocked);
    };
    const auto camps = DesignModelManager().GameObjectsSettings.GetAdventureCampBuildingSettings();
    return std::ranges::any_of(LocationManager().PetHandler().GetAllData(), isInvited) &&
           std::ranges::any_of(camps, [&](const Link<AdventureCampBuilding>& camp) {
               return IsRestored(*camp) && std::ranges::any_of(camp->Adventures, [&](const Adventure& each) {
                          return IsOf(each.RewardResource, resource);
                      });
           });
}

bool Supplies::Take(const std::vector<ResourceAmountModel>& amounts, int times) {
    // It stops at the first resource that can't be had. What was set aside before that stays so.
    return std::ranges::all_of(amounts, [&](const ResourceAmountModel& amount) {
        return Take(amount.Resource, amount.Amount * times);
    });
}

bool Supplies::Take(GameValue resource, int amount, int depth) {
    int& stock = _stock[resource];
    // With 3 in stock and 5 wanted, 3 are set aside and the other 2 have to be produced.
    const int taken = std::min(stock, amount);
    stock -= taken;
    amount -= taken;
    const std::string name(NameOf(resource));
    if (amount <= 0 || IsEarned(resource) || Grows(name)) return true;
    if (depth == MaxDepth) return false;

    const GameObjectsDesignModelSettings& settings = DesignModelManager().GameObjectsSettings;
    for (const Link<Animal>& animal : settings.GetAnimalSettings()) {
        if (!IsOf(animal->Product, name) || !animal->Feed) continue;
        const bool isKept =
            std::ranges::any_of(settings.GetAnimalBuildingSettings(), [&](const Link<AnimalBuilding>& farm) {
                return farm->Feed && farm->Feed->AssetName == animal->Feed->AssetName && IsRestored(*farm);
            });
        // A kept animal settles the answer: if its feed can't be had, shops, pets and recipes
        // aren't asked. One feed is requested, however much of the product is missing.
        if (isKept && animal->Feed->Resource)
            return Take(GameValueOf(animal->Feed->Resource->AssetName), 1, depth + 1);
    }
    for (const Link<ExchangeBuilding>& shop : settings.GetExchangeBuildingSettings()) {
        if (IsOf(shop->ResourceDrop, name) && IsRestored(*shop)) return true;
    }
    if (IsFoundByPets(name)) return true;
    const Link<Resource> recipe = settings.GetResourcesSettings(name);
    if (!recipe || !IsUnlocked(recipe->UnlockLevel, recipe->ExplorationPointsResourceAmount)) return false;
    // The workshop is looked for before the ingredients, so that none are set aside for a product
    // that no restored building makes.
    const bool isMade = std::ranges::any_of(
        settings.GetCraftingBuildingSettings(), [&](const Link<CraftingBuilding>& workshop) {
            return std::ranges::any_of(workshop->CraftResourceAnimations,
                                       [&](const auto& product) { return IsOf(product.Resource, name); }) &&
                   IsRestored(*workshop);
        });
    // Only the missing part is made: for 2 pieces with 3 of an ingredient in each, 6 are requested
    // one level deeper.
    return isMade && std::ranges::all_of(recipe->CraftResources, [&](const ResourceAmount& ingredient) {
               return Take(GameValueOf(ingredient.Resource->AssetName), ingredient.Amount * amount,
                           depth + 1);
           });
}

}  // namespace game
