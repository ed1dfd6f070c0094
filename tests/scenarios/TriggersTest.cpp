/*
 * Checks which scenes are started by events on the map, in windows and in other scenes, and when
 * the black bars announce them. Triggers are collected in a local ScenarioTriggers and handed to
 * the game's container with SetData, after which a test causes the events. One test puts an Ear in
 * place of the container's listeners, so ids are recorded and nothing is played. Tests that keep
 * the listeners follow a trigger through its prediction to the director.
 */
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/MapObjectDebris.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "scenarios/ScenarioTriggersContainer.h"
#include "scenarios/ScenesFixture.h"

namespace game {
namespace {

class TriggersTest : public ScenesTest {
protected:
    // Keeps the ids in the order in which they were triggered and ignores the location, since the
    // triggers here share one.
    struct Ear : Tracked {
        void Hear(LocationType, int id) { Heard.push_back(id); }
        std::vector<int> Heard;
    };

    // Overwrites the location and scenario of the trigger and files it under its Target(). The key
    // is worked out before the trigger is moved, because the object of a member call is evaluated
    // before its arguments.
    template <class Trigger>
    void Add(int scenario, Trigger trigger) {
        trigger.LocationId = LocationType::Location_01;
        trigger.ScenarioId = scenario;
        data.Triggers[trigger.Target()].push_back(std::make_shared<Trigger>(std::move(trigger)));
    }
    // Wraps a change of a map object in the trigger that carries it. The change is passed by its
    // own type, so that make_shared keeps the whole object and not just a base part.
    template <class Data>
    void AddForMap(int scenario, Data change) {
        MapObjectScenarioTrigger trigger;
        trigger.Data = std::make_shared<Data>(std::move(change));
        Add(scenario, std::move(trigger));
    }
    // Empties the list while returning it, so each check sees only what was triggered since the
    // one before.
    std::vector<int> Triggered() { return std::exchange(ear.Heard, {}); }
    using Ids = std::vector<int>;

    // The cast to a reference throws if the type does not name debris, so a wrong name ends the
    // test at once.
    MapObjectDebris& Put(Vec3 at, const char* type = "Debris_Stone_S_1") {
        return dynamic_cast<MapObjectDebris&>(*game.Data().CreateAndApplyNewMapObject(type, at, 0, false));
    }

    // One stroke takes two taps, each a press and a release. No frame passes in between, so the
    // work itself is done only when the game steps on.
    static void Clear(MapObjectDebris& debris) {
        for (int tap = 0; tap < 2; ++tap) {
            PointerEvent pointer;
            debris.OnPointerDown(&pointer);
            debris.OnPointerUp(&pointer);
        }
    }
    // Asks the condition once more after the loop, so it must have no side effects and has to stay
    // true once it is. The limit of 1000 frames turns a condition that never comes true into a
    // failure.
    template <class Condition>
    void PlayUntil(Condition condition) {
        for (int i = 0; i < 1000 && !condition(); ++i)
            game.Step();
        EXPECT_TRUE(condition());
    }

    ScenarioTriggers data;
    ScenarioTriggersContainer& triggers = managers.TriggersManager->Scenario();
    Ear ear;
};

TEST_F(TriggersTest, StartWhatHasNotBeenPlayed) {
    MapObjectDebris &first = Put({17, 12}), &second = Put({18, 12});
    RemoveMapObjectTrigger remove;
    remove.Ids = {first.Id(), second.Id()};
    AddForMap(801, remove);
    UpgradeMapObjectTrigger upgrade;
    MapObjectBase& house = *game.Data().TryGet("Building_Craft_1");
    upgrade.Id = house.Id();
    // The trigger names stage 1, while the house is brought to state 2 below; that step is what
    // has to start 802.
    upgrade.Stage = 1;
    AddForMap(802, upgrade);
    // Both wait for the same window, to show that one event starts a single scene, the one added
    // first.
    for (const int id : {803, 804}) {
        OpenWindowScenarioTrigger window;
        window.Window = WindowType::UI_Window_Exit;
        Add(id, window);
    }
    LocationAreaScenarioTrigger area;
    area.Location = LocationType::Location_01;
    area.AreaId = 2;
    Add(805, area);
    ScenarioCompleteScenarioTrigger after;
    after.Location = LocationType::Location_01;
    // The id that Read gives to scenes, so the Play call below sets this trigger off.
    after.Scenario = 900;
    Add(806, after);
    triggers.SetData(data);
    triggers.Triggered.RemoveAll();  // nothing is to be played
    triggers.Triggered.Add(on<&Ear::Hear>(&ear));

    game.Data().RemoveMapObject(first);
    EXPECT_EQ(Triggered(), Ids());
    game.Data().RemoveMapObject(second);
    EXPECT_EQ(Triggered(), Ids{801}) << "when the last one is gone";

    house.UpgradeToState(2, {}, true);
    EXPECT_EQ(Triggered(), Ids{802});
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    EXPECT_EQ(Triggered(), Ids{803}) << "only the first one counts";
    managers.WindowsManager->Close();
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    EXPECT_EQ(Triggered(), Ids{805});
    // A scene without acts is over within the one frame that Play steps, so its end has already
    // been reported here.
    Play("[]");
    EXPECT_EQ(Triggered(), Ids{806});

    // With 803 marked as played, opening the window again starts nothing, not even 804, which
    // waits for the same window.
    managers.LocationManager->ScenarioProgress().OnComplete(LocationType::Location_01, 803);
    Wait(1);
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    EXPECT_EQ(Triggered(), Ids()) << "it was played";
}

// The director must know whether a story scene follows, since the black bars then stay.
TEST_F(TriggersTest, TellWhichSceneFollows) {
    ScenarioCompleteScenarioTrigger after;
    after.Location = LocationType::Location_01;
    after.Scenario = 900;
    Add(3, after);
    triggers.SetData(data);
    // The wait keeps the scene running past the frame that Play steps, so the question is put
    // while it is still on.
    Play(R"([{"Wait": 1}])");
    EXPECT_TRUE(director.IsStorySceneNext());
}

TEST_F(TriggersTest, ShowBlackBarsAsSoonAsAStoryIsCertain) {
    managers.GameValuesManager->All().Add(GameValue::Energy, 100, true);
    MapObjectDebris &boulder = Put({17, 12}, "Debris_Stone_M_1"), &other = Put({19, 12});
    RemoveMapObjectTrigger remove;
    remove.Ids = {boulder.Id()};
    AddForMap(1, remove);
    triggers.SetData(data);
    ScenarioTriggerPredictionContainer& predictions = triggers.Predictions();
    // The other debris has no trigger and must not raise the bars at all; the boulder has one but
    // needs a second stroke. Each turn waits until the stroke has taken effect, otherwise the next
    // one would meet debris that is still being worked on.
    for (MapObjectDebris* debris : {&other, &boulder}) {
        Clear(*debris);
        EXPECT_FALSE(predictions.IsActive()) << "the boulder is still there after one stroke";
        PlayUntil([&] { return debris->IsDestroyed() || debris->CurrentStateId() > 0; });
    }

    // This stroke will remove the boulder, and the prediction must be there at once, before a
    // single frame has passed.
    Clear(boulder);
    EXPECT_TRUE(predictions.IsActive());
    EXPECT_GT(OnScreen(), before) << "the black bars, and what catches touches";
    // The container's own listeners are still in place, so the director really plays scene 1. The
    // bars of the prediction may go only after it has taken over.
    PlayUntil([&] { return director.Processing(); });
    PlayUntil([&] { return !predictions.IsActive(); });
}

TEST_F(TriggersTest, HideTheBlackBarsWhenEnergyIsTooLowForTheStory) {
    AllGameValuesHandler& values = managers.GameValuesManager->All();
    values.Add(GameValue::Energy, 100, true);
    MapObjectDebris& stone = Put({17, 12});
    RemoveMapObjectTrigger remove;
    remove.Ids = {stone.Id()};
    AddForMap(1, remove);
    triggers.SetData(data);
    Clear(stone);
    EXPECT_TRUE(triggers.Predictions().IsActive());
    // The stroke has been ordered but no frame has passed, so the energy is gone before the work
    // can be paid for. The prediction must then be taken back without a scene.
    values.Remove(GameValue::Energy, values.Get(GameValue::Energy), "", "", 1, true, false);
    PlayUntil([&] { return !triggers.Predictions().IsActive(); });
    EXPECT_FALSE(director.Processing());
}

TEST_F(TriggersTest, MissingEnergyIsOfferedOnceAfterTheScene) {
    AllGameValuesHandler& values = managers.GameValuesManager->All();
    values.Remove(GameValue::Energy, values.Get(GameValue::Energy));
    // Exactly one unit is left, which pays for the beginning of the work but not for its end.
    values.Add(GameValue::Energy, 1, true);
    auto& debris = dynamic_cast<MapObjectDebris&>(
        *game.Data().CreateAndApplyNewMapObject("Debris_Stone_M_1", {17, 12}, 0, false));
    // With a single hit point one unit of energy would be enough, and nothing would be lacking.
    ASSERT_GT(debris.HP(), 1);
    triggers.SetData(data);
    ScenarioTriggerPredictionContainer& predictions = triggers.Predictions();
    for (int tap = 0; tap < 2; ++tap) {
        PointerEvent pointer;
        debris.OnPointerDown(&pointer);
        debris.OnPointerUp(&pointer);
    }
    // No trigger is set here, so the prediction is switched on by hand. It is renewed after each
    // step because stepping may end it, and the offer would then come too early.
    predictions.SetActive(true);
    for (int i = 0; i < 1000 && values.Get(GameValue::Energy) > 0; ++i) {
        game.Step();
        predictions.SetActive(true);
    }
    // Ending the prediction lets the offer appear in the first turn. The second turn ends a
    // prediction again and expects no window, since the offer has been used up.
    for (const WindowType offer : {WindowType::UI_Window_EnergyFastBuy_SecondStage, WindowType::None}) {
        predictions.SetActive(true);
        predictions.SetActive(false);
        Wait(1);
        EXPECT_EQ(managers.WindowsManager->CurrentType(), offer);
        managers.WindowsManager->CloseAll();
        Wait(1);
    }
}

}  // namespace
}  // namespace game
