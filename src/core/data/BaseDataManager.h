#pragma once

#include <string>
#include <utility>

#include "core/clock/TimeCorrection.h"
#include "core/data/DataHolder.h"
#include "core/data/SavedFile.h"
#include "core/managers/BaseManager.h"

namespace game {

// A manager that owns saved data. `BaseDataManager<GameRecord>` keeps one record in a file of its own;
// `BaseDataManager<>` leaves it to the manager what it loads and saves.
template <class... Record>
class BaseDataManager;

template <>
class BaseDataManager<> : public BaseManager {
public:
    // Overrides begin with these.
    void Initialize() override {
        BaseManager::Initialize();
        _file.Attach(StorageManager());
    }
    void OnDispose() override { _file.Detach(); }

    bool IsDataUpdated() const { return _file.IsDataUpdated(); }
    // To be called after a change. Force the save when the player has done, got or paid for something: it
    // must be there after a kill. All that has changed goes with it. What the game finds out again by itself
    // can wait until somebody else saves.
    void DataUpdated(bool forceSave = false) { _file.DataUpdated(forceSave); }

protected:
    virtual std::string FILE_NAME() const = 0;  // without extension
    virtual std::string FOLDER_NAME() const { return "Profile"; }
    virtual JsonRules SerializerRules() const { return LocalDataManager::SerializerSettings; }
    virtual void OnSaveData() = 0;
    virtual bool CorrectDates(TimeCorrection& correction) = 0;  // whether there was a wrong one

    template <class T>
    std::optional<T> LoadData() const {
        return LoadData<T>(FILE_NAME());
    }
    template <class T>
    std::optional<T> LoadData(const std::string& fileName) const {
        return SavedFile::LoadAndLog<T>(SavedFile::Path(FOLDER_NAME(), fileName), SerializerRules());
    }
    template <class T>
    void SaveData(const T& data) const {
        SaveData(FILE_NAME(), data);
    }
    template <class T>
    void SaveData(const std::string& fileName, const T& data) const {
        LocalDataManager::SaveData(SavedFile::Path(FOLDER_NAME(), fileName),
                                   LocalDataManager::Serialize(data, SerializerRules()), true);
    }

private:
    SavedFile _file{[this] { OnSaveData(); },
                    [this](TimeCorrection& correction) { return CorrectDates(correction); }};
};

template <class T>
class BaseDataManager<T> : public BaseDataManager<> {
public:
    void InitializeData() override {
        _data = LoadData<T>().value_or(T());
        OnInitializeData();
    }

protected:
    virtual void OnInitializeData() {}
    void OnSaveData() override { SaveData(_data); }
    bool CorrectDates(TimeCorrection& correction) override { return correction.Correct(_data); }

    T _data{};
};

// The same for a record that the manager's handlers work on as well; see DataHolderHandler.
template <class T>
class BaseDataHolderManager : public BaseDataManager<> {
public:
    void InitializeData() override {
        _dataHolder.SetData(LoadData<T>().value_or(T()));
        OnInitializeData();
    }

    T& Data() { return _dataHolder.Data(); }
    const T& Data() const { return _dataHolder.Data(); }
    void SetData(T data) { _dataHolder.SetData(std::move(data)); }

protected:
    virtual void OnInitializeData() {}
    void OnSaveData() override { SaveData(Data()); }
    bool CorrectDates(TimeCorrection& correction) override { return correction.Correct(Data()); }

    DataHolder<T> _dataHolder;
};

}  // namespace game
