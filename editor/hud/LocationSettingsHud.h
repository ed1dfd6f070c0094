#pragma once

#include "editor/ui/Mediator.h"

namespace editor {

class LocationSettingsHudView : public HudView {
public:
    Ref<Button> Settings;

    void Bind(Binder& bind) override;
};

// Opens the window with load and save.
class LocationSettingsHudMediator : public HudMediator<LocationSettingsHudView> {
protected:
    void OnMediate() override;

private:
    void OnSettingsClick();
};

}  // namespace editor
