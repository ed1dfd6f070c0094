#include "core/data/StorageManager.h"

#include <algorithm>
#include <exception>

#include "core/data/LocalDataManager.h"
#include "core/data/ProgressReset.h"
#include "core/data/SavedFile.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

StorageManager::StorageManager() {
    ProgressReset::FinishAnnounced();
    LocalDataManager::UndoUnfinishedSave();
}

void StorageManager::Initialize() {
    BaseManager::Initialize();
    Scenarios().Director().CompleteAll().Add(on<&StorageManager::CompleteAll>(this));
}

void StorageManager::OnDispose() {
    Scenarios().Director().CompleteAll().Remove(on<&StorageManager::CompleteAll>(this));
    Flush();
}

bool StorageManager::CanSave() const {
    return !_closed && !Scenarios().Director().Processing();
}

void StorageManager::TrySave() {
    if (!CanSave()) return;
    if (!_frameSave) {
        _frameSave.emplace();
        FlushAtEndOfFrame();
    }
    _save.InvokeAll();
}

void StorageManager::WriteAtEndOfFrame(SavedFile& file) {
    const Ref<SavedFile> waiting = &file;
    if (std::ranges::find(_waiting, waiting) != _waiting.end()) return;
    _waiting.push_back(waiting);
    FlushAtEndOfFrame();
}

void StorageManager::FlushAtEndOfFrame() {
    Engine::Frame().AtEnd("StorageManager", whileAlive(this, [this] {
                              // What has changed since the last save of the frame belongs to it.
                              if (_frameSave) guarded("save", [this] { TrySave(); });
                              Flush();
                          }));
}

void StorageManager::Flush() {
    std::exception_ptr firstError;
    for (const Ref<SavedFile>& file : std::exchange(_waiting, {})) {
        try {
            if (file) file->Write();
        } catch (...) {
            if (!firstError) firstError = std::current_exception();
        }
    }
    _frameSave.reset();
    if (firstError) std::rethrow_exception(firstError);
}

void StorageManager::SaveToDisk() {
    TrySave();
    Flush();
    LocalDataManager::Flush();
}

void StorageManager::Close() {
    _closed = true;
    _waiting.clear();
    _frameSave.reset();
}

void StorageManager::CompleteAll() {
    TrySave();
    _savePostCompleteScenarios.Invoke();
}

}  // namespace game
