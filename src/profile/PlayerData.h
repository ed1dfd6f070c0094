#pragma once

#include "net/records/PlayerRecords.h"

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

    static constexpr auto members() {
        using T = UserSettings;
        return fields<&T::Music, &T::Sound, &T::GemsConfirmation, &T::NotificationEnergy,
                      &T::NotificationDelivery, &T::NotificationLocationClose, &T::NotificationProduce>;
    }
};

// The player's account on this device.
struct PlayerData {
    Guid UserId;
    Guid AuthToken;  // proves the player to the server; never logged
    DateTime LastProfileSavedTime;
    UserSettings Settings;
    General SyncData;  // the part that the server keeps as well
    // The server has a progress that this device could not fetch yet. Until it has, nothing is uploaded.
    bool IsProfileMissing = false;

    // When another device has gone on with the progress, a login says so once, and the answer may be lost. So
    // a device gives itself a new name each time it takes the progress over, and uploads that, too.
    Guid Holder;               // this device
    std::string HolderDevice;  // its id: the files may have moved to another one since
    Guid PreviousHolder;       // whose progress it has taken over
    bool IsLoginOpen = false;  // a login was sent, and its answer is missing or not checked yet

    static PlayerData ForNewPlayer();

    static constexpr auto members() {
        using T = PlayerData;
        return fields<&T::UserId, &T::AuthToken, &T::LastProfileSavedTime, &T::Settings, &T::SyncData,
                      &T::IsProfileMissing, &T::Holder, &T::HolderDevice, &T::PreviousHolder,
                      &T::IsLoginOpen>;
    }
};

}  // namespace game
