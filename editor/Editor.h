/*
 * Declares the component that holds the editor's whole state: the current tool, the zone mode, the
 * item in hand and the loaded location. The tool decides what a click means, and the zone mode
 * matters only within the Zones tool. The small button handlers do no more than choose a tool or
 * mode, so that the work of changing over stays in SetState and SetZonesState.
 */
#pragma once

#include <optional>

#include "editor/LocationZones.h"
#include "editor/ScenarioPoints.h"
#include "editor/Warehouse.h"
#include "engine/ui/Toggle.h"

namespace editor {

enum class EditorState { Navigate, Edit, Spawn, Zones };
enum class LocationZonesState { Paint, Select, Triggers };

// The location editor: its tools, and what the pointer does with each of them.
class Editor : public Component {
public:
    void Bind(Binder& bind) override;
    void OnStart() override;
    void OnUpdate() override;

    LocationDirector& Director() { return _director; }
    void Load(const std::string& name);
    void SetState(EditorState state);

private:
    // --- the buttons ---
    void OnLoadClick();
    void OnSaveClick();
    void Navigate() { SetState(EditorState::Navigate); }
    void EditItems() { SetState(EditorState::Edit); }
    void Spawn() { SetState(EditorState::Spawn); }
    void EditZones() { SetState(EditorState::Zones); }

    // --- one thing in hand: one that stood already, or a new one, which follows the pointer ---
    void OnClick(Vec2Int cell, LocationItem* item);
    void OnPositionChange(Vec2Int cell);
    void Take(LocationItem& item);
    // Needs an item in hand, as does Validate; callers test _item first.
    void Move(Vec2Int cell);
    void TakeNew();
    void Validate();
    void ApplyEdit();
    void CancelEdit();
    void Rotate();
    void Underground();
    void Duplicate();
    void Remove();

    // --- zones ---
    void OnPaint(int actionId, Vec2Int cell);
    void SetZonesState(LocationZonesState state);
    void NewZone();
    void Paint() { SetZonesState(LocationZonesState::Paint); }
    void SelectZone() { SetZonesState(LocationZonesState::Select); }
    void EditTriggers() { SetZonesState(LocationZonesState::Triggers); }
    void NextGroup();
    // Needs a loaded location, because _zones is used without a test.
    void PreviewFog(bool shown) { _zones->PreviewFog(shown); }
    void ShowTriggers();

    Color ColorOf(const LocationItem& item) const;
    void ShowInfo();
    void Tell(std::string_view text) { _message->SetText(text); }

    // Stands before _zones and _scenarioPoints, which are built from it. Members are destroyed in
    // reverse order, so the director outlives both.
    LocationDirector _director;
    // Empty until a location is loaded, and used as the sign of that in several methods.
    std::optional<LocationZones> _zones;
    std::optional<ScenarioPoints> _scenarioPoints;
    EditorState _state = EditorState::Navigate;
    LocationZonesState _zonesState = LocationZonesState::Paint;
    // Counts from 0 and may be one past the last group, where a new one would begin.
    size_t _group = 0;
    // Goes down by one with each single click that paints and isn't reset by a load.
    int _clicks = 0;
    // The second flag is set once the user was told about unsaved changes, and lets the next click
    // on load pass.
    bool _isChanged = false, _isWarned = false;

    // Empty when nothing is in hand. _isNew and _start have a meaning only while it is set, and
    // _start only for an item that stood there before.
    Ref<LocationItem> _item;
    bool _isNew = false;
    MapObjectItemDataOriginal _start;  // as it was when it was taken

    Ref<Warehouse> _warehouse;
    Ref<Dropdown> _locations;
    Ref<Label> _message, _info, _zoneLabel;
    Ref<SceneObject> _editPanel, _zonesPanel;
    Ref<Button> _navigate, _edit, _spawn, _zonesButton, _apply;
    Ref<Button> _paint, _select, _triggers;
    Ref<Toggle> _fog;
};

}  // namespace editor
