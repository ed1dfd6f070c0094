#pragma once

#include "mapobjects/MapObjectBuilding.h"

namespace game {

// Buildings that lead on to something else.

// A way to another location.
class MapObjectBuildingPortal : public MapObjectBuilding {
public:
    int SerialNumber() const override { return 0; }

protected:
    void Use() override;
};

// A ruin. When the last step is done, another building stands in its place.
class MapObjectBuildingEvolution : public MapObjectBuilding {
public:
    int SerialNumber() const override { return 0; }
    void OnPointerUp(PointerEvent*) override;

protected:
    void CompleteFullReconstruction() override;
};

}  // namespace game
