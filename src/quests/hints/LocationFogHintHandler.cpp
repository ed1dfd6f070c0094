/*
 * Works out which objects must go, and in what order, so that a closed zone opens, draws that way
 * on a tilemap and points at the first object. The FindFog methods hand a goal to Find, which ties
 * GoOn to the one second clock and calls Guide. Guide gets the chain of steps from FindWay, draws
 * them all and keeps the first trigger in `_next`; GoOn calls it again when that object is gone or
 * the pointer has vanished. Forget drops the goal, the path and the clock together. Zones and
 * tiles come from SetView, which has to run before a search by zone can find anything.
 */
#include "quests/hints/LocationFogHintHandler.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "content/AddressablesPath.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Contains.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/world/TileMap.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/FogPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "quests/hints/MapReach.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

constexpr std::string_view DotTile = "QV_Loc_Pallete_FogHint_2";
constexpr std::string_view CrossTile = "QV_Loc_Pallete_FogHint_1";

Vec2Int CellOf(const MapObjectBase& object) {
    const Vec3 position = object.Position();
    // Rounds down below zero too: -0.5 belongs to cell -1, while a plain cast would give 0.
    return {int(std::floor(position.X)), int(std::floor(position.Y))};
}

std::vector<Vec2Int> Sorted(std::vector<Vec2Int> cells) {
    std::ranges::sort(cells, {}, [](Vec2Int cell) { return std::tuple(cell.X, cell.Y); });
    // Removes only equal neighbours, so the sorting has to come first. Duplicates arise where the
    // zone, the object and the straight lines overlap.
    cells.erase(std::unique(cells.begin(), cells.end()), cells.end());
    return cells;
}

// Where the way through a zone may lead: over the zone, over the object that opens it, and straight on from
// that object's sides to the zone.
std::vector<Vec2Int> AreaOf(const std::vector<Vec2Int>& zone, const MapObjectBase& trigger) {
    std::vector<Vec2Int> all = zone;
    const Vec2Int from = CellOf(trigger);
    // One cell more in each direction than the object takes up: a size of 2 by 2 gives 3 by 3
    // cells.
    const Vec2Int size = ToCell(trigger.Size()) + Vec2Int{1, 1};
    ForEachCell({from, size}, [&](Vec2Int cell) { all.push_back(cell); });
    std::vector<Vec2Int> area = all;
    // The farthest cells in the object's own row and column. From (5,5) with zone cells (8,5) and
    // (9,5), `right` becomes 9 and the other three stay at 5.
    int left = from.X, right = from.X, low = from.Y, high = from.Y;
    for (const Vec2Int cell : all) {
        if (cell.Y == from.Y) left = std::min(left, cell.X), right = std::max(right, cell.X);
        if (cell.X == from.X) low = std::min(low, cell.Y), high = std::max(high, cell.Y);
    }
    const auto isZone = [&](Vec2Int cell) { return Contains(zone, cell); };
    for (const Vec2Int end : {Vec2Int{from.X, low}, {from.X, high}, {left, from.Y}, {right, from.Y}}) {
        if (!isZone(end)) continue;
        // One part is always 0, as each end shares a row or a column with `from`, so the walk
        // meets `end` exactly. For the end (9,5) the step is (1,0), which adds (5,5) to (8,5); the
        // end itself is in the zone already.
        const Vec2Int step{(end.X > from.X) - (end.X < from.X), (end.Y > from.Y) - (end.Y < from.Y)};
        for (Vec2Int cell = from; cell != end; cell = cell + step)
            area.push_back(cell);
    }
    return Sorted(std::move(area));
}

}  // namespace

void LocationFogHintHandler::SetView(TileMap& tilemap, const ZonesData& zones) {
    _zones = zones;
    _tilemap = &tilemap;
    _dot = Engine::Assets().Resource<Tile>(AddressablesPath::Palette(DotTile));
    _cross = Engine::Assets().Resource<Tile>(AddressablesPath::Palette(CrossTile));
}

void LocationFogHintHandler::FindFog(int zone) {
    const ZoneData* data = _zones.Find(zone);
    // An empty zone has no middle, and the division below would be by zero.
    if (!data || data->Cells.empty()) return;
    Vec2Int sum;
    for (const Vec2Int cell : data->Cells)
        sum = sum + cell;
    const int count = int(data->Cells.size());
    // The target is the mean of the cells in whole numbers: (2,4), (3,4) and (5,4) add up to
    // (10,12) and give (3,4). In a bent zone it may lie outside the zone.
    Find(zone, {sum.X / count, sum.Y / count});
}

void LocationFogHintHandler::FindFog(const MapObjectBase& object) {
    Find(ZoneOf(object), CellOf(object));
}

bool LocationFogHintHandler::FindAnyFog() {
    for (const auto& [zone, data] : _zones) {
        if (IsOpen(zone)) continue;
        FindFog(zone);
        // Guide forgets a goal to which no way leads, so a goal that is still there means that
        // this zone can be opened.
        if (IsGuiding()) return true;
    }
    return false;
}

void LocationFogHintHandler::Find(int zone, Vec2Int target) {
    // Also takes GoOn off the clock, so that it is not added twice when one search follows
    // another.
    Forget();
    _goal = Goal{zone, target};
    // Has to come before Guide, which may call Forget. The other way round GoOn would stay on the
    // clock without a goal and read an empty `_goal`.
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(on<&LocationFogHintHandler::GoOn>(this));
    Guide(true);
}

void LocationFogHintHandler::Forget() {
    ClearPath();
    _goal.reset();
    _next = {};
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(on<&LocationFogHintHandler::GoOn>(this));
}

// Leads to the object that has to go first. Without `moveCamera` the camera stays, since
// the player may be looking at something else.
void LocationFogHintHandler::Guide(bool moveCamera) {
    // The way is worked out anew each time from the objects that are left, so the old dots go
    // first.
    ClearPath();
    LocationTooltipHintHandler& tooltips = LocationManager().Hint().TooltipHint();
    std::set<int> visited;
    std::vector<Step> steps;
    if (!FindWay(_goal->Zone, visited, steps)) return Forget();
    // No steps means that the zone is open already, so the hint goes straight to the target cell.
    if (steps.empty()) {
        // Copied because Forget empties `_goal`.
        const Vec2Int target = _goal->Target;
        Forget();
        tooltips.MoveToCell(target, whileAlive(&tooltips, [&tooltips, target] {
                                tooltips.ShowLocationTooltip(LocationInputHandler::GetTileWorldPosition(
                                    {float(target.X), float(target.Y)}));
                            }));
        return;
    }
    // Each stretch runs from its own trigger to the trigger of the next step, the last one to the
    // target. If A opens zone 1, and B in zone 1 opens zone 2, the path is drawn from A to B and
    // from B to the target.
    for (size_t i = 0; i < steps.size(); ++i)
        DrawPath(steps[i], i + 1 < steps.size() ? CellOf(*steps[i + 1].Trigger) : _goal->Target);
    _next = steps.front().Trigger;
    if (moveCamera) {
        tooltips.MoveToMapObject(*_next);
    } else {
        tooltips.ShowResourceTooltip(*_next);
    }
}

// Shows the hint again after windows, scenes and taps, until the zone is open.
void LocationFogHintHandler::GoOn() {
    if (IsOpen(_goal->Zone)) return LocationManager().Hint().TooltipHint().CloseHintTooltip();
    const bool isGone = !_next || _next->IsDestroyed();
    // Noted while the object still exists, since a destroyed one has no position to ask for.
    if (!isGone) _wasInSight = Camera::Main()->View().Contains(_next->Object().WorldPosition().XY());
    const bool isFree = WindowsManager().CurrentType() == WindowType::None &&
                        !Scenarios().Director().IsAnyActiveScenarioExist() &&
                        LocationManager().Input().State() == LocationInputHandlerState::Normal &&
                        Engine::Input().Touches().empty();
    const bool isPointing = LocationManager().Hint().TooltipHint().IsPointing();
    // The camera moves on only if the object vanished in the player's sight. An object that still
    // stands is pointed at again without the camera, once no other pointer is up and it is not
    // being upgraded.
    if (isFree && (isGone || (!_next->IsUpgrading() && !isPointing))) Guide(isGone && _wasInSight);
}

// Searches from the target back to open ground, so the steps begin at open ground.
bool LocationFogHintHandler::FindWay(int zone, std::set<int>& visited, std::vector<Step>& steps) const {
    if (IsOpen(zone)) return true;
    // Zones whose triggers lie in each other's fog would otherwise call each other without end.
    if (!visited.insert(zone).second) return false;
    for (MapObjectBase* trigger : TriggersOf(*_zones.Find(zone))) {
        if (!FindWay(ZoneOf(*trigger), visited, steps)) continue;
        // Added after the inner search has returned, which gives the order from open ground to the
        // target. A branch that fails adds nothing.
        steps.push_back({zone, trigger});
        return true;
    }
    return false;
}

bool LocationFogHintHandler::IsOpen(int zone) const {
    const ZoneData* data = _zones.Find(zone);
    const LocationZonesCells& cells = LocationManager().Zones().Cells();
    // One open cell is enough. A number without zone data counts as open too, which is where
    // FindWay ends.
    return !data || std::ranges::any_of(data->Cells, [&](Vec2Int cell) { return cells.IsOpen(cell); });
}

// A zone opens when one of its groups is gone, so the smallest comes first, and in it what a tap can reach.
std::vector<MapObjectBase*> LocationFogHintHandler::TriggersOf(const ZoneData& zone) const {
    std::vector<std::vector<MapObjectBase*>> groups;
    for (const std::vector<Guid>& group : zone.Triggers) {
        std::vector<MapObjectBase*>& left = groups.emplace_back();
        for (const Guid& id : group) {
            MapObjectBase* trigger = LocationManager().DataHandler().TryGet(id);
            // What is cleared already no longer counts towards the size of its group.
            if (trigger && !trigger->IsDestroyed()) left.push_back(trigger);
        }
        std::ranges::stable_partition(
            left, [](const MapObjectBase* trigger) { return ReachOf(*trigger).Point.has_value(); });
    }
    // With 3 and 1 objects left, the group of 1 comes first. The larger groups still follow in the
    // list, so FindWay can fall back on them.
    std::ranges::stable_sort(groups, {}, [](const auto& group) { return group.size(); });
    std::vector<MapObjectBase*> all;
    for (const auto& group : groups)
        all.insert(all.end(), group.begin(), group.end());
    return all;
}

int LocationFogHintHandler::ZoneOf(const MapObjectBase& object) const {
    const LocationZonesCells& cells = LocationManager().Zones().Cells();
    const Vec2Int corner = CellOf(object);
    for (int x = 0; x < int(object.Size().X); ++x) {
        for (int y = 0; y < int(object.Size().Y); ++y) {
            // The first covered cell decides, so an object that is only partly in fog belongs to
            // that zone.
            if (const int zone = cells.GetZone(corner + Vec2Int{x, y}); zone >= 0) return zone;
        }
    }
    return cells.GetZone(corner);
}

// --- drawing ---

void LocationFogHintHandler::DrawPath(const Step& step, Vec2Int end) {
    // Find cannot give null here: FindWay makes steps only for zones that IsOpen has found closed,
    // and those have data.
    const std::vector<Vec2Int> area = AreaOf(_zones.Find(step.Zone)->Cells, *step.Trigger);
    for (const Node& node : LocationManager().Path().FogPath().GetFogPath(CellOf(*step.Trigger), end, area))
        SetTile({node.tileX, node.tileY}, _dot);
    SetTile(end, _cross);
}

void LocationFogHintHandler::SetTile(Vec2Int cell, const std::shared_ptr<const Tile>& tile) {
    // A cross is never painted over, so the dots of the next stretch, which starts at the end of
    // the last one, leave it in place.
    if (_tilemap && _tilemap->GetTile(cell) != _cross) _tilemap->SetTile(cell, tile);
}

void LocationFogHintHandler::ClearPath() {
    if (_tilemap) _tilemap->Clear();
}

}  // namespace game
