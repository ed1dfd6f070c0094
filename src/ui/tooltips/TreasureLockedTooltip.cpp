#include "ui/tooltips/TreasureLockedTooltip.h"

#include "content/LocalizationKeys.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "ui/TooltipManager.h"

namespace game {

static const Components<TreasureLockedTooltipMediator> components;

void TreasureLockedTooltipMediator::Bind(Binder& bind) {
    TooltipMediator::Bind(bind);
    bind("_requiredValue", _requiredValue);
}

void TreasureLockedTooltipMediator::ShowStart() {
    _label->SetText(std::to_string(Data().CurrentResourceAmount));
    _label->SetTint(IsEnough() ? Color{1, 1, 1} : Color{1, 0.42f, 0.38f});
    _requiredValue->SetText("/" + std::to_string(Data().RequiredResourceAmount));
}

void TreasureLockedTooltipMediator::OnClick() {
    if (IsEnough()) return TooltipMediator::OnClick();
    TooltipManager().Open(
        TooltipType::UI_Window_Flynote,
        {.Anchor = Data().Anchor, .Text = LocalizationKeys::UI::TXT_FLYNOTE_COLLECT_TREASURE_LOCKED_ITEMS});
}

}  // namespace game
