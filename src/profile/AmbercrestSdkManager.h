#pragma once

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

using StarterPackIAPHandler = ProfileBlockHandler<&ClientProfile::StarterPackIAPData>;
using PromoPackIAPHandler = ProfileBlockHandler<&ClientProfile::PromoPackIAPData>;

// Buys from the store.
class AmbercrestSdkIAPHandler : public BaseHandler {
public:
    // What was bought has been granted.
    Listeners<>& OnPurchasePostComplete() { return _onPurchasePostComplete; }

private:
    OneListener<> _onPurchasePostComplete;
};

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
    void InitializeHandlers() override {
        AddHandler(std::make_unique<AmbercrestSdkInitializeHandler>());
        _userPropertyHandler = &AddHandler(std::make_unique<AmbercrestSdkUserProperty>());
        _iosTrackingHandler = &AddHandler(std::make_unique<AmbercrestSdkIOSTrackingHandler>());
        _iapHandler = &AddHandler(std::make_unique<AmbercrestSdkIAPHandler>());
        _starterPackIAPHandler =
            &AddHandler(std::make_unique<game::StarterPackIAPHandler>("IAP_StarterPack"));
        _promoPackIAPHandler = &AddHandler(std::make_unique<game::PromoPackIAPHandler>("IAP_PromoPack"));
    }

    AmbercrestSdkUserProperty& UserPropertyHandler() { return *_userPropertyHandler; }
    AmbercrestSdkIOSTrackingHandler& IosTrackingHandler() { return *_iosTrackingHandler; }
    AmbercrestSdkIAPHandler& IAPHandler() { return *_iapHandler; }
    game::StarterPackIAPHandler& StarterPackIAPHandler() { return *_starterPackIAPHandler; }
    game::PromoPackIAPHandler& PromoPackIAPHandler() { return *_promoPackIAPHandler; }

private:
    AmbercrestSdkUserProperty* _userPropertyHandler = nullptr;
    AmbercrestSdkIOSTrackingHandler* _iosTrackingHandler = nullptr;
    AmbercrestSdkIAPHandler* _iapHandler = nullptr;
    game::StarterPackIAPHandler* _starterPackIAPHandler = nullptr;
    game::PromoPackIAPHandler* _promoPackIAPHandler = nullptr;
};

}  // namespace game
