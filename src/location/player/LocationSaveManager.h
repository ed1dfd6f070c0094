#pragma once

#include <map>
#include <memory>

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "core/types/LocationType.h"
#include "location/player/LocationSaveHandler.h"

namespace game {

struct ClientProfile;

// Keeps one save for each location, also for those that were never visited.
class LocationSaveManager : public BaseManager, public IProfileOwner<ClientProfile> {
public:
    void InitializeData() override;
    void OnDispose() override;

    // Null when there is no such location. Whoever changes the record has it saved afterwards.
    LocationDataSave* GetData(LocationType location);
    void SaveMapObject(LocationType location, const Guid& id);  // also one that is gone
    void SaveLocation(LocationType location);                   // for changes of anything but map objects
    void SaveLocation(LocationType location, LocationDataSave data);

    // Locations that the profile does not have keep their saves.
    void Parse(const ClientProfile& profile) override;
    void Give(ClientProfile& profile) const override;

private:
    std::map<LocationType, std::unique_ptr<LocationSaveHandler>> _handlers;
};

}  // namespace game
