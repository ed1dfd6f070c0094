#pragma once

#include "mapobjects/MapObjectBuilding.h"

namespace game {

// Where the pets live. Once it is restored, its window shows them.
class MapObjectBuildingPetHouse : public MapObjectBuilding {
protected:
    void Use() override;
};

}  // namespace game
