#pragma once

#include <functional>

#include "core/managers/BaseHandler.h"

namespace game {

// The switches of the settings windows. A false one is not written to the saved record, so a record that
// is read starts with all of them off.
struct UserSettings {
    bool Music = false;
    bool Sound = false;
    bool GemsConfirmation = false;
    bool NotificationEnergy = false;
    bool NotificationDelivery = false;
    bool NotificationLocationClose = false;
    bool NotificationProduce = false;

    static UserSettings ForNewPlayer() { return {true, true, true, true, true, true, true}; }
};

// Reads and changes the player's settings; every change is reported to their owner, to be saved.
class UserSettingsHandler : public BaseHandler {
public:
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
        if (_saveCallback) _saveCallback();
    }
    void Dispose() override {}

private:
    void Set(bool& setting, bool on) {
        setting = on;
        DataUpdated();
    }

    UserSettings& _settings;
    std::function<void()> _saveCallback;
};

}  // namespace game
