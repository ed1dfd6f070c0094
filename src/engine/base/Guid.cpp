#include "engine/base/Guid.h"

#include <algorithm>

#include "engine/base/Crypto.h"

namespace engine {
namespace {

constexpr size_t HyphenPlaces[] = {8, 13, 18, 23};

// The value of each hexadecimal digit; above 15 for every other character.
constexpr auto DigitValues = [] {
    std::array<uint8_t, 256> values{};
    values.fill(0xff);
    for (uint8_t i = 0; i < 16; ++i)
        values[uint8_t("0123456789abcdef"[i])] = values[uint8_t("0123456789ABCDEF"[i])] = i;
    return values;
}();

}  // namespace

Guid Guid::New() {
    Guid guid;
    std::ranges::copy(RandomBytes(guid.Bytes.size()), guid.Bytes.begin());
    guid.Bytes[6] = (guid.Bytes[6] & 0x0f) | 0x40;  // marks it as a random one
    guid.Bytes[8] = (guid.Bytes[8] & 0x3f) | 0x80;
    return guid;
}

Guid Guid::FromName(std::string_view name) {
    Guid guid;
    std::memcpy(guid.Bytes.data(), Sha256(name).data(), guid.Bytes.size());
    return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
    const bool hyphens = text.size() == 36;
    if (!hyphens && text.size() != 32) return std::nullopt;
    for (const size_t place : HyphenPlaces) {
        if (hyphens && text[place] != '-') return std::nullopt;
    }
    Guid guid;
    const char* digit = text.data();
    uint8_t wrong = 0;
    for (size_t i = 0; i < guid.Bytes.size(); ++i) {
        if (hyphens && (i == 4 || i == 6 || i == 8 || i == 10)) ++digit;
        const uint8_t high = DigitValues[uint8_t(*digit++)];
        const uint8_t low = DigitValues[uint8_t(*digit++)];
        wrong |= high | low;
        guid.Bytes[i] = uint8_t(high << 4 | low);
    }
    return wrong > 15 ? std::nullopt : std::optional(guid);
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
