/*
 * Sets up the WindowType and UILinkKey records at static initialisation.
 */
#include "ui/WindowType.h"

#include "core/records/Define.h"
#include "ui/UILinkKey.h"

namespace game {

static const Records<WindowType, UILinkKey> records;

}  // namespace game
