/*
 * Runs the social login and keeps the resulting id and token. LogIn reports success at once if a
 * login is stored; else OnAnswer takes the result, stores it, tells the listeners and reports to
 * analytics.
 */
#include "profile/FacebookManager.h"

#include <utility>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "core/states/GameStateManager.h"
#include "profile/UserManager.h"
#include "ui/WindowsManager.h"

namespace game {

static const Records<FacebookLoginData> records;

void FacebookManager::LogIn() {
    SendAnalytics("Start");
    if (IsLoggedIn()) {
        MVC::Log::Info(Channel::Facebook, "FB already logged in");
        _onLoginSuccess.Invoke();
        return;
    }
    _login->LogIn(whileAlive(this, [this](const SocialLogin::Result& result) { OnAnswer(result); }));
}

void FacebookManager::OnAnswer(const SocialLogin::Result& result) {
    if (!result.IsSuccess()) {
        // A cancelled login is also a failed one: it has its own analytics action, but shares
        // _onLoginFail and the general warning below.
        if (result.IsCanceled) {
            MVC::Log::Warning(Channel::Facebook, "[FacebookLoginHandler][AuthCallback] FB canceled");
        }
        SendAnalytics(result.IsCanceled ? "Canceled" : "Fail");
        _onLoginFail.Invoke();
        MVC::Log::Warning(Channel::Facebook,
                          "[FacebookLoginHandler][AuthCallback] FB LOGIN FAILED with REASON: {0}",
                          result.Error);
        return;
    }
    UserManager().SetPlayerIcon(result.UserId);
    // Stored before the listeners run, so that IsLoggedIn already goes by the new login when they
    // ask.
    ChangeData(result.UserId, result.Token);
    _onLoginSuccess.Invoke();
    SendAnalytics("Complete");
}

void FacebookManager::LogOutWithoutRestart() {
    _login->LogOut();
    ChangeData("", "");
}

void FacebookManager::LogOut() {
    LogOutWithoutRestart();
    GameStateManager().SetCurrent(GameState::Reset);
}

// Both parameters are strings and come in the opposite order to the fields of the record, so
// swapped arguments would compile unnoticed.
void FacebookManager::ChangeData(std::string id, std::string token) {
    _data = {.token = std::move(token), .id = std::move(id)};
    DataUpdated(true);
}

void FacebookManager::SendAnalytics(std::string_view action) const {
    AnalyticsManager().AnalyticsHandler().FaceBookLogin(action, NameOf(WindowsManager().CurrentType()));
}

}  // namespace game
