/*
 * Fills a scrolling list with numbered rows and checks which rows are in sight, where they lie and
 * how often the source is asked for them. The list asks its source for the count, the sizes and
 * the views; the sources here lend copies of two hidden rows or views from a pool. Tests scroll,
 * jump, reload, swipe or change the count, then read the rows back from the scene. Further cases
 * are a list without height, a horizontal one and a source that destroys the window during
 * filling.
 */
#include "engine/ui/ScrollList.h"

#include "engine/scene/Binder.h"
#include "engine/ui/Canvas.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

// A row, as a window would write it: listens while it is shown, and is filled by its owner.
class Row : public Component {
public:
    // A row that is shown again without being filled would give itself away as -1.
    void OnDisable() override { Value = -1; }
    int Value = -1;
};

class BigRow : public Row {};

// Rows with the numbers from 0; every tenth is a big one.
struct Numbers : Tracked, ScrollListSource {
    int GetNumberOfCells(ScrollList&) override { return Count; }
    // Two sizes keep the list from working out positions by a simple multiplication.
    float GetCellViewSize(ScrollList&, int index) override { return index % 10 == 0 ? 200.f : 100.f; }
    Component* GetCellView(ScrollList& list, int index, int) override {
        // Catches a list that asks for a row past the current count, also after a test has lowered
        // Count.
        EXPECT_LT(index, Count);
        ++Filled;
        Row* row = index % 10 == 0 ? static_cast<Row*>(list.GetCell(Big)) : list.GetCell(Small);
        // GetCell may give no view, and the null is then passed on to the list.
        if (row) row->Value = index;
        return row;
    }

    int Count = 10000;
    int Filled = 0;
    Ref<Row> Small;
    Ref<BigRow> Big;
};

class ScrollListTest : public UiTest {
protected:
    void SetUp() override {
        ComponentTypes::Add<Row>("Row");
        ComponentTypes::Add<BigRow>("BigRow");
        window = &Make(R"({"Canvas": {}, "children": [
            {"name": "list", "rect": {"size": [400, 1000]}, "Mask": {},
             "ScrollList": {"direction": "vertical", "spacing": 10, "padding": [5, 20, 5, 30]},
             "children": [{"name": "row", "active": false, "Row": {}}, {"name": "big", "active": false, "BigRow": {}}]}]})");
        SceneObject& object = *window->FindChild("list");
        list = object.Get<ScrollList>();
        numbers.Small = object.FindChild("row")->Get<Row>();
        numbers.Big = object.FindChild("big")->Get<BigRow>();
    }

    // The numbers in sight from the top, read from where the rows really are.
    std::string Shown() {
        std::vector<Row*> rows = list->Object().GetAllInChildren<Row>(true);
        // Views kept for later use are switched off themselves. Asking for the row's own state
        // lets this work while the window around it is hidden too.
        std::erase_if(rows, [](const Row* row) { return !row->Object().IsActiveSelf(); });
        const auto top = [](const Row* row) {
            return row->Object().LocalPosition().Y + row->Object().Rectangle()->Area().Top();
        };
        std::ranges::sort(rows, std::greater(), top);
        std::string text;
        for (const Row* row : rows)
            text += std::to_string(row->Value) + " ";
        return text;
    }
    // How far the row's upper edge is below the list's.
    float TopOf(int index) {
        const SceneObject& row = list->CellAt(index)->Object();
        // The list's origin is its middle, so for a height of 1000 the upper edge is at 500. Use
        // it only for that height and for a row that has a view at the moment.
        return 500 - (row.LocalPosition().Y + row.Rectangle()->Area().Top());
    }

    Ref<SceneObject> window;
    Ref<ScrollList> list;
    Numbers numbers;
};

TEST_F(ScrollListTest, ShowsWhatIsInSightAndUsesViewsAgain) {
    list->SetSource(&numbers);
    Step();
    // Row 0 takes 30 to 230, row 1 starts at 240 after the spacing, and the others follow every
    // 110. Row 7 ends at exactly 1000 and row 8 would start at 1010, out of sight.
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 ");
    EXPECT_EQ(TopOf(0), 30);
    EXPECT_EQ(TopOf(1), 240);
    const SceneObject& row = list->CellAt(1)->Object();
    EXPECT_EQ(row.Rectangle()->Size(), (Vec2{390, 100}));

    const size_t views = list->Object().Children().size();
    for (double position = 0; position < 50'000; position += 90)
        list->SetScrollPosition(position);
    for (double position = 50'000; position > 40'000; position -= 90)
        list->SetScrollPosition(position);
    // Steps of 90 are shorter than the smallest row, so rows come and go one after another.
    // Thousands of units later, there may be only a few more views than at the start.
    EXPECT_LE(list->Object().Children().size(), views + 4);

    list->JumpToDataIndex(5000);
    // Row 5000 is put 30 below the edge, which leaves the last 20 units of row 4999 in sight above
    // it.
    EXPECT_EQ(Shown(), "4999 5000 5001 5002 5003 5004 5005 5006 5007 ");
    EXPECT_EQ(TopOf(5000), 30);  // also far down to the unit
    list->JumpToDataIndex(9999);
    EXPECT_EQ(list->NormalizedPosition(), 1);
    EXPECT_EQ(TopOf(9999), 1000 - 20 - 100);
}

TEST_F(ScrollListTest, IsFilledBeforeItsWindowShows) {
    window->SetActive(false);
    list->SetSource(&numbers);
    list->Reload();
    EXPECT_EQ(static_cast<Row*>(list->CellAt(0))->Value, 0);
    numbers.Filled = 0;
    window->SetActive(true);
    Step(2);
    // Showing the window must not fill the rows a second time.
    EXPECT_EQ(numbers.Filled, 0);
    EXPECT_EQ(Shown(), "0 1 2 3 4 5 6 7 ");
}

TEST_F(ScrollListTest, WaitsForASizeAndThenLoadsOnce) {
    list->Object().Rectangle()->SetSize({400, 0});
    list->SetSource(&numbers);
    list->Reload();
    list->ReloadKeepingPosition();
    list->JumpToDataIndex(100);
    // Without height nothing can be in sight, so the three requests ask for no view. The jump is
    // remembered and carried out when there is a size.
    EXPECT_EQ(numbers.Filled, 0);
    list->Object().Rectangle()->SetSize({400, 500});
    Step();
    EXPECT_EQ(static_cast<Row*>(list->CellAt(100))->Value, 100);
    EXPECT_LE(numbers.Filled, 10);
}

TEST_F(ScrollListTest, ReloadsInPlaceOrAtAnotherPosition) {
    numbers.Count = 100;
    list->SetSource(&numbers);
    list->JumpToDataIndex(50);
    const Component* row = list->CellAt(52);
    list->ReloadKeepingPosition();
    EXPECT_EQ(list->CellAt(52), row);  // a press on it goes on
    EXPECT_EQ(TopOf(50), 30);
    list->Reload(1);
    EXPECT_TRUE(list->CellAt(99));
    numbers.Count = 20;
    list->ReloadKeepingPosition();
    // The old position lies past the end of 20 rows, so the list moves back until the last row
    // rests on the lower padding.
    EXPECT_EQ(TopOf(19), 1000 - 20 - 100);
    numbers.Count = 0;
    list->Reload();
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(list->LastDataIndex(), -1);
}

TEST_F(ScrollListTest, StopsAtTheEndWhenThereAreFewerRows) {
    numbers.Count = 100;
    list->SetSource(&numbers);
    Step();
    list->SetScrollPosition(1000);
    // Lowered without a reload. Twelve rows take 1400 units, their spacing 110 and the padding 50,
    // together 1560, so a list 1000 tall can scroll only to 560 and both positions lie beyond the
    // end.
    numbers.Count = 12;
    list->SetScrollPosition(1500);
    Step();
    EXPECT_EQ(list->LastDataIndex(), 11);
    EXPECT_TRUE(Shown().ends_with(" 10 11 ")) << Shown();
}

// Snaps to a row when a swipe ends, as the quest cards do.
struct Snapping : Numbers {
    void OnEndDrag(PointerEvent&) {
        List->JumpToDataIndex(3, 0.2f, Ease::InOutSine, [this] { Arrived = true; });
    }
    Ref<ScrollList> List;
    bool Arrived = false;
};

TEST_F(ScrollListTest, ASwipeEndsWhereTheWindowSays) {
    Snapping source;
    source.Small = numbers.Small;
    source.Big = numbers.Big;
    source.List = list;
    list->SetSource(&source);
    list->END_DRAG.Add(on<&Snapping::OnEndDrag>(&source));
    Drag(At(list->Object()), At(list->Object(), {0, 0.3f}), 3);
    // The jump begins while the end of the drag is being told, so it is running as soon as the
    // finger has lifted. Afterwards no swing of the swipe may be left to carry row 3 away from its
    // place.
    EXPECT_TRUE(list->IsTweening());
    Step(20);
    EXPECT_TRUE(source.Arrived);
    EXPECT_FALSE(list->IsMoving());
    EXPECT_EQ(TopOf(3), 30);
}

// One card at a time in the middle, as in the window of the quests.
TEST_F(ScrollListTest, CardsLieSideBySide) {
    SceneObject& object = *window->FindChild("list");
    object.Rectangle()->SetSize({1000, 300});
    object.SetActive(false);
    SceneObject& cards = Make(R"({"Canvas": {}, "children": [
        {"name": "cards", "rect": {"size": [1000, 300]}, "ScrollList": {"direction": "horizontal", "spacing": 10},
         "children": [{"name": "card", "active": false, "Row": {}}, {"name": "big", "active": false, "BigRow": {}}]}]})");
    list = cards.FindChild("cards")->Get<ScrollList>();
    numbers.Small = list->Object().FindChild("card")->Get<Row>();
    numbers.Big = list->Object().FindChild("big")->Get<BigRow>();
    numbers.Count = 30;
    // 450 on both sides plus half a card of 100 make 500, the middle of the list, so the first and
    // last positions can centre a small card.
    list->SetPadding({450, 0, 450, 0});
    list->SetSource(&numbers);
    const auto centerOf = [&](int index) {
        const SceneObject& card = list->CellAt(index)->Object();
        return card.LocalPosition().X + card.Rectangle()->Area().Center().X;
    };
    list->JumpToDataIndex(29);
    EXPECT_EQ(centerOf(29), 0);
    EXPECT_EQ(list->NormalizedPosition(), 1);
    // Puts the middle of the card on the middle of the list. Card 20 is 200 wide and would not be
    // centred by the padding alone.
    list->JumpToDataIndex(20, {.OfList = 0.5f, .OfCell = 0.5f, .WithSpacing = false});
    EXPECT_EQ(centerOf(20), 0);  // twice as wide
    EXPECT_EQ(list->CellAt(20)->Object().Rectangle()->Size(), (Vec2{200, 300}));
    Drag(At(list->Object()), At(list->Object(), {-0.2f, 0}), 3);
    // At rest card 21 is at 100 + 10 + 50 = 160, half the big card, the spacing and half its own
    // width. The swipe to the left has to take it more than 60 further.
    EXPECT_LT(centerOf(21), 100);  // from 160
}

// Gives views from a pool of its own, and wants them back.
struct Pooled : Tracked, ScrollListSource {
    explicit Pooled(SceneObject& parent) : Parent(parent) {}
    int GetNumberOfCells(ScrollList&) override { return 50; }
    float GetCellViewSize(ScrollList&, int) override { return 300; }
    Component* GetCellView(ScrollList&, int, int) override {
        // A view is made only when none is idle, so Out plus the idle ones is the number of views
        // ever made.
        if (Idle.empty()) Idle.push_back(&Parent.AddChild("pooled").Add<Row>());
        Row* row = Idle.back();
        Idle.pop_back();
        ++Out;
        return row;
    }
    void ReleaseCellView(ScrollList&, Component& view) override {
        view.Object().SetActive(false);
        Idle.push_back(static_cast<Row*>(&view));
        --Out;
    }
    SceneObject& Parent;
    std::vector<Row*> Idle;
    int Out = 0;
};

TEST_F(ScrollListTest, HandsBackViewsToTheirPool) {
    Pooled pool(*window);
    list->SetSource(&pool);
    for (int i = 0; i < 50; ++i)
        list->JumpToDataIndex(i);
    // Views of 300 with a spacing of 10 start at 30, 340, 650 and 960, and the end of the row
    // before shows above them: five in sight. At most one more may have been made while rows
    // changed places.
    EXPECT_LE(pool.Out, 5);
    EXPECT_LE(pool.Out + int(pool.Idle.size()), 6);
    list->Clear();
    EXPECT_EQ(pool.Out, 0);
}

// Takes the whole window away while a row is being filled.
struct Destroying : Numbers {
    Component* GetCellView(ScrollList& list, int index, int cell) override {
        // The list is destroyed in the middle of its own loading, after rows 0 and 1, and is still
        // used by the call below. It has to last until this returns and then stop.
        if (index == 2) Window->Destroy();
        return Numbers::GetCellView(list, index, cell);
    }
    Ref<SceneObject> Window;
};

TEST_F(ScrollListTest, SurvivesASourceThatDestroysIt) {
    Destroying source;
    source.Small = numbers.Small;
    source.Window = window;
    source.Big = numbers.Big;
    list->SetSource(&source);
    Step(2);
    EXPECT_FALSE(list);
}

}  // namespace
}  // namespace engine
