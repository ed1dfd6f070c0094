#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// Something that the player gets or gives: {"currency", "gems", 100}.
struct EconomyItem {
    std::string Type;
    std::string Name;
    int64_t Value = 0;
    Json::Object CustomData;  // texts
};

// What an offer or a purchase changes in the player's belongings.
class EconomyChange {
public:
    EconomyChange() = default;
    explicit EconomyChange(std::string offerId) : _offerId(std::move(offerId)) {}
    // An offer's id, if one is given, then type, name and value of each item. Throws std::invalid_argument
    // for any other number of values.
    explicit EconomyChange(std::initializer_list<Json> values);

    const std::string& OfferId() const { return _offerId; }
    const std::vector<EconomyItem>& ItemChanges() const { return _items; }
    // Throws std::invalid_argument when there is an item of that name.
    void Add(EconomyItem item);

    // As it is kept on the device: maps as two lists, of their keys and their values.
    Json Write() const;
    static EconomyChange Read(const Json& json);

private:
    std::string _offerId;
    std::vector<EconomyItem> _items;
};

}  // namespace Ambercrest
