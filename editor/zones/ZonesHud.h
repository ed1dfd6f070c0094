#pragma once

#include "editor/ui/Mediator.h"
#include "editor/zones/LocationZones.h"
#include "engine/ui/Label.h"

namespace editor {

class ZonesHudView : public HudView {
public:
    Ref<Button> Navigate, New, Select, Triggers;
    Ref<Label> ActiveZoneId;

    void Bind(Binder& bind) override;
    void Deactivate(LocationZonesState state);
};

// The zone tools: what the pointer does, and which zone it does that to.
class ZonesHudMediator : public HudMediator<ZonesHudView> {
protected:
    void OnMediate() override;
    void OnShow() override;

private:
    void OnNavigate() { SetState(LocationZonesState::Navigate); }
    void OnNew();
    void OnSelect() { SetState(LocationZonesState::Select); }
    void OnTriggers() { SetState(LocationZonesState::Triggers); }
    void SetState(LocationZonesState state);
    void OnZoneIdChange(int id);
    void OnStateChange(LocationZonesState state) { View().Deactivate(state); }
};

}  // namespace editor
