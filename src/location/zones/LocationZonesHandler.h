#pragma once

#include <memory>

#include "core/managers/BaseHandler.h"
#include "location/loading/LocationLayout.h"

namespace game {

class LocationZonesCells;
class LocationZonesFog;
class LocationZonesNumber;
class LocationZonesShadow;
class LocationZonesTriggers;

// The parts of the loaded location that lie in fog until the player has cleared the way.
class LocationZonesHandler : public BaseHandler {
public:
    LocationZonesHandler();
    ~LocationZonesHandler() override;

    LocationZonesCells& Cells() const { return *_cells; }
    LocationZonesTriggers& Triggers() const { return *_triggers; }
    LocationZonesNumber& ZonesNumber() const { return *_zonesNumber; }

    // Called when a location loads.
    void SetData(const ZonesData& zones);

    void OnInitialize() override;
    void Dispose() override;

private:
    std::unique_ptr<LocationZonesFog> _fog;
    std::unique_ptr<LocationZonesCells> _cells;
    std::unique_ptr<LocationZonesShadow> _shadow;
    std::unique_ptr<LocationZonesTriggers> _triggers;
    std::unique_ptr<LocationZonesNumber> _zonesNumber;
};

}  // namespace game
