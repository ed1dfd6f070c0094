/*
 * Reads and writes a location's layout as a JSON file together with a file of changes kept beside
 * the drawing. Reading applies the changes to the JSON in memory; writing adds the difference
 * between two layouts to the changes and then brings both files up to date. Write, Clash and
 * AreEqual rest on the same Compare, so they agree on what a change is.
 */
#include "editor/location/LayoutFiles.h"

#include <algorithm>
#include <filesystem>

#include "content/map/Changes.h"
#include "content/map/LayoutCheck.h"
#include "content/story/Places.h"
#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"
#include "engine/base/Files.h"

namespace editor {
namespace {

const Records<CharacterItemDataOriginal, MapObjectItemDataOriginal, ZoneData> records;

std::string ChangesFile(const std::string& location) {
    return LayoutFiles::Drawings + "/" + location + ".changes";
}

// Without the numbers that the game's saves give to their records.
Json Plain(Json json) {
    // The recursion below reaches nested objects and arrays, so a number deep inside a record
    // can't make two otherwise equal records differ either.
    if (json.IsObject()) json.Remove("$id");
    if (json.IsObject())
        for (auto& [name, member] : json.Members())
            member = Plain(member);
    if (json.IsArray())
        for (Json& item : json.Items())
            item = Plain(item);
    return json;
}

// The text serves twice: it is what two records are compared by, and what is stored as the new
// value of a changed entry.
template <class Record>
std::string TextOf(const Record& record) {
    return Plain(Json::Parse(LocalDataManager::Serialize(record))).Write();
}

// The layout that the next build would make: others may have saved changes since the last one.
Json LayoutOf(const std::string& location) {
    Json layout = Json::Parse(ReadFile(LayoutFiles::LayoutFile(location)).value());
    // Applied in memory only; the layout file stays as it is until Write.
    map::Changes::Read(ChangesFile(location)).Apply(layout);
    return layout;
}

// What differs between two tables of the layout, by the text of each entry.
template <class Key, class Value>
void Compare(const Table<Key, Value>& before, const Table<Key, Value>& after, const std::string& section,
             auto nameOf, map::Changes& changes) {
    // An entry that is gone is recorded with an empty text. With {1: A, 2: B} before and {2: C, 3:
    // D} after, this loop records 1 as empty, and the next one records 2 as C and 3 as D.
    for (const auto& [key, value] : before)
        if (!after.Contains(key)) changes.Set(section, nameOf(key), "");
    for (const auto& [key, value] : after) {
        const std::string text = TextOf(value);
        const Value* old = before.Find(key);
        if (!old || TextOf(*old) != text) changes.Set(section, nameOf(key), text);
    }
}

// The game's files name a person only by the entry's key. The editor wants the type in the entry, too.
LocationDataOriginal WithTypes(LocationDataOriginal layout) {
    for (auto& [type, character] : layout.characters)
        character.Type = type;
    return layout;
}

// Finds what has to be changed to make `after` of `before`.
void Compare(const LocationDataOriginal& before, const LocationDataOriginal& after, map::Changes& changes) {
    const auto idOf = [](const Guid& id) { return id.ToString(); };
    const auto numberOf = [](int id) { return std::to_string(id); };
    const auto typeOf = [](CharacterType type) { return std::string(NameOf(type)); };
    // Only these three tables are compared. A difference anywhere else in the layout is no change
    // for AreEqual and is not written by Write.
    Compare(before.mapObjects, after.mapObjects, "mapObjects", idOf, changes);
    Compare(before.characters, after.characters, "characters", typeOf, changes);
    Compare(before.zones, after.zones, "zones", numberOf, changes);
}

}  // namespace

std::string LayoutFiles::LayoutFile(const std::string& location) {
    return Layouts + "/QV_Data_" + location + ".json";
}

std::vector<std::string> LayoutFiles::Locations() {
    std::vector<std::string> names;
    // The change files lie in the same folder, so the extension decides what is a location; its
    // name is the file name without it.
    for (const auto& file : std::filesystem::directory_iterator(Drawings))
        if (file.path().extension() == ".txt") names.push_back(file.path().stem());
    // A directory is listed in no particular order; sorting keeps the list the same from call to
    // call.
    std::ranges::sort(names);
    return names;
}

LocationDataOriginal LayoutFiles::Read(const std::string& location) {
    LocationDataOriginal layout =
        LocalDataManager::Deserialize<LocationDataOriginal>(LayoutOf(location).Write()).value();
    layout.LocationType = location;
    return WithTypes(std::move(layout));
}

void LayoutFiles::Write(const std::string& location, const LocationDataOriginal& before,
                        const LocationDataOriginal& layout) {
    // Starts from the changes that are on the disk now, so that those of others to entries
    // untouched here are kept.
    map::Changes changes = map::Changes::Read(ChangesFile(location));
    Compare(before, layout, changes);
    Json game = Json::Parse(ReadFile(LayoutFile(location)).value());
    changes.Apply(game);
    // The changes are written before the layout. If the second write fails, Read still gives the
    // new layout, because it applies the changes to whatever layout file it finds.
    changes.Write(ChangesFile(location));
    WriteFile(LayoutFile(location), game.Write());
}

bool LayoutFiles::Clash(const std::string& location, const LocationDataOriginal& before,
                        const LocationDataOriginal& layout) {
    map::Changes own, others;
    Compare(before, layout, own);
    // Both sides are measured from the same `before`: `own` holds what was edited here, `others`
    // what the files have gained since they were read.
    Compare(before, Read(location), others);
    return own.ClashWith(others);
}

std::vector<std::string> LayoutFiles::Faults(const std::string& location) {
    try {
        std::vector<std::string> faults = map::FaultsOf(map::ReadLocation(Drawings + "/" + location + ".txt"),
                                                        Json::Parse(ReadFile(LayoutFile(location)).value()));
        std::ranges::move(Places(Layouts).FaultsOf(STORY_FOLDER, location), std::back_inserter(faults));
        return faults;
    } catch (const std::exception& error) {
        // A file that can't be read or parsed becomes the one fault in the list, in place of those
        // found before the error, so callers need no handler of their own.
        return {error.what()};
    }
}

bool LayoutFiles::AreEqual(const LocationDataOriginal& one, const LocationDataOriginal& other) {
    map::Changes changes;
    Compare(one, other, changes);
    return changes.IsEmpty();
}

}  // namespace editor
