/*
 * Turns the names that people write into identifiers from the layout files, and throws
 * std::runtime_error when a name fits nothing or several things. IdOf splits a name into location,
 * type and cell, or location and zone, then searches the layout, which Layout reads once and keeps
 * in _layouts. FaultsOf gathers names from the story files with CollectNames and puts them through
 * the same IdOf, so it judges a name just as the making of the story does.
 */
#include "content/story/Places.h"

#include <cstdio>
#include <set>
#include <stdexcept>

#include "engine/base/Files.h"

using namespace engine;

namespace {

void CollectNames(const Json& json, std::set<std::string>& names) {
    for (const Json& item : json.Items())
        CollectNames(item, names);
    for (const auto& [key, value] : json.Members())
        CollectNames(value, names);
    if (json.AsString().starts_with('@')) names.insert(json.AsString().substr(1));
    // The zone is written as a plain number, so 3 becomes "zone 3" here, the form that IdOf takes.
    if (const Json* zone = json.Find("ZoneOpens")) names.insert(Places::ZoneName(int(zone->AsInt())));
    if (const Json* zone = json.Find("RequiredFogId"))
        names.insert(json["LocationType"].AsString() + '/' + Places::ZoneName(int(zone->AsInt())));
}

}  // namespace

std::string Places::IdOf(std::string location, std::string name) {
    if (const size_t slash = name.find('/'); slash != std::string::npos) {
        location = name.substr(0, slash);
        name.erase(0, slash + 1);
    }
    // Must come before the split at the space below, which would take the 3 of "zone 3" for a
    // cell.
    if (name.starts_with(Zone)) {
        const std::string id = name.substr(Zone.size());
        if (Layout(location)["zones"][id]["Cells"].Items().empty())  // a zone without cells never opens
            throw std::runtime_error("there is no " + name + " in " + location);
        return id;
    }
    // X stays -1 when no cell was written. IsCell admits no minus sign, so -1 can't be written by
    // hand.
    Vec2Int cell{-1, -1};
    if (const size_t space = name.find(' '); space != std::string::npos) {
        cell = Cell(name.substr(space + 1));
        name.erase(space);
    }
    const std::string* found = nullptr;
    for (const auto& [id, object] : Layout(location)["mapObjects"].Members()) {
        const Json& at = object["Position"];
        if (object["Type"].AsString() != name) continue;
        if (cell.X >= 0 && (at["x"].AsInt() != cell.X || at["y"].AsInt() != cell.Y)) continue;
        // The search goes on after the first hit just to find a second one.
        if (found) throw std::runtime_error("there are several " + name + " in " + location + "; add a cell");
        found = &id;
    }
    if (!found) throw std::runtime_error("there is no " + name + " in " + location);
    return *found;
}

std::vector<std::string> Places::FaultsOf(const std::filesystem::path& story, const std::string& location) {
    std::vector<std::string> faults;
    for (const auto& file : std::filesystem::recursive_directory_iterator(story)) {
        if (file.path().extension() != ".json") continue;
        const std::string home = file.path().parent_path().filename();
        const std::string place = home + "/" + file.path().filename().string();
        std::set<std::string> names;
        try {
            CollectNames(Json::Parse(ReadFile(file.path()).value()), names);
        } catch (const std::runtime_error& error) {
            faults.push_back(place + ": " + error.what());
        }
        for (const std::string& name : names) {
            const size_t slash = name.find('/');
            // A name without a slash belongs to the folder of its file. "Location_02/Decor_17" in
            // a file of Location_01 is thus looked up only when location is Location_02.
            if ((slash == name.npos ? home : name.substr(0, slash)) != location) continue;
            try {
                IdOf(home, name);
            } catch (const std::runtime_error& error) {
                faults.push_back(place + " names " + name + ": " + error.what());
            }
        }
    }
    return faults;
}

Vec2Int Places::Cell(const std::string& text) {
    Vec2Int cell;
    // IsCell lets a lone "," through, so sscanf must still find both numbers.
    if (!IsCell(text) || std::sscanf(text.c_str(), "%d,%d", &cell.X, &cell.Y) != 2)
        throw std::runtime_error("\"" + text + "\" is no cell: write it like 12,8");
    return cell;
}

bool Places::IsCell(const std::string& text) {
    return text.find(',') != std::string::npos && text.find_first_not_of("0123456789,") == std::string::npos;
}

const Json& Places::Layout(const std::string& location) {
    const auto known = _layouts.find(location);
    if (known != _layouts.end()) return known->second;
    const auto text = ReadFile(_content / ("QV_Data_" + location + ".json"));
    if (!text) throw std::runtime_error("there is no " + location + " in content/locations");
    // A std::map doesn't move its elements, so references returned earlier stay valid when another
    // layout is added.
    return _layouts[location] = Json::Parse(*text);
}
