#include "editor/zones/LocationZones.h"

#include <algorithm>

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LocationTilemapInput.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteView.h"
#include "engine/world/IsoWorld.h"
#include "location/view/LocationView.h"
#include "location/zones/LocationZonesFog.h"

namespace editor {
namespace {

constexpr Vec2Int Neighbours[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};

}  // namespace

// --- outlines ---

void ZoneOutlines::Show(const std::map<Vec2Int, int>& cells) {
    _lines.clear();
    _bounds = {};
    const auto zoneAt = [&](Vec2Int cell) {
        const auto found = cells.find(cell);
        return found == cells.end() ? 0 : found->second;
    };
    const auto add = [&](Vec2Int from, Vec2Int to) {
        const Vec2 start = IsoWorld::ToPlane({float(from.X), float(from.Y)});
        const Vec2 way = IsoWorld::ToPlane({float(to.X), float(to.Y)}) - start;
        const Vec2 along = way * (1 / way.Length());
        _lines.push_back({{along, {-along.Y, along.X}, start}, way.Length()});
        _bounds = _bounds.Union({start.X - 2, start.Y - 2, 4, 4});
    };
    for (const auto& [cell, zone] : cells) {
        const Vec2Int x{1, 0}, y{0, 1};
        if (zoneAt(cell - x) != zone) add(cell, cell + y);
        if (zoneAt(cell - y) != zone) add(cell, cell + x);
        if (zoneAt(cell + x) != zone) add(cell + x, cell + x + y);
        if (zoneAt(cell + y) != zone) add(cell + y, cell + x + y);
    }
    Change();
}

void ZoneOutlines::Draw(Painter& painter) {
    constexpr float Width = 0.05f;
    for (const auto& [placement, length] : _lines)
        painter.Quad(nullptr, placement, {0, -Width / 2, length, Width}, {0, 0, 1, 1}, {1, 1, 1});
}

// --- the state ---

void LocationZoneState::SetCurrent(LocationZonesState state) {
    if (state == LocationZonesState::None || state == _current) return;
    _previous = std::exchange(_current, state);
    Change.Invoke(state);
}

// --- cells ---

LocationZones::LocationZones(ZonesData& data, ManagersHub& hub) : _data(data) {
    Inject(hub);
}

LocationZones::~LocationZones() = default;

void LocationZones::Initialize(LocationView& view, LocationTilemapInput& input) {
    _view = &view;
    for (const auto& [id, zone] : _data)
        for (const Vec2Int cell : zone.Cells)
            _cells[cell] = id;
    SceneObject& object = view.Object().AddChild("ZonesTilemap");
    _map = &object.Add<TileMap>();
    _outlines = &object.AddChild("Outlines").Add<ZoneOutlines>();
    _outlines->SetOrder(1);
    object.SetActive(false);
    Draw();
    _subscriptions.Add(Hub().State().Change, on<&LocationZones::OnEditorStateChange>(this));
    _subscriptions.Add(input.Click, on<&LocationZones::OnClick>(this));
    _subscriptions.Add(input.Drag, on<&LocationZones::OnDrag>(this));
}

void LocationZones::OnEditorStateChange(EditorState state) {
    _state.SetCurrent(LocationZonesState::Navigate);
    _map->Object().SetActive(state == EditorState::Zones);
    if (state != EditorState::Zones) PreviewFog(false);
}

void LocationZones::OnClick(Vec2Int cell) {
    if (_state.Current() == LocationZonesState::Edit) Edit(--_clicks, cell);  // a stroke of its own
    if (_state.Current() == LocationZonesState::Select && TrySelect(cell))
        _state.SetCurrent(_state.Previous() == LocationZonesState::Navigate ? LocationZonesState::Edit
                                                                            : _state.Previous());
}

void LocationZones::OnDrag(int actionId, Vec2Int cell) {
    if (_state.Current() == LocationZonesState::Edit) Edit(actionId, cell);
}

void LocationZones::Draw() {
    _map->Clear();
    const auto tile = _view->BuildIndicatorTile();
    for (const auto& [cell, id] : _cells) {
        _map->SetTile(cell, tile);
        _map->SetColor(
            cell, id == _zoneId ? Color{0.2f, 0.4f, 1} : ColorOfGroup(size_t(id)) * Color{1, 1, 1, 0.6f});
    }
    _outlines->Show(_cells);
}

int LocationZones::GetZoneId(Vec2Int cell) const {
    const auto found = _cells.find(cell);
    return found == _cells.end() ? 0 : found->second;
}

void LocationZones::New() {
    _zoneId = 1;
    for (const auto& [id, zone] : _data)
        _zoneId = std::max(_zoneId, id + 1);
    Draw();
    ZoneIdChange.Invoke(_zoneId);
}

bool LocationZones::TrySelect(Vec2Int cell) {
    const int id = GetZoneId(cell);
    if (id <= 0) return false;
    _zoneId = id;
    Draw();
    ZoneIdChange.Invoke(_zoneId);
    return true;
}

bool LocationZones::MayJoin(Vec2Int cell) const {
    const ZoneData* zone = _data.Find(_zoneId);
    if (!zone || zone->Cells.empty()) return true;
    return std::ranges::any_of(Neighbours, [&](Vec2Int side) { return GetZoneId(cell + side) == _zoneId; });
}

void LocationZones::Edit(int actionId, Vec2Int cell) {
    if (_zoneId <= 0) return Console::Error("Error: zone not exist. Select or create zone");
    const int there = GetZoneId(cell);
    if (std::exchange(_lastActId, actionId) != actionId)
        _act = there == _zoneId ? Act::Remove : there == 0 && MayJoin(cell) ? Act::Add : Act::None;
    if (_act == Act::Add && there == 0 && MayJoin(cell)) {
        _cells[cell] = _zoneId;
        _data[_zoneId].Cells.push_back(cell);
        _map->SetTile(cell, _view->BuildIndicatorTile());
        _map->SetColor(cell, {0.2f, 0.4f, 1});
    } else if (_act == Act::Remove && there == _zoneId) {
        _cells.erase(cell);
        std::erase(_data[_zoneId].Cells, cell);
        _map->SetTile(cell, nullptr);
    }
    _outlines->Show(_cells);
}

// --- triggers ---

std::vector<std::vector<Guid>> LocationZones::Triggers() const {
    const ZoneData* zone = _data.Find(_zoneId);
    return zone ? zone->Triggers : std::vector<std::vector<Guid>>();
}

void LocationZones::ToggleTrigger(size_t group, const Guid& id) {
    if (_zoneId <= 0) return Console::Error("Error: zone not exist. Select or create zone");
    auto& groups = _data[_zoneId].Triggers;
    if (group >= groups.size()) groups.emplace_back(), group = groups.size() - 1;
    if (std::erase(groups[group], id) == 0) groups[group].push_back(id);
    if (groups[group].empty()) groups.erase(groups.begin() + ptrdiff_t(group));
}

Color LocationZones::ColorOfGroup(size_t group) {
    constexpr Color Colors[] = {{1, 0.92f, 0.016f}, {1, 0, 1}, {0, 1, 0}, {0, 1, 1}, {0, 0, 1}, {1, 0, 0}};
    return Colors[group % std::size(Colors)];
}

// --- looks ---

void LocationZones::PreviewFog(bool shown) {
    if (!shown && _fog) _fog->FadeOut();
    _fog.reset();
    const ZoneData* zone = _data.Find(_zoneId);
    const auto config = Engine::Assets().Resource<LocationZoneFogConfig>("QV_Loc_FogConfig");
    if (!shown || !zone || !config) return;
    _fog = std::make_unique<ZoneSprites>(_view->IsoWorld(), "ZoneFog_" + std::to_string(_zoneId));
    for (const ZoneCloud& cloud : LayClouds(zone->Cells, config->_fogs))
        _fog->Add("Fog", IsoWorld::ToPlane({float(cloud.Cell.X), float(cloud.Cell.Y)}),
                  Engine::Assets().Resource<Sprite>(*cloud.Sprite));
}

}  // namespace editor
