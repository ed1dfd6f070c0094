/*
 * Works out whether a delivery is complete from its crates, and a crate from its boxes.
 */
#include "net/records/LocationProgress.h"

#include <algorithm>

#include "engine/Engine.h"

namespace game {

// A crate without boxes is not complete.
bool DeliveryOrderData::IsComplete() const {
    return !ItemsData.empty() && std::ranges::all_of(ItemsData, &DeliveryItemData::IsComplete);
}

// True when there are no crates.
bool LocationDeliveryData::IsComplete() const {
    return std::ranges::all_of(DeliveryProposes, &DeliveryOrderData::IsComplete);
}

// Every default construction reads the engine's clock.
DailyTaskData::DailyTaskData() : StartTime(Engine::Clock().DeviceUtc()) {}

}  // namespace game
