/*
 * Carries one edit of an item from its start to its end. EditItemProcess locks the editor, opens
 * the edit window with the handler, and loads the return state once the windows have closed.
 * Meanwhile the handler moves or turns the item and reports this to the validator, whose answer
 * decides whether a click may apply the place. Applying, cancelling or removing has to be done
 * before the windows close, since closing ends the process.
 */
#include "editor/location/LocationItemEditHandler.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/context/UILayerManager.h"
#include "editor/location/LocationInput.h"
#include "editor/location/LocationItemMediator.h"
#include "editor/location/LocationManager.h"
#include "editor/location/LocationValidator.h"
#include "editor/windows/EditMapObjectWindow.h"
#include "editor/windows/WindowsManager.h"

namespace editor {

// _start keeps the record as it was before the edit, for Cancel and Duplicate.
LocationItemEditHandler::LocationItemEditHandler(LocationItem& item, LocationValidator& validator,
                                                 LocationTilemapInput& input, ManagersHub& hub)
    : _item(&item), _validator(validator), _locationInput(input), _start(item.Record) {
    Inject(hub);
}

void LocationItemEditHandler::Initialize() {
    // Subscribed before SetEdit, so that a status raised during that call isn't missed.
    _subscriptions.Add(_validator.ApplyStatusChange, on<&LocationItemEditHandler::OnStatusChange>(this));
    _subscriptions.Add(_locationInput.Click, on<&LocationItemEditHandler::OnClick>(this));
    _subscriptions.Add(_locationInput.Dismiss, on<&LocationItemEditHandler::OnDismiss>(this));
    _item->SetRaised(true);
    SetEdit();
}

void LocationItemEditHandler::SetEdit() {
    _validator.EditStart(*_item);
}

void LocationItemEditHandler::OnStatusChange(bool valid) {
    _isValid = valid;
    ApplyStatusChange.Invoke(valid);
}

void LocationItemEditHandler::OnClick(Vec2Int cell) {
    // On an invalid place a second click doesn't apply: it falls through, and the same cell is
    // checked again.
    if (cell == _item->Cell() && _isValid) {
        Apply();
        return Hub().Window().CloseAll();
    }
    _item->MoveTo(cell);
    _validator.Edit(*_item);
}

void LocationItemEditHandler::OnDismiss() {
    Cancel();
    Hub().Window().CloseAll();
}

// A person can be on a location only once: whoever is placed again leaves the old place.
void LocationItemEditHandler::RemoveNamesake() {
    if (_item->ItemType() != LocationItemType::Character) return;
    for (LocationCharacter* other : Hub().Location().Director().Location()->GetItems<LocationCharacter>()) {
        if (other == _item.Get() || other->Type() != _item->Type()) continue;
        _validator.Remove(*other);
        other->Object().Destroy();
        Hub().UILayer().Tell(_item->Type() + " was here already, and has moved");
    }
}

void LocationItemEditHandler::Apply() {
    RemoveNamesake();
    _item->SetRaised(false);
    _validator.Apply(*_item);
    // Only a new item gets its id here. For one that is on the map already this does nothing.
    _item->Object().Get<LocationItemMediator>()->Register();
}

void LocationItemEditHandler::Cancel() {
    // The item may be gone by now, for example after Remove or an earlier Cancel of a new item.
    if (!_item) return;
    _item->SetPosition(_start.Position);
    // Rotate only toggles, so it is called just when the number of turns was odd.
    if (_item->Flip() != _start.Flip) _item->Rotate();
    OnCancel();
}

void LocationItemEditHandler::OnCancel() {
    _item->SetRaised(false);
    _validator.Apply(*_item);
}

void LocationItemEditHandler::Rotate() {
    _item->Rotate();
    _validator.Edit(*_item);
}

void LocationItemEditHandler::Underground() {
    _item->ChangeUnderground();
    Apply();
}

void LocationItemEditHandler::Remove() {
    // The validator needs the item itself, so this comes before it is destroyed.
    _validator.Remove(*_item);
    _item->Object().Destroy();
    Hub().Window().CloseAll();
}

void LocationItemEditHandler::Duplicate() {
    Hub().Location().Spawner().SetSelected(_start);
    Hub().State().Load(EditorState::Spawn);
}

// --- new ones ---

void LocationNewItemEditHandler::SetEdit() {
    // SpawnShadow has reported this item to the validator since it was made, so the edit goes on
    // and isn't started anew.
    _validator.Edit(*_item);
}

void LocationNewItemEditHandler::OnCancel() {
    // A new item has no old place to go back to, so cancelling destroys it.
    _item->Object().Destroy();
    _validator.CancelCreate();
}

// --- the process ---

EditItemProcess::EditItemProcess(ManagersHub& hub, std::unique_ptr<LocationItemEditHandler> editHandler,
                                 EditorState returnState)
    : _returnState(returnState), _editHandler(std::move(editHandler)) {
    Inject(hub);
}

void EditItemProcess::Run() {
    _subscriptions.Add(Hub().Window().ClosedAll, on<&EditItemProcess::OnComplete>(this));
    // Lock makes the items let clicks through to the map, and makes SpawnShadow leave a placed
    // item alone.
    Hub().State().Load(EditorState::Lock);
    Hub().Window().ForceOpen(EditorWindowName::EditMapObject,
                             std::make_shared<EditMapObjectWindowData>(*_editHandler));
}

void EditItemProcess::OnComplete() {
    _subscriptions.Clear();
    // The handler stops listening before the next state loads. Otherwise, back in Spawn, one click
    // would reach both it and the new preview.
    _editHandler->Dispose();
    Hub().State().Load(_returnState);
}

}  // namespace editor
