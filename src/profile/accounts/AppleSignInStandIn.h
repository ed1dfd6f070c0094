#pragma once

#include <functional>
#include <vector>

#include "profile/accounts/AppleSignIn.h"

namespace game {

// Takes the plug-in's place on machines that have none. What it does stands in the settings; without them
// there is no such sign-in:
//
//     "appleSignIn": {"standIn": {"userId": "1001", "token": "...", "state": "Revoked",
//                                 "outcomes": ["Canceled"]}}    of the first logins; then they succeed
class AppleSignInStandIn : public AppleSignIn {
public:
    bool IsCurrentPlatformSupported() const override;
    void SetCredentialsRevokedCallback(Answer<std::string> revoked) override {
        _revoked = std::move(revoked);
    }
    void GetCredentialState(const std::string& user, Answer<CredentialState> done,
                            Answer<Error> failed) override;
    void LoginWithAppleId(Answer<Credential> done, Answer<Error> failed) override;
    void Update() override;

private:
    std::vector<std::function<void()>> _answers;
    Answer<std::string> _revoked;
    size_t _logins = 0;
};

}  // namespace game
