/*
 * Answers sign-in requests from a script in the settings. State queries and logins only put a
 * closure into _answers, and Update runs what has gathered there, so a caller hears nothing until
 * it calls Update itself.
 */
#include "profile/accounts/AppleSignInStandIn.h"

#include <utility>

#include "core/Settings.h"
#include "core/records/Define.h"

namespace game {

static const Records<AppleSignIn::CredentialState> records;

namespace {

const Json& Script() {
    return Settings::Get("appleSignIn/standIn");
}

}  // namespace

std::unique_ptr<AppleSignIn> AppleSignIn::Create() {
    return std::make_unique<AppleSignInStandIn>();
}

bool AppleSignInStandIn::IsCurrentPlatformSupported() const {
    return !Script()["userId"].AsString().empty();
}

void AppleSignInStandIn::GetCredentialState(const std::string&, Answer<CredentialState> done, Answer<Error>) {
    // A text that names no state counts as Authorized.
    const auto state = ValueOf<CredentialState>(Script()["state"].AsString());
    _answers.push_back(
        [done = std::move(done), state] { done(state.value_or(CredentialState::Authorized)); });
}

void AppleSignInStandIn::LoginWithAppleId(Answer<Credential> done, Answer<Error> failed) {
    const auto& outcomes = Script()["outcomes"].Items();
    // Each login uses up one outcome: with ["Canceled"], login 0 fails with that code and login 1
    // succeeds.
    if (const size_t login = _logins++; login < outcomes.size()) {
        _answers.push_back([failed = std::move(failed), error = outcomes[login].AsString()] {
            failed({.Code = error, .Text = "as the script wants it"});
        });
        return;
    }
    _answers.push_back([done = std::move(done)] {
        done({.User = Script()["userId"].AsString(), .IdentityToken = Script()["token"].AsString()});
    });
}

void AppleSignInStandIn::Update() {
    // The queue is emptied before the first answer runs, so an answer may ask again; the new one
    // waits for the next Update.
    for (const auto& answer : std::exchange(_answers, {}))
        answer();
}

}  // namespace game
