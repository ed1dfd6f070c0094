#pragma once

#include "ui/tooltips/TooltipMediator.h"

namespace game {

// For UI_Window_TreasureLocked. Its OnTap opens the treasure.
struct TreasureLockedTooltipData : TooltipData {
    int CurrentResourceAmount = 0;
    int RequiredResourceAmount = 0;
};

// What a locked treasure asks for. A tap opens it, or says that something is missing.
class TreasureLockedTooltipMediator : public TooltipMediatorOf<TreasureLockedTooltipData> {
public:
    void Bind(Binder& bind) override;

protected:
    void ShowStart() override;
    void OnClick() override;

private:
    bool IsEnough() const { return Data().CurrentResourceAmount >= Data().RequiredResourceAmount; }

    Ref<Label> _requiredValue;
};

}  // namespace game
