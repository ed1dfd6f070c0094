// The race for places, from its start to the reward.
#include "core/data/StorageManager.h"
#include "location/LocationFixture.h"
#include "net/NetRequests.h"
#include "net/records/Messages.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/events/TopScoreWindows.h"

namespace game {
namespace {

using enum WindowType;
using State = TopScoreEventState;

// Drives a whole simulated game through the race: it starts, harvests earn points, time runs out,
// the leaderboard answer gives the place, and the reward is paid. The fixture brings up a
// logged-in player with no window open, and each test then moves the event handler on by hud
// clicks, waiting and handed-in server answers. Nothing arrives by itself, so a test has to open
// the board before it gives an answer, and has to wait before it looks at the windows. The last
// test builds its own game because it has to replace it midway.
class TopScoreTest : public testing::Test {
protected:
    TopScoreTest() {
        game.Play();
        game.LogIn();
        // Level 3 is the lowest at which a race begins; at level 2 TryInitEvent leaves the state
        // at None.
        game.SetLevel(3);
        event = &Context::Managers()->GameEventManager->GameEventTopScoreHandler();
        CloseOthers();
    }

    static int Get(GameValue value) { return Context::Managers()->GameValuesManager->All().Get(value); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    // Closes the other windows that the day brings.
    void CloseOthers() {
        // Closing one window can bring up the next, so this repeats until a wait passes with none
        // open.
        do {
            Windows().CloseAll();
            Wait();
        } while (Windows().CurrentType() != None);
    }
    // 5 heads of corn, for 2 points each.
    static void Harvest() {
        Context::Managers()->GameValuesManager->All().Add(GameValue::Resource_2002, 5, true);
    }
    // The extra step without a duration gives the game one more frame to react to what the elapsed
    // time set off.
    void Wait(double seconds = 1) { game.Step(Duration::Seconds(seconds)), game.Step(); }
    // Gives the server's answer, in which this many others are better than the player.
    void ShowBoard(int better) {
        TopScoreGetLeaderboardResult board;
        for (int i = 0; i < 12; ++i)
            board.Members.push_back({.PlayerId = Guid::New(), .Name = "Somebody", .Score = 100 - i});
        board.Members[0].Score = 1;  // they need not come in order
        // Row 0 now has the lowest score, so the rows from 1 on lead. With better = 1 the player
        // gets row 2 and 98 points, behind only the 99 of row 1. The 12 rows allow better to go
        // from 0 to 10.
        board.Members[size_t(better) + 1].PlayerId = Context::Managers()->UserManager->UserId();
        Context::Managers()->NetManager->TopScore().Leaderboard().Give(board);
        Wait();
    }

    // Declared before event, so that it is destroyed after it and the reference never outlives the
    // game.
    PlayedGame game;
    Ref<GameEventTopScoreHandler> event;
};

TEST_F(TopScoreTest, EndsWithTheRewardForThePlayersPlace) {
    event->TryInitEvent();
    ASSERT_EQ(event->EventState(), State::Intro);
    event->HudButtonClicked();
    Wait();
    EXPECT_EQ(Windows().CurrentType(), UI_Window_TopScore_DeliveryTime);
    Windows().Close();
    Harvest();
    Harvest();
    EXPECT_EQ(event->Data().PlayerScore, 20);

    // One second past the end, so that the race is surely over.
    Wait(event->TimeLeftEvent() + 1);
    Wait();
    CloseOthers();
    ASSERT_EQ(event->EventState(), State::Complete);
    // A harvest after the end must leave the score at 20.
    Harvest();
    EXPECT_EQ(event->Data().PlayerScore, 20);

    // Without an answer nobody knows the place, and the player can try again.
    event->HudButtonClicked();
    Wait();
    Windows().Provider().TryGet(UI_Window_TopScore)->Close();
    Wait();
    EXPECT_EQ(Windows().CurrentType(), None);

    event->HudButtonClicked();
    Wait();
    ShowBoard(1);
    Windows().Provider().TryGet(UI_Window_TopScore)->Close();
    Wait();
    ASSERT_EQ(Windows().CurrentType(), UI_Window_TopScore_Reward);
    // Taken before the reward is paid, since the checks below compare differences and not totals.
    const int gems = Get(GameValue::Hard), coins = Get(GameValue::Soft);
    // Has to exist before the reward is collected, or a message sent too early would go unseen.
    ShownLog log{Channel::ClientServer};
    const auto isServerTold = [&] {
        return std::ranges::any_of(
            log.Lines, [](const std::string& line) { return line.find("topscore/complete") != line.npos; });
    };
    // While a scene runs the reward is credited at once, but the server hears of it only after the
    // scene has ended. The scene also removes the reward window, so the reward is collected by a
    // direct call.
    ScenarioDirector& scenes = Context::Managers()->Scenarios->Director();
    scenes.Run(LocationType::Location_01, 3);  // takes the window away
    Wait();
    event->FinishEventCollectRewards(1);
    EXPECT_EQ(Get(GameValue::Hard), gems + 5);
    EXPECT_EQ(Get(GameValue::Soft), coins + 100);
    EXPECT_EQ(event->EventState(), State::None);
    EXPECT_FALSE(isServerTold()) << "the reward is lost when the game is killed now";
    scenes.CutShort();
    Wait();
    EXPECT_TRUE(isServerTold());

    // The league counts from the next race on, which has a start of its own.
    Context::Managers()->NetManager->TopScore().Completed().Give({.NextLeague = 1});
    EXPECT_EQ(event->GetRewardIconName(1), "QV_UI_Labe_Leaderboard_BoxViolet");
    event->TryInitEvent();
    EXPECT_EQ(event->EventState(), State::Intro);
    EXPECT_EQ(event->Data().PlayerScore, 0);
}

// The schedule covers only a few days, so the race of a player who was away may be gone from it.
TEST_F(TopScoreTest, KeepsTheRewardOfAPlayerWhoWasAway) {
    auto& schedule = const_cast<std::vector<TopScoreEventSchedule>&>(
        Context::Managers()->DesignModelManager->GameObjectsSettings.TopScoreSettings()->Schedule);
    enum Answer { Board, BoardWithoutThePlayer, Refusal };
    for (const Answer answer : {Board, BoardWithoutThePlayer, Refusal}) {
        SCOPED_TRACE(answer);
        event->TryInitEvent();
        ASSERT_EQ(event->EventState(), State::Intro);
        Harvest();
        // Emptied before the reload, so that the returning player's race is no longer in the
        // schedule; the old days are kept for the next pass.
        const auto days = std::exchange(schedule, {});
        game.Reload();
        CloseOthers();
        event->TryInitEvent();
        ASSERT_EQ(event->EventState(), State::Complete);
        event->HudButtonClicked();
        Wait();
        if (answer == Board) {
            ShowBoard(1);
            Windows().Provider().TryGet(UI_Window_TopScore)->Close();
            Wait();
            const int gems = Get(GameValue::Hard);
            Windows().Provider().TryGet(UI_Window_TopScore_Reward)->Close();
            EXPECT_EQ(Get(GameValue::Hard), gems + 5);
        } else if (answer == BoardWithoutThePlayer) {
            // The first empty board must not end the race, as the score may not have reached the
            // server yet. Only the second one, after a wait, does.
            event->RequestLeaderBoard();
            Context::Managers()->NetManager->TopScore().Leaderboard().Give({});
            EXPECT_EQ(event->EventState(), State::Complete) << "the server is only now told the score";
            Wait();
            Context::Managers()->NetManager->TopScore().Leaderboard().Give({});
            CloseOthers();
        } else {
            NetData unknown;
            unknown.Status = StatusCode::NOT_FOUND;
            unknown.Data = R"({"ErrorCode":"TopScoreEventNotFound"})";
            Context::Managers()->NetManager->TopScore().Leaderboard().Fail(unknown);
            CloseOthers();
        }
        EXPECT_EQ(event->EventState(), State::None) << "the next one can begin";
        schedule = days;
        // The restored schedule has the same days again, so the finished race's id is cleared
        // before the next pass starts one from it.
        event->Data().EventId = {};
    }
}

// The server may never have heard of a player who has earned nothing, and take no score after the end.
TEST_F(TopScoreTest, WhoeverHasEarnedNothingGoesOnToTheNextRace) {
    event->TryInitEvent();
    Wait(event->TimeLeftEvent() + 1);
    CloseOthers();
    ASSERT_EQ(event->EventState(), State::Complete);
    ASSERT_EQ(event->Data().PlayerScore, 0);
    // With no points there is no reward to lose, so the refusal ends this race and the next can
    // start at once.
    event->HudButtonClicked();
    Wait();
    NetData unknown;
    unknown.Status = StatusCode::BAD_REQUEST;
    unknown.Data = R"({"ErrorCode":"TopScoreNoPlayerEvent"})";
    Context::Managers()->NetManager->TopScore().Leaderboard().Fail(unknown);
    CloseOthers();
    event->TryInitEvent();
    EXPECT_EQ(event->EventState(), State::Intro);
}

TEST_F(TopScoreTest, BeginsOnceAndNotBelowItsLevel) {
    game.SetLevel(2);
    event->TryInitEvent();
    EXPECT_EQ(event->EventState(), State::None);
    game.SetLevel(3);
    event->TryInitEvent();
    Harvest();
    // A second call during a race must not restart it: the 5 heads at 2 points each still count as
    // 10.
    event->TryInitEvent();
    EXPECT_EQ(event->Data().PlayerScore, 10);
    EXPECT_EQ(event->NextEventStartTime(), -1);
}

TEST_F(TopScoreTest, KeepsThePlayersRowInSight) {
    event->TryInitEvent();
    // The first click brings the delivery window, so it takes a second one to reach the board.
    event->HudButtonClicked();
    Windows().Close();
    event->HudButtonClicked();
    Wait();
    // Eight better players put the player at data index 8, too far down to be seen at first, so
    // the bottom cell stands in for the row until the list is scrolled there.
    ShowBoard(8);
    auto& view = static_cast<WindowTopScoreView&>(Windows().Provider().TryGet(UI_Window_TopScore)->View());
    EXPECT_FALSE(view.PlayerTopCell->Object().IsActive());
    EXPECT_TRUE(view.PlayerBottomCell->Object().IsActive());
    view.Scroller->JumpToDataIndex(8);
    EXPECT_FALSE(view.PlayerBottomCell->Object().IsActive());
}

// The score is sent at once. If there is no session, that starts a login, which saves to the disk.
TEST(TopScore, SendingAPointSavesAllOfAFrameOrNothing) {
    // Looks the values up on each call, because the game is replaced below and a kept reference
    // would still point into the old one.
    const auto values = []() -> AllGameValuesHandler& {
        return Context::Managers()->GameValuesManager->All();
    };
    std::optional<PlayedGame> game{std::in_place};
    game->Play();
    game->LogIn();
    game->SetLevel(3);
    auto& event = Context::Managers()->GameEventManager->GameEventTopScoreHandler();
    event.TryInitEvent();
    event.HudButtonClicked();
    game->Step();
    ASSERT_TRUE(Context::Managers()->StorageManager->SaveToDisk());
    const int coins = values().Get(GameValue::Soft), gems = values().Get(GameValue::Hard);
    values().Add(GameValue::Soft, 7, true);
    // The scoring harvest stands between the two gains of 7, so a save made during it would hold
    // the coins without the gems.
    values().Add(GameValue::Resource_2002, 5, true);
    values().Add(GameValue::Hard, 7, true);
    // Without a point nothing would be sent, and the test would pass without testing anything.
    ASSERT_GT(event.Data().PlayerScore, 0);
    game->Step();

    // The battery dies: the disk has only what was flushed.
    const TestFolder disk;
    std::filesystem::copy(game->DataFolder + "/Profile/files.copy", disk / "files.copy");
    // Destroys the first game before building the second, which is why the file was copied out
    // beforehand. It must be back in place before Play.
    game.emplace();
    std::filesystem::create_directories(game->DataFolder + "/Profile");
    std::filesystem::copy(disk / "files.copy", game->DataFolder + "/Profile/files.copy");
    game->Play();
    // Both gains are 7 if the frame was saved and 0 if it was not; a save from the middle would
    // give 7 against 0.
    EXPECT_EQ(values().Get(GameValue::Soft) - coins, values().Get(GameValue::Hard) - gems);
}

}  // namespace
}  // namespace game
