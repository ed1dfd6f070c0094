/*
 * Declares a window with one toggle per kind of notification: the view holds the toggles that Bind
 * finds in the scene, and the mediator fills them in ShowStart and has one handler for each, which
 * stores the new value.
 */
#pragma once

#include "engine/ui/Toggle.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowNotificationsView : public BaseWindowView {
public:
    Ref<Toggle> EnergyToggle;
    Ref<Toggle> LocationCloseToggle;
    Ref<Toggle> ProduceToggle;
    Ref<Toggle> DeliveryToggle;

    void Bind(Binder& bind) override;
};

// Lets the player choose which reminders come while the game is closed.
class WindowNotificationsMediator : public WindowMediator<WindowNotificationsView> {
public:
    void ShowStart() override;

private:
    void EnergyNotificationToggle(bool on);
    void LocationCloseNotificationToggle(bool on);
    void ProduceNotificationToggle(bool on);
    void DeliveryNotificationToggle(bool on);
};

}  // namespace game
