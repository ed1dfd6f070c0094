#pragma once

#include <algorithm>
#include <cmath>

#include "core/Game.h"
#include "engine/ui/ScrollList.h"

namespace game {

// A swipe over a list that comes to rest on whole cells. Tell it of the beginning and the end of each drag.
class CellSwipe {
public:
    void Begin(const ScrollList& list) {
        if (!list.IsTweening()) _start = list.ScrollPosition();
    }
    // By how many cells the player wanted to go on: at least one, in the finger's direction.
    int End(ScrollList& list, float cellSize) const {
        const double moved = list.ScrollPosition() - _start;
        list.StopMoving();
        if (moved == 0) return 0;
        const int cells = std::max(int(std::nearbyint(std::abs(moved) / cellSize)), 1);
        return moved > 0 ? cells : -cells;
    }

private:
    double _start = 0;
};

}  // namespace game
