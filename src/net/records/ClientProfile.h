#pragma once

#include <string>

#include "core/records/Record.h"

namespace game {

struct AnalyticsServerData;
struct DailyBonusData;
struct GameEventTaskData;
struct GameEventTopScoreData;
struct GameProgress;
struct GameValuesBufferData;
struct General;
struct LocationAdditionalWorkersData;
struct LocationBuildingSkinData;
struct LocationDailyTaskData;
struct LocationDataSave;
struct LocationDeliveryData;
struct LocationExplorationPointsData;
struct LocationManagementData;
struct LocationMarketObjectNotificationData;
struct LocationOrderBoardData;
struct LocationPetsData;
struct LocationStorageData;
struct LocationTreasureBonusData;
struct LocationTreasureLockData;
struct LocationsResourceTaskData;
struct PaymentStatus;
struct PromoPackIAPData;
struct PurchaseJournalData;
struct QuestProgressData;
struct ScenariosProgressData;
struct StarterPackIAPData;
struct TakenLettersData;

// Everything that the server keeps of a player: the records of all who save something, put together. Each
// owner gives its block when the profile is sent and takes it when it is received. A block that is missing
// leaves its owner with a fresh record.
struct ClientProfile {
    Guid Id;              // given by the server
    DateTime ModifiedOn;  // given by the server
    Guid Holder;          // the device that has uploaded it; see PlayerData
    std::shared_ptr<game::General> General;
    std::shared_ptr<game::GameProgress> GameProgress;
    std::shared_ptr<game::PaymentStatus> PaymentStatus;
    std::shared_ptr<game::AnalyticsServerData> AnalyticsServerData;
    std::shared_ptr<game::DailyBonusData> DailyBonusData;
    std::shared_ptr<game::GameValuesBufferData> GameValuesBufferData;
    std::shared_ptr<game::ScenariosProgressData> ScenariosProgressData;
    std::shared_ptr<game::QuestProgressData> QuestProgressData;
    std::shared_ptr<game::LocationOrderBoardData> LocationOrderBoardData;
    std::shared_ptr<game::LocationAdditionalWorkersData> LocationAdditionalWorkersData;
    std::shared_ptr<game::LocationDeliveryData> LocationDeliveryData;
    std::shared_ptr<game::LocationManagementData> LocationManagementData;
    std::shared_ptr<game::LocationMarketObjectNotificationData> LocationMarketObjectNotificationData;
    std::shared_ptr<game::LocationPetsData> LocationPetsData;
    std::shared_ptr<game::LocationTreasureBonusData> LocationTreasureBonusData;
    std::shared_ptr<game::LocationTreasureLockData> LocationTreasureLockData;
    std::shared_ptr<game::LocationDailyTaskData> LocationDailyTaskData;
    std::shared_ptr<game::LocationExplorationPointsData> LocationExplorationPointsData;
    std::shared_ptr<game::LocationStorageData> LocationStorageData;
    std::shared_ptr<game::LocationBuildingSkinData> LocationBuildingSkinData;
    // Before the locations: the two share tables, which are written where they come first.
    std::shared_ptr<game::LocationsResourceTaskData> LocationsResourceTaskData;
    std::shared_ptr<game::StarterPackIAPData> StarterPackIAPData;
    std::shared_ptr<game::PromoPackIAPData> PromoPackIAPData;
    std::shared_ptr<game::GameEventTaskData> GameEventTaskData;
    std::shared_ptr<game::GameEventTopScoreData> GameEventTopScoreData;
    std::shared_ptr<game::PurchaseJournalData> PurchaseJournalData;
    std::shared_ptr<game::TakenLettersData> TakenLettersData;
    Table<std::string, std::shared_ptr<LocationDataSave>> LocationData;  // by LocationType

    static constexpr auto members() {
        using T = ClientProfile;
        return fields<&T::Id, &T::ModifiedOn, &T::Holder, &T::General, &T::GameProgress, &T::PaymentStatus,
                      &T::AnalyticsServerData, &T::DailyBonusData, &T::GameValuesBufferData,
                      &T::ScenariosProgressData, &T::QuestProgressData, &T::LocationOrderBoardData,
                      &T::LocationAdditionalWorkersData, &T::LocationDeliveryData, &T::LocationManagementData,
                      &T::LocationMarketObjectNotificationData, &T::LocationPetsData,
                      &T::LocationTreasureBonusData, &T::LocationTreasureLockData, &T::LocationDailyTaskData,
                      &T::LocationExplorationPointsData, &T::LocationStorageData,
                      &T::LocationBuildingSkinData, &T::LocationsResourceTaskData, &T::StarterPackIAPData,
                      &T::PromoPackIAPData, &T::GameEventTaskData, &T::GameEventTopScoreData,
                      &T::PurchaseJournalData, &T::TakenLettersData, &T::LocationData>;
    }
};

}  // namespace game
