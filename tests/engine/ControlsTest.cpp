/*
 * Drives buttons, toggles, sliders, scroll views and canvases with simulated fingers and checks
 * their state and the events they raise. A test builds its window from a template, connects the
 * shared listener, then presses, moves and releases at places worked out from the controls' own
 * rectangles. Animations and glides advance only with the stepped frames, so the number of frames
 * between two actions is part of what is tested. The listener's counts add up over a test unless
 * it resets them.
 */
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

struct Listener : Tracked {
    void OnClick() { ++Clicks; }
    void OnSwitch(bool on) { Switched += on ? "on " : "off "; }
    void OnValue(float value) { Values.push_back(value); }
    void OnScroll(Vec2 position) { Scrolled = position; }

    int Clicks = 0;
    std::string Switched;
    std::vector<float> Values;
    // Starts outside of the range 0 to 1 of a normalized position, so a first report of (0, 0) can
    // be told from no report.
    Vec2 Scrolled{-1, -1};
};

class ControlsTest : public UiTest {
protected:
    Listener listener;
};

TEST_F(ControlsTest, AButtonShrinksWhenPressedAndClicksOnlyWhenEnabled) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "CanvasGroup": {}, "children": [
        {"name": "button", "rect": {"size": [200, 100]}, "Image": {}, "Button": {}}]})");
    SceneObject& object = *canvas.FindChild("button");
    Button& button = *object.Get<Button>();
    button.CLICK.Add(on<&Listener::OnClick>(&listener));

    Press(At(object));
    Step(10);
    EXPECT_LT(object.LocalScale().X, 1);
    Release(At(object));
    EXPECT_EQ(listener.Clicks, 1);
    Step(20);
    EXPECT_FLOAT_EQ(object.LocalScale().X, 1);

    // The button shrinks, but not away from under a finger at its rim.
    const Vec2 rim = At(object, {0.49f, 0});
    // The rim is 98 units from the centre of a button 200 wide, 2 short of its edge. A shrunk
    // button would no longer reach it if the hit area shrank as well. The place is worked out
    // before the press, while the button has its full size.
    Press(rim);
    Step(10);
    Release(rim);
    EXPECT_EQ(listener.Clicks, 2);
    Step(20);

    // A window that closes under the finger leaves no button pressed.
    Press(At(object));
    Step(10);
    canvas.SetActive(false);
    canvas.SetActive(true);
    // No frame passes between the closing and this check, so the size must be reset by switching
    // off, not by an animation.
    EXPECT_FLOAT_EQ(object.LocalScale().X, 1);
    Release(At(object));

    // It is left open whether the release above counted as a click, so the count starts again.
    listener.Clicks = 0;
    // The group and the button each have a switch, and one of them is enough to block the click
    // and grey the picture. The two taps below try them one at a time.
    canvas.Get<CanvasGroup>()->SetInteractable(false);
    EXPECT_TRUE(object.Get<Image>()->Greyed);
    Tap(object);
    canvas.Get<CanvasGroup>()->SetInteractable(true);
    button.SetInteractable(false);
    Tap(object);
    EXPECT_EQ(listener.Clicks, 0);
    button.SetInteractable(true);
    EXPECT_FALSE(object.Get<Image>()->Greyed);
    Tap(object);
    EXPECT_EQ(listener.Clicks, 1);
}

// A player who taps on after a panel has gone doesn't mean the button that lay behind it.
TEST_F(ControlsTest, AHurriedTapPressesNoButtonThatHasJustAppeared) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
        {"name": "buy", "rect": {"size": [200, 100]}, "Image": {}, "Button": {}},
        {"name": "skip", "rect": {"size": [200, 100]}, "Image": {}, "Button": {}}]})");
    SceneObject &buy = *canvas.FindChild("buy"), &skip = *canvas.FindChild("skip");
    for (SceneObject* object : {&buy, &skip})
        object->Get<Button>()->CLICK.Add(on<&Listener::OnClick>(&listener));
    Tap(skip);
    Tap(skip);
    EXPECT_EQ(listener.Clicks, 2) << "the same one may be tapped as fast as one likes";
    skip.SetActive(false);
    Engine::Input().EndTapSeries();
    // These taps come 10 frames apart, and none of them counts, although two taps without a pause
    // counted on the other button. After 60 quiet frames the next one does.
    for (int i = 0; i < 3; ++i) {
        Tap(buy);
        Step(10);
    }
    EXPECT_EQ(listener.Clicks, 2);
    Step(60);
    Tap(buy);
    EXPECT_EQ(listener.Clicks, 3);

    // A finger that stays on the button means it.
    Engine::Input().EndTapSeries();
    // The series has just been ended, so a quick tap would be ignored here. Holding for 40 frames
    // makes the same press count.
    Press(At(buy));
    Step(40);
    Release(At(buy));
    EXPECT_EQ(listener.Clicks, 4);
}

// What a closing window leaves under the finger can be dragged at once, and from where the finger came down.
TEST_F(ControlsTest, AHurriedFingerCanDragWhatHasJustAppeared) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
        {"name": "close", "rect": {"size": [600, 600]}, "Image": {}, "Button": {}},
        {"name": "view", "active": false, "rect": {"size": [400, 400]}, "ScrollView": {"content": "long"}, "children": [
            {"name": "long", "rect": {"size": [400, 2000]}}]}]})");
    SceneObject &close = *canvas.FindChild("close"), &view = *canvas.FindChild("view");
    auto& scroll = *view.Get<ScrollView>();
    // Y is 1 at the start of the content and 0 at its end. It is set while the view is still
    // inactive.
    scroll.SetNormalizedPosition({0, 1});
    Tap(close);
    close.SetActive(false);
    view.SetActive(true);
    Engine::Input().EndTapSeries();
    const Vec2 from = At(view);
    Press(from);
    for (int i = 1; i <= 6; ++i) {
        Engine::Input().Move(from + Vec2{0, 20} * float(i));
        Step();
    }
    // The content can travel 2000 - 400 = 1600 units, so 0.97 means 48 of them. The finger moves
    // 120 pixels in six frames; a drag that only began once the hurry was over would lose the
    // first part of that way.
    EXPECT_LT(scroll.NormalizedPosition().Y, 0.97f);
    Release(from + Vec2{0, 120});
}

TEST_F(ControlsTest, TogglesOfAGroupTakeTurns) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "ToggleGroup": {}, "children": [
        {"name": "a", "rect": {"at": [-200, 0], "size": [99, 99]}, "Image": {}, "Toggle": {"on": true, "mark": "markA"},
         "children": [{"name": "markA"}]},
        {"name": "b", "rect": {"at": [200, 0], "size": [99, 99]}, "Image": {}, "Toggle": {"mark": "markB"},
         "children": [{"name": "markB"}]}]})");
    Toggle& a = *canvas.FindChild("a")->Get<Toggle>();
    Toggle& b = *canvas.FindChild("b")->Get<Toggle>();
    a.VALUE_CHANGED.Add(on<&Listener::OnSwitch>(&listener));
    EXPECT_TRUE(a.Object().FindChild("markA")->IsActiveSelf());
    EXPECT_FALSE(b.Object().FindChild("markB")->IsActiveSelf());

    Tap(a.Object());  // stays on
    Tap(b.Object());
    // Only the first toggle has a listener. Its own tap changed nothing and reported nothing; the
    // single "off" comes from the group when the second one was tapped.
    EXPECT_EQ(listener.Switched, "off ");
    EXPECT_EQ(canvas.Get<ToggleGroup>()->Current(), &b);
    EXPECT_TRUE(b.Object().FindChild("markB")->IsActiveSelf());

    canvas.SetActive(false);  // windows are filled before they show
    // The group still has to keep its rule of one toggle at a time while the canvas is inactive,
    // and without an event.
    a.SetOnSilently(true);
    EXPECT_FALSE(b.IsOn());
    EXPECT_EQ(listener.Switched, "off ");
}

TEST_F(ControlsTest, ASliderFollowsTheFingerAndAProgressBarLetsItPass) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "Button": {}, "Image": {}, "children": [
        {"name": "slider", "rect": {"size": [400, 40]}, "Image": {},
         "Slider": {"max": 10, "wholeNumbers": true, "fill": "bar"},
         "children": [{"name": "bar", "rect": {"anchor": "stretch"}, "Image": {}}]}]})");
    SceneObject& object = *canvas.FindChild("slider");
    Slider& slider = *object.Get<Slider>();
    slider.VALUE_CHANGED.Add(on<&Listener::OnValue>(&listener));
    canvas.Get<Button>()->CLICK.Add(on<&Listener::OnClick>(&listener));

    Drag(At(object, {-0.2f, 0}), At(object, {3, 0}), 2);
    // The press lies at 0.5 - 0.2 = 0.3 of the width, and 0.3 of 10 is 3. Beyond the right edge
    // the value stays at 10, and it is reported once, however far the finger goes on.
    EXPECT_EQ(listener.Values, (std::vector<float>{3, 10}));
    slider.SetValueSilently(4.4f);
    EXPECT_EQ(listener.Values.size(), 2u);
    // With whole numbers 4.4 becomes 4, and 4/10 of the 400 units is a bar of 160.
    EXPECT_FLOAT_EQ(object.FindChild("bar")->Rectangle()->Size().X, 160);

    slider.SetInteractable(false);
    Tap(object);
    EXPECT_EQ(slider.Value(), 4);
    // The disabled slider lets the tap through to the button on the canvas. A count of exactly 1
    // also shows that the drag before gave that button no click.
    EXPECT_EQ(listener.Clicks, 1);
}

TEST_F(ControlsTest, AScrollViewGlidesAndSpringsBackFromItsEnds) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
        {"name": "view", "rect": {"size": [500, 500]}, "ScrollView": {"content": "content"}, "Mask": {}, "children": [
            {"name": "content", "rect": {"anchor": "stretch-top", "size": [0, 2000], "pivot": [0.5, 1]},
             "Image": {}, "Button": {}}]}]})");
    SceneObject& object = *canvas.FindChild("view");
    ScrollView& view = *object.Get<ScrollView>();
    view.SCROLLED.Add(on<&Listener::OnScroll>(&listener));
    const UiRect& content = *view.Content();
    content.Object().Get<Button>()->CLICK.Add(on<&Listener::OnClick>(&listener));
    EXPECT_EQ(view.NormalizedPosition(), (Vec2{0, 1}));

    // A pull beyond the start gives less than the finger moves, and springs back.
    Press(At(object));
    Move(At(object, {0, -0.1f}));
    Move(At(object, {0, -0.5f}));
    EXPECT_LT(content.AnchoredPosition().Y, -50);
    // The finger has moved 0.5 * 500 = 250 units down, and the content must follow by less than
    // 200.
    EXPECT_GT(content.AnchoredPosition().Y, -200);
    Release(At(object, {0, -0.5f}));
    Step(60);
    EXPECT_NEAR(content.AnchoredPosition().Y, 0, 0.01);
    EXPECT_FALSE(view.IsMoving());

    Drag(At(object, {0, -0.4f}), At(object, {0, 0.4f}));
    const float released = content.AnchoredPosition().Y;
    EXPECT_GT(released, 250);
    EXPECT_TRUE(view.IsMoving());
    Step(10);
    // Nobody touches the view during these 10 frames, so the extra 50 units come from the glide
    // alone.
    EXPECT_GT(content.AnchoredPosition().Y, released + 50);
    Press(At(object));  // stops it
    const float held = content.AnchoredPosition().Y;
    Step(10);
    // Compared exactly: a held view must not creep on by even a fraction.
    EXPECT_EQ(content.AnchoredPosition().Y, held);
    Release(At(object));
    // The content is a button too. Neither the drags nor the press that stopped the glide may
    // click it; only a tap on a view at rest does.
    EXPECT_EQ(listener.Clicks, 0);
    Tap(object);
    EXPECT_EQ(listener.Clicks, 1);

    view.SetNormalizedPosition({0, 0});
    // The end of the content is at 2000 - 500 = 1500 units. Setting the position from code raises
    // the event as well, as the next check shows.
    EXPECT_EQ(content.AnchoredPosition().Y, 1500);
    EXPECT_EQ(listener.Scrolled, (Vec2{0, 0}));
    // A wheel event uses its position for the amount of turning, so a hover has to tell first
    // where the pointer is. Both wait in the queue until the step.
    Engine::Input().Push({.What = InputEvent::Kind::Hover, .Position = At(object)});
    Engine::Input().Push({.What = InputEvent::Kind::Wheel, .Position = {0, 1}});
    Step();
    EXPECT_EQ(content.AnchoredPosition().Y, 1500 - view.WheelStep);
}

TEST_F(ControlsTest, ADragAcrossAListGoesToTheViewAroundIt) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
        {"name": "outer", "rect": {"size": [500, 500]}, "ScrollView": {"content": "page"}, "children": [
            {"name": "page", "rect": {"size": [500, 900]}, "children": [
                {"name": "inner", "rect": {"anchor": "stretch"},
                 "ScrollView": {"horizontal": true, "vertical": false, "content": "row"}, "children": [
                    {"name": "row", "rect": {"size": [2000, 100]}}]}]}]}]})");
    ScrollView& outer = *canvas.FindChild("outer")->Get<ScrollView>();
    ScrollView& inner = *outer.Content()->Object().FindChild("inner")->Get<ScrollView>();
    const Vec2 from = At(canvas);
    const Vec2 before = inner.Content()->AnchoredPosition();
    Press(from);
    // This first move decides who gets the drag: 20 up against 2 across makes it vertical, which
    // the inner view doesn't scroll. The next move goes almost as far sideways, yet the inner view
    // must stay exactly where it was.
    Move(from + Vec2{2, 20});
    Move(from + Vec2{50, 60});
    EXPECT_GT(outer.Content()->AnchoredPosition().Y, 50);
    EXPECT_EQ(inner.Content()->AnchoredPosition(), before);
    Release(from);
    // Now the way is 50 across and 10 up, so the inner view takes the drag.
    Drag(from, from + Vec2{50, 10}, 3);
    EXPECT_GT(inner.Content()->AnchoredPosition().X, before.X + 20);
}

// The screen changes its shape: the canvas always has room for the reference size.
TEST_F(ControlsTest, CanvasesFitTheScreen) {
    SceneObject& object = Make(R"({"Canvas": {}, "children": [
        {"name": "layer", "rect": {"anchor": "stretch"}, "Canvas": {"ownOrder": true}}]})");
    SceneObject& layer = *object.FindChild("layer");
    Engine::Renderer().Resize(2048, 1536);
    Step(2);
    // A width of 2732 units on 2048 pixels gives 1.334 units for each pixel, and 1536 pixels are
    // then 2049 units high.
    EXPECT_NEAR(layer.Rectangle()->Size().X, 2732, 0.1);
    EXPECT_NEAR(layer.Rectangle()->Size().Y, 2049, 0.1);
    EXPECT_NEAR(object.LocalScale().X, 0.01, 1e-5);
    layer.Get<Canvas>()->SetReferenceSize({2732, 2400});  // room for a notch
    // Now the height needs more room: 2400 / 1536 = 1.5625 units for each pixel, more than the
    // 1.334 of the width, and 2048 * 1.5625 = 3200. The larger ratio wins, so neither side falls
    // short. No step is needed for the change to show.
    EXPECT_NEAR(layer.Rectangle()->Size().X, 3200, 0.1);
    EXPECT_NEAR(At(layer, {0.5f, 0.5f}).X, 2048, 0.01);
}

}  // namespace
}  // namespace engine
