#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <cstring>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// An identifier of 16 bytes that no two things share. Its bytes stand in the order in which they are
// printed; all zero means "none".
struct Guid {
    std::array<uint8_t, 16> Bytes{};

    static Guid New();
    // The same one for the same name, always.
    static Guid FromName(std::string_view name);
    // With or without hyphens, in either case.
    static std::optional<Guid> Parse(std::string_view text);

    bool IsEmpty() const { return *this == Guid(); }
    std::string ToString() const;  // "0f8fad5b-d9cb-469f-a165-70867728950e"
    std::string ToDigits() const;  // the same without hyphens

    friend auto operator<=>(const Guid&, const Guid&) = default;
};

}  // namespace engine

template <>
struct std::hash<engine::Guid> {
    size_t operator()(const engine::Guid& guid) const noexcept {
        uint64_t halves[2];
        std::memcpy(halves, guid.Bytes.data(), sizeof halves);
        return halves[0] ^ (halves[1] * 0x9e3779b97f4a7c15);
    }
};
