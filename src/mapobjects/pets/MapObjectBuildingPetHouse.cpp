#include "mapobjects/pets/MapObjectBuildingPetHouse.h"

#include "engine/scene/Template.h"
#include "ui/WindowsManager.h"

namespace game {

static const Components<MapObjectBuildingPetHouse> components;

void MapObjectBuildingPetHouse::Use() {
    WindowsManager().Open(WindowType::UI_Window_PetsHouse);
}

}  // namespace game
