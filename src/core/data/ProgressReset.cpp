#include "core/data/ProgressReset.h"

#include <filesystem>
#include <vector>

#include "core/data/ConstPath.h"
#include "core/log/Log.h"

namespace game {

void ProgressReset::ClearLocalFiles(const std::function<void()>& onDeleteFinished) {
    ClearLocalFilesWithoutFB();
    ClearFolders("Facebook");
    if (onDeleteFinished) onDeleteFinished();
}

void ProgressReset::ClearLocalFilesWithoutFB() {
    ClearFolders("Profile");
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
