#include "core/data/ProgressReset.h"

#include <filesystem>

#include "core/data/ConstPath.h"
#include "core/log/Log.h"
#include "engine/base/Console.h"
#include "engine/base/KeptFolder.h"

namespace game {
namespace {

std::string Announcement() {
    return ConstPath::APPLICATION() + "/ProgressReset";
}

}  // namespace

void ProgressReset::ClearLocalFiles(const std::function<void()>& onDeleteFinished) {
    ClearLocalFilesWithoutFB();
    ClearFolders("Facebook");
    if (onDeleteFinished) onDeleteFinished();
}

void ProgressReset::ClearLocalFilesWithoutFB() {
    Announce();
    ClearFolders("Profile");
    // Also when a file could not be deleted: it would take the new progress with it at each start.
    std::error_code ignored;
    std::filesystem::remove(Announcement(), ignored);
}

void ProgressReset::Announce() {
    guarded("progress reset", [] { WriteFile(Announcement(), "", Durable::Yes); });
}

void ProgressReset::FinishAnnounced() {
    if (std::filesystem::exists(Announcement())) ClearLocalFilesWithoutFB();
}

void ProgressReset::ClearFolders(std::string_view folder) {
    DeleteFolderFiles(ConstPath::APPLICATION() + "/" + std::string(folder));
}

void ProgressReset::DeleteFolderFiles(const std::string& path) {
    for (const std::string& error : KeptFolder(path).DeleteAll())
        MVC::Log::Info(Channel::Warning, "{0}", error);
}

}  // namespace game
