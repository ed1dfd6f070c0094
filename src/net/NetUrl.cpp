/*
 * Picks the server's address from the settings: production wins over pre-production, and without
 * either flag it is development.
 */
#include "net/NetUrl.h"

#include "core/Settings.h"
#include "core/device/Defines.h"

namespace game {

const std::string& NetUrl::ServerPath() {
    return Settings::Text(Defines::PRODUCTION ? "hosts/production"
                          : Defines::PREDPROD ? "hosts/preProduction"
                                              : "hosts/development");
}

}  // namespace game
