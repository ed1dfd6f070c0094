/*
 * Measures tweens in two ways: the cost of a frame while many are running, and the cost of
 * starting them and killing each one by its target.
 */
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/tween/Tweens.h"

namespace engine {
namespace {

// A frame in which that many objects are on their way.
void FrameOfTweens(benchmark::State& state) {
    // The engine takes ownership, and this pointer stays usable for as long as the engine lives.
    auto* clock = new SteppedClock;
    Engine engine({.Window = false}, std::unique_ptr<Clock>(clock));
    for (int i = 0; i < state.range(0); ++i) {
        SceneObject& object = Engine::Scenes().AddObject("object");
        // Repeated back and forth, so the number of running tweens stays the same however many
        // frames are measured.
        Engine::Tweens().MoveLocal(&object, {100, 100}, 1).Repeat(-1, Loop::Yoyo);
    }
    for (auto _ : state) {
        clock->Advance(Duration::Milliseconds(16));
        engine.Step();
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(FrameOfTweens)->Arg(1000)->Arg(10'000)->Unit(benchmark::kMicrosecond);

void StartAndKillByTarget(benchmark::State& state) {
    Engine engine({.Window = false});
    for (auto _ : state) {
        std::vector<Ref<SceneObject>> objects;
        for (int i = 0; i < 1000; ++i) {
            objects.emplace_back(&Engine::Scenes().AddObject("object"));
            Engine::Tweens().MoveLocal(objects.back(), {100, 100}, 1);
        }
        // Each tween is killed while its target still exists, before any frame has moved it.
        for (const Ref<SceneObject>& object : objects) {
            Engine::Tweens().Kill(object);
            object->Destroy();
        }
        engine.Step();
    }
}
BENCHMARK(StartAndKillByTarget)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
