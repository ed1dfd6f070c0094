/*
 * Connects an item with the editor and works out anew, at each change of the editor's or the
 * zones' state, whether it is active, clickable and marked. Initialize adds the click input and
 * announces the item to LocationInput. Register comes later and enters it among the location's
 * items, so a preview can be seen without counting.
 */
#include "editor/location/LocationItemMediator.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LocationInput.h"
#include "editor/location/LocationManager.h"
#include "engine/world/Collider.h"

namespace editor {

void LocationItemMediator::Initialize(LocationInput& input, ManagersHub& hub) {
    _hub = &hub;
    _item = Object().Get<LocationItem>();
    _itemInput = &Object().Add<LocationItemInput>();
    // People have no collider, since nobody can tap them in the game. The editor's clicks need one.
    if (!Object().GetInChildren<Collider>(true))
        Object().AddChild("Touch").Add<Collider>().SetPoints(
            {{-0.35f, 0}, {0.35f, 0}, {0.35f, 1.2f}, {-0.35f, 1.2f}});
    _item->Destroyed.Add(on<&LocationItemMediator::Dispose>(this));
    _subscriptions.Add(hub.State().Change, on<&LocationItemMediator::OnStateChange>(this));
    // A location has to be loaded by now, since Zones() is null without one.
    _subscriptions.Add(hub.Location().Zones()->State().Change,
                       on<&LocationItemMediator::OnZonesStateChange>(this));
    // Apply sets the colour, so it runs before the item is registered. Afterwards it would wipe
    // out the half transparent look that SpawnShadow gives.
    Apply();
    input.Register(*_itemInput);
}

void LocationItemMediator::Register() {
    if (_item->ItemId != Guid()) return;
    _item->InitializeEditor();
    _hub->Location().Items().Register(*_item);
}

void LocationItemMediator::Dispose() {
    _subscriptions.Clear();
    // A preview that was never placed has no id and isn't among the items.
    if (_item->ItemId != Guid()) _hub->Location().Items().Unregister(*_item);
}

void LocationItemMediator::Apply() {
    const EditorState state = _hub->State().Current();
    const LocationZonesState zones = _hub->Location().Zones()->State().Current();
    const bool isPainting = state == EditorState::Zones &&
                            (zones == LocationZonesState::Edit || zones == LocationZonesState::Select);
    Object().SetActive(!isPainting);  // it would hide the cells
    // In Spawn the preview lies under the pointer and would otherwise take the click that is to
    // place it.
    _itemInput->IsLocked = state == EditorState::Spawn || state == EditorState::Lock ||
                           (state == EditorState::Zones && zones == LocationZonesState::Navigate);
    // In the state Edit, things that quests need are marked.
    constexpr Color InQuest{1, 235 / 255.f, 4 / 255.f};
    // Null for a character, which is therefore never marked.
    const auto* object = dynamic_cast<LocationObject*>(_item.Get());
    const bool isMarked =
        object && state == EditorState::Edit && _hub->Location().QuestItems().Contains(object->Id);
    _item->SetColor(isMarked ? InQuest : Color());
}

}  // namespace editor
