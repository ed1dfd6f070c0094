/*
 * Checks how the director takes a scene through its groups of acts: when the next group may start,
 * what is blocked and saved meanwhile, and what is left once the scene is over. Scenes come from
 * JSON through Read, and some are spoiled afterwards to see that playing goes on regardless. The
 * log of the scenario channel shows the order of the acts, and ExpectFree closes the checks on
 * scenes that have run out. The last test boots a game of its own, because it needs a scene that
 * is asked for during loading.
 */
#include "location/player/LocationScenarioProgressHandler.h"
#include "scenarios/ScenesFixture.h"
#include "scenarios/acts/TutorialTimerScenarioHandler.h"

namespace game {
namespace {

class DirectorTest : public ScenesTest {
protected:
    // Takes the lines out of the log, so each call returns only what was added since the one
    // before. Lines about loading are left out, which lets the tests compare complete lists.
    std::vector<std::string> Happened() {
        std::vector<std::string> lines;
        for (std::string& line : std::exchange(log.Lines, {}))
            if (!line.starts_with("Try load")) lines.push_back(std::move(line));
        return lines;
    }
    using Lines = std::vector<std::string>;

    ShownLog log{Channel::Scenario};
};

TEST_F(DirectorTest, PlaysOneGroupAfterAnother) {
    director.Play(Read(R"([[{"Wait": 0.1}, {"HoldTimers": true}], {"HoldTimers": false}])"));
    EXPECT_TRUE(director.Processing());
    EXPECT_TRUE(managers.StorageManager->CanSave()) << "what has led to the scene is saved first";
    game.Step();
    EXPECT_FALSE(managers.StorageManager->CanSave());
    EXPECT_EQ(managers.LocationManager->Input().State(), LocationInputHandlerState::Block);
    // Both acts of the first group start together and the instant one is done at once, but the
    // second group is not there yet: it has to wait for the whole of the first.
    EXPECT_EQ(Happened(), (Lines{"Start Scenario_01_0900", "Start act: Wait; Wait Time: 0.1;",
                                 "Start act: TutorialTimer; LOCK;", "Done act: TutorialTimer; LOCK;"}));
    Wait(0.2f);
    EXPECT_EQ(Happened(), (Lines{"Done act: Wait; Wait Time: 0.1;", "Start act: TutorialTimer; UNLOCK;",
                                 "Done act: TutorialTimer; UNLOCK;", "Complete Scenario_01_0900"}));
    ExpectFree();
    EXPECT_TRUE(managers.LocationManager->ScenarioProgress().IsCompleted(LocationType::Location_01, 900));
}

TEST_F(DirectorTest, PlaysThousandsOfInstantActs) {
    // With 2001 acts that end the moment they start, a director that called itself for every next
    // act would go that deep into the stack. The second scene puts the same acts into a single
    // group.
    std::string acts = "[";
    for (int i = 0; i < 2000; ++i)
        acts += R"({"HoldTimers": false}, )";
    acts += R"({"HoldTimers": false}])";
    Play(acts);
    ExpectFree();
    Play("[" + acts + "]");  // all together
    ExpectFree();
}

TEST_F(DirectorTest, GoesOnWithoutActsThatNobodyCanPlay) {
    // Each act is spoiled in its own way: without data, with an actor that doesn't fit, with an
    // actor that doesn't exist, already done, and without an action. A single frame has to be
    // enough for all, so none of them may wait out its second.
    auto scenario = Read(R"([{"HoldTimers": true}, {"Wait": 1}, {"Wait": 1}, {"Wait": 1}, {"Wait": 1}])");
    scenario->Acts[0].Data = nullptr;
    scenario->Acts[1].Actor = ScenarioActor::Camera;
    scenario->Acts[2].Actor = ScenarioActor(99);
    scenario->Acts[3].State = ScenarioActState::done;
    static_cast<WaitDataPackage&>(*scenario->Acts[4].Data).Action = nullptr;
    director.Play(scenario);
    game.Step();
    ExpectFree();
}

TEST_F(DirectorTest, LeavesTheMapAloneForScenesOfAnotherLocation) {
    // Remembered before the scene, because Look would move the camera if it were played. The Wait
    // doesn't touch the map.
    const Vec2 view = Camera::Main()->View().Center();
    auto scenario = Read(R"([{"Look": "3,3"}, {"Walk": "Tidewick", "To": "3,3"}, {"Wait": 0.1}])");
    scenario->Location = LocationType::Location_02;
    director.Play(scenario);
    Wait(0.2f);
    ExpectFree();
    EXPECT_EQ(Camera::Main()->View().Center(), view);
}

TEST_F(DirectorTest, TutorialsGiveWayToOtherScenesAndStoriesDoNot) {
    Ear ear;
    director.CompleteAll().Add(on<&Ear::Hear>(&ear));

    // A soft tutorial leaves the map open to touch and doesn't count as processing, unlike the
    // scenes above.
    Play(R"([{"Wait": 5}, {"Wait": 5}, {"HoldTimers": true}])", ScenarioType::SoftTutorial);
    EXPECT_FALSE(director.Processing());
    EXPECT_EQ(managers.LocationManager->Input().State(), LocationInputHandlerState::Normal);
    director.Run(LocationType::Location_01, 900);
    EXPECT_TRUE(IsPlaying()) << "a scene doesn't interrupt itself";
    // Asking for another scene ends the tutorial at once. Its waits of 5 seconds are dropped, yet
    // the last act still takes effect, so the timers end up locked.
    director.Run(LocationType::Location_01, 901);  // there is none, but that is seen when its turn has come
    ExpectFree();
    EXPECT_EQ(ear.Heard, 1);
    EXPECT_TRUE(managers.Scenarios->TutorialTimer().Lock) << "as if it had been played to the end";

    Play(R"([{"Wait": 60}, {"Wait": 60}])", ScenarioType::SoftTutorial);
    game.Reload();
    Wait(3);  // until the splash screen is gone
    ExpectFree();

    Play(R"([{"Wait": 0.1}])");
    // A story is neither interrupted by another scene nor skipped: it still runs after both calls
    // and ends only when its 0.1 seconds are over.
    director.Run(LocationType::Location_01, 901);
    director.TrySkipScenario();
    EXPECT_TRUE(director.Processing());
    Wait(0.2f);
    ExpectFree();
    EXPECT_EQ(ear.Heard, 3);
}

// An update may bring a scene for a quest that opens while the game starts.
TEST(EarlyScene, WaitsUntilTheLocationIsSeen) {
    PlayedGame game;
    game.Boot();
    // Asks for a scene as soon as the location is created and notes in the same call whether it
    // has begun. IsPlaying starts as true so that the test also fails when Run is never called.
    struct Early : Tracked {
        void Run() {
            Context::Managers()->Scenarios->Director().Run(LocationType::Location_01, 3);
            IsPlaying = Context::Managers()->Scenarios->Director().IsAnyActiveScenarioExist();
        }
        bool IsPlaying = true;
    } early;
    Context::Managers()->LocationManager->Loader().Instantiated().Add(on<&Early::Run>(&early));
    game.Play();
    EXPECT_FALSE(early.IsPlaying) << "over the launch screen";
    // The early request isn't lost: once the game is up, the scene is active.
    EXPECT_TRUE(game.Locations().ScenarioProgress().IsScenarioActive(LocationType::Location_01, 3));
}

}  // namespace
}  // namespace game
