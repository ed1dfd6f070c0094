/*
 * Joins painting, tools, triggers and the fog preview over one table of zones. The editor's state
 * decides whether the zones are shown, and a change of the active zone or its cells lays the fog
 * anew while it is on. Initialize must come first, since the fog needs the view.
 */
#include "editor/zones/LocationZones.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "location/view/LocationView.h"

namespace editor {

LocationZones::LocationZones(ZonesData& data, ManagersHub& hub)
    : _data(data), _zones(data), _state(_zones), _triggers(data, hub) {
    Inject(hub);
}

void LocationZones::Initialize(LocationView& view, LocationTilemapInput& input) {
    _view = &view;
    _zones.Initialize(view);
    _state.Initialize(input, Hub());
    _subscriptions.Add(Hub().State().Change, on<&LocationZones::OnEditorStateChange>(this));
    _subscriptions.Add(_zones.ZoneIdChange, on<&LocationZones::OnZoneIdChange>(this));
    _subscriptions.Add(_zones.CellsChange, on<&LocationZones::RenewFog>(this));
}

void LocationZones::OnEditorStateChange(EditorState state) {
    _zones.SetShown(state == EditorState::Zones);
    if (state != EditorState::Zones) PreviewFog(false);
}

void LocationZones::PreviewFog(bool shown) {
    if (std::exchange(_isFogShown, shown) == shown) return;
    if (shown) {
        RenewFog();
    } else {
        _fog.Open();
    }
}

void LocationZones::RenewFog() {
    if (!_isFogShown) return;
    const ZoneData* zone = _data.Find(ZoneId());
    // A zone fresh from New is not in the table until something is added to it, so it gets no
    // cells.
    _fog.Initialize(ZoneId(), zone ? zone->Cells : std::vector<Vec2Int>(), *_view);
}

}  // namespace editor
