#include "net/ProfileNetRequests.h"

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/LocationPetHandler.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/data/LostProgress.h"
#include "core/data/StorageManager.h"
#include "core/records/Compare.h"
#include "core/states/GameStateManager.h"
#include "core/types/LocationType.h"
#include "location/LocationManager.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "location/player/LocationExplorationPointsHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationMarketNotificationHandler.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "net/RequestManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"
#include "net/records/Messages.h"
#include "net/records/QuestRecords.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "profile/purchases/PayerStatusManager.h"
#include "quests/GameEventManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"

namespace game {
namespace {

// Nobody has ever played with it; at most the server has given it a name and a date.
bool IsBlank(ClientProfile profile) {
    profile.Id = {};
    profile.ModifiedOn = {};
    return EqualRecords(profile, ClientProfile());
}

}  // namespace

std::vector<IProfileOwner<ClientProfile>*> ProfileNetRequests::Owners() const {
    game::LocationManager& location = LocationManager();
    return {&GameValuesManager(),
            &UserManager(),
            &DailyBonusManager(),
            &PayerStatusManager(),
            &FlyingEffectsManager().BufferData(),
            &QuestManager().QuestProgressData(),
            &location.OrderBoard(),
            &location.Workers(),
            &location.Delivery(),
            &location.Management(),
            &location.LocationMarketNotification(),
            &location.PetHandler(),
            &location.ScenarioProgress(),
            &location.TreasureBonus(),
            &location.TreasureLock(),
            &location.DailyTask(),
            &location.ExplorationPoints(),
            &location.LocationStorage(),
            &location.BuildingSkin(),
            &location.ResourceTask(),
            &AmbercrestSdkManager().StarterPackIAPHandler(),
            &AmbercrestSdkManager().PromoPackIAPHandler(),
            &GameEventManager().GameEventTaskDataHandler(),
            &GameEventManager().GameEventTopScoreHandler(),
            &LocationSaveManager(),
            &AnalyticsManager().AnalyticsServerData()};
}

void ProfileNetRequests::OnInitialize() {
    const auto send = on<&ProfileNetRequests::SendFull>(this);
    _triggers.Add(AmbercrestSdkManager().IAPHandler().OnPurchasePostComplete(), send);
    _triggers.Add(GameStateManager().STATE_CHANGED(), on<&ProfileNetRequests::OnStateChanged>(this));
    _triggers.Add(StorageManager().SavePostCompleteScenarios(), send);
    _triggers.Add(GameEventManager().GameEventTaskDataHandler().OnSaveToServerProgress(), send);
}

void ProfileNetRequests::Dispose() {
    _triggers.Clear();
}

void ProfileNetRequests::OnStateChanged(GameState state) {
    if (state == GameState::Renovation) SendFull();
}

void ProfileNetRequests::GetFull() {
    _requests.Get(NetUrl::GET_FULL_PROFILE);
}

void ProfileNetRequests::Parse(const GetClientProfileResult& result) {
    const auto profile = LocalDataManager::DeserializeWithInterfaces<ClientProfile>(result.Profile);
    if (profile && !IsBlank(*profile)) {
        for (IProfileOwner<ClientProfile>* owner : Owners())
            owner->Parse(*profile);
    }
    UserManager().ProfileTaken();
}

void ProfileNetRequests::SendFull() {
    // What this device has is not the player's progress yet, and must not take its place.
    if (UserManager().IsProfileMissing()) return;
    // A scene that is being played begins again on every device. Its end sends the profile.
    if (!StorageManager().CanSave()) return;
    StorageManager().TrySave();
    StorageManager().Flush();
    if (StorageManager().IsFailing() && !LostProgress::ExpectOnServer()) return;

    ClientProfile profile;
    for (const IProfileOwner<ClientProfile>* owner : Owners())
        owner->Give(profile);
    const General& general = *profile.General;
    const int location = profile.LocationManagementData->LastOpenedLocationId;
    const std::string_view locationName = NameOf(LocationType(location));
    // Others see the face that the player has chosen. A picture from a linked account stands in for it.
    const bool hasAvatar = general.AvatarId != GameValue::None;
    const auto amount = [&](GameValue value) {
        const int* held = profile.GameProgress->GameValues.Find(value);
        return held ? *held : 0;
    };
    _requests.Post(
        NetUrl::SEND_FULL_PROFILE,
        SaveClientProfileRequest{
            .Profile = LocalDataManager::SerializeWithInterfaces(profile),
            .Name = general.UserName,
            .Icon = hasAvatar ? std::string(NameOf(general.AvatarId)) : general.IconName,
            .Level = amount(GameValue::Level),
            .Location = locationName.empty() ? std::to_string(location) : std::string(locationName),
            .Experience = amount(GameValue::XP),
            .Soft = amount(GameValue::Soft),
            .Hard = amount(GameValue::Hard),
            .ExplorationPoints = amount(GameValue::ExplorationPoints)});
}

void ProfileNetRequests::PublicProfiles(std::vector<Guid> playerIds) {
    _requests.Post(NetUrl::PUBLIC_PROFILE, PublicProfileRequest{std::move(playerIds)});
}

}  // namespace game
