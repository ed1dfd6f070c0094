#pragma once

#include "core/types/GameValue.h"
#include "ui/tooltips/TooltipMediator.h"

namespace game {

// For UI_Window_TreasureLocked. Its OnTap opens the treasure.
struct TreasureLockedTooltipData : TooltipData {
    GameValue PriceResources = GameValue::None;
    int RequiredResourceAmount = 0;
};

// What a locked treasure asks for, and how much of that the player has by now. A tap opens it, or says that
// something is missing.
class TreasureLockedTooltipMediator : public TooltipMediatorOf<TreasureLockedTooltipData> {
public:
    void Bind(Binder& bind) override;

protected:
    void ShowStart() override;
    void OnClick() override;

private:
    bool IsEnough() const;
    void ShowOwned();
    void OnGameValueChanged(GameValue, int) { ShowOwned(); }

    Ref<Label> _requiredValue;
};

}  // namespace game
