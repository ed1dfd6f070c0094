#include "engine/base/Guid.h"

#include <algorithm>

#include "engine/base/Crypto.h"

namespace engine {
namespace {

constexpr size_t HyphenPlaces[] = {8, 13, 18, 23};

int DigitValue(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

}  // namespace

Guid Guid::New() {
    Guid guid;
    std::ranges::copy(RandomBytes(guid.Bytes.size()), guid.Bytes.begin());
    guid.Bytes[6] = (guid.Bytes[6] & 0x0f) | 0x40;  // marks it as a random one
    guid.Bytes[8] = (guid.Bytes[8] & 0x3f) | 0x80;
    return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
    const bool hyphens = text.size() == 36;
    if (!hyphens && text.size() != 32) return std::nullopt;
    Guid guid;
    size_t digits = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (hyphens && std::ranges::find(HyphenPlaces, i) != std::end(HyphenPlaces)) {
            if (text[i] != '-') return std::nullopt;
            continue;
        }
        const int value = DigitValue(text[i]);
        if (value < 0) return std::nullopt;
        uint8_t& byte = guid.Bytes[digits++ / 2];
        byte = uint8_t(byte << 4 | value);
    }
    return guid;
}

std::string Guid::ToString() const {
    std::string text = ToDigits();
    for (const size_t place : HyphenPlaces)
        text.insert(place, 1, '-');
    return text;
}

std::string Guid::ToDigits() const {
    return ToHex({reinterpret_cast<const char*>(Bytes.data()), Bytes.size()});
}

}  // namespace engine
