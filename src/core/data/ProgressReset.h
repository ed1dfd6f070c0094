#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// Deletes the player's files. Never fails: what can't be deleted is logged and left.
class ProgressReset {
public:
    // The progress and the social login.
    static void ClearLocalFiles(const std::function<void()>& onDeleteFinished = {});
    // The progress only.
    static void ClearLocalFilesWithoutFB();

    // From here on the progress is given up, and nothing more of it is saved: when the game is killed before
    // it is deleted, or halfway through, the next start begins by deleting it.
    static void Announce();

    // The files of a folder under ConstPath::APPLICATION().
    static void ClearFolders(std::string_view folder);
    // The files that lie directly in the folder.
    static void DeleteFolderFiles(const std::string& path);
};

}  // namespace game
