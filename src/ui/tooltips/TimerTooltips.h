#pragma once

#include "core/events/OneListener.h"
#include "engine/ui/Slider.h"
#include "ui/tooltips/TooltipMediator.h"

namespace game {

// For UI_Window_Countdown and UI_Window_TreasureTimer.
struct TimerTooltipData : TooltipData {
    Ref<Listeners<int>> OnSecondTick;  // tells the seconds that are left
    int ActiveTime = 0;  // the whole time in seconds, for tooltips that show how much has passed
};

// Counts down to what happens to an object. With a `_slider` in its template it is a clock with a bar,
// without one it shows the bare seconds.
class TimerTooltipMediator : public TooltipMediatorOf<TimerTooltipData> {
public:
    void Bind(Binder& bind) override;

protected:
    void ShowStart() override;

private:
    void SetCountdown(int secondsLeft);

    Ref<Slider> _slider;
};

// For UI_Window_TimeSpeedUp.
struct TimeSpeedUpTooltipData : TooltipData {
    int SkippedTimeAmount = 0;  // seconds
};

// How much time was skipped. Rises, and is gone.
class TimeSpeedUpTooltipMediator : public TooltipMediatorOf<TimeSpeedUpTooltipData> {
protected:
    void ShowStart() override;
};

}  // namespace game
