/*
 * Searches breadth first from the end, so that a reached node holds its number of side steps to
 * it. The wave list serves as the queue and also as the record of which nodes to reset before the
 * next search.
 */
#include "location/paths/PathGrid.h"

#include <algorithm>
#include <span>

namespace game {
namespace {

// Of several ways that are equally short, the order decides.
constexpr Vec2Int Sides[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}};
constexpr Vec2Int Steps[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {-1, 0}, {0, -1}, {1, 0}, {0, 1}};

}  // namespace

void PathGrid::ClearDistances() {
    for (const Vec2Int at : _wave) {
        // A node that was blocked after the search stays blocked.
        if (At(at).cost >= 0) At(at).cost = Node::Free;
    }
    _wave.clear();
}

std::vector<Node> PathGrid::Find(Vec2Int start, Vec2Int end, bool diagonally) {
    ClearDistances();
    if (!Contains(start) || !IsOpen(end)) return {};
    // The wave enters tiles over their sides only, so a start shut in on all four can't be
    // reached.
    if (std::ranges::none_of(Sides, [&](Vec2Int side) { return IsOpen(start + side); })) return {};

    At(end).cost = 0;
    _wave.push_back(end);
    const int& reached = At(start).cost;
    for (size_t i = 0; i < _wave.size(); ++i) {
        const int distance = At(_wave[i]).cost + 1;
        // Once the start has distance 5, nodes at 6 aren't needed for the way back.
        if (reached != Node::Free && distance > reached) break;
        for (const Vec2Int side : Sides) {
            const Vec2Int next = _wave[i] + side;
            if (!Contains(next) || At(next).cost != Node::Free) continue;
            At(next).cost = distance;
            _wave.push_back(next);
        }
    }

    std::vector<Node> path{At(start)};
    while (path.back().cost != 0) {
        const Vec2Int at{path.back().x, path.back().y};
        const auto steps = std::span(Steps).subspan(diagonally ? 0 : 4);
        const auto step = std::ranges::find_if(steps, [&](Vec2Int each) {
            if (!Contains(at + each)) return false;
            const int cost = At(at + each).cost;
            return cost >= 0 && cost < path.back().cost;
        });
        // A start that the wave hasn't reached still costs -1, and no step can be below that.
        if (step == steps.end()) return {};
        path.push_back(At(at + *step));
    }
    return path;
}

}  // namespace game
