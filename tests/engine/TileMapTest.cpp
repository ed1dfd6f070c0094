/*
 * Checks a map of diamond-shaped tiles from its data to its pixels. Some tests only set, read and
 * copy cells, convert places to cells and pick border sprites; others put a camera in the scene
 * and compare rendered colours. The tiles are made in memory from a generated diamond, except
 * where a template names tiles from the assets. Pixel values keep red in the lowest byte.
 */
#include "engine/world/TileMap.h"

#include "engine/assets/Assets.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

class TileMapTest : public UiTest {
protected:
    // A diamond that reaches a little beyond its cell, as the game's ground has it.
    static std::shared_ptr<const Sprite> Diamond(uint32_t color) {
        std::vector<uint32_t> pixels;
        for (int y = 0; y < 84; ++y) {
            for (int x = 0; x < 164; ++x) {
                // This is 1 along the border of the cell, 80 pixels from the middle sideways and
                // 40 upwards. The image is 2 pixels larger on each side.
                const float reach = std::abs(float(x) + 0.5f - 82) / 80 + std::abs(float(y) + 0.5f - 42) / 40;
                // The diamond is opaque up to a reach of 1.005 and fades out by 1.03, so
                // neighbours overlap a little. The alpha goes into the highest byte.
                pixels.push_back(color | uint32_t(std::clamp((1.03f - reach) * 40, 0.f, 1.f) * 255) << 24);
            }
        }
        auto sprite = std::make_shared<Sprite>(Texture::FromPixels(164, 84, pixels));
        // The lower corner of the diamond lies 2 pixels above the image's edge, and the pivot puts
        // that corner on the cell's own.
        sprite->Pivot = {0.5f, 2 / 84.f};
        return sprite;
    }
    static std::shared_ptr<const Tile> Plain(std::shared_ptr<const Sprite> sprite) {
        auto tile = std::make_shared<Tile>();
        tile->Sprites = {std::move(sprite)};
        return tile;
    }

    TileMap& map = Engine::Scenes().AddObject("map").Add<TileMap>();
    const std::shared_ptr<const Tile> grass = Plain(Diamond(0x40a060));
    // A tile without sprites fills its cell but has nothing to show.
    const std::shared_ptr<const Tile> mark = std::make_shared<Tile>();
};

TEST_F(TileMapTest, HoldsTilesAndColours) {
    EXPECT_FALSE(map.HasTile({0, 0}));
    // The fill covers x from -3 to 0 and y from 2 to 6. With the tile at {5, -1} the bounds become
    // 9 by 8 cells, including the empty ones between.
    map.Fill({{-3, 2}, {4, 5}}, grass);
    map.SetTile({5, -1}, mark);
    EXPECT_EQ(map.CellBounds(), (CellArea{{-3, -1}, {9, 8}}));
    EXPECT_EQ(map.GetTile({-3, 6}), grass);
    EXPECT_EQ(map.GetTile({5, -1}), mark);
    EXPECT_FALSE(map.HasTile({1, 2}));

    const Color green{62 / 255.f, 175 / 255.f, 0};
    map.SetColor({5, -1}, green);
    // A colour for an empty cell is not kept.
    map.SetColor({30, 30}, green);
    EXPECT_EQ(map.GetColor({5, -1}), green);
    EXPECT_EQ(map.GetColor({30, 30}), Color());
    TileMap& copy = Engine::Scenes().AddObject("copy").Add<TileMap>();
    copy.CopyFrom(map);

    // Taking a tile away also drops its colour, so the same tile put back starts out plain.
    map.SetTile({5, -1}, nullptr);
    map.SetTile({5, -1}, mark);
    EXPECT_EQ(map.GetColor({5, -1}), Color());
    // Removing what is not there must not stretch the bounds to that cell.
    map.SetTile({80, 80}, nullptr);
    map.Clear();
    EXPECT_FALSE(map.HasTile({-3, 6}));
    EXPECT_EQ(map.CellBounds(), (CellArea{{-3, -1}, {9, 8}}));  // what indexes cells by them relies on it
    EXPECT_EQ(copy.GetTile({-3, 6}), grass);
    EXPECT_EQ(copy.GetColor({5, -1}), green);
}

TEST_F(TileMapTest, FindsCellsAndTheirPlaces) {
    map.Object().SetLocalPosition({10, 5});
    for (const Vec2Int cell : {Vec2Int{0, 0}, {3, -2}, {-7, 4}}) {
        const Vec2 corner = map.CellToWorld(cell);
        // A cell's place is its lowest corner. Just above it lies the cell itself, also far out to
        // the left at half height; just below it lies the neighbour one less in both directions.
        EXPECT_EQ(map.WorldToCell(corner + Vec2{0, 0.01f}), cell);
        EXPECT_EQ(map.WorldToCell(corner + Vec2{-0.75f, 0.4f}), cell);
        EXPECT_EQ(map.WorldToCell(corner - Vec2{0, 0.01f}), cell - (Vec2Int{1, 1}));
    }
    // Fractions are cut off towards zero, so -0.5 gives 0 where rounding down would give -1. The
    // third coordinate plays no part.
    EXPECT_EQ(TileMap::CellOf({2.9f, -0.5f, 7}), (Vec2Int{2, 0}));
}

TEST_F(TileMapTest, ReadsItsTilesFromATemplate) {
    // Rows are written from top to bottom, so the last one lies at y = -3 and the first at -2. A
    // space leaves its cell empty but still counts as a column.
    const TileMap& read = *Make(R"({"TileMap": {"ground": {
        "at": [2, -3], "tiles": {"p": "Palette/Path", "g": "Palette/Grass"}, "rows": ["g  ", "p g"]}}})")
                               .Get<TileMap>();
    EXPECT_EQ(read.CellBounds(), (CellArea{{2, -3}, {3, 2}}));
    EXPECT_EQ(read.GetTile({2, -3}), Engine::Assets().Resource<Tile>("Palette/Path"));
    EXPECT_EQ(read.GetTile({2, -2}), Engine::Assets().Resource<Tile>("Palette/Grass"));
    EXPECT_EQ(read.GetTile({4, -3}), read.GetTile({2, -2}));
    EXPECT_FALSE(read.HasTile({3, -3}));
    EXPECT_FALSE(read.GetTile({2, -2})->Sprites.empty());
}

TEST_F(TileMapTest, PicksBordersByTheNeighbouringTiles) {
    const auto land = std::make_shared<Tile>();
    land->Sprites = {Diamond(0)};
    land->Border = Tile::Rule::Corners;
    // Each border gets its own sprite, so comparing pointers tells which one was picked.
    for (auto& border : land->Borders)
        border = Diamond(0);
    // Where the border picked is null, the tile's plain sprite is used; 15 is the case with land
    // all around.
    land->Borders[15] = nullptr;
    TileGrid grid;
    for (int i = 0; i < 9; ++i)
        grid.Set({i % 3, i / 3}, land);
    EXPECT_EQ(grid.SpriteAt({1, 1}), land->Sprites[0].get());
    // Under this rule the four corners give the bits of the index. The cell at {0, 0} meets land
    // only towards {1, 1}, which is 8. Once {2, 2} holds another tile, the middle cell loses that
    // same bit and 15 becomes 7.
    EXPECT_EQ(grid.SpriteAt({0, 0}), land->Borders[8].get());
    EXPECT_EQ(grid.SpriteAt({2, 1}), land->Borders[5].get());
    grid.Set({2, 2}, grass);
    EXPECT_EQ(grid.SpriteAt({1, 1}), land->Borders[7].get());

    land->Border = Tile::Rule::Edges;
    // Now the four sides count. The neighbours in the directions of growing x and y make up 3, the
    // opposite two make up 12.
    EXPECT_EQ(grid.SpriteAt({0, 0}), land->Borders[3].get());
    EXPECT_EQ(grid.SpriteAt({1, 2}), land->Borders[12].get());
}

TEST_F(TileMapTest, HasNoSeamsAtAnySize) {
    map.Fill({{-60, -60}, {120, 120}}, grass);
    Camera& camera = Engine::Scenes().AddObject("camera").Add<Camera>();
    // Red shows through any gap and would raise the lowest byte above the grass's 0x60.
    camera.Background = {1, 0, 0};
    // The uneven sizes and places make the edges of the cells fall between pixels, where seams
    // would appear.
    for (const float size : {1.7f, 5.f, 7.68f, 11.3f, 16.f}) {
        for (const Vec2 place : {Vec2{0, 0}, {3.137f, 1.713f}}) {
            camera.SetOrthographicSize(size);
            camera.Object().SetLocalPosition(place);
            for (const uint32_t color : ColorsSeen()) {
                EXPECT_NEAR(int(color & 0xff), 0x60, 2) << size;
                EXPECT_NEAR(int(color >> 8 & 0xff), 0xa0, 2) << size;
                EXPECT_NEAR(int(color >> 16 & 0xff), 0x40, 2) << size;
            }
        }
    }
}

TEST_F(TileMapTest, ShowsEveryChange) {
    Engine::Scenes().AddObject("camera").Add<Camera>();
    const auto see = [&](Vec2Int cell) {
        // A height of 0.4 above the lowest corner is well inside the cell, away from its soft
        // edges.
        const Vec2 at = Camera::Main()->WorldToScreen(map.CellToWorld(cell) + Vec2{0, 0.4f});
        const Vec2Int size = Engine::Renderer().ScreenSize();
        // The captured rows run against the screen's Y, so the row is counted from the other end.
        const uint32_t pixel =
            Engine::Renderer().Capture()[size_t(size.Y - 1 - int(at.Y)) * size_t(size.X) + size_t(at.X)];
        return pixel & 0xffffff;
    };
    EXPECT_EQ(see({2, 2}), 0u);
    map.SetTile({2, 2}, grass);
    EXPECT_EQ(see({2, 2}), 0x40a060u);
    EXPECT_EQ(see({2, 3}), 0u);
    // Colours multiply: red keeps the grass's 0x60 and removes the rest. The tint of the whole map
    // multiplies once more, and without red it leaves black.
    map.SetColor({2, 2}, {1, 0, 0});
    EXPECT_EQ(see({2, 2}), 0x000060u);
    map.SetTint({0, 1, 1});
    EXPECT_EQ(see({2, 2}), 0u);
    // The tint is reset first, so that the black seen at the end comes from the missing tile.
    map.SetTint({});
    map.Clear();
    EXPECT_EQ(see({2, 2}), 0u);
}

}  // namespace
}  // namespace engine
