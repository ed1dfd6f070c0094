/*
 * Names the order, delivery, daily task and location challenge types as records, through one
 * static object.
 */
#include "net/design/Orders.h"

#include "core/records/Define.h"
#include "net/design/Rules.h"

namespace game {

static const Records<OrderBoardSettings, DeliverySettings, DailyTask, DailyTaskGenerationLevel, ResourceTask>
    records;

}  // namespace game
