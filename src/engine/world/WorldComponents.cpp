#include "engine/world/WorldComponents.h"

#include "engine/scene/Template.h"
#include "engine/world/IsoWorld.h"
#include "engine/world/TileMap.h"

namespace engine {

void SetUpWorld() {
    ComponentTypes::Add<IsoWorld>("IsoWorld");
    ComponentTypes::Add<IsoObject>("IsoObject");
    ComponentTypes::Add<TileMap>("TileMap");
}

}  // namespace engine
