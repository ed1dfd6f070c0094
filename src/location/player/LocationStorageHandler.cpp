/*
 * Each type has a list that is filled at the back and read from the front, so it works as a queue,
 * except that TryRemove takes out one item by its id.
 */
#include "location/player/LocationStorageHandler.h"

#include <algorithm>
#include <utility>

namespace game {

LocationStorageItem LocationStorageHandler::GetDataByType(std::string_view type) const {
    const auto* items = Data().StorageData.Find(type);
    return items && !items->empty() ? items->front() : LocationStorageItem{.Type = std::string(type)};
}

int LocationStorageHandler::GetAmountByType(std::string_view type) const {
    const auto* items = Data().StorageData.Find(type);
    return items ? int(items->size()) : 0;
}

void LocationStorageHandler::Add(LocationStorageItem item) {
    // std::move is only a cast, so item.Type is still whole when it picks the list.
    Data().StorageData[item.Type].push_back(std::move(item));
    DataUpdated(true);
}

void LocationStorageHandler::TryRemove(std::string_view type, const Guid& id) {
    if (auto* items = Data().StorageData.Find(type)) {
        const auto item = std::ranges::find(*items, id, &LocationStorageItem::Id);
        if (item != items->end()) items->erase(item);
        // This keeps the rule that no list is empty; `items` must not be used after it.
        if (items->empty()) Data().StorageData.Remove(type);
    }
    DataUpdated(true);
}

}  // namespace game
