#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/data/BaseDataHandler.h"
#include "core/types/LocationType.h"
#include "net/records/LocationDataSave.h"

namespace game {

// What has happened in a location since its file was written.
struct LocationChanges {
    Table<Guid, MapObjectItemDataSave> MapObjects;
    std::vector<Guid> Removed;
    std::shared_ptr<LocationDataSave> Rest;  // all but the map objects; null when nothing has happened

    static constexpr auto members() {
        return fields<&LocationChanges::MapObjects, &LocationChanges::Removed, &LocationChanges::Rest>;
    }
};

// What the player has changed in one location, in a file named after it. When there is much in it, a change
// does not write all of that again: it goes into a small file beside it, "Location_01_Changes_1". When that
// has grown the next one is begun, and the next start of the game puts them together.
class LocationSaveHandler : public BaseDataHandler<LocationDataSave> {
public:
    explicit LocationSaveHandler(LocationType location) : _location(location) {}

    void InitializeData() override;

    // Each saves a change within this frame: of one map object, also of one that is gone; of anything else;
    // of everything.
    void ObjectChanged(const Guid& id);
    void RestChanged();
    void AllChanged();

protected:
    std::string FILE_NAME() const override;
    void OnSaveData() override;
    bool CorrectDates(TimeCorrection& correction) override;

private:
    std::string ChangesPath(int number) const;
    void Apply(const LocationChanges& changes);
    void BeginChange();

    LocationType _location;
    std::vector<Guid> _changed;  // what the last file of changes tells of
    int _files = 0;              // of changes, also those that are empty again
    int _current = 1;            // the one that is written now
    bool _savesAll = false;
};

}  // namespace game
