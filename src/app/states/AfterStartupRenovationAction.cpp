#include "app/states/AfterStartupRenovationAction.h"

#include "analytics/AnalyticsEventsConstant.h"
#include "core/actions/ActionManager.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Frame.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/player/ClosedLocation.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "ui/WindowsManager.h"
#include "windows/offers/WindowPack.h"
#include "windows/rewards/WindowDelayedReward.h"
#include "windows/rewards/WindowLevelUp.h"

namespace game {
namespace {

// Waits for story scenes only: a tutorial leaves the player free, and may last.
class WaitForScenarioEndAction : public ActionBase {
    bool Do() override {
        ScenarioDirector& director = Scenarios().Director();
        if (!director.Processing()) return true;
        CompleteOn(director.CompleteAll());
        return false;
    }
};

// The reward of a level that was reached before the last end of the game.
class CheckLevelRewardAction : public ActionBase {
    bool Do() override {
        const int level = GameValuesManager().Level().Value();
        if (UserManager().SyncData().LastCollectedLevelReward >= level) return true;
        WindowsManager().Open(WindowType::UI_Window_LevelUp, std::make_shared<WindowLevelUpData>(level));
        _closed.Add(WindowsManager().CLOSE_ALL(), on<&CheckLevelRewardAction::OnCloseAll>(this));
        return false;
    }

    void OnCloseAll() {
        _closed.Clear();
        // If a story scene has begun meanwhile, the next windows have to wait for its end.
        ScenarioDirector& director = Scenarios().Director();
        director.Processing() ? CompleteOn(director.CompleteAll()) : Complete();
    }

    void Dispose() override { _closed.Clear(); }

    Subscriptions _closed;
};

// The gift of the day.
class ShowDailyBonusAction : public ActionBase {
    bool Do() override {
        if (!DailyBonusManager().IsGiftCanClaim()) return true;
        DailyBonusManager().OnStartup();
        // No window has opened: a new player has nothing to claim yet.
        if (WindowsManager().State() == StateWindowManager::Free && !WindowsManager().IsQueueExist())
            return true;
        CompleteOn(WindowsManager().CLOSE_ALL());
        return false;
    }
};

// A task of an earlier day was fulfilled, and its reward not taken.
class DailyTaskDelayedRewardAction : public ActionBase {
    bool Do() override {
        LocationDailyTaskHandler& task = LocationManager().DailyTask();
        const auto rewards = task.GetDelayedRewards();
        if (rewards.empty()) return true;
        WindowsManager().Open(
            WindowType::UI_Window_DelayedReward,
            std::make_shared<WindowDelayedRewardData>(
                rewards, RewardSource{LocationOpenType::LocationDailyTask,
                                      std::string(AnalyticsEventsConstant::PM_DAILY_TASK)}));
        task.ClearDelayedRewards();
        CompleteOn(WindowsManager().CLOSE_ALL());
        return false;
    }
};

// The airship has left by itself, with full crates.
class DeliveryDelayedRewardAction : public ActionBase {
    bool Do() override {
        if (!LocationManager().Delivery().TryShowDelayedReward()) return true;
        CompleteOn(WindowsManager().CLOSE_ALL());
        return false;
    }
};

// Shows what closed locations still owe, each in a window of its own, one after another.
class ClosedLocationsAction : public ActionBase {
    // Opens the next window. False when nothing is owed any more.
    virtual bool ShowNext() = 0;

    bool Do() final {
        if (!ShowNext()) return true;
        _closed.Add(WindowsManager().CLOSE(), on<&ClosedLocationsAction::OnClose>(this));
        return false;
    }
    void OnClose(WindowType type) {
        if (type != WindowType::UI_Window_Rewards) return;
        _closed.Clear();
        if (Do()) Complete();
    }
    void Dispose() override { _closed.Clear(); }

    Subscriptions _closed;
};

class ClosedLocationEarningsAction : public ClosedLocationsAction {
    bool ShowNext() override {
        for (const LocationType location : LocationManager().Management().GetClosedLocations()) {
            ClosedLocation closed(*this, location);
            const auto rewards = closed.IsLeft() ? closed.TakeEarned() : std::vector<ResourceAmountModel>();
            if (rewards.empty()) continue;
            WindowsManager().Open(
                WindowType::UI_Window_DelayedReward,
                std::make_shared<WindowDelayedRewardData>(
                    rewards, RewardSource{LocationOpenType::AdventureChallengeRewardAction,
                                          std::string(AnalyticsEventsConstant::PM_ADVENTURE_CAMP)}));
            return true;
        }
        return false;
    }
};

class ClosedLocationExchangeAction : public ClosedLocationsAction {
    bool ShowNext() override {
        for (const LocationType location :
             LocationManager().Management().GetLocationsWithNotReceivedRewards()) {
            ClosedLocation closed(*this, location);
            if (!closed.IsLeft()) continue;
            const ClosedLocation::Exchange exchange = closed.TakeGathered();
            if (exchange.Given.empty()) continue;
            WindowsManager().Open(
                WindowType::UI_Window_DelayedRewardExchange,
                std::make_shared<WindowDelayedRewardEchangeData>(
                    exchange.Received, exchange.Given,
                    RewardSource{LocationOpenType::ClosedLocationRewardAction, "WindowDelayedReward"},
                    location));
            return true;
        }
        return false;
    }
};

// A present for those who have joined the community.
class JoinUsRewardAction : public ActionBase {
    bool Do() override {
        const General& player = UserManager().SyncData();
        if (!player.IsJoinedToDiscord || player.IsDiscordJoinedRewardCollected) return true;
        const auto rewards =
            DesignModelExtension::ToModel(DesignModelManager().JoinUsSettings.DiscordConfiguration()->Reward);
        WindowsManager().Open(WindowType::UI_Window_DelayedReward,
                              std::make_shared<WindowDelayedRewardData>(
                                  rewards,
                                  RewardSource{LocationOpenType::JoinUsRewardAction,
                                               std::string(AnalyticsEventsConstant::P_DISCORD)},
                                  "TXT_JOIN_US_REWARD"));
        // The window has saved the reward: the player gets it even if the game ends before it is claimed.
        UserManager().SetIsDiscordJoinedRewardCollected(true);
        CompleteOn(WindowsManager().CLOSE_ALL());
        return false;
    }
};

// Waits until the player has nothing to do with a scene, a window or a hint.
class CalmMomentAction : public ActionBase {
protected:
    virtual bool IsDue() = 0;
    virtual void Begin() = 0;  // the moment has come
    virtual bool WaitsForHint() const { return true; }

    void WaitForCalm() {
        _waiting.Add(GlobalTimersManagers().TimerManager().TICK(), on<&CalmMomentAction::Watch>(this));
    }
    void Dispose() override { _waiting.Clear(); }

private:
    void Watch() {
        constexpr float Calm = 3;  // a player who taps is busy
        _calm = IsDue() && IsFreeMoment() ? _calm + Engine::Frame().UnscaledDelta() : 0;
        if (_calm < Calm) return;
        _waiting.Clear();
        Begin();
    }
    bool IsFreeMoment() const {
        return !Scenarios().Director().IsAnyActiveScenarioExist() &&
               !TriggersManager().Predictions().IsActive() &&
               WindowsManager().State() == StateWindowManager::Free && !WindowsManager().IsQueueExist() &&
               LocationManager().Input().State() == LocationInputHandlerState::Normal &&
               !GameStateManager().Transitioning() && Engine::Input().Touches().empty() &&
               !(WaitsForHint() && LocationManager().Hint().TooltipHint().IsPointing());
    }

    Subscriptions _waiting;
    float _calm = 0;  // seconds
};

// Shows an offer if one is due, whether it is new or left from before.
class PackAction : public CalmMomentAction {
public:
    PackAction(WindowType window, PackOffer& offer, LocationOpenType atStart, LocationOpenType afterJourney)
        : _window(window), _offer(offer), _atStart(atStart), _afterJourney(afterJourney) {}

private:
    bool Do() override {
        if (!_offer.IsNeedShowWindow()) return true;
        WaitForCalm();
        return false;
    }
    bool IsDue() override { return true; }
    void Begin() override { _offer.IsNeedShowWindow() ? Offer() : Complete(); }
    void Offer() {
        const bool isJourney = LocationManager().Loader().IsSceneReloaded();
        WindowsManager().Open(_window,
                              std::make_shared<WindowPackData>(isJourney ? _afterJourney : _atStart));
        CompleteOn(WindowsManager().CLOSE_ALL());
    }

    WindowType _window;
    PackOffer& _offer;
    LocationOpenType _atStart, _afterJourney;
};

// Begins or ends a race for places when it is time. That shows in a button of the HUD, not in a window.
class GameEventTopScoreAction : public ActionBase {
    bool Do() override {
        if (!GameEventManager().GameEventTopScoreHandler().TryInitEvent()) return true;
        CompleteOn(WindowsManager().CLOSE_ALL());
        return false;
    }
};

// A voyage begins when one is due, and shows itself.
class GameEventTaskAction : public ActionBase {
    bool Do() override {
        GameEventManager().GameEventTaskDataHandler().TryInitEvent();
        return true;
    }
};

// Lasts until the next full hour, when events begin and days end: whoever stays on an island finds new chests
// there, too. An event that had to wait for the last one begins as soon as that is settled.
class NextHourAction : public CalmMomentAction {
    static int64_t Hour() { return DateHelper::TimeUtcNow().Ticks / Duration::Hours(1).Ticks; }
    GameEventTopScoreHandler& Race() const { return GameEventManager().GameEventTopScoreHandler(); }
    GameEventTaskDataHandler& Voyage() const { return GameEventManager().GameEventTaskDataHandler(); }
    bool IsRaceDue() const { return _hadRace && Race().IsSettled(); }
    // The voyage's window would take away an arrow that leads to another island.
    bool IsVoyageDue() const {
        return _hadVoyage && Voyage().IsEventStateNone() &&
               !LocationManager().Hint().TooltipHint().IsPointingAtControl();
    }

    bool Do() override {
        _hour = Hour();
        _hadRace = !Race().IsSettled();
        _hadVoyage = !Voyage().IsEventStateNone();
        WaitForCalm();
        return false;
    }
    bool IsDue() override { return Hour() != _hour || IsRaceDue() || IsVoyageDue(); }
    // An arrow may stay for long. It holds back a new hour, but an event only as IsVoyageDue says.
    bool WaitsForHint() const override { return !IsRaceDue() && !IsVoyageDue(); }
    void Begin() override {
        if (Hour() == _hour) {
            if (IsRaceDue()) {
                Race().TryInitEvent();
                _hadRace = !Race().IsSettled();
            }
            if (IsVoyageDue()) {
                Voyage().TryInitEvent();
                _hadVoyage = !Voyage().IsEventStateNone();
            }
            return WaitForCalm();
        }
        LocationManager().TreasureLock().LocationPostInitialize();
        Complete();
    }

    int64_t _hour = 0;
    bool _hadRace = false, _hadVoyage = false;
};

}  // namespace

bool AfterStartupRenovationAction::Do() {
    _leaving.Add(LocationManager().Loader().Leaving(), on<&AfterStartupRenovationAction::OnLeaving>(this));
    AddAction(std::make_shared<WaitForScenarioEndAction>());
    AddAction(std::make_shared<CheckLevelRewardAction>());
    AddAction(std::make_shared<ShowDailyBonusAction>());
    AddAction(std::make_shared<DailyTaskDelayedRewardAction>());
    AddAction(std::make_shared<DeliveryDelayedRewardAction>());
    AddAction(std::make_shared<ClosedLocationEarningsAction>());
    AddAction(std::make_shared<ClosedLocationExchangeAction>());
    AddAction(std::make_shared<JoinUsRewardAction>());
    if (_isArrival) {
        AddAction(std::make_shared<PackAction>(
            WindowType::UI_Window_StarterPack, AmbercrestSdkManager().StarterPackIAPHandler(),
            LocationOpenType::StarterPackSessionStart, LocationOpenType::StarterPackLocationChange));
        AddAction(std::make_shared<PackAction>(
            WindowType::UI_Window_PromoPack, AmbercrestSdkManager().PromoPackIAPHandler(),
            LocationOpenType::PromoPackSessionStart, LocationOpenType::PromoPackLocationChange));
    }
    AddAction(std::make_shared<GameEventTopScoreAction>());
    AddAction(std::make_shared<GameEventTaskAction>());
    AddAction(std::make_shared<NextHourAction>());
    return true;
}

// The windows that still wait are dropped on leaving. Those that are still due come after the journey.
void AfterStartupRenovationAction::OnLeaving() {
    const auto self = shared_from_this();
    _leaving.Clear();
    ForceComplete();
    ActionManager().RemoveAction(*this);
}

void AfterStartupRenovationAction::OnComplete() {
    AddNewQueue(std::make_shared<AfterStartupRenovationAction>(false));
}

}  // namespace game
