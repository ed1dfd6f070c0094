#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/Game.h"

namespace game {

// Sign in with Apple, which only Apple's devices have. Answers are handed out within Update.
class AppleSignIn {
public:
    virtual ~AppleSignIn() = default;
    // The one for this build.
    static std::unique_ptr<AppleSignIn> Create();

    enum class CredentialState { Revoked, Authorized, NotFound, Transferred };
    struct Error {
        std::string Code;
        std::string Text;
    };
    struct Credential {
        std::string User;
        std::string IdentityToken;  // never logged; empty in a credential of another kind
    };
    template <class T>
    using Answer = std::function<void(const T&)>;

    virtual bool IsCurrentPlatformSupported() const = 0;
    virtual void SetCredentialsRevokedCallback(Answer<std::string> revoked) = 0;
    virtual void GetCredentialState(const std::string& user, Answer<CredentialState> done,
                                    Answer<Error> failed) = 0;
    // Asks for the e-mail address and the full name, too.
    virtual void LoginWithAppleId(Answer<Credential> done, Answer<Error> failed) = 0;
    virtual void Update() = 0;
};

}  // namespace game
