/*
 * Drives debris through its life in a running game: a first tap shows a price cloud, a second one
 * sends a worker, and payment, removal and reward follow when he gets there. Most tests put debris
 * on the map, tap it through the screen or through Touch, let game time pass with Wait and then
 * compare energy, state and save data. Energy is the shared measure: the fixture sets it to 100,
 * so whatever is missing afterwards was paid. The last test stands apart from the fixture, as it
 * boots games of its own and ends them at chosen moments.
 */
#include <csignal>

#include "characters/CharactersFixture.h"
#include "engine/ui/Label.h"
#include "engine/world/Collider.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/DebrisTooltip.h"

namespace game {
namespace {

constexpr Vec3 Place{17, 12};  // on the path south of the square
constexpr const char* Stone = "Debris_Stone_S_1";

// Taps without the screen, for debris that is hidden behind other things.
void Touch(MapObjectDebris& debris) {
    // Down and up reach the debris directly with one event and no frame between them, so neither
    // the camera, the colliders nor a cloud in front can redirect the tap.
    PointerEvent pointer;
    debris.OnPointerDown(&pointer);
    debris.OnPointerUp(&pointer);
}

// Besides holding the helpers, the fixture can listen to the game's values itself: OnRemoved is
// subscribed by the one test that counts what is reported as spent.
class DebrisTest : public CharactersTest, public Tracked {
public:
    // Adds up energy only; removals of other values count as 0.
    void OnRemoved(GameValue value, int amount) { spent += value == GameValue::Energy ? amount : 0; }

protected:
    // Stays 0 until a test subscribes OnRemoved, however much energy is paid before that.
    int spent = 0;  // energy

    DebrisTest() { Set(GameValue::Energy, 100); }

    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    // Values can only be changed by a difference here, so the present amount is subtracted first:
    // going from 100 to 7 adds -93.
    void Set(GameValue value, int amount) { Values().Add(value, amount - Values().Get(value), false); }
    // The cast to a reference throws std::bad_cast when the type named is not debris, so a wrong
    // name ends the test at once.
    MapObjectDebris& Put(const std::string& type, Vec3 at) {
        MapObjectBase* object = game.Data().CreateAndApplyNewMapObject(type, at, 0, false);
        return dynamic_cast<MapObjectDebris&>(*object);
    }
    // Aims at the point halfway between the debris's own position and that of its tooltip, which
    // lies on the picture rather than at its foot. The step beforehand lets a newly put object
    // take its place before it is measured.
    void TapOn(MapObjectDebris& debris) {
        game.Step();
        const Vec3 middle = debris.GetTooltipPosition() + debris.Object().WorldPosition();
        TapAt(Camera::Main()->WorldToScreen(middle.XY() * 0.5f));
    }
    // So many pixels below its picture.
    Vec2 Below(const MapObjectDebris& debris, float pixels) {
        // Starts at the middle of the lower edge of the bounds and climbs by 0.01 until the
        // collider itself contains the point, since the shape may not fill its bounds there. The
        // collider has to cross that vertical line for the climb to end. Screen Y grows upwards,
        // so subtracting pixels goes down.
        game.Step();
        const Collider& picture = *debris.Object().GetInChildren<Collider>();
        Vec2 foot{picture.Bounds().Center().X, picture.Bounds().Y};
        while (!picture.Contains(foot))
            foot.Y += 0.01f;
        return Camera::Main()->WorldToScreen(foot) - Vec2{0, pixels};
    }
    // Press and release each get a frame of their own, as with a real finger.
    void TapAt(Vec2 at) {
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        game.Step();
    }
};

// The two distances lie on either side of the tolerance: 14 pixels below the picture misses, 6
// pixels still hits.
TEST_F(DebrisTest, IsMeantByATapJustBelowIt) {
    const MapObjectDebris& stone = Put(Stone, Place);
    const TooltipManager& tooltips = *Context::Managers()->TooltipManager;
    TapAt(Below(stone, 14));
    EXPECT_FALSE(tooltips.IsTooltipsExist());
    TapAt(Below(stone, 6));
    EXPECT_TRUE(tooltips.IsTooltipsExist());

    // The first finger stays down while a second one, pointer 1, presses close to the stone.
    // Neither is released, so the tooltip from the tap before has to remain open.
    Engine::Input().Press(Below(stone, 14));
    Engine::Input().Press(Below(stone, 6), 1);
    game.Step();
    EXPECT_TRUE(tooltips.IsTooltipsExist()) << "a finger that rests on the ground hasn't tapped";
}

TEST_F(DebrisTest, DoesNotZoomWhenItIsTappedTwice) {
    const MapObjectDebris& stone = Put(Stone, Place);
    // The size is moved off its starting value, so a zoom that returns to that value would be
    // noticed as well as one that leaves it.
    const float size = 1.2f * Camera::Main()->OrthographicSize();
    Camera::Main()->SetOrthographicSize(size);
    TapAt(Below(stone, 6));
    TapAt(Below(stone, 6));
    // Gives a zoom that plays over several frames the time to show.
    Wait(1);
    EXPECT_EQ(Camera::Main()->OrthographicSize(), size);
}

TEST_F(DebrisTest, IsNotPaidForBesideItsBubbleWhereOthersTakeATap) {
    MapObjectDebris& stone = Put(Stone, Place);
    // Aims 5 pixels to the left of the middle of the bubble's left edge. The wait comes first so
    // that the bubble has stopped moving when its area is read, and the UI camera converts the
    // point because the area is in that camera's space.
    const auto tapBesideBubble = [this] {
        Wait(1);
        const SceneObject& layer = Context::Managers()->UILayersManager->GetLayer(UILayer::LOCATION).Object();
        const Rect bubble = layer.GetInChildren<TooltipMediator>()->Area();
        TapAt(Camera::Ui().WorldToScreen({bubble.X, bubble.Center().Y}) - Vec2{5, 0});
    };
    TapOn(stone);
    tapBesideBubble();
    // Long enough for a worker to arrive and be paid, had the tap been taken as a yes.
    Wait(10);
    EXPECT_EQ(Values().Get(GameValue::Energy), 100);

    int taps = 0;
    // The counterpart: a tooltip of another type, anchored to the same stone, does take the same
    // tap beside it, exactly once.
    Context::Managers()->TooltipManager->Open(TooltipType::UI_Window_CloudInformation,
                                              {.Anchor = stone, .OnTap = [&] { ++taps; }});
    tapBesideBubble();
    EXPECT_EQ(taps, 1);
}

TEST_F(DebrisTest, LetsTheMapBeDraggedByItsBubble) {
    MapObjectDebris& stone = Put(Stone, Place);
    TapOn(stone);
    Wait(1);
    // The cloud hangs above the tooltip position, so 0.6 is added to press on the cloud and not on
    // the stone.
    const Vec2 cloud = Camera::Main()->WorldToScreen((stone.GetTooltipPosition() + Vec3(0, 0.6f)).XY());
    const float before = Camera::Main()->Object().WorldPosition().X;
    Engine::Input().Press(cloud);
    game.Step();
    // Moves 200 pixels to the right in ten frames, so that it is seen as a drag and not as a jump.
    for (int i = 1; i <= 10; ++i) {
        Engine::Input().Move(cloud + Vec2(float(i) * 20, 0));
        game.Step();
    }
    // The map follows the finger to the right, which means that the camera travels to the left and
    // its X gets smaller.
    EXPECT_LT(Camera::Main()->Object().WorldPosition().X, before - 0.5f);
    Engine::Input().Release(cloud + Vec2(200, 0));
    Wait(10);
    EXPECT_EQ(Values().Get(GameValue::Energy), 100) << "a drag is no tap";
}

TEST_F(DebrisTest, IsClearedByAWorkerAtThePlayersCost) {
    MapObjectDebris& stone = Put(Stone, Place);
    // Kept aside because the stone itself is gone when the checks are made.
    const Guid id = stone.Id();
    const auto settings =
        Context::Managers()->DesignModelManager->GameObjectsSettings.GetDebrisSettings(Stone);
    // The price is read from the first state of the design settings, so the test holds when the
    // balancing changes, as long as clearing costs something.
    const int price = settings->States.front().RemovalResourceAmount;
    ASSERT_GT(price, 0);

    TapOn(stone);
    EXPECT_TRUE(Context::Managers()->TooltipManager->IsTooltipsExist());
    EXPECT_EQ(Values().Get(GameValue::Energy), 100);
    TapOn(stone);
    EXPECT_EQ(Values().Get(GameValue::Energy), 100) << "no worker has arrived yet";
    Wait(10);
    EXPECT_EQ(Values().Get(GameValue::Energy), 100 - price);
    // Removal has to show in three places: the world's data, the save data and, at the end, the
    // scene's own objects. An entry left in the save data could bring the stone back at the next
    // load.
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    EXPECT_FALSE(game.Locations().LocationSaveData().MapObjectDataByGuid(id));
    EXPECT_GT(Values().Get(GameValue::XP), 0);
    EXPECT_FALSE(hero.IsDestroyingDebris());
    for (const MapObjectBase* object : game.Data().World().GetAllInChildren<MapObjectBase>(true))
        EXPECT_NE(object->Id(), id) << "cleared debris leaves nothing behind";
}

TEST_F(DebrisTest, IsClearedEvenWhereTheNextOnesPriceHangsOverIt) {
    MapObjectDebris& behind = Put("Debris_GooSeaLog_M_1", Place);
    // Two tiles to the left and below, so that its price cloud would cover the log behind it.
    MapObjectDebris& front = Put("Debris_GooSeaLog_M_1", Place - Vec3(2, 2));
    Touch(behind);
    Wait(1);  // the camera may go there
    const Vec2 cloud = (front.GetTooltipPosition() + Vec3(0, 0.6f)).XY();
    // Converted only after the wait, because a camera that has moved would make an earlier screen
    // position point elsewhere.
    const Vec2 at = Camera::Main()->WorldToScreen(cloud);
    Engine::Input().Press(at);
    game.Step();
    Engine::Input().Release(at);
    Wait(10);
    // A log has more than one state: clearing it once takes it from state 0 to state 1 and leaves
    // the object on the map.
    EXPECT_EQ(behind.CurrentStateId(), 1);
    EXPECT_EQ(front.CurrentStateId(), 0);
}

// The first tap moves the map until the price is in view, so the second comes down on another place.
TEST_F(DebrisTest, IsClearedByASecondTapAfterTheMapHasMoved) {
    MapObjectDebris& stone = Put(Stone, Place);
    const Guid id = stone.Id();
    SceneObject& camera = Camera::Main()->Object();
    // Moves the camera until the stone's origin lies 0.1 below the lower edge of the view. With
    // the edge at 5 and the stone at 12, low is 5.1 and the shift 7.1, which puts the edge at
    // 12.1. The spot to tap, 0.4 above the origin, is then still 0.3 inside.
    const float low = Camera::Main()->View().Y + 0.1f;
    camera.SetWorldPosition(camera.WorldPosition() + Vec2{0, stone.Object().WorldPosition().Y - low + 0.2f});
    game.Step();
    const Vec2 spot = Camera::Main()->WorldToScreen(stone.Object().WorldPosition().XY() + Vec2{0, 0.4f});
    const Vec2 before = camera.WorldPosition().XY();
    // Both taps use the same screen position, although the map slides under it in between. The
    // second must still count for the stone that the first one chose.
    for (int tap = 0; tap < 2; ++tap) {
        Engine::Input().Press(spot);
        game.Step();
        Engine::Input().Release(spot);
        Wait(0.4f);
    }
    // Makes sure that the map did move; otherwise the test would only repeat an ordinary double
    // tap.
    EXPECT_GT((camera.WorldPosition().XY() - before).Length(), 0.5f);
    Wait(10);
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
}

// While the worker is on his way, the neighbours' clouds come up under the finger.
TEST_F(DebrisTest, FurtherTapsClearNothingElse) {
    MapObjectDebris& log = Put("Debris_GooSeaLog_M_1", Place);
    MapObjectDebris& next = Put("Debris_GooSeaLog_M_1", Place - Vec3(2, 2));
    // What an undamaged log costs without a bonus equals its HP, so HP serves as the price here.
    const int price = log.HP();
    const Vec2 spot = Camera::Main()->WorldToScreen((next.GetTooltipPosition() + Vec3(0, 0.6f)).XY());
    const auto tap = [&](Vec2 at) {
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        Wait(0.2f);
    };
    Touch(log);
    Wait(1);
    // The first of these taps confirms the log that was touched above. The other three fall where
    // the neighbour's cloud would be and must neither open a purchase there nor pay for the log
    // again.
    for (int i = 0; i < 4; ++i)
        tap(spot);
    Wait(10);
    EXPECT_EQ(log.CurrentStateId(), 1);
    EXPECT_EQ(next.CurrentStateId(), 0);
    EXPECT_EQ(Values().Get(GameValue::Energy), 100 - price);
}

TEST_F(DebrisTest, CanBeTappedWhileAWorkerIsOnHisWayNextToIt) {
    // A Ref turns false once its object is destroyed, which lets the test ask about stones that
    // may be gone.
    const Ref<MapObjectBase> stone = &Put(Stone, Place), next = &Put(Stone, Place - Vec3(1, 0));
    TapOn(dynamic_cast<MapObjectDebris&>(*stone));
    TapOn(dynamic_cast<MapObjectDebris&>(*stone));
    Wait(0.4f);
    ASSERT_TRUE(stone) << "the worker has not arrived yet";
    // Asks for the neighbour before each tap, because it may be cleared between the two and must
    // not be dereferenced then.
    for (int tap = 0; tap < 2 && next; ++tap) {
        Touch(dynamic_cast<MapObjectDebris&>(*next));
        Wait(0.4f);
    }
    Wait(15);
    EXPECT_FALSE(stone);
    EXPECT_FALSE(next);
}

TEST_F(DebrisTest, CanBeClearedInPartsWhenEnergyRunsShort) {
    MapObjectDebris& log = Put("Debris_GooSeaLog_M_1", Place);
    MapObjectDebris& waiting = Put(Stone, {15, 10});
    MapObjectDebris& other = Put(Stone, {19, 10});
    const int price = log.HP();
    ASSERT_GT(price, 1);
    // One less than the log costs, so the log cannot be finished whichever way the energy is
    // divided.
    Set(GameValue::Energy, price - 1);
    // Both workers have something to do, and the third one waits.
    for (MapObjectDebris* debris : {&log, &other, &waiting}) {
        TapOn(*debris);
        TapOn(*debris);
    }
    Wait(20);
    EXPECT_EQ(Values().Get(GameValue::Energy), 0);
    EXPECT_EQ(log.CurrentStateId(), 0);
    EXPECT_FALSE(waiting.IsDestroyed());
    // The left side gets smaller if the log has lost HP or if the other stone is gone, since a
    // destroyed stone counts as 0. Either one shows that the energy bought some work.
    EXPECT_LT(log.HP() + other.HP() * int(!other.IsDestroyed()), price + other.HP());

    Set(GameValue::Energy, 100);
    game.Reload();
    // The reload builds the objects anew, so the log is looked up by its tile instead of through
    // the earlier reference.
    MapObjectBase* again = game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(ToCell(Place));
    ASSERT_TRUE(again);
    // The part that was paid for has to survive saving and loading.
    EXPECT_LT(dynamic_cast<MapObjectDebris&>(*again).HP(), price);
}

TEST_F(DebrisTest, CanBeTappedAgainWhenTheEnergyRanOutBeforeItsTurn) {
    const Ref<MapObjectBase> stones[] = {&Put(Stone, Place), &Put(Stone, {15, 10}), &Put(Stone, {19, 10})};
    // Taps whatever is still there twice, lets the workers finish and returns how many stones are
    // left. It can therefore be called again for the rest.
    const auto send = [&] {
        for (const Ref<MapObjectBase>& stone : stones) {
            for (int tap = 0; tap < 2 && stone; ++tap)
                Touch(dynamic_cast<MapObjectDebris&>(*stone));
        }
        Wait(20);
        return std::ranges::count_if(stones, [](const auto& stone) { return bool(stone); });
    };
    // Enough for exactly one of the three equal stones, so two are left over. The second round
    // shows that a stone whose worker could not be paid does not stay reserved.
    Set(GameValue::Energy, dynamic_cast<MapObjectDebris&>(*stones[0]).HP());
    EXPECT_EQ(send(), 2);
    Set(GameValue::Energy, 100);
    EXPECT_EQ(send(), 0);
}

// The nearest place may lie across the river.
TEST_F(DebrisTest, IsClearedFromItsOwnBankOfTheRiver) {
    constexpr Vec3 bank{26, 19};
    MapObjectDebris& stone = Put(Stone, bank);
    // These are the five neighbours of the bank tile with an X of 26 or less. With all of them
    // occupied, the free tiles next to the stone are those at X 27, on the other side.
    for (const Vec3 beside : {Vec3(25, 20), Vec3(25, 19), Vec3(25, 18), Vec3(26, 18), Vec3(26, 20)}) {
        if (!game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(ToCell(beside)))
            Put(Stone, beside);
    }
    const Guid id = stone.Id();
    Touch(stone);
    Touch(stone);
    Wait(15);
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    // Nobody may have been put on the far bank to do the work.
    for (const CharacterNPC* character : game.Locations().Characters().GetAllCharacters())
        EXPECT_LT(TileOf(*character).X, 27);
}

// Also when other debris lies all around it.
TEST_F(DebrisTest, IsClearedByOneWhoStandsBesideIt) {
    constexpr Vec2Int place{9, 12};  // amid the kelp below the square
    // This debris belongs to the map and is not put there by the test. The cast gives null if the
    // tile is empty or holds something else, and the assertion stops the test then.
    auto* kelp = dynamic_cast<MapObjectDebris*>(
        game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(place));
    ASSERT_TRUE(kelp);
    const Guid id = kelp->Id();
    Touch(*kelp);
    Touch(*kelp);
    Wait(15);
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    EXPECT_TRUE(std::ranges::any_of(game.Locations().Characters().GetAllCharacters(), [&](const auto* each) {
        // Distance is the larger of the two offsets, so diagonal steps count as one: an offset of
        // (-2, 1) gives 2 and passes, (3, 0) does not.
        const Vec2Int way = TileOf(*each) - place;
        return std::max(std::abs(way.X), std::abs(way.Y)) <= 2;
    }));
}

TEST_F(DebrisTest, IsClearedForFreeOnlyOnce) {
    const Ref<MapObjectBase> stone = &Put(Stone, Place);
    // With no energy at all, only the single free clearing can pay for the stone.
    Set(GameValue::Energy, 0);
    Set(GameValue::RemoveDebris, 1);
    TapOn(dynamic_cast<MapObjectDebris&>(*stone));
    TapOn(dynamic_cast<MapObjectDebris&>(*stone));
    Wait(10);
    EXPECT_FALSE(stone);
    EXPECT_EQ(Values().Get(GameValue::RemoveDebris), 0);
}

TEST_F(DebrisTest, IsCheaperWithABonusFromATreasure) {
    LocationTreasureBonusHandler& bonuses = game.Locations().TreasureBonus();
    const auto add = [&](const char* id) {
        bonuses.AddBonus(
            Context::Managers()->DesignModelManager->GameObjectsSettings.GetTreasureBonusSettings(id));
    };
    // Pays the reduced price and returns what was really charged, which TryDestroyWithBonus writes
    // to its last argument.
    const auto pay = [&](int price) {
        int paid = 0;
        EXPECT_TRUE(bonuses.TryDestroyWithBonus(price, bonuses.Reduced(price), GameValue::Energy, "", paid));
        return paid;
    };
    add("Bonus_Minute");  // 30 per cent
    // 10 less 30 per cent is 7.
    EXPECT_EQ(pay(10), 7);
    add("Bonus_Uses");  // 20 more, three times
    // Both bonuses add up to 50 per cent: 7 would become 3.5, and 4 is paid. After three payments
    // the second bonus is used up, and 10 costs 7 again.
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(pay(7), 4);
    EXPECT_EQ(pay(10), 7);
    // A little more than the minute that the first bonus lasts, so the full price returns.
    Wait(62);
    EXPECT_EQ(pay(10), 10);

    // A small price is reduced by one at least. A price that can't be reduced uses no bonus up.
    add("Bonus_Uses");
    // 20 per cent of 2 is less than one, yet one is taken off. The payment of 1 that follows stays
    // at 1 and leaves the count of uses at 2.
    EXPECT_EQ(pay(2), 1);
    EXPECT_EQ(pay(1), 1);
    EXPECT_EQ(bonuses.GetLimitedBonusCount(), 2);
    add("Bonus_Uses");  // both are used up at the same time
    // With 2 uses left of one and 3 of the other the count is 3 and not 5, because a payment takes
    // one from both.
    EXPECT_EQ(bonuses.GetLimitedBonusCount(), 3);
}

// Workers are sent faster than they work, and who was sent later may be there first.
TEST_F(DebrisTest, CostsThePriceThatWasShown) {
    LocationTreasureBonusHandler& bonuses = game.Locations().TreasureBonus();
    const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
    bonuses.AddBonus(design.GetTreasureBonusSettings("Bonus_Uses"));  // 20 per cent
    // Time for a window about the new bonus to come up, so that CloseAll can remove it before the
    // taps.
    Wait(3);
    Context::Managers()->WindowsManager->CloseAll();
    int paid = 0;
    // Brings the bonus down to its last use. Energy and the free clearing are set only afterwards,
    // so these payments cannot disturb the amounts that are checked below.
    while (bonuses.GetLimitedBonusCount() > 1)
        bonuses.TryDestroyWithBonus(10, 8, GameValue::Energy, "", paid);
    Set(GameValue::Energy, 100);
    Set(GameValue::RemoveDebris, 1);

    // Reads the number on the cloud that belongs to this debris. Clouds are matched by place,
    // within a distance of 1 from the tooltip position, and -1, which is no price, comes back if
    // none hangs there.
    const auto said = [](const MapObjectDebris& debris) {
        const auto& layer = Context::Managers()->UILayersManager->GetLayer(UILayer::LOCATION);
        const auto place = UIAnchor::FromLocation(debris.GetTooltipPosition());
        for (const auto* cloud : layer.Object().GetAllInChildren<DebrisTooltipMediator>()) {
            if ((*cloud->Target() - *place).Length() < 1)
                return std::stoi(cloud->Object().FindBelow("_label")->Get<Label>()->Text());
        }
        return -1;
    };
    MapObjectDebris* all[] = {&Put("Debris_GooSeaLog_M_1", Place), &Put("Debris_GooSeaLog_M_1", {15, 12}),
                              &Put("Debris_GooSeaLog_M_1", {13, 12})};
    // The two must differ, or the test could not tell which price was charged.
    const int price = all[0]->HP(), reduced = bonuses.Reduced(price);
    ASSERT_LT(reduced, price);
    std::vector<int> prices;
    Touch(*all[0]);
    // As soon as a worker is sent, the next one is chosen.
    for (MapObjectDebris* debris : all) {
        // The pointer moves on first: a tap at the same place would mean what was tapped there before.
        Engine::Input().Push(
            {.What = InputEvent::Kind::Hover, .Position = {100.f + 100 * float(prices.size()), 300}});
        game.Step();
        prices.push_back(said(*debris));
        Touch(*debris);
    }
    EXPECT_EQ(prices, (std::vector{0, reduced, price})) << "free, with the last bonus, and without";
    Wait(20);
    for (const MapObjectDebris* debris : all)
        EXPECT_EQ(debris->CurrentStateId(), 1);
    // The first log was free, so only the other two prices are missing, whichever worker got to
    // his log first.
    EXPECT_EQ(Values().Get(GameValue::Energy), 100 - prices[1] - prices[2]);
    EXPECT_EQ(Values().Get(GameValue::RemoveDebris), 0);
    EXPECT_EQ(bonuses.GetLimitedBonusCount(), 0);

    // A bonus for a minute may run out between the look and the tap.
    bonuses.AddBonus(design.GetTreasureBonusSettings("Bonus_Minute"));
    Wait(3);
    Context::Managers()->WindowsManager->CloseAll();
    Set(GameValue::Energy, 100);
    Touch(*all[0]);
    const int last = said(*all[0]);
    // The log is in its second state by now, and its HP is that state's full price.
    ASSERT_LT(last, all[0]->HP());
    // Together with the 3 seconds above this outlasts the minute. The cloud stays open meanwhile,
    // and the second touch must still be charged at the price that it showed.
    Wait(60);
    ASSERT_FALSE(bonuses.HasActiveTimerBonus());
    Touch(*all[0]);
    Wait(10);
    EXPECT_EQ(Values().Get(GameValue::Energy), 100 - last);
}

TEST_F(DebrisTest, OffersNoEnergyWhenADiscountIsEnough) {
    game.Locations().TreasureBonus().AddBonus(
        Context::Managers()->DesignModelManager->GameObjectsSettings.GetTreasureBonusSettings("Bonus_Uses"));
    Wait(3);
    WindowsManager& windows = *Context::Managers()->WindowsManager;
    windows.CloseAll();
    MapObjectDebris& log = Put("Debris_GooSeaLog_M_1", Place);
    const int reduced = game.Locations().TreasureBonus().Reduced(log.HP());
    ASSERT_LT(reduced, log.HP());
    // Exactly the discounted price: too little for the full one, but enough for what the player
    // will be asked.
    Set(GameValue::Energy, reduced);
    Touch(log);
    Wait(3);
    EXPECT_EQ(windows.CurrentType(), WindowType::None);

    // With less energy, the player pays in two parts, each reported once, and together no more than was said.
    Set(GameValue::Energy, reduced - 1);
    spent = 0;
    // Subscribed after the energy has been lowered, so that this change cannot be counted as
    // spending.
    Values().OnResourceRemoved().Add(on<&DebrisTest::OnRemoved>(this));
    Touch(log);
    Wait(10);
    EXPECT_EQ(windows.CurrentType(), WindowType::UI_Window_EnergyFastBuy_SecondStage);
    windows.CloseAll();
    EXPECT_EQ(spent, reduced - 1);
    // The HP left stand for what remains of the discounted price, not of the full one. If 10 HP
    // cost 8 and 7 were paid, 1 is left and not 3, so the second payment completes the 8.
    EXPECT_EQ(log.HP(), 1);
    Set(GameValue::Energy, 100);
    Touch(log);
    Touch(log);
    Wait(10);
    EXPECT_EQ(log.CurrentStateId(), 1);
    EXPECT_EQ(spent, reduced);
}

// Energy would not help, so the player is led to the tool.
TEST_F(DebrisTest, OffersNoEnergyWhenAToolIsNeeded) {
    const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
    // The design settings are changed in place, hence the const_cast. This has to happen before
    // the stone is put, and the opened document is held until the test ends.
    Link<Resource>& cost =
        const_cast<DebrisState&>(design.GetDebrisSettings(Stone, true)->States[0]).RemovalRequirement;
    const LinkedDocument::Opened open(*design.Settings().Document());
    const Link<Resource> before = std::exchange(cost, design.GetResourcesSettings("Resource_4161"));
    MapObjectDebris& stone = Put(Stone, Place);
    const WindowsManager& windows = *Context::Managers()->WindowsManager;
    Touch(stone);
    Wait(3);
    EXPECT_EQ(windows.CurrentType(), WindowType::None);
    Touch(stone);
    Wait(1);
    EXPECT_NE(windows.CurrentType(), WindowType::UI_Window_EnergyBank);
    // Puts the old requirement back for whoever reads the settings next. Only EXPECT is used
    // above, because a failing ASSERT would return before this line.
    cost = before;
}

TEST_F(DebrisTest, CannotBeClearedWhileAQuestReservesIt) {
    MapObjectDebris& stone = Put(Stone, Place);
    // The block is tied to this stone's id; the two taps below would otherwise clear it, as there
    // is energy enough.
    Context::Managers()->QuestManager->BlockedMapObjects().Block(stone.Id(), "Quest_1");
    TapOn(stone);
    TapOn(stone);
    Wait(10);
    EXPECT_FALSE(stone.IsDestroyed());
}

TEST_F(DebrisTest, IsReachedAlsoWhereNoWayLeads) {
    MapObjectDebris& stone = Put(Stone, Place);
    // Fills the square of five by five tiles around the stone, except for its middle and tiles
    // that are occupied already, so no free tile is left within two steps.
    for (int x = -2; x <= 2; ++x) {
        for (int y = -2; y <= 2; ++y) {
            const Vec2Int tile = ToCell(Place) + Vec2Int{x, y};
            if ((x || y) && !game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(tile))
                Put(Stone, {float(tile.X), float(tile.Y)});
        }
    }
    const Guid id = stone.Id();
    const std::vector<CharacterNPC*> characters = game.Locations().Characters().GetAllCharacters();
    std::vector<Vec2Int> before;
    for (const CharacterNPC* character : characters)
        before.push_back(TileOf(*character));
    Touch(stone);
    Touch(stone);
    Wait(10);
    EXPECT_FALSE(game.Data().ContainsMapObject(id));
    int moved = 0;
    // The positions were recorded in the order of this same list, so the index pairs each
    // character with his earlier tile. Whoever moved must stand on a tile without a map object.
    for (size_t i = 0; i < characters.size(); ++i) {
        const Vec2Int tile = TileOf(*characters[i]);
        if (tile == before[i]) continue;
        ++moved;
        EXPECT_FALSE(game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(tile))
            << "stands in a stone";
    }
    // Without this the loop would also pass if nobody had come at all.
    EXPECT_GT(moved, 0);
}

// The cloud may hang over debris that a worker is on the way to.
TEST_F(DebrisTest, HidesItsPriceCloudWhenItIsCleared) {
    MapObjectDebris& stone = Put(Stone, Place);
    stone.ShowHintTooltip();
    // Takes all HP at once, without a tap or a worker, so nothing but the debris's own end can
    // close the cloud.
    stone.DealDamage(stone.HP());
    Wait(2);
    EXPECT_FALSE(Context::Managers()->TooltipManager->IsTooltipsExist());
}

TEST_F(DebrisTest, TakesDamageFromDynamite) {
    MapObjectDebris& log = Put("Debris_GooSeaLog_M_1", Place);
    const int price = log.HP();
    EXPECT_EQ(log.DealDamage(1), 1);
    EXPECT_EQ(log.HP(), price - 1);
    // The return value is the damage really done: of 1000 only the price - 1 HP that were left
    // count.
    EXPECT_EQ(log.DealDamage(1000), price - 1);
    EXPECT_EQ(Values().Get(GameValue::Energy), 100);
}

// Whenever that happens, what was paid for is done and rewarded, and nothing is done twice.
TEST(DebrisKilled, NothingIsLostOrDoubledWhenTheGameIsKilled) {
    const std::string folder = BootedGame::OwnFolder() + "-debris";  // other runs have theirs
    const auto at = [](PlayedGame& game) {
        return game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(ToCell(Place));
    };
    // Counts the runs in which the stone was gone after the restart.
    int cleared = 0;
    // Each moment is turned into frames of 0.016 seconds, so 0.1 gives 6 frames. They reach from
    // just after the taps to long after the work is done.
    for (const float seconds : {0.1f, 1.f, 1.5f, 2.f, 2.5f, 3.f, 3.5f, 4.f, 8.f}) {
        // Each run starts from an empty folder, or the progress of the one before would be mixed
        // in.
        std::filesystem::remove_all(folder);
        // The block runs in a child process. SIGKILL cannot be caught, so no destructor and no
        // last save runs, and only what is on disk by then remains.
        EXPECT_EXIT(
            {
                PlayedGame game(folder);
                game.Play();
                AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
                values.Add(GameValue::Energy, 100 - values.Get(GameValue::Energy), false);
                values.Remove(GameValue::XP, 1000, "", "", 1, false, false);
                auto* stone = dynamic_cast<MapObjectDebris*>(
                    game.Data().CreateAndApplyNewMapObject(Stone, Place, 0, false));
                game.Step();
                Touch(*stone);
                Touch(*stone);
                for (int i = 0; i < int(seconds / 0.016f); ++i)
                    game.Step();
                std::raise(SIGKILL);
            },
            testing::KilledBySignal(SIGKILL), "");
        // The parent process boots on the files that the child left behind.
        PlayedGame game(folder);
        game.Play();
        AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
        const bool isThere = at(game) != nullptr;
        cleared += !isThere;
        const auto price = game.Locations().MapObjectSettings().GetDebrisRemoveRequirements(Stone, 0);
        // Only two outcomes are allowed: the stone is there with energy untouched and no XP, or it
        // is gone, paid for and rewarded.
        EXPECT_EQ(values.Get(GameValue::Energy), isThere ? 100 : 100 - price.Amount) << seconds;
        EXPECT_EQ(values.Get(GameValue::XP) > 0, !isThere) << seconds;
    }
    // Both outcomes must occur among the nine moments, or the times no longer enclose the
    // clearing. They need adjusting if workers become much faster or slower.
    EXPECT_GT(cleared, 0);
    EXPECT_LT(cleared, 9);
}

}  // namespace
}  // namespace game
