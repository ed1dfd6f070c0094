/*
 * Supplies the library that BackOffice calls in this build: one that writes down each operation
 * with its arguments and answers a few of them itself. "initSDK" sets a timer from the settings,
 * and when it ends the result goes back through BackOffice::ReceiveInitialize.
 */
#include "analytics/backoffice/BackOfficeStandIn.h"

#include "analytics/backoffice/BackOffice.h"
#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/tween/Tweens.h"

namespace game {
namespace {

// "Level=3 Scene=ReefHollow" for values that came as lines.
std::string Readable(std::string_view text) {
    // Must match what CustomParams::Write puts after each value. A text without it comes back
    // unchanged.
    constexpr std::string_view lineEnd = "bo_sep\n";
    std::string line;
    for (size_t at; (at = text.find(lineEnd)) != text.npos; text.remove_prefix(at + lineEnd.size()))
        line.append(text.substr(0, at)).push_back(' ');
    return line.append(text);
}

}  // namespace

std::unique_ptr<BackOfficeLibrary> BackOfficeLibrary::Create() {
    return std::make_unique<BackOfficeStandIn>();
}

Json BackOfficeStandIn::Call(std::string_view operation, const Json::Array& arguments) {
    std::string line(operation);
    for (const Json& argument : arguments)
        line += ' ' + (argument.IsString() ? Readable(argument.AsString()) : argument.Write());
    _record.Write(std::move(line));
    if (operation == "initSDK") Start();
    if (operation == "isInitialized") return _isStarted;
    if (operation == "getInstallUID") return Engine::Device().UniqueId();
    // The answer is a JSON text, not an object.
    if (operation == "getDeviceInfo") {
        return Json(Json::Object{{"DeviceId", Engine::Device().UniqueId()},
                                 {"Locale", Engine::Device().LanguageCode},
                                 {"Adid", Engine::Device().AdvertisingId}})
            .Write();
    }
    return {};
}

void BackOfficeStandIn::Start() {
    const Json& script = Settings::Get("backOffice/standIn");
    // No timer is set then, so "isInitialized" stays false and no result arrives.
    if (script["silent"].AsBool()) return;
    Engine::Tweens()
        .Delay(this, float(script["delay"].AsDouble()),
               [this, succeeds = !script["fails"].AsBool()] {
                   // Set first, so that "isInitialized" already gives the new answer to whoever
                   // asks while the result is being passed on.
                   _isStarted = succeeds;
                   BackOffice::ReceiveInitialize(succeeds ? "true" : "false");
               })
        .Unscaled();
}

}  // namespace game
