#include "core/Settings.h"
#include "core/log/Log.h"
#include "profile/notifications/NotificationService.h"

namespace game {
namespace {

// Takes the device's place on a computer: it keeps what it is given, and tells it in the log. The settings
// may say that the player has not allowed notifications, "notifications": {"standIn": {"disabled": true}}; in
// place of the device's page for that, the player then agrees. "opened": "Production" there stands for a tap
// on such a reminder.
class NotificationServiceStandIn : public NotificationService {
public:
    void RegisterChannel(const Channel&) override {}
    void Send(ScheduledNotification notification) override {
        MVC::Log::Info(game::Channel::Notifications, "{0:HH:mm dd/MM}: {1} {2}", notification.Time,
                       notification.Title, notification.Body);
        _scheduled.push_back(std::move(notification));
    }
    void CancelAll() override { _scheduled.clear(); }
    const std::vector<ScheduledNotification>& Scheduled() const override { return _scheduled; }
    std::string OpenedNotification() const override { return Settings::Text("notifications/standIn/opened"); }
    bool IsEnabled() const override { return _isEnabled; }
    void OpenSettings() override { _isEnabled = true; }

private:
    std::vector<ScheduledNotification> _scheduled;
    bool _isEnabled = !Settings::Get("notifications/standIn/disabled").AsBool();
};

}  // namespace

std::unique_ptr<NotificationService> NotificationService::Create() {
    return std::make_unique<NotificationServiceStandIn>();
}

}  // namespace game
