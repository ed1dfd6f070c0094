/*
 * Gathers the sections of the configuration in one object, which the settings classes reach
 * through DesignModelData.
 */
#pragma once

#include "net/design/GameObjectsSettings.h"
#include "net/design/GeneralSections.h"
#include "net/design/TimedEvents.h"

namespace game {

// The configuration of the game, as the server hands it out.
struct DesignModel {
    // The types need `game::` because the members bear the same names.
    game::GameObjectsSettings GameObjectsSettings;
    game::AppVersionSettings AppVersionSettings;
    game::InboxSettings InboxSettings;
    game::ServerSettings ServerSettings;
    game::JoinUsSettings JoinUsSettings;
    game::TopScoreSettings TopScoreSettings;
    game::TreasureMapEventSettings TreasureMapEventSettings;

    // A section must be named here too, or it won't be read or saved.
    static constexpr auto members() {
        using T = DesignModel;
        return fields<&T::GameObjectsSettings, &T::AppVersionSettings, &T::InboxSettings, &T::ServerSettings,
                      &T::JoinUsSettings, &T::TopScoreSettings, &T::TreasureMapEventSettings>;
    }
};

}  // namespace game
