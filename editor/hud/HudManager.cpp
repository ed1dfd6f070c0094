/*
 * Swaps the panels whenever the state changes, and hides them while a window is open. The provider
 * makes a panel when it is first needed and keeps it, so later changes just show and hide the same
 * objects.
 */
#include "editor/hud/HudManager.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/context/ResourceManager.h"
#include "editor/context/UILayerManager.h"
#include "editor/hud/LocationSettingsHud.h"
#include "editor/hud/LocationWarehouseHud.h"
#include "editor/hud/ToolsHud.h"
#include "editor/windows/WindowsManager.h"
#include "editor/zones/ZonesHud.h"

namespace editor {
namespace {

std::vector<EditorHudName> PanelsOf(EditorState state) {
    using enum EditorHudName;
    switch (state) {
        case EditorState::Navigate:
        case EditorState::Edit:
            return {Settings, Tools};
        case EditorState::Spawn:
            return {Settings, Tools, Warehouse};
        case EditorState::Zones:
            return {Settings, Tools, Zones};
        // Initialize, Load and Lock show no panels.
        default:
            return {};
    }
}

}  // namespace

HudProvider::HudProvider() {
    _map.Map<LocationWarehouseHudMediator>(EditorHudName::Warehouse);
    _map.Map<LocationSettingsHudMediator>(EditorHudName::Settings);
    _map.Map<ToolsHudMediator>(EditorHudName::Tools);
    _map.Map<ZonesHudMediator>(EditorHudName::Zones);
}

BaseHudMediator* HudProvider::TryGet(EditorHudName name) {
    // The reference points into the map, so filling it below stores the panel. After a failure it
    // stays null, and the next call tries again.
    std::unique_ptr<BaseHudMediator>& cached = _cache[name];
    if (cached) return cached.get();
    SceneObject* object = Hub().Resource().HUD().GetInstance(NameOf(name), Hub().UILayer().Get(UILayer::HUD));
    if (object) cached = _map.Get(name, *object, Hub());
    if (!cached) Console::Error(Format("Hud {0} not exist", NameOf(name)));
    return cached.get();
}

void HudManager::OnInitialize() {
    // The provider is no manager, so the hub's own passes don't reach it.
    _provider.Inject(Hub());
    Subscribe(Hub().Window().Opened, on<&HudManager::OnOpened>(this));
    // State changes that came while a window was open showed nothing; this catches up with the
    // current state.
    Subscribe(Hub().Window().ClosedAll, on<&HudManager::ShowCurrent>(this));
    Subscribe(Hub().State().Change, on<&HudManager::Show>(this));
}

void HudManager::Show(EditorState state) {
    // Hides before the window check, so that panels of the former state go in either case.
    Hide();
    if (Hub().Window().IsAnyOpened()) return;
    for (const EditorHudName name : PanelsOf(state)) {
        BaseHudMediator* panel = _provider.TryGet(name);
        if (!panel) continue;
        panel->Show();
        _actives.push_back(panel);
    }
}

void HudManager::ShowCurrent() {
    Show(Hub().State().Current());
}

void HudManager::Hide() {
    // The list is emptied before the first panel hides, so a Hide called from within finds nothing
    // left to do.
    for (BaseHudMediator* panel : std::exchange(_actives, {}))
        panel->Hide();
}

}  // namespace editor
