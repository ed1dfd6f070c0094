/*
 * Measures two costs of the core without game content: creating and disposing the context with its
 * managers, and adding, calling and removing many listeners of one event.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <span>

#include "core/events/OneListener.h"
#include "core/managers/ApplicationBehaviour.h"
#include "core/managers/Context.h"
#include "engine/Engine.h"
#include "engine/scene/Template.h"

namespace game {
namespace {

// The managers without content: built, initialised, and ended again.
void Boot(benchmark::State& state) {
    engine::Engine engine({.ResourcesFolder = BUILD_FOLDER "/resources", .Window = false});
    // Instantiated once and used for every context, so reading the template isn't measured.
    SceneObject& object = Template::Read(R"({
        "name": "Boot",
        "ApplicationBehaviour": {"_uiLayers": "UIRoot"},
        "children": [{"name": "UIRoot", "base": "Scenes/UIRoot"}]
    })",
                                         "boot")
                              ->Instantiate();
    for (auto _ : state) {
        Context::CreateContext(object);
        Context::Dispose();
    }
}
BENCHMARK(Boot)->Unit(benchmark::kMillisecond);

// Does nothing when called, so the time is that of the event's own bookkeeping.
struct Ear : Tracked {
    void Hear() {}
};

// As when a location with many objects loads and goes.
void Listeners(benchmark::State& state) {
    const auto ears = std::make_unique<Ear[]>(size_t(state.range()));
    const std::span<Ear> all(ears.get(), size_t(state.range()));
    for (auto _ : state) {
        OneListener<> event;
        for (const Ear& ear : all)
            event.Add(on<&Ear::Hear>(&ear));
        event.Invoke();
        // Listeners leave in the order they came. Each is named by a newly built delegate, so
        // removal depends on equal delegates comparing as equal.
        for (const Ear& ear : all)
            event.Remove(on<&Ear::Hear>(&ear));
    }
}
BENCHMARK(Listeners)->Arg(10'000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
