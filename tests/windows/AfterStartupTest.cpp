// What waits for the player on coming into a location.
#include <map>
#include <memory>
#include <set>

#include "TestScene.h"
#include "analytics/MarketingStandIn.h"
#include "analytics/MirabeamSdkInitialize.h"
#include "app/states/AfterStartupRenovationAction.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/actions/ActionManager.h"
#include "location/LocationFixture.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/pets/MapObjectBuildingAdventureCamp.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/NetData.h"
#include "net/NetRequests.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "ui/HUDManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/data/WindowTopScoreData.h"

namespace game {
namespace {

using enum WindowType;

// Runs a whole game frame by frame and checks which windows and payments meet a player who arrives
// in a location, and that what is owed is paid once. Gather leaves a debt behind: goods of a
// closed location that are to be changed for coins. The tests then start, reload or restart the
// game, step until a window is in front or let a set time pass, and compare the player's values
// with those noted before. Games are built in the test bodies, while windows and values are
// reached through the global context, so the accessors need a booted game.
class AfterStartup : public testing::Test, public Tracked {
protected:
    static constexpr LocationType Meadows = LocationType::Location_02;

    // The meadows have closed. The player had gathered 3 things there that are worth 4 coins each.
    void Gather(PlayedGame& game) {
        game.Boot();
        // The settings can be looked up only when the model is there, so the change waits for
        // OnLoaded. The handler must be in place before that, which is why the tests call Gather
        // before Play.
        Context::Managers()->DesignModelManager->OnLoaded().Add(on<&AfterStartup::BelongToMeadows>(this));
        LocationManagementHandler& locations = game.Locations().Management();
        // The status is written directly, so the location counts as closed from the start and no
        // time has to pass.
        locations.Data().ManagementData.Set(NameOf(Meadows), {.Status = LocationManagementStatus::Closed});
        Values().Add(Gathered, 3, true);
    }
    // Makes the things belong to the meadows: no resource of the demo belongs to one place only.
    void BelongToMeadows() {
        // The settings are handed out as const, so the test casts that away and changes the shared
        // object in place. Later lookups that return the same object see the change.
        auto& gathered = const_cast<Resource&>(
            *Context::Managers()->DesignModelManager->GameObjectsSettings.GetResourcesSettings(
                NameOf(Gathered)));
        gathered.Location = NameOf(Meadows);
        // Leaves exactly one reward, whether the design had none or several, so that index 0 below
        // is valid and nothing else is paid.
        gathered.LocationCloseRewards.resize(1);
        const Link<Resource> coins =
            Context::Managers()->DesignModelManager->GameObjectsSettings.GetResourcesSettings("Soft");
        // A named object, because it has to live until the link has been stored below. A temporary
        // would be gone at the end of its own statement.
        const LinkedDocument::Opened open(*coins.Document());
        gathered.LocationCloseRewards[0].Resource = coins;
        // With the 3 things from Gather this makes 3 * 4 = 12 coins, the sum that the tests
        // expect.
        gathered.LocationCloseRewards[0].Amount = 4;
    }
    // Asks the context on each call instead of keeping a reference, since some tests restart the
    // game halfway.
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    // Steps up to 1000 frames until the window is in front, then 60 more so that it can be used.
    // With None it waits until no window is left. A window that doesn't come is reported, but the
    // test goes on, because EXPECT doesn't stop it.
    void WaitFor(PlayedGame& game, WindowType window) {
        for (int i = 0; i < 1000 && Windows().CurrentType() != window; ++i)
            game.Step();
        EXPECT_EQ(Windows().CurrentType(), window);
        for (int i = 0; i < 60; ++i)  // it appears
            game.Step();
    }

    // Set when the fixture is built, before the test body has made its game, so the lookup by name
    // must work without one.
    const GameValue Gathered = GameValueOf("Resource_1006");
};

// The goods are gone as soon as the exchange window shows, but the coins come only after it was
// closed. The balance is therefore noted between the two.
TEST_F(AfterStartup, ExchangesWhatWasGatheredInAClosedLocation) {
    PlayedGame game;
    Gather(game);
    game.Play();
    WaitFor(game, UI_Window_DelayedRewardExchange);
    EXPECT_EQ(Values().Get(Gathered), 0);
    EXPECT_TRUE(game.Locations().Management().GetLocationsWithNotReceivedRewards().empty());
    const int before = Values().Get(GameValue::Soft);
    Windows().Close();
    WaitFor(game, UI_Window_Rewards);
    // Nothing here closes the rewards window; it has to go by itself within the frames that
    // WaitFor allows.
    WaitFor(game, None);
    EXPECT_EQ(Values().Get(GameValue::Soft), before + 12);

    // The same is not given again on the next journey.
    game.Locations().Management().UnlockLocation(LocationType::Location_03);
    game.Load([&] { game.Locations().Loader().LoadLocation(LocationType::Location_03); });
    // One can't wait for something that is not to come, so a wrong second window gets 300 frames
    // to show up.
    for (int i = 0; i < 300; ++i)
        game.Step();
    EXPECT_EQ(Windows().CurrentType(), None);
}

// The player has left the kitchen at work, a galleon full of coins, an anchor, and the challenge half taken.
// The game stays open at home while the location closes, or is opened anew long after that.
TEST_F(AfterStartup, SettlesAllThatAClosedLocationOwesOnce) {
    constexpr GameValue Bread = GameValue::Resource_3005, Workers = GameValue::Workers;
    // Both ways of closing must end with the same debts paid. Each pass builds a game of its own,
    // so nothing is carried over from the first to the second.
    for (const bool isRestarted : {false, true}) {
        SCOPED_TRACE(isRestarted);
        PlayedGame game;
        // Counts the workers who are free, not those who are owned: it falls to 0 below while the
        // kitchen has them all.
        const auto workers = [&] { return game.Locations().Workers().WorkersCount(Workers); };
        const auto travel = [&](LocationType to) {
            game.Locations().Management().UnlockLocation(to);
            game.Load([&] { game.Locations().Loader().LoadLocation(to); });
        };
        // Lets time pass in steps of the given number of seconds and closes what is in front after
        // each, so that windows don't hold up one another. Two days and an hour in steps of 600
        // make 176400 / 600 = 294 frames, while 10 seconds in steps of 0.1 make about 100.
        const auto wait = [&](Duration time, double each) {
            for (double passed = 0; passed < time.TotalSeconds(); passed += each) {
                game.Step(Duration::Seconds(each));
                Windows().Close();
            }
        };
        game.PlayAsNew();
        PlayedGame::SetLevel(8);
        // Where a barn stands now there was a kitchen once. Whoever had restored it keeps it.
        const Guid kitchen = *Guid::Parse("6a5fa511-222f-0d61-0062-dab253eeac13");
        // The save has to be written before the first journey to the meadows, since loading the
        // location is what reads it.
        LocationDataSave old;
        old.MapObjects.Set(kitchen, {.Type = "Building_Craft_2", .StateId = 2, .Position = {13, 10}});
        Context::Managers()->LocationSaveManager->SaveLocation(Meadows, old);
        travel(Meadows);
        EXPECT_FALSE(game.Data().TryGet("Decor_15"));
        // A cast to a reference throws if the object is of another kind. The reference belongs to
        // the loaded location and isn't used after the player has left it.
        auto& craft = dynamic_cast<MapObjectBuildingCraft&>(*game.Data().TryGet(kitchen));
        // Noted before the additional worker comes, so the full number is owned + 1 from here on.
        // His 30 days are far longer than the two days or so that the test lasts, so he still
        // counts at the end.
        const int owned = workers();
        game.Locations().Workers().AddAdditionalWorkers(Workers, 1, Duration::Days(30));
        Values().Add(GameValue::Resource_3051, 4, true);
        auto& settings = const_cast<CraftingBuilding&>(
            *Context::Managers()->DesignModelManager->GameObjectsSettings.GetCraftingBuildingSettings(
                "Building_Craft_2"));
        // Makes one craft need everybody. With 2 workers owned and 1 added it would ask for 3, and
        // none would be free.
        settings.RequiredWorkersAmount = owned + 1;
        for (int i = 0; i < 2; ++i)
            ASSERT_TRUE(craft.TryAddCraft(
                Bread, [] {}, [](const auto&) {}, [] {}));
        // Lowered while the crafts are under way. The closing location has to give back the
        // workers who were really taken, owned + 1, and not the number that the setting names by
        // then.
        settings.RequiredWorkersAmount = 1;
        EXPECT_EQ(workers(), 0);
        ResourceTaskData challenge{.IsResourcesTaskRewardsCollected = true};  // but not the 5 gems
        // Only this task is still owed: it is done but not collected, while the other one and the
        // grand prize are marked as taken.
        challenge.ResourcesTasks->Set(0, {.Amount = 100});
        challenge.ResourcesTasks->Set(1, {.Amount = 100, .IsRewardCollected = true});
        game.Locations().ResourceTask().Data().ResourceTasksData.Set(std::string(NameOf(Meadows)), challenge);
        game.Data().TryGet("Building_Treasure_2001")->UpgradeToState(2, {}, true);
        game.Data().CreateAndApplyNewMapObject("Decor_8", {12, 12}, 0, false);
        // The return type is spelled out so that the lambda gives a reference and not a copy. It
        // searches anew on each call because it is used in two locations: the slot is bought in
        // the meadows and counted at home.
        const auto camp = [&]() -> auto& {
            return dynamic_cast<MapObjectBuildingAdventureCamp&>(
                *game.Data().TryGet("Building_AdventureCamp"));
        };
        Values().Add(GameValue::Hard, 20, true);
        ASSERT_TRUE(camp().BuySlot());
        travel(LocationType::Location_03);
        travel(LocationType::Location_01);
        // Whatever the arrival brings is to be over before the gems and coins are noted, or it
        // would be mistaken for a payment of the closed location.
        wait(Duration::Seconds(10), 0.1);
        const int gems = Values().Get(GameValue::Hard);
        const int coins = Values().Get(GameValue::Soft);
        const auto anchors = [&] { return game.Locations().LocationStorage().GetAmountByType("Decor_8"); };
        // Neither count can be below zero, so a sum of 0 proves that both are 0.
        EXPECT_EQ(workers() + anchors(), 0) << "the location hasn't closed yet";

        if (isRestarted) {
            // Here the location is closed by hand. The change is announced and given a frame
            // before the restart, so that the next start finds the location closed.
            game.Locations().Management().Data().ManagementData[NameOf(Meadows)].Status =
                LocationManagementStatus::Closed;
            game.Locations().Management().DataUpdated(true);
            game.Step();
            game.Restart();
            game.Play();
        } else {
            wait(Duration::Days(2) + Duration::Hours(1), 600);
        }
        wait(Duration::Seconds(30), 0.1);
        EXPECT_TRUE(game.Locations().Management().IsClosed(Meadows));
        EXPECT_EQ(workers(), owned + 1);
        EXPECT_EQ(Values().Get(Bread), 2);
        // While the game stays open for two days, daily gifts may add to the balance, so only a
        // lower limit holds for both passes. The exact sums are checked for the restarted game.
        const int later = Values().Get(GameValue::Hard);
        EXPECT_GE(later, gems + 5);
        EXPECT_GE(Values().Get(GameValue::Soft), coins + 30);
        EXPECT_EQ(anchors(), 1);
        EXPECT_EQ(camp().SlotsCount(), 2) << "the pets' places are paid for";
        if (isRestarted) {  // no gifts of the days come in between
            EXPECT_EQ(later, gems + 5);
            EXPECT_EQ(Values().Get(GameValue::Soft), coins + 30);
        }

        // Three more hours and another arrival must add nothing, so the values are now compared
        // exactly in both passes.
        wait(Duration::Hours(3), 600);
        travel(LocationType::Location_03);
        wait(Duration::Seconds(10), 0.1);
        EXPECT_EQ(workers(), owned + 1);
        EXPECT_EQ(Values().Get(Bread), 2);
        EXPECT_EQ(Values().Get(GameValue::Hard), later);
        EXPECT_EQ(anchors(), 1);
    }
}

// Whoever never closes the game misses nothing that the days bring.
TEST_F(AfterStartup, RunsAgainForWhoeverPlaysOverNight) {
    PlayedGame game;
    game.PlayAsNew();
    PlayedGame::SetLevel(12);
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, 5);
    GameEventManager& events = *Context::Managers()->GameEventManager;
    std::map<WindowType, int> seen;
    std::set<Guid> races, voyages;
    // A round takes at least 60 + 3 * 2 = 66 seconds of game time, so the 2160 rounds cover more
    // than 39 hours, and a night lies in between.
    for (int minute = 0; minute < 36 * 60; ++minute) {
        game.Step(Duration::Minutes(1));
        // After the leap of a minute a few short frames let what it has set off go on before the
        // windows are looked at.
        for (int i = 0; i < 3; ++i)
            game.Step(Duration::Seconds(2));
        // Closes one window at a time and gives the next 2 seconds to come up, so that a whole
        // queue is counted. It ends only when no window is left.
        for (; Windows().CurrentType() != None; game.Step(Duration::Seconds(2))) {
            ++seen[Windows().CurrentType()];
            Windows().Close();
        }
        // Takes the rewards as the player would. A race that stays complete would keep its place,
        // and the next one could not begin.
        if (events.GameEventTopScoreHandler().EventState() == TopScoreEventState::Complete)
            events.GameEventTopScoreHandler().FinishEventCollectRewards(1);
        if (events.GameEventTaskDataHandler().IsEventStateComplete())
            events.GameEventTaskDataHandler().ClaimRemainingReward();
        races.insert(events.GameEventTopScoreHandler().Data().EventId);
        voyages.insert(events.GameEventTaskDataHandler().Data().EventId);
    }
    // An empty id is what the data holds while no event runs. It would be counted as one event too
    // many.
    races.erase(Guid());
    voyages.erase(Guid());
    EXPECT_EQ(seen[UI_Window_DailyBonus], 1);
    EXPECT_GE(races.size(), 3u);
    EXPECT_EQ(voyages.size(), 2u);
    EXPECT_EQ(game.Locations().TreasureLock().Data().AmountTreasure, 2) << "locked chests";
}

// The player comes a day later, takes what the race and the voyage have brought, and stays for a minute.
TEST_F(AfterStartup, BeginsTodaysEventsWhenYesterdaysAreSettled) {
    // The four ways in which the request at the end of a race can go: an answer, a refusal with a
    // reason, an error of the server, and no reply at all.
    enum class Server { Answers, Refuses, Fails, Silent };
    for (const Server server : {Server::Answers, Server::Refuses, Server::Fails, Server::Silent}) {
        SCOPED_TRACE(int(server));
        PlayedGame game;
        game.PlayAsNew();
        PlayedGame::SetLevel(4);
        game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, 5);
        const auto race = []() -> auto& {
            return Context::Managers()->GameEventManager->GameEventTopScoreHandler();
        };
        const auto voyage = []() -> auto& {
            return Context::Managers()->GameEventManager->GameEventTaskDataHandler();
        };
        using Seen = std::map<WindowType, int>;
        // Plays for the given seconds, closes each window that comes and returns how often each
        // kind was seen. Comparing with an empty Seen therefore means that no window came. Each
        // closed window adds 2 seconds to the stay.
        const auto stay = [&](int seconds = 60) {
            Seen seen;
            for (int second = 0; second < seconds; ++second) {
                game.Step(Duration::Seconds(1));
                for (; Windows().CurrentType() != None; game.Step(Duration::Seconds(2))) {
                    ++seen[Windows().CurrentType()];
                    Windows().Close();
                }
            }
            return seen;
        };
        game.Reload();
        stay();
        // Copies of the ids, since the data will belong to other events later.
        const Guid oldRace = race().Data().EventId, oldVoyage = voyage().Data().EventId;
        GameEventTasksProgressData& run = voyage().Data().GameEventTasksProgressData;
        // Exactly the score of the first chest, so one chest is earned and no more: 50 of the
        // coins at the end.
        run.TotalScore = run.TreasureMapReward.at(0).RequiredScore;
        voyage().DataUpdated(true);
        game.Step();
        // Moves only the clock, without a frame, as if the game had been away for the day. The
        // reload after it is the player's return.
        game.Clock->Advance(Duration::Days(1) + Duration::Minutes(5));
        game.Reload();
        stay();
        ASSERT_EQ(race().EventState(), TopScoreEventState::Complete);
        ASSERT_TRUE(voyage().IsEventStateComplete());
        const int coins = Values().Get(GameValue::Soft);

        // The list of rewards is empty, so the 200 coins expected at the end can't come from this
        // window's data.
        Windows().Open(UI_Window_TopScore_Reward, std::make_shared<WindowTopScoreRewardData>(
                                                      "0", 1, std::vector<ResourceAmountModel>()));
        WaitFor(game, UI_Window_TopScore_Reward);
        Windows().Provider().TryGet(UI_Window_TopScore_Reward)->Close();
        // The test plays the server here: the request is answered with Give or Fail. In the silent
        // case neither is called, and it stays open.
        auto& completed = Context::Managers()->NetManager->TopScore().Completed();
        NetData error;
        error.Status = StatusCode(server == Server::Refuses ? 400 : 500);
        if (server == Server::Refuses) error.Data = R"({"ErrorCode":"TopScoreNoLeagueToPromote"})";
        if (server == Server::Answers) completed.Give({.NextLeague = 1});
        if (server == Server::Refuses || server == Server::Fails) completed.Fail(error);
        if (server == Server::Answers) {  // an arrow that the player doesn't follow stays for good
            game.Locations().Hint().TooltipHint().ShowLocationTooltip({});
            ASSERT_TRUE(game.Locations().Hint().TooltipHint().IsPointing());
        }
        if (server == Server::Refuses) {  // the player looks elsewhere in between
            Windows().Open(UI_Window_Exit);
            WaitFor(game, UI_Window_Exit);
            Windows().Close();
        }
        EXPECT_EQ(stay(), Seen());
        // Without an answer the old race is kept, so that its league can be asked for again.
        const bool isSettled = server == Server::Answers || server == Server::Refuses;
        // A refusal settles the race as well as an answer does, for the server has decided. After
        // an error or silence the old race has to wait.
        EXPECT_EQ(race().EventState(), isSettled ? TopScoreEventState::Intro : TopScoreEventState::None);
        const auto hasButton = [](HUDItem item) {
            return Context::Managers()->HUDManager->Item(item)->Object().IsActive();
        };
        EXPECT_EQ(hasButton(HUDItem::MainHUDTopScore), isSettled);

        voyage().OpenEventWindow();
        Seen seen = stay(1);
        if (server == Server::Fails) {  // an arrow at a button, which the next window would take away
            // An arrow at a button holds the next windows back until it is closed. The one in the
            // location, shown in the first case, must not do so, or that case would not see the
            // same windows.
            LocationTooltipHintHandler& hint = game.Locations().Hint().TooltipHint();
            hint.ShowHintAt(UIAnchor::Screen({}));
            EXPECT_EQ(stay(), Seen());
            EXPECT_TRUE(hint.IsPointing());
            hint.CloseHintTooltip();
        }
        // The windows may fall into the first second or the minute after it, so both counts are
        // added before they are compared.
        for (const auto& [window, count] : stay())
            seen[window] += count;
        EXPECT_EQ(seen,
                  (Seen{{UI_Window_EventTasks, 1}, {UI_Window_Rewards, 1}, {UI_Window_EventTasksIntro, 1}}));
        EXPECT_TRUE(voyage().IsEventActive());
        EXPECT_TRUE(hasButton(HUDItem::MainHUDGameEventTasks));
        EXPECT_NE(voyage().Data().EventId, oldVoyage);
        EXPECT_EQ(race().Data().EventId != oldRace, isSettled);

        // After an hour all four cases have come to the same end, also those without an answer,
        // and the coins were paid once: 200 + 50.
        game.Step(Duration::Hours(1));
        EXPECT_EQ(stay(), Seen());
        EXPECT_EQ(race().EventState(), TopScoreEventState::Intro);
        EXPECT_EQ(Values().Get(GameValue::Soft), coins + 200 + 50) << "the first place and the first chest";
    }
}

// The goods are already gone while the window waits, so a restart at that moment could lose both
// them and the coins. The balance is noted before Play, and nobody closes a window: the next start
// has to pay the 12 coins by itself.
TEST_F(AfterStartup, CreditsWhatWasNotClaimedAtTheNextStart) {
    PlayedGame game;
    Gather(game);
    const int before = Values().Get(GameValue::Soft);
    game.Play();
    WaitFor(game, UI_Window_DelayedRewardExchange);
    game.Restart();
    game.Play();
    for (int i = 0; i < 10; ++i)
        game.Step();
    EXPECT_EQ(Values().Get(GameValue::Soft), before + 12);
    EXPECT_EQ(Values().Get(Gathered), 0);
}

TEST_F(AfterStartup, WaitsForAStoryScene) {
    PlayedGame game;
    Gather(game);
    // The scene has to run before the game starts to play, so that it is there when the player
    // arrives.
    TestScene scene;
    game.Play();
    for (int i = 0; i < 100; ++i)
        game.Step();
    EXPECT_EQ(Windows().CurrentType(), None);
    scene.End();
    WaitFor(game, UI_Window_DelayedRewardExchange);
}

TEST_F(AfterStartup, DoesNotWaitForATutorial) {
    PlayedGame game;
    game.Play();
    // Lives until the test ends, so both windows have to come while the tutorial is still running.
    const TestScene tutorial(ScenarioType::SoftTutorial);
    Context::Managers()->UserManager->SetIsJoinedToDiscord(true);
    PlayedGame::SetLevel(3);
    // At level 3 with level 2 collected, the reward of exactly one level is due.
    Context::Managers()->UserManager->SetLastCollectedLevelReward(2);
    // The arrival is already over, so the action that looks for what is due is queued by hand.
    Context::Managers()->ActionManager->AddAction(std::make_shared<AfterStartupRenovationAction>());
    WaitFor(game, UI_Window_LevelUp);
    Windows().CloseAll();
    WaitFor(game, UI_Window_DelayedReward);
}

TEST_F(AfterStartup, ThanksForJoiningTheCommunity) {
    PlayedGame game;
    game.Boot();
    // Set between Boot and Play: the manager exists by then, and the arrival still lies ahead.
    Context::Managers()->UserManager->SetIsJoinedToDiscord(true);
    game.Play();
    WaitFor(game, UI_Window_DelayedReward);
    Windows().Close();
    WaitFor(game, UI_Window_Rewards);
    WaitFor(game, None);
    EXPECT_TRUE(Context::Managers()->UserManager->SyncData().IsDiscordJoinedRewardCollected);
}

TEST_F(AfterStartup, OffersEachPackOnce) {
    PlayedGame game;
    game.Play();
    const auto pass = [&](int frames) {
        while (frames-- > 0)
            game.Step();
    };
    pass(100);
    auto& marketing = static_cast<MarketingStandIn&>(MirabeamSdkInitialize::Instance().Service());
    marketing.Send("PromoStarterPack",
                   Json::Object{{"StarterPackAssetName", "StarterPack_1"}, {"StarterPackDuration", 86400}});
    marketing.Send("PromoPackOffer",
                   Json::Object{{"PromoPackAssetName", "PromoPack_1"}, {"PromoPackDuration", 86400}});
    pass(600);
    EXPECT_EQ(Windows().CurrentType(), None) << "it waits until the player arrives somewhere";
    game.Reload();
    // The order matters: the starter pack comes first, and the other one only after it was closed.
    for (const WindowType pack : {UI_Window_StarterPack, UI_Window_PromoPack}) {
        WaitFor(game, pack);
        Windows().CloseAll();
    }
    // Another arrival, with both packs shown before: neither may come again.
    game.Reload();
    pass(600);
    EXPECT_EQ(Windows().CurrentType(), None);
}

}  // namespace
}  // namespace game
