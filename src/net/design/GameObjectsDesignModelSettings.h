#pragma once

#include <optional>
#include <string_view>
#include <unordered_map>
#include <utility>

#include "core/types/GameValue.h"
#include "core/types/LocationType.h"
#include "net/design/DesignModelData.h"

namespace game {

void logDesignNotFound(std::string_view name);

// Finds the place of a name in a list: the first one, when several entries have the name.
class DesignIndex {
public:
    void Clear() { _places.clear(); }
    void Add(std::string_view name, size_t place) { _places.emplace(name, place); }
    std::optional<size_t> Find(std::string_view name) const;

private:
    std::unordered_map<std::string_view, size_t> _places;
};

// Finds the entries of one list by their asset names. It is called like a function:
//
//     if (const Link<Animal> animal = settings.GetAnimalSettings("Animal_1", true)) ...
//     for (const Link<Animal>& animal : settings.GetAnimalSettings()) ...
//
// An index is made once for each model, at the first question. There are many of these, and most files see
// them all: what a file does not use must cost its compilation nothing.
template <class T>
class DesignLookup {
public:
    using Entries = std::vector<Link<T>>;
    using List = const Entries& (*)(const GameObjectsSettings&);

    DesignLookup(const DesignModelData& data, List list, bool silent = false)
        : _data(data), _list(list), _silent(silent) {}

    // The whole list. It lasts until the next model, so entries may be kept, but not the list.
    const Entries& operator()() const { return _list(_data.Model->GameObjectsSettings); }

    // The first entry of that name. Null, and an error in the console if it is wanted, when there is none.
    Link<T> operator()(std::string_view type, bool debugLogErrorAvailable = false) const {
        if (_revision != _data.Revision) BuildIndex();
        if (const auto place = _index.Find(type)) return (*this)()[*place];
        if (debugLogErrorAvailable && !_silent) logDesignNotFound(type);
        return {};
    }
    Link<T> operator()(const Guid& id, bool debugLogErrorAvailable = false) const {
        for (const Link<T>& entry : (*this)()) {
            if (entry->Id == id) return entry;
        }
        if (debugLogErrorAvailable) logDesignNotFound(id.ToString());
        return {};
    }

private:
    void BuildIndex() const {
        _revision = _data.Revision;
        _index.Clear();
        const Entries& entries = (*this)();
        for (size_t i = 0; i < entries.size(); ++i)
            _index.Add(entries[i]->AssetName, i);
    }

    const DesignModelData& _data;
    List _list;
    bool _silent;  // never complains
    mutable int _revision = -1;
    mutable DesignIndex _index;
};

// Answers the whole game's questions about the catalogue and the rules of the configuration. An entry that is
// handed out may be kept: it stays as it is when a newer model arrives.
class GameObjectsDesignModelSettings : public BaseDesignModelSettings {
public:
    explicit GameObjectsDesignModelSettings(const DesignModelData& data);
    ~GameObjectsDesignModelSettings();

    // All lists, and the rules.
    Link<GameObjectsSettings> Settings() const { return Part(&_data.Model->GameObjectsSettings); }
    Link<game::TopScoreSettings> TopScoreSettings() const { return Part(&_data.Model->TopScoreSettings); }

    const DesignLookup<Resource> GetResourcesSettings;

    const DesignLookup<Animal> GetAnimalSettings;
    const DesignLookup<Feed> GetFeedSettings;
    const DesignLookup<Plant> GetPlantSettings;
    const DesignLookup<Field> GetFieldSettings;
    const DesignLookup<Tree> GetPlantTreeSettings;
    const DesignLookup<Plot> GetFieldTreeSettings;

    const DesignLookup<Debris> GetDebrisSettings;
    const DesignLookup<Treasure> GetTreasureSettings;
    const DesignLookup<TreasureStateBonus> GetTreasureBonusSettings;
    const DesignLookup<TreasureTime> GetTreasureTimeSettings;
    const DesignLookup<TreasureLocked> GetTreasureLockedSettings;
    const DesignLookup<Dynamite> GetDynamiteSettings;
    const DesignLookup<RescueWheel> GetRescueWheelSettings;

    const DesignLookup<Decor> GetDecorSettings;
    const DesignLookup<DecorRoad> GetDecorRoadSettings;
    const DesignLookup<DecorBridge> GetDecorBridgeSettings;
    const DesignLookup<DecorWander> GetDecorWanderSettings;

    const DesignLookup<AnimalBuilding> GetAnimalBuildingSettings;
    const DesignLookup<CraftingBuilding> GetCraftingBuildingSettings;
    const DesignLookup<ExchangeBuilding> GetExchangeBuildingSettings;
    const DesignLookup<WorkerBuilding> GetWorkerBuildingSettings;
    const DesignLookup<TreasureBuilding> GetTreasureBuildingSettings;
    const DesignLookup<CollectionBuilding> GetCollectionBuildingSettings;
    const DesignLookup<AdventureCampBuilding> GetAdventureCampBuildingSettings;
    const DesignLookup<PetBuilding> GetPetBuildingSettings;
    const DesignLookup<PortalBuilding> GetPortalBuildingSettings;
    const DesignLookup<EvolutionBuilding> GetEvolutionBuildingSettings;
    const DesignLookup<Pet> GetPetSettings;

    // A building of any kind.
    Link<Building> GetCommonBuildingsSettings(std::string_view type, bool debugLogErrorAvailable) const;
    // Buildings, animals, troughs, fields, plots, decorations and roads.
    Link<MovableAndSellableGameObject> GetMovableAndSellableMapObject(std::string_view type) const;
    // How its designer calls such a thing; the type itself when it is none.
    std::string DesignName(std::string_view type) const;
    Link<Trader> GetTraderSettings(std::string_view type, LocationType locationType,
                                   bool debugLogErrorAvailable) const;

    // What the player gets for one unit of this value, and how much of that: the value itself, unless it is
    // swapped for another one at once, as a purse for coins.
    std::pair<GameValue, int> GetInstantResource(GameValue value) const;
    std::vector<Link<Resource>> GetResourceByCategory(int category) const;
    std::vector<Link<Resource>> GetResourceByUnlockLevel(int unlockLevel) const;
    std::vector<Link<Resource>> GetLocationResources(std::string_view locationId) const;

    // The settings of this level. For one that is not configured, those of the highest level; null when there
    // are no levels.
    Link<GameLevelUp> GetLevelSettings(int level) const;
    // Never null: without one it is empty.
    Link<ResourceTask> GetResourceTaskSettings(std::string_view location) const;
    std::vector<Link<LocalNotification>> GetLocalNotificationsSettings(LocalNotificationType type,
                                                                       bool debugLogErrorAvailable) const;
    // Sorted by their order. For a quest that is not configured, one unit each of experience, coins and
    // energy.
    std::vector<ResourceAmount> GetQuestRewards(std::string_view questId) const;
    // Minus one second when the quest is not configured.
    Duration GetQuestTooltipTimer(std::string_view questId) const;
    // The asset name of some kind of locked treasure; empty when there is none.
    std::string GetRandomTypeTreasureLock() const;

    // Sorted by skin id.
    std::vector<Link<BuildingSkin>> GetBuildingSkins(std::string_view building) const;
    std::vector<GameValue> GetBuildingSkinsResources() const;
    Link<BuildingSkin> GetBuildingSkinByResources(GameValue gameValue) const;
    std::string GetBuildingSkinIcon(std::string_view building, int skinId) const;

private:
    const DesignLookup<CommonBuilding> _commonBuildings;
};

}  // namespace game
