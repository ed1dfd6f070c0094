/*
 * Runs a wheel that the player pays to spin until a progress bar is full. A spin draws a weighted
 * segment, takes the price, saves the new progress and only then tells the listeners which sector
 * to turn to. TryComplete is a separate step: it does nothing until the bar is full, then marks
 * the wheel as rewarded, opens the reward window and lets the wheel leave once that calls back.
 * The saved mark blocks further spins and lets a restart catch up on the leaving.
 */
#include "mapobjects/finds/MapObjectRescueWheel.h"

#include <algorithm>
#include <memory>
#include <string>

#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "core/records/Define.h"
#include "core/utils/Randomizer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/finds/Opening.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/FindsWindowsData.h"
#include "windows/data/WindowRewardData.h"

namespace game {
namespace {

const Records<MapObjectRescueWheelData> records;
const Components<MapObjectRescueWheel> components;

}  // namespace

void MapObjectRescueWheel::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    bind.Optional("_centerPosition", _centerPosition)("_zoomPercent", _zoomPercent);
}

void MapObjectRescueWheel::PostInit() {
    // May be null if nothing is configured for this type; the price is then empty and TryComplete
    // does nothing.
    _settings = DesignModelManager().GameObjectsSettings.GetRescueWheelSettings(Type(), true);
    if (_settings) _segments = SortedByOrder(_settings->Segments);
    if (_data.IsRewarded) {
        // The game ended before the wheel could leave, or change its look.
        if (CurrentStateId() == 0) UpgradeToState(1, {}, true);
    } else if (Interactable()) {
        ShowTooltip();
    }
}

Vec3 MapObjectRescueWheel::GetCenterPosition() const {
    // Without a bound node the centre is taken to lie 0.7 units below the tooltip's position.
    return _centerPosition ? _centerPosition->WorldPosition() : GetTooltipPosition() - Vec3(0, 0.7f);
}

ResourceAmountModel MapObjectRescueWheel::SpinCost() const {
    if (!_settings) return {};
    return DesignModelExtension::ToModel(_settings->RequiredResource, _settings->RequiredResourceAmount);
}

void MapObjectRescueWheel::ShowTooltip() {
    // One tooltip at a time; CloseTooltip empties the reference, so that it can be opened again.
    if (_tooltip) return;
    _tooltip = TooltipManager().Open(TooltipType::UI_Window_CloudInformation,
                                     {.Anchor = *this,
                                      .OnTap = whileAlive(this,
                                                          [this] {
                                                              if (InputHandler().TapAbove())
                                                                  OnPointerUp(nullptr);
                                                          }),
                                      .Icon = std::string(NameOf(CloudInformationType::Tooltip_Ready))});
}

void MapObjectRescueWheel::CloseTooltip() {
    TooltipManager().Close(TooltipType::UI_Window_CloudInformation, std::exchange(_tooltip, {}));
}

void MapObjectRescueWheel::OnPointerUp(PointerEvent*) {
    if (_data.IsRewarded || IsDestroyed()) return;
    WindowsManager().Open(WindowType::UI_Window_RescueWheel, std::make_shared<WindowRescueWheelData>(this));
}

// --- a spin ---

bool MapObjectRescueWheel::CanSpin() const {
    const ResourceAmountModel cost = SpinCost();
    return !_data.IsRewarded && GameValuesManager().All().IsEnough(cost.Resource, cost.Amount);
}

// Whatever becomes of the window, the spin is paid for and counts.
void MapObjectRescueWheel::TryStartSpin() {
    // With a full bar no further spin is sold, even if the reward has not been given yet.
    if (!CanSpin() || CurrentProgressAmount() >= ProgressBarAmount()) return;
    const auto* segment = Randomizer::GetWeightedElement(_segments, &RescueWheelSegment::Weight);
    // The order doubles as the position in the sorted segments, so the orders have to run from 0
    // without gaps for the value below to belong to the drawn segment. If nothing could be drawn,
    // sector 0 is used.
    const int sector = segment ? segment->Order : 0;
    const std::string id = std::to_string(sector);
    const ResourceAmountModel cost = SpinCost();
    GameValuesManager().All().Remove(cost.Resource, cost.Amount, AnalyticsEventsConstant::PM_RESCUE_WHEEL, id,
                                     1, true, true);
    const int value = size_t(sector) < _segments.size() ? _segments[size_t(sector)].Value : 0;
    // What exceeds the bar is lost: 80 plus 30 on a bar of 100 gives 100, which is the amount
    // TryComplete waits for.
    _data.ProgressAmount = std::min(_data.ProgressAmount + value, ProgressBarAmount());
    SaveProgress();
    if (cost.Resource == GameValue::Energy) {
        AnalyticsManager().AnalyticsHandler().EnergySpend(cost.Amount, {},
                                                          AnalyticsEventsConstant::PM_RESCUE_WHEEL, id);
    }
    PlayActionAnimationOnce([this] { PlayIdleAnimation(); });
    // Comes last, so listeners already find the price taken and the progress raised when they
    // start to turn the wheel.
    _onRotationStart.Invoke(sector);
}

// --- the end ---

void MapObjectRescueWheel::TryComplete() {
    if (_data.IsRewarded || IsDestroyed() || !_settings || _data.ProgressAmount < ProgressBarAmount()) return;
    CloseTooltip();
    // Set and saved before any window changes, so a repeated call or a tap ends at its first
    // check. If the game ends before the reward window calls back, PostInit finds the mark and
    // moves the wheel on.
    _data.IsRewarded = true;
    SaveProgress();
    WindowsManager().Close(WindowType::UI_Window_RescueWheel);
    WindowsManager().Open(
        WindowType::UI_Window_Rewards,
        std::make_shared<WindowRewardData>(LocationManager().MapObjectSettings().RescueWheelReward(Type()),
                                           RewardSource{LocationOpenType::MapObjectRescueWheel},
                                           whileAlive(this, [this] { Leave(); })));
}

void MapObjectRescueWheel::Leave() {
    // The opening is shown while the wheel still has its old state; the step after it is the one
    // that PostInit makes up for.
    ShowOpening(*this);
    UpgradeToState(CurrentStateId() + 1);
}

}  // namespace game
