/*
 * Collects what a purchase changes, as an optional offer id and a list of items, and converts it
 * to and from JSON. The constructor cuts a flat list of values into threes and passes each through
 * Add, which guards against zero amounts and repeated names. Write splits each map into parallel
 * lists of keys and values, and Read pairs them up again by position.
 */
#include "sdk/publisher/events/EconomyChange.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "engine/base/Text.h"
#include "sdk/publisher/events/DictionaryExtension.h"

namespace Ambercrest {
namespace {

constexpr const char* Keys = "_keys";
constexpr const char* Values = "_values";

}  // namespace

EconomyChange::EconomyChange(std::initializer_list<Json> values) {
    // Seven values are an offer id and two items, six are two items alone; five leave two over,
    // which fits neither form.
    if (values.size() % 3 == 2) {
        throw std::invalid_argument(
            "event attributes must contain the correct number of parameters (optional OfferId) + "
            "(type/name/val)");
    }
    const Json* value = values.begin();
    if (values.size() % 3 == 1) _offerId = TextOf(*value++);
    for (; value != values.end(); value += 3) {
        // A text that does not begin with a number counts as 0, which Add then reports and drops.
        const int64_t amount =
            value[2].IsString() ? std::atoll(value[2].AsString().c_str()) : value[2].AsInt();
        // In lower case, so that "Gems" and "gems" clash in Add as the same name.
        Add({ToLower(TextOf(value[0])), ToLower(TextOf(value[1])), amount});
    }
}

void EconomyChange::Add(EconomyItem item) {
    if (item.Value == 0) {
        Console::Error("EconomyItem Value cannot be 0");
        return;
    }
    // Only names are compared: items of different types cannot share one either.
    if (Contains(_items, item.Name, &EconomyItem::Name)) {
        throw std::invalid_argument("the economy change has an item " + item.Name + " already");
    }
    _items.push_back(std::move(item));
}

Json EconomyChange::Write() const {
    Json names(Json::Array{}), items(Json::Array{});
    for (const EconomyItem& item : _items) {
        Json keys(Json::Array{}), values(Json::Array{});
        for (const auto& [key, value] : item.CustomData) {
            keys.Items().push_back(key);
            values.Items().push_back(value);
        }
        names.Items().push_back(item.Name);
        items.Items().push_back(Json::Object{{"Type", item.Type},
                                             {"Name", item.Name},
                                             {"Value", item.Value},
                                             {"customData", Json::Object{{Keys, keys}, {Values, values}}}});
    }
    return Json::Object{{"_offerId", _offerId},
                        {"_itemChangesDictionary", Json::Object{{Keys, names}, {Values, items}}}};
}

EconomyChange EconomyChange::Read(const Json& json) {
    EconomyChange change(json["_offerId"].AsString());
    const Json& changes = json["_itemChangesDictionary"];
    // The shorter list decides, so a key without a value, or a value without a key, is ignored.
    const size_t count = std::min(changes[Keys].Items().size(), changes[Values].Items().size());
    for (size_t i = 0; i < count; ++i) {
        const Json& stored = changes[Values].Items()[i];
        // The name comes from the list of keys, not from the item's own "Name".
        EconomyItem item{stored["Type"].AsString(), changes[Keys].Items()[i].AsString(),
                         stored["Value"].AsInt()};
        const Json& data = stored["customData"];
        const size_t entries = std::min(data[Keys].Items().size(), data[Values].Items().size());
        for (size_t entry = 0; entry < entries; ++entry)
            item.CustomData.emplace_back(data[Keys].Items()[entry].AsString(), data[Values].Items()[entry]);
        // Bypasses Add, so a stored item with the value 0 or a repeated name is kept and neither
        // logged nor thrown on.
        change._items.push_back(std::move(item));
    }
    return change;
}

}  // namespace Ambercrest
