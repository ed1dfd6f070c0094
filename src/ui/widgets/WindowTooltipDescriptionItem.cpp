/*
 * A press shows the panel at once, or with a delay starts a routine that shows it after the finger
 * has rested long enough. The press also records the panel's state and the time, and the release
 * needs both to decide whether the panel stays.
 */
#include "ui/widgets/WindowTooltipDescriptionItem.h"

#include "engine/Engine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<WindowTooltipDescriptionItem> components;

constexpr double LongestTap = 0.5;

void WindowTooltipDescriptionItem::Bind(Binder& bind) {
    bind("_rewardInfoHandler", _panel);
    bind("delay", _delay)("tap", _opensByTap)
        .Optional("_title", _title)
        .Optional("_description", _description);
}

void WindowTooltipDescriptionItem::OnPointerDown(PointerEvent& finger) {
    // Has to be read before the panel is touched below, or each press would seem to find it open.
    _wasOpen = _panel->IsActive();
    _pressTime = Engine::Frame().RealTime();
    if (_delay > 0) {
        StartRoutine(ShowAfterDelay(&finger));
    } else {
        _panel->SetActive(true);
    }
}

void WindowTooltipDescriptionItem::OnPointerUp(PointerEvent&) {
    const bool isTap = Engine::Frame().RealTime() - _pressTime < LongestTap;
    // Without a delay, a tap of 0.2 seconds on a closed panel leaves it open; the next tap finds
    // it active, so _wasOpen is true and the release hides it.
    _panel->SetActive(_opensByTap && isTap && !_wasOpen);
}

Routine WindowTooltipDescriptionItem::ShowAfterDelay(Ref<PointerEvent> finger) {
    const auto isHeld = [&] { return finger && finger->IsDown && !finger->IsDragging; };
    for (float held = 0; isHeld(); held += Engine::Frame().Delta()) {
        // With a delay of 0.3 and frames of 0.2 seconds, held runs 0, 0.2, 0.4, so the third pass
        // shows the panel.
        _panel->SetActive(held >= _delay);
        co_await NextFrame();
    }
    _panel->SetActive(false);
}

void WindowTooltipDescriptionItem::SetTitle(std::string_view title) {
    if (_title) _title->SetText(title);
}
void WindowTooltipDescriptionItem::SetDescription(std::string_view description) {
    if (_description) _description->SetText(description);
}

}  // namespace game
