/*
 * Builds the handlers that tie the game to the publisher's SDK: consent, the player's ids, the
 * tracking prompt of iOS and the purchases. The manager hands each handler to AddHandler and keeps
 * pointers to those it needs again. The ids reach the SDK as they become known, at initialization
 * or later through the login events of the user and Facebook managers.
 */
#include "profile/purchases/AmbercrestSdkManager.h"

#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "profile/UserManager.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/PackIAPHandler.h"
#include "profile/purchases/PurchaseJournal.h"
#include "sdk/publisher/AppTracking.h"
#include "sdk/publisher/SDK.h"

namespace game {

using Ambercrest::IOSAppTrackingAuthController;
using Ambercrest::SDK;

static const Records<TrackingPermission> records;

void AmbercrestSdkManager::InitializeHandlers() {
    AddHandler(std::make_unique<AmbercrestSdkInitializeHandler>());
    _userPropertyHandler = &AddHandler(std::make_unique<AmbercrestSdkUserProperty>());
    _iosTrackingHandler = &AddHandler(std::make_unique<AmbercrestSdkIOSTrackingHandler>());
    // The order matters here: the journal is built on the unsent purchases and the shop's handler
    // on the journal, each holding or taking a reference to the one before.
    UnsentPurchases& unsent = AddHandler(std::make_unique<UnsentPurchases>());
    _purchaseJournal = &AddHandler(std::make_unique<game::PurchaseJournal>(unsent));
    _iapHandler = &AddHandler(std::make_unique<AmbercrestSdkIAPHandler>(*_purchaseJournal));
    _starterPackIAPHandler = &AddHandler(std::make_unique<game::StarterPackIAPHandler>());
    _promoPackIAPHandler = &AddHandler(std::make_unique<game::PromoPackIAPHandler>());
}

void AmbercrestSdkInitializeHandler::OnInitialize() {
    SDK::DataConsent().SetValue(true);
}

void AmbercrestSdkUserProperty::OnInitialize() {
    TrySetUserId();
    // Covers a login that is already there; the subscription below covers one that comes later.
    TrySetFacebookId();
    Subscribe(FacebookManager().OnLoginSuccess(), on<&AmbercrestSdkUserProperty::TrySetFacebookId>(this));
}

void AmbercrestSdkUserProperty::TrySetUserId() {
    // Without a token the id isn't sent yet: the method subscribes itself to the end of the
    // authentication, and then runs again from the top.
    if (UserManager().AuthToken() == Guid()) {
        Subscribe(UserManager().OnAuthComplete(), on<&AmbercrestSdkUserProperty::TrySetUserId>(this));
    } else {
        SDK::Properties().UserId.Set(UserManager().UserId().ToString());
    }
}

void AmbercrestSdkUserProperty::TrySetFacebookId() {
    if (FacebookManager().IsLoggedIn()) SDK::Properties().UserIdFacebook.Set(FacebookManager().Data().id);
}

void AmbercrestSdkUserProperty::SetUserIdGameCenter(const std::string& id) {
    SDK::Properties().UserIdGamecenter.Set(id);
}

void AmbercrestSdkUserProperty::SetUserIdGooglePlay(const std::string& id) {
    SDK::Properties().UserIdGoogleplay.Set(id);
}

bool AmbercrestSdkIOSTrackingHandler::IsAvailable() const {
    if (!Defines::IOS) return false;
    const TrackingPermission permission = IOSAppTrackingAuthController::CurrentStatus();
    MVC::Log::Info(Channel::AppStore, "=== IsAvailable status {0}", NameOf(permission));
    // iOS shows its prompt only while the player hasn't decided, so after a refusal as after a
    // consent this is false.
    return permission == TrackingPermission::NotDetermined;
}

void AmbercrestSdkIOSTrackingHandler::RequestAuthorizationTracking() {
    // The answer comes later and is only logged. The lambda captures nothing, so it doesn't depend
    // on this handler's lifetime.
    IOSAppTrackingAuthController::RequestTrackingAuthorization([](TrackingPermission permission) {
        MVC::Log::Info(Channel::AppStore, "=== RequestAuthorizationTracking status {0}", NameOf(permission));
    });
}

}  // namespace game
