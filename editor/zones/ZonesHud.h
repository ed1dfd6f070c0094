/*
 * Declares the view that holds the widgets of the zone tools and the mediator that drives them.
 * The mediator sends clicks to the zones of the location, and what the zones report comes back
 * through OnZoneIdChange and OnStateChange to the view.
 */
#pragma once

#include <memory>

#include "editor/ui/Mediator.h"
#include "editor/zones/ZoneTriggersPanel.h"
#include "engine/ui/Toggle.h"

namespace editor {

class ZonesHudView : public HudView {
public:
    Ref<Button> Navigate, New, Select, Triggers;
    Ref<Toggle> Fog;
    Ref<Label> ActiveZoneId, Hint;
    Ref<ZoneTriggersGroupsPanelView> TriggersView;

    void Bind(Binder& bind) override;
    void Deactivate(LocationZonesState state);
};

// The zone tools: what the pointer does, and to which zone.
class ZonesHudMediator : public HudMediator<ZonesHudView> {
protected:
    void OnMediate() override;
    void OnShow() override;
    void OnHide() override;

private:
    // These four change nothing on the screen themselves; that waits for OnStateChange.
    void OnNavigate() { SetState(LocationZonesState::Navigate); }
    void OnNew() { SetState(LocationZonesState::New); }
    void OnSelect() { SetState(LocationZonesState::Select); }
    void OnTriggers() { SetState(LocationZonesState::Triggers); }
    void SetState(LocationZonesState state);
    void OnFog(bool shown);
    void OnZoneIdChange(int id);
    void OnStateChange(LocationZonesState state);

    // Null until OnMediate, as it needs the bound TriggersView.
    std::unique_ptr<ZoneTriggersGroupsHandler> _triggers;
};

}  // namespace editor
