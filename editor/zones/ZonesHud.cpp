/*
 * Joins the buttons, labels and fog toggle of the zone tools to the zones of the current location.
 * A click on a tool only sets the state of those zones; which buttons can be pressed and which
 * hint is shown follow from the change event, so a state set elsewhere shows here too. The
 * mediator makes its triggers handler in OnMediate, fills it in OnShow and empties it in OnHide,
 * so OnMediate has to run first.
 */
#include "editor/zones/ZonesHud.h"

#include "editor/context/ManagersHub.h"
#include "editor/location/LocationManager.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<ZonesHudView> components;

namespace {

// The zone matters only in the Triggers state. The texts are literals, so the view that is
// returned never dangles.
std::string_view HintOf(LocationZonesState state, bool hasZone) {
    switch (state) {
        case LocationZonesState::Edit:
            return "Paint next to the zone. A stroke that begins on it erases. The right button moves the "
                   "map";
        case LocationZonesState::Select:
            return "Click a zone on the map";
        case LocationZonesState::Triggers:
            return hasZone ? "The zone opens when all things of one group are gone"
                           : "Select the zone first whose triggers you want to see";
        default:
            return "Make a new zone, or select one to change it";
    }
}

}  // namespace

void ZonesHudView::Bind(Binder& bind) {
    bind("navigate", Navigate)("new", New)("select", Select)("triggers", Triggers)("fog", Fog);
    bind("zoneId", ActiveZoneId)("hint", Hint)("triggersView", TriggersView);
}

// The button of the current state is the one that can't be pressed. Edit has no button here, so in
// that state all four can be.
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
    Subscribe(View().Fog->VALUE_CHANGED, on<&This::OnFog>(this));
    _triggers = std::make_unique<ZoneTriggersGroupsHandler>(*View().TriggersView, Hub());
}

void ZonesHudMediator::OnShow() {
    LocationZones& zones = *Hub().Location().Zones();
    SubscribeWhileShown(zones.ZoneIdChange(), on<&ZonesHudMediator::OnZoneIdChange>(this));
    SubscribeWhileShown(zones.State().Change, on<&ZonesHudMediator::OnStateChange>(this));
    _triggers->Initialize();
    // The two handlers are called by hand with the current values, so that the texts and buttons
    // are right before anything changes.
    OnZoneIdChange(zones.ZoneId());
    OnStateChange(zones.State().Current());
    // Set silently, as OnFog listens to this toggle and would hand the value straight back to the
    // zones.
    View().Fog->SetOnSilently(zones.IsFogShown());
}

void ZonesHudMediator::OnHide() {
    _triggers->Dispose();
}

void ZonesHudMediator::SetState(LocationZonesState state) {
    Hub().Location().Zones()->State().SetCurrent(state);
}

void ZonesHudMediator::OnFog(bool shown) {
    LocationZones& zones = *Hub().Location().Zones();
    // Zone ids count from 1, so 0 or less means that no zone is active. The toggle is then put
    // back and the zones aren't told. Turning the fog off needs no zone.
    if (shown && zones.ZoneId() <= 0) {
        View().Fog->SetOnSilently(false);
        return Console::Error("Error: zone not exist. Select or create zone");
    }
    zones.PreviewFog(shown);
}

void ZonesHudMediator::OnZoneIdChange(int id) {
    View().ActiveZoneId->SetText(Format("Zone {0}", id));
}

void ZonesHudMediator::OnStateChange(LocationZonesState state) {
    View().Deactivate(state);
    View().Hint->SetText(HintOf(state, Hub().Location().Zones()->ZoneId() > 0));
}

}  // namespace editor
