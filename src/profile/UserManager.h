#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "profile/PlayerData.h"

namespace game {

class UserLocationHandler;
class UserSettingsHandler;
struct AuthResult;
struct ClientProfile;
struct NetData;
struct PublicProfile;
struct PublicProfileResponse;

// The player's account: proves the player to the server, takes over a progress that the server has, and
// keeps the name, the icon and the settings.
class UserManager : public BaseDataManager<PlayerData>, public IProfileOwner<ClientProfile> {
public:
    void InitializeData() override;
    void InitializeHandlers() override;
    void Initialize() override;

    // --- Authorisation ---

    // Logs in, or has the server make an account for this device.
    void AuthorizeUser();
    // What the server has answered.
    void Parse(const AuthResult& data);
    // The login has failed, or has brought no progress. The game goes on with what this device has.
    void ParseError();
    void ParseAuthError(const NetData& data) { _onAuthFail.Invoke(data); }  // tells why the login has failed
    // Whether another device may have gone on without this one having heard. Nothing is uploaded then.
    bool IsLoginOpen() const { return _data.IsLoginOpen; }
    // An earlier login was never completed. Check finds out whether another device has gone on since.
    bool IsInDoubt() const { return _isInDoubt && !IsProfileMissing(); }
    void Check(const ClientProfile& stored);

    Listeners<const AuthResult&>& OnGetAuthData() { return _onGetAuthData; }
    // The login is over: it has failed, or this device has the progress, taken over from the server if it was
    // missing. Each listener is called once.
    Listeners<>& OnAuthComplete() { return _onAuthComplete; }
    Listeners<const NetData&>& OnAuthFail() { return _onAuthFail; }  // tells why
    Listeners<>& OnUserIdChanged() { return _onUserIdChanged; }
    Listeners<>& NewPlayerStartGame() { return _newPlayerStartGame; }

    const Guid& UserId() const { return _data.UserId; }
    const Guid& AuthToken() const { return _data.AuthToken; }

    // --- The progress on the server ---

    void Parse(const ClientProfile& profile) override;
    void Give(ClientProfile& profile) const override;
    // Whether what this device has may be less than what the server has. Nothing is uploaded then.
    bool IsProfileMissing() const;
    // Every owner has taken its part, or the server has none: then the player begins here.
    void ProfileTaken();
    // The server has accepted the progress.
    void ProfileSaved();
    DateTime LastProfileSavedTime() const { return _data.LastProfileSavedTime; }

    // The newest version of the game that has played this progress.
    const std::string& ProfileAppVersion() const { return SyncData().ActualProfileAppVersion; }
    void TrySaveProfileAppVersion();
    Listeners<>& OnProfileAppVersionChange() { return _onProfileAppVersionChange; }

    void Parse(const PublicProfileResponse& data);
    Listeners<const std::vector<PublicProfile>&>& OnGetPublicProfiles() { return _onGetPublicProfiles; }

    // --- The player ---

    // Whether the rules for children hold, as the setting "childRules" says for all players: no accounts
    // elsewhere, no names of their own, no community, and another privacy policy.
    bool IsUserCARU() const;

    const General& SyncData() const { return _data.SyncData; }
    UserSettingsHandler& Settings() { return *_settings; }
    game::UserLocationHandler& UserLocationHandler() { return *_userLocationHandler; }

    void SetPlayerName(std::string name);
    void SetPlayerIcon(std::string_view spriteName);
    GameValue AvatarId() const { return SyncData().AvatarId; }
    void SetAvatarId(GameValue id);
    Listeners<>& OnAvatarChanged() { return _onAvatarChanged; }
    // The avatars that the configuration offers, by their numbers.
    const std::vector<GameValue>& AvatarIds() const { return _avatarIds; }

    void SetEnergyTimerStartTime(DateTime time) { Set(&General::EnergyTimerStartTime, time); }
    void SetRatedUs() { Set(&General::RatePopupShown, true); }
    void SetLastCollectedLevelReward(int level) { Set(&General::LastCollectedLevelReward, level); }
    void SetIsJoinedToDiscord(bool is) { Set(&General::IsJoinedToDiscord, is); }
    void SetIsDiscordJoinedRewardCollected(bool is) { Set(&General::IsDiscordJoinedRewardCollected, is); }

private:
    std::string FILE_NAME() const override { return "General"; }
    void CompleteAuth();
    void GiveUp();
    void OnLanguageChanged();
    void OnDesignModelLoaded();

    template <class T>
    void Set(T General::*member, std::type_identity_t<T> value) {
        _data.SyncData.*member = std::move(value);
        DataUpdated(true);
    }

    OneListener<const AuthResult&> _onGetAuthData;
    OneListener<> _onAuthComplete;
    OneListener<const NetData&> _onAuthFail;
    OneListener<> _onUserIdChanged;
    OneListener<> _newPlayerStartGame;
    OneListener<> _onProfileAppVersionChange;
    OneListener<const std::vector<PublicProfile>&> _onGetPublicProfiles;
    OneListener<> _onAvatarChanged;
    std::vector<GameValue> _avatarIds;
    bool _isLoggingIn = false;
    bool _isInDoubt = false;
    bool _isPlayedElsewhere = false;  // the game is about to start over
    UserSettingsHandler* _settings = nullptr;
    game::UserLocationHandler* _userLocationHandler = nullptr;
};

}  // namespace game
