#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Scenes.h"
#include "engine/world/IsoWorld.h"

namespace engine {
namespace {

// A location in which nothing is drawn: what its frames cost apart from that. The arguments are how many
// objects stand there and how many walk about.
void LocationFrame(benchmark::State& state) {
    auto* clock = new SteppedClock;
    Engine engine({.Window = false}, std::unique_ptr<Clock>(clock));
    Camera& camera = Engine::Scenes().AddObject("camera").Add<Camera>();
    IsoWorld& world = Engine::Scenes().AddObject("world").Add<IsoWorld>();
    const auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>(160, 160));
    const auto add = [&](Vec3 position, Vec3 size) -> IsoObject& {
        SceneObject& object = world.Object().AddChild("object");
        IsoObject& iso = object.Add<IsoObject>();
        iso.SetPosition(position);
        iso.SetSize(size);
        object.AddChild("skin").Add<SpriteView>().SetSprite(sprite);
        return iso;
    };

    const int side = int(std::sqrt(double(state.range(0)))) * 2;
    for (int i = 0; i < state.range(0); ++i)
        add({float(i % (side / 2) * 2), float(i / (side / 2) * 2)}, {1, 1, 1});
    std::vector<IsoObject*> walkers;
    for (int i = 0; i < state.range(1); ++i)
        walkers.push_back(&add({float(side / 2 + i % 6 * 2 + 1.2f), float(side / 2 - i)}, {0.5f, 0.5f, 1}));
    camera.Object().SetLocalPosition(IsoWorld::ToPlane({float(side) / 2, float(side) / 2}));
    engine.Step();

    int frame = 0;
    for (auto _ : state) {
        const float step = ++frame % 400 < 200 ? 0.05f : -0.05f;
        for (IsoObject* walker : walkers)
            walker->SetPosition(walker->Position() + Vec3{0, step});
        clock->Advance(Duration::Milliseconds(16));
        engine.Step();
        // What drawing would begin with: the order of everything on the screen.
        Engine::Renderer().World().Sort();
    }
}
BENCHMARK(LocationFrame)
    ->Args({3000, 30})
    ->Args({10000, 30})
    ->Args({10000, 100})
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
