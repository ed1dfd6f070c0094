/*
 * Connects the panel's button, which the template names "settings", to the settings window. The
 * view binds the button, and the mediator subscribes to its click and asks the window manager to
 * open.
 */
#include "editor/hud/LocationSettingsHud.h"

#include "editor/context/ManagersHub.h"
#include "editor/windows/WindowsManager.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<LocationSettingsHudView> components;

void LocationSettingsHudView::Bind(Binder& bind) {
    bind("settings", Settings);
}

void LocationSettingsHudMediator::OnMediate() {
    Subscribe(View().Settings->CLICK, on<&LocationSettingsHudMediator::OnSettingsClick>(this));
}

void LocationSettingsHudMediator::OnSettingsClick() {
    Hub().Window().ForceOpen(EditorWindowName::Settings);
}

}  // namespace editor
