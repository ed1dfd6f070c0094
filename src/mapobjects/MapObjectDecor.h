#pragma once

#include "mapobjects/MapObjectWithTooltipReconstruct.h"

namespace game {

// A decoration, restored step by step. One that the player places comes as good as new.
class MapObjectDecor : public MapObjectWithTooltipReconstruct {
public:
    bool IsReconstructed() const override { return CurrentStateId() >= MaxDecorUpgradableState(); }
    bool HasReach() const override { return IsUnfinished(); }
    int MaxDecorUpgradableState() const;
    bool IsMovable() const override;
    bool IsStorable() const override;

    SavedState GetData() const override { return EmptyData(); }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState&) override {}
    void PostInit() override;
    void OnDispose() override;
    UpgradeStage GetUpgradeStage() const override;
    int GetCurrentLevelUnlock() const override;

private:
    bool HasLevel() const;
    void OnMapObjectApplyOnGrid(MapObjectBase& object);

    Subscriptions _placing;
};

// A piece of a road. People walk on it, and turning it makes it another piece.
class MapObjectDecorRoad : public MapObjectDontDestroyStateBase {
public:
    MapObjectDecorRoad() { _isCharacterCanMoveOnThisTile = true; }

    SavedState GetData() const override { return EmptyData(); }
    void OnHoldPress() override { OfferMove(); }
    void EditMapObjectRotate() override;
    bool IsStorable() const override;

protected:
    void InitData(const SavedState&) override {}
};

// A wall. It can't be tapped, and does nothing.
class MapObjectDecorWall : public MapObjectBase {
public:
    SavedState GetData() const override { return NoData(); }
    bool IsNoTouch() const override { return true; }

protected:
    void InitData(const SavedState&) override {}
};

// A bridge. People can walk over it once it is restored.
class MapObjectDecorBridge : public MapObjectBase {
public:
    bool IsReconstructed() const override { return CurrentStateId() >= MaxBridgeUpgradableState(); }
    bool IsUnfinished() const override { return !IsReconstructed(); }
    bool IsCharacterCanMoveOnThisTile() const override { return IsReconstructed(); }
    int MaxBridgeUpgradableState() const;

    SavedState GetData() const override { return EmptyData(); }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState&) override {}
    void OnStateChanged() override;
};

}  // namespace game
