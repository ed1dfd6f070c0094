/*
 * Drives the engine's pointer input with fingers that press, move and lift, and checks which scene
 * objects are told what, and in which order. Small components are registered by name, built into
 * scenes from JSON templates, and write what they hear into one shared string. The tests steer the
 * input through helpers or through Engine::Input() itself, then read and empty that string, so an
 * expectation covers just what came since the last read. The later tests ask for hit order,
 * hovering and selection as well.
 */
#include <map>

#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

std::string heard;  // what the objects were told, in order

// Answers to presses and drags, and notes them under its object's name.
class Dragged : public Component {
public:
    void OnPointerDown(PointerEvent&) override { Note("down"); }
    void OnPointerUp(PointerEvent&) override { Note("up"); }
    void OnBeginDrag(PointerEvent&) override { Note("begin"); }
    void OnDrag(PointerEvent& event) override {
        // Noted before the hook runs, so "drag" is on record even when During destroys this object
        // or hands the touch to another.
        Note("drag");
        if (During) During(event);
    }
    void OnEndDrag(PointerEvent&) override { Note("end"); }

    std::function<void(PointerEvent&)> During;

private:
    void Note(const char* what) { heard += Object().Name() + "." + what + " "; }
};

class Clicked : public Component {
public:
    void OnPointerClick(PointerEvent&) override { heard += Object().Name() + ".click "; }
};

class Hovered : public Component {
public:
    void OnPointerEnter(PointerEvent&) override { heard += Object().Name() + ".enter "; }
    void OnPointerExit(PointerEvent&) override { heard += Object().Name() + ".exit "; }
};

class PointerTest : public UiTest {
protected:
    void SetUp() override {
        // The templates below use these names as keys, so the types are registered before a test
        // builds its scene.
        ComponentTypes::Add<Dragged>("Dragged");
        ComponentTypes::Add<Clicked>("Clicked");
        ComponentTypes::Add<Hovered>("Hovered");
        heard.clear();
    }
    std::string Heard() { return std::exchange(heard, {}); }
    static SceneObject& Find(SceneObject& root, std::string_view name) {
        SceneObject* found = nullptr;
        // The visitor cannot end the search, so of several objects with one name the last visited
        // is returned. A name that is not in the tree leaves found null for the dereference below,
        // so ask only for names the template has.
        root.Visit([&](const SceneObject& object) {
            if (object.Name() == name) found = const_cast<SceneObject*>(&object);
        });
        return *found;
    }
};

// Sizes are in canvas units around the parent's middle: the list reaches from -700 to -100 across
// and the box from 250 to 550, so a finger between them is on neither. The icon has no handlers of
// its own, which sends its events up to the button and the list.
constexpr std::string_view Board = R"({"Canvas": {}, "children": [
    {"name": "list", "rect": {"at": [-400, 0], "size": [600, 600]}, "Dragged": {}, "Image": {}, "children": [
        {"name": "button", "rect": {"size": [200, 100]}, "Clicked": {}, "Image": {}, "children": [
            {"name": "icon", "rect": {"size": [50, 50]}, "Image": {}}]}]},
    {"name": "box", "rect": {"at": [400, 0], "size": [300, 300]}, "Hovered": {}, "Image": {}}]})";

TEST_F(PointerTest, ATapClicksAndADragBelongsToTheListAbove) {
    SceneObject& board = Make(Board);
    const SceneObject& icon = Find(board, "icon");
    Tap(icon);
    EXPECT_EQ(Heard(), "list.down list.up button.click ");

    // A finger that is lifted elsewhere on the button still clicks it, but not one that is lifted beside it.
    Press(At(icon));
    Release(At(icon) + Vec2{4, 0});
    EXPECT_EQ(Heard(), "list.down list.up button.click ");

    Press(At(icon));
    // About 4.2 pixels from the press, which is still a tap; the 20 pixels further down are enough
    // to begin a drag.
    Move(At(icon) + Vec2{3, 3});
    EXPECT_EQ(Heard(), "list.down ");  // not far enough to be a drag
    Move(At(icon) + Vec2{20, 0});
    Step(2);
    Move(At(Find(board, "box")));
    Release(At(Find(board, "box")));
    // The two steps without movement add no entry. On the way to the box the hover change is told
    // before the drag, and the list keeps the drag although the finger is over the box. No
    // button.click follows, because the press had become a drag.
    EXPECT_EQ(Heard(), "list.begin list.drag box.enter list.drag list.up list.end box.exit ");
}

TEST_F(PointerTest, TheReachOfAButtonTakesOnlyTaps) {
    SceneObject& board = Make(R"({"Canvas": {}, "children": [
        {"name": "map", "rect": {"size": [600, 600]}, "Dragged": {}, "Image": {}},
        {"name": "button", "rect": {"size": [100, 100]}, "Clicked": {}, "Image": {}, "children": [
            {"name": "reach", "rect": {"size": [200, 200]}, "TouchArea": {"drag": false}}]}]})");
    // Side 0 is the middle of the button's own picture, 0.8 a place beside that picture but within
    // the larger reach. Both click, but a drag passes through the reach to what lies under it: the
    // button, which ignores drags, or the map. The map hears no "down", since the press was not
    // its own.
    for (const float side : {0.f, 0.8f}) {
        const Vec2 from = At(Find(board, "button"), {side, 0});
        Press(from);
        Release(from);
        EXPECT_EQ(Heard(), "button.click ");
        Drag(from, from + Vec2{300, 0}, 1);
        EXPECT_EQ(Heard(), side == 0 ? "" : "map.begin map.drag map.end ");
    }
}

TEST_F(PointerTest, ADragFromTheReachOfAButtonMovesTheListAroundIt) {
    SceneObject& board = Make(R"({"Canvas": {}, "children": [{"name": "list", "Dragged": {}, "children": [
        {"name": "picture", "rect": {"size": [600, 600]}, "Dragged": {}, "Image": {}},
        {"name": "reach", "rect": {"size": [200, 200]}, "Clicked": {}, "TouchArea": {"drag": false}}]}]})");
    // The picture lies behind the reach and could take drags too, but the list, as the parent of
    // the reach, comes first and the picture hears nothing.
    const Vec2 from = At(Find(board, "reach"));
    Drag(from, from + Vec2{300, 0}, 1);
    EXPECT_EQ(Heard(), "list.down list.begin list.drag list.up list.end ");
}

TEST_F(PointerTest, AFingerThatRestsWhileAnotherDragsClicksNothing) {
    SceneObject& board = Make(Board);
    // 100 pixels are about 213 canvas units, so the second finger is above the button but still on
    // the list.
    const Vec2 at = At(Find(board, "icon")), other = At(Find(board, "list")) + Vec2{0, 100};
    Engine::Input().Press(at, 0);
    Engine::Input().Press(other, 1);
    Step(2);
    Engine::Input().Move(other + Vec2{20, 0}, 1);
    Step(30);
    Engine::Input().Release(other + Vec2{20, 0}, 1);
    Step();
    Engine::Input().Release(at, 0);
    Step();
    EXPECT_EQ(Heard().find("click"), std::string::npos);

    // But while one thumb moves the map, another finger can tap.
    Engine::Input().Press(other, 1);
    // The drag is well under way when the tap begins at 50 pixels. A drag takes the click only
    // from fingers that were already down when it began, as in the first half.
    for (int way = 10; way <= 100; way += 10) {
        Engine::Input().Move(other + Vec2{float(way), 0}, 1);
        Step();
        if (way == 50) Engine::Input().Press(at, 0);
        if (way == 80) Engine::Input().Release(at, 0);
    }
    EXPECT_NE(Heard().find("click"), std::string::npos);
}

TEST_F(PointerTest, AnEventThatIsKeptFollowsItsFinger) {
    SceneObject& board = Make(Board);
    Ref<PointerEvent> event;
    Find(board, "list").Get<Dragged>()->During = [&](PointerEvent& now) { event = &now; };
    const Vec2 from = At(Find(board, "icon"));
    Press(from);
    Move(from + Vec2{30, 0});
    ASSERT_TRUE(event);
    EXPECT_EQ(event->Delta, (Vec2{30, 0}));
    // Delta belongs to one frame and falls back to zero in a step without movement, while the
    // position and the place of the press stay.
    Step();
    EXPECT_EQ(event->Delta, Vec2());
    EXPECT_EQ(event->Position, (from + Vec2{30, 0}));
    EXPECT_EQ(event->PressPosition, from);
    EXPECT_TRUE(event->IsDown);
}

// A picture that is dragged out of a window becomes an object on the map under the same finger.
TEST_F(PointerTest, ATouchCanBeHandedOverToAnotherObject) {
    SceneObject& board = Make(Board);
    SceneObject& list = Find(board, "list");
    SceneObject& placed = Engine::Scenes().AddObject("placed");
    placed.Add<Dragged>();
    // The order matters: the old target hears its "up" before the new one hears "down", and
    // DragTarget changes last because the first call still reads it. The second move and the
    // release then go to the placed object, which hears no "begin".
    list.Get<Dragged>()->During = [&](PointerEvent& event) {
        Input::Execute(event.DragTarget.Get(), event, PointerKind::Up);
        event.PressTarget = &placed;
        Input::Execute(&placed, event, PointerKind::Down);
        event.DragTarget = &placed;
    };
    Drag(At(list), At(list) + Vec2{30, 0}, 2);
    EXPECT_EQ(Heard(),
              "list.down list.begin list.drag list.up placed.down placed.drag placed.up placed.end ");
}

TEST_F(PointerTest, HooksMayDestroyWhatIsTouched) {
    SceneObject& board = Make(Board);
    Find(board, "list").Get<Dragged>()->During = [&](PointerEvent&) { board.Destroy(); };
    Drag(At(Find(board, "icon")), {0, 0});
    EXPECT_EQ(Heard(), "list.down list.begin list.drag ");
    Press({600, 300});
    Release({600, 300});
    EXPECT_EQ(Heard(), "");
}

TEST_F(PointerTest, FrontMostIsFoundThroughCanvasesGroupsAndMasks) {
    Make(R"({"name": "back", "Canvas": {"order": 1}, "Image": {}, "children": [
        {"name": "raised", "rect": {"size": [100, 100]}, "Canvas": {"ownOrder": true, "order": 5}, "Image": {"color": "#00000000"}},
        {"name": "flat", "scale": [0, 1], "Image": {}}]})");
    SceneObject& front = Make(R"({"name": "front", "Canvas": {"order": 2}, "children": [
        {"name": "frame", "rect": {"size": [400, 400]}, "Mask": {}, "CanvasGroup": {"alpha": 0}, "children": [
            {"name": "wide", "rect": {"size": [1000, 200]}, "Image": {}}]}]})");
    Engine::Input().AddRaycaster(
        [&](Vec2, std::vector<Ref<SceneObject>>& hits) { hits.emplace_back(&front); });
    // Turns canvas units into pixels, as 2732 units span the 1280 pixels of the screen: 190 units
    // are about 89 pixels.
    const auto hits = [&](Vec2 canvasPoint) {
        std::string names;
        for (const Ref<SceneObject>& hit :
             Engine::Input().RaycastAll(At(front) + canvasPoint * (1280 / 2732.f)))
            names += hit->Name() + " ";
        return names;
    };
    // The raised canvas wins with its order 5 though its picture is transparent, and the wide
    // picture is hit though its group has alpha 0. The picture scaled to no width is missing. At
    // 210 the mask, which ends at 200, cuts off the wide one.
    EXPECT_EQ(hits({}), "raised wide back(Clone) front(Clone) ");
    EXPECT_EQ(hits({190, 0}), "wide back(Clone) front(Clone) ");
    EXPECT_EQ(hits({210, 0}), "back(Clone) front(Clone) ");
    front.FindChild("frame")->Get<CanvasGroup>()->TakesTouches = false;
    EXPECT_EQ(hits({190, 0}), "back(Clone) front(Clone) ");
}

TEST_F(PointerTest, ExitComesWhenAWindowOpensUnderARestingMouse) {
    SceneObject& board = Make(Board);
    SceneObject& window = board.AddChild("window");
    window.SetActive(false);
    window.Add<Image>();
    window.Rectangle()->SetSize({2000, 1000});
    Engine::Input().Push({.What = InputEvent::Kind::Hover, .Position = At(Find(board, "box"))});
    Step(2);
    EXPECT_EQ(Heard(), "box.enter ");
    // No pointer event follows, so the exit has to come from the step looking again at what is
    // under the mouse.
    window.SetActive(true);
    Step();
    EXPECT_EQ(Heard(), "box.exit ");
}

TEST_F(PointerTest, SelectionEndsWithAPressElsewhereAndWithTheControl) {
    SceneObject& board = Make(Board);
    SceneObject& button = Find(board, "button");
    button.Add<Button>();
    Tap(button);
    EXPECT_EQ(Engine::Input().Selected(), &button);
    Tap(Find(board, "box"));
    EXPECT_EQ(Engine::Input().Selected(), nullptr);
    Tap(button);
    board.SetActive(false);
    // Checked without a step in between: switching off a parent has to end the selection at once.
    EXPECT_EQ(Engine::Input().Selected(), nullptr);
}

}  // namespace
}  // namespace engine
