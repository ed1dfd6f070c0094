/*
 * Lets the current tool decide what clicks and drags on the map do to the zones. SetCurrent
 * records the state, tells the listeners and then puts a new handler in place of the old one; the
 * handler subscribes to the input itself. Initialize must run before SetCurrent, as handlers are
 * given the stored input.
 */
#include "editor/zones/LocationZoneState.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LocationTilemapInput.h"
#include "editor/zones/LocationZonesAdministrator.h"

namespace editor {
namespace {

// A state passed through: it makes a zone and goes straight on to Edit, so listeners of Change
// hear New and then Edit.
class LocationZoneNewState : public LocationZoneStateHandler {
public:
    LocationZoneNewState(LocationZoneState& state, LocationZonesAdministrator& zones)
        : _state(state), _zones(zones) {}

protected:
    void OnInitialize() override {
        _zones.New();
        _state.SetCurrent(LocationZonesState::Edit);
    }

private:
    LocationZoneState& _state;
    LocationZonesAdministrator& _zones;
};

class LocationZoneEditState : public LocationZoneStateHandler {
public:
    explicit LocationZoneEditState(LocationZonesAdministrator& zones) : _zones(zones) {}

protected:
    void OnClick(Vec2Int cell) override { _zones.Edit(cell); }
    void OnDrag(int actionId, Vec2Int cell) override { _zones.Edit(actionId, cell); }

private:
    LocationZonesAdministrator& _zones;
};

// After a zone has been selected the last tool comes back; if that was Navigate, painting begins.
class LocationZoneSelectState : public LocationZoneStateHandler {
public:
    LocationZoneSelectState(LocationZoneState& state, LocationZonesAdministrator& zones)
        : _state(state), _zones(zones) {}

protected:
    void OnClick(Vec2Int cell) override {
        // A click on ground without a zone leaves the tool waiting.
        if (!_zones.TrySelect(cell)) return;
        const LocationZonesState last = _state.Previous();
        // Last step, since SetCurrent lets go of this handler. From Triggers, Select leads back to
        // Triggers with the new zone.
        _state.SetCurrent(last == LocationZonesState::Navigate ? LocationZonesState::Edit : last);
    }

private:
    LocationZoneState& _state;
    LocationZonesAdministrator& _zones;
};

}  // namespace

void LocationZoneStateHandler::Initialize(LocationTilemapInput& input) {
    _subscriptions.Add(input.Click, on<&LocationZoneStateHandler::OnClick>(this));
    _subscriptions.Add(input.Drag, on<&LocationZoneStateHandler::OnDrag>(this));
    // After the subscriptions, because it may already replace this handler.
    OnInitialize();
}

void LocationZoneState::Initialize(LocationTilemapInput& input, ManagersHub& hub) {
    Inject(hub);
    _input = &input;
    _subscriptions.Add(hub.State().Change, on<&LocationZoneState::OnEditorStateChange>(this));
}

void LocationZoneState::SetCurrent(LocationZonesState state) {
    if (state == LocationZonesState::None || state == _current) return;
    _previous = std::exchange(_current, state);
    Change.Invoke(state);

    std::shared_ptr<LocationZoneStateHandler> handler;
    switch (state) {
        case LocationZonesState::New:
            handler = std::make_shared<LocationZoneNewState>(*this, _zones);
            break;
        case LocationZonesState::Edit:
            handler = std::make_shared<LocationZoneEditState>(_zones);
            break;
        case LocationZonesState::Select:
            handler = std::make_shared<LocationZoneSelectState>(*this, _zones);
            break;
        default:
            // Navigate and Triggers get the plain handler, which ignores the pointer.
            handler = std::make_shared<LocationZoneStateHandler>();
    }
    _handler = handler;  // first, since Initialize may set the next state
    // The local pointer keeps the handler alive during the call: with New, the nested SetCurrent
    // has put the Edit handler into _handler before this returns.
    handler->Initialize(*_input);
}

}  // namespace editor
