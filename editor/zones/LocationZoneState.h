#pragma once

#include <memory>

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"
#include "engine/base/Math.h"

namespace editor {

class LocationTilemapInput;
class LocationZonesAdministrator;

enum class LocationZonesState { None, Navigate, New, Edit, Select, Triggers };

// What the pointer does to the zones in one of their states. In most it does nothing.
class LocationZoneStateHandler : public Tracked {
public:
    void Initialize(LocationTilemapInput& input);

protected:
    virtual void OnInitialize() {}
    virtual void OnClick(Vec2Int) {}
    virtual void OnDrag(int /*actionId*/, Vec2Int) {}

private:
    Subscriptions _subscriptions;
};

// What the designer does with the zones. Another tool of the editor puts it back to Navigate.
class LocationZoneState : public ManagersInjector {
public:
    explicit LocationZoneState(LocationZonesAdministrator& zones) : _zones(zones) {}
    void Initialize(LocationTilemapInput& input, ManagersHub& hub);

    LocationZonesState Current() const { return _current; }
    LocationZonesState Previous() const { return _previous; }
    // Nothing happens when it is the current one.
    void SetCurrent(LocationZonesState state);
    Event<LocationZonesState> Change;

private:
    void OnEditorStateChange(EditorState) { SetCurrent(LocationZonesState::Navigate); }

    LocationZonesAdministrator& _zones;
    LocationTilemapInput* _input = nullptr;
    std::shared_ptr<LocationZoneStateHandler> _handler;
    LocationZonesState _current = LocationZonesState::Navigate, _previous = LocationZonesState::Navigate;
    Subscriptions _subscriptions;
};

}  // namespace editor
