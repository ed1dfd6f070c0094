#include <benchmark/benchmark.h>

#include <cstdlib>

#include "bench/support/Frames.h"
#include "bench/support/LargeMap.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "windows/data/OrderWindowsData.h"

namespace game {
namespace {

// A player's game, drawn without a graphics card, at the pace of a phone's display. Whatever is seen for the
// first time in it has to be read first: the player feels the worst frame.
class Phone : public LargeMap {
public:
    Phone() : LargeMap(0, Drawn(), false) { StartAt(20); }

    // Each iteration is a frame: calls `act` with its number, and then steps the game.
    template <class Function>
    void Watch(benchmark::State& state, Function&& act) {
        Frames frames(state);
        int frame = 0;
        for (auto _ : state) {
            frames.Watch([&] {
                act(frame++);
                Step();
            });
        }
        state.counters["MB"] = double(Engine::Device().Heap().Allocated) / 1e6;
    }

private:
    static bool Drawn() {
        setenv("SDL_VIDEODRIVER", "dummy", 0);
        setenv("SDL_RENDER_DRIVER", "software", 0);
        return true;
    }
};

// Nobody touches the map.
void LookAtMap(benchmark::State& state) {
    Phone().Watch(state, [](int) {});
}
BENCHMARK(LookAtMap)->Iterations(300)->Unit(benchmark::kMillisecond)->UseManualTime();

// The camera goes over the whole map in rows, a screen's width a second.
void CrossMap(benchmark::State& state) {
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
    Vec3 place{map.X, map.Y, camera.Object().WorldPosition().Z};
    float step = view.Width / 60;
    phone.Watch(state, [&](int) {
        camera.Object().SetWorldPosition(place);
        place.X += step;
        if (place.X >= map.X && place.X <= map.Right()) return;
        step = -step;
        place.Y += view.Height;
        if (place.Y > map.Top()) place.Y = map.Y;
    });
}
BENCHMARK(CrossMap)->Iterations(220)->Unit(benchmark::kMillisecond)->UseManualTime();

// From the beginning of a journey until the player has looked at the new island for two seconds.
void VisitIsland(benchmark::State& state) {
    Phone phone;
    LocationManagementHandler& management = Context::Managers()->LocationManager->Management();
    phone.Watch(state, [&](int frame) {
        if (frame > 0) return;
        management.UnlockLocation(LocationType::Location_02);
        management.OpenLocation(LocationType::Location_02);
        Context::Managers()->GameStateManager->Reload();
    });
    if (Context::Managers()->LocationManager->Loader().LoadedLocation() != LocationType::Location_02)
        state.SkipWithError("the journey has not ended");
}
BENCHMARK(VisitIsland)->Iterations(300)->Unit(benchmark::kMillisecond)->UseManualTime();

void OpenLargeWindow(benchmark::State& state, WindowType type) {
    Phone phone;
    WindowsManager& windows = *Context::Managers()->WindowsManager;
    std::shared_ptr<WindowData> data;
    if (type == WindowType::UI_Window_OrderBoard)
        data = std::make_shared<WindowOrderBoardData>(
            Context::Managers()->LocationManager->DataHandler().TryGet("Building_OrderBoard"));
    phone.Watch(state, [&](int frame) {
        if (frame == 0) windows.Open(type, data);
    });
    if (windows.CurrentType() != type) state.SkipWithError("the window has not come up");
}
constexpr auto InFrames = [](auto* window) {
    window->Iterations(100)->Unit(benchmark::kMillisecond)->UseManualTime();
};
BENCHMARK_CAPTURE(OpenLargeWindow, Market, WindowType::UI_Window_Market)->Apply(InFrames);
BENCHMARK_CAPTURE(OpenLargeWindow, Bank, WindowType::UI_Window_Bank)->Apply(InFrames);
BENCHMARK_CAPTURE(OpenLargeWindow, Orders, WindowType::UI_Window_OrderBoard)->Apply(InFrames);
BENCHMARK_CAPTURE(OpenLargeWindow, MainMap, WindowType::UI_Window_MainMap)->Apply(InFrames);
BENCHMARK_CAPTURE(OpenLargeWindow, QuestCards, WindowType::UI_Window_QuestCards)->Apply(InFrames);

}  // namespace
}  // namespace game
