/*
 * Instantiates the records of five enums in one static object, constructed during static
 * initialization.
 */
#include "core/records/Define.h"
#include "core/types/CharacterType.h"
#include "core/types/GameValue.h"
#include "core/types/LocationOpenType.h"
#include "core/types/LocationType.h"

namespace game {

static const Records<GameValue, LocationType, CharacterType, LocationOpenType, ProductMovementAction> records;

}  // namespace game
