/*
 * Turns clicks, pointer moves and keys into changes of a location. A load fills the director and
 * connects its input to OnClick, OnPositionChange and OnPaint, which act by the current tool. At
 * most one item is in hand: it is taken or spawned, moved and checked, then applied, cancelled or
 * removed. SetState is the one way to change tools and puts down whatever is held first. Changes
 * stay in memory until they are saved.
 */
#include "editor/Editor.h"

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<Editor> components;

void Editor::Bind(Binder& bind) {
    using Self = Editor;
    bind("warehouse", _warehouse)("locations", _locations)("message", _message)("info", _info);
    bind("editPanel", _editPanel)("zonesPanel", _zonesPanel)("zoneLabel", _zoneLabel);
    bind("navigate", _navigate)("edit", _edit)("spawn", _spawn)("zones", _zonesButton);
    bind("apply", _apply)("paint", _paint)("select", _select)("triggers", _triggers)("fog", _fog);
    const std::pair<const char*, Delegate<void()>> buttons[] = {
        {"load", on<&Self::OnLoadClick>(this)},    {"save", on<&Self::OnSaveClick>(this)},
        {"navigate", on<&Self::Navigate>(this)},   {"edit", on<&Self::EditItems>(this)},
        {"spawn", on<&Self::Spawn>(this)},         {"zones", on<&Self::EditZones>(this)},
        {"apply", on<&Self::ApplyEdit>(this)},     {"cancel", on<&Self::CancelEdit>(this)},
        {"rotate", on<&Self::Rotate>(this)},       {"underground", on<&Self::Underground>(this)},
        {"duplicate", on<&Self::Duplicate>(this)}, {"remove", on<&Self::Remove>(this)},
        {"new", on<&Self::NewZone>(this)},         {"paint", on<&Self::Paint>(this)},
        {"select", on<&Self::SelectZone>(this)},   {"triggers", on<&Self::EditTriggers>(this)},
        {"nextGroup", on<&Self::NextGroup>(this)},
    };
    // Most buttons are needed only for their listener, so they are bound to a reference that lives
    // for one turn of the loop. A name that isn't found in the scene leaves it empty and is
    // skipped.
    for (const auto& [name, listener] : buttons) {
        Ref<Button> button;
        bind(name, button);
        if (button) button->CLICK.Add(listener);
    }
    _fog->VALUE_CHANGED.Add(on<&Self::PreviewFog>(this));
}

void Editor::OnStart() {
    _locations->SetOptions(LocationDirector::Locations());
    _warehouse->Initialize(_director);
    // Connected after Initialize, so that filling the warehouse can't call TakeNew.
    _warehouse->CHANGED.Add(on<&Editor::TakeNew>(this));
    SetState(EditorState::Navigate);
    Tell("Choose a location and load it");
}

void Editor::OnUpdate() {
    const Input& input = Engine::Input();
    // Cancelling empties _item, which is why each shortcut below tests it again instead of once
    // for all three.
    if (_item && input.WentDown(Key::Escape)) CancelEdit();
    const bool isHeld = input.IsHeld(Key::Control) || input.IsHeld(Key::Command);
    if (_item && isHeld && input.WentDown(Key::D)) Duplicate();
    if (_item && isHeld && input.WentDown(Key::X)) Remove();
}

// --- files ---

void Editor::OnLoadClick() {
    // std::exchange sets the flag and returns its old value. With unsaved changes the first click
    // warns and stops, and the next one finds the flag set and goes on to load. Without changes
    // the flag isn't touched.
    if (_isChanged && !std::exchange(_isWarned, true))
        return Tell("There are changes that are not saved. Load again to drop them");
    Load(_locations->Caption());
}

void Editor::Load(const std::string& name) {
    // The item in hand belongs to the view that the director is about to destroy, so it has to be
    // put down first.
    CancelEdit();
    // Left empty if the load fails, which makes SetState and the zone buttons stop before they use
    // zones that aren't there.
    _zones.reset();
    _isChanged = _isWarned = false;
    if (!_director.Load(name)) return Tell("There is no " + name);
    _zones.emplace(_director);
    _scenarioPoints.emplace(_director);
    // The input component is added to the new view by each load, so the listeners have to be added
    // each time as well.
    _director.Input().Click.Add(on<&Editor::OnClick>(this));
    _director.Input().PositionChange.Add(on<&Editor::OnPositionChange>(this));
    _director.Input().Drag.Add(on<&Editor::OnPaint>(this));
    SetState(EditorState::Navigate);
    Tell(name);
}

void Editor::OnSaveClick() {
    // A thing that is lifted still counts among the director's items, so without this a
    // half-finished move would be saved. Cancelling puts it back where it was taken.
    CancelEdit();
    const bool isSaved = _director.Save();
    // After a failed save the mark stays, and the next load still warns.
    if (isSaved) _isChanged = false;
    Tell(isSaved ? "Saved. The next start of the game shows it"
                 : "Not saved: there is nothing to save, or it fails");
}

void Editor::ShowInfo() {
    if (!_director.IsLoaded()) return _info->SetText("");
    _info->SetText(Format("Zones {0}   Path cells {1}   Debris {2}   Treasures {3}", _director.Zones().size(),
                          _director.PathCellsCount(), _director.CountContaining("Debris"),
                          _director.CountContaining("Treasure")));
}

void Editor::SetState(EditorState state) {
    // Must run before _state changes: it colours the returned item by the old tool, and the new
    // tool has to start with an empty hand.
    CancelEdit();
    _state = state;
    // The button of the current tool is switched off, which also shows which tool is active.
    _navigate->SetInteractable(state != EditorState::Navigate);
    _edit->SetInteractable(state != EditorState::Edit);
    _spawn->SetInteractable(state != EditorState::Spawn);
    _zonesButton->SetInteractable(state != EditorState::Zones);
    _warehouse->Object().SetActive(state == EditorState::Spawn);
    _zonesPanel->SetActive(state == EditorState::Zones);
    ShowInfo();
    // Before the first load only the buttons and panels can be set; the rest needs a location.
    if (!_zones) return;
    _zones->SetShown(state == EditorState::Zones);
    _scenarioPoints->SetShown(state == EditorState::Edit || state == EditorState::Spawn);
    _fog->SetOnSilently(false);
    // Comes last because it reads the new _state. It also colours the items again, so the quest
    // colour appears on entering Edit and goes on leaving it.
    SetZonesState(LocationZonesState::Select);
}

// --- one thing in hand ---

void Editor::OnClick(Vec2Int cell, LocationItem* item) {
    if (_state == EditorState::Zones) {
        if (_zonesState == LocationZonesState::Paint) {
            // Counts down, so single clicks get -1, -2, -3 and no two share a number, while a drag
            // brings its own number through OnPaint.
            _zones->Edit(--_clicks, cell);  // a stroke of its own
            _isChanged = true;
        } else if (_zonesState == LocationZonesState::Select) {
            // A zone that has been hit can be painted at once, without another button.
            if (_zones->TrySelect(cell)) Paint();
        } else if (item && !item->IsCharacter) {
            // Triggers are kept by item id. Characters are placed with an empty id, so they are
            // left out.
            _zones->ToggleTrigger(_group, item->Id);
            _isChanged = true;
            ShowTriggers();
        }
    } else if (_item) {
        Move(cell);
        // The apply button holds the result of the last check. A new thing is set down by the
        // click itself if its cells are free, whereas one that stood already waits for the button.
        if (_isNew && _apply->IsInteractable()) ApplyEdit();
    } else if (_state == EditorState::Edit && item) {
        Take(*item);
    }
}

void Editor::OnPositionChange(Vec2Int cell) {
    if (_state != EditorState::Spawn) return;
    // After a new thing was set down the hand is empty, so the next move of the pointer brings
    // another of the same kind. TakeNew may find nothing to spawn, hence the second test.
    if (!_item) TakeNew();
    if (_item) Move(cell);
}

void Editor::Take(LocationItem& item) {
    _item = &item;
    _isNew = false;
    // CancelEdit restores the item from this copy, so it must be made before the first move or
    // turn.
    _start = item.Record;
    // Frees the cells under the item while its position is still the old one; after a move Lift
    // would look at the wrong cells.
    _director.Lift(item);
    _editPanel->SetActive(true);
    Validate();
}

void Editor::TakeNew() {
    // A new thing not yet set down is thrown away when the selection changes. One that stood
    // already isn't put back here: SetState has done that before the warehouse is shown.
    if (_item && _isNew) _director.Remove(*_item);
    _item = nullptr;
    if (!_director.IsLoaded() || _warehouse->Selected().Type.empty()) return _editPanel->SetActive(false);
    _item = _director.Spawn(_warehouse->Selected());
    if (!_item) return;
    _isNew = true;
    // Half transparent until ApplyEdit or its removal, to tell it from what really stands there.
    _item->SetColor({1, 1, 1, 0.5f});
    _editPanel->SetActive(true);
    Validate();
}

void Editor::Move(Vec2Int cell) {
    _item->SetPosition(cell);
    Validate();
}

void Editor::Validate() {
    // Edit colours the cells under the item and tells whether they are free. The button then keeps
    // that answer for OnClick.
    _apply->SetInteractable(_director.Edit(*_item));
}

void Editor::ApplyEdit() {
    if (!_item) return;
    _item->SetColor(ColorOf(*_item));
    LocationItem& item = *_item;
    // The hand is emptied before Apply, which raises ITEMS_CHANGED, so a listener that comes back
    // to the editor finds nothing held.
    _item = nullptr;
    _isChanged = true;
    _editPanel->SetActive(false);
    _director.Apply(item);
    ShowInfo();
}

// Does no harm with an empty hand, so SetState, Load and saving call it without a test. A new
// thing is destroyed; one that stood already gets back its record.
void Editor::CancelEdit() {
    _editPanel->SetActive(false);
    if (!_item) return;
    LocationItem& item = *_item;
    _item = nullptr;
    if (_isNew) return _director.Remove(item);
    // The record comes first, then Show, which puts the object where the record says, and last
    // Apply, which occupies the cells there. _isChanged isn't touched, since nothing differs from
    // before.
    item.Record = _start;
    item.Show();
    item.SetColor(ColorOf(item));
    _director.Apply(item);
}

// Who edits sees what the quests need.
Color Editor::ColorOf(const LocationItem& item) const {
    constexpr Color InQuest{1, 0.92f, 0.016f};
    return _state == EditorState::Edit && _director.IsInQuest(item) ? InQuest : Color();
}

void Editor::Rotate() {
    if (!_item || _item->IsCharacter) return;
    _item->Record.Flip = !_item->Record.Flip;
    _item->Show();
    // A turn can change which cells are covered, so they are checked again.
    Validate();
}

void Editor::Underground() {
    if (!_item || _item->IsCharacter) return;
    _item->Record.IsUnderground = !_item->Record.IsUnderground;
    _item->Show();
    ApplyEdit();
}

// Of a new thing there will be more anyway.
void Editor::Duplicate() {
    if (!_item || _item->IsCharacter || _isNew) return;
    // Taken from _start and not from the item, so a move or turn made in hand isn't copied. The
    // original goes back to its place in SetState, and only then is its record selected for new
    // ones.
    const MapObjectItemDataOriginal record = _start;
    SetState(EditorState::Spawn);
    _warehouse->Select(record);
}

void Editor::Remove() {
    if (!_item || _item->IsCharacter) return;
    _director.Remove(*_item);
    _item = nullptr;
    _isChanged = true;
    _editPanel->SetActive(false);
    ShowInfo();
}

// --- zones ---

void Editor::SetZonesState(LocationZonesState state) {
    _zonesState = state;
    _paint->SetInteractable(state != LocationZonesState::Paint);
    _select->SetInteractable(state != LocationZonesState::Select);
    _triggers->SetInteractable(state != LocationZonesState::Triggers);
    // _zonesState is remembered even without a location; what follows needs the director's view
    // and zones.
    if (!_director.IsLoaded()) return;
    // The input paints only while both the tool and its mode ask for it; otherwise the pointer
    // keeps its other uses.
    _director.Input().Paints = _state == EditorState::Zones && state == LocationZonesState::Paint;
    // What stands there would hide the cells.
    _director.View().IsoWorld().SetActive(_state != EditorState::Zones ||
                                          state == LocationZonesState::Triggers);
    _group = 0;
    ShowTriggers();
}

void Editor::OnPaint(int actionId, Vec2Int cell) {
    // The cells of one drag arrive one by one with the same number, which lets the zones treat
    // them as one stroke.
    _zones->Edit(actionId, cell);
    _isChanged = true;
}

void Editor::NewZone() {
    if (!_zones) return;
    _zones->New();
    Paint();
}

void Editor::NextGroup() {
    if (!_zones) return;
    const size_t count = _zones->Triggers().size();
    // One step past the last group is allowed, so that a new group can be started there, unless
    // MaxGroups is reached. With two groups and room for more, the index goes 0, 1, 2 and back to
    // 0.
    _group = (_group + 1) % std::min(count + 1, size_t(LocationZones::MaxGroups));
    ShowTriggers();
}

// Sets the colours from scratch: first the usual one for every item, then the group colours over
// it if the triggers are shown. An item in two groups ends with the colour of the later one, and
// ids that the director doesn't know are passed over.
void Editor::ShowTriggers() {
    const bool isShown = _state == EditorState::Zones && _zonesState == LocationZonesState::Triggers;
    for (const LocationItem* item : _director.Items())
        item->SetColor(ColorOf(*item));
    const auto groups = _zones->Triggers();
    for (size_t group = 0; isShown && group < groups.size(); ++group)
        for (const Guid& id : groups[group])
            if (const LocationItem* item = _director.TryGet(id))
                item->SetColor(LocationZones::ColorOfGroup(group));
    // _group may point one past the last group, which then counts as having 0 things. The label
    // counts groups from 1.
    const size_t things = _group < groups.size() ? groups[_group].size() : 0;
    _zoneLabel->SetText(isShown ? Format("Zone {0}, group {1}: {2}", _zones->ZoneId(), _group + 1, things)
                                : Format("Zone {0}", _zones->ZoneId()));
}

}  // namespace editor
