#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

constexpr uint32_t Red = 0xff0000ff, Green = 0xff00ff00, Blue = 0xffff0000, Black = 0xff000000;

std::shared_ptr<const Sprite> Plain(uint32_t color, int width = 100, int height = 100) {
    const std::vector<uint32_t> pixels(size_t(width) * size_t(height), color);
    return std::make_shared<Sprite>(Texture::FromPixels(width, height, pixels));
}

// A screen of 200 x 100 pixels that shows 4 x 2 world units around the origin.
class RenderTest : public testing::Test {
protected:
    Engine engine{{.Width = 200, .Height = 100, .Window = false}, std::make_unique<SteppedClock>()};
    engine::Camera& camera = Engine::Scenes().AddObject("camera").Add<engine::Camera>();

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
        const Vec2 screen = camera.WorldToScreen({x, y});
        return Engine::Renderer().Capture()[size_t(99 - int(screen.Y)) * 200 + size_t(screen.X)];
    }
};

TEST_F(RenderTest, OrderThenDepthThenAgeDecidesWhatCovers) {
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

}  // namespace
}  // namespace engine
