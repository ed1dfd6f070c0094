/*
 * Draws small scenes without a window and compares single pixels of the result with the colours
 * they should have. The fixture makes an engine with a stepped clock and one camera; tests place
 * sprites or drawables of their own, change them, and read a pixel back through the camera's
 * conversion from world to screen. Covering order, tints, clips, layers and texture changes are
 * checked this way. Other tests count draw calls, compare camera conversions, or load sprites from
 * files in a temporary folder.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "support/TestFolder.h"

namespace engine {
namespace {

// The highest byte is alpha and the lowest is red, so 0xff0000ff is opaque red and 0xffff0000
// opaque blue.
constexpr uint32_t Red = 0xff0000ff, Green = 0xff00ff00, Blue = 0xffff0000, Black = 0xff000000;

// With the default of 100 pixels to a unit, the default size gives a square of one world unit.
std::shared_ptr<const Sprite> Plain(uint32_t color, int width = 100, int height = 100) {
    const std::vector<uint32_t> pixels(size_t(width) * size_t(height), color);
    return std::make_shared<Sprite>(Texture::FromPixels(width, height, pixels));
}

// A screen of 200 x 100 pixels that shows 4 x 2 world units around the origin.
class RenderTest : public testing::Test {
protected:
    // Declared before the camera, since members are initialized in this order and the camera's
    // object can only be added once the engine exists.
    Engine engine{{.Width = 200, .Height = 100, .Window = false}, std::make_unique<SteppedClock>()};
    engine::Camera& camera = Engine::Scenes().AddObject("camera").Add<engine::Camera>();

    // The size is half the height of the view: 1 gives 2 units in height and, at 200 x 100 pixels,
    // 4 in width, which is 50 pixels to a unit.
    void SetUp() override { camera.SetOrthographicSize(1); }

    SpriteView& Show(std::shared_ptr<const Sprite> sprite, Vec3 position, SceneObject* parent = nullptr) {
        SceneObject& object = parent ? parent->AddChild("sprite") : Engine::Scenes().AddObject("sprite");
        object.SetLocalPosition(position);
        SpriteView& view = object.Add<SpriteView>();
        view.SetSprite(std::move(sprite));
        return view;
    }
    // The pixel at a place in the world.
    uint32_t At(float x, float y) {
        // Screen Y counts from the bottom but the captured rows from the top, hence 99 minus Y.
        // The place (0.25, 0) is at 112.5, 50 on the screen and is read from row 49, column 112.
        // Stay below 2 in x and below 1 in y: at y = 1 the row would be -1.
        const Vec2 screen = camera.WorldToScreen({x, y});
        return Engine::Renderer().Capture()[size_t(99 - int(screen.Y)) * 200 + size_t(screen.X)];
    }
};

TEST_F(RenderTest, OrderThenDepthThenAgeDecidesWhatCovers) {
    // Red covers x from -0.5 to 0.5 and green from 0 to 1, so 0.25 lies in both, -0.25 in red
    // alone and -0.75 in neither. With equal order and depth the later one covers.
    SpriteView& first = Show(Plain(Red), {0, 0});
    SpriteView& second = Show(Plain(Green), {0.5f, 0});
    EXPECT_EQ(At(0.25f, 0), Green);
    EXPECT_EQ(At(-0.25f, 0), Red);
    EXPECT_EQ(At(-0.75f, 0), Black);

    first.Object().SetLocalPosition({0, 0, -1});
    EXPECT_EQ(At(0.25f, 0), Red);
    second.SetOrder(1);
    EXPECT_EQ(At(0.25f, 0), Green);

    // A group is one thing to the others, whatever its members' orders.
    SceneObject& group = Engine::Scenes().AddObject("group");
    group.Add<SortingGroup>();
    // The order 5 counts only inside the group. Outside, the group's own order 0 is compared with
    // green's 1, so blue stays hidden until the group gets 2.
    Show(Plain(Blue), {0.25f, 0}, &group).SetOrder(5);
    EXPECT_EQ(At(0.25f, 0), Green);
    group.Get<SortingGroup>()->SetOrder(2);
    EXPECT_EQ(At(0.25f, 0), Blue);
    group.SetActive(false);
    EXPECT_EQ(At(0.25f, 0), Green);

    second.Object().SetParent(&first.Object());
    second.Object().Destroy();
    EXPECT_EQ(At(0.25f, 0), Red);
}

// Red left half, green right half.
std::shared_ptr<const Sprite> Halves() {
    std::vector<uint32_t> pixels;
    for (int i = 0; i < 100 * 100; ++i)
        pixels.push_back(i % 100 < 50 ? Red : Green);
    return std::make_shared<Sprite>(Texture::FromPixels(100, 100, pixels));
}

TEST_F(RenderTest, PicturesFollowTheirPlacementAndLook) {
    SpriteView& view = Show(Halves(), {0, 0});
    EXPECT_EQ(At(-0.25f, 0), Red);
    view.SetFlip(true, false);
    EXPECT_EQ(At(-0.25f, 0), Green);
    // The mirrored scale undoes the flip, so red is on the left again before the turn.
    view.Object().SetLocalScale({-1, 1});
    EXPECT_EQ(At(-0.25f, 0), Red);
    view.Object().SetLocalAngle(90);  // what was left is below now
    EXPECT_EQ(At(0, -0.25f), Red);
    EXPECT_EQ(At(0, 0.25f), Green);
    view.Object().SetLocalAngle(45);
    // A square turned by 45 degrees reaches about 0.71 along the axes but only 0.5 along the
    // diagonals. (0.45, 0.45) is about 0.64 from the middle and so outside, (0, 0.6) is inside.
    EXPECT_EQ(At(0.45f, 0.45f), Black);
    EXPECT_EQ(At(0, 0.6f), Green);

    view.SetTint({1, 1, 1, 0.5f});
    // Half of full green over black is 127.5, stored as 0x80.
    EXPECT_EQ(At(0, 0.6f), 0xff008000);
    view.Look = Material::Grey;
    view.SetTint({});
    const uint32_t grey = At(0, 0.6f);
    EXPECT_EQ(grey & 0xff, grey >> 8 & 0xff);
    EXPECT_GT(grey & 0xff, 100u);
    view.Look = Material::Additive;
    Show(Plain(Blue), {0, 0}).SetOrder(-1);
    // Read at 0.45 and not at 0.6, because the blue square behind ends at 0.5 and both have to be
    // there to add up.
    EXPECT_EQ(At(0, 0.45f), Blue | Green);
}

TEST_F(RenderTest, ClipsAndAlphasHoldUntilTheyArePopped) {
    struct Drawing : Drawable {
        void Draw(Painter& painter) override {
            const Rect all{-1, -1, 2, 2};
            painter.PushClip({}, {-1, -1, 1, 2});
            // A rect is left, bottom, width, height. The first clip leaves x from -1 to 0 and the
            // second narrows it to -0.5 to 0, where alone the red quad shows.
            painter.PushClip({}, {-0.5f, -1, 2, 2});
            painter.Quad(nullptr, {}, all, {}, {1, 0, 0, 1});
            painter.PopClip();
            painter.PushAlpha(0.5f);
            // Alphas multiply: 0.5 times 0 hides the white quad altogether. The pop brings back
            // 0.5, and the green quad comes out as 0x80.
            painter.PushAlpha(0);
            painter.Quad(nullptr, {}, all, {}, {1, 1, 1, 1});
            painter.PopAlpha();
            painter.Quad(nullptr, {}, {-1, -1, 0.5f, 2}, {}, {0, 1, 0, 1});
            painter.PopAlpha();
            painter.PopClip();
            painter.Quad(nullptr, {}, {0.5f, -1, 0.5f, 2}, {}, {0, 0, 1, 1});
        }
        Rect Bounds() const override { return {-1, -1, 2, 2}; }
    };
    Engine::Scenes().AddObject("drawing").Add<Drawing>();
    EXPECT_EQ(At(-0.25f, 0), Red);
    EXPECT_EQ(At(-0.75f, 0), 0xff008000);
    EXPECT_EQ(At(0.25f, 0), Black);
    EXPECT_EQ(At(0.75f, 0), Blue);
}

TEST_F(RenderTest, PartsOfALayerDontShowThroughOneAnother) {
    struct Layers : Drawable {
        void Draw(Painter& painter) override {
            painter.PushAlpha(Around);
            for (const float left : {-1.f, 0.f}) {
                painter.PushLayer(0.5f);
                painter.Quad(nullptr, {}, {left, -1, 1, 2}, {}, {1, 0, 0, 1});
                painter.Quad(nullptr, {}, {-0.5f, -1, 1, 1}, {}, {0, 1, 0, 1});
                painter.PopLayer();
            }
            painter.PopAlpha();
        }
        Rect Bounds() const override { return {-1, -1, 2, 2}; }
        float Around = 1;
    };
    auto& layers = Engine::Scenes().AddObject("layers").Add<Layers>();
    EXPECT_EQ(At(-0.75f, 0.5f), 0xff000080);
    EXPECT_EQ(At(0.75f, -0.5f), 0xff000080);
    // In the first layer green covers red completely before the layer is blended, so it adds half
    // green and no red. The second adds half again: 0.5 + 0.5 x 0.5 = 0.75, which is 0xc0.
    EXPECT_EQ(At(-0.25f, -0.5f), 0xff00c000) << "two layers, each green alone";
    // A plain field that tells nobody of its change, yet the next capture must show it. It
    // multiplies with the layer's alpha: 0.5 x 0.5 gives 0x40.
    layers.Around = 0.5f;
    EXPECT_EQ(At(0.75f, 0.5f), 0xff000040);
    layers.Around = 0;
    EXPECT_EQ(At(0.75f, 0.5f), Black);
}

// The screen is drawn anew only where something has changed, so every kind of change must be noticed.
// Counts how often it is drawn.
struct Watched : Drawable {
    void Draw(Painter&) override { ++Drawn; }
    Rect Bounds() const override { return {-1, -1, 2, 2}; }
    int Drawn = 0;
};

TEST_F(RenderTest, TheWorldBehindAFullScreenIsNotDrawn) {
    Show(Plain(Red), {});
    const Watched& world = Engine::Scenes().AddObject("watched").Add<Watched>();
    SceneObject& screen =
        Template::Read(R"({"Canvas": {}, "children": [{"rect": {"anchor": "stretch"}, "Image": {}}]})",
                       "test")
            ->Instantiate();
    Image& picture = *screen.GetInChildren<Image>();
    picture.SetTint({0, 0, 1, 1});
    Engine::Frame().Step();
    EXPECT_EQ(At(0, 0), Blue);
    EXPECT_EQ(world.Drawn, 0);

    picture.SetTint({0, 0, 1, 0.5f});
    EXPECT_NEAR(At(0, 0) & 0xff, 0x80, 1) << "what lies behind shines through";
    EXPECT_EQ(world.Drawn, 1);
    picture.SetTint({0, 0, 1, 1});
    // With stretched anchors the size is added to the parent's, so -400 leaves a strip free on
    // both sides and the world has to be drawn again, though the picture is opaque.
    picture.Object().Rectangle()->SetSize({-400, 0});
    Engine::Frame().Step();
    Engine::Renderer().Capture();
    EXPECT_EQ(world.Drawn, 2) << "it is seen beside the picture";
}

TEST_F(RenderTest, ChangesOfPixelsAreSeen) {
    const auto video = std::make_shared<Texture>(10, 10);
    Show(std::make_shared<Sprite>(video), {0, 0});
    EXPECT_EQ(At(0, 0), Black);
    video->SetPixels(0, 0, 10, 10, std::vector<uint32_t>(100, Red));
    EXPECT_EQ(At(0, 0), Red);
    // Replaces only the right half. The sprite is 0.1 units wide, so its right half begins at x =
    // 0, and 0.02 is one screen pixel into it.
    video->SetPixels(5, 0, 5, 10, std::vector<uint32_t>(50, Blue));
    EXPECT_EQ(At(0.02f, 0), Blue);
    // The six colours fit the area of 6 x 1, but 5 + 6 goes past the width of 10.
    EXPECT_THROW(video->SetPixels(5, 5, 6, 1, std::vector<uint32_t>(6)), std::out_of_range);
}

TEST_F(RenderTest, CamerasConvertBetweenTheWorldAndTheScreen) {
    camera.Object().SetLocalPosition({10, 5});
    EXPECT_EQ(camera.View(), (Rect{8, 4, 4, 2}));
    EXPECT_EQ(camera.WorldToScreen({8, 4}), Vec2(0, 0));
    EXPECT_EQ(camera.WorldToScreen({12, 5}), Vec2(200, 50));
    EXPECT_EQ(camera.ScreenToWorld({200, 100}), Vec2(12, 6));
    EXPECT_EQ(camera.ViewportToWorld({0.5f, 1}), Vec2(10, 6));
    EXPECT_EQ(camera.WorldToViewport({8, 6}), Vec2(0, 1));

    EXPECT_EQ(Camera::Main(), &camera);
    engine::Camera& other = Engine::Scenes().AddObject("other").Add<engine::Camera>();
    EXPECT_EQ(Camera::Main(), &other);
    other.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), &camera);
}

TEST_F(RenderTest, TheUiCameraAlwaysShowsTheReferenceCanvas) {
    struct {
        int Width, Height;
        Vec2 View;
    } const cases[] = {{2732, 1536, {27.32f, 15.36f}},  // 100 canvas units to a world unit
                       {2400, 1080, {34.1333f, 15.36f}},
                       {1024, 1024, {27.32f, 27.32f}}};
    for (const auto& [width, height, view] : cases) {
        Engine::Renderer().Resize(width, height);
        EXPECT_NEAR(Camera::Ui().View().Width, view.X, 0.001f);
        EXPECT_NEAR(Camera::Ui().View().Height, view.Y, 0.001f);
        EXPECT_NEAR(Camera::Ui().View().Center().Length(), 0, 0.001f);
    }
}

TEST(SpriteTest, AFileBesideThePictureDescribesTheSprite) {
    const TestFolder folder;
    const Engine engine({.ResourcesFolder = folder.Path, .Window = false}, std::make_unique<SteppedClock>());
    std::vector<uint32_t> pixels(40 * 20, Red);
    pixels[0] = 0x40ff8000;  // half transparent colours survive
    const std::string png = Texture::FromPixels(40, 20, pixels)->EncodePng();
    WriteFile(folder / "a.webp", png);
    WriteFile(folder / "b.webp", png);
    WriteFile(folder / "b.sprite", R"({"pivot": [0, 1], "border": [1, 2, 3, 4], "pixelsPerUnit": 10})");
    WriteFile(folder / "broken.webp", "no picture");
    const size_t header = 33;
    // A PNG starts with 8 bytes of signature and a header chunk of 25, together 33. The text chunk
    // after it announces 256 bytes but only "Author" follows. The length 14 is given because the
    // leading zero bytes would otherwise end the string.
    WriteFile(folder / "cut.webp", png.substr(0, header) + std::string("\0\0\1\0tEXtAuthor", 14));

    const auto plain = Engine::Assets().Resource<Sprite>("a");
    ASSERT_TRUE(plain);
    EXPECT_EQ(plain->Size(), Vec2(0.4f, 0.2f));
    EXPECT_EQ(plain->Picture->Pixels()[1], Red);
    EXPECT_EQ(plain->Picture->Pixels()[0] >> 24, 0x40u);
    const auto described = Engine::Assets().Resource<Sprite>("b");
    ASSERT_TRUE(described);
    // 40 x 20 pixels at 10 to a unit, against 0.4 x 0.2 for the same picture with the default of
    // 100.
    EXPECT_EQ(described->Size(), Vec2(4, 2));
    EXPECT_EQ(described->Pivot, Vec2(0, 1));
    EXPECT_EQ(described->Border, (Rect{1, 2, 3, 4}));
    EXPECT_FALSE(Engine::Assets().Resource<Sprite>("broken"));
    EXPECT_FALSE(Engine::Assets().Resource<Sprite>("cut"));
    EXPECT_FALSE(Engine::Assets().Resource<Sprite>("none"));
}

}  // namespace
}  // namespace engine
