#include "engine/base/Crypto.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace engine {
namespace {

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

std::string Digest(const EVP_MD* method, std::string_view bytes) {
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned size = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), &size, method, nullptr)) {
        throw std::runtime_error("the digest is not available");
    }
    digest.resize(size);
    return digest;
}

std::optional<std::string> RunAes(bool encrypt, std::string_view input, std::string_view key,
                                  std::string_view vector) {
    if (key.size() != 32 || vector.size() != 16) {
        throw std::invalid_argument("a cipher's key or vector has the wrong size");
    }
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    std::string output(input.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    int size = 0;
    int rest = 0;
    if (!EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(vector), encrypt) ||
        !EVP_CipherUpdate(context.get(), Bytes(output), &size, Bytes(input), int(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), Bytes(output) + size, &rest)) {
        return std::nullopt;
    }
    output.resize(size_t(size) + size_t(rest));
    return output;
}

}  // namespace

std::string Sha1(std::string_view bytes) {
    return Digest(EVP_sha1(), bytes);
}
std::string Sha256(std::string_view bytes) {
    return Digest(EVP_sha256(), bytes);
}
std::string Md5(std::string_view bytes) {
    return Digest(EVP_md5(), bytes);
}

std::string ToHex(std::string_view bytes) {
    constexpr std::string_view Digits = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const char c : bytes) {
        text += Digits[uint8_t(c) >> 4];
        text += Digits[uint8_t(c) & 15];
    }
    return text;
}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // OpenSSL ends it with a zero
    text.resize(size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string packed;
    packed.reserve(text.size());
    for (const char c : text) {
        if (c == '-') return std::nullopt;  // OpenSSL would take it for the end
        if (c != ' ' && c != '\t' && c != '\r' && c != '\n') packed += c;
    }
    const size_t end = packed.find('=');
    const size_t padding = end == std::string::npos ? 0 : packed.size() - end;
    if (packed.size() % 4 != 0 || padding > 2) return std::nullopt;
    if (padding == 2 && packed.back() != '=') return std::nullopt;
    std::string bytes(packed.size() / 4 * 3, '\0');
    const int size = EVP_DecodeBlock(Bytes(bytes), Bytes(std::string_view(packed)), int(packed.size()));
    if (size < 0) return std::nullopt;
    bytes.resize(size_t(size) - padding);  // OpenSSL counts the padding as bytes
    return bytes;
}

std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view vector) {
    const std::optional<std::string> cipher = RunAes(true, plain, key, vector);
    if (!cipher) throw std::runtime_error("the cipher is not available");
    return *cipher;
}

std::optional<std::string> DecryptAes(std::string_view cipher, std::string_view key,
                                      std::string_view vector) {
    return RunAes(false, cipher, key, vector);
}

std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), int(count)) != 1) throw std::runtime_error("no random bytes");
    return bytes;
}

}  // namespace engine
