#pragma once

#include <vector>

#include "mapobjects/farm/MapObjectPlantBase.h"
#include "net/design/Farming.h"

namespace game {

// What is saved of a tree.
struct MapObjectPlantTreeData {
    DateTime StartTime;  // of the present stage
    int GrowIndex = 0;   // that stage

    static constexpr auto members() {
        return fields<&MapObjectPlantTreeData::StartTime, &MapObjectPlantTreeData::GrowIndex>;
    }
};

// A fruit tree. It bears several times, with some growing in between, and is picked with a tap. After the
// last time it is gone; its plot knows what is left. Its tooltips stand above it, or where its present look
// has the node "_pivotTooltip".
class MapObjectPlantTree : public MapObjectPlantBase {
public:
    bool IsPlantGrown() const override;
    GameValue CurrentProduct() const override;
    int CurrentProductAmount() const override;
    Vec3 GetTooltipPosition() const override;
    SavedState GetData() const override { return WriteData(_data); }

protected:
    int CurrentMinState() const override;
    int CurrentMaxState() const override { return Stage(_data.GrowIndex).Index; }
    Duration CurrentGrowTime() const override { return Stage(_data.GrowIndex).GrowTime; }
    GameValue BoosterSkip() const override;
    Duration BoostTime() const override { return Settings().BoostTime; }
    DateTime& StartTime() override { return _data.StartTime; }
    int NextPlantRadius() const override { return 5; }
    void OnRipeTap() override;
    int StagesTotal() const override { return int(Stages().size()); }
    int StagesLeft() const override { return StagesTotal() - _data.GrowIndex; }

    void InitData(const SavedState& data) override { _data = ReadData<MapObjectPlantTreeData>(data); }
    void OnCollectProducts() override;

private:
    const Tree& Settings() const;
    std::vector<TreeGrowStage> Stages() const;
    TreeGrowStage Stage(int index) const;  // or the last one

    MapObjectPlantTreeData _data;
};

}  // namespace game
