/*
 * Describes a crop to the growing code of MapObjectPlantBase: its states, its times and the
 * product it yields. Only the start time is saved, and the base works out the state from it.
 */
#pragma once

#include "mapobjects/farm/MapObjectPlantBase.h"
#include "net/design/Farming.h"

namespace game {

// What is saved of a crop.
struct MapObjectPlantData {
    // In UTC. The default value means that growing hasn't begun, and PostInit then sets it.
    DateTime StartTime;

    static constexpr auto members() { return fields<&MapObjectPlantData::StartTime>; }
};

// A crop. It is cut with the sickle from UI_Window_HarvestReap, and then the field is empty.
class MapObjectPlant : public MapObjectPlantBase {
public:
    // Not a test for equality, because the harvest moves the crop one state past the last.
    bool IsPlantGrown() const override { return CurrentStateId() >= MaxState; }
    GameValue CurrentProduct() const override;
    int CurrentProductAmount() const override;
    SavedState GetData() const override { return WriteData(_data); }

protected:
    int CurrentMinState() const override { return 0; }
    int CurrentMaxState() const override { return MaxState; }
    Duration CurrentGrowTime() const override { return Settings().ProduceTime; }
    GameValue BoosterSkip() const override;
    Duration BoostTime() const override { return Settings().BoostTime; }
    DateTime& StartTime() override { return _data.StartTime; }
    DateTime FirstStartTime() const override;
    int NextPlantRadius() const override { return 3; }
    void OnRipeTap() override;

    void InitData(const SavedState& data) override { _data = ReadData<MapObjectPlantData>(data); }
    void OnCollectProducts() override;

private:
    // States 0 to 3 make three equal steps, so a crop of 6 hours changes its look every 2 hours.
    static constexpr int MaxState = 3;

    const Plant& Settings() const;

    MapObjectPlantData _data;
};

}  // namespace game
