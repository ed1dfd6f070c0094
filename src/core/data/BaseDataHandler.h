#pragma once

#include <string>
#include <utility>

#include "core/clock/TimeCorrection.h"
#include "core/data/DataHolder.h"
#include "core/data/SavedFile.h"
#include "core/managers/BaseHandler.h"

namespace game {

// A handler that owns one saved record in a file of its own.
template <class T>
class BaseDataHandler : public BaseHandler {
public:
    void InitializeData() override {
        _dataHolder.SetData(SavedFile::Load<T>(Path(), SerializerRules()).value_or(T()));
        _file.Attach(StorageManager());
    }
    void Dispose() override {
        _file.Detach();
        OnDispose();
    }

    T& Data() { return _dataHolder.Data(); }
    const T& Data() const { return _dataHolder.Data(); }
    void SetData(T data) { _dataHolder.SetData(std::move(data)); }
    game::DataHolder<T>& DataHolder() { return _dataHolder; }

    bool IsDataUpdated() const { return _file.IsDataUpdated(); }
    // To be called after a change. Force the save when the player has done, got or paid for something: it
    // must be there after a kill. All that has changed goes with it. What the game finds out again by itself
    // can wait until somebody else saves.
    void DataUpdated(bool forceSave = false) { _file.DataUpdated(forceSave); }

protected:
    virtual std::string FILE_NAME() const = 0;  // without extension
    virtual std::string FOLDER_NAME() const { return "Profile"; }
    virtual JsonRules SerializerRules() const { return LocalDataManager::SerializerSettings; }
    virtual void OnDispose() {}
    virtual void OnSaveData() {
        LocalDataManager::SaveData(Path(), LocalDataManager::Serialize(Data(), SerializerRules()), true);
    }
    virtual bool CorrectDates(TimeCorrection& correction) { return correction.Correct(Data()); }

private:
    std::string Path() const { return SavedFile::Path(FOLDER_NAME(), FILE_NAME()); }

    game::DataHolder<T> _dataHolder;
    SavedFile _file{[this] { OnSaveData(); },
                    [this](TimeCorrection& correction) { return CorrectDates(correction); }};
};

}  // namespace game
