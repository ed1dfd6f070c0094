/*
 * Turns save requests into at most one pending write per frame and follows it with a copy on
 * another thread. TrySave sets _isDue and queues Flush for the frame's end; a direct Flush clears
 * the flag, so the queued one then finds nothing to do. WriteAll lets the listeners of Save hand
 * over their content before the files are written together. The one-second tick retries failed
 * writes and starts copies.
 */
#include "core/data/StorageManager.h"

#include <system_error>
#include <utility>

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/data/SavedFile.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

constexpr int SecondsToCopy = 3;

StorageManager::StorageManager() {
    LocalDataManager::Mend();
}

void StorageManager::Initialize() {
    BaseManager::Initialize();
    Scenarios().Director().CompleteAll().Add(on<&StorageManager::CompleteAll>(this));
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(on<&StorageManager::OnSecond>(this));
}

void StorageManager::OnDispose() {
    Scenarios().Director().CompleteAll().Remove(on<&StorageManager::CompleteAll>(this));
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(on<&StorageManager::OnSecond>(this));
    EndCopy();
}

// --- saving ---

bool StorageManager::CanSave() const {
    return !_isClosed && !Scenarios().Director().IsSavingBlocked();
}

void StorageManager::TrySave() {
    // _isDue is set only when saving is allowed, and a second request in the same frame stops
    // here, so one callback is queued.
    if (!CanSave() || std::exchange(_isDue, true)) return;
    Engine::Frame().AtEnd("StorageManager", whileAlive(this, [this] { Flush(); }));
}

void StorageManager::Flush() {
    if (std::exchange(_isDue, false)) WriteAll();
}

void StorageManager::Written(SavedFile& file) {
    _written.emplace_back(&file);
}

void StorageManager::WriteAll() {
    LocalDataManager::Together files;
    guarded("save", [this] { _save.InvokeAll(); });
    // Taking the list leaves _written empty for the next save, whether or not this one succeeds.
    const std::vector<Ref<SavedFile>> written = std::exchange(_written, {});
    try {
        files.Write();
        _isFailing = false;
    } catch (const std::system_error&) {
        for (const Ref<SavedFile>& file : written)
            if (file) file->DataUpdated(false);
        // Only the first failure in a row is reported; a successful write clears the flag again.
        if (std::exchange(_isFailing, true)) return;
        Console::WriteCaught("save");
        _saveFailed.Invoke();
    }
}

void StorageManager::OnSecond() {
    if (_isFailing) TrySave();
    // Waiting zero seconds only asks whether the copy is done, so the tick never blocks on it.
    if (_copy.valid() && _copy.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    // While everything is copied the countdown stays at 3. After a change the ticks count 2, 1, 0,
    // and the third one begins the copy.
    if (LocalDataManager::IsCopied()) {
        _secondsToCopy = SecondsToCopy;
    } else if (--_secondsToCopy <= 0) {
        BeginCopy();
    }
}

// At the end of the frame, since whatever has ended the last scene may still be going on.
void StorageManager::CompleteAll() {
    Engine::Frame().AtEnd("after all scenarios", whileAlive(this, [this] {
                              TrySave();
                              Flush();
                              if (CanSave()) _savePostCompleteScenarios.Invoke();
                          }));
}

void StorageManager::Close() {
    _isClosed = true;
    // A Flush already queued for this frame's end now does nothing, while _isClosed turns away new
    // requests.
    _isDue = false;
    EndCopy();
}

// --- copies that have reached the disk ---

void StorageManager::BeginCopy() {
    EndCopy();
    _secondsToCopy = SecondsToCopy;
    // Copy() itself runs on the calling thread; only the task it returns runs on the other one.
    _copy = std::async(std::launch::async, LocalDataManager::Copy());
}

bool StorageManager::EndCopy() {
    if (!_copy.valid()) return true;
    try {
        // Waits for the copy and rethrows its error here. Afterwards _copy is no longer valid, so
        // a second call returns at once.
        _copy.get();
        _isCopyFailing = false;
    } catch (const std::exception&) {
        // Written to the console once, as the copy is tried again every few seconds.
        if (!std::exchange(_isCopyFailing, true)) Console::WriteCaught("copy of the saved files");
    }
    return !_isCopyFailing;
}

bool StorageManager::SaveToDisk() {
    TrySave();
    Flush();
    BeginCopy();
    // Both results count: a copy can succeed although the write before it has failed.
    return EndCopy() && !_isFailing;
}

}  // namespace game
