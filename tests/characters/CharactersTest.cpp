/*
 * Lets the hero and friends walk, work and stand in the running game and checks where they end up.
 * Tests tap a tile or call the character handler, let frames pass and compare tiles; some save or
 * reload the game and look the characters up again. The second fixture takes the characters away
 * and steps a bare walker instead, which makes the time, the directions and the leaps of a way
 * measurable.
 */
#include "TestScene.h"
#include "characters/CharacterAnimation.h"
#include "characters/CharactersFixture.h"
#include "content/AddressablesManager.h"
#include "engine/animation/Figure.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Scenes.h"
#include "location/input/LocationInputHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/walking/MovingComponent.h"
#include "mapobjects/MapObjectDebris.h"
#include "ui/TooltipManager.h"

namespace game {
namespace {

TEST_F(CharactersTest, TheHeroWalksWhereThePlayerTapsAndFriendsCome) {
    const Vec2Int start = TileOf(hero), goal{17, 9};
    const Vec2Int helper = TileOf(Get(CharacterType::Character_Borlo));
    // A piece of road takes the tap before the ground does.
    game.Data().CreateAndApplyNewMapObject("DecorRoad_1", {float(goal.X), float(goal.Y)}, 0, false);
    Tap(goal);
    Wait(0.5f);
    // Half a second is enough to set out and too little to arrive, so a hero who leaps to the goal
    // fails here.
    EXPECT_NE(TileOf(hero), start);
    EXPECT_NE(TileOf(hero), goal);
    Wait(4);
    EXPECT_EQ(TileOf(hero), goal);
    EXPECT_NE(TileOf(Get(CharacterType::Character_Borlo)), helper);
}

TEST_F(CharactersTest, FriendsWaitWhereNothingHidesThem) {
    const CharactersPathBuilder& grid = game.Locations().Path().CharactersPath();
    for (const Vec2Int goal : {Vec2Int{10, 17}, {17, 13}, {21, 17}, {17, 9}}) {
        Tap(goal);
        Wait(6);
        const Vec2Int place = TileOf(Get(CharacterType::Character_Rilla));
        // One less on both axes is the neighbour straight down the screen, in front of the friend.
        // Whatever stood there would hide them.
        EXPECT_TRUE(grid.CheckTileIsFreeForCharacterMove(place - Vec2Int{1, 1}))
            << "behind something at " << place.X << "," << place.Y;
    }
}

// All set out at once.
TEST_F(CharactersTest, FriendsDoNotEndUpInOnePlace) {
    for (int i = 0; i < 40; ++i) {
        Tap(i % 2 == 0 ? Vec2Int{21, 17} : Vec2Int{17, 13});
        Wait(4);
        ASSERT_NE(TileOf(Get(CharacterType::Character_Rilla)), TileOf(Get(CharacterType::Character_Borlo)))
            << "after " << i + 1 << " walks";
    }
}

TEST_F(CharactersTest, FriendsWalkWhereThereIsAWay) {
    const CharacterNPC& follower = Get(CharacterType::Character_Rilla);
    for (int i = 0; i < 40; ++i) {
        const Vec3 before = follower.Position();
        // Tap would step the game. This way no frame passes between the two looks at the position,
        // so any change is a leap.
        game.Locations().Input().OnPointerClickUpOnGrid.Invoke(i % 2 == 0 ? Vec2Int{13, 17} : Vec2Int{17, 9});
        ASSERT_EQ(follower.Position(), before) << "leapt on walk " << i + 1;
        Wait(4);
    }
}

TEST_F(CharactersTest, WorkersDoNotStandInOnePlace) {
    for (MapObjectDebris* debris : game.Data().World().GetAllInChildren<MapObjectDebris>()) {
        if (!debris->Interactable()) continue;
        // The same debris is given twice, so that a second worker comes along with the first.
        for (int i = 0; i < 2; ++i)
            game.Locations().Characters().MoveToMapObject({debris, [] {}, {}});
        Wait(8);
        EXPECT_NE(TileOf(hero), TileOf(Get(CharacterType::Character_Borlo)))
            << debris->Type() << " at " << debris->Position().X << "," << debris->Position().Y;
    }
}

TEST_F(CharactersTest, FootstepsEndWithTheWalkOrTheLocation) {
    // Searches the root objects and not just the location, so steps that outlive a reload are
    // heard too.
    const auto hearsSteps = [] {
        for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
            for (const AudioSource* source : object->GetAllInChildren<AudioSource>())
                if (source->IsPlaying() && source->Clip()->Name().starts_with("QV_Sound_Loc_Steps"))
                    return true;
        return false;
    };
    Context::Managers()->AddressablesManager->OnAddressablesLoaded();
    Tap({17, 9});
    Wait(8);
    EXPECT_FALSE(hearsSteps());
    Tap({21, 17});
    Wait(0.5f);
    // Proves that steps can be heard on the way; without it the silence after Reload would say
    // nothing.
    EXPECT_TRUE(hearsSteps());
    game.Reload();
    EXPECT_FALSE(hearsSteps());
}

TEST_F(CharactersTest, TapsOnlyMoveTheHeroWhileNothingIsEdited) {
    const Vec2Int start = TileOf(hero);
    game.Locations().Input().SetState(LocationInputHandlerState::Block);
    Tap({21, 17});
    Wait(1);
    EXPECT_EQ(TileOf(hero), start);
}

TEST_F(CharactersTest, TheHeroWalksToAnyTileWhereNobodyStands) {
    const Vec2Int start = TileOf(hero), goal{17, 12};
    const auto standsWhenAFriendIsOn = [&](Vec2Int tile) {
        Get(CharacterType::Character_Borlo).MoveToImmediately(tile, 0, 0);
        Tap(goal);
        Wait(2);
        return TileOf(hero);
    };
    // The hero stays put in the first case, so the second begins on the same tile. There the
    // friend on tile {18, 13} has the position {17, 12}, the same numbers as the goal, and must
    // not be taken for someone who stands on it.
    EXPECT_EQ(standsWhenAFriendIsOn(goal), start);
    EXPECT_EQ(standsWhenAFriendIsOn(goal + Vec2Int{1, 1}), goal);
}

TEST_F(CharactersTest, NobodyDisappearsUnderWhatIsBuilt) {
    const CharactersPathBuilder& grid = game.Locations().Path().CharactersPath();
    // Asks for the hero anew each time, because the fixture's reference was taken before any
    // Reload.
    const auto standsFree = [&] {
        return grid.CheckTileIsFreeForCharacterMove(TileOf(Get(CharacterType::Character_Tidewick)));
    };
    const Vec2Int tile{21, 17};
    Tap(tile);
    Wait(4);
    ASSERT_EQ(TileOf(hero), tile);
    game.Data().CreateAndApplyNewMapObject("Decor_5", {float(tile.X), float(tile.Y)}, 0, false);
    Wait(2);
    EXPECT_NE(TileOf(hero), tile);
    EXPECT_TRUE(standsFree());

    // Whom a scene has put on a taken tile steps aside when the scene is over.
    TestScene scene;
    Wait(0.5f);
    hero.MoveToImmediately(tile, 0, 0);
    // While the scene runs, the hero has to stay even on a taken tile.
    Wait(1);
    EXPECT_EQ(TileOf(hero), tile);
    scene.End();
    Wait(2);
    EXPECT_TRUE(standsFree());

    // When a game is loaded in which two stand on a taken tile, they step aside.
    hero.MoveToImmediately(tile, 0, 0);
    Get(CharacterType::Character_Borlo).MoveToImmediately(tile, 0, 0);
    // No frame passes before the save, so both are stored on the taken tile. None passes after
    // Reload either: loading itself has to move them apart.
    EXPECT_FALSE(standsFree());
    game.Locations().Characters().SaveCharacters();
    game.Reload();
    EXPECT_TRUE(standsFree());
    EXPECT_NE(TileOf(Get(CharacterType::Character_Tidewick)), TileOf(Get(CharacterType::Character_Borlo)));
}

TEST_F(CharactersTest, FinishTheirWorkEvenWhenTheyDisappear) {
    int done = 0;
    const Ref<MapObjectBase> stone = game.Data().TryGet("Debris_Stone_S_1");
    for (int i = 0; i < 2; ++i)
        game.Locations().Characters().MoveToMapObject({stone, [&] { ++done; }, {}});
    // The callback of a destroyed worker runs at once, without a frame; the other comes when the
    // hero is done.
    Get(CharacterType::Character_Borlo).DestroyCharacter();
    EXPECT_EQ(done, 1);
    Wait(8);
    EXPECT_EQ(done, 2);
}

TEST_F(CharactersTest, AreFreeAgainWhenSomethingInterruptsTheirWork) {
    int done = 0;
    const Ref<MapObjectBase> stone = game.Data().TryGet("Debris_Stone_S_1");
    hero.MoveToMapObject(stone, [&] { ++done; });
    const Figure& figure = *hero.Animation().Object().GetInChildren<Figure>();
    // Waits until an animation of work plays, but at most 1000 frames, so a hero who never begins
    // can't hang the test.
    for (int i = 0; i < 1000 && figure.Playing().find("Work_") == std::string::npos; ++i)
        game.Step();
    EXPECT_EQ(done, 0);
    // Turning the hero breaks off the work, and the callback runs within this call.
    hero.Rotate(MovementDirection::Down);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(hero.IsDestroyingDebris());
}

TEST_F(CharactersTest, LookDownWhenNoDirectionIsNamed) {
    hero.Rotate(MovementDirection(0));
    EXPECT_EQ(hero.Animation().Direction(), MovementDirection::Down);
    hero.Rotate(MovementDirection::TopLeft);
    EXPECT_EQ(hero.Animation().Direction(), MovementDirection::TopLeft);
}

TEST_F(CharactersTest, AreWhereThePlayerLeftThem) {
    Tap({21, 17});
    Wait(5);
    hero.UpdateSkin("Diver");
    Get(CharacterType::Character_Rilla).UpdateNpcType(NPCType::Static);
    game.Locations().Characters().SaveCharacters();
    game.Reload();
    CharacterNPC& again = Get(CharacterType::Character_Tidewick);
    EXPECT_EQ(TileOf(again), Vec2Int(21, 17));
    EXPECT_NE(again.GetData()->Find("Data")->value().find("Diver"), std::string::npos);

    // SaveCharacters isn't called this time: destroying a character is enough to keep it away
    // after Reload.
    Get(CharacterType::Character_Borlo).DestroyCharacter();
    game.Reload();
    EXPECT_FALSE(game.Locations().Characters().TryGet(CharacterType::Character_Borlo));
}

TEST_F(CharactersTest, ShowAPictureInABubble) {
    game::TooltipManager& tooltips = *Context::Managers()->TooltipManager;
    hero.RemoveTooltip();
    hero.SetTooltip("Soft");
    // The second bubble takes the place of the first, so a single RemoveTooltip leaves none.
    hero.SetTooltip("Energy");
    EXPECT_TRUE(tooltips.IsTooltipsExist());
    hero.RemoveTooltip();
    EXPECT_FALSE(tooltips.IsTooltipsExist());
}

// Notes the directions of the way.
class Walker : public MovingComponent {
public:
    using MovingComponent::MovingComponent;

    std::vector<MovementDirection> Directions;
    int Finished = 0;
    bool HasLeapt = false;

protected:
    void OnWalk(MovementDirection direction) override { Directions.push_back(direction); }
    void OnMovementFinished() override { ++Finished; }
    // Notes the leap and runs done at once instead of after the given time, so leaping costs the
    // tests no frames of fading.
    void Fade(const std::function<void()>& done, float) override {
        HasLeapt = true;
        done();
    }
};

class WalkerTest : public CharactersTest {
protected:
    WalkerTest() {
        // This is tile {17, 14}: a position is one less on both axes.
        figure.SetPosition({16, 13});
        for (const CharacterNPC* character : game.Locations().Characters().GetAllCharacters())
            game.Locations().Characters().TryRemove(character->Type());  // they would be in the way
    }
    // How many frames the way takes; -1 when the walker doesn't set out.
    int WalkTo(Vec2Int tile, bool scenario = false) {
        // Finished counts over the walker's whole life, so a way has ended when it goes beyond the
        // count from before. A way that ends within the call takes 0 frames, and the limit of 1000
        // keeps a stuck walker from hanging the test.
        const int before = walker.Finished;
        if (!walker.MoveToTileBase({float(tile.X), float(tile.Y)}, scenario)) return -1;
        int frames = 0;
        for (; walker.Finished == before && frames < 1000; ++frames)
            game.Step();
        return frames;
    }

    // Declared before the walker, which takes it. The walker's 0.3 is the time for one tile in
    // seconds.
    IsoObject& figure = game.Data().World().AddChild("walker").Add<IsoObject>();
    Walker walker{*Context::Managers(), figure, true, 0.3f};
};

TEST_F(WalkerTest, WalksEveryTileInTheSameTime) {
    using enum MovementDirection;
    // Five straight tiles take 1.5 seconds, about 94 frames of 0.016. Their direction is noted
    // once and not for each tile. A way to the tile the walker is on ends at once and notes no
    // direction.
    const struct {
        Vec2Int From, To;
        float Seconds;
        std::vector<MovementDirection> Directions;
    } ways[] = {
        {{17, 14}, {17, 9}, 5 * 0.3f, {DownRight}},
        {{17, 9}, {17, 14}, 5 * 0.3f, {TopLeft}},
        {{14, 14}, {17, 14}, 3 * 0.3f, {TopRight}},
        {{14, 14}, {15, 13}, 1.33f * 0.3f, {Right}},  // a diagonal step is longer
        {{17, 14}, {17, 14}, 0, {}},
    };
    for (const auto& [from, to, seconds, directions] : ways) {
        figure.SetPosition({float(from.X - 1), float(from.Y - 1)});
        walker.Directions.clear();
        EXPECT_NEAR(float(WalkTo(to)) * 0.016f, seconds, 0.04f);
        EXPECT_EQ(walker.Directions, directions);
        EXPECT_EQ(walker.Tile(), to);
    }
    EXPECT_FALSE(walker.HasLeapt);
}

TEST_F(WalkerTest, StopsOnItsWayWhenToldTo) {
    walker.MoveToTileBase({17, 9}, false);
    Wait(0.5f);
    // Told to go to the tile it is on, a walker on its way still needs some frames: it walks to
    // that tile's place, and then it stands still.
    EXPECT_GT(WalkTo(walker.Tile()), 0) << "leapt";
    const Vec3 place = figure.Position();
    Wait(0.3f);
    EXPECT_EQ(figure.Position(), place);
}

TEST_F(WalkerTest, LeapsWhereItCantWalk) {
    EXPECT_EQ(WalkTo({17, 0 + 28}), -1);  // in the fog
    EXPECT_EQ(WalkTo({17, 17}), -1);      // in the fountain
    EXPECT_FALSE(walker.HasLeapt);
    // Ordinary orders to such tiles are refused without a leap, but a scenario gets the walker
    // there. Even 0 frames are fine, since Fade doesn't wait.
    EXPECT_GE(WalkTo({17, 17}, true), 0);
    EXPECT_TRUE(walker.HasLeapt);
    EXPECT_EQ(walker.Tile(), Vec2Int(17, 17));
}

}  // namespace
}  // namespace game
