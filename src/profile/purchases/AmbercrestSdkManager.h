#pragma once

#include <string>

#include "core/managers/BaseManager.h"

namespace game {

class AmbercrestSdkIAPHandler;
class PromoPackIAPHandler;
class PurchaseJournal;
class StarterPackIAPHandler;

// The permission to follow the player through other companies' apps, for which only iOS asks.
class AmbercrestSdkIOSTrackingHandler : public BaseHandler {
public:
    bool IsAvailable() const;  // the player was not asked yet
    void RequestAuthorizationTracking();
};

// Lets the publisher's library collect data.
class AmbercrestSdkInitializeHandler : public BaseHandler {
public:
    void OnInitialize() override;
};

// Tells the publisher's library who the player is, as soon as that is known.
class AmbercrestSdkUserProperty : public BaseHandler {
public:
    void OnInitialize() override;

    void SetUserIdGameCenter(const std::string& id);
    void SetUserIdGooglePlay(const std::string& id);

private:
    void TrySetUserId();
    void TrySetFacebookId();
};

// The game's side of the publisher's library, which starts by itself, and all that is sold for real money.
class AmbercrestSdkManager : public BaseManager {
public:
    void InitializeHandlers() override;

    AmbercrestSdkUserProperty& UserPropertyHandler() { return *_userPropertyHandler; }
    AmbercrestSdkIOSTrackingHandler& IosTrackingHandler() { return *_iosTrackingHandler; }
    game::PurchaseJournal& PurchaseJournal() { return *_purchaseJournal; }
    AmbercrestSdkIAPHandler& IAPHandler() { return *_iapHandler; }
    game::StarterPackIAPHandler& StarterPackIAPHandler() { return *_starterPackIAPHandler; }
    game::PromoPackIAPHandler& PromoPackIAPHandler() { return *_promoPackIAPHandler; }

private:
    AmbercrestSdkUserProperty* _userPropertyHandler = nullptr;
    AmbercrestSdkIOSTrackingHandler* _iosTrackingHandler = nullptr;
    game::PurchaseJournal* _purchaseJournal = nullptr;
    AmbercrestSdkIAPHandler* _iapHandler = nullptr;
    game::StarterPackIAPHandler* _starterPackIAPHandler = nullptr;
    game::PromoPackIAPHandler* _promoPackIAPHandler = nullptr;
};

}  // namespace game
