#include "net/design/DesignModel.h"

#include "core/records/Define.h"
#include "net/design/DesignModelData.h"

namespace game {

static const Records<Link<DesignModel>, DesignModelData, LocalNotificationType> records;

}  // namespace game
