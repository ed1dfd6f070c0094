/*
 * Registers the component types of the bank's windows and of the parts inside them, so that
 * templates can name them.
 */
#include "windows/Windows.h"

#include "engine/scene/Template.h"
#include "windows/RegisterWindow.h"
#include "windows/bank/WindowBankCard.h"
#include "windows/bank/WindowCurrencyPurchase.h"
#include "windows/bank/WindowEnergyBank.h"
#include "windows/bank/WindowEnergyBuyConfirmation.h"
#include "windows/bank/WindowEnergyFastBuy.h"
#include "windows/bank/WindowGemsConfirmation.h"

namespace game {

void RegisterBankWindows() {
    // The name comes from the mediator's ViewType, so two mediators that shared a view type would
    // be registered under the same name.
    RegisterWindow<WindowCurrencyPurchaseMediator>();
    RegisterWindow<WindowEnergyBankMediator>();
    RegisterWindow<WindowEnergyBuyConfirmationMediator>();
    RegisterWindow<WindowEnergyFastBuyFirstStageMediator>();
    RegisterWindow<WindowEnergyFastBuySecondStageMediator>();
    RegisterWindow<WindowGemsConfirmationMediator>();

    // What stands in them, mostly cells of their lists.
    ComponentTypes::Add<WindowBankCardView>();
    ComponentTypes::Add<WindowCurrencyPurchaseResourceItem>();
}

}  // namespace game
