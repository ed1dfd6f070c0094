#include "ui/widgets/WindowTooltipDescriptionItem.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<WindowTooltipDescriptionItem> components;

void WindowTooltipDescriptionItem::Bind(Binder& bind) {
    bind("_rewardInfoHandler", _panel);
    bind.Optional("_title", _title).Optional("_description", _description);
}

void WindowTooltipDescriptionItem::SetTitle(std::string_view title) {
    if (_title) _title->SetText(title);
}
void WindowTooltipDescriptionItem::SetDescription(std::string_view description) {
    if (_description) _description->SetText(description);
}

}  // namespace game
