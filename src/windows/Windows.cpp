#include "windows/Windows.h"

#include <memory>

#include "engine/base/TypeName.h"
#include "engine/scene/Template.h"
#include "ui/splash/RenovationSplashWindow.h"
#include "ui/windows/AutoWindows.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/game/WindowAttention.h"
#include "windows/game/WindowBankCard.h"
#include "windows/game/WindowCommonInfo.h"
#include "windows/game/WindowCurrencyPurchase.h"
#include "windows/game/WindowDelayedReward.h"
#include "windows/game/WindowDownloadNewVersion.h"
#include "windows/game/WindowEnergyBank.h"
#include "windows/game/WindowEnergyBuyConfirmation.h"
#include "windows/game/WindowEnergyFastBuy.h"
#include "windows/game/WindowExitConfirmation.h"
#include "windows/game/WindowGemsConfirmation.h"
#include "windows/game/WindowLevelUp.h"
#include "windows/game/WindowMergeProgress.h"
#include "windows/game/WindowPageInfo.h"
#include "windows/game/WindowPrivacyPolicy.h"
#include "windows/game/WindowRateUs.h"
#include "windows/game/WindowReward.h"
#include "windows/game/WindowWarningBlock.h"
#include "windows/location/SkinViewComponent.h"
#include "windows/location/WindowArrowHoldMapObject.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowDebrisInfoMapObject.h"
#include "windows/location/WindowEditorMap.h"
#include "windows/location/WindowMapObjectSell.h"
#include "windows/location/WindowReskinBuilding.h"
#include "windows/location/WindowUpgradeMapObject.h"

namespace game {
namespace {

// For windows that say all in their template.
class BaseWindow : public WindowMediator<BaseWindowView> {};

// A view that knows which mediator belongs to it.
template <class Mediator>
class Window final : public Mediator::ViewType {
    std::unique_ptr<BaseWindowMediator> CreateMediator() const override {
        return std::make_unique<Mediator>();
    }
};

template <class Mediator>
void add() {
    ComponentTypes::Add<Window<Mediator>>(TypeName(typeid(typename Mediator::ViewType)));
}

}  // namespace

// A window is a template that names one of these views: "WindowAttentionView": {}.
void RegisterWindows() {
    add<BaseWindow>();
    add<DownloadNewVersionWindowMediator>();
    add<MergeProgressMediator>();
    add<RenovationSplashWindowMediator>();
    add<WindowAttentionMediator>();
    add<WindowArrowHoldMapObjectMediator>();
    add<WindowBuildingPlacementMediator>();
    add<WindowCommonInfoMediator>();
    add<WindowCurrencyPurchaseMediator>();
    add<WindowDebrisInfoMapObjectMediator>();
    add<WindowEditorMapMediator>();
    add<WindowDelayedRewardExchangeMediator>();
    add<WindowDelayedRewardMediator>();
    add<WindowEnergyBankMediator>();
    add<WindowEnergyBuyConfirmationMediator>();
    add<WindowEnergyFastBuyFirstStageMediator>();
    add<WindowEnergyFastBuySecondStageMediator>();
    add<WindowExitConfirmationMediator>();
    add<WindowGemsConfirmationMediator>();
    add<WindowLevelUpMediator>();
    add<WindowMapObjectSellMediator>();
    add<WindowPageInfoMediator>();
    add<WindowPrivacyPolicyMediator>();
    add<WindowRateUsMediator>();
    add<WindowReskinBuildingMediator>();
    add<WindowRewardMediator>();
    add<WindowUpgradeMapObjectMediator>();
    add<WindowWarningBlockMediator>();

    // What stands in them, mostly cells of their lists.
    ComponentTypes::Add<ProgressItemView>();
    ComponentTypes::Add<SkinViewComponent>();
    ComponentTypes::Add<WindowBankCardView>();
    ComponentTypes::Add<WindowCurrencyPurchaseResourceItem>();
    ComponentTypes::Add<WindowDelayedRewardCellView>();
    ComponentTypes::Add<WindowDelayedRewardScrollDelegate>();
    ComponentTypes::Add<WindowLevelUpOpenedItemView>();
    ComponentTypes::Add<WindowLevelUpRewardView>();
    ComponentTypes::Add<WindowPageInfoCell>();
    ComponentTypes::Add<WindowReskinBuildingItem>();
    ComponentTypes::Add<WindowUpgradeRequirementItem>();
}

void AddAutoWindows(AutoWindowsHandler& autoWindows) {
    autoWindows.Add(LevelUpAutoWindowTrigger());
}

}  // namespace game
