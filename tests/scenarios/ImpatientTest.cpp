// Whatever somebody does who taps without reading: every lesson can still be finished, or has let go.
#include <filesystem>
#include <optional>

#include "core/data/LocalDataManager.h"
#include "core/data/StorageManager.h"
#include "engine/base/Files.h"
#include "location/input/LocationInputHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/records/QuestTaskProgress.h"
#include "scenarios/ImpatientFinger.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/records/GuidanceActs.h"
#include "support/Seeds.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// What the test needs to know of a scene, taken out of its Scenario, so that the long lists of
// acts need not be kept.
struct Scene {
    LocationType Location;
    int Id;
    std::string Name;
    bool IsLesson;  // asks the player for something
};

// Reads the files once, at the first call, and hands out the same list afterwards; Prepare goes
// through it again for each Pupil. The order in which a directory is walked isn't fixed, so the
// list is sorted by name, and a run plays the lessons in the same order everywhere.
const std::vector<Scene>& Scenes() {
    static const std::vector<Scene> all = [] {
        std::vector<Scene> scenes;
        for (const auto& file : fs::recursive_directory_iterator(BUILD_FOLDER "/assets")) {
            if (file.path().parent_path().filename() != "Json") continue;
            const auto scene = LocalDataManager::Deserialize<Scenario>(ReadFile(file.path()).value(),
                                                                       LocalDataManager::ScenarioSettings);
            // One act that waits for the player is enough to make a scene a lesson. Scenes without
            // any stay in the list, since Prepare has to get them out of the way.
            const auto asks = [](const auto& act) { return act.Actor == ScenarioActor::UserAction; };
            scenes.push_back(
                {scene->Location, scene->Id, scene->FileName(), std::ranges::any_of(scene->Acts, asks)});
        }
        std::ranges::sort(scenes, {}, &Scene::Name);
        return scenes;
    }();
    return all;
}

// One game, played for one lesson with one seed. The constructor brings the game to where the
// lesson begins; Learn then plays it and judges what is left, and is meant to be called once.
class Pupil {
public:
    // The shared generator is seeded before the game is made, so that what the game draws while it
    // starts also repeats with the seed. The lesson is run last, because Prepare runs and cuts
    // short the other scenes of its location.
    Pupil(const Scene& lesson, bool isPoor, uint64_t seed) : _lesson(lesson), _random(seed) {
        Random::Shared().Seed(seed);
        _game.emplace();
        _game->PlayAsNew();
        Prepare(isPoor);
        Director().Run(lesson.Location, lesson.Id);
        EXPECT_TRUE(Director().IsAnyActiveScenarioExist());
    }

    // What is wrong afterwards; empty if nothing is.
    std::string Learn() {
        // The upper bound is left out, so this makes 10 to 59 turns, fewer if the scene ends
        // before.
        for (int i = _random.Int(10, 60); i > 0 && Director().IsAnyActiveScenarioExist(); --i) {
            if (_random.Int(0, 30) == 0) {
                _game->Restart();
                _game->Play();
            }
            // Made anew in each turn, after the restart that may have come just before.
            Finger finger(*_game);
            Onlooker onlooker(*_game, finger);
            onlooker.Skips = true;
            // Now and then it does what it is told, and so comes to the next step.
            if (onlooker.IsTalking() || _random.Int(0, 5) == 0) {
                onlooker.Act();
            } else {
                ImpatientFinger(finger, _random).Act();
            }
        }
        Finger finger(*_game);
        Onlooker onlooker(*_game, finger);
        // From here on the player behaves, and whatever can be finished has to finish within 200
        // rounds. The last branch is reached only with no scene active and no window open, as
        // being left alone implies an open window. If a window turns up during the wait, the loop
        // goes on and closes it.
        for (int i = 0; i < 200; ++i) {
            if (Director().IsAnyActiveScenarioExist() && !onlooker.IsLeftAlone()) {
                onlooker.Act();
            } else if (IsWindowOpen()) {
                onlooker.CloseWindow();
            } else {
                finger.Wait(5);  // the dynamite may still lead to a new level
                if (!IsWindowOpen()) break;
            }
        }
        const LocationInputHandlerState state = _game->Locations().Input().State();
        // Only the first thing found is told, so the order matters: complaints come before the
        // states in which the game may have got stuck.
        if (!_complaints.Text.empty()) return _complaints.Text;
        if (Director().IsAnyActiveScenarioExist()) return "the scene goes on";
        if (IsWindowOpen()) return "a window stays: " + std::string(NameOf(Windows().CurrentType()));
        if (state != LocationInputHandlerState::Normal) return "the map is " + std::string(NameOf(state));
        if (!Context::Managers()->StorageManager->CanSave()) return "nothing is saved";
        return "";
    }

private:
    static ScenarioDirector& Director() { return Context::Managers()->Scenarios->Director(); }
    static WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    static bool IsWindowOpen() { return Windows().CurrentType() != WindowType::None; }

    // So that every lesson can be given.
    void Prepare(bool isPoor) {
        if (_lesson.Location != LocationType::Location_01) {
            _game->Locations().Management().UnlockLocation(_lesson.Location);
            _game->Load([this] { _game->Locations().Loader().LoadLocation(_lesson.Location); });
        }
        _game->Locations().Zones().Triggers().OpenAllFogFromCheats();
        if (MapObjectBase* workshop = _game->Data().TryGet("Building_Craft_1"))
            workshop->UpgradeToState(2, {}, true);
        // Each other scene of this location is run and ended at once, so that none of them is
        // still to come during the lesson. Cutting one short may let another begin, hence the
        // inner loop, with a step of the game after each cut.
        for (const Scene& other : Scenes()) {  // the rest has been told
            if (other.Location != _lesson.Location || other.Id == _lesson.Id) continue;
            Director().Run(other.Location, other.Id);
            while (Director().IsAnyActiveScenarioExist()) {  // and what comes after it
                Director().CutShort();
                _game->Step();
            }
        }
        QuestProgressDataHandler& quests = Context::Managers()->QuestManager->QuestProgressData();
        for (const auto& task : quests.ActiveTasks())
            task->Completed = true;
        quests.UpdateQuestsProgress();
        AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
        values.Add(GameValue::Resource_1001, 4, true);
        // Taking away exactly what is there leaves nothing: a value of 4 gets -4 and ends at 0.
        // This has to follow the gift of Resource_1001 above, or the poor player would keep it.
        if (isPoor) {
            for (const GameValue value : {GameValue::Soft, GameValue::Hard, GameValue::Energy,
                                          GameValue::Dynamite, GameValue::Resource_1001})
                values.Add(value, -values.Get(value), true);
        }
        for (int i = 0; i < 200; ++i)  // the HUD has come
            _game->Step();
    }

    Scene _lesson;
    Random _random;
    // Declared before the game, so it is there before the game starts and is destroyed after it.
    Complaints _complaints;
    // Optional, so that the constructor can seed the shared generator first and make the game
    // afterwards.
    std::optional<PlayedGame> _game;
};

// With IMPATIENT_SEEDS=200 in the environment it tries that many of each, with IMPATIENT_SEEDS=200-200 only
// the last.
TEST(Impatience, LocksNobodyIn) {
    const auto [from, to] = SeedsToTry("IMPATIENT_SEEDS", 1);
    // Without this the test would pass with nothing played if no lesson were found.
    ASSERT_TRUE(std::ranges::any_of(Scenes(), &Scene::IsLesson));
    for (const Scene& lesson : Scenes()) {
        if (!lesson.IsLesson) continue;
        for (const bool isPoor : {false, true}) {
            for (int seed = from; seed <= to; ++seed) {
                // The Pupil is a temporary, so its game is gone at the end of this line, before
                // the next one is made.
                const std::string wrong = Pupil(lesson, isPoor, uint64_t(seed)).Learn();
                EXPECT_EQ(wrong, "") << lesson.Name << (isPoor ? ", poor" : "") << ", seed " << seed;
            }
        }
    }
}

}  // namespace
}  // namespace game
