#pragma once

#include <optional>
#include <vector>

#include "core/data/LocalDataManager.h"
#include "core/managers/BaseManager.h"

namespace game {

class SavedFile;

// Decides when the player's data is written to disk. Every owner of data listens to Save and writes what
// has changed. While a blocking scenario runs nothing is saved, so that after a crash it begins again from
// where it began.
class StorageManager : public BaseManager {
public:
    StorageManager();
    void Initialize() override;
    void OnDispose() override;

    Listeners<>& Save() { return _save; }
    // After the save that makes up for those that the last scenarios have held back.
    Listeners<>& SavePostCompleteScenarios() { return _savePostCompleteScenarios; }

    bool CanSave() const;
    // Every owner is asked, also when one of them fails; what the first one threw is thrown afterwards. What
    // could not be written is tried again with the next save.
    //
    // What belongs together (a price that was paid, and what it was paid for) changes within one frame. So
    // all saves of a frame are kept or undone as a whole when the game is killed, and what has changed after
    // the last one is saved at the end of the frame.
    void TrySave();

    // Large files are written at the end of the frame. Flush writes them now: before the profile is
    // uploaded, the location changes or a blocking scenario starts.
    void WriteAtEndOfFrame(SavedFile& file);
    void Flush();
    // Saves, and returns when all of it has reached the disk. For purchases, pause and quit.
    void SaveToDisk();

    // After the player's files were deleted: what still lives in memory is not to come back.
    void Close();

private:
    void CompleteAll();
    void FlushAtEndOfFrame();

    OneListener<> _save;
    OneListener<> _savePostCompleteScenarios;
    std::vector<Ref<SavedFile>> _waiting;  // for the end of the frame
    std::optional<LocalDataManager::Together> _frameSave;
    bool _closed = false;
};

}  // namespace game
