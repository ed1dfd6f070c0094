#pragma once

#include "location/objects/MapObjectBase.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

// A chest. Each of its states gives something, drawn by chance, and perhaps a bonus; then comes the next
// state, or the chest is gone.
class MapObjectTreasureBase : public MapObjectBase {
public:
    bool HasReach() const override { return true; }
    SavedState GetData() const override { return NoData(); }
    bool IsPassableInFog() const override { return true; }

protected:
    void InitData(const SavedState&) override {}
    void OnCollectProducts() override;
};

// A chest with a cloud that offers to open it.
class MapObjectTreasureTooltipBase : public MapObjectTreasureBase {
public:
    void OnPointerUp(PointerEvent*) override { CollectProducts(); }

protected:
    void ShowTooltip();
    void CloseTooltip();
    bool HasTooltip() const { return bool(_tooltip); }
    void OnCollectProducts() override;
    void OnDispose() override { CloseTooltip(); }

private:
    TooltipRef _tooltip;
};

// A chest whose cloud shows as soon as it stands on the map and no fog lies over it.
class MapObjectTreasureAutoTooltip : public MapObjectTreasureTooltipBase {
protected:
    void PostInit() override;
    void FogUnFaded() override { ShowTooltip(); }

private:
    void OnPlaced(MapObjectBase& object);
};

// A chest whose cloud shows while the hero is near.
class MapObjectTreasureTooltip : public MapObjectTreasureTooltipBase {
protected:
    void PostInit() override;
    void OnCollectProducts() override;

private:
    void OnMainCharacterMoved(const Vec3& position);
};

// A chest that has to be restored before it can be opened.
class MapObjectTreasureSuper : public MapObjectTreasureBase {
public:
    bool IsTreasureReconstructed() const;
    void OnPointerUp(PointerEvent*) override;
};

}  // namespace game
