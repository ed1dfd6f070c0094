#pragma once

#include <memory>

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"
#include "editor/location/LocationItem.h"

namespace editor {

class LocationTilemapInput;
class LocationValidator;

// An item in the designer's hand. A click on the map puts it there, and another one on the same place lets go
// of it.
class LocationItemEditHandler : public ManagersInjector {
public:
    LocationItemEditHandler(LocationItem& item, LocationValidator& validator, LocationTilemapInput& input,
                            ManagersHub& hub);

    Event<bool> ApplyStatusChange;  // whether it may stay where it is

    void Initialize();
    void Dispose() { _subscriptions.Clear(); }
    const LocationItem& Item() const { return *_item; }
    bool IsValid() const { return _isValid; }

    void Apply();
    void Cancel();
    void Rotate();
    void Underground();
    void Remove();
    void Duplicate();  // after it was cancelled

protected:
    virtual void SetEdit();
    virtual void OnCancel();

    Ref<LocationItem> _item;
    LocationValidator& _validator;

private:
    void OnStatusChange(bool valid);
    void OnClick(Vec2Int cell);
    void OnDismiss();
    void RemoveNamesake();

    LocationTilemapInput& _locationInput;
    MapObjectItemDataOriginal _start;
    bool _isValid = true;
    Subscriptions _subscriptions;
};

// An item that is not on the map yet.
class LocationNewItemEditHandler : public LocationItemEditHandler {
public:
    using LocationItemEditHandler::LocationItemEditHandler;

protected:
    void SetEdit() override;
    void OnCancel() override;
};

// An edit from the click that begins it until its window has closed. Everything else rests meanwhile.
class EditItemProcess : public ManagersInjector {
public:
    EditItemProcess(ManagersHub& hub, std::unique_ptr<LocationItemEditHandler> editHandler,
                    EditorState returnState);
    void Run();

private:
    void OnComplete();

    EditorState _returnState;
    std::unique_ptr<LocationItemEditHandler> _editHandler;
    Subscriptions _subscriptions;
};

}  // namespace editor
