/*
 * Sets up static Records objects for the profile and the records that the owners of its blocks
 * save, in groups for player, progress and locations, with one more for enumerations. The
 * profile's header only declares the block types, so the headers included here have to complete
 * them.
 */
#include "net/records/ClientProfile.h"

#include "core/records/Define.h"
#include "net/records/GameEventRecords.h"
#include "net/records/InboxRecords.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"
#include "net/records/PlayerRecords.h"
#include "net/records/QuestRecords.h"

namespace game {

static const Records<ClientProfile> profile;

// The files that the owners of the blocks save.
static const Records<General, GameProgress, PaymentStatus, AnalyticsServerData, DailyBonusData,
                     GameValuesBufferData, StarterPackIAPData, PromoPackIAPData, PurchaseJournalData,
                     InboxData, TakenLettersData>
    player;
static const Records<ScenariosProgressData, QuestProgressData, GameEventTaskData, GameEventTopScoreData>
    progress;
// The profile keeps LocationDataSave in a table, one for each location, and the others as single
// blocks.
static const Records<LocationDataSave, LocationManagementData, LocationDeliveryData, LocationOrderBoardData,
                     LocationDailyTaskData, LocationsResourceTaskData, LocationStorageData,
                     LocationAdditionalWorkersData, LocationBuildingSkinData, LocationTreasureBonusData,
                     LocationTreasureLockData, LocationPetsData, LocationExplorationPointsData,
                     LocationMarketObjectNotificationData>
    locations;
// OrderBoardData::Type and PetData::State are strings, so those fields don't lead to OrderType and
// PetState.
static const Records<LocationManagementStatus, OrderType, PetState, TaskType> enumerations;

}  // namespace game
