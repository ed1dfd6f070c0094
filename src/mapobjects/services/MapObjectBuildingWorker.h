#pragma once

#include "core/types/GameValue.h"
#include "mapobjects/MapObjectBuilding.h"

namespace game {

struct WorkerBuilding;

// A house in which workers live. They are the player's as soon as it is restored.
class MapObjectBuildingWorker : public MapObjectBuilding {
public:
    int WorkersCapacity() const;
    GameValue WorkersResource() const;  // the kind of workers

    // The house can't be sold while fewer workers are free than live in it.
    bool IsCanBeSold() const override;
    void SellMapObject() override;

protected:
    void CompleteFullReconstruction() override;
    void Use() override;

private:
    const WorkerBuilding& Settings() const;
};

}  // namespace game
