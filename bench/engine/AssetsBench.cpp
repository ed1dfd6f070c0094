#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/render/PictureMemory.h"
#include "engine/render/Sprite.h"

namespace engine {
namespace {

class Content {
    Engine _engine{{.ResourcesFolder = BUILD_FOLDER "/resources",
                    .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                    .Window = false}};
};

// All pictures of the map for the first time, as when a location is entered: what the game waits for, and
// then until everything could be drawn.
void LoadMapPictures(benchmark::State& state) {
    const Content content;
    const bool untilDrawn = state.range(0) != 0;
    for (auto _ : state) {
        const auto sprites = Engine::Assets().ResourcesIn<Sprite>("World");
        if (untilDrawn) {
            for (const auto& sprite : sprites)
                sprite->Picture->Level(0).File->Decode();
        }
        state.PauseTiming();
        Engine::Assets().Forget([](std::string_view) { return true; });
        state.ResumeTiming();
    }
    state.SetLabel(untilDrawn ? "with pixels" : "placed");
}
BENCHMARK(LoadMapPictures)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void LoadAgain(benchmark::State& state) {
    const Content content;
    const auto icon = Engine::Assets().Resource<Sprite>("UIIcon/QV_UI_Icon_Soft.png");
    for (auto _ : state)
        benchmark::DoNotOptimize(Engine::Assets().Resource<Sprite>("UIIcon/QV_UI_Icon_Soft.png"));
}
BENCHMARK(LoadAgain);

}  // namespace
}  // namespace engine
