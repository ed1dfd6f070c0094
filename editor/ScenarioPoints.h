#pragma once

#include <vector>

#include "editor/LocationDirector.h"

namespace editor {

// The cells where scenes make characters stand or walk to, so that nothing is put there by mistake.
class ScenarioPoints {
public:
    explicit ScenarioPoints(LocationDirector& director);

    void SetShown(bool shown) { _map->Object().SetActive(shown); }
    const std::vector<Vec2Int>& Cells() const { return _cells; }

private:
    std::vector<Vec2Int> _cells;
    Ref<TileMap> _map;
};

}  // namespace editor
