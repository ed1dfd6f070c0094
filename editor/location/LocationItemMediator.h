#pragma once

#include "editor/context/EditorNames.h"
#include "editor/location/LocationItem.h"
#include "editor/zones/LocationZones.h"
#include "engine/input/PointerEvent.h"

namespace editor {

class LocationInput;
class ManagersHub;

// Takes the clicks on an item. While it is locked they mean the ground behind.
class LocationItemInput : public Component {
public:
    Event<LocationItem&> Click;
    bool IsLocked = false;

    bool TakesPointer() const override { return !IsLocked; }
    void OnPointerClick(PointerEvent&) override { Click.Invoke(*Object().Get<LocationItem>()); }
};

// Makes an item follow what the editor does: when it is seen, when it can be clicked, and in which colour.
class LocationItemMediator : public Component {
public:
    void Initialize(LocationInput& input, ManagersHub& hub);
    // The item is on the map now: it counts.
    void Register();

private:
    void OnStateChange(EditorState) { Apply(); }
    void OnZonesStateChange(LocationZonesState) { Apply(); }
    void Apply();
    void Dispose();  // with the item

    Ref<LocationItem> _item;
    Ref<LocationItemInput> _itemInput;
    ManagersHub* _hub = nullptr;
    Subscriptions _subscriptions;
};

}  // namespace editor
