/*
 * Keeps which proposals are closed and derives the rest from that: what is open, whether all is
 * done and whether the cloud shows. A proposal closes by a trade in CompleteTraderProposal or by
 * its timer in UpdateTrader, and both ways go through UpdateTrader, which saves, tells the
 * listener and opens the parting gift after the last one. The timers count from StartTime, set by
 * the first tap, and are looked at on a one-second tick that is needed only while a temporary
 * proposal is open.
 */
#include "mapobjects/visitors/MapObjectTrader.h"

#include <algorithm>
#include <iterator>
#include <memory>
#include <utility>

#include "content/audio/SoundController.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TooltipType.h"
#include "windows/data/VisitorWindowsData.h"
#include "windows/data/WindowRewardData.h"

namespace game {
namespace {

const Records<MapObjectTraderData> records;
const Components<MapObjectTrader> components;

ResourceAmountModel PriceOf(const TraderProposal& proposal) {
    return DesignModelExtension::ToModel(proposal.RequiredResource, proposal.RequiredResourceAmount);
}

}  // namespace

std::vector<TraderProposal> MapObjectTrader::GetActiveProposal() const {
    if (!_settings) return {};
    std::vector<TraderProposal> proposals = SortedByOrder(_settings->Proposals);
    std::erase_if(proposals, [&](const TraderProposal& proposal) {
        // An order that isn't in Status counts as open, so a new proposal in the settings needs no
        // entry.
        const bool* isClosed = _data.Status.Find(proposal.Order);
        return isClosed && *isClosed;
    });
    return proposals;
}

std::vector<ResourceAmountModel> MapObjectTrader::SpecialRewards() const {
    return _settings ? DesignModelExtension::ToModel(SortedByOrder(_settings->SpecialRewards))
                     : std::vector<ResourceAmountModel>();
}

// --- its life ---

void MapObjectTrader::PostInit() {
    _settings = DesignModelManager().GameObjectsSettings.GetTraderSettings(
        Type(), LocationManager().Management().CurrentLocationType(), true);
    // Timers have nothing to count from before the first visit, so they are left alone until
    // StartTime is set.
    if (_data.StartTime != DateTime()) UpdateTrader(false);
    _subscriptions.Add(GameValuesManager().All().UIChanged(), on<&MapObjectTrader::OnValueShown>(this));
    CheckReadyTrades();
}

void MapObjectTrader::OnDispose() {
    _ticking.Clear();
    _readyCloud.Show(*this, std::nullopt);
}

void MapObjectTrader::FogUnFaded() {
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Trader_Object);
    CheckReadyTrades();
}

void MapObjectTrader::OnPointerUp(PointerEvent*) {
    if (!Interactable()) return;  // he stands in fog
    // The start is stored and the timers are looked at before the window opens, so the window can
    // read StartTime.
    if (_data.StartTime == DateTime()) {
        _data.StartTime = DateHelper::TimeUtcNow();
        SaveProgress();
        UpdateTrader(false);
    }
    OpenWindow();
}

void MapObjectTrader::OpenWindow(double listPosition) {
    // The way back from the last reward comes here too, and ends here because nothing is left to
    // offer.
    if (IsTraderCompleted() || WindowsManager().CurrentType() == WindowType::UI_Window_Merchant) return;
    WindowsManager().Open(WindowType::UI_Window_Merchant,
                          std::make_shared<WindowMerchantData>(this, listPosition));
}

// --- time ---

// Proposals only end while the player can see it, since the last one brings a parting gift.
void MapObjectTrader::UpdateTrader(bool changed) {
    const DateTime now = DateHelper::TimeUtcNow();
    const bool isSeen = LocationManager().Loader().IsLoaded() && !Scenarios().Director().Processing();
    bool isAnyRunning = false;
    for (const TraderProposal& proposal : GetActiveProposal()) {
        if (proposal.Type != TraderProposalType::Temporary) continue;
        // With a start at 10:00 and a timer of 2 hours, it is over just after 12:00, not at 12:00
        // itself. If the player can't see it then or the time isn't confirmed, it counts as
        // running, so the tick goes on and closes it later.
        const bool isOver = isSeen && _data.StartTime + proposal.Timer < now && DateHelper::IsConfirmed();
        if (isOver) _data.Status.Set(proposal.Order, true);
        changed |= isOver;
        isAnyRunning |= !isOver;
    }
    if (!isAnyRunning) {
        _ticking.Clear();
    } else if (_ticking.IsEmpty()) {
        _ticking.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                     on<&MapObjectTrader::OnSecondTick>(this));
    }
    // Past this line something was closed. A completed trader has no open proposal left to close,
    // so the gift comes once, and Status has at least one entry to take the last from.
    if (!changed) return;
    SaveProgress();
    CheckReadyTrades();
    OnTraderUpdated.Invoke();
    if (!IsTraderCompleted()) return;
    const int last = std::prev(_data.Status.end())->first;
    WindowsManager().Open(
        WindowType::UI_Window_Rewards,
        std::make_shared<WindowRewardData>(
            SpecialRewards(), RewardSource{LocationOpenType::MapObjectTrader, std::to_string(last)}));
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Trader_Disappear);
}

void MapObjectTrader::OnSecondTick() {
    UpdateTrader(false);
    OnTimeUpdated.Invoke();
}

// --- trading ---

void MapObjectTrader::CompleteTraderProposal(int order, double listPosition) {
    const std::vector<TraderProposal> open = GetActiveProposal();
    const auto proposal = std::ranges::find(open, order, &TraderProposal::Order);
    // Closed and unknown orders end here, so a repeated call can't make the player pay twice.
    if (proposal == open.end()) return;
    const ResourceAmountModel price = PriceOf(*proposal);
    AllGameValuesHandler& values = GameValuesManager().All();
    if (!values.IsEnough(price.Resource, price.Amount)) return;

    const RewardSource source{LocationOpenType::MapObjectTrader, std::to_string(order)};
    auto reward = std::make_shared<WindowRewardData>(
        DesignModelExtension::ToModel(SortedByOrder(proposal->Rewards)), source);
    reward->Back = whileAlive(this, [this, listPosition] { OpenWindow(listPosition); });
    WindowsManager().Open(WindowType::UI_Window_Rewards, reward);
    values.Remove(price.Resource, price.Amount);
    _data.Status.Set(order, true);
    // The loop in there notices only timers, so the closed trade is passed on as a change. If it
    // was the last, the gift window is opened after this reward.
    UpdateTrader(true);
}

void MapObjectTrader::CheckReadyTrades() {
    // In fog the cloud is left as it is; FogUnFaded calls this again.
    if (!Interactable()) return;
    const bool isAnyReady = std::ranges::any_of(GetActiveProposal(), [this](const TraderProposal& proposal) {
        const ResourceAmountModel price = PriceOf(proposal);
        return GameValuesManager().All().IsEnough(price.Resource, price.Amount);
    });
    _readyCloud.Show(*this, isAnyReady ? std::optional(CloudInformationType::Tooltip_Ready) : std::nullopt);
}

}  // namespace game
