/*
 * Sends pointer events and item clicks of the loaded location to one active InputState, picked by
 * the state of the editor. In Edit, a click on an item starts an EditItemProcess. In Spawn, a
 * SpawnShadow follows the pointer, and a click on the map places it and starts such a process too.
 * The process loads Lock, under which the empty state ignores clicks, and at its end loads the
 * state it was given.
 */
#include "editor/location/LocationInput.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LocationItemMediator.h"
#include "editor/location/LocationManager.h"
#include "editor/location/LocationValidator.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"

namespace editor {

// --- the shadow ---

void SpawnShadow::Initialize() {
    _subscriptions.Add(_locationInput.PointerEnter, on<&SpawnShadow::TrySpawn>(this));
    _subscriptions.Add(_locationInput.PointerExit, on<&SpawnShadow::Clear>(this));
    _subscriptions.Add(_locationInput.Click, on<&SpawnShadow::Place>(this));
    _subscriptions.Add(_locationInput.PositionChange, on<&SpawnShadow::Move>(this));
    _subscriptions.Add(_locationInput.Dismiss, on<&SpawnShadow::OnDismiss>(this));
    // The pointer may be over the map already, and then no PointerEnter comes until it has left
    // and returned.
    if (_locationInput.IsOver()) TrySpawn(_locationInput.CellUnderPointer());
}

void SpawnShadow::Dispose() {
    Clear();
    _subscriptions.Clear();
}

void SpawnShadow::TrySpawn(Vec2Int cell) {
    Clear();
    // The request reaches LocationProvider, whose new item comes back through
    // LocationInput::Register to RegisterItem and fills _item. If no item was made, _item stays
    // empty and Move does nothing.
    _hub.Location().Spawner().Spawn(cell);  // the new item registers
    Move(cell);
}

void SpawnShadow::RegisterItem(LocationItem& item) {
    Clear();
    _item = &item;
    _item->ActivateShadow();
    _item->SetRaised(true);
    _validator.Edit(*_item);
}

void SpawnShadow::Move(Vec2Int cell) {
    if (!_item) return;
    _item->MoveTo(cell);
    _validator.Edit(*_item);
}

void SpawnShadow::Place(Vec2Int cell) {
    if (!_item) return;
    Move(cell);
    _item->DeactivateShadow();
    // This comes last: the edit it starts loads Lock, and on that change this shadow is disposed
    // and _item emptied.
    Placed.Invoke(*_item);
}

void SpawnShadow::OnDismiss() {
    Clear();
    _hub.Location().Spawner().SetSelected({});
}

// Removes the preview, unless it has just been placed and is being edited now.
void SpawnShadow::Clear() {
    if (_item && _hub.State().Current() != EditorState::Lock) {
        _item->Object().Destroy();
        _validator.CancelCreate();
    }
    // Under Lock only the reference goes. The item lives on, held by its edit handler.
    _item = nullptr;
}

// --- the states ---

namespace {

class EditInputState : public InputState {
public:
    EditInputState(LocationInput& input, LocationValidator& validator)
        : _input(input), _validator(validator) {}

    void Click(LocationItem& item) override {
        Engine::Input().EndTapSeries();  // a double click takes hold of the item, and doesn't move it yet
        _input.Edit(
            std::make_unique<LocationItemEditHandler>(item, _validator, _input.Tilemap(), _input.Hub()),
            EditorState::Edit);
    }

private:
    LocationInput& _input;
    LocationValidator& _validator;
};

class SpawnInputState : public InputState {
public:
    SpawnInputState(LocationInput& input, LocationValidator& validator)
        : _input(input), _validator(validator), _shadow(input.Tilemap(), validator, input.Hub()) {
        // Added once here and not in Initialize, which runs each time the editor enters Spawn.
        _shadow.Placed.Add(on<&SpawnInputState::OnPlaced>(this));
    }

    void Initialize() override { _shadow.Initialize(); }
    void Register(LocationItem& item) override { _shadow.RegisterItem(item); }
    void Dispose() override { _shadow.Dispose(); }

private:
    void OnPlaced(LocationItem& item) {
        // Returning to Spawn initializes the shadow again, so the next item can be placed right
        // after this one.
        _input.Edit(
            std::make_unique<LocationNewItemEditHandler>(item, _validator, _input.Tilemap(), _input.Hub()),
            EditorState::Spawn);
    }

    LocationInput& _input;
    LocationValidator& _validator;
    SpawnShadow _shadow;
};

}  // namespace

// --- all of it ---

LocationInput::LocationInput(LocationTilemapInput& tilemap, LocationValidator& validator, ManagersHub& hub)
    : _tilemap(tilemap), _empty(std::make_unique<InputState>()), _activeState(_empty.get()) {
    Inject(hub);
    _edit = std::make_unique<EditInputState>(*this, validator);
    _spawn = std::make_unique<SpawnInputState>(*this, validator);
    // Until the first change arrives the empty state is active, so clicks on items do nothing but
    // raise ItemClick.
    _subscriptions.Add(hub.State().Change, on<&LocationInput::OnStateChange>(this));
}

LocationInput::~LocationInput() = default;

void LocationInput::OnStateChange(EditorState state) {
    _activeState->Dispose();
    _activeState = state == EditorState::Edit    ? _edit.get()
                   : state == EditorState::Spawn ? _spawn.get()
                                                 : _empty.get();
    _activeState->Initialize();
}

void LocationInput::Register(LocationItemInput& item) {
    item.Click.Add(on<&LocationInput::OnClick>(this));
    // In Spawn the item becomes the preview. The other states ignore it.
    _activeState->Register(*item.Object().Get<LocationItem>());
}

void LocationInput::OnClick(LocationItem& item) {
    // A handler of ItemClick may destroy the item, and the Ref is empty then.
    const Ref<LocationItem> clicked = &item;
    ItemClick.Invoke(item);
    if (clicked) _activeState->Click(item);
}

void LocationInput::Edit(std::unique_ptr<LocationItemEditHandler> handler, EditorState returnState) {
    // A finished process stays here until the next edit replaces it, so it is never deleted inside
    // its own OnComplete.
    _process = std::make_unique<EditItemProcess>(Hub(), std::move(handler), returnState);
    _process->Run();
}

}  // namespace editor
