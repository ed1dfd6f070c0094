#pragma once

#include <memory>
#include <vector>

#include "engine/base/Math.h"

namespace game {
class LocationView;
class ZoneSprites;
}  // namespace game

namespace editor {

// Shows a zone as it lies under its fog in the game.
class TestFog {
public:
    TestFog();
    ~TestFog();

    void Initialize(int zoneId, const std::vector<engine::Vec2Int>& cells, const game::LocationView& view);
    void Open();  // it fades away
    void Dispose();

private:
    std::unique_ptr<game::ZoneSprites> _fog;
};

}  // namespace editor
