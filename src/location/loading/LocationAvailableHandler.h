#pragma once

#include "core/managers/BaseHandler.h"
#include "core/types/LocationType.h"

namespace game {

// Knows which locations the configuration offers at all.
class LocationAvailableHandler : public BaseHandler {
public:
    bool IsLocationAvailable(LocationType type) const;
};

}  // namespace game
