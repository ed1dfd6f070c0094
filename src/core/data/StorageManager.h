#pragma once

#include <future>
#include <vector>

#include "core/data/LocalDataManager.h"
#include "core/managers/BaseManager.h"

namespace game {

class SavedFile;
class TimeCorrection;

// Decides when the player's data is written to disk. Every owner of data listens to Save and writes what
// has changed. While a story scene runs nothing is saved, so that after a crash it begins again from
// where it began.
//
// What belongs together (a price that was paid, and what it was paid for) changes within one frame. So a
// frame is saved at its end, once, and as a whole: whatever happens, its files are on the disk together or
// not at all. Nothing that the player does fails because the disk is full: it is saved as soon as there is
// room.
//
// That outlives the end of the game, but not a dead battery. For that what has changed is flushed to the disk
// some seconds later, on another thread, and at once for purchases, pause and quit.
class StorageManager : public BaseManager {
public:
    StorageManager();
    void Initialize() override;
    void OnDispose() override;

    Listeners<>& Save() { return _save; }
    // Raised when a scenario has ended and no other one begins at once, after the save that follows.
    Listeners<>& SavePostCompleteScenarios() { return _savePostCompleteScenarios; }
    // Has the dates in all files corrected at once, so that they are saved together.
    void CorrectDates(TimeCorrection& correction) { _timeCorrected.InvokeAll(correction); }
    Listeners<TimeCorrection&>& TimeCorrected() { return _timeCorrected; }
    // Whether saving fails at the moment. SaveFailed is raised when that begins.
    bool IsFailing() const { return _isFailing; }
    Listeners<>& SaveFailed() { return _saveFailed; }
    // Whether the saved files can't be flushed to the disk now: what is new in them would not outlive a dead
    // battery.
    bool IsCopyFailing() const { return _isCopyFailing; }

    // False during a story scene, except in its first frame, and after Close.
    bool CanSave() const;
    // Saves at the end of the frame, with all that has changed until then.
    void TrySave();
    // Saves now what is to be saved in this frame: before the profile is uploaded, the location changes or a
    // story scene starts.
    void Flush();
    // Saves, and returns when all of it has reached the disk; false when it can't. For purchases, pause and
    // quit.
    bool SaveToDisk();

    // Ends all saving, before the player's files are deleted: what still lives in memory must not come back.
    void Close();

    // Called by a file whose owner has handed over its content. If that can't be written, the file counts as
    // changed again.
    void Written(SavedFile& file);

private:
    void CompleteAll();
    void OnSecond();
    void WriteAll();
    void BeginCopy();
    bool EndCopy();

    OneListener<> _save;
    OneListener<> _savePostCompleteScenarios;
    OneListener<> _saveFailed;
    OneListener<TimeCorrection&> _timeCorrected;
    std::vector<Ref<SavedFile>> _written;
    std::future<void> _copy;  // one that is being made
    int _secondsToCopy = 0;
    bool _isDue = false;
    bool _isFailing = false;
    bool _isCopyFailing = false;
    bool _isClosed = false;
};

}  // namespace game
