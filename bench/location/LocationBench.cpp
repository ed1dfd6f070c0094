#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <memory>

#include "bench/support/Frames.h"
#include "core/clock/DateHelper.h"
#include "core/data/LocalDataManager.h"
#include "core/managers/ApplicationBehaviour.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "core/records/Json.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/PathGrid.h"
#include "location/player/LocationSaveManager.h"
#include "mapobjects/farm/MapObjectField.h"
#include "mapobjects/farm/MapObjectPlant.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "server/Configuration.h"
#include "tests/support/ShippedSettings.h"
#include "ui/WindowsManager.h"
#include "windows/data/OrderWindowsData.h"

namespace game {
namespace {

// The home location with many objects of the player's more.
class LargeMap : public Tracked {
public:
    explicit LargeMap(int objects = 2000, bool isDrawn = false, bool isStepped = true)
        : _clock(isStepped ? new SteppedClock : nullptr),
          _engine({.DataFolder = Folder,
                   .ResourcesFolder = BUILD_FOLDER "/resources",
                   .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                   .Width = 1280,
                   .Height = 720,
                   .Window = isDrawn},
                  std::unique_ptr<engine::Clock>(_clock)) {
        TakeShippedSettings("saves");
        TakeShippedSettings("marketing");
        Template::Read(R"({"name": "Boot", "ApplicationBehaviour": {"_uiLayers": "UIRoot"},
                           "children": [{"name": "UIRoot", "base": "Scenes/UIRoot"}]})",
                       "boot")
            ->Instantiate();
        while (!Context::Managers())
            Step();
        Context::Managers()->DesignModelManager->Parse(
            *ReadJson<Link<DesignModel>>(server::FillDates(ReadFile(BUILD_FOLDER "/design.json").value(),
                                                           Engine::Clock().SteadyUtc())),
            "demo");
        LocationDataSave& save =
            *Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01);
        constexpr const char* types[] = {"Debris_Stone_S_1", "Decor_2", "Debris_Kelp_S_1", "Decor_101"};
        for (int i = 0; i < objects; ++i) {
            const Vector3Model place{float(i % 40), float(i / 40 % 40), 0};
            save.MapObjects.Set(Guid::New(),
                                {.Type = types[i % 4], .Position = place, .IsPlayerMapObject = true});
        }
        Context::Managers()->LocationSaveManager->SaveLocation(LocationType::Location_01,
                                                               LocationDataSave(save));
        Step();
    }
    ~LargeMap() {
        Context::Dispose();
        std::filesystem::remove_all(Folder);
    }

    // Lets crops grow on 300 fields and 100 workshops work, for longer than anybody measures.
    void AddWork() {
        LocationDataSave& save =
            *Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01);
        const auto add = [&](const Guid& id, const char* type, int state, bool isContent, const auto& data) {
            save.MapObjects.Set(id,
                                {.Type = type,
                                 .StateId = state,
                                 .Position = {3, 3, 0},
                                 .IsPlayerMapObject = true,
                                 .Data = SavedState::value_type{{"Data", LocalDataManager::Serialize(data)}},
                                 .IsContent = isContent});
        };
        const DateTime later = DateHelper::TimeUtcNow() + Duration::Days(1);
        for (int i = 0; i < 300; ++i) {
            const Guid crop = Guid::New();
            add(crop, "Plant_1", 0, true, MapObjectPlantData{later});
            add(Guid::New(), "Field_1", 0, false, MapObjectFieldData{crop});
        }
        MapObjectBuildingCraftData craft;
        craft.ResourcesOnCraft = {GameValue::Resource_3001};
        craft.StartTime = later;
        for (int i = 0; i < 100; ++i)
            add(Guid::New(), "Building_Craft_1", 2, false, craft);
    }

    // Plays on at a level, once the windows that greet the player are closed.
    void StartAt(int level) {
        Context::Managers()->NetManager->Time().Parse(Engine::Clock().SteadyUtc());  // as after a login
        Context::Managers()->UserManager->SetLastCollectedLevelReward(level);
        AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
        values.Add(GameValue::Level, level - values.Get(GameValue::Level), true);
        Load([] { Context::Managers()->GameStateManager->SetCurrent(GameState::Startup); });
        Context::Managers()->GameStateManager->SetCurrent(GameState::Renovation);
        WindowsManager& windows = *Context::Managers()->WindowsManager;
        for (int quiet = 0; quiet < 300; ++quiet) {
            Step();
            if (windows.CurrentType() == WindowType::None) continue;
            windows.Close(windows.CurrentType());
            quiet = 0;
        }
    }

    template <class Function>
    void Load(Function function) {
        _isLoaded = false;
        Context::Managers()->LocationManager->Loader().Instantiated().Add(on<&LargeMap::OnLoaded>(this));
        function();
        while (!_isLoaded)
            Step();
    }
    void Step() {
        if (_clock) _clock->Advance(Duration::Milliseconds(16));
        _engine.Step();
    }

private:
    void OnLoaded() { _isLoaded = true; }

    const std::string Folder = std::filesystem::temp_directory_path() / "tidewick-bench";
    SteppedClock* _clock;  // or none, and time passes by itself
    engine::Engine _engine;
    bool _isLoaded = false;
};

// From the templates on, until all of it stands there.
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
    for (auto _ : state) {
        object->SaveProgress();
        map.Step();
    }
}
BENCHMARK(LocationChange)->Arg(100)->Arg(10'000)->Unit(benchmark::kMillisecond);

// A frame of it without drawing; with 1 there are 400 things more that grow or are made. The worst
// frames are those in which a second begins.
void LocationAtWork(benchmark::State& state) {
    LargeMap map;
    if (state.range()) map.AddWork();
    map.Load([] { Context::Managers()->GameStateManager->SetCurrent(GameState::Startup); });
    for (int i = 0; i < 200; ++i)
        map.Step();
    Frames frames;
    for (auto _ : state)
        frames.Watch([&] { map.Step(); });
    frames.Report(state);
}
BENCHMARK(LocationAtWork)->Arg(0)->Arg(1)->Iterations(1000)->Unit(benchmark::kMillisecond);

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
    int frame = 0;
    Frames frames;
    for (auto _ : state) {
        const float time = float(++frame) * 0.016f;
        const float zoom = state.range() ? float(state.range()) / 100 : std::exp2(std::sin(time * 2));
        camera.SetOrthographicSize(size / zoom);
        camera.Object().SetWorldPosition(start + Vec3{2 * std::sin(time), std::cos(time), 0});
        frames.Watch([&] { map.Step(); });
    }
    frames.Report(state);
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
// has got far. With 1 it is drawn, too.
void GameAtRest(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    setenv("SDL_RENDER_DRIVER", "software", 0);
    LargeMap map(0, state.range());
    map.StartAt(20);
    const double before = double(Engine::Device().Heap().Allocated);
    Frames frames;
    for (auto _ : state)
        frames.Watch([&] { map.Step(); });
    state.counters["MB"] = (double(Engine::Device().Heap().Allocated) - before) / 1e6;
    frames.Report(state);
}
BENCHMARK(GameAtRest)->Arg(0)->Iterations(75'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(GameAtRest)->Arg(1)->Iterations(2000)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

// The frames in which a large window comes up: the player feels the "worst".
void OpenLargeWindow(benchmark::State& state, WindowType type) {
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    setenv("SDL_RENDER_DRIVER", "software", 0);
    Frames frames;
    for (auto _ : state) {
        LargeMap map(0, true, false);
        Engine::Renderer().SetTargetFrameRate(0);
        map.StartAt(20);
        WindowsManager& windows = *Context::Managers()->WindowsManager;
        std::shared_ptr<WindowData> data;
        if (type == WindowType::UI_Window_OrderBoard)
            data = std::make_shared<WindowOrderBoardData>(
                Context::Managers()->LocationManager->DataHandler().TryGet("Building_OrderBoard"));
        windows.Open(type, data);
        for (int i = 0; i < 100; ++i)
            frames.Watch([&] { map.Step(); });
        if (windows.CurrentType() != type) state.SkipWithError("it has not come up");
    }
    frames.Report(state);
}
BENCHMARK_CAPTURE(OpenLargeWindow, Market, WindowType::UI_Window_Market)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, Bank, WindowType::UI_Window_Bank)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, Orders, WindowType::UI_Window_OrderBoard)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, MainMap, WindowType::UI_Window_MainMap)->Iterations(5);
BENCHMARK_CAPTURE(OpenLargeWindow, QuestCards, WindowType::UI_Window_QuestCards)->Iterations(5);

// From one side of a location to the other.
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
