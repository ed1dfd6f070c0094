// The parts that windows share, under a scripted finger.
#include "UiGame.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/MovableImage.h"
#include "ui/widgets/SafeArea.h"
#include "ui/widgets/ScrollShadowHandler.h"
#include "ui/widgets/Widgets.h"

namespace game {
namespace {

// The fixture is the source of the lists as well as the listener. What the widgets tell is added
// to Happened as words, each with a space behind it, so one comparison checks both which events
// came and in what order. Tests empty it with std::exchange before the next gesture.
class WidgetsTest : public UiGame, public Tracked, public ScrollListSource {
protected:
    static Vec2 At(const SceneObject& object) { return Camera::Ui().WorldToScreen(object.ToWorld({})); }
    // Moves the finger in five equal parts, one frame for each, so a way of 200 by 100 pixels goes
    // in steps of 40 by 20. The finger stays down at the end, which lets a test look at the middle
    // of a gesture; Release has to follow.
    void Drag(Vec2 from, Vec2 by) {
        Engine::Input().Press(from);
        Step();
        for (int i = 1; i <= 5; ++i) {
            Engine::Input().Move(from + by * (float(i) / 5));
            Step();
        }
    }
    void Release(Vec2 at) {
        Engine::Input().Release(at);
        Step();
    }

    int GetNumberOfCells(ScrollList&) override { return Count; }
    float GetCellViewSize(ScrollList&, int) override { return 200; }
    // Cells are made after the template in Cell, so that has to be set before the list is given
    // its source.
    Component* GetCellView(ScrollList& list, int, int) override { return list.GetCell(Cell); }

    void OnHold(bool locked) { Happened += locked ? "locked " : "hold "; }
    void OnTap(bool) { Happened += "tap "; }
    void OnBeginDrag() { Happened += "drag "; }
    void OnEndDrag() { Happened += "end "; }
    void Hear(MovableImage& image) {
        image.OnImageHold().Add(on<&WidgetsTest::OnHold>(this));
        image.OnImageShortTap().Add(on<&WidgetsTest::OnTap>(this));
        image.OnImageBeginDrag().Add(on<&WidgetsTest::OnBeginDrag>(this));
        image.OnImageEndDrag().Add(on<&WidgetsTest::OnEndDrag>(this));
    }

    void OnClick() { Happened += "click "; }
    void HearClick(auto& click) { click.Add(on<&WidgetsTest::OnClick>(this)); }

    int Count = 30;
    Ref<MovableImageWithScroller> Cell;
    std::string Happened;
};

TEST_F(WidgetsTest, APoolUsesItsItemsAgain) {
    auto& pool =
        *Make(R"({"name": "list", "rect": {}, "ComponentBasePoolFactory": {"_prefabs": "items", "count": 3,
        "_poolStorage": "spare"}, "children": [{"name": "spare"}, {"name": "items", "active": false, "rect": {}, "children": [
            {"name": "gift", "rect": {"size": [120, 90]}, "ClickableImage": {}},
            {"name": "picture", "rect": {}, "Image": {}}]}]})")
             .Get<ComponentBasePoolFactory>();
    Step();
    EXPECT_EQ(pool.CountInstances(), 0u);
    // Two children come from the template, "spare" and "items", and three more from the count of
    // 3. They do not count as instances until somebody takes them.
    EXPECT_EQ(pool.Object().Children().size(), 5u);  // three are ready

    auto* a = pool.Get<ClickableImage>();
    auto* b = pool.Get<ClickableImage>();
    EXPECT_TRUE(a && b && a != b && a->IsActive());
    pool.Release(*a);
    // Giving an item back twice must not change the count twice. After the picture is taken below,
    // two instances are in use: b and the picture.
    pool.Release(*a);
    EXPECT_FALSE(a->IsActive());
    EXPECT_EQ(a->Object().Parent()->Name(), "spare");
    EXPECT_NE(pool.Get<Image>(), nullptr);
    // Items are looked up by the component asked for. No prefab has a Toggle, so the answer is
    // null rather than an item of another kind.
    EXPECT_EQ(pool.Get<Toggle>(), nullptr);
    EXPECT_EQ(pool.CountInstances(), 2u);

    pool.ReleaseAllInstances();
    const size_t made = pool.Object().Children().size();
    std::vector<ClickableImage*> items;
    for (int i = 0; i < 3; ++i)
        items.push_back(pool.Get<ClickableImage>());
    // Of the three gifts only one was away from the pool, the one that Release put under "spare".
    // It comes back as one more child, and the other two were there already.
    EXPECT_EQ(pool.Object().Children().size(), made + 1) << "the spare one is back";
    // The order of the siblings follows the order of the calls, even though used items come from
    // different places.
    EXPECT_LT(items[0]->Object().SiblingIndex(), items[1]->Object().SiblingIndex());
    EXPECT_LT(items[1]->Object().SiblingIndex(), items[2]->Object().SiblingIndex());
    EXPECT_EQ(pool.GetPrefabWidth(), 120);

    // The items are free again but stay visible until HideUnusedInstances. What is taken in
    // between, here the first, stays shown, and only the rest disappears.
    pool.PutInstancesToPool();
    EXPECT_TRUE(items[1]->IsActive()) << "it may be used again";
    EXPECT_EQ(pool.Get<ClickableImage>(), items[0]);
    pool.HideUnusedInstances();
    EXPECT_TRUE(items[0]->IsActive() && !items[1]->IsActive());

    pool.Dispose();
    EXPECT_EQ(pool.Object().Children().size(), 2u) << "only what the template has";
}

TEST_F(WidgetsTest, APictureFollowsTheFingerAndComesBack) {
    auto& image = *Make(R"({"name": "tool", "rect": {"at": [100, 50], "size": [200, 200]}, "Image": {},
        "MovableImage": {"holdDelay": 0.3}})")
                       .Get<MovableImage>();
    Hear(image);
    const Vec2 home = At(image.Object());
    // A tap lasts two frames of 0.016 seconds, far below the hold delay of 0.3, so it counts as
    // short.
    Tap(home);
    EXPECT_EQ(std::exchange(Happened, ""), "tap ");
    Engine::Input().Press(home);
    Step();
    // 0.4 seconds are beyond the delay, so this press becomes a hold. When it ends, no tap is told
    // as well.
    Step(0.4);
    EXPECT_GT(image.Object().LocalScale().X, 1) << "it answers the finger";
    // Two tweens now work on the same scale. Whatever order they end in, the picture must be back
    // at exactly 1 and not keep some of the other's change.
    Engine::Tweens().PunchScale(&image.Object(), {0.5f, 0.5f}, 0.5f);  // as when one more arrives
    Step();
    Release(home);
    Step(1);
    EXPECT_EQ(image.Object().LocalScale().X, 1);
    EXPECT_EQ(std::exchange(Happened, ""), "hold ");

    Drag(home, {200, 100});
    EXPECT_NEAR((At(image.Object()) - home - Vec2{200, 100}).Length(), 0, 1);
    Release(home + Vec2{200, 100});
    // The picture is back within the one frame that Release steps.
    EXPECT_NEAR((At(image.Object()) - home).Length(), 0, 1);
    EXPECT_EQ(std::exchange(Happened, ""), "drag end ");

    image.SetCanMove(false);
    // The press and five moves take about 0.1 seconds, less than the hold delay, so "locked" is
    // told because of the drag and not because of a long hold. The end is told although no drag
    // began.
    Drag(home, {200, 100});
    Release(home);
    EXPECT_NEAR((At(image.Object()) - home).Length(), 0, 1);
    EXPECT_EQ(Happened, "locked end ");
}

TEST_F(WidgetsTest, ADragAlongAListScrollsAndOneUpwardsTakesOut) {
    SceneObject& root = Make(R"({"name": "root", "rect": {}, "children": [
        {"name": "list", "rect": {"size": [1000, 200]}, "ScrollList": {"direction": "horizontal"}},
        {"name": "cell", "active": false, "rect": {}, "Image": {}, "MovableImageWithScroller": {}}]})");
    auto& list = *root.GetInChildren<ScrollList>();
    Cell = root.FindChild("cell")->Get<MovableImageWithScroller>();
    // The list is stepped before its cells are used, since CellAt needs cells that have been laid
    // out. Five cells of 200 fit in its width of 1000, and 30 make it long enough to scroll.
    list.SetSource(this);
    Step();
    Step();
    auto& item = static_cast<MovableImageWithScroller&>(*list.CellAt(2));
    Hear(item);
    const Vec2 home = At(item.Object());

    // Straight up is across the list, so the cell leaves it and follows the finger.
    Drag(home, {0, 150});
    EXPECT_NEAR((At(item.Object()) - home - Vec2{0, 150}).Length(), 0, 1);
    Release(home);
    EXPECT_NEAR((At(item.Object()) - home).Length(), 0, 1);
    EXPECT_EQ(std::exchange(Happened, ""), "drag end ");

    // Mostly sideways, so the list takes the gesture and the cell begins no drag. The position is
    // counted in units of the interface, not in pixels, and so 150 pixels can give more than 200.
    Drag(home, {-150, 20});
    EXPECT_GT(list.ScrollPosition(), 200);
    Release(home);
    EXPECT_EQ(std::exchange(Happened, "").find("drag"), std::string::npos);

    // A swipe that begins while the list still glides ends, too.
    Drag(At(list.CellAt(4)->Object()), {-150, 0});
    Release({640, 360});
    // The rest proves something only if the list is still gliding when the next swipe begins.
    ASSERT_TRUE(list.IsMoving());
    Drag(At(list.CellAt(6)->Object()), {-150, 0});
    Release({640, 360});
    list.StopMoving();
    const double place = list.ScrollPosition();
    Step(1);
    EXPECT_NEAR(list.ScrollPosition(), place, 1) << "nothing holds it any more";
    // Dividing the position by the cell width gives the first cell in sight, and two further on is
    // well inside the list. A position of 900 would give 4 + 2, the cell at 6.
    auto& other = static_cast<MovableImageWithScroller&>(*list.CellAt(int(place / 200) + 2));
    Hear(other);
    const Vec2 there = At(other.Object());
    // This cell can be taken out only if the list has let go of the earlier swipes.
    Drag(there, {0, 150});
    Release(there);
    EXPECT_EQ(std::exchange(Happened, ""), "drag end ");

    // Where all is in sight there is nothing to scroll.
    Count = 2;
    // The list learns the new count only by reloading. Two cells take 400 of its 1000 units, so
    // now even a sideways drag takes the cell out and the position stays at 0.
    list.Reload();
    Step();
    auto& only = static_cast<MovableImageWithScroller&>(*list.CellAt(1));
    Hear(only);
    Drag(At(only.Object()), {150, 0});
    EXPECT_EQ(list.ScrollPosition(), 0);
    Release({640, 360});
    EXPECT_EQ(Happened, "drag end ");
}

TEST_F(WidgetsTest, ShadowsShowThatThereIsMore) {
    SceneObject& root = Make(R"({"name": "root", "rect": {}, "ScrollShadowHandler": {}, "children": [
        {"name": "_scroll", "rect": {"size": [1000, 200]}, "ScrollList": {"direction": "horizontal"}},
        {"name": "_leftShadow", "rect": {"size": [100, 200]}, "Image": {}},
        {"name": "_rightShadow", "rect": {"size": [100, 200]}, "Image": {}},
        {"name": "cell", "active": false, "rect": {}, "Image": {}, "MovableImageWithScroller": {}}]})");
    Cell = root.FindChild("cell")->Get<MovableImageWithScroller>();
    auto& list = *root.GetInChildren<ScrollList>();
    list.SetSource(this);
    const auto alpha = [&](const char* name) { return root.FindChild(name)->Get<Image>()->GetTint().A; };
    Step();
    Step();
    // At the very start nothing is hidden on the left, while 5000 of the 6000 units still lie to
    // the right.
    EXPECT_EQ(alpha("_leftShadow"), 0);
    EXPECT_EQ(alpha("_rightShadow"), 1);
    // The shadow comes in gradually with the way scrolled and is at half strength after 50 units.
    list.SetScrollPosition(50);
    Step();
    EXPECT_FLOAT_EQ(alpha("_leftShadow"), 0.5f);
}

TEST_F(WidgetsTest, EverythingKeepsToTheSafeArea) {
    Engine::Device().SafeArea = {100.f / 1280, 0.1f, 1180.f / 1280, 0.9f};  // a notch on the left
    Step();
    const UiRect& layer = *managers.UILayersManager->GetLayer(UILayer::HUD).Object().Rectangle();
    EXPECT_NEAR(layer.Size().X, SafeArea::SCREEN_WIDTH() * 1180 / 1280, 1);
    EXPECT_NEAR(SafeArea::Insets().Left, SafeArea::SCREEN_WIDTH() * 100 / 1280, 1);
    // The window is opened for its dark panel, which is measured below.
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step();
    const SceneObject& windowLayer = managers.UILayersManager->GetLayer(UILayer::WINDOWS).Object();
    // The dark covers the whole screen, and a band at the edge of the safe area reaches beyond it.
    const auto area = [](const SceneObject& object) {
        return Camera::Ui().ToScreen().Around(object.World().Around(object.Rectangle()->Area()));
    };
    const auto expectNear = [](const Rect& actual, const Rect& expected) {
        EXPECT_NEAR(actual.X, expected.X, 0.1f);
        EXPECT_NEAR(actual.Y, expected.Y, 0.1f);
        EXPECT_NEAR(actual.Width, expected.Width, 0.1f);
        EXPECT_NEAR(actual.Height, expected.Height, 0.1f);
    };
    expectNear(area(*windowLayer.FindChild("DarkeningPanel")), {0, 0, 1280, 720});
    const SceneObject& band = Make(R"({"SafeAreaIgnore": {},
        "rect": {"anchor": "stretch-bottom", "pivot": [0.5, 0], "size": [0, 100]}})");
    // The safe area begins a tenth of 720 pixels above the lower edge, at 72. The band keeps its
    // upper edge, 100 units above that, and grows down to the edge of the screen, so its height in
    // pixels is 72 more than its own.
    expectNear(area(band), {0, 0, 1280, 72 + 100 / SafeArea::SCREEN_HEIGHT() * 720});
}

TEST_F(WidgetsTest, AnInfoExplainsItselfWhileHeldOrUntilTheNextTap) {
    const SceneObject& info = Make(R"({"base": "Parts/HoldInfo"})");
    const SceneObject& panel = *info.FindBelow("_rewardInfoHandler");
    Step();
    Engine::Input().Press(At(info));
    Step();
    // Held for a second the panel shows, and it goes in the same frame as the finger is lifted.
    Step(1);
    EXPECT_TRUE(panel.IsActive());
    Release(At(info));
    EXPECT_FALSE(panel.IsActive());

    // The second tap falls once on the info itself and once beside it. Both must close the panel;
    // a tap on the info must not open it anew. Five seconds of waiting show that time alone does
    // not close it.
    for (const Vec2 next : {At(info), At(info) + Vec2{300, -200}}) {
        Tap(At(info));
        Step(5);
        EXPECT_TRUE(panel.IsActive());
        Tap(next);
        EXPECT_FALSE(panel.IsActive());
    }
}

TEST_F(WidgetsTest, AButtonColoursItsText) {
    auto& button = *Make(R"({"base": "Parts/Button", "ButtonLabel": {
        "_pressedTextColor": "#ff0000", "_disabledTextColor": "#0000ff"}})")
                        .Get<Button>();
    const auto& text = *button.Object().GetInChildren<Label>();
    // The label's own colour is kept before the press, as it comes from the template and must
    // return when the finger is lifted.
    const Color own = text.GetTint();
    Engine::Input().Press(At(button.Object()));
    Step();
    EXPECT_EQ(text.GetTint(), (Color{1, 0, 0}));
    Release(At(button.Object()));
    EXPECT_EQ(text.GetTint(), own);
    button.SetInteractable(false);
    Step();
    EXPECT_EQ(text.GetTint(), (Color{0, 0, 1}));
    // The colour for the disabled state takes the place of the usual greying; both together would
    // change it.
    EXPECT_FALSE(text.Greyed);
    EXPECT_THROW(Make(R"({"base": "Parts/Title", "ButtonLabel": {}})"), std::runtime_error) << "no button";
}

TEST_F(WidgetsTest, WhatIsChosenHasATextOfItsOwn) {
    SceneObject& card = Make(R"({"base": "Parts/InventoryCard", "parts": {"_selectedStateFrameHandler": {
        "children": [{"name": "own", "base": "Parts/Title", "SelectedText": {"_text": "_itemCountText"}}]}}})");
    SceneObject& frame = *card.FindBelow("_selectedStateFrameHandler");
    auto& count = *card.FindBelow("_itemCountText")->Get<Label>();
    // The second round has another number, which shows that the text is taken over at each
    // selection and not just at the first.
    for (const char* text : {"7", "8"}) {
        count.SetText(text);
        frame.SetActive(true);
        Step();
        EXPECT_EQ(frame.GetInChildren<Label>()->Text(), text);
        EXPECT_FALSE(count.IsActive());
        frame.SetActive(false);
        // The first label is back as soon as the frame is switched off, without waiting for a
        // frame of the game.
        EXPECT_TRUE(count.IsActive());
    }
}

TEST_F(WidgetsTest, WhatLiesOverAButtonMayPassOnItsTaps) {
    SceneObject& root = Make(R"({"name": "root", "rect": {}, "children": [
        {"name": "button", "rect": {"size": [200, 100]}, "Image": {}, "Button": {}},
        {"name": "over", "rect": {"size": [400, 400]}, "TouchArea": {}, "RaycastableButton": {},
         "children": [{"name": "picture", "rect": {"anchor": "stretch"}, "Image": {}}]}]})");
    HearClick(root.GetInChildren<Button>()->CLICK);
    HearClick(root.GetInChildren<RaycastableButton>()->OnClick);
    Step();
    // The larger area comes later among the children and so lies in front of the button, with a
    // picture of its own on top. One tap in the middle has to reach both listeners, and each
    // writes one "click ".
    Tap(At(root));
    EXPECT_EQ(Happened, "click click ");
}

TEST_F(WidgetsTest, ANoteFliesUpAndGoes) {
    auto& note = *Make(R"({"name": "place", "rect": {}, "Flynote": {}, "children": [
        {"name": "_flynoteHandler", "active": false, "rect": {"at": [0, 10], "size": [10, 10]}, "children": [
            {"name": "_label", "rect": {}, "Label": {}}]}]})")
                      .Get<Flynote>();
    const SceneObject& flying = *note.Object().FindChild("_flynoteHandler");
    note.OpenFlynote("No room");
    Step();
    // Two seconds carry the note from its height of 10 to above 100, and it has not ended by then.
    Step(2);
    EXPECT_GT(flying.LocalPosition().Y, 100);
    note.OpenFlynote("Still no room");
    EXPECT_TRUE(note.IsInUse());
    Step();
    Step(2);
    EXPECT_TRUE(note.IsInUse());
    // The same text while it is still shown lets the flight go on. It ends about 3.1 seconds after
    // the second opening; begun anew it would have flown only 1.1 seconds and still be in use, as
    // it was after 2.
    note.OpenFlynote("Still no room");  // it need not begin anew
    Step(1.1);
    Step();
    EXPECT_FALSE(note.IsInUse());
    // It ends at the height the template gave it, so the next flight starts from the same place.
    EXPECT_EQ(flying.LocalPosition().Y, 10);
}

}  // namespace
}  // namespace game
