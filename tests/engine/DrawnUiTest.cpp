// What the parts of windows look like on the screen.
#include "engine/render/Renderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

// The bytes are alpha, blue, green and red from the highest to the lowest, the order in which
// pixels are given to textures and read back from the screen.
constexpr uint32_t Red = 0xff0000ff, Green = 0xff00ff00, Blue = 0xffff0000, Black = 0xff000000;

class DrawnUiTest : public UiTest {
protected:
    // On a canvas of 2732 x 1536, with a pixel for each of its units.
    SceneObject& Show(std::string_view part) {
        Engine::Renderer().Resize(2732, 1536);
        // The part is pasted in as further members of the object, so it must be written without
        // braces around it.
        SceneObject& canvas =
            Make(R"({"Canvas": {}, "children": [{"name": "part", "rect": {"size": [400, 200]}, )" +
                 std::string(part) + "}]}");
        Step(2);
        return *canvas.FindChild("part");
    }
    // The colour at a place, given from the middle of the screen.
    static uint32_t Pixel(int x, int y) {
        // Rows count from the top, while y points up. The middle (0, 0) is row 767 and column
        // 1366; y = 767 is the top row and y = -768 the last one. The screen is captured anew in
        // each call, so a changed picture shows without a step.
        return Engine::Renderer().Capture()[size_t(767 - y) * 2732 + size_t(1366 + x)];
    }
};

TEST_F(DrawnUiTest, PicturesFillTheirPlaceAsTheySay) {
    std::vector<uint32_t> pixels(40 * 40, Green);
    for (size_t i = 0; i < pixels.size(); ++i)
        if (i % 40 < 10) pixels[i] = Red;
    Sprite sprite(Texture::FromPixels(40, 40, pixels));
    // The red stripe is 10 pixels wide, just like the left border, so its width on the screen
    // tells how the borders were treated.
    sprite.Border = {10, 10, 10, 10};
    Image& image = *Show(R"("Image": {})").Get<Image>();
    image.SetSprite(std::make_shared<Sprite>(sprite));

    // The picture grows from 40 to 400 units, and its red stripe from 10 to 100. It covers -200 to
    // -100.
    EXPECT_EQ(Pixel(-150, 0), Red) << "stretched";
    image.DrawMode = Image::Mode::Sliced;
    EXPECT_EQ(Pixel(-195, 0), Red);
    EXPECT_EQ(Pixel(-155, 0), Green) << "the border stays as wide as it is";
    image.DrawMode = Image::Mode::Tiled;
    // Tiles are 40 wide from -200 on. The fourth one begins at -80 and is red up to -70.
    EXPECT_EQ(Pixel(-75, 0), Red) << "the next tile begins";
    image.DrawMode = Image::Mode::Filled;
    image.FillAmount = 0.5f;
    // Half of the 400 units are shown, from -200 to 0, with the red still ending at -100. A
    // squeezed picture would turn green at -150 already.
    EXPECT_EQ(Pixel(-110, 0), Red) << "a part is not squeezed";
    EXPECT_EQ(Pixel(50, 0), Black) << "only half of it is shown";
}

TEST_F(DrawnUiTest, TextsHaveTheirColoursAndOutlines) {
    // One letter takes its colour from the tag and the other from the label, so both colours must
    // appear next to that of the outline.
    Label& label = *Show(R"("Label": {"text": "<color=#00ff00>I</color>I", "size": 150, "color": "#ff0000",
                                      "outline": 8, "outlineColor": "#0000ff"})")
                        .Get<Label>();
    auto colors = ColorsSeen();
    EXPECT_TRUE(colors.contains(Red)) << "the text's colour";
    EXPECT_TRUE(colors.contains(Green)) << "the tag's colour";
    EXPECT_TRUE(colors.contains(Blue)) << "the outline";

    label.SetText("😀");
    Step();
    colors = ColorsSeen();
    // A flat shape in one colour would give only a few shades at its edges. The number shows that
    // the emoji is drawn with its own picture.
    EXPECT_GT(colors.size(), 100u);
    EXPECT_FALSE(colors.contains(Red) || colors.contains(Blue)) << "an emoji keeps its own colours";
}

TEST_F(DrawnUiTest, AMaskLeavesItsHoleBright) {
    SceneObject& mask = Show(R"("SoftMask": {"color": "#ff0000", "hole": "hole"},
        "children": [{"name": "hole", "rect": {"size": [100, 100]}, "Image": {}}])");
    // A green picture would be seen at once if the hole were drawn like any other image. The black
    // in the middle shows the background instead.
    mask.FindChild("hole")->Get<Image>()->SetSprite(
        std::make_shared<Sprite>(Texture::FromPixels(1, 1, std::vector{Green})));
    EXPECT_EQ(Pixel(0, 0), Black);
    // The hole ends 50 from the middle, so these four places lie 10 outside of it, one on each
    // side.
    for (const Vec2Int at : {Vec2Int{-60, 0}, {60, 0}, {0, -60}, {0, 60}})
        EXPECT_EQ(Pixel(at.X, at.Y), Red) << at.X << ", " << at.Y;
}

}  // namespace
}  // namespace engine
