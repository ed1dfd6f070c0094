/*
 * Measures whole frames of a crowded isometric scene, with the camera moving at several zooms or
 * standing still. The scene's sprites are generated here, so no content files are needed. In each
 * iteration the walkers are moved first and then the engine steps, so every frame has something
 * that changed.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

// A picture with a soft edge: the share of its rectangle that a building or a tile takes.
std::shared_ptr<const Sprite> Blob(int width, int height, uint32_t color, bool diamond) {
    std::vector<uint32_t> pixels;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // The distance of the pixel's centre from the middle, from almost 0 to almost 1 at the
            // border. For x = 0 and a width of 200 it's 0.995.
            const float u = std::abs(float(2 * x + 1) / float(width) - 1);
            const float v = std::abs(float(2 * y + 1) / float(height) - 1);
            // The sum gives a diamond that touches the middle of each side, the root an ellipse.
            const float distance = diamond ? u + v : std::sqrt(u * u + v * v);
            // The edge fades over about two pixels across: with a width of 200 the alpha is full
            // up to a distance of 0.98 and falls to 0 at 1.
            const float alpha = std::clamp((1 - distance) * float(width) / 4, 0.f, 1.f);
            // The lowest five bits vary from pixel to pixel, so the picture isn't one flat colour.
            // The alpha is joined with an or, so the colour passed in must have its top byte
            // clear.
            pixels.push_back((color ^ uint32_t(x * y & 0x1f)) | uint32_t(alpha * 255) << 24);
        }
    }
    return std::make_shared<Sprite>(Texture::FromPixels(width, height, pixels));
}

// Without a screen everything but the last copy to it is done all the same.
const int withoutScreen = setenv("SDL_VIDEODRIVER", "dummy", 0) + setenv("SDL_AUDIODRIVER", "dummy", 0);

// An isometric location: 3600 tiles of ground, 3000 things that stand on it, and 30 walkers.
struct Location {
    // Comes first, as the camera's initialiser already needs a running engine.
    Engine engine{{.Width = 1280, .Height = 720, .Window = true}, std::make_unique<SteppedClock>()};
    engine::Camera& camera = Engine::Scenes().AddObject("camera").Add<engine::Camera>();
    std::vector<SceneObject*> walkers;

    Location() {
        camera.SetOrthographicSize(7.68f);
        const auto ground = Blob(200, 100, 0x40a060, true);
        const std::shared_ptr<const Sprite> things[] = {Blob(180, 220, 0x3060c0, false),
                                                        Blob(120, 160, 0x60c030, false),
                                                        Blob(260, 240, 0xa04030, false)};
        // The ground has a lower order than the things, which puts it beneath them.
        for (int i = 0; i < 3600; ++i)
            Add(ground, i / 60, i % 60, -50);
        for (int i = 0; i < 3000; ++i)
            Add(things[i % 3], i / 60, i % 60, 0);
        for (int i = 0; i < 30; ++i)
            walkers.push_back(&Add(things[1], i, 2 * i, 0));
    }

    static SceneObject& Add(const std::shared_ptr<const Sprite>& sprite, int x, int y, int order) {
        SceneObject& object = Engine::Scenes().AddObject("thing");
        // Turns a cell into the isometric plane, with the depth growing along both axes. Cell (30,
        // 30) lands at (0, 0) with depth 60, and cell (0, 0) at (0, -30).
        object.SetLocalPosition({float(x - y), float(x + y - 60) / 2, float(x + y)});
        SpriteView& view = object.Add<SpriteView>();
        view.SetSprite(sprite);
        view.SetOrder(order);
        return object;
    }

    void Walk(int frame) {
        for (SceneObject* walker : walkers) {
            // A hundred frames one way and a hundred back, so the walkers never leave the scene.
            // The three parts match a step along the grid's x axis, which keeps the depth right.
            const float step = frame % 200 < 100 ? 0.02f : -0.02f;
            walker->SetLocalPosition(walker->LocalPosition() + Vec3{step, step / 2, step});
        }
    }
};

// The argument is the zoom, in percent of the usual one.
void MovingCamera(benchmark::State& state) {
    Location location;
    // A higher zoom shows less: 200 percent halves the size to 3.84, and 50 doubles it to 15.36.
    location.camera.SetOrthographicSize(7.68f * 100 / float(state.range(0)));
    int frame = 0;
    for (auto _ : state) {
        location.Walk(++frame);
        // A circle with a radius of 1, completed in about 628 frames.
        location.camera.Object().SetLocalPosition(
            {float(std::sin(frame * 0.01)), float(std::cos(frame * 0.01))});
        location.engine.Step();
    }
}
// The processor time is that of the whole process, so work on other threads is included.
BENCHMARK(MovingCamera)
    ->Arg(50)
    ->Arg(73)
    ->Arg(100)
    ->Arg(140)
    ->Arg(200)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

void StandingCamera(benchmark::State& state) {
    Location location;
    location.camera.SetOrthographicSize(7.68f);
    int frame = 0;
    for (auto _ : state) {
        location.Walk(++frame);
        location.engine.Step();
    }
}
BENCHMARK(StandingCamera)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

}  // namespace
}  // namespace engine
