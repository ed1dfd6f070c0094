#pragma once

#include <string_view>

#include "core/data/BaseDataHandler.h"
#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

// Keeps the map objects that the player has taken off the map, with their ids, their looks and all
// that was saved of them. Those that were stored first come out first. Every change is saved at once.
class LocationStorageHandler : public ProfileOwner<BaseDataHandler, &ClientProfile::LocationStorageData> {
public:
    // By type; no list is empty.
    const auto& LocationStorageData() const { return Data().StorageData; }
    // The next one of that type to come out. Without an id when there is none.
    LocationStorageItem GetDataByType(std::string_view type) const;
    int GetAmountByType(std::string_view type) const;

    void Add(LocationStorageItem item);
    void TryRemove(std::string_view type, const Guid& id);

protected:
    std::string FILE_NAME() const override { return "LocationStorage"; }
};

}  // namespace game
