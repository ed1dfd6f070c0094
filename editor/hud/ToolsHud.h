/*
 * Declares the mode buttons and the mediator that asks for an editor state on each click; the
 * state's change, not the click, decides which button is disabled.
 */
#pragma once

#include "editor/ui/Mediator.h"

namespace editor {

class ToolsHudView : public HudView {
public:
    Ref<Button> Navigate, Edit, Spawn, Zones;

    void Bind(Binder& bind) override;
    void Deactivate(EditorState state);
};

// Switches between looking, editing, placing and zones.
class ToolsHudMediator : public HudMediator<ToolsHudView> {
protected:
    void OnMediate() override;
    void OnShow() override;

private:
    void OnNavigate() { Load(EditorState::Navigate); }
    void OnEdit() { Load(EditorState::Edit); }
    void OnSpawn() { Load(EditorState::Spawn); }
    void OnZones() { Load(EditorState::Zones); }
    // Only asks for the state; the buttons follow when OnStateChange is called.
    void Load(EditorState state);
    void OnStateChange(EditorState state) { View().Deactivate(state); }
};

}  // namespace editor
