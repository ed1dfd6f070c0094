#pragma once

#include <span>
#include <vector>

#include "core/log/Channel.h"

namespace game {

// Decides what the log shows. A player's build shows nothing; a developer's shows the channels that its
// settings name, and in the editor those of a text file beside the data folder.
class RenovationLoggerExtension {
public:
    // As the settings say: the names under "log".
    static void InitFromSettings();
    // At each boot in the editor.
    static void InitLogger();
    // For developers, who see these channels.
    static void Init(std::span<const Channel> channels);
    // For players, who see nothing.
    static void Init();

    static std::vector<Channel> GetAllChannels();
    static std::vector<Channel> GetActiveChannels();

    // Takes the active channels from their file, one name a line. False when there is none or a name is
    // unknown; the channels before that name stay.
    static bool LoadConfiguration();
};

}  // namespace game
