/*
 * Builds the paths of the game's files from the engine's settings; on mobile platforms JSON is
 * read from the writable folder, elsewhere from the resources.
 */
#include "core/data/ConstPath.h"

#include "core/device/Defines.h"
#include "engine/Engine.h"

namespace game {

const std::string& ConstPath::APPLICATION() {
    return Engine::Settings().DataFolder;
}

std::string ConstPath::JSON_STREAMING_ASSETS() {
    return Engine::Settings().ResourcesFolder + "/Json";
}

std::string ConstPath::JSON() {
    return Defines::ANDROID || Defines::IOS ? APPLICATION() : JSON_STREAMING_ASSETS();
}

}  // namespace game
