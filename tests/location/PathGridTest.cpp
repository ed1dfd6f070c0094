#include "location/paths/PathGrid.h"

#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <vector>

namespace game {
namespace {

// A grid from a drawing: '#' is blocked. The first row has the highest y.
PathGrid Draw(const std::vector<std::string_view>& rows) {
    PathGrid grid(int(rows[0].size()), int(rows.size()));
    for (int x = 0; x < grid.Height(); ++x) {
        for (int y = 0; y < grid.Width(); ++y) {
            const bool isFree = rows[rows.size() - 1 - size_t(y)][size_t(x)] != '#';
            grid.At({x, y}) = {x, y, isFree ? Node::Free : Node::Blocked, x, y};
        }
    }
    return grid;
}

std::string TextOf(const std::vector<Node>& path) {
    std::string text;
    for (const Node& node : path)
        text += "(" + std::to_string(node.x) + "," + std::to_string(node.y) + ")";
    return text;
}

TEST(PathGrid, PrefersDirectionsInAFixedOrder) {
    PathGrid open = Draw({"...", "...", "..."});
    EXPECT_EQ(TextOf(open.Find({0, 0}, {2, 2}, false)), "(0,0)(1,0)(2,0)(2,1)(2,2)");
    EXPECT_EQ(TextOf(open.Find({0, 0}, {2, 2}, true)), "(0,0)(1,1)(2,2)");
    EXPECT_EQ(TextOf(open.Find({0, 0}, {2, 2}, false)), "(0,0)(1,0)(2,0)(2,1)(2,2)") << "after a search";

    PathGrid wall = Draw({".....", ".###.", ".#.#.", "...#."});
    EXPECT_EQ(TextOf(wall.Find({2, 1}, {4, 0}, false)),
              "(2,1)(2,0)(1,0)(0,0)(0,1)(0,2)(0,3)(1,3)(2,3)(3,3)(4,3)(4,2)(4,1)(4,0)");
    // Corners are cut, whatever stands beside them.
    EXPECT_EQ(TextOf(wall.Find({2, 1}, {4, 0}, true)), "(2,1)(1,0)(0,1)(0,2)(1,3)(2,3)(3,3)(4,2)(4,1)(4,0)");
}

TEST(PathGrid, KnowsWhenThereIsNoWay) {
    PathGrid grid = Draw({"..#.", "..##", "#...", ".#.."});
    EXPECT_TRUE(grid.Find({0, 3}, {3, 3}, true).empty()) << "enclosed end";
    EXPECT_TRUE(grid.Find({0, 3}, {2, 3}, true).empty()) << "blocked end";
    EXPECT_TRUE(grid.Find({2, 3}, {0, 3}, true).empty()) << "blocked start";
    EXPECT_TRUE(grid.Find({0, 0}, {0, 0}, true).empty()) << "enclosed on all sides";
    EXPECT_TRUE(grid.Find({0, 3}, {9, 9}, true).empty()) << "outside";
    EXPECT_TRUE(grid.Find({-1, 0}, {0, 3}, true).empty()) << "outside";
    EXPECT_EQ(TextOf(grid.Find({0, 3}, {0, 3}, true)), "(0,3)");
}

}  // namespace
}  // namespace game
