#pragma once

#include <functional>
#include <optional>
#include <string>

#include "core/data/LocalDataManager.h"
#include "engine/base/Ref.h"

namespace game {

class StorageManager;
class TimeCorrection;

// One of the player's files on behalf of the manager or handler that owns it: knows whether there is
// something to write, and writes it when the storage manager saves. When the time was wrong, it has the owner
// correct the dates.
class SavedFile : public Tracked {
public:
    // `correct` tells whether there was a wrong date.
    SavedFile(std::function<void()> write, std::function<bool(TimeCorrection&)> correct)
        : _write(std::move(write)), _correct(std::move(correct)) {}

    // Has the file saved with the others from here on.
    void Attach(StorageManager& storage);
    void Detach();

    bool IsDataUpdated() const { return _isDataUpdated; }
    // Marks the file as changed. With `forceSave` everything that changed is saved in this frame, unless
    // saving is blocked at the moment.
    void DataUpdated(bool forceSave);
    void TrySaveData();

    static std::string Path(const std::string& folder, const std::string& file);

    // Nothing when there is no good file.
    template <class T>
    static std::optional<T> Load(const std::string& path, const JsonRules& rules) {
        std::optional<T> record;
        LocalDataManager::LoadData(path, [&](const std::string& text) {
            record = LocalDataManager::Deserialize<T>(text, rules);
            return record.has_value();
        });
        return record;
    }
    // The same with the file's text in the log, but for its secrets.
    template <class T>
    static std::optional<T> LoadAndLog(const std::string& path, const JsonRules& rules) {
        std::optional<T> record;
        LocalDataManager::LoadData(path, [&](const std::string& text) {
            LogLoaded(path, text);
            try {
                record = LocalDataManager::Deserialize<T>(text, rules);
            } catch (const JsonError& error) {
                LogDamaged(path, text, error);
            }
            return record.has_value();
        });
        return record;
    }

private:
    void CorrectDates(TimeCorrection& correction);
    static void LogLoaded(const std::string& path, const std::string& text);
    static void LogDamaged(const std::string& path, const std::string& text, const std::exception& error);

    std::function<void()> _write;
    std::function<bool(TimeCorrection&)> _correct;
    Ref<StorageManager> _storage;
    bool _isDataUpdated = false;
};

}  // namespace game
