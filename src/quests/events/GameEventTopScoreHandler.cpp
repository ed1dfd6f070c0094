#include "quests/events/GameEventTopScoreHandler.h"

#include <algorithm>
#include <utility>

#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/data/StorageManager.h"
#include "core/utils/Randomizer.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "net/DesignModelManager.h"
#include "net/NetData.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/design/DesignModelExtension.h"
#include "net/records/Messages.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/HUDManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/HUDBehavioursHandler.h"
#include "windows/data/WindowTopScoreData.h"

namespace game {

// Goes by the reason in the answer: servers send it with different statuses, and a "not found" without one
// may come from a proxy.
static bool IsUnknownToServer(const NetData& data) {
    const ErrorCode reason = data.Refusal();
    return reason == ErrorCode::TopScoreNoPlayerEvent || reason == ErrorCode::TopScoreNoPlayerGroup ||
           reason == ErrorCode::TopScoreEventNotFound ||
           (data.Status == StatusCode::NOT_FOUND && reason != ErrorCode::Unknown);
}

using Stage = TopScoreEventState;

void GameEventTopScoreHandler::OnInitialize() {
    using This = GameEventTopScoreHandler;
    TopScoreNetRequests& server = NetManager().TopScore();
    Subscribe(server.FinishLevel().Received(), on<&This::OnScoreReported>(this));
    Subscribe(server.FinishLevel().Failed(), on<&This::OnReportFailed>(this));
    Subscribe(server.Leaderboard().Received(), on<&This::OnLeaderboard>(this));
    Subscribe(server.Leaderboard().Failed(), on<&This::OnLeaderboardFailed>(this));
    Subscribe(server.Completed().Received(), on<&This::OnCompleted>(this));
    Subscribe(server.Completed().Failed(), on<&This::OnCompleteFailed>(this));
    Subscribe(LocationManager().Loader().Instantiated(), on<&This::OnLocationInstantiated>(this));
    Subscribe(StorageManager().SavePostCompleteScenarios(), on<&This::TellEnd>(this));
}

// What the player earns before TryInitEvent is called counts as well.
void GameEventTopScoreHandler::OnLocationInstantiated() {
    if (CurrentSchedule()) TryStartTimer();
}

// --- the schedule ---

const TopScoreSettings& GameEventTopScoreHandler::Settings() const {
    return *DesignModelManager().GameObjectsSettings.TopScoreSettings();
}

const TopScoreEventSchedule* GameEventTopScoreHandler::TopSchedule() const {
    const DateTime now = DateHelper::TimeUtcNow();
    const auto& schedule = Settings().Schedule;
    const auto found = std::ranges::find_if(
        schedule, [&](const TopScoreEventSchedule& event) { return event.IsRunning(now); });
    return found != schedule.end() ? &*found : nullptr;
}

const TopScoreEventSchedule* GameEventTopScoreHandler::CurrentSchedule() const {
    const auto& schedule = Settings().Schedule;
    const auto found = std::ranges::find(schedule, Data().EventId, &TopScoreEventSchedule::Id);
    return found != schedule.end() ? &*found : nullptr;
}

int GameEventTopScoreHandler::TimeLeftEvent() const {
    const TopScoreEventSchedule* event = CurrentSchedule();
    if (!event) return 0;
    return int((event->StartTime + event->Duration - DateHelper::TimeUtcNow()).TotalSeconds());
}

int GameEventTopScoreHandler::NextEventStartTime() const {
    if (TopSchedule()) return -1;
    const DateTime now = DateHelper::TimeUtcNow();
    DateTime next = DateTime::Max();
    for (const TopScoreEventSchedule& event : Settings().Schedule)
        if (event.StartTime > now) next = std::min(next, event.StartTime);
    return next == DateTime::Max() ? -1 : DateHelper::TotalSeconds(next);
}

// --- from the start to the end ---

bool GameEventTopScoreHandler::TryInitEvent() {
    // A race that has left the schedule is over. What was earned there waits for the player.
    const bool isOld = Data().State != Stage::None && !CurrentSchedule();
    const Stage end = Data().PlayerScore > 0 ? Stage::Complete : Stage::None;
    if (isOld && Data().State != end) SetState(end);
    // The server may not have heard of the end of the last race.
    if (Data().State == Stage::None && Data().EventId != Guid() && TimeLeftEvent() <= 0)
        NetManager().TopScore().Complete(Data().EventId);

    const TopScoreEventSchedule* event = TopSchedule();
    if (event && Data().State == Stage::None && event->Id != Data().EventId &&
        GameValuesManager().Level().Value() >= Settings().RequiredLevel)
        SetState(Stage::Intro);
    TryStartTimer();
    return false;
}

void GameEventTopScoreHandler::SetState(Stage state) {
    if (state == Stage::Intro) {
        const TopScoreEventSchedule& event = *TopSchedule();
        Data().EventId = event.Id;
        Data().TargetId = event.TargetId;
        Data().PlayerScore = 0;
    }
    if (state == Stage::Complete || state == Stage::None) _sources.Clear();
    Data().State = state;
    DataUpdated(true);
    if (state == Stage::Intro) _onEventStarted.Invoke();
    _onGameEventStateUpdated.Invoke();
    HUDManager().Behaviours().CheckAppearance();
    // A new button of the HUD appears when a window closes, but the race begins without one.
    if (state == Stage::Intro) HUDManager().Behaviours().Show(HUDItem::MainHUDTopScore);
}

void GameEventTopScoreHandler::TryStartTimer() {
    const bool isActive = Data().State == Stage::Intro || Data().State == Stage::Active;
    if (!isActive || !_sources.IsEmpty()) return;
    using This = GameEventTopScoreHandler;
    _sources.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(), on<&This::OnSecondTick>(this));
    _sources.Add(GameValuesManager().All().OnResourceAdded(), on<&This::OnResourceAdded>(this));
    _sources.Add(LocationManager().OrderBoard().OnOrderCompleted, on<&This::OnOrderBoardCompleted>(this));
    OnSecondTick();
}

void GameEventTopScoreHandler::OnSecondTick() {
    if (TimeLeftEvent() <= 0 && DateHelper::IsConfirmed()) SetState(Stage::Complete);
}

// --- score ---

const TopScoreTarget* GameEventTopScoreHandler::Target() const {
    const auto& targets = Settings().Targets;
    const auto found = std::ranges::find(targets, Data().TargetId, &TopScoreTarget::Id);
    if (found != targets.end()) return &*found;
    return targets.empty() ? nullptr : &targets.front();
}

void GameEventTopScoreHandler::OnResourceAdded(GameValue resource, int amount) {
    UpdateProgress(TopScoreTargetType::Resource, resource, amount);
}

// Servers expect a report whenever the player gets something, also when that earns no points.
void GameEventTopScoreHandler::UpdateProgress(TopScoreTargetType type, GameValue resource, int amount) {
    if (_sources.IsEmpty()) return;
    const TopScoreTarget* target = Target();
    if (target && target->Type == type) {
        if (type == TopScoreTargetType::OrderBoard) Data().PlayerScore += target->TargetScore;
        for (const TopScoreResourceTargetScore& each : target->TargetResources) {
            if (type == TopScoreTargetType::Resource &&
                DesignModelExtension::ToGameValue(each.Resource) == resource)
                Data().PlayerScore += amount * each.Score;
        }
    }
    DataUpdated(true);
    ReportScore();
}

void GameEventTopScoreHandler::ReportScore() {
    _hasNewScore = _isReporting;
    if (std::exchange(_isReporting, true)) return;
    NetManager().TopScore().GetFinishLevel(Data().PlayerScore, Data().EventId);
}

// A refusal is an answer, too: a race that is over may take no more score, but still has a leaderboard. An
// answer that can't be read (CLIENT_ERROR) also counts, since nobody needs what it says.
void GameEventTopScoreHandler::OnReportFailed(const NetData& data) {
    OnReportEnded(data.IsRefused() || data.Status == StatusCode::CLIENT_ERROR);
}

void GameEventTopScoreHandler::OnReportEnded(bool isAnswered) {
    _isReporting = false;
    if (_hasNewScore) return ReportScore();
    if (!std::exchange(_isBoardWanted, false)) return;
    if (isAnswered) {
        NetManager().TopScore().GetLeaderboard(Data().EventId);
    } else {
        _onLeaderboardReceiveFailed.Invoke();
    }
}

// --- what the player taps ---

void GameEventTopScoreHandler::HudButtonClicked() {
    if (!Data().HudClicked) {
        Data().HudClicked = true;
        DataUpdated(true);
    }
    switch (Data().State) {
        case Stage::None:
            return;
        case Stage::Intro:
            WindowsManager().Open(WindowType::UI_Window_TopScore_DeliveryTime);
            return SetState(Stage::Active);
        case Stage::Active:
            return ShowLeaderboard(false);
        case Stage::Complete:
            return ShowLeaderboard(true);
    }
}

void GameEventTopScoreHandler::ShowLeaderboard(bool isFinal) {
    auto data = std::make_shared<WindowTopScoreData>();
    if (isFinal) data->OnClose = whileAlive(this, [this](int place) { FinishEvent(place); });
    WindowsManager().Open(WindowType::UI_Window_TopScore, std::move(data));
}

void GameEventTopScoreHandler::DeliveryGoButtonClicked() {
    if (Data().PlayerScore > 0) return ShowLeaderboard(false);
    const TopScoreTarget* target = Target();
    if (!target) return;
    if (target->Type == TopScoreTargetType::OrderBoard) {
        LocationManager().Hint().FindMapObjectByType("Building_OrderBoard");
    } else if (!target->TargetResources.empty()) {
        const auto chosen = Randomizer::GetRandomElement(target->TargetResources);
        LocationManager().Hint().FindResource(DesignModelExtension::ToGameValue(chosen.Resource));
    }
}

// --- the end ---

const TopScoreLeague* GameEventTopScoreHandler::League() const {
    const auto& leagues = Settings().Leagues;
    const auto found = std::ranges::find(leagues, Data().LeagueId, &TopScoreLeague::Order);
    return found != leagues.end() ? &*found : nullptr;
}

std::vector<ResourceAmount> GameEventTopScoreHandler::GetRewardsForPlace(int place) const {
    std::vector<ResourceAmount> rewards;
    const TopScoreLeague* league = League();
    if (!league) return rewards;
    for (const TopScoreLeagueReward& range : league->Rewards) {
        if (range.PlaceFrom <= place && place <= range.PlaceTo)
            rewards.insert(rewards.end(), range.Items.begin(), range.Items.end());
    }
    return rewards;
}

std::string_view GameEventTopScoreHandler::GetRewardIconName(int place) const {
    static constexpr std::string_view _rewardBoxIconNames[] = {
        "QV_UI_Labe_Leaderboard_BoxBronze", "QV_UI_Labe_Leaderboard_BoxBlue",
        "QV_UI_Labe_Leaderboard_BoxGreen", "QV_UI_Labe_Leaderboard_BoxViolet"};
    const TopScoreLeague* league = League();
    if (!league) return {};
    const auto range = std::ranges::find_if(league->Rewards, [place](const TopScoreLeagueReward& reward) {
        return reward.PlaceFrom <= place && place <= reward.PlaceTo;
    });
    if (range == league->Rewards.end()) return {};
    return _rewardBoxIconNames[std::min(size_t(range->Type), std::size(_rewardBoxIconNames) - 1)];
}

void GameEventTopScoreHandler::FinishEvent(int place) {
    WindowsManager().Open(
        WindowType::UI_Window_TopScore_Reward,
        std::make_shared<WindowTopScoreRewardData>(std::to_string(Data().PlayerScore), place,
                                                   DesignModelExtension::ToModel(GetRewardsForPlace(place))));
}

void GameEventTopScoreHandler::FinishEventCollectRewards(int place) {
    if (Data().State != Stage::Complete) return;
    for (const ResourceAmountModel& reward : DesignModelExtension::ToModel(GetRewardsForPlace(place)))
        GameValuesManager().All().Add(reward.Resource, reward.Amount, true);
    SetState(Stage::None);
    _isEndUnanswered = true;
    TellEnd();
}

// The server then forgets the race. It isn't told while a scene holds back all saving: if the game is killed,
// the player must be able to claim the reward again.
void GameEventTopScoreHandler::TellEnd() {
    if (_isEndUnanswered && Data().State == Stage::None && StorageManager().CanSave())
        NetManager().TopScore().Complete(Data().EventId);
}

// --- what the server answers ---

void GameEventTopScoreHandler::RequestLeaderBoard() {
    _isBoardWanted = true;
    ReportScore();
}

void GameEventTopScoreHandler::OnLeaderboard(const TopScoreGetLeaderboardResult& result) {
    if (!Contains(result.Members, UserManager().UserId(), &LeaderboardMember::PlayerId)) OnPlaceUnknown();
    _onLeaderboardReceived.Invoke(result.Members);
}

void GameEventTopScoreHandler::OnLeaderboardFailed(const NetData& data) {
    if (IsUnknownToServer(data)) OnPlaceUnknown();
    _onLeaderboardReceiveFailed.Invoke();
}

// The server doesn't know the player's place. That is final when the race has left the schedule, or when the
// player has earned nothing: then the next race can begin. A score on its way may still bring a place.
void GameEventTopScoreHandler::OnPlaceUnknown() {
    const bool isFinal = !CurrentSchedule() || Data().PlayerScore == 0;
    if (Data().State == Stage::Complete && isFinal && !_isReporting) SetState(Stage::None);
}

void GameEventTopScoreHandler::OnCompleted(const TopScoreCompleteEventResult& result) {
    _isEndUnanswered = false;
    Data().LeagueId = result.NextLeague;
    Settle();
}

void GameEventTopScoreHandler::OnCompleteFailed(const NetData& data) {
    if (data.Refusal() != ErrorCode::Unknown) _isEndUnanswered = false;
    if (IsUnknownToServer(data)) Settle();
}

// Forgets the race, so that the server isn't told again. The next one may have begun: that is kept.
void GameEventTopScoreHandler::Settle() {
    if (Data().State == Stage::None && TimeLeftEvent() <= 0) Data().EventId = {};
    DataUpdated(true);
}

}  // namespace game
