// What is found on the map, used with one finger.
#include <optional>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "core/data/StorageManager.h"
#include "location/Finger.h"
#include "location/input/LocationInputHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationExplorationPointsHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/finds/MapObjectLandExpansion.h"
#include "mapobjects/finds/MapObjectRescueWheel.h"
#include "mapobjects/finds/MapObjectTreasureLock.h"
#include "mapobjects/finds/MapObjectTreasureTime.h"
#include "support/Killer.h"
#include "ui/HUDManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/tooltips/DebrisTooltip.h"
#include "ui/tooltips/TreasureLockedTooltip.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/finds/WindowExplorationPoints.h"
#include "windows/finds/WindowGiftBox.h"
#include "windows/finds/WindowLandExpansion.h"
#include "windows/finds/WindowRescueWheel.h"
#include "windows/finds/WindowTreasureTime.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowUpgradeMapObject.h"

namespace game {
namespace {

using enum WindowType;

// Plays a real game through taps, drags and waits, and checks what dynamite, chests, the wheel,
// land and gifts take from the player and give back. The constructor starts a new game at level
// 12, so a test begins with nothing of its own on the map. Most tests call Clear to empty a
// rectangle, Put to place a thing there and Give to provide the price, then compare the values
// before and after. Tests about a game that ends suddenly go through KillDuring, which replaces
// the running game several times, so their checks must find objects anew by id, name or position.
class Finds : public testing::Test {
protected:
    Finds() {
        game.PlayAsNew();
        game.SetLevel(12);
        finger.Wait(0.5);
    }

    // Asked from Context on every call and not kept, so that the tests go on working after
    // KillDuring has put a new game in place of the old one.
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    template <class View>
    View& ViewOf(WindowType type) {
        // The cast is not checked and the window must already exist, so tests first assert that
        // the window of this type is the current one, or open it themselves. View must be the view
        // class that belongs to the type.
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    // What the player has, or is about to have.
    int Owned(GameValue value) { return Values().GetWithFlyBuffer(value); }
    void Give(GameValue value, int amount) { Values().Add(value, amount, true); }

    // Puts the thing on open ground, and looks at it.
    MapObjectBase& Put(const std::string& type, Vec3 at = {22, 12}) {
        // The default place {22, 12} lies inside the rectangle {16, 6} to {28, 18} that most tests
        // clear beforehand, so nothing stands in the way there.
        MapObjectBase* object = game.Data().CreateAndApplyNewMapObject(type, at, 0, false);
        EXPECT_TRUE(object) << type;
        finger.LookAt(*object);
        finger.Wait(0.2);
        return *object;
    }
    void Clear(Vec3 from, Vec3 to) {
        for (MapObjectBase* object : game.Data().World().GetAllInChildren<MapObjectBase>()) {
            const Vec3 at = object->Position();
            // The lower sides reach 3 further out, so that a thing placed just outside but
            // stretching in goes as well. With from.X = 16, a thing at X = 13 is sold since 13 + 3
            // >= 16, while one at X = 12 stays. Things already destroyed but still in the world
            // are passed over, so they are not sold twice.
            if (at.X + 3 >= from.X && at.Y + 3 >= from.Y && at.X <= to.X && at.Y <= to.Y &&
                !object->IsDestroyed())
                object->SellMapObject();
        }
        finger.Wait(0.1);
    }

    // Runs `act` with copies of the files at each save, and checks what every copy leads to.
    template <class Act, class Check>
    void KillDuring(Act act, Check check) {
        // Copy 0 is taken here, before anything happens, so the checks must also hold for a game
        // in which `act` never began.
        Context::Managers()->StorageManager->SaveToDisk();
        Killer killer;
        killer.Strike();
        // From here on each save that `act` causes makes one more copy. The listener holds a plain
        // pointer to the local killer, which therefore has to stay alive while `act` runs.
        Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
        act();
        killer.Strike();
        // The strikes before and after `act` make two copies by themselves. A third one proves
        // that the game was saved at least once in between, without which the test would show
        // nothing about a sudden end.
        EXPECT_GT(killer.Copies, 2);
        for (int i = 0; i < killer.Copies; ++i) {
            // The old game ends before the new one is built, and only then do the copied files go
            // into the new game's folder, ahead of Play, which starts from them. Pointers and
            // references to map objects or views of the old game are of no use in `check`.
            played.emplace();
            killer.PutBack(i, game.DataFolder);
            game.Play();
            finger.Wait(1);
            check("after copy " + std::to_string(i) + " of " + std::to_string(killer.Copies));
            // One bad copy is enough. The loop stops there, so that the message names the first
            // copy that went wrong.
            if (HasFailure()) return;
        }
    }

    // Has to stay above `game` and `finger`, which are made from it, since members are built in
    // the order they are declared. The optional builds each new game in the same storage, so
    // `game` names the new one after emplace without being set again.
    std::optional<PlayedGame> played{std::in_place};
    PlayedGame& game = *played;
    Finger finger{game};
    Complaints complaints;
};

// --- dynamite ---

TEST_F(Finds, DynamiteGoesOffWhereItWasLit) {
    Clear({16, 6}, {28, 18});
    const Ref<MapObjectBase> stone = &Put("Debris_Stone_S_1", {20, 12});
    Give(GameValue::Dynamite, 1);
    // Adds up the amounts of all resource tasks noted for one location. A location without any
    // notes yet counts as 0, which is what the test expects of Location_02 at the end.
    const auto cleared = [&](const char* location) {
        const auto* tasks = game.Locations().ResourceTask().Data().ResourceTasksData.Find(location);
        int sum = 0;
        if (tasks) {
            for (const auto& [order, task] : *tasks->ResourcesTasks)
                sum += task.Amount;
        }
        return sum;
    };
    const int before = cleared("Location_01");
    auto* dynamite = game.Data().CreateNewMapObject("Dynamite_1", {22, 12}, 0, false);
    // There is no wait between lighting the stick and leaving, so the stone can only be gone if
    // the blast is settled on the way out. It must count for Location_01, where the stick was lit,
    // and not for Location_02, which is loaded by the time the numbers are read.
    dynamite->ApplyGameObjectOnGrind();
    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    game.Load([&] { game.Locations().Loader().LoadLocation(LocationType::Location_02); });
    EXPECT_FALSE(stone);
    EXPECT_EQ(cleared("Location_01"), before + 1);
    EXPECT_EQ(cleared("Location_02"), 0);
}

TEST_F(Finds, DynamiteSpendsItsPowerFromTheNearestOn) {
    Clear({16, 6}, {28, 18});
    // The dynamite clears 12 points in all, and begins with what lies beside it.
    auto& near = dynamic_cast<MapObjectDebris&>(Put("Debris_Stone_XL_1", {20, 12}));
    auto& far = dynamic_cast<MapObjectDebris&>(Put("Debris_Stone_M_1", {24, 12}));
    const int nearPoints = near.HP(), farPoints = far.HP();
    const int dynamite = Values().Get(GameValue::Dynamite);
    MapObjectBase* stick = game.Data().CreateNewMapObject("Dynamite_1", {22, 12}, 0, false);
    ASSERT_TRUE(stick);
    const Ref<MapObjectBase> left = stick;
    stick->ApplyGameObjectOnGrind();
    // The stick is paid for when it is lit, not when it goes off.
    EXPECT_EQ(Values().Get(GameValue::Dynamite), dynamite - 1);
    finger.Wait(2.9);
    // At 2.9 seconds the fuse still burns and the stone is whole. The next 4 seconds cover the
    // blast and the removal of the stick.
    EXPECT_EQ(near.HP(), nearPoints);
    finger.Wait(4);
    EXPECT_FALSE(left);
    EXPECT_EQ(near.CurrentStateId(), 1) << "no more than one state goes";
    // Only if both stones together have more than 12 points is something left of the far one to
    // measure. With 8 and 6 points, for example, the near stone would take 8 and the far one the
    // remaining 12 - 8 = 4. With 12 or less the far stone could be used up, so its points are not
    // read.
    if (nearPoints + farPoints > 12) {
        EXPECT_EQ(farPoints - far.HP(), 12 - nearPoints);
    }
    EXPECT_EQ(complaints.Text, "");
}

// Both sticks have counted on the same stones. The second one goes on with others.
TEST_F(Finds, DynamiteTakesOtherStonesWhenAnotherStickWasFaster) {
    Clear({16, 6}, {28, 18});
    std::vector<Ref<MapObjectBase>> stones;
    // Ten stones in two rows, at Y = 11 and Y = 13, with the sticks between them at Y = 12. Both
    // sticks have much the same neighbours, which makes them choose the same targets.
    for (const float x : {21.f, 22.f, 23.f, 24.f, 25.f})
        for (const float y : {11.f, 13.f})
            stones.emplace_back(&Put("Debris_Stone_S_1", {x, y}));
    for (const float x : {22.f, 23.f}) {
        game.Data().CreateNewMapObject("Dynamite_1", {x, 12}, 0, false)->ApplyGameObjectOnGrind();
        // Far shorter than the fuse, so the second stick is lit while the first still burns and
        // its stones still stand.
        finger.Wait(0.3);
    }
    finger.Wait(8);
    EXPECT_EQ(std::ranges::count_if(stones, [](const auto& stone) { return bool(stone); }), 0);
}

// The boulder was not marked as a target, since the dynamite's power would have ended before it.
TEST_F(Finds, DynamiteHidesThePriceOfWhatItHits) {
    Clear({14, 4}, {30, 20});
    std::vector<MapObjectBase*> stones;
    for (const float x : {21.f, 23.f})
        for (const float y : {11.f, 12.f, 13.f})
            stones.push_back(&Put("Debris_Stone_S_1", {x, y}));
    MapObjectBase& boulder = Put("Debris_Stone_XL_1", {24, 12});
    game.Data().CreateNewMapObject("Dynamite_1", {22, 12}, 0, false)->ApplyGameObjectOnGrind();
    // Takes the stones away from the stick while its fuse burns. The power meant for them is then
    // free for the boulder, whose change to state 1 shows below that it was hit.
    for (MapObjectBase* stone : stones)
        stone->UpgradeToState(99, {}, true);
    // Calls up the boulder's price directly, without a tap. After the blast that price would
    // belong to a state that is gone, so no such tooltip may be left.
    boulder.OnPointerUp(nullptr);
    finger.Wait(6);
    EXPECT_EQ(boulder.CurrentStateId(), 1);
    EXPECT_FALSE(Engine::Scenes().FindComponent<DebrisTooltipMediator>());
}

TEST_F(Finds, DynamiteIsDraggedOutOfTheHud) {
    // The dynamite item has to be active in the HUD before it can be dragged. The progress is set
    // first and the game reloaded after it, and the assertion on the item below makes sure that
    // this was enough.
    game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, 25);
    game.Reload();
    finger.Wait(3);
    Clear({16, 6}, {28, 18});
    MapObjectBase& stone = Put("Debris_Stone_S_1", {23, 12});
    const Ref<MapObjectBase> left = &stone;
    HUDManager& hud = *Context::Managers()->HUDManager;
    BaseHUDMediator* item = hud.Item(HUDItem::MainHUDDynamite);
    ASSERT_TRUE(item && item->Object().IsActive());
    const Vec2 icon = Finger::On(*item->Object().FindBelow("_icon"));
    // The middle of cell {22, 12}, right beside the stone at {23, 12}, turned from map cells into
    // a point on the screen.
    const Vec2 beside = Camera::Main()->WorldToScreen(IsoWorld::ToPlane({22.5f, 12.5f}));
    // Goes straight up out of the HUD first and only then across to the cell. Letting go does not
    // light anything yet: it brings up the placement window, and the dynamite is spent when its
    // apply button is tapped.
    finger.Drag({icon, icon + Vec2{0, 150}, beside});
    ASSERT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
    const int owned = Values().Get(GameValue::Dynamite);
    finger.Tap(Finger::On(*ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement).ApplyButton));
    EXPECT_EQ(Values().Get(GameValue::Dynamite), owned - 1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    finger.Wait(6);
    EXPECT_FALSE(left);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Finds, DynamiteIsPaidOnceHoweverTheGameEnds) {
    Clear({16, 6}, {28, 18});
    Put("Debris_Stone_S_1", {23, 12});
    // Either both the dynamite and the stone are gone, or neither.
    const auto stones = [&] {
        // Looks for the stone by its place and not through a Ref, because the check runs in a new
        // game for every copy. The result is 1 while the stone stands and 0 when it is gone.
        int count = 0;
        for (const Ref<MapObjectBase>& stone : game.Data().MapDebrisPool().All())
            count += stone && !stone->IsDestroyed() && stone->Position() == Vec3(23, 12);
        return count;
    };
    const int owned = Values().Get(GameValue::Dynamite);
    KillDuring(
        [&] {
            game.Data().CreateNewMapObject("Dynamite_1", {22, 12}, 0, false)->ApplyGameObjectOnGrind();
            finger.Wait(7);
        },
        [&](const std::string& when) {
            // With the stone standing this asks for owned - 1 + 1, the full stock, and with the
            // stone gone for owned - 1. A stick paid for without effect, or a stone cleared for
            // nothing, breaks the sum. The same must hold after a reload, so nothing may be paid
            // or given back a second time.
            EXPECT_EQ(Values().Get(GameValue::Dynamite), owned - 1 + stones()) << when;
            EXPECT_FALSE(game.Data().TryGet("Dynamite_1")) << when;
            game.Reload();
            EXPECT_EQ(Values().Get(GameValue::Dynamite), owned - 1 + stones()) << when << ", after a reload";
        });
}

// The player travels away and back while the fuse burns, while the dynamite flashes, and when all is over.
TEST_F(Finds, DynamiteGoesOffBeforeThePlayerLeaves) {
    Clear({16, 6}, {28, 18});
    for (const double seconds : {0., 1., 3.2, 6.}) {
        SCOPED_TRACE(seconds);
        // Every round burns one stick, so one is added first and the stock is read only after
        // that.
        Give(GameValue::Dynamite, 1);
        // The id is kept instead of a Ref, since the object has to be looked for again in the
        // reloaded location.
        const Guid stone = Put("Debris_Stone_S_1", {23, 12}).Id();
        const int owned = Values().Get(GameValue::Dynamite), xp = Owned(GameValue::XP);
        game.Data().CreateNewMapObject("Dynamite_1", {22, 12}, 0, false)->ApplyGameObjectOnGrind();
        finger.Wait(seconds);
        game.Reload();
        finger.Wait(5);
        EXPECT_EQ(Values().Get(GameValue::Dynamite), owned - 1);
        EXPECT_FALSE(game.Data().TryGet(stone));
        EXPECT_FALSE(game.Data().TryGet("Dynamite_1"));
        // Owned also counts experience that is still flying to the HUD, so the check does not
        // depend on how far the effect has come.
        EXPECT_GT(Owned(GameValue::XP), xp);
        if (HasFailure()) return;
    }
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Finds, DynamiteLeftOnTheMapAsksBeforeItGoesOff) {
    Clear({16, 6}, {28, 18});
    const Ref<MapObjectBase> stone = &Put("Debris_Stone_S_1", {23, 12});
    const Ref<MapObjectBase> stick = &Put("Dynamite_2", {22, 12});
    const int owned = Values().Get(GameValue::Dynamite);
    // With no dynamite in stock, the second tap has to lead to the offer of more. The first tap on
    // the stick opens nothing, so a stray touch cannot set it off.
    Values().Remove(GameValue::Dynamite, owned);
    finger.Tap(Finger::On(*stick));
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    finger.Tap(Finger::On(*stick));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_MoreTNT);
    Windows().CloseAll();
    Give(GameValue::Dynamite, owned);
    finger.Wait(1);
    finger.Tap(Finger::On(*stick));
    finger.Tap(Finger::On(*stick));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_CurrencyPurchase);
    // Only this button spends the dynamite and lights the stick. The stock was brought back to
    // `owned` above, so exactly one less must be left.
    finger.Tap(Finger::On(
        *Windows().Provider().TryGet(UI_Window_CurrencyPurchase)->View().Object().FindBelow("_buyButton")));
    finger.Wait(8);
    EXPECT_FALSE(stone);
    EXPECT_FALSE(stick);
    EXPECT_EQ(Values().Get(GameValue::Dynamite), owned - 1);
    EXPECT_EQ(complaints.Text, "");
}

// --- chests ---

TEST_F(Finds, ChestGivesOnceHoweverTheGameEnds) {
    Clear({16, 6}, {28, 18});
    const Guid id = Put("Treasure_DR_1").Id();
    // Brings the chest's possible contents to one scale: 20 Soft, 2 of Resource_4001 or 1 of
    // Resource_5003 each count as 1. With 120 Soft, for example, (120 - 100) / 20 gives 1. Rewards
    // still in flight are included.
    const auto found = [&] {
        return (Owned(GameValue::Soft) - 100) / 20 + Owned(GameValue::Resource_4001) / 2 +
               Owned(GameValue::Resource_5003);
    };
    const int before = found();
    KillDuring(
        [&] {
            finger.Tap(Finger::On(*game.Data().TryGet(id)));
            finger.Wait(4);
        },
        [&](const std::string& when) {
            EXPECT_EQ(found() - before, game.Data().TryGet(id) ? 0 : 1) << when;
        });
}

TEST_F(Finds, LockedChestAppearsAndOpensForItsPrice) {
    Clear({16, 6}, {28, 18});
    // Takes away the other fields, so that a new chest can only appear on the one this test has
    // placed.
    for (const Ref<MapObjectBase>& other : game.Data().MapTreasureLockFieldPool().All())
        if (other) other->SellMapObject();
    auto& field = dynamic_cast<MapObjectTreasureLockField&>(Put("TreasureLockField_1"));
    LocationTreasureLockHandler& locks = game.Locations().TreasureLock();
    // Chests that nobody can reach don't keep new ones from appearing.
    locks.Data() = {.AmountTreasure = 5};
    // In the fog the field must stay empty, and it shows this by still being able to take a chest.
    field.FogControllerInVisible();
    locks.LocationPostInitialize();
    EXPECT_TRUE(field.IsCanGenerateTreasureLock()) << "no chest appears in the fog";
    field.FogControllerUnFade();
    // Called twice on purpose: the first call may bring a chest, the second must not add another.
    // The count then stands at 1, so the 5 set above was replaced by what is really there.
    locks.LocationPostInitialize();
    locks.LocationPostInitialize();
    EXPECT_EQ(locks.Data().AmountTreasure, 1) << "the next one comes later";
    EXPECT_FALSE(field.IsCanGenerateTreasureLock());
    game.Reload();
    finger.Wait(3);
    auto* chest = game.Data().World().GetInChildren<MapObjectTreasureLock>();
    ASSERT_TRUE(chest) << "it is still there";
    finger.LookAt(*chest);

    const ResourceAmountModel price = chest->TreasureLockPrice();
    const Ref<MapObjectBase> left = chest;
    // Finds the bubble afresh on every call, so it can be used both before and after the player
    // has the price.
    const auto tapBubble = [&] {
        auto* tooltip = Context::Managers()
                            ->UILayersManager->GetLayer(UILayer::LOCATION)
                            .Object()
                            .GetInChildren<TreasureLockedTooltipMediator>();
        ASSERT_TRUE(tooltip);
        finger.Tap(Finger::On(*tooltip->Object().FindBelow("_button")));
    };
    finger.Tap(Finger::On(*left));
    tapBubble();
    ASSERT_TRUE(left && !left->IsDestroyed()) << "nothing is paid for yet";
    // Gives exactly the price, which is why 0 must be left after paying. The chest itself is not
    // tapped again, so the bubble must have stayed open after the first attempt and must notice
    // the new stock.
    Give(price.Resource, price.Amount);  // a worker has found some meanwhile
    tapBubble();
    EXPECT_EQ(Values().Get(price.Resource), 0);
    finger.Wait(4);
    EXPECT_FALSE(left);
    EXPECT_EQ(locks.Data().AmountTreasure, 0);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Finds, TimedChestRunsOutOrIsBought) {
    Clear({16, 6}, {28, 18});
    const auto start = [&](Vec3 at) {
        auto& chest = dynamic_cast<MapObjectTreasureTime&>(Put("TreasureTime_1", at));
        chest.FogControllerUnFade();
        return Ref<MapObjectTreasureTime>(&chest);
    };
    auto late = start({20, 12});
    finger.Wait(1.1);
    EXPECT_GT(late->TimeLeft(), 0);
    // An hour is more than the chest's whole time, so it must disappear without a tap. Moving the
    // clock avoids really waiting for it.
    game.Clock->Advance(Duration::Minutes(60));
    finger.Wait(2);
    EXPECT_FALSE(late) << "its time is over";

    auto chest = start({22, 12});
    const ResourceAmountModel price = chest->TreasureTimePrice();
    Give(price.Resource, price.Amount);
    // Read after the price was given, so that the difference below is the price alone, whatever
    // the player had before.
    const int before = Values().Get(price.Resource);
    finger.Tap(Finger::On(*chest));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_TreasureTime);
    finger.Tap(Finger::On(*ViewOf<WindowTreasureTimeView>(UI_Window_TreasureTime).PurchaseTreasureButton));
    EXPECT_EQ(Values().Get(price.Resource), before - price.Amount);
    finger.Wait(4);
    EXPECT_FALSE(chest);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Finds, TwoTapsBesideTheVaultPayNothing) {
    Clear({16, 6}, {28, 18});
    MapObjectBase& vault = Put("Treasure_Super_3001");
    // The player can afford whatever the vault asks for. Otherwise a second tap on the button
    // would do nothing anyway, and the test would pass without proving anything.
    for (const GameValue value : ValuesOf<GameValue>())
        if (NameOf(value).starts_with("Resource_")) Give(value, 1000);
    finger.Tap(Finger::On(vault));
    // Opens the window once just to learn where its button comes up on the screen, then closes it
    // again.
    const Vec2 button =
        Finger::On(*ViewOf<WindowUpgradeMapObjectView>(UI_Window_UpgradeMapObject).CompleteButton);
    Windows().CloseAll();
    finger.Wait(1);

    // The button will come up where the ground below the vault is now.
    Vec2 below = Finger::On(vault);
    // Goes down from the vault one pixel at a time until the topmost thing hit no longer belongs
    // to a map object, which gives a point on bare ground close below the vault.
    while (Engine::Input().RaycastAll(below).front()->GetInParents<MapObjectBase>())
        --below.Y;
    const Camera& camera = *Camera::Main();
    // Moves the camera so that this ground lies exactly under the button's place. If the ground is
    // at (3, 1) in the world and the button's place at (5, 0), the camera moves by (-2, 1), and
    // the button's place then shows (3, 1).
    const Vec2 way = camera.ScreenToWorld(below) - camera.ScreenToWorld(button);
    camera.Object().SetWorldPosition(camera.Object().WorldPosition() + Vec3{way.X, way.Y});
    // The first touch lands beside the vault and still opens its window, whose button now comes up
    // under the finger. The second tap follows at once at the same point, and the window staying
    // open shows that it did not complete the purchase.
    finger.Touch(button, 0.45);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_UpgradeMapObject);
    finger.Tap(button);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_UpgradeMapObject);
}

// --- the wheel ---

TEST_F(Finds, WheelTurnsUntilItsBarIsFull) {
    Clear({16, 6}, {28, 18});
    const Ref<MapObjectRescueWheel> wheel = &dynamic_cast<MapObjectRescueWheel&>(Put("RescueWheel_5001"));
    const ResourceAmountModel cost = wheel->SpinCost();
    // Enough for the 20 turns the loop allows, so the wheel never stops for lack of the resource.
    Give(cost.Resource, cost.Amount * 20);
    finger.Tap(Camera::Main()->WorldToScreen(wheel->GetCenterPosition().XY()));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_RescueWheel);
    finger.Wait(1.5);
    const Vec2 button = Finger::On(*ViewOf<WindowRescueWheelView>(UI_Window_RescueWheel).StartRotationButton);
    int spins = 0;
    // Ends when the wheel is gone or its window has closed, and after 20 turns at the latest. The
    // wheel can vanish with its last turn, so its progress is compared only while it still exists.
    for (; wheel && Windows().CurrentType() == UI_Window_RescueWheel && spins < 20; ++spins) {
        const int energy = Values().Get(cost.Resource), progress = wheel->CurrentProgressAmount();
        finger.Tap(button);
        finger.Wait(4);
        EXPECT_EQ(Values().Get(cost.Resource), energy - cost.Amount);
        if (wheel) {
            EXPECT_GT(wheel->CurrentProgressAmount(), progress);
        }
    }
    EXPECT_GT(spins, 2);
    finger.Wait(6);
    EXPECT_FALSE(wheel);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Finds, WheelIsRewardedOnceHoweverTheGameEnds) {
    Clear({16, 6}, {28, 18});
    const Guid id = Put("RescueWheel_5001").Id();
    const int before = Owned(GameValue::Hard);
    // Looks the wheel up by its id each time, because the check runs in other games than the one
    // it was placed in. It gives null once the wheel is gone.
    const auto wheel = [&] { return dynamic_cast<MapObjectRescueWheel*>(game.Data().TryGet(id)); };
    Give(GameValue::Energy, 1000);
    KillDuring(
        [&] {
            // Fills the bar without waiting for the wheel to come to rest, so that saves fall in
            // the middle of turns. The limit of 50 ends the loop even if the progress should stand
            // still.
            for (int i = 0;
                 i < 50 && wheel() && wheel()->CurrentProgressAmount() < wheel()->ProgressBarAmount(); ++i) {
                wheel()->TryStartSpin();
                finger.Wait(0.1);
            }
            wheel()->TryComplete();
            finger.Wait(6);
        },
        [&](const std::string& when) { EXPECT_EQ(Owned(GameValue::Hard) > before, !wheel()) << when; });
}

// --- land ---

TEST_F(Finds, LandIsPaidForOnceAndOpens) {
    auto* sign = dynamic_cast<MapObjectLandExpansion*>(game.Data().TryGet("LandExpansion_1"));
    ASSERT_TRUE(sign);
    const Guid id = sign->Id();
    // The land counts as open when none of the zones 1 to 9 still has the sign among its triggers.
    const auto isOpen = [&] {
        const LocationZonesHandler& zones = game.Locations().Zones();
        for (int zone = 1; zone < 10; ++zone)
            if (zones.Triggers().CheckTrigger(zone, id)) return false;
        return true;
    };
    EXPECT_FALSE(isOpen());
    // Removes what keeps the fog over the land.
    for (MapObjectBase* object : game.Data().World().GetAllInChildren<MapObjectBase>())
        if (game.Locations().Zones().Triggers().CheckTrigger(2, object->Id())) object->SellMapObject();
    finger.LookAt(*sign);
    finger.Wait(3);
    finger.Tap(Finger::On(*sign));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_LandExpansion);
    auto& view = ViewOf<WindowLandExpansionView>(UI_Window_LandExpansion);
    EXPECT_FALSE(view.ExpandButton->IsActive()) << "the island is not known yet";
    // The window is already open, so the button has to follow the values as they change. The
    // exploration points make it visible, but without the tools given next it cannot be pressed
    // yet.
    Give(GameValue::ExplorationPoints, 100);
    EXPECT_TRUE(view.ExpandButton->IsActive());
    EXPECT_FALSE(view.ExpandButton->IsInteractable());
    Give(GameValue::Resource_4161, 10);
    Give(GameValue::Resource_4162, 10);
    const Vec2 button = Finger::On(*view.ExpandButton);
    KillDuring(
        [&] {
            finger.Tap(button);
            finger.Wait(3);
        },
        [&](const std::string& when) {
            // Land, tools and the opened zone must change together. A copy may show the moment
            // before the purchase or the one after it, but not tools spent on closed land or open
            // land that cost nothing.
            EXPECT_EQ(isOpen(), Values().Get(GameValue::Land) == 1) << when;
            EXPECT_EQ(isOpen(), Values().Get(GameValue::Resource_4161) < 10) << when;
        });
}

TEST_F(Finds, ToolBoxesBecomeTools) {
    auto* sign = dynamic_cast<MapObjectLandExpansion*>(game.Data().TryGet("LandExpansion_1"));
    ASSERT_TRUE(sign);
    Give(sign->Booster(), 3);
    sign->OnPointerUp(nullptr);
    finger.Wait(1);
    auto& view = ViewOf<WindowLandExpansionView>(UI_Window_LandExpansion);
    const auto& tool = *view.Factory->Object().GetInChildren<WindowLandExpansionToolView>();
    finger.Tap(Finger::On(*tool.Object().FindBelow("_redeemButton")));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_LandExpansion_Redeem);
    finger.Wait(0.6);
    auto& redeem = ViewOf<WindowLandExpansionRedeemView>(UI_Window_LandExpansion_Redeem);
    EXPECT_FALSE(redeem.ExchangeButton->IsInteractable());
    // Four taps with only three boxes: the number stops at 3, and one step back makes it 2. The
    // exchange then leaves 3 - 2 = 1 box and gives 2 tools. Without the stop it would be 4 - 1 =
    // 3, and no box would be left.
    for (int i = 0; i < 4; ++i)
        finger.Tap(Finger::On(*redeem.IncrementButton));
    finger.Tap(Finger::On(*redeem.DecrementButton));
    finger.Tap(Finger::On(*redeem.ExchangeButton));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_LandExpansion);
    EXPECT_EQ(Values().Get(sign->Booster()), 1);
    EXPECT_EQ(Values().Get(GameValue::Resource_4161), 2);
    EXPECT_EQ(complaints.Text, "");
}

// --- milestones and gifts ---

TEST_F(Finds, MilestoneIsClaimedOnceHoweverTheGameEnds) {
    const auto milestones = game.Locations().ExplorationPoints().Milestones();
    ASSERT_FALSE(milestones.empty() || milestones[0]->Reward.empty());
    const int before = Owned(GameValue::Soft);
    Windows().Open(UI_Window_ExplorationPoints);
    finger.Wait(1);
    // The window was opened before the points arrive, so its list must take up the change by
    // itself. The step below gives it time for that before the claim button is looked for.
    Give(GameValue::ExplorationPoints, milestones[0]->Points);  // they were on their way
    EXPECT_TRUE(game.Locations().ExplorationPoints().IsAllCompleted());
    game.Step();
    auto& view = ViewOf<WindowExplorationPointsView>(UI_Window_ExplorationPoints);
    auto* cell = dynamic_cast<WindowExplorationPointsCellView*>(view.ListScroller->CellAt(0));
    ASSERT_TRUE(cell);
    const Vec2 button = Finger::On(*cell->TopItem->Chest->ClaimButton);
    KillDuring(
        [&] {
            finger.Tap(button);
            finger.Wait(5);
        },
        [&](const std::string& when) {
            const bool isClaimed =
                game.Locations().ExplorationPoints().IsPointCompleted(milestones[0]->Order);
            // The reward and the note that it was claimed must be saved together. Either one alone
            // would mean a lost reward or one that can be claimed again.
            EXPECT_EQ(Owned(GameValue::Soft) > before, isClaimed) << when;
        });
}

TEST_F(Finds, TheMerchantsChestTakesGemsOnlyWhenThePlayerAgrees) {
    const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
    auto& settings = const_cast<TreasureTime&>(*design.GetTreasureTimeSettings("TreasureTime_1", true));
    {
        // Sets the chest's price to 3 gems while the settings document is open. The block closes
        // it before the chest is created, so the chest meets the finished price.
        const LinkedDocument::Opened open(*design.Settings().Document());
        settings.PriceResource = design.GetResourcesSettings("Hard");
        settings.PriceResourceAmount = 3;
    }
    auto& chest = dynamic_cast<MapObjectTreasureTime&>(Put("TreasureTime_1"));
    Windows().Open(UI_Window_TreasureTime, std::make_shared<WindowTreasureTimeData>(&chest));
    finger.Wait(0.6);
    const int gems = Values().Get(GameValue::Hard);
    finger.Tap(Finger::On(*ViewOf<WindowTreasureTimeView>(UI_Window_TreasureTime).PurchaseTreasureButton));
    finger.Wait(0.6);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_GemsConfirmation);
    // The purchase button alone must not take any gems. It only brings up the question, and the 3
    // gems go once that is confirmed.
    EXPECT_EQ(Values().Get(GameValue::Hard), gems);
    finger.Tap(Finger::On(*ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation).ConfirmButton));
    finger.Wait(0.1);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 3);
    EXPECT_EQ(Windows().CurrentType(), None);
}

TEST_F(Finds, AGiftCanBeOpenedAsSoonAsItHasLanded) {
    // The gift comes from this flight alone, since the test never calls Give. After 5 seconds it
    // has to be in stock, or tapping the HUD item would not open the gift window.
    Context::Managers()->FlyingEffectsManager->RewardsEffect().PlayEffect(GameValue::Resource_GB_6001, 1, {},
                                                                          UIAnchor::Screen({640, 360}));
    finger.Wait(5);
    finger.Tap(Finger::On(*Context::Managers()->HUDManager->Item(HUDItem::MainHUDGift)));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_GiftBox);
}

TEST_F(Finds, GiftIsPlacedOnceHoweverTheGameEnds) {
    Clear({16, 6}, {28, 18});
    Give(GameValue::Resource_GB_6001, 1);
    const Link<GiftBox> gift =
        Context::Managers()->DesignModelManager->GameObjectsSettings.Settings()->GiftBoxes[0];
    const int before = game.Data().CountOf(gift->AssetName);
    Windows().Open(UI_Window_GiftBox);
    finger.Wait(0.6);
    // The stone gives the camera something to look at and stands well away from cell {22, 12},
    // which has to stay free for the gift.
    finger.LookAt(Put("Debris_Stone_S_1", {18, 8}));
    auto* cell = ViewOf<WindowGiftBoxView>(UI_Window_GiftBox).Gifts->CellAt(0);
    ASSERT_TRUE(cell);
    const Vec2 icon = Finger::On(cell->Icon());
    finger.Drag(
        {icon, icon + Vec2{0, 120}, Camera::Main()->WorldToScreen(IsoWorld::ToPlane({22.5f, 12.5f}))});
    ASSERT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
    const Vec2 apply =
        Finger::On(*ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement).ApplyButton);
    // The drag is already done, so the copies cover only the moment of confirming. The gift must
    // be either in stock, 0 + 1, or on the map, 1 + 0. A sum of 2 would be a doubled gift and 0 a
    // lost one.
    KillDuring(
        [&] {
            finger.Tap(apply);
            finger.Wait(1);
        },
        [&](const std::string& when) {
            EXPECT_EQ(
                game.Data().CountOf(gift->AssetName) - before + Values().Get(GameValue::Resource_GB_6001), 1)
                << when;
        });
}

}  // namespace
}  // namespace game
