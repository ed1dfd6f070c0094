/*
 * Finds entries of the large section of the configuration by name, level, location or other
 * fields. One look-up per table is set up in the constructor, and the searches over several kinds
 * of object try these look-ups in a fixed order. The remaining methods scan a table of the current
 * model directly. What they find is mostly returned as links, which keep their configuration
 * alive, while a failed search gives null, an empty result or a default, depending on the method.
 */
#include "net/design/GameObjectsDesignModelSettings.h"

#include <algorithm>

#include "core/utils/Randomizer.h"
#include "engine/base/Console.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"

namespace game {
namespace {

// Makes a plain function out of a pointer to a member, so that a look-up can be told which table
// it covers. It returns a reference, so no table is copied.
template <auto Member>
const auto& ListOf(const GameObjectsSettings& settings) {
    return settings.*Member;
}

// What the first look-up that knows the name answers.
template <class T, class... Lookups>
Link<T> FirstOf(std::string_view type, const Lookups&... lookups) {
    // The fold stops at the first link that isn't null, so the order of the arguments decides when
    // two tables know the same name. The link is converted to the common base type as it is
    // assigned. If all fail, it stays null.
    Link<T> found;
    (void)(... || bool(found = lookups(type)));
    return found;
}

// The entries whose member has this value.
template <class T, class Member, class Value>
std::vector<Link<T>> EntriesWith(const std::vector<Link<T>>& entries, Member T::*member, const Value& value) {
    // The matches keep the order of the table. Value is a type of its own so that a std::string
    // member can be compared with a string_view.
    std::vector<Link<T>> found;
    std::ranges::copy_if(entries, std::back_inserter(found),
                         [&](const Link<T>& entry) { return (*entry).*member == value; });
    return found;
}

// Sorts its own copy, since the tables of the model must not change. Skins with the same SkinId,
// as those of different buildings can have, stay in table order.
std::vector<Link<BuildingSkin>> BySkinId(std::vector<Link<BuildingSkin>> skins) {
    std::ranges::stable_sort(skins, {}, [](const Link<BuildingSkin>& skin) { return skin->SkinId; });
    return skins;
}

}  // namespace

void logDesignNotFound(std::string_view name) {
    Console::Error("==== GameObjectsDesignModelSettings not found setting for : " + std::string(name));
}

std::optional<size_t> DesignIndex::Find(std::string_view name) const {
    const auto found = _places.find(name);
    // An empty optional marks an unknown name, because 0 would read as a valid place.
    return found != _places.end() ? std::optional(found->second) : std::nullopt;
}

// Each look-up gets the data and a function that picks its table, and not the table itself, which
// would belong to the one model present at construction. The locked treasures need a lambda
// because their list lies one level deeper, inside TreasureLockedCommon, where a pointer to a
// member of GameObjectsSettings can't reach.
GameObjectsDesignModelSettings::GameObjectsDesignModelSettings(const DesignModelData& data)
    : BaseDesignModelSettings(data),
      GetResourcesSettings(data, ListOf<&GameObjectsSettings::Resources>),
      GetAnimalSettings(data, ListOf<&GameObjectsSettings::Animals>),
      GetFeedSettings(data, ListOf<&GameObjectsSettings::Feeds>),
      GetPlantSettings(data, ListOf<&GameObjectsSettings::Plants>),
      GetFieldSettings(data, ListOf<&GameObjectsSettings::Fields>),
      GetPlantTreeSettings(data, ListOf<&GameObjectsSettings::Trees>),
      GetFieldTreeSettings(data, ListOf<&GameObjectsSettings::Plots>),
      GetDebrisSettings(data, ListOf<&GameObjectsSettings::Debris>),
      GetTreasureSettings(data, ListOf<&GameObjectsSettings::Treasures>),
      GetTreasureBonusSettings(data, ListOf<&GameObjectsSettings::TreasureStateBonuses>),
      GetTreasureTimeSettings(data, ListOf<&GameObjectsSettings::TreasureTime>),
      GetTreasureLockedSettings(
          data,
          [](const GameObjectsSettings& all) -> const auto& { return all.TreasureLockedCommon.Treasures; }),
      GetDynamiteSettings(data, ListOf<&GameObjectsSettings::Dynamites>),
      GetRescueWheelSettings(data, ListOf<&GameObjectsSettings::RescueWheels>),
      GetDecorSettings(data, ListOf<&GameObjectsSettings::Decors>),
      GetDecorRoadSettings(data, ListOf<&GameObjectsSettings::DecorRoads>),
      GetDecorBridgeSettings(data, ListOf<&GameObjectsSettings::DecorBridges>),
      GetDecorWanderSettings(data, ListOf<&GameObjectsSettings::DecorWanders>),
      GetAnimalBuildingSettings(data, ListOf<&GameObjectsSettings::AnimalBuildings>),
      GetCraftingBuildingSettings(data, ListOf<&GameObjectsSettings::CraftingBuildings>),
      GetExchangeBuildingSettings(data, ListOf<&GameObjectsSettings::ExchangeBuildings>),
      GetWorkerBuildingSettings(data, ListOf<&GameObjectsSettings::WorkerBuildings>),
      GetTreasureBuildingSettings(data, ListOf<&GameObjectsSettings::TreasureBuildings>),
      GetCollectionBuildingSettings(data, ListOf<&GameObjectsSettings::CollectionBuildings>),
      GetAdventureCampBuildingSettings(data, ListOf<&GameObjectsSettings::AdventureCampBuildings>),
      GetPetBuildingSettings(data, ListOf<&GameObjectsSettings::PetBuildings>),
      GetPortalBuildingSettings(data, ListOf<&GameObjectsSettings::PortalBuildings>),
      GetEvolutionBuildingSettings(data, ListOf<&GameObjectsSettings::EvolutionBuildings>, true),
      GetPetSettings(data, ListOf<&GameObjectsSettings::Pets>),
      _commonBuildings(data, ListOf<&GameObjectsSettings::CommonBuildings>) {}

GameObjectsDesignModelSettings::~GameObjectsDesignModelSettings() = default;

Link<Building> GameObjectsDesignModelSettings::GetCommonBuildingsSettings(std::string_view type,
                                                                          bool debugLogErrorAvailable) const {
    // Common buildings come first and so win over a building of the same name in another table.
    Link<Building> building = FirstOf<Building>(
        type, _commonBuildings, GetAnimalBuildingSettings, GetCraftingBuildingSettings,
        GetExchangeBuildingSettings, GetWorkerBuildingSettings, GetCollectionBuildingSettings,
        GetTreasureBuildingSettings, GetAdventureCampBuildingSettings, GetPetBuildingSettings,
        GetEvolutionBuildingSettings, GetPortalBuildingSettings);
    // Reported here, once none of these tables knows the name.
    if (!building && debugLogErrorAvailable) logDesignNotFound(type);
    return building;
}

Link<MovableAndSellableGameObject> GameObjectsDesignModelSettings::GetMovableAndSellableMapObject(
    std::string_view type) const {
    // Passes false because a name that isn't a building may still be an animal or a decor, which
    // is no error. The lambda also gives the method the one-argument form that FirstOf calls.
    const auto building = [&](std::string_view name) { return GetCommonBuildingsSettings(name, false); };
    // Bridges and wandering decor aren't searched, so a name that only their tables know gives
    // null.
    return FirstOf<MovableAndSellableGameObject>(type, building, GetAnimalSettings, GetFeedSettings,
                                                 GetFieldSettings, GetFieldTreeSettings, GetDecorSettings,
                                                 GetDecorRoadSettings);
}

std::string GameObjectsDesignModelSettings::DesignName(std::string_view type) const {
    const auto object = GetMovableAndSellableMapObject(type);
    // A name that the search doesn't know comes back unchanged, so the caller has some text to
    // show.
    return object ? object->DesignName : std::string(type);
}

Link<Trader> GameObjectsDesignModelSettings::GetTraderSettings(std::string_view type,
                                                               LocationType locationType,
                                                               bool debugLogErrorAvailable) const {
    for (const Link<Trader>& trader : Settings()->Traders) {
        // The name alone isn't enough: the same trader may be listed for several locations, each
        // with its own entry. The entry holds the location as text, hence NameOf.
        if (trader->AssetName == type && trader->Location == NameOf(locationType)) return trader;
    }
    if (debugLogErrorAvailable) logDesignNotFound(type);
    return {};
}

// Gives what is granted for one unit of the value, and how much of it. A resource that is swapped
// for 5 XP gives {XP, 5}, and one without a swap gives itself and 1. Only one step is followed: if
// the substitute has a swap of its own, that is ignored.
std::pair<GameValue, int> GameObjectsDesignModelSettings::GetInstantResource(GameValue value) const {
    const Link<Resource> resource = GetResourcesSettings(NameOf(value));
    const Link<Resource> swap = resource ? resource->InstantResourceSwap : nullptr;
    // An unknown resource ends here too, since its swap was set to null above.
    if (!swap || swap->AssetName.empty()) return {value, 1};
    return {DesignModelExtension::ToGameValue(swap), resource->InstantResourceSwapAmount};
}

std::vector<Link<Resource>> GameObjectsDesignModelSettings::GetResourceByCategory(int category) const {
    return EntriesWith(Settings()->Resources, &Resource::Category, category);
}

std::vector<Link<Resource>> GameObjectsDesignModelSettings::GetResourceByUnlockLevel(int unlockLevel) const {
    // Matches the exact level: 5 gives what unlocks at 5, not what was unlocked before.
    return EntriesWith(Settings()->Resources, &Resource::UnlockLevel, unlockLevel);
}

std::vector<Link<Resource>> GameObjectsDesignModelSettings::GetLocationResources(
    std::string_view locationId) const {
    return EntriesWith(Settings()->Resources, &Resource::Location, locationId);
}

Link<GameLevelUp> GameObjectsDesignModelSettings::GetLevelSettings(int level) const {
    const auto& levels = _data.Model->GameObjectsSettings.GeneralSettings.LevelUps;
    auto found = std::ranges::find(levels, level, &GameLevelUp::Level);
    // Without an entry for the level the highest one serves. With levels 1 to 3, asking for 7
    // gives 3, and so does asking for 0.
    if (found == levels.end()) found = std::ranges::max_element(levels, {}, &GameLevelUp::Level);
    // Only an empty table still leaves `found` at the end. The entries are held by value, so Part
    // ties the pointer to the document, which keeps the entry alive after the model is replaced.
    return found == levels.end() ? Link<GameLevelUp>() : Part(&*found);
}

Link<ResourceTask> GameObjectsDesignModelSettings::GetResourceTaskSettings(std::string_view location) const {
    for (const Link<ResourceTask>& task : Settings()->ResourceTasks) {
        if (task->Location == location) return task;
    }
    // A location without a task gets one with default values instead of null, so callers can read
    // it without a check.
    return MakeLinked<ResourceTask>([](ResourceTask&, LinkedDocument&) {});
}

std::vector<Link<LocalNotification>> GameObjectsDesignModelSettings::GetLocalNotificationsSettings(
    LocalNotificationType type, bool debugLogErrorAvailable) const {
    auto found = EntriesWith(Settings()->Notifications, &LocalNotification::Type, type);
    // The empty list is returned all the same; the flag only decides about the message.
    if (found.empty() && debugLogErrorAvailable) logDesignNotFound(NameOf(type));
    return found;
}

std::vector<ResourceAmount> GameObjectsDesignModelSettings::GetQuestRewards(std::string_view questId) const {
    for (const QuestReward& quest : _data.Model->GameObjectsSettings.QuestsSettings.QuestRewards) {
        // A quest that is listed with no rewards gives an empty list, not the default ones below.
        // Sorting works on a copy.
        if (quest.QuestId == questId) return SortedByOrder(quest.Rewards);
    }
    // A quest that isn't listed earns 1 XP, 1 Soft and 1 Energy. Their Order stays 0, so the
    // sequence is that of the loop.
    std::vector<ResourceAmount> rewards;
    for (const GameValue value : {GameValue::XP, GameValue::Soft, GameValue::Energy}) {
        ResourceAmount& reward = rewards.emplace_back();
        reward.Resource = GetResourcesSettings(NameOf(value), true);
        reward.Amount = 1;
    }
    return rewards;
}

Duration GameObjectsDesignModelSettings::GetQuestTooltipTimer(std::string_view questId) const {
    const auto& quests = _data.Model->GameObjectsSettings.QuestsSettings.QuestRewards;
    const auto found = std::ranges::find(quests, questId, &QuestReward::QuestId);
    // Minus one second means that the quest isn't listed, which keeps it apart from a quest whose
    // timer is 0.
    return found == quests.end() ? Duration::Seconds(-1) : found->TooltipTimer;
}

std::string GameObjectsDesignModelSettings::GetRandomTypeTreasureLock() const {
    const Link<TreasureLocked> treasure = Randomizer::GetRandomElement(GetTreasureLockedSettings());
    // An empty name tells the caller that no treasure could be picked.
    return treasure ? treasure->AssetName : std::string();
}

std::vector<Link<BuildingSkin>> GameObjectsDesignModelSettings::GetBuildingSkins(
    std::string_view building) const {
    return BySkinId(EntriesWith(Settings()->BuildingSkins, &BuildingSkin::BuildingAssetName, building));
}

std::vector<GameValue> GameObjectsDesignModelSettings::GetBuildingSkinsResources() const {
    std::vector<GameValue> values;
    // The order is by SkinId across all buildings. If a house and a barn, in this table order,
    // each have skins 1 and 2, the result is house 1, barn 1, house 2, barn 2. A skin without a
    // resource still adds a None, so the values match the sorted skins one to one.
    for (const Link<BuildingSkin>& skin : BySkinId(Settings()->BuildingSkins))
        values.push_back(DesignModelExtension::ToGameValue(skin->SkinResource));
    return values;
}

Link<BuildingSkin> GameObjectsDesignModelSettings::GetBuildingSkinByResources(GameValue gameValue) const {
    for (const Link<BuildingSkin>& skin : Settings()->BuildingSkins) {
        // The link is tested first because a skin may have no resource. Such a skin is never
        // found, not even for None.
        if (skin->SkinResource && skin->SkinResource->AssetName == NameOf(gameValue)) return skin;
    }
    return {};
}

std::string GameObjectsDesignModelSettings::GetBuildingSkinIcon(std::string_view building, int skinId) const {
    for (const Link<BuildingSkin>& skin : Settings()->BuildingSkins) {
        // The icon goes by the name of the skin's resource. The first match ends the search, so a
        // skin without a resource gives an empty name, just as an unknown skin does.
        if (skin->BuildingAssetName == building && skin->SkinId == skinId)
            return skin->SkinResource ? skin->SkinResource->AssetName : std::string();
    }
    return {};
}

}  // namespace game
