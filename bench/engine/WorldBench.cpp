/*
 * Measures the larger parts of a location separately: isometric objects and their sorting,
 * animated figures, and a ground of tiles under a moving camera. Each benchmark builds its scene
 * once, then in every iteration changes something and steps the engine. Sorting and drawing the
 * figures are called by hand, as those two engines have no window.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawBuffer.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/world/IsoWorld.h"
#include "engine/world/TileMap.h"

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
    // The place and size belong to the outer object and the picture to its child. One sprite is
    // shared by all of them.
    const auto add = [&](Vec3 position, Vec3 size) -> IsoObject& {
        SceneObject& object = world.Object().AddChild("object");
        IsoObject& iso = object.Add<IsoObject>();
        iso.SetPosition(position);
        iso.SetSize(size);
        object.AddChild("skin").Add<SpriteView>().SetSprite(sprite);
        return iso;
    };

    // Twice the number of objects in a row, as they stand two cells apart. 3000 objects give 54 in
    // a row and a side of 108.
    const int side = int(std::sqrt(double(state.range(0)))) * 2;
    for (int i = 0; i < state.range(0); ++i)
        add({float(i % (side / 2) * 2), float(i / (side / 2) * 2)}, {1, 1, 1});
    std::vector<IsoObject*> walkers;
    // Near the middle, in six columns that lie between those of the objects. With a side of 108
    // the first is at x = 55.2, between the objects at 54 and 56.
    for (int i = 0; i < state.range(1); ++i)
        walkers.push_back(&add({float(side / 2 + i % 6 * 2 + 1.2f), float(side / 2 - i)}, {0.5f, 0.5f, 1}));
    camera.Object().SetLocalPosition(IsoWorld::ToPlane({float(side) / 2, float(side) / 2}));
    // The first frame after the setup isn't measured.
    engine.Step();

    int frame = 0;
    for (auto _ : state) {
        // Turns every 200 frames, so a walker stays within about 10 units of its start.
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

// A hundred people that walk and are drawn, but not put on a screen.
void Figures(benchmark::State& state) {
    auto* clock = new SteppedClock;
    Engine engine({.ResourcesFolder = BUILD_FOLDER "/resources",
                   .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                   .Window = false},
                  std::unique_ptr<Clock>(clock));
    std::vector<Figure*> figures;
    // Read once, so the figures share one template.
    const auto walker = Template::Read(
        R"({"Figure": {"model": "Figures/Villager", "animation": "Right/Right_Walk"}})", "walker");
    for (int i = 0; i < 100; ++i) {
        figures.push_back(walker->Instantiate().Get<Figure>());
        // Ten rows of ten, from -5 to 4 on both axes.
        figures.back()->Object().SetLocalPosition({float(i % 10) - 5, float(i / 10) - 5});
    }
    DrawBuffer screen;
    for (auto _ : state) {
        clock->Advance(Duration::Milliseconds(16));
        engine.Step();
        screen.Clear({1280, 720});
        // Fifty pixels to a unit, with the origin in the middle of the screen. The figure at (-5,
        // -5) lands at (390, 110).
        screen.Look({-13, -7, 26, 14}, {{50, 0}, {0, 50}, {640, 360}});
        for (Figure* figure : figures)
            figure->Draw(screen);
    }
}
BENCHMARK(Figures)->Unit(benchmark::kMicrosecond);

// A ground of 160,000 tiles, drawn while the camera moves over it. The arguments are the zoom in percent, 0
// for one that goes from 200 to 50 and back, and whether a mark follows the finger meanwhile.
void Ground(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    Engine engine({.Window = true}, std::make_unique<SteppedClock>());
    Camera& camera = Engine::Scenes().AddObject("camera").Add<Camera>();
    const auto tile = [](uint32_t color) {
        std::vector<uint32_t> pixels(160 * 80);
        for (int i = 0; i < 160 * 80; ++i) {
            // Distances from the middle, doubled to stay whole numbers. The height counts twice
            // because the tile is half as high as wide. Row 39 is filled from x = 1 to 158, and
            // row 0 only at 79 and 80.
            const int reach = std::abs(2 * (i % 160) - 159) + 2 * std::abs(2 * (i / 160) - 79);
            pixels[size_t(i)] = reach <= 160 ? color : 0;
        }
        auto result = std::make_shared<Tile>();
        result->Sprites = {std::make_shared<Sprite>(Texture::FromPixels(160, 80, pixels))};
        return result;
    };
    TileMap& ground = Engine::Scenes().AddObject("ground").Add<TileMap>();
    ground.Fill({{-200, -200}, {400, 400}}, tile(0xff40a060));
    TileMap& marks = Engine::Scenes().AddObject("marks").Add<TileMap>();
    marks.SetOrder(4);
    const auto mark = tile(0x80ffffff);
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        // The power of two turns the cosine's range of -1 to 1 into a zoom of 0.5 to 2. One round
        // takes about 157 frames.
        const float zoom =
            state.range(0) ? float(state.range(0)) / 100 : std::exp2(std::cos(float(frame) * 0.04f));
        camera.SetOrthographicSize(7.68f / zoom);
        // Within the 400 iterations the camera moves 20 units to the right and never jumps back.
        camera.Object().SetLocalPosition({float(frame % 1000) * 0.05f, 0});
        if (state.range(1)) {
            // Cleared first, or the marks of earlier frames would stay behind as a trail.
            marks.Clear();
            marks.Fill({marks.WorldToCell(camera.Object().LocalPosition().XY()), {3, 3}}, mark);
        }
        engine.Step();
    }
}
// Eight combinations with a fixed number of frames, so each covers the same path and the changing
// zoom goes through the same values.
BENCHMARK(Ground)
    ->ArgsProduct({{0, 50, 100, 200}, {0, 1}})
    ->Iterations(400)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace
}  // namespace engine
