#include "net/design/DesignModel.h"

#include "core/records/Define.h"

namespace game {

static const Records<Link<DesignModel>, DesignModel> records;

}  // namespace game
