#pragma once

#include <string>
#include <vector>

#include "core/managers/ManagersBinder.h"
#include "engine/base/Time.h"
#include "net/design/Progression.h"

namespace game {

// One reminder.
struct LocalNotificationData {
    LocalNotificationType Type;
    DateTime NotificationScheduledTime;  // by the device's clock
    std::string Title;
    std::string Description;
};

// Everything that the player wants to be reminded of, as it is at this moment. By night there is nothing:
// what falls into it comes at nine in the morning, or not at all when it would be too late then.
std::vector<LocalNotificationData> PlanLocalNotifications(const ManagersGetters& game);

}  // namespace game
