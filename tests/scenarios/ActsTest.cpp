/*
 * Plays short scenes written as JSON and checks how long they take and what they leave behind in
 * the camera, characters, buildings, windows and sound. Entries of the outer list run one after
 * another, while those in an inner list run together and the group lasts as long as its longest
 * act. The fixture's own Play steps the game until the scene is over, checks that the player is
 * free again and returns the time. Tests that have to do something during a scene start it with
 * ScenesTest::Play and call ExpectFree themselves.
 */
#include "analytics/AnalyticsManager.h"
#include "characters/CharacterAnimation.h"
#include "content/AddressablesManager.h"
#include "content/audio/SoundController.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Scenes.h"
#include "location/Finger.h"
#include "scenarios/ScenesFixture.h"
#include "scenarios/cutscenes/CutscenePlayer.h"
#include "ui/HUDManager.h"

namespace game {
namespace {

class ActsTest : public ScenesTest {
protected:
    Vec2 View() const { return Camera::Main()->View().Center(); }
    // How long a scene takes, in seconds; at most 40.
    float Play(const std::string& acts) {
        ScenesTest::Play(acts);
        float time = 0;
        // Each step counts as 0.016 seconds, so half a second is about 31 steps, and a scene that
        // is over at once gives nearly 0. The limit keeps a scene that hangs from hanging the
        // test.
        for (; IsPlaying() && time < 40; time += 0.016f)
            game.Step();
        ExpectFree();
        return time;
    }
};

TEST_F(ActsTest, LeadTheCamera) {
    const float size = Camera::Main()->OrthographicSize();
    // Both acts run together, so the longer one decides: 0.5 seconds, not 0.8.
    EXPECT_NEAR(Play(R"([[{"Look": "18,21", "Seconds": 0.5}, {"Zoom": 80, "Seconds": 0.3}]])"), 0.5f, 0.1f);
    const Vec2 there = LocationInputHandler::CellToWorld({18, 21});
    EXPECT_NEAR((View() - there).Length(), 0, 0.1f);
    // Zoom is a percentage of the size before the scene, so 80 gives 0.8 of it.
    EXPECT_NEAR(Camera::Main()->OrthographicSize(), size * 0.8f, 0.1f);

    // A move that is replaced by another still takes its full time.
    EXPECT_NEAR(Play(R"([[{"Look": "17,20", "Seconds": 1}, {"Look": "18,21", "Seconds": 0.2}]])"), 1, 0.1f);
    // With GoOn the scene doesn't wait for the second that the camera needs.
    EXPECT_LT(Play(R"([{"Look": "17,20", "Seconds": 1, "GoOn": true}])"), 0.05f);
    EXPECT_NEAR(Play(R"([[{"Follow": "Tidewick"}, {"Wait": 0.5}]])"), 0.5f, 0.1f);
}

TEST_F(ActsTest, GiveTheCameraToThePlayer) {
    // Drags a finger 100 units to the left and tells whether the view went along by more than 1.
    const auto moves = [this] {
        const Vec2 from = View();
        Finger(game).Drag({{600, 300}, {500, 300}});
        return (View() - from).Length() > 1;
    };
    // The camera is free only as long as the group that frees it. The second group keeps the scene
    // going, so the later drag still happens inside it.
    ScenesTest::Play(R"([[{"FreeCamera": true}, {"Wait": 1}], {"Wait": 1}])");
    EXPECT_TRUE(moves());
    Wait(0.5f);
    EXPECT_FALSE(moves()) << "the scene has it back";
    ScenesTest::Play(R"([[{"FreeCamera": true}, {"Wait": 0.1}], {"Wait": 1}])", ScenarioType::SoftTutorial);
    // The group of 0.1 seconds is over by now, so it is the tutorial itself that leaves the camera
    // to the player.
    Wait(0.2f);
    EXPECT_TRUE(moves()) << "a tutorial never has it";
    Wait(1);
    ExpectFree();
}

TEST_F(ActsTest, MoveTheCharacters) {
    const Vec2Int home = TileOf(hero);
    // Cells are given relative to where the hero stands, so the scenes don't depend on his
    // starting place.
    const auto at = [&](int x) { return std::to_string(home.X + x) + "," + std::to_string(home.Y); };
    EXPECT_GT(Play(R"([{"Walk": "Tidewick", "To": ")" + at(2) + R"("}])"), 0.3f);
    EXPECT_EQ(TileOf(hero), home + Vec2Int(2, 0));
    // Seconds isn't the whole length of a Put: with 0.2 it takes more than 0.3.
    EXPECT_GT(Play(R"([{"Put": "Tidewick", "To": ")" + at(0) + R"(", "Seconds": 0.2}])"), 0.3f);
    EXPECT_EQ(TileOf(hero), home);
    Play(R"([{"Turn": "Tidewick", "To": "Left"}, {"Think": "Tidewick", "Of": "Wood"},
             {"Play": "Tidewick", "Animation": "Wave"}, {"Play": "Tidewick", "Animation": "Wave", "Loop": true},
             {"Stop": "Tidewick"}, {"Hide": "Tidewick", "Seconds": 0.1}, {"Show": "Tidewick", "Seconds": 0.1},
             {"Think": "Tidewick"}, {"Dress": "Tidewick", "Skin": "Normal"}])");
    // The turn to the left doesn't outlast the acts that follow it.
    EXPECT_EQ(hero.Animation().Direction(), MovementDirection::DownRight);

    // Characters come and go. An act for one who isn't there is over at once.
    LocationCharacterHandler& characters = game.Locations().Characters();
    EXPECT_LT(Play(R"([{"Walk": "Zeppo", "To": "3,3"}])"), 0.05f);
    Play(R"([{"Enter": "Zeppo", "At": ")" + at(1) + R"("}, {"Become": "Zeppo", "Role": "Follower"}])");
    ASSERT_TRUE(characters.TryGet(CharacterType::Character_Zeppo));
    // Entering again while he is there must do no harm, and neither must the walk after he has
    // left.
    Play(R"([{"Enter": "Zeppo", "At": ")" + at(2) +
         R"("}, {"Leave": "Zeppo"}, {"Walk": "Zeppo", "To": "3,3"}])");
    EXPECT_FALSE(characters.TryGet(CharacterType::Character_Zeppo));
}

TEST_F(ActsTest, PutAndShowSomebodyAtOnce) {
    EXPECT_NEAR(Play(R"([[{"Put": "Borlo", "To": "18,20"}, {"Show": "Borlo"}]])"), 0.5f, 0.1f);
    // Even in a group the order counts: showing somebody before he is put elsewhere is refused
    // when the scene is read.
    EXPECT_THROW(Read(R"([[{"Show": "Borlo"}, {"Put": "Borlo", "To": "18,20"}]])"), std::runtime_error);
    // At his new place he is seen at once, which cuts the fade off: the act must end all the same.
    EXPECT_NEAR(Play(R"([[{"Hide": "Borlo", "Seconds": 1}, {"Enter": "Borlo", "At": "18,15"}]])"), 1, 0.1f);
}

TEST_F(ActsTest, MoveCharactersWhoAreStillBusy) {
    const Ref<MapObjectBase> stone = game.Data().TryGet("Debris_Stone_S_1");
    int done = 0;
    // The callback counts how often this errand is reported as over, which must happen once even
    // if a scene takes him away from it.
    Get(CharacterType::Character_Borlo).MoveToMapObject(stone, [&] { ++done; });
    Tap({21, 17});
    Wait(0.5f);
    Play(R"([{"Become": "Borlo", "Role": "Static"}, {"Walk": "Borlo", "To": "17,12"},
             {"Play": "Tidewick", "Animation": "Wave"}])");
    EXPECT_EQ(done, 1);

    // Nobody goes two ways at once.
    CharacterNPC& borlo = Get(CharacterType::Character_Borlo);
    borlo.MoveToTile({21, 17});
    Wait(0.5f);
    ScenesTest::Play(R"([{"Become": "Borlo", "Role": "Helper"}, {"Walk": "Borlo", "To": "16,12"}])");
    for (int i = 0; i < 600 && IsPlaying(); ++i) {
        const Vec3 before = borlo.Position();
        game.Step();
        // A character that followed two ways would jump between them, so no single step may cover
        // half a unit.
        ASSERT_LT((borlo.Position() - before).Length(), 0.5f);
    }
    // The cell 16,12 of the act is the position 15, 11, one less each way.
    EXPECT_EQ(borlo.Position(), Vec3(15, 11));

    // Whoever is put elsewhere doesn't work on from there.
    borlo.MoveToMapObject(stone, [&] { ++done; });
    EXPECT_LT(Play(R"([{"Put": "Borlo", "To": "17,14"}])"), 0.1f);
    // Being put elsewhere ends the errand too, and its callback still runs, so nobody waits for it
    // forever.
    EXPECT_EQ(done, 2);
}

TEST_F(ActsTest, WhoCameStaysAndWhoLeftIsGone) {
    // The characters are asked for anew each time, as a reload comes between the calls.
    const auto isThere = [this] {
        const auto all = game.Locations().Characters().GetAllCharacters();
        return std::ranges::any_of(
            all, [](const CharacterNPC* one) { return one->Type() == CharacterType::Character_Zeppo; });
    };
    Play(R"([{"Enter": "Zeppo", "At": "17,11"}])");
    // The game is loaded again right after the scene, so his arrival must be saved by then.
    game.Reload();
    EXPECT_TRUE(isThere());
    Wait(3);  // until the splash screen is gone
    Play(R"([{"Leave": "Zeppo"}])");
    EXPECT_FALSE(isThere());
    game.Reload();
    EXPECT_FALSE(isThere());
}

TEST_F(ActsTest, RestoreWhatThePlayerHasNotRestored) {
    MapObjectBase& workshop = *game.Data().TryGet("Building_Craft_1");
    workshop.UpgradeToState(1, {}, true);
    workshop.UpgradeToState(2);
    // The workshop is on its way to state 2, and the scene asks for less than that. It must not
    // take the player's upgrade back.
    ASSERT_TRUE(workshop.IsUpgrading());
    Play(R"([{"Restore": "@Building_Craft_1", "Stage": 1}])");
    EXPECT_EQ(workshop.CurrentStateId(), 2);

    const MapObjectBase& house = *game.Data().TryGet("Building_Worker_1");
    const auto workers = [this] { return managers.GameValuesManager->All().Get(GameValue::Workers); };
    const int others = workers();
    Play(R"([{"Restore": "@Building_Worker_1", "Stage": 2}])");
    EXPECT_TRUE(house.IsReconstructed());
    Play(R"([{"Restore": "@Building_Worker_1", "Stage": 102}])");  // a skin
    // The count rises by 1 although the house was restored twice, to stage 2 and to the skin.
    EXPECT_EQ(workers(), others + 1) << "the house brings its worker";
    // A lower stage neither takes the house back nor brings a second worker.
    Play(R"([{"Restore": "@Building_Worker_1", "Stage": 1}])");
    EXPECT_TRUE(house.IsReconstructed());
    EXPECT_EQ(workers(), others + 1);
}

TEST_F(ActsTest, ShowBarsDarknessAndTheHud) {
    // The acts follow each other. The times given add up to 0.8 seconds, and the scene takes half
    // a second more.
    EXPECT_NEAR(Play(R"([{"Bars": true}, {"Dark": true, "Seconds": 0.3, "Text": "TXT"},
                         {"Dark": false, "Seconds": 0.3}, {"Bars": false, "Seconds": 0.2}])"),
                1.3f, 0.15f);
    EXPECT_LT(Play(R"([{"Bars": false}])"), 0.05f) << "there were none";
    // Nothing is compared here: the scene has to end, and Play checks that the lock and the hidden
    // HUD are given back.
    Play(R"([{"Hud": true}, {"Hud": false}, {"Hud": true, "Item": "Energy"}, [{"Lock": true}, {"Wait": 0.1}],
             {"CloseWindows": true}, {"Report": 7}, {"StopAnimal": "Animal_1"}, {"FreeAnimal": "Animal_1"}])");
}

TEST_F(ActsTest, WaitForWindowsAndResources) {
    game::WindowsManager& windows = *managers.WindowsManager;
    // Five waits in a row, each met by one event below. While one is left, the scene has to go on.
    ScenesTest::Play(R"([{"AwaitWindow": "Exit"}, {"AwaitClosed": "Exit"}, {"AwaitWindow": true},
                         {"AwaitClosed": true}, {"AwaitResource": "Soft"}])");
    const auto step = [&](auto happens) {
        happens();
        Wait(1);
        EXPECT_TRUE(IsPlaying());
    };
    step([&] { windows.Open(WindowType::UI_Window_Exit); });
    step([&] { windows.Close(); });
    step([&] { windows.Open(WindowType::UI_Window_Exit); });
    step([&] { windows.CloseAll(); });
    MapObjectBase& object = *game.Data().World().GetInChildren<MapObjectBase>();
    // Energy is the wrong resource, so the last wait must stay.
    step([&] { game.Data().OnResourceCollectedCallback.Invoke(object, GameValue::Energy, 1); });
    // This one isn't wrapped in step, because it ends the scene and step expects the scene to play
    // on.
    game.Data().OnResourceCollectedCallback.Invoke(object, GameValue::Soft, 1);
    ExpectFree();
}

TEST_F(ActsTest, NeverWaitForWhatCannotHappen) {
    EXPECT_LT(Play(R"([{"AwaitClosed": "Exit"}, {"AwaitClosed": true}])"), 0.1f) << "nothing is open";
    EXPECT_LT(Play(R"([{"AwaitProduct": "@Building_Craft_1"}])"), 0.1f) << "nothing is made";
    for (const char* act : {R"([{"AwaitResource": "Soft"}])", R"([{"AwaitWindow": "Exit"}])"}) {
        ScenesTest::Play(act, ScenarioType::SoftTutorial);
        // A tutorial has no time limit for its waits: 100 seconds is well beyond where other
        // scenes give up.
        Wait(100);
        EXPECT_TRUE(IsPlaying()) << "the player can still make it happen";
        // The wait would go on, so the scene is skipped to make room for the next one.
        director.TrySkipScenario();
    }
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    ScenesTest::Play(R"([{"AwaitClosed": "Exit"}])");
    // An open window can still be closed, so this wait doesn't run out even outside a tutorial.
    Wait(100);
    EXPECT_TRUE(IsPlaying()) << "it is open still";
    managers.WindowsManager->CloseAll();
    ExpectFree();
    for (const char* act : {R"([{"AwaitWindow": "Exit"}])", R"([{"AwaitResource": "Soft"}])",
                            R"([{"AwaitCleared": "@Building_Craft_1"}])"}) {
        ScenesTest::Play(act);
        // In an ordinary scene such a wait is given up by itself, after more than 50 seconds and
        // before 65.
        Wait(50);
        EXPECT_TRUE(IsPlaying());
        Wait(15);
        ExpectFree();
    }
}

TEST_F(ActsTest, ShowFilmsWithTheirSubtitles) {
    EXPECT_LT(Play(R"([{"Film": "nothing"}])"), 0.05f);
    // A subtitle is given as start, end and text, in seconds. The film runs on after the last one
    // ends at 4.
    const float length = Play(R"([{"Film": "QV_VideoClip_Intro", "Subtitles": [[0, 2, "A"], [2, 4, "B"]]}])");
    EXPECT_GT(length, 5);
}

TEST_F(ActsTest, FilmsAreSkippedAndGiveTheSoundBack) {
    // Joins the names of all clips that are playing, so a second sound at the same time would
    // spoil the comparison as well.
    const auto heard = [] {
        std::string names;
        for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
            for (const AudioSource* source : object->GetAllInChildren<AudioSource>())
                if (source->IsPlaying()) names += source->Clip()->Name();
        return names;
    };
    managers.AddressablesManager->OnAddressablesLoaded();
    Wait(0.1f);
    SoundController::PlayMusicLocation(LocationType::Location_02);
    Wait(2);
    EXPECT_EQ(heard(), "QV_Music_Location_02");
    // A video has its sound with it.
    for (const auto& [film, sound] :
         {std::pair{"QV_VideoClip_Intro", ""}, std::pair{"TideLamp", "QV_Sound_CS_Intro_Scene"}}) {
        ScenesTest::Play(std::string(R"([{"Wait": 0.5}, {"Film": ")") + film + R"("}])");
        // The film starts after half a second, so it has been running for about a second when the
        // sound is checked.
        Wait(1.5f);
        EXPECT_EQ(heard(), sound);
        // The film is ended through the player's own skip event, long before it would end by
        // itself.
        for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
            if (auto* player = object->GetInChildren<CutscenePlayer>()) player->OnSkip().Invoke();
        ExpectFree();
        // The music of the location gets 3 seconds to come back, and it must be the same piece as
        // before the film.
        Wait(3);
        EXPECT_EQ(heard(), "QV_Music_Location_02");
    }
}

}  // namespace
}  // namespace game
