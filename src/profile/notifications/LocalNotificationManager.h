#pragma once

#include <memory>

#include "core/managers/BaseManager.h"
#include "profile/notifications/NotificationService.h"

namespace game {

// Has the device remind the player of the game while it is closed: planned when the player leaves, taken back
// when they return. What there is to tell is written in notifications/LocalNotifications.cpp.
class LocalNotificationManager : public BaseManager {
public:
    bool IsNotificationEnable() const { return _service->IsEnabled(); }
    void OpenNotificationSetting() { _service->OpenSettings(); }
    const NotificationService& Service() const { return *_service; }

    void Initialize() override;

private:
    void OnApplicationFocus(bool focused);
    void CheckOpenAppByNotification() const;
    void AddNotificationsToSchedule();

    std::unique_ptr<NotificationService> _service = NotificationService::Create();
};

}  // namespace game
