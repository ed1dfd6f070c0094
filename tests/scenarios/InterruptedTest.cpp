/*
 * Breaks off scenes in several ways and checks that the game is free, or goes on as it should,
 * afterwards. The tests with the fixture play scenes, either read from the assets or written here
 * as JSON, through the director of ScenesTest, let some time pass, and then skip, travel or
 * dispose of the whole context. The last two tests make a PlayedGame of their own, since they
 * restart it or need a new player. Waiting between the calls matters throughout, because scenes
 * move on only while the game is stepped.
 */
#include <filesystem>

#include "core/data/LocalDataManager.h"
#include "core/data/StorageManager.h"
#include "engine/base/Files.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenesFixture.h"
#include "scenarios/acts/BlackBars.h"
#include "scenarios/cutscenes/CutscenePlayer.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Every scene that the game has, begun at each of its acts.
class InterruptedTest : public ScenesTest {
protected:
    // The paths are sorted before anything is read, so that the scenes come in the same order in
    // each run and the first failure is the same one.
    static std::vector<Scenario> Scenes() {
        std::vector<fs::path> files;
        for (const auto& file : fs::recursive_directory_iterator(BUILD_FOLDER "/assets"))
            if (file.path().parent_path().filename() == "Json") files.push_back(file.path());
        std::ranges::sort(files);
        std::vector<Scenario> scenes;
        for (const fs::path& file : files) {
            scenes.push_back(*LocalDataManager::Deserialize<Scenario>(ReadFile(file).value(),
                                                                      LocalDataManager::ScenarioSettings));
        }
        return scenes;
    }
    // Works on a copy, so the caller can use the same scene again for its next act. The acts
    // before the given one count as done: with act 2, acts 0 and 1 are marked and the scene begins
    // at the third.
    static std::shared_ptr<Scenario> From(const Scenario& scene, size_t act, ScenarioType type) {
        auto scenario = std::make_shared<Scenario>(scene);
        scenario->Type = type;
        for (size_t i = 0; i < act; ++i)
            scenario->Acts[i].State = ScenarioActState::done;
        return scenario;
    }
};

TEST_F(InterruptedTest, EverySceneCanBeCutShortAtEveryAct) {
    const std::vector<Scenario> scenes = Scenes();
    ASSERT_FALSE(scenes.empty());
    for (const Scenario& scene : scenes) {
        for (size_t act = 0; act < scene.Acts.size(); ++act) {
            SCOPED_TRACE(scene.FileName() + ", " + scene.Acts[act].ToString());
            director.Play(From(scene, act, ScenarioType::SoftTutorial));
            Wait(0.2f);
            director.TrySkipScenario();
            Wait(0.1f);
            ExpectFree();
            managers.WindowsManager->CloseAll();
            // All scenes share one game, so what one of them has left behind would make the
            // following ones fail too. The trace above names the scene and the act.
            if (HasFailure()) return;
        }
    }
}

TEST_F(InterruptedTest, KeepsTheBlackBarsForTheNextScene) {
    // Looks the view up again at each call, so that a new one can be told from the one seen
    // before.
    const auto bars = [this] {
        return managers.UILayersManager->GetLayer(UILayer::TOOLTIP).Object().GetInChildren<BlackBarsView>();
    };
    Play(R"([{"Bars": true}, {"Bars": false}])");
    // Waits until the scene above is over, and so is already known as the next one when the bars
    // are to leave.
    director.Run(LocationType::Location_01, 3);
    const Ref<BlackBarsView> first = bars();
    Wait(2);
    EXPECT_TRUE(director.Processing());
    // The reference turns false when its view is destroyed. Together with the next line it shows
    // that the bars were kept, not taken away and made again.
    EXPECT_TRUE(first);
    EXPECT_EQ(bars(), first.Get());

    director.CutShort();
    // Now an act follows the one that removes the bars. After two seconds the scene is still in
    // its wait of five, and the bars must be gone although another scene is queued.
    Play(R"([{"Bars": true}, {"Bars": false}, {"Wait": 5}])");
    director.Run(LocationType::Location_01, 3);
    Wait(2);
    EXPECT_FALSE(bars()) << "the scene goes on without them";
}

// In a story scene the player can leave only by a window that was open when it began.
TEST_F(InterruptedTest, EndsWhenThePlayerHasSailedAway) {
    Finger finger(game);
    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    // Both kinds begin with an act that is still open when the player leaves: a story hides
    // somebody for five seconds, a lesson waits for a tap on the workshop. The later acts must not
    // keep the scene going in the other location.
    for (const bool isStory : {true, false}) {
        managers.WindowsManager->Open(WindowType::UI_Window_MainMap);
        finger.Wait(1);
        const std::string first =
            isStory ? R"({"Hide": "Rilla", "Seconds": 5})" : R"({"Tap": "@Building_Craft_1"})";
        Play("[" + first + R"(, {"Enter": "Marlen", "At": "18,15"}, {"Film": "TideLamp"}])",
             isStory ? ScenarioType::Default : ScenarioType::SoftTutorial);
        finger.Tap(
            Finger::On(*managers.UILinkStorageManager->Get(UILinkKey::Window_MainMap_Location2_Button)));
        finger.Wait(4);
        ASSERT_EQ(game.Locations().Loader().LoadedLocation(), LocationType::Location_02);
        EXPECT_FALSE(IsPlaying());
        // Back home for the second round, which opens the map and sails away again.
        game.Load([&] { game.Locations().Loader().LoadLocation(LocationType::Location_01); });
        finger.Wait(2);
    }
}

TEST_F(InterruptedTest, LeavesNothingOnTheScreenWhenTheGameEnds) {
    // The inner brackets put all these acts into one step, so that the bars, the film, the hint
    // and the rest are there together when the game ends.
    const auto scene = Read(R"([[{"Bars": true}, {"Film": "TideLamp"}, {"Wait": 60}, {"Follow": "Tidewick"},
                                 {"Tap": "12,12"}, {"Hint": "A", "By": "Marlen"}]])");
    scene->Acts.insert(scene->Acts.begin(), Read(R"([{"Lock": true}])")->Acts.front());
    scene->Acts.front().WaitForPrevious = false;  // it locks the same step, which the build would refuse
    director.Play(scene);
    Wait(1);
    Context::Dispose();
    game.Step();
    EXPECT_EQ(OnScreen(), before);
    // The film's player is looked for below every root object, in addition to the comparison of
    // what is on the screen.
    for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
        EXPECT_FALSE(object->GetInChildren<CutscenePlayer>(true));
}

ScenarioDirector& Director() {
    return Context::Managers()->Scenarios->Director();
}

// Scene 1 is begun and scene 3 queued, then the game is restarted in the middle. Level 3, set
// right after the beginning, has to survive, while level 7, set a step later, has to be lost.
// Afterwards scene 1 must begin again, and scene 3 must still be waiting behind it.
TEST(KilledScene, BeginsAgain) {
    const LocationType home = LocationType::Location_01;
    const auto levelOf = [] { return Context::Managers()->GameValuesManager->All().Get(GameValue::Level); };
    PlayedGame game;
    game.Play();
    Director().Run(home, 1);
    ASSERT_TRUE(Director().Processing());
    Director().Run(home, 3);  // waits for its turn
    game.SetLevel(3);         // what has begun the scene may not be over yet
    const int level = levelOf();
    game.Step();
    game.SetLevel(7);  // lost when the game is killed in the scene
    for (int i = 0; i < 100; ++i)
        game.Step();
    Context::Managers()->StorageManager->SaveToDisk();  // saves nothing of the scene
    game.Restart();
    game.Play();
    // Starting the scene again may take some steps; the loop stops as soon as it runs, and the
    // checks below fail if it hasn't after 300.
    for (int i = 0; i < 300 && !Director().Processing(); ++i)
        game.Step();
    EXPECT_TRUE(Director().Processing());
    EXPECT_TRUE(game.Locations().ScenarioProgress().IsScenarioActive(home, 1));
    EXPECT_FALSE(game.Locations().ScenarioProgress().IsCompleted(home, 1));
    EXPECT_EQ(levelOf(), level);
    Director().CutShort();
    game.Step();
    EXPECT_TRUE(game.Locations().ScenarioProgress().IsScenarioActive(home, 3)) << "the next one follows";
}

// The first scene ends with the first work, and the next ones speak of what that has uncovered.
TEST(FirstScene, WaitsForItsEndWhileThePlayerIsAway) {
    PlayedGame game;
    game.PlayAsNew();
    ShownLog log{Channel::Scenario};
    Finger finger(game);
    Onlooker onlooker(game, finger);
    onlooker.Skips = true;
    // The log is the only sign used here for how far the scene has come, so the text looked for
    // must match what is written when the act starts.
    const auto isSaid = [&](std::string_view text) {
        return std::ranges::any_of(
            log.Lines, [&](const std::string& line) { return line.find(text) != std::string::npos; });
    };
    Director().Run(LocationType::Location_01, 1);
    for (int i = 0; i < 200 && !isSaid("Start act: Wait; Map Object"); ++i)
        onlooker.Act();
    ASSERT_TRUE(isSaid("Start act: Wait; Map Object"));
    // Counts the fields with something ready to reap. It must be none now, so that the four at the
    // end can only have ripened later.
    const auto wheat = [&] {
        const auto& fields = game.Data().MapFieldPool().All();
        return std::ranges::count_if(fields,
                                     [](const auto& field) { return !field->GetReadyProducts().empty(); });
    };
    ASSERT_EQ(wheat(), 0);
    // A single long step stands for the time away. The short steps after it let the scene notice
    // that its wait is over and end without any help from the player.
    game.Step(Duration::Seconds(5));
    for (int i = 0; i < 1000 && Director().IsAnyActiveScenarioExist(); ++i)
        game.Step();
    EXPECT_FALSE(Director().IsAnyActiveScenarioExist());
    EXPECT_EQ(wheat(), 4) << "it is ripe";
}

}  // namespace
}  // namespace game
