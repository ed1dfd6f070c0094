/*
 * Holds the parsed configuration with its ETag, the application version it was stored under and a
 * revision, and tells listeners when it is replaced.
 */
#include "net/DesignModelManager.h"

#include <stdexcept>

#include "engine/Engine.h"
#include "engine/device/Device.h"

namespace game {

DesignModelManager::DesignModelManager() = default;
DesignModelManager::~DesignModelManager() = default;

Link<TreasureMapEventSettings> DesignModelManager::TreasureMapEventSettings() const {
    return {&_data.Model->TreasureMapEventSettings, _data.Model.Document()};
}

// Gives the tag only to the application version that stored it.
std::string DesignModelManager::ETag() const {
    return _data.Version == Engine::Device().ApplicationVersion ? _data.ETag : std::string();
}

void DesignModelManager::Parse(Link<DesignModel> data, std::string eTag) {
    if (!data) throw std::runtime_error("the configuration is empty");
    // The old revision is read before the new data takes its place, so it grows by one each time.
    _data = {std::move(eTag), std::move(data), Engine::Device().ApplicationVersion, _data.Revision + 1};
    DataUpdated();
    ParseError();
}

void DesignModelManager::ParseError() {
    _onModelLoaded.InvokeOnce();
    _onServerDataChanged.Invoke();
}

void DesignModelManager::ParseError(const NetData&) {
    _onModelLoadFailed.Invoke();
}

}  // namespace game
