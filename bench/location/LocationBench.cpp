#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>
#include <memory>

#include "bench/support/Frames.h"
#include "bench/support/LargeMap.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/PathGrid.h"

namespace game {
namespace {

// Loads a location, from its templates until all of it stands there.
void LocationLoad(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        auto map = std::make_unique<LargeMap>();
        state.ResumeTiming();
        map->Load([] { Context::Managers()->GameStateManager->SetCurrent(GameState::Startup); });
        state.PauseTiming();
        map.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(LocationLoad)->Unit(benchmark::kMillisecond);

// A frame with a change of one object, until that is handed to the disk. The argument is how many there are.
void LocationChange(benchmark::State& state) {
    LargeMap map(int(state.range()));
    map.Load([] { Context::Managers()->GameStateManager->SetCurrent(GameState::Startup); });
    MapObjectBase* object = Context::Managers()->LocationManager->DataHandler().TryGet("Decor_101");
    LocationDataSave& save = *Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01);
    int changes = 0;
    Frames frames(state);
    for (auto _ : state) {
        frames.Watch([&] {
            object->SaveProgress();
            save.MapObjects[object->Id()].StateId = ++changes;  // what is as it was is not written
            map.Step();
        });
    }
}
BENCHMARK(LocationChange)->Arg(100)->Arg(10'000)->Unit(benchmark::kMillisecond)->UseManualTime();

// A frame of the large map without drawing. The argument 1 adds 400 things that grow or are made. The worst
// frames are those in which a second begins.
void LocationAtWork(benchmark::State& state) {
    LargeMap map;
    if (state.range()) map.AddWork();
    map.Load([] { Context::Managers()->GameStateManager->SetCurrent(GameState::Startup); });
    for (int i = 0; i < 200; ++i)
        map.Step();
    Frames frames(state);
    for (auto _ : state)
        frames.Watch([&] { map.Step(); });
}
BENCHMARK(LocationAtWork)->Arg(0)->Arg(1)->Iterations(1000)->Unit(benchmark::kMicrosecond)->UseManualTime();

// A frame of that map as the player sees it, drawn without a graphics card. The argument is the zoom in
// percent of the usual one; with 0 it changes all the time.
void LocationDraw(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    setenv("SDL_RENDER_DRIVER", "software", 0);
    LargeMap map(2000, true);
    map.Load([] { Context::Managers()->GameStateManager->SetCurrent(GameState::Startup); });
    Context::Managers()->GameStateManager->SetCurrent(GameState::Renovation);
    for (int i = 0; i < 200; ++i)
        map.Step();
    Camera& camera = *Camera::Main();
    const Vec3 start = camera.Object().WorldPosition();
    const float size = camera.OrthographicSize();
    const auto draw = [&](float time) {
        const float zoom = state.range() ? float(state.range()) / 100 : std::exp2(std::sin(time * 2));
        camera.SetOrthographicSize(size / zoom);
        camera.Object().SetWorldPosition(start + Vec3{2 * std::sin(time), std::cos(time), 0});
        map.Step();
    };
    // The pictures are read first.
    for (float time = 0; time < 6.4f; time += 0.16f)
        draw(time);
    float time = 0;
    for (auto _ : state)
        draw(time += 0.016f);
}
BENCHMARK(LocationDraw)
    ->Arg(0)
    ->Arg(50)
    ->Arg(73)
    ->Arg(100)
    ->Arg(200)
    ->Iterations(400)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

// A frame of a game that lies on the table, with the HUD, orders, visitors, pets and events of a player who
// has got far. Nothing is drawn.
void GameAtRest(benchmark::State& state) {
    LargeMap map(0);
    map.StartAt(20);
    const double before = double(Engine::Device().Heap().Allocated);
    Frames frames(state);
    for (auto _ : state)
        frames.Watch([&] { map.Step(); });
    state.counters["MB"] = (double(Engine::Device().Heap().Allocated) - before) / 1e6;
}
BENCHMARK(GameAtRest)->Iterations(75'000)->Unit(benchmark::kMicrosecond)->UseManualTime();

// The way over 12 x 12 tiles of an empty map. The argument is how long the sides of the map are.
void PathSearch(benchmark::State& state) {
    const int size = int(state.range());
    PathGrid grid(size, size);
    for (int x = 0; x < size; ++x) {
        for (int y = 0; y < size; ++y)
            grid.At({x, y}) = {x, y, Node::Free, x, y};
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(grid.Find({size / 2, size / 2}, {size / 2 + 12, size / 2 + 12}, true));
}
BENCHMARK(PathSearch)->Arg(40)->Arg(400)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
