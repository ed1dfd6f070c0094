/*
 * Puts together the address of the content host from a base in the settings and a fixed folder.
 * Production and pre-production share one base and differ in the folder, "prod" or "test".
 */
#include "content/AddressablesPath.h"

#include "core/Settings.h"
#include "core/device/Defines.h"

namespace game {

std::string AddressablesPath::ADDRESSABLES_DEV_PATH() {
    return Settings::Text("hosts/developmentContent") + "/Tidewick/assets";
}

std::string AddressablesPath::ADDRESSABLES_PROD_PATH() {
    return Settings::Text("hosts/content") + "/prod/tidewick/assets";
}

std::string AddressablesPath::ADDRESSABLES_PRED_PROD_PATH() {
    return Settings::Text("hosts/content") + "/test/tidewick/assets";
}

// PRODUCTION wins if both flags are set; with neither, the development host serves.
std::string AddressablesPath::ADDRESSABLES_LOAD_PATH() {
    if (Defines::PRODUCTION) return ADDRESSABLES_PROD_PATH();
    return Defines::PREDPROD ? ADDRESSABLES_PRED_PROD_PATH() : ADDRESSABLES_DEV_PATH();
}

}  // namespace game
