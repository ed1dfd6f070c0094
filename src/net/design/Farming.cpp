/*
 * Defines the record information of the farming and map entries, which DesignModel.cpp declares as
 * made elsewhere.
 */
#include "net/design/Farming.h"

#include "core/records/Define.h"

namespace game {

static const Records<Resource, Animal, Feed, Plant, Tree, Field, Plot, Debris, Treasure, TreasureTime,
                     TreasureStateBonus, Decor, DecorRoad, DecorBridge, DecorWander, Dynamite, RescueWheel,
                     Trader, GiftBox>
    records;

}  // namespace game
