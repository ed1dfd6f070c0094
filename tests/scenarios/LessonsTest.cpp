// Whoever teaches does not stand before what is taught.
#include <algorithm>
#include <string>
#include <vector>

#include "content/LocalesManager.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Control.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "mapobjects/finds/MapObjectDynamite.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenesFixture.h"
#include "scenarios/guidance/TutorialTooltipScenarioHandler.h"

namespace game {
namespace {

// Gives the tests what a lesson shows: the bubble with its text, the hand that demonstrates a
// drag, and the things on the map. These are looked up at each call and are null while they aren't
// shown, so a pointer shouldn't be kept over a wait.
class LessonsTest : public ScenesTest {
protected:
    const SceneObject& Layer(UILayer layer) const {
        return managers.UILayersManager->GetLayer(layer).Object();
    }
    TutorialTooltipView* Bubble() const {
        return Layer(UILayer::TOOLTIP).GetInChildren<TutorialTooltipView>();
    }
    std::vector<MapObjectBase*> Stones() {
        std::vector<MapObjectBase*> all = game.Data().World().GetAllInChildren<MapObjectBase>();
        std::erase_if(all, [](const auto* object) { return !object->Type().starts_with("Debris_Stone"); });
        return all;
    }
    DragHandView* Hand() const { return Layer(UILayer::POPUP).GetInChildren<DragHandView>(); }
    // Begins the lesson about dynamite, and tells where its hand takes the stick.
    Vec2 ShowStick() {
        director.Run(LocationType::Location_01, 25);
        // The hand comes only after what is said before it, so the onlooker plays on until it is
        // there, for 30 acts at most. It may still be missing then, which a caller that needs it
        // has to check.
        for (int i = 0; i < 30 && !Hand(); ++i)
            onlooker.Act();
        finger.Wait(1);
        return Finger::On(*managers.UILinkStorageManager->Get(UILinkKey::HUD_Dynamit_MovableObject));
    }
    // Finds the thing that has been put on the map but not yet confirmed, by its mode. Null if
    // there is none.
    const MapObjectBase* Dropped() {
        for (const MapObjectBase* thing : game.Data().World().GetAllInChildren<MapObjectBase>())
            if (thing->MapObjectMode() == MapObjectMode::New) return thing;
        return nullptr;
    }
    // Plays a lesson step by step, and looks at each step on screens of two widths.
    void PlayLesson(int id) {
        SCOPED_TRACE(id);
        director.Run(LocationType::Location_01, id);
        // The bubble checked last. Each new one is looked at once, however many rounds it stays.
        Ref<TutorialTooltipView> seen;
        for (int i = 0; i < 200 && IsPlaying(); ++i) {
            finger.Wait(0.3);
            if (Bubble() && seen != Ref<TutorialTooltipView>(Bubble())) {
                seen = Bubble();
                CheckRoom();
            }
            onlooker.Act();
        }
        finger.Wait(3);
        managers.WindowsManager->CloseAll();
        ExpectFree();
    }
    void CheckRoom() {
        ++steps;
        // The usual width comes last, so the lesson goes on at 1280 by 720, the size for which the
        // Onlooker's fixed points are meant.
        for (const Vec2Int size : {Vec2Int{1600, 720}, {1280, 720}}) {
            Engine::Renderer().Resize(size.X, size.Y);
            finger.Wait(1);
            // The bubble may have gone during the wait, and then there is nothing left to compare.
            if (!Bubble()) return;
            const Rect bubble = Bubble()->Area(), screen = Camera::Ui().View();
            // The union is the screen itself only if the bubble lies wholly inside. One that
            // reached to 1290 on a screen 1280 wide would make it wider.
            EXPECT_EQ(bubble.Union(screen), screen) << "it leaves the screen";
            for (const UILayer layer : {UILayer::POPUP, UILayer::TOOLTIP}) {
                for (const LessonView* view : Layer(layer).GetAllInChildren<LessonView>())
                    for (const Rect& place : view->Places())
                        EXPECT_FALSE(bubble.Overlaps(place))
                            << "it hides what it explains: width " << size.X << ", step " << steps;
            }
        }
    }

    Finger finger{game};
    Onlooker onlooker{game, finger};
    // Counts the checked bubbles over all lessons of a test, both for the messages and to prove
    // that any were seen.
    int steps = 0;
};

TEST_F(LessonsTest, HideNothingThatTheyPointAt) {
    PlayedGame::LogIn();
    onlooker.Skips = true;
    managers.LocalesManager->SetLanguage("Russian");  // the longer texts
    // These are played before the buildings are upgraded and the resources given; the second group
    // gets both first.
    for (const int id : {1, 6, 104, 101})
        PlayLesson(id);
    game.Data().TryGet("Building_Craft_1")->UpgradeToState(2, {}, true);
    game.Data().TryGet("Building_Farm_1")->UpgradeToState(2, {}, true);
    managers.GameValuesManager->All().Add(GameValue::Resource_1001, 4, true);
    managers.GameValuesManager->All().Add(GameValue::Resource_3010, 1, true);
    for (const int id : {2, 102, 103, 106, 25})
        PlayLesson(id);
    // Lessons that showed no bubble would pass every check above, so a least number of looks is
    // asked for.
    EXPECT_GE(steps, 15);
}

TEST_F(LessonsTest, ShowDynamiteWhereStonesAreLeft) {
    PlayedGame::LogIn();
    for (MapObjectBase* stone : Stones())
        if (stone->Position().Y < 14) stone->UpgradeToState(9);
    const Vec2 stick = ShowStick();
    ASSERT_TRUE(Hand());
    // First straight up, out of the row of buttons, then to the last place that the hand points
    // at. That place is on the map and has to be turned into a point on the screen.
    finger.Drag({stick, stick + Vec2{0, 100}, Camera::Ui().WorldToScreen(Hand()->Places().back().Center())});
    finger.Wait(1);
    const auto* apply =
        managers.UILinkStorageManager->Get<engine::Control>(UILinkKey::Window_BuildingPlacement_Apply_Button);
    ASSERT_TRUE(apply);
    EXPECT_TRUE(apply->IsInteractable()) << "it can lie where the hand has led";
    finger.Tap(Finger::On(*apply));
    finger.Wait(5);
    EXPECT_TRUE(std::ranges::any_of(Stones(), &MapObjectBase::CurrentStateId)) << "and something is gone";
}

TEST_F(LessonsTest, WasteNoDynamite) {
    PlayedGame::LogIn();
    const Vec2 stick = ShowStick();
    finger.Drag({stick, stick + Vec2{0, 100}, {100, 300}});  // where there is nothing to clear
    finger.Wait(2);
    // A drop on bare ground has to leave the stick on the map, and moved by itself to where it has
    // something to clear.
    const auto* dynamite = dynamic_cast<const MapObjectDynamiteBase*>(Dropped());
    ASSERT_TRUE(dynamite);
    EXPECT_TRUE(dynamite->HasTargets()) << "it has come to the stones";
    const Vec3 there = dynamite->Position();
    const auto stones = Stones();
    // The nearest stone, measured on the ground without the height. There has to be at least one,
    // since the result is used at once.
    const MapObjectBase& stone = **std::ranges::min_element(
        stones, {}, [&](const MapObjectBase* each) { return (each->Position() - there).XY().Length(); });
    finger.Drag({Finger::On(*dynamite), Finger::On(stone)});  // where it can't lie
    finger.Wait(2);
    // The place is the one from before the drag, so the stick has either stayed or come back.
    EXPECT_EQ(dynamite->Position(), there);
}

TEST_F(LessonsTest, EndEvenWhenEveryTileIsBuiltOn) {
    PlayedGame::LogIn();
    const CharactersPathBuilder& grid = game.Locations().Path().CharactersPath();
    // Puts a decoration on each tile that can still take something of one by one, so that the
    // lesson finds no room for dynamite. It must then end by itself within the acts below instead
    // of waiting for a drop that can't happen.
    for (const Node& node : grid.LevelMap().Nodes()) {
        const Vec3 tile(float(node.tileX), float(node.tileY));
        if (grid.MapObjectOnGridCanPut(tile, {1, 1}))
            game.Data().CreateAndApplyNewMapObject("Decor_9", tile, 0, false);
    }
    director.Run(LocationType::Location_01, 25);
    for (int i = 0; i < 30 && IsPlaying(); ++i)
        onlooker.Act();
    ExpectFree();
}

// The map moves as long as the finger rests at the edge of the screen, until its end is reached.
TEST_F(LessonsTest, BringBackWhatWasDroppedUnderTheButtons) {
    PlayedGame::LogIn();
    const Vec2 stick = ShowStick();
    // Pressed and moved by hand, because the finger has to stay down at the edge for eight seconds
    // before it lets go.
    Engine::Input().Press(stick);
    for (const Vec2 at : {stick + Vec2{0, 100}, Vec2{640, 200}, Vec2{640, 30}}) {
        finger.Wait(0.1);
        Engine::Input().Move(at);
    }
    finger.Wait(8);
    Engine::Input().Release({640, 30});
    finger.Wait(2);
    const MapObjectBase* dropped = Dropped();
    ASSERT_TRUE(dropped);
    const Vec2 place = Finger::On(*dropped);
    Engine::Input().Press(place);
    // The finger is still down after both moves. The thing must have come further than the 60 of
    // the first one, so it has followed the second as well.
    for (const float way : {60.f, 120.f}) {
        finger.Wait(0.1);
        Engine::Input().Move(place + Vec2{0, way});
    }
    finger.Wait(0.1);
    EXPECT_GT(Finger::On(*dropped).Y, place.Y + 60) << "it can be taken again";
}

// While an unexpected window is open, the lesson keeps out of the way.
TEST_F(LessonsTest, WaitBehindOtherWindows) {
    finger.LookAt(*game.Data().TryGet("Building_Craft_1"));
    // Once the hint stands beside an act that needs the player, once beside one that only lets
    // time pass. In both the bubble has to leave for the window and return after it.
    for (const char* act : {R"({"Tap": "@Building_Craft_1"})", R"({"Wait": 9})"}) {
        Play("[[" + std::string(act) + R"(, {"Hint": "A", "By": "Borlo"}]])", ScenarioType::SoftTutorial);
        finger.Wait(0.5);
        EXPECT_TRUE(Bubble());
        managers.WindowsManager->Open(WindowType::UI_Window_Exit);
        finger.Wait(0.5);
        EXPECT_FALSE(Bubble());
        managers.WindowsManager->CloseAll();
        finger.Wait(1);
        EXPECT_TRUE(Bubble());
        director.TrySkipScenario();
        ExpectFree();
    }
}

}  // namespace
}  // namespace game
