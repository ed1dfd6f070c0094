/*
 * Starts the back office once a user id exists, and then reports the player and the opening of the
 * game to it. OnPostInitialize either goes on at once or waits for the id; TryInitialize asks for
 * the start and waits for its result. Both waits end in OnInitializationComplete, which tells the
 * listeners last, when the application has been opened there and the help pages are set up.
 */
#include "analytics/backoffice/BackOfficeInitializer.h"

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/backoffice/BackOffice.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "profile/UserManager.h"

namespace game {

std::string_view BackOfficeInitializer::AppId() {
    return Defines::BACKOFFICE_DATA_PROD ? "Tidewick" : "TidewickQA";
}

void BackOfficeInitializer::OnPostInitialize() {
    BaseHandler::OnPostInitialize();
    if (!UserManager().UserId().IsEmpty()) {
        TryInitialize();
        return;
    }
    MVC::Log::Info(Channel::BackOfficeAnalytics, "Wait UserId before BackOffice initialization");
    Subscribe(UserManager().OnUserIdChanged(), on<&BackOfficeInitializer::TryInitialize>(this));
}

void BackOfficeInitializer::TryInitialize() {
    MVC::Log::Info(Channel::BackOfficeAnalytics, "Try to initialize BackOffice");
    StopListening();
    // The back office outlives restarts of the game, so it may be running already; then there is
    // no start to wait for.
    if (BackOffice::IsInitialized()) {
        OnInitializationComplete(true);
        return;
    }
    BackOffice::SetLogEnable(!Defines::PRODUCTION);
    // Subscribed before InitSDK, so that the result can't come before anybody listens.
    Subscribe(BackOffice::Initialized(), on<&BackOfficeInitializer::OnInitializationComplete>(this));
    BackOffice::InitSDK();
}

// Goes on even if the start has failed: the back office may still take what it is sent.
void BackOfficeInitializer::OnInitializationComplete(bool) {
    StopListening();
    SetAppOpen();
    BackOffice::SetTrackerId(BackOffice::InstallUID());
    BackOffice::InitFAQ();
    _initialized.Invoke();
}

void BackOfficeInitializer::SetAppOpen() {
    const std::string userId = UserManager().UserId().ToString();
    MVC::Log::Info(Channel::BackOfficeAnalytics, "CALL BackOffice.AppOpen AppId: {0}", AppId());
    BackOffice::SetGameUserId(userId);
    BackOffice::AppOpen(std::string(AppId()), userId);
    AnalyticsManager().AnalyticsHandler().UsersEventsAppOpen();
}

}  // namespace game
