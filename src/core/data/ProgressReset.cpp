/*
 * Deletes saved files folder by folder through KeptFolder. Errors come back as a list and are only
 * logged, so a failure in one folder does not keep the next from being cleared.
 */
#include "core/data/ProgressReset.h"

#include "core/data/ConstPath.h"
#include "core/log/Log.h"
#include "engine/base/KeptFolder.h"

namespace game {
namespace {

std::string PathOf(std::string_view folder) {
    return ConstPath::APPLICATION() + "/" + std::string(folder);
}

}  // namespace

void ProgressReset::ClearLocalFiles(const std::function<void()>& onDeleteFinished) {
    ClearLocalFilesWithoutFB();
    ClearFolders("Facebook");
    // Called also when some files could not be deleted; an empty function is allowed.
    if (onDeleteFinished) onDeleteFinished();
}

void ProgressReset::ClearLocalFilesWithoutFB() {
    ClearFolders("Profile");
}

void ProgressReset::Announce() {
    KeptFolder::At(PathOf("Profile")).GiveUp();
}

void ProgressReset::ClearFolders(std::string_view folder) {
    DeleteFolderFiles(PathOf(folder));
}

void ProgressReset::DeleteFolderFiles(const std::string& path) {
    for (const std::string& error : KeptFolder::At(path).DeleteAll())
        MVC::Log::Info(Channel::Warning, "{0}", error);
}

}  // namespace game
