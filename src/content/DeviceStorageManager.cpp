/*
 * Compares the free space of the device, converted from megabytes to bytes, with what a download
 * needs.
 */
#include "content/DeviceStorageManager.h"

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"

namespace game {

int64_t DeviceStorageManager::AvailableSpaceInB() const {
    return Engine::Device().FreeDiskMb() * MEGA_BYTE;
}

bool DeviceStorageManager::EnoughStorageSize(int64_t required) const {
    const int64_t free = AvailableSpaceInB();
    // Strictly more: with exactly 104857600 bytes free, MIN_REQUIRED_SPACE does not fit.
    const bool isEnough = free > required;
    MVC::Log::Info(Channel::Log, "Space: {0} Required: {1} save file fit in space: {2}", free, required,
                   isEnough);
    return isEnough;
}

}  // namespace game
