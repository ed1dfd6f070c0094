/*
 * Restores ruins and checks what that costs, what it pays, and what the player may do meanwhile.
 * The price tests take the player's way: a tap on the building, the upgrade window, then its Build
 * button, which is looked up in the UI's link storage. The tests of skins and of the bridge call
 * the upgrade methods directly. Restoring takes game time, so a Wait comes before the new state is
 * read. After a reload the objects are looked up again, by type or id.
 */
#include <map>

#include "characters/CharactersFixture.h"
#include "engine/ui/Control.h"
#include "location/Finger.h"
#include "location/objects/MapObjectStates.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "mapobjects/MapObjectBuilding.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

class RestoringTest : public CharactersTest {
protected:
    RestoringTest() { game.SetLevel(50); }

    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    // Values can only be added to here, so the difference is added. To get from 10 to 3 it adds
    // -7.
    void Set(GameValue value, int amount) { Values().Add(value, amount - Values().Get(value), true); }
    // The button is looked up at each call and can be null while the window isn't there, so
    // callers check it first.
    Button* BuildButton() {
        return Context::Managers()->UILinkStorageManager->Get<Button>(
            UILinkKey::Window_UpgradeMapObject_Build_Button);
    }
    // The pointer must not be null. An object that is no building makes the cast to a reference
    // throw, which fails the test at once.
    static MapObjectBuildingBase& AsBuilding(MapObjectBase* object) {
        return dynamic_cast<MapObjectBuildingBase&>(*object);
    }
};

TEST_F(RestoringTest, AHouseRisesStageByStageForWhatItCosts) {
    MapObjectBuildingBase& house = AsBuilding(game.Data().TryGet("Building_Craft_1"));
    ASSERT_FALSE(house.IsReconstructed());
    const Guid id = house.Id();
    // The assertion on the state also bounds the loop: if a stage doesn't advance the house, the
    // next round stops the test.
    for (int stage = 0; !house.IsReconstructed(); ++stage) {
        ASSERT_EQ(house.CurrentStateId(), stage);
        const UpgradeStage costs =
            game.Locations().MapObjectSettings().GetBuildingUpgrade(house.Type(), 0, stage);
        ASSERT_FALSE(costs.Resources.empty());
        // Each resource is one short, so a price of 3 leaves the player with 2, and the button
        // must stay hidden.
        for (const ResourceAmountModel& price : costs.Resources)
            Set(price.Resource, price.Amount - 1);
        house.OnPointerUp(nullptr);
        Wait(1);
        ASSERT_TRUE(BuildButton());
        EXPECT_FALSE(BuildButton()->Object().IsActive()) << "something is missing";
        // The window is still open, and the button has to appear without another frame. One more
        // than the price is given, so 1 should be left over.
        for (const ResourceAmountModel& price : costs.Resources)
            Set(price.Resource, price.Amount + 1);
        ASSERT_TRUE(BuildButton()->Object().IsActive());
        // The reward is entered first. If it is paid in a resource that is also part of the price,
        // try_emplace keeps that entry and the price is taken from it: 4 owned, 2 as reward and 3
        // as price give 3. Other resources start from what is owned.
        std::map<GameValue, int> after{
            {costs.Reward.Resource, Values().Get(costs.Reward.Resource) + costs.Reward.Amount}};
        for (const ResourceAmountModel& price : costs.Resources)
            after.try_emplace(price.Resource, Values().Get(price.Resource)).first->second -= price.Amount;
        BuildButton()->CLICK.Invoke();
        // The second tap comes while the work is running, and must neither charge again nor skip a
        // stage.
        house.OnPointerUp(nullptr);  // an impatient player
        Wait(5);
        Context::Managers()->WindowsManager->CloseAll();
        Wait(1);
        EXPECT_EQ(house.CurrentStateId(), stage + 1);
        for (const auto& [resource, amount] : after)
            EXPECT_EQ(Values().Get(resource), amount) << NameOf(resource);
    }
    game.Reload();
    EXPECT_TRUE(game.Data().TryGet(id)->IsReconstructed());
}

TEST_F(RestoringTest, ARestingFingerOpensNothingWhileAnotherMoves) {
    const MapObjectBase& ruin = *game.Data().TryGet("Building_Craft_1");
    Finger(game).LookAt(ruin);
    const Vec2 at = Finger::On(ruin), other = at + Vec2(200, 0);
    Engine::Input().Press(at, 0);
    Engine::Input().Press(other, 1);
    // The second finger moves 90 pixels in ten frames while the first stays on the ruin. Lifting
    // the first one afterwards must not count as a tap.
    for (float way = 0; way < 100; way += 10) {
        Engine::Input().Move(other + Vec2(way, 0), 1);
        game.Step();
    }
    Engine::Input().Release(other, 1);
    game.Step();
    Engine::Input().Release(at, 0);
    Wait(1);
    EXPECT_EQ(Context::Managers()->WindowsManager->CurrentType(), WindowType::None);

    // A thumb that has moved the map may rest while the other hand taps.
    Vec2 thumb{150, 200};
    Engine::Input().Press(thumb, 0);
    // Ten moves of 4 pixels take the thumb 40 pixels to the right, and it is never lifted in this
    // test.
    for (int i = 0; i < 10; ++i) {
        Engine::Input().Move(thumb += Vec2(4, 0), 0);
        game.Step();
    }
    Wait(0.3);
    // The map has moved under the thumb, so the ruin's place on the screen is worked out again.
    const Vec2 now = Finger::On(ruin);
    Engine::Input().Press(now, 1);
    Wait(0.1);
    Engine::Input().Release(now, 1);
    Wait(1);
    EXPECT_NE(Context::Managers()->WindowsManager->CurrentType(), WindowType::None);
}

// While the first house is being restored, its price is kept for it.
TEST_F(RestoringTest, TheSameDriftwoodDoesNotPayForTwoHouses) {
    constexpr GameValue driftwood = GameValue::Resource_1001;
    const auto build = [&](const char* type) {
        game.Data().TryGet(type)->OnPointerUp(nullptr);
        Wait(0.1f);
        // Without enough driftwood there is no active button to press, so the same steps serve for
        // the house that can't be paid.
        if (BuildButton() && BuildButton()->Object().IsActive()) BuildButton()->CLICK.Invoke();
        game.Step();
    };
    Set(driftwood, 3);
    build("Building_Craft_1");  // 3
    EXPECT_FALSE(Values().IsEnough(driftwood, 1)) << "the first house has reserved it";
    build("Building_OrderBoard");  // 2
    Wait(5);
    EXPECT_EQ(Values().Get(driftwood), 0);
    EXPECT_EQ(game.Data().TryGet("Building_Craft_1")->CurrentStateId(), 1);
    EXPECT_EQ(game.Data().TryGet("Building_OrderBoard")->CurrentStateId(), 0);

    // The same building does rise once 2 are there, which shows that the missing driftwood was
    // what held it back.
    Set(driftwood, 2);
    build("Building_OrderBoard");
    Wait(5);
    EXPECT_EQ(game.Data().TryGet("Building_OrderBoard")->CurrentStateId(), 1);
}

TEST_F(RestoringTest, AHouseWearsOnlySkinsThatThePlayerOwns) {
    const char* type = "Building_Worker_1";
    constexpr int bunting = 101;
    // A skin is owned when it has an entry here. Parsing replaces the earlier set, so a second
    // call takes the first skin away.
    const auto own = [&](int skin) {
        ClientProfile profile;
        profile.LocationBuildingSkinData = std::make_shared<LocationBuildingSkinData>();
        profile.LocationBuildingSkinData->BuildingSkinSettings[type].SkinData[skin] = {};
        game.Locations().BuildingSkin().Parse(profile);
    };
    const auto look = [&] { return game.Data().TryGet(type)->CurrentMapObjectState()->StateName(); };
    MapObjectBuildingBase& house = AsBuilding(game.Data().TryGet(type));
    EXPECT_FALSE(house.IsCanEditCustomSkin());
    house.UpgradeToState(2, {}, true);
    EXPECT_TRUE(house.IsCanEditCustomSkin());

    own(bunting);
    house.UpgradeCustomSkin(bunting, {});
    // Changing the skin runs as an upgrade, but the house still counts as reconstructed when it is
    // over.
    EXPECT_TRUE(house.IsUpgrading());
    Wait(2);
    EXPECT_EQ(look(), "State_101");
    EXPECT_TRUE(house.IsReconstructed());
    game.Reload();
    EXPECT_EQ(look(), "State_101");

    own(bunting + 1);
    game.Reload();
    Wait(2);
    EXPECT_EQ(look(), "State_2") << "the player no longer owns the skin";
}

TEST_F(RestoringTest, ABridgeCanBeWalkedOverOnceItIsRestored) {
    MapObjectBase* bridge = game.Data().TryGet("DecorBridge_2001");
    // The tile next to the bridge's own position is tested, with fractions cut off.
    const Vec2Int tile{int(bridge->Position().X) + 1, int(bridge->Position().Y)};
    // Each call also checks that nothing can be placed on the tile, so this holds both before and
    // after the bridge can be walked on.
    const auto isWay = [&] {
        const CharactersPathBuilder& grid = game.Locations().Path().CharactersPath();
        EXPECT_FALSE(grid.MapObjectOnGridCanPut({float(tile.X), float(tile.Y)}, {1, 1, 1}))
            << "there is water below";
        return grid.CheckTileIsFreeForCharacterMove(tile);
    };
    EXPECT_FALSE(isWay());
    bridge->UpgradeToState(1);
    EXPECT_FALSE(isWay()) << "it is not finished";
    Wait(3);
    EXPECT_TRUE(bridge->IsReconstructed());
    EXPECT_TRUE(isWay());
    game.Reload();
    EXPECT_TRUE(isWay());
}

}  // namespace
}  // namespace game
