/*
 * Plans reminders when the game loses focus and cancels them when it comes back or starts.
 * PlanLocalNotifications decides what to tell and when; the code here only turns each entry of
 * that plan into a message for the service.
 */
#include "profile/notifications/LocalNotificationManager.h"

#include "content/LocalesManager.h"
#include "core/log/Log.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "profile/notifications/LocalNotifications.h"

namespace game {

void LocalNotificationManager::Initialize() {
    BaseManager::Initialize();
    _service->RegisterChannel({.Id = "game_channel_1",
                               .Name = "Default Channel",
                               .Description = "Generic notifications",
                               .IsImportant = true});
    _service->CancelAll();
    Subscribe(ApplicationBehaviourManager().FOCUS(), on<&LocalNotificationManager::OnApplicationFocus>(this));
    // Checked directly, so that a launch by a reminder is noticed without waiting for a focus
    // event.
    CheckOpenAppByNotification();
}

void LocalNotificationManager::CheckOpenAppByNotification() const {
    const std::string type = _service->OpenedNotification();
    if (!type.empty()) MVC::Log::Info(Channel::Notifications, "Opened by the reminder {0}", type);
}

void LocalNotificationManager::OnApplicationFocus(bool focused) {
    if (focused) CheckOpenAppByNotification();
    // Done on leaving as well, so that losing focus twice in a row can't leave two sets of
    // reminders.
    _service->CancelAll();
    if (!focused) AddNotificationsToSchedule();
}

void LocalNotificationManager::AddNotificationsToSchedule() {
    if (!LocalesManager().IsLocalizationDownloaded) return;  // there would be nothing to read
    // The returned plan lives until the loop ends, so its texts can be moved out.
    for (LocalNotificationData& data : PlanLocalNotifications(*this)) {
        _service->Send({.Title = std::move(data.Title),
                        .Body = std::move(data.Description),
                        .Time = data.NotificationScheduledTime,
                        .Data = std::string(NameOf(data.Type)),
                        .SmallIcon = "icon_notification",
                        .LargeIcon = "icon_notification_large"});
    }
}

}  // namespace game
