/*
 * Fills four labels with figures gathered from the location's zones, director and items. They are
 * read once at each showing, so an open window does not follow later changes.
 */
#include "editor/windows/LocationInfoWindow.h"

#include "editor/context/ManagersHub.h"
#include "editor/location/LocationManager.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<LocationInfoWindowView> components;

void LocationInfoWindowView::Bind(Binder& bind) {
    WindowView::Bind(bind);
    bind("zonesCount", ZonesCount)("pathCellsCount", PathCellsCount);
    bind("debrisCount", DebrisCount)("treasuresCount", TreasuresCount);
}

void LocationInfoWindowMediator::OnShow() {
    LocationManager& location = Hub().Location();
    // The zones may be null, and that is shown as 0 rather than read through.
    const size_t zones = location.Zones() ? location.Zones()->Data().size() : 0;
    View().ZonesCount->SetText(std::to_string(zones));
    View().PathCellsCount->SetText(std::to_string(location.Director().PathCellsCount()));
    View().DebrisCount->SetText(std::to_string(location.Items().DebrisCount()));
    View().TreasuresCount->SetText(std::to_string(location.Items().TreasuresCount()));
}

}  // namespace editor
