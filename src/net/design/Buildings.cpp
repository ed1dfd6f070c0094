/*
 * Defines one static Records object over the building, collection, pet and worker-shop types.
 */
#include "net/design/Farming.h"

#include "core/records/Define.h"

namespace game {

static const Records<IAllBuildings, EvolutionBuilding, PortalBuilding, CommonBuilding, Collection,
                     BuildingSkin, Pet, WorkersShopItem>
    records;

}  // namespace game
