#pragma once

#include "editor/zones/LocationZoneState.h"
#include "editor/zones/LocationZonesAdministrator.h"
#include "editor/zones/LocationZonesTriggersAdministrator.h"
#include "editor/zones/TestFog.h"

namespace editor {

// The zones of the loaded location, and the tools for them. They change the layout's own table.
class LocationZones : public ManagersInjector {
public:
    LocationZones(ZonesData& data, ManagersHub& hub);
    void Initialize(LocationView& view, LocationTilemapInput& input);

    ZonesData& Data() { return _data; }
    LocationZoneState& State() { return _state; }
    LocationZonesAdministrator& Cells() { return _zones; }
    LocationZonesTriggersAdministrator& Triggers() { return _triggers; }
    int ZoneId() const { return _zones.ZoneId(); }  // 0: none is active
    Event<int>& ZoneIdChange() { return _zones.ZoneIdChange; }

    // Shows the fog of the active zone, until it is switched off or the editor changes its state.
    void PreviewFog(bool shown);
    bool IsFogShown() const { return _isFogShown; }

private:
    void OnEditorStateChange(EditorState state);
    void OnZoneIdChange(int) { RenewFog(); }
    void RenewFog();

    ZonesData& _data;
    LocationZonesAdministrator _zones;
    LocationZoneState _state;
    LocationZonesTriggersAdministrator _triggers;
    Ref<LocationView> _view;
    TestFog _fog;
    bool _isFogShown = false;
    Subscriptions _subscriptions;
};

}  // namespace editor
