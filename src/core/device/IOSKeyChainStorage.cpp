/*
 * Keeps all texts as members of one JSON object in a single entry of the device's key store.
 * Reading and writing both load the entire entry first, and a write puts the whole object back.
 */
#include "core/device/IOSKeyChainStorage.h"

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Json.h"
#include "engine/device/Device.h"

namespace game {
namespace {

// Returns an empty object when the entry is missing, has no application name, can't be parsed or
// holds something other than an object, so callers need no error handling.
Json GetAllData() {
    const auto entry = Engine::Device().ReadKeyStore();
    if (!entry || entry->Application.empty()) return Json::Object();
    MVC::Log::Info(Channel::Log, entry->Application);
    try {
        Json data = Json::Parse(entry->Text);
        if (data.IsObject()) return data;
        MVC::Log::Info(Channel::Log, "Cant parse keychain json! ");
    } catch (const std::runtime_error& error) {
        MVC::Log::Info(Channel::Log, "Cant parse keychain json! {0}", error.what());
    }
    return Json::Object();
}

}  // namespace

std::string IOSKeyChainStorage::GetData(std::string_view key) {
    const Json data = GetAllData();
    return data[key].AsString();
}

void IOSKeyChainStorage::SetData(std::string_view key, std::string_view text) {
    Json data = GetAllData();
    // An empty text counts as not stored and may still be replaced.
    if (!std::as_const(data)[key].AsString().empty()) return;
    data[key] = text;
    Engine::Device().WriteKeyStore({"rlvmnmoi", data.Write()});
}

void IOSKeyChainStorage::RemoveAllData() {
    Engine::Device().ClearKeyStore();
}

}  // namespace game
