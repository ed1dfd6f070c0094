/*
 * Shows four notification settings as toggles and writes a change to the user's settings as soon
 * as a toggle is switched. ShowStart copies the stored values into the toggles and then subscribes
 * one handler per toggle, so there is no confirming step and nothing to do on closing.
 */
#include "windows/settings/WindowNotifications.h"

#include "engine/scene/Binder.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowNotificationsMediator> windows;

using Self = WindowNotificationsMediator;

void WindowNotificationsView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    // Two names in the scene differ from the fields: the harvest toggle is LocationCloseToggle,
    // and the airship toggle in the next line is DeliveryToggle. The strings have to match the
    // scene, so renaming a field must not change them.
    bind("_notificationEnergyToggle", EnergyToggle)("_notificationHarvestToggle", LocationCloseToggle);
    bind("_notificationProduceToggle", ProduceToggle)("_notificationAirShipToggle", DeliveryToggle);
}

void WindowNotificationsMediator::ShowStart() {
    const UserSettingsHandler& settings = UserManager().Settings();
    // Set silently, so that filling in the stored values doesn't count as a change by the player.
    Target().EnergyToggle->SetOnSilently(settings.NotificationEnergy());
    Target().LocationCloseToggle->SetOnSilently(settings.NotificationLocationClose());
    Target().ProduceToggle->SetOnSilently(settings.NotificationProduce());
    Target().DeliveryToggle->SetOnSilently(settings.NotificationDelivery());
    Subscribe(Target().EnergyToggle->VALUE_CHANGED, on<&Self::EnergyNotificationToggle>(this));
    Subscribe(Target().LocationCloseToggle->VALUE_CHANGED, on<&Self::LocationCloseNotificationToggle>(this));
    Subscribe(Target().ProduceToggle->VALUE_CHANGED, on<&Self::ProduceNotificationToggle>(this));
    Subscribe(Target().DeliveryToggle->VALUE_CHANGED, on<&Self::DeliveryNotificationToggle>(this));
}

void WindowNotificationsMediator::EnergyNotificationToggle(bool on) {
    UserManager().Settings().SetNotificationsEnergyEnabled(on);
}

void WindowNotificationsMediator::LocationCloseNotificationToggle(bool on) {
    UserManager().Settings().SetNotificationsLocationCloseEnabled(on);
}

void WindowNotificationsMediator::ProduceNotificationToggle(bool on) {
    UserManager().Settings().SetNotificationsProduceEnabled(on);
}

void WindowNotificationsMediator::DeliveryNotificationToggle(bool on) {
    UserManager().Settings().SetNotificationsDeliveryEnabled(on);
}

}  // namespace game
