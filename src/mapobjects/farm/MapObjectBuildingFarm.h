#pragma once

#include "mapobjects/MapObjectBuilding.h"

namespace game {

// The home of some animals. A tap opens the window with their feed.
class MapObjectBuildingFarm : public MapObjectBuilding {
protected:
    void Use() override;
    void PostInit() override;

private:
    std::string Feed() const;  // the type of its feeders
    void OnMapObjectChanged(MapObjectBase& object);
    void UpdatePlayAnimation() override;
};

// Lets the player put feed on the map. `feed` is the type of the feeders.
void OpenFeedWindow(const MapObjectBase& asking, const std::string& feed);

}  // namespace game
