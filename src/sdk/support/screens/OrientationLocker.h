#pragma once

#include <optional>

#include "engine/device/Device.h"

namespace KelvorinSDK {

// Holds the device upright while the overlay is open.
class OrientationLocker {
public:
    // False when the last call asked for the same.
    bool LockePortraitMode(bool active);

private:
    std::optional<bool> _isPortraitModeActive;
    decltype(engine::Device::Autorotation) _autorotation;
    engine::ScreenOrientation _screenOrientation = engine::ScreenOrientation::Portrait;
};

}  // namespace KelvorinSDK
