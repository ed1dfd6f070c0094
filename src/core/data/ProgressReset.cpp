#include "core/data/ProgressReset.h"

#include <filesystem>
#include <vector>

#include "core/data/ConstPath.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"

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
    std::error_code error;
    std::vector<std::filesystem::path> files;
    for (std::filesystem::directory_iterator entry(path, error), end; !error && entry != end;
         entry.increment(error)) {
        if (!entry->is_directory(error)) files.push_back(entry->path());
    }
    for (const std::filesystem::path& file : files) {
        if (!std::filesystem::remove(file, error) && error) {
            MVC::Log::Info(Channel::Warning, "{0} can't be deleted: {1}", file.string(), error.message());
        }
    }
}

}  // namespace game
