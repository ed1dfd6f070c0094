/*
 * Stores preferences together with a digest that is computed anew on reading. A setter writes the
 * value, then WriteCheck picks one of four device properties and stores the digest and the number
 * of that property under keys of their own. A getter passes what it finds to IsGenuine and returns
 * the fallback unless the digests agree.
 */
#include "sdk/publisher/purchasing/EncryptedPlayerPrefs.h"

#include <array>
#include <cmath>

#include "engine/Engine.h"
#include "engine/base/Crypto.h"
#include "engine/base/Random.h"
#include "engine/device/Preferences.h"
#include "sdk/publisher/SDK.h"

namespace Ambercrest {
namespace {

constexpr const char* Check = "_encryption_check";
constexpr const char* UsedKey = "_used_key";
constexpr int FloatScale = 1000;

// What the check values depend on: taken when it is first needed, and the same for the rest of the run.
struct State : Tracked {
    std::string PrivateKey = SDK::Properties().Xgdid.Get();
    // The order is part of what is stored, since a preference keeps only the index; with another
    // order, earlier values would no longer match.
    std::array<std::string, 4> Keys = {
        SDK::Properties().DeviceFamily.Get(), SDK::Properties().DeviceModel.Get(),
        SDK::Properties().DeviceAppHardwareId.Get(), SDK::Properties().DeviceMake.Get()};
};

// The type is part of the digest, so the string "5" and the int 5 get different ones. The key must
// be from 0 to 3, as it is used as an index unchecked.
std::string Digest(const char* type, int key, const std::string& value) {
    const State& state = Engine::Resident<State>();
    return ToHex(
        Md5(std::string(type) + '_' + state.PrivateKey + '_' + state.Keys[size_t(key)] + '_' + value));
}

void WriteCheck(const std::string& key, const char* type, const std::string& value) {
    const int used = Random::Shared().Int(0, 4);
    Engine::Preferences().SetString(key + Check, Digest(type, used, value));
    Engine::Preferences().SetInt(key + UsedKey, used);
}

bool IsGenuine(const std::string& key, const char* type, const std::string& value) {
    const int used = Engine::Preferences().GetInt(key + UsedKey);
    const std::string check = Engine::Preferences().GetString(key + Check);
    // The range is tested first because the number comes from the preferences and Digest uses it
    // as an index. An empty check value means that none was stored.
    return used >= 0 && used < 4 && !check.empty() && check == Digest(type, used, value);
}

std::string TextOf(float value) {
    // Setter and getter must make the same text of a float, so it is cut to whole thousandths:
    // 1.2345 gives "1234".
    return std::to_string(int64_t(std::floor(value * FloatScale)));
}

}  // namespace

void EncryptedPlayerPrefs::SetString(const std::string& key, const std::string& value) {
    Engine::Preferences().SetString(key, value);
    WriteCheck(key, "string", value);
}

void EncryptedPlayerPrefs::SetInt(const std::string& key, int value) {
    Engine::Preferences().SetInt(key, value);
    WriteCheck(key, "int", std::to_string(value));
}

void EncryptedPlayerPrefs::SetFloat(const std::string& key, float value) {
    Engine::Preferences().SetFloat(key, value);
    WriteCheck(key, "float", TextOf(value));
}

std::string EncryptedPlayerPrefs::GetString(const std::string& key, std::string fallback) {
    const std::string value = Engine::Preferences().GetString(key);
    return IsGenuine(key, "string", value) ? value : fallback;
}

int EncryptedPlayerPrefs::GetInt(const std::string& key, int fallback) {
    const int value = Engine::Preferences().GetInt(key);
    // The value goes through the same conversion to text as in SetInt, or the digests would
    // differ.
    return IsGenuine(key, "int", std::to_string(value)) ? value : fallback;
}

float EncryptedPlayerPrefs::GetFloat(const std::string& key, float fallback) {
    const float value = Engine::Preferences().GetFloat(key);
    return IsGenuine(key, "float", TextOf(value)) ? value : fallback;
}

bool EncryptedPlayerPrefs::HasKey(const std::string& key) {
    return Engine::Preferences().Has(key);
}

void EncryptedPlayerPrefs::DeleteKey(const std::string& key) {
    // The check value and the index have keys of their own and would otherwise be left behind.
    for (const char* part : {"", Check, UsedKey})
        Engine::Preferences().Delete(key + part);
}

}  // namespace Ambercrest
