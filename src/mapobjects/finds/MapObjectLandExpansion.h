#pragma once

#include "location/objects/MapObjectBase.h"
#include "net/records/Amounts.h"

namespace game {

struct LandExpansion;
struct Resource;

// Stands at the border of closed land and sells it. Every such object offers the same, the player's next
// expansion. When it has left the map, the zones behind it open (LocationZonesTriggers).
class MapObjectLandExpansion : public MapObjectBase {
public:
    Link<LandExpansion> NextExpansion() const;  // null when there is none left
    GameValue Booster() const;                  // stands in for any of the tools
    bool IsExplorationPointsEnough() const;
    // Takes the tools. The caller makes sure that the player has them.
    void OpenZone();

    SavedState GetData() const override { return NoData(); }
    bool HasReach() const override { return true; }
    void OnPointerUp(PointerEvent*) override;
    void OnCantMoveObjectTooltip() override { TellCantMove(); }

protected:
    void InitData(const SavedState&) override {}
    void PostInit() override;

private:
    void OnPointerClickOnZone(Vec2Int tile);
};

}  // namespace game
