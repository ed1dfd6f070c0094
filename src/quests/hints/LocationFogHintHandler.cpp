#include "quests/hints/LocationFogHintHandler.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "content/AddressablesPath.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/world/TileMap.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/FogPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"

namespace game {
namespace {

constexpr std::string_view DotTile = "QV_Loc_Pallete_FogHint_2";
constexpr std::string_view CrossTile = "QV_Loc_Pallete_FogHint_1";

Vec2Int CellOf(const MapObjectBase& object) {
    const Vec3 position = object.Position();
    return {int(std::floor(position.X)), int(std::floor(position.Y))};
}

std::vector<Vec2Int> Sorted(std::vector<Vec2Int> cells) {
    std::ranges::sort(cells, {}, [](Vec2Int cell) { return std::tuple(cell.X, cell.Y); });
    cells.erase(std::unique(cells.begin(), cells.end()), cells.end());
    return cells;
}

// Where the way through a zone may lead: over the zone, over the object that opens it, and straight on from
// that object's sides to the zone.
std::vector<Vec2Int> AreaOf(const std::vector<Vec2Int>& zone, const MapObjectBase& trigger) {
    std::vector<Vec2Int> all = zone;
    const Vec2Int from = CellOf(trigger);
    for (int x = 0; x <= int(trigger.Size().X); ++x)
        for (int y = 0; y <= int(trigger.Size().Y); ++y)
            all.push_back(from + Vec2Int{x, y});
    std::vector<Vec2Int> area = all;
    int left = from.X, right = from.X, low = from.Y, high = from.Y;
    for (const Vec2Int cell : all) {
        if (cell.Y == from.Y) left = std::min(left, cell.X), right = std::max(right, cell.X);
        if (cell.X == from.X) low = std::min(low, cell.Y), high = std::max(high, cell.Y);
    }
    const auto isZone = [&](Vec2Int cell) { return std::ranges::find(zone, cell) != zone.end(); };
    for (const Vec2Int end : {Vec2Int{from.X, low}, {from.X, high}, {left, from.Y}, {right, from.Y}}) {
        if (!isZone(end)) continue;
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
    if (!data || data->Cells.empty()) return;
    Vec2Int sum;
    for (const Vec2Int cell : data->Cells)
        sum = sum + cell;
    const int count = int(data->Cells.size());
    Find(zone, {sum.X / count, sum.Y / count});
}

void LocationFogHintHandler::FindFog(const MapObjectBase& object) {
    Find(ZoneOf(object), CellOf(object));
}

void LocationFogHintHandler::Find(int zone, Vec2Int target) {
    ClearPath();
    std::set<int> visited;
    std::vector<Step> steps;
    if (!FindWay(zone, visited, steps)) return;
    if (!steps.empty()) Draw(steps, target);
    LocationTooltipHintHandler& tooltips = LocationManager().Hint().TooltipHint();
    tooltips.MoveToCell(target, whileAlive(&tooltips, [&tooltips, target] {
                            tooltips.ShowLocationTooltip(LocationInputHandler::GetTileWorldPosition(
                                {float(target.X), float(target.Y)}));
                        }));
}

// From the target back to open ground. The steps then begin there.
bool LocationFogHintHandler::FindWay(int zone, std::set<int>& visited, std::vector<Step>& steps) const {
    const ZoneData* data = _zones.Find(zone);
    const LocationZonesCells& cells = LocationManager().Zones().Cells();
    if (!data || std::ranges::any_of(data->Cells, [&](Vec2Int cell) { return cells.IsOpen(cell); }))
        return true;
    if (!visited.insert(zone).second) return false;
    for (const std::vector<Guid>& group : data->Triggers) {
        for (const Guid& id : group) {
            MapObjectBase* trigger = LocationManager().DataHandler().TryGet(id);
            if (!trigger || trigger->IsDestroyed() || !FindWay(ZoneOf(*trigger), visited, steps)) continue;
            steps.push_back({zone, trigger});
            return true;
        }
    }
    return false;
}

int LocationFogHintHandler::ZoneOf(const MapObjectBase& object) const {
    const LocationZonesCells& cells = LocationManager().Zones().Cells();
    const Vec2Int corner = CellOf(object);
    for (int x = 0; x < int(object.Size().X); ++x) {
        for (int y = 0; y < int(object.Size().Y); ++y) {
            if (const int zone = cells.GetZone(corner + Vec2Int{x, y}); zone >= 0) return zone;
        }
    }
    return cells.GetZone(corner);
}

// --- drawing ---

void LocationFogHintHandler::Draw(const std::vector<Step>& steps, Vec2Int target) {
    for (size_t i = 0; i < steps.size(); ++i)
        DrawPath(steps[i], i + 1 < steps.size() ? CellOf(*steps[i + 1].Trigger) : target);
    if (auto* debris = dynamic_cast<MapObjectDebris*>(steps.front().Trigger.Get())) debris->ShowHintTooltip();
}

void LocationFogHintHandler::DrawPath(const Step& step, Vec2Int end) {
    const std::vector<Vec2Int> area = AreaOf(_zones.Find(step.Zone)->Cells, *step.Trigger);
    for (const Node& node : LocationManager().Path().FogPath().GetFogPath(CellOf(*step.Trigger), end, area))
        SetTile({node.tileX, node.tileY}, _dot);
    SetTile(end, _cross);
}

void LocationFogHintHandler::SetTile(Vec2Int cell, const std::shared_ptr<const Tile>& tile) {
    if (_tilemap && _tilemap->GetTile(cell) != _cross) _tilemap->SetTile(cell, tile);
}

void LocationFogHintHandler::ClearPath() {
    if (_tilemap) _tilemap->Clear();
}

void LocationFogHintHandler::CloseFogHint() {
    ClearPath();
    LocationManager().Hint().TooltipHint().CloseLocationTooltip();
}

}  // namespace game
