#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/data/BaseDataHandler.h"
#include "core/data/ProfileOwner.h"
#include "core/types/GameValue.h"
#include "net/records/ClientProfile.h"
#include "net/records/GameEventRecords.h"

namespace game {

struct LeaderboardMember;
struct NetData;
struct TopScoreCompleteEventResult;
struct TopScoreFinishLevelResult;
struct TopScoreGetLeaderboardResult;

// The race for places. For as long as an event of the schedule runs, the player gathers score with orders or
// with certain goods, in a group that the server puts together. At the end the place decides on the reward
// and on the league of the next race.
class GameEventTopScoreHandler : public ProfileOwner<BaseDataHandler, &ClientProfile::GameEventTopScoreData> {
public:
    // --- what the windows and the HUD show ---

    TopScoreEventState EventState() const { return Data().State; }
    int TimeLeftEvent() const;             // seconds; zero or less when it is over
    int NextEventStartTime() const;        // Unix time; -1 while one runs, and when none is planned
    const TopScoreTarget* Target() const;  // what brings points; null without any
    // The player has earned something for the first time and has never looked at the race.
    bool NeedToShowHudHint() const { return Data().PlayerScore == 1 && !Data().HudClicked; }
    // Of the player's league. Places are counted from 1.
    std::vector<ResourceAmount> GetRewardsForPlace(int place) const;
    std::string_view GetRewardIconName(int place) const;  // empty without a reward

    Listeners<>& OnGameEventStateUpdated() { return _onGameEventStateUpdated; }
    Listeners<>& OnEventStarted() { return _onEventStarted; }

    // Reports the player's latest score first.
    void RequestLeaderBoard();
    Listeners<const std::vector<LeaderboardMember>&>& OnLeaderboardReceived() {
        return _onLeaderboardReceived;
    }
    Listeners<>& OnLeaderboardReceivedFailed() { return _onLeaderboardReceiveFailed; }

    // --- what happens ---

    // The player has come into a location: begins a race that has not been run, or goes on with one. False:
    // there is no window to wait for.
    bool TryInitEvent();
    // No race is under way, and the server has answered to the end of the last one.
    bool IsSettled() const { return Data().State == TopScoreEventState::None && !_isEndUnanswered; }
    void HudButtonClicked();
    void DeliveryGoButtonClicked();  // shows how to earn score, or the score
    // The player has seen the reward of the last race, and gets it.
    void FinishEventCollectRewards(int place);
    void OnOrderBoardCompleted() { UpdateProgress(TopScoreTargetType::OrderBoard, GameValue::None, 1); }

    void OnInitialize() override;

protected:
    std::string FILE_NAME() const override { return "GameEventLeaderBoard"; }

private:
    const TopScoreSettings& Settings() const;
    const TopScoreEventSchedule* TopSchedule() const;      // the race that runs now
    const TopScoreEventSchedule* CurrentSchedule() const;  // the player's
    const TopScoreLeague* League() const;

    void SetState(TopScoreEventState state);
    void TryStartTimer();
    void OnSecondTick();
    void OnLocationInstantiated();
    void OnResourceAdded(GameValue resource, int amount);
    void UpdateProgress(TopScoreTargetType type, GameValue resource, int amount);
    void ReportScore();
    void OnScoreReported(const TopScoreFinishLevelResult&) { OnReportEnded(true); }
    void OnReportFailed(const NetData& data);
    void OnReportEnded(bool isAnswered);

    void ShowLeaderboard(bool isFinal);
    void FinishEvent(int place);
    void TellEnd();

    void OnLeaderboard(const TopScoreGetLeaderboardResult& result);
    void OnLeaderboardFailed(const NetData& data);
    void OnPlaceUnknown();
    void OnCompleted(const TopScoreCompleteEventResult& result);
    void OnCompleteFailed(const NetData& data);
    void Settle();

    bool _isEndUnanswered = false;
    bool _isReporting = false;    // the server is being told the score
    bool _hasNewScore = false;    // the score has changed since it was sent
    bool _isBoardWanted = false;  // ask for the leaderboard as soon as the server knows the score
    Subscriptions _sources;       // of score, and the time; while the race runs
    OneListener<> _onGameEventStateUpdated;
    OneListener<> _onEventStarted;
    OneListener<const std::vector<LeaderboardMember>&> _onLeaderboardReceived;
    OneListener<> _onLeaderboardReceiveFailed;
};

}  // namespace game
