#pragma once

#include "core/events/OneListener.h"
#include "engine/base/Time.h"
#include "location/objects/MapObjectBase.h"
#include "net/records/Amounts.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

// What is saved of a treasure that is there only for a while.
struct MapObjectTreasureTimeData {
    DateTime StartTime;  // when the fog over it lifted

    static constexpr auto members() { return fields<&MapObjectTreasureTimeData::StartTime>; }
};

// A chest that the player may buy before its time is over. The clock starts when the fog over it lifts, and
// goes on while the game is closed. Without a clock it waits for ever.
class MapObjectTreasureTime : public MapObjectBase {
public:
    Listeners<int>& OnSecondTickCallback() { return _onSecondsTickCallback; }  // seconds left
    int TimeLeft() const;
    bool HasTimer() const { return _data.StartTime != DateTime(); }
    ResourceAmountModel TreasureTimePrice() const;
    bool IsEnoughResourcesForPurchase() const;
    void PurchaseTreasureTime();
    // Shows or hides the clock over the chest. It is hidden while the chest's window is open.
    void ToggleTimerTooltip(bool shown);

    SavedState GetData() const override { return WriteData(_data); }
    bool HasReach() const override { return true; }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState& data) override { _data = ReadData<MapObjectTreasureTimeData>(data); }
    void PostInit() override;
    void FogUnFaded() override;
    void OnCollectProducts() override;
    void OnDispose() override { ToggleTimerTooltip(false); }

private:
    bool IsOver() const;  // bought, or too late
    Duration TreasureTimeActiveTime() const;
    void StartClock();
    void OnSecondsTick();

    MapObjectTreasureTimeData _data;
    TooltipRef _tooltip;
    OneListener<int> _onSecondsTickCallback;
};

}  // namespace game
