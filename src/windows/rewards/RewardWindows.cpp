/*
 * Registers the mediators of the reward windows, then the components used inside their views.
 */
#include "windows/Windows.h"

#include "engine/scene/Template.h"
#include "windows/RegisterWindow.h"
#include "windows/rewards/WindowDelayedReward.h"
#include "windows/rewards/WindowLevelUp.h"
#include "windows/rewards/WindowReward.h"

namespace game {

void RegisterRewardWindows() {
    RegisterWindow<WindowDelayedRewardExchangeMediator>();
    RegisterWindow<WindowDelayedRewardMediator>();
    RegisterWindow<WindowLevelUpMediator>();
    RegisterWindow<WindowRewardMediator>();

    // What stands in them, mostly cells of their lists.
    ComponentTypes::Add<WindowDelayedRewardCellView>();
    // Not a cell but the source that fills the lists of the exchange window; it stands in the view
    // as a component of its own.
    ComponentTypes::Add<WindowDelayedRewardScrollDelegate>();
    ComponentTypes::Add<WindowLevelUpOpenedItemView>();
    ComponentTypes::Add<WindowLevelUpRewardView>();
}

}  // namespace game
