#pragma once

#include "core/managers/BaseManager.h"
#include "profile/UserSettingsHandler.h"

namespace game {

// The player's account, profile and settings.
class UserManager : public BaseManager {
public:
    void InitializeHandlers() override {
        _settingsHandler = &AddHandler(std::make_unique<UserSettingsHandler>(_settings, nullptr));
    }

    UserSettingsHandler& Settings() { return *_settingsHandler; }

private:
    UserSettings _settings = UserSettings::ForNewPlayer();
    UserSettingsHandler* _settingsHandler = nullptr;
};

}  // namespace game
