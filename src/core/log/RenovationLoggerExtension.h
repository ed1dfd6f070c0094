#pragma once

#include <span>
#include <vector>

#include "core/log/Channel.h"

namespace game {

// Decides what the log shows. A player's build shows nothing; a developer's shows the channels that its
// settings name, or with Defines::ENGINE_EDITOR those of the text file Library/Log.txt beside the resources.
class RenovationLoggerExtension {
public:
    // Shows the channels that the settings name under "log"; nothing if they name none.
    static void InitFromSettings();
    // Shows the channels that the text file names. Called at each boot with ENGINE_EDITOR.
    static void InitLogger();
    // Shows these channels, for developers.
    static void Init(std::span<const Channel> channels);
    // Shows nothing, for players.
    static void Init();

    static std::vector<Channel> GetAllChannels();
    static std::vector<Channel> GetActiveChannels();

    // Takes the active channels from their file, one name a line. False when there is none or a name is
    // unknown; the channels before that name stay.
    static bool LoadConfiguration();
};

}  // namespace game
