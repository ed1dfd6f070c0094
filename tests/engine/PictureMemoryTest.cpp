/*
 * Checks when the pixels of pictures are decoded and released, on which thread pictures end, and
 * what is drawn while a grey version is still being made. Show writes pictures into a folder of
 * its own, starts an engine on it and puts them before a small camera. Decoding may run on worker
 * threads, so tests that depend on its result wait until the workers are idle, except where a
 * single frame has to be enough.
 */
#include "engine/render/PictureMemory.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Workers.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawBuffer.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "support/TestFolder.h"

namespace engine {
namespace {

// A window that shows 4 x 2 world units, a hundred pixels each.
struct Show {
    explicit Show(std::unique_ptr<Clock> clock)
        : engine({.ResourcesFolder = folder.Path, .Width = 400, .Height = 200}, std::move(clock)) {
        Engine::Renderer().SetTargetFrameRate(0);
        // The orthographic size is half the height: 2 units on 200 pixels, and 4 units on 400.
        Engine::Scenes().AddObject("camera").Add<Camera>().SetOrthographicSize(1);
    }

    SpriteView& Add(const std::string& name, int size, uint32_t color, Vec3 position) {
        std::vector<uint32_t> pixels(size_t(size) * size_t(size), color);
        // Rows begin at the top, so the first half of the pixels is the upper one.
        std::fill_n(pixels.begin(), pixels.size() / 2, 0);  // its upper half is empty
        // The file has to be there before the sprite is asked for below. Its bytes are PNG in
        // spite of the name.
        WriteFile(folder / (name + ".webp"), Texture::FromPixels(size, size, pixels)->EncodePng());
        SceneObject& object = Engine::Scenes().AddObject(name);
        object.SetLocalPosition(position);
        SpriteView& view = object.Add<SpriteView>();
        view.SetSprite(Engine::Assets().Resource<Sprite>(name));
        return view;
    }
    void Step(int frames) {
        for (int i = 0; i < frames; ++i)
            engine.Step();
    }

    // Declared before the engine, which needs its path to start and is destroyed first, while the
    // files still exist.
    const TestFolder folder;
    Engine engine;
};

const DecodedPicture& FileOf(const SpriteView& view, int level = 0) {
    // Level 0 is the picture in full size, and higher levels are smaller. Each level holds its own
    // pixels.
    return *view.GetSprite()->Picture->Level(level).File;
}

TEST(PictureMemoryTest, PixelsComeWhenAPictureIsDrawnAndGoWhenItHasLongNotBeen) {
    Show show(std::make_unique<SteppedClock>());
    SpriteView& first = show.Add("first", 2200, 0xff0000ff, {});
    // The decoded picture stays the same object while its pixels come and go, so one reference
    // serves the whole test.
    const DecodedPicture& pixels = FileOf(first);
    EXPECT_FALSE(pixels.HasPixels());
    show.Step(1);
    EXPECT_TRUE(pixels.HasPixels());
    EXPECT_FALSE(FileOf(first, 1).HasPixels()) << "nobody has drawn it smaller";
    const std::vector<uint32_t> seen = Engine::Renderer().Capture();

    first.Object().SetActive(false);
    show.Step(60);
    EXPECT_TRUE(pixels.HasPixels()) << "it may come back at once";
    show.Step(100);
    EXPECT_FALSE(pixels.HasPixels());
    // An emptied vector would keep its capacity; this shows that the memory itself is given back.
    EXPECT_EQ(pixels.Pixels.capacity(), 0u);

    first.Object().SetActive(true);
    // No frame has been drawn since the object came back, so the question itself has to bring the
    // pixels.
    EXPECT_TRUE(first.IsSolidAt({0, -0.5f}));
    EXPECT_FALSE(first.IsSolidAt({0, 0.5f}));
    EXPECT_EQ(Engine::Renderer().Capture(), seen);
}

TEST(PictureMemoryTest, WhatLiesBesideTheViewIsDecodedAhead) {
    Show show(nullptr);
    // At a hundred pixels a unit this one is 22 units wide and begins at 13.75 - 11 = 2.75, close
    // to the view's right edge at 2. The far one begins only at 8.75.
    const SpriteView& near = show.Add("near", 2200, 0xff0000ff, {13.75f, 0});
    const SpriteView& far = show.Add("far", 50, 0xff0000ff, {9, 0});
    show.Step(8);
    while (Engine::Workers().IsBusy())
        show.Step(1);
    EXPECT_TRUE(FileOf(near).HasPixels());
    EXPECT_FALSE(FileOf(far).HasPixels());
    near.Object().SetActive(false);
    show.Step(200);
    EXPECT_FALSE(FileOf(near).HasPixels()) << "it was never seen";
}

TEST(PictureMemoryTest, TheFirstFrameIsComplete) {
    Show show(nullptr);
    const SpriteView& view = show.Add("picture", 1000, 0xff0000ff, {99, 0});  // out of sight
    Template::Read(R"({"name": "launch", "rect": {}, "Canvas": {}, "children": [
                       {"name": "sea", "rect": {"size": [7600, 7600]}, "Image": {"sprite": "picture"}}]})",
                   "launch")
        ->Instantiate();
    // Nothing waits for the workers here, so the frame itself must not end before the picture is
    // decoded.
    show.Step(1);
    EXPECT_TRUE(FileOf(view).HasPixels());
}

// Only the game's thread may touch the part of a picture that is on the graphics card.
TEST(PictureMemoryTest, PicturesAreFreedOnTheGamesThread) {
    Show show(nullptr);
    const std::vector<uint32_t> pixels(2000 * 2000, 0xff0000ff);
    const std::string file = Texture::FromPixels(2000, 2000, pixels)->EncodePng();
    std::thread::id end;
    auto picture = std::make_shared<DecodedPicture>(
        std::make_shared<PictureSource>(file, "picture", Vec2Int{2000, 2000}), 0, false);
    picture->Prepare();
    while (picture.use_count() == 1)
        std::this_thread::yield();  // until it is being decoded
    // A shared_ptr calls its deleter even for a null pointer, so this notes the thread on which
    // the last owner lets go.
    picture->Uploaded = std::shared_ptr<void>(nullptr, [&](void*) { end = std::this_thread::get_id(); });
    // From here the worker holds the last reference. The picture is large so that decoding is
    // still going on.
    picture = nullptr;
    while (Engine::Workers().IsBusy())
        std::this_thread::yield();
    // An id made by default stands for no thread: the worker is done, yet nothing has been freed.
    // The next step does that.
    EXPECT_EQ(end, std::thread::id());
    show.Step(1);
    EXPECT_EQ(end, std::this_thread::get_id());
}

TEST(PictureMemoryTest, WhatTurnsGreyKeepsItsColoursUntilTheGreyPictureIsHere) {
    Show show(nullptr);
    SpriteView& view = show.Add("view", 50, 0xff0000ff, {});
    const Texture& picture = *view.GetSprite()->Picture;
    picture.Level(0).File->Decode();
    DrawBuffer drawn;
    const auto draw = [&] {
        drawn.Clear({400, 200}, false);
        // A hundred pixels a unit with the origin at (200, 100), so the corner (-2, -1) lands on
        // (0, 0).
        drawn.Look({-2, -1, 4, 2}, {{100, 0}, {0, 100}, {200, 100}});
        drawn.Quad(&picture, {}, {0, 0, 0.5f, 0.5f}, {0, 0, 1, 1}, {}, Material::Grey);
        return drawn.Shapes().front().Picture;
    };
    // This first draw also starts the work on the grey picture, which the loop below waits for.
    EXPECT_EQ(draw(), &picture.Level(0));
    while (Engine::Workers().IsBusy())
        std::this_thread::yield();
    EXPECT_EQ(draw(), &picture.Grey().Level(0));
}

}  // namespace
}  // namespace engine
