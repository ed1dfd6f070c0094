#pragma once

#include <vector>

#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/production/Producer.h"
#include "net/design/Buildings.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

// What is saved of a building that is emptied bit by bit.
struct MapObjectBuildingTreasureData : MapObjectBuildingData {
    DateTime StartTime;             // of what is being made
    int ProductCapacityAmount = 0;  // made in all its life
    int ReadyProductsAmount = 0;    // and not collected yet

    static constexpr auto members() {
        using T = MapObjectBuildingTreasureData;
        return describe(base<MapObjectBuildingData>(),
                        fields<&T::StartTime, &T::ProductCapacityAmount, &T::ReadyProductsAmount>);
    }

    int Room(const TreasureBuilding& settings) const;  // for what it can still make
    // Makes what has become due since it was saved. False when there is nothing new.
    bool CatchUp(const TreasureBuilding& settings);
};

// A building that makes one thing after the other by itself, and pauses while no more can lie there. It makes
// only a limited number in all its life: when the last one is taken, a decoration is left of it.
class MapObjectBuildingTreasure : public MapObjectBuildingBase, public Producer {
public:
    int SerialNumber() const override { return _data.SerialNumber; }
    SavedState GetData() const override { return WriteData(_data); }
    bool IsPassableInFog() const override { return true; }
    std::vector<GameValue> GetReadyProducts() const override;
    void OnPointerUp(PointerEvent*) override;

    int GetSkipCost() const override;
    int GetTimeLeft() const override;
    DateTime WorkEnd() const override { return {}; }  // there is no reminder for what it makes
    std::vector<ResourceAmountModel> TakeAll() override;

protected:
    void InitData(const SavedState& data) override;
    void PostInit() override;
    void OnCollectProducts() override;
    void CompleteFullReconstruction() override;
    void FogUnFaded() override;
    void OnDispose() override;

private:
    const TreasureBuilding& Settings() const;
    int StateBelowSkin() const;
    void TryStartTimer();
    void FinishIfPastCapacity();
    void OnSecondsTick();
    void OnProduced();
    void TrySkipTime();
    void UpdateProductTooltip();

    MapObjectBuildingTreasureData _data;
    TooltipRef _mediator;
};

}  // namespace game
