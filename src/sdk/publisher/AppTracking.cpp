/*
 * Asks the player for leave to track and passes the answer to analytics, to StatusChanged and to
 * the caller, in that order. A conversion value likewise goes to analytics first and then to its
 * event.
 */
#include "sdk/publisher/AppTracking.h"

#include "engine/Engine.h"
#include "sdk/publisher/SDK.h"

namespace Ambercrest {
namespace {

using Status = IOSAppTrackingAuthController::AuthorizationStatus;

struct State : Tracked {
    engine::Event<Status> StatusChanged;
    engine::Event<int> ConversionValueSet;
};

// Indexed by AuthorizationStatus, so the order must match that enum.
constexpr const char* Names[] = {"NotDetermined", "Restricted", "Denied", "Authorized"};

}  // namespace

void IOSAppTrackingAuthController::RequestTrackingAuthorization(
    std::function<void(AuthorizationStatus)> onRequestComplete) {
    // A decision made earlier is handed back at once, with no prompt and no events.
    if (const AuthorizationStatus decided = CurrentStatus(); decided != AuthorizationStatus::NotDetermined) {
        if (onRequestComplete) onRequestComplete(decided);
        return;
    }
    SDK::Track(TrackingAuthWillRequest());
    // The callback is captured by value, so it outlives this method if the answer comes later.
    Engine::Device().RequestTracking([=](AuthorizationStatus status) {
        TrackingAuthDidRequest event;
        event.Status = Names[size_t(status)];
        SDK::Track(event);
        StatusChanged().Invoke(status);
        if (onRequestComplete) onRequestComplete(status);
    });
}

engine::Event<Status>& IOSAppTrackingAuthController::StatusChanged() {
    return Engine::Resident<State>().StatusChanged;
}

engine::Event<int>& IOSAppTrackingAuthController::ConversionValueSet() {
    return Engine::Resident<State>().ConversionValueSet;
}

void IOSAppTrackingAuthController::SetConversionValue(int value, const std::string& method) {
    // Qualified, because the bare name would mean the method ConversionValueSet here.
    Ambercrest::ConversionValueSet event;
    event.SetMethod = method;
    event.ConversionValue = value;
    SDK::Track(event);
    ConversionValueSet().Invoke(value);
}

}  // namespace Ambercrest
