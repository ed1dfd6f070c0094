/*
 * Turns clicks on the mode buttons into requests for an editor state, and disables the button of
 * the state that is current. A click changes no button directly: it goes through Load to the state
 * manager, whose change event leads back to Deactivate, so a state loaded from elsewhere shows in
 * the same way.
 */
#include "editor/hud/ToolsHud.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<ToolsHudView> components;

void ToolsHudView::Bind(Binder& bind) {
    bind("navigate", Navigate)("edit", Edit)("spawn", Spawn)("zones", Zones);
}

void ToolsHudView::Deactivate(EditorState state) {
    // In a state without a button here, such as Load, all the comparisons are true and each button
    // can be pressed.
    Navigate->SetInteractable(state != EditorState::Navigate);
    Edit->SetInteractable(state != EditorState::Edit);
    Spawn->SetInteractable(state != EditorState::Spawn);
    Zones->SetInteractable(state != EditorState::Zones);
}

void ToolsHudMediator::OnMediate() {
    Subscribe(View().Navigate->CLICK, on<&ToolsHudMediator::OnNavigate>(this));
    Subscribe(View().Edit->CLICK, on<&ToolsHudMediator::OnEdit>(this));
    Subscribe(View().Spawn->CLICK, on<&ToolsHudMediator::OnSpawn>(this));
    Subscribe(View().Zones->CLICK, on<&ToolsHudMediator::OnZones>(this));
}

void ToolsHudMediator::OnShow() {
    SubscribeWhileShown(Hub().State().Change, on<&ToolsHudMediator::OnStateChange>(this));
    // The event tells only of later changes, so the state at showing is applied by hand.
    OnStateChange(Hub().State().Current());
}

void ToolsHudMediator::Load(EditorState state) {
    Hub().State().Load(state);
}

}  // namespace editor
