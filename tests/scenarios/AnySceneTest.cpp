// Whatever a scene is made of, and whatever the player does meanwhile: it ends, or lets go of him.
#include <cstdlib>
#include <iterator>

#include "engine/base/Random.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "scenarios/ImpatientFinger.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenesFixture.h"

namespace game {
namespace {

// The leading @ marks an object of the map for the scene text. TapSomething cuts that one
// character off before it looks the object up, so an entry without it would lose its first letter
// there. The cells after Field_1 tell two things of the same type apart.
constexpr const char* Things[] = {"@Building_Craft_1", "@Building_Farm_1", "@Building_OrderBoard",
                                  "@Field_1 5,20",     "@Field_1 7,20",    "@Debris_Kelp_S_1 9,17",
                                  "@Animal_1 7,23",    "@Decor_17",        "@Treasure_1"};
constexpr const char* People[] = {"Tidewick", "Borlo", "Rilla", "Marlen"};
constexpr const char* Controls[] = {"HUD_Tasks_Button", "HUD_Shop_Button", "Window_Craft_Close_Button",
                                    "Window_BuildingStore_Close_Button1"};

// THING, WHO and CONTROL are one of those above, CELL is anywhere.
constexpr const char* Acts[] = {
    R"({"Say": "A", "By": "Borlo"})",
    R"({"Say": "B", "By": "Rilla", "Side": "right"})",
    R"({"Hint": "A", "By": "Marlen"})",
    R"({"Arrow": "THING"})",
    R"({"Look": "THING"})",
    R"({"Zoom": 70, "GoOn": true})",
    R"({"Follow": "WHO"})",
    R"({"FreeCamera": true})",
    R"({"Walk": "WHO", "To": "CELL"})",
    R"({"Walk": "WHO", "To": "CELL", "GoOn": true})",
    R"({"Put": "WHO", "To": "CELL", "Seconds": 1})",
    R"({"Play": "WHO", "Animation": "Wave"})",
    R"({"Hide": "WHO"})",
    R"({"Show": "WHO"})",
    R"({"Enter": "Marlen", "At": "CELL"})",
    R"({"Restore": "THING", "Stage": 2})",
    R"({"Film": "TideLamp"})",
    R"({"Hud": true})",
    R"({"Wait": 1})",
    R"({"AwaitWindow": true})",
    R"({"AwaitClosed": true})",
    R"({"AwaitClosed": "Market"})",
    R"({"AwaitResource": "XP"})",
    R"({"AwaitCleared": "THING"})",
    R"({"AwaitProduct": "THING"})",
    R"({"CloseWindows": true})",
    R"({"Lock": true})",
    R"({"Tap": "THING"})",
    R"({"Tap": "THING", "Mask": false})",
    R"({"Tap": "CONTROL"})",
    R"({"Tap": "CELL"})",
    R"({"Tap": true})",
    R"({"Collect": "THING"})",
    R"({"Hold": "THING"})",
    R"({"Craft": true})",
    R"({"Build": true})",
    R"({"Build": "HUD_Dynamit_MovableObject"})",
    R"({"Harvest": ["@Field_1 5,20", "@Field_1 7,20"]})",
    R"({"Plant": ["@Field_1 5,20", "@Field_1 7,20"]})",
};

// Builds scenes as text from the lists above, so that they pass through the same Read as any other
// scene, and then plays them with two kinds of player taking turns. One generator serves the
// writing and the playing, so an extra draw anywhere changes everything that comes after it.
class AnySceneTest : public ScenesTest {
protected:
    template <size_t Size>
    const char* One(const char* const (&choice)[Size]) {
        // Size itself must never be drawn, so this relies on Int leaving out its upper bound.
        return choice[random.Int(0, int(Size))];
    }
    // Fills the words of a random template: {"Walk": "WHO", "To": "CELL"} may become {"Walk":
    // "Borlo", "To": "12,7"}. Only the first occurrence of a word is replaced, so a template may
    // use each word once. Values are drawn even for words that the template lacks.
    std::string WriteAct() {
        std::string act = One(Acts);
        const auto put = [&](std::string_view word, const std::string& value) {
            if (const size_t at = act.find(word); at != act.npos) act.replace(at, word.size(), value);
        };
        put("THING", One(Things));
        put("WHO", One(People));
        put("CONTROL", One(Controls));
        put("CELL", std::to_string(random.Int(0, 40)) + ',' + std::to_string(random.Int(0, 40)));
        return act;
    }
    // Some steps, in each of which up to three things happen at once.
    std::string Write() {
        std::string scene;
        // One to five steps, each of one act and up to two more. Two steps may give [[{...},
        // {...}], [{...}]]: the inner lists play one after another, the acts within a list
        // together.
        for (int steps = random.Int(1, 6); steps > 0; --steps) {
            std::string step = WriteAct();
            for (int more = random.Int(0, 3); more > 0; --more)
                step += ", " + WriteAct();
            scene += (scene.empty() ? "[" : ", [") + step + ']';
        }
        return '[' + scene + ']';
    }

    void TapSomething() {
        const MapObjectBase* object = game.Data().TryGet(std::string_view(One(Things)).substr(1));
        if (!object) return;
        finger.LookAt(*object);
        finger.Tap(Finger::On(*object));
    }
    // Looks at the screen now and then.
    void PlayAlong() {
        // The number of rounds is limited so that a scene which never ends cannot hang the test;
        // it is then left to ExpectFree to report it.
        Onlooker onlooker(game, finger);
        for (int i = 0; i < 2500 && IsPlaying(); ++i) {
            if (random.Int(0, 2) == 0) {
                ImpatientFinger(finger, random).Act();
            } else {
                onlooker.IsLeftAlone() ? onlooker.CloseWindow() : onlooker.Act();
            }
        }
    }

    // The fixed seed makes a run repeatable, so a scene that failed comes up again with the same
    // count.
    Random random{1};
    Finger finger{game};
};

// With ANY_SCENES=1000 in the environment it tries that many.
TEST_F(AnySceneTest, KeepsNobodyForEver) {
    PlayedGame::LogIn();
    const char* wanted = getenv("ANY_SCENES");
    const int count = wanted ? std::atoi(wanted) : 100;
    for (int i = 0; i < count && !HasFailure(); ++i) {
        // With the usual 100, scenes 0 to 49 are played with the fog as the game starts with it,
        // and 50 to 99 with all of it open. Another count moves this point, so a longer run isn't
        // just the shorter one continued.
        if (i == count / 2) game.Locations().Zones().Triggers().OpenAllFogFromCheats();
        // About every other scene starts on top of whatever this tap has set going.
        if (random.Int(0, 2) == 0) TapSomething();
        std::string scene = Write();
        std::shared_ptr<Scenario> scenario;
        // Random acts may not go together, and Read throws for those. Writing anew until one is
        // accepted keeps the number of played scenes equal to count, and leaves in scene the text
        // that is really played.
        while (!scenario) {
            try {
                scenario = Read(scene);
            } catch (const std::runtime_error&) {
                scene = Write();  // the build would refuse it
            }
        }
        // Adds the text of the scene to a failure in this round, which is enough to play it alone.
        SCOPED_TRACE(scene);
        director.Play(scenario);
        game.Step();
        PlayAlong();
        for (int windows = 0; windows < 5; ++windows) {  // for what was earned
            finger.Wait(1);
            managers.WindowsManager->CloseAll();
        }
        ExpectFree();
    }
}

}  // namespace
}  // namespace game
