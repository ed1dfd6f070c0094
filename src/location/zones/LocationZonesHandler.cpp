/*
 * Owns the five parts that handle the zones and passes initialising, new data and disposing on to
 * them. The parts exist from construction on, so the accessors in the header can hand out
 * references at once. The order differs by step: fog comes first when they are initialised, cells
 * when the data is set.
 */
#include "location/zones/LocationZonesHandler.h"

#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesFog.h"
#include "location/zones/LocationZonesNumber.h"
#include "location/zones/LocationZonesTriggers.h"

namespace game {

LocationZonesHandler::LocationZonesHandler()
    : _fog(std::make_unique<LocationZonesFog>()),
      _cells(std::make_unique<LocationZonesCells>()),
      _shadow(std::make_unique<LocationZonesShadow>()),
      _triggers(std::make_unique<LocationZonesTriggers>()),
      _zonesNumber(std::make_unique<LocationZonesNumber>()) {}

// Defined here, where the parts are complete types: the header merely declares them, and a
// unique_ptr can't delete an incomplete type.
LocationZonesHandler::~LocationZonesHandler() = default;

// When a zone opens they hear of it in this order.
void LocationZonesHandler::OnInitialize() {
    _fog->Initialize(Managers());
    _cells->Initialize(Managers());
    _shadow->Initialize(Managers());
    _triggers->Initialize(Managers());
    _zonesNumber->Initialize(Managers());
}

void LocationZonesHandler::SetData(const ZonesData& zones) {
    _cells->SetData(zones);  // which the others ask
    _fog->SetData(zones);
    _shadow->SetData(zones);
    _triggers->SetData(zones);
    _zonesNumber->SetData(zones);
}

void LocationZonesHandler::Dispose() {
    _fog->Dispose();
    _cells->Dispose();
    _shadow->Dispose();
    _triggers->Dispose();
    _zonesNumber->Dispose();
}

}  // namespace game
