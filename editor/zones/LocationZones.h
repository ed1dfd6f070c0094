#pragma once

#include <map>
#include <memory>
#include <vector>

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"
#include "engine/render/Drawable.h"
#include "engine/world/TileMap.h"
#include "location/loading/LocationLayout.h"

namespace game {
class LocationView;
class ZoneSprites;
}  // namespace game

namespace editor {

class LocationTilemapInput;

enum class LocationZonesState { None, Navigate, New, Edit, Select, Triggers };

// Lines around the zones.
class ZoneOutlines : public Drawable {
public:
    void Show(const std::map<Vec2Int, int>& cells);  // with their zones
    void Draw(Painter& painter) override;
    Rect Bounds() const override { return _bounds; }

private:
    struct Line {
        Affine Placement;
        float Length;
    };
    std::vector<Line> _lines;
    Rect _bounds;
};

// What the designer does with the zones.
class LocationZoneState : public Tracked {
public:
    LocationZonesState Current() const { return _current; }
    LocationZonesState Previous() const { return _previous; }
    // Nothing happens when it is the current one.
    void SetCurrent(LocationZonesState state);
    Event<LocationZonesState> Change;

private:
    LocationZonesState _current = LocationZonesState::Navigate, _previous = LocationZonesState::Navigate;
};

// The zones of the loaded location: their cells are painted, and the things named that hold each closed. The
// first cell of a stroke decides what all of it does: a free one next to the zone paints, one of the zone
// erases.
class LocationZones : public ManagersInjector {
public:
    // The table is that of the layout, which is edited in place.
    LocationZones(ZonesData& data, ManagersHub& hub);
    ~LocationZones() override;
    void Initialize(LocationView& view, LocationTilemapInput& input);

    ZonesData& Data() { return _data; }
    LocationZoneState& State() { return _state; }
    int ZoneId() const { return _zoneId; }  // 0: none
    Event<int> ZoneIdChange;

    void New();
    void Edit(int actionId, Vec2Int cell);
    bool TrySelect(Vec2Int cell);
    int GetZoneId(Vec2Int cell) const;

    // --- groups of things. A zone opens when all of one group are gone ---

    static constexpr int MaxGroups = 6;
    std::vector<std::vector<Guid>> Triggers() const;
    // Puts the thing into the group, or takes it out; an empty group goes.
    void ToggleTrigger(size_t group, const Guid& id);
    static Color ColorOfGroup(size_t group);

    void PreviewFog(bool shown);

private:
    enum class Act { None, Add, Remove };

    void OnEditorStateChange(EditorState state);
    void OnClick(Vec2Int cell);
    void OnDrag(int actionId, Vec2Int cell);
    void Draw();
    bool MayJoin(Vec2Int cell) const;

    ZonesData& _data;
    LocationZoneState _state;
    std::map<Vec2Int, int> _cells;
    int _zoneId = 0;
    int _clicks = 0, _lastActId = -1;
    Act _act = Act::None;
    Ref<LocationView> _view;
    Ref<TileMap> _map;
    Ref<ZoneOutlines> _outlines;
    std::unique_ptr<ZoneSprites> _fog;
    Subscriptions _subscriptions;
};

}  // namespace editor
