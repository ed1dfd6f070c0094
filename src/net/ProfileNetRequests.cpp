/*
 * Keeps the player's progress in step with the server. Purchases, the end of a story scene, a
 * restored connection, a pause and other events lead to SendNow: at once, at the end of the frame
 * or after a countdown in seconds. SendNow saves, has Compose gather the parts of all owners into
 * one profile and posts it, one upload at a time; OnSent then ends the upload and plans another
 * try if the server did not take it. The other way round, Parse spreads the server's profile over
 * the same owners.
 */
#include "net/ProfileNetRequests.h"

#include <algorithm>
#include <chrono>
#include <functional>
#include <optional>
#include <stdexcept>
#include <utility>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/LocationPetHandler.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/data/LostProgress.h"
#include "core/data/StorageManager.h"
#include "core/device/AppUtils.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/records/Compare.h"
#include "core/states/GameStateManager.h"
#include "core/tasks/TaskManager.h"
#include "core/tasks/TaskScheduler.h"
#include "core/types/LocationType.h"
#include "engine/Engine.h"
#include "engine/base/Json.h"
#include "engine/device/Device.h"
#include "engine/scene/Frame.h"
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
#include "net/InternetConnectionManager.h"
#include "net/NetManager.h"
#include "net/RequestManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"
#include "net/records/Messages.h"
#include "net/records/QuestRecords.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "profile/InboxManager.h"
#include "profile/UserManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "profile/purchases/PayerStatusManager.h"
#include "profile/purchases/PurchaseJournal.h"
#include "quests/GameEventManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

// Seconds until the next upload.
constexpr int ToGather = 30;
constexpr int WithoutConnection = 30;
constexpr int AfterRefusal = 600;  // an upload is large, and the server may be in trouble

// Nobody has ever played with it; at most the server has given it a name and a date.
bool IsBlank(ClientProfile profile) {
    // The profile is a copy, so clearing these two fields does not touch the caller's.
    profile.Id = {};
    profile.ModifiedOn = {};
    return EqualRecords(profile, ClientProfile());
}

// Whether the text has a member that no profile has: then it is something else.
bool IsForeign(const Json& text) {
    size_t next = 0;
    return std::ranges::any_of(text.Members(), [&](const Json::Member& member) {
        // One unknown name is enough. Names that begin with '$' do not count.
        return !member.first.starts_with('$') && !typeInfo<ClientProfile>().Record().Find(member.first, next);
    });
}

}  // namespace

// The progress as it was at one moment.
struct ProfileNetRequests::Upload {
    SaveClientProfileRequest Request;
    // The purchases that are part of this upload. OnSent reports just these to the journal, not
    // those made while it was on its way.
    std::shared_ptr<PurchaseJournalData> Purchases;
    std::optional<uint64_t> Outdated;  // the last save here that lacks something of what is sent
};

// Compose collects from this list and Parse hands out to it, so an owner that is missing here
// would have its part neither uploaded nor restored.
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
            &AmbercrestSdkManager().PurchaseJournal(),
            &InboxManager().Storage(),
            &LocationSaveManager(),
            &AnalyticsManager().AnalyticsServerData()};
}

void ProfileNetRequests::OnInitialize() {
    const auto send = on<&ProfileNetRequests::SendFull>(this);
    _triggers.Add(AmbercrestSdkManager().IAPHandler().OnPurchasePostComplete(), send);
    _triggers.Add(GameStateManager().STATE_CHANGED(), on<&ProfileNetRequests::OnStateChanged>(this));
    _triggers.Add(StorageManager().SavePostCompleteScenarios(), send);
    _triggers.Add(GameEventManager().GameEventTaskDataHandler().OnSaveToServerProgress(),
                  on<&ProfileNetRequests::SendSoon>(this));
    _triggers.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                  on<&ProfileNetRequests::OnSecond>(this));
    _triggers.Add(InternetConnectionManager().ConnectionRestored(),
                  on<&ProfileNetRequests::OnConnectionRestored>(this));
    _triggers.Add(ApplicationBehaviourManager().PAUSE(), on<&ProfileNetRequests::SendChanged>(this));
    _triggers.Add(ApplicationBehaviourManager().QUIT(), on<&ProfileNetRequests::SendChanged>(this));
}

void ProfileNetRequests::Dispose() {
    // Drops every subscription made in OnInitialize. A send that was already put off to the end of
    // the frame is stopped by _isDisposed in SendNow.
    _triggers.Clear();
    _isDisposed = true;
}

void ProfileNetRequests::OnStateChanged(GameState state) {
    if (state == GameState::Renovation) SendFull();
}

void ProfileNetRequests::GetFull() {
    _requests.Get(NetUrl::GET_FULL_PROFILE);
}

void ProfileNetRequests::Parse(const GetClientProfileResult& result) {
    const Json text = Json::Parse(result.Profile);
    // Read from the plain JSON, before anything is turned into records. If the profile names
    // version 1.5 and this is 1.4, the player is sent to the download window, no owner takes
    // anything and ProfileTaken is not called. A profile without a version goes on.
    const std::string& version = text["General"]["ActualProfileAppVersion"].AsString();
    if (!version.empty() && AppUtils::IsAppVersionSmaller(Engine::Device().ApplicationVersion, version)) {
        WindowsManager().ForceOpen(WindowType::UI_Window_DownloadNewVersion);
        return;
    }
    const auto profile = LocalDataManager::DeserializeWithInterfaces<ClientProfile>(result.Profile);
    // Some other JSON, such as an error message, may also read as a blank profile. A blank result
    // therefore passes only if the text has no unknown member, as for a new player. The exception
    // leaves before ProfileTaken, so a wrong answer never counts as the profile.
    if (!profile || (IsBlank(*profile) && IsForeign(text)))
        throw std::runtime_error("the answer holds no profile");
    // While in doubt, the profile only goes to the UserManager's check and no owner takes it. An
    // upload that is still counting down is then sent without further waiting.
    if (UserManager().IsInDoubt()) {
        UserManager().Check(*profile);
        OnConnectionRestored();
        return;
    }
    // A blank profile is not handed out, so the owners keep what they have, but the UserManager
    // still learns that the answer has come.
    if (!IsBlank(*profile)) {
        for (IProfileOwner<ClientProfile>* owner : Owners())
            owner->Parse(*profile);
    }
    UserManager().ProfileTaken();
}

void ProfileNetRequests::SendFull() {
    // While an upload is on its way this only leaves a mark, and OnSent calls here again.
    // Otherwise the end of the frame is awaited, so that what else changes in this frame goes
    // along.
    if (_upload) {
        _isDue = true;
    } else {
        Engine::Frame().AtEnd("ProfileNetRequests", whileAlive(this, [this] { SendNow(); }));
    }
}

void ProfileNetRequests::SendSoon() {
    StorageManager().TrySave();
    SendWithin(ToGather);
}

void ProfileNetRequests::SendWithin(int seconds) {
    // Zero means that nothing is planned, and a plan can only be moved forward: 600 seconds left
    // become 30, but 12 left stay 12.
    if (_secondsToSend == 0 || seconds < _secondsToSend) _secondsToSend = seconds;
}

void ProfileNetRequests::OnSecond() {
    // A countdown of 30 gets past this line on the 30th tick. The test for zero comes first, or an
    // idle countdown would run below zero.
    if (_secondsToSend == 0 || --_secondsToSend > 0) return;
    const bool hasSession = NetManager().IsAuthorized() && !UserManager().IsLoginOpen();
    if (hasSession && InternetConnectionManager().IsConnected()) return SendFull();
    // A small question finds out whether the server is there.
    _secondsToSend = WithoutConnection;
    // The countdown has been started again above, so OnConnectionRestored finds it running and
    // sends as soon as the answer shows that the server is there.
    if (hasSession) {
        NetManager().Session().Check();
    } else {
        UserManager().AuthorizeUser();
    }
}

void ProfileNetRequests::OnConnectionRestored() {
    if (_secondsToSend > 0) SendFull();
}

void ProfileNetRequests::SendChanged() {
    // The game is pausing or quitting and may get no further frame or tick, so this goes straight
    // to SendNow and not through SendFull.
    if (_secondsToSend > 0) return SendNow();
    if (GameStateManager().Current() == GameState::Renovation) SendNow(When::Changed);
}

void ProfileNetRequests::FinishUpload() {
    // The limit is set once, so a repeated upload shares the same two seconds.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(2);
    bool isLast = false;
    while (_upload && Engine::Http().DeliverNext(end)) {
        // The answer's callback belongs to this scheduler, so its tasks are run here to let OnSent
        // clear _upload. If SendNow below starts another upload, the loop goes on; if not, it
        // ends. After a failure isLast allows one more try, and a second failure ends it.
        TaskManager().TaskScheduler().ExecuteTaskTickPool();
        if (_upload) continue;
        // Sends what has changed since that upload began, or once more what the server has not taken.
        if (_isDue || (_sentHash == 0 && !std::exchange(isLast, true))) SendNow(When::Changed);
    }
}

void ProfileNetRequests::SendNow(When when) {
    if (_isDisposed) return;
    // What this device has is not the player's progress yet, and must not take its place.
    if (UserManager().AuthToken() == Guid() || UserManager().IsProfileMissing()) return;
    // A story scene that is being played begins again on every device. Until its end, which sends the
    // profile, the server is to have what was before it.
    if (StorageManager().CanSave()) {
        // Saving comes before Compose, which asks whether saves are failing and which one was the
        // last.
        StorageManager().TrySave();
        StorageManager().Flush();
        _latest = Compose();
    } else {
        // Nothing new is composed, so _latest is still the progress from before the scene. It is
        // sent only if the server does not have it yet, for example when a refusal has set
        // _sentHash to 0.
        when = When::Changed;
    }
    // A player who is choosing between two progresses may be about to give this one up.
    if (when == When::Changed && MergeProgressManager().IsActiveMerge()) return;
    // _latest is already renewed at this point, so the upload that follows has this progress even
    // if a scene has begun by then.
    if (_upload) {
        _isDue = true;
        return;
    }
    // Still empty if no profile could be composed since the start.
    if (!_latest) return;
    if (UserManager().IsLoginOpen()) return SendWithin(WithoutConnection);
    const size_t hash = std::hash<std::string>()(_latest->Request.Profile);
    // The new hash is stored even when nothing is sent, and from then on counts as sent. Returns
    // for any other reason must therefore come before this line.
    if (std::exchange(_sentHash, hash) == hash && when == When::Changed) return;
    _secondsToSend = 0;
    _isDue = false;
    // Set before Post, as are the two fields above: without a session this endpoint fails at once,
    // and OnSent may then need the upload and plan the next try during the call.
    _upload = _latest;
    _requests.Post(NetUrl::SEND_FULL_PROFILE, _upload->Request);
}

std::shared_ptr<const ProfileNetRequests::Upload> ProfileNetRequests::Compose() const {
    ClientProfile profile;
    for (const IProfileOwner<ClientProfile>* owner : Owners())
        owner->Give(profile);
    // Relies on the owners having filled the parts that are read from here on, such as General and
    // GameProgress.
    const General& general = *profile.General;
    const int location = profile.LocationManagementData->LastOpenedLocationId;
    // Empty for a number without a name; the request then has the number itself, such as "7".
    const std::string_view locationName = NameOf(LocationType(location));
    // Until an avatar is chosen, others see the one given at the start, or the linked account's picture.
    const bool hasAvatar = general.AvatarId != GameValue::None;
    const auto amount = [&](GameValue value) {
        const int* held = profile.GameProgress->GameValues.Find(value);
        // A value that the player has never held is not in the list and counts as 0.
        return held ? *held : 0;
    };
    auto upload = std::make_shared<Upload>();
    upload->Request = {
        .Profile = LocalDataManager::SerializeWithInterfaces(profile),
        .Name = general.UserName,
        .Icon = hasAvatar ? std::string(NameOf(general.AvatarId)) : general.IconName,
        .Level = amount(GameValue::Level),
        .Location = locationName.empty() ? std::to_string(location) : std::string(locationName),
        .Experience = amount(GameValue::XP),
        .Soft = amount(GameValue::Soft),
        .Hard = amount(GameValue::Hard),
        .ExplorationPoints = amount(GameValue::ExplorationPoints)};
    upload->Purchases = profile.PurchaseJournalData;
    // If the last save was 41, failing saves give 41, because what came later is only in this
    // upload. A failing copy gives 40, because 41 itself may be lost. With neither, Outdated stays
    // empty and OnSent expects nothing of the server.
    if (StorageManager().IsFailing()) {
        upload->Outdated = LostProgress::LastSave();
    } else if (StorageManager().IsCopyFailing()) {
        upload->Outdated = LostProgress::LastSave() - 1;  // all that a dead battery may leave
    }
    return upload;
}

void ProfileNetRequests::OnSent(StatusCode status) {
    // The upload ends before anyone is told, so that a send caused by the calls below is not taken
    // for a second one.
    const std::shared_ptr<const Upload> sent = std::exchange(_upload, nullptr);
    if (sent && status == StatusCode::OK) {
        UserManager().ProfileSaved();
        AmbercrestSdkManager().PurchaseJournal().OnUploaded(*sent->Purchases);
        if (sent->Outdated) LostProgress::ExpectOnServer(*sent->Outdated);
        // Listeners are told only when the server has the newest progress: not while more is due,
        // nor during a scene whose progress is held back.
        if (!_isDue && StorageManager().CanSave()) _stored.Invoke();
    } else {
        // Makes the next comparison differ, so the same profile is sent again even when only
        // changes are asked for.
        _sentHash = 0;
        // A lost connection or session says nothing against the upload itself, so the next try
        // comes after 30 seconds. Any other failure waits 600, unless an earlier time is already
        // planned.
        const bool isAlone =
            status == StatusCode::SESSION_TOKEN_ERROR || NetData{.Status = status}.IsConnectionLost();
        SendWithin(isAlone ? WithoutConnection : AfterRefusal);
    }
    // Without a session the player has to log in first.
    if (_isDue && status != StatusCode::UNAUTHORIZED) SendFull();
}

void ProfileNetRequests::PublicProfiles(std::vector<Guid> playerIds) {
    _requests.Post(NetUrl::PUBLIC_PROFILE, PublicProfileRequest{std::move(playerIds)});
}

}  // namespace game
