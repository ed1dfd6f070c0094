#pragma once

#include <unordered_map>

#include "core/managers/BaseHandler.h"
#include "engine/base/Math.h"
#include "location/loading/LocationLayout.h"

namespace game {

// Knows which closed zone a cell lies in.
class LocationZonesCells : public BaseHandler {
public:
    void SetData(const ZonesData& zones);

    bool IsOpen(Vec2Int cell) const { return !_data.contains(KeyOf(cell)); }
    int GetZone(Vec2Int cell) const;  // -1 when it is open

    void OnInitialize() override;
    void Dispose() override;

private:
    static uint64_t KeyOf(Vec2Int cell) { return uint64_t(uint32_t(cell.X)) << 32 | uint32_t(cell.Y); }
    void OnOpen(int zone);

    std::unordered_map<uint64_t, int> _data;
};

}  // namespace game
