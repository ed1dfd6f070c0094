// The farm, worked with one finger.
#include <map>
#include <optional>

#include "analytics/AnalyticsManager.h"
#include "content/audio/SoundController.h"
#include "content/audio/SoundManager.h"
#include "core/clock/DateHelper.h"
#include "core/data/StorageManager.h"
#include "engine/audio/AudioSource.h"
#include "location/Finger.h"
#include "location/input/LocationInputHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/farm/MapObjectAnimalBase.h"
#include "mapobjects/farm/MapObjectFeed.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "mapobjects/farm/MapObjectPlantBase.h"
#include "support/Killer.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/farm/WindowFeedObjectContainer.h"
#include "windows/farm/WindowHarvestReap.h"
#include "windows/farm/WindowPlantingContainer.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowEditorMap.h"
#include "windows/production/WindowMapObjectProductSpeedUp.h"

namespace game {
namespace {

using enum WindowType;

// The fixture starts a new game for each test, since GoogleTest builds a fresh fixture object
// every time. It leaves the fields empty and the wheat count at zero, so tests can compare plain
// totals: four fields, 100 coins, and two wheat from each field.
class Farm : public testing::Test {
protected:
    // The members below are already built when this body runs, so the reference and the finger are
    // usable here. PlayAsNew has to come before Find, which reads the plots out of the running
    // game.
    Farm() {
        game.PlayAsNew();
        Find();
        // The way to the fields is clear, and what has grown there is gone.
        game.Locations().Zones().Triggers().OpenAllFogFromCheats();
        finger.Wait(1);
        for (auto* field : fields)
            field->CollectProducts();
        finger.Wait(3);
        // Takes away exactly as much wheat as there is, so that later totals count from zero. The
        // wait before it gives rewards that are still on their way time to arrive; otherwise they
        // would land afterwards and spoil the sums.
        Values().Remove(GameValue::Resource_2001, Values().Get(GameValue::Resource_2001), "", "", 1, true,
                        false);
    }

    // Fills both lists from the map's pools and brings the first field into view. The lists hold
    // plain pointers into the current map, so a test that uses them after a reload, or after
    // building the game anew, must call this again.
    void Find() {
        const auto all = [](const MapObjectPoolBase& pool) {
            std::vector<MapObjectFieldBase*> plots;
            // A pool entry of another type would become a null pointer here, not be left out, so
            // these pools must hold nothing but plots.
            for (const Ref<MapObjectBase>& plot : pool.All())
                plots.push_back(dynamic_cast<MapObjectFieldBase*>(plot.Get()));
            return plots;
        };
        fields = all(game.Data().MapFieldPool());
        plots = all(game.Data().MapFieldTreePool());
        // Finger::On gives points on the screen, so the first field has to be in view before a
        // test aims at it.
        finger.LookAt(*fields[0]);
        finger.Wait(0.5);
    }
    // As it is once the player has seen the first scenes.
    void KnowTheWorld() { game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, 1); }

    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    template <class View>
    View& ViewOf(WindowType type) {
        // The cast is not checked: View must be the class that belongs to this window type, and
        // the window must have been opened before. That is why callers first tap whatever opens
        // it.
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    static MapObjectPlantBase& PlantOn(const MapObjectFieldBase* plot) {
        // Needs a plot with a plant on it. Other content, such as the stump of a felled tree,
        // makes the reference cast throw std::bad_cast.
        return dynamic_cast<MapObjectPlantBase&>(*plot->ContentMapObject());
    }
    // Plants all these plots in one stroke, with the plant at this place of the list.
    void Plant(const std::vector<MapObjectFieldBase*>& on, int plant = 0) {
        // The tap on the first plot opens the list of seeds, so that plot must be empty. A failing
        // ASSERT leaves just this helper, not the test that called it, so more failures may follow
        // the first one.
        finger.Tap(Finger::On(*on[0]));
        ASSERT_EQ(Windows().CurrentType(), UI_Window_PlantContainer);
        const Vec2 seed = Finger::On(
            ViewOf<WindowPlantingContainerView>(UI_Window_PlantContainer).Plants->CellAt(plant)->Icon());
        // The path first lifts the seed 120 units straight up, out of the row, and then crosses
        // the plots in the order given. For four fields that makes six points. The order matters
        // when coins run out, as the first plots are sown first.
        std::vector<Vec2> way{seed, seed + Vec2{0, 120}};
        for (const auto* plot : on)
            way.push_back(Finger::On(*plot));
        finger.Drag(way);
    }
    // Drags the item from its card onto the plot within two frames.
    void Flick(Vec2 item, const MapObjectFieldBase& plot) {
        // Press and first move fall into the same frame, and the plot is reached one frame later.
        // This checks that sowing and reaping don't depend on a slow drag with many points in
        // between.
        Engine::Input().Press(item);
        for (const Vec2 at : {item + Vec2{0, 40}, Finger::On(plot)}) {
            Engine::Input().Move(at);
            game.Step();
        }
        Engine::Input().Release(Finger::On(plot));
        finger.Wait(0.6);
    }
    // Opens the sickle with a tap on the first field, which must therefore bear a ripe crop, and
    // draws it over all fields. Fields that are already empty may lie on the way. The wait at the
    // end lets the wheat reach the player's count.
    void Harvest() {
        finger.Tap(Finger::On(*fields[0]));
        ASSERT_EQ(Windows().CurrentType(), UI_Window_HarvestReap);
        std::vector<Vec2> way{Finger::On(*ViewOf<WindowHarvestReapView>(UI_Window_HarvestReap).Tool)};
        for (const auto* field : fields)
            way.push_back(Finger::On(*field));
        finger.Drag(way);
        finger.Wait(3);
    }

    // An optional, so that a test can end the game and start another in the same place with
    // emplace. The reference below then refers to the new game, and the finger keeps working with
    // it.
    std::optional<PlayedGame> played{std::in_place};
    PlayedGame& game = *played;
    Finger finger{game};
    // Not owned. The first list holds the fields for crops, the second the holes for trees; Find
    // fills both.
    std::vector<MapObjectFieldBase*> fields, plots;
    Complaints complaints;
};

TEST_F(Farm, TheSeedsStayOpenWhenAWorkerTakesTheLastEnergy) {
    const Ref<MapObjectBase> stone =
        game.Data().CreateAndApplyNewMapObject("Debris_Stone_S_1", {17, 12}, 0, false);
    const int price = dynamic_cast<MapObjectDebris&>(*stone).HP();
    // Adding the difference sets an exact amount, whether the player had more or less before. With
    // 30 energy and a price of 5 it adds -25. The stone then takes the very last unit.
    Values().Add(GameValue::Energy, price - Values().Get(GameValue::Energy), false);
    for (int tap = 0; tap < 2; ++tap) {
        stone->OnPointerDown(nullptr);
        stone->OnPointerUp(nullptr);
    }
    // The seeds are opened while the stone is still being worked on. When it is gone ten seconds
    // later and the energy is at zero, the window must still be the current one.
    finger.Tap(Finger::On(*fields[0]));
    finger.Wait(10);
    // The reference turns false once the object it points to has been destroyed.
    EXPECT_FALSE(stone);
    EXPECT_EQ(Values().Get(GameValue::Energy), 0);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_PlantContainer);
}

TEST_F(Farm, AHoleForATreeIsMeantByATapJustBelowIt) {
    finger.LookAt(*plots[0]);
    Vec2 below = Finger::On(*plots[0]);
    // Goes down the screen one unit at a time until the topmost thing hit no longer belongs to a
    // plot. Five units more make sure that the tap really lies outside the hole.
    while (Engine::Input().RaycastAll(below).front()->GetInParents<MapObjectFieldBase>())
        --below.Y;
    below.Y -= 5;
    finger.Hold(below);  // only a tap is meant for the hole
    finger.Tap(below);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_PlantContainer);
}

TEST_F(Farm, BearsTheFirstWheatAtOnce) {
    SceneObject& camera = Camera::Main()->Object();
    camera.SetWorldPosition(camera.WorldPosition() + Vec3{0, 6.6f});  // the fields lie where the window opens
    game.Step();
    finger.Tap(Finger::On(*fields[0]));
    // Opening the window must have moved the camera: the field has to stand above the lowest 29
    // percent of the screen, where the panel would cover it.
    EXPECT_GT(Camera::Main()->WorldToViewport(fields[0]->Object().WorldPosition().XY()).Y, 0.29f);
    auto& window = ViewOf<WindowPlantingContainerView>(UI_Window_PlantContainer);
    const Vec2 seed = Finger::On(window.Plants->CellAt(0)->Icon());
    const float zoom = Camera::Main()->OrthographicSize();
    Engine::Input().Press(seed);
    // The second finger, pointer 1, rests on the map while the first one drags the seed. Movement
    // of the seed alone must neither scroll nor zoom the map.
    Engine::Input().Press({100, 360}, 1);
    for (const float height : {40, 80, 300}) {
        Engine::Input().Move(seed + Vec2{0, height});
        finger.Wait(0.05);
    }
    EXPECT_EQ(window.Panel->Alpha(), 0) << "it gives way to the seed";
    EXPECT_EQ(Camera::Main()->OrthographicSize(), zoom) << "the other finger rests";
    float thumb = 100, before = 0;
    for (int i = 0; i < 12; ++i) {
        // The first two moves are not measured. From here on the finger makes ten moves of 10
        // units, from 120 to 220, which is the 100 in the check below.
        if (i == 2) before = Camera::Main()->Object().WorldPosition().X;
        Engine::Input().Move({thumb += 10, 360}, 1);
        game.Step();
    }
    // Converts screen units to world units: the screen is 720 units high and shows View().Height
    // of the world. The finger goes right, so the camera goes left and the difference is positive.
    EXPECT_NEAR(before - Camera::Main()->Object().WorldPosition().X,
                100 * Camera::Main()->View().Height / 720, 0.01f)
        << "the map follows it alone";
    Engine::Input().Release({thumb, 360}, 1);
    Engine::Input().Release(seed + Vec2{0, 300});
    finger.Wait(0.6);
    EXPECT_EQ(window.Panel->Alpha(), 1) << "the panel comes back when nothing was sown";

    Flick(seed, *fields[0]);
    EXPECT_TRUE(fields[0]->IsInUse()) << "a quick finger sows, too";
    // The flick has sown the first field, so this takes the other three. Four seeds at one coin
    // each leave 96 of 100.
    Plant({fields.begin() + 1, fields.end()});
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(Values().Get(GameValue::Soft), 96);

    // A tap elsewhere takes the sickle from the finger that holds it.
    finger.Tap(Finger::On(*fields[0]));
    const Vec2 sickle = Finger::On(*ViewOf<WindowHarvestReapView>(UI_Window_HarvestReap).Tool);
    // Pointer 1 holds the sickle while the usual finger taps another field. After that, its
    // further moves must not reap anything or keep the window from closing.
    Engine::Input().Press(sickle, 1);
    finger.Tap(Finger::On(*fields[1]));
    for (const float way : {20, 300})
        Engine::Input().Move(sickle + Vec2{0, way}, 1);
    finger.Wait(0.1);
    Engine::Input().Release(sickle, 1);
    finger.Tap({100, 360});
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);

    finger.Tap(Finger::On(*fields[0]));
    // The sickle's place on the screen is still the one measured above. This reaps the last field,
    // and Harvest below passes over it again without gaining more: the total stays at 4 x 2 = 8
    // wheat.
    Flick(sickle, *fields[3]);
    EXPECT_FALSE(fields[3]->IsInUse()) << "a quick finger reaps, too";
    Harvest();
    EXPECT_EQ(Values().Get(GameValue::Resource_2001), 8);
    for (const auto* field : fields)
        EXPECT_FALSE(field->IsInUse());
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Farm, ASeedReachesAPlotBesideItsRow) {
    finger.Tap(Finger::On(*fields[0]));
    DraggableList& seeds = *ViewOf<WindowPlantingContainerView>(UI_Window_PlantContainer).Plants;
    const Vec2 seed = Finger::On(seeds.CellAt(0)->Icon());
    // Mirrors the second seed at the first one, which gives a point one cell further along the row
    // on its outer side. With seeds at x = 200 and x = 320 that is x = 80.
    const Vec2 beside = seed * 2 - Finger::On(seeds.CellAt(1)->Icon());
    // How far the camera must go for the field to appear at that point. If the field is at x = 500
    // and the point at x = 80, the distance is 420 units; with a view 14.4 high, one unit is 0.02,
    // so the camera moves by 8.4.
    const Vec2 way = (Finger::On(*fields[0]) - beside) * (Camera::Main()->View().Height / 720);
    SceneObject& camera = Camera::Main()->Object();
    camera.SetWorldPosition(camera.WorldPosition() + Vec3{way.X, way.Y});
    game.Step();
    // The drag runs along the row and never lifts the seed out of it first, unlike the path in
    // Plant. A plot at the end of it must be sown all the same.
    finger.Drag({seed, beside});
    EXPECT_TRUE(fields[0]->IsInUse());
}

// Planting may end a quest and so begin a story scene, while the finger still drags.
TEST_F(Farm, KeepsTheMapLockedWhenASceneHasBegun) {
    LocationInputHandler& input = game.Locations().Input();
    // The order matters: the first pass sows the field, and the second needs the ripe crop from
    // it, or the tap would not open the sickle.
    for (const WindowType window : {UI_Window_PlantContainer, UI_Window_HarvestReap}) {
        const Vec2 field = Finger::On(*fields[0]);
        finger.Tap(field);
        ASSERT_EQ(Windows().CurrentType(), window);
        const Vec2 item =
            window == UI_Window_HarvestReap
                ? Finger::On(*ViewOf<WindowHarvestReapView>(window).Tool)
                : Finger::On(ViewOf<WindowPlantingContainerView>(window).Plants->CellAt(0)->Icon());
        Engine::Input().Press(item);
        for (const Vec2 at : {item + Vec2{0, 40}, item + Vec2{0, 120}, field}) {
            finger.Wait(0.05);
            Engine::Input().Move(at);
        }
        finger.Wait(0.05);
        // Stands for the scene that begins in mid-drag. Letting go afterwards ends the sowing or
        // reaping, which must not put the state back to Normal and so unlock the map under the
        // scene.
        input.SetState(LocationInputHandlerState::Block);
        Engine::Input().Release(field);
        finger.Wait(0.6);
        EXPECT_EQ(input.State(), LocationInputHandlerState::Block);
        // Frees the map by hand, so that the tap of the next pass reaches the field.
        input.SetState(LocationInputHandlerState::Normal);
    }
}

// Another finger may swipe through the list meanwhile.
TEST_F(Farm, SowingEndsWhenTheSeedIsScrolledAway) {
    game.SetLevel(12);
    finger.Wait(1);
    // Windows that the new level may have brought up would catch the tap meant for the field.
    Windows().CloseAll();
    finger.Wait(1);
    finger.Tap(Finger::On(*fields[0]));
    DraggableList& plants = *ViewOf<WindowPlantingContainerView>(UI_Window_PlantContainer).Plants;
    const Vec2 seed = Finger::On(plants.CellAt(0)->Icon());
    Engine::Input().Press(seed);
    for (const float way : {40, 120, 200}) {
        finger.Wait(0.05);
        Engine::Input().Move(seed + Vec2{0, way});
    }
    finger.Wait(0.05);
    EXPECT_EQ(game.Locations().Input().State(), LocationInputHandlerState::Planting);
    // Scrolls so far that the cell of the seed being held is taken out of the list, as the null
    // from CellAt(0) shows. Letting go must still end the planting, though the cell it began on is
    // gone.
    plants.Object().GetInChildren<ScrollList>()->JumpToDataIndex(7, 0);
    finger.Wait(0.05);
    EXPECT_EQ(plants.CellAt(0), nullptr);
    Engine::Input().Release(seed + Vec2{0, 200});
    finger.Wait(0.6);
    EXPECT_EQ(game.Locations().Input().State(), LocationInputHandlerState::Normal);
}

// Only three effects can be heard at once, and rewards that fly to the HUD are heard, too.
TEST_F(Farm, HarvestsAreHeardAboveOtherSounds) {
    Context::Managers()->SoundManager->AddressablesLoaded([] {});
    // Looks through all audio sources below the root objects for one that is playing a clip whose
    // name begins with the given text.
    const auto isHeard = [&](std::string_view sound) {
        for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
            for (const AudioSource* source : object->GetAllInChildren<AudioSource>())
                if (source->IsPlaying() && source->Clip()->Name().starts_with(sound)) return true;
        return false;
    };
    const auto collect = [&](MapObjectBase* object, std::string_view sound) {
        // Three of these fill all the places there are, so the sound under test is heard only if
        // it takes the place of one of them.
        for (int i = 0; i < 3; ++i)
            SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Rescue_Wheel_Spin);
        game.Step();
        object->CollectProducts();
        game.Step();
        EXPECT_TRUE(isHeard(sound)) << sound;
        // Lets the sounds and flying rewards of this object end before the next one is tried.
        finger.Wait(3);
    };
    Plant(fields);
    collect(&PlantOn(fields[0]), "QV_Sound_UI_Sfx_Field_Harvesting");
    for (const char* chest : {"Treasure_1", "TreasureTime_1", "TreasureLock_1"})
        collect(game.Data().CreateAndApplyNewMapObject(chest, fields[0]->Position() - Vec3(3, 0), 0, false),
                "QV_Sound_UI_Sfx_Treasure_Open");
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Farm, LosesNothingWhenTheGameIsKilled) {
    // All that the player has, counted in coins: a seed costs one, and gives two wheat.
    const auto coins = [&] {
        // The sum stays the same through sowing and reaping: 100 at first, 96 + 4 sown fields
        // after planting, 96 + 8 / 2 after the harvest. Wheat still flying to the HUD is counted
        // too, because a save may fall in between.
        return Values().Get(GameValue::Soft) + int(std::ranges::count_if(fields, &MapObjectBase::IsInUse)) +
               Values().GetWithFlyBuffer(GameValue::Resource_2001) / 2;
    };
    Context::Managers()->StorageManager->SaveToDisk();
    Killer killer;
    // From here on, each save that is announced leaves a copy of the stored game. The direct
    // strikes below add the states right after planting and after the harvest.
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    Plant(fields);
    killer.Strike();
    Harvest();
    killer.Strike();
    EXPECT_EQ(coins(), 100);
    // Makes sure that there is something to try: with just the two direct strikes, the loop below
    // would prove little.
    EXPECT_GT(killer.Copies, 8);
    for (int i = 0; i < killer.Copies; ++i) {
        // Ends the running game and builds a new one. The copy must be put into its data folder
        // before Play reads it, and Find must follow, because the old plots are gone with the old
        // game.
        played.emplace();
        killer.PutBack(i, game.DataFolder);
        game.Play();
        Find();
        ASSERT_EQ(coins(), 100) << "after copy " << i << " of " << killer.Copies;
    }
}

TEST_F(Farm, GrowsWhileTheGameIsClosed) {
    // Without this the first wheat is ripe at once, as BearsTheFirstWheatAtOnce shows, and there
    // would be no stages to watch.
    KnowTheWorld();
    Plant(fields);
    const auto state = [&] { return fields[0]->ContentMapObject()->CurrentStateId(); };
    EXPECT_EQ(state(), 0);
    finger.Wait(3);
    EXPECT_EQ(state(), 1);
    // The clock moves on while nothing is played, and the reload has to make up for it: three
    // seconds led to state 1, three more must lead to state 2.
    game.Clock->Advance(Duration::Seconds(3));
    game.Reload();
    Find();
    EXPECT_EQ(state(), 2);
    EXPECT_FALSE(fields[0]->IsCanBeSold());
    EXPECT_FALSE(fields[0]->IsStorable());

    // One unit of fertilizer ripens the crop, and the window goes on to the next field.
    finger.Tap(Finger::On(*fields[0]));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_MapObjectProductSpeedUp);
    finger.Tap(
        Finger::On(*ViewOf<WindowMapObjectProductSpeedUpView>(UI_Window_MapObjectProductSpeedUp).SkipButton));
    EXPECT_EQ(Values().Get(GameValue::Resource_4003), 2);
    EXPECT_TRUE(PlantOn(fields[0]).IsPlantGrown());
    EXPECT_EQ(Windows().CurrentType(), UI_Window_MapObjectProductSpeedUp);
    // The other fields ripen by themselves meanwhile. With nothing left to speed up, the window
    // has to close without a tap.
    finger.Wait(10);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    Harvest();
    EXPECT_EQ(Values().Get(GameValue::Resource_2001), 8);

    // The game may also stay open while the device sleeps.
    Plant(fields);
    // No reload this time: growth must follow the clock, not the frames that were played. The
    // second harvest brings the wheat from 8 to 16.
    game.Clock->Advance(Duration::Seconds(60));
    Harvest();
    EXPECT_EQ(Values().Get(GameValue::Resource_2001), 16);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Farm, PlantsNothingThatCannotBePaidFor) {
    // Leaves two of the 100 coins, enough for two seeds. The stroke still crosses all four fields,
    // but the last two must stay empty.
    Values().Remove(GameValue::Soft, 98, "", "", 1, true, false);
    Plant(fields);
    EXPECT_EQ(std::ranges::count_if(fields, &MapObjectBase::IsInUse), 2);
    EXPECT_EQ(Values().Get(GameValue::Soft), 0);
}

TEST_F(Farm, PlantsSeedsThatCostNothing) {
    auto& wheat = const_cast<game::Plant&>(
        *Context::Managers()->DesignModelManager->GameObjectsSettings.GetPlantSettings("Plant_1"));
    // Neither a resource nor an amount: planting must go through without taking anything, and
    // without a complaint about the missing price.
    wheat.PriceResource = {};
    wheat.PriceResourceAmount = 0;
    const int coins = Values().Get(GameValue::Soft);
    Plant(fields);
    EXPECT_TRUE(std::ranges::all_of(fields, &MapObjectBase::IsInUse));
    EXPECT_EQ(Values().Get(GameValue::Soft), coins);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Farm, PicksATreeUntilItIsFelled) {
    game.SetLevel(12);
    Plant({plots[0]});
    const auto tap = [&] {
        // Two quick taps in a row. The second comes when the fruit is already taken and must not
        // open the window for speeding up.
        finger.Touch(Finger::On(*plots[0]), 0.1);
        finger.Tap(Finger::On(*plots[0]));  // in a hurry
        EXPECT_EQ(Windows().CurrentType(), WindowType::None);
        finger.Wait(3);
    };
    finger.Wait(31);
    const MapObjectPlantBase& palm = PlantOn(plots[0]);
    EXPECT_LT(palm.GetTooltipPosition().Y - palm.Object().WorldPosition().Y, 4) << "its fruit come from it";
    tap();
    EXPECT_EQ(Values().Get(GameValue::Resource_2021), 1);
    EXPECT_TRUE(plots[0]->IsInUse()) << "it grows on";
    game.Clock->Advance(Duration::Seconds(46));
    game.Reload();
    Find();
    tap();
    // The second picking gives three coconuts after the one from the first, and was the last: the
    // tree turns into a stump that stays on the plot.
    EXPECT_EQ(Values().Get(GameValue::Resource_2021), 4);
    auto* stump = dynamic_cast<MapObjectDebris*>(plots[0]->ContentMapObject());
    ASSERT_TRUE(stump);
    game.Reload();
    Find();
    // The reload has replaced the object, so the stump must be looked up again. It has to be there
    // still, or the plot would have become free without any work.
    stump = dynamic_cast<MapObjectDebris*>(plots[0]->ContentMapObject());
    ASSERT_TRUE(stump);
    // The stump was half cleared when a new configuration made it cheaper.
    const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
    auto& cost = const_cast<Debris&>(*design.GetDebrisSettings(stump->Type(), true)).States[0];
    cost.RemovalResourceAmount = 3;
    // Two of three points are dealt. When the price drops to two, this damage already covers it,
    // so after the reload the stump must be gone and the plot free, not left with nothing to
    // clear.
    stump->DealDamage(2);
    cost.RemovalResourceAmount = 2;
    game.Reload();
    Find();
    EXPECT_FALSE(plots[0]->IsInUse());

    // A new configuration lets the tree bear fruit only once.
    auto& settings = const_cast<Tree&>(*design.GetPlantTreeSettings("PlantTree_1"));
    // With a single stage left, the first picking must already fell the tree.
    settings.GrowStages.resize(1);
    Plant({plots[0]});
    finger.Wait(31);
    tap();
    EXPECT_TRUE(dynamic_cast<MapObjectDebris*>(plots[0]->ContentMapObject()));
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Farm, ATreeGrowsForItsFullTimeWithoutChangingItsLook) {
    game.SetLevel(12);
    auto& stages =
        const_cast<Tree&>(
            *Context::Managers()->DesignModelManager->GameObjectsSettings.GetPlantTreeSettings("PlantTree_1"))
            .GrowStages;
    for (size_t i = 0; i < stages.size(); ++i)
        stages[i].Index = int(i) + 1;
    Plant({plots[0]});
    finger.Wait(31);
    finger.Tap(Finger::On(*plots[0]));
    finger.Wait(3);
    EXPECT_EQ(Values().Get(GameValue::Resource_2021), 1);
    // Three seconds of waiting and these twenty are too few for the next fruit, so the tap offers
    // to speed it up. The 25 seconds further down complete the time.
    game.Clock->Advance(Duration::Seconds(20));
    game.Reload();
    Find();
    finger.Tap(Finger::On(*plots[0]));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_MapObjectProductSpeedUp);
    Windows().Close();
    finger.Wait(25);
    finger.Tap(Finger::On(*plots[0]));
    finger.Wait(3);
    EXPECT_EQ(Values().Get(GameValue::Resource_2021), 4);
    EXPECT_TRUE(dynamic_cast<MapObjectDebris*>(plots[0]->ContentMapObject()));
}

// The fruit of a tree, which a tap picks, are no part of the next harvest.
TEST_F(Farm, TellsAnalyticsWhatWasHarvested) {
    game.SetLevel(12);
    Plant({plots[0]});
    Plant(fields);
    finger.Wait(31);
    finger.Tap(Finger::On(*plots[0]));
    finger.Wait(3);
    Harvest();
    std::vector<std::string> told;
    for (const AnalyticsEvent& event : Context::Managers()->AnalyticsManager->Sink().Record())
        if (event.Name == "ProductionComplete")
            told.push_back(event.Find("ProductName")->AsString() + " " +
                           std::to_string(event.Find("ProductsAmount")->AsInt()));
    // Guards the access to the last but one entry. Only the last two are compared, since
    // collecting in the fixture may have been reported before them.
    ASSERT_GE(told.size(), 2u);
    EXPECT_EQ(told[told.size() - 2], "Coconuts 1");
    // The amount counts the four fields reaped, not the eight wheat gained. The coconut must not
    // be added to it, as it was reported on its own.
    EXPECT_EQ(told.back(), "Wheat 4");
}

TEST_F(Farm, HasRoomForEveryAnimal) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    MapObjectBase* pool = game.Data().TryGet("Building_Farm_1");
    pool->UpgradeToState(2, {}, true);
    const Vec3 place = game.Data().TryGet("Animal_1")->Position();
    // All four start on the tile of the first animal, the worst case, and then get twenty seconds
    // to spread out.
    for (int i = 0; i < 4; ++i)
        game.Data().CreateAndApplyNewMapObject("Animal_1", place, 0, false);
    finger.Wait(20);
    const MapObjects animals = game.Data().MapAnimalPool().All();
    int together = 0;  // seconds in which two are on one tile
    for (int moment = 0; moment < 60; ++moment) {
        finger.Wait(1);
        std::map<std::pair<float, float>, int> tiles;
        for (const Ref<MapObjectBase>& animal : animals)
            if (animal && animal->Object().IsActive())
                together += tiles[{animal->Position().X, animal->Position().Y}]++ > 0;
    }
    EXPECT_LE(together, 2) << "they pass each other, but nobody stays";
}

TEST_F(Farm, AnimalsMakeEachProductOnce) {
    game.SetLevel(12);
    auto& settings = const_cast<Animal&>(
        *Context::Managers()->DesignModelManager->GameObjectsSettings.GetAnimalSettings("Animal_1"));
    settings.ProductStack = 3;
    MapObjectBase* pool = game.Data().TryGet("Building_Farm_1");
    pool->UpgradeToState(2, {}, true);
    for (const Ref<MapObjectBase>& other : game.Data().MapAnimalPool().All())
        other->UpgradeToState(1);
    game.Step();
    // Counts what is left over all feeders, read from their stored data. A feeder has three
    // portions, and its CurrentHealthPoints say how many are eaten: two fresh ones make 6.
    const auto portions = [&] {
        int left = 0;
        for (const Ref<MapObjectBase>& feed : game.Data().MapFeedPool().All())
            left += 3 - ReadJson<MapObjectFeedData>(**feed->GetData()->Find("Data"))->CurrentHealthPoints;
        return left;
    };
    const auto feed = [&] {
        game.Data().CreateAndApplyNewMapObject("Feed_1", pool->Position() + Vec3(0, 4), 0, false);
    };
    feed();

    // An animal that is still held over the map eats nothing yet.
    MapObjectBase* held = game.Data().CreateNewMapObject("Animal_1", pool->Position() + Vec3(0, 6), 0, false);
    feed();
    // Announces an upgrade of the pool by hand. It must not set the held animal eating, so all six
    // portions remain.
    game.Data().OnMapObjectUpgrade.Invoke(*pool);
    finger.Wait(2);
    EXPECT_EQ(portions(), 6);
    held->CancelGameObjectOnGrind();
    game.Step();
    EXPECT_EQ(portions(), 6);

    game.Data().CreateAndApplyNewMapObject("Animal_1", pool->Position() + Vec3(0, 6), 0, false);
    // Searches anew on every call, because a reload replaces the objects and a kept pointer would
    // be stale.
    const auto animal = [&]() -> MapObjectBase* {
        for (const Ref<MapObjectBase>& each : game.Data().MapAnimalPool().All())
            if (each && !each->IsDestroyed()) return each.Get();
        return nullptr;
    };
    const auto made = [&] {
        return ReadJson<MapObjectAnimalData>(**animal()->GetData()->Find("Data"))->ReadyProducts;
    };
    EXPECT_EQ(portions(), 5);
    finger.Wait(32);
    EXPECT_EQ(made(), 1);
    // The first product is made, and the animal has already taken a second portion for the next
    // one.
    EXPECT_EQ(portions(), 4);
    game.Reload();
    finger.Wait(2);
    EXPECT_EQ(made(), 1) << "the next one takes as long";
    game.Clock->Advance(Duration::Hours(1));
    game.Reload();
    finger.Wait(2);
    // An hour would be enough for many more, but the stack holds three. Three portions were eaten
    // for them, which leaves 3 of 6.
    EXPECT_EQ(made(), 3);
    EXPECT_EQ(portions(), 3) << "a portion for each";

    // All three products allowed in its life are now made but not yet taken. Each call below takes
    // one, and the animal may go only with the third.
    settings.ProductCapacity = 3;
    const Ref<MapObjectBase> last = animal();
    for (int i = 0; i < 3; ++i) {
        ASSERT_FALSE(last->IsDestroyed()) << "it waits until all is taken";
        last->CollectProducts();
    }
    EXPECT_TRUE(last->IsDestroyed());
    EXPECT_EQ(complaints.Text, "");
}

// Speeding up takes one booster, even after a hurried second tap. Players who have none are led to the bank.
TEST_F(Farm, WhateverTakesTimeCanBeSpedUp) {
    KnowTheWorld();
    game.SetLevel(12);
    for (const char* building : {"Building_Farm_1", "Building_Treasure_2001"})
        game.Data().TryGet(building)->UpgradeToState(2, {}, true);
    game.Reload();
    Find();
    MapObjectBase* galleon = game.Data().TryGet("Building_Treasure_2001");
    while (!galleon->GetReadyProducts().empty())  // it has been there for long
        galleon->CollectProducts();
    game.Data().CreateAndApplyNewMapObject(
        "Feed_1", game.Data().TryGet("Building_Farm_1")->Position() + Vec3(0, 4), 0, false);
    Plant({fields[0]}, 1);
    Plant({plots[0]});
    // Adds up whatever is taken from the player, of any kind, so a second booster or a hidden
    // price would show.
    struct Purse : Tracked {
        void OnRemoved(GameValue, int amount) { Spent += amount; }
        int Spent = 0;
    } purse;
    Values().OnResourceRemoved().Add(on<&Purse::OnRemoved>(&purse));
    const std::pair<MapObjectBase*, GameValue> things[] = {
        {galleon, GameValue::Resource_4002},
        {fields[0], GameValue::Resource_4003},
        {game.Data().TryGet("Animal_1"), GameValue::Resource_4001},
        {plots[0], GameValue::Resource_4004}};
    for (const auto& [thing, booster] : things) {
        // Having none must come first: it leaves the thing unfinished, so that the same thing can
        // be sped up in the second pass.
        for (const int owned : {0, 1}) {
            SCOPED_TRACE(thing->Type() + " with " + std::to_string(owned));
            Values().Add(booster, owned - Values().Get(booster), true);
            finger.LookAt(*thing);
            thing->OnPointerUp(nullptr);
            finger.Wait(0.6);
            ASSERT_EQ(Windows().CurrentType(), UI_Window_MapObjectProductSpeedUp);
            const Vec2 skip = Finger::On(
                *ViewOf<WindowMapObjectProductSpeedUpView>(UI_Window_MapObjectProductSpeedUp).SkipButton);
            finger.Touch(skip, 0.1);
            finger.Tap(skip);  // in a hurry
            EXPECT_EQ(Windows().CurrentType() == UI_Window_Bank, owned == 0);
            EXPECT_EQ(thing->GetReadyProducts().size(), owned ? 1u : 0u);
            // Reads the sum and sets it back to zero for the next pass.
            EXPECT_EQ(std::exchange(purse.Spent, 0), owned);
            Windows().CloseAll();
            finger.Wait(1);
        }
    }
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Farm, FeedsAnAnimalThatLeavesAPresent) {
    game.SetLevel(12);
    MapObjectBase* pool = game.Data().TryGet("Building_Farm_1");
    auto* jellyfish = dynamic_cast<MapObjectAnimalBase*>(game.Data().TryGet("Animal_1"));
    ASSERT_TRUE(jellyfish);
    EXPECT_FALSE(jellyfish->Object().IsActive()) << "nobody lives in a ruin";
    pool->UpgradeToState(2, {}, true);
    EXPECT_TRUE(jellyfish->Object().IsActive());
    // Takes the other animals out of play, so that just this one eats the feed and the counts
    // below are its own.
    for (const Ref<MapObjectBase>& other : game.Data().MapAnimalPool().All())
        if (other != Ref<MapObjectBase>(jellyfish)) other->UpgradeToState(1);
    finger.LookAt(*pool);
    finger.Wait(1);

    jellyfish->OnPointerUp(nullptr);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_FeedObjectContainer) << "it is hungry, and says so";
    Windows().CloseAll();

    // Feeds the animals from the pool's window, with feed that the player has.
    Values().Add(GameValue::Resource_3010, 1, true);
    finger.Tap(Finger::On(*pool));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_FeedObjectContainer);
    const Vec2 feed = Finger::On(*ViewOf<WindowFeedObjectContainerView>(UI_Window_FeedObjectContainer).Feed);
    // Lifts the feed out of the window and drops it 90 units below the middle of the pool, where
    // it is then confirmed with the button.
    finger.Drag({feed, feed + Vec2{0, 120}, Finger::On(*pool) + Vec2{0, -90}});
    ASSERT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
    finger.Tap(Finger::On(*ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement).ApplyButton));
    EXPECT_EQ(Values().Get(GameValue::Resource_3010), 0);
    EXPECT_EQ(game.Data().CountOf("Feed_1"), 1);

    const Ref<MapObjectBase> animal = jellyfish;
    finger.Wait(16);
    game.Data().CreateAndApplyNewMapObject("Feed_1", pool->Position() + Vec3(0, 4), 0, false);
    // The product needs both waits together. If the second feeder restarted the work, only 16 of
    // the 32 seconds would count and nothing would be ready.
    finger.Wait(16);  // more feed doesn't make it begin anew
    EXPECT_EQ(jellyfish->GetReadyProducts(), std::vector{GameValue::Resource_2031});
    EXPECT_FALSE(jellyfish->IsStorable());
    jellyfish->OnPointerUp(nullptr);
    jellyfish->OnPointerUp(nullptr);  // in a hurry
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    finger.Wait(3);
    EXPECT_EQ(Values().Get(GameValue::Resource_2031), 1);

    const int presents = game.Data().CountOf("Treasure_DR_1");
    // Each round provides feed if there is none, lets 31 seconds pass in a single step and takes
    // the product. It ends when the animal has gone; the 60 is merely a limit, as twelve products
    // are all it gives.
    for (int i = 0; i < 60 && animal; ++i) {
        if (!game.Data().CountOf("Feed_1"))
            game.Data().CreateAndApplyNewMapObject("Feed_1", pool->Position() + Vec3(0, 4), 0, false);
        game.Step(Duration::Seconds(31));
        if (animal) animal->CollectProducts();
        finger.Wait(0.1);
    }
    EXPECT_FALSE(animal);
    finger.Wait(5);
    EXPECT_EQ(Values().Get(GameValue::Resource_2031), 12);
    EXPECT_EQ(game.Data().CountOf("Treasure_DR_1"), presents + 1);
    EXPECT_EQ(complaints.Text, "");
}

// The animal has made two products when a new limit allows no more, while the game is closed or in play.
TEST_F(Farm, AnAnimalPastALoweredCapacityLeavesItsPresent) {
    MapObjectBase* pool = game.Data().TryGet("Building_Farm_1");
    pool->UpgradeToState(2, {}, true);
    const Vec3 place = pool->Position() + Vec3(0, 6);
    for (const Ref<MapObjectBase>& other : game.Data().MapAnimalPool().All())
        other->UpgradeToState(1);
    DesignModelManager& design = *Context::Managers()->DesignModelManager;
    auto& settings = const_cast<Animal&>(*design.GameObjectsSettings.GetAnimalSettings("Animal_1"));
    const struct {
        int Capacity;
        bool HasEaten, IsReloaded;
    } cases[] = {{1, true, true}, {2, true, true}, {1, false, true}, {1, true, false}, {2, false, false}};
    // Two products are made in each case, so limits of 1 and 2 are both reached already. The
    // animal is met with and without a meal begun, and learns of the limit by a reload or in play.
    for (const auto& [capacity, hasEaten, isReloaded] : cases) {
        SCOPED_TRACE(testing::Message() << capacity << ' ' << hasEaten << ' ' << isReloaded);
        // The case before has lowered the limit, and the animal must start out below it: with two
        // of three made, nothing may be ready yet.
        settings.ProductCapacity = 3;
        const MapObjectAnimalData life{
            .StartTime = DateHelper::TimeUtcNow(), .ProductionCount = 2, .InProgress = hasEaten};
        game.Locations().LocationStorage().Add(
            {.Type = "Animal_1", .Id = Guid::New(), .Data = {{{"Data", LocalDataManager::Serialize(life)}}}});
        MapObjectBase* animal = game.Data().CreateNewMapObjectFromStorage("Animal_1", place);
        animal->ApplyGameObjectOnGrindWithoutCheckPlace();
        // The id outlives a reload, while the pointer does not. From here on the animal is looked
        // up by it.
        const Guid id = animal->Id();
        finger.Wait(1);
        EXPECT_TRUE(animal->GetReadyProducts().empty()) << "one that is below it takes its time";

        settings.ProductCapacity = capacity;
        isReloaded ? game.Reload() : design.ParseError();  // which tells of the stored one
        finger.Wait(1);
        // Counted after the limit has changed and before the tap, so the checks also show that the
        // tap itself brings one last product and one present.
        const int presents = game.Data().CountOf("Treasure_DR_1");
        const int products = Values().Get(GameValue::Resource_2031);
        game.Data().TryGet(id)->OnPointerUp(nullptr);
        finger.Wait(4);
        EXPECT_FALSE(game.Data().TryGet(id));
        EXPECT_EQ(game.Data().CountOf("Treasure_DR_1"), presents + 1);
        EXPECT_EQ(Values().Get(GameValue::Resource_2031), products + 1);
        Windows().CloseAll();
    }
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Farm, LeavesTheMapFreeWhenWhatIsMovedVanishes) {
    MapObjectBase* pool = game.Data().TryGet("Building_Farm_1");
    pool->UpgradeToState(2, {}, true);
    // Opens the editor for this object and makes sure that the map is really held by it, or the
    // later checks for a free map would mean nothing.
    const auto edit = [&](MapObjectBase& object) {
        Windows().Open(UI_Window_EditorMap, std::make_shared<WindowEditorMapData>(&object));
        finger.Wait(0.6);
        EXPECT_EQ(game.Locations().Input().State(), LocationInputHandlerState::EditBuilding);
    };
    auto* jellyfish = dynamic_cast<MapObjectAnimalBase*>(game.Data().TryGet("Animal_1"));
    const auto putFeed = [&] {
        return Ref<MapObjectBase>(
            game.Data().CreateAndApplyNewMapObject("Feed_1", pool->Position() + Vec3(0, 4), 0, false));
    };
    const Ref<MapObjectBase> last = putFeed();
    for (int i = 0; i < 40 && jellyfish->GetReadyProducts().empty(); ++i)
        finger.Wait(1);
    ASSERT_FALSE(jellyfish->GetReadyProducts().empty());
    edit(*jellyfish);
    // While the animal is being moved, collecting must leave its product where it is. The same
    // call works once the editor is closed.
    jellyfish->CollectProducts();
    EXPECT_FALSE(jellyfish->GetReadyProducts().empty()) << "its bubble waits";
    Windows().CloseAll();
    finger.Wait(0.6);
    jellyfish->CollectProducts();
    EXPECT_TRUE(jellyfish->GetReadyProducts().empty());

    // That was the last portion. A feeder that is about to disappear can't be moved any more.
    ASSERT_TRUE(last && last->IsDestroyed());
    // The object still exists but is already marked as destroyed. The editor has to give up on it
    // by itself and leave no window open.
    Windows().Open(UI_Window_EditorMap, std::make_shared<WindowEditorMapData>(last.Get()));
    finger.Wait(0.6);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);

    // The animals eat up the feeder that the player is just moving.
    const Ref<MapObjectBase> feed = putFeed();
    edit(*feed);
    for (int i = 0; i < 200 && feed; ++i) {
        finger.Wait(1);
        // Taking the products at once keeps the animals eating, so the feeder is used up while the
        // editor still holds it. The 200 rounds are just a limit.
        for (const Ref<MapObjectBase>& animal : game.Data().MapAnimalPool().All())
            if (animal) animal->CollectProducts();
    }
    EXPECT_FALSE(feed);
    finger.Wait(0.6);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    // The window must not only be gone: the state has to be back to Normal as well, or the map
    // would stay locked for an object that no longer exists.
    EXPECT_EQ(game.Locations().Input().State(), LocationInputHandlerState::Normal);
    EXPECT_EQ(complaints.Text, "");
}

}  // namespace
}  // namespace game
