/*
 * Enciphers saved text with AES and Base64 and turns it back. Both directions derive the same key
 * from the cipher's pass phrase and salt and use its vector as it is, so a change to any of the
 * three makes existing files unreadable.
 */
#include "core/data/CryptoHelper.h"

#include <algorithm>
#include <stdexcept>

#include "core/Settings.h"
#include "engine/base/Crypto.h"
#include "engine/base/Text.h"

namespace game {
namespace {

constexpr size_t KeySize = 32;

std::string DeriveKey(const SaveCipher& cipher) {
    const std::string base = Sha1(cipher.PassPhrase + cipher.Salt);
    return (Sha1(base) + Sha1("1" + base)).substr(0, KeySize);
}

bool IsBase64(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '+' || c == '/';
}

}  // namespace

SaveCipher SaveCipher::FromSettings() {
    const Json& saves = Settings::Get("saves");
    SaveCipher cipher{saves["passPhrase"].AsString(), saves["salt"].AsString(), saves["vector"].AsString()};
    if (cipher.PassPhrase.empty() || cipher.Salt.empty() || cipher.Vector.size() != 16) {
        throw std::runtime_error("the settings don't say how saved files are enciphered");
    }
    return cipher;
}

bool CryptoHelper::IsEncrypted(std::string_view text) {
    text = Trim(text);
    if (text.size() % 4 != 0) return false;
    // At most two padding signs may end the text. {"a":12} has 8 characters and so passes the
    // length test, but fails at its brace.
    for (int i = 0; i < 2 && text.ends_with('='); ++i)
        text.remove_suffix(1);
    return std::ranges::all_of(text, IsBase64);
}

std::string CryptoHelper::Encrypt(std::string_view text, const SaveCipher& cipher) {
    return ToBase64(EncryptAes(text, DeriveKey(cipher), cipher.Vector));
}

std::optional<std::string> CryptoHelper::Decrypt(std::string_view text, const SaveCipher& cipher) {
    // Text that is not Base64 yields nothing before a key is derived.
    const std::optional<std::string> bytes = FromBase64(text);
    return bytes ? DecryptAes(*bytes, DeriveKey(cipher), cipher.Vector) : std::nullopt;
}

}  // namespace game
