#include "net/DesignModelManager.h"

#include <stdexcept>

namespace game {

DesignModelManager::DesignModelManager() = default;
DesignModelManager::~DesignModelManager() = default;

Link<TreasureMapEventSettings> DesignModelManager::TreasureMapEventSettings() const {
    return {&_data.Model->TreasureMapEventSettings, _data.Model.Document()};
}

void DesignModelManager::Parse(Link<DesignModel> data, std::string eTag) {
    if (!data) throw std::runtime_error("the configuration is empty");
    _data = {std::move(eTag), std::move(data), _data.Revision + 1};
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
