/*
 * Wires the three buttons of the settings to their actions. Loading and saving first ask the
 * director whether work could be lost; if so, the action goes to the confirmation window as a
 * callback instead of running at once.
 */
#include "editor/windows/SettingsWindow.h"

#include "editor/context/ManagersHub.h"
#include "editor/context/UILayerManager.h"
#include "editor/location/LocationManager.h"
#include "editor/windows/ConfirmationWindow.h"
#include "editor/windows/WindowsManager.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<SettingsWindowView> components;

void SettingsWindowView::Bind(Binder& bind) {
    WindowView::Bind(bind);
    bind("load", Load)("save", Save)("locationInfo", LocationInfo);
}

void SettingsWindowMediator::OnMediate() {
    Subscribe(View().Load->CLICK, on<&SettingsWindowMediator::OnLoad>(this));
    Subscribe(View().Save->CLICK, on<&SettingsWindowMediator::OnSave>(this));
    Subscribe(View().LocationInfo->CLICK, on<&SettingsWindowMediator::OnLocationInfo>(this));
}

void SettingsWindowMediator::OnLoad() {
    // Captures the hub and not this mediator, so it works the same at once or later from the
    // confirmation.
    const auto load = [&hub = Hub()] { hub.Window().ForceOpen(EditorWindowName::LoadLocation); };
    if (!Hub().Location().Director().HasChanges()) return load();
    // Open keeps the settings on the stack under the question, so they come back if it is closed.
    Hub().Window().Open(
        EditorWindowName::Confirmation,
        std::make_shared<ConfirmationWindowData>(
            "There are changes that are not saved. Load another location and drop them?", load));
}

void SettingsWindowMediator::OnSave() {
    const auto save = [&hub = Hub()] {
        if (hub.Location().Director().Save())
            hub.UILayer().Tell("Saved. The next start of the game shows it");
    };
    if (Hub().Location().Director().Clash()) {
        // ForceOpen drops the settings here, just as the direct way below closes them after
        // saving.
        return Hub().Window().ForceOpen(
            EditorWindowName::Confirmation,
            std::make_shared<ConfirmationWindowData>(
                "Somebody else has changed the same things since they were loaded. Replace that by yours?",
                save));
    }
    save();
    Close();
}

void SettingsWindowMediator::OnLocationInfo() {
    Hub().Window().ForceOpen(EditorWindowName::LocationInfo);
}

}  // namespace editor
