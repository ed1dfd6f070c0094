/*
 * Reads the price's digits as a number; unreadable text gives 0.
 */
#include "engine/store/Store.h"

#include <charconv>

namespace engine {

double Product::PriceValue() const {
    double value = 0;
    std::from_chars(Price.data(), Price.data() + Price.size(), value);
    return value;
}

}  // namespace engine
