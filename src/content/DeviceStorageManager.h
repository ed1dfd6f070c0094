#pragma once

#include <cstdint>

#include "core/managers/BaseManager.h"

namespace game {

// Tells whether there is room for a download.
class DeviceStorageManager : public BaseManager {
public:
    static constexpr int64_t MEGA_BYTE = 1 << 20;
    static constexpr int64_t MIN_REQUIRED_SPACE = 100 * MEGA_BYTE;

    // Whether more bytes are free than these.
    bool EnoughStorageSize(int64_t required) const;
    bool EnoughStorageMinSize() const { return EnoughStorageSize(MIN_REQUIRED_SPACE); }
    int64_t AvailableSpaceInB() const;
};

}  // namespace game
