/*
 * Sends a description of the device to the registration service and puts the id that comes back
 * into the properties. Both ways the content travels as Base64 text under "data" in a JSON
 * envelope. A failed request leads to Retry, which calls Register again after a pause; an answer,
 * readable or not, goes to OnAnswer, which completes Registered and ends the attempts. Start hooks
 * the testers' popup to that end before it sends the first request.
 */
#include "sdk/publisher/DeviceRegistration.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Crypto.h"
#include "engine/base/Json.h"
#include "engine/device/Device.h"
#include "engine/device/SystemAlert.h"
#include "engine/tween/Tweens.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/DeviceInfo.h"
#include "sdk/publisher/RESTRequest.h"
#include "sdk/publisher/SDK.h"

namespace Ambercrest {
namespace {

constexpr float FirstRetryInterval = 1;  // seconds
constexpr float LongestRetryInterval = 3600;
// Four pauses of 1 second are followed by four of 2, four of 4 and so on; after 2048 the next
// doubling is cut to 3600.
constexpr int AttemptsPerInterval = 4;

struct State : Tracked {
    void Register();
    void OnAnswer(const std::string& answer);
    void Retry(const RequestError& error);

    int Attempts = 0;
    float RetryInterval = FirstRetryInterval;
    BinOnce<> Registered;
};

State& GetState() {
    return Engine::Resident<State>();
}

// What was packed into the answer; null when it can't be read.
Json Unpack(const std::string& answer) {
    // Data that can't be decoded or is empty gives null by the test, and a std::runtime_error from
    // parsing does so by the catch.
    try {
        const Json envelope = Json::Parse(answer);
        const auto data = FromBase64(envelope["data"].AsString());
        return data && !data->empty() ? Json::Parse(*data) : Json();
    } catch (const std::runtime_error&) {
        return {};
    }
}

void State::Register() {
    const std::string advertisingId = DeviceInfo::Gaid();
    const Json device = Json::Object{
        {"xgdid", SDK::Properties().Xgdid.Get()},
        {"primary_id", advertisingId.empty() ? DeviceInfo::InstallId() : advertisingId},
        {"secondary_id", DeviceInfo::AndroidId()},
        {"install_key", ""},
        {"platform", "android"},
        {"device_name", Engine::Device().Name},
        {"device_model", Engine::Device().Model},
    };
    Console::Log("Registering device");  // its ids are nobody's business
    const Json envelope = Json::Object{{"data", ToBase64(device.Write())}};
    RESTRequest::Post(Config::Host("registration") + "/v3", envelope.Write())
        .OnTrue(whileAlive(this, [this](const std::string& answer) { OnAnswer(answer); }))
        .OnFalse(whileAlive(this, [this](const RequestError& error) { Retry(error); }));
}

void State::OnAnswer(const std::string& answer) {
    const Json reply = Unpack(answer);
    // Valid JSON that isn't an object, such as a number, is refused as well.
    if (!reply.IsObject()) {
        Console::Warning("Error decoding device registration response");
        Registered.CompleteFalse();
        return;
    }
    // Without an id the properties stay as they were, yet the registration still ends well.
    if (const std::string& id = reply["xgdid"].AsString(); id.empty()) {
        Console::Warning("Returned XGDID is empty");
    } else {
        SDK::Properties().Xgdid.Set(id);
        SDK::Properties().DeviceIsTest.Set(reply["test_device"].AsBool());
        const std::string &message = reply["message"].AsString(), &error = reply["error"].AsString();
        if (!message.empty()) Console::Log("Registration message: " + message);
        if (!error.empty()) Console::Log("Registration error: " + error);
    }
    // Comes after the properties are set, since it calls those who wait at once, and the popup
    // reads DeviceIsTest.
    Registered.CompleteTrue();
}

void State::Retry(const RequestError& error) {
    Console::Warning("Device registration failed: " + error.Message);
    // This pause still has the old interval; a doubling below counts from the next failure on.
    Engine::Tweens().Delay(this, RetryInterval, [this] { Register(); }).Unscaled();
    if (++Attempts == AttemptsPerInterval) {
        Attempts = 0;
        RetryInterval = std::min(RetryInterval * 2, LongestRetryInterval);
    }
}

// Testers are told what their device is to the publisher.
void ShowSandboxPopup() {
    const bool isTest = SDK::Properties().DeviceIsTest.Get(), isSandbox = Config::SandboxMode();
    if (!isTest && !isSandbox) return;
    std::string text = isTest ? "\u00b7 Device is registered as test device.\n"
                              : "\u00b7 Device is NOT registered as test device.\n";
    // Only a test device gets this far with the sandbox off.
    if (!isSandbox) text += "\u00b7 Sandbox mode is disabled.\n";
    if (Engine::Device().DevelopmentBuild) text += "\u00b7 This is a development build.";
    SystemAlert::Show({isSandbox ? "Sandbox mode enabled" : "Test device", text, {"Ok"}});
}

}  // namespace

// Meant for a single call: a second one would add another popup and send another request.
void DeviceRegistration::Start() {
    GetState().Registered.OnComplete([] { ShowSandboxPopup(); });
    GetState().Register();
}

const IBinOnce<>& DeviceRegistration::Registered() {
    return GetState().Registered;
}

}  // namespace Ambercrest
