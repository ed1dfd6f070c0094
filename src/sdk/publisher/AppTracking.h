#pragma once

#include <functional>
#include <string>

#include "engine/Engine.h"
#include "engine/base/Event.h"
#include "engine/device/Device.h"
#include "sdk/publisher/events/Event.h"

namespace Ambercrest {

// Whether the player may be followed through other companies' apps. Only iOS asks the player; the library's
// events tell how that went.
class IOSAppTrackingAuthController {
public:
    using AuthorizationStatus = engine::TrackingPermission;

    static AuthorizationStatus CurrentStatus() { return Engine::Device().Tracking(); }
    // Every request is answered: at once if it is decided already, otherwise in a later frame.
    static void RequestTrackingAuthorization(std::function<void(AuthorizationStatus)> onRequestComplete);

    // Raised when the player has decided.
    static engine::Event<AuthorizationStatus>& StatusChanged();
    // Raised by SetConversionValue, for whoever measures campaigns on iOS.
    static engine::Event<int>& ConversionValueSet();
    static void SetConversionValue(int value, const std::string& method);
};

// --- what is reported of it ---

struct TrackingAuthWillRequest : Event {};
struct TrackingAuthDidRequest : Event {
    std::string Status;

    Json::Object Fields() const override { return {{"Status", Status}}; }
};
struct TrackingAuthError : Event {
    std::string ErrorMessage;
    std::string Status;

    Json::Object Fields() const override { return {{"ErrorMessage", ErrorMessage}, {"Status", Status}}; }
};
struct ConversionValueSet : Event {
    std::string SetMethod;
    Json ConversionValue;
    std::string Stacktrace;

    Json::Object Fields() const override {
        return {{"SetMethod", SetMethod}, {"ConversionValue", ConversionValue}, {"Stacktrace", Stacktrace}};
    }
};
struct ConversionValueError : ConversionValueSet {
    std::string ErrorMessage;

    Json::Object Fields() const override {
        Json::Object fields = ConversionValueSet::Fields();
        fields.insert(fields.begin(), {"ErrorMessage", ErrorMessage});
        return fields;
    }
};

}  // namespace Ambercrest
