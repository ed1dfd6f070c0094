#pragma once

#include <memory>

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"
#include "editor/location/LocationItemEditHandler.h"
#include "editor/location/LocationTilemapInput.h"

namespace editor {

class LocationItemInput;

// The preview of what is chosen in the warehouse: it follows the pointer over the map.
class SpawnShadow : public Tracked {
public:
    SpawnShadow(LocationTilemapInput& input, LocationValidator& validator, ManagersHub& hub)
        : _locationInput(input), _validator(validator), _hub(hub) {}

    Event<LocationItem&> Placed;

    void Initialize();
    void RegisterItem(LocationItem& item);
    void Dispose();

private:
    void TrySpawn(Vec2Int cell);
    void Place(Vec2Int cell);
    void Move(Vec2Int cell);
    void Clear();
    void OnDismiss();

    LocationTilemapInput& _locationInput;
    LocationValidator& _validator;
    ManagersHub& _hub;
    Ref<LocationItem> _item;
    Subscriptions _subscriptions;
};

// What a click on an item means in a state of the editor. In most it means nothing.
class InputState : public Tracked {
public:
    virtual void Initialize() {}
    virtual void Register(LocationItem&) {}
    virtual void Click(LocationItem&) {}
    virtual void Dispose() {}
};

// All input of a loaded location.
class LocationInput : public ManagersInjector {
public:
    LocationInput(LocationTilemapInput& tilemap, LocationValidator& validator, ManagersHub& hub);
    ~LocationInput() override;

    LocationTilemapInput& Tilemap() const { return _tilemap; }
    Event<LocationItem&> ItemClick;

    void Register(LocationItemInput& item);
    // Opens the edit window for the item, and returns to the state afterwards.
    void Edit(std::unique_ptr<LocationItemEditHandler> handler, EditorState returnState);

private:
    void OnStateChange(EditorState state);
    void OnClick(LocationItem& item);

    LocationTilemapInput& _tilemap;
    std::unique_ptr<InputState> _empty, _edit, _spawn;
    InputState* _activeState;
    std::unique_ptr<EditItemProcess> _process;  // the last one
    Subscriptions _subscriptions;
};

}  // namespace editor
