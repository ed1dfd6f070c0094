/*
 * Plays whole loads of a location and checks what stands there afterwards, in which order the
 * steps are announced and what is kept when something goes wrong. Most tests boot a game, change
 * its save or its objects, load again and look up the objects by id, since a reload builds new
 * ones and old pointers no longer count. Changes to the save are made after Boot and before Load,
 * while changes to objects need a location that is already loaded. Other cases cover missing
 * content, a killed process, a switch of location and a finger held during the load.
 */
#include <csignal>

#include "engine/base/Files.h"
#include "location/Finger.h"
#include "location/LocationFixture.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationCharacter.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/player/LocationStorageHandler.h"
#include "location/view/LocationUISpecialEffectHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

constexpr const char* Stone = "Debris_Stone_S_1";

TEST(LocationLoad, PutsEverythingInItsPlace) {
    // Created before the game, so that it also collects what is reported while booting and during
    // the first load.
    Complaints complaints;
    PlayedGame game;
    game.Play();
    EXPECT_EQ(complaints.Text, "");

    // Taken as a copy of the merged records, it serves as the list of what must exist. The minimum
    // size guards against a loop over nothing, which would pass without checking an object.
    const MapObjectsData designed = game.Locations().LocationConfig().MergedMapObjectsData();
    EXPECT_GT(designed.size(), 150);
    for (const auto& [id, record] : designed) {
        const MapObjectBase* object = game.Data().TryGet(id);
        ASSERT_TRUE(object) << record.Type;
        EXPECT_EQ(object->Type(), record.Type);
        EXPECT_EQ(object->Position(), ToVec3(record.Position));
        EXPECT_EQ(object->CurrentStateId(), record.StateId);
    }
    EXPECT_EQ(game.Data().MapBuildingPool().Get(MapBuilding::Building_OrderBoard).size(), 1);
    EXPECT_EQ(game.Data().CountOf("Passerby_1"), 1) << "a kind without a pool of its own";

    // If a reload left something of the old scene behind, the number of root objects would grow.
    const size_t roots = Engine::Scenes().RootObjects().size();
    game.Reload();
    EXPECT_EQ(Engine::Scenes().RootObjects().size(), roots);
    EXPECT_EQ(complaints.Text, "");
}

TEST(LocationLoad, TellsItsStepsInTheirOrder) {
    struct Ear : Tracked {
        std::string Heard;
        void PreLoad() { Heard += "PreLoad "; }
        void Load() { Heard += "Load "; }
        void PreInitialize() { Heard += "PreInitialize "; }
        void Initialized() { Heard += "Initialized "; }
        void Instantiated() { Heard += "Instantiated "; }
        // Called once for each object. Repeated calls add the word only once, but a second
        // "objects" would still appear if another step came in between, and the comparison would
        // fail.
        void Applied(MapObjectBase&) {
            if (!Heard.ends_with("objects ")) Heard += "objects ";
            Clock->Advance(Duration::Milliseconds(1));  // so the map takes many frames
        }
        SteppedClock* Clock = nullptr;
    } ear;
    PlayedGame game;
    game.Play();
    LocationLoadHandler& loader = game.Locations().Loader();
    // The ear is attached after Play, so it hears the reload alone and not the first load.
    loader.PreLoad().Add(on<&Ear::PreLoad>(&ear));
    loader.Load().Add(on<&Ear::Load>(&ear));
    loader.PreInitialize().Add(on<&Ear::PreInitialize>(&ear));
    loader.Initialized().Add(on<&Ear::Initialized>(&ear));
    loader.Instantiated().Add(on<&Ear::Instantiated>(&ear));
    game.Data().OnMapObjectApplyOnGrid.Add(on<&Ear::Applied>(&ear));
    // Applied uses the clock through this pointer, so it must be set before the reload begins.
    ear.Clock = game.Clock;
    const auto characters = [&] { return game.Data().World().GetAllInChildren<LocationCharacter>().size(); };
    const size_t before = characters();
    game.Reload();
    EXPECT_EQ(ear.Heard, "PreLoad Load PreInitialize objects Initialized Instantiated ");
    EXPECT_EQ(characters(), before);
}

TEST(LocationLoad, WaitsForWhoeverBringsSomethingMore) {
    PlayedGame game;
    game.Play();
    LocationLoadHandler& loader = game.Locations().Loader();
    struct : Tracked {
        // The loader counts as busy for as long as the returned pointer is held. The guest takes
        // it at PreInitialize, before the load can finish.
        void OnPreInitialize() { Luggage = Loader->IncrementObjectsToInstantiate(); }
        LocationLoadHandler* Loader;
        std::shared_ptr<void> Luggage;
    } guest;
    guest.Loader = &loader;
    loader.PreInitialize().Add(on<&decltype(guest)::OnPreInitialize>(&guest));
    game.States().Reload();
    // Far more frames than the load needs: the stone already stands there, and only the held
    // pointer keeps IsLoaded false.
    for (int i = 0; i < 500; ++i)
        game.Step();
    EXPECT_TRUE(game.Data().TryGet(Stone));
    EXPECT_FALSE(loader.IsLoaded());
    // Giving up the pointer is enough to finish the load, within a single frame.
    guest.Luggage.reset();
    game.Step();
    EXPECT_TRUE(loader.IsLoaded());
}

// Changes are saved at the end of their frame, as there may be no later moment.
TEST(LocationLoad, FindsWhatThePlayerDidBeforeTheGameWasKilled) {
    // The child process and the game below must agree on the folder, so its name is fixed. It is
    // emptied first, as a former run may have left a save in it.
    const std::string folder = testing::TempDir() + "tidewick-killed";
    std::filesystem::remove_all(folder);
    // The block runs in a process of its own, so the kill ends only that one. SIGKILL can't be
    // caught: no destructor runs and nothing is saved late, so the game below finds only what the
    // last Step had written.
    EXPECT_EXIT(
        {
            PlayedGame game(folder);
            game.Play();
            game.Data().TryGet(Stone)->UpgradeToState(1);  // it has no such look, so it is gone
            game.Data().CreateAndApplyNewMapObject("Decor_5", {17, 16}, 0, true);
            game.Step();
            std::raise(SIGKILL);
        },
        testing::KilledBySignal(SIGKILL), "");

    PlayedGame game(folder);
    game.Play();
    // The expected number is counted from the layout itself, so the test still holds when
    // designers add stones. One less must be left, the one removed before the kill.
    size_t stones = 0;
    for (const auto& [id, object] :
         LocationConfigHandler::LoadLocationFile(LocationType::Location_01)->mapObjects)
        stones += object.Type == Stone;
    EXPECT_EQ(game.Data().MapDebrisPool().Get(ToMapObjectType<MapDebris>(Stone)).size(), stones - 1);
    const MapObjects& benches = game.Data().MapDecorPool().Get(ToMapObjectType<MapDecor>("Decor_5"));
    // The new object is looked for at the back of its pool, as objects of the player come after
    // the designed ones.
    ASSERT_FALSE(benches.empty());
    EXPECT_EQ(benches.back()->Position(), Vec3(17, 16));
    EXPECT_TRUE(benches.back()->Flip());
    EXPECT_TRUE(benches.back()->IsPlayerMapObject());
}

// A save from a newer version, or a damaged one.
TEST(LocationLoad, LeavesOutWhatCantStandThereButKeepsItsRecord) {
    PlayedGame game;
    game.Boot();
    // The reference leads into the live save, so the records added here are what the coming load
    // reads.
    LocationDataSave& save = *Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01);
    const auto add = [&](const char* type, Vector3Model position) {
        const Guid id = Guid::New();
        save.MapObjects.Set(id, {.Type = type, .Position = position, .IsPlayerMapObject = true});
        return id;
    };
    // Each record is wrong in its own way: an unknown type, a type that climbs out of its folder,
    // a building that can't be made, a place far off the map, a position that is no usable number,
    // and an empty type.
    const Guid wrong[] = {add("Spaceship_1", {5, 5, 0}),         add("../../Debris_Stone_S_1", {5, 5, 0}),
                          add("Building_Craft_40", {5, 5, 0}),   add(Stone, {5000, 5, 0}),
                          add(Stone, {std::nanf(""), 1e30f, 0}), add("", {})};
    // It has the same type as two of the wrong ones, so those can fail only because of their
    // position.
    const Guid right = add(Stone, {16, 16, 0});
    save.Characters.Set("Character_Nobody", {.Type = "Character_Nobody"});

    Complaints complaints;
    game.Load([&] { game.States().SetCurrent(GameState::Startup); });
    EXPECT_TRUE(game.Data().TryGet(right));
    // Leaving an object out must not delete its record, or a later version that knows the type
    // would find nothing. The message has to name the id, so that the record can be found.
    for (const Guid& id : wrong) {
        EXPECT_FALSE(game.Data().ContainsMapObject(id));
        EXPECT_TRUE(save.MapObjects.Contains(id));
        EXPECT_NE(complaints.Text.find(id.ToString()), std::string::npos);
    }
}

TEST(LocationLoad, ReadsWhatALayoutHas) {
    const auto read = [](const char* text) { return LocationDataOriginal::Read(text, "layout"); };
    // A layout without any of the three sections is still valid and yields empty collections
    // instead of a failure.
    const auto nothing = read(R"({"LocationType": "Location_01"})");
    EXPECT_TRUE(nothing->mapObjects.empty() && nothing->characters.empty() && nothing->zones.empty());
    const auto layout = read(R"({"mapObjects": {
        "11111111-1111-1111-1111-111111111111": {"Type": "first", "Position": {"x": 2, "y": 3, "w": 1}},
        "11111111-1111-1111-1111-111111111111": {"Type": "second"}}})");
    ASSERT_EQ(layout->mapObjects.size(), 1) << "an id stands for one object";
    const MapObjectItemDataOriginal& object = layout->mapObjects.begin()->second;
    // With a repeated id the first entry wins and "second" is dropped. The unknown "w" is ignored
    // and the missing z counts as 0.
    EXPECT_EQ(object.Type, "first");
    EXPECT_EQ(object.Position, Vec3(2, 3));
    EXPECT_TRUE(object.StateId == 0 && !object.Flip && !object.IsUnderground);
}

// The downloads may have failed or been deleted. Whoever waits for the location must not wait for ever.
TEST(LocationLoad, ComesToAnEndWithoutAnyContent) {
    // The second argument names a content folder in which nothing was put, so no location file can
    // be found.
    PlayedGame game(BootedGame::OwnFolder(), testing::TempDir() + "tidewick-nothing");
    game.Boot();
    // Reaching the next line is already part of the test, as Load has to come back although there
    // is nothing to show.
    game.Load([&] { game.States().SetCurrent(GameState::Startup); });
    EXPECT_FALSE(game.Data().View());
}

TEST(LocationLoad, NeverHasTwoSpecialEffects) {
    PlayedGame game;
    game.Play();
    const auto count = [] {
        return Context::Managers()->UILayersManager->GetLayer(UILayer::LOCATION_SPECIAL_EFFECTS).Count();
    };
    EXPECT_EQ(count(), 1);
    game.Reload();
    EXPECT_EQ(count(), 1);
    Context::Dispose();
    // The frame after Dispose comes before the search, which then must not find the effect's view
    // in what is left of the scene.
    game.Step();
    EXPECT_FALSE(Engine::Scenes().RootObjects().front()->GetInChildren<LocationUISpecialEffectView>(true));
}

TEST(LocationLoad, GoesHomeFromALocationWithoutContent) {
    PlayedGame game;
    game.Boot();
    LocationManagementHandler& management = game.Locations().Management();
    management.UnlockLocation(LocationType::Location_11);
    management.OpenLocation(LocationType::Location_11);
    game.Load([&] { game.States().SetCurrent(GameState::Startup); });
    // Both must have changed: the location that counts as current and the one that was really
    // loaded. Otherwise changes made at home could be filed under Location_11.
    EXPECT_EQ(management.CurrentLocationType(), LocationType::Location_01);
    EXPECT_EQ(game.Locations().Loader().LoadedLocation(), LocationType::Location_01);
}

// The map leads to where the player was last, which may be within a location.
TEST(LocationLoad, GoesNowhereThatIsStillToBeDownloaded) {
    PlayedGame game;
    game.Play();
    LocationManagementHandler& management = game.Locations().Management();
    management.UnlockLocation(LocationType::Location_07);
    // The order matters. Location_07_1 is visited last within Location_07, so TryGetSubLocation
    // returns it, while the final visit makes Location_01 current again.
    for (const auto visited :
         {LocationType::Location_07, LocationType::Location_07_1, LocationType::Location_01})
        management.OpenLocation(visited);
    bool isMissing = false;
    game.Locations().Loader().LoadLocation(management.TryGetSubLocation(LocationType::Location_07),
                                           [&] { isMissing = true; });
    // Checked without a step in between: the callback for missing content is called during
    // LoadLocation, and the current location stays as it was.
    EXPECT_TRUE(isMissing);
    EXPECT_EQ(management.CurrentLocationType(), LocationType::Location_01);
}

TEST(LocationLoad, SavesLastChangesInTheLocationThatIsLeft) {
    PlayedGame game;
    game.Play();
    LocationSaveDataHandler& saves = game.Locations().LocationSaveData();
    LocationManagementHandler& management = game.Locations().Management();
    management.UnlockLocation(LocationType::Location_02);
    MapObjectBase* stone = game.Data().TryGet(Stone);
    const Guid id = stone->Id();

    // Inside this block Location_02 is already current, but the objects of Location_01 still
    // exist. Saving the stone now must use the location it belongs to, not the current one.
    game.Load([&] {
        game.Locations().Loader().LoadLocation(LocationType::Location_02);
        EXPECT_EQ(management.CurrentLocationType(), LocationType::Location_02);
        stone->SaveProgress();
    });
    EXPECT_TRUE(saves.GetLocationDataSave(LocationType::Location_01).MapObjects.Contains(id));
    EXPECT_TRUE(saves.GetLocationDataSave(LocationType::Location_02).MapObjects.empty());
    EXPECT_EQ(game.Locations().Loader().LoadedLocation(), LocationType::Location_02);
    // The stone pointer must not be used from here on, as its object went away with the old
    // location. Only the id is still good for questions.
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    EXPECT_TRUE(game.Locations().Loader().IsSceneReloaded());
}

TEST(LocationLoad, IgnoresAFingerThatWasHeldBefore) {
    PlayedGame game;
    game.Play();
    game.SetLevel(50);  // who may move the barrels
    const Guid barrels = game.Data().CreateAndApplyNewMapObject("Decor_7", {17, 16}, 0, false)->Id();
    // Objects in fog don't react to touch, so the fog is lifted before anything is tapped.
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    Finger finger(game);
    const MapObjectBase& workshop = *game.Data().TryGet("Building_Craft_1");
    finger.LookAt(workshop);
    // Worked out after LookAt, since the point on the screen depends on where the camera looks.
    const Vec2 at = Finger::On(workshop);
    WindowsManager& windows = *Context::Managers()->WindowsManager;
    // First shows that a tap at this point does open a window. Without that, the check after the
    // reload would prove nothing.
    finger.Tap(at);
    EXPECT_NE(windows.CurrentType(), WindowType::None);
    windows.CloseAll();
    finger.Wait(1);

    // The press belongs to the old scene and the release falls into the reload. The two together
    // must not count as a tap on the new workshop.
    Engine::Input().Press(at);
    finger.Wait(0.1);
    game.Load([&] {
        game.States().Reload();
        Engine::Input().Release(at);
    });
    EXPECT_EQ(windows.CurrentType(), WindowType::None);

    const auto hold = [&] {
        finger.Wait(2);
        // Looked up by id each time, because the reload in between replaces the object.
        const MapObjectBase& object = *game.Data().TryGet(barrels);
        finger.LookAt(object);
        Engine::Input().Press(Finger::On(object));
        finger.Wait(0.3);
    };
    hold();
    game.Reload();
    EXPECT_EQ(windows.CurrentType(), WindowType::None);
    Engine::Input().Release(at);

    // A window may still open while a restart begins, and closes with it.
    hold();
    // The finger has been down for 0.3 seconds and stays down for another 0.3, which is long
    // enough for the hold window to open during the restart.
    game.States().SetCurrent(GameState::Restart);
    finger.Wait(0.3);
    EXPECT_EQ(windows.CurrentType(), WindowType::UI_Window_ArrowHoldMapObject);
    // Ends as soon as the managers are gone, or after 100 frames if they never go. The windows
    // reference is dead after that and must not be used.
    for (int i = 0; i < 100 && Context::Managers(); ++i)
        game.Step();
    EXPECT_FALSE(Context::Managers());
}

TEST(LocationLoad, WhatTheStoryNeedsComesBackWhereThereIsRoom) {
    PlayedGame game;
    Complaints complaints;
    game.PlayAsNew();
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    const Guid id = game.Data().TryGet("Decor_17")->Id();
    MapObjectBase* lighthouse = game.Data().TryGet(id);
    lighthouse->UpgradeToState(2, {}, true);
    const Vec3 place = lighthouse->Position();
    lighthouse->PutToStorageMapObject();
    game.Step();
    game.Reload();
    lighthouse = game.Data().TryGet(id);
    ASSERT_TRUE(lighthouse);
    EXPECT_EQ(lighthouse->Position(), place);
    EXPECT_TRUE(lighthouse->IsReconstructed());
    // The object returns from the storage to the map, so it must no longer be counted there, or
    // the player would own it twice.
    EXPECT_EQ(game.Locations().LocationStorage().GetAmountByType("Decor_17"), 0);

    lighthouse->SellMapObject();
    game.Step();
    // Occupies the old place, so that the object can't simply return to where it was.
    ASSERT_TRUE(game.Data().CreateAndApplyNewMapObject("Decor_2", place, 0, false));
    // The second round shows that the new place holds as well and that another reload doesn't
    // drive the object off again.
    for (int i = 0; i < 2; ++i) {
        game.Reload();
        lighthouse = game.Data().TryGet(id);
        ASSERT_TRUE(lighthouse);
        EXPECT_LT((lighthouse->Position() - place).Length(), 6);
        // The expected value differs for the two tiles. The old place must not belong to the
        // lighthouse, as Decor_2 stands there, but the tile of its new position must. If it had
        // come back on top of Decor_2, both tiles would be the same and the check would fail.
        for (const Vec2Int tile : {ToCell(place), ToCell(lighthouse->Position())})
            EXPECT_EQ(game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(tile) == lighthouse,
                      tile != ToCell(place));
    }

    // Going past its last state is a proper end, unlike storing or selling, so this time it must
    // stay away.
    lighthouse->UpgradeToState(9);  // as a scene lets it vanish
    game.Reload();
    EXPECT_FALSE(game.Data().TryGet(id));
    EXPECT_EQ(complaints.Text, "");
}

}  // namespace
}  // namespace game
