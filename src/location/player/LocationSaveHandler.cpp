/*
 * Stores a location as one full file and numbered files of changes beside it. At the start
 * InitializeData reads the full file, lays the changes over it in rising order, so that the latest
 * state of an object wins, and asks for everything to be written as one again. During play
 * BeginChange chooses the file that a change belongs to, and OnSaveData writes either that file
 * or, when _savesAll is set, the full one.
 */
#include "location/player/LocationSaveHandler.h"

#include <algorithm>

#include "core/records/Define.h"
#include "engine/base/Contains.h"

namespace game {
namespace {

// Writing this many map objects takes less than a millisecond.
constexpr size_t AtOnce = 150;

const Records<LocationChanges> records;

}  // namespace

std::string LocationSaveHandler::FILE_NAME() const {
    return std::string(NameOf(_location));
}

std::string LocationSaveHandler::ChangesPath(int number) const {
    return SavedFile::Path(FOLDER_NAME(), FILE_NAME() + "_Changes_" + std::to_string(number));
}

// --- reading ---

void LocationSaveHandler::InitializeData() {
    BaseDataHandler::InitializeData();
    // A file that could not be read leaves a gap in the numbers.
    for (int number = 1; number <= _files + 2; ++number) {
        // The limit moves with each file found. If 1 and 3 can be read but 2 cannot, finding 1
        // raises it to 3, so 3 is still reached; two missing in a row end the search.
        const auto changes = SavedFile::Load<LocationChanges>(ChangesPath(number), SerializerRules());
        if (!changes) continue;
        _files = number;
        // A file without Rest was emptied by a full save. It is counted in _files all the same,
        // but has nothing to apply.
        if (!changes->Rest) continue;
        Apply(*changes);
        _savesAll = true;
    }
    if (_savesAll) DataUpdated();
}

void LocationSaveHandler::Apply(const LocationChanges& changes) {
    LocationDataSave data = *changes.Rest;
    // Rest was written without its map objects, so the ones read so far are moved in before the
    // changes are laid over them.
    data.MapObjects.swap(Data().MapObjects);
    for (const auto& [id, object] : changes.MapObjects)
        data.MapObjects.Set(id, object);
    for (const Guid& id : changes.Removed)
        data.MapObjects.Remove(id);
    SetData(std::move(data));
}

// --- writing ---

void LocationSaveHandler::ObjectChanged(const Guid& id) {
    BeginChange();
    // Each id is listed once, so that the size counts different objects and not saves.
    if (!Contains(_changed, id)) _changed.push_back(id);
    DataUpdated(true);
}

void LocationSaveHandler::RestChanged() {
    BeginChange();
    DataUpdated(true);
}

void LocationSaveHandler::AllChanged() {
    _savesAll = true;
    DataUpdated(true);
}

bool LocationSaveHandler::CorrectDates(TimeCorrection& correction) {
    const bool isAny = BaseDataHandler::CorrectDates(correction);
    // Adds to the flag and never clears it, as a full save may already be due. Corrected dates may
    // be in objects that _changed does not list, so only a full save is sure to hold them.
    _savesAll |= isAny;
    return isAny;
}

// While changes are unwritten, further ones go into the same file: a new one begins only when all are saved.
void LocationSaveHandler::BeginChange() {
    if (IsDataUpdated()) return;
    // The flag outlives the full save and is cleared with the first change after it, which starts
    // again at file 1. Otherwise a file is kept until it lists 150 objects: the first change after
    // that is saved opens the next number.
    if (std::exchange(_savesAll, false)) {
        _changed.clear();
        _current = 1;
    } else if (_changed.size() >= AtOnce) {
        _changed.clear();
        ++_current;
    }
}

void LocationSaveHandler::OnSaveData() {
    _savesAll = _savesAll || Data().MapObjects.size() <= AtOnce;
    const auto save = [&](int number, const LocationChanges& changes) {
        LocalDataManager::SaveData(ChangesPath(number),
                                   LocalDataManager::Serialize(changes, SerializerRules()), true);
    };
    if (_savesAll) {
        BaseDataHandler::OnSaveData();
        // Comes after the full file is handed over. Emptied first, the changes would be lost if
        // the game stopped in between.
        for (int number = 1; number <= _files; ++number)
            save(number, {});
        return;
    }
    LocationChanges changes;
    for (const Guid& id : _changed) {
        // Looked up only now, so the file gets the latest state of an object, however often it has
        // changed.
        if (const MapObjectItemDataSave* object = Data().MapObjects.Find(id)) {
            changes.MapObjects.Set(id, *object);
        } else {
            changes.Removed.push_back(id);
        }
    }
    // Copies the rest without the map objects, which are many.
    Table<Guid, MapObjectItemDataSave> objects;
    objects.swap(Data().MapObjects);
    changes.Rest = std::make_shared<LocationDataSave>(Data());
    // Must follow the copy at once, since until then the location has no map objects.
    objects.swap(Data().MapObjects);
    save(_current, changes);
    _files = std::max(_files, _current);
}

}  // namespace game
