/*
 * Drags a finger over a scroll view nested in another one and checks how the movement is shared
 * between them. The test builds both views from one JSON scene and reads the anchored positions of
 * their contents: while the finger pulls, after it has turned back, and with a list too short to
 * scroll.
 */
#include "engine/ui/ScrollView.h"
#include "tests/engine/UiFixture.h"

namespace KelvorinSDK {
namespace {

class ScrollRectNestedTest : public engine::UiTest {};

TEST_F(ScrollRectNestedTest, ADragGoesOnAroundTheViewWhereItsContentEnds) {
    engine::SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
        {"name": "outer", "rect": {"size": [500, 500]}, "ScrollView": {"content": "page"}, "children": [
            {"name": "page", "rect": {"anchor": "stretch-top", "pivot": [0.5, 1], "size": [0, 900]}, "children": [
                {"name": "inner", "rect": {"anchor": "stretch"},
                 "ScrollRectNested": {"_parentScrollRect": "outer", "content": "list"}, "children": [
                    {"name": "list", "rect": {"anchor": "stretch-top", "pivot": [0.5, 1], "size": [0, 1000]}}]}]}]}]})");
    const auto& outer = *canvas.FindBelow("page")->Rectangle();
    const auto& inner = *canvas.FindBelow("list")->Rectangle();
    const engine::Vec2 from = At(canvas);
    Press(from);
    for (int i = 1; i <= 20; ++i)
        Move(from + engine::Vec2{0, 10} * float(i));
    // The list is 1000 high in a view of 900, so it can go 100 of the 200 that the finger moves.
    // The rest goes to the page.
    EXPECT_NEAR(inner.AnchoredPosition().Y, 100, 20);
    const float moved = outer.AnchoredPosition().Y;
    EXPECT_GT(moved, 50);
    Move(from + engine::Vec2{0, 190});
    Move(from + engine::Vec2{0, 170});
    EXPECT_LT(inner.AnchoredPosition().Y, 90) << "the finger has turned round";
    EXPECT_EQ(outer.AnchoredPosition().Y, moved);
    Release(from);

    canvas.FindBelow("list")->Rectangle()->SetSize(engine::Axis::Y, 100);
    Press(from);
    for (int i = 1; i <= 5; ++i)
        Move(from + engine::Vec2{0, 10} * float(i));
    EXPECT_GT(outer.AnchoredPosition().Y, moved + 20) << "all of the list is in view";
    Release(from);
}

}  // namespace
}  // namespace KelvorinSDK
