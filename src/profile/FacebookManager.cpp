#include "profile/FacebookManager.h"

#include "core/records/Define.h"

namespace game {

static const Records<FacebookLoginData> records;

}  // namespace game
