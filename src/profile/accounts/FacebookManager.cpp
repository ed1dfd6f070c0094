/*
 * Keeps a login at the social network in _data and turns the service's replies into events for the
 * rest of the game. LogIn leads to OnAnswer, which stores the id and the token and then raises
 * _onLoginSuccess. LoadInfo hears that, as it hears the end of startup, and asks for the name and
 * the friends. Whether the player is logged in is read from _data, not from the service, so
 * OnAnswer and logging out both go through ChangeData.
 */
#include "profile/accounts/FacebookManager.h"

#include <utility>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "content/ResourcesManager.h"
#include "content/resources/MemorySpriteResources.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "core/states/GameStateManager.h"
#include "engine/base/Json.h"
#include "profile/UserManager.h"
#include "ui/WindowsManager.h"

namespace game {

static const Records<FacebookLoginData> records;

void FacebookManager::Initialize() {
    BaseDataManager::Initialize();
    Subscribe(GameStateManager().ON_TRANSITION(), on<&FacebookManager::OnTransition>(this));
    Subscribe(_onLoginSuccess, on<&FacebookManager::LoadInfo>(this));
    _login->Initialize(whileAlive(this, [this](bool isThere) {
        if (isThere) return _onInitialized.Invoke();
        MVC::Log::Error(Channel::Facebook,
                        "[FacebookManagerHelper][InitCallback] Failed to Initialize the Facebook SDK");
    }));
}

void FacebookManager::OnTransition(GameState from, GameState) {
    if (from == GameState::Startup) LoadInfo();
}

void FacebookManager::LoadInfo() {
    if (!IsLoggedIn()) return;
    _login->Ask("/me?fields=id,name",
                whileAlive(this, [this](const SocialLogin::Reply& reply) { OnUserInfo(reply); }));
    LoadFriendsInfo();
}

void FacebookManager::OnUserInfo(const SocialLogin::Reply& reply) {
    if (reply.IsCanceled || !reply.Error.empty()) {
        MVC::Log::Warning(Channel::Facebook,
                          reply.IsCanceled ? "Login cancelled by Player" : "Error Response:\n{0}",
                          reply.Error);
        return;
    }
    const Json info = Json::Parse(reply.Text);
    _onUserInfoUpdated.Invoke(info["id"].AsString(), info["name"].AsString());
}

void FacebookManager::LoadFriendsInfo() {
    if (!IsLoggedIn()) return;
    // An empty list counts as not known yet, so for a player without friends the service is asked
    // each time.
    if (!_friends.empty()) return _onGetFriendsIds.Invoke(_friends);
    _login->Ask("/me/friends",
                whileAlive(this, [this](const SocialLogin::Reply& reply) { OnFriends(reply); }));
}

// Who they are is nobody's business: the log only tells how many.
void FacebookManager::OnFriends(const SocialLogin::Reply& reply) {
    if (reply.IsCanceled || !reply.Error.empty()) {
        MVC::Log::Warning(Channel::Facebook, "Error Response:\n{0}; Canceled: {1}", reply.Error,
                          reply.IsCanceled);
    } else {
        // Two questions can be under way before the first reply, so the list is rebuilt, not added
        // to.
        _friends.clear();
        const Json friends = Json::Parse(reply.Text);
        for (const Json& each : friends["data"].Items())
            _friends.push_back(each["id"].AsString());
        MVC::Log::Info(Channel::Facebook, "FB Friends Results: {0}", _friends.size());
    }
    // Raised after a failure too, with the list unchanged, so that whoever waits for it gets an
    // answer.
    _onGetFriendsIds.Invoke(_friends);
}

void FacebookManager::LoadAvatar(const std::string& id) {
    if (id.empty()) return;
    // AVATAR_NAME is looked up under the name of the avatar chosen in the game, while listeners
    // get back the id that was asked for.
    const std::string name(id == AVATAR_NAME ? NameOf(UserManager().AvatarId()) : id);
    if (const auto known = ResourcesManager().MemorySprite().Get(name))
        return _onAvatarLoaded.Invoke(id, known);
    const int size = id == _data.id ? 256 : 128;
    _login->Ask(Format("/{0}/picture?type=square&height={1}&width={1}", id, size),
                whileAlive(this, [this, id](const SocialLogin::Reply& reply) {
                    MemorySpriteResources& pictures = ResourcesManager().MemorySprite();
                    if (reply.Picture) pictures.Save(id, *reply.Picture);
                    // Tried even when the reply brought no picture; the first avatar steps in only
                    // if this gives none.
                    const auto picture = pictures.Load(id);
                    _onAvatarLoaded.Invoke(id, picture ? picture : pictures.Get("Resource_Avatar_1"));
                }));
}

void FacebookManager::LogIn() {
    SendAnalytics("Start");
    if (IsLoggedIn()) {
        MVC::Log::Info(Channel::Facebook, "FB already logged in");
        // Lets LoadInfo and the registration in MergeProgressManager run again without asking the
        // service.
        _onLoginSuccess.Invoke();
        return;
    }
    _login->LogIn(whileAlive(this, [this](const SocialLogin::Result& result) { OnAnswer(result); }));
}

void FacebookManager::SilentLogIn() {
    // Goes on only with a stored login that the service no longer holds. The answer bypasses
    // OnAnswer, so neither the analytics nor the events of a normal login follow, and a failure
    // stays silent.
    if (!IsLoggedIn() || _login->IsLoggedIn()) return;
    _login->LogIn(whileAlive(this, [this](const SocialLogin::Result& result) {
        if (result.IsSuccess()) _onSilentLoginSuccess.Invoke();
    }));
}

void FacebookManager::OnAnswer(const SocialLogin::Result& result) {
    if (!result.IsSuccess()) {
        if (result.IsCanceled) {
            MVC::Log::Warning(Channel::Facebook, "[FacebookLoginHandler][AuthCallback] FB canceled");
        }
        SendAnalytics(result.IsCanceled ? "Canceled" : "Fail");
        _onLoginFail.Invoke(result);
        MVC::Log::Warning(Channel::Facebook,
                          "[FacebookLoginHandler][AuthCallback] FB LOGIN FAILED with REASON: {0}",
                          result.Error);
        return;
    }
    // Has to come before the event: LoadInfo returns at once while _data is empty.
    ChangeData(result.UserId, result.Token);
    _onLoginSuccess.Invoke();
    SendAnalytics("Complete");
}

bool FacebookManager::IsLinked() const {
    // IsLoggedIn comes first, so that an empty id can't match an empty icon name.
    return IsLoggedIn() && UserManager().SyncData().IconName == _data.id;
}

void FacebookManager::ConfirmLink() {
    UserManager().SetPlayerIcon(_data.id);
}

void FacebookManager::LogOutWithoutRestart() {
    _login->LogOut();
    // Logging out at the service alone would not do, since IsLoggedIn goes by the stored pair.
    ChangeData("", "");
}

void FacebookManager::LogOut() {
    LogOutWithoutRestart();
    GameStateManager().SetCurrent(GameState::Reset);
}

void FacebookManager::ChangeData(std::string id, std::string token) {
    // Designated initializers have to follow the order of declaration, token before id, which is
    // the reverse of the parameters.
    _data = {.token = std::move(token), .id = std::move(id)};
    DataUpdated(true);
}

void FacebookManager::SendAnalytics(std::string_view action) const {
    AnalyticsManager().AnalyticsHandler().FaceBookLogin(action, NameOf(WindowsManager().CurrentType()));
}

}  // namespace game
