#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/base/Time.h"

namespace game {

// What the device shows later, while the game is closed.
struct ScheduledNotification {
    std::string Title;
    std::string Body;  // shown in full, on several lines if need be
    DateTime Time;     // by the device's clock
    std::string Data;
    std::string_view SmallIcon;
    std::string_view LargeIcon;
};

// The device's own notifications.
class NotificationService {
public:
    virtual ~NotificationService() = default;
    // The one for this build.
    static std::unique_ptr<NotificationService> Create();

    // Notifications that are shown together, and that the player can switch off together.
    struct Channel {
        std::string_view Id, Name, Description;
        bool IsImportant = false;  // the player hears and sees them at once
    };
    virtual void RegisterChannel(const Channel& channel) = 0;

    virtual void Send(ScheduledNotification notification) = 0;
    virtual void CancelAll() = 0;  // those to come and those on the screen
    virtual const std::vector<ScheduledNotification>& Scheduled() const = 0;
    // The Data of the notification that the player has opened the game with. Empty if it was none.
    virtual std::string OpenedNotification() const = 0;

    // Whether the device's owner lets the game send any.
    virtual bool IsEnabled() const = 0;
    virtual void OpenSettings() = 0;
};

}  // namespace game
