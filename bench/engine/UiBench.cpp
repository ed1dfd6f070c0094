/*
 * Measures the user interface: opening a window, laying it out after a change and without one,
 * finding what lies under a point, and scrolling long lists. A fixture gives each run its own
 * engine with a clock that moves only when told to. The windows and lists come from templates
 * written as text here. Layout is requested directly, so most loops need no frame.
 */
#include <benchmark/benchmark.h>

#include <string>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollList.h"

using namespace engine;

namespace {

class UiBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        auto stepped = std::make_unique<SteppedClock>();
        // Taken before the clock is moved into the engine, which owns it from then on.
        clock = stepped.get();
        running = std::make_unique<Engine>(
            EngineSettings{.ResourcesFolder = BUILD_FOLDER "/resources", .Window = false},
            std::move(stepped));
    }
    // The clock goes with the engine, so its pointer mustn't be used until the next SetUp.
    void TearDown(benchmark::State&) override { running.reset(); }

    void Step() {
        clock->Advance(Duration::Milliseconds(16));
        running->Step();
    }

    SteppedClock* clock = nullptr;
    std::unique_ptr<Engine> running;
};

// A window of 100 rows, each with a picture, two texts and a button with its own text: 600 nodes.
std::shared_ptr<const Template> MakeWindow() {
    std::string rows;
    for (int i = 0; i < 100; ++i) {
        // A comma stands before each row but the first, as JSON allows none at the end.
        rows += std::string(i ? "," : "") + R"({"name": "row", "HorizontalGroup": {"spacing": 10},
            "ContentFitter": {"width": true, "height": true}, "children": [
                {"rect": {"size": [80, 80]}, "Image": {}},
                {"name": "title", "Label": {"text": "Wooden planks"}, "ContentFitter": {"width": true, "height": true}},
                {"Label": {"text": "12 / 30"}, "ContentFitter": {"width": true, "height": true}},
                {"rect": {"size": [200, 80]}, "Image": {}, "Button": {}, "children": [
                    {"rect": {"anchor": "stretch"}, "Label": {"text": "Go"}}]}]})";
    }
    return Template::Read(
        R"({"Canvas": {}, "children": [{"name": "rows", "VerticalGroup": {"spacing": 5}, "children": [)" +
            rows + "]}]}",
        "bench");
}

BENCHMARK_DEFINE_F(UiBench, OpenWindow)(benchmark::State& state) {
    const auto window = MakeWindow();
    for (auto _ : state) {
        SceneObject& object = window->Instantiate();
        // Forces the layout now instead of leaving it to a frame, so that it's part of the
        // measured time.
        object.Rectangle()->UpdateLayout();
        object.Destroy();
        state.PauseTiming();
        // A frame after each destroyed window, kept out of the timing.
        Step();
        state.ResumeTiming();
    }
}
BENCHMARK_REGISTER_F(UiBench, OpenWindow)->Unit(benchmark::kMicrosecond);

BENCHMARK_DEFINE_F(UiBench, LayoutAfterOneText)(benchmark::State& state) {
    SceneObject& window = MakeWindow()->Instantiate();
    Label& title = *window.GetInChildren<Label>();
    int count = 0;
    for (auto _ : state) {
        // A new number each time, so the label's text really changes and its fitted size may too.
        title.SetText(std::to_string(++count));
        window.Rectangle()->UpdateLayout();
    }
}
BENCHMARK_REGISTER_F(UiBench, LayoutAfterOneText)->Unit(benchmark::kMicrosecond);

BENCHMARK_DEFINE_F(UiBench, LayoutOfACleanTree)(benchmark::State& state) {
    SceneObject& window = MakeWindow()->Instantiate();
    // Done once before the loop, so the measured calls find nothing that has changed.
    window.Rectangle()->UpdateLayout();
    for (auto _ : state)
        window.Rectangle()->UpdateLayout();
}
BENCHMARK_REGISTER_F(UiBench, LayoutOfACleanTree);

BENCHMARK_DEFINE_F(UiBench, Raycast)(benchmark::State& state) {
    // The nodes need their places before a point can be tested against them.
    MakeWindow()->Instantiate().Rectangle()->UpdateLayout();
    for (auto _ : state)
        benchmark::DoNotOptimize(Engine::Input().RaycastAll({640, 360}));
}
BENCHMARK_REGISTER_F(UiBench, Raycast)->Unit(benchmark::kMicrosecond);

// Makes up its rows from the index alone, so a million of them take no more memory than a hundred.
struct Rows : Tracked, ScrollListSource {
    int GetNumberOfCells(ScrollList&) override { return Count; }
    float GetCellViewSize(ScrollList&, int) override { return 150; }
    Component* GetCellView(ScrollList& list, int index, int) override {
        // The list hands out a cell for the given pattern, and the text is set on each call, as
        // the cell may have shown another row.
        Label* row = list.GetCell(Cell);
        row->SetText(std::to_string(index));
        return row;
    }
    int Count = 0;
    Ref<Label> Cell;
};

// The list is 1200 high and a row 150, so about eight rows fit at once. The cell is inactive
// because it's only a pattern for the others.
constexpr std::string_view List = R"({"Canvas": {}, "children": [
    {"name": "list", "rect": {"size": [800, 1200]}, "Mask": {}, "ScrollList": {},
     "children": [{"name": "cell", "active": false, "Label": {}}]}]})";

ScrollList& MakeList(Rows& rows, int count) {
    ScrollList& list = *Template::Read(List, "bench")->Instantiate().GetInChildren<ScrollList>();
    // The count and the cell are set before the source is handed over, as the list may ask for
    // them from then on.
    rows.Count = count;
    rows.Cell = list.Object().FindChild("cell")->Get<Label>();
    list.SetSource(&rows);
    return list;
}

// Both of these must take the same time for any number of rows.
BENCHMARK_DEFINE_F(UiBench, ReloadList)(benchmark::State& state) {
    Rows rows;
    ScrollList& list = MakeList(rows, int(state.range(0)));
    for (auto _ : state)
        list.Reload();
}
BENCHMARK_REGISTER_F(UiBench, ReloadList)
    ->Arg(100)
    ->Arg(10'000)
    ->Arg(1'000'000)
    ->Unit(benchmark::kMicrosecond);

BENCHMARK_DEFINE_F(UiBench, MoveList)(benchmark::State& state) {
    Rows rows;
    ScrollList& list = MakeList(rows, int(state.range(0)));
    double position = 0;
    for (auto _ : state) {
        // Moves by 20 up to 10,000 and then starts again, so a new row comes into view about every
        // seventh or eighth move. Even 100 rows are 15,000 long, so the position stays within the
        // shortest list.
        position = position < 10'000 ? position + 20 : 0;
        list.SetScrollPosition(position);
    }
}
BENCHMARK_REGISTER_F(UiBench, MoveList)->Arg(100)->Arg(10'000)->Arg(1'000'000)->Unit(benchmark::kMicrosecond);

}  // namespace
