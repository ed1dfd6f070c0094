/*
 * Turns text into decimals held as whole units and a scale, writes them back with the same number
 * of decimals, and compares them by value.
 */
#include "core/records/Decimal.h"

#include <charconv>

namespace game {

// Any eighteen digits fit into int64_t, so the conversion in `Parse` can't overflow.
constexpr size_t MaxDigits = 18;

std::optional<Decimal> Decimal::Parse(std::string_view text) {
    const size_t point = text.find('.');
    std::string digits(text.substr(0, point));
    if (point != std::string_view::npos) digits += text.substr(point + 1);
    const size_t sign = digits.starts_with('-') ? 1 : 0;
    if (digits.size() == sign || digits.size() > MaxDigits + sign || point == sign) return std::nullopt;
    if (digits.find_first_not_of("0123456789", sign) != std::string::npos) return std::nullopt;

    Decimal result;
    std::from_chars(digits.data(), digits.data() + digits.size(), result.Units);
    if (point != std::string_view::npos) result.Scale = uint8_t(text.size() - point - 1);
    return result;
}

std::string Decimal::ToString() const {
    std::string text = std::to_string(Units);
    if (Scale == 0) return text;
    const size_t sign = Units < 0 ? 1 : 0;
    // Zeros go behind the sign until a digit stands before the point: Units -5 with Scale 2 turns
    // from "-5" into "-005" and then "-0.05".
    if (text.size() <= Scale + sign) text.insert(sign, Scale + 1 + sign - text.size(), '0');
    return text.insert(text.size() - Scale, 1, '.');
}

bool operator==(Decimal a, Decimal b) {
    // 5.01 has no zero to drop, so its scale stays 2 and it differs from 501.
    while (a.Scale > b.Scale && a.Units % 10 == 0)
        a = {a.Units / 10, uint8_t(a.Scale - 1)};
    while (b.Scale > a.Scale && b.Units % 10 == 0)
        b = {b.Units / 10, uint8_t(b.Scale - 1)};
    return a.Units == b.Units && (a.Scale == b.Scale || a.Units == 0);
}

}  // namespace game
