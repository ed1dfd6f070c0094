/*
 * Grows a plant through its states by the clock and lets the player shorten the wait. The start
 * time is the base of it all: Grow works out the state from the plant's age, and Ripen and the
 * booster simply move the start back and call Grow again. While the plant is unripe, a tick each
 * second moves it on and tells listeners; once it is ripe the ticking ends. Because ticks can lag
 * behind the clock, code that acts on ripeness after a touch calls RipenIfDue first.
 */
#include "mapobjects/farm/MapObjectPlantBase.h"

#include <algorithm>
#include <memory>
#include <typeinfo>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsManager.h"
#include "core/clock/DateHelper.h"
#include "core/types/LocationOpenType.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectTouchController.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TimerTooltips.h"
#include "windows/data/ProductionWindowsData.h"

namespace game {

// Finds the plot through the scene tree, where the plant lies below it. Null when there is no plot
// above, so callers have to test it.
MapObjectFieldBase* MapObjectPlantBase::Plot() const {
    return Object().GetInParents<MapObjectFieldBase>();
}

// --- growing ---

void MapObjectPlantBase::PostInit() {
    if (auto* touch = Object().Get<MapObjectTouchController>()) touch->SetPassesOn();
    if (IsPlantGrown()) return;
    // Only a plant that has never started gets a start time. A loaded one keeps its own, and so
    // Grow makes up for the time the game was closed.
    if (StartTime() == DateTime()) StartTime() = FirstStartTime();
    Grow();
    SaveProgress();
}

DateTime MapObjectPlantBase::FirstStartTime() const {
    return DateHelper::TimeUtcNow();
}

void MapObjectPlantBase::Ripen() {
    StartTime() = StartTime() - CurrentGrowTime();
    Grow();
    SaveProgress();
}

int MapObjectPlantBase::GetTimeLeft() const {
    return DateHelper::SecondsLeft(StartTime() + CurrentGrowTime());
}

DateTime MapObjectPlantBase::WorkEnd() const {
    // A grown plant has no end of work, which is told by an empty time. Code that compares with
    // the clock must therefore ask IsPlantGrown first.
    if (IsPlantGrown()) return {};
    return StartTime() + CurrentGrowTime();
}

// When the next state is due.
DateTime MapObjectPlantBase::NextStateTime() const {
    const int steps = std::max(CurrentMaxState() - CurrentMinState(), 1);
    const int64_t step = CurrentGrowTime().Ticks / steps;
    const int grown = CurrentStateId() - CurrentMinState();
    // For 3 hours and states 0 to 3 a step is 1 hour, so in state 1 the next state is due 2 hours
    // after the start.
    return StartTime() + Duration{step * (grown + 1)};
}

void MapObjectPlantBase::Grow() {
    // Ticking starts before the state is set, because UpgradePlant stops it for a ripe plant. The
    // other way round, a ripe plant would go on ticking.
    StartTicking(*this, on<&MapObjectPlantBase::OnSecondTick>(this));
    const int64_t step = CurrentGrowTime().Ticks / std::max(CurrentMaxState() - CurrentMinState(), 1);
    const int64_t age = (DateHelper::TimeUtcNow() - StartTime()).Ticks;
    // A start that lies in the future counts as no steps. A step of zero length would divide by
    // zero, so such a plant goes straight to its last state.
    const int64_t steps = step > 0 ? std::max<int64_t>(age / step, 0) : INT_MAX;
    UpgradePlant(int(std::min<int64_t>(CurrentMinState() + steps, CurrentMaxState())));
}

void MapObjectPlantBase::OnSecondTick() {
    // Moves on by one state at most in a tick, unlike Grow, which can jump over several.
    if (DateHelper::TimeUtcNow() >= NextStateTime())
        UpgradePlant(std::min(CurrentStateId() + 1, CurrentMaxState()));
    // Sent even when the state stays the same, since the time left has changed.
    _onSecondTickCallback.Invoke();
}

void MapObjectPlantBase::RipenIfDue() {
    if (!IsPlantGrown() && DateHelper::TimeUtcNow() >= WorkEnd()) Grow();
}

void MapObjectPlantBase::UpgradePlant(int state) {
    if (state != CurrentStateId()) UpgradeToState(state);
    if (!IsPlantGrown()) return;
    StopTicking();
    // Comes after the change of state, so listeners find the plant ripe.
    _onProductionComplete.Invoke();
}

// --- bringing it forward ---

void MapObjectPlantBase::OpenWindowPlantSpeedUp() {
    auto data = std::make_shared<WindowMapObjectProductSpeedUpData>(this);
    data->Product = CurrentProduct();
    data->ProductAmount = CurrentProductAmount();
    data->Booster = BoosterSkip();
    data->OnSkip = [this](const std::function<void()>& close) { TrySkipGrowTime(close); };
    data->StagesTotal = StagesTotal();
    data->StagesLeft = StagesLeft();
    WindowsManager().Open(WindowType::UI_Window_MapObjectProductSpeedUp, data);
    // Ticks at once, so that listeners needn't wait for the next second.
    OnSecondTick();
}

void MapObjectPlantBase::TrySkipGrowTime(const std::function<void()>& close) {
    // The plant can ripen while the window is open. In that case the window closes and no booster
    // is spent.
    RipenIfDue();
    if (IsPlantGrown() || IsDestroyed()) return close();
    AllGameValuesHandler& values = GameValuesManager().All();
    if (!values.IsEnough(BoosterSkip(), 1)) {
        close();
        LocationManager().Hint().SpeedUpHint(BoosterSkip(), LocationOpenType::MapObjectPlant);
        return;
    }
    const AnalyticsDataHandler& names = AnalyticsManager().AnalyticsDataHandler();
    values.Remove(BoosterSkip(), 1, names.Scene() + "_" + std::string(AnalyticsEventsConstant::PM_FIELDS),
                  names.GetResourceName(CurrentProduct()), 1, true, true);
    // With 2 hours left, a boost of 30 minutes leaves 1 hour and 30 minutes. Grow then sets the
    // state for the greater age.
    StartTime() = StartTime() - BoostTime();
    Grow();
    SaveProgress();
    TimeSpeedUpTooltipData tooltip;
    tooltip.Anchor = UIAnchor::Location(GetTooltipPosition());
    tooltip.SkippedTimeAmount = int(BoostTime().TotalSeconds());
    TooltipManager().Open(TooltipType::UI_Window_TimeSpeedUp, tooltip);
    if (!IsPlantGrown()) return _onSecondTickCallback.Invoke();  // what is left is shown at once
    close();
    // Comes after the closing, as it may open the same kind of window for another plant.
    OnSkipSuccessful();
}

// After a plant has been sped up until it is ripe, offers the same for a neighbour.
void MapObjectPlantBase::OnSkipSuccessful() {
    for (MapObjectBase* object : DataHandler().GetMapObjectInRadius(Position(), Size(), NextPlantRadius())) {
        const auto* plot = dynamic_cast<const MapObjectFieldBase*>(object);
        auto* plant = plot ? dynamic_cast<MapObjectPlantBase*>(plot->ContentMapObject()) : nullptr;
        // The exact classes are compared, so a crop leads on to a crop and not to a tree. The
        // first match ends the search, and with no match nothing opens.
        if (!plant || typeid(*plant) != typeid(*this) || plant->IsPlantGrown()) continue;
        return plant->OpenWindowPlantSpeedUp();
    }
}

// --- touches ---

void MapObjectPlantBase::OnPointerUp(PointerEvent*) {
    if (IsDestroyed()) return;
    RipenIfDue();
    if (IsPlantGrown()) {
        OnRipeTap();
    } else if (!IsJustTaken()) {
        OpenWindowPlantSpeedUp();
    }
}

void MapObjectPlantBase::OnHoldPress() {
    // A hold on the plant is meant for the plot, which is what gets moved.
    if (MapObjectFieldBase* plot = Plot()) plot->OnHoldPress();
}

}  // namespace game
