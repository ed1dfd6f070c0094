#include "ui/widgets/WindowTooltipDescriptionItem.h"

#include "engine/Engine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<WindowTooltipDescriptionItem> components;

void WindowTooltipDescriptionItem::Bind(Binder& bind) {
    bind("_rewardInfoHandler", _panel);
    bind("delay", _delay).Optional("_title", _title).Optional("_description", _description);
}

void WindowTooltipDescriptionItem::OnPointerDown(PointerEvent& finger) {
    if (_delay > 0) {
        StartRoutine(ShowAfterDelay(&finger));
    } else {
        _panel->SetActive(true);
    }
}

Routine WindowTooltipDescriptionItem::ShowAfterDelay(Ref<PointerEvent> finger) {
    const auto isHeld = [&] { return finger && finger->IsDown && !finger->IsDragging; };
    for (float held = 0; isHeld(); held += Engine::Frame().Delta()) {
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
