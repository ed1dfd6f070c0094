/*
 * Polls F1 in OnUpdate and toggles the cheats window, provided that the managers exist and the
 * game is in the Renovation state.
 */
#include "devtools/cheats/CheatsKey.h"

#include "core/device/Defines.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "ui/WindowsManager.h"

namespace game {

static const Components<CheatsKey> components;

void CheatsKey::OnUpdate() {
    if (Defines::PRODUCTION || !Engine::Input().WentDown(Key::F1)) return;
    const ManagersContexts* managers = Context::Managers();
    if (!managers || managers->GameStateManager->Current() != GameState::Renovation) return;
    WindowsManager& windows = *managers->WindowsManager;
    // Just the current window is compared, so while another one is current, F1 asks for the cheats
    // to open instead of closing that one.
    if (windows.CurrentType() == WindowType::UI_Window_CheatsPanel) {
        windows.Close();
    } else {
        windows.Open(WindowType::UI_Window_CheatsPanel);
    }
}

}  // namespace game
