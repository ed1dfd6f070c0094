#pragma once

#include <map>
#include <memory>

#include "core/data/BaseDataHandler.h"
#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "core/types/LocationType.h"
#include "net/records/LocationDataSave.h"

namespace game {

struct ClientProfile;

// What the player has changed in one location, in a file named after it.
class LocationSaveHandler : public BaseDataHandler<LocationDataSave> {
public:
    explicit LocationSaveHandler(LocationType location) : _location(location) {}

protected:
    std::string FILE_NAME() const override;

private:
    LocationType _location;
};

// Keeps one save for each location, also for those that were never visited.
class LocationSaveManager : public BaseManager, public IProfileOwner<ClientProfile> {
public:
    void InitializeData() override;
    void OnDispose() override;

    // Null when there is no such location. Whoever changes the record has it saved afterwards.
    LocationDataSave* GetData(LocationType location);
    void SaveLocation(LocationType location);
    void SaveLocation(LocationType location, LocationDataSave data);

    // Locations that the profile does not have keep their saves.
    void Parse(const ClientProfile& profile) override;
    void Give(ClientProfile& profile) const override;

private:
    std::map<LocationType, std::unique_ptr<LocationSaveHandler>> _handlers;
};

}  // namespace game
