#pragma once

#include <vector>

#include "core/events/OneListener.h"
#include "location/objects/MapObjectBase.h"
#include "net/design/MapFeatures.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

// What is saved of a wheel.
struct MapObjectRescueWheelData {
    int ProgressAmount = 0;
    bool IsRewarded = false;  // its rewards are the player's, also if the game ends before they are claimed

    static constexpr auto members() {
        return fields<&MapObjectRescueWheelData::ProgressAmount, &MapObjectRescueWheelData::IsRewarded>;
    }
};

// A wheel that the player pays to spin, in its window. Each spin adds the value of the sector where it stops
// to the progress. When the progress bar is full, the wheel gives its rewards.
class MapObjectRescueWheel : public MapObjectBase {
public:
    Listeners<int>& OnRotationStart() { return _onRotationStart; }  // which sector it will stop at

    const std::vector<RescueWheelSegment>& Segments() const { return _segments; }
    ResourceAmountModel SpinCost() const;
    int ProgressBarAmount() const { return _settings ? _settings->ProgressBar : 0; }
    int CurrentProgressAmount() const { return _data.ProgressAmount; }
    // Where the camera goes for the window, and how much of the usual view it shows. A template may say both.
    Vec3 GetCenterPosition() const;
    float ZoomPercent() const { return _zoomPercent; }

    bool CanSpin() const;
    void TryStartSpin();  // pays, and adds to the progress; the turning only shows it
    void TryComplete();   // gives the rewards when that is enough

    SavedState GetData() const override { return WriteData(_data); }
    bool IsPassableInFog() const override { return true; }
    void OnPointerUp(PointerEvent*) override;

    void Bind(Binder& bind) override;

protected:
    void InitData(const SavedState& data) override { _data = ReadData<MapObjectRescueWheelData>(data); }
    void PostInit() override;
    void FogUnFaded() override { ShowTooltip(); }
    void OnDispose() override { CloseTooltip(); }

private:
    void ShowTooltip();
    void CloseTooltip();
    void Leave();

    Ref<SceneObject> _centerPosition;
    float _zoomPercent = 0.8f;
    MapObjectRescueWheelData _data;
    Link<RescueWheel> _settings;
    std::vector<RescueWheelSegment> _segments;  // by their order
    TooltipRef _tooltip;
    OneListener<int> _onRotationStart;
};

}  // namespace game
