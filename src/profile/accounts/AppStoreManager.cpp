/*
 * Signs the player in with Apple, keeps the user's id in _userId and tells listeners when the
 * sign-in state may have changed. Answers depend on Pump, so StartUpdates ties it to the
 * one-second tick before a request, and StopUpdates unties it when a credential or a state has
 * arrived. An id kept from before is checked with the service in OnInitialize, and is forgotten if
 * it no longer holds.
 */
#include "profile/accounts/AppStoreManager.h"

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"

namespace game {

using Self = AppStoreSignInWithAppleHandler;
using MVC::Log;

void AppStoreSignInWithAppleHandler::OnInitialize() {
    if (!IsCurrentPlatformSupported()) return;
    // Set before the check for a login, so that it also serves a player who signs in later in this
    // run.
    _service->SetCredentialsRevokedCallback(whileAlive(this, [this](const std::string& text) {
        Log::Info(Channel::AppStore, "=== Received revoked callback {0}", text);
        Forget();
    }));
    if (!IsLoggedIn()) return;
    StartUpdates();  // the service answers only within its Update
    _service->GetCredentialState(_userId.GetString(),
                                 whileAlive(this,
                                            [this](const AppleSignIn::CredentialState& state) {
                                                // Stopped before the listeners are told: if one of
                                                // them starts a login, the updates for it keep
                                                // running.
                                                StopUpdates();
                                                OnCredentialState(state);
                                            }),
                                 [](const AppleSignIn::Error& error) {
                                     Log::Info(Channel::AppStore,
                                               "=== Error while trying to get credential state {0} {1}",
                                               error.Code, error.Text);
                                 });
}

void AppStoreSignInWithAppleHandler::OnCredentialState(AppleSignIn::CredentialState state) {
    using enum AppleSignIn::CredentialState;
    // Forget tells the listeners itself, and the next line then returns, so they hear of a state
    // once at most. A state that is none of these three changes nothing.
    if (state == Revoked || state == NotFound) Forget();
    if (state != Authorized) return;
    _onSignInWithAppleUpdate.Invoke();
    Log::Info(Channel::AppStore, "=== CheckCredentialStatusForUserId  Authorized ===");
}

void AppStoreSignInWithAppleHandler::Forget() {
    // Cleared first, so that listeners who read the id find it gone.
    _userId.Clear();
    _onSignInWithAppleUpdate.Invoke();
}

void AppStoreSignInWithAppleHandler::Login() {
    Log::Info(Channel::AppStore, "=== Sign in with Apple Login ");
    if (!IsCurrentPlatformSupported()) return;
    StartUpdates();
    _service->LoginWithAppleId(
        whileAlive(this, [this](const AppleSignIn::Credential& credential) { OnCredential(credential); }),
        [](const AppleSignIn::Error& error) {
            // A failure leaves _userId as it was, and no listener is told.
            Log::Info(Channel::AppStore, "=== Sign in with Apple failed {0} {1}", error.Code, error.Text);
        });
}

void AppStoreSignInWithAppleHandler::OnCredential(const AppleSignIn::Credential& credential) {
    // Stored before the listeners are told, as they may read it.
    _userId.SetString(credential.User);
    _onSignInWithAppleUpdate.Invoke();
    Log::Info(Channel::AppStore, "=== _onSignInWithAppleUpdate Invoke {0}", IsLoggedIn());
    Log::Info(Channel::AppStore, "=== Sign in with Apple succeeds {0}", credential.User);
    // The token only chooses the text for the log. The id is already stored by then.
    Log::Info(Channel::AppStore, credential.IdentityToken.empty()
                                     ? "=== Sign-in with Apple error. Message: appleIDCredential is null"
                                     : "=== Sign-in with Apple successfully done.");
    StopUpdates();
}

void AppStoreSignInWithAppleHandler::StartUpdates() {
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(on<&Self::Pump>(this));
}

void AppStoreSignInWithAppleHandler::StopUpdates() {
    // Must name the same method and object as StartUpdates does, for the listener to be found.
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(on<&Self::Pump>(this));
}

}  // namespace game
