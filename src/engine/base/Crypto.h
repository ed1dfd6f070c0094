#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Digests, ciphers and codes over bytes. Digests come as raw bytes; ToHex makes them readable.

std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string Md5(std::string_view bytes);

std::string ToHex(std::string_view bytes);  // lower case

std::string ToBase64(std::string_view bytes);
// White space is skipped. Nothing when the text is no Base64.
std::optional<std::string> FromBase64(std::string_view text);

// AES-256 in CBC mode with PKCS#7 padding. The key has 32 bytes, the initialisation vector 16; anything
// else throws std::invalid_argument.
std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view vector);
// Nothing when the bytes were not made with this key.
std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key, std::string_view vector);

// Fit for keys and identifiers.
std::string RandomBytes(size_t count);

}  // namespace engine
