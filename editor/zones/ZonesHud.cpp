#include "editor/zones/ZonesHud.h"

#include "editor/context/ManagersHub.h"
#include "editor/location/LocationManager.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<ZonesHudView> components;

void ZonesHudView::Bind(Binder& bind) {
    bind("navigate", Navigate)("new", New)("select", Select)("triggers", Triggers)("zoneId", ActiveZoneId);
}

void ZonesHudView::Deactivate(LocationZonesState state) {
    Navigate->SetInteractable(state != LocationZonesState::Navigate);
    New->SetInteractable(state != LocationZonesState::New);
    Select->SetInteractable(state != LocationZonesState::Select);
    Triggers->SetInteractable(state != LocationZonesState::Triggers);
}

void ZonesHudMediator::OnMediate() {
    using This = ZonesHudMediator;
    Subscribe(View().Navigate->CLICK, on<&This::OnNavigate>(this));
    Subscribe(View().New->CLICK, on<&This::OnNew>(this));
    Subscribe(View().Select->CLICK, on<&This::OnSelect>(this));
    Subscribe(View().Triggers->CLICK, on<&This::OnTriggers>(this));
}

void ZonesHudMediator::OnShow() {
    LocationZones& zones = *Hub().Location().Zones();
    SubscribeWhileShown(zones.ZoneIdChange, on<&ZonesHudMediator::OnZoneIdChange>(this));
    SubscribeWhileShown(zones.State().Change, on<&ZonesHudMediator::OnStateChange>(this));
    OnZoneIdChange(zones.ZoneId());
    OnStateChange(zones.State().Current());
}

void ZonesHudMediator::SetState(LocationZonesState state) {
    Hub().Location().Zones()->State().SetCurrent(state);
}

void ZonesHudMediator::OnNew() {
    SetState(LocationZonesState::New);
    Hub().Location().Zones()->New();
    SetState(LocationZonesState::Edit);
}

void ZonesHudMediator::OnZoneIdChange(int id) {
    View().ActiveZoneId->SetText(Format("Zone {0}", id));
}

}  // namespace editor
