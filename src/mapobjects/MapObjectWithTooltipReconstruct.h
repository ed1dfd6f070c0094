#pragma once

#include "location/objects/MapObjectHideModeBase.h"
#include "mapobjects/InformationCloud.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"

namespace game {

// What the player restores step by step: buildings and decorations. Until that is done, a cloud over it tells
// whether the player has what the next step costs; a tap on it is a tap on the object.
class MapObjectWithTooltipReconstruct : public MapObjectHideModeBase {
public:
    bool IsUnfinished() const override { return !IsReconstructed(); }
    void OnHoldPress() override { IsMovable() ? OfferMove() : TellCantMove(); }
    void OnCantMoveObjectTooltip() override { TellCantMove(); }

    // To be called when the last step is done, by the player or in a scene.
    virtual void CompleteFullReconstruction();

protected:
    // --- for the kinds ---

    virtual UpgradeStage GetUpgradeStage() const = 0;  // the next one
    virtual int GetCurrentLevelUnlock() const = 0;     // the player's level from which it can be restored

    void InitTooltipReconstruct() override;
    void OnStateChanged() override { UpdateCloud(); }
    void FogUnFaded() override { UpdateCloud(); }
    void OnDispose() override;

private:
    std::optional<CloudInformationType> WantedCloud() const;
    void UpdateCloud();
    void OnGameValueChanged(GameValue, int) { UpdateCloud(); }
    void OnNewMapObject(MapObjectBase&) { UpdateCloud(); }

    InformationCloud _cloud;
    Subscriptions _changes;
};

}  // namespace game
