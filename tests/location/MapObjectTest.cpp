/*
 * Plays the game frame by frame and checks the life of objects on the map: placing, moving,
 * storing, selling, changing state and answering to fingers. The first fixture clears room and
 * hands out free places; its tests compare records that must agree, namely the object itself, the
 * location data, the path grid and the save data. The second fixture builds on it, feeds in
 * presses, moves and releases, and collects what the input handler reports as one text. How many
 * frames are stepped between two events is part of what such a test says.
 */
#include "TestScene.h"
#include "core/device/Defines.h"
#include "engine/animation/Figure.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ToolFolder.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/world/Collider.h"
#include "engine/world/IsoWorld.h"
#include "location/Finger.h"
#include "location/LocationFixture.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/MapObjectStates.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/MapObjectBuilding.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "support/TestFolder.h"
#include "ui/UILinkStorageManager.h"

namespace game {
namespace {

using InputState = LocationInputHandlerState;

constexpr const char* Arch = "Decor_2001";  // stands on 1 x 2 tiles

// Starts a fresh game for each test, at a high level and with the debris cleared away, so that
// neither a locked type nor a lack of room gets in the way of what is tested.
class MapObject : public testing::Test, public Tracked {
protected:
    MapObject() {
        game.Play();
        // To be allowed everything.
        game.SetLevel(50);
        // To have room.
        for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All()) {
            // This stone is spared because later tests fetch it by name and need it standing in
            // its first state.
            if (debris->Type() != "Debris_Stone_XL_1") debris->UpgradeToState(50);
        }
        for (const char* ruin : {"Building_Craft_4", "Building_Craft_5"})
            game.Data().TryGet(ruin)->UpgradeToState(50);
    }

    CharactersPathBuilder& Grid() { return game.Locations().Path().CharactersPath(); }
    LocationInputHandler& Input() { return game.Locations().Input(); }
    // Looks the record up anew at each call and gives null when the object has none, which is how
    // the tests see that something was cancelled, stored or sold.
    const MapObjectItemDataSave* Saved(const Guid& id) {
        return game.Locations().LocationSaveData().MapObjectDataByGuid(id);
    }
    // Where nothing stands around the position; a different one each time.
    Vec3 FindPlace() {
        // The index runs over 40 x 40 tiles row by row: 85 stands for (5, 2). The area asked for
        // begins one tile before that, so it covers x 4 to 7 and y 1 to 4 and leaves a free rim
        // around a small object. The next search begins at 89, whose area starts at x 8, clear of
        // the last one.
        for (; place < 1600; ++place) {
            const Vec3 at{float(place % 40), float(place / 40)};
            if (!Grid().MapObjectOnGridCanPut(at - Vec3(1, 1), {4, 4, 1})) continue;
            place += 4;
            return at;
        }
        // ADD_FAILURE notes the failure but doesn't leave the function, so a position still has to
        // be returned. FAIL can't stand here, as it returns without a value.
        ADD_FAILURE() << "there is no room";
        return {};
    }
    // Places the object at once, without the editing state that CreateNewMapObject leaves the
    // input in. A test that wants to move it has to call EditMapObject first.
    MapObjectBase* Build(const char* type) {
        return game.Data().CreateAndApplyNewMapObject(type, FindPlace(), 0, false);
    }

    PlayedGame game;
    // Goes forward only and is kept across reloads, so a place isn't offered twice within a test,
    // even when what stood there has gone.
    int place = 0;
};

TEST_F(MapObject, CanBePlacedOrCancelled) {
    const Vec3 at = FindPlace();
    MapObjectBase* object = game.Data().CreateNewMapObject(Arch, at, 0, false);
    const Guid id = object->Id();
    EXPECT_EQ(Input().State(), InputState::CreateNewMapObject);
    // Until it is applied the object exists and has an id, but the location doesn't count it among
    // its own. Cancelling must therefore leave no trace in the save data or the grid.
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    object->CancelGameObjectOnGrind();
    game.Step();
    EXPECT_EQ(Input().State(), InputState::Normal);
    EXPECT_FALSE(Saved(id));
    EXPECT_FALSE(Grid().GetMapObjectByTilePosition(ToCell(at)));

    object = game.Data().CreateNewMapObject(Arch, at, 0, false);
    object->EditMapObjectRotate();
    object->ApplyGameObjectOnGrind();
    EXPECT_EQ(object->MapObjectMode(), MapObjectMode::Player);
    EXPECT_EQ(game.Data().TryGet(object->Id()), object);
    EXPECT_TRUE(Saved(object->Id())->Flip);
    EXPECT_EQ(object->GridSize().XY(), Vec2(2, 1));
    // Turning swaps the sides of the ground plan, 1 x 2 to 2 x 1. So (1, 0) is now taken, while
    // (0, 1), which the unturned object would cover, is free, and so is (2, 0) just past its end.
    for (const auto& [x, y, isTaken] : {std::tuple{0, 0, true}, {1, 0, true}, {0, 1, false}, {2, 0, false}}) {
        const Vec2Int tile = ToCell(at) + Vec2Int{x, y};
        EXPECT_EQ(Grid().GetMapObjectByTilePosition(tile) == object, isTaken);
        EXPECT_EQ(Grid().CheckTileIsFreeForCharacterMove(tile), !isTaken);
    }
}

TEST_F(MapObject, IsMovedOrGoesBack) {
    MapObjectBase* object = Build(Arch);
    MapObjectBase* other = Build(Arch);
    const Vec3 home = object->Position(), away = FindPlace();
    // A case names where the object is dragged, how the edit ends and where it must stand
    // afterwards. The order counts: the first three end at home because they are cancelled or
    // refused, and a refused move goes back to where the edit began. Once the fourth has moved the
    // object for good, a cancelled edit would no longer lead home.
    struct {
        Vec3 Target;
        void (MapObjectBase::*End)();
        Vec3 Result;
    } const cases[] = {{away, &MapObjectBase::CancelGameObjectOnGrind, home},
                       {other->Position(), &MapObjectBase::ApplyGameObjectOnGrind, home},
                       {{0, 0}, &MapObjectBase::ApplyGameObjectOnGrind, home},
                       {home + Vec3(0, 1), &MapObjectBase::ApplyGameObjectOnGrind, home + Vec3(0, 1)},
                       {away, &MapObjectBase::ApplyGameObjectOnGrind, away}};
    // However its moves end, a turned object stays turned.
    object->EditMapObject();
    object->EditMapObjectRotate();
    object->ApplyGameObjectOnGrind();
    for (const auto& [target, end, result] : cases) {
        object->EditMapObject();
        EXPECT_EQ(Input().State(), InputState::EditBuilding);
        EXPECT_TRUE(Grid().MapObjectOnGridCanPut(*object)) << "its own tiles are free meanwhile";
        // Two turns in one edit cancel out, 2 x 1 to 1 x 2 and back, so the flip saved before the
        // loop must hold after each case, refused moves included.
        object->EditMapObjectRotate();
        object->EditMapObjectRotate();
        object->EditMapObjectMove(target);
        (object->*end)();
        EXPECT_EQ(Input().State(), InputState::Normal);
        EXPECT_EQ(object->Position(), result);
        EXPECT_EQ(ToVec3(Saved(object->Id())->Position), result);
        EXPECT_TRUE(Saved(object->Id())->Flip);
        EXPECT_EQ(Grid().GetMapObjectByTilePosition(ToCell(result)), object);
    }
    // These 1 x 2 tiles are home and home + (0, 1), the two places the object has left in the
    // loop. Both must have been released, while the neighbour it was dropped on keeps its own.
    EXPECT_TRUE(Grid().MapObjectOnGridCanPut(home, {1, 2, 1}));
    EXPECT_EQ(Grid().GetMapObjectByTilePosition(ToCell(other->Position())), other);
}

// When a building is exhausted, for example, it leaves something in its place.
TEST_F(MapObject, KeepsItsTilesWhenWhatStoodThereGoes) {
    MapObjectBase* old = Build(Arch);
    const Vec3 at = old->Position();
    // Unlike a move by the player, this call puts the object down even where another stands. The
    // grid goes on naming the old one until that is gone.
    MapObjectBase* next = game.Data().CreateAndApplyNewMapObject(Arch, at, 0, false);
    EXPECT_EQ(Grid().GetMapObjectByTilePosition(ToCell(at)), old);
    old->UpgradeToState(50);
    // The old object has already run out of states here. Upgrading it once more must not clear the
    // tiles again, for by now they belong to the next one.
    old->UpgradeToState(51);
    EXPECT_EQ(Grid().GetMapObjectByTilePosition(ToCell(at)), next);
    EXPECT_FALSE(Grid().CheckTileIsFreeForCharacterMove(ToCell(at)));
    next->UpgradeToState(50);
    EXPECT_TRUE(Grid().CheckTileIsFreeForCharacterMove(ToCell(at)));
}

TEST_F(MapObject, IsStoredAndSold) {
    MapObjectBase* object = Build(Arch);
    const Guid id = object->Id();
    LocationStorageHandler& storage = game.Locations().LocationStorage();
    ASSERT_TRUE(object->IsStorable());
    object->PutToStorageMapObject();
    game.Step();
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    EXPECT_FALSE(Saved(id));
    EXPECT_EQ(storage.GetAmountByType(Arch), 1);

    object = game.Data().CreateNewMapObjectFromStorage(Arch, FindPlace());
    // An object keeps its id on the way through the storage, so what is put down again is the same
    // object to the save data.
    EXPECT_EQ(object->Id(), id);
    object->ApplyGameObjectOnGrind();
    storage.TryRemove(Arch, id);
    EXPECT_EQ(storage.GetAmountByType(Arch), 0);
    EXPECT_TRUE(storage.LocationStorageData().empty());

    const auto settings =
        Context::Managers()->DesignModelManager->GameObjectsSettings.GetMovableAndSellableMapObject(Arch);
    // The currency and the amount come from the settings, so the test holds when the design
    // changes. An asset name that is no game value makes value() throw and the test fail.
    const GameValue currency = ValueOf<GameValue>(settings->SellResource->AssetName).value();
    AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    const int before = values.Get(currency);
    object->SellMapObject();
    EXPECT_EQ(values.Get(currency), before + settings->SellResourceAmount);
    EXPECT_FALSE(Saved(id));
}

TEST_F(MapObject, CountsAsOwnedInTheStorageAndKeepsItsState) {
    const LocationMapObjectSettingsHandler& rules = game.Locations().MapObjectSettings();
    MapObjectBase* field = Build("Field_1");
    // Both numbers are read while the field stands on the map, and storing it must change neither.
    // Otherwise putting a field away would alter what the next one costs.
    const int price = rules.GetMapObjectPrice("Field_1")->Amount;
    const int owned = rules.OwnedAmount("Field_1");
    field->PutToStorageMapObject();
    EXPECT_EQ(rules.GetMapObjectPrice("Field_1")->Amount, price);
    EXPECT_EQ(rules.OwnedAmount("Field_1"), owned);

    const std::string made = R"({"ProductionCount":9,"InProgress":false})";
    // Puts items straight into the storage, without an object that was ever on the map. The
    // production data is itself JSON kept as text under the key "Data", and the checks below
    // search that text, so they depend on there being no space after the colon.
    game.Locations().LocationStorage().Add(
        {.Type = "Animal_1", .Id = Guid::New(), .Data = {{{"Data", made}}}});
    game.Locations().LocationStorage().Add({.Type = "Building_Craft_1", .Id = Guid::New(), .StateId = 2});
    game.Reload();
    const auto* ruin = dynamic_cast<MapObjectBuildingBase*>(game.Data().TryGet("Building_Craft_1"));
    // For the serial number a stored building of the same type doesn't count, whereas stored
    // fields above do count as owned. With one in the storage, the building on the map must still
    // be number 0.
    EXPECT_EQ(ruin->SerialNumber(), 0) << "it is restored on the terms of the first";
    MapObjectBase* animal = game.Data().CreateNewMapObjectFromStorage("Animal_1", FindPlace());
    animal->ApplyGameObjectOnGrind();
    EXPECT_NE(Saved(animal->Id())->Data->Find("Data")->value().find(R"("ProductionCount":9)"),
              std::string::npos);
    // The count of 9 has to survive both ways: from the storage into the save data of the placed
    // animal, and from there back into the storage.
    animal->PutToStorageMapObject();
    const LocationStorageItem stored = game.Locations().LocationStorage().GetDataByType("Animal_1");
    EXPECT_NE(stored.Data->Find("Data")->value().find(R"("ProductionCount":9)"), std::string::npos);
}

// An object of the drawing must not come back when the player has stored it.
TEST_F(MapObject, DoesNotComeBackWhenItWasStoredOrSold) {
    LocationStorageHandler& storage = game.Locations().LocationStorage();
    MapObjectBase* object = nullptr;
    // Takes the last object that can be stored and sold and wasn't placed by the player, so it
    // comes from the layout. The choice depends on the layout, hence the assertion that one was
    // found.
    for (MapObjectBase* each : game.Data().World().GetAllInChildren<MapObjectBase>())
        if (each->IsStorable() && each->IsCanBeSold() && !each->IsPlayerMapObject()) object = each;
    ASSERT_TRUE(object);
    // The id and the type are copied because the pointer must not be used after a reload; the
    // object is then fetched again from the storage.
    const Guid id = object->Id();
    const std::string type = object->Type();
    // In each round the object leaves the map twice, with a reload after each time. The second
    // leaving is the harder case: the player has put the object down again, but it still has the
    // id it had in the layout, which must not bring it back. The first round stores it the second
    // time, the other sells it, so the storage ends with 1 and then 0.
    for (const bool isSold : {false, true}) {
        object->PutToStorageMapObject();
        game.Reload();
        EXPECT_FALSE(game.Data().ContainsMapObject(id));
        object = game.Data().CreateNewMapObjectFromStorage(type, FindPlace());
        object->ApplyGameObjectOnGrind();
        storage.TryRemove(type, id);
        isSold ? object->SellMapObject() : object->PutToStorageMapObject();
        game.Reload();
        EXPECT_FALSE(game.Data().ContainsMapObject(id));
        EXPECT_EQ(storage.GetAmountByType(type), isSold ? 0 : 1);
        if (isSold) break;
        object = game.Data().CreateNewMapObjectFromStorage(type, FindPlace());
        object->ApplyGameObjectOnGrind();
        storage.TryRemove(type, id);
    }
}

TEST_F(MapObject, GoesThroughItsStatesUntilNoneIsLeft) {
    MapObjectBase* stone = game.Data().TryGet("Debris_Stone_XL_1");
    const Guid id = stone->Id();
    const Vec2Int tile = ToCell(stone->Position());
    std::string told;
    // The callback gets the new state before the old one; the text turns them round, so that going
    // from 0 to 1 reads "0>1".
    const auto tell = [&](const Guid&, int now, int before) { told += Format("{0}>{1} ", before, now); };
    stone->UpgradeToState(1, tell);
    EXPECT_EQ(stone->CurrentMapObjectState()->StateName(), "State_1");
    EXPECT_EQ(Saved(id)->StateId, 1);
    stone->UpgradeToState(2, tell);
    EXPECT_EQ(stone->Object().GetAllInChildren<MapObjectStateBase>(true).size(), 1)
        << "old looks are dropped";
    EXPECT_TRUE(game.Data().ContainsMapObject(id));
    stone->UpgradeToState(3, tell);
    EXPECT_EQ(told, "0>1 1>2 2>3 ");
    EXPECT_TRUE(stone->IsDestroyed());
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    EXPECT_FALSE(Grid().GetMapObjectByTilePosition(tile));
    // An object that is used up keeps its record and is marked in it, unlike a stored or sold one,
    // whose record disappears.
    EXPECT_TRUE(Saved(id)->IsDestroyed) << "the layout must not bring it back";

    // A Ref doesn't keep the object alive and turns false when it goes. The object outlives its
    // own end until the splinters are done, so the bare pointer couldn't be asked whether it is
    // still there.
    const Ref<MapObjectBase> rest = stone;
    for (int i = 0; i < 10; ++i)
        game.Step();
    ASSERT_TRUE(rest);
    EXPECT_EQ(rest->Object().GetAllInChildren<MapObjectStateTransitionParticle>().size(), 3)
        << "splinters still fly";
    for (int i = 0; i < 100; ++i)
        game.Step();
    EXPECT_FALSE(rest);
}

TEST_F(MapObject, PlaysTheAnimationsOfItsFigure) {
    MapObjectBase* stone = game.Data().TryGet("Debris_Stone_XL_1");
    // Builds a state with a figure under the stone from a template written here, so the test
    // doesn't depend on the look of a real asset. Initialize has to come before the animations are
    // played.
    auto& look = Template::Read(R"({"MapObjectStateSkeletal": {},
                                    "children": [{"Figure": {"model": "Figures/Character_Tidewick"}}]})",
                                "test")
                     ->Instantiate(&stone->Object());
    auto* state = look.Get<MapObjectStateSkeletal>();
    state->Initialize("State_0", *stone);
    int done = 0;
    state->PlayIdleAnimation();
    EXPECT_EQ(look.GetInChildren<Figure>()->Playing(), "Idle");
    // The callback must come exactly once and before another frame is stepped. Whoever waits for
    // the end of the animation would otherwise never go on.
    state->PlayActionAnimationOnce([&] { ++done; });
    EXPECT_EQ(done, 1) << "this figure has no such animation to wait for";
}

TEST_F(MapObject, ShowsATransitionWhileItIsRebuilt) {
    MapObjectBase* board = game.Data().TryGet("Building_OrderBoard");
    const auto state = [&] { return board->CurrentMapObjectState()->StateName(); };
    int upgrades = 0;
    const auto count = [&](const Guid&, int, int) { ++upgrades; };
    EXPECT_EQ(board->GetMaximumDefaultState(), 2);
    const float ruin = board->GetTooltipPosition().Y;

    // While it is rebuilt the board shows a look of its own, named after both states, and its
    // state id stays 0. The id and the callback follow when the transition is over.
    board->UpgradeToState(1, count);
    EXPECT_EQ(state(), "State_0_1");
    EXPECT_TRUE(board->IsUpgrading());
    EXPECT_EQ(board->CurrentStateId(), 0);
    // The transition also goes on while the other view of the location is shown.
    game.Locations().HideMode().ChangeState();
    for (int i = 0; i < 120; ++i)
        game.Step();
    EXPECT_EQ(state(), "State_1");
    EXPECT_EQ(upgrades, 1);
    game.Locations().HideMode().ChangeState();

    // A second upgrade doesn't wait for the first, and in the other view none takes any time.
    board->UpgradeToState(2, count);
    // The upgrade to 2 starts a transition, and the call with true cuts it short and goes back to
    // 1 at once. Both callbacks have been made by then: one from the first upgrade, the second for
    // the one cut short, the third for this one.
    board->UpgradeToState(1, count, true);
    EXPECT_EQ(state(), "State_1");
    EXPECT_EQ(upgrades, 3);
    game.Locations().HideMode().ChangeState();
    board->UpgradeToState(2, count);
    EXPECT_EQ(state(), "State_2");
    game.Locations().HideMode().ChangeState();
    EXPECT_GT(board->GetTooltipPosition().Y, ruin + 0.5f) << "signs stand on what is seen";
    game.Locations().HideMode().ChangeState();
    EXPECT_EQ(upgrades, 4);
    // Waits longer to show that the transition that was cut short doesn't report a second time.
    for (int i = 0; i < 100; ++i)
        game.Step();
    EXPECT_EQ(upgrades, 4);
}

TEST_F(MapObject, TellsDesignersWhatItsTemplateLacks) {
    const TestFolder changed;
    const std::string file = "Prefab/QV_Loc_Decor_5.json";
    std::filesystem::create_directories(changed / "Prefab");
    // Writes a changed copy of the asset into a folder of its own: the skin node gets a scale, and
    // a hide mode node is added next to it. The original in the build folder stays as it is.
    WriteFile(changed / file, ReplaceAll(ReadFile(BUILD_FOLDER "/assets/" + file).value(), R"("_skinNode"})",
                                         R"("_skinNode","scale":[2,2]},{"name":"_skinHideModeNode"})"));
    ToolFolder::Path = changed.Path;
    // An asset that is already loaded would hide the changed copy, so it has to be forgotten
    // before the next object is built.
    Engine::Assets().Forget([&](std::string_view asset) { return asset.ends_with(file); });
    const auto complaints = [&](bool isProduction) {
        Defines::PRODUCTION = isProduction;
        // Listens only while it exists, so it must be there before the object is built, and its
        // text is taken before it goes.
        const Complaints heard;
        Build("Decor_5");
        return heard.Text;
    };
    const std::string told = complaints(false);
    EXPECT_EQ(complaints(true), "");
    ToolFolder::Path.clear();
    for (const char* fault : {"scale", "_hideModeTooltipPivot", "please create hide mode state"})
        EXPECT_NE(told.find(fault), told.npos) << fault << " in " << told;
}

// --- with a finger ---

class Touch : public MapObject {
protected:
    // Turns what the handler reports into words in one text, so a test can compare kind, target
    // and order at once. The view is centred on the object last, as screen positions are worked
    // out from the camera.
    Touch() {
        object = Build("Decor_1");
        Input().PointerMapObjectClick.Add(on<&Touch::OnClick>(this));
        Input().OnPointerClickUpOnGrid.Add(on<&Touch::OnGrid>(this));
        Input().CameraMove.Add(on<&Touch::OnCamera>(this));
        LookAt(object->Position());
    }
    void OnClick(MapObjectBase& tapped) { told += "tap " + tapped.Type() + " "; }
    void OnGrid(Vec2Int cell) { told += Format("ground {0},{1} ", cell.X, cell.Y); }
    // The camera is told of a finger again and again while it is down. Repeats are folded into one
    // word, so the expected text doesn't depend on the number of frames.
    void OnCamera(PointerEvent&) { told = told.ends_with("drag ") ? told : told + "drag "; }

    void LookAt(Vec3 tile) {
        Camera::Main()->Object().SetWorldPosition(IsoWorld::ToPlane(tile));
        game.Step();
    }
    // Holds only for where the camera is now. After the map has moved, the same tile has another
    // place on the screen, and some tests keep an old value on purpose.
    static Vec2 ScreenOf(Vec3 tile) { return Camera::Main()->WorldToScreen(IsoWorld::ToPlane(tile)); }
    void Wait(int frames) {
        for (int i = 0; i < frames; ++i)
            game.Step();
    }
    // Goes the way in ten equal steps with a frame after each, so 200 pixels become 20 a frame. A
    // single jump would be another case, which has its own test.
    void Drag(Vec2 from, Vec2 to) {
        Engine::Input().Press(from);
        Wait(2);
        for (int i = 1; i <= 10; ++i) {
            Engine::Input().Move(Lerp(from, to, float(i) / 10));
            game.Step();
        }
        Engine::Input().Release(to);
        Wait(2);
    }
    // Empties the text as it hands it over, so the next check sees only what came after this one.
    std::string Told() { return std::exchange(told, {}); }

    MapObjectBase* object;
    std::string told;
};

TEST_F(Touch, TellsTapsFromDrags) {
    const Vec3 middle = object->Position() + Vec3(1, 1);
    Engine::Input().Press(ScreenOf(middle));
    Wait(3);
    Engine::Input().Release(ScreenOf(middle));
    Wait(2);
    EXPECT_EQ(Told(), "drag tap Decor_1 ") << "the camera is told of a finger that rests, too";

    // If the focus goes while the finger is down, the press ends without a tap. If the finger was
    // lifted just before, with both events in the same frame, the tap still counts, so their order
    // must be kept.
    for (const bool isLifted : {false, true}) {
        Engine::Input().Press(ScreenOf(middle));
        Wait(3);
        if (isLifted) Engine::Input().Release(ScreenOf(middle));
        Engine::Input().Push({.What = InputEvent::Kind::FocusLost});
        Wait(2);
        Engine::Input().Push({.What = InputEvent::Kind::FocusGained});
        EXPECT_EQ(Told(), isLifted ? "drag tap Decor_1 " : "drag ") << "a call takes the finger, but no tap";
    }

    Engine::Input().Press(ScreenOf(middle));
    Wait(40);
    Engine::Input().Release(ScreenOf(middle));
    Wait(2);
    EXPECT_EQ(Told(), "drag ") << "a hold is no tap";

    Engine::Input().Press(ScreenOf(middle));
    Wait(2);
    // This press also lasts longer than 0.6 seconds, but within few frames. A hold can therefore
    // not be told from a tap by the clock alone.
    game.Step(Duration::Seconds(0.6));
    Engine::Input().Release(ScreenOf(middle));
    Wait(2);
    EXPECT_EQ(Told(), "drag tap Decor_1 ") << "the frame was slow, not the finger";

    Drag(ScreenOf(middle), ScreenOf(middle) + Vec2{200, 50});
    EXPECT_EQ(Told(), "drag ");

    // Half a tile before the object's corner lies in the neighbouring cell: with the object at (5,
    // 2) the finger is at (4.5, 1.5), which is cell (4, 1). FindPlace has left that tile free.
    const Vec3 lawn = object->Position() + Vec3(-0.5f, -0.5f);
    Engine::Input().Press(ScreenOf(lawn));
    Wait(2);
    Engine::Input().Release(ScreenOf(lawn));
    Wait(2);
    const Vec2Int cell = ToCell(object->Position()) - Vec2Int{1, 1};
    EXPECT_EQ(Told(), Format("ground {0},{1} ", cell.X, cell.Y));

    // In this state a tap on the ground is no longer reported, but the camera may still be moved.
    Input().SetState(InputState::Block);
    Wait(30);
    Engine::Input().Press(ScreenOf(lawn));
    Wait(2);
    Engine::Input().Release(ScreenOf(lawn));
    Wait(2);
    Drag(ScreenOf(lawn), ScreenOf(lawn) + Vec2{200, 50});
    EXPECT_EQ(Told(), "drag ");
}

TEST_F(Touch, MovesTheMapAlsoWhileAnotherFingerRestsOnAnObject) {
    const Vec2 at = ScreenOf(object->Position() + Vec3(1, 1)), other = at + Vec2(0, 200);
    const float before = Camera::Main()->Object().WorldPosition().X;
    Engine::Input().Press(at, 0);
    Wait(2);
    Engine::Input().Press(other, 1);
    Wait(2);
    for (float way = 0; way <= 200; way += 20) {
        Engine::Input().Move(other + Vec2(way, 0), 1);
        game.Step();
    }
    // The map follows the finger, so a finger going right takes the camera left and its X falls.
    EXPECT_LT(Camera::Main()->Object().WorldPosition().X, before - 0.5f);
}

// On a slow machine the whole drag may fall into one frame.
TEST_F(Touch, TakesNoQuickDragForATap) {
    const Vec2 at = ScreenOf(object->Position() + Vec3(1, 1));
    for (const float way : {5.f, 150.f}) {
        Told();
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Move(at + Vec2(way, 0));
        game.Step();
        Engine::Input().Release(at + Vec2(way, 0));
        Wait(1);
        // The 10 merely parts the two distances tried here, 5 and 150 pixels; it isn't the limit
        // the handler uses.
        EXPECT_EQ(Told().find("tap Decor_1") != std::string::npos, way < 10) << way;
    }
}

TEST_F(Touch, TakesTheTapsOfOneHandWhileTheOtherMovesTheMap) {
    const float zoom = Camera::Main()->OrthographicSize();
    Vec2 thumb{200, 150};
    const auto move = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            Engine::Input().Move(thumb += Vec2(8, 2), 0);
            game.Step();
        }
    };
    Engine::Input().Press(thumb, 0);
    move(10);
    for (const bool isQuick : {true, false}) {
        const Vec2 at = ScreenOf(object->Position() + Vec3(1, 1));
        Told();
        Engine::Input().Press(at, 1);
        move(5);
        // For the few frames of a quick tap two fingers are down and one of them moves, which must
        // not be taken for a zoom yet. A longer press isn't checked for this.
        if (isQuick) {
            EXPECT_EQ(Camera::Main()->OrthographicSize(), zoom);
        }
        if (!isQuick) move(20);
        Engine::Input().Release(at, 1);
        move(2);
        EXPECT_EQ(Told().find("tap Decor_1") != std::string::npos, isQuick);
    }

    // Once the map has moved, a tap at the same place means what is there now, even if the thumb is gone.
    for (const bool isLifted : {false, true}) {
        // Worked out once for both taps. The first hits the object; then the thumb drags the map
        // by 20 x 8 = 160 pixels to the right and 40 along the other axis, so the second tap at
        // the old place must miss.
        const Vec2 at = ScreenOf(object->Position() + Vec3(1, 1));
        for (const bool isFirst : {true, false}) {
            Told();
            Engine::Input().Press(at, 1);
            Wait(2);
            Engine::Input().Release(at, 1);
            Wait(2);
            EXPECT_EQ(Told().find("tap Decor_1") != std::string::npos, isFirst);
            if (isFirst) move(20);
            if (isLifted) Engine::Input().Release(thumb, 0);
        }
    }

    // A thumb that rests on a button doesn't keep the other from moving the map, whichever came first.
    const Vec2 button =
        Finger::On(*Context::Managers()->UILinkStorageManager->Get(UILinkKey::HUD_Inventory_Button));
    for (const bool isMapFirst : {true, false}) {
        LookAt(object->Position());
        thumb = {200, 150};
        Engine::Input().Press(isMapFirst ? thumb : button, isMapFirst ? 0 : 1);
        Wait(2);
        Engine::Input().Press(isMapFirst ? button : thumb, isMapFirst ? 1 : 0);
        // Lets the drag get under way before the camera is measured, so the distance below belongs
        // to exactly the 20 frames that follow.
        move(2);
        const float before = Camera::Main()->Object().WorldPosition().X;
        const float size = Camera::Main()->OrthographicSize();
        move(20);
        EXPECT_EQ(Camera::Main()->OrthographicSize(), size);
        // The thumb goes 160 of the 720 pixels of the screen's height, so the camera has to go
        // 160/720 of the height it shows.
        const float way = 20 * 8 * Camera::Main()->View().Height / 720;  // as far as the thumb
        EXPECT_NEAR(before - Camera::Main()->Object().WorldPosition().X, way, 0.01f) << isMapFirst;
        Engine::Input().Release(thumb, 0);
        Engine::Input().Release(button, 1);
        Wait(60);
    }
}

// Fingers that are spread for a zoom may come down on a button, or on a thing that disappears meanwhile.
TEST_F(Touch, ZoomsWhateverTheFingersCameDownOn) {
    const Vec2 button =
        Finger::On(*Context::Managers()->UILinkStorageManager->Get(UILinkKey::HUD_Inventory_Button));
    for (const bool isOnButton : {true, false}) {
        Vec2 a = isOnButton ? button : ScreenOf(object->Position() + Vec3(1, 1)), b = a + Vec2(400, 0);
        if (b.X > 1200) b = a - Vec2(400, 0);
        // Keeps its sign whichever side the second finger is on. Each finger goes 5 pixels a frame
        // towards the other, so in 20 frames the gap shrinks from 400 to 200 and the camera shows
        // more.
        const Vec2 way = (b - a) / 80;
        Engine::Input().Press(a, 0);
        Engine::Input().Press(b, 1);
        Wait(2);
        // This belongs in the last round, since a round starts by reading the object's position.
        if (!isOnButton) object->Object().Destroy();
        const float before = Camera::Main()->OrthographicSize();
        for (int i = 0; i < 20; ++i) {
            Engine::Input().Move(a += way, 0);
            Engine::Input().Move(b = b - way, 1);
            game.Step();
        }
        EXPECT_GT(Camera::Main()->OrthographicSize(), before + 0.2f) << isOnButton;
        Engine::Input().Release(a, 0);
        Engine::Input().Release(b, 1);
        Wait(60);
    }
}

// The map also comes back when the system takes the touches away.
TEST_F(Touch, LetsTheMapReturnFromItsBorderWhenAllFingersLeaveTogether) {
    // Drags the map 24 x 45 = 1080 pixels to the right, lets go and gives the camera's X after it
    // has come to rest. When the touches are taken, the releases still arrive afterwards and must
    // do no harm.
    const auto isPulledAndLeft = [&](int fingers, bool areTaken) {
        LookAt(object->Position());
        Vec2 at{100, 300};
        for (int finger = 0; finger < fingers; ++finger)
            Engine::Input().Press(at + Vec2(0, float(finger) * 60), finger);
        Wait(2);
        for (int i = 0; i < 24; ++i) {
            at.X += 45;
            for (int finger = 0; finger < fingers; ++finger)
                Engine::Input().Move(at + Vec2(0, float(finger) * 60), finger);
            game.Step();
        }
        Wait(10);
        if (areTaken) Engine::Input().Push({.What = InputEvent::Kind::FocusLost});
        for (int finger = 0; finger < fingers; ++finger)
            Engine::Input().Release(at + Vec2(0, float(finger) * 60), finger);
        Wait(120);
        return Camera::Main()->Object().WorldPosition().X;
    };
    // The way back with a single finger is the measure for the other two cases. It must end well
    // to the left of where it began, or the drag would have shown nothing.
    const float rest = isPulledAndLeft(1, false);
    EXPECT_LT(rest, IsoWorld::ToPlane(object->Position()).X - 5);
    EXPECT_NEAR(isPulledAndLeft(2, false), rest, 0.01f);
    EXPECT_NEAR(isPulledAndLeft(2, true), rest, 0.01f);
}

TEST_F(Touch, FindsAlsoBuildingsThatAreHidden) {
    MapObjectBase* house = Build("Decor_11");
    LookAt(house->Position());
    const auto isSeen = [&] { return house->CurrentMapObjectState()->Object().IsActive(); };
    EXPECT_TRUE(isSeen());
    const Vec3 above = house->GetTooltipPosition();
    game.Locations().HideMode().ChangeState();
    EXPECT_FALSE(isSeen());
    EXPECT_LT(house->GetTooltipPosition().Y, above.Y);
    // Near the corner the finger is on the object's tiles, which must be enough to find it
    // although its look is switched off.
    const Vec2 corner = ScreenOf(house->Position() + Vec3(0.2f, 0.2f));
    Engine::Input().Press(corner);
    Wait(2);
    Engine::Input().Release(corner);
    Wait(2);
    EXPECT_EQ(Told(), "drag tap Decor_11 ");
    // Creating the scene is all it takes to bring the normal view back.
    TestScene scene;
    EXPECT_TRUE(isSeen()) << "a story scene is played in the normal view";
}

TEST_F(Touch, ZoomsWithTwoFingersOnWhatIsEdited) {
    const Vec3 from = object->Position();
    const float zoom = Camera::Main()->OrthographicSize();
    object->EditMapObject();
    // The second finger may also be where the picture leaves the object's tiles free.
    for (const Vec3 second : {Vec3(1, 1), Vec3(0.2f, 0.2f)}) {
        // Undoes the zoom of the round before, so that both rounds start alike and the screen
        // positions fit the view.
        Camera::Main()->SetOrthographicSize(zoom);
        const Vec2 a = ScreenOf(from + Vec3(1, 1)), b = ScreenOf(from + second);
        Engine::Input().Press(a, 0);
        Engine::Input().Press(b, 1);
        Wait(2);
        for (float way = 0; way <= 200; way += 20) {
            Engine::Input().Move(a - Vec2(way, 0), 0);
            Engine::Input().Move(b + Vec2(way, 0), 1);
            game.Step();
        }
        // One finger is left over after the zoom and moves on by 5 pixels. That must not turn into
        // a drag of the object.
        Engine::Input().Release(a - Vec2(200, 0), 0);
        Wait(2);
        Engine::Input().Move(b + Vec2(205, 0), 1);
        Wait(2);
        EXPECT_EQ(object->Position(), from);
        EXPECT_NE(Camera::Main()->OrthographicSize(), zoom);
        Engine::Input().Release(b, 1);
        Wait(2);
    }
    // A thumb that moves elsewhere doesn't take the object from the finger that holds it.
    Engine::Input().Press({100, 100}, 0);
    Engine::Input().Press(ScreenOf(from + Vec3(0.5f, 0.5f)), 1);
    for (const float way : {1.f, 2.f}) {
        Wait(2);
        Engine::Input().Move({100 + 20 * way, 100}, 0);
        Engine::Input().Move(ScreenOf(from + Vec3(0.5f + way, 0.5f)), 1);
        Wait(2);
        // The finger holds the object half a tile inside its corner and keeps that grip: at from +
        // (2.5, 0.5) the object stands at from + (2, 0).
        EXPECT_EQ(object->Position(), from + Vec3(way, 0));
    }
}

TEST_F(Touch, MovesWhatIsEdited) {
    const Vec3 from = object->Position(), to = from + Vec3(2, -1);
    object->EditMapObject();
    told.clear();
    Drag(ScreenOf(from + Vec3(0.5f, 0.5f)), ScreenOf(to + Vec3(0.5f, 0.5f)));
    EXPECT_EQ(object->Position(), to);
    EXPECT_EQ(Told(), "") << "neither a tap nor a drag of the map";

    // The finger goes 1.3 tiles one way and 0.3 the other; the object moves by whole tiles, so by
    // (1, 0).
    Drag(ScreenOf(to + Vec3(0.2f, 0.2f)), ScreenOf(to + Vec3(1.5f, 0.5f)));
    EXPECT_EQ(object->Position(), to + Vec3(1, 0))
        << "its tiles belong to it where the picture leaves them free";

    // The object follows its finger whatever another finger does.
    Engine::Input().Press({100, 100}, 0);
    Wait(2);
    Engine::Input().Press(ScreenOf(to + Vec3(1.5f, 0.5f)), 1);
    Wait(2);
    for (int i = 1; i <= 10; ++i) {
        Engine::Input().Move(
            Lerp(ScreenOf(to + Vec3(1.5f, 0.5f)), ScreenOf(to + Vec3(3.5f, 0.5f)), float(i) / 10), 1);
        game.Step();
    }
    EXPECT_EQ(object->Position(), to + Vec3(3, 0));
    // The object must stay where it was left, both when its own finger is lifted and when the
    // other one follows.
    Engine::Input().Release(ScreenOf(to + Vec3(3.5f, 0.5f)), 1);
    Wait(2);
    Engine::Input().Release({100, 100}, 0);
    Wait(2);
    EXPECT_EQ(object->Position(), to + Vec3(3, 0));

    // A tap on the ground moves the object there, and means nothing else.
    Engine::Input().Press(ScreenOf(from + Vec3(0.5f, 0.5f)));
    Wait(2);
    Engine::Input().Release(ScreenOf(from + Vec3(0.5f, 0.5f)));
    Wait(2);
    EXPECT_EQ(object->Position(), from);
    EXPECT_EQ(Told().find("ground"), std::string::npos);
    object->EditMapObjectMove(to + Vec3(1, 0));

    // A tap on another object that can be moved picks up that one.
    MapObjectBase* other = Build("Decor_2");
    LookAt(other->Position());
    struct Ear : Tracked {
        MapObjectBase* Chosen = nullptr;
        void Choose(MapObjectBase& next) { Chosen = &next; }
    } ear;
    Input().OnChangeMapObjectBaseEdit.Add(on<&Ear::Choose>(&ear));
    const Rect picture = other->Object().GetInChildren<Collider>()->Bounds();
    // Aims at the middle of the picture, not at the tiles, since a tap on what is seen has to find
    // the object as well.
    const Vec2 there = Camera::Main()->WorldToScreen(picture.Center());
    Engine::Input().Press(there);
    Wait(2);
    Engine::Input().Release(there);
    Wait(2);
    EXPECT_EQ(ear.Chosen, other);
}

TEST_F(Touch, MovesTheMapWhenAnObjectIsDraggedToTheEdge) {
    const Vec3 middle(17, 20);
    object->EditMapObject();
    object->EditMapObjectMove(middle);
    LookAt(middle);
    const auto camera = [] { return Camera::Main()->Object().WorldPosition().X; };
    const Vec2 start = ScreenOf(middle + Vec3(0.5f, 0.5f));
    // Close to the right border, at 97 percent of the width, where a held object makes the map
    // move although the finger itself rests.
    const Vec2 edge{0.97f * float(Engine::Renderer().ScreenSize().X), start.Y};
    const float home = camera();
    Engine::Input().Press(start);
    Engine::Input().Move(edge);
    Wait(30);
    const float there = camera();
    EXPECT_GT(there, home + 1);
    // The object is held by its first tile, so its cell must be the one under the finger even
    // after the map has moved on beneath it.
    EXPECT_EQ(ToCell(object->Position()), LocationInputHandler::ScreenToCell(edge));
    Engine::Input().Release(edge);
    Wait(100);

    // A finger that only rests there has perhaps just held the object until it could be moved.
    const float rest = camera();
    Engine::Input().Press(ScreenOf(object->Position() + Vec3(0.5f, 0.5f)));
    Wait(30);
    EXPECT_EQ(camera(), rest);
}

}  // namespace
}  // namespace game
