#include "content/map/LayoutCheck.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <utility>

#include "content/map/Types.h"
#include "engine/base/Contains.h"
#include "engine/base/Crypto.h"
#include "engine/base/Guid.h"

namespace map {
namespace {

using engine::Json;

Vec2Int CellOf(const Json& place) {
    return {int(place["x"].AsDouble()), int(place["y"].AsDouble())};
}

// The kinds that leave the map for good when the player has dealt with them.
bool CanBeClearedAway(const Type& type) {
    constexpr std::string_view all[] = {
        "MapObjectDebris",          "MapObjectLandExpansion",   "MapObjectDynamiteStatic",
        "MapObjectRescueWheel",     "MapObjectTreasureTooltip", "MapObjectTreasureAutoTooltip",
        "MapObjectTreasureSuper",   "MapObjectTreasureTime",    "MapObjectBuildingEvolution",
        "MapObjectBuildingTreasure"};
    return std::ranges::count(all, type.Component) > 0;
}

// The plot that a thing needs to grow or stand on. Without it nobody can pick or open the thing.
std::string_view PlotOf(const Type& type) {
    if (type.Component == "MapObjectPlant") return "Field";
    if (type.Component == "MapObjectPlantTree") return "FieldTree";
    return type.Component == "MapObjectTreasureLock" ? "TreasureLockField" : "";
}

class Check {
public:
    explicit Check(const LocationText& drawing) : _drawing(drawing) {}

    // Puts a thing on its cells. It has an id if zones may name it.
    void Stand(const std::string& name, Vec2Int place, bool isFlipped, const std::string& id = {}) {
        const auto fail = [&](const std::string& reason) {
            _faults.push_back(NameAt(name, place) + " " + reason);
        };
        const Type* type = FindType(name);
        if (!type) return fail("has no picture in content/art");
        if (const std::string_view plot = PlotOf(*type); !plot.empty())
            fail("is no use to players: place a " + std::string(plot) + " instead");
        bool isAtSea = false;
        std::string other;
        for (int x = 0; x < (isFlipped ? type->Y : type->X); ++x) {
            for (int y = 0; y < (isFlipped ? type->X : type->Y); ++y) {
                const Vec2Int cell = place + Vec2Int{x, y};
                isAtSea = isAtSea || (_drawing.GroundAt(cell) == '~' && !type->IsAfloat);
                const auto [taken, isFree] = _taken.emplace(std::pair(cell.X, cell.Y), name);
                if (!isFree) other = taken->second;
                if (!id.empty()) _cellsOf[id].push_back(cell);
            }
        }
        if (isAtSea) fail("stands in the sea");
        if (!other.empty()) fail("overlaps " + other);
    }

    // People mustn't stand in fog: that hides things only, so they would stand on top of it.
    void KeepOutOfFog(const std::string& person, Vec2Int place, const Json& zones) {
        for (const auto& [number, zone] : zones.Members())
            for (const Json& cell : zone["Cells"].Items())
                if (CellOf(cell) == place)
                    _faults.push_back(NameAt(person, place) + " stands in the fog of zone " + number +
                                      ", which doesn't hide people: move one of them");
    }

    // Each trigger of a zone has to be there, and to be something that can be cleared away. Otherwise the
    // zone stays closed for players who have cleared away the rest of the group.
    void WaitFor(const Json& layout, const std::string& zone, const std::string& id) {
        const auto fail = [&](const std::string& name, const char* reason) {
            _faults.push_back("zone " + zone + " waits for " + name + ", which " + reason);
        };
        if (const Json* thing = layout["mapObjects"].Find(id)) {
            const Type* type = FindType((*thing)["Type"].AsString());
            if (type && !CanBeClearedAway(*type))
                fail(NameAt(type->Name, CellOf((*thing)["Position"])), "can't be cleared away");
            return;
        }
        const auto drawn = std::ranges::find(_drawing.Things, id, [&](const Thing& thing) {
            return IdOf(layout["LocationType"].AsString(), thing);
        });
        fail(drawn == _drawing.Things.end() ? id : NameAt(drawn->Type, drawn->Cell), "isn't on the map");
    }

    // Opens one zone after the other, as a player could. A zone opens when all of one group are gone, and a
    // thing can be cleared away once no closed zone lies over it.
    void Open(const Json& zones) {
        std::vector<const Json::Member*> closed;
        std::map<std::pair<int, int>, const Json::Member*> fog;
        for (const Json::Member& zone : zones.Members()) {
            if (zone.second["Cells"].Items().empty()) continue;
            closed.push_back(&zone);
            const Json::Member* other = nullptr;
            for (const Json& cell : zone.second["Cells"].Items()) {
                const auto [there, isFree] = fog.emplace(std::pair(CellOf(cell).X, CellOf(cell).Y), &zone);
                if (!isFree) other = there->second;
            }
            if (other) _faults.push_back("zone " + zone.first + " lies over a part of zone " + other->first);
        }
        const auto canBeCleared = [&](const std::vector<Vec2Int>& cells) {
            return std::ranges::none_of(cells, [&](Vec2Int cell) {
                const auto zone = fog.find({cell.X, cell.Y});
                return zone != fog.end() && engine::Contains(closed, zone->second);
            });
        };
        const auto opens = [&](const Json& group) {
            int count = 0;
            for (const Json& id : group.Items()) {
                const auto thing = _cellsOf.find(id.AsString());
                if (thing == _cellsOf.end()) continue;  // reported already
                if (!canBeCleared(thing->second)) return false;
                ++count;
            }
            return count > 0;
        };
        while (std::erase_if(closed, [&](const Json::Member* zone) {
            return std::ranges::any_of(zone->second["Triggers"].Items(), opens);
        })) {
        }
        for (const Json::Member* zone : closed)
            _faults.push_back(
                "zone " + zone->first +
                " can never be opened: nothing that the player can reach is among its triggers");
    }

    std::vector<std::string> Take() { return std::move(_faults); }

private:
    const LocationText& _drawing;
    std::map<std::pair<int, int>, std::string> _taken;
    std::map<std::string, std::vector<Vec2Int>> _cellsOf;
    std::vector<std::string> _faults;
};

}  // namespace

std::vector<std::string> FaultsOf(const LocationText& drawing, const Json& layout) {
    Check check(drawing);
    for (const Thing& thing : drawing.Things) {
        const Type* type = FindType(thing.Type);
        if (type && type->Component.empty()) check.Stand(thing.Type, thing.Cell, thing.Flip);
    }
    for (const auto& [id, thing] : layout["mapObjects"].Members())
        check.Stand(thing["Type"].AsString(), CellOf(thing["Position"]), thing["Flip"].AsBool(), id);
    // People are seen one tile beyond their position.
    for (const auto& [type, person] : layout["characters"].Members()) {
        const Vec2Int place = CellOf(person["Position"]) + Vec2Int{1, 1};
        check.Stand(type, place, false);
        check.KeepOutOfFog(type, place, layout["zones"]);
    }
    for (const auto& [number, zone] : layout["zones"].Members()) {
        if (zone["Cells"].Items().empty()) continue;
        for (const Json& group : zone["Triggers"].Items())
            for (const Json& id : group.Items())
                check.WaitFor(layout, number, id.AsString());
    }
    check.Open(layout["zones"]);
    std::vector<std::string> faults = check.Take();
    // At home the hero must be there from the start, as nobody else can do the work that the first scene
    // waits for. To other islands a scene may bring him, if he isn't in their drawing.
    const std::string hero = "Character_Tidewick";
    const bool isHome = layout["LocationType"].AsString() == "Location_01";
    const bool isDrawn = std::ranges::count(drawing.Things, hero, &Thing::Type) > 0;
    if ((isHome || isDrawn) && !layout["characters"].Find(hero))
        faults.push_back(hero + " is missing: players have nobody else to clear things away" +
                         (isHome ? "" : ". If a scene brings him, take him out of the drawing, too"));
    return faults;
}

std::string NameAt(const std::string& type, Vec2Int place) {
    return type + " at " + std::to_string(place.X) + "," + std::to_string(place.Y);
}

std::string IdOf(const std::string& location, const Thing& thing) {
    const std::string hash = engine::Sha256(location + " " + thing.Type + " " + std::to_string(thing.Cell.X) +
                                            " " + std::to_string(thing.Cell.Y));
    engine::Guid id;
    std::memcpy(id.Bytes.data(), hash.data(), id.Bytes.size());
    return id.ToString();
}

std::vector<std::string> StraysOf(const std::string& location, const LocationText& drawing,
                                  const std::map<std::string, Json>& changed) {
    std::vector<std::string> strays;
    const Vec2Int size = drawing.Size();
    for (const auto& [id, thing] : changed) {
        Thing drawn{.Type = thing["Type"].AsString()};
        for (int i = 0; i < size.X * size.Y; ++i) {
            drawn.Cell = {i % size.X, i / size.X};
            if (IdOf(location, drawn) != id) continue;
            strays.push_back(drawn.Type + " was changed in the editor, and isn't drawn at " +
                             std::to_string(drawn.Cell.X) + "," + std::to_string(drawn.Cell.Y) +
                             " any more. Draw it there, or remove its line from " + location +
                             ".changes: mapObjects " + id);
        }
    }
    return strays;
}

}  // namespace map
