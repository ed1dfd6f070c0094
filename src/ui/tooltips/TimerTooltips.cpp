/*
 * Fills two tooltips that tell of time. One follows the ticks of its data and rewrites label and
 * bar with them, the other writes its text once as it is shown.
 */
#include "ui/tooltips/TimerTooltips.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "ui/TimeFormatManager.h"

namespace game {

static const Components<TimeSpeedUpTooltipMediator, TimerTooltipMediator> components;

void TimerTooltipMediator::Bind(Binder& bind) {
    TooltipMediator::Bind(bind);
    bind.Optional("_slider", _slider);
}

void TimerTooltipMediator::ShowStart() {
    if (Data().OnSecondTick) Subscribe(*Data().OnSecondTick, on<&TimerTooltipMediator::SetCountdown>(this));
}

void TimerTooltipMediator::SetCountdown(int secondsLeft) {
    if (!_slider) {
        _label->SetText(std::to_string(secondsLeft));
        return;
    }
    _label->SetText(TimeFormatManager().FormatLeft(secondsLeft));
    const int total = Data().ActiveTime;
    // With a total of 60 and 45 left the bar stands at 0.25.
    if (total > 0) _slider->SetValue(float(total - secondsLeft) / float(total));
}

void TimeSpeedUpTooltipMediator::ShowStart() {
    _label->SetText(TimeFormatManager().FormatLeft(Data().SkippedTimeAmount));
}

}  // namespace game
