/*
 * Gives access to settings that belong to someone else: the getters read the fields directly,
 * while the setters go through Set, which writes the field and then runs the owner's save
 * callback.
 */
#pragma once

#include <functional>

#include "core/managers/BaseHandler.h"
#include "profile/PlayerData.h"

namespace game {

// Reads and changes the player's settings; every change is reported to their owner, to be saved.
class UserSettingsHandler : public BaseHandler {
public:
    // The settings are held by reference and not copied, so they must outlive this handler.
    // UserManager passes a part of its own data, and a callback that marks that data as updated.
    UserSettingsHandler(UserSettings& settings, std::function<void()> saveCallback)
        : _settings(settings), _saveCallback(std::move(saveCallback)) {}

    bool Music() const { return _settings.Music; }
    bool Sound() const { return _settings.Sound; }
    bool GemsConfirmation() const { return _settings.GemsConfirmation; }
    bool NotificationEnergy() const { return _settings.NotificationEnergy; }
    bool NotificationDelivery() const { return _settings.NotificationDelivery; }
    bool NotificationLocationClose() const { return _settings.NotificationLocationClose; }
    bool NotificationProduce() const { return _settings.NotificationProduce; }

    void SetMusicEnable(bool on) { Set(_settings.Music, on); }
    void SetSoundEnable(bool on) { Set(_settings.Sound, on); }
    void SetGemsConfirmationEnabled(bool on) { Set(_settings.GemsConfirmation, on); }
    void SetNotificationsEnergyEnabled(bool on) { Set(_settings.NotificationEnergy, on); }
    void SetNotificationsDeliveryEnabled(bool on) { Set(_settings.NotificationDelivery, on); }
    void SetNotificationsLocationCloseEnabled(bool on) { Set(_settings.NotificationLocationClose, on); }
    void SetNotificationsProduceEnabled(bool on) { Set(_settings.NotificationProduce, on); }

    void DataUpdated() {
        // Calling an empty std::function throws, so without a callback a change just stays in
        // memory.
        if (_saveCallback) _saveCallback();
    }

private:
    // Takes the field itself by reference, so one method serves all the setters. The value is
    // written first, for the callback to save the new one. Setting the same value again also
    // reports a change.
    void Set(bool& setting, bool on) {
        setting = on;
        DataUpdated();
    }

    UserSettings& _settings;
    std::function<void()> _saveCallback;
};

}  // namespace game
