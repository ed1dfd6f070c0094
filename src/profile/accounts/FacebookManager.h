#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/data/BaseDataManager.h"
#include "core/records/Record.h"
#include "core/states/GameState.h"
#include "profile/accounts/SocialLogin.h"

namespace game {

// The player's login at the social network, as it is kept on this device. The token is a credential and never
// logged.
struct FacebookLoginData {
    std::string token;
    std::string id;

    static constexpr auto members() { return fields<&FacebookLoginData::token, &FacebookLoginData::id>; }
};

// Logs the player in to the social network and out of it, and asks there for the player's name and friends.
// What becomes of the progress after a login is decided by the MergeProgressManager.
class FacebookManager : public BaseDataManager<FacebookLoginData> {
public:
    Listeners<>& OnInitialized() { return _onInitialized; }  // the service can be used

    const FacebookLoginData& Data() const { return _data; }
    // Goes by what is stored, even if the login has run out at the service.
    bool IsLoggedIn() const { return !_data.token.empty() && !_data.id.empty(); }
    // Whether the server has linked this progress to the account, as far as the game has heard. The progress
    // then has the account's picture as its icon, which goes with it to other devices; the login stays here,
    // whatever progress comes.
    bool IsLinked() const;
    void ConfirmLink();

    void LogIn();
    // Renews a login that has run out at the service. Only OnSilentLoginSuccess tells of it.
    void SilentLogIn();
    Listeners<>& OnSilentLoginSuccess() { return _onSilentLoginSuccess; }
    void LogOut();  // begins anew with a fresh progress
    void LogOutWithoutRestart();

    // --- who the player is there, and whom they know. Asked for after each start and login ---

    // Friends that are known already are told again without asking the service.
    void LoadFriendsInfo();
    Listeners<const std::vector<std::string>&>& OnGetFriendsIds() { return _onGetFriendsIds; }
    Listeners<const std::string&, const std::string&>& OnUserInfoUpdated() {  // the id and the name
        return _onUserInfoUpdated;
    }

    static constexpr std::string_view AVATAR_NAME = "player_fb_avatar";  // the avatar chosen in the game
    // Fetches an account's picture, which is kept on the device from then on.
    void LoadAvatar(const std::string& id);
    // The account's id, and its picture or else the first avatar.
    Listeners<const std::string&, const std::shared_ptr<const Sprite>&>& OnAvatarLoaded() {
        return _onAvatarLoaded;
    }

    void Initialize() override;

    Listeners<>& OnLoginSuccess() { return _onLoginSuccess; }
    // Tells why, also when the player has changed their mind.
    Listeners<const SocialLogin::Result&>& OnLoginFail() { return _onLoginFail; }

private:
    std::string FILE_NAME() const override { return "Facebook"; }
    std::string FOLDER_NAME() const override { return "Facebook"; }

    void OnAnswer(const SocialLogin::Result& result);
    void OnTransition(GameState from, GameState to);
    void LoadInfo();
    void OnUserInfo(const SocialLogin::Reply& reply);
    void OnFriends(const SocialLogin::Reply& reply);
    void ChangeData(std::string id, std::string token);
    void SendAnalytics(std::string_view action) const;

    std::unique_ptr<SocialLogin> _login = SocialLogin::Create();
    OneListener<> _onInitialized;
    OneListener<> _onLoginSuccess;
    OneListener<const SocialLogin::Result&> _onLoginFail;
    OneListener<> _onSilentLoginSuccess;
    std::vector<std::string> _friends;
    OneListener<const std::vector<std::string>&> _onGetFriendsIds;
    OneListener<const std::string&, const std::string&> _onUserInfoUpdated;
    OneListener<const std::string&, const std::shared_ptr<const Sprite>&> _onAvatarLoaded;
};

}  // namespace game
