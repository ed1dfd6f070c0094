#pragma once

#include <memory>
#include <string>

#include "core/device/PrefsHandlers.h"
#include "core/managers/BaseManager.h"
#include "profile/accounts/AppleSignIn.h"

namespace game {

// Remembers who has signed in with an Apple id on this device, until Apple says that it is over. The game's
// server is not told.
class AppStoreSignInWithAppleHandler : public BaseHandler {
public:
    bool IsCurrentPlatformSupported() const { return _service->IsCurrentPlatformSupported(); }
    bool IsLoggedIn() const { return _userId.HasKey(); }
    void Login();

    Listeners<>& OnSignInWithAppleUpdate() { return _onSignInWithAppleUpdate; }

    void OnInitialize() override;

    void Dispose() override { StopUpdates(); }

private:
    void OnCredentialState(AppleSignIn::CredentialState state);
    void OnCredential(const AppleSignIn::Credential& credential);
    void Forget();
    void Pump() { _service->Update(); }
    void StartUpdates();
    void StopUpdates();

    std::unique_ptr<AppleSignIn> _service = AppleSignIn::Create();
    BasePrefsHandler _userId{"AppleUserId"};
    OneListener<> _onSignInWithAppleUpdate;
};

// What belongs to Apple's store.
class AppStoreManager : public BaseManager {
public:
    AppStoreSignInWithAppleHandler& AppStoreSignInWithApple() const { return *_signIn; }

    void InitializeHandlers() override {
        _signIn = &AddHandler(std::make_unique<AppStoreSignInWithAppleHandler>());
    }

private:
    AppStoreSignInWithAppleHandler* _signIn = nullptr;
};

}  // namespace game
