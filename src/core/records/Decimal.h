#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// A decimal number that keeps the digits it was given: "5.00" stays "5.00". For prices.
struct Decimal {
    int64_t Units = 0;
    uint8_t Scale = 0;  // how many of the digits stand behind the point

    static std::optional<Decimal> Parse(std::string_view text);
    std::string ToString() const;

    // By value: 5.0 equals 5.00.
    friend bool operator==(Decimal a, Decimal b);
};

}  // namespace game
