#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>

#include "bench/support/Frames.h"
#include "bench/support/LargeMap.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "windows/data/OrderWindowsData.h"

namespace game {
namespace {

// A player's game, drawn without a graphics card, at the pace of a phone's display. Whatever is seen for the
// first time in it has to be read first: the player feels the "worst" frame.
class Phone : public LargeMap {
public:
    Phone() : LargeMap(0, Drawn(), false) {
        Engine::Renderer().SetTargetFrameRate(0);
        StartAt(20);
    }

    void Watch(Frames& frames, int count) {
        for (int i = 0; i < count; ++i) {
            frames.Watch([&] { Step(); });
            frames.Rest();
        }
    }

private:
    static bool Drawn() {
        setenv("SDL_VIDEODRIVER", "dummy", 0);
        setenv("SDL_RENDER_DRIVER", "software", 0);
        return true;
    }
};

void ReportHeap(benchmark::State& state) {
    state.counters["MB"] = double(Engine::Device().Heap().Allocated) / 1e6;
}

// The camera goes over the whole map in rows, a screen's width a second.
void CrossMap(benchmark::State& state) {
    Frames frames;
    for (auto _ : state) {
        Phone phone;
        Camera& camera = *Camera::Main();
        // Only the part where something stands: the sea around goes on for ever.
        Rect map;
        for (const MapObjectBase* object :
             Context::Managers()->LocationManager->DataHandler().World().GetAllInChildren<MapObjectBase>()) {
            const Vec2 place = object->Object().WorldPosition().XY();
            const Rect spot{place.X, place.Y, 1, 1};
            map = map.Width > 0 ? map.Union(spot) : spot;
        }
        const Rect view = camera.View();
        const float height = camera.Object().WorldPosition().Z;
        bool isForward = true;
        for (float y = map.Y; y < map.Top(); y += view.Height) {
            for (float way = 0; way < map.Width; way += view.Width / 60) {
                camera.Object().SetWorldPosition({isForward ? map.X + way : map.Right() - way, y, height});
                phone.Watch(frames, 1);
            }
            isForward = !isForward;
        }
        ReportHeap(state);
    }
    frames.Report(state);
}
BENCHMARK(CrossMap)->Iterations(1)->Unit(benchmark::kSecond);

// From the beginning of a journey until the player has looked at the new island for two seconds.
void VisitIsland(benchmark::State& state) {
    Frames frames;
    for (auto _ : state) {
        Phone phone;
        LocationManagementHandler& management = Context::Managers()->LocationManager->Management();
        management.UnlockLocation(LocationType::Location_02);
        management.OpenLocation(LocationType::Location_02);
        Context::Managers()->GameStateManager->Reload();
        phone.Watch(frames, 300);
        if (Context::Managers()->LocationManager->Loader().LoadedLocation() != LocationType::Location_02)
            state.SkipWithError("the journey has not ended");
        ReportHeap(state);
    }
    frames.Report(state);
}
BENCHMARK(VisitIsland)->Iterations(5)->Unit(benchmark::kSecond);

// The frames in which a large window comes up: the player feels the "worst".
void OpenLargeWindow(benchmark::State& state, WindowType type) {
    Frames frames;
    for (auto _ : state) {
        Phone phone;
        WindowsManager& windows = *Context::Managers()->WindowsManager;
        std::shared_ptr<WindowData> data;
        if (type == WindowType::UI_Window_OrderBoard)
            data = std::make_shared<WindowOrderBoardData>(
                Context::Managers()->LocationManager->DataHandler().TryGet("Building_OrderBoard"));
        windows.Open(type, data);
        phone.Watch(frames, 100);
        if (windows.CurrentType() != type) state.SkipWithError("it has not come up");
    }
    frames.Report(state);
}
BENCHMARK_CAPTURE(OpenLargeWindow, Market, WindowType::UI_Window_Market)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, Bank, WindowType::UI_Window_Bank)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, Orders, WindowType::UI_Window_OrderBoard)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, MainMap, WindowType::UI_Window_MainMap)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, QuestCards, WindowType::UI_Window_QuestCards)->Iterations(5);

}  // namespace
}  // namespace game
