/*
 * Checks where layout groups put their children and how large they make them. Trees come from JSON
 * or from code; a test changes a size, the order or the children, calls UpdateLayout and compares
 * the places with numbers worked out by hand. Those places are given in the parent's space, so a
 * child's numbers do not depend on where its group stands.
 */
#include "engine/ui/Layout.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {

class LayoutTest : public testing::Test {
protected:
    // Nothing checks Rectangle() here, so the root of the JSON needs a rect.
    UiRect& Make(std::string_view json) { return *Template::Read(json, "test")->Instantiate().Rectangle(); }
    // Of the child that the path of names leads to, in its parent's space from the lower left corner.
    static Rect Place(const UiRect& root, std::initializer_list<std::string_view> path) {
        const SceneObject* object = &root.Object();
        // At least one name is needed, since the corner is taken relative to the parent, and each
        // name must exist. Inactive children are found as well.
        for (const std::string_view name : path)
            object = object->FindChild(name);
        const Rect area = object->Rectangle()->Area();
        // Areas count from their object's own position, so the parent's minimum is taken off to
        // count from its corner. The loose child in the first test, centred in a row of 400 x 100,
        // gets 7 - 10 + 200 = 197 and 8 - 10 + 50 = 48.
        const Vec2 corner =
            object->LocalPosition().XY() + area.Min() - object->Parent()->Rectangle()->Area().Min();
        return {corner.X, corner.Y, area.Width, area.Height};
    }
    static SceneObject& Child(const UiRect& root, std::string_view name) {
        return *root.Object().FindChild(name);
    }

    Engine engine{{.Window = false}};
};

TEST_F(LayoutTest, ARowKeepsSizesAndClosesGaps) {
    UiRect& row = Make(R"({"rect": {"size": [400, 100]},
        "HorizontalGroup": {"padding": [10, 20, 30, 0], "spacing": 5, "align": "bottom-left"},
        "children": [
            {"name": "a", "rect": {"anchor": "stretch-top", "size": [50, 40], "pivot": [0, 1]}},
            {"name": "hidden", "active": false, "rect": {"size": [500, 10]}},
            {"name": "loose", "LayoutElement": {"ignore": true}, "rect": {"at": [7, 8], "size": [20, 20]}},
            {"name": "b", "rect": {"size": [60, 30]}}]})");
    row.UpdateLayout();
    EXPECT_EQ(Place(row, {"a"}), Rect(10, 20, 450, 40));  // its anchors added the row's width
    Child(row, "a").Rectangle()->SetSize({50, 40});
    row.UpdateLayout();
    EXPECT_EQ(Place(row, {"a"}), Rect(10, 20, 50, 40));
    // Left padding, a and one gap: 10 + 50 + 5 = 65. The inactive child between them takes neither
    // room nor a gap.
    EXPECT_EQ(Place(row, {"b"}), Rect(65, 20, 60, 30));
    EXPECT_EQ(Place(row, {"loose"}), Rect(197, 48, 20, 20));

    Child(row, "b").SetAsFirstSibling();
    Child(row, "hidden").SetActive(true);
    Child(row, "hidden").Rectangle()->SetSize(Axis::X, 15);
    row.UpdateLayout();
    // The order of the siblings decides: b starts at 10, a at 10 + 60 + 5 = 75, and the child that
    // is now active at 75 + 50 + 5 = 130.
    EXPECT_EQ(Place(row, {"b"}).X, 10);
    EXPECT_EQ(Place(row, {"a"}).X, 75);
    EXPECT_EQ(Place(row, {"hidden"}).X, 130);
}

TEST_F(LayoutTest, FlexibleElementsGrowAndThoseWithAMinimumShrink) {
    UiRect& column = Make(R"({"rect": {"size": [100, 300]}, "VerticalGroup": {"stretch": true},
        "children": [
            {"name": "head", "rect": {"size": [10, 60]}},
            {"name": "body", "rect": {"size": [10, 100]}, "LayoutElement": {"min": [-1, 20], "flexible": [0, 1]}},
            {"name": "foot", "rect": {"size": [10, 40]}}]})");
    column.UpdateLayout();
    // The children want 60 + 100 + 40 = 200 of 300, and the spare 100 all goes to the body, the
    // only flexible one. Stretching widens them from 10 to 100.
    EXPECT_EQ(Place(column, {"head"}), Rect(0, 240, 100, 60));
    EXPECT_EQ(Place(column, {"body"}), Rect(0, 40, 100, 200));
    column.SetSize({50, 150});
    column.UpdateLayout();
    // Now 50 are missing. Only the body has a minimum below its size, so it alone shrinks, from
    // 100 to 50.
    EXPECT_EQ(Place(column, {"head"}), Rect(0, 90, 50, 60));
    EXPECT_EQ(Place(column, {"body"}), Rect(0, 40, 50, 50));
    EXPECT_EQ(Place(column, {"foot"}), Rect(0, 0, 50, 40));
}

// A change deep inside moves what stands beside the outermost group that grows with it.
TEST_F(LayoutTest, FittedGroupsGrowWithTheirContent) {
    UiRect& window = Make(R"({"rect": {"size": [1000, 1000]}, "VerticalGroup": {"align": "top-left"},
        "children": [
            {"name": "panel", "VerticalGroup": {"padding": [5, 5, 5, 5]}, "ContentFitter": {"width": true, "height": true},
             "children": [
                {"name": "grid", "GridGroup": {"cell": [20, 10], "spacing": [2, 1], "columns": 3},
                 "ContentFitter": {"width": true, "height": true},
                 "children": [{"name": "1"}, {"name": "2"}, {"name": "3"}, {"name": "4"}]}]},
            {"name": "below", "rect": {"size": [30, 30]}}]})");
    window.UpdateLayout();
    // Four cells in three columns make two rows: 3 * 20 + 2 * 2 = 64 wide and 2 * 10 + 1 = 21
    // high. Padding adds 10 each way, and 1000 - 31 = 969.
    EXPECT_EQ(Place(window, {"panel"}), Rect(0, 969, 74, 31));
    EXPECT_EQ(Place(window, {"panel", "grid", "4"}), Rect(0, 0, 20, 10));
    EXPECT_EQ(Place(window, {"below"}), Rect(0, 939, 30, 30));

    SceneObject& grid = *Child(window, "panel").FindChild("grid");
    for (int i = 0; i < 3; ++i)
        grid.AddChild("more");
    window.UpdateLayout();
    // Seven cells need three rows, 3 * 10 + 2 = 32 high, or 42 with padding; what is below starts
    // at 1000 - 42 - 30 = 928.
    EXPECT_EQ(Place(window, {"panel"}).Height, 42);
    EXPECT_EQ(Place(window, {"below"}).Y, 928);
    grid.DestroyChildren();
    grid.Rectangle()->UpdateLayout();  // from the inside, with all that depends on it
    EXPECT_EQ(Place(window, {"panel"}), Rect(0, 990, 10, 10));
}

TEST_F(LayoutTest, ChildrenOfARectangleHaveOneToo) {
    SceneObject& object = Engine::Scenes().AddObject("made by code");
    SceneObject& below = object.AddChild("a").AddChild("b");
    // The group brings rectangles to the whole tree under it, even to b, which was there before
    // and is two levels down.
    object.Add<VerticalGroup>();
    ASSERT_TRUE(below.Rectangle());
    object.Rectangle()->UpdateLayout();
    SceneObject& stranger = Engine::Scenes().AddObject("stranger");
    stranger.SetParent(&below);
    EXPECT_TRUE(stranger.Rectangle());
}

}  // namespace
}  // namespace engine
