#pragma once

#include "net/design/Buildings.h"
#include "net/records/Amounts.h"
#include "net/records/LocationDataSave.h"

namespace game {

// What the player owns or has running in the locations, besides the maps themselves.

// A map object in storage.
struct LocationStorageItem {
    std::string Type;
    Guid Id;
    int StateId = 0;
    SavedState Data;  // what its kind has saved of it

    static constexpr auto members() {
        return fields<&LocationStorageItem::Type, &LocationStorageItem::Id, &LocationStorageItem::StateId,
                      &LocationStorageItem::Data>;
    }
};

struct LocationStorageData {
    Table<std::string, std::vector<LocationStorageItem>> StorageData;  // by type

    static constexpr auto members() { return fields<&LocationStorageData::StorageData>; }
};

// A worker hired for a time.
struct AdditionalWorkersData {
    GameValue WorkerType = GameValue::None;
    DateTime HireEndDate;
    bool IsAvailable = false;
    Guid MapObjectId;        // where the worker works
    DateTime HireStartDate;  // tells by which clock the end was counted

    static constexpr auto members() {
        return fields<&AdditionalWorkersData::WorkerType, &AdditionalWorkersData::HireEndDate,
                      &AdditionalWorkersData::IsAvailable, &AdditionalWorkersData::MapObjectId,
                      &AdditionalWorkersData::HireStartDate>;
    }
};

struct LocationAdditionalWorkersData {
    std::vector<AdditionalWorkersData> WorkersData;

    static constexpr auto members() { return fields<&LocationAdditionalWorkersData::WorkersData>; }
};

struct SkinData {
    BuildingSkinType Type = BuildingSkinType::Limited;
    DateTime StartTime;  // when it was first put on
    engine::Duration Duration;
    bool IsNew = false;

    static constexpr auto members() {
        return fields<&SkinData::Type, &SkinData::StartTime, &SkinData::Duration, &SkinData::IsNew>;
    }
};

struct BuildingSkinData {
    Table<int, game::SkinData> SkinData;  // by skin id

    static constexpr auto members() { return fields<&BuildingSkinData::SkinData>; }
};

struct LocationBuildingSkinData {
    Table<std::string, BuildingSkinData> BuildingSkinSettings;  // by building

    static constexpr auto members() { return fields<&LocationBuildingSkinData::BuildingSkinSettings>; }
};

// Bonuses are named by the asset names of their configured entries.
struct TreasureBonusTimerData {
    std::string Id;
    DateTime StartTime;

    static constexpr auto members() {
        return fields<&TreasureBonusTimerData::Id, &TreasureBonusTimerData::StartTime>;
    }
};
struct TreasureBonusLimitedData {
    std::string Id;
    int Count = 0;  // uses left

    static constexpr auto members() {
        return fields<&TreasureBonusLimitedData::Id, &TreasureBonusLimitedData::Count>;
    }
};

struct LocationTreasureBonusData {
    std::vector<TreasureBonusTimerData> TimerBonus;
    std::vector<TreasureBonusLimitedData> LimitedBonus;

    static constexpr auto members() {
        return fields<&LocationTreasureBonusData::TimerBonus, &LocationTreasureBonusData::LimitedBonus>;
    }
};

struct LocationTreasureLockData {
    DateTime StartTime;  // when the last one appeared
    int AmountTreasure = 0;

    static constexpr auto members() {
        return fields<&LocationTreasureLockData::StartTime, &LocationTreasureLockData::AmountTreasure>;
    }
};

// Saved by their names.
enum class PetState : int { Rest, Active, Working, Locked, Unlocked };

// An adventure that a pet is on.
struct PetTask {
    DateTime TaskStartTime;
    GameValue Reward = GameValue::None;
    std::string AdventureCampBuildingType;

    static constexpr auto members() {
        return fields<&PetTask::TaskStartTime, &PetTask::Reward, &PetTask::AdventureCampBuildingType>;
    }
};

struct PetData {
    std::string Type;
    std::string State;
    std::shared_ptr<game::PetTask> PetTask;
    std::vector<std::shared_ptr<game::PetTask>> CompletedReward;
    int Xp = 0;
    int ReadyAbilityCount = 0;

    static constexpr auto members() {
        return fields<&PetData::Type, &PetData::State, &PetData::PetTask, &PetData::CompletedReward,
                      &PetData::Xp, &PetData::ReadyAbilityCount>;
    }
};

struct LocationPetsData {
    std::vector<PetData> PetsData;

    static constexpr auto members() { return fields<&LocationPetsData::PetsData>; }
};

struct LocationExplorationPointsData {
    std::vector<int> CompletedPoints;  // the milestones that were claimed

    static constexpr auto members() { return fields<&LocationExplorationPointsData::CompletedPoints>; }
};

struct LocationMarketObjectNotificationData {
    Table<int, std::vector<std::string>> MarketObjectsForUserMarketNotify;  // what is new, by market tab

    static constexpr auto members() {
        return fields<&LocationMarketObjectNotificationData::MarketObjectsForUserMarketNotify>;
    }
};

}  // namespace game
