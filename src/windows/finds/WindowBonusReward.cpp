/*
 * Shows how strong a treasure bonus is and how long or how often it applies, with picture and text
 * chosen by its type, and closes on a tap on the panel.
 */
#include "windows/finds/WindowBonusReward.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowBonusRewardMediator> windows;

void WindowBonusRewardView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_description", Description)("_icon", Icon)("_panel", Panel);
}

void WindowBonusRewardMediator::ShowStart() {
    Subscribe(Target().Panel->OnImagePointerClick(), on<&WindowBonusRewardMediator::CloseSelf>(this));
    const TreasureStateBonus& bonus = *Data().Bonus;
    const bool isForAWhile = bonus.Type == TreasureBonusType::Timer;
    Target().Icon->SetSprite(ResourcesManager().Sprite().Get(isForAWhile ? "BonusTime" : "BonusUses"));
    // The value of a timer is divided by 60 for its text, so 1800 goes in as 30, while a number of
    // uses goes in unchanged.
    Target().Description->SetText(
        isForAWhile ? LocalizationKeys::UI::TXT_TIME_BONUS_DESCRIPTION(bonus.PercentAmount, bonus.Value / 60)
                    : LocalizationKeys::UI::TXT_AMOUNT_BONUS_DESCRIPTION(bonus.PercentAmount, bonus.Value));
}

}  // namespace game
