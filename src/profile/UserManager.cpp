#include "profile/UserManager.h"

#include <algorithm>

#include "content/Localization.h"
#include "core/Settings.h"
#include "core/data/LostProgress.h"
#include "core/data/ProgressReset.h"
#include "core/data/StorageManager.h"
#include "core/device/AppUtils.h"
#include "core/device/PlayerPrefsManager.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/records/ClientProfile.h"
#include "net/records/Messages.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserLocationHandler.h"
#include "profile/UserSettingsHandler.h"

namespace game {

void UserManager::InitializeData() {
    auto data = LoadData<PlayerData>();
    _data = data ? *std::move(data) : PlayerData::ForNewPlayer();
}

void UserManager::InitializeHandlers() {
    _settings = &AddHandler(std::make_unique<UserSettingsHandler>(
        _data.Settings, whileAlive(this, [this] { DataUpdated(true); })));
    _userLocationHandler = &AddHandler(std::make_unique<game::UserLocationHandler>());
}

void UserManager::Initialize() {
    BaseDataManager::Initialize();
    Subscribe(Localization::CHANGED(), on<&UserManager::OnLanguageChanged>(this));
    Subscribe(DesignModelManager().OnLoaded(), on<&UserManager::OnDesignModelLoaded>(this));
}

void UserManager::AuthorizeUser() {
    if (_isPlayedElsewhere) return;
    if (AuthToken() != Guid()) {
        if (!std::exchange(_isLoggingIn, true)) {
            _isInDoubt = std::exchange(_data.IsLoginOpen, true);
            if (!_isInDoubt) {
                DataUpdated(true);
                // From this login on the server takes this device for the newest, even if the answer never
                // arrives. So the open login must be on the disk before it is sent.
                StorageManager().SaveToDisk();
            }
        }
        NetManager().Authorisation().Internal();
    } else {
        NetManager().Authorisation().Guest();
    }
}

void UserManager::ParseError() {
    _isLoggingIn = false;
    _onAuthComplete.InvokeOnce();
}

void UserManager::Parse(const AuthResult& data) {
    _isLoggingIn = false;
    // Files that come from another device may be a copy: either device may have played on since.
    const std::string device = AppUtils::GetUniqueDeviceID();
    const bool isMoved = !_data.HolderDevice.empty() && _data.HolderDevice != device;
    if (isMoved || device != data.LastUsedDeviceId) {
        GiveUp();
        return;
    }
    _onGetAuthData.Invoke(data);
    if (AuthToken() == Guid()) {
        _data.UserId = data.Profile ? data.Profile->Id : Guid();
        _data.AuthToken = data.AuthToken;
        _data.IsProfileMissing = !data.IsNew;
        DataUpdated();
        _onUserIdChanged.Invoke();
        PlayerPrefsManager().ClearAll();
        if (data.IsNew) _newPlayerStartGame.Invoke();
    }
    if (IsInDoubt() || (IsProfileMissing() && !data.IsNew)) {
        NetManager().Profile().GetFull();
        return;
    }
    CompleteAuth();
}

// Another device may have gone on with the progress, so this one's is given up. There is no further login
// before the restart, or the server would take this progress for the newest.
void UserManager::GiveUp() {
    _isPlayedElsewhere = true;
    ProgressReset::Announce();
    GameStateManager().SetCurrent(GameState::Reset);
}

// Completes the login if this device still holds the progress. Older versions of the game upload no holder.
void UserManager::Check(const ClientProfile& stored) {
    const bool isKnown =
        stored.Holder == Guid() || stored.Holder == _data.Holder || stored.Holder == _data.PreviousHolder;
    if (isKnown) {
        CompleteAuth();
    } else {
        GiveUp();
    }
}

// What this device has is the player's progress from here on.
void UserManager::CompleteAuth() {
    _data.IsProfileMissing = _data.IsLoginOpen = _isInDoubt = false;
    if (_data.Holder == Guid()) _data.Holder = Guid::New();
    _data.HolderDevice = AppUtils::GetUniqueDeviceID();
    DataUpdated(true);
    if (LostProgress::Exists()) {
        LostProgress::Settle();
        StorageManager().SaveToDisk();
    }
    _onAuthComplete.InvokeOnce();
}

bool UserManager::IsProfileMissing() const {
    return _data.IsProfileMissing || LostProgress::Exists();
}

void UserManager::Parse(const ClientProfile& profile) {
    if (profile.General) _data.SyncData = *profile.General;
    _data.PreviousHolder = profile.Holder;
    _data.Holder = Guid();  // CompleteAuth makes a new one
    DataUpdated();
}

void UserManager::Give(ClientProfile& profile) const {
    profile.General = std::make_shared<General>(SyncData());
    profile.Holder = _data.Holder;
}

void UserManager::ProfileTaken() {
    // The account is older than this login, but nobody has ever played with it: the answer to the first one
    // was lost, or the game was installed anew before it was played.
    if (GameValuesManager().Level().Value() == 0) _newPlayerStartGame.Invoke();
    CompleteAuth();
}

void UserManager::ProfileSaved() {
    _data.LastProfileSavedTime = NetManager().Time().Utc();
    DataUpdated();
}

void UserManager::TrySaveProfileAppVersion() {
    const std::string& version = Engine::Device().ApplicationVersion;
    if (!AppUtils::IsAppVersionSmaller(ProfileAppVersion(), version)) return;
    const std::string previous = std::exchange(_data.SyncData.ActualProfileAppVersion, version);
    DataUpdated(true);
    if (!previous.empty()) _onProfileAppVersionChange.Invoke();
}

void UserManager::Parse(const PublicProfileResponse& data) {
    _onGetPublicProfiles.Invoke(data.Profiles);
}

bool UserManager::IsUserCARU() const {
    return Settings::Get("childRules").AsBool();
}

void UserManager::SetPlayerName(std::string name) {
    _data.SyncData.UserName = std::move(name);
    _data.SyncData.NameChanged = true;
    DataUpdated(true);
}

void UserManager::SetPlayerIcon(std::string_view spriteName) {
    if (!spriteName.empty()) Set(&General::IconName, std::string(spriteName));
}

void UserManager::SetAvatarId(GameValue id) {
    _data.SyncData.AvatarId = id;
    _onAvatarChanged.Invoke();
    DataUpdated(true);
}

void UserManager::OnLanguageChanged() {
    Set(&General::Language, Localization::Language());
}

void UserManager::OnDesignModelLoaded() {
    constexpr int AVATAR_CATEGORY_INDEX = 7;
    for (const auto& resource :
         DesignModelManager().GameObjectsSettings.GetResourceByCategory(AVATAR_CATEGORY_INDEX)) {
        _avatarIds.push_back(ValueOf<GameValue>(resource->AssetName).value_or(GameValue::None));
    }
    std::ranges::sort(_avatarIds);
}

}  // namespace game
