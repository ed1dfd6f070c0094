#pragma once

#include <memory>

#include "net/design/DesignModelData.h"

namespace game {

// Answer for the small sections of the configuration. See GameObjectsDesignModelSettings for the large one.

class AppVersionsDesignModelSettings : public BaseDesignModelSettings {
public:
    using BaseDesignModelSettings::BaseDesignModelSettings;

    // Whether the server supports this version of the game.
    bool IsValid(std::string_view appVersion) const;
};

class ServerDesignModelSettings : public BaseDesignModelSettings {
public:
    using BaseDesignModelSettings::BaseDesignModelSettings;

    int DesignModelVersion() const { return _data.Model->ServerSettings.DesignModelVersion; }
};

class JoinUsDesignModelSettings : public BaseDesignModelSettings {
public:
    using BaseDesignModelSettings::BaseDesignModelSettings;

    Link<JoinUsConfiguration> DiscordConfiguration() const {
        return Part(&_data.Model->JoinUsSettings.Discord);
    }
};

class DailyBonusDesignModelSettings : public BaseDesignModelSettings {
public:
    using BaseDesignModelSettings::BaseDesignModelSettings;

    int DaysCount() const { return int(_data.Model->GameObjectsSettings.DailyBonuses.size()); }
    // By the number of the day. Throws when there is no such day.
    Link<DailyBonus> GetDaySettings(int index) const;
};

// Letters are handed out as copies, in which the inbox notes when the player received them.
class InboxDesignModelSettings : public BaseDesignModelSettings {
public:
    using BaseDesignModelSettings::BaseDesignModelSettings;

    bool Enabled() const { return Settings().Enabled; }
    std::vector<Guid> AllIds() const;

    // Those for the running build. False when there are none.
    bool TryGet(InboxContentUpdateInfo& item) const;
    bool TryGet(std::vector<InboxNewsFeedReward>& items) const;
    bool TryGet(std::vector<InboxNewsFeedInfo>& items) const;

    // Null when there is no such letter.
    std::shared_ptr<InboxInfoBase> Get(const Guid& id) const;

private:
    const InboxSettings& Settings() const { return _data.Model->InboxSettings; }
};

}  // namespace game
