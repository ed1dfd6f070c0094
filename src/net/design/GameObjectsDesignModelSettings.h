#pragma once

#include <functional>
#include <unordered_map>
#include <utility>

#include "core/types/GameValue.h"
#include "core/types/LocationType.h"
#include "net/design/DesignModelData.h"

namespace game {

void logDesignNotFound(std::string_view name);

// Finds the entries of one list by their asset names. It is called like a function:
//
//     if (const Link<Animal> animal = settings.GetAnimalSettings("Animal_1", true)) ...
//     for (const Link<Animal>& animal : settings.GetAnimalSettings()) ...
//
// An index is made once for each model, at the first question.
template <class T>
class DesignLookup {
public:
    using Entries = std::vector<Link<T>>;
    using List = std::function<const Entries&(const GameObjectsSettings&)>;

    DesignLookup(const DesignModelData& data, List list, bool silent = false)
        : _data(data), _list(std::move(list)), _silent(silent) {}

    // The whole list. It lasts until the next model, so entries may be kept, but not the list.
    const Entries& operator()() const { return _list(_data.Model->GameObjectsSettings); }

    // The first entry of that name. Null, and an error in the console if it is wanted, when there is none.
    Link<T> operator()(std::string_view type, bool debugLogErrorAvailable = false) const {
        if (_revision != _data.Revision) BuildIndex();
        const auto found = _byName.find(type);
        if (found != _byName.end()) return *found->second;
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
        _byName.clear();
        for (const Link<T>& entry : (*this)())
            _byName.emplace(entry->AssetName, &entry);
    }

    const DesignModelData& _data;
    List _list;
    bool _silent;  // never complains
    mutable int _revision = -1;
    mutable std::unordered_map<std::string_view, const Link<T>*> _byName;
};

// Answers the whole game's questions about the catalogue and the rules of the configuration. An entry that is
// handed out may be kept: it stays as it is when a newer model arrives.
class GameObjectsDesignModelSettings : public BaseDesignModelSettings {
    using Catalogue = GameObjectsSettings;

public:
    using BaseDesignModelSettings::BaseDesignModelSettings;

    // All lists, and the rules.
    Link<GameObjectsSettings> Settings() const { return Part(&_data.Model->GameObjectsSettings); }
    Link<game::TopScoreSettings> TopScoreSettings() const { return Part(&_data.Model->TopScoreSettings); }

    // clang-format off
    const DesignLookup<Resource> GetResourcesSettings{_data, &Catalogue::Resources};

    const DesignLookup<Animal> GetAnimalSettings{_data, &Catalogue::Animals};
    const DesignLookup<Feed> GetFeedSettings{_data, &Catalogue::Feeds};
    const DesignLookup<Plant> GetPlantSettings{_data, &Catalogue::Plants};
    const DesignLookup<Field> GetFieldSettings{_data, &Catalogue::Fields};
    const DesignLookup<Tree> GetPlantTreeSettings{_data, &Catalogue::Trees};
    const DesignLookup<Plot> GetFieldTreeSettings{_data, &Catalogue::Plots};

    const DesignLookup<Debris> GetDebrisSettings{_data, &Catalogue::Debris};
    const DesignLookup<Treasure> GetTreasureSettings{_data, &Catalogue::Treasures};
    const DesignLookup<TreasureStateBonus> GetTreasureBonusSettings{_data, &Catalogue::TreasureStateBonuses};
    const DesignLookup<TreasureTime> GetTreasureTimeSettings{_data, &Catalogue::TreasureTime};
    const DesignLookup<TreasureLocked> GetTreasureLockedSettings{_data, LockedTreasures};
    const DesignLookup<Dynamite> GetDynamiteSettings{_data, &Catalogue::Dynamites};
    const DesignLookup<RescueWheel> GetRescueWheelSettings{_data, &Catalogue::RescueWheels};

    const DesignLookup<Decor> GetDecorSettings{_data, &Catalogue::Decors};
    const DesignLookup<DecorRoad> GetDecorRoadSettings{_data, &Catalogue::DecorRoads};
    const DesignLookup<DecorBridge> GetDecorBridgeSettings{_data, &Catalogue::DecorBridges};
    const DesignLookup<DecorWander> GetDecorWanderSettings{_data, &Catalogue::DecorWanders};

    const DesignLookup<AnimalBuilding> GetAnimalBuildingSettings{_data, &Catalogue::AnimalBuildings};
    const DesignLookup<CraftingBuilding> GetCraftingBuildingSettings{_data, &Catalogue::CraftingBuildings};
    const DesignLookup<ExchangeBuilding> GetExchangeBuildingSettings{_data, &Catalogue::ExchangeBuildings};
    const DesignLookup<WorkerBuilding> GetWorkerBuildingSettings{_data, &Catalogue::WorkerBuildings};
    const DesignLookup<TreasureBuilding> GetTreasureBuildingSettings{_data, &Catalogue::TreasureBuildings};
    const DesignLookup<CollectionBuilding> GetCollectionBuildingSettings{_data, &Catalogue::CollectionBuildings};
    const DesignLookup<AdventureCampBuilding> GetAdventureCampBuildingSettings{_data, &Catalogue::AdventureCampBuildings};
    const DesignLookup<PetBuilding> GetPetBuildingSettings{_data, &Catalogue::PetBuildings};
    const DesignLookup<PortalBuilding> GetPortalBuildingSettings{_data, &Catalogue::PortalBuildings};
    const DesignLookup<EvolutionBuilding> GetEvolutionBuildingSettings{_data, &Catalogue::EvolutionBuildings, true};
    const DesignLookup<Pet> GetPetSettings{_data, &Catalogue::Pets};
    // clang-format on

    // A building of any kind.
    Link<Building> GetCommonBuildingsSettings(std::string_view type, bool debugLogErrorAvailable) const;
    // Buildings, animals, troughs, fields, plots, decorations and roads.
    Link<MovableAndSellableGameObject> GetMovableAndSellableMapObject(std::string_view type) const;
    // How its designer calls such a thing; the type itself when it is none.
    std::string DesignName(std::string_view type) const;
    Link<Trader> GetTraderSettings(std::string_view type, LocationType locationType,
                                   bool debugLogErrorAvailable) const;

    // What one unit of it becomes when it is granted, and how much of that: itself, unless it is something
    // that is swapped at once.
    std::pair<GameValue, int> GetInstantResource(GameValue value) const;
    std::vector<Link<Resource>> GetResourceByCategory(int category) const;
    std::vector<Link<Resource>> GetResourceByUnlockLevel(int unlockLevel) const;
    std::vector<Link<Resource>> GetLocationResources(std::string_view locationId) const;

    // The highest level that is configured, for those beyond it. Null when there are no levels.
    Link<GameLevelUp> GetLevelSettings(int level) const;
    // Never null: without one it is empty.
    Link<ResourceTask> GetResourceTaskSettings(std::string_view location) const;
    std::vector<Link<LocalNotification>> GetLocalNotificationsSettings(LocalNotificationType type,
                                                                       bool debugLogErrorAvailable) const;
    // By their order; a little of everything for a quest that is not configured.
    std::vector<ResourceAmount> GetQuestRewards(std::string_view questId) const;
    // Minus one second when the quest is not configured.
    Duration GetQuestTooltipTimer(std::string_view questId) const;
    // The asset name of some kind of locked treasure; empty when there is none.
    std::string GetRandomTypeTreasureLock() const;

    // By skin id.
    std::vector<Link<BuildingSkin>> GetBuildingSkins(std::string_view building) const;
    std::vector<GameValue> GetBuildingSkinsResources() const;
    Link<BuildingSkin> GetBuildingSkinByResources(GameValue gameValue) const;
    std::string GetBuildingSkinIcon(std::string_view building, int skinId) const;

private:
    static const std::vector<Link<TreasureLocked>>& LockedTreasures(const GameObjectsSettings& settings) {
        return settings.TreasureLockedCommon.Treasures;
    }
    const DesignLookup<CommonBuilding> _commonBuildings{_data, &GameObjectsSettings::CommonBuildings};
};

}  // namespace game
