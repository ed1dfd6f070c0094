#pragma once

#include "editor/ui/Mediator.h"

namespace editor {

class SettingsWindowView : public WindowView {
public:
    Ref<Button> Load, Save, LocationInfo;

    void Bind(Binder& bind) override;
};

// Saves the location, and leads to the windows that load another one and count what is on this one.
class SettingsWindowMediator : public WindowMediator<SettingsWindowView> {
protected:
    void OnMediate() override;

private:
    void OnLoad();
    void OnSave();
    void OnLocationInfo();
};

}  // namespace editor
