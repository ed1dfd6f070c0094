// The windows that accompany map objects on their way over the map, operated by the finger in a location.
#include "content/LocalizationKeys.h"
#include "content/Titles.h"
#include "core/data/StorageManager.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiRect.h"
#include "engine/world/IsoWorld.h"
#include "location/Finger.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "support/Killer.h"
#include "ui/HUDManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/data/MapObjectWindowsData.h"
#include "windows/location/MapObjectPlacing.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowEditorMap.h"
#include "windows/location/WindowMapObjectSell.h"

namespace game {
namespace {

using enum WindowType;
using InputState = LocationInputHandlerState;

constexpr const char* Barrels = "Decor_7";
constexpr const char* Fence = "Decor_9";

// A game at level 50 with the debris cleared, one object standing at `home`, and a free place
// `away`. The tests open the editor, placement and sale windows on it and work them by simulated
// touches in screen coordinates. Whatever a test places, stores or sells is then compared with the
// grid, the storage and the player's values.
class LocationWindows : public testing::Test {
protected:
    LocationWindows() {
        game.Play();
        // To be allowed everything, and to have room.
        game.SetLevel(50);
        // This has to come before FindPlace, which would otherwise have to look for gaps between
        // the debris.
        for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All())
            debris->UpgradeToState(50);
        home = FindPlace({});
        object = game.Data().CreateAndApplyNewMapObject(Barrels, home, 0, false);
        // Searched only after the object stands on the grid, so the two places can't overlap.
        away = FindPlace(home + Vec3(4, 0));
        LookAt(home);
    }

    CharactersPathBuilder& Grid() { return game.Locations().Path().CharactersPath(); }
    LocationStorageHandler& Stored() { return game.Locations().LocationStorage(); }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    Vec3 FindPlace(Vec3 from) {
        // Walks the 40 by 40 tiles row by row, with the index Y * 40 + X. From (5, 2) it begins at
        // 85. An X beyond the row runs on into the next one: (42, 3) is 162, which is tile (2, 4).
        // Tiles before the start are not tried, so it can fail although there is room further up.
        for (int i = int(from.Y) * 40 + int(from.X); i < 1600; ++i) {
            // The remainder gives the column and the integer division the row.
            const Vec3 at{float(i % 40), float(i / 40)};
            if (Grid().MapObjectOnGridCanPut(at, {3, 3, 1})) return at;
        }
        ADD_FAILURE() << "there is no room";
        return {};
    }

    // --- the finger ---

    void Wait(double seconds) {
        // Rounds up, as a step is made whenever the time isn't reached yet: 0.05 seconds make 4
        // steps.
        for (double time = 0; time < seconds; time += 0.016)
            game.Step();
    }
    void LookAt(Vec3 tile) {
        // The step that follows lets the game run once with the new view before a screen position
        // is derived from it.
        Camera::Main()->Object().SetWorldPosition(IsoWorld::ToPlane(tile));
        game.Step();
    }
    static Vec2 ScreenOf(Vec3 tile) {
        // A tile's coordinates name its corner; half a tile on each axis leads to its middle,
        // where the finger should land.
        return Camera::Main()->WorldToScreen(IsoWorld::ToPlane(tile + Vec3(0.5f, 0.5f)));
    }
    void Drag(Vec3 from, Vec3 to) {
        // Both ends are converted before the finger goes down. If the map scrolled during the
        // drag, the path on the screen would still be the planned one.
        const Vec2 start = ScreenOf(from), end = ScreenOf(to);
        Engine::Input().Press(start);
        Wait(0.05);
        // The finger moves in ten equal parts with a step after each, so that the game sees a
        // movement and not a single jump.
        for (int i = 1; i <= 10; ++i) {
            Engine::Input().Move(Lerp(start, end, float(i) / 10));
            game.Step();
        }
        Engine::Input().Release(end);
        Wait(0.05);
    }
    // Holds the object for `seconds`. The finger rolls by `way` meanwhile.
    void Hold(double seconds, float way = 0) {
        // `way` is in pixels and to the side. The roll happens halfway, so the finger rests for
        // half of the time before it and half after it.
        const Vec2 at = ScreenOf(object->Position()), end = at + Vec2(way, 0);
        Engine::Input().Press(at);
        Wait(seconds / 2);
        Engine::Input().Move(end);
        Wait(seconds / 2);
        Engine::Input().Release(end);
        Wait(0.5);
    }
    void Tap(const Component& control, Vec2 beside = {}) {
        const SceneObject& target = control.Object();
        // Takes the middle of the control's rectangle through the camera of the UI, not that of
        // the map. `beside` is added in pixels afterwards, which lets a test miss the control on
        // purpose.
        const Vec2 at =
            Camera::Ui().WorldToScreen(target.ToWorld(target.Rectangle()->Area().Center())) + beside;
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        // Half a second lets windows open or close, so callers can check the current window right
        // away.
        Wait(0.5);
    }

    // --- the windows ---

    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    template <class View>
    View& ViewOf(WindowType type) {
        // The cast is unchecked: View has to be the view that belongs to the type, and the window
        // must already exist.
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    WindowEditorMapView& Editor() { return ViewOf<WindowEditorMapView>(UI_Window_EditorMap); }
    WindowBuildingPlacementView& Placement() {
        return ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement);
    }
    WindowMapObjectSellView& Seller() { return ViewOf<WindowMapObjectSellView>(UI_Window_MapObjectSell); }
    void Edit() {
        // Edits whatever `object` points to at this moment. Tests that reload the game or store
        // the object have to set it again first.
        Windows().Open(UI_Window_EditorMap, std::make_shared<WindowEditorMapData>(object));
        Wait(0.5);
    }

    // Offers a fence at the place, for a price.
    WindowBuildingPlacementData& Offer(int count, Vec3 at) {
        // The real price from the settings is used, so tests can compare the player's money with
        // multiples of it.
        const ResourceAmountModel price = *game.Locations().MapObjectSettings().GetMapObjectPrice(Fence);
        auto data = std::make_shared<WindowBuildingPlacementData>();
        data->MapObject = game.Data().CreateNewMapObject(Fence, at, 0, false);
        data->CountToPlace = count;
        data->ResourceType = price.Resource;
        data->Price = price.Amount;
        data->StoreItemStatus = StoreItemStatus::Available;
        data->OpenType = LocationOpenType::WindowMarketFences;
        // Counts how often the placement was called off, for the tests that care whether it was.
        data->OnCancel = [this] { ++cancelled; };
        Windows().Open(UI_Window_BuildingPlacement, data);
        Wait(0.5);
        // The window's own hold on the data keeps the reference valid, as the local pointer ends
        // here. Use it only while the window has the data.
        return *data;
    }
    void TakeFromStorage(Vec3 at) {
        auto data = std::make_shared<WindowBuildingPlacementData>();
        // Makes the object from the stored record, so it comes back with the id it had before. The
        // record itself stays in storage until the placement is confirmed.
        data->MapObject = game.Data().CreateNewMapObjectFromStorage(Barrels, at);
        data->CountToPlace = Stored().GetAmountByType(Barrels);
        data->StoreItemStatus = StoreItemStatus::Storage;
        data->OpenType = LocationOpenType::WindowMarket;
        Windows().Open(UI_Window_BuildingPlacement, data);
        Wait(0.5);
    }
    int Count(const char* type) { return game.Data().CountOf(type); }

    std::optional<PlayedGame> played;
    // Must be declared after `played`, which it is initialised from. The optional keeps its game
    // in place, so after another emplace() this name stands for the new game, while `object` would
    // still point into the old one.
    PlayedGame& game = played.emplace();
    Vec3 home, away;
    MapObjectBase* object = nullptr;
    int cancelled = 0;
};

TEST_F(LocationWindows, AnObjectThatIsHeldCanBeMoved) {
    // The two holds of 1.3 and 1.6 seconds lie on either side of the limit of 1.4.
    Hold(1.3);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None) << "an object can be moved after 1.4 seconds";
    Hold(1.6, 100);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None) << "the map was to be moved";

    Values().Add(GameValue::EnergyMax, 30, true);
    // A roll of 14 pixels is still a hold, while the 100 above were a drag of the map.
    Hold(1.6, 14);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_EditorMap);
    // The HUD's counters take no taps meanwhile: a question about energy would open when the edit ends.
    const SceneObject& energy = Context::Managers()->HUDManager->Item(HUDItem::MainHUDEnergy)->Object();
    Tap(*energy.FindBelow("_energyFastBuyButton")->Get<Button>());
    EXPECT_EQ(object->Position(), home) << "nobody has dragged it yet";
    // Moves the object for the edit only. Cancel has to bring it back to where it stood.
    object->EditMapObjectMove(away);
    Tap(*Editor().CancelButton);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(object->Position(), home);

    Hold(1.6);
    // The corner of the map has no room, so the tick must refuse it and leave the editor open.
    object->EditMapObjectMove({0, 0});
    object->SaveProgress();  // as when something is ready there
    // Saving in the middle of an edit must write the last confirmed place. Otherwise a game that
    // ends now would load with the object on a tile where it can't stand.
    EXPECT_EQ(ToVec3(game.Locations().LocationSaveData().MapObjectDataByGuid(object->Id())->Position), home);
    Tap(*Editor().ApplyButton);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_EditorMap) << "there is no room for it";
    object->EditMapObjectMove(away);
    Tap(*Editor().RotateButton);
    Tap(*Editor().ApplyButton);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    // The path map counts its cells from the first tile of the grid, so that offset has to come
    // off.
    const Vec2Int left = ToCell(home) - Grid().First();
    EXPECT_NE(Grid().LevelMap().At(left).cost, Node::Blocked) << "people can walk there now";

    // The reload builds the objects anew and leaves `object` dangling; the id is what finds it
    // again.
    const Guid id = object->Id();
    game.Reload();
    EXPECT_EQ(game.Data().TryGet(id)->Position(), away);
    EXPECT_TRUE(game.Data().TryGet(id)->Flip());
}

TEST_F(LocationWindows, ATapChoosesAnotherObjectToMove) {
    MapObjectBase* other = game.Data().CreateAndApplyNewMapObject("Decor_11", home + Vec3(1, 0), 0, false);
    const Guid id = other->Id();
    Edit();
    EXPECT_TRUE(Editor().StorageButton->IsActive());
    Drag(home, home + Vec3(0, 1));
    // Aims at the upper part of the picture, a bit below the point where a tooltip would be. In
    // the isometric view this lies away from the tile the cottage stands on.
    const Vec2 roof = other->GetTooltipPosition().XY() - Vec2(0, 1.2f);
    Engine::Input().Press(Camera::Main()->WorldToScreen(roof));
    game.Step();
    Engine::Input().Release(Camera::Main()->WorldToScreen(roof));
    Wait(0.2);
    // Choosing the other object confirms the drag of the first one by a tile.
    EXPECT_EQ(Grid().GetMapObjectByTilePosition(ToCell(home) + Vec2Int{0, 1}), object) << "it is put down";
    EXPECT_FALSE(Editor().StorageButton->IsActive()) << "a cottage is too big for that";
    // The sale must hit the object chosen by the tap, not the one that the editor was opened with.
    Tap(*Editor().SellButton);
    Tap(*Seller().SellButton);
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    EXPECT_EQ(game.Locations().Input().State(), InputState::Normal);
}

// Another object may cover the chosen one. A drag that begins near the chosen one moves it all the same; a
// drag that begins elsewhere doesn't.
TEST_F(LocationWindows, ADragFromACoveringObjectMovesTheChosenOne) {
    MapObjectBase* other = game.Data().CreateAndApplyNewMapObject("Decor_11", home + Vec3(2, 0), 0, false);
    Edit();
    // Sends the events straight to the covering object, as if the finger had landed on it. Returns
    // whether the press was handed on to the chosen object.
    const auto drag = [&](Vec3 from) {
        PointerEvent finger;
        finger.PressTarget = finger.DragTarget = &other->Object();
        finger.PressPosition = ScreenOf(from);
        finger.Position = ScreenOf(home + Vec3(0, 8));
        finger.Delta = finger.Position - ScreenOf(home);
        finger.IsDown = finger.IsDragging = true;
        // The drag target is read anew for each event, because a handler may pass the finger on to
        // another object in between.
        for (const PointerKind kind : {PointerKind::Down, PointerKind::BeginDrag, PointerKind::Drag})
            Input::Execute(finger.DragTarget.Get(), finger, kind);
        return finger.PressTarget == Ref<SceneObject>(&object->Object());
    };
    // Four tiles away from the chosen object is too far, even though the finger is moved over the
    // same map.
    EXPECT_FALSE(drag(home + Vec3(0, 4)));
    EXPECT_EQ(object->Position(), home);
    EXPECT_TRUE(drag(home));
    EXPECT_NE(object->Position(), home);
    EXPECT_TRUE(Editor().StorageButton->IsActive()) << "the cottage is not chosen";
}

// A parasol is little more than a pole.
TEST_F(LocationWindows, AThinThingIsEasyToGrab) {
    auto data = std::make_shared<WindowBuildingPlacementData>();
    data->MapObject = game.Data().CreateNewMapObject("Decor_4", away, 0, false);
    Windows().Open(UI_Window_BuildingPlacement, data);
    Wait(0.5);
    // Drags from a point beside the pole, given in pixels, and tells whether the thing moved.
    const auto dragFrom = [&](Vec2 beside) {
        const Vec3 before = data->MapObject->Position();
        // The view is centred again each time, as an earlier drag may have moved the thing or the
        // map.
        LookAt(before);
        // The finger leaves the pole on the side where it started, so it never crosses the pole on
        // its way. This `away` is a screen vector and hides the fixture's tile.
        const Vec2 start = ScreenOf(before) + beside, away{beside.X > 0 ? 100.f : -100.f, 0};
        Engine::Input().Press(start);
        // The way of 100 pixels is covered at 8, 16 and 100, so the drag begins with small
        // movements as a real finger's does.
        for (const float part : {0.08f, 0.16f, 1.f}) {
            Wait(0.05);
            Engine::Input().Move(start + away * part);
        }
        Engine::Input().Release(start + away);
        Wait(0.05);
        return data->MapObject->Position() != before;
    };
    EXPECT_FALSE(dragFrom({70, 30})) << "the map was meant";
    // Up to 18 pixels to either side still count as the pole, whereas 70 above were too far.
    for (const float beside : {-18.f, -10.f, 10.f, 18.f})
        EXPECT_TRUE(dragFrom({beside, 30})) << beside;
}

TEST_F(LocationWindows, WhatIsStoredCanBePlacedAgain) {
    const Guid id = object->Id();
    Edit();
    // The object is stored out of an unconfirmed move. Its old place must become free all the
    // same, which the grid is asked for below.
    object->EditMapObjectMove(home + Vec3(1, 0));
    Tap(*Editor().StorageButton);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    EXPECT_EQ(Stored().GetAmountByType(Barrels), 1);
    EXPECT_TRUE(Grid().MapObjectOnGridCanPut(home, {3, 3, 1}));

    // Stands where the stored one used to be, so that the drag onto `home` below meets an occupied
    // place.
    MapObjectBase* other = game.Data().CreateAndApplyNewMapObject(Barrels, home, 0, false);
    const int standing = Count(Barrels);
    TakeFromStorage(home + Vec3(2, 0));
    EXPECT_EQ(Placement().InformationText->Text(), LocalizationKeys::UI::TXT_STORAGE(1));
    EXPECT_FALSE(Placement().ButtonApplyGrayscaleSwitcher->IsLocked());
    Drag(home + Vec3(2, 0), home);
    EXPECT_TRUE(Placement().ButtonApplyGrayscaleSwitcher->IsLocked());
    // The locked tick must do nothing: the window stays and the object remains in hand.
    Tap(*Placement().ApplyButton);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
    Tap(*Placement().CancelButton);
    // Calling the placement off neither uses up the stored object nor leaves one more on the map.
    EXPECT_EQ(Stored().GetAmountByType(Barrels), 1);
    EXPECT_EQ(Count(Barrels), standing);
    EXPECT_EQ(game.Locations().Input().State(), InputState::Normal);

    TakeFromStorage(home + Vec3(2, 0));
    Tap(*Placement().FlipButton);
    Drag(home + Vec3(2, 0), home + Vec3(1, 2));
    Tap(*Placement().ApplyButton);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(Stored().GetAmountByType(Barrels), 0);
    // It is the same object as before it was stored, so its old id finds it, now at the new place
    // and mirrored.
    EXPECT_EQ(game.Data().TryGet(id)->Position(), home + Vec3(1, 2));
    EXPECT_TRUE(game.Data().TryGet(id)->Flip());
    EXPECT_EQ(game.Data().TryGet(other->Id()), other);
}

// It has looks between its states.
TEST_F(LocationWindows, WhatIsRestoredCanBeStored) {
    const std::string cottage = "Decor_11";
    // A cottage can't be stored by default, as another test shows, so the setting is changed here
    // before one is created.
    const_cast<Decor&>(
        *Context::Managers()->DesignModelManager->GameObjectsSettings.GetDecorSettings(cottage))
        .Storage = true;
    object = game.Data().CreateAndApplyNewMapObject(cottage, FindPlace(home), 0, false);
    object->UpgradeToState(1, {}, true);
    EXPECT_FALSE(object->IsStorable()) << "it is not finished";
    // State 2 is the finished one here. At state 1 the object is refused, and the state must
    // survive in the stored record.
    object->UpgradeToState(2, {}, true);
    Edit();
    Tap(*Editor().StorageButton);
    EXPECT_EQ(Stored().GetDataByType(cottage).StateId, 2);
}

TEST_F(LocationWindows, ATapJustBelowTheTickPlacesWhatIsFree) {
    const Vec2 below{0, -50};
    Values().Add(GameValue::Dynamite, 1, true);
    const int dynamite = Values().Get(GameValue::Dynamite);
    // Dynamite is used up when it is placed, so a tap 50 pixels below the tick must not count. For
    // a stored object, which costs nothing to place, the same tap does.
    PlaceInView(game.Locations(), "Dynamite_1", std::make_shared<WindowBuildingPlacementData>());
    Wait(0.5);
    Tap(*Placement().ApplyButton, below);
    EXPECT_EQ(Values().Get(GameValue::Dynamite), dynamite) << "a stick was lit by mistake";
    Tap(*Placement().CancelButton);
    // Stored directly, without the editor, as only the placement matters here.
    object->PutToStorageMapObject();
    TakeFromStorage(away);
    Tap(*Placement().ApplyButton, below);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(Stored().GetAmountByType(Barrels), 0);
}

TEST_F(LocationWindows, ADragFromJustBelowTheTickMovesTheMap) {
    Edit();
    const Vec2 below = Finger::On(*Editor().ApplyButton) - Vec2{0, 50};
    const Vec3 before = Camera::Main()->Object().WorldPosition();
    Finger(game).Drag({below, below - Vec2{200, 0}});
    // The finger goes left, so the map follows it and the camera ends up further to the right. The
    // object being edited must stay where it is.
    EXPECT_GT(Camera::Main()->Object().WorldPosition().X, before.X + 1);
    EXPECT_EQ(object->Position(), home);
}

TEST_F(LocationWindows, SeveralAreBoughtInARow) {
    const auto price = *game.Locations().MapObjectSettings().GetMapObjectPrice(Fence);
    // Taking away far more than the player can have leaves exactly zero, so the sums below are
    // exact.
    Values().Remove(price.Resource, 1'000'000, "", "", 1, true, false);
    Values().Add(price.Resource, 4 * price.Amount, true);
    Offer(3, away);
    const std::string text = Placement().InformationText->Text();
    EXPECT_TRUE(text.ends_with(std::to_string(price.Amount))) << text;
    for (int left = 2; left >= 0; --left) {
        ASSERT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
        Tap(*Placement().ApplyButton);
        // With money for four, the three purchases leave 3, 2 and 1 times the price; `left` is 2,
        // 1 and 0 meanwhile.
        EXPECT_EQ(Values().Get(price.Resource), (left + 1) * price.Amount);
    }
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(Count(Fence), 3);
    // Each new offer moved on to the next free tile, so the fences stand side by side.
    for (const int x : {0, 1, 2})
        EXPECT_TRUE(Grid().GetMapObjectByTilePosition(ToCell(away) + Vec2Int{x, 0}));

    // The money is enough for the first one only.
    Offer(5, home + Vec3(1, 0));
    Tap(*Placement().ApplyButton);
    // After the first purchase another fence is offered, although there is no money for it. That
    // is not yet a cancellation.
    EXPECT_EQ(cancelled, 0);
    Tap(*Placement().ApplyButton);
    EXPECT_EQ(Values().Get(price.Resource), 0);
    EXPECT_EQ(Count(Fence), 4);
    EXPECT_EQ(game.Locations().Input().State(), InputState::Normal);
    // Searches the world itself rather than the counter, so a fence left over from the placement
    // would be found even if it was never registered.
    const auto objects = game.Data().World().GetAllInChildren<MapObjectBase>(true);
    EXPECT_EQ(std::ranges::count(objects, Fence, &MapObjectBase::Type), 4) << "the one too many is gone";
}

TEST_F(LocationWindows, GemsAreSpentOnlyAfterAQuestion) {
    Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(true);
    // Brings the gems to exactly 5, whatever the player began with; the difference may be
    // negative.
    Values().Add(GameValue::Hard, 5 - Values().Get(GameValue::Hard), true);
    WindowBuildingPlacementData& data = Offer(1, away);
    // The data is changed after the window has opened, which works because the window looks at the
    // same object when the tick is tapped.
    data.ResourceType = GameValue::Hard;
    data.Price = 4;
    data.IsConfirmationNeeded = true;
    data.ConfirmationInfoKey = "TXT_STORAGE";
    Tap(*Placement().ApplyButton);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_GemsConfirmation);
    EXPECT_EQ(ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation).InfoText->Text(),
              LocalizationKeys::UI::TXT_STORAGE(TitleOf(Fence)));
    // Escape answers the question with no. It must lead back to the placement with the fence still
    // in hand.
    Engine::Input().Tap(Key::Escape);
    Wait(0.5);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
    EXPECT_EQ(Values().Get(GameValue::Hard), 5);
    Tap(*Placement().ApplyButton);
    Tap(*ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation).ConfirmButton);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    // Of 5 gems the fence took 4.
    EXPECT_EQ(Values().Get(GameValue::Hard), 1);
    EXPECT_EQ(Count(Fence), 1);
}

TEST_F(LocationWindows, ASceneCancelsWhatIsBeingPlaced) {
    // Copies the reference out of the data while the window still holds it. It turns false once
    // the fence is destroyed, which is how the test sees that nothing is left behind.
    const Ref<MapObjectBase> fence = Offer(1, away).MapObject;
    game.Locations().Input().SetState(InputState::Block);
    Wait(0.5);
    EXPECT_FALSE(fence);
    EXPECT_EQ(cancelled, 1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    // Closing the windows must not set the input back to Normal, or the player could touch the map
    // during the scene.
    EXPECT_EQ(game.Locations().Input().State(), InputState::Block);

    game.Locations().Input().SetState(InputState::Normal);
    Edit();
    object->EditMapObjectMove(away);
    // Now two windows are open, the question about the sale above the editor. The scene has to
    // close both and undo the move.
    Tap(*Editor().SellButton);
    game.Locations().Input().SetState(InputState::Block);
    Wait(0.5);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(object->Position(), home);
    EXPECT_EQ(game.Locations().Input().State(), InputState::Block);

    Edit();  // the finger was on it already
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(game.Locations().Input().State(), InputState::Block);
}

TEST_F(LocationWindows, AnObjectIsSoldWhenThePlayerAgrees) {
    const ResourceAmountModel price = object->GetSalePrice().value();
    const int before = Values().Get(price.Resource), standing = Count(Barrels);
    Edit();
    Tap(*Editor().SellButton);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_MapObjectSell);
    EXPECT_NE(Seller().SellDescriptionText->Text().find(std::to_string(price.Amount) + "<sprite"),
              std::string::npos);
    // Declining returns to the editor with the object still chosen, so the sale can be asked for
    // once more.
    Tap(*Seller().DiscardButton);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_EditorMap);
    Tap(*Editor().SellButton);
    Tap(*Seller().SellButton);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(Values().Get(price.Resource), before + price.Amount);
    EXPECT_EQ(Count(Barrels), standing - 1);
}

TEST_F(LocationWindows, NothingIsLostOrDoubledWhenTheGameIsKilled) {
    const ResourceAmountModel sale = object->GetSalePrice().value();
    const auto price = *game.Locations().MapObjectSettings().GetMapObjectPrice(Fence);
    // The sums below mix both prices, which only makes sense in one currency.
    ASSERT_EQ(price.Resource, sale.Resource);
    // What the player has, whatever form it has.
    const auto wealth = [&] {
        // A fence counts with what it costs and a barrel, standing or stored, with what it brings.
        // So buying a fence and selling, storing or placing a barrel all leave the sum unchanged.
        return Values().Get(price.Resource) + Count(Fence) * price.Amount +
               (Count(Barrels) + Stored().GetAmountByType(Barrels)) * sale.Amount;
    };
    const Guid id = object->Id();
    Values().Add(price.Resource, 100, true);
    Killer killer;
    // The start has to be on the disk before the killer listens, so that even the first copy holds
    // the 100 that were added.
    Context::Managers()->StorageManager->SaveToDisk();
    const int before = wealth();
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    // Besides the copies made at each save, one is made after each action, as if the game was
    // killed right then.
    const auto step = [&](const Component& control) {
        Tap(control);
        killer.Strike();
    };
    Edit();
    step(*Editor().StorageButton);
    TakeFromStorage(away);
    step(*Placement().ApplyButton);
    Offer(1, home);
    step(*Placement().ApplyButton);
    // The barrels were taken away and made anew when they went through the storage, so the old
    // pointer is dead.
    object = game.Data().TryGet(id);
    Edit();
    Tap(*Editor().SellButton);
    step(*Seller().SellButton);
    EXPECT_EQ(wealth(), before);
    EXPECT_EQ(Count(Fence), 1);
    // The four steps strike once each, so at least four more copies have to come from saves in
    // between.
    EXPECT_GE(killer.Copies, 8);

    for (int i = 0; i < killer.Copies; ++i) {
        // A fresh game replaces the old one first, and the copy goes into its folder before Play
        // loads it.
        played.emplace();
        killer.PutBack(i, game.DataFolder);
        game.Play();
        ASSERT_EQ(wealth(), before) << "after copy " << i << " of " << killer.Copies;
    }
    // The last copy loaded is the final state: the barrels are sold, and the fence stands on their
    // old tile.
    EXPECT_TRUE(Grid().GetMapObjectByTilePosition(ToCell(home))) << "where it was left";
}

}  // namespace
}  // namespace game
