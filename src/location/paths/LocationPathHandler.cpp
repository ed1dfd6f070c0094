/*
 * Owns the two path builders, creates them once and resets both for each location that loads; an
 * opened zone refreshes the characters' costs.
 */
#include "location/paths/LocationPathHandler.h"

#include "location/LocationManager.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/FogPathBuilder.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"

namespace game {

// Both are defined here, where the builders' types are complete, as std::unique_ptr needs that to
// delete them.
LocationPathHandler::LocationPathHandler() = default;
LocationPathHandler::~LocationPathHandler() = default;

void LocationPathHandler::OnInitialize() {
    _charactersPath = std::make_unique<game::CharactersPathBuilder>(Managers());
    _fogPath = std::make_unique<game::FogPathBuilder>(Managers());
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&LocationPathHandler::OnZoneOpened>(this));
}

void LocationPathHandler::Initialize(LocationView& view) {
    _charactersPath->Initialize(view);
    _fogPath->ClearMap();
}

void LocationPathHandler::OnZoneOpened(int) {
    _charactersPath->GlobalMapRefresh();
}

}  // namespace game
