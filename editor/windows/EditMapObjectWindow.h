#pragma once

#include "editor/location/LocationItemEditHandler.h"
#include "editor/ui/Mediator.h"
#include "engine/ui/Label.h"

namespace editor {

struct EditMapObjectWindowData : WindowData {
    explicit EditMapObjectWindowData(LocationItemEditHandler& handler) : EditHandler(&handler) {}

    Ref<LocationItemEditHandler> EditHandler;
};

// Control or Command with X is the same as its "remove" button.
class EditMapObjectWindowView : public WindowView {
public:
    Ref<Label> Title;
    Ref<Button> Apply, Remove, Rotate, Cancel, Underground, Duplicate;

    void SetActivity(bool valid) { Apply->SetInteractable(valid); }

    void Bind(Binder& bind) override;
    void OnUpdate() override;
};

// What can be done with the item in the designer's hand. The map beside it can be clicked.
class EditMapObjectWindowMediator : public WindowMediator<EditMapObjectWindowView, EditMapObjectWindowData> {
protected:
    void OnMediate() override;
    void OnShow() override;
    void OnEscapeClick() override { OnCancel(); }

private:
    LocationItemEditHandler& Handler() const { return *Data()->EditHandler; }
    void OnValidate(bool valid);
    void OnApply();
    void OnCancel();
    void OnUnderground();
    void OnRotate() { Handler().Rotate(); }
    void OnRemove() { Handler().Remove(); }
    void OnDuplicate();
};

}  // namespace editor
