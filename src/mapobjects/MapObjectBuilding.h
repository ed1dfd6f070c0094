#pragma once

#include <algorithm>

#include "mapobjects/MapObjectWithTooltipReconstruct.h"

namespace game {

// What is saved of every building; the kinds add their own.
struct MapObjectBuildingData {
    int SerialNumber = 0;  // among the buildings of its type

    static constexpr auto members() { return fields<&MapObjectBuildingData::SerialNumber>; }
};

// The base of all buildings. The player restores them step by step, at prices that depend on the serial
// number. After that a building can wear the skins that the player owns, and its kind, which derives from
// this, says what else it does.
class MapObjectBuildingBase : public MapObjectWithTooltipReconstruct {
public:
    virtual int SerialNumber() const = 0;
    bool IsReconstructed() const override;
    int MaxBuildingUpgradableState() const;

    // Puts on a skin, or the building's own look, which also comes back when a limited skin's time is over.
    void UpgradeCustomSkin(int skinId, const UpgradeCallback& callback) override;
    bool IsCanEditCustomSkin() const override;

protected:
    // Reads what is saved of the building. One that has no record yet gets its number.
    template <class Data>
    Data ReadBuilding(const SavedState& saved) const {
        Data data = ReadData<Data>(saved);
        data.SerialNumber = saved ? std::max(data.SerialNumber, 0) : GenerateSerialNumber();
        return data;
    }
    // What a tap does until the building is restored.
    void ShowUpgradeWindow();

    UpgradeStage GetUpgradeStage() const override;
    int GetCurrentLevelUnlock() const override;
    void SetStateFromDataBase() override;
    void OnUpdateLeftRightContentComplete() override;
    void OnDispose() override;

private:
    int GenerateSerialNumber() const;
    void CheckLimitedSkin(int skinId);
    void OnSkinDataUpdated();

    int _limitedSkin = 0;  // the building wears it, or is still changing into it
    Subscriptions _skin;
};

// The base of buildings that save nothing but their number. By itself it does nothing once it is restored.
class MapObjectBuilding : public MapObjectBuildingBase {
public:
    int SerialNumber() const override { return _data.SerialNumber; }
    SavedState GetData() const override { return WriteData(_data); }
    void OnPointerUp(PointerEvent*) override;

protected:
    virtual void Use() {}  // a tap on it when it is restored

    void InitData(const SavedState& data) override { _data = ReadBuilding<MapObjectBuildingData>(data); }

private:
    MapObjectBuildingData _data;
};

}  // namespace game
