/*
 * Lists a trader's active proposals in a scroll list and carries out at most one trade per
 * opening. The mediator takes the proposals from the map object, the list asks it for cells, and a
 * cell shows its proposal against what the player owns. Value changes and timer ticks refresh the
 * rows in place, whereas an update of the trader reloads the list. An exchange closes the window
 * first and then tells the trader, together with the scroll position.
 */
#include "windows/visitors/WindowMerchant.h"

#include <algorithm>
#include <string>

#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/clock/DateHelper.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowMerchantMediator> windows;
static const Components<WindowMerchantTradeItem> components;
// --- a proposal ---

void WindowMerchantTradeItem::Bind(Binder& bind) {
    bind("_required", _required)("_rewards", _rewards)("_exchangeButton", _exchangeButton);
    bind("_missing", _missing)("_timerHolder", _timerHolder)("_timerText", _timerText);
    bind("_blueBackground", _blueBackground);
    _exchangeButton->CLICK.Add(on<&WindowMerchantTradeItem::Exchange>(this));
}

// Clears what belongs to one use of the row, so that when it is used again it neither calls an old
// listener nor keeps old rewards. GetCellView adds the listener again.
void WindowMerchantTradeItem::OnDisable() {
    OnExchange.RemoveAll();
    _rewards->ReleaseAllInstances();
}

void WindowMerchantTradeItem::Show(const BaseWindowMediator& window, const TraderProposal& proposal) {
    _proposal = proposal;
    const SpriteResources& sprites = window.ResourcesManager().Sprite();
    const GameValue required = DesignModelExtension::ToGameValue(proposal.RequiredResource);
    const int owned = window.GameValuesManager().All().Get(required);
    const bool isEnough =
        window.GameValuesManager().All().IsEnough(required, proposal.RequiredResourceAmount);
    _required->SetResourceImage(sprites.Get(NameOf(required)));
    // What the player owns isn't capped: 3 of 5 shows as 3/5, and 12 of 5 as 12/5.
    _required->SetResourceCount(std::to_string(owned) + "/" +
                                std::to_string(proposal.RequiredResourceAmount));
    if (auto* description = _required->Object().Get<WindowTooltipDescriptionItem>()) {
        description->SetTitle(TitleOf(NameOf(required)));
        description->SetDescription(DescriptionOf(NameOf(required)));
    }
    // Exactly one of the two shows, so a trade can't be tapped while the resource falls short.
    _exchangeButton->Object().SetActive(isEnough);
    _missing->SetActive(!isEnough);

    ShowRewards(*_rewards, DesignModelExtension::ToModel(SortedByOrder(proposal.Rewards)), sprites);
    // Only temporary proposals show their time and the blue background, though UpdateTimers writes
    // the time into the other rows as well.
    const bool isTemporary = proposal.Type == TraderProposalType::Temporary;
    _timerHolder->SetActive(isTemporary);
    _blueBackground->SetActive(isTemporary);
}

// --- the window ---

void WindowMerchantView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_scroller", Scroller)("_tradeItem", TradeItem)("_chestRewards", ChestRewards);
}

void WindowMerchantMediator::ShowStart() {
    using This = WindowMerchantMediator;
    // Without a trader there is nothing to list, so the window closes before anything is
    // subscribed or filled.
    if (!Data().MapObject) return CloseSelf();
    MapObjectTrader& trader = *Data().MapObject;
    Subscribe(trader.OnTraderUpdated, on<&This::UpdateTrades>(this));
    Subscribe(trader.OnTimeUpdated, on<&This::UpdateTimers>(this));
    Subscribe(GameValuesManager().All().UIChanged(), on<&This::OnValueChanged>(this));
    for (const ResourceAmountModel& reward : trader.SpecialRewards()) {
        auto* item = Target().ChestRewards->Get<RewardResourceItem>();
        ShowReward(*item, reward, ResourcesManager().Sprite());
        item->SetResourceCount("x" + std::to_string(reward.Amount));
    }
    // The source has to be set before UpdateTrades, which reloads the list through it, and the
    // position comes last, once there are rows to scroll.
    Target().Scroller->SetSource(this);
    UpdateTrades();
    Target().Scroller->SetScrollPosition(Data().ListPosition);
}

// ShowStart adds the chest rewards anew at each opening, so they are released here, or they would
// pile up.
void WindowMerchantMediator::HideStart() {
    Target().Scroller->Clear();
    Target().ChestRewards->ReleaseAllInstances();
}

// Things from the last trade may still arrive. The rows are updated, not replaced, so that no tap is lost.
void WindowMerchantMediator::OnValueChanged(GameValue, int) {
    // A copy is passed because Show overwrites the row's own proposal while it goes on reading its
    // argument.
    for (auto* item : Target().Scroller->Object().GetAllInChildren<WindowMerchantTradeItem>())
        item->Show(*this, TraderProposal(item->Proposal()));
}

// Shows the proposals that are still open.
void WindowMerchantMediator::UpdateTrades() {
    // The list may run empty while the window is open, for instance when the last proposal ends,
    // and the window then closes.
    _proposals = Data().MapObject->GetActiveProposal();
    if (_proposals.empty()) return CloseSelf();
    Target().Scroller->ReloadKeepingPosition();
    UpdateTimers();
}

// Rows are all as high as the template, so the index doesn't matter.
float WindowMerchantMediator::GetCellViewSize(ScrollList&, int) {
    return Target().TradeItem->Object().Rectangle()->Size().Y;
}

// The list calls this for the row it needs. The time is set right away, so that a row scrolled
// into view doesn't wait for the next tick.
Component* WindowMerchantMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* item = list.GetCell(Target().TradeItem);
    item->Show(*this, _proposals[size_t(dataIndex)]);
    item->OnExchange.Add(on<&WindowMerchantMediator::Complete>(this));
    UpdateTimers();
    return item;
}

// Hidden rows as well, since they are filled before the window shows.
void WindowMerchantMediator::UpdateTimers() {
    if (!Data().MapObject) return;
    for (auto* item : Target().Scroller->Object().GetAllInChildren<WindowMerchantTradeItem>(true)) {
        // Each proposal's time counts from the trader's common start: with a start at 12:00, a
        // timer of two hours ends at 14:00, however late the window opens.
        const DateTime end = Data().MapObject->StartTime() + item->Proposal().Timer;
        item->SetTime(TimeFormatManager().FormatLeft(DateHelper::SecondsLeft(end)));
    }
}

// After a trade the window opens again by itself, perhaps under a finger that wants to tap on the map.
void WindowMerchantMediator::Complete(int order) {
    if (!HasAppeared()) return;
    // The trader and the position are read before Close, since HideStart clears the list. The
    // trader is told last, so that this window is already closing when the trade leads to the next
    // one.
    const Ref<MapObjectTrader> trader = Data().MapObject;
    const double position = Target().Scroller->ScrollPosition();
    Close();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Trader_Exchange);
    if (trader) trader->CompleteTraderProposal(order, position);
}

}  // namespace game
