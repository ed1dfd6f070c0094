/*
 * Keeps a changed mark for one file and writes it through the owner's function when the storage
 * manager announces a save. Attach subscribes to both of its events, DataUpdated sets the mark,
 * and TrySaveData writes and clears it. Corrected dates count as a change and force a save.
 */
#include "core/data/SavedFile.h"

#include <filesystem>

#include "core/data/ConstPath.h"
#include "core/data/StorageManager.h"
#include "core/log/HideSecrets.h"
#include "core/log/Log.h"

namespace game {
namespace {

std::string NameOf(const std::string& path) {
    return std::filesystem::path(path).filename().string();
}

}  // namespace

void SavedFile::Attach(StorageManager& storage) {
    _storage = &storage;
    storage.Save().Add(on<&SavedFile::TrySaveData>(this));
    storage.TimeCorrected().Add(on<&SavedFile::CorrectDates>(this));
}

void SavedFile::Detach() {
    if (!_storage) return;
    _storage->Save().Remove(on<&SavedFile::TrySaveData>(this));
    _storage->TimeCorrected().Remove(on<&SavedFile::CorrectDates>(this));
}

void SavedFile::DataUpdated(bool forceSave) {
    _isDataUpdated = true;
    // Before Attach, a forced save only sets the mark.
    if (forceSave && _storage) _storage->TrySave();
}

void SavedFile::TrySaveData() {
    if (!_isDataUpdated) return;
    _write();
    // Cleared only after the write: when that throws, the mark stays and the next save tries
    // again.
    _isDataUpdated = false;
    _storage->Written(*this);
}

void SavedFile::CorrectDates(TimeCorrection& correction) {
    if (_correct(correction)) DataUpdated(true);
}

std::string SavedFile::Path(const std::string& folder, const std::string& file) {
    return ConstPath::APPLICATION() + "/" + folder + "/" + file;
}

void SavedFile::LogLoaded(const std::string& path, const std::string& text) {
    // Asked first, so that the text is not searched for secrets when the message would not be
    // taken.
    if (MVC::Log::Current().Takes(MessageType::Log, Channel::LocalData))
        MVC::Log::Info(Channel::LocalData, "Load Data: {0}: {1}", NameOf(path), HideSecrets(text));
}

void SavedFile::LogDamaged(const std::string& path, const std::string& text, const std::exception& error) {
    MVC::Log::Error(Channel::LocalData, "Deserialize Data Error: {0}: {1}; {2}", NameOf(path),
                    HideSecrets(text), error.what());
}

}  // namespace game
