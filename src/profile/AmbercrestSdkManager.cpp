/*
 * Finds out whether the player can still be asked for permission to track, asks, and logs the
 * status each time.
 */
#include "profile/AmbercrestSdkManager.h"

#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"

namespace game {

static const Records<TrackingPermission> records;

bool AmbercrestSdkIOSTrackingHandler::IsAvailable() const {
    // Other platforms stop here, before the device is asked.
    if (!Defines::IOS) return false;
    const TrackingPermission permission = Engine::Device().Tracking();
    MVC::Log::Info(Channel::AppStore, "=== IsAvailable status {0}", NameOf(permission));
    // Once the player has answered, either way, this is false.
    return permission == TrackingPermission::NotDetermined;
}

void AmbercrestSdkIOSTrackingHandler::RequestAuthorizationTracking() {
    // The callback captures nothing, so a late answer does not need this handler to be alive.
    Engine::Device().RequestTracking([](TrackingPermission permission) {
        MVC::Log::Info(Channel::AppStore, "=== RequestAuthorizationTracking status {0}", NameOf(permission));
    });
}

}  // namespace game
